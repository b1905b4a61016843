#pragma once

#include "ui/Popup.h"

// Tells what happened before this story.
class PreviousGameInfoPopup : public Popup {};
