#pragma once

#include "ui/Popup.h"

// The story so far, to be read again.
class StoryJournalPopup : public Popup {};
