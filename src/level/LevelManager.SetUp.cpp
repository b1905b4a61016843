#include "level/LevelManager.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/MainConfig.h"
#include "core/debug/DebugManager.h"
#include "data/balance/BalanceManager.h"
#include "data/profile/LevelData.h"
#include "data/sheets/level/LevelModifiersSheet.h"
#include "data/sheets/level/OrderTargetsSheet.h"
#include "data/sheets/main/LevelSheet.h"
#include "engine/data/Class.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "level/MinigameTimeManagement.h"
#include "level/Root.h"
#include "minigames/MinigameLauncher.h"
#include "minigames/MinigameManager.h"
#include "world/items/ItemCatalogue.h"
#include "world/places/OrderTarget.h"
#include "world/places/OrderTargetSlot.h"
#include "world/stations/CheckoutRegister.h"
#include "world/stations/ItemCooker.h"
#include "world/stations/ProgressPoint.h"
#include "world/stations/Stocker.h"

namespace {

// Every active one of the loaded scenes.
template <class T>
void Gather(std::vector<Ref<T>>& registry) {
    const std::vector<T*> found = Scenes::FindAll<T>();
    registry.assign(found.begin(), found.end());
}

// The place and its waiting places lie under one parent.
std::vector<QueueTarget*> QueueAround(const QueueTarget& place) {
    Object* const parent = place.object->Parent();
    return (parent ? parent : place.object)->FindAllBelow<QueueTarget>();
}

CustomerTarget* SetOrTagged(CustomerTarget* set, std::string_view tag) {
    const Object* const tagged = set ? nullptr : Scenes::FindTagged(tag);
    return tagged ? tagged->Get<CustomerTarget>() : set;
}

}  // namespace

void LevelManager::UpdateData(const std::vector<Asset<Template>>& actors) {
    levelId = M::MM()->LevelID();
    actorPrefabs.clear();
    for (const Asset<Template>& actor : actors) actorPrefabs[actor->Root()->name] = actor;
    SelectFirstTimeline();
}

void LevelManager::SelectFirstTimeline() {
    for (const TimelineType type : {TimelineType::Intro, TimelineType::Gameplay, TimelineType::Outro}) {
        SetNextPart(type);
        if (IsSheetValid(GetTimelineSheet(type))) return;
        DebugManager::LogWarning(Concat("Could not read Sheet: ", EnumName(type), " for level: ", levelId));
    }
    SetNextPart(TimelineType::None);
    DebugManager::PromptWarning(Concat("Level ", levelId, " has no script, and is passed over"));
}

void LevelManager::Init(const LevelSheetData& row) {
    levelData = std::make_shared<LevelSheetData>(row);
    StartLevel();
}

void LevelManager::SoftRestart(TimelineType targetTimeline) {
    InterruptMinigame();
    SelectFirstTimeline();
    _run = _run.From(targetTimeline);
    M::BM()->Init();
    StartLevel();
}

// All in one frame. The first part's timeline is made in the next, when what follows its start here is done too.
void LevelManager::StartLevel() {
    Clear();
    RegisterProps();
    RegisterItems();
    const bool isCutscene = GetLevelType(levelId) == LevelType::Cutscene;
    if (!isCutscene) UnlockInProfile();

    if (const auto& sheet = M::MM()->levelModifiersSheet) M::BM()->SetModifiers(sheet->levelModifiers);
    ApplyUpgrades(C::IF_ENABLE_FREE_TO_PLAY ? M::PP()->GetBoughtUpgrades() : PlayerProfile::GetUpgradesForPremium());

    InitMainGameplay();
    M::MGM()->Init();
    InitOrderTargets();
    InitStations();

    M::EM()->OnLevelStarted(levelId);
    StartNextTimeline();

    FindGlobalPoints();
    InitKitchen();
    replayingLevelF2P = !isCutscene && !_run.cutsceneOnJournal && levelData->IsReplayable() &&
                        M::PP()->GetCurrentDifficulty() == C::REPLAYABLE_DIFFICULTY;
}

void LevelManager::UnlockInProfile() const {
    if (_run.cutsceneOnJournal) return;
    PlayerProfile& profile = *M::PP();
    if (const auto saved = profile.GetLevelData(levelId)) saved->unlocked = saved->unlockAnimationPlayed = true;
    if (C::IF_ENABLE_FREE_TO_PLAY) DebugManager::UnlockLevelEpisode(levelId);
    profile.EnterEpisodeOf(levelId);
    profile.SetLastPlayedLevel(levelId);
}

// Nobody walks without it, so a place that lacks one is given one.
void LevelManager::InitMainGameplay() {
    _mainGameplay = nullptr;
    if (!MainGameplay()) {
        DebugManager::PromptError(Concat("The place of level ", levelId, " has no MinigameTimeManagement"));
        _mainGameplay = Object::Create("Gameplay")->Add<MinigameTimeManagement>();
    }
    _mainGameplay->Init();
    currGameplay = _mainGameplay;
}

void LevelManager::InitOrderTargets() {
    const OrderTargetsSheet* const sheet = M::MM()->orderTargetsSheet.get();
    const auto isBought = [this](const Component& place) {
        return M::PP()->UnlockingUpgradeBought(place.object->name, levelId);
    };
    Gather(orderTargets);
    Gather(orderTargetSlotsOnScene);
    for (OrderTarget* place : orderTargets) {
        const bool isLine = GetCheckoutRegister() && GetCheckoutRegister()->IsCheckoutLine(place);
        if (isLine && !isBought(*place)) DisableCheckoutLine(*place);
        place->Init();

        Object& own = *place->object;
        if ((!isLine && !isBought(*place)) || (sheet && sheet->Disabled().Contains(own.name))) {
            place->Whole().SetActive(false);
        } else if (sheet && sheet->Locked().Contains(own.name)) {
            place->locked = true;
        }
    }
    for (OrderTargetSlot* slot : orderTargetSlotsOnScene)
        if (!isBought(*slot)) slot->object->SetActive(false);
}

// No queue leads to the line or to its waiting places any more.
void LevelManager::DisableCheckoutLine(OrderTarget& line) {
    OrderTarget& head = Needed(GetCheckoutRegister()->object->Get<OrderTarget>());
    const std::vector<QueueTarget*> closed = QueueAround(line);
    for (const QueueTarget* other : head.queueTargets) {
        if (!other || other == &line) continue;
        for (QueueTarget* spot : QueueAround(*other))
            for (QueueTarget* closedSpot : closed) spot->DisableQueueToThisTarget(closedSpot);
    }
    head.DisableQueueToThisTarget(&line);
}

void LevelManager::InitStations() {
    for (Stocker* stocker : Scenes::FindAll<Stocker>()) stocker->Init();
    for (MinigameLauncher* launcher : Scenes::FindAll<MinigameLauncher>()) launcher->Init();
    Gather(pathTargets);
    Gather(progressPoints);
    for (ProgressPoint* point : progressPoints) point->Init();
}

void LevelManager::FindGlobalPoints() {
    Object* const ownCustomers = root ? root->object->FindDescendant("Customers") : nullptr;
    customersParent = ownCustomers ? ownCustomers : Scenes::FindObject("Customers");
    globalSpawn = SetOrTagged(root ? root->customerGlobalSpawnPoint : nullptr, "Spawn");
    globalDespawn = SetOrTagged(root ? root->customerGlobalDespawnPoint : nullptr, "Despawn");
    globalForceDespawn = SetOrTagged(root ? root->customerGlobalForceDespawnPoint : nullptr, "ForceDespawn");
}

void LevelManager::InitKitchen() {
    Gather(itemMakers);
    Gather(itemCookers);
    for (ItemCooker* cooker : itemCookers) cooker->SetTimesFromMasterValues();
    itemCatalogue = std::make_shared<ItemCatalogue>(itemMakers, itemCookers);
}
