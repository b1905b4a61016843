#include "ui/popups/ContinuePopup.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "input/DoublePress.h"
#include "ui/widgets/Text.h"

template class Registered<ContinuePopup>;

void ContinuePopup::Describe(Class<ContinuePopup>& table) {
    table.Base<Popup>();
    table.Field<&ContinuePopup::text>();
    table.Field<&ContinuePopup::switchContinue>();
}

void ContinuePopup::Init() {
    M::EM()->ControlsUpdated.Subscribe(this, &ContinuePopup::NameControls);
    Popup::Init();
}

void ContinuePopup::Open() {
    Popup::Open();
    _openedAt = Time::RealNow();
    if (switchContinue) switchContinue->SetActive(false);
    text->object->SetActive(true);
    NameControls();
}

bool ContinuePopup::HasJustOpened() const { return IsListed() && Time::RealNow() < _openedAt + DoublePress::SECONDS; }

// The player may have changed from the mouse to a finger, or have lost the controller.
void ContinuePopup::NameControls() {
    if (!text->key.empty()) text->SetKey(text->key);
}

void ContinuePopup::Close() {
    Popup::Close();
    text->object->SetActive(false);
}
