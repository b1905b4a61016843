#include "core/delivery/ContentPackage.h"

#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/data/Class.h"
#include "engine/files/Files.h"
#include "engine/resources/Archive.h"
#include "engine/resources/Content.h"

void ContentPackageManifest::Describe(Class<ContentPackageManifest>& table) {
    table.Field("dependencies", &ContentPackageManifest::dependencies);
}

std::vector<std::string> FindInBundle(const Asset<ContentPackage>& bundle, std::string& assetName,
                                      std::string_view bundlePrefix) {
    if (!bundle) return {};
    const std::string_view ownName = bundle->name;
    if (assetName.empty()) assetName = ownName.substr(ownName.starts_with(bundlePrefix) ? bundlePrefix.size() : 0);

    constexpr std::string_view RESOURCES = "resources/";
    std::vector<std::string> paths;
    for (const std::string& file : bundle->archive->List(RESOURCES)) {
        const size_t name = file.rfind('/') + 1, ending = file.find('.', name);
        if (EqualsIgnoringCase(file.substr(name, ending - name), assetName))
            paths.push_back(file.substr(RESOURCES.size(), ending - RESOURCES.size()));
    }
    return paths;
}

ContentPackageRequest::ContentPackageRequest(std::filesystem::path file) : path(std::move(file)) {
    if (!Files::Exists(path)) return;
    std::string problem;
    const auto archive = Content::OpenArchive(path, problem);
    if (archive) {
        asset = std::make_shared<ContentPackage>(ContentPackage{path.filename().string(), archive});
    } else {
        Log::Error("cannot open the content package ", path.string(), ": ", problem);
    }
}
