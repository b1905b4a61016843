/*
 * Plays through levels of one place and mistreats the minigames met on the way. The levels are
 * picked by a text search of their sheets and layouts, then played forward in a loop that reacts
 * to a running minigame, a gameplay timeline or the level's end. Minigames started by scripts and
 * those launched from stations share one set of names, so a name gets the rough treatment once.
 * The aftermath differs: a scripted one is abandoned by leaving for the map, while a launched one
 * is ended twice and must hand the level back.
 */
#include <regex>
#include <set>

#include "core/EventManager.h"
#include "data/sheets/main/LevelSheet.h"
#include "engine/app/App.h"
#include "engine/input/ScriptedDevice.h"
#include "engine/queries/Collider.h"
#include "engine/resources/Content.h"
#include "engine/widgets/Canvas.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "level/timeline/Timeline.h"
#include "map/results/SummaryPopup.h"
#include "map/results/SummaryPopupML.h"
#include "minigames/MinigameLauncher.h"
#include "minigames/MinigamePopup.h"
#include "plays/player/Finger.h"
#include "support/GameTest.h"
#include "ui/UIManager.h"
#include "ui/popups/SettingsPopup.h"
#include "world/operatives/Operative.h"
#include "world/stations/ItemMaker.h"

namespace {

// Every minigame of the game's own levels, where its script or station starts it, through what players do to it besides
// playing. The place's number is the parameter.
class MinigameLifeTest : public GameTest, public testing::WithParamInterface<char> {
protected:
    std::vector<std::string> LevelsWithMinigames();
    void Visit(const std::string& level);

    std::set<std::string> met;  // by the names of their objects

private:
    bool Meet(Minigame& game);
    void LaunchFromStations();
    void LaunchTwiceAtOnce(MinigameLauncher& launcher);
    void Disturb(Minigame& game);
    void ExpectTheLevelGoesOn();

    static bool IsMinigameRunning() { return M::LM()->currGameplay && !M::LM()->IsMainGameplayCurrent(); }
    static bool IsOver() {
        // While a scene loads, the content type is not consulted, so a change of scene is not
        // taken for the end of the level.
        if (M::MM()->IsLoadingScene()) return false;
        return M::MM()->GetContentType() != ContentType::GamePlay || M::UI()->summaryPopup->IsListed() ||
               M::UI()->summaryPopupML->IsListed();
    }
};

// Those whose scripts or layout name one that no earlier level of the place has, and the last, for its stations.
std::vector<std::string> MinigameLifeTest::LevelsWithMinigames() {
    // Only one of the two groups takes part in a match: the third cell of a row that opens with
    // MINIGAME, QTE or POPUP, or a path such as Minigames/PUMP. The other group yields an empty
    // string, so joining both gives the name found.
    static const std::regex NAMES(R"re(\["(?:MINIGAME|QTE|POPUP)[. ]*",\s*"[^"]*",\s*"(\w+)|"(Minigames/\w+)")re");
    std::set<std::string> named;
    std::vector<std::string> levels;
    std::string last;
    for (const auto& [id, row] : M::MM()->GetSingleplayerLevelsSheetData()) {
        if (id.front() != GetParam()) continue;
        last = id;
        // Drops the place's digit and the character after it, so 1_12 becomes 12.
        const std::string key = id.substr(2);
        bool isNew = false;
        for (const std::string& file :
             {Concat("GameSheets/", row.storyDoc, "/Intro ", key, ".json"),
              Concat("GameSheets/", row.gameplayDoc, "/", key, ".json"),
              Concat("GameSheets/", row.storyDoc, "/Outro ", key, ".json"), Concat("Level/", id, ".template.json")}) {
            const std::string text = Content::Read(Concat("resources/", file)).value_or("");
            // The |= evaluates its right side even when isNew is already true, so the remaining
            // names are recorded too and cannot make a later level look new.
            for (std::sregex_iterator match(text.begin(), text.end(), NAMES), end; match != end; ++match)
                isNew |= named.insert((*match)[1].str() + (*match)[2].str()).second;
        }
        if (isNew) levels.push_back(id);
    }
    if (!std::ranges::count(levels, last)) levels.push_back(last);
    return levels;
}

// Reads on from part to part, and begins anew when it has left the level at a new minigame.
void MinigameLifeTest::Visit(const std::string& level) {
    SCOPED_TRACE(level);
    M::MM()->PlayLevel(level);
    AwaitContent(ContentType::GamePlay);
    const auto hasNews = [] {
        // A story bubble is used up here and counts as no news for this check, whatever else is
        // going on.
        if (std::exchange(M::LM()->storyBubble, false)) return false;
        return IsMinigameRunning() || IsPlaying(TimelineType::Gameplay) || IsOver();
    };
    while (true) {
        ASSERT_TRUE(StepUntil(hasNews, 120)) << "the level stands still";
        if (IsMinigameRunning()) {
            // The repeated visit ends because Meet has put the name into met: next time the same
            // minigame is skipped and the loop goes on past it.
            if (!Meet(*M::LM()->currGameplay)) return Visit(level);
        } else if (IsPlaying(TimelineType::Gameplay)) {
            StepSeconds(1);
            // Stations are tried before the timeline is skipped, while there is still gameplay to
            // return to.
            LaunchFromStations();
            M::LM()->SkipCurrentTimeline(true, true);
        } else {
            return;
        }
    }
}

// False when it was new: then the level has been left in the middle of it.
bool MinigameLifeTest::Meet(Minigame& game) {
    SCOPED_TRACE(game.object->name);
    const Ref<Minigame> it = &game;
    if (met.insert(game.object->name).second) {
        Disturb(game);
        Play(ContentType::MapMenu);
        EXPECT_FALSE(M::LM()->minigameIsActive);
        return false;
    }
    StepSeconds(.5);
    // The reference is tested again because the minigame may have gone during the steps before.
    if (it) it->OnMinigameSkip();
    StepSeconds(.5);
    return true;
}

void MinigameLifeTest::LaunchFromStations() {
    // A launcher without a minigame drops out before its name is read, and two stations that share
    // a minigame test it once.
    for (MinigameLauncher* launcher : Scenes::FindAll<MinigameLauncher>())
        if (launcher->minigame && met.insert(launcher->minigame->object->name).second) LaunchTwiceAtOnce(*launcher);
}

void MinigameLifeTest::LaunchTwiceAtOnce(MinigameLauncher& launcher) {
    SCOPED_TRACE(launcher.minigame->object->name);
    const Ref<Minigame> game = launcher.minigame;
    int reports = 0;
    // No step lies between the two launches, so the second arrives while the first is unfinished.
    // Either outcome of a launch adds one to reports.
    for (int launch = 0; launch < 2; ++launch)
        launcher.OnActionStart(
            M::LM()->GetMainOperative(), [&] { ++reports; }, [&] { ++reports; });
    StepSeconds(.5);
    Disturb(*game);
    EXPECT_EQ(reports, 0);
    game->OnMinigameFinish(false);
    StepSeconds(.5);
    // Ending the first launch must report once and bring up the second, which the close button
    // then ends for a total of two.
    EXPECT_EQ(reports, 1);
    EXPECT_TRUE(game->IsActive()) << "the second launch";
    game->OnCloseMiniGameByX();
    StepSeconds(.5);
    EXPECT_EQ(reports, 2);
    ExpectTheLevelGoesOn();
}

// Restless fingers, the pause popup, and Escape, which only ends what can be closed.
void MinigameLifeTest::Disturb(Minigame& game) {
    const Ref<Minigame> it = &game;
    const MinigamePopup& frame = *M::UI()->minigamePopup1024x768;
    StepSeconds(.5);
    if (frame.IsListed()) {
        const Rect picture = Canvas::ScreenRect(At("MinigamePopup/Window/Picture"));
        // The strokes cross the picture diagonally: .1 runs from (.1, .2) to (.9, .8), and .9 runs
        // the other way across.
        for (const float x : {.1f, .35f, .65f, .9f}) {
            Finger::Drag(picture.At({x, .2f}), picture.At({1 - x, .8f}), .2f);
            while (Finger::Move()) Step();
            StepSeconds(.1);
        }
    }
    if (!it->IsActive()) return;  // a letter is read with one tap

    // Losing and regaining focus must leave the game paused. The first Escape then closes the
    // pause only, and the minigame has to be still active.
    App::SetFocus(false);
    App::SetFocus(true);
    StepSeconds(.5);
    EXPECT_TRUE(M::MM()->IsPaused());
    ScriptedDevice::Strike(Key::Escape);
    StepSeconds(1);
    EXPECT_FALSE(M::MM()->IsPaused());
    EXPECT_TRUE(it->IsActive()) << "the pause ended it";

    it->OnMinigameRestart();
    StepSeconds(.2);
    ScriptedDevice::Strike(Key::Escape);
    StepSeconds(.5);
    EXPECT_TRUE(it->IsActive()) << "Escape ended it";
}

void MinigameLifeTest::ExpectTheLevelGoesOn() {
    EXPECT_TRUE(M::LM()->IsMainGameplayCurrent() && !M::LM()->MainGameplay()->isPaused &&
                !M::LM()->currentTimeline->isPaused);
    EXPECT_TRUE(StepUntil([] { return M::UI()->openPopups.empty(); }, 3)) << "the reward stays";
    int jobs = 0;
    const Tracked listener;
    M::EM()->OperativeTargetAdded.Subscribe(&listener, [&] { ++jobs; });
    for (const ItemMaker* maker : Scenes::FindAll<ItemMaker>()) {
        // Stations without a collider cannot be tapped, and once a tap has added a target the rest
        // are left alone.
        if (jobs > 0 || !maker->object->Get<Collider>()) continue;
        Finger::Tap(*maker->object);
        StepSeconds(.2);
    }
    EXPECT_GT(jobs, 0) << "no tap reaches the level";
}

TEST_P(MinigameLifeTest, SurvivesWhatPlayersDoAndGivesTheLevelBack) {
    StartGame();
    for (const std::string& level : LevelsWithMinigames()) Visit(level);
    // Without this check a run that met no minigame would pass with nothing tested.
    EXPECT_THAT(met, testing::Not(testing::IsEmpty()));
}

INSTANTIATE_TEST_SUITE_P(Places, MinigameLifeTest, testing::Values('1', '2', '3', '4'));

}  // namespace
