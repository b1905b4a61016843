/*
 * Checks that installed content packages belong to one version, whatever interrupts the work. The
 * usual order is Begin, Add for each package, then Install, and FinishInstalling settles what an
 * interrupted run has left. Prepare leaves one version installed and the next one waiting, the
 * tests then move, delete or kill, and Installed sums up the result as one line of text. The kill
 * test relies on fork and signals, so it needs a POSIX system.
 */
#include "core/delivery/PackageStore.h"

#include <sys/wait.h>

#include <csignal>
#include <thread>

#include "core/C.Constants.h"
#include "engine/base/Random.h"
#include "engine/resources/Archive.h"
#include "support/EngineTest.h"

namespace {

using Files::Path;

// Version 1 of the packages "inn" and "old" is installed, and version 2 of "inn" and "new" is whole and waits.
class PackageStoreTest : public EngineTest {
protected:
    PackageStoreTest() { Files::SetDataFolder(data); }
    // The data folder is a global setting, so it is put back before the next test.
    ~PackageStoreTest() override { Files::SetDataFolder({}); }

    void Prepare() {
        // Some tests prepare several times, so whatever an earlier round has left goes first.
        ASSERT_TRUE(Files::Delete(data));
        Bring("1", {"inn", "old"});
        ASSERT_TRUE(PackageStore::Install("full"));
        Bring("2", {"inn", "new"});
    }

    // An ASSERT in here leaves just this helper, so a caller that loops has to look at HasFailure
    // itself.
    void Bring(const std::string& version, std::initializer_list<std::string> packages,
               std::string_view collection = "full") {
        ASSERT_TRUE(PackageStore::Begin(collection, version));
        for (const std::string& name : packages) {
            // The version is written into the archive itself, so that Installed can tell what a
            // package holds apart from what is recorded.
            ASSERT_TRUE(Archive::Write(folder.path / "package", {{"version", version}}));
            const auto arrival =
                PackageStore::Add(name, *Files::Read(folder.path / "package"), R"({"dependencies": {}})");
            ASSERT_TRUE(arrival.saved && arrival.problem.empty()) << arrival.saved.error << arrival.problem;
        }
    }

    // The recorded version, and each package with the one that it holds.
    static std::string Installed() {
        // Gives "1, inn 1, old 1" after the first installation. A package that can't be opened is
        // left out, and one without a version entry shows "?".
        std::string text = PackageStore::Version("full");
        for (const std::string name : {"inn", "new", "old"}) {
            std::string problem;
            const auto package = Archive::Open(PackageStore::Folder() / name, problem);
            if (package) text += Concat(", ", name, ' ', package->Read("version").value_or("?"));
        }
        return text;
    }

    const Path data = folder.path / "data";
};

TEST_F(PackageStoreTest, AKillBetweenAnyTwoStepsOfAnInstallationLeavesOneVersion) {
    const Path unfinished = data / "Downloading", finished = data / "Downloaded", packages = C::CONTENT_PACKAGES_DIR;
    const std::pair<Path, Path> steps[] = {{unfinished, finished},
                                           {data / packages, finished / "replaced"},
                                           {finished / packages, data / packages},
                                           {finished / "AssetsVersion/full.txt", data / "AssetsVersion/full.txt"}};
    // Each round makes the first moves of the list by hand, from none up to all four, and lets
    // FinishInstalling do the rest.
    for (int done = 0; done <= std::ssize(steps); ++done) {
        SCOPED_TRACE(done);
        Prepare();
        for (const auto& [from, to] : std::span(steps).first(done)) ASSERT_TRUE(Files::Move(from, to));
        EXPECT_TRUE(PackageStore::FinishInstalling("full"));
        // The first move decides: before it version 1 stays, after it version 2 is completed.
        // "old" then disappears, as version 2 doesn't have it.
        EXPECT_EQ(Installed(), done == 0 ? "1, inn 1, old 1" : "2, inn 2, new 2");
        EXPECT_FALSE(Files::Exists(finished));
    }
}

TEST_F(PackageStoreTest, AKillDuringADownloadLeavesOneVersion) {
    const Path versionFile = data / "AssetsVersion/full.txt";
    Prepare();
    for (int round = 1; round <= 20; ++round) {
        const std::string before = PackageStore::Version("full");
        const pid_t game = fork();
        ASSERT_GE(game, 0);
        if (game == 0) {
            // The child installs one version after another, from 100 in the first round and 200 in
            // the second, until it is killed or something fails.
            for (int version = 100 * round; !HasFailure(); ++version) {
                Bring(std::to_string(version), {"inn", "new", "old"});
                if (!PackageStore::Install("full")) break;
            }
            // Leaves without running the fixture's destructor or further tests in the child. The
            // parent recognises this exit because no signal ended it.
            _exit(1);
        }
        // Once it has installed a version, it is killed somewhere on the way to the next.
        for (int wait = 0; wait < 10'000 && Files::Read(versionFile) == before + '\n'; ++wait)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        // The loop above gives the child about ten seconds to replace the old version. The random
        // delay of up to 100 ms then lets the kill hit a different stage of the work.
        std::this_thread::sleep_for(std::chrono::microseconds(Random::Int(0, 100'000)));
        kill(game, SIGKILL);
        int status = 0;
        waitpid(game, &status, 0);
        ASSERT_TRUE(WIFSIGNALED(status)) << "round " << round;

        ASSERT_TRUE(PackageStore::FinishInstalling("full"));
        const std::string version = PackageStore::Version("full"), installed = Installed();
        const std::vector<std::string> parts = Split(installed, ',');
        // The version and at least two packages make three parts. Every part ends with a version,
        // as in "100, inn 100, new 100, old 100", so the last words must agree.
        ASSERT_GE(parts.size(), 3) << "packages are lost: " << installed;
        for (const std::string& part : parts) ASSERT_EQ(SplitWords(part).back(), version) << installed;
        ASSERT_NE(version, before) << "no installation was reached";
    }
}

TEST_F(PackageStoreTest, AVersionThatLacksAPackageIsNotInstalled) {
    const Path packages = PackageStore::Folder();
    // One missing package counts as much as the whole missing folder: the version is reported as
    // empty.
    for (const Path& lost : {packages / "old", packages}) {
        Prepare();
        // Asked before the deletion as well, so an answer that was merely remembered would show up
        // below.
        EXPECT_EQ(PackageStore::Version("full"), "1");
        ASSERT_TRUE(Files::Delete(lost));
        EXPECT_EQ(PackageStore::Version("full"), "") << lost;
    }
}

TEST_F(PackageStoreTest, AnotherCollectionTakesThePlaceOfTheInstalledOne) {
    Prepare();
    Bring("", {"fair"}, "demo");
    ASSERT_TRUE(PackageStore::Install("demo"));
    // Neither a version of "full" nor one of its three packages is left once "demo" is installed.
    EXPECT_EQ(Installed(), "");
}

TEST_F(PackageStoreTest, OnlyWhatIsOfTheSameVersionIsTakenUpAgain) {
    const std::vector<std::string> names{"inn", "new", "old"};
    Prepare();
    ASSERT_TRUE(PackageStore::Begin("full", "2"));
    // "inn" and "new" have arrived for version 2. "old" is just part of the installed version and
    // doesn't count.
    EXPECT_EQ(PackageStore::FindBrought(names).size(), 2);
    ASSERT_TRUE(PackageStore::Begin("full", "3"));
    EXPECT_TRUE(PackageStore::FindBrought(names).empty());
}

}  // namespace
