#pragma once

#include <memory>

#include "engine/base/Math.h"
#include "engine/graphics/Bitmap.h"

struct SDL_Renderer;
struct SDL_Texture;
struct SDL_Window;

// The open screen's renderer, for the rest of this folder.
namespace Gpu {

[[nodiscard]] bool Start(SDL_Window* window);
void Stop();     // every texture is lost
void Recover();  // starts anew if the system has reset the graphics card

SDL_Renderer* Renderer();  // none while the screen is not open
int MaxTextureSize();

// How often pixels were written to textures: what was drawn with them may look different since.
int WriteCount();

// All colours have their alpha multiplied in, but the software renderer cannot blend those.
bool BlendsPremultiplied();

}  // namespace Gpu

// Pixels on the graphics card. Whoever keeps one makes it anew once it is lost.
class Texture : public std::enable_shared_from_this<Texture> {
public:
    enum class Use { Still, Streaming, Target };

    Texture(int width, int height, Use use);  // throws when there is no room for it
    ~Texture();
    Texture(const Texture&) = delete;

    bool IsLost() const;
    bool Serves(int wantedWidth, int wantedHeight) const;  // of that size, and not lost
    Vec2 Size() const { return {float(width), float(height)}; }
    SDL_Texture* Handle() const { return _handle; }

    void Write(int left, int top, const Bitmap& premultiplied);

    const int width, height;

private:
    SDL_Texture* _handle;
    int _renderer;
};
