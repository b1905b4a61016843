#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>

#include "engine/files/Files.h"
#include "engine/resources/Archive.h"

// Puts the content into packages. The rules are in docs/core.md.
class ContentPacker {
public:
    ContentPacker();

    // The content folder of a package build: the packages with their manifests and their list, and what stays as files.
    // The same content gives the same bytes.
    FileResult Write(const Files::Path& folder) const;

    static int RunAndPrint(const Files::Path& folder);  // for the command line; answers the exit status

private:
    using Names = std::set<std::string>;

    std::string Read(const std::string& file);
    void ReadFiles();
    void FindHomes();
    void FillPackages();
    void FindDependencies();
    Names NeededBy(const Names& files, const std::function<bool(const std::string&)>& counts) const;
    std::string ManifestOf(const Names& packages) const;

    Archive::Entries _plainFiles;  // as they are in every build
    std::string _unreadable;       // a file

    Archive::Entries _files;                     // all that is packed
    std::map<std::string, Names> _filesOfAsset;  // by its path within the resources, without ending
    std::map<std::string, Names> _mentioned;     // the assets that each file refers to
    std::map<std::string, std::string> _homes;   // the package of each file

    std::map<std::string, Archive::Entries> _packages;
    std::map<std::string, Names> _dependencies;
    Names _places;  // what a game can be installed without; a host has them
};
