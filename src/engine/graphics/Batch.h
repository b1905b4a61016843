#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "engine/base/Math.h"
#include "engine/graphics/Bitmap.h"

class Texture;
struct Patch;
struct Polygon;

// The triangles for one target, gathered so that those with one texture go to the graphics card together: each joins
// the last ones of its texture, unless something that was drawn since lies beneath it.
class Batch {
public:
    enum class Blend { Over, Add, Replace };

    struct Vertex {
        Vec2 at;  // from the upper left
        Pixel color;
        Vec2 source;
    };
    struct Call {
        std::shared_ptr<Texture> texture;  // none for plain colour
        Blend blend = Blend::Over;
        std::vector<Vertex> vertices;
        std::vector<int> indices;

    private:
        friend class Batch;
        struct Cells;

        bool Touches(const Cells& cells) const;
        void Cover(const Cells& cells);

        static constexpr int ROWS = 32, COLUMNS = 64;

        std::array<uint64_t, ROWS> _covered{};  // a bit for each cell of the target
    };

    explicit Batch(Texture* target);  // none: the window

    Vec2 Size() const { return _size; }
    const std::vector<Call>& Calls() const { return _calls; }

    void Clear(Color background);  // what was gathered so far lies beneath it, and is dropped
    void Add(const Polygon& shape, const Patch& patch, Color color, Blend blend);
    void Submit() const;
    size_t Fingerprint() const;  // the same for batches that draw the same

private:
    Call& CallFor(Texture* texture, Blend blend, Rect area);

    Texture* _target;
    Vec2 _size;
    std::optional<Color> _background;
    std::vector<Call> _calls;
};
