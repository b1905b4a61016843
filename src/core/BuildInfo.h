#pragma once

#include <string>

#include "engine/data/ClassInfo.h"
#include "engine/resources/Resources.h"

// What the settings popup says about this build.
struct BuildInfo {
    static Asset<BuildInfo> Load();  // none when the resource is missing

    std::string buildVersion;  // the program's own version, unless the file names another

    static void Describe(Class<BuildInfo>& table);
};
