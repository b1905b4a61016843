#pragma once

#include "engine/resources/Resources.h"

class AnimatorController;
class Font;
class Sprite;
class Template;
struct ContentPackageRequest;

// Where the game's larger assets come from: its own resources, or content packages. What is missing is none.
class AssetSource {
public:
    // Each source takes the half that it understands.
    struct Address {
        std::string path;     // in the resources
        std::string package;  // the name of the content package
    };

    static const AssetSource& Current();  // as `C::IF_LOAD_ASSETS_FROM_BUNDLES` says, unless one stands in
    static inline const AssetSource* standIn = nullptr;

    virtual ~AssetSource() = default;

    // A package is opened before anything is loaded from it. A source that needs no packages makes no request.
    virtual std::shared_ptr<ContentPackageRequest> RequestPackage(std::string_view name) const = 0;

    virtual std::shared_ptr<AssetRequest<Template>> RequestTemplate(const Address& address) const = 0;
    virtual Asset<AnimatorController> LoadAnimatorController(const Address& address) const = 0;

    // From a folder and those below it.
    virtual std::vector<Asset<Sprite>> LoadSprites(const Address& folder) const = 0;
    virtual Asset<Font> LoadFirstFont(const Address& folder) const = 0;
};
