/*
 * Passes a skin's records to a panel's image parts and its text.
 */
#include "ui/widgets/Panel.h"

#include "engine/data/Class.h"
#include "ui/skins/SkinParts.h"
#include "ui/widgets/Text.h"

template class Registered<Root::Panel>;

namespace Root {

void Panel::Describe(Class<Panel>& table) {
    table.Field<&Panel::background>();
    table.Field<&Panel::frame>();
    table.Field<&Panel::text>();
}

void Panel::UISkin(const PanelSkin& skin) {
    ForEachPart(PANEL_PARTS, *this, skin, [](Image& part, const ImageSkin& settings) {
        settings.ApplyTo(part);
        // Decided by the sprite held after applying, so a later skin that brings one switches the
        // part on again.
        part.object->SetActive(part.sprite != nullptr);
    });
    if (text) text->UISkin(skin.buttonText);
}

}  // namespace Root
