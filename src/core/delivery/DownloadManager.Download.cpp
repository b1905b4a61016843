#include <algorithm>

#include "core/C.h"
#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "core/delivery/DownloadManager.h"
#include "engine/base/Strings.h"
#include "engine/files/Files.h"
#include "engine/web/Request.h"
#include "ui/UIManager.h"
#include "ui/popups/DownloadManagerPopup.h"

namespace {

constexpr double POLL_SECONDS = .1;
constexpr auto MANIFEST_ENDING = ".manifest", TEMPORARY_ENDING = ".temp";

// The host's list is outside input: no name of it may lead out of the download folder. A null would cut the path off.
bool IsPlainFileName(std::string_view name) {
    const auto isForbidden = [](unsigned char letter) { return letter == '/' || letter == '\\' || letter < ' '; };
    return !name.empty() && name != "." && name != ".." && std::ranges::none_of(name, isForbidden);
}

DownloadManager::Names FileNamesIn(std::string_view list) {
    DownloadManager::Names names;
    for (std::string& line : Split(list, '\n')) {
        if (line.ends_with('\r')) line.pop_back();
        if (IsPlainFileName(line)) names.push_back(std::move(line));
    }
    return names;
}

std::string EscapedForAddress(std::string_view name) {
    constexpr std::string_view DIGITS = "0123456789ABCDEF", HARMLESS = "-._~";
    std::string escaped;
    for (const unsigned char letter : name) {
        const bool stays = letter < 0x80 && (std::isalnum(letter) || HARMLESS.find(letter) != HARMLESS.npos);
        escaped += stays ? std::string(1, letter) : Concat('%', DIGITS[letter / 16], DIGITS[letter % 16]);
    }
    return escaped;
}

std::string ForLog(const Files::Path& path) { return ReplaceAll(path.string(), "/", "\\"); }

}  // namespace

void DownloadManager::DownloadAssetCollection(std::string collection, Action onFinish) {
    DownloadBundles(collection, [=, this] {
        if (!onFinish) CloseProgressPopup();
        if (!SetAssetsVersion(collection, _requiredVersion)) return HandleError(ErrorType::Save);
        _currentFullVersion = _requiredVersion;
        if (onFinish) onFinish();
    });
}

void DownloadManager::DownloadBundles(std::string collection, Action onComplete) {
    if (!_isDownloading) StartRoutine(DownloadContentPackages(std::move(collection), std::move(onComplete)));
}

Routine DownloadManager::DownloadContentPackages(std::string collection, Action onComplete) {
    abortRequested = false;  // a cancel may have come while the last download's popup was closing
    currentDownloadProgress = 0;
    _savedBytes = 0;
    _isDownloading = true;

    const std::string folderAddress =
        Concat(C::EXTERNAL_BUNDLE_HOST_URL(), '/', collection, '/', C::CONTENT_PACKAGES_DIR);
    co_await DownloadFiles(folderAddress);

    _isDownloading = false;
    if (MustStop()) {
        CleanupDownload();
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
    if (!MustStop() && !CheckAvailableSpace(downloadSize)) _encounteredErrorType = ErrorType::NoSpace;
    for (size_t i = 0; i < fileNamesToDownload.size() && !MustStop(); ++i)
        co_await DownloadContentPackage(fileNamesToDownload[i], folderAddress);
}

Routine DownloadManager::GetFileNamesCoroutine(std::string folderAddress) {
    const auto list = Request::Get(folderAddress + "/content.txt");
    while (!list->IsDone() && !abortRequested) co_await NextFrame();

    fileNamesToDownload = FileNamesIn(list->Body());
    if (abortRequested || !fileNamesToDownload.empty()) co_return;
    DebugManager::LogError("Failed to read content file: " + list->Address());
    _encounteredErrorType = ErrorType::Download;
}

Routine DownloadManager::DownloadContentPackage(std::string bundleName, std::string folderAddress) {
    const auto package = Request::Get(Concat(folderAddress, '/', EscapedForAddress(bundleName)));
    const auto manifest = Request::Get(package->Address() + MANIFEST_ENDING);
    while (!package->IsDone() || !manifest->IsDone()) {
        if (abortRequested) co_return;
        ShowProgress(package->BytesReceived() + manifest->BytesReceived());
        co_await RealSeconds(POLL_SECONDS);
    }

    if (package->Failed() || manifest->Failed()) {
        DebugManager::LogError("Download error: " + package->Address());
        _encounteredErrorType = ErrorType::Download;
        co_return;
    }
    Save(package->Body(), DownloadFolder(), bundleName);
    if (_encounteredErrorType == ErrorType::None)
        Save(manifest->Body(), DownloadFolder(), bundleName + MANIFEST_ENDING);
    ShowProgress(0);
}

void DownloadManager::ShowProgress(uint64_t bytesInFlight) {
    currentDownloadProgress = downloadSize == 0 ? 0 : static_cast<float>(_savedBytes + bytesInFlight) / downloadSize;
    M::UI()->downloadPopup->SetProgress(currentDownloadProgress, false);
}

void DownloadManager::Save(std::string_view data, const Path& folder, const std::string& fileName) {
    const Path temporary = folder / (fileName + TEMPORARY_ENDING);
    FileResult saved = Files::Write(temporary, data);
    if (saved) saved = Files::Move(temporary, folder / fileName);
    if (saved) {
        DebugManager::Log("Saved Data to: " + ForLog(folder));
        _savedBytes += data.size();
        return;
    }
    _encounteredErrorType = ErrorType::Save;
    DebugManager::LogWarning("Failed To Save Data to: " + ForLog(temporary));
    DebugManager::LogWarning("Error: " + saved.error);
    static_cast<void>(Files::Delete(temporary));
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
    std::vector<Path> files;
    for (const std::string& name : fileNames)
        if (Files::Exists(DownloadFolder() / name)) files.push_back(DownloadFolder() / name);
    return files;
}

void DownloadManager::RemoveExistingFilesFromDownloadList(const std::vector<Path>& existingFiles) {
    for (const Path& file : existingFiles) std::erase(fileNamesToDownload, file.filename().string());
}

void DownloadManager::CalculateDownloadSize(const std::vector<Path>& existingFiles) {
    for (const Path& file : existingFiles)
        downloadSize -= std::min<uint64_t>(downloadSize, Files::Size(file).value_or(0));
}
