/*
 * Decides whether the full collection has to be downloaded, asks the player, and reports what went
 * wrong. Init compares nothing itself: it notes the required and the installed version, and the
 * Handle methods compare them later. They end in PromptForDownload, whose confirm action starts
 * the download. Errors of the download come back through HandleError, which turns them into a
 * popup or, without a connection, often just into a noted level.
 */
#include "core/delivery/DownloadManager.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/MainConfig.h"
#include "core/debug/DebugManager.h"
#include "core/delivery/PackageStore.h"
#include "data/language/LangManager.h"
#include "engine/data/Class.h"
#include "level/LevelManager.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/popups/DownloadManagerPopup.h"

template class Registered<DownloadManager>;

namespace {

using ErrorType = DownloadManager::ErrorType;

constexpr uint64_t BYTES_IN_A_MEGABYTE = 1'000'000;
constexpr int TRACE_DOWNLOAD_FAILED_OFFLINE = 580;

constexpr std::pair<ErrorType, const char*> ERROR_MESSAGES[] = {
    {ErrorType::Download, "ui_download_error_download"},
    {ErrorType::Save, "ui_download_error_save"},
    {ErrorType::NoSpace, "ui_download_error_nospace"},
    {ErrorType::NoConnection, "ui_download_error_noconnection"},
};

}  // namespace

Routine DownloadManager::Init() {
    _requiredVersion = MainManager::Config->versionString;
    _currentFullVersion = GetAssetsVersion(FULL_COLLECTION);
    // From now on each arrival in the main menu can lead to HandleUpdate.
    M::EM()->ContentLoaded.Subscribe(this, &DownloadManager::OnContentLoaded);
    co_await RequestContentPackageManifest();
}

bool DownloadManager::HasAssetsForLevel(std::string_view) const {
    // Content that is missing or old holds the player up only where the configuration demands the
    // full download.
    return HasCurrentFullAssets() || !MainManager::Config->requireFullDownload;
}

bool DownloadManager::HasCurrentAssets(std::string_view installedVersion) const {
    // Before Init both versions are empty and therefore equal, so everything counts as installed.
    // After it, with "7" required, neither "6" nor an empty version passes.
    return C::IF_FORCE_STREAMING_ASSETS || installedVersion == _requiredVersion;
}

void DownloadManager::HandleDownload() {
    if (!HasCurrentFullAssets() && MainManager::Config->requireFullDownload) HandleDownload(DownloadType::Full, true);
}

void DownloadManager::HandleInitialDownload() {
    // On a carrier's network, or with none, the player is not asked here.
    if (IsCableOrWifiConnection()) HandleDownload();
}

void DownloadManager::HandleUpdate() {
    // An empty version means that nothing is installed, which is no update but a matter for
    // HandleDownload. Any other version counts as outdated, also a higher one.
    const bool isOutdated = !_currentFullVersion.empty() && _currentFullVersion != _requiredVersion;
    if (isOutdated && MainManager::Config->requireFullDownload) HandleDownload(DownloadType::Full, false);
}

void DownloadManager::OnContentLoaded(ContentType content, ContentType, std::string) {
    // The player is not pressed to download before the privacy policy is accepted.
    if (content == ContentType::MainMenu && C::PRIVACY_POLICY_ACCEPTED()) HandleUpdate();
}

void DownloadManager::HandleDownload(DownloadType type, bool canBePostponed) {
    // Instead of a second question, the player sees how far the running download is, and may close
    // that popup.
    if (_isDownloading) return OpenProgressPopup(type, false);
    // Has to come before the prompt, whose text gets its size from this field through
    // GetSizeString.
    downloadSize = GetDownloadSize(type);
    PromptForDownload(
        type, [self = Ref<DownloadManager>(this)] { self->DownloadAssetCollection(FULL_COLLECTION); }, canBePostponed);
}

void DownloadManager::PromptForDownload(DownloadType type, Action download, bool canBePostponed) {
    // Captured by value, since the popup calls its actions long after this method has returned.
    // The message lambda below may use references, as it runs only in here.
    const auto tell = [type](bool canceled) {
        M::EM()->OnDownloadPopupClosed("request", type, ConnectionType(), canceled);
    };
    const auto confirm = [=, self = Ref<DownloadManager>(this)] {
        download();
        tell(false);
        // Without a connection the download is over by now, and nothing would close a popup without buttons.
        if (!canBePostponed && self->_isDownloading) self->OpenProgressPopup(type, true);
    };
    const auto message = [&](std::string_view id) {
        return M::LANG()->ReplaceInTranslation(id, "[download_size]", GetSizeString());
    };

    const Ref<ConfirmationPopup> popup = M::UI()->confirmationPopup;
    const std::string title = "ui_download_header_required";
    // With one button and no decline action, the player can only agree.
    if (!canBePostponed) return popup->Open(confirm, title, message("ui_download_content_forced"), "ui_ok");
    const Action decline = [tell] { tell(true); };
    popup->Open(confirm, decline, title, message("ui_download_content_required"), "ui_download_button_yes_required",
                "ui_download_button_no_required");
}

void DownloadManager::OpenProgressPopup(DownloadType type, bool disableClosing) const {
    M::UI()->downloadPopup->Open(type, currentDownloadProgress, disableClosing, "ui_download_header_downloading",
                                 "ui_download_content_downloading");
}

void DownloadManager::CloseProgressPopup() {
    if (M::UI()->downloadPopup->isOpen) M::UI()->downloadPopup->Close();
}

void DownloadManager::HandleError(ErrorType error, Action onConfirm, bool forceShow) {
    if (error == ErrorType::Download && NoConnectionDetected()) {
        Trace(TRACE_DOWNLOAD_FAILED_OFFLINE);
        // Passed on without force, so a download that fails offline opens no popup here; the next
        // check just notes the level.
        return HandleError(ErrorType::NoConnection, onConfirm);
    }
    if (error == ErrorType::NoConnection && !forceShow) {
        // A level that was noted before is kept, because it is the one that was interrupted first.
        if (levelName.empty()) levelName = M::LM()->levelId;
        return;
    }
    // An error without a line in the table, such as None after a cancel, opens nothing.
    for (const auto& [type, message] : ERROR_MESSAGES)
        if (type == error) M::UI()->confirmationPopup->Open(onConfirm, "ui_download_error_header", message, "ui_ok");
}

std::string DownloadManager::GetAssetsVersion(std::string_view collection) { return PackageStore::Version(collection); }

bool DownloadManager::SetAssetsVersion(std::string_view collection, std::string_view version) {
    const FileResult written = PackageStore::SetVersion(collection, version);
    if (!written) DebugManager::LogError(written.error);
    return static_cast<bool>(written);
}

bool DownloadManager::SetFullAssetsVersion(std::string version) {
    // The version in memory changes even when the file cannot be written; the result tells only
    // about the file.
    _currentFullVersion = std::move(version);
    return SetAssetsVersion(FULL_COLLECTION, _currentFullVersion);
}

// The type makes no difference, as the full download is the only kind.
uint64_t DownloadManager::GetDownloadSize(DownloadType) { return MainManager::Config->fullDownloadSize; }

// Whole megabytes, rounded down: 1,999,999 bytes read "1 MB", and anything under a million "0 MB".
std::string DownloadManager::GetSizeString() const { return Concat(downloadSize / BYTES_IN_A_MEGABYTE, " MB"); }
