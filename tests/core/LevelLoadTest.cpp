/*
 * Plays single levels in a started game and checks what is there afterwards: actors, themes and
 * scenes taken from the scripts, the layout, the warnings, the loading time and the order of
 * events. Tests write their own sheets or scenes before the step that reads them, then start the
 * game and wait for gameplay content. Switches in C and the logs of DebugManager are shared, so
 * switches are set after StartGame, because a start copies the configuration into them.
 */
#include "core/EventManager.h"
#include "core/config/MainConfig.h"
#include "data/profile/PlayerProfile.h"
#include "data/sheets/Sheet.h"
#include "data/sheets/level/CustomerSheet.h"
#include "data/sheets/main/ChapterSheet.h"
#include "data/sheets/main/LevelSheet.h"
#include "data/sheets/main/MainSheet.h"
#include "engine/app/Options.h"
#include "engine/base/Time.h"
#include "level/LevelManager.h"
#include "level/props/SimpleTogglable.h"
#include "level/timeline/TimelineSheet.h"
#include "support/GameTest.h"

using testing::Contains, testing::ElementsAre, testing::HasSubstr, testing::IsEmpty;

namespace {

class LevelLoadTest : public GameTest {
protected:
    // Goes straight to the level instead of through the menus and returns once gameplay is
    // reached, so the caller can look at its objects at once. `onReplayable` does not touch the
    // difficulty, which the caller sets on the profile.
    void Load(const std::string& level, bool onReplayable = false) {
        M::MM()->PlayLevel({.level = level, .currentLevelStageReplayable = onReplayable});
        AwaitContent(ContentType::GamePlay);
    }
};

TEST_F(LevelLoadTest, EveryLevelOfTheGameLoadsWithoutAComplaint) {
    Options::Set("debug");
    StartGame(FREE_TO_PLAY);
    // Otherwise each level of the loop would sit out the shortest time of the loading screen.
    C::LOADING_SCREEN_MIN_TIME = 0;
    for (const std::string& level : M::MM()->levelSheet->rows.Keys()) {
        Load(level);
        EXPECT_TRUE(M::MM()->levelObject) << level;
        EXPECT_TRUE(M::LM()->MainGameplay()) << level;
    }
    EXPECT_THAT(DebugManager::warningLog, IsEmpty());
}

TEST_F(LevelLoadTest, ScriptsNameTheActorsThemesAndScenesOfALevel) {
    // `Odo_2` counts as Odo, and the dots around SPAWN and SCENE do not hide the events. Names
    // that several scripts share, such as Odo or attic, are listed once, at their first place.
    WriteSheet("cafe_story/Intro 2", {{"#event", "#actor"}, {"...SPAWN", "Odo_2 Pia"}, {"SCENE...", "attic"}});
    WriteSheet("cafe_story/Outro 2", {{"#event", "#actor"}, {"SPAWN", "Ghost Odo"}, {"THEME", "Waltz"}});
    WriteSheet("cafe_gameplay/2", {{"#event", "#actor"},
                                   {"ORDER", "pair_1 #regular"},
                                   {"SIMPLE_SERVICE", "Skipper"},
                                   {"ACT", "Bea"},
                                   {"SCENE", "attic"}});
    // `pair_1` in the ORDER row leads to the customers marked `pair`, here Mara and Pia. The row
    // `#Tam` is passed over and the other Tam belongs to no ordered group. Bea, named by ACT, is
    // not counted either, which leaves five actors.
    WriteSheet("cafe_gameplay/Customers",
               {{"#object", "#2"}, {"Mara", "pair"}, {"Pia", "pair"}, {"#Tam", "pair"}, {"Tam", "other"}});
    WriteContent("resources/Themes/Waltz.template.json", R"({"Theme": {}})");
    WriteContent("scenes/attic.json", R"([{"name": "Trunk"}, {"name": "Rafters"}])");
    StartGame();
    C::IF_DEBUG_MODE = true;
    Load("1_2");

    EXPECT_THAT(log.infos, testing::IsSupersetOf({"usedActors (5): Odo Pia Ghost Mara Skipper", "usedThemes (1): Waltz",
                                                  "usedScenes (2): attic 1_cafe"}));
    EXPECT_THAT(TakeErrors(), ElementsAre("Trying to load unexisting resource: Actors/Ghost"));
    EXPECT_EQ(M::MM()->customerSheet->Name(), "GameplayDocument(1_2)/Customers");
    EXPECT_FALSE(Scenes::FindObject("Odo")) << "the copy for the warm-up is gone";

    // A Ref turns false once its object is destroyed, so both can still be asked after the level
    // has been left.
    const Ref<Object> theme = &At("Themes/Waltz"), trunk = &At("attic/Trunk");
    At<SimpleTogglable>("attic").Toggle("0");
    EXPECT_FALSE(trunk->IsActiveInHierarchy());

    DebugManager::Clean();
    Play(ContentType::MainMenu);
    EXPECT_FALSE(theme);
    EXPECT_FALSE(trunk);
    EXPECT_FALSE(M::MM()->levelObject);
}

TEST_F(LevelLoadTest, TheReplayableStageHasItsOwnScriptAndNoStoryScenes) {
    WriteSheet("cafe_gameplay/Encore", {{"#event", "#actor"}, {"SCENE", "2_inn"}});
    StartGame(FREE_TO_PLAY);
    M::MM()->levelSheet->rows["1_1"].replayable = "Encore";
    M::PP()->SetCurrentDifficulty(C::REPLAYABLE_DIFFICULTY);
    Load("1_1", true);
    // The sheet in use does hold the SCENE row, so the absence of 2_inn below means the row was
    // passed over, not that another script was read.
    EXPECT_EQ(M::MM()->gameplaySheet->data.at(0).ev, "SCENE");
    EXPECT_FALSE(Scenes::Named("2_inn"));
    EXPECT_TRUE(Scenes::Named("1_cafe"));
}

TEST_F(LevelLoadTest, TheJournalTellsTheStoryWithItsScenesAfterAReplay) {
    WriteSheet("cafe_story/Outro 1", {{"#event", "#actor"}, {"SCENE", "2_inn"}});
    StartGame(FREE_TO_PLAY);
    M::PP()->SetCurrentDifficulty(C::REPLAYABLE_DIFFICULTY);
    // The same difficulty as in the replay, but the journal asks for the outro, so the scene named
    // by the outro has to load.
    M::MM()->PlayLevel({.level = "1_1", .targetTimelineType = TimelineType::Outro, .cutsceneOnJournal = true});
    AwaitContent(ContentType::GamePlay);
    EXPECT_TRUE(Scenes::Named("2_inn"));
}

TEST_F(LevelLoadTest, ALevelStartsWithoutItsLayoutAndWithoutAMissingScene) {
    WriteSheet("cafe_gameplay/40", {{"#event", "#actor"}, {"SCENE", "cellar"}});
    StartGame();
    auto& levels = M::MM()->levelSheet->rows;
    // The copied row makes 1_40 a known level, while no layout exists under that id.
    levels.Set("1_40", levels.Get("1_1"));
    M::MM()->chapterSheet->rows["cafe"].levels.push_back("1_40");
    M::MM()->chapterSheet->rows["inn"].levels.push_back("1_40");
    PlayLevel("1_40");

    EXPECT_TRUE(Scenes::Named("2_inn")) << "the later chapter counts";
    EXPECT_FALSE(M::MM()->levelObject);
    EXPECT_THAT(DebugManager::warningLog, Contains(HasSubstr("layout of level 1_40")));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("cellar")));
}

TEST_F(LevelLoadTest, TheLoadingScreenStaysForItsShortestTime) {
    StartGame();
    // The two bounds below lie two seconds apart, a gap that only the shortest time can explain,
    // as the level is the same in both runs.
    const auto secondsToLoad = [&](float shortest) {
        C::LOADING_SCREEN_MIN_TIME = shortest;
        const double start = Time::Now();
        Load("1_1");
        return Time::Now() - start;
    };
    EXPECT_GT(secondsToLoad(3), 3.5);
    EXPECT_LT(secondsToLoad(0), 1.5);
}

TEST_F(LevelLoadTest, TheContentIsAnnouncedBeforeTheLevelKnowsOfIt) {
    StartGame();
    std::vector<std::string> known;
    const auto note = [&] { known.push_back(M::LM()->levelId); };
    M::EM()->ContentLoaded.Subscribe(M::EM().Get(), note);
    M::EM()->LevelStarted.Subscribe(M::EM().Get(), note);
    Load("1_3");
    // 0_1 is what the level manager still holds when ContentLoaded fires; a listener that needs
    // the new id has to wait for LevelStarted.
    EXPECT_THAT(known, ElementsAre("0_1", "1_3"));
}

TEST_F(LevelLoadTest, OnlineModePlaysTheWholeGameFromAnEmptyStreamingFolder) {
    WriteContent("scenes/config.json", R"([{"from": "Config/Game", "MainConfig": {"onlineMode": true}}])");
    StartGame();
    // Nothing was written to the streaming folder, so these rows show that online mode falls back
    // to other sheets.
    EXPECT_FALSE(M::MM()->projectLangSheet->rows.empty());
    PlayLevel("1_1");
    Play(ContentType::CutsceneOutro);
    EXPECT_EQ(M::MM()->LevelID(), "0_2");
    EXPECT_THAT(DebugManager::errorLog, IsEmpty());
}

TEST_F(LevelLoadTest, OnlineModePrefersTheSheetsOfTheStreamingFolder) {
    StartGame();
    // Written after the start, so the game first runs on its usual chapters; this sheet puts 1_1
    // into a chapter named `all`.
    WriteContent("streaming/main/Chapters.json", R"({"values": [["#name", "#episode", "#map", "#levels", "#flags",
        "#mainScene", "#storyDocument", "#gameplayDocument"], ["all", "episode_1", "", "1_1", "", "", "", ""]]})");
    ASSERT_FALSE(M::MM()->mainSheet);

    C::IF_ONLINE_MODE = true;
    const RoutineHandle loading = M::MM()->StartRoutine(M::MM()->LoadMainSheets());
    // The routine has only begun, and until it ends the old chapters keep answering.
    EXPECT_EQ(M::MM()->GetChapterName("1_1"), "cafe");
    ASSERT_TRUE(StepUntil([&] { return !loading.IsRunning(); }));
    EXPECT_EQ(M::MM()->GetChapterName("1_1"), "all");
    EXPECT_TRUE(M::MM()->mainSheet);
    EXPECT_THAT(M::MM()->GetMultiplayerLevelsSheetData().Keys(), ElementsAre("1_13", "1_14"));
    EXPECT_FALSE(M::MM()->GetSingleplayerLevelsSheetData().Contains("1_13"));
}

}  // namespace
