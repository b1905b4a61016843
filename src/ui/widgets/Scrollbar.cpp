/*
 * Hands the image parts of a scroll bar their records from a skin.
 */
#include "ui/widgets/Scrollbar.h"

#include "engine/data/Class.h"
#include "ui/skins/SkinParts.h"

template class Registered<Root::Scrollbar>;

namespace Root {

void Scrollbar::Describe(Class<Scrollbar>& table) {
    table.Base<ScrollBar>();
    table.Field<&Scrollbar::background>();
    table.Field<&Scrollbar::handle>();
}

// A part left without a sprite is disabled by Image::UISkin.
void Scrollbar::UISkin(const ScrollbarSkin& skin) { ForEachPart(SCROLLBAR_PARTS, *this, skin, &Image::UISkin); }

}  // namespace Root
