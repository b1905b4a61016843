#include "ui/popups/SaveInfoPanel.h"

#include "core/M.h"
#include "data/language/LangManager.h"
#include "engine/data/Class.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"
#include "meta/economy/PurchaseManager.h"

template class Registered<SaveInfoPanel>;

void SaveInfoPanel::Describe(Class<SaveInfoPanel>& table) {
    table.Field<&SaveInfoPanel::levelText>();
    table.Field<&SaveInfoPanel::premiumCurrencyText>();
    table.Field<&SaveInfoPanel::virtualCurrencyText>();
    table.Field<&SaveInfoPanel::premiumCurrencyImage>();
    table.Field<&SaveInfoPanel::virtualCurrencyImage>();
}

void SaveInfoPanel::Init() {
    using enum PurchaseManager::PriceCurrency;
    premiumCurrencyImage->sprite = M::PurchaseManager()->GetSpriteForCurrency(Premium);
    virtualCurrencyImage->sprite = M::PurchaseManager()->GetSpriteForCurrency(Virtual);
}

void SaveInfoPanel::Set(int levelNumber, int premiumCurrencyCount, int virtualCurrencyCount) {
    levelText->SetText(Concat(M::LANG()->Item("level"), ' ', levelNumber));
    premiumCurrencyText->SetText(ToText(premiumCurrencyCount));
    virtualCurrencyText->SetText(ToText(virtualCurrencyCount));
}
