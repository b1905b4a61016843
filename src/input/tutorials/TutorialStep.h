#pragma once

#include <string>

#include "engine/base/Math.h"
#include "input/tutorials/ClickRule.h"

class Bubble;
class BubbleSpeaker;
class Popup;

// One hint on the screen: a line, a hand that points, and what may be clicked. It is away while something else lies
// over it, such as the pause menu, and comes back after that.
class TutorialStep : public Tracked {
public:
    struct Look {
        std::string message;         // a text id; shown when there is a speaker
        Ref<BubbleSpeaker> speaker;  // may be none
        Ref<Object> pointedAt;       // may be none
        Ref<Object> explained;       // in the place, and not to be covered either; may be none
        float arrowRotation = 0;     // degrees
        Vec2 arrowOffset;
        Ref<Popup> home;  // the popup that it is about; none: that of what it points at, or the one in front
        bool pausesGame = false;
    };

    TutorialStep(Look look, std::function<std::unique_ptr<ClickRule>()> makeRule);
    ~TutorialStep() { Disappear(); }

    // Every frame. Answers whether it still makes sense: what it points at may be gone, or the popup that it was about.
    bool Update();

    static Popup* PopupInFront();                 // of those that take the clicks of what lies behind them
    static bool IsScreenFree(const Popup* home);  // for a hint on that popup, or on none

private:
    static Popup* HomeOf(const Look& look);
    bool IsPossible() const;
    void Appear();
    void Disappear();
    void ShowBubble();

    const Look _look;
    const std::function<std::unique_ptr<ClickRule>()> _makeRule;
    const bool _pointsAtSomething;
    const Ref<Popup> _home;
    const bool _isInPopup;

    std::unique_ptr<ClickRule> _rule;  // while it is to be seen
    Ref<Object> _arrow;
    Ref<Bubble> _bubble;
};
