#include "ui/RaisedPopup.h"

#include "core/M.h"
#include "presentation/bubbles/BubbleCanvas.h"
#include "ui/UIManager.h"

void RaisedPopup::Close() {
    Lower();  // first, as a close action may raise it again
    Popup::Close();
}

// Of two raised popups, the later one lies on top.
void RaisedPopup::SetOnTop() {
    const Object& bubbles = *M::UI()->UITutorialBubbleCanvas->object;
    RaiseBeside(bubbles);
    object->SetSiblingIndex(bubbles.SiblingIndex());
    M::UI()->UpdatePopupDim();
}

void RaisedPopup::RaiseBeside(const Object& neighbour) {
    if (!_originalParent) _originalParent = object->Parent();
    object->SetParent(neighbour.Parent());
    object->SetAsLastSibling();
}

void RaisedPopup::Lower() {
    if (Object* parent = std::exchange(_originalParent, nullptr)) object->SetParent(parent);
}
