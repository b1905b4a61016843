/*
 * Keeps the booster chosen for a level and applies it. Activating it takes one from the profile
 * and runs the begin function of each row in BOOSTER_EFFECTS whose parameter it has; ending it
 * runs the matching end functions. Parameters without a row work through IsActive, GetValue and
 * ManageValue, which look at the booster only while `boosterActivated` is set.
 */
#include "level/BoosterManager.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "data/balance/BalanceManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/profile/ProfileContent.h"
#include "data/records/BoosterData.h"
#include "engine/data/Class.h"
#include "level/LevelDisplay.h"
#include "level/LevelManager.h"
#include "level/Minigame.h"
#include "presentation/bubbles/Bubble.h"
#include "presentation/bubbles/BubbleCanvas.h"
#include "presentation/bubbles/BubbleComponentFill.h"
#include "presentation/hud/Clock.h"
#include "presentation/hud/HUD.h"
#include "presentation/hud/IngameMenu.h"
#include "ui/UIManager.h"
#include "world/actors/Actor.h"
#include "world/customers/Customer.h"
#include "world/operatives/Operative.h"
#include "world/orders/OrderManager.h"
#include "world/places/OrderTarget.h"
#include "world/stations/ServicePoint.h"

template class Registered<BoosterManager>;

namespace {

// Of everybody but the operatives.
template <class T>
std::vector<T*> AmongGuests() {
    std::vector<T*> found;
    for (const Actor* actor : M::LM()->GetActors())
        if (T* const part = actor->object->Get<T>(); part && !M::LM()->IsOperativeActor(*actor)) found.push_back(part);
    return found;
}

Clock* LevelClock() { return LevelDisplay::Hud() ? LevelDisplay::Hud()->clock.Get() : nullptr; }

void FreezeTime() {
    M::UI()->StopClock();
    if (LevelClock()) LevelClock()->FreezeEnter();
    // With a booster that also has addHart, the clocks stop but the guests keep walking.
    if (M::BoosterManager()->IsActive(Parameter::addHart)) return;
    for (PathWalker* walker : AmongGuests<PathWalker>()) walker->Freeze();
}

void ThawTime() {
    M::UI()->StartClock();
    if (LevelClock()) LevelClock()->FreezeLeave();
    for (PathWalker* walker : AmongGuests<PathWalker>()) walker->Resume();
}

void GiveHearts() {
    for (Customer* customer : AmongGuests<Customer>()) {
        // The heart is added even where there is no bubble, and before the bubble is given the
        // patience, so that it shows the value after the gift.
        customer->AddHeartBeforeLast();
        Bubble* const bubble = customer->GetBubble();
        if (!bubble) continue;
        bubble->UpdateMoodValue(customer->Patience());
        bubble->AnimateLastHeart();
    }
}

void WinStoryMinigame() {
    Minigame* const current = M::LM()->currGameplay;
    // Other kinds of minigame are left alone, and so is a level without one.
    if (current && current->gameplayMinigameType == RewardMinigameType::storyBasedMinigame)
        current->OnMinigameFinish(false);
}

// None: each gets its own colour back.
void ColorFillBubbles(std::optional<Color> color) {
    if (!M::UI()->bubbleCanvas) return;
    for (const Bubble* bubble : M::UI()->bubbleCanvas->bubbles)
        if (auto* const fill = bubble ? bubble->bubbleComponent.As<BubbleComponentFill>() : nullptr)
            fill->SetFillColor(color.value_or(fill->fillColor));
}

void CleanAllPlaces() {
    // The loop runs over a copy, so it stays valid if cleaning changes the list. Places that were
    // dirty from the start are passed over.
    for (const Ref<OrderTarget>& place : std::vector(M::OM()->orderPoints)) {
        if (!place || !place->NeedsCleaning() || place->dirtyOnInit) continue;
        if (auto* const servicePoint = place->object->Get<ServicePoint>()) servicePoint->SelfClean();
    }
}

// What happens when a booster with the parameter is set off, and when it ends. The other parameters are asked for.
struct BoosterEffect {
    Parameter parameter;
    void (*begin)();
    // Null for an effect that happens once and leaves nothing to undo.
    void (*end)() = nullptr;
};
constexpr BoosterEffect BOOSTER_EFFECTS[] = {
    {Parameter::freeze, FreezeTime, ThawTime},
    {Parameter::addHart, GiveHearts},
    {Parameter::nextLevel, WinStoryMinigame},
    {Parameter::simpleServiceDropSpeed, [] { ColorFillBubbles(M::BoosterManager()->fillBubbleSlowedColor); },
     [] { ColorFillBubbles({}); }},
    {Parameter::cleanAll, CleanAllPlaces},
};

}  // namespace

void BoosterManager::Describe(Class<BoosterManager>& table) { table.Field<&BoosterManager::fillBubbleSlowedColor>(); }

const BoosterData* BoosterManager::GetBoosterData(std::string_view boosterId) {
    return M::BM()->GetBoosterDataById(boosterId);
}

bool BoosterManager::IsUnlocked(const BoosterData& booster) {
    return ProfileContent::HasReached(booster.UnlockLevel());
}

void BoosterManager::SetBooster(std::string_view boosterId) {
    // This has to come before the new booster is set, because the end functions are chosen by the
    // parameters of the old one. An unknown id then leaves no booster and an empty id.
    EndBoosterEffect();
    currentBooster = GetBoosterData(boosterId);
    choosenBoosterId = currentBooster ? currentBooster->id : "";
}

void BoosterManager::ActivateCurrentBooster() {
    if (!currentBooster) return DebugManager::Log("<No booster was selected>");
    // A second call while the booster is active costs nothing, and neither does one with none in
    // stock.
    if (boosterActivated || M::PP()->GetBoosterCount(currentBooster->id) <= 0) return;
    M::LM()->boosterWasUsed = true;
    M::PP()->RemoveBooster(currentBooster->id);
    // Saved at once, so that a booster stays spent if the game is closed during the level.
    M::PP()->ForcedSave();
    // This must be set before the loop: IsActive answers false without it, and no effect would
    // begin.
    boosterActivated = true;
    M::EM()->OnBoosterActivated(currentBooster->displayName);
    for (const BoosterEffect& effect : BOOSTER_EFFECTS)
        if (IsActive(effect.parameter)) effect.begin();
}

void BoosterManager::EndBoosterEffect() {
    // The flag falls first, so a second call does nothing. From here on IsActive answers false,
    // which is why the loop asks the booster itself for its parameters.
    if (!std::exchange(boosterActivated, false) || !currentBooster) return;
    for (const BoosterEffect& effect : BOOSTER_EFFECTS)
        if (effect.end && currentBooster->HasParam(effect.parameter)) effect.end();
}

void BoosterManager::RemoveBoosterFromGame(bool showActivationIconInstead) {
    if (!currentBooster) return;
    // The effect needs `currentBooster` to find its end functions, so it ends before the pointer
    // is cleared.
    EndBoosterEffect();
    currentBooster = nullptr;
    boosterOnCooldown = false;
    if (IngameMenu* const menu = LevelDisplay::Menu())
        showActivationIconInstead ? menu->RefreshBooster() : menu->HideBooster();
}

bool BoosterManager::IsActive(Parameter parameter) const {
    return boosterActivated && currentBooster && currentBooster->HasParam(parameter);
}

float BoosterManager::GetValue(std::string_view parameter, const Object& subject) const {
    float value = M::BM()->GetValue(parameter, C::GetDecustomizedName(subject));
    // Only operatives get the booster's share; any other object keeps the value from the balance.
    if (!boosterActivated || !currentBooster || !subject.Get<Operative>()) return value;
    for (const auto& pair : currentBooster->parameterValuePairs)
        if (EnumName(pair.parameter) == parameter) value += pair.value;
    return value;
}

// Unlike GetValue, this replaces the value instead of adding to it: with a usual 3 and a pair of 5
// the answer is 5, not 8. The first pair with the parameter counts.
float BoosterManager::ManageValue(Parameter parameter, float usual) const {
    if (!IsActive(parameter)) return usual;
    return std::ranges::find(currentBooster->parameterValuePairs, parameter,
                             &BoosterData::ParameterValuePair::parameter)
        ->value;
}
