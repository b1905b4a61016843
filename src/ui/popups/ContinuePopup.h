#pragma once

#include "ui/Popup.h"

// Tells that a click anywhere goes on.
class ContinuePopup : public Popup {
public:
    using Popup::Close;
    void Init() override;
    void Open() override;
    void Close() override;
    bool Escape() override { return false; }  // the line that it belongs to would stay, and without its prompt
    bool HasJustOpened() const;               // nobody can have read that line yet

    Ref<Root::Text> text;
    Ref<Object> switchContinue;  // the prompt for a controller; may be none

    static void Describe(Class<ContinuePopup>& table);

private:
    void NameControls();

    double _openedAt = 0;  // real time
};
