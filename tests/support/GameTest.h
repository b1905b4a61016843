#pragma once

#include "core/C.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "support/EngineTest.h"

// The real game with its real content, without splash screens and with its store in memory. Files that a test writes
// with `WriteContent` or `WriteSheet` before it starts the game win over the game's own.
class GameTest : public EngineTest {
protected:
    static constexpr auto PREMIUM = "premium", FREE_TO_PLAY = "f2p";

    GameTest();
    ~GameTest() override;

    // Lays a folder of `tests/content` over the game's own; the test's files still win. The fixed story has levels,
    // chapters and upgrades that stay as they are when the game gets new ones: for tests that name or count levels.
    void LayOver(std::string_view layer);
    static constexpr auto FIXED_STORY = "fixed-story";

    // Up to the main menu, through a new player's intro. Throws when the game does not get there.
    void StartGame(std::string_view edition = PREMIUM);

    bool taught = true;  // false: a newcomer, who gets the tutorials, and the daily reward on the map

    // Only loads the first scene, for tests that watch the start-up.
    void Launch(std::string_view edition = PREMIUM);

    // As closing the window and starting again would; the store stays.
    void QuitGame();
    void RestartGame();

    // These step until the content is on the screen, skipping cutscenes on the way, and throw when it does not come.
    void AwaitContent(ContentType content);
    void Play(ContentType content);
    void PlayLevel(const std::string& levelID);  // up to the start of its gameplay
    void AwaitGameplay();                        // of the level that is loading; it skips the intro

    static bool IsPlaying(TimelineType part);  // the level's script is in it

    // A worksheet from its rows, the column names first: WriteSheet("main/Levels", {{"#level"}, {"1_1"}}).
    void WriteSheet(std::string_view path, const std::vector<std::vector<std::string>>& rows);
};
