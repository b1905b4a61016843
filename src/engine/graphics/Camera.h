#pragma once

#include "engine/graphics/RenderTexture.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layer.h"

// Shows the upright rectangle of the world around its object, at every depth, on the screen or in a texture.
class Camera : public Component {
public:
    static constexpr std::string_view MAIN_TAG = "MainCamera";

    static Camera* Main();              // the one tagged so, else the first that draws to the screen; may be none
    static std::vector<Camera*> All();  // the active and enabled ones, in the order in which they draw

    Vec2 PixelSize() const;  // of the target, else of the screen
    float Aspect() const;
    Rect View() const;  // in the world

    // Pixels count from the lower left corner of the target or the screen.
    Vec2 WorldToScreen(Vec2 world) const;
    Vec2 ScreenToWorld(Vec2 pixel) const;

    float halfHeight = 5.76f;  // units from the middle of the view to its top
    LayerMask layers;
    int order = 0;       // a higher one draws later
    bool clears = true;  // false: it draws over what the cameras before it drew
    Color background = Color::BLACK;
    Asset<RenderTexture> target;

    static void Describe(Class<Camera>& table);

protected:
    void OnCreated() override;
};
