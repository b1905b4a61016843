/*
 * Turns the bytes of SVG, PNG and JPEG files into patches of atlas textures, at a few fixed
 * scales. Get is the path of a drawing call: VersionScale picks the scale, Choose finds or starts
 * a version of it, Upload moves its finished strips into a slot, and versions no longer worth
 * their memory are dropped. The workers run just the renderer and the Strip constructor, on copied
 * values; versions, slots and the two collections below are handled by the callers. Prepare and
 * UploadAhead do the same work before the first drawing.
 */
#include "engine/graphics/FilePicture.h"

#include <chrono>
#include <deque>
#include <set>
#include <utility>

#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/base/Workers.h"
#include "engine/graphics/Gpu.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/Svg.h"

namespace {

// For an SVG at base 1, a wanted scale of 1.1 is still drawn from the version of scale 1, while
// 1.2 asks for that of scale 2.
constexpr float TOLERATED_STRETCH = 1.12f;
constexpr float TOLERATED_STRETCH_OF_LARGE = 1.5f;  // doubling a backdrop takes much memory
constexpr float LARGE_AREA = 1 << 20;               // device pixels
constexpr float LARGEST_ENLARGED_AREA = 3 * LARGE_AREA;
constexpr int MOST_DOUBLINGS = 2, MOST_HALVINGS = 5;
constexpr int FRAMES_KEPT_UNUSED = 600;
constexpr int STRIP_AREA = 1 << 16, MOST_STRIPS = 16;
constexpr int NEARLY_OPAQUE = 250;  // the loader's sums fall a little short where shapes meet
// 2^26 pixels, so 8192 x 8192 is the largest square that is accepted.
constexpr int64_t LARGEST_FILE_AREA = 1 << 26;
constexpr std::chrono::milliseconds UPLOAD_TIME_OF_A_FRAME{2};

std::deque<std::weak_ptr<FilePicture>> waitingForUpload;  // in the order in which the workers took them
// Ordered by owner, so that a picture is in it once, and an entry keeps its place after its
// picture is gone.
std::set<std::weak_ptr<FilePicture>, std::owner_less<>> largeOnes;

// Bytes past the end count as 0, so the callers can read the head of a cut file without checking
// its length. The bytes 01 02 give 258.
int64_t BigEndian(std::string_view bytes, size_t at, size_t count) {
    int64_t value = 0;
    for (size_t i = at; i < at + count; ++i) value = value << 8 | (i < bytes.size() ? uint8_t(bytes[i]) : 0);
    return value;
}

// As the head of the file tells it; 0 for other bytes.
Vec2 SizeOfPngOrJpeg(std::string_view bytes) {
    if (bytes.starts_with("\x89PNG")) return {float(BigEndian(bytes, 16, 4)), float(BigEndian(bytes, 20, 4))};
    if (!bytes.starts_with("\xff\xd8")) return {};
    // Walks from segment to segment. It ends on damaged data too: each step moves on by at least
    // one byte, and past the end BigEndian gives 0 instead of ff.
    for (size_t at = 2; BigEndian(bytes, at, 1) == 0xff;) {
        const int marker = BigEndian(bytes, at + 1, 1);
        // The markers c0 to cf start a frame and carry the size, except for these three, which
        // mean other things.
        const bool startsFrame = (marker & 0xf0) == 0xc0 && marker != 0xc4 && marker != 0xc8 && marker != 0xcc;
        if (startsFrame) return {float(BigEndian(bytes, at + 7, 2)), float(BigEndian(bytes, at + 5, 2))};
        // A repeated ff is padding before the marker. Otherwise the length counts its own two
        // bytes but not the two of the marker.
        at += marker == 0xff ? 1 : 2 + BigEndian(bytes, at + 2, 2);
    }
    return {};
}

// Repeats the outermost pixels around the picture, so that smooth sampling at its edge finds its
// own colour and not that of a neighbour in the atlas. Strips in the middle get no rows above or
// below, as they join other strips there. The inner bitmap needs at least one row.
Bitmap WithRim(const Bitmap& inner, int above, int below) {
    static_assert(AtlasSlot::RIM == 1);
    Bitmap outer(inner.width + 2, inner.height + above + below);
    for (int y = 0; y < outer.height; ++y) {
        const Pixel* from = inner.Row(std::clamp(y - above, 0, inner.height - 1));
        Pixel* to = outer.Row(y);
        std::copy_n(from, inner.width, to + 1);
        to[0] = to[1];
        to[inner.width + 1] = to[inner.width];
    }
    return outer;
}

}  // namespace

FilePicture::Strip::Strip(Bitmap rows, Look look) : bitmap(std::move(rows)) {
    for (Pixel *pixel = bitmap.pixels.data(), *end = pixel + bitmap.pixels.size(); pixel != end; ++pixel) {
        if (pixel->a < NEARLY_OPAQUE) opaque = false;
        if (pixel->a > 0) empty = false;
        // The colours are premultiplied, so white of the same coverage has the alpha in each
        // channel: an alpha of 128 gives 128 four times.
        if (look == Look::White) pixel->r = pixel->g = pixel->b = pixel->a;
    }
}

std::shared_ptr<FilePicture> FilePicture::OfSvg(std::shared_ptr<const Svg> svg, Rect area, Vec2 size) {
    std::shared_ptr<FilePicture> picture(new FilePicture(size, [svg, area](int width, int height, int top, int rows) {
        // The rows asked for become a part of the area: 64 rows from row 64 of 256 cover .25 to .5
        // of its height.
        const Rect strip{area.At({0, float(top) / height}), area.At({1, float(top + rows) / height})};
        Bitmap bitmap = svg->Render(strip, width, rows);
        bitmap.Premultiply();
        return bitmap;
    }));
    // Both flags have to be set before Prepare, which chooses the scale and the number of strips
    // by them.
    picture->_scalable = true;
    picture->_inStrips = svg->CanRenderInStrips();
    picture->Prepare();
    return picture;
}

std::shared_ptr<FilePicture> FilePicture::OfPngOrJpeg(std::string name, std::string_view bytes) {
    const Vec2 size = SizeOfPngOrJpeg(bytes);
    if (size.x * size.y <= 0 || size.x * size.y > LARGEST_FILE_AREA) return nullptr;

    // The workers decode later than this call, when the caller's bytes may be gone, so the
    // renderer owns a copy.
    const auto file = std::make_shared<const std::string>(bytes);
    return std::shared_ptr<FilePicture>(new FilePicture(size, [name, file](int width, int height, int, int) {
        Bitmap bitmap = Bitmap::Decode(*file).value_or(Bitmap());
        // Has to come before the halving, or the hidden colours of transparent pixels would bleed
        // into their neighbours.
        bitmap.Premultiply();
        while (bitmap.width > width || bitmap.height > height) bitmap = bitmap.Halved();
        // The halvings must land on the size that Start has rounded up, such as 51 for 101 pixels
        // at half scale. Undecodable bytes give an empty bitmap and end up below, as a transparent
        // picture of the right size.
        if (bitmap.width == width && bitmap.height == height) return bitmap;
        Log::Warning("The picture ", Quoted(name), " is damaged");
        return Bitmap(width, height);
    }));
}

FilePicture::FilePicture(Vec2 size, Renderer renderer) : _size(size), _renderer(std::move(renderer)) {}

void FilePicture::Prepare() {
    if (!Screen::IsOpen() || Screen::IsSeldomDrawn()) return;
    Start(RestingScale(), Look::Colored);
    waitingForUpload.push_back(weak_from_this());
}

void FilePicture::UploadAhead() {
    // A frame with nothing to upload spends its time on the atlas instead.
    if (waitingForUpload.empty()) return AtlasSlot::MakeRoom();
    const auto end = std::chrono::steady_clock::now() + UPLOAD_TIME_OF_A_FRAME;
    // The time is checked between pictures, so a single large one can take longer.
    while (!waitingForUpload.empty() && std::chrono::steady_clock::now() < end) {
        const auto picture = waitingForUpload.front().lock();
        Version* const first = picture && !picture->_versions.empty() ? &picture->_versions.front() : nullptr;
        // The workers take the pictures in this order, so the later ones are hardly ready either;
        // the queue goes on in another frame.
        if (first && !first->IsReady()) return;
        waitingForUpload.pop_front();
        if (first && !first->strips.empty()) first->Upload();
    }
}

void FilePicture::ReleaseLargeOnes() {
    // Has to come first, as the loop below uses each picture without asking whether it still
    // exists.
    std::erase_if(largeOnes, [](const auto& large) { return large.expired(); });
    for (const auto& large : largeOnes)
        large.lock()->_versions.remove_if([](const Version& version) { return version.IsLarge(); });
}

void FilePicture::PrepareLargeOnes() {
    // A picture that kept a smaller version has something to show and is not prepared again.
    for (const auto& large : largeOnes)
        if (const auto picture = large.lock(); picture && picture->_versions.empty()) picture->Prepare();
}

float FilePicture::RestingScale() const { return VersionScale(Screen::SettledDensity()); }

// The scale of the smallest version that is fine enough.
float FilePicture::VersionScale(float wanted) const {
    // A photograph has no more detail than its file, so its base is 1 and it is never enlarged.
    const float base = _scalable ? Screen::SettledDensity() : 1;
    // An SVG at density 2 can have scales from 1/16 to 8.
    const float smallest = base / (1 << MOST_HALVINGS), largest = _scalable ? base * (1 << MOST_DOUBLINGS) : 1;
    const auto areaAt = [&](float scale) { return _size.x * _size.y * scale * scale; };
    const auto stretchAt = [&](float scale) {
        return scale >= base && areaAt(scale) > LARGE_AREA ? TOLERATED_STRETCH_OF_LARGE : TOLERATED_STRETCH;
    };

    float scale = base;
    while (scale > smallest && wanted <= scale / 2 * TOLERATED_STRETCH) scale /= 2;
    while (scale < largest && wanted > scale * stretchAt(scale) && areaAt(scale) < LARGEST_ENLARGED_AREA) scale *= 2;
    // Doubling may overshoot the area limit, so it is cut back, but not below the base. A picture
    // of 1920 x 1080 at base 1, wanted at 1.6, doubles to 2 and comes back to about 1.23.
    if (scale > base) scale = std::max(base, std::min(scale, std::sqrt(LARGEST_ENLARGED_AREA / areaAt(1))));

    const float fitting = (Gpu::MaxTextureSize() - 2 * AtlasSlot::RIM) / std::max(_size.x, _size.y);
    // An SVG can be made at any scale, but a photograph only by whole halvings.
    if (_scalable) return std::min(scale, fitting);
    while (scale > fitting) scale /= 2;
    return scale;
}

FilePicture::Version& FilePicture::Start(float scale, Look look) {
    const auto pixelsFor = [&](float side) {
        return std::max(1, int(_scalable ? std::round(side * scale) : std::ceil(side * scale)));
    };
    const int width = pixelsFor(_size.x), height = pixelsFor(_size.y);

    Version& version = _versions.emplace_back();
    version.scale = scale;
    version.look = look;
    version.width = width;
    version.height = height;
    version.usedInFrame = Time::FrameNumber();
    // 512 x 512 pixels make 4 strips. With sides of at most 8192 a strip has 8 rows or more when
    // there are several, so none is empty.
    const int count = _inStrips ? std::clamp(width * height / STRIP_AREA, 1, MOST_STRIPS) : 1;
    for (int i = 0; i < count; ++i) {
        // Both ends use the same division, so strips meet without a gap: 100 rows in 3 strips end
        // at 33, 66 and 100.
        const int top = height * i / count, bottom = height * (i + 1) / count;
        // Everything is captured by value, so the picture may be destroyed while a worker still
        // renders for it.
        version.strips.push_back(Workers::Run([=, render = _renderer] {
            return Strip(WithRim(render(width, height, top, bottom - top), top == 0, bottom == height), look);
        }));
    }
    if (version.IsLarge()) largeOnes.insert(weak_from_this());
    return version;
}

bool FilePicture::Version::IsLarge() const { return width * height > LARGE_AREA / 2; }

bool FilePicture::Version::IsReady() const {
    // True as well once the strips are uploaded, since none are left then.
    return std::ranges::all_of(strips, [](const auto& strip) { return Workers::IsReady(strip); });
}

void FilePicture::Version::Upload() {
    // Empty strips mark a version as uploaded, so this happens once for each.
    auto coming = std::exchange(strips, {});
    slot.emplace(width, height);
    bool opaque = true, empty = true;
    int top = 0;
    for (auto& future : coming) {
        // Waits for the worker if the strip is not finished; callers that must not wait ask
        // IsReady first.
        const Strip strip = future.get();
        slot->Write(top, strip.bitmap);
        top += strip.bitmap.height;
        opaque &= strip.opaque;
        empty &= strip.empty;
    }
    // A wholly transparent picture gives its slot back and keeps a patch without a texture.
    if (empty) return slot.reset();
    patch = {&slot->GetTexture(), slot->Area(), {float(width), float(height)}, opaque};
}

// In a window, any other version stands in until the right one is ready. Without one, shots must repeat.
FilePicture::Version& FilePicture::Choose(float scale, Look look) {
    Version *exact = nullptr, *standIn = nullptr;
    for (Version& version : _versions) {
        if (version.look != look) continue;
        if (version.scale == scale) {
            exact = &version;
        } else if ((!standIn || version.usedInFrame > standIn->usedInFrame) && version.IsReady()) {
            standIn = &version;
        }
    }
    // A list keeps its elements in place, so standIn stays valid when a version is added.
    if (!exact) exact = &Start(scale, look);
    // Counts as used even while another stands in, or it could be dropped before it is ready.
    exact->usedInFrame = Time::FrameNumber();
    return standIn && Screen::HasWindow() && !exact->IsReady() ? *standIn : *exact;
}

Patch FilePicture::Get(float wanted, Look look) {
    // Lost versions are made anew from the renderer; those still in strips hold no texture and can
    // stay.
    _versions.remove_if([](const Version& version) { return version.slot && version.slot->GetTexture().IsLost(); });

    Version& chosen = Choose(VersionScale(wanted), look);
    chosen.usedInFrame = Time::FrameNumber();
    if (!chosen.strips.empty()) {
        const bool comesLate = !_scalable && Screen::HasWindow();
        // A photograph stays away for some frames rather than hold one up. An SVG is waited for.
        if (comesLate && !chosen.IsReady()) return {};
        chosen.Upload();
    }

    // A larger version of a backdrop can stand in for the smaller one until that is wanted again.
    _versions.remove_if([&](const Version& version) {
        // The chosen version has 0 here and so survives. A coarser large one goes once a frame
        // passes without it; others stay for 600 frames, and at the resting scale for longer.
        const int64_t unused = chosen.usedInFrame - version.usedInFrame;
        if (version.IsLarge() && version.scale < chosen.scale) return unused > 0;
        return unused > FRAMES_KEPT_UNUSED && version.scale != RestingScale();
    });
    return chosen.patch;
}
