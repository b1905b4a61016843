#include "engine/files/Store.h"

#include <algorithm>
#include <optional>
#include <ranges>

#include "engine/base/Log.h"
#include "engine/files/Files.h"
#include "engine/files/StoreFile.h"

using Files::Path;

namespace {

// Endings of the files beside the store's own.
constexpr std::string_view SPARE = ".spare";  // the values at the last start, deletion or orderly end
constexpr std::string_view JOURNALS[] = {"-wal", "-shm", "-journal"};

StoreValues values;
StoreKeys changed;
Path path;                      // empty while the store lives in memory alone
std::optional<StoreFile> file;  // none as well when it could not be opened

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

// A new file from the values in memory. The journals go first: they belong to the old one.
void Rebuild() {
    file.reset();
    const std::string image = StoreFile::Image(values);
    for (const std::string_view journal : JOURNALS) Require(Files::Delete(Beside(journal)));
    Require(Files::Write(path, image));
    file.emplace(path).Read();
}

void UpdateSpare() {
    const std::string image = StoreFile::Image(values);
    if (Files::Read(Beside(SPARE)) != image) Require(Files::Write(Beside(SPARE), image));
}

// As a copy, so that there is no moment without a store.
Path PutAside() {
    int number = 1;
    while (Files::Exists(Beside(Concat(".damaged-", number)))) ++number;
    const Path aside = Beside(Concat(".damaged-", number));
    Require(Files::Write(aside, Files::Read(path).value_or("")));
    return aside;
}

void Replace(const StoreError& damage) {
    Log::Warning("The store ", path.string(), " is damaged (", damage.what(), "). It was put aside as ",
                 PutAside().filename().string(), ", and ", values.size(), " values were rescued.");
    UpdateSpare();
    Rebuild();
}

void Load() {
    if (!Files::Exists(path)) return Rebuild();
    try {
        values = file.emplace(path).Read();
    } catch (const StoreError& error) {
        file.reset();
        values = StoreFile::Salvage(path);
        values.merge(StoreFile::Salvage(Beside(SPARE)));
        if (!error.damaged) throw;
        Replace(error);
    }
}

void Save() {
    if (!file) throw StoreError("the file could not be opened", false);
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

void Store::Open(const Path& name) {
    Close();
    path = name.is_absolute() ? name : Files::DataFolder() / name;
    try {
        Load();
    } catch (const StoreError& error) {
        file.reset();
        Log::Error("The store ", path.string(), " cannot be opened, so this run saves nothing: ", error.what());
    }
    TryToUpdateSpare();
}

void Store::Close() {
    if (file && Flush()) TryToUpdateSpare();
    file.reset();
    path.clear();
    values.clear();
    changed.clear();
}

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
        if (!path.empty() && !changed.empty()) Save();
    } catch (const StoreError& error) {
        Log::Error("Nothing was saved to ", path.string(), ": ", error.what());
        return false;
    }
    // A rescue cannot tell a deleted key from a lost one, so the spare must not keep it.
    if (!std::ranges::all_of(changed, Has)) TryToUpdateSpare();
    changed.clear();
    return true;
}
