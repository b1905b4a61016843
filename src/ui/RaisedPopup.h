#pragma once

#include "ui/Popup.h"

// A popup that can leave the other popups for a higher layer of the hub, and comes back when it closes.
class RaisedPopup : public Popup {
public:
    using Popup::Close;
    void Close() override;
    void SetOnTop() override;  // above everything but the tutorials' bubbles

protected:
    void RaiseBeside(const Object& neighbour);  // as the last child of that object's parent
    void Lower();

private:
    Ref<Object> _originalParent;  // while it is raised
};
