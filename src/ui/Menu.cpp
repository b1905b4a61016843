#include "ui/Menu.h"

#include "core/C.h"
#include "core/M.h"
#include "engine/data/Class.h"
#include "input/InputManager.h"
#include "presentation/camera/CameraManager.h"

template class Registered<Menu>;

void Menu::Describe(Class<Menu>& table) {
    table.Base<InputView>();
    table.Operation("Back", [](Menu&) { C::EscapeContent(); });
}

void Menu::Init() {
    InputView::Init();
    InitCamera();
}

// The selectable objects must be collected before the input hub restores each player's focus.
void Menu::Enable() {
    object->SetActive(true);
    Init();
    M::IN()->SetView(this);
}

void Menu::Disable(std::function<void()> onFinish) {
    object->SetActive(false);
    if (onFinish) onFinish();
}

void Menu::InitCamera() { M::CM()->InitMenuCalculation(true); }
