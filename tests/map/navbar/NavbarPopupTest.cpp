/*
 * Plays the level bar of the map from the outside: a profile is brought to some level, the map is
 * shown or returned to from a level, and the game is stepped past the sequence of landing stars,
 * unlocking and rewards. Checks made right after the return see the state in mid-sequence, those
 * after SEQUENCE_SECONDS the final one. Bar, popups and input blocker all follow the same profile,
 * so the tests also compare what was granted with what was announced.
 */
#include "map/overview/MapTest.h"

#include "core/EventManager.h"
#include "core/config/MainConfig.h"
#include "data/sheets/main/UpgradesSheet.h"
#include "input/ButtonBlocker.h"
#include "input/InputManager.h"
#include "input/PlayerController.h"
#include "input/SelectableObject.h"
#include "input/slots/SelectableMap.h"
#include "map/chapters/ChapterPopup.h"
#include "map/navbar/LevelButton.h"
#include "map/navbar/LocationInfoPanel.h"
#include "map/overview/MapMenu.h"
#include "map/results/BriefingPopup.h"
#include "meta/economy/RewardPopup.h"
#include "meta/shop/ShopPopup.h"

namespace {

class NavbarPopupTest : public MapTest {
protected:
    // An award is in place once its icon has grown; at a horizontal scale of 0 it is still waiting
    // for its animation.
    bool HasLanded(std::string_view level, std::string_view award) {
        return Bar().GetLevelButton(level)->object->FindDescendant(award)->Child("Icon")->Scale().x > 0;
    }
    bool IsCovered(std::string_view level) {
        return Bar().GetLevelButton(level)->object->FindDescendant("Cover")->IsActiveSelf();
    }
};

TEST_F(NavbarPopupTest, ALongChapterTakesSeveralPagesAndAPlaceOpensWhereThePlayerIs) {
    StartAtRest();
    ComeTo("2_5");
    const NavbarPages pages(4);
    EXPECT_THAT(pages.All().front().levels, testing::ElementsAre("1_1", "1_2", "1_3", "1_4"));  // no cutscenes
    EXPECT_EQ(pages.GetLocationNameFromPage(1), "location_name_1");
    // Place 1 fills pages 0 and 1 with its six levels and place 4 has page 2, so place 2 begins on
    // page 3. 2_5 is its fifth level and therefore lies on page 4.
    EXPECT_EQ(pages.GetPageFromLocationName("location_name_2"), 4);
    EXPECT_EQ(pages.GetPageFromLocationName("location_name_4"), 2);
    EXPECT_EQ(pages.GetPageFromLocationName("location_name_3"), 6);  // nothing is unlocked there
    EXPECT_EQ(pages.GetPageFromLevelName(""), 0);
    EXPECT_EQ(pages.GetLocationNameFromPage(99), "");
    // A page size of zero is treated as one level a page.
    EXPECT_EQ(NavbarPages(0).All().front().levels.size(), 1u);
}

TEST_F(NavbarPopupTest, TheFocusBeginsWhereTheStoryGoesOn) {
    StartAtRest();
    ComeTo("2_2");
    // Set before the map is shown, so that the focus is placed as the map opens.
    MainManager::Config->useController = true;
    ShowMap();
    const auto focus = [] { return M::IN()->GetAllControllers().front()->CurSelectedObject()->object; };
    EXPECT_EQ(focus(), &At("Marker2/Visit"));
    Bar().Open("location_name_2");
    Settle();
    EXPECT_EQ(focus()->name, "2_2");
    Bar().Open("location_name_1");
    StepSeconds(2);
    EXPECT_EQ(focus()->name, "1_1") << "past the page of the lighthouse";
    EXPECT_EQ(At<SelectableMap>("Page_1").GetInteractionGameObject(ActionButtonType::ButtonRight), focus());
}

TEST_F(NavbarPopupTest, ANewStarLandsAndThenTheNextLevelUnlocks) {
    StartAtRest();
    ComeTo("1_1");
    // A 0 in a star slot means won. With the first star already there, the return has only the
    // second to land.
    Saved("1_1").stars[0] = 0;
    int ends = 0;
    M::EM()->NavbarScoreAnimationEnd.Subscribe(&listener, [&] { ++ends; });
    ComeBackFrom("1_1");
    EXPECT_TRUE(HasLanded("1_1", "Star1"));
    EXPECT_FALSE(HasLanded("1_1", "Star2"));
    EXPECT_TRUE(IsCovered("1_2"));
    Settle();
    // A tap while the sequence is running must have no effect.
    Tap("Buttons/1_2");
    EXPECT_FALSE(M::UI()->briefingPopup->IsListed());

    StepSeconds(SEQUENCE_SECONDS);
    EXPECT_TRUE(HasLanded("1_1", "Star2"));
    EXPECT_FALSE(HasLanded("1_1", "Star3") || IsCovered("1_2"));
    EXPECT_EQ(ends, 1);
    // Rebuilding the buttons must show the landed star at once instead of playing it again.
    Bar().CreateAllButtons();
    Step(2);
    EXPECT_TRUE(HasLanded("1_1", "Star2"));
    EXPECT_FALSE(Bar().IsPlayingScore());
}

TEST_F(NavbarPopupTest, ABoosterIsGrantedOnceAndAnnouncedWithItsLevel) {
    StartAtRest(FREE_TO_PLAY);
    ComeTo("1_2a");
    ComeBackFrom("1_2a");
    EXPECT_TRUE(M::UI()->buttonBlocker->blockerShown);
    StepSeconds(SEQUENCE_SECONDS);
    EXPECT_TRUE(M::UI()->rewardPopup->IsListed());
    EXPECT_FALSE(M::UI()->buttonBlocker->blockerShown);
    EXPECT_EQ(M::PP()->GetBoosterCount("teabreak"), 3);

    ComeTo("1_4a");
    ComeBackFrom("1_4a");
    Bar().CreateAllButtons();  // in the middle of the sequence
    StepSeconds(SEQUENCE_SECONDS);
    // The rebuild must neither drop the grant nor double it, and the blocker still has to be
    // released.
    EXPECT_EQ(M::PP()->GetBoosterCount("tailwind"), 3);
    EXPECT_FALSE(M::UI()->buttonBlocker->blockerShown || IsCovered("1_5"));
}

TEST_F(NavbarPopupTest, APlayerWhoQuitsBeforeTheMapKeepsTheBoosterAndIsToldOfIt) {
    StartAtRest(FREE_TO_PLAY);
    ComeTo("1_2a");
    Saved("1_2a").completed = true;
    M::PP()->CompleteLevel("1_2a", false);
    // A freshly constructed profile reads what was saved, so this shows that the grant was stored
    // with the level's completion and did not wait for the map's sequence.
    EXPECT_EQ(PlayerProfile().GetBoosterCount("teabreak"), 3);  // as the next start reads it

    ShowMap();
    TapAndSettle("Marker1/Visit");
    EXPECT_TRUE(M::UI()->rewardPopup->IsListed());
    EXPECT_EQ(M::PP()->GetBoosterCount("teabreak"), 3);
}

TEST_F(NavbarPopupTest, AReplayBringsTheNextLevelsBoosterAgainWithoutAnnouncingIt) {
    StartAtRest(FREE_TO_PLAY);
    ComeTo("1_3");
    ComeBackFrom("1_1");
    StepSeconds(SEQUENCE_SECONDS);
    EXPECT_EQ(M::PP()->GetBoosterCount("teabreak"), 3);
    EXPECT_FALSE(M::UI()->rewardPopup->IsListed() || M::UI()->buttonBlocker->blockerShown);
}

TEST_F(NavbarPopupTest, AfterTheLastLevelNothingIsLeftToUnlock) {
    for (const char* edition : {PREMIUM, FREE_TO_PLAY}) {
        StartAtRest(edition);
        ComeTo("3_6");
        ComeBackFrom("3_6");
        StepSeconds(SEQUENCE_SECONDS);
        // The crown screen appears in free to play only and is tapped away before the level is
        // tried.
        EXPECT_EQ(IsSeen("AllCrownsCollected"), C::IF_ENABLE_FREE_TO_PLAY);
        if (C::IF_ENABLE_FREE_TO_PLAY) TapAndSettle("AllCrownsCollected");
        TapAndSettle("Buttons/3_6");
        EXPECT_TRUE(M::UI()->briefingPopup->IsListed());
        QuitGame();
    }
}

TEST_F(NavbarPopupTest, AfterAnEpisodesLastLevelABadgeCallsAndTheLastPageLeadsOn) {
    StartAtRest(FREE_TO_PLAY);
    ComeTo("4_1");
    ShowMap();
    TapAndSettle("Marker4/Visit");
    EXPECT_FALSE(IsSeen("Levels/Next") || IsSeen("Chapters/Badge"));
    ComeBackFrom("4_1");
    StepSeconds(SEQUENCE_SECONDS);
    EXPECT_FALSE(M::UI()->chapterPopup->IsListed() || IsSeen("AllCrownsCollected"));
    EXPECT_TRUE(IsSeen("Chapters/Badge"));
    TapAndSettle("Levels/Next");
    EXPECT_TRUE(M::UI()->chapterPopup->IsListed());
    EXPECT_FALSE(IsSeen("Chapters/Badge"));
}

TEST_F(NavbarPopupTest, WithoutALifeNoBriefingOpens) {
    StartAtRest(FREE_TO_PLAY);
    ShowMap();
    while (M::PP()->GetLifes() > 0) M::PP()->RemoveLife();
    TapAndSettle("Marker1/Visit");
    TapAndSettle("Buttons/1_1");
    EXPECT_FALSE(M::UI()->briefingPopup->IsListed());
    EXPECT_TRUE(M::UI()->shopPopup->IsListed()) << "with the price of a life";
}

TEST_F(NavbarPopupTest, TheBackKeyClosesWhatIsInFrontAndTheBackButtonLeaves) {
    StartAtRest();
    ShowMap();
    TapAndSettle("Marker1/Visit");
    TapAndSettle("Buttons/1_2");  // locked
    // Each Escape goes back one layer: first the notice about the locked level, then the bar, then
    // the map itself. The Back button further down leaves in one tap although the bar is open.
    PressEscape();
    EXPECT_TRUE(Bar().IsInFront());
    PressEscape();
    EXPECT_FALSE(Bar().IsListed() || M::MM()->IsLoadingScene());
    PressEscape();
    EXPECT_EQ(M::MM()->GetContentType(), ContentType::MainMenu);

    AwaitContent(ContentType::MainMenu);
    ShowMap();
    TapAndSettle("Marker1/Visit");
    Tap("MapMenu/Back");
    EXPECT_EQ(M::MM()->GetContentType(), ContentType::MainMenu);
}

TEST_F(NavbarPopupTest, TheEpisodesRewardIsGivenOnceAndOnlyForAllStars) {
    StartAtRest(FREE_TO_PLAY);
    ComeTo("4_1", 3);
    EXPECT_FALSE(LocationProgress::Of("location_name_2").HasAllStars());  // none of none
    int grants = 0;
    M::EM()->PopupShow.Subscribe(&listener, [&](Popup* popup) { grants += popup == M::UI()->rewardPopup.Get(); });
    // With -1 the last star is missing and no reward may come; with 0 it is won, and the two taps
    // may bring just one. The expected count, lastStar + 1, is therefore 0 and then 1.
    for (const int lastStar : {-1, 0}) {
        Saved("1_6").stars[2] = lastStar;
        ShowMap();
        TapAndSettle("Marker1/Visit");
        Tap("Place/Progress/Reward");
        TapAndSettle("Place/Progress/Reward");
        EXPECT_EQ(grants, lastStar + 1);
    }
    EXPECT_TRUE(M::PP()->IsEpisodeAlreadyRewarded("episode_1"));
    EXPECT_TRUE(IsSeen("Progress/Claimed"));
}

TEST_F(NavbarPopupTest, OnlyAnUpgradeThatIsNewOrLeavesSomeCoinsRaisesTheBadge) {
    StartAtRest(FREE_TO_PLAY);
    // A copy, since the rows it comes from are replaced below. As the only offer left, it alone
    // decides the badge.
    UpgradesSheetData offer = M::MM()->upgradesSheet->rows.begin()->second;
    offer.locationNumber = "1";
    offer.unlockLevel = "1_2";
    offer.costLevel1 = "100";
    M::MM()->upgradesSheet->rows = {{offer.uniqueId, offer}};
    // The offer costs 100 and unlocks at 1_2. At 1_1 even 500 coins raise nothing; at 1_2 it is
    // new and needs no coins; later on 100 would leave nothing over, while 101 leaves one coin.
    const std::tuple<const char*, int, bool> cases[] = {{"1_1", 500, false}, {"1_2", 0, true},    {"1_3", 100, false},
                                                        {"1_3", 101, true},  {"4_2", 100, false}, {"4_2", 101, true}};
    for (const auto& [level, coins, raised] : cases) {
        M::PP()->SetCurrentLevel(level);
        // Spending the whole balance first makes the coins added next the exact balance.
        M::PP()->SpendVirtualCurrency(M::PP()->GetVirtualCurrency(), "Test", "Test");
        M::PP()->AddVirtualCurrency(coins, "Test", "Test");
        EXPECT_EQ(NavbarPopup::UpgradesToPurchaseAvailable(1), raised) << level << ' ' << coins;
    }
}

}  // namespace
