/*
 * Runs the whole game inside a test: launching, waiting for a kind of content, playing levels,
 * quitting and restarting. Waiting steps frames and skips cutscenes and intros on the way, and
 * throws when the goal is not reached in time. The game's global state is cleared before and after
 * a test; quitting within a test keeps options and store, so a restart finds them again.
 */
#include "support/GameTest.h"

#include "core/config/MainConfig.h"
#include "data/sheets/main/LevelSheet.h"
#include "engine/app/App.h"
#include "engine/app/Options.h"
#include "engine/base/Time.h"
#include "engine/files/Store.h"
#include "engine/resources/Content.h"
#include "level/LevelManager.h"
#include "level/timeline/Timeline.h"

namespace {

// All that the end of the process would take with it, but for the store.
void ForgetGame() {
    // Scenes go first, while the managers reset below are still there.
    Scenes::UnloadAll();
    Routines::StopAll();
    M::Reset();
    MainManager::ResetStatics();
    C::Reset();
    DebugManager::Clean();
    App::Reset();
}

void ForgetEverything() {
    ForgetGame();
    Options::Reset();
    Store::Close();
}

// As the player's button does, once a frame; its lines would wait for a tap.
void SkipCutscene() {
    const Timeline* const timeline = M::LM()->currentTimeline;
    if (timeline && timeline->started && M::LM()->levelData->type == C::CUTSCENE_TAG)
        M::LM()->SkipCurrentTimeline(true, false);
}

}  // namespace

GameTest::GameTest() { ForgetEverything(); }
GameTest::~GameTest() { ForgetEverything(); }

void GameTest::LayOver(std::string_view layer) {
    Content::Mount(Content::Home().parent_path() / "tests/content" / layer);
    // Mounted again after the layer, so that the test's own files stay on top of it.
    Content::Mount(folder.path / "content");
}

void GameTest::Launch(std::string_view edition) {
    Options::Set("edition", edition);
    Scenes::LoadNow(Scenes::FIRST);
}

void GameTest::StartGame(std::string_view edition) {
    Options::Set("no-splash");
    Launch(edition);
    AwaitContent(ContentType::MainMenu);
    // Without this flag the game keeps its tutorials. The changes below are made again at each
    // start, as ForgetGame resets what they touch.
    if (!taught) return;
    DebugManager::DisableAllTutorials();
    MainManager::Config->rewardedDaysCap = 0;
}

void GameTest::QuitGame() {
    // Comes before ForgetGame, while there are still components to be told.
    ComponentCalls::Quit();
    ForgetGame();
    Time::SetScale(1);
}

void GameTest::RestartGame() {
    QuitGame();
    // The edition is still known here, because QuitGame leaves the options alone.
    StartGame(Options::Get("edition"));
}

void GameTest::AwaitContent(ContentType content) {
    const auto isThere = [&] {
        if (M::MM()->IsLoadingScene()) return false;
        if (M::MM()->GetContentType() != content) SkipCutscene();
        // Asked afresh, as the skip may have changed the content or begun to load a scene.
        return M::MM()->GetContentType() == content && !M::MM()->IsLoadingScene();
    };
    if (StepUntil(isThere)) return;
    throw std::runtime_error(Concat("expected ", EnumName(content), ", and the game stands at ",
                                    EnumName(M::MM()->GetContentType()), "\n", Join(log.errors, "\n")));
}

void GameTest::Play(ContentType content) {
    M::MM()->PlayContent(content, M::MM()->GetContentType());
    AwaitContent(content);
}

void GameTest::PlayLevel(const std::string& levelID) {
    M::MM()->PlayLevel(levelID);
    AwaitGameplay();
}

void GameTest::AwaitGameplay() {
    AwaitContent(ContentType::GamePlay);
    const auto isInGameplay = [] {
        // Skipping may start the gameplay at once, so the check follows in the same frame.
        if (IsPlaying(TimelineType::Intro)) M::LM()->SkipCurrentTimeline(true, true);
        return IsPlaying(TimelineType::Gameplay);
    };
    if (!StepUntil(isInGameplay))
        throw std::runtime_error(Concat("the gameplay of ", M::LM()->levelId, " does not begin"));
}

bool GameTest::IsPlaying(TimelineType part) {
    const Timeline* const timeline = M::LM()->currentTimeline;
    return !M::MM()->IsLoadingScene() && timeline && timeline->started && !timeline->finished && timeline->type == part;
}

void GameTest::WriteSheet(std::string_view path, const std::vector<std::vector<std::string>>& rows) {
    std::vector<std::string> lines;
    // Rows are copied, as their cells are quoted in place. The rows {a, 1} and {b, 2} become
    // {"values": [["a", "1"], ["b", "2"]]} with a line break between rows; numbers stay strings.
    for (std::vector<std::string> cells : rows) {
        for (std::string& cell : cells) cell = Json::Quote(cell);
        lines.push_back(Concat('[', Join(cells, ", "), ']'));
    }
    WriteContent(Concat("resources/GameSheets/", path, ".json"), Concat("{\"values\": [", Join(lines, ",\n"), "]}"));
}
