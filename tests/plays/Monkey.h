#pragma once

#include <map>
#include <random>
#include <span>
#include <string>
#include <vector>

#include "engine/base/Math.h"

// A player without patience or plan. It looks at the screen and answers with lines of a drive script; the same seed
// on the same game gives the same lines. Where two controllers are plugged in, it holds them as well.
class Monkey {
public:
    using Lines = std::vector<std::string>;

    explicit Monkey(unsigned seed) : _chance(seed) {}

    Lines NextAct();         // a tap, a key or the like, and the wait after it
    Lines NextActInLevel();  // mostly taps on the place, so that it comes to be busy

private:
    struct Target {
        std::string path;
        Vec2 place;
    };
    struct Act {
        float weight;
        Lines (Monkey::*make)();
    };
    static const Act ACTS[], PAD_ACTS[];

    Lines Tap();
    Lines DoubleTap();
    Lines TapTwo();
    Lines TapAnywhere();
    Lines TapThePlace();
    Lines Drag();
    Lines Scroll();
    Lines PressEscape();
    Lines PressReturn();
    Lines PressOtherKey();
    Lines TypeName();
    Lines ChangeFocus();
    Lines Resize();
    bool HoldsPads();
    Lines PushStick();
    Lines PressPad();
    Lines ReplugPad();
    std::string Wait();

    std::string SomeControl();  // as "X Y"; anywhere when there is none
    std::string Anywhere();
    float Appeal(const Target& target) const;
    bool ShiesFromQuitting();
    static std::vector<Target> Targets();

    // The standard's distributions differ between libraries, and its generators do not.
    int Below(size_t limit) { return _chance() % limit; }
    auto& OneOf(auto& list) { return list[Below(std::size(list))]; }
    auto& OneOf(auto& list, auto weightOf);

    std::mt19937 _chance;
    std::map<std::string, int> _taps;  // by path
    size_t _whim = 0;
    int _actsOfWhim = 0;
};
