/*
 * Makes a uniquely named folder under the system's temporary one and removes it at the end.
 */
#include "support/TemporaryFolder.h"

#include <cstdlib>
#include <fstream>

namespace fs = std::filesystem;

namespace {

fs::path MakeFolder() {
    std::string pattern = fs::temp_directory_path() / "marram-test-XXXXXX";
    // Replaces the X's in place, so `pattern` then holds the real name.
    if (!mkdtemp(pattern.data())) throw std::runtime_error("cannot make a temporary folder");
    return pattern;
}

}  // namespace

TemporaryFolder::TemporaryFolder() : path(MakeFolder()) {}

TemporaryFolder::~TemporaryFolder() {
    // With an error code, a failed removal does not throw from the destructor.
    std::error_code ignored;
    fs::remove_all(path, ignored);
}

fs::path TemporaryFolder::Write(std::string_view file, std::string_view bytes) const {
    fs::create_directories((path / file).parent_path());
    std::ofstream(path / file, std::ios::binary) << bytes;
    return path / file;
}
