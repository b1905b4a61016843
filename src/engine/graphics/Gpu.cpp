/*
 * Owns the SDL renderer of the open window and the textures made with it. Each texture remembers
 * the number of its renderer, and Stop raises that number, which marks all earlier textures as
 * lost without a list of them. A reset of the graphics card just sets a flag in the event watch;
 * Recover later stops and starts the renderer because of it.
 */
#include "engine/graphics/Gpu.h"

#include <SDL.h>

#include <atomic>
#include <utility>

#include "engine/base/Log.h"

namespace {

SDL_Window* window = nullptr;
SDL_Renderer* renderer = nullptr;
int rendererNumber = 0;
int maxTextureSize = 0;
int writeCount = 0;
bool premultiplied = false;
// Atomic, as SDL may call an event watch from another thread.
std::atomic<bool> wasReset = false;

// Targets that were only emptied need nothing: their cameras fill them in every frame.
int NoticeReset(void*, SDL_Event* event) {
    if (event->type == SDL_RENDER_DEVICE_RESET) wasReset = true;
    return 0;
}

SDL_TextureAccess AccessFor(Texture::Use use) {
    // In the order of Texture::Use, whose value is the index.
    constexpr SDL_TextureAccess ACCESS[] = {SDL_TEXTUREACCESS_STATIC, SDL_TEXTUREACCESS_STREAMING,
                                            SDL_TEXTUREACCESS_TARGET};
    return ACCESS[static_cast<int>(use)];
}

}  // namespace

bool Gpu::Start(SDL_Window* newWindow) {
    // SDL reads these hints when it creates a renderer or a texture, so they come before both.
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
    window = newWindow;
    renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_TARGETTEXTURE);
    if (!renderer) return false;

    SDL_RendererInfo info;
    SDL_GetRendererInfo(renderer, &info);
    // A reported size of 0 means that no limit is known. A limit of 16384 becomes 8192, one of
    // 4096 stays.
    maxTextureSize =
        info.max_texture_width > 0 ? std::min({info.max_texture_width, info.max_texture_height, 8192}) : 8192;
    premultiplied = !(info.flags & SDL_RENDERER_SOFTWARE);
    Log::Info("Drawing with ", info.name, " on ", SDL_GetCurrentVideoDriver());
    SDL_AddEventWatch(NoticeReset, nullptr);
    return true;
}

void Gpu::Stop() {
    if (!renderer) return;
    SDL_DelEventWatch(NoticeReset, nullptr);
    SDL_SetRenderTarget(renderer, nullptr);  // left to the next call, this leaks
    SDL_DestroyRenderer(std::exchange(renderer, nullptr));
    ++rendererNumber;
}

void Gpu::Recover() {
    // The flag is cleared even when no screen is open, so an old reset does not restart a later
    // renderer.
    if (!wasReset.exchange(false) || !renderer) return;
    Stop();
    if (!Start(window)) Log::Error("The graphics card was reset and does not answer: ", SDL_GetError());
}

SDL_Renderer* Gpu::Renderer() { return renderer; }
int Gpu::MaxTextureSize() { return maxTextureSize; }
int Gpu::WriteCount() { return writeCount; }
bool Gpu::BlendsPremultiplied() { return premultiplied; }

Texture::Texture(int width, int height, Use use)
    : width(width),
      height(height),
      _handle(SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, AccessFor(use), width, height)),
      _renderer(rendererNumber) {
    // The destructor does not run after this, and there is no handle to free.
    if (!_handle) throw std::runtime_error(Concat("no texture of ", width, " x ", height, ": ", SDL_GetError()));
}

Texture::~Texture() {
    // SDL has destroyed the textures of a lost renderer along with it, so the handle must not be
    // used again.
    if (!IsLost()) SDL_DestroyTexture(_handle);
}

bool Texture::IsLost() const { return _renderer != rendererNumber; }

bool Texture::Serves(int wantedWidth, int wantedHeight) const {
    return !IsLost() && width == wantedWidth && height == wantedHeight;
}

void Texture::Write(int left, int top, const Bitmap& bitmap) {
    ++writeCount;
    const SDL_Rect area{left, top, bitmap.width, bitmap.height};
    Bitmap straight;
    // Works on a copy, as the caller's bitmap has to stay premultiplied; otherwise nothing is
    // copied.
    if (!premultiplied) (straight = bitmap).Unpremultiply();
    SDL_UpdateTexture(_handle, &area, (premultiplied ? bitmap : straight).pixels.data(), bitmap.width * sizeof(Pixel));
}
