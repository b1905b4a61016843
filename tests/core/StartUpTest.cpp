/*
 * Follows the program from launch to its first content under different editions, options,
 * connections and saved data. LaunchAndListen stops at the splash screens, and only after
 * EndSplash does the configuration appear, followed by the interface, ApplicationStarted and the
 * first content; `heard` keeps that order. StartGame goes all the way in one call. What is in
 * Store outlives QuitGame, so many tests start twice and compare what the second start makes of
 * the first one's data.
 */
#include "core/EventManager.h"
#include "core/config/ConfigManager.h"
#include "core/config/DefaultPublishingManager.h"
#include "core/config/MainConfig.h"
#include "core/delivery/DownloadManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/app/Options.h"
#include "engine/base/Time.h"
#include "engine/device/Device.h"
#include "engine/files/Store.h"
#include "meta/achievements/AchievementsConfig.h"
#include "support/GameTest.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/widgets/Text.h"

using testing::Contains, testing::ElementsAre, testing::HasSubstr, testing::IsEmpty;

namespace {

class StartUpTest : public GameTest {
protected:
    // With an empty splash scene, whose two flags the test sets itself.
    void LaunchAndListen(std::string_view edition = PREMIUM) {
        WriteContent("scenes/splash.json", "[]");
        Launch(edition);
        EventManager& hub = *M::EM();
        // A test may launch more than once, and the entries of an earlier run would spoil the
        // exact lists compared later.
        heard.clear();
        hub.UIInitialized.Subscribe(&hub, [this] { heard.push_back("interface"); });
        hub.ApplicationStarted.Subscribe(&hub, [this] { heard.push_back("started"); });
        hub.ContentLoaded.Subscribe(&hub, [this](ContentType type, auto, auto) { heard.emplace_back(EnumName(type)); });
    }

    // Both flags are needed: with splashAssetsReady alone the start keeps waiting, as the test of
    // the configuration shows.
    static void EndSplash() { MainManager::splashAssetsReady = MainManager::splashScreensDone = true; }

    std::vector<std::string> heard;
};

TEST_F(StartUpTest, EachEditionPlaysTheIntroOnceAndThenOpensOnTheMainMenu) {
    for (const std::string_view edition : {PREMIUM, FREE_TO_PLAY}) {
        SCOPED_TRACE(edition);
        const bool isFreeToPlay = edition == FREE_TO_PLAY;
        LaunchAndListen(edition);
        EndSplash();
        AwaitContent(ContentType::MainMenu);
        EXPECT_THAT(heard, ElementsAre("interface", "started", "CutsceneIntro", "MainMenu"));
        EXPECT_EQ(C::IF_ENABLE_FREE_TO_PLAY, isFreeToPlay);
        // In the premium edition both sheets stay null, so code that reads them has to check the
        // edition or the pointer first.
        EXPECT_EQ(M::MM()->inGamePurchasesSheet != nullptr, isFreeToPlay);
        EXPECT_EQ(M::MM()->dailyTasksSheet != nullptr, isFreeToPlay);
        EXPECT_FALSE(Scenes::Named("splash"));

        // The second start finds the profile of the first, so the intro is skipped and the menu
        // comes directly.
        QuitGame();
        LaunchAndListen(edition);
        EndSplash();
        AwaitContent(ContentType::MainMenu);
        EXPECT_THAT(heard, ElementsAre("interface", "started", "MainMenu"));
        EXPECT_EQ(M::MM()->LevelID(), "1_1");
        EXPECT_FALSE(M::PP()->IsFirstLaunch());
        QuitGame();
        // Without this the next edition would find a profile and skip the intro that its first run
        // is expected to play.
        Store::Wipe();
    }
}

TEST_F(StartUpTest, TheConfigurationWaitsForTheEndOfTheSplashScreens) {
    LaunchAndListen();
    MainManager::splashAssetsReady = true;
    StepSeconds(2);
    EXPECT_FALSE(M::CFG());

    EndSplash();
    StepSeconds(.3);
    EXPECT_TRUE(MainManager::Config);
}

TEST_F(StartUpTest, QuittingDuringTheSplashScreensLeavesTheSavedGameAlone) {
    StartGame();
    QuitGame();
    const std::string saved = Store::GetText("PlayerProfile0");
    // Guards the comparison at the end, which would prove nothing if the first run had saved no
    // game.
    ASSERT_THAT(saved, HasSubstr("1_1"));

    Options::Reset();
    LaunchAndListen();
    StepSeconds(1);
    // At this point no profile has been loaded, so quitting has nothing it could write over slot
    // 0.
    ComponentCalls::Quit();
    EXPECT_FALSE(M::HasProfile());
    EXPECT_EQ(Store::GetText("PlayerProfile0"), saved);
}

TEST_F(StartUpTest, WithoutItsLevelsTheGameReachesTheMenuAndOverwritesNoSlot) {
    StartGame();
    QuitGame();
    const std::string saved = Store::GetText("PlayerProfile0");

    // Cut off in the middle, so the text is no valid JSON and yields no levels. The profile of
    // such a run must not replace the good one in the slot.
    WriteContent("resources/GameSheets/main/Levels.json", "{\"values\": [[");
    StartGame();
    EXPECT_THAT(DebugManager::errorLog, Contains("MainDocument/Levels holds no levels"));
    QuitGame();
    EXPECT_EQ(Store::GetText("PlayerProfile0"), saved);
    TakeErrors();
}

TEST_F(StartUpTest, ALevelToBeginInThatIsNoneIsToldAndTheMenuOpens) {
    Options::Set("debug");
    // Names the level to begin in and has to be set before the start reads it; the level sheet has
    // no row for 1_40.
    MainManager::SceneName = "1_40";
    StartGame();
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("There is no level 1_40 to begin in.")));
}

TEST_F(StartUpTest, OnlyFreeToPlayWaitsForAConnection) {
    // The premium start has to get through without a connection. It also uses up the first launch,
    // which is why the list at the end has no intro.
    Device::SetReachability(Reachability::None);
    StartGame(PREMIUM);
    QuitGame();

    LaunchAndListen(FREE_TO_PLAY);
    M::DWM()->OnConnectionRestoredAfterOfflinePopup.Subscribe(M::EM().Get(), [&] { heard.push_back("connected"); });
    EndSplash();
    StepSeconds(3);
    // The wait lies between the interface and ApplicationStarted, so listeners of the latter can
    // count on a connection in this edition.
    EXPECT_THAT(heard, ElementsAre("interface"));

    Device::SetReachability(Reachability::Carrier);
    AwaitContent(ContentType::MainMenu);
    EXPECT_THAT(heard, ElementsAre("interface", "connected", "started", "MainMenu"));
}

TEST_F(StartUpTest, ConsentComesBeforeTheIntro) {
    LaunchAndListen();
    // ApplicationStarted comes after the publishing manager exists and before the first content is
    // chosen, so the demand for consent still takes effect. The menu then opens although this is a
    // first launch.
    M::EM()->ApplicationStarted.Subscribe(
        M::EM().Get(), [] { Scenes::Find<DefaultPublishingManager>()->requirePrivacyPolicy = true; });
    EndSplash();
    AwaitContent(ContentType::MainMenu);
    EXPECT_THAT(heard, ElementsAre("interface", "started", "MainMenu"));
    EXPECT_FALSE(C::PRIVACY_POLICY_ACCEPTED());

    M::CFG()->publishingManager->Init();
    EXPECT_TRUE(C::PRIVACY_POLICY_ACCEPTED());
    // The intro was only put off: once consent is given, it is the next content.
    M::MM()->PlayNextContent();
    EXPECT_EQ(M::MM()->GetContentType(), ContentType::CutsceneIntro);
}

TEST_F(StartUpTest, ThePlayerIsToldOnceThatSavingFails) {
    // Creates a plain file and then asks for a database beneath it. A file cannot be a folder, so
    // the store cannot be opened there.
    Store::Open(folder.Write("no folder", "") / "saves.db");
    StartGame(FREE_TO_PLAY);
    Step();
    const ConfirmationPopup& message = *M::UI()->confirmationPopup;
    ASSERT_TRUE(message.IsListed());
    EXPECT_EQ(message.titleText->GetText(), "Saving does not work");

    // The message must not come back with later content, even though the store still cannot write.
    Play(ContentType::MapMenu);
    StepSeconds(2);
    EXPECT_FALSE(message.IsListed());
    QuitGame();
    // Each also holds for an empty list, so this limits what the errors may be about and does not
    // demand that there are any.
    EXPECT_THAT(TakeErrors(), testing::Each(testing::HasSubstr("saves.db")));
}

TEST_F(StartUpTest, ThePlayerIsToldWhoseGameCouldNotBeRead) {
    StartGame();
    M::PP()->SetCurrentName("Ada");
    M::PP()->Save();
    QuitGame();
    // Only the slot is spoilt. The name in the message therefore has to come from another entry of
    // the store.
    Store::SetText("PlayerProfile0", "{");
    StartGame();
    const ConfirmationPopup& message = *M::UI()->confirmationPopup;
    ASSERT_TRUE(StepUntil([&] { return message.IsListed(); }));
    EXPECT_THAT(message.descriptionText->GetText(), HasSubstr("The game of Ada could not be read"));
    EXPECT_FALSE(Store::Has("LostPlayers")) << "the next start says it again";
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Save slot 0 is damaged")));
}

TEST_F(StartUpTest, ContinuesInTheLastLevelInDebugModeOnly) {
    // The run without debug mode comes first, because the option stays set once it is given.
    for (const bool debug : {false, true}) {
        if (debug) Options::Set("debug");
        C::SetBoolKeyStore(C::CONTINUE_AFTER_RESTART_KEY, true);
        Store::SetText(C::CONTINUE_SCENE_NAME_KEY, "1_2");
        LaunchAndListen();
        EndSplash();
        AwaitContent(debug ? ContentType::GamePlay : ContentType::MainMenu);
        EXPECT_EQ(M::MM()->LevelID() == "1_2", debug);
        // The stored level is used up by either run, even by the one that ignores it, so the loop
        // stores it anew each time.
        EXPECT_THAT(Store::GetText(C::CONTINUE_SCENE_NAME_KEY), IsEmpty());
        EXPECT_FALSE(Scenes::Named("splash"));
        QuitGame();
    }
}

TEST_F(StartUpTest, ALocationOpenedByItselfStartsTheGameInItsFirstLevel) {
    Options::Set("debug");
    // Skips Launch, as when a location is opened directly. The game still has to start around it,
    // in 2_1, the first level of location 2, as if the player had come from the map.
    Scenes::LoadNow("2_inn");
    Step(2);
    AwaitContent(ContentType::GamePlay);
    EXPECT_EQ(M::MM()->LevelID(), "2_1");
    EXPECT_EQ(M::MM()->GetSourceContentType(), ContentType::MapMenu);
}

TEST_F(StartUpTest, TheConfigurationOpenedByItselfStartsTheGame) {
    Options::Set("no-splash");
    Scenes::LoadNow("config");
    Step(3);
    AwaitContent(ContentType::MainMenu);
    // The scene opened by hand brings a ConfigManager of its own, and the start that follows must
    // not leave a second one.
    EXPECT_EQ(Scenes::FindAll<ConfigManager>().size(), 1u);
}

TEST_F(StartUpTest, AFirstSceneWithoutItsManagerIsToldOnceAndNotLoadedAgainAndAgain) {
    // The replaced first scene has the root of a location but no manager. Such a root asks for the
    // first scene, so without a stop it would be loaded over and over, and ten steps would give
    // more than one error.
    WriteContent(Concat("scenes/", Scenes::FIRST, ".json"), R"([{"name": "2_inn", "Root::Root": {}}])");
    Scenes::LoadNow("2_inn");
    Step(10);
    EXPECT_THAT(TakeErrors(), ElementsAre("CRITICAL ERROR: Loading of scene containing Manager.Main failed"));
}

TEST_F(StartUpTest, SwitchesAreCopiedOnceButForDebugAndOnlineMode) {
    WriteContent("scenes/config.json", R"([{"name": "Config", "from": "Config/Game",
                                            "MainConfig": {"enableAchievements": false, "translationSign": "~"}}])");
    StartGame();
    EXPECT_FALSE(M::CFG()->achievementConfig->initialized);

    MainConfig& config = *MainManager::Config;
    // The sign in C stays `~` because it was copied at the start. Online mode is seen in C after a
    // change in the configuration, and debug mode in the configuration after a change in C.
    config.translationSign = "!";
    config.onlineMode = true;
    C::IF_DEBUG_MODE = true;
    EXPECT_EQ(C::TRANSLATION_SIGN, "~");
    EXPECT_TRUE(C::IF_ONLINE_MODE);
    EXPECT_TRUE(config.debugMode);
}

TEST_F(StartUpTest, AStoredLanguageWinsOverThatOfTheDevice) {
    StartGame();
    using enum C::SupportedLanguages;
    // `zh-Hant` is a known stored name and wins over German. `zhHant` without the hyphen is not,
    // so the device decides, and de-AT gives German whatever the region. French is not supported
    // and ends in English, as does having no name at all.
    const std::tuple<const char*, const char*, C::SupportedLanguages> cases[] = {
        {"zh-Hant", "de-DE", zhHant}, {"zhHant", "de-AT", de}, {"", "ja-JP", ja}, {"", "fr-FR", en}, {"", "", en}};
    for (const auto& [stored, culture, language] : cases) {
        Device::SetCultureName(culture);
        EXPECT_EQ(C::GetLanguageByName(stored), language) << stored << ' ' << culture;
    }
}

TEST_F(StartUpTest, WithoutSplashScreensThereIsNothingToFadeOut) {
    StartGame();
    QuitGame();
    // Taken on the second start, which has no intro to play, so the few frames allowed leave no
    // room for a fade.
    const int64_t firstFrame = Time::FrameNumber();
    StartGame();
    EXPECT_LT(Time::FrameNumber() - firstFrame, 25);
}

}  // namespace
