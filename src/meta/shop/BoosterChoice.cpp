#include "meta/shop/BoosterChoice.h"

#include "core/M.h"
#include "data/profile/PlayerProfile.h"
#include "data/profile/ProfileContent.h"
#include "engine/data/Class.h"
#include "level/BoosterManager.h"
#include "meta/shop/ShopPopup.h"
#include "presentation/hud/BoosterObject.h"
#include "ui/UIManager.h"
#include "ui/widgets/Text.h"

template class Registered<BoosterChoice>;

void BoosterChoice::Describe(Class<BoosterChoice>& table) {
    table.Field<&BoosterChoice::boosterIconTemplate>();
    table.Field<&BoosterChoice::boostersLayout>();
    table.Field<&BoosterChoice::boosterName>();
    table.Field<&BoosterChoice::boosterDescription>();
}

void BoosterChoice::Show(std::string_view levelType) {
    boostersLayout->DestroyChildren();
    _buttons.clear();
    _anyUnlocked = false;
    for (const BoosterData* booster : ProfileContent::Boosters())
        if (booster->levelType == levelType) AddButton(*booster);
    Choose(nullptr);
}

void BoosterChoice::AddButton(const BoosterData& booster) {
    const bool isUnlocked = BoosterManager::IsUnlocked(booster);
    auto* const button =
        boosterIconTemplate ? boosterIconTemplate->Copy(boostersLayout)->Get<BoosterObject>() : nullptr;
    if (!button) return;  // its file cannot be read; the day can be played without help
    button->object->name = booster.id;
    button->Init(booster.id, [this, &booster] { OnBoosterClicked(booster); }, {.countBox = true, .plus = true});
    button->SetLock(!isUnlocked);
    _buttons.push_back(button);
    _anyUnlocked |= isUnlocked;
}

void BoosterChoice::OnBoosterClicked(const BoosterData& booster) {
    if (M::PP()->GetBoosterCount(booster.id) <= 0) return M::UI()->shopPopup->OpenBoosterShop(booster.id);
    Choose(_chosen == &booster ? nullptr : &booster);
}

void BoosterChoice::Choose(const BoosterData* booster) {
    _chosen = booster;
    boosterName->SetKey(booster ? booster->displayName : "");
    boosterName->object->SetActive(booster != nullptr);
    boosterDescription->SetKey(booster        ? booster->description
                               : _anyUnlocked ? "ui_boosters_choose"
                                              : "ui_boosters_locked");
    Refresh();
    changed.Raise();
}

void BoosterChoice::Refresh() {
    for (const Ref<BoosterObject>& button : _buttons) {
        button->Deselect();
        if (_chosen && button->boosterId == _chosen->id) button->Select();
    }
}
