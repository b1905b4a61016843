#pragma once

#include <sys/types.h>

#include <filesystem>
#include <map>
#include <memory>
#include <set>
#include <stdexcept>
#include <string>
#include <variant>

struct sqlite3;

using StoreValue = std::variant<int, float, std::string>;
using StoreValues = std::map<std::string, StoreValue, std::less<>>;
using StoreKeys = std::set<std::string, std::less<>>;

struct StoreError : std::runtime_error {
    StoreError(const std::string& message, bool damaged) : runtime_error(message), damaged(damaged) {}

    bool damaged;  // the file itself is at fault, not the disk or another process
};

// The store's SQLite file: one table, each row with a check sum. Every failure is thrown as a `StoreError`.
class StoreFile {
public:
    // The bytes of a file that holds these values.
    static std::string Image(const StoreValues& values);

    // These two take a file in whatever state, and never throw.
    static StoreValues Salvage(const std::filesystem::path& path);  // its sound rows
    // Whether it has no rows but these; not when neither its table nor its index can be read to the end.
    static bool ListsOnly(const std::filesystem::path& path, const StoreValues& values);

    explicit StoreFile(const std::filesystem::path& path);

    StoreValues Read();  // checks the whole file, and that it can be written

    // It, or its log, was deleted, replaced or cut short since it was opened, and writing to it would be in vain.
    bool IsGone() const;

    // One transaction. Of the keys, those without a value are deleted.
    void Write(const StoreValues& values, const StoreKeys& keys);

private:
    struct Sizes {  // -1 for one that is missing
        off_t file = -1, log = -1, index = -1;
    };

    void Execute(const char* sql);
    void CheckSchema();
    void CheckIntegrity();
    std::string IndexPath() const;  // of the log
    Sizes MeasureFiles() const;
    int ReadRows(const char* query, StoreValues& values);  // answers how many were not sound
    void WriteRows(const StoreValues& values, const StoreKeys& keys);

    std::unique_ptr<sqlite3, int (*)(sqlite3*)> _database;
    Sizes _sizes;  // after the last change; none shrinks while it is open
};
