/*
 * Walks through the map as a player would, by tapping markers, levels and pages, and checks that
 * markers, seasons, the selected place and the saved progress agree. Progress is set up with
 * ComeTo before ShowMap, and a return from a level then plays the sequence that opens the next
 * place. Current marks where the story goes on and Selected the place being looked at, so the two
 * can lie on different markers.
 */
#include "map/overview/MapTest.h"

#include "core/config/MainConfig.h"
#include "data/profile/Slot.h"
#include "engine/widgets/FadeGroup.h"
#include "engine/widgets/controls/Button.h"
#include "input/InputManager.h"
#include "input/PlayerController.h"
#include "input/SelectableObject.h"
#include "map/chapters/ChapterPopup.h"
#include "map/overview/EnvironmentPopup.h"
#include "map/overview/LevelMenuEnvironment.h"
#include "map/overview/MapMenu.h"
#include "map/results/BriefingPopup.h"
#include "ui/popups/ConfirmationPopup.h"

namespace {

using MapManagerTest = MapTest;

TEST_F(MapManagerTest, ANewPlayerGetsToTheFirstLevelOnceHoweverOftenTheyClick) {
    for (const char* edition : {PREMIUM, FREE_TO_PLAY}) {
        StartAtRest(edition);
        ShowMap();
        EXPECT_EQ(MarkerState(1), State::Current);
        EXPECT_EQ(MarkerState(2), State::Locked);
        for (const char* path : {"Marker1/Visit", "Buttons/1_1", "BriefingPopup/Window/Content/Answers/Play"}) {
            Tap(path);
            // The second tap comes with no step in between, and after .4 seconds a transition may
            // still be running; neither may block the way to the level.
            Tap(path);
            StepSeconds(.4);
        }
        AwaitGameplay();
        EXPECT_EQ(M::LM()->levelId, "1_1");
        EXPECT_FALSE(Bar().IsVisible() || M::UI()->enviroPopup->IsVisible());
        QuitGame();
    }
}

TEST_F(MapManagerTest, ABoardedPlaceSaysWhy) {
    StartAtRest();
    ShowMap();
    TapAndSettle("Marker2/House/Boarded");
    EXPECT_TRUE(M::UI()->confirmationPopup->IsListed());
    EXPECT_FALSE(Bar().IsListed());
}

TEST_F(MapManagerTest, ANewPlaceOpensOnlyWhenTheStarsHaveLanded) {
    StartAtRest();
    ComeTo("1_6");
    ComeBackFrom("1_6");
    StepSeconds(1);
    EXPECT_EQ(MarkerState(4), State::Locked);
    EXPECT_FALSE(M::PP()->IsLocationDiscovered("location_name_4"));

    // One second has already passed, so this ends SEQUENCE_SECONDS after the return.
    StepSeconds(SEQUENCE_SECONDS - 1);
    EXPECT_EQ(MarkerState(4), State::Current);
    EXPECT_EQ(MarkerState(1), State::Unlocked);
    EXPECT_TRUE(Sight().HasText("New place!"));
    EXPECT_TRUE(IsSeen("Marker4/House/Building"));
    EXPECT_FALSE(IsSeen("Marker4/House/Boarded"));
    EXPECT_TRUE(Saved("4_1").unlockAnimationPlayed);
}

TEST_F(MapManagerTest, APlayerWhoLeftBeforeThatFindsItOpen) {
    for (const char* edition : {PREMIUM, FREE_TO_PLAY}) {
        StartAtRest(edition);
        ComeTo("1_6");
        ComeBackFrom("1_6");
        // Leaving here cuts the sequence off, so what the map shows next has to come from the
        // profile.
        Play(ContentType::MainMenu);
        ShowMap();
        EXPECT_EQ(MarkerState(4), State::Current) << edition;
        EXPECT_EQ(MarkerState(1), State::Unlocked) << edition;
        QuitGame();
    }
}

TEST_F(MapManagerTest, ALevelWithoutASummaryLeadsOnToo) {
    StartAtRest();
    ComeTo("4_1");
    ShowMap();
    MapManager::OnPlayClick({"4_1"});
    AwaitContent(ContentType::GamePlay);
    // The level is completed and left directly, with no summary in between, so the map itself has
    // to move the story on from 4_1 to 2_1.
    M::LM()->CompleteLevel("4_1", true);
    M::LM()->BackToMainMenu();
    AwaitContent(ContentType::MapMenu);
    StepSeconds(SEQUENCE_SECONDS);
    EXPECT_EQ(MarkerState(2), State::Current);
    EXPECT_TRUE(IsSeen("Buttons/2_1") && IsSeen("Harbour/Spring"));
}

TEST_F(MapManagerTest, TheSelectionAndTheSeasonFollowThePages) {
    StartAtRest();
    ComeTo("3_2");
    ShowMap();
    EXPECT_TRUE(IsSeen("Harbour/Summer"));
    TapAndSettle("Marker2/Visit");
    EXPECT_EQ(MarkerState(2), State::Selected);
    TapAndSettle("Marker1/Visit");  // while spring is still coming
    EXPECT_EQ(MarkerState(1), State::Selected);
    EXPECT_EQ(MarkerState(2), State::Unlocked);
    EXPECT_EQ(MarkerState(3), State::Current);

    StepSeconds(3);
    EXPECT_EQ(M::PP()->GetCurrentEpisodeName(), "episode_1");
    // The second change must replace the unfinished first one: winter is fully opaque, and neither
    // spring nor summer is left over.
    EXPECT_EQ(At<FadeGroup>("Harbour/Winter").alpha, 1);
    EXPECT_FALSE(IsSeen("Harbour/Spring") || IsSeen("Harbour/Summer"));
    // Taking the remainder by 360 accepts whole turns, since a wheel at -360 stands as it does at
    // 0.
    EXPECT_NEAR(std::remainder(At("Dial/Wheel").Rotation(), 360), 0, .01);
    TapAndSettle("Levels/Next");
    EXPECT_EQ(MarkerState(4), State::Selected);
}

TEST_F(MapManagerTest, AnEarlierEpisodeOpensAtItsFirstPlaceAndThePinStaysWithTheStory) {
    for (const char* edition : {PREMIUM, FREE_TO_PLAY}) {
        SCOPED_TRACE(edition);
        StartAtRest(edition);
        ComeTo("2_3");
        ShowMap();
        TapAndSettle("Marker2/Visit");
        M::UI()->chapterPopup->OnEpisodeChanged("episode_1");
        StepSeconds(3);
        // The selection moves to the first place of the chosen episode, while Current stays at
        // place 2, where 2_3 is.
        EXPECT_EQ(MarkerState(1), State::Selected);
        EXPECT_EQ(MarkerState(2), State::Current);
        EXPECT_EQ(MarkerState(4), State::Unlocked);
        EXPECT_EQ(Bar().GetLocationNameFromPage(Bar().GetCurrentPage()), "location_name_1");
        QuitGame();
    }
}

TEST(EnvironmentWheelTest, TurnsOnlyClockwise) {
    // From 10 to 90 would be +80; taking off a full turn gives -280. From 240 to 120 is already
    // negative and stays -120, and the full turn from 0 to 360 counts as none.
    EXPECT_EQ(EnvironmentPopup::TurnBetween(10, 90), -280);
    EXPECT_EQ(EnvironmentPopup::TurnBetween(240, 120), -120);
    EXPECT_EQ(EnvironmentPopup::TurnBetween(0, 360), 0);
}

TEST_F(MapManagerTest, InFreeToPlayAnotherEpisodesPlaceShowsItsPanelAloneWhichLeadsThere) {
    StartAtRest(FREE_TO_PLAY);
    ComeTo("2_2");
    // Recorded up front so that these are not outstanding when the map opens.
    for (const char* id : {"episode_1", "episode_2"}) M::PP()->AddAnimationUnlockPlayed(id);
    M::PP()->AddRewardedEpisodeCrown("episode_1");
    ShowMap();
    TapAndSettle("Marker2/Visit");
    EXPECT_TRUE(IsSeen("Buttons/2_1") && IsSeen("Place/Progress"));
    TapAndSettle("Marker1/Visit");
    EXPECT_EQ(MarkerState(1), State::Selected);
    // Place 1 belongs to episode 1 while the player is in episode 2, so its levels stay hidden
    // until the episode is changed through the chapters.
    EXPECT_TRUE(IsSeen("Place/Elsewhen"));
    EXPECT_FALSE(IsSeen("Buttons/2_1") || IsSeen("Place/Progress"));
    TapAndSettle("PlaceChapters");
    TapAndSettle("episode_1/Card");
    EXPECT_TRUE(IsSeen("Buttons/1_1") && IsSeen("Place/Progress"));
    TapAndSettle("Marker2/Visit");
    TapAndSettle("PlaceClose");
    EXPECT_FALSE(Bar().IsListed());
}

TEST_F(MapManagerTest, ThereAControllersFocusIsOnTheWayToTheEpisodes) {
    StartAtRest(FREE_TO_PLAY);
    ComeTo("2_2");
    MainManager::Config->useController = true;
    ShowMap();
    At<Button>("Marker1/Visit").Press();
    Settle();
    EXPECT_EQ(M::IN()->GetAllControllers().front()->CurSelectedObject()->object->name, "PlaceChapters");
    EXPECT_FALSE(At<SelectableObject>("Buttons/2_2").CanBeSelected()) << "nobody sees it";
}

TEST_F(MapManagerTest, TwoPlayersFindTheirOwnLevelsInBothEditions) {
    for (const char* edition : {PREMIUM, FREE_TO_PLAY}) {
        StartAtRest(edition);
        // Set before the map opens, as the levels offered depend on it. Each mode has its own
        // current level, here 1_13 and 1_1.
        M::MM()->gameplayType = GameplayType::Multiplayer;
        ShowMap();
        EXPECT_EQ(M::PP()->GetCurrentMultiplayerLevel(), "1_13");
        EXPECT_EQ(M::PP()->GetCurrentSingleplayerLevel(), "1_1");
        TapAndSettle("Marker1/Visit");
        EXPECT_EQ(Bar().GetLevelButton("1_1"), nullptr);
        TapAndSettle("Buttons/1_13");
        EXPECT_TRUE(M::UI()->briefingPopup->IsListed());
        QuitGame();
    }
}

TEST_F(MapManagerTest, ASeasonThatWasSwitchedOffFadesInAndAMapWithoutSeasonsWorks) {
    StartAtRest();
    ShowMap();
    MapManager& map = *M::UI()->mapManager;
    const Ref<Object> season = map.enviroments.back()->object;
    ASSERT_FALSE(season->IsActiveSelf());
    map.ChangeEnvironment(season->name, "", false);
    StepSeconds(map.enviromentFadeTime / 2);
    // After half the fade time about half the opacity is reached. The new season already counts as
    // current, and once the change is stopped a further full fade time must not move the value.
    EXPECT_NEAR(season->Get<FadeGroup>()->alpha, .5f, .1f);
    EXPECT_EQ(M::UI()->mapMenu->GetCurrentEnviro()->object, season);
    map.StopCurrentEnvironmentChange();
    StepSeconds(map.enviromentFadeTime);
    EXPECT_NEAR(season->Get<FadeGroup>()->alpha, .5f, .1f);

    map.enviroments.clear();
    // Init runs again so that the map is set up with the emptied list.
    map.Init();
    TapAndSettle("Marker1/Visit");
    EXPECT_TRUE(Bar().IsListed());
}

TEST_F(MapManagerTest, ASaveFromAVersionWithOtherLevelsOpensAWorkingMap) {
    StartAtRest();
    ComeTo("1_4");
    Saved("1_2") = {.levelType = "TM"};               // it is new, so nobody has unlocked it
    M::PP()->GetSelectedSlot().levels.Remove("1_6");  // this one has no record at all
    ShowMap();
    // Showing the map mends the record: 1_2 lies before the current level 1_4 and so ends up
    // unlocked.
    EXPECT_TRUE(Saved("1_2").unlocked);
    EXPECT_EQ(M::PP()->GetNextLevel(), "1_4");
    TapAndSettle("Marker1/Visit");
    TapAndSettle("Buttons/1_6");
    EXPECT_TRUE(M::UI()->confirmationPopup->IsListed());

    // Completing 1_2 closes the gap before 1_4, so the fallback from the unknown 7_7 ends at 1_4
    // again.
    Saved("1_2").completed = true;
    M::PP()->GetSelectedSlot().currentLevel = "7_7";  // and this one is gone
    ShowMap();
    EXPECT_EQ(M::PP()->GetNextLevel(), "1_4");
    EXPECT_EQ(MarkerState(1), State::Current);
}

}  // namespace
