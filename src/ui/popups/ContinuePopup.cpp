#include "ui/popups/ContinuePopup.h"

#include "engine/data/Class.h"
#include "ui/widgets/Text.h"

template class Registered<ContinuePopup>;

void ContinuePopup::Describe(Class<ContinuePopup>& table) {
    table.Base<Popup>();
    table.Field<&ContinuePopup::text>();
    table.Field<&ContinuePopup::switchContinue>();
}

void ContinuePopup::Open() {
    Popup::Open();
    if (switchContinue) switchContinue->SetActive(false);
    text->object->SetActive(true);
    if (!text->key.empty()) text->SetKey(text->key);  // the player may have changed from the mouse to a finger
}

void ContinuePopup::Close() {
    Popup::Close();
    text->object->SetActive(false);
}
