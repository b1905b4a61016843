#include "ui/Popup.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "engine/data/Class.h"
#include "ui/UIManager.h"

template class Registered<Popup>;

void Popup::Open() {
    isOpen = true;
    M::EM()->OnPopupShow(this);
    std::erase(M::UI()->openPopups, this);
    M::UI()->openPopups.push_back(this);
}

void Popup::Close() {
    isOpen = false;
    M::EM()->OnPopupHide(this);
    std::erase(M::UI()->openPopups, this);
}

bool Popup::Escape() {
    Close();
    return true;
}
