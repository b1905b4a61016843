#include "core/debug/AnimationViewer.h"
#include "core/delivery/AssetSource.h"
#include "core/delivery/ContentPackage.h"
#include "core/delivery/ODRProvider.h"
#include "data/language/LanguageManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/app/Options.h"
#include "engine/scene/Template.h"
#include "support/GameTest.h"

using testing::Contains, testing::ElementsAre, testing::Not;

namespace {

// Every package opens, and holds what the resources hold.
class OpenShelf : public AssetSource {
public:
    std::shared_ptr<ContentPackageRequest> RequestPackage(std::string_view name) const override {
        const auto request = std::make_shared<ContentPackageRequest>(name);
        request->asset = std::make_shared<ContentPackage>(ContentPackage{std::string(name)});
        _opened.push_back(request->asset);
        requested.emplace_back(name);
        return request;
    }

    std::shared_ptr<AssetRequest<Template>> RequestTemplate(const Address& address) const override {
        packageOf[address.path] = address.package;
        return _resources.RequestTemplate(address);
    }

    Asset<AnimatorController> LoadAnimatorController(const Address& address) const override {
        return _resources.LoadAnimatorController(address);
    }

    std::vector<Asset<Sprite>> LoadSprites(const Address& folder) const override {
        return _resources.LoadSprites(folder);
    }

    Asset<Font> LoadFirstFont(const Address& folder) const override { return _resources.LoadFirstFont(folder); }

    std::set<std::string> Held() const {
        std::set<std::string> names;
        for (const auto& opened : _opened)
            if (const auto package = opened.lock()) names.insert(package->name);
        return names;
    }

    mutable std::vector<std::string> requested;
    mutable std::map<std::string, std::string> packageOf;

private:
    const AssetSource& _resources = AssetSource::Current();
    mutable std::vector<std::weak_ptr<ContentPackage>> _opened;
};

struct Platform : ODRProvider {
    std::string DownloadedOdrPathsKey() const override { return "paths"; }

    Routine DownloadODRForEpisode(std::string episodeId, ODR::PathSetter, ODR::PathsSetter,
                                  ODR::DownloadVisualization) override {
        episodes.push_back(episodeId);
        co_await NextFrame();
    }

    std::vector<std::string> episodes;
};

class ContentPackagesTest : public GameTest {
protected:
    ContentPackagesTest() { AssetSource::standIn = &shelf; }
    ~ContentPackagesTest() override { AssetSource::standIn = nullptr; }

    OpenShelf shelf;
};

TEST_F(ContentPackagesTest, ThoseOfAContentAreHeldUntilTheNextOne) {
    StartGame();
    EXPECT_THAT(shelf.Held(), ElementsAre("ab_font_own", "ab_language_en", "ab_scene_config", "ab_scene_main"));
    PlayLevel("1_1");
    EXPECT_THAT(shelf.Held(), ElementsAre("ab_default_assets", "ab_font_own", "ab_language_en", "ab_scene_1_cafe",
                                          "ab_scene_config"));
    Play(ContentType::MapMenu);
    EXPECT_THAT(shelf.Held(), ElementsAre("ab_font_own", "ab_language_en", "ab_scene_config", "ab_scene_main"));
}

TEST_F(ContentPackagesTest, TheAnimationViewerOpensAnActorsOnceAndHoldsItUntilCleared) {
    Options::Set("debug");
    StartGame();
    AnimationViewer& viewer = *M::DM()->animationViewer;
    viewer.Show();
    shelf.requested.clear();
    for (const int skeleton : {0, 1}) {
        viewer.Populate("Mara", skeleton);
        Step(5);
    }
    EXPECT_EQ(viewer.horizontalLists.size(), 2);
    EXPECT_THAT(shelf.requested, ElementsAre("ab_mara"));
    EXPECT_THAT(shelf.Held(), Contains("ab_mara"));
    viewer.Clear();
    EXPECT_THAT(shelf.Held(), Not(Contains("ab_mara")));
}

TEST_F(ContentPackagesTest, ALanguageReplacesThoseOfTheLastAndKeepsAFontThatItShares) {
    StartGame();
    const auto change = [&](C::SupportedLanguages language) {
        shelf.requested.clear();
        C::SetLanguage(language);
        StepSeconds(.5);
        return shelf.requested;
    };
    EXPECT_THAT(change(C::SupportedLanguages::de), ElementsAre("ab_language_de"));
    EXPECT_THAT(change(C::SupportedLanguages::ja), ElementsAre("ab_font_japanese", "ab_language_ja"));
    EXPECT_THAT(shelf.Held(), ElementsAre("ab_font_japanese", "ab_language_ja", "ab_scene_config", "ab_scene_main"));
    EXPECT_TRUE(M::LGM()->languageFont);
}

TEST_F(ContentPackagesTest, AnEpisodeOnDemandBringsItsScenesAndWhatItsSettingsList) {
    WriteContent("resources/Settings/ContentPackagesSettings.json", R"({"episodeBundles": [
        {"episodeId": "episode_9", "contentPackageName": "ab_ninth", "assetNames": ["Actors/Odo.template"]},
        {"episodeId": "episode_1", "contentPackageName": "ab_first", "assetNames": ["Level/1_1.template"]}]})");
    WriteSheet("cafe_story/Intro 1", {{"#event", "#actor"}, {"SPAWN", "Odo"}});
    StartGame();
    const auto platform = std::make_shared<Platform>();
    M::ODR()->provider = platform;
    M::PP()->SetCurrentEpisode("episode_1");
    PlayLevel("1_1");

    EXPECT_THAT(platform->episodes, ElementsAre("episode_1", "episode_1")) << "for the scene, and for the rest";
    EXPECT_THAT(shelf.requested, Not(Contains("ab_scene_1_cafe")));
    EXPECT_EQ(shelf.packageOf["Level/1_1"], "ab_first");
    EXPECT_EQ(shelf.packageOf["Actors/Odo"], "ab_default_assets");
}

}  // namespace
