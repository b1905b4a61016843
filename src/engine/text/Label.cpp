/*
 * Draws each line of a layout from a picture that is kept between frames. A draw first settles the
 * scale, then drops all pictures if the style has changed, and finally makes those that are
 * missing, lost or out of date, for visible lines only. Tint and opacity are applied while
 * painting and stay out of the style, so a fade needs no new pictures.
 */
#include "engine/text/Label.h"

#include <utility>

#include "engine/base/Time.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Rest.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/Sprite.h"
#include "engine/text/LinePicture.h"

namespace {

// Ems from the middle of a line down to its baseline, which centres capitals and Japanese characters alike.
constexpr float BASELINE_DROP = .36f;

constexpr int FRAMES_UNTIL_STEADY = 4;
constexpr float TOLERATED_STRETCH = 1.3f;
constexpr float SMALLEST_EM = 1;  // device pixels

bool IsSameScale(float a, float b) { return std::abs(a - b) <= a * 1e-4f; }

}  // namespace

struct Label::State {
    struct Line {
        std::vector<TextLayout::Run> runs;
        std::shared_ptr<LinePicture> picture;
        std::optional<Sprite> sprite;
    };

    // The scale to make the pictures at. After a frame without the label, as between two shots, it counts as steady.
    float ScaleFor(float wanted) {
        const int64_t frame = Time::FrameNumber();
        // Setting the last change back by the full wait makes the test for steadiness below
        // succeed at once.
        if (!drawnInFrame || frame - *drawnInFrame > 1) {
            scaledInFrame = frame - FRAMES_UNTIL_STEADY;
        } else if (!IsSameScale(wanted, lastWanted)) {
            scaledInFrame = frame;
        }
        drawnInFrame = frame;
        lastWanted = wanted;

        if (IsSameScale(wanted, style.scale)) return style.scale;
        if (frame - scaledInFrame >= FRAMES_UNTIL_STEADY) return wanted;
        // Pictures made at 1 are stretched up to 1.3 and also serve for anything smaller. At 1.5
        // new ones are made, on a screen of density 2 at 2, so that they last for a while as the
        // text grows. Once the scale has held for 4 frames, they are made at exactly that.
        return wanted <= style.scale * TOLERATED_STRETCH ? style.scale : std::max(wanted, Screen::Density());
    }

    LinePicture::Style style;
    std::vector<Line> lines;
    Rest rest;
    std::optional<int64_t> drawnInFrame;
    int64_t scaledInFrame = 0;
    float lastWanted = 0;
};

Label::Label() = default;
Label::~Label() = default;

void Label::Release() { _state.reset(); }

void Label::Draw(Painter& painter, const TextLayout& layout, Rect box, const TextLook& look, Color tint) {
    const float size = layout.Format().size, wanted = painter.PixelsPerUnit();
    tint.a *= look.color.a;
    // Written as a negation so that a size or scale that is NaN ends here too.
    if (tint.a <= 0 || layout.Text().empty() || !(size * wanted >= SMALLEST_EM)) return;
    if (!_state) _state = std::make_unique<State>();

    // ScaleFor compares with the scale of the kept pictures, so it has to run before the new style
    // replaces the old.
    LinePicture::Style style{size, layout.GetFont().swell * size, look, _state->ScaleFor(wanted)};
    // The tint already carries this alpha; left in the style, it would count twice and remake the
    // pictures at each step of a fade.
    style.look.color.a = 1;
    if (std::exchange(_state->style, style) != style) _state->lines.clear();
    _state->lines.resize(layout.Lines().size());

    const Paint paint{.color = tint, .snap = _state->rest.Holds(painter, box) && IsSameScale(wanted, style.scale)};
    // Letters, outlines and shadows can reach beyond a line's bounds, so the test for visibility
    // allows for half an em and the style's reach.
    const Vec2 around = Vec2{1, 1} * (size / 2 + style.Reach());
    for (size_t i = 0; i < layout.Lines().size(); ++i) {
        const Rect bounds = layout.LineBounds(i, box);
        const TextLayout::Line& line = layout.Lines()[i];
        State::Line& kept = _state->lines[i];
        // A line out of sight gives up its picture, and gets a new one when it returns.
        if (!painter.Sees({bounds.min - around, bounds.max + around})) {
            kept = {};
            continue;
        }
        // Lines are compared one by one, so a change in one leaves the pictures of the others.
        if (!kept.picture || kept.picture->IsLost() || kept.runs != line.runs) {
            kept = {line.runs, std::make_shared<LinePicture>(line, style)};
            kept.sprite.emplace("", kept.picture->Area().Size(), kept.picture);
        }
        // y is up: at a size of 50, a line with its middle at 100 has its baseline at 82.
        const Vec2 origin{bounds.min.x, bounds.Center().y - size * BASELINE_DROP};
        painter.Draw(*kept.sprite, {origin + kept.picture->Area().min, origin + kept.picture->Area().max}, paint);
    }
}
