/*
 * Opens the briefing of a level in the running interface and checks what it shows and which of its
 * answers reach the caller. A test starts the game in the edition it needs, puts results straight
 * into the player's record, and only then opens the popup, which reads them on opening. The six
 * marks are condensed into a short text, so that a whole row can be compared at once. The later
 * tests tap the booster buttons and follow the choice into the level or the shop.
 */
#include "map/results/BriefingPopup.h"

#include "core/EventManager.h"
#include "data/language/LangManager.h"
#include "data/profile/LevelData.h"
#include "data/sheets/main/LevelSheet.h"
#include "engine/graphics/Sprite.h"
#include "engine/widgets/Image.h"
#include "level/BoosterManager.h"
#include "map/results/BriefingStar.h"
#include "map/results/LevelPreview.h"
#include "meta/shop/BoosterChoice.h"
#include "meta/shop/ShopPopup.h"
#include "presentation/hud/BoosterObject.h"
#include "support/InterfaceTest.h"
#include "ui/widgets/Text.h"

// SetUp is emptied because the tests differ in edition: they call StartAtRest themselves, and
// nothing of the interface may be touched before that.
class BriefingPopupTest : public InterfaceTest {
protected:
    void SetUp() override {}

    // The two callbacks only count, so a test can tell how often the popup answered without a
    // level being started.
    void Open(const std::string& level, int difficulty = 0) {
        Briefing().Open(
            level, difficulty, [this] { ++plays; }, [this] { ++backs; });
        Settle();
    }
    // Progress up to 1_5 and a single teabreak give the three cases the tests tap: teabreak is
    // owned, tailwind can be had but is not owned, and kindword is still locked.
    void OpenWithBoosters() {
        StartAtRest(FREE_TO_PLAY);
        M::PP()->SetCurrentLevel("1_5");
        M::PP()->AddBooster("teabreak", 1);
        Open("1_1");
    }
    static BriefingPopup& Briefing() { return *M::UI()->briefingPopup; }
    static bool IsTicked(const std::string& booster) {
        return At<BoosterObject>("Help/Boosters/" + booster).checkMarker->IsActiveSelf();
    }

    // A letter for each star, then the points, the critter and the crown: Won, Goal, Locked, empty or not shown.
    static std::string Marks() {
        const BriefingPopup& briefing = Briefing();
        std::string marks;
        for (const BriefingStar* mark : {briefing.stars[0], briefing.stars[1], briefing.stars[2], briefing.pointsMarker,
                                         briefing.critter, briefing.diamond}) {
            // The first condition that holds gives the letter, so a framed goal reads G even if it
            // has been won before, and a won mark reads W whatever its lock shows.
            marks += !mark->object->IsActiveInHierarchy() ? ' '
                     : mark->goalPanel->IsActiveSelf()    ? 'G'
                     : mark->icon->overrideSprite         ? 'W'
                     : mark->lockIcon->IsActiveSelf()     ? 'L'
                                                          : '.';
        }
        return marks;
    }

    int plays = 0, backs = 0;
};

// GLLGLG reads: first star asked for, two stars locked, points asked for, critter locked, crown
// asked for.
TEST_F(BriefingPopupTest, InFreeToPlayFramesWhatTheDifficultyAsksAndLocksTheRest) {
    StartAtRest(FREE_TO_PLAY);
    PlayerProfile::LevelData& record = *M::PP()->GetLevelData("1_1");
    const LevelSheetData& row = M::MM()->levelSheet->rows["1_1"];
    Open("1_1");
    EXPECT_EQ(Marks(), "GLLGLG");
    EXPECT_TRUE(Briefing().boosters->object->IsActiveSelf());

    // Zero is a result here, not the lack of one: the first star now reads W. The crown won at 0
    // is asked for again at difficulty 1, so it stays G.
    record.stars[0] = record.diamond = 0;
    Open("1_1", 1);
    EXPECT_EQ(Marks(), "WGLGGG");
    EXPECT_EQ(Briefing().pointsMarker->caption->GetText(), row.star3Medium);

    record.stars = {0, 0, 0};
    record.critter = 1;
    Open("1_1", C::REPLAYABLE_DIFFICULTY);
    EXPECT_EQ(Marks(), "WWWGWW");
    EXPECT_EQ(Briefing().pointsMarker->caption->GetText(), row.starReplayable);
}

// Premium has no locks: what is not won reads as a dot, and the points mark is hidden, which
// leaves the blank in the fourth place.
TEST_F(BriefingPopupTest, InPremiumShowsWhatIsWonAndNoBoosters) {
    StartAtRest();
    PlayerProfile::LevelData& record = *M::PP()->GetLevelData("1_2");
    record.stars[0] = record.critter = 2;
    record.bestScore = 345;
    Open("1_2");
    EXPECT_EQ(Marks(), "W.. W.");
    EXPECT_EQ(Briefing().header->GetText(), "Level 2");
    EXPECT_EQ(Briefing().score->caption->GetText(), "345");
    EXPECT_FALSE(Briefing().boosters->object->IsActiveSelf());

    // For two players the last three marks disappear, and the number in the header is no longer
    // the one in the id: 1_13 is shown as Level 1.
    M::MM()->gameplayType = GameplayType::Multiplayer;
    Open("1_13");
    EXPECT_EQ(Marks(), "...   ");
    EXPECT_EQ(Briefing().header->GetText(), "Level 1");
}

// A text that still contains ui_briefing is a key for which no words were found. Cutscene rows are
// skipped, and a mystery location must hide the six marks and show a picture instead.
TEST_F(BriefingPopupTest, EveryLevelHasBeasWordsAndEveryMysteryItsPicture) {
    StartAtRest(FREE_TO_PLAY);
    for (const auto& [level, row] : M::MM()->levelSheet->rows) {
        if (row.type == C::CUTSCENE_TAG) continue;
        Briefing().Open(level, 0, nullptr);
        EXPECT_THAT(Briefing().contentText->GetText(), testing::Not(testing::HasSubstr("ui_briefing")));
        if (row.type != C::MYSTERY_LOCATION_TAG) continue;
        EXPECT_EQ(Marks(), "      ");
        const Image& picture = *Briefing().minigamePreview->image;
        EXPECT_TRUE(picture.IsEnabled()) << level;
    }
}

// Play, Play and Return on one opening count as one play; the escape on the next opening counts as
// one return, and the Play after it is ignored. That makes 1 and 1.
TEST_F(BriefingPopupTest, StaysClosedForAnUnknownLevelAndAnswersOnce) {
    StartAtRest();
    Open("7_7");
    EXPECT_FALSE(Briefing().isOpen);
    EXPECT_THAT(DebugManager::warningLog, testing::Contains(testing::HasSubstr("Level 7_7 not declared")));

    Open("1_1");
    Briefing().Play();
    Briefing().Play();
    Briefing().Return();
    Open("1_1");
    PressEscape();
    Briefing().Play();
    EXPECT_EQ(plays, 1);
    EXPECT_EQ(backs, 1);
}

// The question hides the play button, and answering does not bring it back; the next Open has to
// restore it and hide the choice.
TEST_F(BriefingPopupTest, AQuestionTakesThePlaceOfThePlayButtonUntilTheNextOpening) {
    StartAtRest();
    Open("1_1");
    bool agreed = false;
    Briefing().ShowChoiceButtons(true, [&] { agreed = true; });
    Settle();
    TapAndSettle("Answers/Choice/Yes");
    EXPECT_TRUE(agreed);
    EXPECT_FALSE(Briefing().playButton->IsActiveSelf());
    Open("1_1");
    EXPECT_TRUE(Briefing().playButton->IsActiveSelf());
    EXPECT_FALSE(Briefing().choiceButtons->IsActiveSelf());
}

// A second tap takes the tick away again, and leaving by escape drops the choice, so the next
// opening starts without a tick.
TEST_F(BriefingPopupTest, OnlyPlayTakesTheChosenBoosterIntoTheLevel) {
    OpenWithBoosters();
    Tap("Help/Boosters/teabreak");
    Tap("Help/Boosters/teabreak");
    EXPECT_FALSE(IsTicked("teabreak"));
    Tap("Help/Boosters/kindword");  // locked
    Tap("Help/Boosters/teabreak");
    EXPECT_TRUE(IsTicked("teabreak"));
    PressEscape();
    EXPECT_EQ(M::BoosterManager()->currentBooster, nullptr);

    // Opened without the helper, because here Play must really start the level.
    Briefing().Open("1_1", 0, [] { M::MM()->PlayLevel("1_1"); });
    Settle();
    EXPECT_FALSE(IsTicked("teabreak"));
    Tap("Help/Boosters/teabreak");
    Briefing().Play();
    AwaitGameplay();
    EXPECT_EQ(M::BoosterManager()->currentBooster, BoosterManager::GetBoosterData("teabreak"));
    // Taking the booster along does not use it up: the count is still 1 once gameplay has begun.
    EXPECT_EQ(M::PP()->GetBoosterCount("teabreak"), 1);
}

// With 29 diamonds the purchase is given up and nothing is gained. One more makes 30, which the
// deal takes completely in return for three tailwinds. The tick on teabreak has to survive both
// visits to the shop.
TEST_F(BriefingPopupTest, ABoosterThatIsNotOwnedIsOfferedAndLeavesTheChoiceAsItWas) {
    OpenWithBoosters();
    M::PP()->ResetCoins();
    M::PP()->AddPremiumCurrency(29, "Test", "Test");
    Tap("Help/Boosters/teabreak");
    TapAndSettle("Help/Boosters/tailwind");
    ASSERT_TRUE(M::UI()->shopPopup->IsListed());
    PressEscape();
    Settle();
    ASSERT_TRUE(Briefing().IsInFront());
    EXPECT_EQ(M::PP()->GetBoosterCount("tailwind"), 0);

    M::PP()->AddPremiumCurrency(1, "Test", "Test");
    TapAndSettle("Help/Boosters/tailwind");
    Tap("SingleItem/Card/Deal/Buy");
    TapAndSettle("SingleItem/Card/Deal/Buy");
    EXPECT_EQ(M::PP()->GetPremiumCurrency(), 0);
    EXPECT_EQ(At<BoosterObject>("Help/Boosters/tailwind").countText->GetText(), "3");
    EXPECT_TRUE(IsTicked("teabreak"));
    EXPECT_EQ(Briefing().boosters->Chosen(), BoosterManager::GetBoosterData("teabreak"));
}
