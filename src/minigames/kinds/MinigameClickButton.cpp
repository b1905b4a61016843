#include "minigames/kinds/MinigameClickButton.h"

#include "engine/animators/AnimatorController.h"
#include "engine/data/Class.h"

template class Registered<MinigameClickButton>;

namespace {

constexpr float AT_ONCE = 1000;  // times its speed

}  // namespace

void MinigameClickButton::OnStart() {
    Minigame::OnStart();
    _opening = object->Get<Animator>();
    const auto controller = _opening ? _opening->Controller() : nullptr;
    _secondsToOpen = controller && !controller->layers.empty() ? controller->layers.front().front().length : 0;
    if (_opening) _opening->speed = 1;
}

void MinigameClickButton::OnUpdate(float deltaTime) { _secondsToOpen -= deltaTime; }

void MinigameClickButton::OnButtonUp(MinigameElementButton* button) {
    const bool isStillOpening = std::exchange(_secondsToOpen, 0) > 0;
    if (!button || !isStillOpening) return OnMinigameFinish(false);
    _opening->speed = AT_ONCE;
}
