#include "minigames/kinds/MinigameClickButton.h"

#include "engine/animators/AnimatorController.h"
#include "engine/data/Class.h"
#include "engine/widgets/pointer/Pointer.h"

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

bool MinigameClickButton::OpensAtOnce() {
    const bool isStillOpening = std::exchange(_secondsToOpen, 0) > 0;
    if (isStillOpening) _opening->speed = AT_ONCE;
    return isStillOpening;
}

void MinigameClickButton::OnButtonUp(MinigameElementButton* button) {
    if (!button || !OpensAtOnce()) OnMinigameFinish(false);
}

// Return and the back key, which may have been meant to read on, press the cross as well.
void MinigameClickButton::OnCloseMiniGameByX() {
    if (Pointer::Button().wentUp || !OpensAtOnce()) Minigame::OnCloseMiniGameByX();
}
