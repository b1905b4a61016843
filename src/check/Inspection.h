#pragma once

#include <map>
#include <optional>
#include <set>

#include "check/Findings.h"
#include "check/SheetFile.h"
#include "core/config/MainConfig.h"
#include "data/balance/BalanceConfig.h"
#include "data/language/LanguageConfig.h"
#include "engine/scene/Scenes.h"

struct Edition;

// What a name in the content can stand for.
enum class Named {
    Text,
    Level,
    Location,
    Episode,
    Tutorial,
    UpgradeKind,
    Reward,
    Currency,
    Actor,
    Speaker,
    Theme,
    Scene,
    Poster
};

// One edition under the checker's eye: its configuration, its worksheets, and what was found in them.
class Inspection : public Findings {
public:
    // None when the scene lacks one of the three configurations.
    static std::optional<Inspection> Of(const Edition& edition, const Scene& configScene);

    // Reports a name that stands for nothing. The empty one is always right.
    void Need(Named kind, const Mention& name);

    // Reports a worksheet that is not there, or has no row of column names.
    bool Need(const SheetFile& sheet);
    void NeedUniqueKeys(const SheetFile& sheet, std::string_view keyColumn);

    // Reports what one of the game's own readers says about a worksheet. It gets the text, and the name to go by.
    void Feed(const SheetFile& sheet, const std::function<void(std::string_view, std::string)>& read);

    const SheetFile& Sheet(std::string_view document, std::string_view name) const;
    const SheetFile& MainSheet(std::string MainConfig::*name) const;  // of the main or the free-to-play document
    bool HasText(const std::string& id) const { return _textIds.contains(id); }

    Mention InConfig(std::string text) const;  // what the configuration or one of its records says

    const Edition& edition;
    const Scene& configScene;
    const MainConfig& config;
    const LanguageConfig& languages;
    const BalanceConfig& balance;
    SheetFile levels;  // without the rows that are switched off

private:
    Inspection(const Edition& edition, const Scene& configScene);

    mutable std::map<std::string, SheetFile> _sheets;
    std::set<std::string> _textIds;  // in English
};

// Every component of a class, on active objects or not.
template <class T>
std::vector<T*> AllIn(const Scene& scene) {
    std::vector<T*> found;
    for (Object* root : scene.Roots())
        std::ranges::copy(root->FindAllBelow<T>(Reach::Everything), std::back_inserter(found));
    return found;
}
