#pragma once

#include "ui/Popup.h"

// The chapters screen: seasons and their episodes.
class ChapterPopup : public Popup {
public:
    void ClearChapters() {}
};
