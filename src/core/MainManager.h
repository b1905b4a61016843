#pragma once

#include <concepts>
#include <deque>
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "core/ContentType.h"
#include "data/LevelId.h"
#include "engine/graphics/Screen.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"
#include "level/LevelStart.h"

class AnimatorController;
class BalanceSheet;
class ChapterSheet;
class ContentPackagesSettings;
class CritterSheet;
class CustomerSheet;
class DailyTasksSheet;
class Font;
class InGamePurchasesSheet;
class LevelModifiersSheet;
class LevelSheet;
class MainConfig;
class MainSheet;
class MainThreadActions;
class MasterValuesSheet;
class OrdersSheet;
class OrderTargetsSheet;
class Sheet;
class Sprite;
class Template;
class TimelineSheet;
class TutorialsSheet;
class UpgradesBalanceSheet;
class UpgradesSheet;
struct ContentPackage;
struct LevelSheetData;
template <class Key, class Value>
class OrderedMap;
namespace C {
enum class SupportedLanguages;
}
namespace Root {
enum class AnimatorSkinType;
}

// Brings the game up and carries it from one content to the next. Each chapter below is a source file of its own.
class MainManager : public Component {
public:
    using Names = std::vector<std::string>;
    static constexpr auto INTRO_LEVEL_ID = "0_1", OUTRO_LEVEL_ID = "0_2", CREDITS_LEVEL_ID = "0_3";
    static constexpr auto LEVEL_DIRECTORY_PATH = "Level";

    // Start-up: MainManager.StartUp.cpp

    static inline Ref<MainConfig> Config;
    static inline bool splashAssetsReady = false;  // the splash menu sets these two, and start-up waits for them
    static inline bool splashScreensDone = false;
    static inline std::string SceneName;  // a level to begin in, without splash and menus; heeded in debug mode
    static inline int LevelDifficulty = 0;
    static void ResetStatics();

    const Screen::Resolution& OriginalResolution() const { return _originalResolution; }
    Routine LoadServicesScene();

    // Content flow: MainManager.Flow.cpp and MainManager.Loader.cpp

    // A change of content is refused without a word while `IsLoadingScene`.
    void PlayContent(ContentType content, ContentType sourceContent, bool useFade = true);
    void PlayContent(ContentType content, ContentType sourceContent, LevelStart start);
    void PlayNextContent();  // of the start-up queue; the main menu when that is empty
    void PlayNewProfile();
    void PlayLevel(const LevelStart& start);  // offers to download it first where it has to be
    void PlayLevel(const std::convertible_to<std::string> auto& id) { PlayLevel(LevelStart{.level = id}); }
    void PlayCurrentLevel();  // the profile's
    void PlayContentAfterLevel();
    void PlayContentAfterCutscene();
    void PlayActiveLevel(TimelineType from);  // this one and the next play the same once more: `LevelStart::From`
    void ReplayContent(TimelineType from = TimelineType::None);
    void ReplayWithReload();  // reads the main sheets first

    ContentType GetContentType() const { return _contentType; }
    int ContentTypeIndex() const { return static_cast<int>(_contentType); }
    void SetContentType(ContentType content) { _sourceContentType = std::exchange(_contentType, content); }  // no load
    ContentType GetSourceContentType() const { return _sourceContentType; }
    bool IsLoadingScene() const { return _isLoadingScene; }  // from the fade-out on
    bool IsBetweenContents() const;  // loading, or on the way from the main menu to the map, which loads nothing
    bool IsLoading() const { return _loading; }  // from when the old content is gone

    GameplayType gameplayType = GameplayType::Singleplayer;
    std::string introLevel, outroLevel, creditsLevel;  // empty when the Levels worksheet lacks them

    // Level ids, "2_5" or "2_5b": MainManager.LevelID.cpp

    static LevelId SplitLevelID(std::string_view levelID) { return LevelId(levelID); }
    static int SplitLocationName(std::string_view location);  // "4_lighthouse" gives 4; -1 without a number
    static std::string MergeLevelID(int locationNo, int levelNo, std::string_view levelLetter);

    const std::string& LevelID() const { return _levelID; }
    void SetLevelID(std::string_view levelID);  // a text that is no level id changes nothing
    int LocationNo() const { return _level.location.value_or(-1); }
    int LevelNo() const;
    const std::string& LevelLetter() const { return _level.letter; }
    std::string GetChapterName(std::string_view level) const;  // of the last chapter that lists it
    std::string GetMainScene() const;                          // of the current level's chapter

    // Game time stands still while any of three flags is set: MainManager.Time.cpp

    void TimeScaleTutorial(bool on);
    void TimeScalePopup(bool on);
    void TimeScaleGameplayPause(bool on);
    void TimeScaleDebugSet(float scale);
    void TimeScaleDebugMultiply(float factor);
    void TimeScaleUpdate() const;
    void ClearTimeFlags();  // counts from the next update
    bool IsPaused() const { return _gameplayPauseTime; }

    // The back key: MainManager.Escape.cpp

    void EscapeContent();

    // Worksheets: MainManager.Sheets.cpp. A load replaces the records of its phase, and nothing else writes them.

    Routine LoadMainSheets();
    Routine LoadLangSheets();
    Routine LoadLevelSheets();
    OrderedMap<std::string, LevelSheetData> GetSingleplayerLevelsSheetData() const;  // copies, in the sheet's order
    OrderedMap<std::string, LevelSheetData> GetMultiplayerLevelsSheetData() const;
    static void SetTimelineSheet(std::string_view json, std::shared_ptr<TimelineSheet>& script);  // a new one

    // The names under which worksheets report: "MainDocument/Levels", "GameplayDocument(3_4b)/Orders".
    static std::string SheetName(std::string_view docName, std::string_view sheetName);
    static std::string LevelDocName(std::string_view docName, std::string_view levelName);

    std::shared_ptr<MainSheet> mainSheet;  // in online mode only
    std::shared_ptr<LevelSheet> levelSheet;
    std::shared_ptr<ChapterSheet> chapterSheet;
    std::shared_ptr<BalanceSheet> balanceSheet;
    std::shared_ptr<MasterValuesSheet> masterValuesSheet;
    std::shared_ptr<InGamePurchasesSheet> inGamePurchasesSheet;  // these two in free-to-play only
    std::shared_ptr<DailyTasksSheet> dailyTasksSheet;
    std::shared_ptr<UpgradesSheet> upgradesSheet;
    std::shared_ptr<UpgradesBalanceSheet> upgradesBalanceSheet;
    std::shared_ptr<TutorialsSheet> tutorialsSheet;

    std::shared_ptr<Sheet> projectLangSheet, commonLangSheet;

    std::shared_ptr<TimelineSheet> introSheet, gameplaySheet, outroSheet;
    std::shared_ptr<OrdersSheet> orderSheet;
    std::shared_ptr<CustomerSheet> customerSheet;
    std::shared_ptr<OrderTargetsSheet> orderTargetsSheet;
    std::shared_ptr<CritterSheet> critterSheet;
    std::shared_ptr<LevelModifiersSheet> levelModifiersSheet;

    // What a level needs: MainManager.Level.cpp. Names come in order of first mention, each once.

    Names GetAllActors(const TimelineSheet& script) const;
    Names GetAllThemes(const TimelineSheet& script) const;
    Names GetAllScenes(const TimelineSheet& script) const;

    Ref<Object> levelObject;  // the current level's layout, when it has one

    // Assets outside levels: MainManager.Assets.cpp

    Routine GetLanguageSpritesCoroutine(std::string languageName, std::function<void(std::vector<Asset<Sprite>>)> set);
    Routine GetLanguageFontCoroutine(C::SupportedLanguages language, std::function<void(Asset<Font>)> set);
    Routine LoadLevelMiniaturesCoroutine(std::function<void(std::vector<Asset<Sprite>>)> set);
    Routine GetLoadingCharacterTemplate(std::function<void(Asset<Template>)> set);  // not called when it is missing
    void LoadAnimatorSkinsContentPackage();
    Asset<AnimatorController> GetAnimatorController(Root::AnimatorSkinType skin) const;

    // Content packages: MainManager.Packages.cpp. One stays open for as long as it is held. While content comes from
    // the resources, none is opened and nothing waits.

    using Package = Asset<ContentPackage>;
    using Packages = std::vector<Package>;

    // By its name, in any folder and whatever the case of its letters; none when there is none of that kind. Without a
    // name the package's own is taken, less the prefix. Answers the name too.
    template <class T>
    static std::pair<std::string, Asset<T>> GetAssetFromBundle(const Package& bundle, std::string assetName,
                                                               std::string_view bundlePrefix = {}) {
        Asset<T> asset;
        for (const std::string& path : FindInBundle(bundle, assetName, bundlePrefix))
            if (!asset) asset = Resources::Load<T>(path);
        return {assetName, asset};
    }

    static Routine OpenPackage(std::string name, Package* holder);  // none when it does not open
    void UnloadLanguageContentPackage();  // these two let go of the one that the last change replaced
    void UnloadFontContentPackage();
    void UnloadLevelMiniaturesContentPackage();
    Packages ActorsContentPackages() const { return _actorsContentPackages; }

    static inline Package splashScreenContentPackage;  // the splash menu opens it; it goes before the first content
    Asset<ContentPackagesSettings> contentPackagesSettings;

    Ref<MainThreadActions> mainThreadActions;

    static void Describe(Class<MainManager>& table);

protected:
    void OnFirstFrame() override;
    void OnQuit() override;

private:
    using Operations = std::vector<std::shared_ptr<Operation>>;
    using TemplateRequest = std::shared_ptr<AssetRequest<Template>>;
    struct LevelAssets;

    static constexpr auto SPAWNED_OBJECTS_SCENE = "spawned_objects";

    Routine StartUp();
    Routine LoadSplashScene();
    Routine LoadAfterSplash(std::string scene);
    Routine LoadConfigScene();
    Routine WaitForConnection();
    Routine LoadSpawnedObjectsScene();
    Routine UnloadSplashScene();
    void InitManagers();
    void TakeContinueRequest();
    void PlayStartLevel();
    void BuildStartingQueue();
    void ShowUI();

    Routine ReloadAndReplay();

    void LoadSheetData();
    void SetupCutscenes();

    Routine LoadGame(ContentType sourceContent, bool useFade);
    Routine TearDownContent();
    Routine UnloadSpawnedObjectsScene();
    Routine LoadContent();
    Routine LoadLevel();
    Routine LoadOutro();
    Routine LoadCutscene(std::string level);
    Routine LoadSceneWithoutBar(std::string sceneName);
    Operations LoadScenes(const Names& sceneNames);
    Operations UnloadCurrentScenes();

    Routine LoadLocation();
    Names UsedByScripts(Names (MainManager::*namesIn)(const TimelineSheet&) const) const;
    TemplateRequest GetResourceRequest(std::string_view assetName, std::string_view directory) const;
    std::vector<TemplateRequest> GetResourceRequests(const Names& assetNames, std::string_view directory) const;
    Routine AwaitLevelAssets(LevelAssets* assets);
    Routine PreloadActors(std::vector<Asset<Template>> actors, float progressOnStart);
    void PlaceLevel(const LevelAssets& assets);

    static Routine OpenScenePackage(std::string scene, Packages* holder);
    Routine OpenLevelPackages(Names scenes);
    static Names FindInBundle(const Package& bundle, std::string& assetName, std::string_view bundlePrefix);
    void UnloadLevelPackages();

    Screen::Resolution _originalResolution;
    std::deque<ContentType> _startingContentQueue;

    ContentType _contentType = ContentType::SplashScreen;
    ContentType _sourceContentType = ContentType::SplashScreen;
    bool _isLoadingScene = false;
    bool _loading = false;
    bool _loadFailed = false;
    bool _screenIsBlank = false;  // nothing has been shown yet, so there is nothing to fade out
    Names _sceneList;             // of the current content, in order of loading
    std::vector<Ref<Object>> _spawnedThemes;

    std::string _levelID;
    LevelId _level;

    bool _tutorialTime = false, _popupTime = false, _gameplayPauseTime = false;
    float _debugTimeScale = 1;

    bool _isLoadingSheets = false;  // those of a language

    Packages _actorsContentPackages, _levelsContentPackages, _themesContentPackages, _scenesContentPackages;
    Packages _startUpContentPackages;
    Package _languageContentPackage, _previousLanguageContentPackage;
    Package _fontContentPackage, _previousFontContentPackage;
    Package _miniaturesContentPackage, _animatorSkinsContentPackage;
};
