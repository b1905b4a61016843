#pragma once

#include <string>

#include "engine/scene/Component.h"

class Button;
class FadeGroup;
class Image;
class Slider;
namespace Root {
class Text;
}

// What a player has reached at a location, within the current episode.
struct LocationProgress {
    static LocationProgress Of(const std::string& location);
    bool HasAllStars() const { return !isMystery && maxStars > 0 && stars == maxStars; }

    int stars = 0, maxStars = 0;
    int crowns = 0, maxCrowns = 0;  // of the whole episode
    bool isMystery = false;
};

// The part of the bar that names and pictures a location. In free-to-play it counts the stars, and hands out the
// episode's reward for all of them.
class LocationInfoPanel : public Component {
public:
    void Init(const std::string& location, const LocationProgress& progress, bool locationUnlocked);
    void RefreshReward();  // it may have been claimed elsewhere

    std::string currentLocationName;

    Ref<Root::Text> locationNameLabel, mysteryLocationNameLabel, progressText, sideProgressText;
    Ref<Image> locationImage;
    Ref<FadeGroup> progressPanel;
    Ref<Slider> progressFill;
    Ref<Button> rewardButton;  // with an animator
    Ref<Object> completedLabel;
    Ref<Object> lockedLocationObjects;  // shown where the place lies in another episode

    static void Describe(Class<LocationInfoPanel>& table);

private:
    void OnRewardClick();
    Routine Claim(std::string episode);
    bool IsRewardDue() const;

    LocationProgress _progress;
    std::string _episode;
    RoutineHandle _claim;
};
