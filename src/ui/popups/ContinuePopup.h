#pragma once

#include "ui/Popup.h"

// Tells that a click anywhere goes on.
class ContinuePopup : public Popup {
public:
    using Popup::Close;
    void Open() override;
    void Close() override;

    Ref<Root::Text> text;
    Ref<Object> switchContinue;  // the prompt for a controller; may be none

    static void Describe(Class<ContinuePopup>& table);
};
