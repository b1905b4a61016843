/*
 * Turns what happens in the game into sounds. The two Listen methods subscribe to events, and
 * their handlers choose a marker, by a table where the kind of item or station matters. Most level
 * sounds then pass OnPlayGameSoundDelegate, which drops them unless a gameplay is running, and go
 * on to PlaySound. Button, popup and purchase sounds go to PlaySound directly, so they are heard
 * outside a level too. Animation sounds have no marker: they are looked up by the names of actor
 * and animation in several clip sets.
 */
#include "presentation/audio/AudioManager.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/ConfigManager.h"
#include "engine/skeletons/Skeleton.h"
#include "level/BonusType.h"
#include "level/LevelManager.h"
#include "level/Minigame.h"
#include "map/results/SummaryPopup.h"
#include "meta/economy/PurchaseManager.h"
#include "presentation/audio/ClipSet.h"
#include "ui/widgets/Button.h"
#include "world/actors/Actor.h"
#include "world/customers/Customer.h"
#include "world/items/Item.h"
#include "world/operatives/Operative.h"
#include "world/places/OrderTarget.h"
#include "world/stations/ItemCooker.h"
#include "world/stations/ItemMaker.h"
#include "world/stations/Stocker.h"

namespace {

using Game = GameSoundMarker;

// Indexed by the number of stars less one, so the order of the entries matters.
constexpr Game STAR_SOUNDS[] = {Game::star1Reached, Game::star2Reached, Game::star3Reached};

// By the type of what is cooked; the last row is for every other type too.
struct CookerSounds {
    ItemType type;
    Game cooking, done, burned;
};
// A new type goes above the last row: PlayCookerSound leaves that row out of its search and falls
// back on it.
constexpr CookerSounds COOKER_SOUNDS[] = {
    {ItemType::Food, Game::cookerCookingFood, Game::cookerDoneFood, Game::cookerBurnedFood},
    {ItemType::Drink, Game::cookerCookingDrink, Game::cookerDoneDrink, Game::cookerBurnedDrink},
    {ItemType::Text, Game::cookerCookingText, Game::cookerDoneText, Game::cookerBurnedText},
    {ItemType::Virtual, Game::cookerCookingVirtual, Game::cookerDoneVirtual, Game::cookerBurnedVirtual},
    {ItemType::Default, Game::cookerCookingDefault, Game::cookerDoneDefault, Game::cookerBurndedDefault},
};

struct CompoundSounds {
    ItemType type;
    Game first, further;
};
// Without a row for everything else, a compound of another type makes no sound.
constexpr CompoundSounds COMPOUND_SOUNDS[] = {
    {ItemType::Drink, Game::compoundStartDrink, Game::compoundAddDrink},
    {ItemType::Food, Game::compoundStartFood, Game::compoundAddFood},
    {ItemType::Text, Game::compoundStartText, Game::compoundAddText},
};

template <class T>
bool Has(const Object& station) {
    return station.Get<T>();
}

bool IsToBeCleaned(const Object& station) {
    const auto* const place = station.Get<OrderTarget>();
    return place && place->NeedsCleaning();
}

// True for a maker with at least one recipe whose output object is itself a Stocker.
bool FillsAStock(const Object& station) {
    const auto* const maker = station.Get<ItemMaker>();
    return maker && std::ranges::any_of(maker->recipes, [](const Recipe& recipe) {
               return recipe.output && Has<Stocker>(*recipe.output->object);
           });
}

// Of an operative who has come to a station. The first row that applies decides.
struct StationSound {
    bool (*applies)(const Object& station);
    Game marker;
};
// The order matters where a station fits several rows. FillsAStock needs an ItemMaker, so with the
// plain ItemMaker row above it the restocker sound would not be reached. A table to be cleaned
// comes before whatever else the station can do.
constexpr StationSound STATION_SOUNDS[] = {
    {IsToBeCleaned, Game::cleanTable}, {Has<ItemCooker>, Game::useCooker}, {Has<Stocker>, Game::useStocker},
    {FillsAStock, Game::useRestocker}, {Has<ItemMaker>, Game::useMaker},
};

// Goes by the start of the name, so "walk_left" and "carry_tray" count as well.
bool IsWalk(const SkeletonEntry& entry) {
    constexpr std::string_view WALKS[] = {"walk", "run", "carry"};
    return std::ranges::any_of(WALKS, [&](std::string_view walk) { return entry.animation->name.starts_with(walk); });
}

// A missing component gives null, which PlaySound takes as having no asker.
const Object* ObjectOf(const Component* component) { return component ? &*component->object : nullptr; }

}  // namespace

void AudioManager::ListenToInterface() {
    using enum UISoundMarker;
    EventManager& events = *M::EM();
    events.ButtonClick.Subscribe(this, [this](Root::Button* button) { PlaySound(buttonClick, button->object); });
    events.PopupShow.Subscribe(this, [this](Popup* popup) {
        PlayPopupSound(popupShow, popup);
        // Unlike the popup's own sound, this one needs a gameplay that is still current and not
        // interrupted when the popup is shown.
        if (popup->object->Get<SummaryPopup>()) OnPlayGameSoundDelegate(Game::gameFinished);
    });
    events.PopupHide.Subscribe(this, [this](Popup* popup) { PlayPopupSound(popupHide, popup); });
    events.MenuShown.Subscribe(this, &AudioManager::OnMenuShown);
    M::PurchaseManager()->ItemPurchased.Subscribe(this, [this](auto&&...) { PlaySound(GameSoundMarker::useCash); });
}

void AudioManager::ListenToLevel() {
    using enum GameSoundMarker;
    EventManager& events = *M::EM();
    const auto always = [this](auto& event, Game marker) {
        // The marker is captured by value because the handler outlives this call.
        event.Subscribe(this, [this, marker] { OnPlayGameSoundDelegate(marker); });
    };
    always(events.OperativeTargetAdded, targetAdded);
    always(events.CustomerOrder, customerOrder);
    always(events.CustomerCheckout, customerCheckout);
    always(events.ScoreAdded, customerServe);
    always(events.CritterShowed, critterFound);
    always(events.CritterFound, critterFound);
    always(events.OrderTargetSpawned, orderTargetSpawn);
    always(events.ServicePointDespawned, orderTargetDespawn);
    always(events.ProgressPointComplete, progressBarFullProgress);
    always(events.HiddenObjectFound, hiddenObjectFound);
    always(events.LevelFailed, levelFailed);

    const auto byOutcome = [this](auto& event, Game won, Game lost) {
        event.Subscribe(this, [=, this](auto*, bool success) { OnPlayGameSoundDelegate(success ? won : lost); });
    };
    byOutcome(events.OrderComplete, orderComplete, orderFail);
    byOutcome(events.SideObjectiveComplete, sideObjectiveSuccess, sideObjectiveFail);

    // The item is passed as the asker, so a sound config on its own object is tried before the
    // general ones.
    events.ItemPicked.Subscribe(this,
                                [this](Operative*, Item* item) { OnPlayGameSoundDelegate(itemPick, ObjectOf(item)); });
    // Here the place where the guest sits or stands is the asker, not the guest.
    events.CustomerConsume.Subscribe(
        this, [this](Customer* guest) { OnPlayGameSoundDelegate(customerConsume, ObjectOf(guest->orderTarget)); });
    events.BonusEarned.Subscribe(this, [this](BonusType type, int, int) {
        if (type == BonusType::FullOrder) OnPlayGameSoundDelegate(customerServeFull);
        if (type == BonusType::Combo) OnPlayGameSoundDelegate(combo);
    });
    events.StarReached.Subscribe(this, [this](int stars) {
        // The check keeps the index within the table: 2 stars read entry 1, while 0 or 4 make no
        // sound.
        if (stars >= 1 && stars <= std::ssize(STAR_SOUNDS)) OnPlayGameSoundDelegate(STAR_SOUNDS[stars - 1]);
    });
    events.CookerChangeState.Subscribe(this, &AudioManager::PlayCookerSound);
    events.CompoundIgredientAdded.Subscribe(this, &AudioManager::PlayCompoundSound);
    events.TimelineFinished.Subscribe(this, [this] { SetAmbience(nullptr); });

    events.PathWalkerReachedTarget.Subscribe(this, &AudioManager::PlayStationSound);
    events.AnimationStarted.Subscribe(this, &AudioManager::OnAnimationStarted);
    // This event brings a name in place of an entry, and the name is all that the lookup of a clip
    // needs.
    events.AnimationMissing.Subscribe(
        this, [this](Actor* actor, const std::string& name) { OnPlayAnimationSoundDelegate(name, *actor->object); });
}

// A popup is often closed without being open, which makes no sound.
void AudioManager::PlayPopupSound(UISoundMarker marker, const Popup* popup) {
    // The popup must still be visible when PopupHide is sent, or its closing makes no sound.
    if (popup->playGenericPopupSound && popup->IsVisible()) PlaySound(marker, popup->object);
}

void AudioManager::OnPlayGameSoundDelegate(GameSoundMarker marker, const Object* asker) {
    const Minigame* const gameplay = M::LM()->currGameplay;
    if (gameplay && !gameplay->interrupted) PlaySound(marker, asker);
}

void AudioManager::PlayCookerSound(const ItemCooker* cooker, CookerState state, const CookerRecipe* recipe) {
    if (state == CookerState::Idle) return;
    // A cooker without a recipe, or a recipe without an output, sounds like the default type.
    const ItemType type = recipe && recipe->output ? recipe->output->type : ItemType::Default;
    // The search ends before the last row, and find answers that end when nothing fits. So the
    // result can be read in either case: Virtual finds the fourth row, an unlisted type gets the
    // fifth.
    const CookerSounds& sounds =
        *std::ranges::find(COOKER_SOUNDS, std::end(COOKER_SOUNDS) - 1, type, &CookerSounds::type);
    // Idle has returned above, so whatever is neither cooking nor done counts as burned.
    const Game marker = state == CookerState::Cooking ? sounds.cooking
                        : state == CookerState::Done  ? sounds.done
                                                      : sounds.burned;
    OnPlayGameSoundDelegate(marker, ObjectOf(cooker));
}

// The loop goes on after a match, so an item that passes for two of the types plays both sounds.
void AudioManager::PlayCompoundSound(const Item* compound, bool first) {
    for (const CompoundSounds& sounds : COMPOUND_SOUNDS)
        if (IsOfType(compound, sounds.type)) OnPlayGameSoundDelegate(first ? sounds.first : sounds.further);
}

// Other walkers reach targets too, but are silent here. A station that fits no row makes no sound
// either.
void AudioManager::PlayStationSound(const PathWalker* walker, const PathTarget* target) {
    if (!walker->object->Get<Operative>()) return;
    const Object& station = *target->object;
    const auto sound = std::ranges::find_if(STATION_SOUNDS, [&](const auto& row) { return row.applies(station); });
    if (sound != std::end(STATION_SOUNDS)) OnPlayGameSoundDelegate(sound->marker, &station);
}

// The steps of a walk are heard anew with each of its rounds.
void AudioManager::OnAnimationStarted(Actor* actor, const SkeletonEntry* entry) {
    if (!entry || !entry->animation) return;
    OnPlayAnimationSoundDelegate(entry->animation->name, *actor->object);
    const bool isGuest = actor->object->Get<Customer>();
    if (isGuest && entry->animation->name.starts_with("thinkabout")) OnPlayGameSoundDelegate(Game::customerThink);
    if (!IsWalk(*entry) || (!isGuest && !actor->object->Get<Operative>())) return;

    // Asks for each round whether it is still a walk, since the subscription stays when the actor
    // goes over to another animation.
    const auto playSteps = [this, isGuest](const SkeletonEntry& round) {
        if (IsWalk(round)) OnPlayGameSoundDelegate(isGuest ? Game::customerWalk : Game::operativeWalk);
    };
    // Without this, each walk that starts would add one more handler, and the steps would be heard
    // several times over.
    actor->skeletonAnimation->completed.UnsubscribeAll(this);
    actor->skeletonAnimation->completed.Subscribe(this, playSteps);
    // The event comes when a round is completed, so the first round has to be started by hand.
    playSteps(*entry);
}

void AudioManager::OnPlayAnimationSoundDelegate(std::string_view animation, Object& actor) {
    if (!M::LM()->IsGameplayPartCurrent()) return;

    Object* const layout = M::MM()->levelObject;
    const ClipSet* const common = M::CFG()->animationSoundConfig;
    // In the order of the search, from the most particular to the most general. Any of them may be
    // missing.
    const ClipSet* const sets[] = {actor.Get<ClipSet>(), layout ? layout->FindBelow<ClipSet>() : nullptr, common};
    const std::string actorName = C::GetActorTemplateName(actor.name);
    Asset<SoundClip> clip;
    for (const ClipSet* set : sets)
        if (set && !clip) clip = set->GetAudio(animation, actorName);
    // For the actor "Mara" and the animation "clean", the loop has tried "Mara_clean" in the sets.
    // Only when none has it is the plain "clean" tried, and in the common set alone. If that fails
    // too, PlaySound gets no clip and does nothing.
    PlaySound(clip || !common ? clip : common->GetAudio(animation));
}
