/*
 * Takes labels from three pools, places them at a speaker's point and hands them back once they
 * have faded. Each request fills in a label's text, lays it out, clamps its place to the canvas,
 * puts it at the front of `scoreLabels` and then moves older labels out of its way. That list is
 * the shared state: its order decides who gives way, and a label leaves it at the moment it
 * returns to its pool.
 */
#include "presentation/feedback/ScoreLabelCanvas.h"

#include "core/M.h"
#include "data/language/LangManager.h"
#include "engine/data/Class.h"
#include "engine/widgets/layout/Layout.h"
#include "presentation/bubbles/Bubble.h"
#include "presentation/bubbles/BubbleCanvas.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "ui/UIManager.h"
#include "ui/widgets/Text.h"

template class Registered<ScoreLabelCanvas>;

namespace {

constexpr int READY_SCORE_LABELS = 5, READY_BONUS_LABELS = 10, READY_WARNING_LABELS = 5;
constexpr float LABEL_GAP = 2;
constexpr Vec2 SCREEN_EDGE_GAP{16, 0};

// "3 in a row" has the key "[quantity] in a row".
std::string TranslateLabelTitle(const std::string& title) {
    constexpr auto DIGITS = "0123456789";
    const size_t first = title.find_first_of(DIGITS);
    // The title as it stands is tried first, so a translation made for one particular number wins
    // over the general one. Without a digit there is nothing to replace, and the result of the
    // lookup stands even if nothing was found.
    if (const auto whole = M::LANG()->Lookup(title); whole.found || first == title.npos) return whole.text;
    // Only the first run of digits counts. If it reaches the end of the title, the search gives
    // `npos`, and the length is still large enough for `substr` to take the rest.
    const std::string number = title.substr(first, title.find_first_not_of(DIGITS, first) - first);
    const std::string key = std::string(title).replace(first, number.size(), LangManager::MARKER_QUANTITY);
    return M::LANG()->ReplaceInTranslation(key, LangManager::MARKER_QUANTITY, number);
}

// What is being said at that point, by a guest for whom the place earns points, too. It may be fading already.
const Bubble* WordsAt(Vec3 point) {
    const BubbleCanvas* const canvas = M::UI()->bubbleCanvas;
    if (!canvas) return nullptr;
    for (const Bubble* bubble : canvas->bubbles) {
        BubbleSpeaker* const speaker = bubble ? bubble->GetCharacter() : nullptr;
        // A bubble that shows sprites is passed over. The speaker's point must match exactly,
        // which it does for guests who share one.
        if (speaker && bubble->GetSprites().empty() && speaker->BubblePoint() == point) return bubble;
    }
    return nullptr;
}

}  // namespace

void ScoreLabelCanvas::Describe(Class<ScoreLabelCanvas>& table) {
    table.Field<&ScoreLabelCanvas::scoreLabelPrefab>();
    table.Field<&ScoreLabelCanvas::bonusLabelPrefab>();
    table.Field<&ScoreLabelCanvas::warningLabelPrefab>();
}

void ScoreLabelCanvas::OnFirstFrame() {
    _scoreLabelPool.Init(scoreLabelPrefab, _scoreLabelPool.NO_LIMIT, READY_SCORE_LABELS, object);
    _bonusLabelPool.Init(bonusLabelPrefab, _bonusLabelPool.NO_LIMIT, READY_BONUS_LABELS, object);
    _warningLabelPool.Init(warningLabelPrefab, _warningLabelPool.NO_LIMIT, READY_WARNING_LABELS, object);
}

// What goes wrong with a label ends here, and not what has earned the points.
void ScoreLabelCanvas::ShowScoreLabel(BubbleSpeaker* speaker, int score) {
    if (speaker) Guard([&] { Show(Needed(_scoreLabelPool.GetFromPool()), *speaker, std::to_string(score)); });
}

void ScoreLabelCanvas::ShowScoreLabel(BubbleSpeaker* speaker, int score, const std::string& label) {
    if (speaker) Guard([&] { Show(TakeTitled(_bonusLabelPool, label), *speaker, std::to_string(score)); });
}

void ScoreLabelCanvas::ShowWarningLabel(BubbleSpeaker* speaker, const std::string& label) {
    if (speaker) Guard([&] { Show(TakeTitled(_warningLabelPool, label), *speaker, ""); });
}

BonusLabel& ScoreLabelCanvas::TakeTitled(BonusLabelPool& pool, const std::string& title) {
    BonusLabel& label = Needed(pool.GetFromPool());
    // The text has to be set before `Show`, which measures the label.
    label.title->SetText(TranslateLabelTitle(title));
    return label;
}

void ScoreLabelCanvas::Show(ScoreLabel& label, BubbleSpeaker& speaker, const std::string& score) {
    label.object->SetScale({1, 1});
    label.object->SetAsLastSibling();
    label.SetScore(score);
    // The layout is applied now because the size read below depends on the text that has just been
    // set.
    Layout::Apply(*label.object);

    const Rect canvas = object->LocalRect(), own = label.object->LocalRect();
    // The range for the label's origin, not for its edges. On a canvas from -400 to 400, a label
    // from -50 to 50 may stand between -334 and 334.
    const Rect room{canvas.min - own.min + SCREEN_EDGE_GAP, canvas.max - own.max - SCREEN_EDGE_GAP};
    const Vec3 point = speaker.BubblePoint();
    Vec2 place = object->ToLocal(point).XY();
    if (const Bubble* const words = WordsAt(point)) {  // above them
        const Object& bubble = *words->object;
        const Vec2 top = bubble.Parent()->WorldMatrix() * (bubble.LocalPosition().XY() + words->Extent().max);
        // Subtracting `own.min.y` puts the lower edge of the label, and not its origin, 2 units
        // above the bubble.
        place.y = object->ToLocal({top, 0}).y - own.min.y + LABEL_GAP;
    }
    label.Show(room.ClosestPoint(place));
    scoreLabels.insert(scoreLabels.begin(), &label);
    UpdateScoreLabelPositions();
}

// The newest stays. An older one goes above those that it would overlap, or below them where the screen ends.
void ScoreLabelCanvas::UpdateScoreLabelPositions() {
    const float top = object->LocalRect().max.y;
    // Goes from newer to older, so that all labels before `older` have already found their places
    // when it is compared with them.
    for (size_t older = 1; older < scoreLabels.size(); ++older) {
        ScoreLabel& label = *scoreLabels[older];
        const auto newer = std::span(scoreLabels).first(older);
        const auto findCovered = [&] {
            return std::ranges::find_if(newer, [&](ScoreLabel* other) { return other->Area().Overlaps(label.Area()); });
        };
        bool upwards = true;
        // A move may land the label on another one, so the search starts again after each until
        // nothing overlaps.
        for (auto covered = findCovered(); covered != newer.end(); covered = findCovered()) {
            const Rect own = label.Area(), other = (*covered)->Area();
            // With a lower edge at 100 and the other's upper edge at 130, the label rises by 32.
            const float rise = other.max.y + LABEL_GAP - own.min.y;
            // Once it has turned downwards it stays so for the rest of the search; otherwise it
            // could go back and forth between two labels.
            upwards = upwards && own.max.y + rise <= top;
            label.Move({0, upwards ? rise : other.min.y - LABEL_GAP - own.max.y});
        }
    }
}

void ScoreLabelCanvas::OnAfterFrame() {
    // Runs from the back, since `ReturnToPool` erases the entry and would shift those still to be
    // visited.
    for (size_t i = scoreLabels.size(); i-- > 0;)
        if (scoreLabels[i]->HasFaded()) ReturnToPool(scoreLabels[i]);
}

void ScoreLabelCanvas::Clear() {
    while (!scoreLabels.empty()) ReturnToPool(scoreLabels.back());
}

void ScoreLabelCanvas::ReturnToPool(ScoreLabel* label) {
    std::erase(scoreLabels, label);
    // The list holds both kinds of label. A plain one fails the cast; for a titled one `type` has
    // to name the pool it came from.
    auto* const titled = dynamic_cast<BonusLabel*>(label);
    if (!titled) return _scoreLabelPool.ReturnToPool(label);
    (titled->type == BonusLabel::Type::Bonus ? _bonusLabelPool : _warningLabelPool).ReturnToPool(titled);
}
