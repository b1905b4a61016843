#include "map/navbar/AwardIcon.h"

#include "engine/data/Class.h"
#include "ui/widgets/Skinable.h"

template class Registered<AwardIcon>;

void AwardIcon::Describe(Class<AwardIcon>& table) {
    table.Field<&AwardIcon::iconImage>();
    table.Field<&AwardIcon::background>();
}

void AwardIcon::Init(Asset<Sprite> sprite) {
    iconImage->SetEnabled(sprite != nullptr);
    iconImage->sprite = std::move(sprite);
}
