/*
 * Brings a collection of packages from the host, one download at a time. DownloadContentPackages
 * opens the store, fetches the list of names, then each package with its manifest, and installs
 * them only when all have come. Errors do not travel as results: each step leaves its error in
 * _encounteredErrorType, and MustStop, which also sees a cancel, is asked before the next step.
 * The routines share the list, the byte counts and the popup's progress, so a second download must
 * not run beside the first.
 */
#include <algorithm>

#include "core/C.h"
#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "core/delivery/DownloadManager.h"
#include "core/delivery/PackageStore.h"
#include "engine/base/Strings.h"
#include "engine/base/Workers.h"
#include "engine/web/Request.h"
#include "ui/UIManager.h"
#include "ui/popups/DownloadManagerPopup.h"

namespace {

constexpr double POLL_SECONDS = .1;
constexpr uint64_t LONGEST_TEXT = 1 << 20;            // bytes, of a list or a manifest
constexpr uint64_t MOST_WITHOUT_A_SIZE = 1024 << 20;  // bytes, when the configuration does not say how much comes
constexpr int TOLERANCE = 2;                          // the configured size may be an old one

// The host's list is outside input: no name of it may lead out of the download folder. A null would cut the path off.
bool IsPlainFileName(std::string_view name) {
    // The letter is unsigned because bytes of UTF-8 above 127 would be negative in a signed char
    // and fall below the blank, which would refuse names with accents.
    const auto isForbidden = [](unsigned char letter) { return letter == '/' || letter == '\\' || letter < ' '; };
    return !name.empty() && name != "." && name != ".." && std::ranges::none_of(name, isForbidden);
}

DownloadManager::Names FileNamesIn(std::string_view list) {
    DownloadManager::Names names;
    for (std::string& line : Split(list, '\n')) {
        // Lists with Windows line ends work, too. From "a\r\n../b\r\n" only "a" is left: the
        // second name has a slash, and an empty line is no name.
        if (line.ends_with('\r')) line.pop_back();
        if (IsPlainFileName(line)) names.push_back(std::move(line));
    }
    return names;
}

std::string EscapedForAddress(std::string_view name) {
    constexpr std::string_view DIGITS = "0123456789ABCDEF", HARMLESS = "-._~";
    std::string escaped;
    for (const unsigned char letter : name) {
        // Bytes outside ASCII are escaped one by one, whatever the locale takes for a letter. "a
        // b" becomes "a%20b", and the two bytes C3 A9 of an accented e become "%C3%A9".
        const bool stays = letter < 0x80 && (std::isalnum(letter) || HARMLESS.find(letter) != HARMLESS.npos);
        escaped += stays ? std::string(1, letter) : Concat('%', DIGITS[letter / 16], DIGITS[letter % 16]);
    }
    return escaped;
}

std::string ForLog(const Files::Path& path) { return ReplaceAll(path.string(), "/", "\\"); }

}  // namespace

void DownloadManager::DownloadAssetCollection(std::string collection, Action onFinish) {
    StartDownload(std::move(collection), _requiredVersion, [=, this] {
        // Keeps HasCurrentFullAssets right without reading the version from the disk again. It has
        // to come before the action, which may ask for it.
        _currentFullVersion = _requiredVersion;
        onFinish ? onFinish() : CloseProgressPopup();
    });
}

void DownloadManager::DownloadBundles(std::string collection, Action onComplete) {
    StartDownload(std::move(collection), "", std::move(onComplete));
}

void DownloadManager::StartDownload(std::string collection, std::string version, Action onComplete) {
    // While a download runs, a further call is dropped together with its action. Whoever needs the
    // result has to watch _isDownloading, as FetchEpisode does.
    if (!_isDownloading)
        StartRoutine(DownloadContentPackages(std::move(collection), std::move(version), std::move(onComplete)));
}

Routine DownloadManager::DownloadContentPackages(std::string collection, std::string version, Action onComplete) {
    abortRequested = false;  // a cancel may have come while the last download's popup was closing
    currentDownloadProgress = 0;
    downloadSize = GetDownloadSize(DownloadType::Full);
    _savedBytes = 0;
    // Set before the first wait, so that a caller can tell right after the start whether the
    // download is still going on.
    _isDownloading = true;

    const std::string folderAddress =
        Concat(C::EXTERNAL_BUNDLE_HOST_URL(), '/', collection, '/', C::CONTENT_PACKAGES_DIR);
    CheckSaved(PackageStore::Begin(collection, version));
    if (!MustStop()) co_await DownloadFiles(folderAddress);
    if (!MustStop()) CheckSaved(PackageStore::Install(collection));
    const bool isInstalled = !MustStop();  // from now on a cancel comes too late
    // The new packages may depend on others than the old ones did, so the manifest is read again
    // before the action can ask for any package.
    if (isInstalled) co_await RequestContentPackageManifest();

    // Cleared before the action runs, since StartDownload would otherwise drop a download which
    // that action starts.
    _isDownloading = false;
    if (!isInstalled) {
        CleanupDownload();
        // The error is taken out, or MustStop would end the next download at its first step. After
        // a mere cancel it is None, for which HandleError shows nothing.
        HandleError(std::exchange(_encounteredErrorType, ErrorType::None));
    } else if (onComplete) {
        onComplete();
    }
}

Routine DownloadManager::DownloadFiles(std::string folderAddress) {
    if (NoConnectionDetected()) {
        _encounteredErrorType = ErrorType::NoConnection;
        co_return;
    }
    co_await GetFileNamesCoroutine(folderAddress);
    if (MustStop()) co_return;

    const std::vector<Path> brought = GetExistingFiles(fileNamesToDownload);
    RemoveExistingFilesFromDownloadList(brought);
    // The check for space below needs the size without the files that are already there, so the
    // order of these steps matters.
    CalculateDownloadSize(brought);
    if (!CheckAvailableSpace(downloadSize)) _encounteredErrorType = ErrorType::NoSpace;
    for (size_t i = 0; i < fileNamesToDownload.size() && !MustStop(); ++i)
        co_await DownloadContentPackage(fileNamesToDownload[i], folderAddress);
}

Routine DownloadManager::GetFileNamesCoroutine(std::string folderAddress) {
    const auto list = Request::Get(folderAddress + "/content.txt", LONGEST_TEXT);
    while (!list->IsDone() && !abortRequested) co_await NextFrame();

    fileNamesToDownload = FileNamesIn(list->Body());
    // A cancel is no error. A list without one usable name is, whether the request failed or the
    // host sent something else.
    if (abortRequested || !fileNamesToDownload.empty()) co_return;
    DebugManager::LogError("Failed to read content file: " + list->Address());
    _encounteredErrorType = ErrorType::Download;
}

Routine DownloadManager::DownloadContentPackage(std::string bundleName, std::string folderAddress) {
    // The limit is worked out anew for each package, from what the earlier ones have left of it.
    const auto package = Request::Get(Concat(folderAddress, '/', EscapedForAddress(bundleName)), MostBytesLeft());
    const auto manifest = Request::Get(package->Address() + ".manifest", LONGEST_TEXT);
    while (!package->IsDone() || !manifest->IsDone()) {
        if (abortRequested) co_return;
        ShowProgress(package->BytesReceived() + manifest->BytesReceived());
        co_await RealSeconds(POLL_SECONDS);
    }
    if (package->Failed() || manifest->Failed())
        co_return Refuse(package->Address(), package->Failed() ? package->Error() : manifest->Error());

    // Beside the game, since a disk can be slow, and no level that loads meanwhile waits for it.
    auto adding = Workers::RunAside([bundleName, bytes = package->Body(), text = manifest->Body()] {
        return PackageStore::Add(bundleName, bytes, text);
    });
    while (!Workers::IsReady(adding)) co_await NextFrame();
    const PackageStore::Arrival arrival = adding.get();
    if (!arrival.problem.empty()) co_return Refuse(package->Address(), arrival.problem);
    CheckSaved(arrival.saved);
    if (arrival.saved) DebugManager::Log("Saved Data to: " + ForLog(DownloadFolder()));
    _savedBytes += package->Body().size() + manifest->Body().size();
    // The finished bytes are in _savedBytes by now. Passing them as in flight would count them
    // twice.
    ShowProgress(0);
}

uint64_t DownloadManager::MostBytesLeft() const {
    const uint64_t size = GetDownloadSize(DownloadType::Full);
    // With 100 MB configured and 30 MB saved, 170 MB may still come.
    const uint64_t most = size > 0 ? TOLERANCE * size : MOST_WITHOUT_A_SIZE;
    // The smaller of the two is taken off, so that the unsigned result stops at 0 and does not
    // wrap around to a huge limit.
    return most - std::min(most, _savedBytes);
}

void DownloadManager::ShowProgress(uint64_t bytesInFlight) {
    // With 200 MB to come, 50 saved and 30 in flight this is 0.4. An unknown size shows 0 and
    // avoids the division by zero.
    currentDownloadProgress = downloadSize == 0 ? 0 : static_cast<float>(_savedBytes + bytesInFlight) / downloadSize;
    M::UI()->downloadPopup->SetProgress(currentDownloadProgress, false);
}

void DownloadManager::Refuse(const std::string& address, const std::string& reason) {
    _encounteredErrorType = ErrorType::Download;
    DebugManager::LogError("Download error: " + address);
    DebugManager::LogWarning("Error: " + reason);
}

void DownloadManager::CheckSaved(const FileResult& saved) {
    if (saved) return;
    _encounteredErrorType = saved.noSpace ? ErrorType::NoSpace : ErrorType::Save;
    DebugManager::LogWarning("Failed To Save Data to: " + ForLog(DownloadFolder()));
    DebugManager::LogWarning("Error: " + saved.error);
}

// A disk that does not tell is given the benefit of the doubt.
bool DownloadManager::CheckAvailableSpace(uint64_t bytes) {
    std::error_code unknown;
    const auto space = std::filesystem::space(Files::DataFolder(), unknown);
    return unknown || space.available >= bytes;
}

void DownloadManager::CleanupDownload() {
    CloseProgressPopup();
    abortRequested = false;
    currentDownloadProgress = 0;
}

std::vector<DownloadManager::Path> DownloadManager::GetExistingFiles(const Names& fileNames) {
    return PackageStore::FindBrought(fileNames);
}

void DownloadManager::RemoveExistingFilesFromDownloadList(const std::vector<Path>& existingFiles) {
    // Every entry of that name goes, also when the host has listed it twice.
    for (const Path& file : existingFiles) std::erase(fileNamesToDownload, file.filename().string());
}

void DownloadManager::CalculateDownloadSize(const std::vector<Path>& existingFiles) {
    // The size cannot fall below 0: from 100 bytes, files of 70 and 40 leave 30 and then 0. A file
    // whose size cannot be read takes nothing off.
    for (const Path& file : existingFiles)
        downloadSize -= std::min<uint64_t>(downloadSize, Files::Size(file).value_or(0));
}
