/*
 * Packs small pictures into shared square textures and gives larger ones a texture of their own.
 * The constructor looks for room in the listed pages, newest first, and starts a page when none
 * has any; the destructor hands the room back. Slots own their page through a shared pointer while
 * the list holds weak ones, so a page ends with its last holder. MakeRoom, called between bursts
 * of loading, adds an empty page before one is needed.
 */
#include "engine/graphics/AtlasSlot.h"

#include <map>
#include <ranges>

#include "engine/base/Time.h"
#include "engine/graphics/Gpu.h"

namespace {

constexpr int PAGE_SIZE = 1024;  // a larger one would take too much of a frame
constexpr int LARGEST_SHARED_AREA = 512 * 512;
constexpr int TALLEST_SHARED = 512;
constexpr int SHELF_STEP = 8;
constexpr int ROOM_AHEAD = 256, QUIET_FRAMES = 30;

int64_t frameOfLastSlot = 0;

// The free stretches of a line.
class Gaps {
public:
    // Takes from the first gap that is long enough, lowest start first, and leaves the rest as a
    // gap. Of {0: 1024}, Take(40) returns 0 and leaves {40: 984}. On failure nothing changes.
    std::optional<int> Take(int length) {
        const auto gap = std::ranges::find_if(_gaps, [&](const auto& entry) { return entry.second >= length; });
        if (gap == _gaps.end()) return {};
        const auto [start, room] = *gap;
        _gaps.erase(gap);
        if (room > length) _gaps[start + length] = room - length;
        return start;
    }

    // Merges with the gap behind and then with the one before, so no two gaps ever touch. With {0:
    // 40, 100: 924} free, Give(40, 60) first grows to 984 and then joins the gap at 0, which
    // becomes 1024 long.
    void Give(int start, int length) {
        if (const auto after = _gaps.extract(start + length)) length += after.mapped();
        const auto next = _gaps.lower_bound(start);
        if (next != _gaps.begin() && std::prev(next)->first + std::prev(next)->second == start) {
            std::prev(next)->second += length;
        } else {
            _gaps[start] = length;
        }
    }

    int Longest() const {
        const auto gap = std::ranges::max_element(_gaps, {}, [](const auto& entry) { return entry.second; });
        return gap == _gaps.end() ? 0 : gap->second;
    }

    // Relies on Give merging neighbours: a line that is wholly free is one gap of full length.
    bool IsAllFree() const { return !_gaps.empty() && _gaps.begin()->second == PAGE_SIZE; }

private:
    std::map<int, int> _gaps{{0, PAGE_SIZE}};  // lengths by start
};

}  // namespace

// Pictures of about one height stand side by side on a shelf.
class AtlasSlot::Page {
public:
    // Each call first drops pages that have expired or whose texture is lost, so right after it
    // every entry can be locked. Slots in a lost page still keep it alive, but no new ones join
    // them.
    static std::vector<std::weak_ptr<Page>>& All() {
        static std::vector<std::weak_ptr<Page>> pages;
        std::erase_if(pages, [](const auto& page) { return page.expired() || page.lock()->texture->IsLost(); });
        return pages;
    }

    // Accepts a shelf up to half as tall again before opening a new one. A slot 42 high needs 48,
    // so shelves from 48 to 72 will do.
    bool Place(AtlasSlot& slot) {
        const int height = HeightFor(slot);
        if (PlaceOnShelf(slot, height * 3 / 2)) return true;
        const auto top = _rows.Take(height);
        if (top) _shelves[*top].height = height;
        return top && PlaceOn(*top, slot);
    }

    bool PlaceOnShelf(AtlasSlot& slot, int tallest) {
        for (const auto& [top, shelf] : _shelves)
            if (shelf.height >= HeightFor(slot) && shelf.height <= tallest && PlaceOn(top, slot)) return true;
        return false;
    }

    bool HasRoom() const { return _rows.Longest() >= ROOM_AHEAD; }

    // The rows go back with the shelf's height, not the slot's, and before the shelf that holds
    // this number is erased.
    void Remove(const AtlasSlot& slot) {
        Shelf& shelf = _shelves[slot._top];
        shelf.columns.Give(slot._left, slot._width);
        if (!shelf.columns.IsAllFree()) return;
        _rows.Give(slot._top, shelf.height);
        _shelves.erase(slot._top);
    }

    const std::shared_ptr<Texture> texture = std::make_shared<Texture>(PAGE_SIZE, PAGE_SIZE, Texture::Use::Still);

private:
    struct Shelf {
        int height = 0;
        Gaps columns;
    };

    static int HeightFor(const AtlasSlot& slot) { return (slot._height + SHELF_STEP - 1) / SHELF_STEP * SHELF_STEP; }

    bool PlaceOn(int top, AtlasSlot& slot) {
        const auto left = _shelves[top].columns.Take(slot._width);
        if (!left) return false;
        slot._left = *left;
        slot._top = top;
        slot._texture = texture;
        return true;
    }

    Gaps _rows;
    std::map<int, Shelf> _shelves;  // by their top
};

// With the rim, 600 x 400 covers 602 * 402 = 242004 pixels and is shared; 700 x 400 covers 282204,
// above the limit of 262144, and stands alone at 0, 0 without a page.
AtlasSlot::AtlasSlot(int width, int height) : _width(width + 2 * RIM), _height(height + 2 * RIM) {
    if (_width > PAGE_SIZE || _height > TALLEST_SHARED || _width * _height > LARGEST_SHARED_AREA) {
        _texture = std::make_shared<Texture>(_width, _height, Texture::Use::Still);
        return;
    }
    frameOfLastSlot = Time::FrameNumber();
    // The newest first: what is loaded together is drawn together.
    const auto pages = Page::All() | std::views::reverse;
    for (const auto& page : pages)
        if ((_page = page.lock())->Place(*this)) return;
    for (const auto& page : pages)  // wasting room on a shelf costs less than a page
        if ((_page = page.lock())->PlaceOnShelf(*this, TALLEST_SHARED)) return;
    // An empty page takes whatever passed the limits above, so this result needs no check.
    _page = std::make_shared<Page>();
    _page->Place(*this);
    Page::All().push_back(_page);
}

AtlasSlot::~AtlasSlot() {
    if (_page) _page->Remove(*this);
}

void AtlasSlot::Write(int top, const Bitmap& rows) { _texture->Write(_left, _top + top, rows); }

// Texture rows count downwards, so the lower left corner has the larger y. A slot of 42 x 42 at 0,
// 0 gives 1/1024, 41/1024 and 41/1024, 1/1024.
Rect AtlasSlot::Area() const {
    const Vec2 size = _texture->Size();
    return {{(_left + RIM) / size.x, (_top + _height - RIM) / size.y},
            {(_left + _width - RIM) / size.x, (_top + RIM) / size.y}};
}

void AtlasSlot::MakeRoom() {
    static std::shared_ptr<Page> spare;
    if (Time::FrameNumber() - frameOfLastSlot < QUIET_FRAMES) return;
    auto& pages = Page::All();
    if (pages.empty() || std::ranges::any_of(pages, [](const auto& page) { return page.lock()->HasRoom(); })) return;
    // No slot holds the new page yet, and the list's pointer is weak: without this static one it
    // would vanish at once.
    spare = std::make_shared<Page>();
    pages.push_back(spare);
}

int AtlasSlot::PageCount() { return Page::All().size(); }
