#pragma once

#include "ui/Popup.h"

// Lists the languages, and changes to one.
class LanguagePopup : public Popup {};
