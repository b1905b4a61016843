#include "input/ButtonBlocker.h"

#include "core/debug/DebugManager.h"
#include "engine/data/Class.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/pointer/Pointer.h"

template class Registered<ButtonBlocker>;

void ButtonBlocker::Init() {
    _button = object->FindBelow<Button>(Reach::Everything);
    _button->onClick.Set(this, &ButtonBlocker::Click);
    Hide();
}

void ButtonBlocker::Show(Button* exceptionButton) {
    object->SetActive(true);
    _exceptionButton = exceptionButton;
    blockerShown = true;
}

void ButtonBlocker::Hide() {
    object->SetActive(false);
    _exceptionButton = nullptr;
    blockerShown = false;
}

void ButtonBlocker::Click() {
    DebugManager::Log("Button blocker clicked");
    if (_exceptionButton && Canvas::ScreenRect(*_exceptionButton->object).Contains(Pointer::Position()))
        _exceptionButton->Press();
}
