#include "ui/Menu.h"

#include "core/C.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "engine/data/Class.h"
#include "input/InputManager.h"
#include "input/SelectableObject.h"
#include "meta/economy/CurrencyCanvas.h"
#include "presentation/camera/CameraManager.h"
#include "ui/MenuBackground.h"
#include "ui/Popup.h"
#include "ui/UIManager.h"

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
    Reset();
    Init();
    M::IN()->SetView(this);
}

void Menu::Disable(std::function<void()> onFinish) {
    object->SetActive(false);
    if (onFinish) onFinish();
}

// What can be worked along with a menu: the currencies, the popups that leave it free, and its background.
void Menu::RefreshView() {
    CollectSelectableObjectsFromChildren();
    M::UI()->currencyCanvas->OfferTo(*this);
    const auto addBelow = [this](const Component* neighbour) {
        if (neighbour) AddSlotsToView(neighbour->object->FindAllBelow<SelectableObject>(Reach::Everything));
    };
    for (const Popup* popup : M::UI()->openPopups)
        if (popup && !popup->blockGameplayControl) addBelow(popup);
    addBelow(M::UI()->GetBackground(M::MM()->GetContentType()));
}

void Menu::InitCamera() { M::CM()->InitMenuCalculation(true); }
