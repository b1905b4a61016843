/*
 * Loads a level and places it in the world. LoadLocation sets the order: read the sheets, gather
 * from the three scripts the names of the actors, themes and scenes, open the packages, request
 * the templates and wait for them behind the loading screen. Then the actors are warmed up, the
 * themes and the layout are copied into the world, and the managers are started. LevelAssets
 * carries the requests and the bar's position from one step to the next.
 */
#include "core/MainManager.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/config/ConfigManager.h"
#include "core/debug/DebugManager.h"
#include "data/balance/BalanceManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/sheets/level/CustomerSheet.h"
#include "data/sheets/main/LevelSheet.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "level/LevelManager.h"
#include "level/props/SimpleTogglable.h"
#include "level/themes/ThemeConfig.h"
#include "level/timeline/RowKind.h"
#include "level/timeline/TimelineSheet.h"
#include "presentation/audio/ClipSet.h"
#include "ui/UIManager.h"
#include "ui/menus/LoadingMenu.h"
#include "world/actors/Actor.h"
#include "world/orders/OrderManager.h"

// What one level is made of, while it loads.
struct MainManager::LevelAssets {
    std::vector<TemplateRequest> actors, themes;
    TemplateRequest layout;
    Names scenes;
    // Where the bar stood when the waiting ended. PreloadActors carries on from there.
    float shownProgress = 0;
};

namespace {

using Names = MainManager::Names;

// The bar counts one for each request, and leaves this much for the scenes and the actors' warm-up.
constexpr float PROGRESS_RESERVE = 30;

// Six skeletons at two a frame take three frames, and WarmUp waits one more after destroying the
// copy, so an actor costs four frames.
constexpr int SKELETON_COUNT = 6, SKELETONS_A_FRAME = 2;

// Collects the entries of all rows with this keyword. The set drops repeats, so nothing is
// requested twice.
Names AllEntriesOf(const TimelineSheet& script, std::string_view keyword) {
    OrderedSet<std::string> names;
    for (const TimelineSheet::Row& row : script.data)
        if (row.Keyword() == keyword)
            for (const std::string& entry : row.actors) names.Add(entry);
    return names.Keys();
}

void LogUsed(std::string_view what, const Names& names) {
    std::string line = Concat(what, " (", names.size(), "):");
    for (const std::string& name : names) line += " " + name;
    DebugManager::Log(line);
}

// Requests that found nothing are left out, so callers needn't test the templates for null.
std::vector<Asset<Template>> TemplatesOf(const auto& requests) {
    std::vector<Asset<Template>> found;
    for (const auto& request : requests)
        if (request->asset) found.push_back(request->asset);
    return found;
}

// How much of the loading screen's shortest time has gone by.
float TimeFraction(double startTime) {
    // A shortest time of 0 counts as over at once, which also avoids dividing by it. With 2
    // seconds, half a second gives .25. The result isn't capped and grows past 1.
    return C::LOADING_SCREEN_MIN_TIME > 0 ? (Time::Now() - startTime) / C::LOADING_SCREEN_MIN_TIME : 1;
}

// Puts a throwaway copy through each skeleton, so that this work is done behind the loading
// screen. A template without an Actor is only copied and destroyed.
Routine WarmUp(Asset<Template> actorTemplate) {
    const Ref<Object> instance = actorTemplate->Root()->Copy();
    if (const Ref<Actor> actor = instance->Get<Actor>()) {
        actor->Init("", "");
        for (int skeleton = 0; skeleton < SKELETON_COUNT; ++skeleton) {
            actor->SetSkeleton(SkeletonType{skeleton}, false);
            if ((skeleton + 1) % SKELETONS_A_FRAME == 0) co_await NextFrame();
        }
    }
    instance->Destroy();
    co_await NextFrame();
}

// Gathers a scene below one object of its name, by which scripts switch all of it.
void MakeSceneTogglable(const std::string& name) {
    Scene* const scene = Scenes::Named(name);
    if (!scene) return;
    // Listed before the new object moves in. Otherwise it would be among the roots and be made its
    // own parent.
    const std::vector<Object*> roots = scene->Roots();
    Object* const togglable = Object::Create(name);
    togglable->Add<SimpleTogglable>();
    togglable->MoveToScene(scene);
    for (Object* root : roots) root->SetParent(togglable);
}

}  // namespace

Names MainManager::GetAllActors(const TimelineSheet& script) const {
    OrderedSet<std::string> names;
    for (const TimelineSheet::Row& row : script.data) {
        const Brings brings = RowKind::Of(row.Keyword()).brings;
        // In rows that bring guests a name may stand for a group in the customer sheet. In other
        // rows it stands for itself.
        const auto membersOf = [&](const std::string& name) {
            return brings == Brings::Guests ? customerSheet->GetAll(name) : Names{name};
        };
        // An entry loses its leading @ and whatever follows the bracket: "@anna(left)" becomes
        // "anna". That name is expanded, each member is turned into its template's name, and this
        // is expanded again because it may be a group too.
        for (const std::string& entry : brings == Brings::Nobody ? Names() : row.actors)
            for (const std::string& member : membersOf(Split(entry.substr(entry.starts_with('@')), '(').front()))
                for (const std::string& actor : membersOf(C::GetActorTemplateName(member)))
                    if (!actor.starts_with('#')) names.Add(actor);  // with that sign it is a guest who is there already
    }
    return names.Keys();
}

Names MainManager::GetAllThemes(const TimelineSheet& script) const { return AllEntriesOf(script, "THEME"); }

// A replay tells no story, and needs none of its scenes. The journal tells it on every difficulty.
Names MainManager::GetAllScenes(const TimelineSheet& script) const {
    // A level that is itself a cutscene counts as story on every difficulty, like one watched from
    // the journal.
    const bool tellsStory = M::LM()->ThisRun().cutsceneOnJournal ||
                            LevelManager::GetLevelType(_levelID) == LevelManager::LevelType::Cutscene;
    if (!tellsStory && M::PP()->GetCurrentDifficulty() == C::REPLAYABLE_DIFFICULTY) return {};
    return AllEntriesOf(script, "SCENE");
}

Routine MainManager::LoadLocation() {
    const Ref<LoadingMenu> loadingMenu = M::UI()->loadingMenu;
    loadingMenu->ShowLoadingVisuals();
    // The scripts searched below come from these sheets, so this has to be finished first.
    co_await LoadLevelSheets();

    LevelAssets assets;
    const Names actorNames = UsedByScripts(&MainManager::GetAllActors);
    const Names themeNames = UsedByScripts(&MainManager::GetAllThemes);
    assets.scenes = UsedByScripts(&MainManager::GetAllScenes);
    const std::string mainScene = GetMainScene();
    // The chapter's main scene is loaded even if no script names it, but it isn't added a second
    // time, or it would be loaded twice.
    if (!mainScene.empty() && std::ranges::count(assets.scenes, mainScene) == 0) assets.scenes.push_back(mainScene);
    LogUsed("usedActors", actorNames);
    LogUsed("usedThemes", themeNames);
    LogUsed("usedScenes", assets.scenes);

    // Copied before the long waits and used only at the end. LoadLevel has already checked that
    // the sheet has this level.
    const LevelSheetData row = levelSheet->rows.Get(_levelID);
    // Comes before the requests, because the templates may lie in these packages.
    co_await OpenLevelPackages(assets.scenes);
    assets.actors = GetResourceRequests(actorNames, "Actors");
    assets.themes = GetResourceRequests(themeNames, "Themes");
    assets.layout = GetResourceRequest(_levelID, LEVEL_DIRECTORY_PATH);
    loadingMenu->ResetProgressBar();
    co_await AwaitLevelAssets(&assets);

    const std::vector<Asset<Template>> actors = TemplatesOf(assets.actors);
    // Comes before the level is placed, so the warm-up copies are gone by the time the themes and
    // the layout appear.
    co_await PreloadActors(actors, assets.shownProgress);
    PlaceLevel(assets);

    // The bar may still be moving towards its end, so the loading screen stays until it gets
    // there.
    loadingMenu->SetProgress(1);
    while (loadingMenu->LoadingBarInProgress()) co_await NextFrame();
    loadingMenu->HideLoadingVisuals();

    M::EM()->OnContentLoaded(_contentType, _sourceContentType, _levelID);
    // LevelManager receives the actors before its Init is called.
    M::LM()->UpdateData(actors);
    M::BM()->Init();
    M::LM()->Init(row);
    M::OM()->Init();
}

// Runs one of the GetAll methods over the intro, outro and gameplay scripts and merges the
// results, so a name used in several of them is loaded once.
Names MainManager::UsedByScripts(Names (MainManager::*namesIn)(const TimelineSheet&) const) const {
    OrderedSet<std::string> names;
    for (const auto& script : {introSheet, outroSheet, gameplaySheet})
        for (const std::string& name : (this->*namesIn)(*script)) names.Add(name);
    return names.Keys();
}

// A missing layout is told of when it would be placed.
MainManager::TemplateRequest MainManager::GetResourceRequest(std::string_view assetName,
                                                             std::string_view directory) const {
    const std::string path = Concat(directory, '/', assetName);
    // Returned even when nothing was found. Its asset is null then, which TemplatesOf and
    // PlaceLevel allow for.
    TemplateRequest request = Resources::Request<Template>(path);
    if (!request->asset && directory != LEVEL_DIRECTORY_PATH)
        DebugManager::PromptError(Concat("Trying to load unexisting resource: ", path));
    return request;
}

std::vector<MainManager::TemplateRequest> MainManager::GetResourceRequests(const Names& assetNames,
                                                                           std::string_view directory) const {
    std::vector<TemplateRequest> requests;
    for (const std::string& name : assetNames) requests.push_back(GetResourceRequest(name, directory));
    return requests;
}

// The bar runs ahead neither of the loads nor of the loading screen's shortest time.
Routine MainManager::AwaitLevelAssets(LevelAssets* assets) {
    const double startTime = Time::Now();
    Operations loads{assets->layout};
    std::ranges::copy(assets->actors, std::back_inserter(loads));
    std::ranges::copy(assets->themes, std::back_inserter(loads));
    // Fixed before the scenes join the list, so they use up the reserve. A layout, 12 actors and 3
    // themes make 16 + 30 = 46. With two scenes, everything loaded gives 18 / 46, about .39, and
    // the rest of the bar is left to the warm-up.
    const float targetProgress = loads.size() + PROGRESS_RESERVE;
    co_await NextFrame();
    std::ranges::copy(LoadScenes(assets->scenes), std::back_inserter(loads));

    for (bool ready = false; !ready;) {
        float progress = 0;
        for (const auto& load : loads) progress += load->Progress();
        assets->shownProgress = std::min(progress / targetProgress, TimeFraction(startTime));
        M::UI()->loadingMenu->SetProgress(assets->shownProgress);
        // The loads must be done and the shortest time must be over. However fast the loads are,
        // the screen stays up that long.
        ready = TimeFraction(startTime) >= 1 && std::ranges::all_of(loads, &Operation::IsDone);
        co_await NextFrame();
    }
}

// The vector is taken by value, because a coroutine's reference parameters may not outlive its
// waits.
Routine MainManager::PreloadActors(std::vector<Asset<Template>> actors, float progressOnStart) {
    float done = 0;
    for (const Asset<Template>& actor : actors) {
        co_await WarmUp(actor);
        M::UI()->loadingMenu->SetProgress(progressOnStart + ++done / actors.size());
    }
}

void MainManager::PlaceLevel(const LevelAssets& assets) {
    // The copies are remembered in _spawnedThemes, from which TearDownContent destroys them when
    // the content changes.
    for (const Asset<Template>& theme : TemplatesOf(assets.themes))
        _spawnedThemes.push_back(theme->Root()->Copy(M::CFG()->themeConfig->object));
    const Asset<Template> layout = assets.layout->asset;
    // An additional level may do without a layout. For any other this warns, and the load goes on
    // without one.
    if (!layout && !LevelSheet::IsLevelAdditional(_levelID))
        DebugManager::PromptWarning(Concat("The layout of level ", _levelID, " is missing"));
    for (const std::string& scene : assets.scenes) MakeSceneTogglable(scene);

    // Assigned in both cases, so a level without a layout doesn't keep the pointer to the previous
    // level's object.
    levelObject = layout ? layout->Root()->Copy() : nullptr;
    if (ClipSet* const sounds = levelObject ? levelObject->FindBelow<ClipSet>() : nullptr) sounds->Init();
}
