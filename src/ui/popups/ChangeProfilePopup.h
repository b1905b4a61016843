#pragma once

#include "ui/Popup.h"

// Lists the profiles, and selects or deletes one.
class ChangeProfilePopup : public Popup {};
