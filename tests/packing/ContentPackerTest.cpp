/*
 * Tests the packer that sorts a game's content into archives for scenes, characters, fonts,
 * episodes and shared assets. The fixture writes a tiny game to a temporary folder, with
 * references between its files chosen so that assets have one user or several. The tests pack it
 * and read the archives, manifests and settings back from the output, and they also check a
 * refusal and repeatability.
 */
#include "packing/ContentPacker.h"

#include "core/C.Constants.h"
#include "core/delivery/ContentPackagesSettings.h"
#include "engine/resources/Content.h"
#include "support/EngineTest.h"

using testing::ElementsAre, testing::HasSubstr;

namespace {

// A small game: a first scene, a café with its picture, an inn that its story visits, and cups for both.
class ContentPackerTest : public EngineTest {
protected:
    ContentPackerTest() {
        // The picture is used by one scene only, while Cups is named by both scenes and by Odo.
        // Odo reaches the episode through the order's Odo_2, and Pia is named nowhere.
        for (const auto& [file, text] : std::map<std::string, std::string>{
                 {"scenes/base.json", R"([{"from": "UI/Hub"}])"},
                 {"scenes/1_cafe.json", R"([{"Image": {"sprite": "Art/Cafe#door"}}, {"from": "Cups"}])"},
                 {"scenes/2_inn.json", R"([{"Spawner": {"template": "@Cups"}}])"},
                 {"resources/UI/Hub.template.json", "{}"},
                 {"resources/Cups.template.json", "{}"},
                 {"resources/Art/Cafe.svg", "<svg/>"},
                 {"resources/Actors/Odo.template.json", R"({"from": "Cups"})"},
                 {"resources/Actors/Pia.template.json", "{}"},
                 {"resources/Level/1_1.template.json", "{}"},
                 {"resources/Localization/Japanese/f.font.json", "{}"},
                 {"resources/GameSheets/cafe/1.json",
                  R"({"values": [["#event", "#actor"], ["ORDER", "Odo_2"], ["...SCENE", "1_cafe 2_inn"]]})"},
                 {"resources/GameSheets/main/Chapters.json", R"({"values": [
                      ["#name", "#episode", "#levels", "#mainScene", "#gameplayDocument"],
                      ["cafe", "episode_1", "1_1", "1_cafe", "cafe"]]})"},
                 {"streaming/Posters/a.png", "a"}})
            WriteContent(file, text);
        Content::SetHome(folder.path / "content");
    }

    std::vector<std::string> FilesIn(const std::string& package) const {
        std::string problem;
        const auto archive = Archive::Open(packages / package, problem);
        // An archive that fails to open yields its problem as the only entry, so a failed
        // comparison prints the reason.
        return archive ? archive->List("") : std::vector{problem};
    }

    // The order matters: packages is built from packed.
    const Files::Path packed = folder.path / "packed", packages = packed / "streaming/AndroidContentPackages";
};

TEST_F(ContentPackerTest, PutsEachAssetWhereItIsNeeded) {
    ASSERT_TRUE(ContentPacker().Write(packed));
    // The picture travels with its only scene, and Cups moves to the shared package, which Odo's
    // manifest therefore lists as a dependency.
    EXPECT_THAT(FilesIn("ab_scene_1_cafe"), ElementsAre("resources/Art/Cafe.svg", "scenes/1_cafe.json"));
    EXPECT_THAT(FilesIn("ab_shared_assets"),
                ElementsAre("resources/Cups.template.json", "resources/Settings/ContentPackagesSettings.json"));
    EXPECT_THAT(FilesIn("ab_odo"), ElementsAre("resources/Actors/Odo.template.json"));
    EXPECT_THAT(FilesIn("ab_font_japanese"), ElementsAre("resources/Localization/Japanese/f.font.json"));
    // Odo is listed here as well as in his own package, since the episode's sheet calls for him.
    EXPECT_THAT(FilesIn("episode_1"),
                ElementsAre("resources/Actors/Odo.template.json", "resources/Level/1_1.template.json"));
    EXPECT_THAT(*Files::Read(packages / "ab_odo.manifest"), HasSubstr(R"("ab_odo": ["ab_shared_assets"])"));
    // The base scene is not in this list of scene packages.
    EXPECT_EQ(Files::Read(packages / "content.txt"), "ab_scene_1_cafe\nab_scene_2_inn");
    EXPECT_EQ(Files::Read(packed / "streaming/Posters/a.png"), "a");
    // Sheets remain loose files in the output, while the actors exist only inside archives.
    EXPECT_TRUE(Files::Exists(packed / "resources/GameSheets/cafe/1.json"));
    EXPECT_FALSE(Files::Exists(packed / "resources/Actors"));
}

TEST_F(ContentPackerTest, RefusesAGameThatPlaysPackages) {
    C::IF_LOAD_ASSETS_FROM_BUNDLES = true;
    // The flag is global and has to be reset for the tests that follow, so the check before the
    // reset is one that does not leave the test on failure.
    EXPECT_EQ(ContentPacker::RunAndPrint(packed), EXIT_FAILURE);
    C::IF_LOAD_ASSETS_FROM_BUNDLES = false;
    EXPECT_FALSE(Files::Exists(packed));
}

TEST_F(ContentPackerTest, TellsWhatAnEpisodeNeeds) {
    ASSERT_TRUE(ContentPacker().Write(packed));
    std::string problem;
    // The settings are not among the fixture's files; the packer writes them into the shared
    // archive, which has to be opened before they can be loaded.
    const auto shared = Content::OpenArchive(packages / "ab_shared_assets", problem);
    const auto settings = Resources::Load<ContentPackagesSettings>("Settings/ContentPackagesSettings");
    ASSERT_TRUE(settings);
    const auto* episode = settings->GetEpisodeBundle("episode_1");
    ASSERT_TRUE(episode);
    EXPECT_THAT(episode->assetNames, ElementsAre("Actors/Odo.template.json", "Level/1_1.template.json"));
    const auto scenes = settings->GetSceneBundlesForEpisode("episode_1");
    // One scene comes from the chapter's main scene and the other from the sheet's ...SCENE row.
    // The main scene is expected first.
    ASSERT_EQ(scenes.size(), 2);
    EXPECT_EQ(scenes[0].contentPackageName, "ab_scene_1_cafe");
}

TEST_F(ContentPackerTest, GivesTheSameBytesForTheSameContent) {
    for (const char* folderName : {"one", "two"}) ASSERT_TRUE(ContentPacker().Write(folder.path / folderName));
    int compared = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder.path / "one")) {
        if (!file.is_regular_file()) continue;
        // Files are matched by their path below each output folder, so a differing name fails as
        // well as differing bytes.
        EXPECT_EQ(Files::Read(file),
                  Files::Read(folder.path / "two" / file.path().lexically_relative(folder.path / "one")));
        ++compared;
    }
    // Keeps the test from passing when there was next to nothing to compare.
    EXPECT_GT(compared, 10);
}

}  // namespace
