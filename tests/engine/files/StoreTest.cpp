/*
 * Puts the store through restarts, kills, damage, full disks and rival processes, and checks which
 * values come back. Most tests write numbered saves with SaveAll, disturb the files, open the
 * store again and count with SlotsOfSave how many slots belong to a given save. Three files
 * matter: the store, its spare, from which lost values are rescued, and a copy of damaged files
 * put aside. Opening a store while one is open ends the earlier run first, which is how the tests
 * restart it.
 */
#include "engine/files/Store.h"

#include <sqlite3.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <sys/wait.h>

#include <atomic>
#include <csignal>
#include <thread>

#include "engine/base/Random.h"
#include "engine/files/FileLock.h"
#include "engine/files/Files.h"
#include "engine/files/StoreFile.h"
#include "support/EngineTest.h"
#include "support/FullDisk.h"
#include "support/Variable.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

constexpr int SLOTS = 4;
constexpr size_t PAGE = 4096;  // of the file

std::string SlotKey(int slot) { return Concat("slot", slot); }

// Several pages long, and of another length with each save.
std::string SlotText(int slot, int save) {
    // Save 1 has 11500 letters per slot and save 7 has 9000 again. Slot 3 of save 1 and slot 2 of
    // save 2 share the letter e, but the numbers at both ends tell them apart.
    return Concat(save, ":", std::string(9000 + save % 7 * 2500, 'a' + (slot + save) % 26), ":", slot);
}

bool SaveAll(int save) {
    // The number is stored beside the slots, so a reader can tell which save it found and whether
    // the slots belong to it.
    Store::SetInt("save", save);
    for (int slot = 0; slot < SLOTS; ++slot) Store::SetText(SlotKey(slot), SlotText(slot, save));
    return Store::Flush();
}

int SlotsOfSave(int save) {
    int count = 0;
    // Each match adds 1, so a result of SLOTS means that the save is whole.
    for (int slot = 0; slot < SLOTS; ++slot) count += Store::GetText(SlotKey(slot)) == SlotText(slot, save);
    return count;
}

// In memory where the system offers that: these tests start a store hundreds of times, and each would wait for the
// disk.
struct FolderInMemory {
    const Variable place{"TMPDIR", Files::IsFolder("/dev/shm") ? "/dev/shm" : getenv("TMPDIR")};
};

// Bases are built in the order they are listed, so TMPDIR is set before EngineTest makes its
// folder.
class StoreTest : FolderInMemory, public EngineTest {
protected:
    const Files::Path file = folder.path / "data/player.store";
    const Files::Path spare = folder.path / "data/player.store.spare";
    const Files::Path aside = folder.path / "data/player.store.damaged-1";
};

TEST_F(StoreTest, KeepsEveryTypeOverARestart) {
    // A quote that would end an SQL string, a zero byte and a byte that is not valid UTF-8. The
    // length of 28 is given because the zero byte would cut the text short.
    const std::string awkward("'); DROP TABLE entries; --\0\xff", 28);
    Store::Open(file);
    Store::SetInt("lives", INT_MIN);
    Store::SetFloat("music", .1f);
    Store::SetFloat("whole", 1);
    // SQLite keeps NaN as NULL; the flush below has to succeed all the same.
    Store::SetFloat("broken", NAN);
    Store::SetText("number", "12");
    Store::SetText("", "");
    Store::SetText(awkward, awkward);
    Store::SetInt("gone", 1);
    ASSERT_TRUE(Store::Flush());
    Store::Delete("gone");

    // The deletion above was not flushed, so opening again has to write it before it reads.
    Store::Open(file);
    EXPECT_EQ(Store::GetInt("lives"), INT_MIN);
    EXPECT_EQ(Store::GetFloat("music"), .1f);
    EXPECT_EQ(Store::GetFloat("whole"), 1);
    EXPECT_EQ(Store::GetText("number"), "12");
    // Text that looks like a number is still text, so the default is returned.
    EXPECT_EQ(Store::GetInt("number", 7), 7);
    EXPECT_EQ(Store::GetText("", "missing"), "");
    EXPECT_EQ(Store::GetText(awkward), awkward);
    EXPECT_FALSE(Store::Has("gone"));

    Store::Wipe();
    Store::SetInt("fresh", 1);
    Store::Open(file);
    EXPECT_THAT(Store::Keys(), ElementsAre("fresh"));
    EXPECT_THAT(log.warnings, testing::IsEmpty());
}

TEST_F(StoreTest, AKillAtAnyMomentLeavesTheLastSaveWhole) {
    // A shared mapping outlives the fork and the kill, so the parent can read how far the child
    // came.
    void* const shared = mmap(nullptr, sizeof(int), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    auto& completed = *new (shared) std::atomic<int>(0);
    for (int round = 0; round < 200; ++round) {
        const int before = completed;
        const pid_t child = fork();
        ASSERT_GE(child, 0);
        if (child == 0) {
            for (int save = before + 1;; ++save) {
                if (save == before + 1 || save % 16 == 0) Store::Open(file);  // starts and ends are hit too
                if (!SaveAll(save)) _exit(1);
                // Set after the flush has returned, so a kill in between leaves the file one save
                // ahead of the counter.
                completed = save;
            }
        }
        int status = 0;
        // Every fourth round skips this wait, so that its kill can hit the opening and the first
        // save. In the others, a child that gave up makes waitpid return its id, which fails the
        // test instead of waiting for ever.
        while (round % 4 != 0 && completed == before) {
            ASSERT_EQ(waitpid(child, &status, WNOHANG), 0);
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
        std::this_thread::sleep_for(std::chrono::microseconds(Random::Int(0, 20'000)));
        kill(child, SIGKILL);
        waitpid(child, &status, 0);
        // An exit of its own would mean that a save had failed.
        ASSERT_TRUE(WIFSIGNALED(status));
        if (round % 3 == 0) continue;  // the next child finds what this one left

        Store::Open(file);
        const int found = Store::GetInt("save");
        // 0 if the kill came during a save or after the count, 1 if it came between the flush and
        // the count. Anything else is a lost save.
        ASSERT_THAT(found - completed, testing::AnyOf(0, 1)) << "round " << round;
        ASSERT_EQ(SlotsOfSave(found), SLOTS) << "round " << round;
        // The next child is forked from this process, and an SQLite connection must not be carried
        // over a fork.
        Store::Close();
    }
    EXPECT_FALSE(Files::Exists(aside));
    munmap(shared, sizeof(int));
}

// Returns the bytes with one random kind of damage: cut short, a page zeroed, a bit flipped in the
// file's header or at the start of a page, or several bytes overwritten. The indexes rely on
// Random::Int leaving out its upper end, as bytes[size] would lie past the last byte.
std::string Damaged(std::string bytes) {
    const int size = std::ssize(bytes);
    const int page = Random::Int(0, size / 4096) * 4096;
    switch (Random::Int(0, 5)) {
        case 0:
            bytes.resize(Random::Int(0, 8) * size / 8);
            break;
        case 1:
            bytes.replace(page, 4096, 4096, '\0');
            break;
        case 2:
            bytes[Random::Int(0, 120)] ^= 1 << Random::Int(0, 8);
            break;  // the file's header
        case 3:
            bytes[page + Random::Int(0, 16)] ^= 1 << Random::Int(0, 8);
            break;
        default:
            for (int i = 0; i < 8; ++i) bytes[Random::Int(0, size)] = static_cast<char>(Random::Int(0, 256));
    }
    return bytes;
}

TEST_F(StoreTest, RandomDamageCostsNothingAndSavingGoesOn) {
    Store::Open(file);
    SaveAll(1);
    Store::Close();
    // Read after Close, which has brought the spare up to the same save. That is why damage to the
    // store alone may cost nothing.
    const std::string sound = *Files::Read(file), soundSpare = *Files::Read(spare);

    for (int round = 0; round < 300; ++round) {
        // Takes the files put aside and any left-over log with it, so each round starts with these
        // two files alone.
        std::filesystem::remove_all(file.parent_path());
        folder.Write(file.string(), Damaged(sound));
        folder.Write(spare.string(), soundSpare);
        Store::Open(file);
        ASSERT_EQ(SlotsOfSave(1), SLOTS) << "round " << round;
        // The slots and "save": a rescue may not invent keys either.
        ASSERT_EQ(Store::Keys().size(), SLOTS + 1u) << "round " << round;
        ASSERT_TRUE(SaveAll(2)) << "round " << round << ": " << testing::PrintToString(log.errors);
        Store::Open(file);
        ASSERT_EQ(SlotsOfSave(2), SLOTS) << "round " << round;
        Store::Close();
    }
}

TEST_F(StoreTest, ADamagedValueFallsBackAloneAndTheFileIsPutAside) {
    Store::Open(file);
    SaveAll(1);
    // This start brings the spare up to save 1. It is copied now because Close would renew it with
    // save 2.
    Store::Open(file);
    const std::string olderSpare = *Files::Read(spare);  // as after a crash
    SaveAll(2);
    Store::Close();
    std::string bytes = *Files::Read(file);
    // Skips the leading "2:" and replaces runs of 100 letters f, which no other slot of save 2
    // contains. The length stays the same, so SQLite's own structure remains intact and the store
    // has to notice the changed value itself.
    bytes = ReplaceAll(bytes, SlotText(3, 2).substr(2, 100), std::string(100, '?'));
    folder.Write(file.string(), bytes);
    folder.Write(spare.string(), olderSpare);

    Store::Open(file);
    EXPECT_EQ(SlotsOfSave(2), SLOTS - 1);
    // The one damaged slot comes from the older spare, while the other three keep save 2.
    EXPECT_EQ(Store::GetText(SlotKey(3)), SlotText(3, 1));
    EXPECT_EQ(Files::Read(aside), bytes);
    EXPECT_THAT(log.warnings, ElementsAre(HasSubstr("put aside as player.store.damaged-1")));
}

TEST_F(StoreTest, ARescueBringsNothingBackThatWasDeleted) {
    Store::Open(file);
    SaveAll(1);
    Store::Open(file);
    Store::Delete(SlotKey(3));
    Store::Flush();
    // Taken after the flush and before Close. With the store itself replaced by scrap, this spare
    // is the sole source, and it must not bring the deleted slot back.
    const std::string spareAtTheCrash = *Files::Read(spare);
    Store::Close();
    folder.Write(file.string(), "no store");
    folder.Write(spare.string(), spareAtTheCrash);

    Store::Open(file);
    EXPECT_EQ(SlotsOfSave(1), SLOTS - 1);
}

// A page of the table that has forgotten one of its rows, and a page of the index that cannot be read.
std::string WithDamagedPage(std::string bytes, char kind) {
    constexpr char TABLE_LEAF = 13;
    // In SQLite's format the first byte of a page is its kind, 13 for a leaf of a table and 10 for
    // a leaf of an index, and the byte at 4 is the low half of its row count.
    const auto isSought = [&](size_t page) { return bytes[page] == kind && bytes[page + 4] > 1; };
    // The first page is passed over, since it begins with the file's header.
    size_t page = PAGE;
    while (page < bytes.size() && !isSought(page)) page += PAGE;
    // One less in the count hides a row without touching its data; 0 is no valid kind of page. If
    // no page fits, the bytes return unchanged, which the caller has to check.
    if (page < bytes.size()) kind == TABLE_LEAF ? --bytes[page + 4] : bytes[page] = 0;
    return bytes;
}

TEST_F(StoreTest, ValuesAreLostOnlyWhenRowsAreGoneFromBothFiles) {
    Store::Open(file);
    // Short rows share a page, so there is one with more than one row to forget.
    for (int number = 0; number < 20; ++number) Store::SetInt(Concat("number", number), number);
    SaveAll(1);
    Store::Close();
    const std::string sound = *Files::Read(file), soundSpare = *Files::Read(spare), scrap = "no store";
    const std::string forgetful = WithDamagedPage(sound, 13), withoutIndex = WithDamagedPage(sound, 10);
    ASSERT_NE(forgetful, sound);
    ASSERT_NE(withoutIndex, sound);
    const auto withoutSlot = [&](int slot) {
        return ReplaceAll(sound, SlotText(slot, 1).substr(2, 100), std::string(100, '?'));
    };

    const struct {
        const char* what;
        std::optional<std::string> store, spare;
        bool loses;
    } cases[] = {
        {"a sound spare", scrap, soundSpare, false},
        {"every row is rescued", withoutIndex, scrap, false},
        {"a forgotten row", forgetful, scrap, true},
        {"nothing is left", scrap, scrap, true},
        {"no store", std::nullopt, scrap, true},
        {"each has what the other lacks", withoutSlot(2), withoutSlot(3), false},
        {"the same row in both", withoutSlot(2), withoutSlot(2), true},
    };
    for (const auto& [what, store, itsSpare, loses] : cases) {
        std::filesystem::remove_all(file.parent_path());
        if (store) folder.Write(file.string(), *store);
        folder.Write(spare.string(), *itsSpare);
        Store::Open(file);
        EXPECT_EQ(Store::HasLostValues(), loses) << what;
        // When values are lost, the spare is the file found under number 1; otherwise it is the
        // store.
        EXPECT_EQ(Files::Read(aside), loses ? itsSpare : store) << what;
        Store::Open(file);
        EXPECT_FALSE(Store::HasLostValues()) << what << ": only the start that found the damage";
        Store::Close();
    }
}

TEST_F(StoreTest, NothingThatIsLeftOfItCountsAsLostThoughItsSpareIsOlderThanTheFirstSave) {
    Store::Open(file);
    const std::string newGame = *Files::Read(spare);
    SaveAll(1);
    Store::Close();
    folder.Write(file.string(), "no store");
    folder.Write(spare.string(), newGame);
    Store::Open(file);
    // This spare is sound but was made before the first save, so being readable does not prove
    // that it has everything. As it is not damaged, the file put aside is the store.
    EXPECT_TRUE(Store::HasLostValues());
    EXPECT_EQ(Files::Read(aside), "no store");
}

TEST_F(StoreTest, WhatElseIsLaidOutInItsFileIsNeitherReadNorRun) {
    // Reading the view would never end, and the trigger would empty the table with each insert.
    // Both are laid in with plain SQLite while the store is closed.
    const char* const cases[] = {
        "DROP TABLE entries; CREATE VIEW entries AS WITH RECURSIVE endless(n) AS "
        "(SELECT 1 UNION ALL SELECT n + 1 FROM endless) SELECT n AS key, n AS value, n AS sum, n AS rowid FROM endless",
        "CREATE TRIGGER emptying AFTER INSERT ON entries BEGIN DELETE FROM entries; END",
    };
    for (const char* sql : cases) {
        Store::Open(file);
        SaveAll(1);
        Store::Close();
        sqlite3* database = nullptr;
        sqlite3_open(file.c_str(), &database);
        ASSERT_EQ(sqlite3_exec(database, sql, nullptr, nullptr, nullptr), SQLITE_OK) << sqlite3_errmsg(database);
        sqlite3_close(database);

        Store::Open(file);
        EXPECT_EQ(SlotsOfSave(1), SLOTS) << sql;
        SaveAll(2);
        Store::Open(file);
        EXPECT_EQ(SlotsOfSave(2), SLOTS) << sql;
    }
}

TEST_F(StoreTest, ADamagedFileIsPutAsideOnceHoweverOftenItsRepairFails) {
    Store::Open(file);
    SaveAll(1);
    Store::Close();
    const std::string damaged = ReplaceAll(*Files::Read(file), SlotText(3, 1).substr(2, 100), std::string(100, '?'));
    folder.Write(file.string(), damaged);
    std::filesystem::remove(spare);
    // A folder that is not empty cannot be replaced by a file, so the spare cannot be written and
    // each start finds the same damage again.
    ASSERT_TRUE(Files::MakeFolder(spare / "in its way"));
    for (int start = 0; start < 3; ++start) Store::Open(file);
    EXPECT_EQ(Files::Read(aside), damaged);
    EXPECT_FALSE(Files::Exists(file.parent_path() / "player.store.damaged-2"));
    TakeErrors();
}

// As a backup program may hold it.
auto HoldExclusively(const Files::Path& file) {
    sqlite3* database = nullptr;
    sqlite3_open(file.c_str(), &database);
    // BEGIN EXCLUSIVE takes the lock at once instead of at the first write. It lasts until the
    // returned pointer closes the database.
    sqlite3_exec(database, "PRAGMA locking_mode = EXCLUSIVE; BEGIN EXCLUSIVE", nullptr, nullptr, nullptr);
    return std::unique_ptr<sqlite3, int (*)(sqlite3*)>(database, sqlite3_close);
}

TEST_F(StoreTest, IsOneProcessesAtATime) {
    Store::Open(file);
    SaveAll(1);
    FileLock other;
    const Files::Path lock = Concat(file.string(), ".lock");
    EXPECT_EQ(other.Take(lock), FileLock::Result::HeldByAnother);

    Store::Close();
    ASSERT_EQ(other.Take(lock), FileLock::Result::Held);
    EXPECT_FALSE(Store::Open(file));
    // Without the lock this save must stay out of the file, which is why save 1 is found at the
    // end.
    SaveAll(2);

    other.Release();
    EXPECT_TRUE(Store::Open(file));
    EXPECT_EQ(SlotsOfSave(1), SLOTS);
}

TEST_F(StoreTest, WhoeverTakesItAfterItsLockWasDeletedKeepsIt) {
    const Files::Path lock = Concat(file.string(), ".lock");
    FileLock other;
    Store::Open(file);
    SaveAll(1);
    // Removing a locked file frees its name but not the lock on it: a new file of that name can be
    // locked by someone else. The next save therefore has to take the lock anew.
    std::filesystem::remove(lock);
    EXPECT_TRUE(SaveAll(2));
    ASSERT_EQ(other.Take(lock), FileLock::Result::HeldByAnother) << "the next save holds it again";

    std::filesystem::remove(lock);
    ASSERT_EQ(other.Take(lock), FileLock::Result::Held);
    EXPECT_FALSE(SaveAll(3));
    other.Release();
    // The lock is free again, but the other holder may have changed the file, so this run must not
    // write over it.
    EXPECT_FALSE(SaveAll(4));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("another copy"), HasSubstr("could not read")));
    Store::Open(file);
    EXPECT_EQ(SlotsOfSave(2), SLOTS);
}

TEST_F(StoreTest, WhoeverHasTakenItMeanwhileKeepsItThoughTheyAreGoneByNow) {
    const Files::Path lock = Concat(file.string(), ".lock");
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"only the lock was deleted", [&] { std::filesystem::remove(lock); }},
        {"everything", [&] { std::filesystem::remove_all(file.parent_path()); }},
    };
    for (const auto& [what, takeAway] : cases) {
        Store::Open(file);
        SaveAll(1);
        takeAway();
        std::filesystem::create_directories(file.parent_path());
        // After everything was deleted, this stands for the empty store that a second start would
        // have made.
        if (!Files::Exists(file)) folder.Write(file.string(), StoreFile::Image({}));
        // The temporary gives the lock up at the end of the statement. The store finds it free
        // again and still has to notice that someone else had it.
        ASSERT_EQ(FileLock().Take(lock), FileLock::Result::Held) << what;
        StoreFile(file).Write({{"by the second start", 7}}, {"by the second start"});
        EXPECT_FALSE(SaveAll(2)) << what;
        EXPECT_FALSE(SaveAll(3)) << what;
        TakeErrors();
        Store::Open(file);
        EXPECT_EQ(Store::GetInt("by the second start"), 7) << what;
        EXPECT_EQ(SlotsOfSave(2) + SlotsOfSave(3), 0) << what;
        Store::Close();
    }
}

TEST_F(StoreTest, AMissingFileComesBackFromItsSpare) {
    Store::Open(file);
    SaveAll(1);
    for (const bool hasFolderInItsPlace : {false, true}) {
        Store::Close();
        std::filesystem::remove(file);
        if (hasFolderInItsPlace) std::filesystem::create_directory(file);

        Store::Open(file);
        // The second start must find the file in order and add no warning of its own.
        Store::Open(file);
        EXPECT_EQ(SlotsOfSave(1), SLOTS);
        EXPECT_THAT(std::exchange(log.warnings, {}), ElementsAre(HasSubstr("restored from its spare")));
    }
}

TEST_F(StoreTest, SavingBeginsOnceADiskThatWasFullAtTheStartHasRoom) {
    {
        const FullDisk disk(100);
        Store::Open(file);
        SaveAll(1);
    }
    EXPECT_TRUE(Store::HasFailed());
    TakeErrors();

    // Nothing has changed since, so this flush has to write what the run kept in memory.
    EXPECT_TRUE(Store::Flush());
    EXPECT_FALSE(Store::HasFailed());
    Store::Open(file);
    EXPECT_EQ(SlotsOfSave(1), SLOTS);
}

TEST_F(StoreTest, AFileThatWasLockedAtTheStartIsWrittenOnlyIfTheRunKnewWhatItHolds) {
    for (const bool spareIsFresh : {true, false}) {
        Store::Open(file);
        SaveAll(1);
        Store::Open(file);
        const std::string olderSpare = *Files::Read(spare);
        SaveAll(2);
        Store::Close();
        // Close left a spare equal to the store. Putting back the older one makes it hold save 1
        // while the store holds save 2.
        if (!spareIsFresh) folder.Write(spare.string(), olderSpare);

        auto hold = HoldExclusively(file);
        Store::Open(file);
        EXPECT_FALSE(SaveAll(3));
        hold.reset();
        // With the store locked, the run could start from its spare alone. If that matches the
        // store, writing later loses nothing; if it is older, writing would destroy save 2, so the
        // flush has to refuse.
        EXPECT_EQ(Store::Flush(), spareIsFresh);
        EXPECT_EQ(SlotsOfSave(3), SLOTS) << "the run keeps its own";
        TakeErrors();

        Store::Open(file);
        EXPECT_EQ(SlotsOfSave(spareIsFresh ? 3 : 2), SLOTS);
    }
}

TEST_F(StoreTest, ChangesThatCouldNotBeWrittenGoWithTheNextFlush) {
    Store::Open(file);
    // Four slots of 11500 letters do not fit into 20000, so the save breaks off part of the way.
    // The temporary disk limit ends with this statement.
    const bool saved = (FullDisk(20'000), SaveAll(1));
    EXPECT_FALSE(saved);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Nothing was saved")));

    EXPECT_TRUE(Store::Flush());
    Store::Open(file);
    EXPECT_EQ(SlotsOfSave(1), SLOTS);
}

TEST_F(StoreTest, WhatIsTakenAwayDuringTheRunIsWrittenAnewByTheNextFlush) {
    const Files::Path folderOfIt = file.parent_path(), other = folder.path / "other.store";
    Store::Open(other);
    SaveAll(7);
    Store::Close();
    // The last case uses up the other store by moving it. It follows the one that removes the
    // whole folder, so nothing put aside earlier holds number 1 when the stranger needs it.
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"the store", [&] { std::filesystem::remove(file); }},
        {"its log", [&] { std::filesystem::remove(file.string() + "-wal"); }},
        {"cut short", [&] { std::filesystem::resize_file(file, 0); }},
        {"its log, cut short", [&] { std::filesystem::resize_file(file.string() + "-wal", 100); }},
        {"all, cut short",
         [&] {
             for (const char* part : {"", "-wal", "-shm"}) std::filesystem::resize_file(file.string() + part, 0);
         }},
        {"a folder", [&] { std::filesystem::remove(file), std::filesystem::create_directory(file); }},
        {"the folder", [&] { std::filesystem::remove_all(folderOfIt); }},
        {"replaced", [&] { std::filesystem::rename(other, file); }},
    };
    for (const auto& [what, takeAway] : cases) {
        Store::Open(file);
        SaveAll(0);
        SaveAll(1);
        takeAway();
        // No value was set since the last save: the flush itself has to notice the loss and write
        // everything from memory.
        EXPECT_TRUE(Store::Flush()) << what;
        EXPECT_EQ(FileLock().Take(Concat(file.string(), ".lock")), FileLock::Result::HeldByAnother) << what;

        const Files::Path afterAKill = folder.path / "killed/player.store";
        // Copied while the store is still open, so the copy is what a kill at this moment would
        // leave.
        std::filesystem::copy(folderOfIt, afterAKill.parent_path());
        Store::Open(afterAKill);
        EXPECT_EQ(SlotsOfSave(1), SLOTS) << what;
        Store::Close();
        std::filesystem::remove_all(afterAKill.parent_path());
        EXPECT_EQ(std::exchange(log.warnings, {}).size(), 1) << what;
    }
    Store::Open(aside);
    EXPECT_EQ(SlotsOfSave(7), SLOTS) << "the stranger was put aside";
}

TEST_F(StoreTest, AKillWhileItIsWrittenAnewLosesNothing) {
    Store::Open(file);
    SaveAll(1);
    std::filesystem::remove(file);
    const Files::Path inTheWay = file.string() + ".writing";
    // A folder under the name of the file being written makes the rewrite fail in the middle.
    ASSERT_TRUE(Files::MakeFolder(inTheWay));
    EXPECT_FALSE(Store::Flush());
    const Files::Path afterAKill = folder.path / "killed/player.store";
    // Without the recursive option subfolders are not copied, so the obstacle stays behind and the
    // copy can be opened.
    std::filesystem::copy(file.parent_path(), afterAKill.parent_path());

    std::filesystem::remove(inTheWay);
    EXPECT_TRUE(Store::Flush());
    Store::Open(afterAKill);
    EXPECT_EQ(SlotsOfSave(1), SLOTS);
    TakeErrors();
}

TEST_F(StoreTest, APipeInPlaceOfItsLockIsToldAndWaitedForByNobody) {
    ASSERT_TRUE(Files::MakeFolder(file.parent_path()));
    const Files::Path pipe = Concat(file.string(), ".lock");
    // Opening a pipe normally blocks until its other end is opened too, so a store that did this
    // without care would hang at the start.
    ASSERT_EQ(mkfifo(pipe.c_str(), 0600), 0);
    Store::Open(file);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("player.store.lock is no plain file")));
}

TEST_F(StoreTest, WithoutAPlaceItWorksInMemoryAndSaysSo) {
    // The parent is a plain file, so the folder cannot be made. The values still have to work for
    // the length of the run.
    Store::Open(folder.Write("plain", "") / "player.store");
    EXPECT_FALSE(SaveAll(1));
    EXPECT_EQ(SlotsOfSave(1), SLOTS);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("cannot be opened"), HasSubstr("Nothing was saved")));
}

}  // namespace
