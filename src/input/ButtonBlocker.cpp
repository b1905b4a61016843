#include "input/ButtonBlocker.h"

#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/queries/Collider.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/pointer/Pointer.h"
#include "engine/widgets/pointer/Selection.h"
#include "input/ClickCallback.h"
#include "input/DoublePress.h"
#include "input/InputManager.h"
#include "ui/UIManager.h"

template class Registered<ButtonBlocker>;

namespace {

// As it is drawn: a question that is raised over the pause popup can be answered.
bool LiesAboveBlocker(const Component& caller) {
    const Object& blocker = *M::UI()->buttonBlocker->object;
    const Object* layer = caller.object;
    while (layer && layer->Parent() != blocker.Parent()) layer = layer->Parent();
    return layer && layer->SiblingIndex() > blocker.SiblingIndex();
}

bool IsAimedAt(const Button& button) { return Canvas::ScreenRect(*button.object).Contains(Pointer::Position()); }

bool IsAimedAt(const ClickCallback& callback) {
    const Collider* const collider = callback.object->Get<Collider>();
    return collider && collider->Bounds().Contains(InputManager::MousePosition());
}

}  // namespace

void ButtonBlocker::Init() {
    _button = object->FindBelow<Button>(Reach::Everything);
    _button->onClick.Set(this, &ButtonBlocker::Click);
    Hide();
}

void ButtonBlocker::Show(Button* exceptionButton) {
    _exceptionButton = exceptionButton;
    SetShown(true);
}

void ButtonBlocker::ShowExcept(ClickCallback* exceptionCallback) {
    _exceptionClickCallback = exceptionCallback;
    SetShown(true);
}

void ButtonBlocker::Hide() {
    _exceptionButton = nullptr;
    _exceptionClickCallback = nullptr;
    SetShown(false);
}

void ButtonBlocker::ShowFor(const Tracked& tutorial, Button* exceptionButton, ClickCallback* exceptionCallback) {
    _exceptionButton = exceptionButton;
    _exceptionClickCallback = exceptionCallback;
    SetShown(true);
    _tutorial = &tutorial;
}

void ButtonBlocker::HideFor(const Tracked& tutorial) {
    if (_tutorial == &tutorial) Hide();
}

bool ButtonBlocker::Covers(const Component& part) const {
    return object->IsActiveInHierarchy() && Canvas::Of(*part.object) && !LiesAboveBlocker(part) &&
           !IsExceptionButton(part.object->Get<Button>());
}

Button* ButtonBlocker::GetButtonByCaller(Button* caller) const { return Covers(*caller) ? _button.Get() : caller; }

ClickCallback* ButtonBlocker::GetCallbackByCaller(ClickCallback* caller) const {
    return caller == _exceptionClickCallback || LiesAboveBlocker(*caller) ? caller : nullptr;
}

// The pointer cannot hover over what the blocker covers, so the selection lights the exception up.
void ButtonBlocker::OnFrame() {
    if (!_exceptionButton) return;
    const bool isMeant = InputManager::UsesController() || IsAimedAt(*_exceptionButton);
    Selection::Set(isMeant ? _exceptionButton.Get() : nullptr);
}

bool ButtonBlocker::IsUnread() const {
    return onOtherClick.HasSubscribers() && Time::RealNow() < _shownAt + DoublePress::SECONDS;
}

void ButtonBlocker::Decline() {
    if (!IsUnread()) onOtherClick.Raise();
}

void ButtonBlocker::SetShown(bool shown) {
    if (shown) _shownAt = Time::RealNow();
    object->SetActive(shown);
    blockerShown = shown;
    _tutorial = nullptr;
}

void ButtonBlocker::Click() {
    DebugManager::Log("Button blocker clicked");
    Meet([](const auto& exception) { return IsAimedAt(exception); });
}

void ButtonBlocker::Confirm() {
    if (!InputManager::UsesController()) return Click();
    Meet([](const auto&) { return true; });
}

void ButtonBlocker::Meet(const auto& isMeant) {
    if (_exceptionButton && isMeant(*_exceptionButton)) {
        _exceptionButton->Press();
    } else if (_exceptionClickCallback && isMeant(*_exceptionClickCallback)) {
        _exceptionClickCallback->Click(ActionButtonEventType::ButtonUp, Pointer::Position());
    } else {
        Decline();
    }
}
