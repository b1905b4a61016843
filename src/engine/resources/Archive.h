#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/files/Files.h"

struct sqlite3;

// Many files in one, read in place and by any thread. `sqlite3 -A` reads it, too. It may come from anywhere: whatever
// is wrong with it ends in a sentence.
class Archive {
public:
    using Entries = std::map<std::string, std::string>;  // bytes by path

    // None, with the problem, for what is no archive or one that asks for too much. The entries are not looked at yet.
    static std::shared_ptr<const Archive> Open(const std::filesystem::path& file, std::string& problem);

    static std::string FindProblem(const std::filesystem::path& file);  // reads all of it; empty: sound
    static FileResult Write(const std::filesystem::path& file, const Entries& entries);  // same entries, same bytes

    bool Has(std::string_view path) const { return _entries.contains(path); }
    std::optional<std::string> Read(std::string_view path) const;  // none, with a line in the log, when it is damaged
    std::vector<std::string> List(std::string_view folder) const;  // all below it, in order of their bytes

private:
    struct Entry {
        int64_t row;
        size_t size;  // unpacked
    };
    using Database = std::unique_ptr<sqlite3, int (*)(sqlite3*)>;

    Archive(std::filesystem::path file, Database database) : _file(std::move(file)), _database(std::move(database)) {}

    std::string ReadContents();  // these answer with the problem
    std::string CheckEntries() const;
    std::optional<std::string> Unpack(const Entry& entry) const;

    std::filesystem::path _file;
    Database _database;
    std::map<std::string, Entry, std::less<>> _entries;
};
