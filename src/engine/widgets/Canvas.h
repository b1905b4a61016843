#pragma once

#include "engine/graphics/Camera.h"
#include "engine/graphics/Drawable.h"
#include "engine/graphics/Screen.h"
#include "engine/widgets/Widget.h"

// Draws the widgets on its object and below it, and lets the pointer reach them. While it is disabled nothing below it
// is drawn, laid out or hit, but the objects there go on.
class Canvas : public Drawable {
public:
    enum class Space {
        Camera,   // fills the view of its camera, in front of the sprites of the same sorting order
        Overlay,  // fills the screen after all cameras; so does a camera canvas while there is no camera
        World,    // placed, sized and sorted like any other object
    };
    struct Member {
        Widget* widget;
        Surroundings surroundings;
    };

    static Canvas* Of(const Object& object) { return object.FindAbove<Canvas>(); }
    const Canvas& Root() const;  // the outermost; its space, camera and reference size hold for those within
    Camera* GetCamera() const;   // none for an overlay
    bool IsInWorld() const { return Root().space == Space::World; }
    bool IsShown() const;       // enabled, like all canvases above it
    float ScaleFactor() const;  // pixels for a unit of the canvas

    // Screen points are pixels from the lower left. Where the camera draws into a `TextureImage`, they lead through it.
    Affine ToScreen() const;
    Vec2 WorldToScreen(Vec2 world) const { return ToScreen() * world; }
    Vec2 ScreenToWorld(Vec2 screenPoint) const { return ToScreen().Inverse() * screenPoint; }
    static Vec2 ScreenToLocal(const Object& rectangle, Vec2 screenPoint);
    static Rect ScreenRect(const Object& rectangle);

    // Brings all canvases before their cameras and lays out the shown ones; the frame does so before drawing.
    static void UpdateAll();

    // The shown canvases that are drawn on their own, from back to front, and the enabled widgets of one in that order.
    static std::vector<Canvas*> Layers();
    std::vector<Member> Members() const;

    Rect Bounds() const override;
    void Draw(Painter& painter) override;
    bool IsDrawnBy(const Camera& other) const override;
    float Depth() const override;
    bool IsOverlay() const override;

    Space space = Space::Camera;
    Ref<Camera> camera;                           // none: the main one, or in the world one that sees it
    Vec2 referenceSize = Screen::REFERENCE_SIZE;  // always fully visible; the canvas is larger along one axis
    bool ownOrder = false;  // for a nested one: drawn by its sorting order and free of masks, not in tree order

    static void Describe(Class<Canvas>& table);

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    Canvas* Outer() const;
    bool IsLayer() const;
    void Follow(const Camera* eye);
    void Gather(const Object& from, Surroundings surroundings, std::vector<Member>& members) const;
};
