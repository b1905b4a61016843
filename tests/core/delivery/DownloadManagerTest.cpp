/*
 * Runs the download of the game's content against a small web server on this machine and checks
 * what is asked of it, what lands on disk and what the player is told. The constructor points the
 * game at a temporary data folder and at that server, where ServeAll() puts a complete version 2.
 * A test then spoils, holds back or replaces single answers, starts a download through its popup
 * and waits for the end with AwaitEnd(). A second fixture puts packages straight into the folders
 * and checks which copy gets opened, and with which dependencies.
 */
#include "core/delivery/DownloadManager.h"

#include <sqlite3.h>

#include "core/EventManager.h"
#include "core/config/MainConfig.h"
#include "data/language/LangManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/app/App.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/resources/Archive.h"
#include "engine/resources/Content.h"
#include "support/GameTest.h"
#include "support/LoopbackServer.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/popups/DownloadManagerPopup.h"
#include "ui/widgets/Skinable.h"
#include "ui/widgets/Text.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

using Names = std::vector<std::string>;

// A game that needs version 2 of its content, and a host that has it in the two packages "inn" and "fair".
class DownloadManagerTest : public GameTest {
protected:
    // The data folder is set before the game starts, so that nothing is looked for in, or written
    // to, the real one. The full size is given as that of two packages, which the progress is
    // measured against.
    DownloadManagerTest() {
        Files::SetDataFolder(folder.path / "data");
        StartGame();
        M::PP()->SetCurrentName("Ann");  // or the main menu would go on asking for one
        M::UI()->CloseOpenPopups();
        MainConfig& config = *MainManager::Config;
        config.externalBundleHostURL = host.Address("/v");
        config.versionString = "2";
        config.requireFullDownload = true;
        downloads = M::DWM();
        // Writes down how each download popup was closed, as in "request wifi canceled", for the
        // tests to compare in order.
        M::EM()->DownloadPopupClosed.Subscribe(
            downloads.Get(), [this](auto popup, auto, auto connection, bool canceled) {
                answers.push_back(Concat(popup, ' ', connection, canceled ? " canceled" : ""));
            });
        ServeAll();
        config.fullDownloadSize = 2 * Package("inn").size();
    }

    // The data folder is a static setting that outlives the test, so it is reset before the
    // temporary folder is gone.
    ~DownloadManagerTest() override { Files::SetDataFolder({}); }

    // Builds the path from the version, so "content.txt" lies under "/v2/full/". A new answer for
    // the same file takes the place of the old one; the tests rely on this to spoil a file and to
    // mend it again.
    void Serve(std::string_view file, LoopbackServer::Answer answer) {
        const std::string version = MainManager::Config->versionString;
        host.Serve(Concat("/v", version, "/full/", C::CONTENT_PACKAGES_DIR, '/', file), std::move(answer));
    }

    void ServeAll() {
        // The lines end in a carriage return as well, which must not become part of a package's
        // name.
        Serve("content.txt", {.body = "inn\r\nfair\r\n"});
        ServePackage("inn");
        ServePackage("fair");
    }

    // A package is complete only with its manifest beside it; without one the whole download
    // fails.
    void ServePackage(const std::string& name) {
        Serve(name, {.body = Package(name)});
        Serve(name + ".manifest", {.body = R"({"dependencies": {}})"});
    }

    // An archive with one entry of 10,000 equal letters. Each call writes over the same scratch
    // file and returns the bytes, which have to come out the same every time, as one test compares
    // an installed file with a fresh one.
    std::string Package(const std::string& name) const {
        const Files::Path file = folder.path / "package";
        EXPECT_TRUE(Archive::Write(file, {{name, std::string(10'000, name[0])}}));
        return Files::Read(file).value_or("");
    }

    // Alters the entry inside a sound "fair" through SQL, so that the file still opens as a
    // database and only what it says of its content is wrong. The archive is closed before it is
    // read back, so that the change is on disk.
    std::string Spoilt(std::string_view change) const {
        const Files::Path file = folder.path / "spoilt";
        EXPECT_TRUE(Files::Write(file, Package("fair")));
        sqlite3* archive = nullptr;
        sqlite3_open(file.c_str(), &archive);
        EXPECT_EQ(sqlite3_exec(archive, Concat("UPDATE sqlar ", change).c_str(), nullptr, nullptr, nullptr), SQLITE_OK);
        sqlite3_close(archive);
        return Files::Read(file).value_or("");
    }

    // Leaves a version mark and a file "old". Tests see by that file whether an installation was
    // replaced or left alone.
    static void InstallOldVersion() {
        ASSERT_TRUE(DownloadManager::SetAssetsVersion("full", "1"));
        ASSERT_TRUE(Files::Write(DownloadManager::DownloadFolder() / "old", "inn"));
    }

    // How often the host was asked for this package.
    int Requests(std::string_view package) const {
        // Matches the end of the path, so "inn" does not count the requests for "inn.manifest".
        return std::ranges::count_if(host.Asked(), [&](const auto& path) { return path.ends_with(package); });
    }

    void Init() { downloads->StartRoutine(downloads->Init()); }

    // The old version has to be there before Init(), since an update is forced only on those who
    // have something installed.
    void StartForcedUpdate() {
        InstallOldVersion();
        Init();
        downloads->HandleUpdate();
        Confirm();
    }

    // The whole course of a download with the player agreeing: the question, its confirmation and
    // the wait until nothing runs any more.
    void Download() {
        downloads->HandleDownload();
        Confirm();
        AwaitEnd();
    }

    void AwaitEnd() {
        // A failed ASSERT leaves only this helper, not the test that called it, so the checks
        // after it still run.
        ASSERT_TRUE(StepUntil([&] { return !downloads->IsDownloading(); }));
    }
    // The same button agrees to a download and closes an error message, so tests call this for
    // both.
    static void Confirm() { M::UI()->confirmationPopup->confirmButton->Press(); }
    static bool IsOpen(const Popup* popup) {
        // The list holds references, so each is turned into a plain pointer for the comparison.
        return std::ranges::count(M::UI()->openPopups, popup, &Ref<Popup>::Get) > 0;
    }

    // What the message box says; empty while it is closed.
    static std::string Message() {
        const ConfirmationPopup* const popup = M::UI()->confirmationPopup;
        return IsOpen(popup) ? popup->descriptionText->GetText() : "";
    }

    // Every file in the data folder, but for those that a download has put by.
    static Names InstalledFiles() {
        Names names;
        std::error_code noFolder;
        // With the error code a missing folder gives an empty list instead of an exception, which
        // is what a test without any installation expects.
        for (const auto& entry : std::filesystem::recursive_directory_iterator(Files::DataFolder(), noFolder)) {
            const std::string path = entry.path().lexically_relative(Files::DataFolder()).string();
            if (entry.is_regular_file() && !path.starts_with("Downloading/"))
                names.push_back(ReplaceAll(path, C::CONTENT_PACKAGES_DIR, "packages"));
        }
        // A folder is listed in no particular order, so the names are sorted to be comparable with
        // a fixed list.
        std::ranges::sort(names);
        return names;
    }

    LoopbackServer host;
    Ref<DownloadManager> downloads;
    Names answers;
};

// Before Init() the level counts as provided for; afterwards it asks. Declining must send no
// request at all, and the next attempt must ask again.
TEST_F(DownloadManagerTest, ALevelAsksForTheContentAndPlaysOnceItIsThere) {
    EXPECT_TRUE(downloads->HasAssetsForLevel("1_1"));
    // One byte short of two million still reads as 1 MB, since the size is cut off and not rounded
    // up.
    MainManager::Config->fullDownloadSize = 1'999'999;
    Init();
    M::MM()->PlayLevel("1_1");
    EXPECT_THAT(Message(), HasSubstr(" 1 MB"));
    M::UI()->confirmationPopup->declineButton->Press();
    // A few steps in which a wrongly started download would show up at the host.
    Step(5);
    EXPECT_THAT(host.Asked(), IsEmpty());

    M::MM()->PlayLevel("1_1");
    Confirm();
    EXPECT_THAT(M::UI()->openPopups, IsEmpty());
    AwaitEnd();
    EXPECT_THAT(answers, ElementsAre("request wifi canceled", "request wifi"));
    EXPECT_THAT(InstalledFiles(), ElementsAre("AssetsVersion/full.txt", "packages/fair", "packages/fair.manifest",
                                              "packages/inn", "packages/inn.manifest"));
    EXPECT_EQ(Files::Read(DownloadManager::DownloadFolder() / "inn"), Package("inn"));
    EXPECT_EQ(Files::Read(Files::DataFolder() / "AssetsVersion/full.txt"), "2\n");
    PlayLevel("1_1");
}

// The forced question comes with the main menu, so the test leaves for the map and returns. It can
// be neither declined nor escaped from, and the old files are gone once the new version is in.
TEST_F(DownloadManagerTest, AnotherVersionForcesAnUpdateInTheMainMenu) {
    Init();
    downloads->HandleUpdate();
    EXPECT_EQ(Message(), "") << "what was never installed is not forced";

    InstallOldVersion();
    // Init() has already run with nothing installed, so the running manager is told of the version
    // as well.
    ASSERT_TRUE(downloads->SetFullAssetsVersion("1"));
    const std::string package = Package("fair");
    // The host stops halfway through the second package. One and a half packages out of two make
    // the .75 waited for below, and the download cannot finish until Release().
    Serve("fair", {.body = package, .holdAfter = package.size() / 2});
    Play(ContentType::MapMenu);
    Play(ContentType::MainMenu);
    EXPECT_FALSE(M::UI()->confirmationPopup->declineButton->object->IsActiveSelf());
    Confirm();
    ASSERT_TRUE(StepUntil([&] { return downloads->currentDownloadProgress >= .75f; }));
    EXPECT_FALSE(M::UI()->downloadPopup->Escape());
    EXPECT_TRUE(IsOpen(M::UI()->downloadPopup));

    host.Release();
    AwaitEnd();
    EXPECT_THAT(M::UI()->openPopups, IsEmpty());
    EXPECT_EQ(DownloadManager::GetAssetsVersion("full"), "2");
    EXPECT_THAT(InstalledFiles(), Not(Contains("packages/old")));
}

// Whatever goes wrong, the player gets one message, and version 1 stays as it was, without a
// single file of the new one among it.
TEST_F(DownloadManagerTest, AFailureIsToldAndLeavesTheInstalledVersionAsItWas) {
    const std::string page = "<html>\nPlease log in\n</html>\n", sound = Package("fair");
    // Each case spoils one thing in an otherwise sound offer and names the ending of the expected
    // message's key, "download" unless it says otherwise. The last case must stay last: it changes
    // the configured size, which ServeAll() does not put back.
    const struct {
        std::string what;
        std::function<void()> arrange;
        std::string error = "download";
    } cases[] = {
        {"no list", [&] { Serve("content.txt", {.body = "inn", .status = 404}); }},
        {"an empty list", [&] { Serve("content.txt", {}); }},
        {"no usable name", [&] { Serve("content.txt", {.body = "<html></html>\n..\n"}); }},
        {"a login page for a list", [&] { Serve("content.txt", {.body = page}); }},
        {"a list without end", [&] { Serve("content.txt", {.body = std::string(5 << 20, 'x')}); }},
        {"an error page", [&] { Serve("fair", {.body = "Sorry", .status = 500}); }},
        {"a login page", [&] { Serve("fair", {.body = page}); }},
        {"a package that is cut", [&] { Serve("fair", {.body = sound.substr(0, sound.size() / 2)}); }},
        {"a name that leads out of the package", [&] { Serve("fair", {.body = Spoilt("SET name = '../../up'")}); }},
        {"an entry that unpacks to far more", [&] { Serve("fair", {.body = Spoilt("SET sz = 1 << 40")}); }},
        {"a cut line", [&] { Serve("fair", {.body = sound, .cutAfter = 2}); }},
        {"a huge package", [&] { Serve("fair", {.body = sound + std::string(5 << 20, 'x')}); }},
        {"no manifest", [&] { Serve("fair.manifest", {.status = 404}); }},
        {"a login page for a manifest", [&] { Serve("fair.manifest", {.body = page}); }},
        {"a package that needs itself",
         [&] { Serve("fair.manifest", {.body = R"({"dependencies": {"fair": ["fair"]}})"}); }},
        {"a manifest of brackets", [&] { Serve("fair.manifest", {.body = std::string(1 << 20, '[')}); }},
        {"an endless manifest", [&] { Serve("fair.manifest", {.body = std::string(5 << 20, 'x')}); }},
        {"a name that no disk takes",
         [&] {
             // 255 characters are the usual limit for a file name, so any ending added to it is
             // too much for the disk. The host does serve the package, which leaves saving as the
             // only step to fail.
             Serve("content.txt", {.body = std::string(255, 'x')});
             ServePackage(std::string(255, 'x'));
         },
         "save"},
        {"a disk that fills up",
         [&] {
             // Writing to /dev/full always fails for lack of space. The link stands where the
             // download writes "fair", in a folder that the cases before this one have already
             // brought about.
             const Files::Path packages = Files::DataFolder() / "Downloading" / C::CONTENT_PACKAGES_DIR;
             std::filesystem::create_symlink("/dev/full", packages / "fair.temp.writing");
         },
         "nospace"},
        {"no room", [&] { MainManager::Config->fullDownloadSize = uint64_t{1} << 62; }, "nospace"},
    };
    InstallOldVersion();
    Init();
    for (const auto& [what, arrange, error] : cases) {
        SCOPED_TRACE(what);
        // Mends what the previous case spoilt and must therefore come before arrange().
        ServeAll();
        arrange();
        Download();
        EXPECT_EQ(Message(), M::LANG()->Item("ui_download_error_" + error));
        EXPECT_THAT(InstalledFiles(), ElementsAre("AssetsVersion/full.txt", "packages/old"));
        // The old version is still installed, but does not count as the content a level needs.
        EXPECT_FALSE(downloads->HasAssetsForLevel("1_1"));
        Confirm();
        EXPECT_THAT(M::UI()->openPopups, IsEmpty());
    }
}

// A plain file blocks the folder for the version mark. The packages arrive, but without the mark
// the download has to be reported as failed, or the game would take itself for up to date.
TEST_F(DownloadManagerTest, AVersionThatCannotBeWrittenIsNoSuccess) {
    Init();
    ASSERT_TRUE(Files::Write(Files::DataFolder() / "AssetsVersion", "a file in the folder's place"));
    Download();
    EXPECT_EQ(Message(), M::LANG()->Item("ui_download_error_save"));
    EXPECT_FALSE(downloads->HasCurrentFullAssets());
}

// Unusable lines are skipped as long as one good name remains. That name is escaped for the
// request, so "old inn?" is asked for as "old%20inn%3F", but keeps its plain form on disk.
TEST_F(DownloadManagerTest, NoNameOfTheListLeadsOutOfTheDownloadFolder) {
    using namespace std::string_literals;
    // The suffix s keeps the whole text; as a plain literal it would end at the zero byte in the
    // seventh name.
    Serve("content.txt", {.body = "../up\n/tmp/root\n..\\up\nsub/file\n.\n..\n..\0x\n\nold inn?\n"s});
    Serve("old%20inn%3F", {.body = Package("inn")});
    Serve("old%20inn%3F.manifest", {.body = R"({"dependencies": {}})"});
    Init();
    Download();
    EXPECT_THAT(InstalledFiles(),
                ElementsAre("AssetsVersion/full.txt", "packages/old inn?", "packages/old inn?.manifest"));
}

// Cancels once while the list is loading and once during a package. The size is set to 0, for
// which the progress must stay at 0 instead of being divided by it.
TEST_F(DownloadManagerTest, ACancelDropsWhatIsInFlightAndLeavesTheNextDownloadAlone) {
    MainManager::Config->fullDownloadSize = 0;
    Init();
    for (const std::string stuck : {"content.txt", "inn"}) {
        SCOPED_TRACE(stuck);
        Serve(stuck, {.body = "inn", .holdAfter = 1});
        downloads->HandleDownload();
        Confirm();
        // Waits until the host has really been asked for the held file, so that the cancel hits a
        // request under way. The leading :: picks the game's own Contains over the matcher of that
        // name.
        ASSERT_TRUE(StepUntil([&] { return !host.Asked().empty() && ::Contains(host.Asked().back(), stuck); }));
        StepSeconds(.3);
        EXPECT_EQ(downloads->currentDownloadProgress, 0) << "of an unknown size";

        // Asking again during a download shows the running one and does not start a second.
        downloads->HandleDownload();
        EXPECT_THAT(M::UI()->openPopups, ElementsAre(M::UI()->downloadPopup.Get()));
        M::UI()->downloadPopup->OnCancel();
        AwaitEnd();
        EXPECT_THAT(M::UI()->openPopups, IsEmpty());
        EXPECT_THAT(InstalledFiles(), IsEmpty());
        ServeAll();
    }

    // There is nothing to cancel by now, and the wish must not linger and stop the download that
    // follows.
    M::UI()->downloadPopup->OnCancel();  // tapped while the popup closes
    Download();
    EXPECT_TRUE(downloads->HasCurrentFullAssets());
}

// Catches the short time in which the new version is already marked as installed but the download
// still counts as running. An abort there must not undo anything.
TEST_F(DownloadManagerTest, ACancelAfterTheInstallationComesTooLate) {
    Init();
    downloads->HandleDownload();
    Confirm();
    ASSERT_TRUE(StepUntil([] { return DownloadManager::GetAssetsVersion("full") == "2"; }));
    ASSERT_TRUE(downloads->IsDownloading());
    downloads->RequestDownloadAbort();
    AwaitEnd();
    EXPECT_TRUE(downloads->HasCurrentFullAssets());
}

// The first attempt stops with "inn" complete and ten bytes of "fair". The second one takes "inn"
// from what was put by, so the host sees one request for it and two for "fair".
TEST_F(DownloadManagerTest, AStoppedDownloadGoesOnWhereItWasUnlessTheVersionChanges) {
    Init();
    Serve("fair", {.body = Package("fair"), .holdAfter = 10});
    downloads->HandleDownload();
    Confirm();
    ASSERT_TRUE(StepUntil([&] { return Requests("/fair") == 1; }));
    downloads->RequestDownloadAbort();
    AwaitEnd();
    ServeAll();
    Download();
    EXPECT_TRUE(downloads->HasCurrentFullAssets());
    EXPECT_EQ(Requests("/inn"), 1);
    EXPECT_EQ(Requests("/fair"), 2);
}

// With no network the confirmed update ends at once: the popup reports "none" as its connection
// and closes, and version 1 stays in place.
TEST_F(DownloadManagerTest, AForcedUpdateWithoutAConnectionLeavesNoPopupBehind) {
    Device::SetReachability(Reachability::None);
    StartForcedUpdate();
    EXPECT_FALSE(downloads->IsDownloading());
    EXPECT_THAT(M::UI()->openPopups, IsEmpty());
    EXPECT_THAT(answers, ElementsAre("request none"));
    EXPECT_EQ(DownloadManager::GetAssetsVersion("full"), "1");
}

// The first call must do nothing, and also must not use up the offer, which the second call on a
// local network still has to make.
TEST_F(DownloadManagerTest, TheFirstDownloadIsNotOfferedOnAMobileNetwork) {
    Init();
    Device::SetReachability(Reachability::Carrier);
    downloads->HandleInitialDownload();
    EXPECT_EQ(Message(), "");
    Device::SetReachability(Reachability::Local);
    downloads->HandleInitialDownload();
    EXPECT_NE(Message(), "");
}

// Coming back to the game offline does not bring up the message by itself; trying to play does.
// Confirming it once the network is back leads to the map and tells the subscribers once.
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
    // Gives the curtain of the change of scene time to go, as it must not be left covering the
    // map.
    StepSeconds(1);
    EXPECT_EQ(restored, 1);
    EXPECT_FALSE(At("Interface/Curtain").IsActiveSelf());
}

// The names of packages in a folder, as the paths of requests for them.
class PackageCopiesTest : public DownloadManagerTest {
protected:
    // The first package is held in static state, so it is dropped here to keep it out of the next
    // test.
    ~PackageCopiesTest() override { DownloadManager::ForgetFirstPackage(); }

    // Each package contains its own name as text, and its path tells which of the two folders a
    // copy came from.
    static Files::Path Pack(const Files::Path& place, const char* name) {
        EXPECT_TRUE(Archive::Write(place / name, {{"resources/Marks/mark.txt", name}}));
        return place / name;
    }
    static std::vector<Files::Path> PathsOf(const std::vector<DownloadManager::PackageRequest>& requests) {
        std::vector<Files::Path> paths;
        for (const auto& request : requests) paths.push_back(request->path);
        return paths;
    }

    // Initialised after the base class's constructor, which has set the data folder by then;
    // otherwise this would point elsewhere.
    const Files::Path downloaded = DownloadManager::DownloadFolder();
    const Files::Path own = folder.path / "content/streaming" / C::CONTENT_PACKAGES_DIR;
};

// The names are put in lower case behind the prefix, so "Inn" becomes "ab_inn". Of the three,
// "ab_inn" has a good downloaded copy, "ab_fair" a torn one that is reported and passed over, and
// "ab_cafe" none at all.
TEST_F(PackageCopiesTest, ADownloadedOneWinsOverTheGamesOwnUnlessItIsDamaged) {
    for (const char* name : {"ab_inn", "ab_fair", "ab_cafe"}) Pack(own, name);
    // The overlay has a streaming folder of its own, but no packages in it. It must not hide those
    // of the folder below.
    const TemporaryFolder overlay;
    overlay.Write("streaming/Posters/new.png", "");
    Content::Mount(overlay.path);  // hides none of them
    const Files::Path inn = Pack(downloaded, "ab_inn");
    ASSERT_TRUE(Files::Write(downloaded / "ab_fair", "torn"));
    EXPECT_THAT(PathsOf(DownloadManager::GetBundleRequests({"Inn", "Fair", "Cafe"}, "ab_")),
                ElementsAre(inn, own / "ab_fair", own / "ab_cafe"));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("no archive")));

    // With this flag the game's own copy wins even over a good download. The flag is global, so it
    // is set back at once for the tests that follow.
    C::IF_FORCE_STREAMING_ASSETS = true;
    EXPECT_EQ(DownloadManager::GetBundleRequestByName("ab_inn")->path, own / "ab_inn");
    C::IF_FORCE_STREAMING_ASSETS = false;
}

// Three starts: without the manifest, with all that is needed, and with a torn dependency. The
// manifest lies in a package named like the folder itself.
TEST_F(PackageCopiesTest, TheGameDoesNotStartWithoutTheManifestNorWhatItsFirstSceneNeeds) {
    Pack(own, "ab_scene_base");
    EXPECT_FALSE(DownloadManager::OpenFirstPackage());
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("cannot start")));

    ASSERT_TRUE(Archive::Write(
        own / C::CONTENT_PACKAGES_DIR,
        {{"resources/ContentPackageManifest.json", R"({"dependencies": {"ab_scene_base": ["ab_shared_assets"]}})"}}));
    Pack(own, "ab_shared_assets");
    EXPECT_TRUE(DownloadManager::OpenFirstPackage());
    // Without this the package opened just before would still be held, and the torn file might go
    // unnoticed.
    DownloadManager::ForgetFirstPackage();
    ASSERT_TRUE(Files::Write(own / "ab_shared_assets", "torn"));
    EXPECT_FALSE(DownloadManager::OpenFirstPackage());
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("no archive"), HasSubstr("ab_shared_assets")));
}

// Of the five names listed, only "ab_pans" and "ab_cups" become dependencies. The package itself,
// a path that leads out of the folder and a package that does not exist are each left out with an
// error, in the order of the list, and the package still opens.
TEST_F(PackageCopiesTest, OneIsOpenedWithItsDependenciesAndNeverWithItself) {
    for (const char* name : {"ab_odo", "ab_pans", "ab_cups"}) Pack(own, name);
    downloads->contentPackageManifest = std::make_shared<ContentPackageManifest>(
        ContentPackageManifest{{{"ab_odo", {"ab_pans", "ab_odo", "../ab_pans", "ab_cups", "ab_lost"}}}});
    const auto package = DownloadManager::GetBundleRequestByName("ab_odo")->asset;
    ASSERT_TRUE(package);
    EXPECT_EQ(package->dependencies.size(), 2);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("\"ab_odo\""), HasSubstr("\"../ab_pans\""), HasSubstr("ab_lost")));
}

}  // namespace
