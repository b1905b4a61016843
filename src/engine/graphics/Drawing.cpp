#include "engine/graphics/Drawing.h"

#include <SDL.h>

#include "engine/base/Log.h"
#include "engine/graphics/Batch.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Drawable.h"
#include "engine/graphics/FilePicture.h"
#include "engine/graphics/Gpu.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Screen.h"
#include "engine/scene/Object.h"

namespace {

bool isSkipped = false;

// Without a camera, the overlays.
void GatherView(Batch& batch, const Camera* camera) {
    struct Entry {
        Ref<Drawable> drawable;
        std::pair<int, float> rank;
    };
    const Rect view = camera ? camera->View() : Rect{{}, Screen::Size()};
    std::vector<Entry> entries;
    Drawable::All().ForEach([&](Drawable& drawable) {
        const bool belongs = camera ? !drawable.IsOverlay() && drawable.IsDrawnBy(*camera) : drawable.IsOverlay();
        if (belongs && drawable.Bounds().Overlaps(view))
            entries.push_back({&drawable, {drawable.sortingOrder, -drawable.Depth()}});
    });
    std::ranges::stable_sort(entries, {}, &Entry::rank);

    if (camera && camera->clears) batch.Clear(camera->background);
    Painter painter(batch, view, camera);
    for (const auto& [drawable, rank] : entries) {
        if (!drawable) continue;
        painter.Begin(drawable->object->WorldMatrix());
        drawable->Guard([&] { drawable->Draw(painter); });
    }
}

void DrawTargets() {
    std::vector<const RenderTexture*> begun;
    for (Camera* camera : Camera::All()) {
        if (!camera->target) continue;
        camera->Guard([&] {
            Batch batch(&camera->target->Surface());
            if (std::ranges::count(begun, camera->target.get()) == 0) batch.Clear(Color::CLEAR);
            begun.push_back(camera->target.get());
            GatherView(batch, camera);
            batch.Submit();
        });
    }
}

// What stands in for the window when there is none.
Texture* OffscreenTarget() {
    static std::shared_ptr<Texture> target;
    if (Screen::HasWindow()) return nullptr;
    if (!target || !target->Serves(Screen::Width(), Screen::Height()))
        target = std::make_shared<Texture>(Screen::Width(), Screen::Height(), Texture::Use::Target);
    return target.get();
}

bool Draw() {
    Gpu::Recover();
    if (!Screen::IsOpen()) return false;
    DrawTargets();
    Batch batch(OffscreenTarget());
    Drawing::Gather(batch);
    batch.Submit();
    return true;
}

Bitmap ReadBack(int width, int height) {
    Bitmap picture(width, height);
    const SDL_Rect area{0, 0, width, height};
    if (SDL_RenderReadPixels(Gpu::Renderer(), &area, SDL_PIXELFORMAT_RGBA32, picture.pixels.data(),
                             width * sizeof(Pixel)) == 0)
        return picture;
    Log::Error("The picture cannot be read back: ", SDL_GetError());
    return {};
}

}  // namespace

void Drawing::Gather(Batch& batch) {
    batch.Clear(Color::BLACK);
    for (const Camera* camera : Camera::All())
        if (!camera->target) GatherView(batch, camera);
    GatherView(batch, nullptr);
}

void Drawing::DrawFrame() {
    if (isSkipped || !Draw()) return;
    if (Screen::HasWindow()) {
        SDL_RenderPresent(Gpu::Renderer());
    } else {
        ReadBack(1, 1);  // with no display to wait for, unfinished frames would pile up
    }

    // Only now: writing to a texture that is being drawn from waits for the drawing.
    try {
        FilePicture::UploadAhead();
    } catch (...) {
        Log::Exception("preparing a picture");
    }
}

void Drawing::SetSkipped(bool skipped) { isSkipped = skipped; }

Bitmap Drawing::Shot() {
    if (!Draw()) return {};
    Bitmap picture = ReadBack(Screen::Width(), Screen::Height());
    for (Pixel *pixel = picture.pixels.data(), *end = pixel + picture.pixels.size(); pixel != end; ++pixel)
        pixel->a = 255;
    return picture;
}
