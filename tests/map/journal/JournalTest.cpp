/*
 * Drives the story journal and the scene gallery through a running game and checks which scenes
 * they list, how each is marked and what a replay does. A test starts an edition on the map with a
 * prepared profile, opens a popup and finds its entries by level id. A pressed scene runs as real
 * content and is skipped until the map returns, so popup, scene change and profile are tested
 * together.
 */
#include "core/config/MainConfig.h"
#include "data/profile/LevelData.h"
#include "data/profile/ProfileContent.h"
#include "engine/base/Enum.h"
#include "engine/graphics/Sprite.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/ScrollView.h"
#include "input/InputManager.h"
#include "level/LevelManager.h"
#include "level/timeline/Timeline.h"
#include "map/journal/ScenePreviewSlot.h"
#include "map/journal/StoryJournal.h"
#include "support/InterfaceTest.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/widgets/Text.h"

using MiniaturesTest = InterfaceTest;

// Tests built on this class choose their edition themselves through StartOnTheMap. The inherited
// SetUp is replaced by an empty one, which leaves room to change a sheet before the game starts.
class JournalTest : public InterfaceTest {
protected:
    static constexpr int SKIPPED = 1, WATCHED = 2;

    JournalTest() { LayOver(FIXED_STORY); }
    void SetUp() override {}

    // The intro of 1_1 was watched and its outro skipped; 1_2 is unlocked, and nothing of it was seen.
    void StartOnTheMap(std::string_view edition) {
        StartAtRest(edition);
        PlayerProfile& profile = *M::PP();
        const auto first = profile.GetLevelData("1_1");
        first->unlocked = first->unlockAnimationPlayed = first->completed = true;
        first->introWatched = WATCHED;
        first->outroWatched = SKIPPED;
        profile.SetLastPlayedLevel("1_2");
        profile.SetCurrentLevel("1_2");
        Play(ContentType::MapMenu);
        Settle();
    }

    static StoryJournalPopup& Journal() { return *M::UI()->storyJournalPopup; }
    static Popup& Gallery() { return *M::UI()->journalPopup; }
    static Object& ListOf(const Popup& popup) { return *popup.object->FindBelow<ScrollView>()->content; }
    static StoryJournalRow& Row(std::string_view level) {
        return *ListOf(Journal()).Child(level)->Get<StoryJournalRow>();
    }
    static ScenePreviewSlot& Slot(std::string_view level) {
        return *ListOf(Gallery()).Child(level)->Get<ScenePreviewSlot>();
    }

    static std::vector<std::string> Entries(const Popup& popup) {
        std::vector<std::string> levels;
        for (const Object* entry : ListOf(popup).Children()) levels.push_back(entry->name);
        return levels;
    }

    // Skips what is played until the map is back, and answers what that was.
    std::vector<std::string> WatchUntilTheMap() {
        // The condition is polled up to a limit of 60 and does the skipping as a side effect. With
        // the map shown and no load running it holds at once, so a caller must have set off a
        // scene before. Replaying the outro of 1_1, for example, answers just "1_1 Outro".
        std::vector<std::string> played;
        EXPECT_TRUE(StepUntil(
            [&] {
                if (M::MM()->IsLoadingScene()) return false;
                // A script counts only once it has started and until it has finished. Its entry is
                // written before the skip, while the level id and type still belong to it.
                if (const Timeline* script = M::LM()->currentTimeline; script && script->started && !script->finished) {
                    played.push_back(Concat(M::MM()->LevelID(), ' ', EnumName(script->type)));
                    M::LM()->SkipCurrentTimeline(true, true);
                }
                return M::MM()->GetContentType() == ContentType::MapMenu;
            },
            60));
        StepSeconds(1);
        return played;
    }
};

TEST_F(JournalTest, PremiumListsTheWholeStoryBetweenItsCutscenes) {
    StartOnTheMap(PREMIUM);
    Journal().Open("episode_2");
    const auto entries = Entries(Journal());
    // The prologue, 18 levels and the ending. The episode id passed to Open does not narrow the
    // list in this edition.
    EXPECT_EQ(entries.size(), 1 + 18 + 1);
    EXPECT_EQ(entries.front(), "0_1");
    EXPECT_EQ(entries.back(), "0_2");
    EXPECT_THAT(entries, testing::Not(testing::Contains("4_1")));

    EXPECT_EQ(Row("1_1").levelNumberText->GetText(), "Level 1");
    EXPECT_TRUE(Row("1_1").intro.eyeIcon->IsActiveSelf());
    // The outro was skipped, which makes it available but not watched, so neither icon shows.
    EXPECT_FALSE(Row("1_1").outro.eyeIcon->IsActiveSelf() || Row("1_1").outro.lockedIcon->IsActiveSelf());
    EXPECT_EQ(Row("1_2").levelNumberText->GetText(), "Play level 2 to see this");
    EXPECT_FALSE(Row("1_2").titleText->object->IsActiveSelf());
    EXPECT_FALSE(Row("0_1").outro.button->object->IsActiveSelf());
    EXPECT_TRUE(Row("0_2").intro.lockedIcon->IsActiveSelf());
}

TEST_F(JournalTest, TheEndingWaitsThereForWhoeverWonTheLastLevelAndLeft) {
    StartOnTheMap(PREMIUM);
    // Only the completed flag is set, as if the player had left before the ending ran, so 0_2 must
    // be open yet unwatched.
    M::PP()->GetLevelData(M::PP()->GetSingleplayerLastLevel())->completed = true;
    Journal().Open(StoryJournalPopup::ALL);
    EXPECT_FALSE(Row("0_2").intro.lockedIcon->IsActiveSelf() || Row("0_2").intro.eyeIcon->IsActiveSelf());
    Row("0_2").intro.button->Press();
    EXPECT_THAT(WatchUntilTheMap(), testing::Contains("0_2 Intro"));
}

TEST_F(JournalTest, AnEmptyCutsceneHasNoRow) {
    // Written before the start so that the game loads it. With nothing to play, 0_2 drops out and
    // 3_6 ends the list instead.
    WriteSheet("cutscenes_story/Intro 2", {{"#event"}});
    StartOnTheMap(PREMIUM);
    Journal().Open(StoryJournalPopup::ALL);
    EXPECT_EQ(Entries(Journal()).back(), "3_6");
}

TEST_F(JournalTest, FreeToPlayListsAnEpisodeWithItsMysteryAndWithoutItsErrands) {
    StartOnTheMap(FREE_TO_PLAY);
    Journal().Open("episode_1");
    EXPECT_THAT(Entries(Journal()), testing::ElementsAre("1_1", "1_2", "1_3", "1_4", "1_5", "1_6", "4_1"));
    EXPECT_FALSE(Row("4_1").outro.button->object->IsActiveSelf());
    EXPECT_EQ(Row("4_1").levelNumberText->GetText(), "Play mystery 1 to see this");

    Settle();
    // 1_2 is unlocked but its intro is unseen, so the tap brings a confirmation. Escape must close
    // that alone and leave the journal in front.
    TapAndSettle("1_2/Buttons/Intro");
    EXPECT_TRUE(M::UI()->confirmationPopup->IsInFront());
    PressEscape();
    Settle();
    EXPECT_TRUE(Journal().IsInFront());

    Journal().Open("episode_9");
    EXPECT_THAT(Entries(Journal()), testing::IsEmpty());
}

TEST_F(JournalTest, ASceneIsReplayedAloneAndLeavesNoTraceInTheProfile) {
    StartOnTheMap(FREE_TO_PLAY);
    // Reads the profile anew on each call. The serialized record of 1_1 is included so that a
    // replay which touches its watched marks shows up.
    const auto state = [] {
        PlayerProfile& profile = *M::PP();
        return std::tuple(profile.GetLifes(), profile.GetVirtualCurrency(), profile.GetLastPlayedLevel(),
                          profile.GetNextLevel(), profile.GetLevelData("1_1")->TranslateToJSON());
    };
    const auto before = state();
    Journal().Open(StoryJournalPopup::ALL);
    for (const auto& [level, isIntro, played] :
         {std::tuple("1_1", true, "1_1 Intro"), {"1_1", false, "1_1 Outro"}, {"0_1", true, "0_1 Intro"}}) {
        Button& button = *(isIntro ? Row(level).intro : Row(level).outro).button;
        button.Press();
        // The second press comes before the game has taken another step; a scene played twice
        // would fail ElementsAre.
        button.Press();
        EXPECT_THAT(WatchUntilTheMap(), testing::ElementsAre(played));
        ASSERT_TRUE(Journal().IsInFront()) << played;
        EXPECT_EQ(state(), before);
    }
}

TEST_F(JournalTest, AnOutroThatWasLeftHalfWayDoesNotSpoilTheCredits) {
    StartOnTheMap(FREE_TO_PLAY);
    Journal().Open("episode_1");
    Row("1_1").outro.button->Press();
    // Waiting for a story bubble makes sure that the outro is under way when it is abandoned.
    ASSERT_TRUE(StepUntil([] { return M::LM()->storyBubble; }, 30));
    const int lives = M::PP()->GetLifes();
    M::LM()->BackToMainMenu();
    AwaitContent(ContentType::MapMenu);
    EXPECT_EQ(M::PP()->GetLifes(), lives);

    M::MM()->PlayContent(ContentType::CutsceneCredits, ContentType::MapMenu);
    // If the abandoned replay still had its return to the map pending, the credits could be cut
    // short within this time.
    StepSeconds(10);
    EXPECT_EQ(M::MM()->GetContentType(), ContentType::CutsceneCredits);
}

TEST_F(JournalTest, TheGalleryShowsWhatWasSeenAndPlaysIt) {
    StartOnTheMap(FREE_TO_PLAY);
    Journal().Open("episode_1");
    Settle();
    TapAndSettle("Gallery");
    EXPECT_EQ(Slot("0_1").intro->title->GetText(), "Prologue");
    EXPECT_FALSE(Slot("0_1").outro->object->IsActiveSelf());
    EXPECT_FALSE(Slot("1_2a").object->IsActiveSelf());
    EXPECT_TRUE(Slot("1_1").intro->watchedIcon->IsActiveSelf());
    EXPECT_TRUE(Slot("1_2").intro->curtainTm->IsActiveSelf());
    // The curtain is still drawn over the intro of 1_2, so a tap must not start it.
    TapAndSettle("Slots/1_2/Intro");
    ASSERT_TRUE(Gallery().IsInFront());

    Tap("Slots/1_1/Outro");
    EXPECT_THAT(WatchUntilTheMap(), testing::ElementsAre("1_1 Outro"));
    EXPECT_TRUE(Gallery().IsInFront());
}

TEST_F(JournalTest, AGalleryThatIsClosedAtOnceDoesNotKeepTheInput) {
    StartOnTheMap(PREMIUM);
    const InputView* const before = M::IN()->CurrentView();
    Gallery().Open();
    // Closed without a step in between, so the opening cannot run its course first. A view that
    // claimed the input late would show up as a different pointer.
    Gallery().Close();
    Settle();
    EXPECT_EQ(M::IN()->CurrentView(), before);
}

TEST_F(MiniaturesTest, EveryLevelOfTheStoryHasItsOwn) {
    for (const auto& [level, row] : ProfileContent::LevelRows()) {
        if (row.type != C::SINGLEPLAYER_LEVEL_TAG) continue;
        for (const char* part : {"_Intro", "_Outro"})
            EXPECT_TRUE(Resources::Load<Sprite>(Concat("SceneMiniatures/", level, part))) << level << part;
    }
}

TEST_F(JournalTest, TheJournalForTryingOutPlaysScenesThatAreLocked) {
    StartOnTheMap(FREE_TO_PLAY);
    // A minimal popup: the row itself is the button for both intro and outro, and one Mark object
    // serves as title, captions and icons.
    AddTo("Popups", R"({"name": "Trial", "from": "UI/Looks/Popup", "StoryJournal": {"rowTemplate": "Row"}, "children": [
        {"from": "UI/Looks/ScrollList"},
        {"name": "Row", "Button": {}, "Root::Text": {}, "children": [{"name": "Mark", "Root::Text": {}}],
         "TestRow": {"levelNumberText": ".", "titleText": "Mark",
                     "intro": {"button": ".", "text": "Mark", "lockedIcon": "Mark", "eyeIcon": "Mark"},
                     "outro": {"button": ".", "text": "Mark", "lockedIcon": "Mark", "eyeIcon": "Mark"}}}]})");
    auto& trial = At<StoryJournal>("Trial");
    trial.Init();
    trial.Open("9");
    EXPECT_THAT(Entries(trial), testing::IsEmpty());
    trial.Open("2");
    EXPECT_THAT(Entries(trial), testing::ElementsAre("2_1", "2_2", "2_3", "2_4", "2_5", "2_6"));

    // 2_2 has not been unlocked, yet it plays. Of the two scenes on the shared button, the intro
    // is the one that runs.
    ListOf(trial).Child("2_2")->Get<Button>()->Press();
    EXPECT_THAT(WatchUntilTheMap(), testing::ElementsAre("2_2 Intro"));
}
