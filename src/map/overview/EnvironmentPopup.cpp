#include "map/overview/EnvironmentPopup.h"

#include <cmath>

#include "engine/data/Class.h"
#include "engine/tweens/Tweens.h"
#include "map/overview/LevelMenuEnvironment.h"
#include "ui/widgets/Text.h"

template class Registered<EnvironmentPopup>;

void EnvironmentPopup::Describe(Class<EnvironmentPopup>& table) {
    table.Base<Popup>();
    table.Field<&EnvironmentPopup::enviroWheel>();
    table.Field<&EnvironmentPopup::enviroLabel>();
}

void EnvironmentPopup::Open() {
    Popup::Open();
    RemoveFromOpenPopups();
}

void EnvironmentPopup::DisplayEnvironement(const LevelMenuEnvironment& environment, float seconds,
                                           const std::string& labelKey) {
    enviroLabel->SetKey(labelKey);
    seconds > 0 ? RotateWheel(environment.enviroWheelRotation, seconds) : SetRotation(environment.enviroWheelRotation);
}

void EnvironmentPopup::SetRotation(float degrees) {
    _target = degrees;
    Tweens::Stop(enviroWheel);
    enviroWheel->SetRotation(degrees);
}

void EnvironmentPopup::RotateWheel(float targetRotation, float seconds) {
    if (_target == targetRotation) return;
    _target = targetRotation;
    Tweens::Stop(enviroWheel);
    const float from = enviroWheel->Rotation();
    Tweens::Value(enviroWheel, from, from + TurnBetween(from, _target),
                  [this](float degrees) { enviroWheel->SetRotation(degrees); },
                  {.seconds = seconds, .ease = Ease::InOutSine});
}

float EnvironmentPopup::TurnBetween(float from, float to) {
    const float turn = std::fmod(to - from, 360.f);
    return turn > 0 ? turn - 360 : turn;
}
