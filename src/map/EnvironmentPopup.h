#pragma once

#include "ui/Popup.h"

// The wheel that turns the map from one environment to the next.
class EnvironmentPopup : public Popup {};
