#pragma once

#include <string>

#include "ui/Popup.h"

class BoosterChoice;
class BriefingStar;
class LevelPreview;
struct LevelSheetData;

// The last screen before a level: what Bea has to say about it, what it asks for and what is already won there. In
// free-to-play the player may take a booster along.
class BriefingPopup : public Popup {
public:
    using Action = std::function<void()>;
    using Popup::Close;
    using Popup::Open;

    // It closes before either action runs, and runs at most one of them, once.
    void Open(std::string levelID, int difficulty, Action onPlay, Action onBack = {});
    void Play();
    void ShowChoiceButtons(bool shown, Action onYes = {}, Action onNo = {});  // in place of the play button

    void Close() override;
    void Return() override;
    bool Escape() override;
    void Refresh() override;

    std::string currentlyShownLevelID;

    Ref<Root::Text> contentText;
    std::vector<Ref<BriefingStar>> stars;  // in free-to-play one for each difficulty
    Ref<BriefingStar> critter, diamond;    // the second is the side objective's crown
    Ref<BriefingStar> pointsMarker;        // the score to reach, in free-to-play
    Ref<BriefingStar> score;               // the best so far, in premium
    Ref<Object> starsLayout, bonusesLayout;
    Ref<LevelPreview> minigamePreview;  // in place of the stars, for a mystery location
    Ref<BoosterChoice> boosters;
    Ref<Object> upgradesShopButton, upgradeShopNotification;  // both, or none
    Ref<Object> playButton, choiceButtons;                    // one of them shows
    Ref<Button> choiceButtonYes, choiceButtonNo;

    static void Describe(Class<BriefingPopup>& table);

private:
    void ShowStars(const LevelSheetData& row, int difficulty);
    void ShowBonuses(const LevelSheetData& row, int difficulty);
    void ShowScores(const LevelSheetData& row, int difficulty);
    void ShowBoosters(const LevelSheetData& row);
    void ShowUpgradesButton();
    void OnUpgradesShopClick();

    Action _onPlay, _onBack;
};
