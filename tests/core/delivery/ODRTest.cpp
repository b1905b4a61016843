/*
 * Asks ODR for packages and checks which paths come back: those already recorded on the device,
 * those that a provider delivers later, or none. Requested drives ODR as a game would, while
 * SlowProvider plays the download. The fixture does not connect the two, so a test that wants
 * downloads assigns the provider first.
 */
#include "core/delivery/ContentPackage.h"
#include "core/delivery/ODRProvider.h"
#include "engine/files/Store.h"
#include "support/GameTest.h"

using testing::ElementsAre;

namespace {

// Delivers the episode's package and that of the scene "inn", a frame after it was asked.
struct SlowProvider : ODRProvider {
    // The last test reads and writes the store under this same key, so the two have to agree.
    std::string DownloadedOdrPathsKey() const override { return "paths"; }

    Routine DownloadODRForEpisode(std::string episodeId, ODR::PathSetter setEpisodePath, ODR::PathsSetter setScenePaths,
                                  ODR::DownloadVisualization) override {
        co_await NextFrame();
        if (setEpisodePath) setEpisodePath("/new/" + episodeId);
        // The yard comes first on purpose: a match on the beginning "ab_scene_inn" would take it
        // for the inn.
        if (setScenePaths) setScenePaths({"/new/ab_scene_inn_yard.pack", "/new/ab_scene_inn.pack"});
    }
};

class ODRTest : public GameTest {
protected:
    ODRTest() {
        LoadScene(R"([{"ODR": {}}])");
        Step();
    }

    // The paths that are requested for the episode and then for three scenes, within that many frames each.
    std::vector<std::string> Requested(int frames) {
        // The setters refer to this local list, so both requests have to be over within their
        // frames.
        std::vector<std::string> paths;
        const auto take = [&](const ODR::PackageRequest& request) { paths.push_back(request->path.string()); };
        const auto takeAll = [&](const auto& requests) { std::ranges::for_each(requests, take); };
        M::ODR()->StartRoutine(M::ODR()->GetAbcrForEpisode("episode_2", take));
        Step(frames);
        M::ODR()->StartRoutine(M::ODR()->GetAbcrForScenes({"inn", "cafe", "moon"}, "episode_2", takeAll));
        Step(frames);
        return paths;
    }

    std::shared_ptr<SlowProvider> provider = std::make_shared<SlowProvider>();
};

TEST_F(ODRTest, WithoutAProviderARequestEndsAtOnceAndCallsNoSetter) {
    const auto fail = [](auto) { FAIL(); };
    const Ref<ODR> odr = M::ODR();
    EXPECT_FALSE(odr->StartRoutine(odr->DownloadODRForEpisode("episode_2", fail, fail, {})).IsRunning());
    EXPECT_THAT(Requested(1), testing::IsEmpty());
}

TEST_F(ODRTest, TakesWhatIsOnTheDeviceAndDownloadsTheRest) {
    M::ODR()->provider = provider;
    provider->AddDownloadedAssetPath("/old/ab_scene_cafe.pack");
    // The cafe was recorded beforehand, the inn is downloaded, and the moon is found in neither
    // place, which gives an empty path.
    EXPECT_THAT(Requested(3), ElementsAre("/new/episode_2", "/new/ab_scene_inn.pack", "/old/ab_scene_cafe.pack", ""));

    // The same path is added twice but counted once: with the cafe that makes 2.
    for (int i = 0; i < 2; ++i) provider->AddDownloadedAssetPath("/old/episode_2.pack");
    EXPECT_EQ(Requested(3).front(), "/old/episode_2.pack");
    EXPECT_EQ(provider->downloadedAssetPaths.paths.size(), 2u);
}

TEST_F(ODRTest, ForgetsPathsWhoseFilesAreGone) {
    EXPECT_THAT(provider->LoadAndRemoveObsoleteAssetPaths().paths, testing::IsEmpty());

    folder.Write("kept", "");
    const std::string kept = (folder.path / "kept").string();
    Store::SetText("paths", Concat(R"({"paths": ["/gone", )", Json::Quote(kept), "]}"));
    EXPECT_THAT(provider->LoadAndRemoveObsoleteAssetPaths().paths, ElementsAre(kept));
    // The store is rewritten too, without the missing file.
    EXPECT_EQ(Store::GetText("paths"), Concat(R"({"paths":[)", Json::Quote(kept), "]}"));
}

}  // namespace
