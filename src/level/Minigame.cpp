/*
 * Runs a minigame from setup to finish. `Prepare` sets up its elements and the shared frame,
 * `NestGameplay` makes it current and starts it, and `OnUpdate` drains the slider that takes the
 * stars. Solving, skipping, closing and running out of time then lead to `OnMinigameFinish`, which
 * settles the result and, through `_onFinish`, makes the parent current again before it reports to
 * whoever asked for the minigame.
 */
#include "level/Minigame.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/sound/SoundSource.h"
#include "engine/widgets/pointer/Pointer.h"
#include "input/InputManager.h"
#include "level/LevelDisplay.h"
#include "level/LevelManager.h"
#include "level/timeline/Timeline.h"
#include "level/timeline/TimelineEvent.h"
#include "minigames/MinigameElement.h"
#include "minigames/MinigamePopup.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/hud/IngameMenu.h"
#include "ui/UIManager.h"
#include "ui/widgets/Button.h"
#include "world/stations/ItemMaker.h"

template class Registered<Minigame>;

namespace {

constexpr int ALL_STARS = 3;

// The hooks are called through member pointers, so a virtual one still runs the override of the
// kind.
constexpr std::pair<MinigamePad, void (Minigame::*)()> PAD_HOOKS[] = {
    {MinigamePad::Up, &Minigame::OnUpMiniGame},
    {MinigamePad::Down, &Minigame::OnDownMiniGame},
    {MinigamePad::Left, &Minigame::OnLeftMiniGame},
    {MinigamePad::Right, &Minigame::OnRightMiniGame},
    {MinigamePad::RotateRight, &Minigame::OnRightRotateMiniGame},
    {MinigamePad::RotateLeft, &Minigame::OnLeftRotateMiniGame},
    {MinigamePad::Play, &Minigame::OnPlayButtonMinigame},
    {MinigamePad::Restart, &Minigame::OnMinigameRestart},
    {MinigamePad::Close, &Minigame::OnCloseMiniGameByX},
};

// Only scenes have something to skip: a skipped gameplay counts as won.
bool IsInScene() {
    const Timeline* const script = M::LM()->currentTimeline;
    return script && script->type != TimelineType::Gameplay;
}

// With no script, or with that of the gameplay, asking for the button hides it all the same.
void ShowSkipButton(bool shown) {
    if (const IngameMenu* const menu = LevelDisplay::Menu(); menu && menu->skipButton)
        menu->skipButton->object->SetActive(shown && IsInScene());
}

}  // namespace

void Minigame::Describe(Class<Minigame>& table) {
    table.Base<InputView>();
    table.Field<&Minigame::instruction>();
    table.Field<&Minigame::star1Treshold>();
    table.Field<&Minigame::star2Treshold>();
    table.Field<&Minigame::star3Treshold>();
    table.Field<&Minigame::finishDelay>();
    table.Field<&Minigame::showSolution>();
    table.Field<&Minigame::closeOnClick>();
    table.Field<&Minigame::visibleBeforeStart>();
    table.Field<&Minigame::minigameWithoutPopup>();
    table.Field<&Minigame::onRestart>();
    table.Field<&Minigame::onSuccess>();
    table.Field<&Minigame::onSkip>();
    table.Field<&Minigame::onClickEvent>();
}

// Preparing comes first, because nesting starts the minigame at once and `OnStart` needs the popup
// that `Prepare` has chosen.
void Minigame::Init(const MinigameSetup& setup) {
    Prepare(setup);
    M::LM()->NestGameplay(this);
}

void Minigame::Init(std::function<void()> onFinish, std::shared_ptr<const TimelineSheet> sheet) {
    _onFinish = std::move(onFinish);
    gameplaySheet = std::move(sheet);
}

void Minigame::Prepare(const MinigameSetup& setup) {
    _setup = setup;
    gameplayMinigameType = setup.rewardType;
    text = setup.text;
    interrupted = minigameSuccess = false;
    InputView::Init();
    const std::vector<MinigameElement*> elements = object->FindAllBelow<MinigameElement>(Reach::Everything);
    minigameElements.assign(elements.begin(), elements.end());
    for (MinigameElement* element : elements) element->Init();

    minigamePopup = minigameWithoutPopup ? nullptr : M::UI()->minigamePopup1024x768;
    // Set before `PrepareFrame`, which shows the score by it. Without it the slider neither drains
    // nor takes penalties, so a minigame started by a row of the script is not played against
    // time, whatever its reward.
    _basedOnTime = minigamePopup && !IsStoryBased() && !setup.timelineEvent;
    if (minigamePopup) PrepareFrame();
    M::IN()->SetView(this);
}

void Minigame::PrepareFrame() {
    minigamePopup->Clear();
    minigamePopup->ToggleFrame(true);
    minigamePopup->ShowInstruction(instruction);
    minigamePopup->TogglePad(MinigamePad::Close, _setup.closable);
    minigamePopup->ToggleScore(_basedOnTime);
    const bool paysPremium = gameplayMinigameType == RewardMinigameType::premiumCurrencyBasedMinigame;
    minigamePopup->DressStars(Restocks()    ? restockLook
                              : paysPremium ? minigamePopup->specialCurrencyLook
                                            : MinigameStarLook());
    // Subscribed under this minigame as the key, by which `CloseFrame` removes it again; other
    // minigames use the same popup.
    minigamePopup->padPressed.Set(this, [this](MinigamePad pad) {
        for (const auto& [pressed, hook] : PAD_HOOKS)
            if (pressed == pad) (this->*hook)();
    });
    // `ResetSlider` leaves this flag alone, and `CloseFrame` has set it at the end of an earlier
    // run.
    _sliderStop = false;
    ResetSlider();
    if (Restocks() && restockItemMaker) restockItemMaker->SetItemMakerAsMinigameRestock();
}

// It is current before it starts, so that one which finishes at once leaves its parent current. One that cannot start,
// as its file is damaged, counts as solved.
void Minigame::NestGameplay(Minigame* gameplay) {
    nestedGameplay = gameplay;
    // Held as a `Ref`, since the parent may be gone by the time the nested one finishes.
    gameplay->_onFinish = [self = Ref<Minigame>(this)] {
        if (self) self->HandleNestedGameplayFinish();
    };
    M::LM()->currGameplay = gameplay;
    bool hasStarted = false;
    gameplay->Guard([&] {
        gameplay->OnStart();
        hasStarted = true;
    });
    if (hasStarted) return;
    // If `OnStart` broke off before its reset, this may still be true from an earlier run. The
    // finish would then return at once, and the parent would not become current again.
    gameplay->_finished = false;
    gameplay->OnMinigameFinish(false);
}

void Minigame::OnStart() {
    _finished = isPaused = _wasPressed = false;
    _active = true;
    starsReached = ALL_STARS;
    object->SetActive(true);
    if (!minigameWithoutPopup && !minigamePopup) {
        DebugManager::PromptError(Concat("Could not find chosen popup for minigame: ", object->name));
        return OnMinigameFinish(false);
    }
    if (minigamePopup) {
        // The callback passes no element, so an override of `OnButtonUp` has to cope with null.
        minigamePopup->Open([self = Ref<Minigame>(this)] {
            if (self) self->OnButtonUp(nullptr);
        });
    }
    ShowSkipButton(false);
    if (IngameMenu* const menu = LevelDisplay::Menu()) menu->OnMinigameStart(*this);
    M::EM()->OnMinigameStart(this);
}

// The slider runs on the game's time, whatever the minigame's own time scale is. The press that read on to a letter
// does not close it when it is let go.
void Minigame::OnUpdate(float) {
    if (_basedOnTime && !_sliderStop) {
        _slider.Run(Time::Delta());
        FollowSlider();
        // Returns because the minigame has just finished; a click in the same frame must not close
        // it as well.
        if (!HasTimeLeft()) return RunOutOfTime();
    }
    _wasPressed |= Pointer::Button().wentDown;
    if (closeOnClick && _wasPressed && Pointer::Button().wentUp) OnCloseMiniGameByX();
}

int Minigame::Goal() const { return C::IF_ENABLE_FREE_TO_PLAY ? star3Treshold : star1Treshold; }

// A penalty that empties the slider does not finish the minigame here: while the slider runs, the
// next `OnUpdate` finds no time left and does it.
void Minigame::DecreaseProgressBar(float penalty) {
    if (!_basedOnTime || !_active) return;
    _slider.Lower(penalty);
    FollowSlider();
}

// Stars only go down here. If the slider drops from three stars to one in a single step, the loop
// runs twice and logs each loss.
void Minigame::FollowSlider() {
    for (; starsReached > _slider.Stars(); --starsReached) DebugManager::Log("<color=yellow>STAR LOST</color>");
    minigamePopup->ShowTime(_slider.Value(), starsReached);
}

void Minigame::RunOutOfTime() {
    minigamePopup->ShowInstruction("minigame_time_up");  // while it closes
    OnMinigameFinish(false);
}

void Minigame::ResetSlider() {
    starsReached = ALL_STARS;
    if (!minigamePopup) return;
    _slider = TimeSlider(minigamePopup->StarMarks(), {star1Treshold, star2Treshold, star3Treshold});
    minigamePopup->ShowTime(_slider.Value(), starsReached);
}

void Minigame::TogglePads(std::initializer_list<MinigamePad> pads, bool show) const {
    for (const MinigamePad pad : pads)
        if (minigamePopup) minigamePopup->TogglePad(pad, show);
}

void Minigame::OnMinigameRestart() {
    onRestart.Raise();
    minigameSuccess = false;
    ResetSlider();
}

// Passes false, so a skipped story minigame counts as solved rather than interrupted.
void Minigame::OnMinigameSkip() {
    onSkip.Raise();
    OnMinigameFinish(false);
    if (minigamePopup) minigamePopup->Close(true);  // or an empty frame would fade out over the scene
    ShowSkipButton(true);
}

Routine Minigame::OnMinigameFinishWithDelay() { return FinishAfter(finishDelay); }

// The slider stops before the waits, so that the time does not run out on a solved minigame. With
// `showSolution` 1 and `seconds` 2, the frame celebrates after one second and the finish comes
// after three.
Routine Minigame::FinishAfter(float seconds) {
    if (!_active) co_return;  // solved in the frame in which the time ran out
    StopSlider();
    if (IngameMenu* const menu = LevelDisplay::Menu()) menu->OnMinigameSolved(*this);
    onSuccess.Raise();
    if (showSolution > 0) co_await Seconds(showSolution);
    if (minigamePopup) minigamePopup->Celebrate();
    co_await Seconds(seconds);
    OnMinigameFinish(false);
}

void Minigame::OnMinigameFinish(bool wasInterrupted) {
    if (std::exchange(_finished, true)) return;
    // Taken out before anything is called: a callback may prepare this minigame again, which
    // overwrites `_setup`, while the old callbacks have to live until they return.
    const MinigameSetup setup = std::exchange(_setup, {});
    // Adds to the flag instead of replacing it, so an earlier `SetAsInterrupted` is kept.
    interrupted |= wasInterrupted;
    object->SetActive(false);
    if (setup.timelineEvent) {
        setup.timelineEvent->Finish();
        ShowSkipButton(true);
    }
    for (MinigameElement* element : minigameElements)
        if (element) element->OnClose();
    // A story has no score, so not being interrupted is enough. Any other kind without a popup
    // keeps the value that it has set itself.
    if (IsStoryBased()) minigameSuccess = !wasInterrupted;
    if (minigamePopup) CloseFrame(wasInterrupted);
    // Comes after `CloseFrame`, which has stopped the slider, and before the callbacks, which can
    // already rely on it. An interrupted restock brings nothing, one finished with two stars left
    // brings 2.
    if (Restocks() && restockItemMaker) restockItemMaker->minigameIncrementValue = wasInterrupted ? 0 : starsReached;

    // The parent is current again before the report, so a callback that starts another minigame
    // nests it in the parent and not in this one.
    Finish(wasInterrupted);
    // A success without an `onSuccess` goes to `onFail`, so a setup that gives only `onFail` hears
    // of either result.
    if (const auto& report = minigameSuccess && setup.onSuccess ? setup.onSuccess : setup.onFail) report();
    M::EM()->OnMinigameFinish(this);
    if (IngameMenu* const menu = LevelDisplay::Menu()) menu->OnMinigameFinish();
    ReturnToPreviousView();
}

// A restocking minigame has no score but what its kind sets; its stars are what the station gets.
void Minigame::CloseFrame(bool wasInterrupted) {
    minigamePopup->padPressed.UnsubscribeAll(this);
    minigamePopup->CloseWithoutCallback();
    if (IsStoryBased()) return;
    StopSlider();
    // The score per star is cut to a whole number before it is multiplied: two stars at 10.5 give
    // 20, not 21. An interrupted minigame gets a score too, but the next line denies it the
    // success.
    if (!Restocks()) score = starsReached * static_cast<int>(scorePerStar);
    minigameSuccess = !wasInterrupted && (score > 0 || (Restocks() && starsReached > 0));
}

void Minigame::Finish(bool) {
    _active = false;
    // Emptied before the call, so it reports once, and a new `_onFinish` set during the report is
    // not wiped.
    if (const auto report = std::exchange(_onFinish, {})) report();
}

// The hook runs while the finished minigame is still the current one. The parent takes over only
// afterwards, so a current gameplay set inside the hook would be replaced.
void Minigame::HandleNestedGameplayFinish() {
    OnFinishNestedGameplay();
    M::LM()->currGameplay = this;
}

void Minigame::PlayMinigameSound(MinigameSoundMarker marker) const { M::AM()->PlaySound(marker, object); }

void Minigame::PlayMinigameSound(const SoundSource& source) const {
    if (source.Clip()) M::AM()->PlaySound(source.Clip());
}
