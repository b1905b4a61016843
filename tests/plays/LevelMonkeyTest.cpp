/*
 * Lets a seeded monkey loose on one level and checks that no errors are logged, that the game
 * doesn't get stuck, and that the level entered afterwards looks just as it did before. The test
 * takes stock of a fresh level, replays it, drives the lines of script that the monkey hands out,
 * sits the level out in long runs, and compares a second stock with the first. Input passes mainly
 * through Drive, which turns a failed line or a logged error into an exception.
 */
#include <iostream>

#include "core/EventManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/sheets/main/LevelSheet.h"
#include "engine/app/App.h"
#include "engine/base/Time.h"
#include "engine/drive/Driver.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "level/timeline/Timeline.h"
#include "plays/Length.h"
#include "plays/Levels.h"
#include "plays/Monkey.h"
#include "plays/player/Player.h"
#include "plays/player/Puzzles.h"
#include "presentation/bubbles/Bubble.h"
#include "presentation/feedback/FlyingObject.h"
#include "presentation/feedback/ScoreLabel.h"
#include "support/GameTest.h"
#include "ui/Popup.h"
#include "ui/UIManager.h"
#include "world/actors/Actor.h"

namespace {

constexpr int ACTS_IN_A_LEVEL = LONG_PLAYS ? 600 : 120;
constexpr int LONGEST_DAY = 900;  // seconds

// The monkey in one level: it taps the place, pauses, restarts, resizes and leaves, and is put back in when it has
// left.
class LevelMonkeyTest : public GameTest, public testing::WithParamInterface<std::string> {
protected:
    static bool IsInLevel() { return M::MM()->GetContentType() == ContentType::GamePlay; }

    void Drive(const std::string& line) {
        // An exception, unlike a gtest assertion, ends the test from any depth of helpers.
        std::istringstream script(line);
        if (!_driver.Run(script, "monkey") || !log.errors.empty()) throw std::runtime_error(Join(TakeErrors(), "\n"));
    }

    void AwaitRest() {
        for (int waits = 0; M::MM()->IsBetweenContents(); ++waits) {
            if (waits == 600) throw std::runtime_error("the game is for ever on its way to another content");
            Drive("wait 0.1");
        }
    }

    // What a level shows as its work begins.
    std::vector<std::string> EnterAndTakeStock() {
        // The monkey may have left the window small or out of focus, which would otherwise carry
        // over into the second stock.
        Drive("focus on\nsize 1280 720");
        AwaitRest();
        PlayLevel(GetParam());
        Step(2);
        std::vector<std::string> stock = {
            Concat("score ", M::LM()->MainGameplay()->score),
            Concat("time scale ", Time::Scale()),
            Concat("flights ", Scenes::FindAll<FlyingObject>().size()),
            Concat("labels ", Scenes::FindAll<ScoreLabel>().size()),
            Concat("bubbles ", std::ranges::count_if(Scenes::FindAll<Bubble>(), &Bubble::IsShown)),
            Concat("popups ", M::UI()->openPopups.size())};
        for (const Actor* actor : Scenes::FindAll<Actor>()) stock.push_back(actor->object->name);
        // Sorted so that the order in which the actors are found makes no difference; two of one
        // name still count as two.
        std::ranges::sort(stock);
        return stock;
    }

    // Left alone, but for the taps and the minigames that its scenes wait for, a level comes to a result.
    void SitOut() {
        Drive("focus on");
        for (int second = 0; IsInLevel(); ++second) {
            // A pass waits at least a second, so 900 passes cover 15 minutes or more.
            ASSERT_LT(second, LONGEST_DAY) << "the level does not end";
            const Timeline* const part = M::LM()->currentTimeline;
            if (!M::MM()->IsLoadingScene() && AwaitsADecision()) return;
            if (Glance::AskedFor()) {
                Player::FollowHint();
            } else if (Time::Scale() == 0) {
                Drive("key Escape");
            }
            if (part && part->type != TimelineType::Gameplay) {
                Drive("tap 300 20");
                // At most 60 frames of a puzzle go by before the end and the popups are looked at
                // again.
                for (int frame = 0; frame < 60 && Puzzles::Play(); ++frame) Step();
            }
            Drive("wait 1");
        }
    }

private:
    // A question in the middle of a timeline is no end: ConfirmationPopup counts when the timeline
    // is finished or there is none.
    static bool AwaitsADecision() {
        const Timeline* const part = M::LM()->currentTimeline;
        return std::ranges::any_of(M::UI()->openPopups, [&](const Popup* popup) {
            const std::string& name = popup->object->name;
            return name == "SummaryPopup" || name == "PaymentPopup" ||
                   (name == "ConfirmationPopup" && (!part || part->finished));
        });
    }

    Driver _driver{std::cout, folder.path, [] { return true; }};
};

// MARRAM_SEEDS="7 8 9" plays these in place of the usual one. Odd seeds play free-to-play where there is a choice, even
// ones have two controllers.
TEST_P(LevelMonkeyTest, LogsNoErrorSticksNowhereAndLeavesNothingBehind) {
    const std::string& level = GetParam();
    const char* const chosen = std::getenv("MARRAM_SEEDS");
    // The usual seed is the character after the underscore: 1_6 gives 6, which is even, so premium
    // with two pads unless the level is an additional one; 1_13 gives 1 and plays free-to-play.
    for (const std::string& word : SplitWords(chosen ? chosen : level.substr(2, 1))) {
        SCOPED_TRACE("seed " + word);
        const int seed = std::stoi(word);
        if (M::MM()) QuitGame();
        taught = false;
        StartGame(seed % 2 || LevelSheet::IsLevelAdditional(level) ? FREE_TO_PLAY : PREMIUM);
        M::PP()->SetCurrentName("Monkey");
        const std::vector<std::string> stock = EnterAndTakeStock();
        M::MM()->ReplayContent();

        int jobs = 0, pauses = 0;
        const Tracked listener;
        M::EM()->OperativeTargetAdded.Subscribe(&listener, [&] { ++jobs; });
        Monkey monkey(seed);
        if (seed % 2 == 0) Drive("plug 1\nplug 2");
        for (int act = 0; act < ACTS_IN_A_LEVEL; ++act) {
            AwaitRest();
            M::PP()->AddLifes(1);
            if (!IsInLevel() || M::LM()->levelId != level) M::MM()->PlayLevel(level);
            // Once a line has made the game quit, the rest of the act is dropped.
            for (const std::string& line : monkey.NextActInLevel())
                if (!App::IsQuitting()) Drive(line);
            App::Reset();  // it may have found the quit button
            // Counts acts that end with time at a standstill, so one long pause adds several.
            pauses += Time::Scale() == 0;
        }
        EXPECT_GT(jobs, 0) << "the monkey has never got to work";
        EXPECT_TRUE(pauses > 0 || !LONG_PLAYS);
        if (LONG_PLAYS) SitOut();
        EXPECT_EQ(EnterAndTakeStock(), stock);
    }
}

INSTANTIATE_TEST_SUITE_P(Levels, LevelMonkeyTest, testing::ValuesIn(LevelsToPlay({"1_6"})),
                         [](const auto& info) { return info.param; });

}  // namespace
