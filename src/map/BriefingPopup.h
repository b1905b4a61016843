#pragma once

#include "ui/Popup.h"

// Tells what a level asks for, and starts it.
class BriefingPopup : public Popup {};
