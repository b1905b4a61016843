#pragma once

#include <optional>

#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"
#include "presentation/audio/SoundMarkers.h"

class Image;
class Sprite;
class Text;

// A star, the critter or the crown on a summary. It begins as an empty place.
class SummaryAward : public Component {
public:
    enum class Prize { None, Waiting, Taken };  // the diamond that its first winning pays

    struct Look {
        Asset<Sprite> sprite;
        bool locked = false;
        bool held = false;  // from an earlier round: it is there from the start
        std::optional<int> threshold = {};
        Prize prize = Prize::None;
    };

    void Prepare(Look look);
    void Fill(float share);  // from below, and lands if that is all of it
    void Land();
    void SetPrize(Prize prize);

    Ref<Image> icon;
    Ref<Object> lockIcon, waitingPrize, takenPrize;
    Ref<Text> thresholdText;  // its parent is hidden with it
    UISoundMarker sound = UISoundMarker::summaryStar1;
    float fillTime = .35f;  // seconds

    static void Describe(Class<SummaryAward>& table);
};
