#pragma once

#include "ui/popups/ScrollRectPopup.h"

class LevelMenuRow;

// Every level in a list, to be started at any of its parts. The developer panel opens it.
class LevelPopup : public ScrollRectPopup {
public:
    void Init() override;
    void Open() override;
    void OnPopupClosed() override;

    Ref<Object> layoutGroup;
    Ref<LevelMenuRow> rowTemplate;

    static void Describe(Class<LevelPopup>& table);

private:
    void Fill();
};
