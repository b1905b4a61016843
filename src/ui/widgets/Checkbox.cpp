/*
 * Hands the image parts of a checkbox their records from a skin.
 */
#include "ui/widgets/Checkbox.h"

#include "core/M.h"
#include "engine/data/Class.h"
#include "presentation/camera/CameraManager.h"
#include "ui/skins/SkinParts.h"

template class Registered<Root::Checkbox>;

namespace Root {

void Checkbox::Describe(Class<Checkbox>& table) {
    table.Base<Toggle>();
    table.Field<&Checkbox::background>();
    table.Field<&Checkbox::checkmark>();
    table.Field<&Checkbox::frame>();
}

bool Checkbox::IsFullyVisible() const { return M::CM()->IsFullyVisible(*object); }

// Image::UISkin disables the image of a part left without a sprite, but doesn't switch off its
// object as a button's skin does.
void Checkbox::UISkin(const CheckboxSkin& skin) { ForEachPart(CHECKBOX_PARTS, *this, skin, &Image::UISkin); }

}  // namespace Root
