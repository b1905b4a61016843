#include "core/delivery/DownloadManager.h"

#include "core/EventManager.h"
#include "core/config/MainConfig.h"
#include "data/language/LangManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/app/App.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "support/GameTest.h"
#include "support/LoopbackServer.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/popups/DownloadManagerPopup.h"
#include "ui/widgets/Skinable.h"
#include "ui/widgets/Text.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

using Names = std::vector<std::string>;

// A game that needs version 2 of its content, and a host that has it in the two packages "inn" and "fair".
class DownloadManagerTest : public GameTest {
protected:
    DownloadManagerTest() {
        Files::SetDataFolder(folder.path / "data");
        StartGame();
        M::PP()->SetCurrentName("Ann");  // or the main menu would go on asking for one
        M::UI()->CloseOpenPopups();
        MainConfig& config = *MainManager::Config;
        config.externalBundleHostURL = host.Address("/v");
        config.versionString = "2";
        config.requireFullDownload = true;
        config.fullDownloadSize = 100;
        downloads = M::DWM();
        M::EM()->DownloadPopupClosed.Subscribe(
            downloads.Get(), [this](auto popup, auto, auto connection, bool canceled) {
                answers.push_back(Concat(popup, ' ', connection, canceled ? " canceled" : ""));
            });
        ServeAll();
    }

    ~DownloadManagerTest() override { Files::SetDataFolder({}); }

    void Serve(std::string_view file, LoopbackServer::Answer answer) {
        host.Serve(Concat("/v2/full/", C::CONTENT_PACKAGES_DIR, '/', file), std::move(answer));
    }

    void ServeAll() {
        Serve("content.txt", {.body = "inn\r\nfair\r\n"});
        for (const std::string name : {"inn", "fair"}) {
            Serve(name, {.body = std::string(40, name[0])});
            Serve(name + ".manifest", {.body = std::string(10, 'm')});
        }
    }

    void Init() { downloads->StartRoutine(downloads->Init()); }

    void StartForcedUpdate() {
        ASSERT_TRUE(DownloadManager::SetAssetsVersion("full", "1"));
        Init();
        downloads->HandleUpdate();
        Confirm();
    }

    void Download() {
        downloads->HandleDownload();
        Confirm();
        AwaitEnd();
    }

    void AwaitEnd() {
        ASSERT_TRUE(StepUntil([&] { return !downloads->IsDownloading(); }));
    }
    static void Confirm() { M::UI()->confirmationPopup->confirmButton->Press(); }
    static bool IsOpen(const Popup* popup) {
        return std::ranges::count(M::UI()->openPopups, popup, &Ref<Popup>::Get) > 0;
    }

    // What the message box says; empty while it is closed.
    static std::string Message() {
        const ConfirmationPopup* const popup = M::UI()->confirmationPopup;
        return IsOpen(popup) ? popup->descriptionText->GetText() : "";
    }

    // Every file in the data folder.
    static Names SavedFiles() {
        Names names;
        std::error_code noFolder;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(Files::DataFolder(), noFolder)) {
            const std::string path = entry.path().lexically_relative(Files::DataFolder()).string();
            if (entry.is_regular_file()) names.push_back(ReplaceAll(path, C::CONTENT_PACKAGES_DIR, "packages"));
        }
        std::ranges::sort(names);
        return names;
    }

    LoopbackServer host;
    Ref<DownloadManager> downloads;
    Names answers;
};

TEST_F(DownloadManagerTest, ALevelAsksForTheContentAndPlaysOnceItIsThere) {
    EXPECT_TRUE(downloads->HasAssetsForLevel("1_1"));
    MainManager::Config->fullDownloadSize = 1'999'999;
    Init();
    M::MM()->PlayLevel("1_1");
    EXPECT_THAT(Message(), HasSubstr(" 1 MB"));
    M::UI()->confirmationPopup->declineButton->Press();
    Step(5);
    EXPECT_THAT(host.Asked(), IsEmpty());

    M::MM()->PlayLevel("1_1");
    Confirm();
    EXPECT_THAT(M::UI()->openPopups, IsEmpty());
    AwaitEnd();
    EXPECT_THAT(answers, ElementsAre("request wifi canceled", "request wifi"));
    EXPECT_THAT(SavedFiles(), ElementsAre("AssetsVersion/full.txt", "packages/fair", "packages/fair.manifest",
                                          "packages/inn", "packages/inn.manifest"));
    EXPECT_EQ(Files::Read(DownloadManager::DownloadFolder() / "inn"), std::string(40, 'i'));
    EXPECT_EQ(Files::Read(Files::DataFolder() / "AssetsVersion/full.txt"), "2\n");
    PlayLevel("1_1");
}

TEST_F(DownloadManagerTest, AnotherVersionForcesAnUpdateInTheMainMenu) {
    Init();
    downloads->HandleUpdate();
    EXPECT_EQ(Message(), "") << "what was never installed is not forced";

    ASSERT_TRUE(downloads->SetFullAssetsVersion("1"));
    Serve("fair", {.body = std::string(40, 'f'), .holdAfter = 10});
    Play(ContentType::MapMenu);
    Play(ContentType::MainMenu);
    EXPECT_FALSE(M::UI()->confirmationPopup->declineButton->object->IsActiveSelf());
    Confirm();
    ASSERT_TRUE(StepUntil([&] { return downloads->currentDownloadProgress == .7f; }));
    EXPECT_FALSE(M::UI()->downloadPopup->Escape());
    EXPECT_TRUE(IsOpen(M::UI()->downloadPopup));

    host.Release();
    AwaitEnd();
    EXPECT_THAT(M::UI()->openPopups, IsEmpty());
    EXPECT_EQ(DownloadManager::GetAssetsVersion("full"), "2");
}

TEST_F(DownloadManagerTest, AFailureIsToldAndRecordsNoVersion) {
    const Files::Path packages = DownloadManager::DownloadFolder();
    const Names INN{"packages/inn", "packages/inn.manifest"};
    const struct {
        std::string what;
        std::function<void()> arrange;
        std::string error;
        Names saved;
    } cases[] = {
        {"no list", [&] { Serve("content.txt", {.body = "inn", .status = 404}); }, "download", {}},
        {"an empty list", [&] { Serve("content.txt", {}); }, "download", {}},
        {"no usable name", [&] { Serve("content.txt", {.body = "<html></html>\n..\n"}); }, "download", {}},
        {"an error page", [&] { Serve("fair", {.body = "Sorry", .status = 500}); }, "download", INN},
        {"no manifest", [&] { Serve("inn.manifest", {.status = 404}); }, "download", {}},
        {"a cut line", [&] { Serve("fair", {.body = "ffff", .cutAfter = 2}); }, "download", INN},
        {"a folder in the way", [&] { ASSERT_TRUE(Files::MakeFolder(packages / "fair/x")); }, "save", INN},
        {"no room", [&] { MainManager::Config->fullDownloadSize = uint64_t{1} << 62; }, "nospace", {}},
    };
    Init();
    for (const auto& [what, arrange, error, saved] : cases) {
        SCOPED_TRACE(what);
        ASSERT_TRUE(Files::Delete(packages));
        ServeAll();
        arrange();
        Download();
        EXPECT_EQ(Message(), M::LANG()->Item("ui_download_error_" + error));
        EXPECT_EQ(SavedFiles(), saved);
        EXPECT_FALSE(downloads->HasAssetsForLevel("1_1"));
        Confirm();
        EXPECT_THAT(M::UI()->openPopups, IsEmpty());
    }
}

TEST_F(DownloadManagerTest, AVersionThatCannotBeWrittenIsNoSuccess) {
    Init();
    ASSERT_TRUE(Files::Write(Files::DataFolder() / "AssetsVersion", "a file in the folder's place"));
    Download();
    EXPECT_EQ(Message(), M::LANG()->Item("ui_download_error_save"));
    EXPECT_FALSE(downloads->HasCurrentFullAssets());
}

TEST_F(DownloadManagerTest, NoNameOfTheListLeadsOutOfTheDownloadFolder) {
    using namespace std::string_literals;
    Serve("content.txt", {.body = "../up\n/tmp/root\n..\\up\nsub/file\n.\n..\n..\0x\n\nold inn?\n"s});
    Serve("old%20inn%3F", {.body = "i"});
    Serve("old%20inn%3F.manifest", {.body = "m"});
    Init();
    Download();
    EXPECT_THAT(downloads->fileNamesToDownload, ElementsAre("old inn?"));
    EXPECT_THAT(SavedFiles(), ElementsAre("AssetsVersion/full.txt", "packages/old inn?", "packages/old inn?.manifest"));
}

TEST_F(DownloadManagerTest, ACancelDropsWhatIsInFlightAndLeavesTheNextDownloadAlone) {
    MainManager::Config->fullDownloadSize = 0;
    Init();
    for (const std::string stuck : {"content.txt", "inn"}) {
        SCOPED_TRACE(stuck);
        Serve(stuck, {.body = "inn", .holdAfter = 1});
        downloads->HandleDownload();
        Confirm();
        ASSERT_TRUE(StepUntil([&] { return !host.Asked().empty() && Contains(host.Asked().back(), stuck); }));
        StepSeconds(.3);
        EXPECT_EQ(downloads->currentDownloadProgress, 0) << "of an unknown size";

        downloads->HandleDownload();
        EXPECT_THAT(M::UI()->openPopups, ElementsAre(M::UI()->downloadPopup.Get()));
        M::UI()->downloadPopup->OnCancel();
        AwaitEnd();
        EXPECT_THAT(M::UI()->openPopups, IsEmpty());
        EXPECT_THAT(SavedFiles(), IsEmpty());
        ServeAll();
    }

    M::UI()->downloadPopup->OnCancel();  // tapped while the popup closes
    Download();
    EXPECT_TRUE(downloads->HasCurrentFullAssets());
}

TEST_F(DownloadManagerTest, AForcedUpdateWithoutAConnectionLeavesNoPopupBehind) {
    Device::SetReachability(Reachability::None);
    StartForcedUpdate();
    EXPECT_FALSE(downloads->IsDownloading());
    EXPECT_THAT(M::UI()->openPopups, IsEmpty());
    EXPECT_THAT(answers, ElementsAre("request none"));
    EXPECT_EQ(DownloadManager::GetAssetsVersion("full"), "1");
}

TEST_F(DownloadManagerTest, TheFirstDownloadIsNotOfferedOnAMobileNetwork) {
    Init();
    Device::SetReachability(Reachability::Carrier);
    downloads->HandleInitialDownload();
    EXPECT_EQ(Message(), "");
    Device::SetReachability(Reachability::Local);
    downloads->HandleInitialDownload();
    EXPECT_NE(Message(), "");
}

TEST_F(DownloadManagerTest, TheOfflinePopupLeadsToTheMapOnceTheConnectionIsBack) {
    int restored = 0;
    downloads->OnConnectionRestoredAfterOfflinePopup.Subscribe(downloads.Get(), [&] { ++restored; });
    downloads->SetupOfflineNotifications();
    Play(ContentType::Collectibles);
    Device::SetReachability(Reachability::None);
    App::SetFocus(false);
    App::SetFocus(true);
    EXPECT_THAT(log.infos, testing::Contains("linia: 637"));
    EXPECT_EQ(Message(), "");

    downloads->BlockPlayingByOfflinePopupIfNoConnection("1_1", true);
    EXPECT_EQ(Message(), M::LANG()->Item("ui_download_error_noconnection"));
    Device::SetReachability(Reachability::Local);
    Confirm();
    AwaitContent(ContentType::MapMenu);
    StepSeconds(1);
    EXPECT_EQ(restored, 1);
    EXPECT_FALSE(At("Interface/Curtain").IsActiveSelf());
}

TEST_F(DownloadManagerTest, ADownloadedPackageWinsOverTheGamesOwnButNotAsADependency) {
    const Files::Path downloaded = DownloadManager::DownloadFolder() / "ab_scene_inn";
    ASSERT_TRUE(Files::Write(downloaded, "inn"));
    const auto paths = [](const auto& requests) {
        std::vector<Files::Path> all;
        for (const auto& request : requests) all.push_back(request->path);
        return all;
    };
    const Files::Path own = C::CONTENT_PACKAGES_PATH();
    EXPECT_THAT(paths(DownloadManager::GetBundleRequests({"Inn", "Fair"}, "ab_scene_")),
                ElementsAre(downloaded, own / "ab_scene_fair"));

    downloads->contentPackageManifest = std::make_shared<ContentPackageManifest>(
        ContentPackageManifest{{"ab_mara", {"ab_scene_inn"}}, {"ab_odo", {"ab_scene_inn", "ab_pans"}}});
    EXPECT_THAT(paths(downloads->GetContentPackageDependencies({"Mara", "Odo", "Pia"}, "ab_")),
                ElementsAre(own / "ab_scene_inn", own / "ab_pans"));
}

}  // namespace
