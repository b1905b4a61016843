/*
 * Lists the fields that the scene can set and, at initialisation, copies the switches among them
 * into `C`, where other code reads them without needing this component. The copy is made once, so
 * a field changed after `Init` does not reach `C`. Fields that are not copied can be reached
 * through `MainManager::Config`, which points here from the first step of `Init` on.
 */
#include "core/config/MainConfig.h"

#include "core/C.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "data/records/EpisodeData.h"
#include "data/records/PreviouslyGameData.h"
#include "data/records/SeasonData.h"
#include "engine/app/Options.h"
#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"

template class Registered<MainConfig>;

void HowToPlayHint::Describe(Class<HowToPlayHint>& table) {
    table.Field<&HowToPlayHint::text>();
    table.Field<&HowToPlayHint::sprite>();
}

// Every field of the header has its row here. A new one needs a row too, and the compiler does not
// notice when it is missing. The groups follow the order of the header, which makes the two easy
// to compare.
void MainConfig::Describe(Class<MainConfig>& table) {
    table.Field<&MainConfig::mainDocument>();
    table.Field<&MainConfig::mainWorksheet>();
    table.Field<&MainConfig::levelsWorksheet>();
    table.Field<&MainConfig::chaptersWorksheet>();
    table.Field<&MainConfig::balanceWorksheet>();
    table.Field<&MainConfig::masterValuesWorksheet>();
    table.Field<&MainConfig::inGamePurchasesWorksheet>();
    table.Field<&MainConfig::upgradesWorksheet>();
    table.Field<&MainConfig::upgradesBalanceWorksheet>();
    table.Field<&MainConfig::tutorialsWorksheet>();
    table.Field<&MainConfig::f2pDocument>();
    table.Field<&MainConfig::dailyTasksWorksheet>();

    table.Field<&MainConfig::debugMode>();
    table.Field<&MainConfig::onlineMode>();
    table.Field<&MainConfig::showEnvironment>();
    table.Field<&MainConfig::enableAchievements>();
    table.Field<&MainConfig::enableCollectibles>();
    table.Field<&MainConfig::enableScenePreview>();
    table.Field<&MainConfig::collectiblesRequiredLevel>();
    table.Field<&MainConfig::showMissingTranslationSign>();
    table.Field<&MainConfig::missingTranslationSign>();
    table.Field<&MainConfig::showTranslationSign>();
    table.Field<&MainConfig::translationSign>();

    table.Field<&MainConfig::outroDelay>();
    table.Field<&MainConfig::loadingScreenMinTime>();
    table.Field<&MainConfig::projectLoadingScreenHints>();
    table.Field<&MainConfig::howToPlayHints>();
    table.Field<&MainConfig::useController>();
    table.Field<&MainConfig::disableHintsAfterCertainLevel>();
    table.Field<&MainConfig::lastLevelWithHints>();
    table.Field<&MainConfig::isOutroOnJournal>();
    table.Field<&MainConfig::disallowCombo>();

    table.Field<&MainConfig::enableFreeToPlay>();
    // Works together with the next field: at the defaults, lives refill from none to the full 5 in
    // 5 * 20 = 100 minutes.
    table.Field<&MainConfig::startLivesCount>();
    table.Field<&MainConfig::retrieveLifeOvertime>();
    table.Field<&MainConfig::rewardedDaysCap>();
    table.Field<&MainConfig::returnRewardDaysCap>();
    table.Field<&MainConfig::lifeCost>();
    table.Field<&MainConfig::dailyLivesAdsLimit>();
    table.Field<&MainConfig::dailyDoubleCoinsAdsLimit>();
    table.Field<&MainConfig::dailyTasksUnlockLevel>();

    table.Field<&MainConfig::seasons>();
    table.Field<&MainConfig::dummyEpisodeData>();
    table.Field<&MainConfig::previouslyOnGame>();
    table.Field<&MainConfig::defaultLockedSeasonSprite>();

    table.Field<&MainConfig::versionString>();
    table.Field<&MainConfig::externalBundleHostURL>();
    table.Field<&MainConfig::requireFullDownload>();
    // Held in 64 bits, as a number of bytes from 4 GiB up does not fit in 32.
    table.Field<&MainConfig::fullDownloadSize>();
}

void MainConfig::Init() {
    MainManager::Config = this;
    C::IF_ENABLE_ACHIEVEMENTS = enableAchievements;
    C::IF_ENABLE_COLLECTIBLES = enableCollectibles;
    C::IF_ENABLE_SCENE_PREVIEW = enableScenePreview;
    C::IF_ENABLE_FREE_TO_PLAY = enableFreeToPlay;
    C::COLLECTIBLES_REQUIRED_LEVEL = collectiblesRequiredLevel;
    C::IF_SHOW_ENVIRONMENT = showEnvironment;
    C::IF_SHOW_TRANSLATION = showTranslationSign;
    C::IF_SHOW_MISSING_TRANSLATION = showMissingTranslationSign;
    C::MISSING_TRANSLATION_SIGN = missingTranslationSign;
    C::TRANSLATION_SIGN = translationSign;
    // Either source is enough: the `debug` option turns the mode on where the scene leaves it off,
    // but nothing given at start-up turns it off where the scene has it on.
    C::IF_DEBUG_MODE = debugMode || Options::Has("debug");
    C::IF_ONLINE_MODE = onlineMode;
    C::LOADING_SCREEN_MIN_TIME = loadingScreenMinTime;
    // Comes last, so that whatever it reads from `C` or `MainManager::Config` is already that of
    // this configuration.
    M::DM()->Init();
}
