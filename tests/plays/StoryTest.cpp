/*
 * Reads the story scenes bubble by bubble and checks that each comes to its end, has enough lines
 * and keeps its actors apart. Read does the work: it waits for a timeline of the given type,
 * closes one bubble after another and stops when the timeline is gone. The tests only bring the
 * game to a scene, call Read, and look at the warnings before they go on to the next one.
 */
#include "engine/app/Options.h"
#include "level/LevelManager.h"
#include "level/timeline/Timeline.h"
#include "plays/Length.h"
#include "plays/player/Puzzles.h"
#include "support/GameTest.h"
#include "world/actors/Actor.h"

// The game's own scenes, read line by line as a player reads them.
class StoryTest : public GameTest {
protected:
    static constexpr float ELBOW_ROOM = .8f;  // units between two who stand still

    // To its end; answers the number of lines.
    int Read(TimelineType part) {
        EXPECT_TRUE(StepUntil([&] { return IsPlaying(part); }));
        DebugManager::Clean();
        const Ref<Timeline> scene = M::LM()->currentTimeline;
        int lines = 0;
        // Puzzles go first: as long as Puzzles::Play() answers true, neither a bubble nor the end
        // of the scene counts as news.
        const auto hasNews = [&] { return !Puzzles::Play() && (!scene || M::LM()->storyBubble); };
        // A turn that finds the scene gone is not counted, so the result is the number of bubbles
        // closed. If StepUntil gives up, the loop ends with the scene still there, and the check
        // below it fails.
        for (; StepUntil(hasNews, 180) && scene; ++lines) {
            StepSeconds(.5);
            ExpectElbowRoom(scene->currentEventIndex);
            M::LM()->storyBubble = false;
        }
        EXPECT_FALSE(scene) << "it stands still";
        return lines;
    }

    static void ExpectElbowRoom(int row) {
        const auto cast = Scenes::FindAll<Actor>();
        for (const Actor* one : cast) {
            for (const Actor* other : cast) {
                // Comparing the addresses leaves out an actor paired with itself and takes each
                // pair once. Whoever walks may pass close to others.
                if (one >= other || one->IsWalking() || other->IsWalking()) continue;
                EXPECT_GT((one->object->Position() - other->object->Position()).XY().Length(), ELBOW_ROOM)
                    << one->object->name << " and " << other->object->name << " at row " << row;
            }
        }
    }

    static void ExpectNoScriptWarning() {
        EXPECT_THAT(DebugManager::warningLog, testing::Not(testing::Contains(testing::HasSubstr(" LINE "))));
    }
};

TEST_F(StoryTest, TheOpeningCanBeReadToItsEnd) {
    Options::Set("no-splash");
    Launch();
    EXPECT_GE(Read(TimelineType::Intro), 6);
    ExpectNoScriptWarning();
    AwaitContent(ContentType::MainMenu);
}

TEST_F(StoryTest, TheEndingCanBeReadAndLeadsThroughTheCreditsToTheMenu) {
    StartGame();
    M::MM()->PlayContent(ContentType::CutsceneOutro, ContentType::MainMenu);
    EXPECT_GE(Read(TimelineType::Intro), 6);
    ExpectNoScriptWarning();
    // The credits are an Intro timeline too, but no bubble waits in them, hence 0 lines.
    EXPECT_EQ(Read(TimelineType::Intro), 0);
    ExpectNoScriptWarning();
    AwaitContent(ContentType::MainMenu);
}

class PlaceStoryTest : public StoryTest, public testing::WithParamInterface<int> {};

TEST_P(PlaceStoryTest, ItsScenesCanBeReadToTheirEnds) {
    StartGame();
    // Short runs read only the sixth level of each place, such as 2_6, and long ones read all six.
    for (int number = LONG_PLAYS ? 1 : 6; number <= 6; ++number) {
        SCOPED_TRACE(Concat("level ", number));
        M::MM()->PlayLevel(Concat(GetParam(), '_', number));
        EXPECT_GE(Read(TimelineType::Intro), 6);
        ExpectNoScriptWarning();

        ASSERT_TRUE(StepUntil([] { return IsPlaying(TimelineType::Gameplay); }));
        StepSeconds(1);
        // The day itself is not played here. It is skipped, so that the outro follows.
        M::LM()->SkipCurrentTimeline(true, true);
        EXPECT_GE(Read(TimelineType::Outro), 6);
        ExpectNoScriptWarning();
    }
}

INSTANTIATE_TEST_SUITE_P(Places, PlaceStoryTest, testing::Values(1, 2, 3));
