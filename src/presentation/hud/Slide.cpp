#include "presentation/hud/Slide.h"

#include "engine/data/Class.h"
#include "engine/scene/Object.h"
#include "engine/tweens/Tweens.h"

template class Registered<Slide>;

namespace {

constexpr auto SLIDE_TWEEN = "slide";

}  // namespace

void Slide::Describe(Class<Slide>& table) {
    table.Field<&Slide::away>();
    table.Field<&Slide::seconds>();
}

void Slide::In(std::function<void()> onArrived) { Run(1, 0, Ease::OutBack, std::move(onArrived)); }

void Slide::Out() { Run(_gone, 1, Ease::InBack, {}); }

void Slide::SetOffset(Vec2 offset) {
    _offset = offset;
    Place(_gone);
}

void Slide::OnDeactivated() {
    Tweens::Stop(object, SLIDE_TWEEN);
    Place(0);
}

void Slide::Run(float from, float to, Ease ease, std::function<void()> onEnd) {
    Tweens::Stop(object, SLIDE_TWEEN);
    Place(from);
    Tweens::Value(object, from, to, [this](float gone) { Place(gone); },
                  {.seconds = seconds, .ease = ease, .realTime = true, .name = SLIDE_TWEEN, .onEnd = std::move(onEnd)});
}

void Slide::Place(float gone) {
    if (!_home) _home = object->AnchoredPosition();
    _gone = gone;
    object->SetAnchoredPosition(*_home + _offset + away * gone);
}
