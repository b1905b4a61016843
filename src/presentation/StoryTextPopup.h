#pragma once

#include "ui/Popup.h"

// A page of story text within a level.
class StoryTextPopup : public Popup {};
