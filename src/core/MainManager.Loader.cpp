/*
 * Carries out a change of content: covers the screen, tears down the old content, loads the new
 * and uncovers the screen again. LoadGame steers this and turns a failure into a trip to the main
 * menu. LoadContent chooses by content type: menus load their scenes directly, while levels and
 * cutscenes go through LoadLevel to LoadLocation. The names in _sceneList tie each load to the
 * next teardown, which unloads exactly those scenes.
 */
#include "core/MainManager.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/sheets/main/LevelSheet.h"
#include "engine/base/Enum.h"
#include "engine/base/Log.h"
#include "engine/files/Store.h"
#include "engine/graphics/FilePicture.h"
#include "engine/scene/Scenes.h"
#include "input/ButtonBlocker.h"
#include "input/InputManager.h"
#include "input/tutorials/TutorialManager.h"
#include "level/LevelManager.h"
#include "level/themes/ThemeManager.h"
#include "map/chapters/ChapterPopup.h"
#include "meta/economy/CurrencyCanvas.h"
#include "ui/UIManager.h"
#include "ui/menus/LoadingMenu.h"

namespace {

constexpr float FADE_SECONDS = .5f;

struct MenuScene {
    ContentType content;
    const char *premium, *freeToPlay;
};
// Being listed here is also what makes a content a menu for IsMenu. An entry therefore decides the
// fade at the end of LoadGame and whether the large pictures are prepared.
constexpr MenuScene MENU_SCENES[] = {
    {ContentType::SplashScreen, C::MainSceneName, C::MainSceneName},
    {ContentType::MainMenu, C::MainSceneName, C::MainSceneName},
    {ContentType::MapMenu, C::MainSceneName, C::MainSceneName},
    {ContentType::Collectibles, "collectibles", "collectibles_f2p"},
    {ContentType::StoryAchievements, "story_achievements", "story_achievements"},
};

bool IsMenu(ContentType content) { return std::ranges::count(MENU_SCENES, content, &MenuScene::content) > 0; }

bool PlaysCurrentLevel(ContentType content) {
    return content == ContentType::GamePlay || content == ContentType::Episodes;
}

// What is played as a level, once its first timeline has set the stage.
bool UncoversItself(ContentType content) { return content != ContentType::None && !IsMenu(content); }

// The caller has started all the operations already, so waiting for them in turn takes only as
// long as the slowest.
Routine AwaitAll(std::vector<std::shared_ptr<Operation>> operations) {
    for (const auto& operation : operations) co_await operation;
}

Routine Cover(float seconds) {
    M::UI()->FadeOut(seconds);
    if (seconds > 0) co_await RealSeconds(seconds);
}

void ResetInterface() {
    UIManager& ui = *M::UI();
    ui.Clear();
    M::IN()->Clear();
    M::TutorialManager()->ForceFinishCurrentTutorial();  // what was about to be told of the place that has gone
    ui.HideMenus();
    ui.OnLoadGameContent();
    ui.loadingMenu->Enable();
}

}  // namespace

// Whatever goes wrong on the way, this reaches its end and leads to the main menu: while it runs, every change of
// content and the back key are refused.
Routine MainManager::LoadGame(ContentType sourceContent, bool useFade) {
    // Raised before the first wait, so PlayContent refuses other changes from here on.
    _isLoadingScene = true;
    _loadFailed = false;
    _sourceContentType = sourceContent;
    try {
        if (CurrencyCanvas* const purses = M::UI()->currencyCanvas) purses->Guard([&] { purses->Hide(); });
        if (sourceContent == ContentType::MapMenu) M::IN()->DeselectSelectedObjects();
        if (useFade) {
            // The flag is used up by the first fade: a screen that is blank already is covered in
            // no time, and later ones take the full half second.
            const float seconds = std::exchange(_screenIsBlank, false) ? 0 : FADE_SECONDS;
            co_await Cover(seconds);
        }
        co_await TearDownContent();
        // Uncovered as soon as the old content is gone, so that the loading menu enabled by
        // ResetInterface can be seen.
        if (useFade) M::UI()->FadeIn(0);
        _loading = true;
        co_await LoadContent();
    } catch (...) {
        Log::Exception(Concat("loading ", EnumName(_contentType)));
        // LoadLevel sets this as well, without an exception, when the sheet lacks the level.
        _loadFailed = true;
    }

    // Must be lowered before the PlayContent below, which would otherwise refuse to run.
    _loading = _isLoadingScene = false;
    TimeScaleUpdate();
    if (useFade) M::UI()->FadeOut(0);
    // A failed main menu isn't tried again, since that could go on forever. It is faded in as it
    // stands.
    if (_loadFailed && _contentType != ContentType::MainMenu) {
        PlayContent(ContentType::MainMenu, _contentType);
    } else if (useFade && !UncoversItself(_contentType)) {
        M::UI()->FadeIn(FADE_SECONDS);
    }
}

Routine MainManager::TearDownContent() {
    M::LM()->Clear();
    M::LM()->actorPrefabs.clear();
    M::UI()->buttonBlocker->Hide();
    // Unloading this scene and loading it afresh clears out whatever was spawned into it.
    co_await UnloadSpawnedObjectsScene();
    co_await LoadSpawnedObjectsScene();
    co_await AwaitAll(UnloadCurrentScenes());
    ResetInterface();
    // The list is emptied before the themes are destroyed, so no pointer to a destroyed one stays
    // behind.
    for (Object* theme : std::exchange(_spawnedThemes, {}))
        if (theme) theme->Destroy();
    // Comes after the scenes and themes have gone, as they may still use what the packages hold.
    // ReleaseUnused runs last, when nothing here holds those assets any more.
    UnloadLevelPackages();
    // _contentType is already the new content, so this prepares for what is coming, not for what
    // has just been torn down.
    IsMenu(_contentType) ? FilePicture::PrepareLargeOnes() : FilePicture::ReleaseLargeOnes();
    Resources::ReleaseUnused();
}

Routine MainManager::UnloadSpawnedObjectsScene() {
    // The scene doesn't exist before the first load, and then there is nothing to wait for.
    if (Scenes::Named(SPAWNED_OBJECTS_SCENE)) co_await Scenes::Unload(SPAWNED_OBJECTS_SCENE);
}

Routine MainManager::LoadContent() {
    const auto menu = std::ranges::find(MENU_SCENES, _contentType, &MenuScene::content);
    if (menu != std::end(MENU_SCENES)) {
        const std::string scene = C::IF_ENABLE_FREE_TO_PLAY ? menu->freeToPlay : menu->premium;
        co_await LoadSceneWithoutBar(scene);
    } else if (PlaysCurrentLevel(_contentType)) {
        M::UI()->chapterPopup->ClearChapters();
        co_await LoadLevel();
    } else if (_contentType == ContentType::CutsceneIntro) {
        co_await LoadCutscene(INTRO_LEVEL_ID);
    } else if (_contentType == ContentType::CutsceneOutro) {
        co_await LoadOutro();
    } else if (_contentType == ContentType::CutsceneCredits) {
        co_await LoadCutscene(CREDITS_LEVEL_ID);
    } else {
        // Not treated as a failure: nothing is loaded and LoadGame ends as usual.
        DebugManager::Log("content type to load not set");
    }
}

Routine MainManager::LoadLevel() {
    if (levelSheet->rows.Contains(_levelID)) {
        co_await LoadLocation();
    } else {
        DebugManager::PromptWarning(Concat("Level ", _levelID, " not declaired"));
        _loadFailed = true;
    }
}

Routine MainManager::LoadOutro() {
    bool hasContent = false;
    auto asking = PlayerProfile::GameOutroHasAnyContent([&](bool answer) { hasContent = answer; }, true);
    // The answer is written into a local of this coroutine, so it must be waited for before
    // hasContent is read. If no answer comes, the credits are played.
    co_await asking;
    const std::string level = hasContent ? OUTRO_LEVEL_ID : CREDITS_LEVEL_ID;
    co_await LoadCutscene(level);
}

Routine MainManager::LoadCutscene(std::string level) {
    // The run and the level ID must both be set before LoadLevel: it looks the ID up in the sheet,
    // and GetAllScenes reads the run.
    M::LM()->BeginRun({.level = level});
    SetLevelID(level);
    Store::SetText(C::CONTINUE_SCENE_NAME_KEY, level);
    co_await LoadLevel();
}

Routine MainManager::LoadSceneWithoutBar(std::string sceneName) {
    // A menu leaves no level to continue, so the text that LoadCutscene stores under this key is
    // emptied.
    Store::SetText(C::CONTINUE_SCENE_NAME_KEY, "");
    co_await OpenScenePackage(sceneName, &_scenesContentPackages);
    // The text may name several scenes, one a word, and they load together.
    co_await AwaitAll(LoadScenes(SplitWords(sceneName)));
    M::TM()->SetCurrentTheme(_contentType, 0, 0, "", -1);
    M::EM()->OnContentLoaded(_contentType, _sourceContentType, _levelID);
}

// A scene that the game does not have is reported by the engine, and left out.
MainManager::Operations MainManager::LoadScenes(const Names& sceneNames) {
    Operations loads;
    for (const std::string& name : sceneNames) {
        const auto load = Scenes::Load(name);
        if (!load) continue;
        // Only scenes whose load has started are noted, so UnloadCurrentScenes never asks for one
        // that was refused.
        _sceneList.push_back(name);
        loads.push_back(load);
    }
    return loads;
}

MainManager::Operations MainManager::UnloadCurrentScenes() {
    Operations unloads;
    // Goes from the last loaded to the first. The list ends up empty even if the engine has
    // nothing to unload for some name.
    for (; !_sceneList.empty(); _sceneList.pop_back())
        if (auto unload = Scenes::Unload(_sceneList.back())) unloads.push_back(std::move(unload));
    return unloads;
}
