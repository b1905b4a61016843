#include "meta/shop/BoosterDescriptionTooltip.h"

#include "engine/data/Class.h"
#include "presentation/hud/BoosterObject.h"
#include "ui/widgets/Text.h"

template class Registered<BoosterDescriptionTooltip>;

void BoosterDescriptionTooltip::Describe(Class<BoosterDescriptionTooltip>& table) {
    table.Base<Popup>();
    table.Field<&BoosterDescriptionTooltip::descriptionLabel>();
    table.Field<&BoosterDescriptionTooltip::boosterIcon>();
}

void BoosterDescriptionTooltip::Open(std::string boosterName, std::string boosterId, std::string description) {
    Open();
    header->SetKey(std::move(boosterName));
    descriptionLabel->SetKey(std::move(description));
    boosterIcon->Init(std::move(boosterId), nullptr, {});
}
