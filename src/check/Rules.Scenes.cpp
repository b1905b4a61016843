// Scenes and actors hold what the code looks for in them.

#include "check/Rules.h"

#include "check/ContentFiles.h"
#include "core/C.h"
#include "core/Edition.h"
#include "core/debug/DebugManager.h"
#include "engine/scene/Template.h"
#include "world/actors/Actor.h"

namespace {

constexpr const char* FURTHER_SCENES[] = {"splash", "services", "collectibles_f2p", "story_achievements"};

// Classes of which a scene holds exactly one each, and the fields of theirs that may be neither empty nor 0.
struct NeededParts {
    // Names separated by blanks. The fields are asked of every class in the same entry, so an
    // entry with fields should name a single class.
    std::string_view classes;
    // Left empty, only the presence of the classes is checked.
    std::string_view fields = {};
};

constexpr NeededParts FIRST_SCENE_PARTS[] = {
    {"MainThreadActions EventManager MaterialManager DownloadManager StreamingAssetsManager ODR AdvertNotice"},
    {"LangManager LanguageManager InputManager TutorialManager CameraManager AudioManager VFXManager ThemeManager"},
    {"LevelManager OrderManager BoosterManager HintManager MinigameManager"},
    {"TimeManager PurchaseManager RewardManager DailyTasksManager"},
    {"MainManager", "mainThreadActions"},
    {"UIManager",
     "mainMenu mapMenu loadingMenu chapterPopup navbarPopup journalPopup confirmationPopup downloadPopup popupDim "
     "loadingDim curtain buttonBlocker currencyCanvas bubbleCanvas flyingCanvasOnTop"},
    {"DebugManager", "toolsTemplate"},
    {"BalanceManager",
     "happyTreshold neutralTreshold annoyedTreshold quickServiceTime scorePerHeart scorePerItem scorePerClean "
     "orderSequenceScoreMultiplierIncrement idleMinTime idleMaxTime simpleServiceBubbleDropSpeed"},
};

// Asked of the config scene of each edition, so a part added here must be put into all of them.
constexpr NeededParts CONFIG_SCENE_PARTS[] = {
    {"ConfigManager DefaultPublishingManager ServicesConfig AchievementsConfig StoryAchievementsConfig"},
    {"ClipSet UIConfig CameraConfig AnimatorConfig ThemeConfig UITutorialConfig DeviceImageGetter"},
    {"MainConfig", "mainDocument f2pDocument startLivesCount"},
    {"LanguageConfig", "langDocument commonLangDocument"},
    {"BalanceConfig",
     "workTime serveTime serveWithTextTime checkoutTime storyCustomerTableEatTime boatAwayTime "
     "afterConsumeAnimationTime firstCustomerThinkTime simpleServiceRenewDelay serviceConsumeTime"},
};

constexpr NeededParts SPLASH_SCENE_PARTS[] = {{"SplashScreenMenu"}};

// What `DebugManager` finds by name in its template.
constexpr std::string_view TOOL_OBJECTS =
    "DebugScreen DebugText LogPopup TimelinePanel CommonPanel AnimationViewer MinSceneFrame AspectCommonFrame "
    "PathDrawing ButtonTemplate";

// A number is set unless it is 0, a text unless it is empty, a reference unless it leads nowhere.
// A field that does not exist is read as an empty value and so counts as not set, which means a
// misspelt field name in the tables shows up as a finding.
bool IsSet(const BoundField& field) {
    const Value value = field ? field.Get() : Value();
    if (const auto* number = std::get_if<double>(&value)) return *number != 0;
    if (const auto* text = std::get_if<std::string>(&value)) return !text->empty();
    const auto* object = std::get_if<Ref<Object>>(&value);
    return object && *object;
}

// Goes by class name, because the tables are plain text, and so has to sift all components of the
// scene.
void NeedPart(Findings& findings, const Scene& scene, const std::string& className, std::string_view fields) {
    auto found = AllIn<Component>(scene);
    std::erase_if(found, [&](const Component* component) { return !IsOfClass(*component, className); });
    const std::string file = SceneFile(scene.name);
    // Returns at once, since the fields are read from the first component found and there is none.
    if (found.empty()) return findings.Report({"", file}, "the scene has no ", className, "; add one");
    // Goes on after this report; the fields are then checked on the first component only.
    if (found.size() > 1) findings.Report({className, file}, "the scene has more than one ", className, "; keep one");
    for (const std::string& field : SplitWords(fields))
        if (!IsSet(found.front()->Data().Field(field)))
            findings.Report({className, file}, className, '.', field, " is empty or 0; set it");
}

// Opens the scene once and checks all entries against it, splitting each list of classes into
// single names.
void NeedParts(Findings& findings, std::string_view sceneName, std::span<const NeededParts> parts) {
    Scenes::Inspect(sceneName, [&](const Scene& scene) {
        for (const auto& [classes, fields] : parts)
            for (const std::string& className : SplitWords(classes)) NeedPart(findings, scene, className, fields);
    });
}

void NeededScenesExist(Findings& findings) {
    using Names = std::span<const char* const>;
    // The two arrays differ in length and so in type; as spans they fit into one loop.
    for (const Names names : {Names(C::BASIC_SCENES), Names(FURTHER_SCENES)})
        for (const std::string_view name : names)
            if (!Scenes::Exists(name))
                findings.Report({"", SceneFile(name)}, "the game loads this by its name; add it");
}

// A name such as "main hall" would fall apart into "main" and "hall" wherever such a list is
// split.
void SceneNamesHoldNoBlank(Findings& findings) {
    for (const std::string& name : SceneNames())
        if (Contains(name, " "))
            findings.Report({"", SceneFile(name)}, "lists of scenes are split at blanks; rename it");
}

void ScenesHoldTheirParts(Findings& findings) {
    NeedParts(findings, Scenes::FIRST, FIRST_SCENE_PARTS);
    NeedParts(findings, "splash", SPLASH_SCENE_PARTS);
    // Editions may name different config scenes, and each has to be complete by itself.
    for (const Edition& edition : Edition::All()) NeedParts(findings, edition.configScene, CONFIG_SCENE_PARTS);
}

// Takes the path from the scene's `DebugManager`. A missing template is blamed on the first scene,
// which holds the path, while a missing object is blamed on the template file.
void NeedTools(Findings& findings, const std::string& path) {
    const auto tools = Resources::Load<Template>(path);
    if (!tools)
        return findings.Report({path, SceneFile(Scenes::FIRST)}, "there is no template ", Quoted(path), "; add it");
    // The objects may lie at any depth below the root, but their names must match exactly.
    for (const std::string& name : SplitWords(TOOL_OBJECTS))
        if (!tools->Root()->FindDescendant(name))
            findings.Report({"", TemplateFile(path)}, "the developer tools look for ", Quoted(name), "; add it");
}

void DeveloperToolsAreComplete(Findings& findings) {
    Scenes::Inspect(Scenes::FIRST, [&](const Scene& scene) {
        // Without a `DebugManager` this loop does nothing; `ScenesHoldTheirParts` reports its
        // absence.
        for (const DebugManager* manager : AllIn<DebugManager>(scene)) NeedTools(findings, manager->toolsTemplate);
    });
}

// A way of facing that has no rig of its own shows the default one.
void ActorsCanBeSpawned(Findings& findings) {
    for (const std::string& path : Resources::List<Template>("Actors")) {
        const auto loaded = Resources::Load<Template>(path);
        // A template that cannot be loaded gives nothing to examine, so the remaining tests are
        // skipped for it.
        if (!loaded) continue;
        // Keeps what follows the last slash: "Actors/Bob" gives "Bob". Without a slash `npos + 1`
        // wraps to 0 and the whole path remains.
        const std::string name = path.substr(path.rfind('/') + 1);
        const Mention file{"", TemplateFile(path)};
        if (Contains(name, "_")) findings.Report(file, "scripts cut an actor's name at the underscore; rename it");
        if (loaded->Root()->name != name) findings.Report(file, "an actor is named after its file; leave \"name\" out");
        Actor* const actor = loaded->Root()->Get<Actor>();
        // The default skeleton is what every facing without its own rig falls back on, so an actor
        // needs it even if it has others.
        if (!actor || !actor->skeletons.contains(SkeletonType::Default))
            findings.Report(file, "there is nothing to show; give it an Actor with a \"Default\" skeleton");
    }
}

// These rules take plain `Findings`, unlike the rules for places, which need an `Inspection` with
// the levels.
constexpr Rule<Findings> SCENE_RULES[] = {
    {"needed scenes", NeededScenesExist},  {"scene names", SceneNamesHoldNoBlank},
    {"scene parts", ScenesHoldTheirParts}, {"developer tools", DeveloperToolsAreComplete},
    {"actors", ActorsCanBeSpawned},
};

}  // namespace

// Gives out a view of the constant table, not a copy.
std::span<const Rule<Findings>> SceneRules() { return SCENE_RULES; }
