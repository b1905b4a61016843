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
    table.Field("text", &HowToPlayHint::text);
    table.Field("sprite", &HowToPlayHint::sprite);
}

void MainConfig::Describe(Class<MainConfig>& table) {
    table.Field("mainDocument", &MainConfig::mainDocument);
    table.Field("mainWorksheet", &MainConfig::mainWorksheet);
    table.Field("levelsWorksheet", &MainConfig::levelsWorksheet);
    table.Field("chaptersWorksheet", &MainConfig::chaptersWorksheet);
    table.Field("balanceWorksheet", &MainConfig::balanceWorksheet);
    table.Field("masterValuesWorksheet", &MainConfig::masterValuesWorksheet);
    table.Field("inGamePurchasesWorksheet", &MainConfig::inGamePurchasesWorksheet);
    table.Field("upgradesWorksheet", &MainConfig::upgradesWorksheet);
    table.Field("upgradesBalanceWorksheet", &MainConfig::upgradesBalanceWorksheet);
    table.Field("tutorialsWorksheet", &MainConfig::tutorialsWorksheet);
    table.Field("f2pDocument", &MainConfig::f2pDocument);
    table.Field("dailyTasksWorksheet", &MainConfig::dailyTasksWorksheet);

    table.Field("debugMode", &MainConfig::debugMode);
    table.Field("onlineMode", &MainConfig::onlineMode);
    table.Field("showEnvironment", &MainConfig::showEnvironment);
    table.Field("enableAchievements", &MainConfig::enableAchievements);
    table.Field("enableCollectibles", &MainConfig::enableCollectibles);
    table.Field("enableScenePreview", &MainConfig::enableScenePreview);
    table.Field("collectiblesRequiredLevel", &MainConfig::collectiblesRequiredLevel);
    table.Field("showMissingTranslationSign", &MainConfig::showMissingTranslationSign);
    table.Field("missingTranslationSign", &MainConfig::missingTranslationSign);
    table.Field("showTranslationSign", &MainConfig::showTranslationSign);
    table.Field("translationSign", &MainConfig::translationSign);

    table.Field("outroDelay", &MainConfig::outroDelay);
    table.Field("loadingScreenMinTime", &MainConfig::loadingScreenMinTime);
    table.Field("projectLoadingScreenHints", &MainConfig::projectLoadingScreenHints);
    table.Field("howToPlayHints", &MainConfig::howToPlayHints);
    table.Field("useController", &MainConfig::useController);
    table.Field("disableHintsAfterCertainLevel", &MainConfig::disableHintsAfterCertainLevel);
    table.Field("lastLevelWithHints", &MainConfig::lastLevelWithHints);
    table.Field("isOutroOnJournal", &MainConfig::isOutroOnJournal);
    table.Field("disallowCombo", &MainConfig::disallowCombo);

    table.Field("enableFreeToPlay", &MainConfig::enableFreeToPlay);
    table.Field("startLivesCount", &MainConfig::startLivesCount);
    table.Field("retrieveLifeOvertime", &MainConfig::retrieveLifeOvertime);
    table.Field("rewardedDaysCap", &MainConfig::rewardedDaysCap);
    table.Field("returnRewardDaysCap", &MainConfig::returnRewardDaysCap);
    table.Field("lifeCost", &MainConfig::lifeCost);
    table.Field("dailyLivesAdsLimit", &MainConfig::dailyLivesAdsLimit);
    table.Field("dailyDoubleCoinsAdsLimit", &MainConfig::dailyDoubleCoinsAdsLimit);
    table.Field("dailyTasksUnlockLevel", &MainConfig::dailyTasksUnlockLevel);

    table.Field("seasons", &MainConfig::seasons);
    table.Field("dummyEpisodeData", &MainConfig::dummyEpisodeData);
    table.Field("previouslyOnGame", &MainConfig::previouslyOnGame);
    table.Field("defaultLockedSeasonSprite", &MainConfig::defaultLockedSeasonSprite);

    table.Field("versionString", &MainConfig::versionString);
    table.Field("externalBundleHostURL", &MainConfig::externalBundleHostURL);
    table.Field("requireFullDownload", &MainConfig::requireFullDownload);
    table.Field("fullDownloadSize", &MainConfig::fullDownloadSize);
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
    C::IF_DEBUG_MODE = debugMode || Options::Has("debug");
    C::IF_ONLINE_MODE = onlineMode;
    C::LOADING_SCREEN_MIN_TIME = loadingScreenMinTime;
    M::DM()->Init();
}
