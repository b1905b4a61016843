#include "plays/player/Journey.h"

#include <regex>
#include <sstream>

#include "data/profile/LevelData.h"
#include "data/sheets/main/UpgradesSheet.h"
#include "engine/app/Options.h"
#include "engine/base/Enum.h"
#include "engine/base/Random.h"
#include "engine/graphics/Screen.h"
#include "engine/widgets/VisibleObjects.h"
#include "input/ButtonBlocker.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "level/timeline/Timeline.h"
#include "map/navbar/NavbarPopup.h"
#include "map/results/BriefingPopup.h"
#include "map/results/SummaryPopup.h"
#include "map/results/SummaryPopupML.h"
#include "meta/daily/DailyRewardPopup.h"
#include "meta/economy/PaymentPopup.h"
#include "meta/economy/RewardPopup.h"
#include "plays/player/Finger.h"
#include "plays/player/Puzzles.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"

Journey::Journey() { taught = false; }
Journey::~Journey() { Finger::touchesTheScreen = false; }

void Journey::Drive(std::initializer_list<std::string> lines) {
    std::string taps = Join(std::vector(lines), "\n");
    if (Finger::touchesTheScreen) taps = std::regex_replace(taps, std::regex("(^|\n)tap "), "$1touch ");
    std::istringstream script(taps);
    if (!_driver.Run(script, "campaign")) throw std::runtime_error(Join(TakeErrors(), "\n"));
}

const Object* Journey::Seen(std::string_view pathEnd) {
    for (const VisibleObject& seen : VisibleObjects())
        if (seen.object->Path().ends_with(pathEnd)) return seen.object;
    return nullptr;
}

int Journey::Stars(const std::string& level) {
    return PlayerProfile::GetDifficultyFromStars(M::PP()->GetLevelData(level).get());
}

void Journey::ArriveAtTheMap(std::string_view edition) {
    Random::Seed(1);
    Options::Set("no-splash");
    Launch(edition);
    Drive({"wait 0"});  // opens the devices
    PassScenesUntil(ContentType::MainMenu);
    Drive({"until MainMenu", "wait 2"});
    if (!C::IF_ENABLE_FREE_TO_PLAY) Drive({"tap Accept", "wait 1"});
    Drive({"tap Play"});
    RestOnTheMap();
}

void Journey::ReturnToTheMap() {
    Drive({"until MainMenu", "gone Curtain", "wait 1", "tap Play"});
    RestOnTheMap();
}

// Stars land, the next level unlocks, and presents are taken.
void Journey::RestOnTheMap() {
    Drive({"until MapMenu", "gone Curtain", "wait 9"});
    if (M::UI()->buttonBlocker->blockerShown && !Glance::AskedFor())
        Drive({"tap ButtonBlocker/Blocker", "wait 2"});  // any press ends it
    TakePresents();
}

// After midnight the new day's may lie under another.
void Journey::TakePresents() {
    const UIManager& ui = *M::UI();
    while (ui.rewardPopup->IsListed() || ui.dailyRewardPopup->IsListed()) {
        const std::string today = Concat("tap Days/Day", M::PP()->GetCurrentRewardIndex());
        Drive({ui.rewardPopup->IsListed() ? "tap Take" : today, "wait 4"});
    }
}

void Journey::FollowHints() {
    while (Glance::AskedFor()) {
        Player::FollowHint();
        Drive({"wait 1.5"});
    }
}

// The first look at an episode's first level brings a booster.
void Journey::OpenPlace(const std::string& level) {
    const std::string button = "Buttons/" + level;
    FollowHints();
    if (!Sees(button) && M::UI()->navbarPopup->IsListed()) Drive({"tap Levels/Close", "wait 1"});
    if (!Sees(button)) Drive({Concat("tap Marker", PlayerProfile::GetLocationFromLevelName(level)), "wait 1.5"});
    TakePresents();
}

void Journey::OpenBriefing(const std::string& level) {
    const std::string button = "Buttons/" + level;
    OpenPlace(level);
    if (!M::UI()->briefingPopup->IsListed()) {
        if (!Sees(button)) Drive({"tap Levels/Previous", "wait 1.5"});
        Drive({"tap " + button, "wait 1"});
    }
    FollowHints();
    Drive({"until BriefingPopup 0"});
    EXPECT_EQ(M::UI()->briefingPopup->currentlyShownLevelID, level);
}

void Journey::Enter(const std::string& level) {
    OpenBriefing(level);
    Drive({"tap Answers/Play", "until IngameMenu"});
}

Journey::Ending Journey::PlayOut(Effort effort) {
    const UIManager& ui = *M::UI();
    Player player(pace), idler(IDLE);  // who only does what a hint insists on
    for (int frame = 0; frame < 60 * 900; ++frame, Step()) {
        if (ui.summaryPopup->IsListed() || ui.summaryPopupML->IsListed()) return Ending::Summary;
        if (ui.confirmationPopup->IsListed() || ui.paymentPopup->IsListed()) return Ending::Failure;
        if (M::MM()->GetContentType() != ContentType::GamePlay) return Ending::Map;
        const bool isAtWork = IsPlaying(TimelineType::Gameplay) || M::LM()->minigameIsActive;
        if (!isAtWork || PlayerProfile::IsLevelML(M::LM()->levelId)) {
            PassScene(frame);
            continue;
        }
        const bool isContent = effort == Effort::ForOneStar && M::LM()->MainGameplay()->starsReached > 0;
        (effort == Effort::None || isContent ? idler : player).Act();
    }
    throw std::runtime_error(M::LM()->levelId + " does not end");
}

// Its puzzles can be skipped with the lines before them. One that has begun has to be solved.
void Journey::PassScene(int frame) {
    constexpr Vec2 CLEAR_OF_BUTTONS{640, 560};
    if (!M::LM() || Puzzles::Play() || !M::LM()->currentTimeline) return;
    if (readsScenes) {
        if (M::LM()->storyBubble && frame % 30 == 0) Finger::Tap(CLEAR_OF_BUTTONS);
    } else if (const Object* skip = frame % 60 == 0 ? Seen("Scene/Skip") : nullptr) {
        const Vec2 place = Finger::PlaceOf(*skip);  // by its place, as the curtain may still cover it
        Drive({Concat("tap ", static_cast<int>(place.x), ' ', static_cast<int>(Screen::Height() - place.y))});
    }
}

void Journey::PassScenesUntil(ContentType content) {
    for (int frame = 0; frame < 60 * 600; ++frame, Step()) {
        if (M::MM() && M::MM()->GetContentType() == content) return;
        PassScene(frame);
    }
    throw std::runtime_error(Concat("no way to ", EnumName(content)));
}

void Journey::LeaveSummary() {
    Drive({"wait 1"});
    FollowHints();
    if (Sees("Answers/Continue")) Drive({"tap Answers/Continue"});
}

bool Journey::Win(const std::string& level, Effort effort) {
    Enter(level);
    const Ending ending = PlayOut(effort);
    if (ending == Ending::Summary) LeaveSummary();
    if (ending == Ending::Failure) {
        if (!C::IF_ENABLE_FREE_TO_PLAY)
            throw std::runtime_error(Concat(level, " is lost with ", M::LM()->MainGameplay()->score));
        Drive({"wait 1.1", "tap No"});
    }
    const bool isCompleted = M::PP()->IsLevelCompleted(level);
    if (isCompleted && level == M::PP()->GetSingleplayerLastLevel()) {
        for (const ContentType part : {ContentType::CutsceneOutro, ContentType::CutsceneCredits, ContentType::MainMenu})
            PassScenesUntil(part);
    } else {
        RestOnTheMap();
    }
    return isCompleted;
}

// The recommended ones first.
std::string Journey::UpgradeWorthBuying(const std::string& level) {
    const UpgradesSheet& offers = *M::MM()->upgradesSheet;
    std::string affordable;
    for (const std::string& id : offers.GetUniqueIds()) {
        const UpgradesSheetData& offer = *offers.GetUpgradeSheetData(id);
        const int owned = M::PP()->GetBoughtUpgrades().Get(id, -1);
        const bool isOnOffer = level.starts_with(offer.locationNumber + "_") && owned < offer.MaxLevel() &&
                               PlayerProfile::GetLevelNumber(offer.unlockLevel) <= PlayerProfile::GetLevelNumber(level);
        if (!isOnOffer || offer.GetCost(owned + 1) > M::PP()->GetVirtualCurrency()) continue;
        if (offer.HasRecommendationForLevel(level, owned)) return id;
        affordable = id;
    }
    return affordable;
}

void Journey::BuyUpgrades(const std::string& level) {
    if (UpgradeWorthBuying(level).empty()) return;
    OpenPlace(level);
    if (M::UI()->briefingPopup->IsListed()) Drive({"key Escape", "wait 1"});  // a hint has led there
    Drive({"tap PlaceUpgrades", "wait 1.5"});
    FollowHints();
    for (std::string offer; !(offer = UpgradeWorthBuying(level)).empty();)
        Drive(
            {Concat("tap ", offer, "/Offer/Buy"), "wait 1", "tap PurchasePopup/Window/Content/Answers/Yes", "wait 1"});
    Drive({"tap Leave", "wait 1"});
}

// A hint may have led there. The first thing is the reward for what is done.
void Journey::OpenEpisode(const std::string& episode) {
    FollowHints();
    if (!Sees("ChapterPopup")) Drive({"tap Corner/Chapters"});
    Drive({"until ChapterPopup", "wait 4"});
    TakePresents();
    Drive({"wait 2", Concat("tap ", episode, "/Card")});
    RestOnTheMap();
    EXPECT_EQ(M::PP()->GetCurrentEpisodeName(), episode);
}
