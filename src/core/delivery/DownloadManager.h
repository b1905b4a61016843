#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "core/ContentType.h"
#include "core/delivery/ContentPackage.h"
#include "engine/base/Event.h"
#include "engine/scene/Component.h"

class Menu;
struct FileResult;

enum class DownloadType { Full };

// Fetches the content that the game does not come with, finds packages, and watches the connection. Each chapter below
// is a source file of its own.
class DownloadManager : public Component {
public:
    using Action = std::function<void()>;
    using Names = std::vector<std::string>;
    using Path = std::filesystem::path;
    using PackageRequest = std::shared_ptr<ContentPackageRequest>;
    using PackageSetter = std::function<void(Asset<ContentPackage>)>;
    using DownloadType = ::DownloadType;

    enum class ErrorType { None, Download, Save, NoSpace, NoConnection };

    // What is installed, and asking the player for the rest: DownloadManager.cpp

    // Only builds that use content packages run it. Until then everything counts as installed.
    Routine Init();

    bool HasAssetsForLevel(std::string_view level) const;  // the same for every level
    bool HasCurrentAssets(std::string_view installedVersion) const;
    bool HasCurrentFullAssets() const { return HasCurrentAssets(_currentFullVersion); }

    void HandleDownload();         // offers what is missing
    void HandleInitialDownload();  // the same, unless the network may cost money
    void HandleUpdate();           // insists, when another version is installed
    void HandleDownload(DownloadType type, bool canBePostponed);

    static std::string GetAssetsVersion(std::string_view collection);  // empty when none is installed
    static bool SetAssetsVersion(std::string_view collection, std::string_view version);
    bool SetFullAssetsVersion(std::string version);

    static uint64_t GetDownloadSize(DownloadType type);  // bytes, as the configuration says
    std::string GetSizeString() const;

    // The download, one at a time: DownloadManager.Download.cpp

    // Nothing is installed, and no action runs, before every package has come and is sound. The first of these then
    // records the version, and closes the progress popup when it has no action.
    void DownloadAssetCollection(std::string collection, Action onFinish = {});
    void DownloadBundles(std::string collection, Action onComplete);

    void RequestDownloadAbort() { abortRequested = true; }
    bool IsDownloading() const { return _isDownloading; }

    // These leave out what an earlier download of the same version has brought before it was stopped.
    static std::vector<Path> GetExistingFiles(const Names& fileNames);
    void RemoveExistingFilesFromDownloadList(const std::vector<Path>& existingFiles);
    void CalculateDownloadSize(const std::vector<Path>& existingFiles);

    bool abortRequested = false;
    float currentDownloadProgress = 0;  // from 0 to 1 when the configured size is right
    uint64_t downloadSize = 0;
    Names fileNamesToDownload;

    // An episode, before the player goes there: DownloadManager.Episodes.cpp

    bool HasEpisode(const std::string& episodeId) const;

    // The action runs once the episode's packages are there: at once, or after a question and a download. When the
    // player declines, or the download fails, it never does.
    void BringEpisode(std::string episodeId, Action onThere);

    // Packages: DownloadManager.Packages.cpp. A downloaded one wins over the game's own, whatever its version, unless
    // it does not open.

    // What the first scene needs, and one that is to begin in its place, held for the whole run. Called before there is
    // a scene. False, with a line in the log, when it does not open.
    static bool OpenFirstPackage();
    static void ForgetFirstPackage();

    static Path DownloadFolder();
    static PackageRequest GetBundleRequestByName(std::string_view bundleName);  // with its dependencies
    static PackageRequest GetBundleRequestFromPath(const Path& root, std::string_view bundleName);
    static std::vector<PackageRequest> GetBundleRequests(const Names& assetNames, std::string_view bundlePrefix);
    static std::vector<PackageRequest> GetContentPackageDependencies(const Names& assetNames,
                                                                     std::string_view bundlePrefix);
    Routine RequestContentPackage(std::string bundleName, PackageSetter set);  // with none, when it does not open

    static inline Asset<ContentPackageManifest> contentPackageManifest;

    // The connection: DownloadManager.Offline.cpp

    static bool NoConnectionDetected();
    static bool IsDataConnection();
    static bool IsCableOrWifiConnection();
    static std::string ConnectionType();  // "wifi", "mobile" or "none"

    // The player sees a popup only when it is forced; its button leads to the map once the connection is back.
    void BlockPlayingByOfflinePopupIfNoConnection(std::string levelName, bool forceShow);
    void ShowOfflinePopup(Action onConfirm, bool forceShow);
    void ConnectionRestoredAfterOfflinePopup() { OnConnectionRestoredAfterOfflinePopup.Raise(); }
    void SetupOfflineNotifications();  // from now on, looks at the connection in the menus and when the focus returns

    Event<> OnConnectionRestoredAfterOfflinePopup;
    Event<bool> OnDownloadManagerFocus;
    std::string levelName;  // that the missing connection has interrupted

protected:
    void OnFocusChanged(bool focused) override { OnDownloadManagerFocus.Raise(focused); }

private:
    static constexpr auto FULL_COLLECTION = "full";

    void OnContentLoaded(ContentType content, ContentType sourceContent, std::string level);
    void PromptForDownload(DownloadType type, Action download, bool canBePostponed);
    void OpenProgressPopup(DownloadType type, bool disableClosing) const;
    static void CloseProgressPopup();
    void HandleError(ErrorType error, Action onConfirm = {}, bool forceShow = false);

    void StartDownload(std::string collection, std::string version, Action onComplete);
    Routine DownloadContentPackages(std::string collection, std::string version, Action onComplete);
    Routine DownloadFiles(std::string folderAddress);
    Routine GetFileNamesCoroutine(std::string folderAddress);
    Routine DownloadContentPackage(std::string bundleName, std::string folderAddress);
    void ShowProgress(uint64_t bytesInFlight);
    void Refuse(const std::string& address, const std::string& reason);
    void CheckSaved(const FileResult& saved);
    uint64_t MostBytesLeft() const;  // no host may send more, however many packages it lists
    static bool CheckAvailableSpace(uint64_t bytes);
    bool MustStop() const { return abortRequested || _encounteredErrorType != ErrorType::None; }
    void CleanupDownload();

    Routine FetchEpisode(std::string episodeId, Action onThere);
    Routine RequestContentPackageManifest();

    void ShowOfflinePopupIfNoConnectionOnFocus(bool focused);
    void ShowOfflinePopupIfNoConnectionOnMenuShown(Menu* menu, ContentType content);
    void ReloadScene();
    void FadeAndReload();
    Routine ComeBackToMapMenu();
    static void Trace(int mark, std::string_view suffix = {});

    static inline std::vector<Asset<ContentPackage>> _firstPackages;
    bool _isDownloading = false;
    uint64_t _savedBytes = 0;
    ErrorType _encounteredErrorType = ErrorType::None;  // the first of the running download
    std::string _requiredVersion, _currentFullVersion;
    bool _connectedOnLastCheck = true;
};
