#pragma once

#include <deque>

#include "plays/player/Chores.h"
#include "plays/player/Thumbs.h"

// Plays the gameplay of a level as a person does: looks at the screen, thinks of what there is to do, and taps.
class Player {
public:
    explicit Player(const Pace& pace) : _pace(pace) {}

    // With a controller. Two share the work: the first serves, and the second cooks, clears the tables and takes the
    // money.
    Player(const Pace& pace, int number, bool isAlone)
        : _pace(pace), _thumbs(Thumbs(number)), _isSecond(number > 0), _isAlone(isAlone) {}

    void Act();   // before every frame
    void GoOn();  // with a controller, outside a level's work: presses what has the focus, once a second

    static void FollowHint();  // does what a tutorial asks for, if one does

    float LongestLull() const { return _longestLull; }  // seconds for which the screen showed nothing to do

private:
    void FollowHintByController();
    Ref<const Object> ChooseTap();
    bool OtherIsOnARun();  // serves several guests in a row
    std::span<const Chore> UrgentChores() const;
    std::span<const Chore> OtherChores() const;

    Pace _pace;
    std::optional<Thumbs> _thumbs;  // none: plays alone, with a finger
    bool _isSecond = false, _isAlone = true, _otherIsOnARun = false;
    Glance _glance;
    std::deque<Ref<const Object>> _intended;  // the remaining stations of one dish
    float _untilNextLook = 0;
    float _untilHintIsRead = 0;  // real seconds, as a hint may stop the game
    float _lull = 0, _longestLull = 0;
};
