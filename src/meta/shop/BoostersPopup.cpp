#include "meta/shop/BoostersPopup.h"

#include "data/records/BoosterData.h"
#include "engine/data/Class.h"
#include "engine/widgets/controls/Button.h"
#include "meta/shop/BoosterChoice.h"
#include "ui/widgets/Text.h"

template class Registered<BoostersPopup>;

void BoostersPopup::Describe(Class<BoostersPopup>& table) {
    table.Base<Popup>();
    table.Field<&BoostersPopup::okText>();
    table.Field<&BoostersPopup::confirmButton>();
    table.Field<&BoostersPopup::choice>();
    table.Operation("OnConfirm", &BoostersPopup::OnConfirm);
}

void BoostersPopup::OnCreated() {
    Popup::OnCreated();
    choice->changed.Subscribe(this, [this] { confirmButton->interactable = choice->Chosen() != nullptr; });
}

void BoostersPopup::Open(std::string_view levelType, Confirm onConfirm, std::string okTextKey) {
    Open();
    _onConfirm = std::move(onConfirm);
    okText->SetKey(std::move(okTextKey));
    choice->Show(levelType);
}

void BoostersPopup::Refresh() { choice->Refresh(); }

void BoostersPopup::OnConfirm() {
    if (const Confirm confirm = std::exchange(_onConfirm, {}); confirm && choice->Chosen())
        confirm(choice->Chosen()->id);
}
