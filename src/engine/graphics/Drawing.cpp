/*
 * Turns the scene into batches, one for each camera with a texture and a last one for the screen,
 * and submits them in that order. DrawFrame compares a fingerprint of them with that of the shown
 * frame and leaves the window alone when they match. Shot goes the same way but reads the pixels
 * back instead of presenting them.
 */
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
bool isStill = false;
std::optional<size_t> shown;  // the fingerprint of what the window shows

// Without a camera, the overlays.
void GatherView(Batch& batch, const Camera* camera) {
    // Held by Ref because drawing one may destroy another; the loop below skips those that are
    // gone. Depth is negated so that a larger z, which is farther away, sorts first.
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

// What stands in for the window when there is none.
Texture* OffscreenTarget() {
    static std::shared_ptr<Texture> target;
    if (Screen::HasWindow()) return nullptr;
    // Kept between frames and replaced when it no longer serves the screen's size.
    if (!target || !target->Serves(Screen::Width(), Screen::Height()))
        target = std::make_shared<Texture>(Screen::Width(), Screen::Height(), Texture::Use::Target);
    return target.get();
}

// The pictures that cameras draw into textures, and last the screen's own.
std::vector<Batch> GatherAll() {
    std::vector<Batch> batches;
    std::vector<const RenderTexture*> begun;
    for (Camera* camera : Camera::All()) {
        if (!camera->target) continue;
        camera->Guard([&] {
            Batch batch(&camera->target->Surface());
            // The first camera of a texture wipes what the last frame left there. A later one that
            // does not clear then draws over the earlier camera's picture.
            if (std::ranges::count(begun, camera->target.get()) == 0) batch.Clear(Color::CLEAR);
            begun.push_back(camera->target.get());
            GatherView(batch, camera);
            // Comes last, so an exception while gathering leaves no half-filled batch in the list.
            batches.push_back(std::move(batch));
        });
    }
    Drawing::Gather(batches.emplace_back(OffscreenTarget()));
    return batches;
}

size_t Fingerprint(const std::vector<Batch>& batches) {
    // Batches know textures by address alone, so the count of writes stands for changes in their
    // content.
    size_t print = Gpu::WriteCount();
    for (const Batch& batch : batches) print = print * 31 + batch.Fingerprint();
    return print;
}

bool IsReady() {
    Gpu::Recover();
    return Screen::IsOpen();
}

// Reads from the current render target, which is that of the batch submitted last. The result is
// empty on failure.
Bitmap ReadBack(int width, int height) {
    Bitmap picture(width, height);
    const SDL_Rect area{int(Screen::Margin().x), int(Screen::Margin().y), width, height};
    if (SDL_RenderReadPixels(Gpu::Renderer(), &area, SDL_PIXELFORMAT_RGBA32, picture.pixels.data(),
                             width * sizeof(Pixel)) == 0)
        return picture;
    Log::Error("The picture cannot be read back: ", SDL_GetError());
    return {};
}

void Show(const std::vector<Batch>& batches) {
    for (const Batch& batch : batches) batch.Submit();
    if (Screen::HasWindow()) {
        SDL_RenderPresent(Gpu::Renderer());
    } else {
        ReadBack(1, 1);  // with no display to wait for, unfinished frames would pile up
    }
}

}  // namespace

void Drawing::Gather(Batch& batch) {
    // Gives a black picture even without a camera, and one that does not clear something to draw
    // on.
    batch.Clear(Color::BLACK);
    for (const Camera* camera : Camera::All())
        if (!camera->target) GatherView(batch, camera);
    GatherView(batch, nullptr);
}

void Drawing::DrawFrame() {
    // Leaving here changes neither the stored fingerprint nor what IsStill reports.
    if (isSkipped || !IsReady()) return;
    const std::vector<Batch> batches = GatherAll();
    const size_t print = Screen::HasWindow() ? Fingerprint(batches) : 0;
    // Stores the new fingerprint while comparing the old one. After Refresh there is none, which
    // equals no number, so the next frame is drawn. Without a window every frame is drawn.
    isStill = Screen::HasWindow() && std::exchange(shown, print) == print;
    if (!isStill) Show(batches);

    // Only now: writing to a texture that is being drawn from waits for the drawing.
    try {
        FilePicture::UploadAhead();
    } catch (...) {
        Log::Exception("preparing a picture");
    }
}

bool Drawing::IsStill() { return isStill; }
void Drawing::Refresh() { shown.reset(); }
void Drawing::SetSkipped(bool skipped) { isSkipped = skipped; }

Bitmap Drawing::Shot() {
    if (!IsReady()) return {};
    // Nothing is presented and the stored fingerprint stays, so a shot does not affect the next
    // comparison.
    for (const Batch& batch : GatherAll()) batch.Submit();
    Bitmap picture = ReadBack(Screen::Width(), Screen::Height());
    // Blending can leave alpha below 255 in the target, which would make the saved picture
    // translucent. After a failed reading there are no pixels and the loop does nothing.
    for (Pixel *pixel = picture.pixels.data(), *end = pixel + picture.pixels.size(); pixel != end; ++pixel)
        pixel->a = 255;
    return picture;
}
