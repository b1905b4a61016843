/*
 * Follows a level through its parts, from intro over gameplay to outro, and on to the summary, a
 * retry or the map. The fixture gives the level a short intro and outro and writes down the
 * manager's events in order, so that a test can compare whole sequences and not just the final
 * state. Other tests leave, skip, pause or restart at awkward moments and check what the profile
 * has kept. The rest cover what a level takes from its sheets, such as star marks, themes, tables
 * and orders. Changes to a sheet row come after Boot and before the level is loaded, which is when
 * they take effect.
 */
#include "level/LevelManager.h"

#include <set>

#include "data/profile/LevelData.h"
#include "data/sheets/main/LevelSheet.h"
#include "engine/widgets/TextureImage.h"
#include "input/InputManager.h"
#include "level/themes/ThemeConfig.h"
#include "level/themes/ThemeManager.h"
#include "level/timeline/Timeline.h"
#include "map/results/SummaryPopup.h"
#include "meta/economy/PaymentPopup.h"
#include "support/PlaceTest.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"
#include "world/items/Item.h"
#include "world/operatives/Operative.h"
#include "world/places/OrderTarget.h"

namespace {

using testing::ElementsAre;

class LevelManagerTest : public PlaceTest {
protected:
    static constexpr auto SHORT_DAY = "INIT_PC... | Mara\nENDLEVEL | | | | 1";
    static constexpr auto SHORT_SCENE = "ENDLEVEL | | | | 0.5";

    LevelManagerTest() { intro = outro = SHORT_SCENE; }

    // Must come after Boot, and before the level whose events matter. Results and timeline parts
    // go into one list, so their order relative to each other can be checked too.
    void BootAndListen() {
        Boot();
        EventManager& hub = *M::EM();
        const auto note = [this](auto& event, const char* text) {
            // The text is captured by value because the handler outlives this call of note.
            event.Subscribe(&listener, [=, this] { _told.push_back(text); });
        };
        note(hub.LevelComplete, "recorded");
        note(hub.LevelFailed, "failed");
        note(hub.LevelFinished, "finished");
        hub.TimelineStarted.Subscribe(&listener,
                                      [this](TimelineType part, Timeline*) { _told.emplace_back(EnumName(part)); });
    }
    // Hands out the list and empties it, so each check sees only what happened since the last one.
    std::vector<std::string> Told() { return std::exchange(_told, {}); }

    // The points are added right after the start, while the one second of the day is still
    // running.
    void PlayDayFor(int score) {
        Start(SHORT_DAY);
        Gameplay().AddScore(score, nullptr, false);
    }
    static void WatchInJournal(TimelineType part) {
        // Starting and finishing at the same part makes the journal play that part alone.
        M::MM()->PlayLevel(
            {.level = LEVEL, .targetTimelineType = part, .timelineTypeToFinishAfter = part, .cutsceneOnJournal = true});
    }
    void AwaitEndOfDay() {
        Await("the end of the day", [] { return !Gameplay().IsActive(); });
    }

private:
    std::vector<std::string> _told;
};

TEST_F(LevelManagerTest, AWonLevelIsRecordedBeforeItsOutroAndLeadsThroughTheSummaryToTheMap) {
    BootAndListen();
    PlayDayFor(210);
    EXPECT_TRUE(AwaitResult());
    M::UI()->summaryPopup->Continue();
    M::UI()->summaryPopup->Continue();
    AwaitContent(ContentType::MapMenu);

    // The result is recorded before the outro starts, so leaving during the outro cannot lose it.
    EXPECT_THAT(Told(), ElementsAre("Intro", "Gameplay", "recorded", "Outro", "finished"));
    // 210 points pass the marks at 100 and 200 but not the one at 300, so the third entry stays at
    // -1.
    EXPECT_THAT(M::PP()->GetLevelData(LEVEL)->stars, ElementsAre(0, 0, -1));
    EXPECT_EQ(M::PP()->GetNextLevel(), "9_2");
}

TEST_F(LevelManagerTest, ALostLevelHasNoOutroAndCanBeTriedAgainOrGivenUp) {
    BootAndListen();
    // One point short of the first star.
    PlayDayFor(99);
    EXPECT_FALSE(AwaitResult());
    EXPECT_THAT(Told(), ElementsAre("Intro", "Gameplay", "recorded", "failed"));

    M::UI()->confirmationPopup->OnConfirm();
    AwaitPart(TimelineType::Gameplay);
    EXPECT_EQ(Gameplay().score, 0);
    EXPECT_FALSE(AwaitResult());
    M::UI()->confirmationPopup->OnDecline();
    AwaitContent(ContentType::MapMenu);
    // Told was emptied before the retry, so this second Intro shows that a retry starts from the
    // beginning. The finish is announced only once the player declines.
    EXPECT_THAT(Told(), ElementsAre("Intro", "Gameplay", "recorded", "failed", "finished"));
    EXPECT_FALSE(M::PP()->IsLevelCompleted(LEVEL));
}

TEST_F(LevelManagerTest, TheWaitAfterTheGameplayNeitherPaysTwiceNorOutlastsTheLevel) {
    BootAndListen();
    PlayDayFor(150);
    AwaitEndOfDay();
    // Skipping during the wait between the end of the day and the outro must not run the payment
    // again: 150 points stay 150 coins.
    M::LM()->SkipCurrentTimeline(true, true);
    EXPECT_EQ(M::PP()->GetVirtualCurrency(), 150);
    EXPECT_FALSE(M::IN()->controlAllowed);
    M::LM()->PauseGame(true);
    EXPECT_FALSE(M::IN()->controlAllowed) << "also after a pause, nobody takes a job into the outro";

    M::LM()->BackToMainMenu();
    AwaitContent(ContentType::MapMenu);
    // Time enough for the wait to run out. If it outlived the level, an Outro or a finish would
    // turn up in the list.
    StepSeconds(4);
    EXPECT_THAT(Told(), ElementsAre("Intro", "Gameplay", "recorded"));
    EXPECT_FALSE(M::LM()->currentTimeline);
    EXPECT_EQ(M::PP()->GetLevelData(LEVEL)->outroWatched, 1) << "the journal has the outro that was missed";
}

TEST_F(LevelManagerTest, WhoLeavesAfterAWinIsPromisedASceneOnlyWhereOneFollows) {
    Boot();
    // The same win is left twice, once with an outro to come and once without, and only the
    // message differs.
    for (const auto& [scene, message] : {std::pair{SHORT_SCENE, "escape_won_message"}, {"", "ui_progress_saved"}}) {
        outro = scene;
        PlayDayFor(150);
        AwaitEndOfDay();
        ASSERT_TRUE(M::LM()->CanBeLeftForNothing());
        EXPECT_STREQ(M::LM()->MessageOnLeavingForNothing(), message);
    }
}

TEST_F(LevelManagerTest, TheOutroOfASolvedMysteryCanBeLeftForNothing) {
    Boot();
    // The type is changed before loading. The same level then refuses to be left for nothing in
    // its intro and allows it in its outro.
    M::MM()->levelSheet->rows[LEVEL].type = C::MYSTERY_LOCATION_TAG;
    Load("");
    EXPECT_FALSE(M::LM()->CanBeLeftForNothing());
    AwaitPart(TimelineType::Outro);
    EXPECT_TRUE(M::LM()->CanBeLeftForNothing());
}

TEST_F(LevelManagerTest, AScriptThatIsPassedOverLeavesThePlaceAsItsFirstStepWould) {
    things = R"({"name": "Lamp", "SimpleTogglable": {}}, {"name": "Radio", "SimpleTogglable": {}})";
    intro = "TOGGLE | Lamp | 0\nBREAK\nTOGGLE | Radio | 0";
    Start(SHORT_DAY);
    // Start has already played the intro and switched both things off, so they are reset before
    // the skip is tried.
    M::LM()->ResetTogglables();
    const Object &lamp = At("Lamp"), &radio = At("Radio");
    // Skipping applies only the rows up to the first BREAK: the lamp goes off, while the radio,
    // named after it, stays on.
    M::LM()->SkipTimeline(*M::MM()->introSheet);
    EXPECT_FALSE(lamp.IsActiveSelf());
    EXPECT_TRUE(radio.IsActiveSelf());
}

TEST_F(LevelManagerTest, TheJournalShowsOnePartAndRecordsNothing) {
    Load(SHORT_DAY);
    // Listening begins after the ordinary load, so none of its events get into the lists below.
    BootAndListen();
    for (const TimelineType part : {TimelineType::Intro, TimelineType::Outro}) {
        WatchInJournal(part);
        AwaitContent(ContentType::MapMenu);
        EXPECT_THAT(Told(), ElementsAre(EnumName(part), "finished"));
    }
    EXPECT_EQ(M::PP()->GetVirtualCurrency(), 0);
    EXPECT_FALSE(M::PP()->IsLevelCompleted(LEVEL));
}

TEST_F(LevelManagerTest, OnTheWayToAnOutroOfTheJournalTheCastComesInAndNothingIsEarnedOrAnnounced) {
    edition = FREE_TO_PLAY;
    layout = R"({"name": "SkipperA", "from": "Locations/Critter"}, {"SideObjectiveHOPA": {}})";
    // The outro needs Mara, who is brought in by the INIT_PC row of the gameplay. Jumping to the
    // outro must therefore still set up the cast without playing the day.
    outro = "ACT | Mara | | | | 5";
    for (const int played : {0, 2, 3}) {
        // The assignment inside the trace sets the difficulty and also names it in a failure
        // message.
        SCOPED_TRACE(difficulty = played);
        Load(SHORT_DAY);
        // A fresh subscriber for each round, declared after Load so that the ordinary load is not
        // counted.
        Tracked watcher;
        int announcements = 0;
        const auto count = [&](auto&... events) { (events.Subscribe(&watcher, [&] { ++announcements; }), ...); };
        count(M::EM()->ScoreAdded, M::EM()->SideObjectiveComplete, M::EM()->CritterFound, M::EM()->NewItemShown);
        WatchInJournal(TimelineType::Outro);
        AwaitPart(TimelineType::Outro);
        StepSeconds(2);
        EXPECT_EQ(announcements, 0);
        EXPECT_TRUE(M::LM()->GetMainOperative());
        Play(ContentType::MapMenu);
    }
}

TEST_F(LevelManagerTest, ASceneThatIsLeftHalfwayNeitherGoesOnNorMakesTheNextLevelJump) {
    Load(SHORT_DAY);
    M::LM()->BackToMainMenu();
    // Skipping while the level is already being left must neither start the gameplay nor mark the
    // intro as watched.
    M::LM()->SkipCurrentTimeline(true, false);
    EXPECT_FALSE(M::LM()->gameplayStarted);
    EXPECT_EQ(M::PP()->GetLevelData(LEVEL)->introWatched, 0);
    AwaitContent(ContentType::MapMenu);

    // The journal's jump to the outro must be used up by its own visit: the level loaded next
    // starts at its intro again.
    WatchInJournal(TimelineType::Outro);
    AwaitPart(TimelineType::Outro);
    Play(ContentType::MapMenu);
    Load(SHORT_DAY);
    EXPECT_EQ(M::LM()->currentTimeline->type, TimelineType::Intro);
}

TEST_F(LevelManagerTest, AStarThatIsNoNumberIsToldAndLeavesTheOthers) {
    Boot();
    // Only the second mark is spoiled. The first and third must still be read as 100 and 300, and
    // the warning names the star and the level.
    M::MM()->levelSheet->rows[LEVEL].star2Easy = "lots";
    C::IF_DEBUG_MODE = true;
    Open();
    EXPECT_EQ(Gameplay().star1Treshold, 100);
    EXPECT_EQ(Gameplay().star3Treshold, 300);
    EXPECT_THAT(log.warnings, testing::Contains(testing::HasSubstr("Star 2 of level 9_1 is no number")));
}

TEST_F(LevelManagerTest, NoResultWaitsBehindTheCurtain) {
    // Gives the curtain a moment to go away. It is asked only after the expected result has come,
    // because && stops at a wrong one.
    const auto isSeen = [&] { return StepUntil([] { return !M::UI()->curtain->object->IsActiveSelf(); }, 1); };
    intro.clear();
    // This outro ends with the picture faded out, so a result shown straight after it could stay
    // hidden.
    outro = "FADEOUT | | | | | 0.2";
    for (const char* played : {PREMIUM, FREE_TO_PLAY}) {
        SCOPED_TRACE(edition = played);
        difficulty = 1;
        PlayDayFor(300);
        EXPECT_TRUE(AwaitResult() && isSeen());
        // Without an intro the level goes straight to its gameplay, and without points it is lost,
        // so the result comes with no outro before it.
        Load("INIT_PC | Mara");
        EXPECT_TRUE(!AwaitResult() && isSeen());
        QuitGame();
    }
}

TEST_F(LevelManagerTest, ARestartAtAMissingIntroPlaysTheGameplay) {
    intro.clear();
    Open();
    // With no intro to return to, the restart has to fall through to the gameplay and not wait for
    // a part that never comes.
    M::LM()->Restart(true);
    AwaitContent(ContentType::GamePlay);
    AwaitPart(TimelineType::Gameplay);
    EXPECT_EQ(Gameplay().score, 0);
}

TEST_F(LevelManagerTest, FreeToPlayChargesLivesAndTellsTheStoryOnlyWithTheObjective) {
    edition = FREE_TO_PLAY;
    BootAndListen();
    const int lives = M::PP()->GetLifes();
    Start(SHORT_DAY);
    M::LM()->Restart(true);
    AwaitContent(ContentType::GamePlay);
    AwaitPart(TimelineType::Gameplay);
    Gameplay().AddScore(300, nullptr, false);
    EXPECT_TRUE(AwaitResult());
    // The restart goes straight back to the gameplay, and no outro follows the win. It does once
    // the difficulty is 1, as the second list shows.
    EXPECT_THAT(Told(), ElementsAre("Intro", "Gameplay", "Gameplay", "recorded"));
    // Start, restart and win together cost one life.
    EXPECT_EQ(M::PP()->GetLifes(), lives - 1);

    difficulty = 1;
    PlayDayFor(300);
    EXPECT_TRUE(AwaitResult());
    EXPECT_THAT(Told(), ElementsAre("Intro", "Gameplay", "recorded", "Outro"));

    Load(SHORT_DAY);
    // Runs the components' quit handlers without ending the program, so the same level can go on
    // and be quit again in its gameplay, where it costs a life.
    ComponentCalls::Quit();
    EXPECT_EQ(M::PP()->GetLifes(), lives - 1) << "quitting in the intro is free";
    AwaitPart(TimelineType::Gameplay);
    ComponentCalls::Quit();
    EXPECT_EQ(M::PP()->GetLifes(), lives - 2);
}

TEST_F(LevelManagerTest, AFailedFreeToPlayLevelIsBoughtOnAndWon) {
    edition = FREE_TO_PLAY;
    BootAndListen();
    M::PP()->AddPremiumCurrency(1000, "test", "test");
    // The first ENDLEVEL brings the failure. The second gives the bought time an end of its own.
    Start("INIT_PC... | Mara\nENDLEVEL | | | | 1\nENDLEVEL | | | | 1");
    EXPECT_FALSE(AwaitResult());
    // No result is recorded while the player can still buy more time. It is recorded once, after
    // the win.
    EXPECT_THAT(Told(), ElementsAre("Intro", "Gameplay"));

    M::LM()->currentTimeline->KeepPlayingAfterFail();
    M::UI()->paymentPopup->Close();
    Gameplay().AddScore(300, nullptr, false);
    EXPECT_TRUE(AwaitResult());
    EXPECT_THAT(Told(), ElementsAre("recorded"));
}

TEST_F(LevelManagerTest, AFreeToPlayLevelOfAnyOtherTypeHasTheOrdinarySummary) {
    edition = FREE_TO_PLAY;
    Boot();
    M::MM()->levelSheet->rows[LEVEL].type = C::MULTIPLAYER_LEVEL_TAG;
    PlayDayFor(300);
    ASSERT_TRUE(AwaitResult());
    M::UI()->summaryPopup->Continue();
    AwaitContent(ContentType::MapMenu);
    EXPECT_EQ(M::PP()->GetLevelData(LEVEL)->bestScore, 300);
}

TEST_F(LevelManagerTest, ALevelsThemeWinsOverItsPlacesAndARowsOverBoth) {
    intro.clear();
    Boot();
    ThemeConfig& themes = *M::TM()->themeConfig;
    // Reopens the level each time, since a theme added to the config counts from the next opening,
    // and takes a few steps before asking which one is current.
    const auto themeAfter = [&](std::string_view rows) {
        Open(rows);
        Step(3);
        return M::TM()->CurrentTheme()->object->name;
    };
    EXPECT_EQ(themeAfter(""), themes.defaultTheme->object->name);
    // The theme of place 9 stays registered when that of level 9_1 is added, so the second round
    // shows the level's winning over the place's.
    for (const char* key : {"9", "9_1"}) {
        themes.gameplayThemes[key] = Object::Create(key, themes.object)->Add<Theme>();
        EXPECT_EQ(themeAfter(""), key);
    }
    EXPECT_EQ(themeAfter("THEME... | Quay"), "Quay");
}

TEST_F(LevelManagerTest, TheQuayTheMapAndTheParlourEachHaveATuneOfTheirOwn) {
    Boot();
    // A set keeps a tune shared by two places only once, so sharing would bring the count below
    // three.
    std::set<Asset<SoundClip>> tunes;
    for (const ContentType place : {ContentType::MainMenu, ContentType::MapMenu, ContentType::Collectibles})
        for (const Asset<SoundClip>& tune : M::TM()->themeConfig->GetTheme(place)->musicList) tunes.insert(tune);
    EXPECT_EQ(tunes.size(), 3);
    EXPECT_EQ(M::TM()->themeConfig->GetTheme(ContentType::StoryAchievements),
              M::TM()->themeConfig->GetTheme(ContentType::Collectibles));
}

TEST_F(LevelManagerTest, TheWorksheetsSwitchPlacesAndItemsOffAlsoAfterARewind) {
    // In the column of level 1 an empty cell switches the thing off and L locks the table. In
    // Orders the cell is the name the item is ordered by: "drink" gives Tea, while Bun, left
    // empty, cannot be ordered.
    WriteTable("yard/OrderTargets", "#object | #1\nTable1 |\nTable2 | L");
    WriteTable("yard/Orders", "#object | #points | #arg | #1\nTea | 12 | | drink\nBun | 15 | |");
    Open();
    // The second round repeats the checks after a rewind: nothing switched off may come back, no
    // second operative may appear, and the 50 points are gone.
    for (const bool rewound : {false, true}) {
        SCOPED_TRACE(rewound);
        EXPECT_FALSE(Part<OrderTarget>("Table1").object->IsActiveInHierarchy());
        EXPECT_TRUE(Part<OrderTarget>("Table2").locked);
        EXPECT_EQ(M::LM()->GetOrderItem("drink"), &Part<Item>("Tea"));
        EXPECT_EQ(M::LM()->GetOrderItem("Bun"), nullptr);
        EXPECT_FALSE(Part<Item>("Bun").object->IsActiveInHierarchy());
        EXPECT_THAT(M::LM()->newItems, ElementsAre("Tea"));
        EXPECT_EQ(Scenes::FindAll<Operative>().size(), 1);
        EXPECT_EQ(Gameplay().score, 0);

        Gameplay().AddScore(50, nullptr, false);
        M::LM()->SoftRestart(TimelineType::Gameplay);
        AwaitPart(TimelineType::Gameplay);
        Step();
    }
}

}  // namespace
