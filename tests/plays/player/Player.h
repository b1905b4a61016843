#pragma once

#include <deque>

#include "plays/player/Chores.h"

// Plays the gameplay of a level as a person does: looks at the screen, thinks of what there is to do, and taps.
class Player {
public:
    explicit Player(const Pace& pace) : _pace(pace) {}

    void Act();  // before every frame

    static void FollowHint();  // does what a tutorial asks for, if one does

    float LongestLull() const { return _longestLull; }  // seconds for which the screen showed nothing to do

private:
    Ref<const Object> ChooseTap();

    Pace _pace;
    Glance _glance;
    std::deque<Ref<const Object>> _intended;  // the remaining stations of one dish
    float _untilNextLook = 0;
    float _untilHintIsRead = 0;  // real seconds, as a hint may stop the game
    float _lull = 0, _longestLull = 0;
};
