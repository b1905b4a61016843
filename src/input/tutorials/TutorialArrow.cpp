#include "input/tutorials/TutorialArrow.h"

#include "core/M.h"
#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "engine/input/Input.h"
#include "engine/queries/Collider.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/TextureImage.h"
#include "engine/widgets/pointer/Pointer.h"
#include "input/InputManager.h"
#include "input/PlayerController.h"
#include "input/tutorials/TutorialManager.h"
#include "level/hints/HintManager.h"
#include "presentation/camera/CameraManager.h"

template class Registered<TutorialArrow>;

namespace {

constexpr Vec2 FINGERTIP{.22f, -.26f};  // from the target's middle, which it leaves free, in shares of its size

}  // namespace

void TutorialArrow::Describe(Class<TutorialArrow>& table) {
    table.Field<&TutorialArrow::light>();
    table.Field<&TutorialArrow::hand>();
    table.Field<&TutorialArrow::margin>();
    table.Field<&TutorialArrow::leastSize>();
}

Ref<Object> TutorialArrow::Show(Object& target, float degrees, Vec2 offset) {
    Object* const made = M::HM()->UIhintPointerPrefab->CopyInactive(M::TutorialManager()->tutorialArrowParent);
    if (auto* const arrow = made->Get<TutorialArrow>()) arrow->PointAt(target, degrees, offset);
    made->SetActive(true);
    return made;
}

void TutorialArrow::PointAt(Object& newTarget, float degrees, Vec2 offset) {
    _target = &newTarget;
    _offset = offset;
    _animator = object->Get<Animator>();
    _degrees = degrees;
    Place();
}

// Had the press been the right one, the hint would be gone by the time the hand moves.
void TutorialArrow::OnFrame() {
    const bool isPressed = Pointer::Button().wentDown || Input::Action(0, "Action Right").wentDown;
    if (isPressed && _animator) _animator->SetTrigger("Missed");
}

void TutorialArrow::OnAfterFrame() { Place(); }

void TutorialArrow::Place() {
    if (!_target) return;
    const Rect area = TargetArea();
    object->SetLocalPosition({area.Center(), 0});
    const auto lit = [this](float length) { return std::max(length + 2 * margin, leastSize); };
    light->SetSize({lit(area.Width()), lit(area.Height())});
    const float degrees = _degrees != 0 ? _degrees : TurnAt(area.Center() + area.Size() * FINGERTIP);
    hand->SetLocalPosition({area.Size() * Affine::Of({}, degrees, {1, 1}).Direction(FINGERTIP), 0});
    hand->SetRotation(degrees);
}

// It comes from the lower right, unless it would stick out of the screen there.
float TutorialArrow::TurnAt(Vec2 fingertip) const {
    const Rect screen = object->Parent()->LocalRect();
    const bool isAtRightEdge = fingertip.x + hand->Size().x > screen.max.x;
    const bool isAtLowerEdge = fingertip.y - hand->Size().y < screen.min.y;
    if (isAtRightEdge) return isAtLowerEdge ? 180 : -90;
    return isAtLowerEdge ? 90 : 0;
}

// A tap reaches the bubble of an order, and a focus only the place that it stands for.
const Collider* TutorialArrow::AreaToPress() const {
    const Object* const place = PlayerController::MeantBy(*_target);
    const bool isAwaited = M::IN()->GetTutorialBlocker().object == _target;
    if (place != _target && isAwaited && InputManager::UsesController()) return place->Get<Collider>();
    return _target->FindBelow<Collider>();
}

// A thing in the place is as large as what a press reaches, a widget as its rectangle.
Rect TutorialArrow::TargetArea() const {
    const Collider* const collider = AreaToPress();
    Rect area = collider ? collider->Bounds() : _target->WorldBounds();
    area = {area.min + _offset, area.max + _offset};
    const Affine fromWorld = object->Parent()->WorldMatrix().Inverse();
    if (_target->layer != Layer::Minigame) return fromWorld.Bounds(area);
    const Affine toScreen = TextureImage::ToScreen(*M::CM()->minigamePopupCamera1024x768);
    return (fromWorld * Canvas::Of(*object)->ToScreen().Inverse() * toScreen).Bounds(area);
}
