/*
 * Plays through seven levels with a simulated pair of thumbs and checks how long each minigame
 * took against a table of limits. Visit drives a level from its story to its stations: ReadOn
 * stops at each minigame the story starts, PlayAtStations then opens those that stand in the
 * level, and both hand the game to Finish. Finish writes the time into seconds, keyed by the
 * object's name, and the test body compares that map with PACES after the last visit. The random
 * seed is fixed in SetUp, before the thumbs are made.
 */
#include <map>

#include "engine/base/Random.h"
#include "engine/scene/Scenes.h"
#include "level/LevelManager.h"
#include "minigames/MinigameLauncher.h"
#include "plays/player/Finger.h"
#include "plays/player/Puzzles.h"
#include "plays/player/Thumbs.h"
#include "support/GameTest.h"

namespace {

// Seconds in which an average person finishes each minigame with a controller.
constexpr std::pair<std::string_view, float> PACES[] = {
    {"BathBellows", 30},  {"BerryWheel", 30},  {"Clockwork", 30}, {"Crabs", 50},     {"FlowerPicking", 20},
    {"Glass", 30},        {"Kneading", 20},    {"LastPage", 5},   {"Logbooks", 60},  {"LookRound", 20},
    {"LostProperty", 20}, {"MastGame", 20},    {"OilPipe", 60},   {"Prisms", 35},    {"RoomToPutRight", 20},
    {"SignalLock", 60},   {"SwollenDoor", 35}, {"TornNote", 35},  {"WetStones", 35},
};

class ControllerPaceTest : public GameTest {
protected:
    void SetUp() override {
        StartGame();
        Random::Seed(1);
        // Finger keeps a bare static pointer into this fixture's optional, so TearDown has to
        // clear it before the fixture is destroyed.
        Finger::thumbs = &_thumbs.emplace(0, Thumbs::Pace::Average);
    }
    void TearDown() override { Finger::thumbs = nullptr; }

    void Visit(const std::string& level) {
        SCOPED_TRACE(level);
        M::MM()->PlayLevel(level);
        AwaitContent(ContentType::GamePlay);
        while (ReadOn()) Finish(*M::LM()->currGameplay);
        // The story has come to its end or left the level by now; stations are tried in the first
        // case alone.
        if (IsPlaying(TimelineType::Gameplay)) PlayAtStations();
        Play(ContentType::MapMenu);
    }

    std::map<std::string, float> seconds;  // by the names of the minigames' objects

private:
    static bool IsMinigameRunning() { return M::LM()->currGameplay && !M::LM()->IsMainGameplayCurrent(); }

    // To the next minigame of the story; false when there is none.
    bool ReadOn() {
        // The check has a side effect: it takes away the speech bubble every time it is asked, so
        // that no line holds up the story.
        const auto hasNews = [] {
            M::LM()->storyBubble = false;
            return IsMinigameRunning() || IsPlaying(TimelineType::Gameplay) ||
                   M::MM()->GetContentType() != ContentType::GamePlay;
        };
        // The wait also ends when free play begins or the level is left, so what it was that ended
        // it is asked once more.
        return StepUntil(hasNews, 120) && IsMinigameRunning();
    }

    void PlayAtStations() {
        StepSeconds(1);
        for (MinigameLauncher* launcher : Scenes::FindAll<MinigameLauncher>()) {
            // A station already timed in an earlier level is passed over. Minigames of the story
            // are not, so a repeated one overwrites its time.
            if (!launcher->minigame || seconds.contains(launcher->minigame->object->name)) continue;
            bool isWon = false;
            launcher->OnActionStart(M::LM()->GetMainOperative(), [&] { isWon = true; }, {});
            Step(3);
            Finish(*launcher->minigame);
            EXPECT_TRUE(isWon) << launcher->minigame->object->name;
            StepSeconds(3);  // its reward
        }
    }

    void Finish(Minigame& game) {
        constexpr int PATIENCE = 60 * 90;  // frames
        const Ref<Minigame> it = &game;
        // Copied now, because the game may be gone when the loop ends, which is also why the loop
        // asks the Ref first.
        const std::string name = game.object->name;
        int frames = 0;
        // At 60 frames a second, 1500 frames are noted as 25 seconds. One that is never solved
        // stops at 5400 frames, or 90 seconds, which is over every limit in PACES, and is then
        // skipped so that the level can go on.
        for (; it && it->IsActive() && frames < PATIENCE; ++frames, Step()) Puzzles::Play();
        seconds[name] = static_cast<float>(frames) / 60;
        if (it && it->IsActive()) it->OnMinigameSkip();
    }

    std::optional<Thumbs> _thumbs;
};

TEST_F(ControllerPaceTest, EveryMinigameIsFinishedAtTheSpeedOfAnAveragePerson) {
    for (const char* level : {"4_1", "4_2", "4_3", "3_3", "2_3", "2_6", "1_6"}) Visit(level);
    for (const auto& [name, most] : PACES) {
        const auto played = seconds.find(std::string(name));
        ASSERT_NE(played, seconds.end()) << name << " was not met";
        EXPECT_LT(played->second, most) << name;
    }
    // The loop above finds rows without a minigame; this finds minigames without a row.
    EXPECT_EQ(seconds.size(), std::size(PACES)) << "a new one wants a row";
}

}  // namespace
