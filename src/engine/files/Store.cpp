#include "engine/files/Store.h"

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <optional>
#include <ranges>

#include "engine/base/Log.h"
#include "engine/files/FileLock.h"
#include "engine/files/Files.h"
#include "engine/files/StoreFile.h"

using Files::Path;

namespace {

// Endings of the files beside the store's own.
constexpr std::string_view SPARE = ".spare";  // the values at the last start, deletion or orderly end
constexpr std::string_view LOCK = ".lock";
constexpr std::string_view JOURNALS[] = {"-wal", "-shm", "-journal"};

StoreValues values;
StoreKeys changed;
Path path;                               // empty while the store lives in memory alone
std::optional<StoreFile> file;           // none as well when it could not be opened
std::optional<StoreValues> startedFrom;  // until the file has been read: what the run took for its values
FileLock lock;
bool hasFailed = false;
bool hasLostValues = false;

Path Beside(std::string_view ending) { return Concat(path.string(), ending); }

void Require(const FileResult& result) {
    if (!result) throw StoreError(result.error, false);
}

template <class T>
const T* Find(std::string_view key) {
    const auto entry = values.find(key);
    return entry == values.end() ? nullptr : std::get_if<T>(&entry->second);
}

void Set(std::string_view key, StoreValue value) {
    const auto [entry, isNew] = values.try_emplace(std::string(key));
    if (!isNew && entry->second == value) return;
    entry->second = std::move(value);
    changed.emplace(key);
}

void UpdateSpare() {
    const std::string image = StoreFile::Image(values);
    if (Files::Read(Beside(SPARE)) != image) Require(Files::Write(Beside(SPARE), image));
}

// The same bytes are put aside only once, however often what comes next fails. A folder is moved.
Path PutAside(const Path& what) {
    const auto bytes = Files::Read(what);
    const bool isFolder = Files::IsFolder(what);
    if (!bytes && !isFolder)
        throw StoreError(Concat(what.string(), " cannot be read, nor replaced without being put aside"), false);
    for (int number = 1;; ++number) {
        Path aside = Beside(Concat(".damaged-", number));
        if (bytes && Files::Read(aside) == bytes) return aside;
        if (Files::Exists(aside)) continue;
        Require(isFolder ? Files::Move(what, aside) : Files::Write(aside, *bytes));
        return aside;
    }
}

// A new file from the values in memory. Until it stands they are in the spare, where a start after a kill finds them:
// the old file would show it older ones without its journals, which the new one must never meet.
void Rebuild() {
    file.reset();
    if (Files::Exists(path)) PutAside(path);
    UpdateSpare();
    Require(Files::Delete(path));
    for (const std::string_view journal : JOURNALS) Require(Files::Delete(Beside(journal)));
    Require(Files::Write(path, StoreFile::Image(values)));
    file.emplace(path).Read();
}

void Replace(const StoreError& damage) {
    file.reset();  // which may write to it once more
    Log::Warning("The store ", path.string(), " is damaged (", damage.what(), "). It was put aside as ",
                 PutAside(path).filename().string(), ", and ", values.size(), " values were rescued.");
    Rebuild();
}

// False when another process has the store.
bool Lock() {
    Require(Files::MakeFolder(path.parent_path()));
    const FileLock::Result result = lock.Take(Beside(LOCK));
    if (result == FileLock::Result::Failed) throw StoreError(std::strerror(errno), false);
    if (result == FileLock::Result::NoPlainFile)
        throw StoreError(Concat(Beside(LOCK).string(), " is no plain file, and has to be removed"), false);
    return result == FileLock::Result::Held;
}

StoreValues Rescue() {
    StoreValues rescued = StoreFile::Salvage(path);
    rescued.merge(StoreFile::Salvage(Beside(SPARE)));
    return rescued;
}

// Nothing is gone for good when either file lists only what was rescued. The spare is about to be written over.
void LookForLosses() {
    hasLostValues = !StoreFile::ListsOnly(path, values) && !StoreFile::ListsOnly(Beside(SPARE), values);
    if (hasLostValues && Files::Size(Beside(SPARE))) PutAside(Beside(SPARE));
}

void Restore() {
    if (!Files::Read(Beside(SPARE))) throw StoreError("it is missing, and its spare cannot be read", false);
    values = Rescue();
    LookForLosses();
    Rebuild();
    Log::Warning("The store ", path.string(), " was missing. ", values.size(), " values were restored from its spare.");
}

void Load() {
    values.clear();
    if (Files::IsFolder(path)) PutAside(path);
    if (!Files::Exists(path)) return Files::Exists(Beside(SPARE)) ? Restore() : Rebuild();
    try {
        values = file.emplace(path).Read();
    } catch (const StoreError& error) {
        file.reset();
        if (!error.damaged) throw;
        values = Rescue();
        LookForLosses();
        hasLostValues |= values.empty();  // a spare from before the first save lists nothing
        Replace(error);
    }
}

void LockOrThrow() {
    if (!Lock()) throw StoreError("another copy of the game has it", false);
}

// The run's changes may only go into a file that holds what the run began with: anything else it has never seen.
void LoadLate() {
    LockOrThrow();
    StoreValues own = std::move(values);
    try {
        Load();
        if (values != startedFrom) throw StoreError("it holds saved games that this run could not read", false);
    } catch (const StoreError&) {
        file.reset();
        values = std::move(own);
        throw;
    }
    values = std::move(own);
    startedFrom.reset();
}

// The lock's file may be deleted during the run, and would keep nobody out then. Where there is another one, a second
// start has made it. The store is that one's from then on.
void KeepLock() {
    if (lock.Holds(Beside(LOCK))) return;
    const bool isAnothers = Files::Exists(Beside(LOCK));
    lock.Release();
    if (!isAnothers && Lock()) return;
    file.reset();
    startedFrom.emplace();
    throw StoreError("another copy of the game has it", false);
}

// The player, or a program that tidies up, has deleted or replaced the file during the run. What is played lives on.
void LetGoOfFile() {
    KeepLock();
    Log::Warning("The store ", path.string(), " was taken away while the game ran, and is written anew.");
    file.reset();
    for (const auto& [key, value] : values) changed.insert(key);
}

void Save() {
    if (startedFrom) LoadLate();
    if (!file) Rebuild();  // as the last flush tried to
    try {
        file->Write(values, changed);
    } catch (const StoreError& error) {
        if (!error.damaged) throw;
        Replace(error);
    }
}

void TryToUpdateSpare() {
    try {
        if (file) UpdateSpare();
    } catch (const StoreError& error) {
        Log::Warning("The store has no fresh spare copy: ", error.what());
    }
}

}  // namespace

bool Store::Open(const Path& name) {
    Close();
    path = name.is_absolute() ? name : Files::DataFolder() / name;
    try {
        if (!Lock()) {
            path.clear();
            return false;
        }
        Load();
    } catch (const StoreError& error) {
        file.reset();
        startedFrom = values = Rescue();
        Log::Error("The store ", path.string(), " cannot be opened for now: ", error.what());
    }
    TryToUpdateSpare();
    return true;
}

void Store::Close() {
    if (file && Flush()) TryToUpdateSpare();
    file.reset();
    lock.Release();
    path.clear();
    values.clear();
    startedFrom.reset();
    changed.clear();
    hasFailed = hasLostValues = false;
}

bool Store::HasLostValues() { return hasLostValues; }
bool Store::HasFailed() { return hasFailed; }

Path Store::File() { return path; }

int Store::GetInt(std::string_view key, int fallback) {
    const int* value = Find<int>(key);
    return value ? *value : fallback;
}

float Store::GetFloat(std::string_view key, float fallback) {
    const float* value = Find<float>(key);
    return value ? *value : fallback;
}

std::string Store::GetText(std::string_view key, std::string_view fallback) {
    const std::string* value = Find<std::string>(key);
    return value ? *value : std::string(fallback);
}

bool Store::Has(std::string_view key) { return values.contains(key); }

std::vector<std::string> Store::Keys() {
    const auto keys = std::views::keys(values);
    return {keys.begin(), keys.end()};
}

void Store::SetInt(std::string_view key, int value) { Set(key, value); }
void Store::SetFloat(std::string_view key, float value) { Set(key, value); }
void Store::SetText(std::string_view key, std::string value) { Set(key, std::move(value)); }

void Store::Delete(std::string_view key) {
    if (values.erase(std::string(key)) > 0) changed.emplace(key);
}

void Store::Wipe() {
    for (const std::string& key : Keys()) Delete(key);
}

bool Store::Flush() {
    try {
        if (file) file->IsGone() ? LetGoOfFile() : KeepLock();
        if (!path.empty() && !changed.empty()) Save();
    } catch (const StoreError& error) {
        Log::Error("Nothing was saved to ", path.string(), ": ", error.what());
        hasFailed = true;
        return false;
    }
    hasFailed = false;
    // A rescue cannot tell a deleted key from a lost one, so the spare must not keep it.
    if (!std::ranges::all_of(changed, Has)) TryToUpdateSpare();
    changed.clear();
    return true;
}
