/*
 * Builds the list of levels when the popup opens and destroys it again when it closes. Fill makes
 * one row for each level of the route, so each opening reads the levels and their awards afresh.
 */
#include "core/debug/LevelPopup.h"

#include "core/C.h"
#include "core/M.h"
#include "core/debug/LevelMenuRow.h"
#include "data/sheets/main/LevelSheet.h"
#include "engine/data/Class.h"
#include "input/SelectableObject.h"
#include "map/overview/Route.h"
#include "ui/widgets/Button.h"

template class Registered<LevelPopup>;

void LevelPopup::Describe(Class<LevelPopup>& table) {
    table.Base<Popup>();
    table.Field<&LevelPopup::layoutGroup>();
    table.Field<&LevelPopup::rowTemplate>();
}

void LevelPopup::Init() {
    Popup::Init();
    ScrollRectPopup::Init();
}

void LevelPopup::Open() {
    Popup::Open();
    Fill();
}

void LevelPopup::OnPopupClosed() {
    Popup::OnPopupClosed();
    layoutGroup->DestroyChildren();
}

void LevelPopup::Fill() {
    layoutGroup->DestroyChildren();
    for (const std::string& id : Route::Levels()) {
        LevelMenuRow* const row = CopyOf(*rowTemplate, layoutGroup);
        row->object->name = Concat("LevelRow_", layoutGroup->Children().size());
        row->Init(*Route::RowOf(id));
    }
    // With no levels there is no first row, and the start slot is left as it was.
    if (const Object* const first = layoutGroup->Child(0))
        OverrideStartSlot(Needed(first->Get<LevelMenuRow>()).introButton->object->Get<SelectableObject>());
    // The scroll position is reset last, once the rows are in place.
    ResetScrollRect();
}
