/*
 * Opens a package file as an archive while the request is being constructed, so its outcome is
 * known at once.
 */
#include "core/delivery/ContentPackage.h"

#include "engine/base/Log.h"
#include "engine/data/Class.h"
#include "engine/files/Files.h"
#include "engine/resources/Content.h"

void ContentPackageManifest::Describe(Class<ContentPackageManifest>& table) {
    table.Field<&ContentPackageManifest::dependencies>();
}

ContentPackageRequest::ContentPackageRequest(std::filesystem::path file) : path(std::move(file)) {
    // A missing file is no error and is not logged. The member is used because the parameter has
    // been moved from.
    if (!Files::Exists(path)) return;
    std::string problem;
    const auto archive = Content::OpenArchive(path, problem);
    if (archive) {
        asset = std::make_shared<ContentPackage>(ContentPackage{path.filename().string(), archive});
    } else {
        Log::Error("cannot open the content package ", path.string(), ": ", problem);
    }
}
