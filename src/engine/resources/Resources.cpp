#include "engine/resources/Resources.h"

#include <map>
#include <typeindex>

#include "engine/base/Heap.h"
#include "engine/base/Strings.h"
#include "engine/base/Time.h"
#include "engine/base/Workers.h"
#include "engine/resources/Archive.h"
#include "engine/resources/Content.h"

namespace {

constexpr std::string_view FOLDER = "resources/";

struct LoadedAsset {
    std::shared_ptr<void> asset;
    std::weak_ptr<const Archive> archive;
    bool isFromArchive = false;

    // What was loaded from a closed archive stays with those who hold it, but the next one may have another of that
    // name.
    bool IsCurrent() const { return !isFromArchive || !archive.expired(); }
};
using Cache = std::map<std::pair<std::type_index, std::string>, LoadedAsset>;

// Never freed: at exit the devices that assets belong to may be gone.
Cache& Loaded() {
    static auto* cache = new Cache;
    return *cache;
}

bool releaseGoesOn = false;

bool EraseUnused() {
    return std::erase_if(Loaded(), [](const auto& entry) { return entry.second.asset.use_count() <= 1; }) > 0;
}

}  // namespace

Asset<TextAsset> TextAsset::Load(AssetFile file) {
    return std::make_shared<TextAsset>(TextAsset{file.Name(), std::move(file.bytes)});
}

AssetRequestBase::AssetRequestBase() : _frame(Time::FrameNumber()) {}

bool AssetRequestBase::IsDone() const {
    _done = _done || (Time::FrameNumber() != _frame && Workers::HasCaughtUpWith(_frame));
    return _done;
}

std::shared_ptr<void> Resources::Load(const Kind& kind, std::string_view path) {
    const Cache::key_type key{kind.type, path};
    if (const auto found = Loaded().find(key); found != Loaded().end() && found->second.IsCurrent())
        return found->second.asset;
    for (const std::string_view ending : kind.endings) {
        std::string source = Concat(FOLDER, path.substr(0, path.find('#')), ending);
        std::shared_ptr<const Archive> archive;
        auto bytes = Content::Read(source, &archive);
        if (!bytes) continue;
        Loaded()[key] = {};  // a file that leads back to itself finds nothing
        auto asset = kind.load({key.second, std::move(source), std::move(*bytes)});
        Loaded()[key] = {asset, archive, archive != nullptr};
        return asset;
    }
    return nullptr;
}

std::vector<std::string> Resources::List(const Kind& kind, std::string_view folder) {
    std::vector<std::string> paths;
    for (const std::string& source : Content::List(Concat(FOLDER, folder))) {
        for (const std::string_view ending : kind.endings) {
            if (!source.ends_with(ending)) continue;
            std::string path = source.substr(FOLDER.size(), source.size() - FOLDER.size() - ending.size());
            if (paths.empty() || paths.back() != path) paths.push_back(std::move(path));
        }
    }
    return paths;
}

void Resources::ReleaseUnused() {
    while (EraseUnused()) continue;  // one that goes may have been the last to hold another
    releaseGoesOn = true;
}

bool Resources::ReleaseMore() {
    if (!releaseGoesOn) return false;
    releaseGoesOn = EraseUnused();
    if (!releaseGoesOn) Heap::GiveBack();
    return releaseGoesOn;
}

void Resources::ForgetAll() { Loaded().clear(); }
