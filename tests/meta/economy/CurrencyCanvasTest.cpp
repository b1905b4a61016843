/*
 * Checks the counters for lives and currencies: how lives come back with time, how infinite lives
 * run out, and how the counters stand to the popups. Most tests write lives and timestamps
 * straight into the profile and call Refresh, which works out the lives due and updates the texts.
 * Elapsed time is made by dating a timestamp back, by stepping a few seconds or by setting the
 * clock's test date.
 */
#include "meta/economy/CurrencyCanvas.h"

#include "core/DateTimeExtension.h"
#include "data/profile/Slot.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/controls/Button.h"
#include "meta/daily/TimeManager.h"
#include "meta/economy/Lives.h"
#include "meta/economy/RewardManager.h"
#include "meta/economy/RewardPopup.h"
#include "meta/shop/ShopPopup.h"
#include "support/InterfaceTest.h"

class CurrencyCanvasTest : public InterfaceTest {
protected:
    void SetUp() override { StartAtRest(FREE_TO_PLAY); }

    static CurrencyCanvas& Counters() { return *M::UI()->currencyCanvas; }
    static std::string MinutesAgo(double minutes) {
        // Counts back from the game's own clock, the one the lives are reckoned by. A negative
        // number gives a moment in the future.
        return DateTimeExtension::ConvertToString(M::TimeManager()->CurrentDateTime() - Duration::FromMinutes(minutes));
    }
    static void HaveLives(int lives, std::string_view since) {
        // Lives and timestamp are both set before Refresh, because it reckons the one from the
        // other.
        M::PP()->GetSelectedSlot().lives = lives;
        M::PP()->SetLiveRetrieveTimestamp(since);
        Counters().Refresh();
    }
};

TEST_F(CurrencyCanvasTest, ALifeComesBackForEachWholePeriod) {
    struct Case {
        int lives;
        std::string since;
        int livesAfter;
        const char* timer;
        double minutesUntilFull;
    };
    // A period is 20 minutes and five lives are full. From 2 lives, 50 minutes give two more, and
    // the odd 10 minutes are dropped, so the timer starts again at 20:00. After 19 minutes 1 is
    // left for the next life and 20 for each of the two after it, 41 in all. Six lives are not cut
    // down to five, and a timestamp that is unreadable or in the future starts a new period.
    const Case cases[] = {
        {2, MinutesAgo(50), 4, "00:20:00", 20},   {4, MinutesAgo(50), 5, "MAX", 0},
        {2, MinutesAgo(19), 2, "00:01:00", 41},   {6, MinutesAgo(500), 6, "MAX", 0},
        {0, "no date", 0, "00:20:00", 100},       {0, MinutesAgo(-9000), 0, "00:20:00", 100},
        {0, MinutesAgo(50'000'000), 5, "MAX", 0},
    };
    for (const auto& [lives, since, livesAfter, timer, minutesUntilFull] : cases) {
        SCOPED_TRACE(Concat(lives, " since ", since));
        HaveLives(lives, since);
        EXPECT_EQ(M::PP()->GetLifes(), livesAfter);
        EXPECT_EQ(Counters().livesCountText->GetText(), ToText(livesAfter));
        EXPECT_EQ(Counters().livesTimerText->GetText(), timer);
        EXPECT_NEAR(Lives::GetTimeLeftToFullLifes().TotalMinutes(), minutesUntilFull, .1);
    }
}

TEST_F(CurrencyCanvasTest, RefillsAndSavesWhileItIsHidden) {
    // 19.95 of 20 minutes leave three seconds, which the four seconds below outlast.
    HaveLives(0, MinutesAgo(19.95));
    Counters().Hide();
    StepSeconds(4);
    // A newly made profile reads what was saved, so this also shows that the refill was written.
    EXPECT_EQ(PlayerProfile().GetLifes(), 1);
}

TEST_F(CurrencyCanvasTest, InfiniteLivesEndWithFullLives) {
    M::PP()->SetInfiniteLivesTrigger(true);
    M::PP()->AddCurrentInfiniteLivesTimestamp(1);
    // Of the one minute granted .95 is over, so three seconds are left. When they end, the one
    // life set below has become five.
    M::PP()->SetLastInfiniteLivesTiestamp(MinutesAgo(.95));
    HaveLives(1, MinutesAgo(0));
    EXPECT_EQ(Counters().livesCountText->GetText(), "");
    StepSeconds(4);
    EXPECT_FALSE(M::PP()->HasInfiniteLifes());
    EXPECT_EQ(Counters().livesCountText->GetText(), "5");
}

TEST_F(CurrencyCanvasTest, AClockThatRanAheadAndWasPutRightHoldsNothingUp) {
    // Timestamps are month first and test dates day first, so this is 1 March 2031, a year after
    // the first test date of 1 March 2030.
    const char* const nextYear = "03/01/2031 12:00:00";
    M::TimeManager()->testDateNow = "01/03/2030";
    HaveLives(0, nextYear);
    M::TimeManager()->testDateNow = "02/03/2030";
    // One day later all lives are back. That works only if the first Refresh replaced the future
    // timestamp with the present; otherwise the wait would last a year.
    Counters().Refresh();
    EXPECT_EQ(M::PP()->GetLifes(), 5);

    M::PP()->AddCurrentInfiniteLivesTimestamp(60);
    M::PP()->SetLastInfiniteLivesTiestamp(nextYear);
    M::PP()->SetInfiniteLivesTrigger(true);
    // This Refresh has to pull the future start back too, so that the 60 minutes are over on the
    // next day.
    Counters().Refresh();
    EXPECT_TRUE(M::PP()->HasInfiniteLifes());
    M::TimeManager()->testDateNow = "03/03/2030";
    Counters().Refresh();
    EXPECT_FALSE(M::PP()->HasInfiniteLifes());
}

TEST_F(CurrencyCanvasTest, OnlyAHighlightedCounterCoversThePopups) {
    const auto isAbovePopups = [](const Object* counter) {
        while (counter->Parent() != Counters().popups->Parent()) counter = counter->Parent();
        return counter->SiblingIndex() > Counters().popups->SiblingIndex();
    };
    Counters().HighlightCurrencies({PurchaseManager::PriceCurrency::Hearts});
    EXPECT_TRUE(isAbovePopups(Counters().livesObject));
    EXPECT_FALSE(isAbovePopups(Counters().virtualCurrencyObject));
    Counters().Show(true, false);
    EXPECT_FALSE(isAbovePopups(Counters().livesObject));
    Counters().Show(true, true);
    EXPECT_TRUE(isAbovePopups(Counters().virtualCurrencyObject));
}

TEST_F(CurrencyCanvasTest, TheShopDoesNotOpenBeneathAReward) {
    Play(ContentType::MapMenu);
    const auto pressAdd = [] { Counters().addButton->Get<Button>()->Press(); };
    RewardManager::Show({});
    pressAdd();
    EXPECT_FALSE(M::UI()->shopPopup->IsListed());
    M::UI()->rewardPopup->Close();
    // Pressed straight after Close, without any frames between, so the shop must be free to open
    // at once.
    pressAdd();
    EXPECT_TRUE(M::UI()->shopPopup->IsListed());
}
