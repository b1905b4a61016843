#include "engine/resources/Archive.h"

#include <sqlite3.h>
#include <sys/stat.h>

#include "support/EngineTest.h"

using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty;

namespace {

class ArchiveTest : public EngineTest {
protected:
    // An archive of ours, spoilt by a statement.
    Files::Path WriteSpoilt(const char* sql) {
        EXPECT_TRUE(Archive::Write(file, {{"Art/cup.svg", std::string(100'000, 'c')}, {"b", "tea"}}));
        sqlite3* database = nullptr;
        sqlite3_open(file.c_str(), &database);
        EXPECT_EQ(sqlite3_exec(database, sql, nullptr, nullptr, nullptr), SQLITE_OK) << sqlite3_errmsg(database);
        sqlite3_close(database);
        return file;
    }

    const Files::Path file = folder.path / "100% tea?#1";
};

TEST_F(ArchiveTest, GivesBackWhatWasPutIn) {
    std::string noise;
    for (unsigned next = 1; noise.size() < 300'000; next = next * 1664525 + 1013904223)
        noise += static_cast<char>(next >> 24);
    const Archive::Entries entries{
        {"Art/Old/cup", "old"}, {"Art/cup", std::string("t\0a", 3)}, {"Artist", ""}, {"noise", noise}};
    ASSERT_TRUE(Archive::Write(file, entries));
    EXPECT_EQ(Archive::FindProblem(file), "");

    std::string problem;
    const auto archive = Archive::Open(file, problem);
    ASSERT_TRUE(archive) << problem;
    for (const auto& [path, bytes] : entries) EXPECT_EQ(archive->Read(path), bytes) << path;
    EXPECT_EQ(archive->Read("Art"), std::nullopt);
    EXPECT_THAT(archive->List("Art"), ElementsAre("Art/Old/cup", "Art/cup"));
    EXPECT_EQ(archive->List("").size(), entries.size());

    const auto bytes = Files::Read(file);
    ASSERT_TRUE(Archive::Write(file, entries));
    EXPECT_EQ(Files::Read(file), bytes);
    EXPECT_EQ(archive->Read("Art/Old/cup"), "old") << "from the file that was replaced";
}

TEST_F(ArchiveTest, TellsWhatIsWrongWithAFile) {
    const struct {
        const char *damage, *problem;
    } cases[] = {
        {"UPDATE sqlar SET name = '../cup' WHERE name = 'b'", "leads out of it"},
        {"UPDATE sqlar SET name = '/etc/cup' WHERE name = 'b'", "leads out of it"},
        {"UPDATE sqlar SET sz = 1 << 30", "far too much"},
        {"UPDATE sqlar SET sz = -5", "far too much"},
        {"UPDATE sqlar SET sz = 1 << 40", "far too much"},
        {"UPDATE sqlar SET sz = 50 WHERE sz = 100000", "\"Art/cup.svg\" is damaged"},
        {"UPDATE sqlar SET sz = 200000 WHERE sz = 100000", "\"Art/cup.svg\" is damaged"},
        {"UPDATE sqlar SET data = x'789c00'", "is damaged"},
        {"ALTER TABLE sqlar RENAME TO files; CREATE VIEW sqlar AS SELECT * FROM files", "no archive"},
        {"CREATE TABLE more (a)", "no archive"},
        {"DROP TABLE sqlar", "no archive"},
    };
    for (const auto& [damage, problem] : cases)
        EXPECT_THAT(Archive::FindProblem(WriteSpoilt(damage)), HasSubstr(problem)) << damage;
    EXPECT_THAT(Archive::FindProblem(folder.path), HasSubstr("cannot be opened"));
    EXPECT_THAT(Archive::FindProblem(folder.path / "missing"), HasSubstr("cannot be opened"));
    const Files::Path pipe = folder.path / "pipe";
    ASSERT_EQ(mkfifo(pipe.c_str(), 0600), 0);
    EXPECT_THAT(Archive::FindProblem(pipe), HasSubstr("cannot be opened"));
    EXPECT_THAT(Archive::FindProblem(folder.Write("empty", "")), HasSubstr("no archive"));
}

// Cut off anywhere, or with any one byte changed, it is either told or does no harm.
TEST_F(ArchiveTest, SurvivesAnyDamage) {
    ASSERT_TRUE(Archive::Write(file, {{"cup", std::string(9'000, 'c')}, {"tea", "green"}}));
    const std::string sound = *Files::Read(file);
    for (size_t at = 0; at < sound.size(); at += 97) {
        EXPECT_NE(Archive::FindProblem(folder.Write("cut", sound.substr(0, at))), "") << "cut at " << at;

        std::string changed = sound;
        changed[at] ^= 0x55;
        std::string problem;
        const auto archive = Archive::Open(folder.Write("changed", changed), problem);
        const auto tea = archive ? archive->Read("tea") : std::nullopt;
        EXPECT_EQ(tea.value_or("green"), "green") << "changed at " << at;
        TakeErrors();
    }
}

TEST_F(ArchiveTest, WritesNothingBesideAnArchiveThatAsksForIt) {
    std::string problem;
    EXPECT_TRUE(Archive::Open(WriteSpoilt("PRAGMA journal_mode = WAL"), problem)) << problem;
    EXPECT_EQ(std::ranges::distance(std::filesystem::directory_iterator(folder.path)), 1);
}

}  // namespace
