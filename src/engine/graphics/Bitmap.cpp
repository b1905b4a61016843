/*
 * Decodes, saves and reworks pictures held as rows of 8-bit RGBA pixels. Decoding and saving go
 * through SDL surfaces, which are freed on every path, while the other methods work on the pixels
 * directly. Whether alpha is multiplied in is not recorded in a bitmap, so callers must keep track
 * of it.
 */
#include "engine/graphics/Bitmap.h"

#include <SDL_image.h>

#include "engine/base/Log.h"
#include "engine/base/Math.h"

namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

// SDL keeps an error text for each thread, and frees it only for those that it started itself.
struct ThreadCleanup {
    ~ThreadCleanup() { SDL_TLSCleanup(); }
};

// Picks the decoder by content; null means an unknown format or a failure. The stream reads the
// caller's bytes in place, so they must outlast this call.
SDL_Surface* Load(std::string_view bytes) {
    thread_local const ThreadCleanup cleanup;

    // Left to the first decoding, this would race between the workers.
    [[maybe_unused]] static const int formats = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);

    // The library's own guess would open the door to all its other formats.
    SDL_RWops* file = SDL_RWFromConstMem(bytes.data(), bytes.size());
    if (!file) return nullptr;
    SDL_Surface* surface = IMG_isPNG(file)   ? IMG_LoadPNG_RW(file)
                           : IMG_isJPG(file) ? IMG_LoadJPG_RW(file)
                           : IMG_isSVG(file) ? IMG_LoadSVG_RW(file)
                                             : nullptr;
    // The format-specific loaders leave the stream open, whether they succeed or not.
    SDL_RWclose(file);
    return surface;
}

}  // namespace

Pixel Pixel::Of(Color color) {
    const auto channel = [](float value) { return uint8_t(Clamp01(value) * 255 + .5f); };
    return {channel(color.r), channel(color.g), channel(color.b), channel(color.a)};
}

std::optional<Bitmap> Bitmap::Decode(std::string_view bytes) {
    Surface surface(Load(bytes), SDL_FreeSurface);
    // Converting also turns a colour key into transparent pixels, which a plain copy would lose.
    if (surface && (surface->format->format != SDL_PIXELFORMAT_RGBA32 || SDL_HasColorKey(surface.get())))
        surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
    if (!surface) return {};

    Bitmap bitmap(surface->w, surface->h);
    // Copied row by row, because a surface may pad its rows and its pitch can exceed the width.
    for (int y = 0; y < bitmap.height; ++y)
        std::copy_n(static_cast<const Pixel*>(surface->pixels) + y * (surface->pitch / sizeof(Pixel)), bitmap.width,
                    bitmap.Row(y));
    return bitmap;
}

bool Bitmap::SavePng(const std::filesystem::path& file) const {
    // The surface borrows the pixels without copying them. The const_cast is sound because saving
    // merely reads them.
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<Pixel*>(pixels.data()), width, height, 32,
                                                             width * sizeof(Pixel), SDL_PIXELFORMAT_RGBA32),
                          SDL_FreeSurface);
    if (!pixels.empty() && surface && IMG_SavePNG(surface.get(), file.c_str()) == 0) return true;
    Log::Error("The picture ", Quoted(file.string()),
               " cannot be saved: ", pixels.empty() ? "it is empty" : SDL_GetError());
    return false;
}

// Rounds to the nearest: 200 at alpha 128 gives (25600 + 127) / 255 = 100. Running it twice would
// darken translucent pixels.
void Bitmap::Premultiply() {
    for (Pixel *pixel = pixels.data(), *end = pixel + pixels.size(); pixel != end; ++pixel) {
        if (pixel->a == 255) continue;
        pixel->r = (pixel->r * pixel->a + 127) / 255;
        pixel->g = (pixel->g * pixel->a + 127) / 255;
        pixel->b = (pixel->b * pixel->a + 127) / 255;
    }
}

// Rounds down, so that 100 at alpha 128 comes back as 199, not 200. Alpha 0 would divide by zero,
// and a channel above its alpha is held at 255.
void Bitmap::Unpremultiply() {
    for (Pixel& pixel : pixels) {
        if (pixel.a == 0 || pixel.a == 255) continue;
        for (uint8_t* channel : {&pixel.r, &pixel.g, &pixel.b}) *channel = std::min(255, *channel * 255 / pixel.a);
    }
}

// Averages blocks of 2 x 2, with 2 added to round. In a width of 5 the third pixel uses column 4
// twice. Channels are averaged separately, so with alpha not multiplied in, the hidden colour of
// clear pixels would bleed into edges.
Bitmap Bitmap::Halved() const {
    Bitmap half((width + 1) / 2, (height + 1) / 2);
    for (int y = 0; y < half.height; ++y) {
        const Pixel *upper = Row(2 * y), *lower = Row(std::min(2 * y + 1, height - 1));
        Pixel* row = half.Row(y);
        for (int x = 0; x < half.width; ++x) {
            const int left = 2 * x, right = std::min(left + 1, width - 1);
            for (uint8_t Pixel::*c : {&Pixel::r, &Pixel::g, &Pixel::b, &Pixel::a})
                row[x].*c = (upper[left].*c + upper[right].*c + lower[left].*c + lower[right].*c + 2) / 4;
        }
    }
    return half;
}
