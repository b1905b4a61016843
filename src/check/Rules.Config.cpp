// The configuration scene of an edition, and its records.

#include "check/Rules.h"
#include "check/ContentFiles.h"
#include "core/Edition.h"
#include "core/config/DefaultPublishingManager.h"
#include "data/records/BoosterData.h"
#include "data/records/EpisodeData.h"
#include "data/records/PreviouslyGameData.h"
#include "data/records/SeasonData.h"
#include "data/records/UpgradeData.h"
#include "engine/animators/AnimatorController.h"
#include "engine/files/Files.h"
#include "meta/achievements/AchievementsConfig.h"
#include "meta/collectibles/Collectible.h"
#include "world/actors/AnimatorConfig.h"

namespace {

// The message in UpgradesHaveFewLevels spells out "1 to 3", so change both together. The Upgrades
// worksheet has its own columns for levels 1 to 3, which other rules walk by number.
constexpr size_t MOST_UPGRADE_LEVELS = 3;
constexpr size_t MOST_STAGES = 3;

// The id must split into exactly two parts, a word that is not empty and an integer: "season_2"
// passes, while "season2" has one part and "season_2_b" has three. The count is tested first,
// because parts[0] and parts[1] may only be read once there are two.
void NeedNumberedId(Inspection& game, const std::string& id) {
    const auto parts = Split(id, '_');
    if (parts.size() != 2 || parts[0].empty() || !ParseInt(parts[1]))
        game.Report(game.InConfig(id), Quoted(id), " cannot be put in order; write a word, \"_\" and a number");
}

// It reports both ways round: the f2p edition with the switch off, and any other edition with it
// on. Other rules go by the switch and not by the edition's name, so a wrong switch would make
// them check the wrong things.
void EditionIsTheRightOne(Inspection& game) {
    const bool isMeant = game.edition.name == "f2p";
    if (game.config.enableFreeToPlay != isMeant)
        game.Report(game.InConfig(""), "this scene is the edition ", Quoted(game.edition.name),
                    "; set MainConfig.enableFreeToPlay to ", isMeant ? "true" : "false");
}

void PublishingStandsBesideMainConfig(Inspection& game) {
    // The search covers only the object that carries MainConfig, so a publishing component
    // elsewhere in the scene does not count.
    if (!game.config.object->Get<IPublishingManager>())
        game.Report(game.InConfig("MainConfig"), "the publishing hooks are looked for on this object; put them here");
}

// Seasons and their episodes follow the same pattern for ids. Empty slots in either list are
// passed over, since the lines after them read through the pointer.
void SeasonsAreInOrder(Inspection& game) {
    if (game.config.seasons.empty()) game.Report(game.InConfig("MainConfig"), "there is no season; list one");
    for (const auto& season : game.config.seasons) {
        if (!season) continue;
        NeedNumberedId(game, season->id);
        for (const auto& episode : season->episodes) {
            if (!episode) continue;
            NeedNumberedId(game, episode->id);
            game.Need(Named::Text, game.InConfig(episode->displayName));
        }
    }
}

void BoostersCanBeGiven(Inspection& game) {
    for (const auto& booster : game.balance.boosterData) {
        if (!booster) continue;
        // An id such as "extra_time" would lose its second half when a reward is taken apart. An
        // empty id gets the same report.
        if (booster->id.empty() || Contains(booster->id, "_"))
            game.Report(game.InConfig(booster->id),
                        "rewards are cut at the underscore; give the booster an id without one");
        game.Need(Named::Text, game.InConfig(booster->displayName));
        game.Need(Named::Text, game.InConfig(booster->description));
        game.Need(Named::Level, game.InConfig(booster->unlockLevel));
    }
}

// A kind with no levels is as wrong as one with four. Empty slots in the list are skipped without
// a report.
void UpgradesHaveFewLevels(Inspection& game) {
    for (const auto& kind : game.balance.possibleUpgrades)
        if (kind && (kind->levels.empty() || kind->levels.size() > MOST_UPGRADE_LEVELS))
            game.Report(game.InConfig(kind->id), Quoted(kind->id), " has ", kind->levels.size(),
                        " levels; give it 1 to 3");
}

// Only the achievements that the list returns for the current edition are checked, so run the
// check for each edition to cover them all.
void AchievementsHaveStages(Inspection& game) {
    for (const auto* list : AllIn<AchievementsConfig>(game.configScene)) {
        for (const Achievement* achievement : list->OfThisEdition()) {
            const Mention title = game.InConfig(achievement->title);
            const auto& stages = achievement->stages;
            if (stages.empty() || stages.size() > MOST_STAGES)
                game.Report(title, Quoted(title.text), " has ", stages.size(), " stages; give it 1 to 3");
            // This finds the first neighbours where the earlier goal is not below the later one.
            // Goals of 10, 50, 100 pass; 10, 50, 50 are reported, once for the whole achievement.
            // With no stage or a single one there is no pair to compare.
            if (std::ranges::adjacent_find(stages, std::greater_equal(), &Achievement::Stage::goal) != stages.end())
                game.Report(title, "the goals of ", Quoted(title.text), " do not rise; put them in order");
            for (const auto& stage : stages) {
                const auto icon = Achievement::IconsDirectory() / stage.iconFileName;
                // With an empty file name the path is just the icon directory, which may well
                // exist, so the name has to be tested as well.
                if (!Files::Exists(Files::Streaming(icon.string())) || stage.iconFileName.empty())
                    game.Report(title, "there is no ", icon.string(), "; draw it for ", Quoted(title.text));
            }
        }
    }
}

// It follows the links until a keepsake comes after none. A row without a loop has fewer links
// than there are keepsakes, so a walk that is still going after keepsakeCount + 1 steps is going
// round. If A waits for B and B for A, the count is 2, the walk stops after three steps with a
// link left, and the answer is false.
bool IsEverForSale(const Collectible& keepsake, size_t keepsakeCount) {
    const Collectible* first = &keepsake;
    for (size_t steps = 0; first->after && steps <= keepsakeCount; ++steps) first = first->after;
    return !first->after;
}

// Both scenes are inspected whichever edition is being checked. A keepsake that merely leads into
// a loop is reported too, because it can never be reached either.
void KeepsakesCanBeBought(Inspection& game) {
    for (const char* name : {"collectibles", "collectibles_f2p"}) {
        Scenes::Inspect(name, [&](const Scene& scene) {
            const auto keepsakes = AllIn<Collectible>(scene);
            for (const Collectible* keepsake : keepsakes) {
                const Mention place{keepsake->object->name, SceneFile(name)};
                game.Need(Named::Level, place.Saying(keepsake->requiredLevel));
                if (!IsEverForSale(*keepsake, keepsakes.size()))
                    game.Report(place, Quoted(place.text), " waits for itself; let one of its row come after none");
            }
        });
    }
}

// These ids are plain strings in the configuration, so renaming a level does not carry over to
// them. A new setting that holds a level id has to be added here.
void ConfiguredLevelsExist(Inspection& game) {
    const MainConfig& config = game.config;
    for (const std::string& id :
         {config.collectiblesRequiredLevel, config.lastLevelWithHints, config.dailyTasksUnlockLevel})
        game.Need(Named::Level, game.InConfig(id));
    for (const auto* publishing : AllIn<DefaultPublishingManager>(game.configScene))
        for (const auto& moment : publishing->rateUsAfterLevels) game.Need(Named::Level, game.InConfig(moment.levelId));
}

void ConfiguredTextsExist(Inspection& game) {
    const MainConfig& config = game.config;
    for (const std::string& hint : config.projectLoadingScreenHints) game.Need(Named::Text, game.InConfig(hint));
    for (const HowToPlayHint& hint : config.howToPlayHints) game.Need(Named::Text, game.InConfig(hint.text));
    // The dummy episode and the previously-on record may both be left unset; only a record that is
    // there needs its text.
    if (config.dummyEpisodeData) game.Need(Named::Text, game.InConfig(config.dummyEpisodeData->displayName));
    if (config.previouslyOnGame) game.Need(Named::Text, game.InConfig(config.previouslyOnGame->displayDescription));
}

// The paths are loaded as AnimatorController, so it is the typed load that has to succeed, for
// every entry of every AnimatorConfig in the scene.
void SkinControllersExist(Inspection& game) {
    for (const auto* animators : AllIn<AnimatorConfig>(game.configScene))
        for (const auto& [skin, path] : animators->animatorSettings)
            if (!Resources::Load<AnimatorController>(path))
                game.Report(game.InConfig(path), "there is no controller ", Quoted(path), "; add it to the resources");
}

// The functions above are hidden in this unnamed namespace, so a new rule takes effect only once
// it has a row here. The text is the rule's name.
constexpr Rule<Inspection> CONFIG_RULES[] = {
    {"edition", EditionIsTheRightOne},
    {"publishing", PublishingStandsBesideMainConfig},
    {"seasons", SeasonsAreInOrder},
    {"boosters", BoostersCanBeGiven},
    {"upgrade kinds", UpgradesHaveFewLevels},
    {"achievements", AchievementsHaveStages},
    {"keepsakes", KeepsakesCanBeBought},
    {"configured levels", ConfiguredLevelsExist},
    {"configured texts", ConfiguredTextsExist},
    {"skin controllers", SkinControllersExist},
};

}  // namespace

// The span only points at the table, which lasts as long as the program, so callers may keep it.
std::span<const Rule<Inspection>> ConfigRules() { return CONFIG_RULES; }
