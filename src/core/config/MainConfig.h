#pragma once

#include <string>
#include <vector>

#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"

class Sprite;
struct EpisodeData;
struct PreviouslyGameData;
struct SeasonData;

// One row of the how-to-play panel.
struct HowToPlayHint {
    std::string text;
    Asset<Sprite> sprite;

    static void Describe(Class<HowToPlayHint>& table);
};

// The general configuration of an edition. The scene sets it; the game only reads it.
class MainConfig : public Component {
public:
    // Becomes `MainManager::Config`, and copies the switches into `C`.
    void Init();

    std::string mainDocument;
    std::string mainWorksheet = "Main";
    std::string levelsWorksheet = "Levels";
    std::string chaptersWorksheet = "Chapters";
    std::string balanceWorksheet = "Balance";
    std::string masterValuesWorksheet = "MasterValues";
    std::string inGamePurchasesWorksheet = "InGamePurchases";
    std::string upgradesWorksheet = "Upgrades";
    std::string upgradesBalanceWorksheet = "UpgradesBalance";
    std::string tutorialsWorksheet = "Tutorials";
    std::string f2pDocument;
    std::string dailyTasksWorksheet = "DailyTasks";

    bool debugMode = false;
    bool onlineMode = false;  // sheets come from the streaming folder
    bool showEnvironment = true;
    bool enableAchievements = true;
    bool enableCollectibles = true;
    bool enableScenePreview = true;  // the journal leads to the gallery
    std::string collectiblesRequiredLevel;
    bool showMissingTranslationSign = true;
    std::string missingTranslationSign = "#";
    bool showTranslationSign = false;
    std::string translationSign = "%";

    float outroDelay = 3;                                // seconds between the end of a gameplay and what follows it
    float loadingScreenMinTime = 3;                      // seconds
    std::vector<std::string> projectLoadingScreenHints;  // text ids
    std::vector<HowToPlayHint> howToPlayHints;
    bool useController = false;
    bool disableHintsAfterCertainLevel = false;
    std::string lastLevelWithHints;
    bool isOutroOnJournal = false;
    bool disallowCombo = false;  // a register serves one guest at a time

    bool enableFreeToPlay = false;
    int startLivesCount = 5;        // also the most that refill
    int retrieveLifeOvertime = 20;  // minutes a life
    int rewardedDaysCap = 7;        // days in the cycle of daily rewards
    int returnRewardDaysCap = 5;    // days of absence that earn the return reward
    int lifeCost = 100;             // in the premium currency
    int dailyLivesAdsLimit = 3;
    int dailyDoubleCoinsAdsLimit = 3;
    std::string dailyTasksUnlockLevel = "2_3";

    std::vector<Asset<SeasonData>> seasons;
    Asset<EpisodeData> dummyEpisodeData;
    Asset<PreviouslyGameData> previouslyOnGame;
    Asset<Sprite> defaultLockedSeasonSprite;

    std::string versionString;  // of the downloadable content; follows the host's address without a separator
    std::string externalBundleHostURL;
    bool requireFullDownload = false;
    uint64_t fullDownloadSize = 0;  // bytes

    static void Describe(Class<MainConfig>& table);
};
