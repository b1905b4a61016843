#include "minigames/kinds/BuildPathElement.h"

#include "engine/data/Class.h"
#include "engine/tweens/Tweens.h"

template class Registered<BuildPathElement>;

namespace {

constexpr auto TURN = "turn";

float AngleOf(Dir direction) { return -90.f * static_cast<int>(direction); }

}  // namespace

bool FitsPath(const std::vector<Dir>& correctDirections, Dir direction) {
    if (correctDirections.size() == 1) return direction == correctDirections.front();
    return std::ranges::all_of(correctDirections,
                               [=](Dir correct) { return correct == direction || correct == Opposite(direction); });
}

void BuildPathElement::Describe(Class<BuildPathElement>& table) {
    table.Field<&BuildPathElement::correctDirections>();
    table.Field<&BuildPathElement::filling>();
}

void BuildPathElement::SetStableRotation(Dir direction) {
    Tweens::Stop(object, TURN);
    currentDirection = direction;
    object->SetRotation(AngleOf(direction));
}

void BuildPathElement::Rotate() {
    currentDirection = Clockwise(currentDirection);
    const float from = object->Rotation();
    const float way = WrapDegrees(from - AngleOf(currentDirection));  // more than a quarter when it still turns
    Tweens::Stop(object, TURN);
    Tweens::Value(object, from, from - way, [this](float degrees) { object->SetRotation(degrees); },
                  {.seconds = .25f, .ease = Ease::OutBack, .name = TURN});
}

void BuildPathElement::SetFilled(bool filled, float delay) {
    _isFilled = filled;
    if (filling) Tweens::Fade(filling, filled ? 1 : 0, {.seconds = .2f, .delay = delay, .ease = Ease::OutQuad});
}
