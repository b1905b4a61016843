#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "core/ContentType.h"
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "level/TimelineType.h"

class AnimationViewer;
class AspectCommonFrame;
class Button;
class CommonDebugPanel;
class ConfirmationPopup;
class PathDrawing;
class Text;
class Timeline;
class TimelineDebugPanel;
class TimelineEvent;

// The game's one logging channel, and the home of the developer tools. Each chapter below is a source file of its own.
class DebugManager : public Component {
public:
    enum class LogType { Default, Root, Gameplay, Warning, Error, Services };

    // The log: DebugManager.Log.cpp

    // Printed in debug mode only.
    static void Log(std::string message);
    static void LogWarning(std::string message);
    static void LogError(std::string message);

    // The same, and kept for the debug screen in every mode.
    static void PromptWarning(std::string message);
    static void PromptError(std::string message);
    static void LogSheetError(std::string_view sheet, std::string_view error, std::string_view value);

    // Mistakes in a level script, told with the worksheet line that is being played.
    static void LogTimelineWarning(std::string_view message, std::string_view argument = {});
    static void LogTimelineError(std::string_view message, std::string_view argument = {});  // debug mode only
    static void TellScriptError(std::string message);  // of a row, with its line; reaches the log in every mode
    static void CheckConcurentTimelineEvents(const TimelineEvent& event, const Timeline& timeline);
    static std::string TimelineMessage(TimelineType timeline, int row, std::string_view message,
                                       std::string_view argument);
    static std::string CurrentTimelineMessage(std::string_view message, std::string_view argument);

    // Where the gameplay log ends. It keeps nothing; who wants the records listens here.
    static inline Event<LogType, std::string_view, std::string_view, const std::vector<std::string>&> recordLogged;
    static void SaveLogFile(LogType type, std::string_view message, std::string_view paramsNames,
                            const std::vector<std::string>& values);

    // The reports belong to the class, so that making one never needs a scene.
    static inline std::vector<std::string> timelineErrorLog, warningLog, errorLog;
    static void Clean();

    // The screen, the panels and the frames: DebugManager.cpp

    void Init();                       // makes their objects, in debug mode only
    void ShowDebugScreen(bool force);  // force: the popup opens also with nothing to tell
    void OnDebugPopupClose();
    void TurnDebugControll();  // either panel hides the other
    void TurnTimelineControll();
    void ToggleAnimationViewer();
    void ToggleSceneFrame();
    void ToggleAspectCommonFrame();
    void TogglePathDrawing();

    // For tools that add controls of their own.
    Button* NewButton(std::string name, std::function<void()> callback, Object* parent, bool fitContent);
    static Object* NewHorizontalControllPanel(std::string name, Object* parent);

    // Moving about in a level: DebugManager.Reload.cpp

    // Reads the level anew. With `restart` it begins at `timelineType` (None: at its first part); without, it comes
    // back to `offset` blocks before the present one. Nothing happens without a timeline, or while the loader runs.
    void Reload(Timeline* timeline, int offset, bool restart, TimelineType timelineType, bool forceComplete);
    void Reload();                              // back to the same block; outside a level, `ReloadMainSheets`
    void RestartAt(TimelineType timelineType);  // the outro is earned by a forced completion
    static void ReloadMainSheets();
    void Rewind(int steps, Timeline& timeline);  // without loading anything; leaves it paused
    static void MultiSkip(int steps, Timeline& timeline, bool pause);
    static void SkipToEnd(Timeline& timeline);
    static void ForceSummary();
    static void Level(std::string levelID);

    // Progress that was not played for: DebugManager.Progress.cpp

    // A gameplay that these tools pass over on the way to its outro counts as won.
    bool ForceCompleted() const { return _forceComplete; }  // while true, objectives and critters give no score
    void ForceComplete();
    static void CompleteLevel();
    static void UnlockLevelEpisode(std::string_view levelName);  // every level that begins does this, too

    static void CompleteLevels(std::string_view target);  // up to a level id or order; without such a level, all
    static void DeleteAllUpgrades();
    static void IncreaseCoinsByValue(int value);
    static void GrantInfiniteLives();
    static void DisableAllTutorials();
    static void UnlockAchievementTest();

    // Switches and checks: DebugManager.Switches.cpp

    void ToggleAutoplay();
    static bool ContinuesAfterRestart();
    static void SwitchContinueOnRestart();
    static void ToggleOnlineMode(Button& button);
    static void UpdateOnlineToggleLabel(Button& button);
    static void ChangeDate(std::string date);
    static void CheckIfFileExists(std::string_view path, Text* output);
    static Routine DownloadOnDemandResourceOfTag(std::string tag, Ref<Text> output, std::string resourceToSearch);
    static std::string LogStreamingAssetsPath();
    static void ShowTestCloudSaveChoosePopup();
    static void TestPushNotification(Text* output);

    bool autoplay = false;
    int autoSkip = -1;  // blocks to skip once the reloaded timeline starts; -1: no reload is under way

    // Parts of the tools' template; none outside debug mode.
    Ref<Object> debugScreen;  // lists the timeline errors
    Ref<Text> debugText;
    Ref<ConfirmationPopup> debugPopup;  // lists the errors and warnings
    Ref<TimelineDebugPanel> timelineControll;
    Ref<CommonDebugPanel> debugControll;
    Ref<AnimationViewer> animationViewer;
    Ref<Object> minSceneFrame;
    Ref<AspectCommonFrame> aspectCommonFrame;
    Ref<PathDrawing> pathDrawing;
    Ref<Button> buttonTemplate;

    std::string toolsTemplate;  // a path, so that nothing is loaded outside debug mode

    static void Describe(Class<DebugManager>& table);

protected:
    void OnFrame() override;

private:
    void MakeTools();
    void OpenLogPopup();
    void OnContentLoaded(ContentType content, ContentType source);

    // DebugManager.Shortcuts.cpp
    void HandleShortcuts();
    void HandleTouches();

    void OnTimelineStarted(TimelineType type, Timeline* timeline);
    void CatchUpWithReload();
    void EndReload();

    bool _debugMode = false;  // from the first content on
    bool _forceComplete = false;
    TimelineType _reloadTargetTimelineType = TimelineType::None;
    bool _reloading = false;  // to a block; the shortcuts rest meanwhile
    bool _pauseAfterReload = false;
    int _previousTouchCount = 0;
};
