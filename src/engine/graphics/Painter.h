#pragma once

#include <optional>
#include <span>
#include <vector>

#include "engine/base/Math.h"

class Batch;
class Camera;
class Sprite;
struct Polygon;

struct Paint {
    Color color;                     // multiplies the picture
    Color darkening = Color::CLEAR;  // the picture goes towards this colour by its alpha, and keeps its shape
    bool additive = false;           // adds light
    bool snap = false;               // upright edges go to whole device pixels: crisp, but jerky unless at `Rest`
};

// How the border and the tiles of a sprite are laid out.
struct Slicing {
    float unitsPerPixel = 1;  // the painter's units that a reference pixel covers
    bool fillCenter = true;
};

enum class FillMethod { Horizontal, Vertical, Radial90, Radial180, Radial360 };

// A side, or for Radial90 a corner. One that does not suit the method counts as Left, Bottom or BottomLeft.
enum class FillOrigin { Left, Right, Bottom, Top, BottomLeft, TopLeft, TopRight, BottomRight };

struct Fill {
    Rect StraightPart() const;  // what a horizontal or vertical one shows, in fractions of the whole

    FillMethod method = FillMethod::Horizontal;
    FillOrigin origin = FillOrigin::Left;
    bool clockwise = true;
    float amount = 1;
};

// What a `Drawable` draws with. Later strokes lie on top; what is out of view or fully transparent costs nothing.
class Painter {
public:
    Painter(Batch& batch, Rect view, const Camera* camera);

    void Begin(const Affine& toWorld);  // for the next drawable, without the clips that the last one left

    const Camera* GetCamera() const { return _camera; }  // none for overlays

    // From the coordinates of the calls below to the world. A drawable begins with its object's world matrix.
    void SetTransform(const Affine& toWorld);
    float PixelsPerUnit() const;  // device pixels that a unit covers, along the longer axis
    Rect OnDevice(Rect area) const { return _toDevice.Bounds(area); }
    bool Sees(Rect area) const;  // whether any of it is in view and within the clip

    // Until popped, draws only within the upright rectangle around this area and within the earlier clips.
    void PushClip(Rect area);
    void PopClip();

    void Draw(const Sprite& sprite, Rect area, const Paint& paint = {});  // to mirror, mirror the transform
    void DrawSliced(const Sprite& sprite, Rect area, const Paint& paint = {}, Slicing slicing = {});
    void DrawTiled(const Sprite& sprite, Rect area, const Paint& paint = {}, Slicing slicing = {});
    void DrawFilled(const Sprite& sprite, Rect area, Fill fill, const Paint& paint = {});

    void DrawRectangle(Rect area, const Paint& paint);
    void DrawPolygon(std::span<const Vec2> convex, const Paint& paint);
    void DrawLine(Vec2 from, Vec2 to, float width, const Paint& paint);

private:
    struct Brush;
    enum class Middle { Stretched, Tiled };

    std::optional<Brush> BrushFor(const Sprite& sprite, Vec2 drawnSize, const Paint& paint) const;
    Vec2 AxisScales() const;
    bool Snaps(const Paint& paint) const;
    Rect Snapped(Rect area, Vec2 texels) const;
    void DrawBordered(const Sprite& sprite, Rect area, const Paint& paint, Slicing slicing, Middle middle);
    void DrawSector(const Brush& brush, Rect area, Fill fill);
    void AddQuad(const Brush& brush, Rect area, Rect source);
    void Add(const Brush& brush, Polygon shape);

    Batch& _batch;
    const Camera* _camera;
    Affine _worldToDevice, _toDevice;
    std::vector<Rect> _clips;  // in device pixels; the first is the whole target
};
