/*
 * Shows a picture and a description handed over by the caller, with a button that opens a store
 * page. Init sets up the button once, and Open with arguments fills the fields before it shows the
 * popup.
 */
#include "map/chapters/PreviousGameInfoPopup.h"

#include "engine/data/Class.h"
#include "engine/device/Device.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/ScrollView.h"
#include "ui/widgets/Text.h"

template class Registered<PreviousGameInfoPopup>;

void PreviousGameInfoPopup::Describe(Class<PreviousGameInfoPopup>& table) {
    table.Base<Popup>();
    table.Field<&PreviousGameInfoPopup::descriptionText>();
    table.Field<&PreviousGameInfoPopup::descriptionView>();
    table.Field<&PreviousGameInfoPopup::chapterIcon>();
    table.Field<&PreviousGameInfoPopup::actionButton>();
    table.Field<&PreviousGameInfoPopup::storeAddress>();
}

void PreviousGameInfoPopup::Init() {
    Popup::Init();
    // The address is put together at the click, so it uses the id from the latest Open.
    actionButton->onClick.Set(this, [this] { Device::OpenAddress(storeAddress + _storeGameID); });
}

void PreviousGameInfoPopup::Open(std::string gameOnStoreID, const std::string& descriptionKey, Asset<Sprite> icon) {
    _storeGameID = std::move(gameOnStoreID);
    descriptionText->SetKey(descriptionKey);
    chapterIcon->sprite = std::move(icon);
    actionButton->object->SetActive(!storeAddress.empty());
    Open();
    // Otherwise a description scrolled down earlier could open in the middle.
    descriptionView->ScrollToStart();
}
