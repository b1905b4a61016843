/*
 * Takes the game from one content to the next and checks what a change clears, loads, saves and
 * reports. Load and credits events are written as short texts into one list, so that a test can
 * compare a whole path at once. Listening begins only after the game has started, which keeps the
 * first arrival at the main menu out of that list. The helpers win a level through its summary and
 * wait for the curtain to go, and most tests end by waiting for the content they expect.
 */
#include "core/EventManager.h"
#include "core/config/DefaultPublishingManager.h"
#include "data/profile/LevelData.h"
#include "data/sheets/main/LevelSheet.h"
#include "engine/base/Time.h"
#include "engine/files/Store.h"
#include "engine/graphics/Sprite.h"
#include "engine/widgets/TextureImage.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "level/objectives/SideObjective.h"
#include "map/results/SummaryPopup.h"
#include "support/GameTest.h"
#include "ui/UIManager.h"

using testing::Contains, testing::ElementsAre, testing::HasSubstr;

namespace {

class ContentFlowTest : public GameTest {
protected:
    void StartAndListen(std::string_view edition = PREMIUM) {
        StartGame(edition);
        EventManager& hub = *M::EM();
        hub.ContentLoaded.Subscribe(&hub, [this](ContentType type, ContentType source, const std::string& level) {
            // The event gives the new content first, but the text begins with the source: a change
            // from the main menu to the map at level 2_3 reads "MainMenu>MapMenu 2_3".
            heard.push_back(Concat(EnumName(source), '>', EnumName(type), ' ', level));
        });
        hub.CreditsStarted.Subscribe(&hub, [this](bool atEnd) { heard.push_back(atEnd ? "end credits" : "credits"); });
        hub.CreditsFinished.Subscribe(&hub, [this] { heard.push_back("credits over"); });
    }

    // Without its outro, and on through the summary.
    void Win() {
        MinigameTimeManagement& gameplay = *M::LM()->MainGameplay();
        // The score is raised by the three-star threshold and an open side objective is completed
        // before the jump to the summary, so the level counts as won by the time its result is
        // shown.
        gameplay.AddScore(gameplay.star3Treshold, nullptr, false);
        gameplay.OnCritterClicked();
        if (gameplay.currentSideObjective) gameplay.currentSideObjective->Complete(true);
        M::LM()->SkipTo(TimelineType::Summary);
        // Continue is pressed only once the summary is listed. A failed assertion here leaves this
        // helper alone, and the calling test runs on.
        ASSERT_TRUE(StepUntil([] { return M::UI()->summaryPopup->IsListed(); }));
        M::UI()->summaryPopup->Continue();
    }

    bool Uncovers() {
        // False means that the curtain was still active when the wait ran out, so the same helper
        // can also show that something holds it.
        return StepUntil([] { return !M::UI()->curtain->object->IsActiveSelf(); }, 2);
    }

    std::vector<std::string> heard;
};

TEST_F(ContentFlowTest, AChangeTakesTheOldContentAndWhatItSpawnedAway) {
    StartAndListen(FREE_TO_PLAY);
    // The reference turns false once its object is destroyed, so the check below sees whether the
    // change cleared it away.
    const Ref<Object> spawned = Object::Create("Crumb");
    Play(ContentType::Collectibles);
    EXPECT_FALSE(spawned);
    EXPECT_FALSE(Scenes::Named("main"));
    EXPECT_TRUE(Scenes::Named("collectibles_f2p"));
    EXPECT_EQ(Scenes::Active().name, "spawned_objects");
    EXPECT_THAT(heard, ElementsAre("MainMenu>Collectibles 0_1"));
    EXPECT_TRUE(Uncovers());
}

TEST_F(ContentFlowTest, ThePicturesOfTheOldContentAreGoneBeforeTheNewOneLoads) {
    StartGame();
    PlayLevel("1_1");
    // Only a weak pointer is kept, as a shared one would itself hold the picture in memory. That
    // it has not expired on the next line shows that something else holds it while the level runs.
    const std::weak_ptr<Sprite> backdrop = Resources::Load<Sprite>("Art/Cafe/room");
    ASSERT_FALSE(backdrop.expired());
    M::MM()->PlayContent(ContentType::MapMenu, ContentType::GamePlay);
    // The test stops while the load is still going on. After its end one could not tell whether
    // the picture went before the new content came or after.
    ASSERT_TRUE(StepUntil([] { return M::MM()->IsLoading(); }));
    EXPECT_TRUE(backdrop.expired());
}

TEST_F(ContentFlowTest, AScriptsHoldOnTheCurtainEndsWithItsLevel) {
    StartGame();
    PlayLevel("1_1");
    M::UI()->SheetFadeOut(0);
    M::UI()->FadeIn(0);
    // The ordinary fade-in does not lift a curtain that was closed by SheetFadeOut. Only the
    // change to the map below releases it.
    ASSERT_FALSE(Uncovers());
    Play(ContentType::MapMenu);
    EXPECT_TRUE(Uncovers());
}

TEST_F(ContentFlowTest, AChangeDuringALoadIsRefusedButForItsLevelId) {
    StartAndListen();
    M::MM()->PlayContent(ContentType::MapMenu, ContentType::MainMenu);
    // One step gets the first load under way, so that the next two calls fall into the middle of
    // it.
    Step();
    // Of this request only the level survives: the map still loads, but is reported with 2_3. The
    // content type and the cutscene flag are dropped, and so is the step back that follows.
    M::MM()->PlayContent(ContentType::GamePlay, ContentType::MapMenu, {.level = "2_3", .cutsceneOnJournal = true});
    M::MM()->EscapeContent();
    AwaitContent(ContentType::MapMenu);
    EXPECT_FALSE(M::LM()->ThisRun().cutsceneOnJournal) << "the map would forget which level was played";
    EXPECT_THAT(heard, ElementsAre("MainMenu>MapMenu 2_3"));
}

TEST_F(ContentFlowTest, AWonLevelIsSavedAndLeadsToTheMap) {
    for (const std::string_view edition : {PREMIUM, FREE_TO_PLAY}) {
        SCOPED_TRACE(edition);
        StartGame(edition);
        PlayLevel("1_1");
        EXPECT_TRUE(Uncovers());
        Win();
        AwaitContent(ContentType::MapMenu);

        // The results are read after a restart, so they must come from what was saved and not from
        // the objects of the run that won.
        RestartGame();
        EXPECT_TRUE(M::PP()->IsLevelCompleted("1_1"));
        EXPECT_GE(M::PP()->GetLevelData("1_1")->stars[0], 0);
        EXPECT_EQ(M::MM()->LevelID(), "1_2");
        QuitGame();
        // Without the wipe, the second edition would start with 1_1 already won by the first, and
        // its checks would prove nothing.
        Store::Wipe();
    }
}

TEST_F(ContentFlowTest, TheLastLevelLeadsThroughOutroAndCreditsToTheMenu) {
    LayOver(FIXED_STORY);
    StartAndListen();
    PlayLevel("3_6");
    Win();
    AwaitContent(ContentType::MainMenu);
    // The level changes along with the content: 3_6 gives way to 0_2 for the outro and 0_3 for the
    // credits, and the menu keeps 0_3.
    EXPECT_THAT(heard,
                ElementsAre("MainMenu>GamePlay 3_6", "GamePlay>CutsceneOutro 0_2", "end credits",
                            "CutsceneOutro>CutsceneCredits 0_3", "credits over", "CutsceneCredits>MainMenu 0_3"));
}

TEST_F(ContentFlowTest, AnOutroWithoutAScriptShowsTheCredits) {
    // The sheet has a header but no rows. The content is still reported as the outro, but with the
    // level of the credits, 0_3, which is also what gets stored for continuing.
    WriteSheet("cutscenes_story/Intro 2", {{"#event"}});
    StartAndListen();
    Play(ContentType::CutsceneOutro);
    EXPECT_THAT(heard, ElementsAre("MainMenu>CutsceneOutro 0_3"));
    EXPECT_EQ(Store::GetText(C::CONTINUE_SCENE_NAME_KEY), "0_3");
}

TEST_F(ContentFlowTest, AFailingListenerLeadsToTheMenuAndBlocksNothing) {
    StartAndListen();
    // This listener throws at each load, so it fails for the level and again for the menu that the
    // first failure leads to. The second failure must not start another change, hence exactly two
    // loads and two errors.
    M::EM()->ContentLoaded.Subscribe(M::EM().Get(), [] { throw std::runtime_error("spilt the milk"); });
    M::MM()->PlayLevel("1_1");
    AwaitContent(ContentType::MainMenu);
    EXPECT_TRUE(Uncovers());
    EXPECT_THAT(heard, ElementsAre("MainMenu>GamePlay 1_1", "GamePlay>MainMenu 1_1"));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("spilt the milk"), HasSubstr("spilt the milk")));
}

TEST_F(ContentFlowTest, WhatTheLevelsSheetLacksLeadsToTheMenu) {
    StartAndListen();
    M::MM()->PlayLevel("9_9");
    AwaitContent(ContentType::MainMenu);

    // A new profile begins with the intro at 0_1, so taking that row away makes the very first
    // step fail.
    M::MM()->levelSheet->rows.Remove("0_1");
    M::MM()->PlayNewProfile();
    AwaitContent(ContentType::MainMenu);
    EXPECT_TRUE(Uncovers());
    // The failed contents do not report a load of their own, but they still appear as the source
    // of the change to the menu.
    EXPECT_THAT(heard, ElementsAre("GamePlay>MainMenu 9_9", "CutsceneIntro>MainMenu 0_1"));
    EXPECT_THAT(DebugManager::warningLog, ElementsAre("Level 9_9 not declaired", "Level 0_1 not declaired"));
}

TEST_F(ContentFlowTest, ALevelWithoutAnyScriptIsPassedOver) {
    WriteSheet("cutscenes_story/Intro 1", {});
    WriteSheet("cafe_story/Intro 1", {});
    WriteSheet("cafe_story/Outro 1", {});
    WriteSheet("cafe_gameplay/1", {});
    StartGame();
    M::MM()->PlayLevel("1_1");
    AwaitContent(ContentType::MapMenu);
    EXPECT_TRUE(Uncovers());
    // Passing over a level leads to the map as winning it does, but must not mark it as completed.
    EXPECT_FALSE(M::PP()->IsLevelCompleted("1_1"));
    EXPECT_THAT(DebugManager::warningLog, Contains(HasSubstr("1_1 has no script")));
}

TEST_F(ContentFlowTest, PausesDoNotUndoEachOtherAndEndWithTheContent) {
    StartGame();
    MainManager& main = *M::MM();
    main.TimeScaleDebugSet(4);
    main.TimeScaleTutorial(true);
    main.TimeScaleGameplayPause(true);
    main.TimeScaleDebugMultiply(.5f);
    main.TimeScaleTutorial(false);
    Step();
    // The tutorial's pause has ended but the gameplay's has not, so time still stands. Once that
    // ends too, the debug speed shows again: 4 * .5 = 2.
    EXPECT_EQ(Time::Scale(), 0);
    main.TimeScaleGameplayPause(false);
    Step();
    EXPECT_EQ(Time::Scale(), 2);

    // Both pauses are left on deliberately. The change of content clears them and the debug speed
    // as well, which brings the scale back to 1 and not to 2.
    main.TimeScalePopup(true);
    main.TimeScaleGameplayPause(true);
    Play(ContentType::MapMenu);
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_FALSE(main.IsPaused());
}

TEST_F(ContentFlowTest, RateUsMomentsAreCountedUpToTheNumberOfTheirLevels) {
    StartGame();
    DefaultPublishingManager& publisher = *Scenes::Find<DefaultPublishingManager>();
    // The number beside a level is how many of its star entries must be 0 or more before a return
    // from it counts.
    publisher.rateUsAfterLevels = {{"1_1", 0}, {"1_2", 2}};
    const auto countAfter = [&](ContentType source, const char* level) {
        M::EM()->OnContentLoaded(ContentType::MapMenu, source, level);
        return Store::GetInt(publisher.SAVED_RATE_US_COUNT);
    };
    M::PP()->GetLevelData("1_2")->stars = {0, -1, -1};
    // The steps in turn: coming from the main menu does not count; 1_2 has one star of the two it
    // needs; 1_1 needs none and makes 1; with its second star 1_2 makes 2. The last return to 1_1
    // adds nothing, as the count has reached the number of listed levels.
    EXPECT_EQ(countAfter(ContentType::MainMenu, "1_1"), 0);
    EXPECT_EQ(countAfter(ContentType::GamePlay, "1_2"), 0);
    EXPECT_EQ(countAfter(ContentType::GamePlay, "1_1"), 1);
    M::PP()->GetLevelData("1_2")->stars = {0, 0, -1};
    EXPECT_EQ(countAfter(ContentType::GamePlay, "1_2"), 2);
    EXPECT_EQ(countAfter(ContentType::GamePlay, "1_1"), 2);
}

}  // namespace
