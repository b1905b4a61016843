#include "map/overview/EnvironmentPopup.h"

#include <cmath>

#include "engine/data/Class.h"
#include "engine/tweens/Tweens.h"
#include "map/overview/LevelMenuEnvironment.h"
#include "ui/widgets/Text.h"

template class Registered<EnvironmentPopup>;

void EnvironmentPopup::Describe(Class<EnvironmentPopup>& table) {
    table.Base<Popup>();
    table.Field("enviroWheel", &EnvironmentPopup::enviroWheel);
    table.Field("enviroLabel", &EnvironmentPopup::enviroLabel);
}

void EnvironmentPopup::Open() {
    Popup::Open();
    RemoveFromOpenPopups();
}

void EnvironmentPopup::DisplayEnvironement(const LevelMenuEnvironment& environment, float seconds,
                                           const std::string& labelKey) {
    enviroLabel->SetKey(labelKey);
    if (_target == environment.enviroWheelRotation && seconds > 0) return;  // it is there, or on its way
    _target = environment.enviroWheelRotation;
    Tweens::Stop(enviroWheel);
    if (seconds <= 0) return enviroWheel->SetRotation(_target);

    const float from = enviroWheel->Rotation();
    Tweens::Value(enviroWheel, from, from + TurnBetween(from, _target),
                  [this](float degrees) { enviroWheel->SetRotation(degrees); },
                  {.seconds = seconds, .ease = Ease::InOutSine});
}

float EnvironmentPopup::TurnBetween(float from, float to) {
    const float turn = std::fmod(to - from, 360.f);
    return turn > 0 ? turn - 360 : turn;
}
