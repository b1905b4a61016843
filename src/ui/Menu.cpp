#include "ui/Menu.h"

#include "core/M.h"
#include "engine/data/Class.h"
#include "input/InputManager.h"

template class Registered<Menu>;

void Menu::Enable() {
    object->SetActive(true);
    Init();
    M::IN()->SetView(this);
}

void Menu::Disable() { object->SetActive(false); }
