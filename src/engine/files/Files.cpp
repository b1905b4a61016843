/*
 * Wraps file operations so that failure comes back as a value: an empty optional from Size and
 * Read, a FileResult from the calls that change the disk. Those gather a std::error_code, from
 * errno or the filesystem library, and Outcome turns it into the sentence. Two static objects
 * stand behind DataFolder: the folder that was set, or else a temporary one. Move falls back on
 * Read, Write and Delete between file systems.
 */
#include "engine/files/Files.h"

#include <fcntl.h>
#include <pwd.h>
#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <utility>

#include "engine/app/App.h"
#include "engine/base/Log.h"
#include "engine/resources/Content.h"

namespace fs = std::filesystem;
using Files::Path;

namespace {

// Made when it is first asked for.
class ThrowAwayFolder {
public:
    ~ThrowAwayFolder() { Remove(); }

    const Path& Get() {
        if (!_path.empty()) return _path;
        std::error_code ignored;
        std::string pattern = fs::temp_directory_path(ignored) / Concat(App::IDENTIFIER, "-XXXXXX");
        // On success mkdtemp has put the real name in place of the six X, so `pattern` is then the
        // folder's path.
        if (!mkdtemp(pattern.data())) Log::Error("cannot make a temporary folder like ", pattern);
        return _path = pattern;
    }

    void Remove() {
        std::error_code ignored;
        // The path is emptied as well, so that the next Get makes a new folder instead of
        // answering with a deleted one.
        if (!_path.empty()) fs::remove_all(std::exchange(_path, {}), ignored);
    }

private:
    Path _path;
};

Path dataFolder;
ThrowAwayFolder throwAway;

// One that is empty counts as not set.
Path Variable(const char* name) {
    const char* const value = getenv(name);
    return value ? value : "";
}

Path Home() {
    const Path named = Variable("HOME");
    const passwd* const user = named.is_absolute() ? nullptr : getpwuid(getuid());
    // An absolute HOME replaces the "/" before it. A relative one counts only when the user has no
    // entry: "games" then gives /games, and an unset one gives /.
    return user ? Path(user->pw_dir) : Path("/") / named;
}

std::error_code LastError() { return {errno, std::generic_category()}; }

FileResult Outcome(std::string_view verb, const Path& path, std::error_code error) {
    if (!error) return {};
    return {Concat("cannot ", verb, " ", path.string(), ": ", error.message()),
            error.value() == ENOSPC || error.value() == EDQUOT};
}

std::error_code MakeParent(const Path& file) {
    std::error_code error;
    if (file.has_parent_path()) fs::create_directories(file.parent_path(), error);
    return error;
}

std::error_code WriteAll(int descriptor, std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t written = write(descriptor, bytes.data(), bytes.size());
        if (written < 0 && errno != EINTR) return LastError();
        // A write may take fewer bytes than it was offered: of 10 with 4 taken, the last 6 go into
        // the next round.
        if (written > 0) bytes.remove_prefix(written);
    }
    return {};
}

// `mode` is O_APPEND, or O_TRUNC | O_DSYNC for bytes that must have reached the disk on return.
std::error_code Put(const Path& file, std::string_view bytes, int mode) {
    if (const auto error = MakeParent(file)) return error;
    const int descriptor = open(file.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC | mode, 0666);
    if (descriptor < 0) return LastError();
    const auto error = WriteAll(descriptor, bytes);
    // Some write errors show up only on closing, so close counts too, unless WriteAll has failed
    // before it, whose error is nearer to the cause.
    return close(descriptor) != 0 && !error ? LastError() : error;
}

}  // namespace

Path Files::DataFolder() { return dataFolder.empty() ? throwAway.Get() : dataFolder; }

void Files::SetDataFolder(Path folder) {
    throwAway.Remove();
    dataFolder = std::move(folder);
}

Path Files::UsualDataFolder() {
    const Path named = Variable("XDG_DATA_HOME");
    return (named.is_absolute() ? named : Home() / ".local/share") / App::IDENTIFIER;
}

Path Files::Streaming(std::string_view path) {
    if (!Content::StaysInside(path)) return {};
    const Path inContent = path.empty() ? Path("streaming") : Path("streaming") / path;
    return Content::Locate(inContent.string()).value_or(Content::Home() / inContent);
}

std::vector<Path> Files::ListStreaming(std::string_view folder) {
    const Path inContent = Path("streaming") / folder / "";
    std::vector<Path> files;
    for (const std::string& path : Content::List(inContent.string())) {
        const auto file = Content::Locate(path);
        // Keeps what lies directly in the folder: for "a", streaming/a/x passes, but
        // streaming/a/b/x is compared with streaming/a/x and dropped.
        if (file && inContent / file->filename() == path) files.push_back(*file);
    }
    return files;
}

bool Files::Exists(const Path& path) {
    std::error_code ignored;
    return fs::exists(path, ignored);
}

bool Files::IsFolder(const Path& path) {
    std::error_code ignored;
    return fs::is_directory(path, ignored);
}

std::optional<uintmax_t> Files::Size(const Path& file) {
    std::error_code error;
    const uintmax_t size = fs::file_size(file, error);
    return error ? std::nullopt : std::optional(size);
}

std::optional<std::string> Files::Read(const Path& file) {
    const auto size = Size(file);  // none for a folder, a pipe or a device
    const std::unique_ptr<FILE, int (*)(FILE*)> stream(size ? fopen(file.c_str(), "rbe") : nullptr, fclose);
    if (!stream) return {};
    std::string bytes;
    bytes.reserve(*size);
    char block[1 << 16];
    while (const size_t count = fread(block, 1, sizeof block, stream.get())) bytes.append(block, count);
    // fread answers 0 for an error as for the end, and half a file must not pass for a whole one.
    if (ferror(stream.get())) return {};
    return bytes;
}

FileResult Files::Write(const Path& file, std::string_view bytes) {
    const Path unfinished = file.string() + ".writing";
    // O_DSYNC has the bytes on the disk before the rename, so that the name does not come to stand
    // for contents that were still on their way. On failure the old file stays as it was.
    std::error_code error = Put(unfinished, bytes, O_TRUNC | O_DSYNC);
    if (!error) fs::rename(unfinished, file, error);
    if (error) unlink(unfinished.c_str());
    return Outcome("write", file, error);
}

FileResult Files::Append(const Path& file, std::string_view bytes) {
    return Outcome("write", file, Put(file, bytes, O_APPEND));
}

FileResult Files::Move(const Path& from, const Path& to) {
    std::error_code error = MakeParent(to);
    if (!error) fs::rename(from, to, error);
    // rename cannot cross file systems, so a file is copied instead, and deleted only once the
    // copy is written. A folder gives no bytes here, and the error of the rename is reported.
    const auto bytes = error == std::errc::cross_device_link ? Read(from) : std::nullopt;
    if (!bytes) return Outcome("move", from, error);
    const FileResult copied = Write(to, *bytes);
    return copied ? Delete(from) : copied;
}

FileResult Files::MakeFolder(const Path& folder) {
    std::error_code error;
    fs::create_directories(folder, error);
    return Outcome("make the folder", folder, error);
}

FileResult Files::Delete(const Path& path) {
    std::error_code error;
    fs::remove_all(path, error);
    return Outcome("delete", path, error);
}
