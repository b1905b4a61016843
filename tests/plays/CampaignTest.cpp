#include <iostream>
#include <regex>
#include <sstream>

#include "core/config/MainConfig.h"
#include "data/profile/LevelData.h"
#include "engine/app/Options.h"
#include "engine/base/Random.h"
#include "engine/drive/Driver.h"
#include "engine/widgets/VisibleObjects.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "level/timeline/Timeline.h"
#include "map/overview/NavbarPopup.h"
#include "map/results/BriefingPopup.h"
#include "map/results/SummaryPopup.h"
#include "map/results/SummaryPopupML.h"
#include "meta/economy/PaymentPopup.h"
#include "meta/economy/RewardPopup.h"
#include "plays/Length.h"
#include "plays/player/Finger.h"
#include "plays/player/Player.h"
#include "support/GameTest.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"

namespace {

// A new player's way through the first episode, by taps alone. The test only looks at the game's state.
class CampaignTest : public GameTest, public testing::WithParamInterface<const char*> {
protected:
    enum class Effort { None, ForOneStar, Full };

    ~CampaignTest() override { Finger::touchesTheScreen = false; }

    void ArriveAtTheMap();
    void OpenBriefing(const std::string& level);
    void Enter(const std::string& level);
    bool PlayOut(Effort effort);  // true at the summary, false at the question after a failure
    void Win(const std::string& level, Effort effort = Effort::Full);
    void LeaveSummary();
    void FailAndTryAgain(const std::string& level);
    void WatchAgain(const std::string& level);
    void EndTheEpisode();

    static int Stars(const std::string& level) {
        return PlayerProfile::GetDifficultyFromStars(M::PP()->GetLevelData(level).get());
    }

private:
    void Drive(std::initializer_list<std::string> lines);
    void RestOnTheMap();
    void FollowHints();
    static bool Sees(std::string_view pathEnd);
    static bool IsPlaying(TimelineType part);

    Driver _driver{std::cout, folder.path, nullptr};
};

void CampaignTest::Drive(std::initializer_list<std::string> lines) {
    std::string taps = Join(std::vector(lines), "\n");
    if (Finger::touchesTheScreen) taps = std::regex_replace(taps, std::regex("(^|\n)tap "), "$1touch ");
    std::istringstream script(taps);
    if (!_driver.Run(script, "campaign")) throw std::runtime_error(Join(TakeErrors(), "\n"));
}

bool CampaignTest::Sees(std::string_view pathEnd) {
    return std::ranges::any_of(VisibleObjects(),
                               [&](const VisibleObject& seen) { return seen.object->Path().ends_with(pathEnd); });
}

bool CampaignTest::IsPlaying(TimelineType part) {
    const Timeline* const timeline = M::LM()->currentTimeline;
    return !M::MM()->IsLoadingScene() && timeline && timeline->started && timeline->type == part;
}

void CampaignTest::ArriveAtTheMap() {
    Random::Seed(1);
    Options::Set("no-splash");
    Launch(GetParam());
    Drive({"until Scene/Skip", "gone Curtain", "wait 1", "tap Scene/Skip", "until MainMenu", "wait 2"});
    if (!C::IF_ENABLE_FREE_TO_PLAY) Drive({"tap Accept", "wait 1"});
    Drive({"tap Play"});
    RestOnTheMap();
}

// Stars land, the next level unlocks, and presents are taken.
void CampaignTest::RestOnTheMap() {
    Drive({"until MapMenu", "gone Curtain", "wait 9"});
    while (M::UI()->rewardPopup->IsListed()) Drive({"tap Take", "wait 4"});
}

void CampaignTest::FollowHints() {
    while (Glance::AskedFor()) {
        Player::FollowHint();
        Drive({"wait 1.5"});
    }
}

void CampaignTest::OpenBriefing(const std::string& level) {
    const std::string button = "Buttons/" + level;
    FollowHints();
    if (!Sees(button) && M::UI()->navbarPopup->IsListed()) Drive({"tap Levels/Close", "wait 1"});
    if (!Sees(button)) Drive({Concat("tap Marker", PlayerProfile::GetLocationFromLevelName(level)), "wait 1.5"});
    if (M::UI()->rewardPopup->IsListed()) Drive({"tap Take", "wait 4"});  // the booster of an episode's first level
    if (!M::UI()->briefingPopup->IsListed()) {
        if (!Sees(button)) Drive({"tap Levels/Previous", "wait 1.5"});
        Drive({"tap " + button, "wait 1"});
    }
    FollowHints();
    Drive({"until BriefingPopup 0"});
    EXPECT_EQ(M::UI()->briefingPopup->currentlyShownLevelID, level);
}

void CampaignTest::Enter(const std::string& level) {
    OpenBriefing(level);
    Drive({"tap Answers/Play", "until IngameMenu"});
}

bool CampaignTest::PlayOut(Effort effort) {
    const UIManager& ui = *M::UI();
    Player player(EXPERT), idler(IDLE);  // who only does what a hint insists on
    for (int frame = 0; frame < 60 * 600; ++frame, Step()) {
        if (ui.summaryPopup->IsListed()) return true;
        if (ui.confirmationPopup->IsListed() || ui.paymentPopup->IsListed()) return false;
        if (IsPlaying(TimelineType::Gameplay) || M::LM()->minigameIsActive) {
            const bool isContent = effort == Effort::ForOneStar && M::LM()->MainGameplay()->starsReached > 0;
            (effort == Effort::None || isContent ? idler : player).Act();
        } else if (frame % 120 == 0 && M::LM()->currentTimeline && Sees("Scene/Skip") && !Sees("Curtain")) {
            Drive({"tap Scene/Skip"});
        }
    }
    throw std::runtime_error(M::LM()->levelId + " does not end");
}

void CampaignTest::LeaveSummary() {
    Drive({"wait 1"});
    FollowHints();
    if (Sees("Answers/Continue")) Drive({"tap Answers/Continue"});
    RestOnTheMap();
}

void CampaignTest::Win(const std::string& level, Effort effort) {
    Enter(level);
    if (!PlayOut(effort)) throw std::runtime_error(Concat(level, " is lost with ", M::LM()->MainGameplay()->score));
    LeaveSummary();
    EXPECT_TRUE(M::PP()->IsLevelCompleted(level)) << level;
}

// Free-to-play offers another go for diamonds, which a new player lacks: the way leads over the map, and costs a life.
void CampaignTest::FailAndTryAgain(const std::string& level) {
    Enter(level);
    ASSERT_FALSE(PlayOut(Effort::None));
    EXPECT_EQ(Stars(level), 0);
    if (C::IF_ENABLE_FREE_TO_PLAY) {
        Drive({"wait 1", "tap No"});
        RestOnTheMap();
        EXPECT_EQ(M::PP()->GetLifes(), MainManager::Config->startLivesCount - 1);
        return Win(level);
    }
    Drive({"wait 1", "tap Answers/Yes", "wait 1"});
    ASSERT_TRUE(PlayOut(Effort::ForOneStar));
    LeaveSummary();
}

void CampaignTest::WatchAgain(const std::string& level) {
    const int coins = M::PP()->GetVirtualCurrency(), lives = M::PP()->GetLifes();
    FollowHints();
    if (C::IF_ENABLE_FREE_TO_PLAY) {
        Drive({"tap Corner/Chapters", "wait 2", "tap Story"});
    } else {
        Drive({"tap Corner/Journal"});
    }
    Drive({"wait 1", "tap " + level + "/Buttons/Outro"});
    ASSERT_TRUE(StepUntil([] { return IsPlaying(TimelineType::Outro); }));
    EXPECT_EQ(M::LM()->levelId, level);
    Drive({"gone Curtain", "wait 2", "tap Scene/Skip", "until StoryJournalPopup", "gone Curtain", "wait 1",
           "tap StoryJournalPopup/Window/Close", "wait 1"});
    if (Sees("ChapterPopup")) Drive({"tap Close", "wait 1"});
    EXPECT_EQ(M::PP()->GetVirtualCurrency(), coins);
    EXPECT_EQ(M::PP()->GetLifes(), lives);
}

// The lighthouse is all story, and its puzzles can be passed like its lines. In free-to-play it has a summary, and the
// next episode is chosen by hand.
void CampaignTest::EndTheEpisode() {
    Enter("4_1");
    const Popup* const summary = C::IF_ENABLE_FREE_TO_PLAY ? M::UI()->summaryPopupML.Get() : nullptr;
    while (M::MM()->GetContentType() == ContentType::GamePlay && !(summary && summary->IsListed())) {
        if (Sees("Scene/Skip") && !Sees("Curtain")) Drive({"tap Scene/Skip"});
        Drive({"wait 1"});
    }
    if (!summary) return RestOnTheMap();
    LeaveSummary();
    FollowHints();
    Drive({"tap Corner/Chapters", "until RewardPopup", "wait 2", "tap Take", "wait 6", "tap episode_2/Card", "wait 4"});
    EXPECT_EQ(M::PP()->GetCurrentEpisodeName(), "episode_2");
}

TEST_P(CampaignTest, ANewPlayerGetsThroughTheFirstEpisodeByTapsAlone) {
    ArriveAtTheMap();
    Win("1_1");
    EXPECT_EQ(M::PP()->GetNextLevel(), "1_2");
    if (!LONG_PLAYS) return;

    ASSERT_NO_FATAL_FAILURE(FailAndTryAgain("1_2"));
    const int stars = Stars("1_2"), diamonds = M::PP()->GetPremiumCurrency();
    Win("1_2");
    EXPECT_GT(Stars("1_2"), stars);
    EXPECT_GT(M::PP()->GetPremiumCurrency(), diamonds);
    ASSERT_NO_FATAL_FAILURE(WatchAgain("1_1"));

    for (const std::string level : {"1_2a", "1_3", "1_4", "1_4a", "1_5", "1_5a", "1_6"})
        if (C::IF_ENABLE_FREE_TO_PLAY || !PlayerProfile::IsLevelAdditional(level)) Win(level);
    EXPECT_EQ(M::PP()->GetNextLevel(), "4_1");
    EndTheEpisode();
    OpenBriefing("2_1");

    RestartGame();
    EXPECT_EQ(M::PP()->GetNextLevel(), "2_1");
    if (C::IF_ENABLE_FREE_TO_PLAY) {
        EXPECT_EQ(M::PP()->GetBoosterCount("kindword"), 3);
    }
}

TEST_P(CampaignTest, ANewPlayerGetsThroughTheFirstDayByTouch) {
    if (!LONG_PLAYS) GTEST_SKIP() << "too long under the sanitizers";
    Finger::touchesTheScreen = true;
    ArriveAtTheMap();
    Win("1_1");
}

INSTANTIATE_TEST_SUITE_P(Editions, CampaignTest, testing::Values("premium", "f2p"),
                         [](const auto& info) { return std::string(info.param); });

}  // namespace
