#pragma once

#include "engine/graphics/Camera.h"
#include "engine/widgets/Graphic.h"

// A picture made while playing, such as a video's or a camera's, stretched over the rectangle; or a plain colour.
class TextureImage : public Graphic {
public:
    static TextureImage* Showing(const Camera& camera);  // one that is on the screen, or none

    // From the world to the pixels of the screen, as this camera shows it; through the image where it draws into one.
    static Affine ToScreen(const Camera& camera);

    const Sprite* ShownTexture() const;
    float PreferredSize(int axis) override;

    Asset<Sprite> texture;

    // Shows what this camera draws, and hands the pointer on to the canvases in its view. A camera without a target
    // gets one of this rectangle's size.
    Ref<Camera> camera;

    static void Describe(Class<TextureImage>& table);

protected:
    void OnCreated() override;
    void Draw(Painter& painter, Color shade) override;
};
