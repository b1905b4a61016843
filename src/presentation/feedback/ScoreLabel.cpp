/*
 * Moves a label along a straight drift while it fades, and lets it be pushed aside on the way. Its
 * position is the drift for the elapsed time plus as much of the push as it has made so far.
 * `Show` resets both along with the clock, so it comes before any `Move`.
 */
#include "presentation/feedback/ScoreLabel.h"

#include "core/M.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/tweens/Ease.h"
#include "engine/widgets/FadeGroup.h"
#include "presentation/camera/CameraManager.h"
#include "ui/widgets/Text.h"

template class Registered<ScoreLabel>;
template class Registered<BonusLabel>;

namespace {

constexpr float MAKING_WAY_SECONDS = .2f;

}  // namespace

void ScoreLabel::Describe(Class<ScoreLabel>& table) {
    table.Field<&ScoreLabel::lifeTime>();
    table.Field<&ScoreLabel::moveOffsetY>();
    table.Field<&ScoreLabel::scoreText>();
    table.Field<&ScoreLabel::group>();
}

void BonusLabel::Describe(Class<BonusLabel>& table) {
    table.Base<ScoreLabel>();
    table.Field<&BonusLabel::type>();
    table.Field<&BonusLabel::title>();
}

void ScoreLabel::SetScore(const std::string& score) {
    if (scoreText) scoreText->SetText(score.empty() ? "" : "+" + score);
}

void ScoreLabel::Show(Vec2 start) {
    const float top = object->Parent()->LocalRect().max.y - M::CM()->GetMinBonusLabelCanvasOffset();
    // With a start of 500, an upper edge 20 above it and a rise of 60, the label would end at 580.
    // If `top` is lower than that, it drifts 60 down instead.
    const bool hasRoomAbove = start.y + object->LocalRect().max.y + moveOffsetY <= top;
    _start = start;
    _drift = {0, hasRoomAbove ? moveOffsetY : -moveOffsetY};
    _push = _pushed = {};
    _elapsedTime = 0;
    object->SetLocalPosition({start, 0});
    group->alpha = 1;
}

void ScoreLabel::Move(Vec2 offset) {
    _push += offset;
    if (_elapsedTime == 0) _pushed = _push;  // nobody has seen it elsewhere yet
    // What is left of the whole push is spread over .2 seconds anew: 30 units still to go make 150
    // a second.
    _pushSpeed = (_push - _pushed).Length() / MAKING_WAY_SECONDS;
}

Rect ScoreLabel::Area() const {
    // Counts the full push and not the part made so far, so that an overlap test sees a `Move` at
    // once.
    const Vec2 position = DriftedPosition() + _push;
    return {position + object->LocalRect().min, position + object->LocalRect().max};
}

Vec2 ScoreLabel::DriftedPosition() const { return _start + _drift * Clamp01(_elapsedTime / lifeTime); }

void ScoreLabel::OnFrame() {
    _elapsedTime += Time::Delta();
    _pushed = MoveTowards(Vec3{_pushed, 0}, Vec3{_push, 0}, _pushSpeed * Time::Delta()).XY();
    object->SetLocalPosition({DriftedPosition() + _pushed, 0});
    group->alpha = 1 - Eased(Ease::InQuart, _elapsedTime / lifeTime);
}
