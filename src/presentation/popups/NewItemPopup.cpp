#include "presentation/popups/NewItemPopup.h"

#include "core/M.h"
#include "engine/data/Class.h"
#include "ui/UIManager.h"
#include "ui/widgets/Text.h"

template class Registered<NewItemPopup>;

void NewItemPopup::Describe(Class<NewItemPopup>& table) {
    table.Field<&NewItemPopup::text>();
    table.Operation("OnShowAnimationEnd", &NewItemPopup::OnShowAnimationEnd);
}

void NewItemPopup::ShowAbove(const Object& thing, const std::string& textKey, float height) {
    Object* const badge = M::UI()->newItemPopupPrefab->Copy();
    badge->SetParentKeepingWorld(thing.Parent());
    badge->SetPosition({thing.Position().XY() + Vec2{0, height}, 0});
    Ref<NewItemPopup>(badge->Get<NewItemPopup>())->text->SetKey(textKey);
}

void NewItemPopup::OnShowAnimationEnd() { object->Destroy(); }
