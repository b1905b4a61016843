#pragma once

#include <string>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class Button;
class Text;
class Timeline;

// The developer's controls of the level script that is playing. Any control may be absent.
class TimelineDebugPanel : public Component {
public:
    void Init();
    void SetButtonsState(bool enabled);
    void UpdateContinueAfterRestartButton();

    Ref<Text> lineText, commentText, timelineLabel;

    Ref<Button> startIntroButton, startGameplayButton, startOutroButton, restartLevelButton;
    Ref<Button> reloadLineButton, reloadLineDec3Button;
    Ref<Button> undoToBeginButton, undo3LinesButton, undoLineButton;
    Ref<Button> playPauseButton;
    Ref<Button> skipToNextLevelButton, skipLineButton, skip3LinesButton, skipToEndButton;
    Ref<Button> toggleFrameButton, toggleAspectCommonFrameButton;
    Ref<Button> completeLevelButton, debugPanelButton, continueAfterRestartButton;

    // The button offers to play while the timeline is paused, and to pause while it plays.
    Ref<Text> playPauseText;
    std::string playText, pauseText;
    Color playColor, pauseColor;

    static void Describe(Class<TimelineDebugPanel>& table);

protected:
    void OnFrame() override;

private:
    void ShowPosition(const Timeline& timeline);
    void ShowPlayPause(const Timeline& timeline);

    bool _initialized = false;
};
