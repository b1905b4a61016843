#include "engine/resources/Archive.h"

#include <sqlite3.h>
#include <zlib.h>

#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/resources/Content.h"

namespace fs = std::filesystem;

namespace {

constexpr auto SCHEMA = "CREATE TABLE sqlar(name TEXT PRIMARY KEY, mode INT, mtime INT, sz INT, data BLOB)";
constexpr auto FILES = "SELECT name, rowid, sz FROM sqlar WHERE typeof(data) = 'blob'";  // not folders and links
constexpr auto NEW_FILE = "INSERT INTO sqlar VALUES (?, 33188, 0, ?, ?)";                // readable by all, of 1970
constexpr size_t MOST_BYTES = 256 << 20;  // of all entries, unpacked: ten times what the whole game weighs

constexpr auto NO_ARCHIVE = "it is no archive, or it is damaged";

using Row = std::vector<std::string_view>;

// False when the query, or the answer to a row, has failed.
bool ForEachRow(sqlite3* database, const char* query, const std::function<bool(const Row&)>& take) {
    const auto pass = [](void* taker, int count, char** values, char**) {
        Row row;
        for (const char* value : std::span(values, count)) row.emplace_back(value ? value : "");
        return (*static_cast<const std::function<bool(const Row&)>*>(taker))(row) ? 0 : 1;
    };
    return sqlite3_exec(database, query, pass, const_cast<void*>(static_cast<const void*>(&take)), nullptr) ==
           SQLITE_OK;
}

// Nothing is locked or written beside a file that is opened so, whatever it says about itself.
std::string ReadOnlyAddress(const fs::path& file) {
    std::string path = fs::absolute(file).string();
    for (const auto& [letter, escaped] : {std::pair{"%", "%25"}, {"?", "%3f"}, {"#", "%23"}})
        path = ReplaceAll(path, letter, escaped);
    return Concat("file:", path, "?immutable=1");
}

// Also what hardly shrinks, such as music, goes through zlib, for the check sum; uncompressed it is read faster.
std::string Pack(const std::string& bytes) {
    std::string packed;
    if (bytes.empty()) return packed;
    for (const int level : {Z_BEST_COMPRESSION, Z_NO_COMPRESSION}) {
        packed.resize(compressBound(bytes.size()));
        uLongf size = packed.size();
        compress2(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(bytes.data()),
                  bytes.size(), level);
        packed.resize(size);
        if (packed.size() < bytes.size() / 10 * 9) break;
    }
    return packed;
}

bool AddFiles(sqlite3* database, const Archive::Entries& entries) {
    sqlite3_stmt* prepared = nullptr;
    sqlite3_prepare_v2(database, NEW_FILE, -1, &prepared, nullptr);
    const std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> statement(prepared, sqlite3_finalize);
    return std::ranges::all_of(entries, [&](const auto& entry) {
        const auto& [path, bytes] = entry;
        const std::string packed = Pack(bytes);
        sqlite3_bind_text(prepared, 1, path.data(), path.size(), SQLITE_STATIC);
        sqlite3_bind_int64(prepared, 2, bytes.size());
        sqlite3_bind_blob64(prepared, 3, packed.data(), packed.size(), SQLITE_STATIC);
        return sqlite3_step(prepared) == SQLITE_DONE && sqlite3_reset(prepared) == SQLITE_OK;
    });
}

}  // namespace

std::shared_ptr<const Archive> Archive::Open(const fs::path& file, std::string& problem) {
    sqlite3* opened = nullptr;
    int code = SQLITE_CANTOPEN;
    if (Files::Size(file))  // SQLite would wait for a pipe
        code = sqlite3_open_v2(ReadOnlyAddress(file).c_str(), &opened, SQLITE_OPEN_READONLY | SQLITE_OPEN_URI, nullptr);
    const std::shared_ptr<Archive> archive(new Archive(file, Database(opened, sqlite3_close)));
    problem = code == SQLITE_OK ? archive->ReadContents() : "it cannot be opened";
    return problem.empty() ? archive : nullptr;
}

std::string Archive::FindProblem(const fs::path& file) {
    std::string problem;
    const auto archive = Open(file, problem);
    return archive ? archive->CheckEntries() : problem;
}

std::string Archive::ReadContents() {
    sqlite3* const database = _database.get();
    sqlite3_db_config(database, SQLITE_DBCONFIG_DEFENSIVE, 1, nullptr);
    sqlite3_db_config(database, SQLITE_DBCONFIG_TRUSTED_SCHEMA, 0, nullptr);
    sqlite3_limit(database, SQLITE_LIMIT_LENGTH, MOST_BYTES);

    std::string schema, problem;
    const auto addToSchema = [&](const Row& row) { return schema += row.front(), true; };
    if (!ForEachRow(database, "PRAGMA cell_size_check = ON; SELECT sql FROM sqlite_schema", addToSchema) ||
        schema != SCHEMA)
        return NO_ARCHIVE;

    size_t total = 0;
    const auto add = [&](const Row& row) {
        const std::string path(row[0]);
        const auto rowId = ParseInt(row[1]), size = ParseInt(row[2]);
        if (path.empty() || !Content::StaysInside(path)) {
            problem = Concat("its entry ", Quoted(path), " leads out of it");
        } else if (!rowId || !size || *size < 0 || (total += *size) > MOST_BYTES) {
            problem = "it would unpack to far too much";
        } else {
            _entries[path] = {*rowId, static_cast<size_t>(*size)};
        }
        return problem.empty();
    };
    return ForEachRow(database, FILES, add) || !problem.empty() ? problem : NO_ARCHIVE;
}

std::string Archive::CheckEntries() const {
    std::string pages;
    ForEachRow(_database.get(), "PRAGMA integrity_check(1)", [&](const Row& row) { return pages += row[0], true; });
    if (pages != "ok") return NO_ARCHIVE;
    for (const auto& [path, entry] : _entries)
        if (!Unpack(entry)) return Concat("its entry ", Quoted(path), " is damaged");
    return {};
}

std::optional<std::string> Archive::Read(std::string_view path) const {
    const auto found = _entries.find(path);
    if (found == _entries.end()) return {};
    auto bytes = Unpack(found->second);
    if (!bytes) Log::Error("cannot read ", path, " from ", _file.string(), ": it is damaged");
    return bytes;
}

std::optional<std::string> Archive::Unpack(const Entry& entry) const {
    sqlite3_blob* opened = nullptr;
    const int code = sqlite3_blob_open(_database.get(), "main", "sqlar", "data", entry.row, 0, &opened);
    const std::unique_ptr<sqlite3_blob, int (*)(sqlite3_blob*)> blob(opened, sqlite3_blob_close);
    if (code != SQLITE_OK) return {};
    std::string packed(sqlite3_blob_bytes(opened), '\0');
    if (sqlite3_blob_read(opened, packed.data(), packed.size(), 0) != SQLITE_OK) return {};
    if (packed.size() == entry.size) return packed;  // stored as it was

    std::string bytes(entry.size, '\0');
    uLongf size = bytes.size();
    const int unpacked = uncompress(reinterpret_cast<Bytef*>(bytes.data()), &size,
                                    reinterpret_cast<const Bytef*>(packed.data()), packed.size());
    if (unpacked != Z_OK || size != entry.size) return {};
    return bytes;
}

std::vector<std::string> Archive::List(std::string_view folder) const {
    const std::string start = folder.empty() || folder.ends_with('/') ? std::string(folder) : Concat(folder, '/');
    std::vector<std::string> paths;
    for (auto entry = _entries.lower_bound(start); entry != _entries.end() && entry->first.starts_with(start); ++entry)
        paths.push_back(entry->first);
    return paths;
}

FileResult Archive::Write(const fs::path& file, const Entries& entries) {
    sqlite3* opened = nullptr;
    sqlite3_open(":memory:", &opened);
    const Database database(opened, sqlite3_close);
    sqlite3_exec(opened, "PRAGMA page_size = 4096", nullptr, nullptr, nullptr);
    const bool isFilled =
        sqlite3_exec(opened, SCHEMA, nullptr, nullptr, nullptr) == SQLITE_OK && AddFiles(opened, entries);
    sqlite3_int64 size = 0;
    const std::unique_ptr<unsigned char, void (*)(void*)> bytes(
        isFilled ? sqlite3_serialize(opened, "main", &size, 0) : nullptr, sqlite3_free);
    if (!bytes) return {Concat("cannot write ", file.string(), ": ", sqlite3_errmsg(opened))};
    return Files::Write(file, {reinterpret_cast<const char*>(bytes.get()), static_cast<size_t>(size)});
}
