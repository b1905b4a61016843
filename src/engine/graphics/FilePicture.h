#pragma once

#include <functional>
#include <future>
#include <list>
#include <optional>
#include <string>

#include "engine/graphics/AtlasSlot.h"
#include "engine/graphics/Picture.h"

class Svg;

// A picture that the worker threads make from a file's bytes: one version at the screen's density, and versions of half
// and double the size for as long as it is drawn much smaller or larger. A photograph is only made when it is first
// drawn, as a long list shows few of its own; in a window it appears when it is ready.
class FilePicture final : public Picture, public std::enable_shared_from_this<FilePicture> {
public:
    static std::shared_ptr<FilePicture> OfSvg(std::shared_ptr<const Svg> svg, Rect area, Vec2 size);
    static std::shared_ptr<FilePicture> OfPngOrJpeg(std::string name, std::string_view bytes);  // none for other bytes

    // Takes finished pictures to the graphics card before they are first drawn, for a small part of a frame. Else the
    // frame in which a popup or a backdrop appears would pay for all of its pictures, and for new pages of the atlas.
    static void UploadAhead();

    // Backdrops take megabytes each: those of the menus are freed for a level, and painted ahead again after it.
    static void ReleaseLargeOnes();
    static void PrepareLargeOnes();

    Vec2 Size() const { return _size; }
    Patch Pixels(float scale) override { return Get(scale, Look::Colored); }
    Patch Silhouette(float scale) override { return Get(scale, Look::White); }

private:
    enum class Look { Colored, White };

    struct Strip {
        Strip(Bitmap rows, Look look);

        Bitmap bitmap;  // with its share of the rim
        bool opaque = true, empty = true;
    };

    // Gives some rows of the picture at a size, premultiplied. It runs on the workers.
    using Renderer = std::function<Bitmap(int width, int height, int top, int rows)>;

    struct Version {
        float scale = 0;
        Look look = Look::Colored;
        int width = 0, height = 0;
        std::vector<std::future<Strip>> strips;  // until they are in the slot
        std::optional<AtlasSlot> slot;
        Patch patch;
        int64_t usedInFrame = 0;

        bool IsLarge() const;
        bool IsReady() const;
        void Upload();
    };

    FilePicture(Vec2 size, Renderer renderer);

    void Prepare();
    float RestingScale() const;
    float VersionScale(float wanted) const;
    Version& Start(float scale, Look look);
    Version& Choose(float scale, Look look);
    Patch Get(float wanted, Look look);

    Vec2 _size;
    Renderer _renderer;
    bool _scalable = false, _inStrips = false;
    std::list<Version> _versions;
};
