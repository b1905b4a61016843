/*
 * Keeps typed values in a SQLite table and judges whether the file is sound. An object opens an
 * existing file; Read then checks it, switches it to a write-ahead log and measures its files.
 * Write commits changes in one transaction and measures again, and IsGone compares those sizes
 * with the present ones, so Read comes before both. Image, Salvage and ListsOnly work on
 * short-lived objects of their own.
 */
#include "engine/files/StoreFile.h"

#include <sqlite3.h>
#include <sys/stat.h>
#include <unistd.h>

#include <bit>
#include <cmath>
#include <ranges>

#include "engine/base/Strings.h"

namespace {

// CheckSchema compares this text byte for byte, so changing it makes existing files count as
// damaged. `value` has no type, so SQLite keeps each value as it was bound.
constexpr const char* SCHEMA = "CREATE TABLE entries (key TEXT NOT NULL UNIQUE, value, sum INTEGER)";
constexpr const char* ALL_ROWS = "SELECT key, value, sum FROM entries ORDER BY rowid";
constexpr const char* ALL_ROWS_BACKWARDS = "SELECT key, value, sum FROM entries ORDER BY rowid DESC";
constexpr const char* ALL_KEYS = "SELECT key FROM entries ORDER BY key";  // read from the index alone
constexpr const char* BEAR_DAMAGE = "PRAGMA writable_schema = ON";        // also a file that was cut short
constexpr int LOCK_PATIENCE = 100;                                        // milliseconds; a backup may be reading

// Whatever the surroundings cannot be blamed for is damage: a wrong byte shows as almost any error.
bool MeansDamage(sqlite3* database, int code) {
    // Read-only is the file's own fault only if the system would allow writing to it and SQLite
    // has no more detailed code to give.
    if (code == SQLITE_READONLY)
        return access(sqlite3_db_filename(database, "main"), W_OK) == 0 &&
               sqlite3_extended_errcode(database) == SQLITE_READONLY;
    for (const int outer : {SQLITE_BUSY, SQLITE_LOCKED, SQLITE_PERM, SQLITE_IOERR, SQLITE_FULL, SQLITE_CANTOPEN})
        if (code == outer) return false;
    return true;
}

int Checked(sqlite3* database, int code) {
    if (code == SQLITE_OK || code == SQLITE_ROW || code == SQLITE_DONE) return code;
    throw StoreError(sqlite3_errmsg(database), MeansDamage(database, code));
}

class Statement {
public:
    Statement(sqlite3* database, const char* sql) : _database(database) {
        Checked(database, sqlite3_prepare_v2(database, sql, -1, &_statement, nullptr));
    }
    Statement(const Statement&) = delete;
    ~Statement() { sqlite3_finalize(_statement); }

    bool NextRow() { return Checked(_database, sqlite3_step(_statement)) == SQLITE_ROW; }

    void Run(const auto&... arguments) {
        int index = 0;
        (Checked(_database, Bind(++index, arguments)), ...);
        NextRow();
        sqlite3_reset(_statement);
    }

    int64_t Integer(int column) { return sqlite3_column_int64(_statement, column); }

    std::string Text(int column) {
        const auto* bytes = static_cast<const char*>(sqlite3_column_blob(_statement, column));
        return bytes ? std::string(bytes, sqlite3_column_bytes(_statement, column)) : std::string();
    }

    StoreValue Value(int column) {
        switch (sqlite3_column_type(_statement, column)) {
            case SQLITE_INTEGER:
                return sqlite3_column_int(_statement, column);
            case SQLITE_FLOAT:
                return static_cast<float>(sqlite3_column_double(_statement, column));
            case SQLITE_NULL:
                return NAN;  // which is how SQLite keeps it
            default:
                return Text(column);
        }
    }

private:
    int Bind(int index, std::integral auto number) { return sqlite3_bind_int64(_statement, index, number); }
    int Bind(int index, float number) { return sqlite3_bind_double(_statement, index, number); }
    // Even an empty string has a pointer, so it is stored as empty text and not as NULL, which
    // Value would read as NAN.
    int Bind(int index, const std::string& text) {
        return sqlite3_bind_text64(_statement, index, text.data(), text.size(), SQLITE_STATIC, SQLITE_UTF8);
    }
    int Bind(int index, const StoreValue& value) {
        return std::visit([&](const auto& held) { return Bind(index, held); }, value);
    }

    sqlite3* _database;
    sqlite3_stmt* _statement = nullptr;
};

// FNV-1a. SQLite checks the shape of its file, but not what the rows hold.
int64_t CheckSum(std::string_view key, const StoreValue& value) {
    // The type goes into the start, so that int 1 and text "1" get different sums.
    uint64_t sum = 0xcbf29ce484222325 + value.index();
    const auto add = [&](std::string_view bytes) {
        for (const char *next = bytes.data(), *end = next + bytes.size(); next != end; ++next)
            sum = (sum ^ static_cast<unsigned char>(*next)) * 0x100000001b3;
        // Without the length, key "a" with "bc" and key "ab" with "c" would add up to the same.
        sum += bytes.size();
    };
    add(key);
    const float* number = std::get_if<float>(&value);
    // NULL does not bring back the sign of a NAN, so its text is left out. For other values ToText
    // is part of the file format: if it wrote them differently, stored sums would no longer match.
    if (!number || !std::isnan(*number)) std::visit([&](const auto& held) { add(ToText(held)); }, value);
    return std::bit_cast<int64_t>(sum);
}

}  // namespace

std::string StoreFile::Image(const StoreValues& values) {
    StoreFile file(":memory:");
    file.Execute(SCHEMA);
    const auto keys = std::views::keys(values);
    file.WriteRows(values, {keys.begin(), keys.end()});

    sqlite3_int64 size = 0;
    const std::unique_ptr<unsigned char, void (*)(void*)> bytes(
        sqlite3_serialize(file._database.get(), "main", &size, 0), sqlite3_free);
    if (!bytes) throw StoreError("out of memory", false);
    return {bytes.get(), bytes.get() + size};
}

StoreValues StoreFile::Salvage(const std::filesystem::path& path) {
    StoreValues values;
    for (const char* query : {ALL_ROWS, ALL_ROWS_BACKWARDS}) {  // from both ends up to the damage
        try {
            StoreFile file(path);
            file.Execute(BEAR_DAMAGE);
            // ReadRows fills the caller's map, so rows found before an error are kept. With row 5
            // of 10 unreadable, the first pass gives 1 to 4 and the second 10 to 6.
            file.ReadRows(query, values);
        } catch (const StoreError&) {
            continue;
        }
    }
    return values;
}

// A damaged page of the table may have forgotten rows that the index still lists, and the other way round.
bool StoreFile::ListsOnly(const std::filesystem::path& path, const StoreValues& values) {
    bool isWhole = false;
    for (const char* query : {ALL_ROWS, ALL_KEYS}) {
        try {
            StoreFile file(path);
            file.Execute(BEAR_DAMAGE);
            for (Statement rows(file._database.get(), query); rows.NextRow();)
                if (!values.contains(rows.Text(0))) return false;
            // One pass to the end is enough, but a single unknown key in either decides against
            // the file. Sums are not looked at: a key whose value was unsound is a loss too.
            isWhole = true;
        } catch (const StoreError&) {
            continue;
        }
    }
    return isWhole;
}

StoreFile::StoreFile(const std::filesystem::path& path) : _database(nullptr, sqlite3_close) {
    sqlite3* database = nullptr;
    // Without the create flag a missing file is an error, not a new empty store.
    const int code = sqlite3_open_v2(path.c_str(), &database, SQLITE_OPEN_READWRITE, nullptr);
    // Taken over before the check, since SQLite may hand out a connection even when opening fails,
    // and that one has to be closed too.
    _database.reset(database);
    Checked(database, code);
    sqlite3_busy_timeout(database, LOCK_PATIENCE);
    sqlite3_db_config(database, SQLITE_DBCONFIG_ENABLE_VIEW, 0, nullptr);  // one in the table's place may have no end
    Execute("PRAGMA cell_size_check = ON");
}

StoreValues StoreFile::Read() {
    // The layout comes first, as the row query relies on it. The empty transaction at the end
    // takes the write lock, so a file that cannot be written fails here and not at the first save.
    CheckSchema();
    CheckIntegrity();
    StoreValues values;
    if (ReadRows(ALL_ROWS, values) > 0) throw StoreError("a value does not match its check sum", true);

    // With a write-ahead log a commit outlives the process without waiting for the disk.
    Execute("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; BEGIN IMMEDIATE; COMMIT");
    // Measured last, because the log and its index may not exist before the switch.
    _sizes = MeasureFiles();
    return values;
}

bool StoreFile::IsGone() const {
    int moved = 0;
    sqlite3_file_control(_database.get(), "main", SQLITE_FCNTL_HAS_MOVED, &moved);
    const Sizes now = MeasureFiles();
    // SQLite has the log's index mapped, and reading behind its end would end the game. A blank one it fills anew.
    if (now.index < _sizes.index && truncate(IndexPath().c_str(), _sizes.index) != 0) return true;
    // A missing file measures -1, less than any size it had. The index is mended before this
    // answer, since closing the connection may read it too.
    return moved != 0 || now.file < _sizes.file || now.log < _sizes.log;
}

std::string StoreFile::IndexPath() const { return Concat(sqlite3_db_filename(_database.get(), "main"), "-shm"); }

StoreFile::Sizes StoreFile::MeasureFiles() const {
    const auto sizeOf = [](const char* path) {
        struct stat found = {};
        return stat(path, &found) == 0 && S_ISREG(found.st_mode) ? found.st_size : -1;
    };
    const char* const file = sqlite3_db_filename(_database.get(), "main");
    return {sizeOf(file), sizeOf(sqlite3_filename_wal(file)), sizeOf(IndexPath().c_str())};
}

void StoreFile::Write(const StoreValues& values, const StoreKeys& keys) {
    // IMMEDIATE takes the write lock now, so another writer shows before a row has changed.
    Execute("BEGIN IMMEDIATE");
    try {
        WriteRows(values, keys);
        Execute("COMMIT");
    } catch (const StoreError&) {
        // SQLite may have rolled back by itself already; the result is ignored so that the first
        // error is the one thrown.
        sqlite3_exec(_database.get(), "ROLLBACK", nullptr, nullptr, nullptr);
        throw;
    }
    _sizes = MeasureFiles();
}

void StoreFile::Execute(const char* sql) {
    Checked(_database.get(), sqlite3_exec(_database.get(), sql, nullptr, nullptr, nullptr));
}

// A trigger, for one, could undo every save.
void StoreFile::CheckSchema() {
    std::string schema;
    // The index that UNIQUE brings has no SQL text and adds nothing, while a trigger, view or
    // second table makes the text longer and fails the comparison.
    for (Statement parts(_database.get(), "SELECT sql FROM sqlite_schema"); parts.NextRow();) schema += parts.Text(0);
    if (schema != SCHEMA) throw StoreError("it is not laid out as a store", true);
}

void StoreFile::CheckIntegrity() {
    Statement check(_database.get(), "PRAGMA integrity_check(1)");
    if (!check.NextRow() || check.Text(0) != "ok") throw StoreError("its pages do not fit together", true);
}

int StoreFile::ReadRows(const char* query, StoreValues& values) {
    int unsound = 0;
    for (Statement rows(_database.get(), query); rows.NextRow();) {
        std::string key = rows.Text(0);
        StoreValue value = rows.Value(1);
        if (rows.Integer(2) == CheckSum(key, value)) {
            // emplace keeps a value that is there, so in Salvage the first pass wins over the
            // second.
            values.emplace(std::move(key), std::move(value));
        } else {
            ++unsound;
        }
    }
    return unsound;
}

void StoreFile::WriteRows(const StoreValues& values, const StoreKeys& keys) {
    Statement put(_database.get(), "INSERT OR REPLACE INTO entries VALUES (?, ?, ?)");
    Statement remove(_database.get(), "DELETE FROM entries WHERE key = ?");
    for (const std::string& key : keys) {
        if (const auto entry = values.find(key); entry != values.end()) {
            put.Run(key, entry->second, CheckSum(key, entry->second));
        } else {
            remove.Run(key);
        }
    }
}
