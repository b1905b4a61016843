#pragma once

// What the screen shows. Levels and cutscenes are both played as levels.
enum class ContentType {
    None = -1,
    SplashScreen,
    MainMenu,
    MapMenu,
    GamePlay,
    CutsceneIntro,
    CutsceneOutro,
    CutsceneCredits,
    Collectibles,
    StoryAchievements = 9,
    Episodes,
};

enum class GameplayType { Singleplayer, Multiplayer };
