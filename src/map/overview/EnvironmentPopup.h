#pragma once

#include "ui/Popup.h"

class LevelMenuEnvironment;

// The wheel that names the map's environment. It is a part of the map: it answers nothing, and is never among the
// hub's open popups.
class EnvironmentPopup : public Popup {
public:
    void Open() override;
    void DisplayEnvironement(const LevelMenuEnvironment& environment, float seconds, const std::string& labelKey);
    void RotateWheel(float targetRotation, float seconds);
    void SetRotation(float degrees);

    static float TurnBetween(float from, float to);  // degrees: always clockwise, so from 0 down to above -360

    Ref<Object> enviroWheel;
    Ref<Root::Text> enviroLabel;

    static void Describe(Class<EnvironmentPopup>& table);

private:
    float _target = 0;  // degrees: where the wheel is, or is turning to
};
