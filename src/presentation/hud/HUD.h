#pragma once

#include <array>
#include <optional>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class Animator;
class Clock;
class Image;
class InventoryView;
class SideObjective;
class Slider;
class Text;

// How full the score bar is, from 0 to 1: each star's threshold lies at its mark, and it fills evenly between them.
float ScoreBarValue(int score, std::array<int, 3> thresholds, std::array<float, 3> marks);
float GoalBarValue(int score, int goal, float mark);  // where the third star is the only one

// Score, stars, clock and tray of a level, in one of two forms. It reads the main gameplay whenever it is shown.
class HUD : public Component {
public:
    void Init();
    void Show();  // slides in
    void Leave();
    void Grow(Vec2 extra);  // beyond the size in its file

    void UpdateScoreLabel(int score);  // counts so many more points up, in about two seconds
    void ShowWholeScore();             // at once, however much is still to be counted
    void UpdateProgressBar(int targetScore);
    void FlyStarIn(int starNumber, Vec3 from);  // it is displayed once it has landed
    void DisplayStar(int starNumber);           // 1 to 3
    void ToggleCritter(bool shown);
    int DisplayedScore() const { return _displayedScore; }

    // Where things fly to, in the world.
    Vec3 GetProgressBarEndPosition() const;
    Vec3 GetStarPosition(int starNumber) const;  // the origin for a star that it has not
    Vec3 GetCritterPosition() const;
    Vec3 GetDiamondPosition() const;

    Ref<Clock> clock;  // the one of the skin's type

    Ref<InventoryView> inventory;
    Ref<Image> critterRawImage, diamondRawImage;  // each lies in a place of its own, its parent
    std::vector<Ref<Image>> starImages;
    std::vector<Ref<Animator>> starAnimators;
    std::vector<Ref<Text>> starGoals;  // each on a plate, its parent; only the next star shows what it takes
    float star1Progress = .6f, star2Progress = .75f, star3Progress = .9f;
    Ref<Slider> progressSlider;
    Ref<Text> scoreLabel, levelLabel;
    Ref<Object> plusMinusSwitchIcon;  // may be none; never shown in a level

    static void Describe(Class<HUD>& table);

protected:
    void OnEnabled() override;

private:
    void ChooseClock();
    void ShowLevelName();
    void ShowScore(int score);
    Routine CountUp(int points);
    void OnCritterFound();
    void OnSideObjectiveComplete(SideObjective*, bool success);

    std::optional<Vec2> _originalSize;
    int _displayedScore = 0;
    bool _initialized = false;
};
