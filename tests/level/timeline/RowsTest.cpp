/*
 * Plays small level scripts and checks what the rows do to actors, popups, sound, camera and
 * minigames, and when the script may go on. Rows are written as tables and begun with Open(),
 * Start(), Hold() or Load(); a test then steps time or awaits a row by its index. A row's keyword
 * followed by three dots lets the script go on without waiting for it. Several tests also skip
 * rows, because a skipped row must leave the same lasting state as one that was played.
 */
#include "core/config/ConfigManager.h"
#include "engine/files/Files.h"
#include "engine/graphics/Camera.h"
#include "engine/input/ScriptedDevice.h"
#include "engine/resources/Content.h"
#include "engine/sound/SoundSource.h"
#include "engine/video/VideoPlayer.h"
#include "engine/widgets/FadeGroup.h"
#include "engine/widgets/Image.h"
#include "level/Critter.h"
#include "level/themes/Theme.h"
#include "level/themes/ThemeManager.h"
#include "level/timeline/RowKind.h"
#include "level/timeline/ScriptTest.h"
#include "meta/achievements/StoryAchievementsConfig.h"
#include "meta/economy/TimelineRewardPopup.h"
#include "minigames/MinigameElementButton.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/bubbles/Bubble.h"
#include "presentation/bubbles/BubbleCanvas.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "presentation/camera/CameraManager.h"
#include "presentation/hud/IngameMenu.h"
#include "presentation/hud/ObjectivesUI.h"
#include "presentation/popups/StoryTextPopup.h"
#include "support/TestFilm.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/widgets/Button.h"
#include "ui/widgets/Text.h"
#include "world/actors/Actor.h"
#include "world/actors/ActorStateManager.h"
#include "world/actors/ClickableActor.h"
#include "world/customers/Customer.h"
#include "world/operatives/Operative.h"
#include "world/paths/Node.h"
#include "world/paths/PathWalker.h"
#include "world/stations/Stocker.h"

using testing::HasSubstr;

class RowsTest : public ScriptTest {
protected:
    static Vec2 Where(std::string_view name) { return At(name).Position().XY(); }
    // Walks end in float steps, so a point counts as reached within a hundredth of a unit.
    static bool IsAt(std::string_view name, Vec2 point) { return (Where(name) - point).Length() < .01f; }
    // Searches the joined log, so the words may stand in any of the warnings, whatever else was
    // logged.
    static bool HasWarned(std::string_view words) { return Contains(Join(DebugManager::warningLog, "\n"), words); }
};

TEST_F(RowsTest, SpawnGivesEachActorItsPlaceOrTheOneBefore) {
    things = R"({"name": "Tam", "from": "Actors/Tam", "position": [5, 3]})";
    Open("SPAWN | Odo Odo_2 Pia Tam | wave | M20 N21+(40:-20)");
    Step(2);
    EXPECT_TRUE(IsAt("Odo", {-.6f, 0}));
    // The second place has an offset, and Pia, who has no third one, shares it with Odo_2. The
    // animation is not passed on in this way: only Odo waves.
    EXPECT_TRUE(IsAt("Odo_2", {1, -1}) && IsAt("Pia", {1, -1}));
    // The depth follows the height, so z equals the y of -1.
    EXPECT_NEAR(At("Pia").Position().z, -1, .001);
    // Tam was in the scene before the row, which leaves him where he stands.
    EXPECT_TRUE(IsAt("Tam", {5, 3}));
    EXPECT_EQ(At<Actor>("Odo").GetCurrentAnimationName(), "wave");
    EXPECT_EQ(At<Actor>("Pia").GetCurrentAnimationName(), "ambient");
}

TEST_F(RowsTest, ActWalksThroughItsPlacesAndCarriesWhatIsAttached) {
    things = R"({"name": "Cart", "position": [0, 1]}, {"name": "Kite", "position": [0, 2]})";
    Open(R"(
        SPAWN  | Odo |           | N20
        ATTACH | Odo | Cart Moon Kite
        ACT    | Odo |           | N20 O20
        DETACH | Odo | Cart
        ACT_R  | Odo |           | O21
        TEXT)");
    AwaitRow(5);
    Step(2);
    EXPECT_EQ(At<Actor>("Odo").GetCurrentAnimationName(), "run");
    AwaitRow(6);
    EXPECT_TRUE(IsAt("Odo", {1.8f, -1.2f}));
    // The first walk goes 1.2 to the right and takes both things along. Cart is then let go at
    // (1.2, 1), while Kite also follows the second walk 1.2 down, from 2 to .8.
    EXPECT_TRUE(IsAt("Cart", {1.2f, 1}));
    EXPECT_TRUE(IsAt("Kite", {1.2f, .8f}));
    // The missing Moon costs a warning, but Kite, named after it, is still attached.
    EXPECT_TRUE(HasWarned("Could not find Game Object: Moon"));
    EXPECT_TRUE(HasWarned("LINE 7: ACT_R is obsolete"));
}

TEST_F(RowsTest, AWalkThatIsCutShortOrHasNoWayStillEndsItsRow) {
    things =
        R"({"name": "Island", "PathTarget": {}}, {"name": "Sea", "NodeGraph": {}, "children": [{"name": "Rock", "position": [9, 9], "Node": {}}]})";
    Hold(R"(
        SPAWN   | Odo Pia | | Spawn_Odo N20
        ACT...  | Odo | | Table2
        ACT     | Odo | | Spawn_Odo | 0.2
        ACT...  | Pia | | Z20
        DESPAWN | Pia | | | 0.2
        ACT     | Odo | | Island
        TEXT)");
    // Rock lies in a graph of its own that no walk can reach. The node has to be set before the
    // last ACT begins, which then puts Odo at (9, 9) and reports the failed walk.
    At<PathTarget>("Island").node = &At<Node>("Rock");
    AwaitRow(7);
    // The first ACT does not hold the script, so the one 0.2 later finds Odo still on his way to
    // Table2 and cuts that walk short.
    EXPECT_TRUE(HasWarned("Concurent ACT event on the same actor \"Odo\""));
    EXPECT_TRUE(IsAt("Odo", {9, 9}));
    EXPECT_THAT(TakeErrors(), testing::Each(HasSubstr("WalkTo failure")));
}

TEST_F(RowsTest, ALineComesAfterItsEmotesAndWaitsForTheReader) {
    Start(R"(
        #event   | #actor | #arg      | #text | #textModifier | #duration | #delay
        SPAWN    | Odo
        DIALOGUE | Odo    | shrug     | ui_ok
        DIALOGUE | Odo    | shrug row | ui_ok | (now,acb)     | 5
        TEXT
        ENDLEVEL |        |           |       |               |           | 60)");
    AwaitRow(1);
    StepSeconds(.3);
    // The shrug comes first, so .3 seconds into the row there is no bubble yet.
    EXPECT_FALSE(M::LM()->storyBubble);
    StepSeconds(10);
    // Ten seconds change nothing: without a duration the line stays until the reader closes it.
    EXPECT_EQ(Script().currentEventIndex, 1);
    EXPECT_EQ(At<Actor>("Odo").GetCurrentAnimationName(), "ambient");

    CloseLine();
    Step(3);
    // With "now" the bubble does not wait for the emotes and is up within three steps.
    EXPECT_TRUE(M::LM()->storyBubble);
    StepSeconds(5.2);
    // With acb the line closes by itself after its 5 seconds and shows no prompt. The empty TEXT
    // is over too, but the index moves on only when ENDLEVEL begins, after its 60.
    EXPECT_EQ(Script().currentEventIndex, 3);
    EXPECT_FALSE(M::UI()->clickToContinuePopup->IsListed());
    EXPECT_EQ(At<Actor>("Odo").GetCurrentAnimationName(), "row");
}

TEST_F(RowsTest, APictureIsSaidInPlaceOfTheText) {
    Start(R"(
        #event   | #actor  | #text | #textModifier    | #delay
        SPAWN    | Skipper
        DIALOGUE | Skipper | ui_ok | (now,vsl=waffle)
        DIALOGUE | Skipper | ui_ok | (now,vsl=whale)
        ENDLEVEL |         |       |                  | 60)");
    const auto pictures = [] { return At<BubbleSpeaker>("Skipper").bubble->GetSprites(); };
    AwaitRow(1);
    Step(2);
    EXPECT_THAT(pictures(), testing::ElementsAre(Resources::Load<Sprite>("Art/Items/waffle")));
    CloseLine();
    AwaitRow(2);
    Step(2);
    // A name without a picture leaves the bubble open but empty and is reported, so the line still
    // has to be closed by the reader.
    EXPECT_TRUE(M::LM()->storyBubble && pictures().empty());
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(HasSubstr("no speech picture of this name \"whale\"")));
}

TEST_F(RowsTest, TheBackKeyGoesPastALinesPrompt) {
    intro = "SPAWN | Odo | | N20\nDIALOGUE | Odo | | | | | ui_ok";
    Load("ENDLEVEL");
    Await("the line", [] { return M::LM()->storyBubble; });
    // The first press of the back key brings up the question and the second takes it away. The
    // line's own prompt stays listed both times; the .6 seconds let the popup come or go.
    for (const bool asks : {true, false}) {
        M::MM()->EscapeContent();
        StepSeconds(.6);
        EXPECT_EQ(M::UI()->confirmationPopup->IsListed(), asks);
        EXPECT_TRUE(M::UI()->clickToContinuePopup->IsListed());
    }
}

TEST_F(RowsTest, SetUpRowsFillTheRolesTheTrayAndTheStock) {
    things = R"({"name": "Larder", "from": "Stations/Stocker", "Stocker": {"initialCount": 3, "maxCount": 9}})";
    Open(R"(
        SPAWN     | Odo | | Spawn_Pia
        INIT_PC   | Odo(igi)
        INIT_PC   | Pia
        INIT_PC   | Fisher
        INIT_PC   | Mara_2
        INVENTORY | Mara   | 5
        STOCKER   | Larder | +2 | | 1
        STOCKER   | Larder | -4 | | 1
        STOCKER   | Larder | 7  | | 1)");
    AwaitRow(2);
    EXPECT_TRUE(IsAt("Odo", At<PathTarget>("Spawn_Pia").node->Position().XY()));
    // From 3 in stock, +2 gives 5 and -4 gives 1, while 7 without a sign sets the count to 7. The
    // delay of 1 on these rows leaves time to read each count before the next one.
    for (const auto& [row, count] : {std::pair{7, 5}, {8, 1}, {9, 7}}) {
        AwaitRow(row);
        EXPECT_EQ(At<Stocker>("Larder").Count(), count);
    }
    EXPECT_EQ(At<Operative>("Odo").role, OperativeRole::Helper1);
    EXPECT_TRUE(At<Operative>("Odo").ignoreIdleAnimation);
    // Mara holds the main role and Odo, Pia and Fisher the three helper roles in the order of
    // their rows. Nothing is left for Mara_2, which gives the one error.
    EXPECT_EQ(At<Operative>("Fisher").role, OperativeRole::Helper3);
    EXPECT_EQ(Mara().inventorySize, 5);
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(HasSubstr("all 4")));
}

TEST_F(RowsTest, WorldRowsDressActorsAndSetUpWhatIsClicked) {
    layout = R"({"name": "Nest", "Critter": {}}, {"name": "Attic", "Critter": {}})";
    WriteTable("yard/Critter", "#object | #1\nNest | x\nAttic | x");
    Open(R"(
        STATE            | guest | lantern
        ORDER            | Painter | Tea | Table1
        SPAWN            | Quill | | Spawn_Odo
        TOGGLE           | Quill | tray bottle tray
        CLICKABLE_ACTOR  | Quill | | Spawn_Odo
        TRY_REACH_TARGET | Quill | run | Spawn_Pia
        CRITTER          | Attic | instantShow dontHide)");
    bool reached = false;
    // Subscribed right after opening, before Quill can have arrived, as the event is raised only
    // on arrival.
    M::EM()->ClickableActorReachedTarget.Subscribe(&listener, [&] { reached = true; });
    // STATE ran before Painter was there, so the lantern has to be given when the guest is made.
    EXPECT_THAT(AwaitOrderAt("Table1").actor->animationAttachments, testing::ElementsAre("lantern"));
    // The second tray takes back the first, and only the bottle is left.
    EXPECT_THAT(At<Actor>("Quill").animationAttachments, testing::ElementsAre("bottle"));
    Await("Quill's goal", [&] { return reached; });
    EXPECT_TRUE(At<Critter>("Attic").visible);
    // The row names Attic alone, so Nest, which has the same entry in the table, stays hidden.
    EXPECT_FALSE(At<Critter>("Nest").visible);
}

TEST_F(RowsTest, PresentationRowsShowAndTakeAway) {
    layout = R"({"ClipSet": {"clips": ["Sounds/bell", "Sounds/quay_ambience"]}})";
    Open(R"(
        TEXT         | | | | | | ui_ok
        OBJECTIVE    | | (pgf=3) | | | | ui_yes
        CREDITS_LINE | | | | | | ui_no
        SOUND        | | bell
        SOUND        | | quay_ambience(amb)
        THEME        | Quay
        CAMERA       | | | 2 -1.5 | | 2
        TEXT
        SOUND        | | (stp)
        CAMERA       | | | 0 0 0.5 | | 60)");
    AwaitRow(7);
    const UIManager& ui = *M::UI();
    EXPECT_TRUE(ui.storyTextPopup->IsListed());
    EXPECT_EQ(ui.gamePlayMenu->ingameBriefing->body->GetText(), "Yes");
    EXPECT_EQ(Scenes::FindTagged("CreditsParent")->FindBelow<Text>()->GetText(), "No");
    EXPECT_EQ(M::AM()->sound->OneShots().back()->Name(), "bell");
    EXPECT_EQ(M::TM()->CurrentTheme()->object->name, "Quay");
    StepSeconds(1.5);
    // The camera needs 2 seconds and 1.5 have passed, so the TEXT at index 8 must not have begun.
    EXPECT_EQ(Script().currentEventIndex, 7) << "the script waits for the camera";
    EXPECT_TRUE(M::AM()->ambient->IsPlaying());

    AwaitRow(10);
    // Cuts off the move of 60 seconds, which has to end at its goal, scale 0.5, and not where it
    // was stopped.
    Script().Skip();
    EXPECT_FALSE(M::CM()->IsMoving());
    EXPECT_EQ(M::CM()->sceneScale, .5f);
    EXPECT_FALSE(ui.storyTextPopup->IsListed());
    // Awaited rather than read at once, because the ambient sound may take a while to end.
    Await("silence", [] { return !M::AM()->ambient->IsPlaying(); });
}

TEST_F(RowsTest, EachAwardShowsItsOwnPictureAndWaitsToBeTaken) {
    // The pictures must be there before the rows run, since an award without one is reported and
    // not shown.
    for (const auto name : {"key", "map"})
        WriteContent(Concat("resources/TimelineRewards/", name, ".svg"), "<svg viewBox='0 0 9 9'/>");
    Open("AWARD | | key | | | | ui_yes\nAWARD | | map map lost | | | | ui_no\nTEXT");
    TimelineRewardPopup& popup = *M::UI()->timelineRewardPopup;
    for (const auto name : {"Yes", "No"}) {
        Await("an award", [&] { return popup.IsListed(); });
        // The second row names three pictures but shows one: the repeated map and the unknown lost
        // are only reported.
        ASSERT_EQ(popup.rewardsParent->Children().size(), 1u);
        EXPECT_EQ(popup.rewardsParent->FindBelow<Text>()->GetText(), name);
        // Closing the popup is what lets the script go on to the next award.
        popup.Close();
    }
    AwaitRow(3);
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(HasSubstr("twice \"map\""), HasSubstr("no such picture \"lost\"")));
}

TEST_F(RowsTest, AnAchievementCountsAlsoWhenItsRowIsSkipped) {
    things = R"({"name": "Trophys", "StoryAchievementsConfig": {}},
                {"name": "Trophy", "StoryAchievement": {"title": "first_lamp", "stages": [{}]}})";
    Hold("ACHIEVEMENT | | first_lamp(pop)\nACHIEVEMENT | | other");
    // Connected by hand while the script is held, so that the skipped rows find the achievement by
    // its title.
    M::CFG()->storyAchievementsConfig = &At<StoryAchievementsConfig>("Trophys");
    M::CFG()->storyAchievementsConfig->storyAchievements = {&At<StoryAchievement>("Trophy")};
    At<StoryAchievement>("Trophy").LoadState(0, false);
    for (int i = 0; i < 3; ++i) Script().Skip();
    // The second row names another title and adds nothing, so three skips leave the count at
    // exactly one.
    EXPECT_EQ(At<StoryAchievement>("Trophy").count, 1);
}

TEST_F(RowsTest, AFilmSilencesTheMusicOnlyWhileItRuns) {
    WriteContent("resources/Movies/storm.mkv", "");
    WriteTestFilm(folder.path / "content/resources/Movies/storm.mkv");
    Hold("VIDEO | | storm\nVIDEO | | storm\nVIDEO | | storm | | 600");
    // Read before the first film begins, as the level that must return after the last one.
    const float volume = M::AM()->MusicVolume();
    const Camera& camera = *M::CM()->gameplayCamera;
    AwaitRow(1);
    EXPECT_EQ(M::AM()->MusicVolume(), 0);
    EXPECT_FALSE(camera.layers.Has(Layer::Default));

    // Raising the event stands in for the film's end, so the test need not play it through.
    camera.object->Get<VideoPlayer>()->onEnded.Raise();
    AwaitRow(2);
    for (int i = 0; i < 2; ++i) Script().Skip();  // one that runs, and one that has not begun
    // The third film never began, and skipping it must not leave the music silent, the layer
    // hidden or a player on the camera.
    EXPECT_EQ(M::AM()->MusicVolume(), volume);
    EXPECT_TRUE(camera.layers.Has(Layer::Default));
    EXPECT_FALSE(camera.object->Get<VideoPlayer>());
}

TEST_F(RowsTest, AMinigameHoldsTheScriptButNotInTheJournal) {
    layout = R"({"name": "Riddle", "Minigame": {"minigameWithoutPopup": true}})";
    Open("QTE | | Nothing\nPOPUP | Mara | Riddle\nMINIGAME | | Riddle\nMINIGAME | | Riddle | | 600\nTEXT");
    EXPECT_TRUE(HasWarned("QTE cannot find QTE, skipping"));
    Minigame& riddle = At<Minigame>("Riddle");
    int skips = 0;
    riddle.onSkip.Subscribe(&listener, [&] { ++skips; });
    StepSeconds(1);
    // The QTE without a target is passed with a warning, and the script then stays at the POPUP
    // for as long as it is open.
    EXPECT_EQ(Script().currentEventIndex, 2);
    // A minigame opened by POPUP can be closed with a click.
    EXPECT_TRUE(riddle.IsActive() && riddle.closeOnClick);

    riddle.OnMinigameFinish(false);
    AwaitRow(3);
    Script().Skip();
    EXPECT_EQ(skips, 1);
    // In a journal run the remaining minigame is passed without being started or skipped, so
    // onSkip is not raised again.
    M::LM()->BeginRun({.cutsceneOnJournal = true});
    Script().Skip();
    EXPECT_EQ(skips, 1);
    EXPECT_TRUE(M::LM()->IsMainGameplayCurrent());
}

TEST_F(RowsTest, ALetterStaysOpenWhenThePressThatReadOnIsLetGo) {
    layout = R"({"name": "Letter", "Minigame": {"minigameWithoutPopup": true}})";
    Open("POPUP | | Letter | | 1\nTEXT");
    const Minigame& letter = At<Minigame>("Letter");
    // The button goes down before the letter opens, during the row's delay of 1. Its release then
    // falls on the open letter but belongs to the earlier press, so it must not close it.
    ScriptedDevice::PressMouse();
    Await("the letter", [&] { return letter.IsActive(); });
    ScriptedDevice::ReleaseMouse();
    Step(2);
    EXPECT_TRUE(letter.IsActive());

    ScriptedDevice::PressMouse();
    Step(2);
    // A new press alone does nothing; the letter closes when that press is let go.
    EXPECT_TRUE(letter.IsActive());
    ScriptedDevice::ReleaseMouse();
    Step(2);
    EXPECT_FALSE(letter.IsActive());
}

TEST_F(RowsTest, PeopleWalkOnAroundALetterOfASceneAndWaitForOneInPlay) {
    layout = R"({"name": "Letter", "Minigame": {"minigameWithoutPopup": true}})";
    const std::string rows = "INIT_PC | Mara\nPOPUP | | Letter\nTEXT";
    for (const bool inScene : {true, false}) {
        // The same rows are put once into the intro and once into the level itself, so only the
        // part they play in differs.
        intro = inScene ? rows : "";
        Load(inScene ? "ENDLEVEL" : rows);
        Await("the letter", [] { return At<Minigame>("Letter").IsActive(); });
        const Vec3 start = Mara().object->Position();
        Mara().object->Get<PathWalker>()->WalkTo(&Part<PathTarget>("Table2"));
        StepSeconds(.5);
        // Mara has to move in the scene and stand still in play, so whether her position changed
        // must equal inScene.
        EXPECT_EQ(Mara().object->Position() != start, inScene);
    }
}

TEST_F(RowsTest, AHintPassesOverATableThatHasBeenCleared) {
    Open("TUTORIAL_HINT | Mara | | Table1 | | | ui_ok\nTUTORIAL_HINT | Mara | | Tea | | | ui_ok\nTEXT | | | | 600");
    Await("a hint", [] { return M::IN()->GetTutorialBlocker().event; });
    // Table1 is clean and gives nothing to point at, so the first hint that appears must already
    // be the one for Tea, without the reader confirming anything.
    EXPECT_EQ(M::IN()->GetTutorialBlocker().object, &At("Tea"));
}

TEST_F(RowsTest, AClickOnAPaperThatStillOpensShowsAllOfIt) {
    // Each paper comes with a measure of how far it is open, from 0 to 1: the letter by its height
    // out of 640, the last page by its alpha.
    const std::pair<std::string_view, float (*)()> PAPERS[] = {
        {"Letter", [] { return At("Opening").Size().y / 640; }},
        {"LastPage", [] { return At<FadeGroup>("Last").alpha; }},
    };
    for (const auto& [name, shown] : PAPERS) {
        SCOPED_TRACE(name);
        layout = Concat(R"({"name": "Paper", "from": "Minigames/)", name, R"("})");
        Open("POPUP | | Paper\nTEXT");
        Minigame& paper = At<Minigame>("Paper");
        MinigameElementButton& sheet = At<MinigameElementButton>("Paper");
        Await("the paper", [&] { return paper.IsActive(); });
        StepSeconds(.3);
        EXPECT_LT(shown(), .1f);
        // The first click falls into the opening and only completes it, so the measure jumps to 1
        // and the paper stays. The second click closes it.
        paper.OnButtonUp(&sheet);
        Step(2);
        EXPECT_TRUE(paper.IsActive());
        EXPECT_EQ(shown(), 1);
        paper.OnButtonUp(&sheet);
        EXPECT_FALSE(paper.IsActive());
    }
}

TEST_F(RowsTest, APressReadsOnFromTheNarratorsWordsToTheNextAndPutsTheLastAway) {
    intro = "TEXT... | | | | | | ui_yes\nSOUND... | | bell | | 60\nTEXT | | | | 60 | | ui_no\nTEXT | | | | 60";
    Load("ENDLEVEL");
    AwaitPart(TimelineType::Intro);
    for (const std::string_view words : {"Yes", "No"}) {
        Await("the words", [&] { return M::UI()->storyTextPopup->header->GetText() == words; });
        // Without a press the words stay as they are, so the change that follows is due to the
        // press alone.
        StepSeconds(1);
        EXPECT_EQ(M::UI()->storyTextPopup->header->GetText(), words);
        // The first press cuts short both waits of 60, the one before the sound and the one before
        // the next words. The second press puts the last words away.
        ScriptedDevice::PressMouse();
        Step();
        ScriptedDevice::ReleaseMouse();
    }
    EXPECT_FALSE(M::UI()->storyTextPopup->IsListed());
    StepSeconds(5);
    // The last TEXT also has a delay of 60, but the press that closed the words must not shorten
    // it, so the intro still runs.
    EXPECT_EQ(Script().type, TimelineType::Intro) << "what follows keeps its time";
}

TEST_F(RowsTest, AfterAMinigameOnlyASceneCanBeSkippedAndNoSecondOneBeginsMeanwhile) {
    layout = R"({"name": "Riddle", "Minigame": {"minigameWithoutPopup": true}})";
    // The first QTE does not hold the script, so the second is reached while the riddle is open.
    // It must be refused with an error and not begin.
    intro = "QTE... | | Riddle\nQTE | | Riddle\nTEXT | | | | 1";
    Load("QTE | | Riddle\nENDLEVEL | | | | 60");
    const Object& skip = *M::UI()->gamePlayMenu->skipButton->object;
    for (const TimelineType part : {TimelineType::Intro, TimelineType::Gameplay}) {
        AwaitPart(part);
        Await("the riddle", [] { return M::LM()->minigameIsActive; });
        EXPECT_FALSE(skip.IsActiveSelf());
        M::LM()->currGameplay->OnMinigameFinish(false);
        // While the riddle is open no part can be skipped. Afterwards the button returns in the
        // intro but stays hidden in gameplay.
        EXPECT_EQ(skip.IsActiveSelf(), part == TimelineType::Intro);
    }
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(HasSubstr("Intro LINE 3: Another minigame")));
}

TEST_F(RowsTest, WhoWalksOffIsNotMistakenForTheNextOfThatName) {
    Open(R"(
        SPAWN   | Baker | | Spawn_Odo
        DESPAWN | Baker | | Door
        ORDER   | Baker | Tea | Table1)");
    const Ref<Customer> guest = &AwaitOrderAt("Table1");
    // The Baker who walks off is renamed ToDespawn, which frees the name for the guest of the
    // ORDER row. The guest is checked once the first has gone, as a removal by name would have
    // taken the wrong one.
    Await("the first to be gone", [] { return !Scenes::FindObject("ToDespawn"); });
    EXPECT_TRUE(guest);
}

TEST_F(RowsTest, StateNeedsNoCustomersWorksheet) {
    Hold("STATE | Odo | lantern");
    // Taken away while the script is held, so that STATE runs without it. Odo is not in the scene
    // either: the attachment is kept under the name by the manager.
    M::MM()->customerSheet = nullptr;
    AwaitRow(1);
    EXPECT_EQ(M::ActorStateManager()->GetActorsAnimationAttachment("Odo"), "lantern");
}

TEST(RowKindTest, TheGuideTellsEveryKeyword) {
    const auto guide = Files::Read(Content::Home().parent_path() / "docs/levels.md");
    // Every keyword has to appear in the guide, so a new kind of row needs its entry in
    // docs/levels.md as well.
    for (const RowKind& kind : RowKind::All()) EXPECT_THAT(*guide, HasSubstr(std::string(kind.keyword)));
}
