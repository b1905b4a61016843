/*
 * Loads the build settings resource and puts the running program's version in place of an empty
 * one, leaving a missing resource missing.
 */
#include "core/BuildInfo.h"

#include "core/C.Constants.h"
#include "engine/app/App.h"
#include "engine/data/Class.h"

void BuildInfo::Describe(Class<BuildInfo>& table) { table.Field<&BuildInfo::buildVersion>(); }

Asset<BuildInfo> BuildInfo::Load() {
    const auto info = Resources::Load<BuildInfo>(Concat(C::SETTINGS_PATH, '/', C::BUILD_INFO_SETTINGS));
    if (info && info->buildVersion.empty()) info->buildVersion = App::Version();
    return info;
}
