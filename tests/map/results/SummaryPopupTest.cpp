/*
 * Plays a level to its end with a chosen score and follows the result into the profile, the store
 * and the summary popup. The result is saved before the popup starts to count, so the tests
 * compare three things: the purse, which is paid at once, the counters, which catch up during the
 * show, and the stored slot, which a restart would read. Further tests cover the advert that
 * doubles the coins, the ways out of the popup, and the separate summary of mystery locations. The
 * fields edition, difficulty, intro and outro have to be set before the level is started.
 */
#include "map/results/SummaryPopup.h"

#include "core/config/MainConfig.h"
#include "data/profile/LevelData.h"
#include "data/sheets/main/LevelSheet.h"
#include "engine/files/Store.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/TextureImage.h"
#include "map/results/StarFill.h"
#include "map/results/SummaryAward.h"
#include "map/results/SummaryPopupML.h"
#include "map/results/Tally.h"
#include "meta/daily/DailyTasksManager.h"
#include "meta/daily/TimeManager.h"
#include "support/KillAtEachSave.h"
#include "support/PlaceTest.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/popups/SettingsPopup.h"

using testing::ElementsAre;
using testing::FloatEq;

// A star that is not yet won fills to at most four fifths of the way. With thresholds 100, 200 and
// 400, a score of 50 is half of the first span and gives .4; 350 is three quarters of the span
// from 200 to 400 and gives .6.
TEST(StarFillTest, IsWholeOnlyForAWonStar) {
    struct Case {
        int score;
        std::array<float, 3> fills;
    };
    constexpr Case CASES[] = {
        {0, {0, 0, 0}}, {50, {.4f, 0, 0}}, {100, {1, 0, 0}}, {350, {1, 1, .6f}}, {400, {1, 1, 1}}};
    for (const auto& [score, fills] : CASES)
        for (int star = 0; star < 3; ++star)
            EXPECT_FLOAT_EQ(PremiumStarFill(star, score, {100, 200, 400}), fills[star]) << score << ", star " << star;
    // Equal thresholds leave a span of zero, which must not be divided by.
    EXPECT_EQ(PremiumStarFill(1, 99, {100, 100, 100}), 0) << "equal thresholds";
}

class SummaryPopupTest : public PlaceTest {
protected:
    static constexpr double WHOLE_SHOW = 6;  // seconds

    // Returns without waiting for the result, so a test can still look at the store or subscribe
    // to events before the win is saved.
    void Finish(int score, bool findsCritter = false) {
        Start("INIT_PC... | Mara\nENDLEVEL | | | | 1");
        Gameplay().AddScore(score, nullptr, false);
        Gameplay().critterFound = findsCritter;
    }
    // The assertion ends this helper only, not the test that called it.
    void Win(int score, bool findsCritter = false) {
        Finish(score, findsCritter);
        ASSERT_TRUE(AwaitResult());
    }
    // Takes a single step, so that a test can act again before the popup has finished reacting.
    void PressEscape() {
        M::MM()->EscapeContent();
        Step();
    }
    // The raw text of the slot: comparing it covers whatever the profile writes, not just the
    // values a test thinks of.
    std::string StoredSlot() { return Store::GetText("PlayerProfile0"); }

    static SummaryPopup& Summary() { return *M::UI()->summaryPopup; }
    // In the order of the awards: three stars, the critter, the crown.
    static std::vector<float> Fills() {
        std::vector<float> fills;
        for (const SummaryAward* award : Summary().awards) fills.push_back(award->icon->fillAmount);
        return fills;
    }
    static std::vector<bool> FilledSlots() {
        std::vector<bool> filled;
        for (const Object* slot : Summary().coinSlots) filled.push_back(slot->IsActiveInHierarchy());
        return filled;
    }
};

// The first win pays 2 diamonds while the counter still stands at 0. The second has the same score
// but finds the critter, so the star and the crown pay nothing again and the total goes from 2 to
// 3.
TEST_F(SummaryPopupTest, CountsUpToWhatWasSavedAndPaysOnlyForWhatIsNew) {
    Win(150);
    EXPECT_EQ(Summary().diamondCounter->Value(), 0);
    EXPECT_EQ(M::PP()->GetPremiumCurrency(), 2) << "a star, and the crown of a level without a task";
    StepSeconds(WHOLE_SHOW);
    EXPECT_THAT(Fills(), ElementsAre(1, FloatEq(.4f), 0, 0, 1));
    EXPECT_EQ(Summary().scoreCount->Value(), 150);
    EXPECT_EQ(Summary().diamondCounter->Value(), 2);

    Win(150, true);
    EXPECT_THAT(Fills(), ElementsAre(0, 0, 0, 0, 0));
    EXPECT_TRUE(Summary().awards[0]->takenPrize->IsActiveSelf());
    EXPECT_TRUE(Summary().awards[3]->waitingPrize->IsActiveSelf());
    StepSeconds(WHOLE_SHOW);
    EXPECT_THAT(FilledSlots(), ElementsAre(true, false, false, false, false))
        << "the critter's diamond takes the first";
    EXPECT_EQ(Summary().diamondCounter->Value(), 3);
    EXPECT_EQ(M::PP()->GetPremiumCurrency(), 3);
}

// The first win, at the lowest difficulty, gives the second one something to build on. At
// difficulty 1 the second star is new and the third stays locked. The coins equal the score, 320,
// and 2 diamonds are added; the same win once more adds no diamonds.
TEST_F(SummaryPopupTest, InFreeToPlayShowsTheStarsOfTheDifficultyAndFillsBothPurses) {
    edition = FREE_TO_PLAY;
    Win(300);
    const int coins = M::PP()->GetVirtualCurrency(), diamonds = M::PP()->GetPremiumCurrency();
    difficulty = 1;
    Win(320);
    EXPECT_EQ(Summary().virtualCurrencyCounter->Value(), coins);
    EXPECT_EQ(Summary().diamondCounter->Value(), diamonds);
    StepSeconds(WHOLE_SHOW);
    EXPECT_THAT(Fills(), ElementsAre(1, 1, 0, 0, 1));
    EXPECT_TRUE(Summary().awards[2]->lockIcon->IsActiveSelf());
    EXPECT_EQ(Summary().virtualCurrencyCounter->Value(), coins + 320);
    EXPECT_EQ(Summary().diamondCounter->Value(), diamonds + 2);
    EXPECT_EQ(M::PP()->GetPremiumCurrency(), diamonds + 2);

    Win(320);
    EXPECT_EQ(Summary().diamondCounter->Value(), diamonds + 2) << "a star that was held pays nothing";
    EXPECT_FALSE(Summary().premiumCurrencyF2P->IsActiveSelf());
}

// The advert is asked for twice, and whatever rewards were handed out are called, yet the 300
// coins of the level are added once and one advert is counted.
TEST_F(SummaryPopupTest, AnAdvertDoublesTheCoinsOnceAndWithinTheDailyLimit) {
    edition = FREE_TO_PLAY;
    Win(300);
    std::vector<std::function<void()>> rewards;
    M::EM()->UserOptToWatchAd.Subscribe(&listener,
                                        [&](std::function<void()> reward, std::string) { rewards.push_back(reward); });
    // Read after the win, so the coins of the level are already in it and the difference is the
    // advert's alone.
    const int coins = M::PP()->GetVirtualCurrency();
    Summary().UserOptToWatchAd();
    Summary().UserOptToWatchAd();
    PressEscape();
    for (const auto& reward : rewards) reward();
    StepSeconds(2 * WHOLE_SHOW);

    ASSERT_TRUE(Summary().IsListed()) << "the back key was not meant for it";
    EXPECT_EQ(M::PP()->GetVirtualCurrency(), coins + 300);
    EXPECT_EQ(Summary().virtualCurrencyCounter->Value(), coins + 300);
    EXPECT_EQ(M::PP()->GetDoubleCoinsAdsToday(), 1);
    EXPECT_FALSE(Summary().doubleCoinsButton->IsActiveSelf());

    // The first win still finds the button, as one advert is below the limit. The inner loop then
    // uses up the rest of the day, so the second win must hide it.
    for (const bool isOffered : {true, false}) {
        Win(300);
        EXPECT_EQ(Summary().doubleCoinsButton->IsActiveSelf(), isOffered);
        while (M::PP()->GetDoubleCoinsAdsToday() < MainManager::Config->dailyDoubleCoinsAdsLimit)
            M::PP()->AddDoubleCoinsAdToday();
    }

    Play(ContentType::MapMenu);
    // Makes sure the count is above zero, so that the check on the same day has something to leave
    // alone. Only the changed date clears it.
    M::PP()->AddDoubleCoinsAdToday();
    M::TimeManager()->DailyCheck();
    EXPECT_GT(M::PP()->GetDoubleCoinsAdsToday(), 0);
    M::TimeManager()->testDateNow = "01/01/2100";
    M::TimeManager()->DailyCheck();
    EXPECT_EQ(M::PP()->GetDoubleCoinsAdsToday(), 0);
}

// SlotsAfterEachSave runs the reward and gives the slot as it stood after each write. Exactly one
// entry, equal to the final slot, means that no kill can fall between the coins and the count of
// the advert. Both kinds of summary have to keep this.
TEST_F(SummaryPopupTest, AKillWhileAnAdvertPaysCostsNeitherTheCoinsNorTheAdvert) {
    edition = FREE_TO_PLAY;
    Win(300);
    // Active daily tasks may react to the coins as well; what they store has to go into the same
    // single write.
    M::PP()->SetNewDailyTasks({"task_earn_coins", "task_play_levels", "task_win_levels"},
                              std::vector<DailyTaskDifficulty>(3));
    M::DailyTasksManager()->ActivateCurrentDailyTask(true);
    std::function<void()> reward;
    M::EM()->UserOptToWatchAd.Subscribe(&listener, [&](std::function<void()> given, std::string) { reward = given; });
    for (SummaryPopupBase* summary : std::initializer_list<SummaryPopupBase*>{&Summary(), M::UI()->summaryPopupML}) {
        summary->Open("9", "1");
        summary->UserOptToWatchAd();
        const int coins = M::PP()->GetVirtualCurrency();
        const std::vector<std::string> found = SlotsAfterEachSave(reward);
        EXPECT_EQ(M::PP()->GetVirtualCurrency(), coins + 300);
        EXPECT_THAT(found, ElementsAre(StoredSlot()));
    }
}

// Without the button the reward throws while it updates the popup. A new PlayerProfile reads from
// the store, so finding the coins there proves that they were saved before anything was shown.
TEST_F(SummaryPopupTest, AnAdvertsCoinsAreSavedEvenIfTheyCannotBeShown) {
    edition = FREE_TO_PLAY;
    Win(300);
    std::function<void()> reward;
    M::EM()->UserOptToWatchAd.Subscribe(&listener, [&](std::function<void()> given, std::string) { reward = given; });
    Summary().UserOptToWatchAd();
    Summary().doubleCoinsButton = nullptr;
    const int coins = M::PP()->GetVirtualCurrency();
    EXPECT_ANY_THROW(reward());
    EXPECT_EQ(PlayerProfile().GetVirtualCurrency(), coins + 300);
}

// The first escape does not leave, the second does. Replay, Continue, another escape and a pause
// during the fall of the curtain must change nothing, so both events are raised once and the map
// comes up, not the level.
TEST_F(SummaryPopupTest, CanBeLeftAtOnceAndOnlyTheFirstWayOutCounts) {
    Win(100);
    int finished = 0, closed = 0;
    M::EM()->LevelFinished.Subscribe(&listener, [&] { ++finished; });
    M::EM()->SummaryPopupClosed.Subscribe(&listener, [&] { ++closed; });
    PressEscape();
    StepSeconds(.5);
    EXPECT_FALSE(M::UI()->curtain->object->IsActiveSelf()) << "nobody has seen the results yet";
    PressEscape();
    StepSeconds(.3);
    EXPECT_GT(M::UI()->curtain->color.a, .5f) << "the curtain falls although the summary had paused the game";
    Summary().Replay();
    Summary().Continue();
    PressEscape();
    M::UI()->PauseGame();
    EXPECT_FALSE(M::UI()->settingsPopup->IsListed());
    AwaitContent(ContentType::MapMenu);
    StepSeconds(1);
    EXPECT_EQ(finished, 1);
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(M::MM()->GetContentType(), ContentType::MapMenu);
}

// Replay is the first way out here, so the Continue after it is ignored. The win stays in the
// profile although the level starts over.
TEST_F(SummaryPopupTest, ReplayBeginsTheLevelAgainAtItsIntro) {
    intro = "ENDLEVEL | | | | 5";
    Win(100);
    Summary().Replay();
    Summary().Continue();
    AwaitPart(TimelineType::Intro);
    EXPECT_EQ(M::LM()->levelId, LEVEL);
    EXPECT_TRUE(M::PP()->IsLevelCompleted(LEVEL));
}

// Without a row there is nothing to show, so Open must go on to the map by itself or the player
// would be stuck.
TEST_F(SummaryPopupTest, ALevelThatHasLostItsRowEndsWithoutIt) {
    Win(100);
    Summary().Close();
    Summary().Open("9", "77");
    EXPECT_FALSE(Summary().IsListed());
    AwaitContent(ContentType::MapMenu);
}

// The loop counts in the fixture's own difficulty, which the next start then uses. The win pays 1
// diamond at difficulty 0 and 2 at difficulty 1.
TEST_F(SummaryPopupTest, AMysteryLocationHasItsOwnInFreeToPlayAndFliesItsOwnDiamondsEachTime) {
    edition = FREE_TO_PLAY;
    // The game has to be running before the row can be changed, since the sheet belongs to it.
    Boot();
    M::MM()->levelSheet->rows[LEVEL].type = C::MYSTERY_LOCATION_TAG;
    SummaryPopupML& summary = *M::UI()->summaryPopupML;
    for (difficulty = 0; difficulty < 2; ++difficulty) {
        // Taken before the level is played: the counter must start from this amount although the
        // win is already paid when the summary appears.
        const int diamonds = M::PP()->GetPremiumCurrency();
        Finish(300);
        Await("its summary", [&] { return summary.IsListed(); });
        EXPECT_EQ(summary.diamondCounter->Value(), diamonds);
        StepSeconds(WHOLE_SHOW);
        EXPECT_EQ(summary.star->icon->fillAmount, 1);
        EXPECT_EQ(summary.diamondCounter->Value(), diamonds + 1 + difficulty);
        summary.Continue();
        AwaitContent(ContentType::MapMenu);
    }
}

// Whenever the game is killed, the next start finds what the store held then.
TEST_F(SummaryPopupTest, TheResultIsStoredInOneWriteAndNothingUpToTheMapChangesItsWorth) {
    edition = FREE_TO_PLAY;
    outro = "ENDLEVEL | | | | 1";
    Finish(300);
    const std::string before = StoredSlot();
    const int coins = M::PP()->GetVirtualCurrency(), diamonds = M::PP()->GetPremiumCurrency();
    // When this event is raised the store must still be untouched; a write by one of its listeners
    // would leave a reward without a finished level.
    M::EM()->LevelComplete.Subscribe(&listener, [&] { EXPECT_EQ(StoredSlot(), before) << "paid, but not completed"; });
    Await("the end of the day", [] { return M::LM()->winIsSaved; });

    // Each round reads the store as a restart would, then presses Continue and lets a few frames
    // pass, until the map has loaded. The assertions leave the test at the first mismatch.
    while (M::MM()->GetContentType() != ContentType::MapMenu || M::MM()->IsLoadingScene()) {
        PlayerProfile restarted;
        ASSERT_EQ(restarted.GetVirtualCurrency(), coins + 300);
        ASSERT_EQ(restarted.GetPremiumCurrency(), diamonds + 1);
        ASSERT_EQ(restarted.GetLevelData(LEVEL)->stars[0], 0);
        Summary().Continue();
        Step(6);
    }
}

// The level is left through the settings after the win is saved but before its summary is up. This
// must not be treated as giving up, so neither a life nor a failure may be recorded.
TEST_F(SummaryPopupTest, LeavingAWonLevelBeforeItCostsNoLife) {
    edition = FREE_TO_PLAY;
    Finish(300);
    const int lives = M::PP()->GetLifes();
    bool failed = false;
    M::EM()->LevelFailed.Subscribe(&listener, [&] { failed = true; });
    Await("the end of the day", [] { return M::LM()->winIsSaved; });
    M::UI()->PauseGame();
    M::UI()->settingsPopup->OnMapButtonClick();
    M::UI()->confirmationPopup->OnConfirm();
    AwaitContent(ContentType::MapMenu);
    EXPECT_EQ(M::PP()->GetLifes(), lives);
    EXPECT_FALSE(failed);
}
