#pragma once

#include <optional>
#include <string>

#include "engine/resources/Resources.h"
#include "engine/widgets/pointer/PointerEvent.h"

class Animator;
class Button;
class FadeGroup;
class Image;
class SideObjective;
class Sprite;
class Text;

// A panel in a level that tells what is asked of the player. Closed, it shows only its icon and the progress.
class ObjectivesUI : public Component, public PressHandler {
public:
    // With an objective it slides in, opens, and closes again by itself.
    void Init(SideObjective* objective, bool showProgressText = true, bool showProgressBar = true);

    // For a script's own objective: opens with that text, and with segments also an empty bar.
    void ShowBriefing(const std::string& text, std::optional<int> segments);
    void ShowObjectives();

    void Open(bool allowAutoclose = false);  // never for a side objective that is complete
    void Close();
    void Toggle();

    void SetProgress();  // the bound objective's count and goal
    void SetProgress(float fraction);
    void HandleProgressFrame(int segments);  // a goal with too many for a frame is told in figures
    void SetCompleted(bool success);

    void HideObjective();  // unbinds, and fades out; also an operation, for `CallLater`
    void Hide();           // at once

    bool IsFullyShown() const;  // active, and not fading
    void OnPointerDown(const PointerEvent&) override { Toggle(); }

    bool isOpen = false;
    bool initialized = false;

    float autocloseDelay = 5;  // seconds of game time
    Ref<Text> body, progressText;
    Ref<Image> progressBar, iconBackgroundProgress, iconObjective, iconSuccess;
    Ref<Object> progressTextContainer, iconBackgroundNoProgress, iconFail, descriptionFrame;
    std::vector<Asset<Sprite>> progressBarCounterFrames;  // by segments; for when the skin has none
    Ref<Button> levelModifierButton;                      // may be none; goes with the panel
    std::vector<Ref<Object>> objectsToActivateOnSwitch;   // off after `Init`
    Ref<Animator> animator;
    Ref<FadeGroup> canvasGroup;

    static void Describe(Class<ObjectivesUI>& table);

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnDeactivated() override { isOpen = false; }

private:
    void ShowTask(bool withBar);
    void ShowDescription();

    Ref<SideObjective> _objective;
    std::optional<float> _secondsToClose;
    bool _objectiveTutorialShown = false;
};
