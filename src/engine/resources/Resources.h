#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/routines/Operation.h"

// Something loaded from the resources. The same path gives the same asset for as long as anything holds it.
template <class T>
using Asset = std::shared_ptr<T>;

// The file that an asset is made from.
struct AssetFile {
    std::string path;    // as it was asked for: "Art/Things/cup"
    std::string source;  // within the content, for messages: "resources/Art/Things/cup.svg"
    std::string bytes;

    std::string Name() const { return path.substr(path.rfind('/') + 1); }
};

// A kind of asset names its file endings and makes itself from a file, or logs why not and answers none.
// Any class with a `Describe` table is an asset too: a record, read from a ".json" file.
struct TextAsset {
    static constexpr std::string_view ENDINGS[] = {".json", ".txt"};
    static Asset<TextAsset> Load(AssetFile file);

    std::string name, text;
};

template <class T>
Asset<T> LoadRecord(AssetFile file);  // in "engine/data/Class.h"

// Done in a later frame, once the worker threads have decoded what the asset needs.
class AssetRequestBase : public Operation {
public:
    AssetRequestBase();
    bool IsDone() const override;

private:
    int64_t _frame;
    mutable bool _done = false;
};

template <class T>
struct AssetRequest : AssetRequestBase {
    Asset<T> asset;
};

// Assets by their path below `content/resources`, without the ending. A "#part" after it is for the kind to read.
class Resources {
public:
    // None when it is missing.
    template <class T>
    static Asset<T> Load(std::string_view path) {
        return std::static_pointer_cast<T>(Load(KindOf<T>(), path));
    }

    template <class T>
    static std::shared_ptr<AssetRequest<T>> Request(std::string_view path) {
        auto request = std::make_shared<AssetRequest<T>>();
        request->asset = Load<T>(path);
        return request;
    }

    // The paths of everything of a kind below a folder, sub-folders included, in a stable order.
    template <class T>
    static std::vector<std::string> List(std::string_view folder) {
        return List(KindOf<T>(), folder);
    }

    template <class T>
    static std::vector<Asset<T>> LoadAll(std::string_view folder) {
        std::vector<Asset<T>> assets;
        for (const std::string& path : List<T>(folder))
            if (auto asset = Load<T>(path)) assets.push_back(std::move(asset));
        return assets;
    }

    static void ReleaseUnused();
    static bool ReleaseMore();  // for the frame's end, when what was destroyed in it is gone; tells whether anything went
    static void ForgetAll();

private:
    struct Kind {
        const std::type_info& type;
        std::span<const std::string_view> endings;
        std::shared_ptr<void> (*load)(AssetFile);
    };

    template <class T>
    static Kind KindOf() {
        if constexpr (requires { T::ENDINGS; }) {
            return {typeid(T), T::ENDINGS, [](AssetFile f) -> std::shared_ptr<void> { return T::Load(std::move(f)); }};
        } else {
            static constexpr std::string_view ENDINGS[] = {".json"};
            return {typeid(T), ENDINGS,
                    [](AssetFile f) -> std::shared_ptr<void> { return LoadRecord<T>(std::move(f)); }};
        }
    }

    static std::shared_ptr<void> Load(const Kind& kind, std::string_view path);
    static std::vector<std::string> List(const Kind& kind, std::string_view folder);
};
