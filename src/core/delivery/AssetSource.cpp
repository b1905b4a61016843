/*
 * Supplies the two sources of assets and chooses between them. One reads the path of an address
 * from the game's resources, the other takes its package name. Callers reach either through
 * Current and the common interface, so they need not know which one answers.
 */
#include "core/delivery/AssetSource.h"

#include "core/C.Constants.h"
#include "core/debug/DebugManager.h"
#include "core/delivery/DownloadManager.h"
#include "engine/animators/AnimatorController.h"
#include "engine/base/Strings.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/Template.h"
#include "engine/text/Font.h"

namespace {

class ResourceSource final : public AssetSource {
    // No request means that there is nothing to wait for before loading.
    std::shared_ptr<ContentPackageRequest> RequestPackage(std::string_view) const override { return nullptr; }

    std::shared_ptr<AssetRequest<Template>> RequestTemplate(const Address& address) const override {
        return Resources::Request<Template>(address.path);
    }

    Asset<AnimatorController> LoadAnimatorController(const Address& address) const override {
        return Resources::Load<AnimatorController>(address.path);
    }

    std::vector<Asset<Sprite>> LoadSprites(const Address& folder) const override {
        return Resources::LoadAll<Sprite>(folder.path);
    }

    Asset<Font> LoadFirstFont(const Address& folder) const override {
        // The paths are listed first, so that only the font that is used gets loaded. An empty
        // folder gives none.
        const auto paths = Resources::List<Font>(folder.path);
        return paths.empty() ? nullptr : Resources::Load<Font>(paths.front());
    }
};

// The game has no file format for packages, so none of them opens.
class PackageSource final : public AssetSource {
    std::shared_ptr<ContentPackageRequest> RequestPackage(std::string_view name) const override {
        return DownloadManager::GetBundleRequestByName(name);
    }

    // The caller still gets a request object, only one that was never given anything to load.
    std::shared_ptr<AssetRequest<Template>> RequestTemplate(const Address& address) const override {
        Report(address);
        return std::make_shared<AssetRequest<Template>>();
    }

    Asset<AnimatorController> LoadAnimatorController(const Address& address) const override {
        Report(address);
        return nullptr;
    }

    std::vector<Asset<Sprite>> LoadSprites(const Address& folder) const override {
        Report(folder);
        return {};
    }

    Asset<Font> LoadFirstFont(const Address& folder) const override {
        Report(folder);
        return nullptr;
    }

    static void Report(const Address& address) {
        DebugManager::LogError(Concat("Could not open the content package ", Quoted(address.package)));
    }
};

}  // namespace

const AssetSource& AssetSource::Current() {
    static const std::conditional_t<C::IF_LOAD_ASSETS_FROM_BUNDLES, PackageSource, ResourceSource> source;
    return standIn ? *standIn : source;
}
