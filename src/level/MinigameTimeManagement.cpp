#include "level/MinigameTimeManagement.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/MainConfig.h"
#include "data/profile/PlayerProfile.h"
#include "data/sheets/main/LevelSheet.h"
#include "engine/data/Class.h"
#include "engine/queries/Collider.h"
#include "engine/scene/Scenes.h"
#include "input/InputManager.h"
#include "input/SelectableObject.h"
#include "input/slots/AccessorsActivatorScript.h"
#include "input/slots/SelectableSlot.h"
#include "level/Critter.h"
#include "level/LevelDisplay.h"
#include "level/LevelManager.h"
#include "level/objectives/SideObjective.h"
#include "level/props/Stageable.h"
#include "level/timeline/Timeline.h"
#include "presentation/camera/CameraManager.h"
#include "presentation/hud/IngameMenu.h"
#include "presentation/hud/ObjectivesUI.h"
#include "presentation/popups/NewItemPopup.h"
#include "ui/UIManager.h"
#include "world/actors/Actor.h"
#include "world/actors/ClickableActor.h"
#include "world/actors/Crowd.h"
#include "world/items/Item.h"
#include "world/operatives/Operative.h"
#include "world/places/OrderTarget.h"
#include "world/stations/CheckoutPoint.h"
#include "world/stations/ItemCooker.h"
#include "world/stations/OperativeTarget.h"

template class Registered<MinigameTimeManagement>;

namespace {

constexpr float OBJECTIVE_RESULT_SECONDS = 1;  // for which the panel outlasts the gameplay

// Before the view has come to rest, what stands at its edge cannot have the focus.
Routine AwaitCamera(Ref<MinigameTimeManagement> gameplay) {
    co_await Until([] { return !M::CM()->IsMoving(); });
    if (gameplay) gameplay->OnCameraStop();
}

// One that fails does not stop the others.
void ForEachActor(void (Actor::*call)()) {
    for (const Ref<Actor>& actor : M::LM()->GetActors())
        if (actor) actor->Guard([&] { (*actor.*call)(); });
}

// A place to pay at which nobody waits. The till has one of its own, and is always worth a focus. Two players, who
// cannot have one focus, need the room beside it.
bool IsBareFloor(const Object& station) {
    if (M::MM()->gameplayType == GameplayType::Multiplayer) return false;
    const OrderTarget* const place = station.Get<OrderTarget>();
    return place && !place->customer && station.Get<CheckoutPoint>();
}

bool CanBeTapped(const Component& component) {
    const Collider* const area = component.object->Get<Collider>();
    return area && area->IsActiveAndEnabled() && !IsBareFloor(*component.object);
}

}  // namespace

const LevelSheetData& MinigameTimeManagement::LevelRow() {
    static const LevelSheetData NO_LEVEL;
    return M::LM()->levelData ? *M::LM()->levelData : NO_LEVEL;
}

void MinigameTimeManagement::Init() {
    Clear();
    currentDifficulty = M::PP()->GetCurrentDifficulty();
    SetupStarTresholds();
    CritterInit();
    Object* const layout = M::MM()->levelObject;
    currentSideObjective = layout && HasObjectiveOnDifficulty() ? layout->FindBelow<SideObjective>() : nullptr;
    Reset();  // the display, on which the last level's focus may have been, is still there
    InputView::Init();
}

void MinigameTimeManagement::Clear() {
    score = starsReached = _seriesCounter = 0;
    interrupted = isPaused = critterFound = _anythingWasCleaned = _active = false;
    useVFX = true;
    HideCritter(true);
    if (currentSideObjective) currentSideObjective->Clear();
    M::EM()->AllEventsFinished.UnsubscribeAll(this);
    if (M::UI()) M::UI()->HideAllHints();
}

void MinigameTimeManagement::OnStart() {
    const LevelManager& level = *M::LM();
    _active = true;
    cameraStop = false;
    _firstFocuses.clear();
    M::IN()->SetView(this);
    StartRoutine(AwaitCamera(this));
    if (currentSideObjective && !level.ThisRun().cutsceneOnJournal) currentSideObjective->Init();
    useVFX = !level.IsPassedOver(TimelineType::Gameplay);
    if (useVFX && (!C::IF_ENABLE_FREE_TO_PLAY || currentDifficulty == C::EASY_DIFFICULTY)) ShowNewItems();
    for (Stageable* prop : level.stageables)
        if (prop) prop->Init();
    for (OrderTarget* place : std::vector(level.orderTargets))
        if (place) place->InitOnGameplay();

    // In free-to-play the bonus has to come before the verdict, which the script gives.
    if (C::IF_ENABLE_FREE_TO_PLAY)
        M::EM()->AllEventsFinished.Subscribe(this, &MinigameTimeManagement::CheckLevelEndBonuses);
    M::EM()->OnTimeManagementGameplayActivated();
}

void MinigameTimeManagement::OfferTappable(const auto& components) {
    for (const Component* component : components)
        if (CanBeTapped(*component)) AddSlotToView(component->object->GetOrAdd<SelectableObject>());
}

// What can have the focus in a level: the accessors of the place's slots, or in a place without any its stations;
// whoever else can be tapped; and the display.
void MinigameTimeManagement::RefreshView() {
    ClearView();
    if (Scenes::Find<LevelAccessorsActivatorScript>()) {
        for (auto* accessor : Scenes::FindAll<SelectableSlotRaycastAccessor>()) AddSlotToView(accessor);
    } else {
        OfferTappable(Scenes::FindAll<OperativeTarget>());
    }
    OfferTappable(Scenes::FindAll<ClickableActor>());
    OfferTappable(Scenes::FindAll<Critter>());
    if (const IngameMenu* const menu = LevelDisplay::Menu())
        for (SelectableObject* slot : menu->GetAllSelectableObjects())
            if (slot) AddSlotToView(slot);
}

void MinigameTimeManagement::OnCameraStop() {
    cameraStop = true;
    if (const auto* const place = Scenes::Find<LevelAccessorsActivatorScript>())
        _firstFocuses = place->initialSlotsToActivate;
}

SelectableObject* MinigameTimeManagement::FirstFocus(int playerIndex) const {
    SelectableObject* const named =
        playerIndex < std::ssize(_firstFocuses) ? _firstFocuses[playerIndex].Get() : nullptr;
    return named && named->CanBeSelected() ? named : Minigame::FirstFocus(playerIndex);
}

void MinigameTimeManagement::ShowNewItems() const {
    for (Item* item : Scenes::FindAll<Item>()) {
        if (!std::ranges::count(M::LM()->newItems, item->object->name)) continue;
        NewItemPopup::ShowAbove(*item->object, "ui_new_item");
        M::EM()->OnNewItemShown(item);
    }
}

void MinigameTimeManagement::OnUpdate(float) {
    if (_active && HasCritter()) CritterUpdate();
    ForEachActor(&Actor::OnUpdate);
    Crowd::KeepApart(M::LM()->GetActors());
}

void MinigameTimeManagement::Pause() {
    Minigame::Pause();
    ForEachActor(&Actor::OnPause);
}

void MinigameTimeManagement::Resume() {
    Minigame::Resume();
    ForEachActor(&Actor::OnResume);
}

void MinigameTimeManagement::HandleNestedGameplayFinish() {
    Minigame::HandleNestedGameplayFinish();
    if (nestedGameplay) PayMinigame(*nestedGameplay);
    M::LM()->Resume();
}

void MinigameTimeManagement::OnMinigameFinish(bool wasInterrupted) {
    HideCritter(!wasInterrupted);
    Minigame::OnMinigameFinish(false);
}

// The result is recorded next, so the critter goes: found after that, it would count for nothing.
void MinigameTimeManagement::Finish(bool wasInterrupted) {
    Minigame::Finish(wasInterrupted);
    HideCritter(!wasInterrupted);
    ObjectivesUI* const panel = LevelDisplay::Objectives();
    if (wasInterrupted) {
        SetAsInterrupted();
        if (panel) panel->Hide();
    } else {
        if (SideObjective* const objective = currentSideObjective; objective && !objective->IsComplete())
            objective->Complete(objective->succeedAtTimelineEnd);
        if (!C::IF_ENABLE_FREE_TO_PLAY) CheckLevelEndBonuses();
        if (panel) panel->CallLater("HideObjective", OBJECTIVE_RESULT_SECONDS);
    }
    EndAllWork();
    M::UI()->HideAllHints();
}

// The outro finds nobody at work, nothing on the stove and no dirt.
void MinigameTimeManagement::EndAllWork() {
    for (Operative* operative : M::LM()->operatives)
        if (operative) operative->Halt();
    for (ItemCooker* cooker : M::LM()->itemCookers)
        if (cooker) cooker->PutOut();
    for (OrderTarget* place : Scenes::FindAll<OrderTarget>())
        if (SpoilsAllClean(place)) place->SetDirty(false);
}

float MinigameTimeManagement::GetGameplayEndDelay() const { return useVFX ? MainManager::Config->outroDelay : 0; }

bool MinigameTimeManagement::HasCritter() const { return LevelRow().HasCritter(currentDifficulty); }

bool MinigameTimeManagement::HasObjectiveOnDifficulty() const {
    return LevelRow().HasObjectiveOnDifficulty(currentDifficulty);
}

int MinigameTimeManagement::GetObjectiveUnlockDificultyLevel() const {
    return LevelRow().GetObjectiveUnlockDificultyLevel();
}

bool MinigameTimeManagement::IsObjectiveSuccess() const {
    const SideObjective* const objective = currentSideObjective;
    if (!C::IF_ENABLE_FREE_TO_PLAY) return objective && objective->success;
    if (!HasObjectiveOnDifficulty()) return false;
    const Timeline* const script = M::LM()->currentTimeline;
    return !objective || objective->success || (script && script->allEventsFinished && objective->succeedAtTimelineEnd);
}

bool MinigameTimeManagement::IsSuccess() const {
    if (!C::IF_ENABLE_FREE_TO_PLAY) return true;
    if (HasCritter() && !critterFound) return false;
    return !HasObjectiveOnDifficulty() || IsObjectiveSuccess();
}
