#include "engine/files/FileLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <utility>

FileLock::Result FileLock::Take(const std::filesystem::path& file) {
    if (_descriptor >= 0) return Result::Held;
    // A browser that is opened must not inherit it, and a pipe of this name must not make the game wait for a writer.
    _descriptor = open(file.c_str(), O_RDONLY | O_CREAT | O_CLOEXEC | O_NONBLOCK, 0666);
    if (_descriptor < 0) return Result::Failed;
    struct stat found = {};
    if (fstat(_descriptor, &found) == 0 && !S_ISREG(found.st_mode)) {
        Release();
        return Result::NoPlainFile;
    }

    // A file system without locks is no reason not to save.
    if (flock(_descriptor, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return Result::Held;
    Release();
    return Result::HeldByAnother;
}

bool FileLock::Holds(const std::filesystem::path& file) const {
    struct stat held = {}, found = {};
    return fstat(_descriptor, &held) == 0 && stat(file.c_str(), &found) == 0 && held.st_ino == found.st_ino;
}

void FileLock::Release() {
    if (_descriptor >= 0) close(std::exchange(_descriptor, -1));
}
