#pragma once

#include <array>
#include <functional>
#include <vector>

#include "engine/base/Math.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"

class Image;
class Sprite;

// The five points of an arc that bulges along an axis (0: to the right, 1: upwards) by `peakOffset` beyond the further
// end, but not beyond `limit`.
std::array<Vec2, 5> FlightPath(Vec2 from, Vec2 to, int axis, float peakOffset, float limit);

// A picture on its way across the screen, on real time. It goes a frame after it has arrived.
class FlyingObject : public Component {
public:
    enum class FadeType { None, FadeIn, FadeOut };

    void SetSprites(std::vector<Asset<Sprite>> frames, bool scaleImage);  // `scaleImage`: it takes each frame's size

    // Points of the canvas. With an animator the flight waits for its call of `OnAppearAnimationFinish`.
    void Fly(Vec2 from, Vec2 to, std::function<void()> onArrival, bool peakInX);
    void OnAppearAnimationFinish();

    FadeType fade = FadeType::None;
    bool scale = false;  // it grows from nothing until half way, and shrinks again
    bool targetReached = false;

    Ref<Image> image;
    float flyingTime = 1;
    float itemMaxScale = 1.2f;
    float itemLoopTime = 5;  // seconds of game time for all frames
    float peakOffset = 100;
    float fadeTime = .1f;  // a fraction of the flight

    static void Describe(Class<FlyingObject>& table);

private:
    void ShowFrame(size_t index);
    Routine CycleFrames();
    void ShowProgress(float fraction);
    Routine Arrive();

    std::vector<Asset<Sprite>> _frames;
    bool _scaleImage = true;
    Vec2 _beginPos, _endPos;
    bool _peakInX = false;
    std::function<void()> _onArrival;
};
