#pragma once

#include <array>
#include <map>

#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"
#include "level/TimelineType.h"
#include "map/CurrentLevelScoreAnimationData.h"

class Minigame;
class MinigameTimeManagement;
class Template;
class Timeline;
class TimelineSheet;
struct LevelSheetData;

// The running level: it plays the intro, the gameplay and the outro in turn, has the result recorded, and hands back
// to `MainManager`.
class LevelManager : public Component {
public:
    enum class LevelType { MysteryLocation, Gameplay, Cutscene };

    static LevelType GetLevelType(std::string_view levelId);
    static bool IsSheetValid(const TimelineSheet* sheet);  // it has a row

    // The loader calls these two, in this order.
    void UpdateData(const std::vector<Asset<Template>>& actors);
    void Init(const LevelSheetData& row);

    void StartNextTimeline();
    void SkipCurrentTimeline(bool startNextTimeline, bool ignoreBreaks);
    void SoftRestart(TimelineType targetTimeline);  // without loading anything
    void Restart(bool removeHeartIfF2P);            // loads the level again
    void BackToMainMenu();                          // leads to the map; in free-to-play it costs a life
    void ForceOutro() { _forceOutro = true; }
    void PauseGame(bool unpause);
    void CompleteLevel(const std::string& levelName, bool forceComplete);
    bool IsLevelCompleted();

    void ForceTimelineFinish();
    void Clear(bool resetTimeline);
    void ClearCurrentGameplay();

    Ref<MinigameTimeManagement> MainGameplay();  // none outside a level
    const TimelineSheet* GetTimelineSheet(TimelineType type) const;

    std::string levelId;  // of the level that is played, or was last
    std::shared_ptr<const LevelSheetData> levelData;
    Ref<Timeline> currentTimeline;
    Ref<Minigame> currGameplay;

    TimelineType targetTimelineType = TimelineType::None;  // the parts before it are skipped
    TimelineType timelineTypeToFinishAfter = TimelineType::Summary;
    bool cutsceneOnJournal = false;
    bool onCutsceneSkip = false;
    bool replayingLevelF2P = false;

    std::array<bool, 5> coinsEarned = {};  // what was newly earned: stars 1 to 3, critter, side objective
    static inline CurrentLevelScoreAnimationData currentLevelScoreAnimationData;

private:
    void StartLevel();
    void SelectFirstTimeline();
    void UnlockInProfile() const;
    Routine StartCurrentTimeline();
    void StartIntro();
    void StartGameplay();
    void StartOutro();
    Routine FinishLevel();
    void DestroyTimeline();

    std::map<std::string, Asset<Template>, std::less<>> _actorTemplates;
    Ref<MinigameTimeManagement> _mainGameplay;
    TimelineType _nextTimelineType = TimelineType::None;
    bool _gameplayStarted = false;
    bool _forceOutro = false;
};
