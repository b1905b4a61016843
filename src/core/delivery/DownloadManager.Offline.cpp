/*
 * Watches the connection and leads the player back to the map after an interruption. Menu and
 * focus events end in BlockPlayingByOfflinePopupIfNoConnection, which notes the level and asks for
 * a popup. The popup's button calls ReloadScene, which does nothing until there is a connection,
 * then tells the subscribers and goes back through the menus behind a fade.
 */
#include "core/delivery/DownloadManager.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "level/LevelManager.h"
#include "ui/UIManager.h"

namespace {

constexpr float FADE_SECONDS = .5f;

// The marks by which the steps of an interruption are found in a player's log.
enum TraceMark { FOCUS_OFFLINE = 552, MENU_OFFLINE = 564, INTERRUPTED = 637, RECONNECTED = 651, RELOADING = 657 };

// A change of content is refused while the last one is under way.
Routine ChangeTo(ContentType content) {
    const Ref<MainManager> game = M::MM();
    while (game->IsLoadingScene()) co_await NextFrame();
    // When this content is already showing, nothing is loaded, which is why ComeBackToMapMenu
    // takes a detour.
    if (game->GetContentType() != content) game->PlayContent(content, game->GetContentType(), false);
    while (game->IsLoadingScene()) co_await NextFrame();
}

}  // namespace

bool DownloadManager::NoConnectionDetected() { return Device::GetReachability() == Reachability::None; }
bool DownloadManager::IsDataConnection() { return Device::GetReachability() == Reachability::Carrier; }
bool DownloadManager::IsCableOrWifiConnection() { return Device::GetReachability() == Reachability::Local; }

std::string DownloadManager::ConnectionType() {
    return IsCableOrWifiConnection() ? "wifi" : IsDataConnection() ? "mobile" : "none";
}

void DownloadManager::BlockPlayingByOfflinePopupIfNoConnection(std::string interruptedLevel, bool forceShow) {
    if (!NoConnectionDetected()) return;
    // Set before the popup is asked for: HandleError fills in the current level only where the
    // name is empty, and an unforced popup ends there.
    levelName = std::move(interruptedLevel);
    // Lets ReloadScene raise its event once for this interruption.
    _connectedOnLastCheck = false;
    M::UI()->popupDim->SetActive(false);
    Trace(INTERRUPTED);
    ShowOfflinePopup([self = Ref<DownloadManager>(this)] { self->ReloadScene(); }, forceShow);
}

void DownloadManager::ShowOfflinePopup(Action onConfirm, bool forceShow) {
    HandleError(ErrorType::NoConnection, std::move(onConfirm), forceShow);
}

void DownloadManager::SetupOfflineNotifications() {
    M::EM()->MenuShown.Subscribe(this, &DownloadManager::ShowOfflinePopupIfNoConnectionOnMenuShown);
    OnDownloadManagerFocus.Subscribe(this, &DownloadManager::ShowOfflinePopupIfNoConnectionOnFocus);
}

void DownloadManager::ShowOfflinePopupIfNoConnectionOnFocus(bool focused) {
    // A level in play is not disturbed when the focus returns.
    if (!focused || !NoConnectionDetected() || M::MM()->GetContentType() == ContentType::GamePlay) return;
    Trace(FOCUS_OFFLINE, " " + M::LM()->levelId);
    BlockPlayingByOfflinePopupIfNoConnection("", false);
}

void DownloadManager::ShowOfflinePopupIfNoConnectionOnMenuShown(Menu*, ContentType content) {
    // Other menus and contents are let through, even without a connection.
    if (!NoConnectionDetected() || (content != ContentType::MainMenu && content != ContentType::MapMenu)) return;
    Trace(MENU_OFFLINE, " " + M::LM()->levelId);
    BlockPlayingByOfflinePopupIfNoConnection("", false);
}

void DownloadManager::ReloadScene() {
    if (NoConnectionDetected()) return;
    // The exchange sets the mark back, so pressing the button again does not raise the event
    // again.
    if (!std::exchange(_connectedOnLastCheck, true)) ConnectionRestoredAfterOfflinePopup();
    M::UI()->popupDim->SetActive(false);
    Trace(RECONNECTED);
    FadeAndReload();
}

void DownloadManager::FadeAndReload() {
    Trace(RELOADING);
    Log::Info("M.UI.FadeOut(); ");
    M::UI()->FadeOut(FADE_SECONDS);
    M::MM()->StartRoutine(ComeBackToMapMenu());
}

Routine DownloadManager::ComeBackToMapMenu() {
    // The main menu comes first so that the map is loaded anew even if the player was on it; a
    // direct change would find the map there and do nothing.
    co_await ChangeTo(ContentType::MainMenu);
    co_await ChangeTo(ContentType::MapMenu);
    Log::Info("M.UI.FadeIn(); ");
    // Reached only when the map has finished loading, so the player does not see the menus change.
    M::UI()->FadeIn(FADE_SECONDS);
}

// The suffix follows the number directly, so callers begin it with a blank.
void DownloadManager::Trace(int mark, std::string_view suffix) { Log::Info("linia: ", mark, suffix); }
