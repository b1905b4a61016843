#include "core/delivery/ContentPackage.h"
#include "core/delivery/DownloadManager.h"
#include "data/profile/LevelData.h"
#include "engine/resources/Archive.h"
#include "engine/resources/Content.h"
#include "packing/ContentPacker.h"
#include "plays/player/Journey.h"
#include "support/LoopbackServer.h"
#include "ui/UIManager.h"
#include "ui/popups/DownloadManagerPopup.h"

namespace {

constexpr auto YES = "tap ConfirmationPopup/Window/Content/Answers/Yes";

// The game is installed without its places, which a host has.
class DeliveryTest : public Journey {
protected:
    DeliveryTest() {
        C::IF_LOAD_ASSETS_FROM_BUNDLES = true;
        Files::SetDataFolder(folder.path / "data");
        const Files::Path installed = folder.path / "installed", packages = installed / "streaming" / PACKAGES;
        EXPECT_TRUE(ContentPacker().Write(installed));
        for (const std::string& name : Split(Files::Read(packages / "content.txt").value(), '\n')) {
            places[name] = Files::Read(packages / name).value();
            manifests[name] = Files::Read(packages / (name + ".manifest")).value();
            EXPECT_TRUE(Files::Delete(packages / name));
        }
        Content::SetHome(installed);
    }

    ~DeliveryTest() override {
        C::IF_LOAD_ASSETS_FROM_BUNDLES = false;
        Files::SetDataFolder({});
    }

    // What the game requires from its next start on.
    void Publish(const std::string& version) {
        const std::string folderPath = Concat("/v", version, "/full/", PACKAGES, '/');
        std::string list;
        for (const auto& [name, bytes] : places) {
            host.Serve(folderPath + name, {.body = bytes});
            host.Serve(Concat(folderPath, name, ".manifest"), {.body = manifests[name]});
            list += name + '\n';
        }
        host.Serve(folderPath + "content.txt", {.body = list});
        const std::string settings = Concat(R"("requireFullDownload": true, "versionString": ")", version,
                                            R"(", "externalBundleHostURL": ")", host.Address("/v"), "\", ");
        WriteContent("resources/Config/Game.template.json",
                     ReplaceAll(configuration, "\"mainDocument\"", settings + "\"mainDocument\""));
    }

    // The download waits in the middle of this package.
    void HoldBack(const std::string& version, const std::string& name) {
        host.Serve(Concat("/v", version, "/full/", PACKAGES, '/', name),
                   {.body = places[name], .holdAfter = places[name].size() / 2});
    }

    void RenewPlaces() {
        const Files::Path file = folder.path / "place";
        for (auto& [name, bytes] : places) {
            std::string problem;
            ASSERT_TRUE(Files::Write(file, bytes));
            const auto old = Archive::Open(file, problem);
            Archive::Entries entries{{"resources/new.txt", name}};
            for (const std::string& path : old->List("")) entries[path] = old->Read(path).value();
            ASSERT_TRUE(Archive::Write(file, entries));
            bytes = Files::Read(file).value();
        }
    }

    void StartAgain() {
        QuitGame();
        Resources::ReleaseUnused();
        ASSERT_TRUE(DownloadManager::OpenFirstPackage());
        Launch(PREMIUM);
    }

    void AgreeToDownload() {
        OpenBriefing("1_1");
        Drive({"tap Answers/Play", "see \"More to download\" 2", "wait 0.6", YES, "wait 1"});
    }

    bool AwaitRequestOf(std::string_view name) {
        return StepUntil([&] {
            const auto asked = host.Asked();
            return std::ranges::any_of(asked, [&](const std::string& path) { return path.ends_with(name); });
        });
    }

    static constexpr auto PACKAGES = C::CONTENT_PACKAGES_DIR;
    const std::string configuration = Content::Read("resources/Config/Game.template.json").value();
    std::map<std::string, std::string> places, manifests;
    LoopbackServer host;
};

TEST_F(DeliveryTest, ThePlacesAreFetchedBeforeTheyArePlayedAndRenewedWithTheGame) {
    Publish("1");
    HoldBack("1", "ab_scene_2_inn");
    ASSERT_TRUE(DownloadManager::OpenFirstPackage());
    ArriveAtTheMap(PREMIUM);
    AgreeToDownload();
    ASSERT_TRUE(AwaitRequestOf("ab_scene_2_inn"));

    OpenBriefing("1_1");
    Drive({"tap Answers/Play", "until DownloadManagerPopup 2", "wait 0.6", "tap Stop", "gone DownloadManagerPopup 2"});
    EXPECT_FALSE(M::DWM()->IsDownloading());
    EXPECT_EQ(DownloadManager::GetAssetsVersion("full"), "");

    // The game is closed in the middle of the second attempt, and the third gets through.
    AgreeToDownload();
    EXPECT_TRUE(M::DWM()->IsDownloading());
    StartAgain();
    ReturnToTheMap();
    Publish("1");
    AgreeToDownload();
    ASSERT_TRUE(StepUntil([] { return !M::DWM()->IsDownloading(); }));
    EXPECT_EQ(std::ranges::count(host.Asked(), Concat("/v1/full/", PACKAGES, "/ab_scene_1_cafe")), 1);
    EXPECT_TRUE(Win("1_1"));

    // The game's next version insists on its own places.
    RenewPlaces();
    Publish("2");
    HoldBack("2", "ab_scene_2_inn");
    StartAgain();
    Drive({"until ConfirmationPopup", "gone Curtain", "wait 1", YES, "until DownloadManagerPopup 2"});
    host.Release();
    Drive({"gone DownloadManagerPopup"});
    for (const auto& [name, bytes] : places)
        EXPECT_TRUE(Files::Read(DownloadManager::DownloadFolder() / name) == bytes) << name;
    for (const std::string& level : PlayerProfile::GetEpisodeLevels("episode_1")) {
        const auto data = M::PP()->GetLevelData(level);
        data->unlocked = data->unlockAnimationPlayed = data->completed = true;
        M::PP()->SetCurrentLevel(PlayerProfile::GetNextLevel(level));
    }
    ReturnToTheMap();
    Enter("2_1");
}

}  // namespace
