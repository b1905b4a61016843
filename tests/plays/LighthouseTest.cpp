/*
 * Plays the lighthouse rooms through story and puzzles, by finger and by controller, and checks
 * what they leave in the profile: completed, unlocked, or after a restart not completed. PlayUntil
 * is the loop behind the walk through all rooms: puzzle moves first, a tap to read on when there
 * are none, then a step. The controller test has its own loop, as it sets stick and button itself
 * outside the puzzles.
 */
#include "core/config/MainConfig.h"
#include "data/profile/LevelData.h"
#include "data/profile/PlayerProfile.h"
#include "engine/input/ScriptedDevice.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "map/results/SummaryPopupML.h"
#include "plays/player/Finger.h"
#include "plays/player/Puzzles.h"
#include "plays/player/Thumbs.h"
#include "support/GameTest.h"
#include "ui/UIManager.h"

namespace {

// The lighthouse's levels are all story and puzzles. Here they are read and solved by hand.
class LighthouseTest : public GameTest, public testing::WithParamInterface<const char*> {
protected:
    static bool IsFreeToPlay() { return GetParam() == std::string(FREE_TO_PLAY); }

    // Whether that takes less than ten minutes.
    bool PlayUntil(const std::function<bool()>& isOver) {
        constexpr Vec2 CLEAR_OF_BUTTONS{640, 560};
        for (int frame = 0; frame < 60 * 600; ++frame, Step()) {
            if (isOver()) return true;
            // Puzzles::Play comes first in each frame, and the tap is left to frames in which it
            // did nothing. One tap in 30 frames reads on about twice a second.
            if (!Puzzles::Play() && M::LM()->storyBubble && frame % 30 == 0) Finger::Tap(CLEAR_OF_BUTTONS);
        }
        return false;
    }
};

TEST_P(LighthouseTest, EveryRoomIsPlayedToItsEndAndLeadsOn) {
    constexpr std::pair<const char*, const char*> ROOMS[] = {
        {"4_1", "2_1"}, {"4_2", "3_1"}, {"4_3", "3_6"}};  // and what they open
    StartGame(GetParam());
    const auto isOnMap = [] { return M::MM()->GetContentType() == ContentType::MapMenu && !M::MM()->IsLoadingScene(); };
    for (const auto& [room, next] : ROOMS) {
        SCOPED_TRACE(room);
        M::MM()->PlayLevel(room);
        // Waiting for the intro makes sure that the room has begun; otherwise isOnMap could hold
        // on the map that is being left.
        ASSERT_TRUE(StepUntil([] { return IsPlaying(TimelineType::Intro); }));
        if (IsFreeToPlay()) {
            const SummaryPopupML& summary = *M::UI()->summaryPopupML;
            ASSERT_TRUE(PlayUntil([&] { return summary.IsListed(); }));
            StepSeconds(4);
            Finger::Tap(*summary.object->FindDescendant("Continue"));
            Step();
        }
        ASSERT_TRUE(PlayUntil(isOnMap));
        EXPECT_TRUE(M::PP()->IsLevelCompleted(room));
        EXPECT_TRUE(IsFreeToPlay() || M::PP()->GetLevelData(room)->diamond >= 0) << "its briefing offers a crown";
        EXPECT_TRUE(M::PP()->IsLevelUnlocked(next));
    }
}

// In the frame of a puzzle the stick leads the free cursor, and in the room itself the focus. One button pulls, drags,
// presses and reads on.
TEST_F(LighthouseTest, AControllerSolvesEveryPuzzleOfTheKeepersRoom) {
    StartGame();
    MainManager::Config->useController = true;
    M::MM()->PlayLevel("4_1");
    ASSERT_TRUE(StepUntil([] { return IsPlaying(TimelineType::Intro); }));
    Thumbs thumbs(0);
    // A static pointer to a local: it must be cleared before the test returns, so no assertion
    // that returns early may stand in between.
    Finger::thumbs = &thumbs;
    for (int frame = 0; frame < 60 * 300 && !M::PP()->IsLevelCompleted("4_1"); ++frame, Step()) {
        const Minigame* const game = M::LM()->currGameplay;
        if (!M::LM()->IsMainGameplayCurrent() && game->minigamePopup) {
            Puzzles::Play();
            continue;
        }
        // Down in the first three of 30 frames and up in the rest, so that each press is a new
        // one.
        ScriptedDevice::SetAction(0, "Action Right", frame % 30 < 3);
        // In frames 0 to 299 the stick goes to -1 for one frame in 30, in the next 300 to 1: ten
        // pushes one way, then ten back.
        ScriptedDevice::SetAction(0, "Move Horizontal", frame % 30 == 15 ? (frame / 300 % 2 ? 1 : -1) : 0);
        ScriptedDevice::SetAction(0, "Move Vertical", 0);
    }
    Finger::thumbs = nullptr;
    EXPECT_TRUE(M::PP()->IsLevelCompleted("4_1"));
}

// In free-to-play a restart leaves out the story of other levels.
TEST_P(LighthouseTest, ARestartBeginsWithTheStoryAgain) {
    StartGame(GetParam());
    M::MM()->PlayLevel("4_1");
    ASSERT_TRUE(StepUntil([] { return IsPlaying(TimelineType::Intro); }));
    StepSeconds(1);
    M::LM()->Restart(false);
    // Without this step the wait below could be met by the intro that is still playing from before
    // the restart.
    Step();
    ASSERT_TRUE(StepUntil([] { return IsPlaying(TimelineType::Intro); }));
    StepSeconds(1);
    EXPECT_TRUE(IsPlaying(TimelineType::Intro));
    EXPECT_FALSE(M::PP()->IsLevelCompleted("4_1"));
}

INSTANTIATE_TEST_SUITE_P(Editions, LighthouseTest, testing::Values("premium", "f2p"),
                         [](const auto& info) { return std::string(info.param); });

}  // namespace
