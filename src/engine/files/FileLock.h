#pragma once

#include <filesystem>

// An exclusive hold on a file, made where there is none. It ends with this object or with the process, however that
// dies.
class FileLock {
public:
    enum class Result { Held, HeldByAnother, NoPlainFile, Failed };

    FileLock() = default;
    FileLock(const FileLock&) = delete;
    ~FileLock() { Release(); }

    Result Take(const std::filesystem::path& file);       // it never waits; after `Failed`, `errno` tells why
    bool Holds(const std::filesystem::path& file) const;  // not once the file was deleted: others would make a new one
    void Release();

private:
    int _descriptor = -1;
};
