#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/files/Files.h"

// The downloaded packages on the disk. A download lies apart until it is whole, and then takes the place of the
// installed one at once, of whichever collection that was. So wherever a download is stopped, even by a kill, what is
// installed is of one version.
namespace PackageStore {

using Files::Path;

// What is installed

Path Folder();
std::string Version(std::string_view collection);  // empty when none is installed, or a package of it is gone
FileResult SetVersion(std::string_view collection, std::string_view version);

// What is on its way

struct Arrival {
    FileResult saved;
    std::string problem;  // what is wrong with what has arrived; then nothing is kept of it
};

// Keeps what an earlier download of the same version has brought. One without a version leaves no record, and begins
// anew each time.
FileResult Begin(std::string_view collection, std::string_view version);
std::vector<Path> FindBrought(const std::vector<std::string>& fileNames);
Arrival Add(const std::string& fileName, std::string_view package, std::string_view manifest);  // on any thread
FileResult Install(std::string_view collection);
FileResult FinishInstalling(std::string_view collection);  // does what a kill has left undone

}  // namespace PackageStore
