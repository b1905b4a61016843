#pragma once

#include "ui/Popup.h"

// Today's tasks.
class DailyTasksPopup : public Popup {};
