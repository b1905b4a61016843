#pragma once

#include <memory>

#include "engine/base/Math.h"
#include "engine/graphics/Bitmap.h"

class Texture;

// Room for one picture in a texture page, which it shares with others so that they are drawn in one go. A large picture
// has a page to itself. The room is free again when the slot goes, and a page goes with its last slot.
class AtlasSlot {
public:
    // Filtering reads beyond the edge, so a picture lies within a copy of its outermost pixels.
    static constexpr int RIM = 1;

    AtlasSlot(int width, int height);  // without the rim
    ~AtlasSlot();
    AtlasSlot(const AtlasSlot&) = delete;

    void Write(int top, const Bitmap& rows);  // with the rim, from which `top` counts too

    Texture& GetTexture() const { return *_texture; }
    Rect Area() const;  // texture coordinates of the picture's lower left and upper right corner

    static void MakeRoom();  // in a quiet moment, as a new page takes much of a frame

    static int PageCount();  // of the shared ones

private:
    class Page;

    std::shared_ptr<Page> _page;
    std::shared_ptr<Texture> _texture;
    int _left = 0, _top = 0, _width, _height;  // with the rim
};
