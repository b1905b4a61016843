#include "core/debug/AnimationViewer.h"
#include "core/delivery/ContentPackage.h"
#include "core/delivery/ODRProvider.h"
#include "data/language/LanguageManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/app/Options.h"
#include "engine/resources/Archive.h"
#include "engine/scene/Template.h"
#include "support/GameTest.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/widgets/Skinable.h"

using testing::Contains, testing::ElementsAre, testing::IsSupersetOf, testing::Not;

namespace {

struct Platform : ODRProvider {
    std::string DownloadedOdrPathsKey() const override { return "paths"; }

    Routine DownloadODRForEpisode(std::string episodeId, ODR::PathSetter, ODR::PathsSetter,
                                  ODR::DownloadVisualization) override {
        episodes.push_back(episodeId);
        // The delivery takes a frame, so callers have to wait for it. With nothing in delivered
        // the routine still ends normally, just without a path, which is how a failed download
        // looks here.
        co_await NextFrame();
        for (const std::string& package : delivered) AddDownloadedAssetPath(package);
    }

    std::vector<std::string> episodes, delivered;
};

// Each package holds a mark of its own name, and all else comes from the resources.
class ContentPackagesTest : public GameTest {
protected:
    ContentPackagesTest() {
        C::IF_LOAD_ASSETS_FROM_BUNDLES = true;
        for (const char* name :
             {"animators", "default_assets", "font_japanese", "font_own", "language_de", "language_en", "language_ja",
              "mara", "scene_00_cutscenes", "scene_1_cafe", "scene_config", "scene_main"})
            Pack(Concat("ab_", name));
    }
    ~ContentPackagesTest() override { C::IF_LOAD_ASSETS_FROM_BUNDLES = false; }

    void Pack(const std::string& name, Archive::Entries entries = {}) {
        // The mark joins the entries that the caller passed, so a package with contents of its own
        // shows up in Held as well.
        entries[Concat("resources/Marks/", name, ".txt")] = "";
        ASSERT_TRUE(Archive::Write(folder.path / "content/streaming" / C::CONTENT_PACKAGES_DIR / name, entries));
    }

    // The profile stands in another episode than that of 1_1.
    std::shared_ptr<Platform> StartWithEpisodesOnDemand() {
        // The settings must be in place before the game starts. The provider is replaced only
        // after that, so the list of episodes holds just what the test itself causes.
        WriteContent("resources/Settings/ContentPackagesSettings.json", R"({"episodeBundles": [
            {"episodeId": "episode_9", "contentPackageName": "ab_ninth"},
            {"episodeId": "episode_1", "contentPackageName": "ab_first"}]})");
        Options::Set("debug");
        StartGame();
        M::PP()->SetCurrentEpisode("episode_9");
        const auto platform = std::make_shared<Platform>();
        M::ODR()->provider = platform;
        return platform;
    }

    static std::vector<std::string> Held() {
        std::vector<std::string> marks = Resources::List<TextAsset>("Marks");
        // Keeps what follows the last slash. A name without one stays whole, since npos + 1 is 0.
        // The tests compare whole lists, so they also rely on the order in which the resources are
        // listed.
        for (std::string& mark : marks) mark = mark.substr(mark.rfind('/') + 1);
        return marks;
    }
};

TEST_F(ContentPackagesTest, ThoseOfAContentAreHeldUntilTheNextOne) {
    StartGame();
    EXPECT_THAT(Held(),
                ElementsAre("ab_animators", "ab_font_own", "ab_language_en", "ab_scene_config", "ab_scene_main"));
    PlayLevel("1_1");
    // The scene's package is exchanged for that of the cafe, and the default assets come along for
    // the level only. Animators, font, language and scene settings stay open throughout, and the
    // map needs the main scene's package again.
    EXPECT_THAT(Held(), ElementsAre("ab_animators", "ab_default_assets", "ab_font_own", "ab_language_en",
                                    "ab_scene_1_cafe", "ab_scene_config"));
    Play(ContentType::MapMenu);
    EXPECT_THAT(Held(),
                ElementsAre("ab_animators", "ab_font_own", "ab_language_en", "ab_scene_config", "ab_scene_main"));
}

TEST_F(ContentPackagesTest, TheAnimationViewerOpensAnActorsOnceAndHoldsItUntilCleared) {
    Options::Set("debug");
    StartGame();
    AnimationViewer& viewer = *M::DM()->animationViewer;
    viewer.Show();
    // Both skeletons belong to the same actor, so there are two lists but only one package to open
    // and to give back.
    for (const int skeleton : {0, 1}) {
        viewer.Populate("Mara", skeleton);
        Step(5);
    }
    EXPECT_EQ(viewer.horizontalLists.size(), 2);
    EXPECT_EQ(viewer.actorsUsedInViewerOnlyContentPackages.size(), 1);
    EXPECT_THAT(Held(), Contains("ab_mara"));
    viewer.Clear();
    EXPECT_THAT(Held(), Not(Contains("ab_mara")));
}

TEST_F(ContentPackagesTest, ALanguageReplacesThoseOfTheLastAndKeepsAFontThatItShares) {
    StartGame();
    const auto change = [&](C::SupportedLanguages language) {
        C::SetLanguage(language);
        // The packages are exchanged over several frames, so the list is read only after a pause.
        StepSeconds(.5);
        return Held();
    };
    // German uses the same font as English, so only the language package is replaced. Japanese
    // brings a font of its own and the shared one is let go.
    EXPECT_THAT(change(C::SupportedLanguages::de),
                ElementsAre("ab_animators", "ab_font_own", "ab_language_de", "ab_scene_config", "ab_scene_main"));
    EXPECT_THAT(change(C::SupportedLanguages::ja),
                ElementsAre("ab_animators", "ab_font_japanese", "ab_language_ja", "ab_scene_config", "ab_scene_main"));
    EXPECT_TRUE(M::LGM()->languageFont);
}

TEST_F(ContentPackagesTest, AnEpisodeOnDemandIsAskedForItsScenesAndForTheRest) {
    const auto platform = StartWithEpisodesOnDemand();
    M::MM()->PlayContent(ContentType::GamePlay, ContentType::MapMenu, {.level = "1_1"});
    AwaitGameplay();
    // The episode is asked for twice, once for the scenes and once for the rest. As neither
    // request brings a path there are two errors, yet the level still begins.
    EXPECT_THAT(platform->episodes, ElementsAre("episode_1", "episode_1"));
    // A package of this name does lie in the streaming folder, but an episode on demand does not
    // fall back on it.
    EXPECT_THAT(Held(), Not(Contains("ab_scene_1_cafe")));
    EXPECT_EQ(TakeErrors().size(), 2) << "it has delivered neither";
}

TEST_F(ContentPackagesTest, ALevelBeginsOnceItsEpisodeWasDelivered) {
    const auto platform = StartWithEpisodesOnDemand();
    for (const char* name : {"episode_1", "ab_scene_1_cafe"}) {
        const Files::Path package = folder.path / name;
        // These packages lie outside the streaming folder, and their marks start with "delivered_"
        // to tell them from the ones packed by the constructor.
        ASSERT_TRUE(Archive::Write(package, {{Concat("resources/Marks/delivered_", name, ".txt"), ""}}));
        platform->delivered.push_back(package.string());
    }
    M::MM()->PlayLevel("1_1");
    StepSeconds(1);
    // Until the player agrees to the download the game stays at the menu, even after a whole
    // second.
    EXPECT_EQ(M::MM()->GetContentType(), ContentType::MainMenu);
    M::UI()->confirmationPopup->confirmButton->Press();
    AwaitGameplay();
    // One request is enough this time, since the first delivery brought both packages.
    EXPECT_THAT(platform->episodes, ElementsAre("episode_1"));
    EXPECT_THAT(Held(), IsSupersetOf({"delivered_episode_1", "delivered_ab_scene_1_cafe"}));
}

TEST_F(ContentPackagesTest, AnAssetIsFoundInAPackageByItsNameAndKind) {
    // The two entries share a name but differ in kind and in case, so the search has to go by type
    // and must treat Tide and tide alike.
    Pack("ab_theme_tide", {{"resources/Notes/Tide.txt", "low"}, {"resources/Themes/tide.template.json", "{}"}});
    MainManager::Package package;
    Routines::Start(MainManager::OpenPackage("ab_theme_tide", &package));
    // The routine writes through the pointer to the package, which can be used only after these
    // steps.
    Step(2);
    // With no name given, the asset's name is the package's own without the prefix:
    // "ab_theme_tide" becomes "tide".
    const auto found = MainManager::GetAssetFromBundle<TextAsset>(package, "", "ab_theme_");
    EXPECT_EQ(found.first, "tide");
    ASSERT_TRUE(found.second);
    EXPECT_EQ(found.second->text, "low");
    EXPECT_FALSE(MainManager::GetAssetFromBundle<TextAsset>(package, "ebb").second);
    EXPECT_FALSE(MainManager::GetAssetFromBundle<TextAsset>(nullptr, "tide").second);
}

}  // namespace
