#pragma once

#include <functional>

#include "engine/scene/SceneEvent.h"
#include "level/RewardMinigameType.h"
#include "level/TimeSlider.h"
#include "minigames/MinigameStarLook.h"
#include "ui/InputView.h"

class ItemMaker;
class MinigameElement;
class MinigameElementButton;
class MinigameElementSlider;
class MinigamePopup;
class SoundSource;
class TimelineEvent;
class TimelineSheet;
enum class MinigamePad;
enum class MinigameSoundMarker;

// What a station or a row of the script starts a minigame with.
struct MinigameSetup {
    RewardMinigameType rewardType = RewardMinigameType::storyBasedMinigame;
    Ref<TimelineEvent> timelineEvent;  // the row, which is finished with the minigame
    std::vector<Ref<Object>> actors;
    std::string animationName, text;
    bool closable = false;
    std::function<void()> onFail, onSuccess;  // one of them is called at the finish
};

// Base of every gameplay: the level's own, and the minigames that nest in it. A minigame is played in the shared frame
// popup, against a slider that takes its three stars one by one.
class Minigame : public InputView {
public:
    using InputView::Init;
    virtual void Init(const MinigameSetup& setup);     // prepares it, nests it in the current gameplay and so starts it
    virtual void Prepare(const MinigameSetup& setup);  // a kind sets its own fields here, before it calls the base
    void NestGameplay(Minigame* gameplay);

    // For a gameplay that none nests: who is told of its finish, and the rows that it may play by.
    virtual void Init(std::function<void()> onFinish, std::shared_ptr<const TimelineSheet> sheet);

    virtual void OnStart();
    virtual void OnUpdate(float deltaTime);  // while it is the current gameplay and not paused
    virtual void Pause() { isPaused = true; }
    virtual void Resume() { isPaused = false; }

    virtual void OnMinigameFinish(bool wasInterrupted);  // only the first call counts
    Routine OnMinigameFinishWithDelay();                 // when it is solved
    Routine FinishAfter(float seconds);                  // the same, with the time running on
    virtual void OnMinigameRestart();
    virtual void OnMinigameSkip();
    virtual void OnCloseMiniGameByX() { OnMinigameFinish(true); }
    virtual void Finish(bool wasInterrupted);  // hands back to the gameplay that it is nested in
    virtual void Clear() {}

    bool IsActive() const { return _active; }  // from the start to the finish
    virtual int GetScore() const { return score; }
    virtual float GetGameplayEndDelay() const { return finishDelay; }
    void SetAsInterrupted() { interrupted = true; }
    int Goal() const;  // the score that wins a level: the first star, and in free-to-play the third
    bool HasTimeLeft() const { return minigamePopup && _slider.Value() > 0; }

    // For the kinds.
    void TogglePads(std::initializer_list<MinigamePad> pads, bool show) const;  // the frame's buttons, if it has one
    void StopSlider() { _sliderStop = true; }
    void ResumeSlider() { _sliderStop = false; }
    void DecreaseProgressBar(float penalty);  // a share of the whole slider
    void PlayMinigameSound(MinigameSoundMarker marker) const;
    void PlayMinigameSound(const SoundSource& source) const;

    // What the player does, for the kinds to override: in the world, on the frame's pads, and on the elements.
    virtual void OnCallMouseEvent(Object* /*target*/, ActionButtonEventType, bool /*controlAllowed*/) {}
    virtual void OnPlayButtonMinigame() {}
    virtual void OnRestartButtonMinigame() {}
    virtual void OnRightMiniGame() {}
    virtual void OnLeftMiniGame() {}
    virtual void OnUpMiniGame() {}
    virtual void OnDownMiniGame() {}
    virtual void OnRightRotateMiniGame() {}
    virtual void OnLeftRotateMiniGame() {}
    virtual void OnButtonDown(MinigameElementButton*) {}
    virtual void OnButtonUp(MinigameElementButton*) {}
    virtual void OnButtonHold(MinigameElementButton*) {}
    virtual void OnSliderDown(MinigameElementSlider*) {}
    virtual void OnSliderUp(MinigameElementSlider*) {}
    virtual void OnSliderHold(MinigameElementSlider*) {}
    virtual void OnSliderMaxValue(MinigameElementSlider*) {}
    virtual void OnSliderMinValue(MinigameElementSlider*) {}
    virtual void OnSliderValueChanged(MinigameElementSlider*) {}

    int score = 0;
    int starsReached = 0;
    bool interrupted = false;
    bool minigameSuccess = false;
    bool isPaused = false;
    float localTimeScale = 1;
    RewardMinigameType gameplayMinigameType = RewardMinigameType::coinBasedMinigame;
    std::string text;
    std::string instruction;  // the text that says what to do
    Ref<Minigame> nestedGameplay;
    Ref<MinigamePopup> minigamePopup;  // with its pads and buttons, which the kinds show as they need them

    // Scores in the level's own gameplay; in a minigame, the seconds until that many stars are no longer to be had.
    int star1Treshold = 1, star2Treshold = 2, star3Treshold = 3;

    // A station sets these before `Init`.
    float scorePerStar = 0;
    Ref<ItemMaker> restockItemMaker;
    MinigameStarLook restockLook;  // stands in for the stars when it restocks

    float finishDelay = 2;      // seconds from the solution to the finish
    float showSolution = 0;     // seconds before that, in which what `onSuccess` has set off can be seen
    bool closeOnClick = false;  // any click closes it
    bool visibleBeforeStart = false;
    bool minigameWithoutPopup = false;  // no frame, no slider and no score
    SceneEvent<> onRestart, onSuccess, onSkip;
    SceneEvent<Object*> onClickEvent;  // the kinds raise it with what was clicked

    static void Describe(Class<Minigame>& table);

protected:
    virtual void HandleNestedGameplayFinish();
    virtual void OnFinishNestedGameplay() {}

    std::vector<Ref<MinigameElement>> minigameElements;
    std::shared_ptr<const TimelineSheet> gameplaySheet;
    bool _active = false;

private:
    void PrepareFrame();
    void CloseFrame(bool wasInterrupted);
    void FollowSlider();
    void ResetSlider();
    void RunOutOfTime();
    bool IsStoryBased() const { return gameplayMinigameType == RewardMinigameType::storyBasedMinigame; }
    bool Restocks() const { return gameplayMinigameType == RewardMinigameType::restockBasedMinigame; }

    MinigameSetup _setup;
    std::function<void()> _onFinish;  // hands back to whoever has started it
    TimeSlider _slider;
    bool _basedOnTime = false, _sliderStop = false;
    bool _finished = false;
    bool _wasPressed = false;  // since the start
};
