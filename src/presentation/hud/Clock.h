#pragma once

#include <vector>

#include "engine/scene/Component.h"

class Animator;
class Image;

// Shows how much of the gameplay's script is left. It stands still until `Init` has wound it up.
class Clock : public Component {
public:
    enum class ClockType { Clock, Hourglass };

    void Init();  // for the level's current timeline
    void Wind(float wholeSeconds);
    void StartClock() { running = true; }
    void StopClock() { running = false; }
    void FreezeEnter() { _frozen = true; }
    void FreezeLeave() { _frozen = false; }
    void TakeOver(const Clock& other);  // when the HUD changes its form

    void OnClockFinish();  // it has run out, and jumps

    float Spent() const { return _spent; }  // from 0 to 1

    bool running = false;

    ClockType clockType = ClockType::Clock;
    Ref<Image> remainingFill, spentFill;  // any of these may be none
    Ref<Object> hand;
    Ref<Animator> animator;  // hears the flags "frozen" and "closed"

    static void Describe(Class<Clock>& table);

protected:
    void OnFrame() override;

private:
    float _clockSpeed = 0;  // rounds a second
    float _spent = 0;
    bool _frozen = false;
};
