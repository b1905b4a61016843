/*
 * Checks reading, writing, moving, deleting and listing files on a real folder. Failures are
 * provoked by a limited disk, by /dev/full and by a path that runs through a plain file, and the
 * result has to tell lack of space from the rest.
 */
#include "engine/files/Files.h"

#include "support/EngineTest.h"
#include "support/FullDisk.h"

namespace {

using FilesTest = EngineTest;

TEST_F(FilesTest, WritesAppendsMovesAndDeletes) {
    const Files::Path part = folder.path / "a/b/part", whole = folder.path / "c/whole";
    ASSERT_TRUE(Files::Write(whole, "old"));
    // The length is given because a zero byte would end the literal early.
    ASSERT_TRUE(Files::Append(part, std::string("x\0", 2)));
    ASSERT_TRUE(Files::Append(part, "y"));
    ASSERT_TRUE(Files::Move(part, whole));
    EXPECT_EQ(Files::Read(whole), std::string("x\0y", 3));
    EXPECT_EQ(Files::Read(part), std::nullopt);
    EXPECT_EQ(Files::Read(folder.path), std::nullopt);
    EXPECT_THAT(Files::Move(part, whole).error, testing::HasSubstr(part));

    EXPECT_TRUE(Files::Delete(folder.path / "c"));
    EXPECT_FALSE(Files::Exists(whole));
    // Deleting what is not there counts as success.
    EXPECT_TRUE(Files::Delete(whole));
}

TEST_F(FilesTest, AWriteThatFailsHalfWayLeavesTheOldFile) {
    const Files::Path file = folder.Write("saves/slot", "old");
    // The temporary FullDisk lives until the end of the full expression, so it covers the write
    // but not the checks below.
    const FileResult result = (FullDisk(100), Files::Write(file, std::string(1000, 'n')));
    EXPECT_FALSE(result);
    EXPECT_EQ(Files::Read(file), "old");
    // No half-written file may stay beside the old one.
    EXPECT_EQ(std::ranges::distance(std::filesystem::directory_iterator(file.parent_path())), 1);
}

TEST_F(FilesTest, TellsAFullDiskFromOtherFailures) {
    EXPECT_TRUE(Files::Append("/dev/full", "x").noSpace);
    const FileResult belowAFile = Files::Write(folder.Write("file", "") / "inner", "x");
    EXPECT_FALSE(belowAFile);
    EXPECT_FALSE(belowAFile.noSpace);
}

TEST_F(FilesTest, ListsAStreamingFolderAndNeverLeavesIt) {
    // Old/c.png lies too deep to be listed, and Postersmore merely shares the beginning of the
    // name.
    for (const char* file : {"Posters/b.png", "Posters/a.png", "Posters/Old/c.png", "Postersmore/d.png"})
        WriteContent(Concat("streaming/", file), "");
    const Files::Path posters = folder.path / "content/streaming/Posters";
    EXPECT_THAT(Files::ListStreaming("Posters"), testing::ElementsAre(posters / "a.png", posters / "b.png"));
    EXPECT_EQ(Files::Streaming("Posters"), posters);
    EXPECT_THAT(Files::ListStreaming("Missing"), testing::IsEmpty());
    EXPECT_EQ(Files::Streaming("../scenes/base.json"), "");
    EXPECT_EQ(Files::Streaming("/etc/passwd"), "");
}

}  // namespace
