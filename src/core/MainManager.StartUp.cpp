/*
 * Takes the game from its first frame to its first content. `OnFirstFrame` subscribes the UI and
 * starts `StartUp`, which goes through splash, config scene, main sheets, managers and the spawned
 * objects' scene in that order. It then plays either a level asked for by name or the first
 * content of a queue. The splash menu and start-up meet in two static flags, which the routines
 * here poll. Two more routines run alongside and wait for a quiet menu to tell the player about
 * lost games or failing saves.
 */
#include "core/MainManager.h"

#include "core/C.h"
#include "core/Edition.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainThreadActions.h"
#include "core/config/ConfigManager.h"
#include "core/config/IPublishingManager.h"
#include "core/debug/DebugManager.h"
#include "core/delivery/ContentPackagesSettings.h"
#include "core/delivery/DownloadManager.h"
#include "data/language/LangManager.h"
#include "data/language/LanguageManager.h"
#include "data/profile/Slot.h"
#include "data/sheets/main/LevelSheet.h"
#include "engine/app/Options.h"
#include "engine/app/WindowLoop.h"
#include "engine/base/Log.h"
#include "engine/data/Class.h"
#include "engine/device/Device.h"
#include "engine/files/Store.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/TextureImage.h"
#include "input/InputManager.h"
#include "input/tutorials/TutorialManager.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/feedback/VFXManager.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/popups/SettingsPopup.h"

template class Registered<MainManager>;

namespace {

constexpr auto SPLASH_SCENE = "splash";
constexpr double SPLASH_POLL_SECONDS = .1;

// Takes a pointer so that a change made during the wait is seen. A flag that is already set lets
// the caller go on without a wait.
Routine PollSplash(const bool* flag) {
    while (!*flag) co_await Seconds(SPLASH_POLL_SECONDS);
}

bool IsOffline() { return Device::GetReachability() == Reachability::None; }

// Over a menu, where a message interrupts nothing.
bool MayTell() {
    // A menu may be the current content while a change is still under way, hence the second test.
    // Both messages share one popup, so the test for an open one makes the second wait until the
    // first is closed.
    const ContentType content = M::MM()->GetContentType();
    return (content == ContentType::MainMenu || content == ContentType::MapMenu) && !M::MM()->IsBetweenContents() &&
           !M::UI()->confirmationPopup->isOpen;
}

Routine TellOfLostGames() {
    PlayerProfile::Ids players = M::PP()->GetLostPlayers();
    if (players.empty()) co_return;
    while (!MayTell()) co_await NextFrame();
    // Done after the test for an empty list, so that a loss without a name is still told. Of ""
    // and "p1" the message names only "p1"; of "" alone nothing is left, and the unnamed message
    // is used.
    std::erase(players, "");
    const std::string message =
        players.empty()
            ? "ui_save_lost_message_unnamed"
            : M::LANG()->ReplaceInTranslation("ui_save_lost_message", LangManager::MARKER_PROFILE, Join(players, ", "));
    M::UI()->confirmationPopup->Open(nullptr, "ui_save_lost_title", message, "ui_ok");
    // Deleted only once the popup is open. If the game ends during the wait, the key stays and the
    // next run tells of the loss.
    Store::Delete(PlayerProfile::Slot::LOST_PLAYERS_KEY);
}

// Once a run.
Routine TellOfFailingSaves() {
    while (!Store::HasFailed() || !MayTell()) co_await NextFrame();
    M::UI()->confirmationPopup->Open(nullptr, "ui_save_failed_title", "ui_save_failed_message", "ui_ok");
}

// An unknown level is reported along with those there are, and start-up then goes on to the
// ordinary queue.
bool CanBeginIn(const std::string& level) {
    const auto& levels = M::MM()->levelSheet->rows;
    if (levels.Contains(level)) return true;
    DebugManager::PromptError(
        Concat("There is no level ", level, " to begin in. This edition has ", Join(levels.Keys(), ", ")));
    return false;
}

// Each line follows the frame that it tells of. The start-up benchmark times them.
Routine TellMilestones() {
    co_await EndOfFrame();
    Log::Info("milestone: first picture");
    while (M::MM()->GetContentType() == ContentType::SplashScreen || M::MM()->IsLoadingScene()) co_await EndOfFrame();
    Log::Info("milestone: first content");
    while (M::UI()->curtain->object->IsActiveSelf()) co_await EndOfFrame();
    Log::Info("milestone: uncovered");
}

}  // namespace

void MainManager::Describe(Class<MainManager>& table) { table.Field<&MainManager::mainThreadActions>(); }

// Static fields outlive the manager. Were the splash flags left set, the next start-up would not
// wait for its splash screens.
void MainManager::ResetStatics() {
    Config = nullptr;
    splashAssetsReady = splashScreensDone = false;
    splashScreenContentPackage = nullptr;
    DownloadManager::ForgetFirstPackage();
    SceneName.clear();
    LevelDifficulty = 0;
}

void MainManager::OnFirstFrame() {
    _originalResolution = Screen::Desktop();
    // The handler passes the opposite of the present state: asked for in a window, it reports
    // true.
    WindowLoop::FullScreenAsked().Subscribe(
        this, [] { M::UI()->settingsPopup->OnFullScreenChanged(!Screen::IsFullScreen()); });
    if (M::MM() != this) DebugManager::LogError("M.m not properly set");
    // Subscribed before `StartUp` begins, so that the first content loaded already brings up its
    // menu and background.
    M::EM()->ContentLoaded.Subscribe(this, &MainManager::ShowUI);
    M::EM()->Init();
    M::VFX()->Init();
    StartRoutine(StartUp());
    if (Options::Has("milestones")) StartRoutine(TellMilestones());
}

// Made here, before the main sheets are read, a profile would find no levels and save its slots without them.
void MainManager::OnQuit() {
    if (M::HasProfile()) M::PP()->ForcedSave();
}

Routine MainManager::StartUp() {
    contentPackagesSettings =
        Resources::Load<ContentPackagesSettings>(Concat(C::SETTINGS_PATH, '/', C::CONTENT_PACKAGES_SETTINGS));
    co_await LoadSplashScene();
    co_await LoadConfigScene();
    // Reads its document and worksheet names from `Config`, so the config scene has to come first.
    // The profile used below needs the levels that this brings.
    co_await LoadMainSheets();
    InitManagers();
    if (C::IF_ENABLE_FREE_TO_PLAY) co_await WaitForConnection();
    if (C::IF_LOAD_ASSETS_FROM_BUNDLES) co_await M::DWM()->Init();
    co_await LoadSpawnedObjectsScene();

    SetLevelID(M::PP()->GetNextLevel());
    // Has to precede the test of `SceneName` below, since it may fill in that name.
    TakeContinueRequest();
    M::EM()->OnApplicationStarted();
    StartRoutine(TellOfLostGames());
    StartRoutine(TellOfFailingSaves());

    // This way skips `BuildStartingQueue`, and with it the consent, the intro and the first-launch
    // mark.
    if (C::IF_DEBUG_MODE && !SceneName.empty() && CanBeginIn(SceneName)) {
        co_await UnloadSplashScene();
        PlayStartLevel();
        co_return;
    }
    BuildStartingQueue();
    co_await UnloadSplashScene();
    PlayNextContent();
}

Routine MainManager::LoadSplashScene() {
    // Without a splash scene nothing else would set `splashScreensDone`, and the routines that
    // poll it would wait for ever. `splashAssetsReady` can stay unset, as it is polled only
    // further down.
    if (!SceneName.empty() || Options::Has("no-splash")) {
        splashScreensDone = _screenIsBlank = true;
        co_return;
    }
    co_await OpenScenePackage(SPLASH_SCENE, &_startUpContentPackages);
    co_await Scenes::Load(SPLASH_SCENE);
    // Waits for the assets only. The splash screens may still be running while start-up moves on
    // to the config scene.
    co_await PollSplash(&splashAssetsReady);
}

Routine MainManager::UnloadSplashScene() {
    co_await PollSplash(&splashScreensDone);
    // When the splash was skipped, the flag is already set and no such scene is found, so nothing
    // is unloaded.
    if (Scenes::Named(SPLASH_SCENE)) co_await Scenes::Unload(SPLASH_SCENE);
}

// The scene is read behind the splash screens, and comes to life when they are over.
Routine MainManager::LoadAfterSplash(std::string scene) {
    // `scene` is a parameter by value because it is used across suspensions, and a caller may pass
    // a temporary, as `LoadServicesScene` does.
    co_await OpenScenePackage(scene, &_startUpContentPackages);
    const auto load = Scenes::Load(scene);
    if (!load) co_return;
    load->held = true;
    co_await PollSplash(&splashScreensDone);
    // Has to come before the load is awaited, because the scene does not come to life while it is
    // held.
    load->held = false;
    co_await load;
}

Routine MainManager::LoadConfigScene() {
    const std::string scene(Edition::Chosen().configScene);
    co_await LoadAfterSplash(scene);
    M::CFG()->Init();
}

Routine MainManager::LoadServicesScene() { return LoadAfterSplash("services"); }

Routine MainManager::LoadSpawnedObjectsScene() {
    co_await Scenes::Load(SPAWNED_OBJECTS_SCENE);
    Scenes::SetActive(Scenes::Named(SPAWNED_OBJECTS_SCENE));
}

void MainManager::InitManagers() {
    M::LGM()->Init();
    M::UI()->Init();
    M::IN()->Init();
    M::AM()->Init();
    M::TutorialManager()->Init();
}

// With a connection at the start, neither call to the download manager is made. Otherwise start-up
// stands still here until the device is reachable again, and the second call closes what the first
// began.
Routine MainManager::WaitForConnection() {
    if (!IsOffline()) co_return;
    M::DWM()->BlockPlayingByOfflinePopupIfNoConnection("", false);
    while (IsOffline()) co_await NextFrame();
    M::DWM()->ConnectionRestoredAfterOfflinePopup();
}

// A level already named wins, and the stored request is then left as it is. The stored name is
// emptied once taken, so it serves one start: if the flag is still set next time, the name is
// empty and start-up takes its ordinary way.
void MainManager::TakeContinueRequest() {
    if (!SceneName.empty() || !C::GetBoolKeyStore(C::CONTINUE_AFTER_RESTART_KEY)) return;
    SceneName = Store::GetText(C::CONTINUE_SCENE_NAME_KEY);
    Store::SetText(C::CONTINUE_SCENE_NAME_KEY, "");
}

void MainManager::PlayStartLevel() {
    // Moves the name out, so `SceneName` is empty from here on and does not ask for the level
    // again.
    LevelStart start{.level = std::exchange(SceneName, ""), .difficulty = LevelDifficulty};
    start.SetLevelStageReplayable(LevelDifficulty == C::REPLAYABLE_DIFFICULTY);
    PlayContent(ContentType::GamePlay, ContentType::MapMenu, std::move(start));
}

// With consent outstanding and the intro unwatched, the queue is main menu, intro, main menu. With
// consent given, it is intro, main menu. With consent given and the intro watched, it stays empty,
// and `PlayNextContent` falls back on the main menu.
void MainManager::BuildStartingQueue() {
    _startingContentQueue.clear();

    // The main menu asks for consent, and plays the next content once it is given.
    const Ref<IPublishingManager> publishing = M::CFG()->publishingManager;
    // Publishing is set up here only when consent was given earlier. If it was not, and there is
    // no policy to show, nothing is queued for it.
    if (C::PRIVACY_POLICY_ACCEPTED()) {
        publishing->Init();
    } else if (publishing->GetPrivacyPolicyContent() != IPublishingManager::NO_PRIVACY_POLICY_CONTENT) {
        _startingContentQueue.push_back(ContentType::MainMenu);
    }

    PlayerProfile& profile = *M::PP();
    if (profile.GetSelectedSlot().introIsWatched == 0) {
        _startingContentQueue.push_back(ContentType::CutsceneIntro);
        _startingContentQueue.push_back(ContentType::MainMenu);
    }
    // Asked after the queue is complete, so it has no say in what plays. The profile is saved here
    // rather than left to `OnQuit`.
    if (profile.IsFirstLaunch()) {
        profile.NotFirstLaunch();
        profile.Save();
    }
}

void MainManager::ShowUI() {
    M::UI()->ShowMenu(_contentType, _sourceContentType);
    M::UI()->ShowBackground(_contentType, _sourceContentType);
}
