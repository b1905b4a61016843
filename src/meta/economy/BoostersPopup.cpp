#include "meta/economy/BoostersPopup.h"

#include "core/M.h"
#include "data/profile/PlayerProfile.h"
#include "data/profile/ProfileContent.h"
#include "data/records/BoosterData.h"
#include "engine/data/Class.h"
#include "engine/widgets/controls/Button.h"
#include "presentation/hud/BoosterObject.h"
#include "ui/widgets/Text.h"

template class Registered<BoostersPopup>;

void BoostersPopup::Describe(Class<BoostersPopup>& table) {
    table.Base<Popup>();
    table.Field("okText", &BoostersPopup::okText);
    table.Field("boosterName", &BoostersPopup::boosterName);
    table.Field("boosterDescription", &BoostersPopup::boosterDescription);
    table.Field("confirmButton", &BoostersPopup::confirmButton);
    table.Field("boosterIconTemplate", &BoostersPopup::boosterIconTemplate);
    table.Field("boostersLayout", &BoostersPopup::boostersLayout);
    table.Operation("OnConfirm", &BoostersPopup::OnConfirm);
}

void BoostersPopup::Open(std::string_view levelType, Confirm onConfirm, std::string okTextKey) {
    Open();
    _onConfirm = std::move(onConfirm);
    okText->SetKey(std::move(okTextKey));
    boostersLayout->DestroyChildren();
    _boosterButtons.clear();
    for (const BoosterData* booster : ProfileContent::Boosters())
        if (booster->levelType == levelType) AddButton(*booster);
    Select(nullptr);
}

void BoostersPopup::AddButton(const BoosterData& booster) {
    const PlayerProfile& profile = *M::PP();
    BoosterObject* const button = boosterIconTemplate->Copy(boostersLayout)->Get<BoosterObject>();
    button->object->name = booster.id;
    button->Init(booster.id, [this, &booster] { Select(_selected == &booster ? nullptr : &booster); },
                 {.countBox = true});
    button->SetLock(profile.GetLevelNumber(profile.GetCurrentSingleplayerLevel()) <
                    profile.GetLevelNumber(booster.UnlockLevel()));
    _boosterButtons.push_back(button);
}

void BoostersPopup::Select(const BoosterData* booster) {
    _selected = booster;
    boosterName->SetKey(booster ? booster->displayName : "");
    boosterDescription->SetKey(booster ? booster->description : "ui_boosters_choose");
    Refresh();
}

void BoostersPopup::Refresh() {
    const bool isOwned = _selected && M::PP()->GetBoosterCount(_selected->id) > 0;
    confirmButton->interactable = isOwned;
    for (BoosterObject* button : _boosterButtons)
        isOwned && button->boosterId == _selected->id ? button->Select() : button->Deselect();
}

void BoostersPopup::OnConfirm() {
    if (const Confirm confirm = std::exchange(_onConfirm, {}); confirm && _selected) confirm(_selected->id);
}
