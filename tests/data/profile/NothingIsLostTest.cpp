/*
 * Breaks the saved game on purpose and checks what a later start finds. One suite forks a process
 * that saves without pause and kills it at a random moment, another spoils the stored text of one
 * slot, and the third spoils the bytes of the store file itself. All of them begin with four slots
 * whose texts are known and compare whole texts afterwards, with Reread standing for the next
 * start. The damage comes from one random generator seeded by the test parameter, so a seed
 * repeats the same damage.
 */
#include <sys/mman.h>
#include <sys/prctl.h>
#include <sys/wait.h>

#include <atomic>
#include <csignal>
#include <random>
#include <set>
#include <thread>

#include "data/profile/SmallGameTest.h"
#include "engine/device/Duration.h"

namespace {

constexpr int SLOTS = PlayerProfile::MAX_SLOTS;

// The parameter is the seed, and splits the work into tests that can run side by side.
class NothingIsLostTest : public SmallGameTest, public testing::WithParamInterface<int> {
protected:
    // The slot index goes into the name, so a text that ended up under another slot's key would
    // not compare equal. For slot 2, "Ada the cook" becomes "Player 2 the cook".
    static std::string SlotOf(int slotIndex, int gold = 12) {
        const std::string named = ReplaceAll(FullSlot(), "Ada", Concat("Player ", slotIndex));
        return ReplaceAll(named, "\"gold\": 12", Concat("\"gold\": ", gold));
    }

    void OpenWithFourSlots() {
        Store::Open(file);
        for (int slotIndex = 0; slotIndex < SLOTS; ++slotIndex) StoreSlot(slotIndex, SlotOf(slotIndex));
    }

    // The limit must be at least 1: with 0, limit - 1 would wrap round to the largest size_t.
    size_t Below(size_t limit) { return std::uniform_int_distribution<size_t>(0, limit - 1)(_random); }

    // One to three mishaps; never leaves nothing.
    std::string Damaged(std::string bytes) {
        // The last entry is a string of one zero byte; written as "\0" it would be an empty
        // string. 2147483647 is the largest 32-bit int, so adding to it overflows, and 1e300 fits
        // no integer type.
        static const std::string STRAYS[] = {"\"", "\\", "{", "}",  "[",    "]",          ",",     ":",
                                             "-",  "9",  "e", "/*", "null", "2147483647", "1e300", {'\0'}};
        for (size_t mishaps = 1 + Below(3); mishaps > 0; --mishaps) {
            // Needs at least one byte. The cases that shorten the text keep everything up to and
            // including this position, so the next round has one too.
            const size_t at = Below(bytes.size());
            // Without a digit from here on, find_first_of gives npos, where replace would throw.
            // The size is a valid position, and the stray is then appended.
            const size_t digit = std::min(bytes.find_first_of("0123456789", at), bytes.size());
            switch (Below(8)) {
                case 0:
                    bytes[at] ^= 1 << Below(8);
                    break;
                case 1:
                    bytes[at] = Below(256);
                    break;
                case 2:
                    bytes.resize(at + 1);
                    break;
                case 3:
                    bytes.erase(at + 1, Below(40));
                    break;
                case 4:
                    bytes.insert(at, bytes.substr(Below(bytes.size()), Below(60)));
                    break;
                case 5:
                    // The count to remove is cut off at the end of the text but 32 zeros always go
                    // in, so with 10 bytes left the text grows by 22.
                    bytes.replace(at, 32, 32, '\0');
                    break;
                case 6:
                    bytes.insert(at, STRAYS[Below(std::size(STRAYS))]);
                    break;
                default:
                    bytes.replace(digit, 1, STRAYS[Below(std::size(STRAYS))]);
            }
        }
        return bytes;
    }

    const Files::Path file = folder.path / "saves" / "game.db";

private:
    std::mt19937 _random{static_cast<unsigned>(GetParam())};
};

using KilledTest = NothingIsLostTest;
// Seeds 0 to 3 with 50 runs each make 200 kills, 40 of them during the start.
INSTANTIATE_TEST_SUITE_P(Profile, KilledTest, testing::Range(0, 4));

// Runs in the forked child. The gold of all slots rises together before each save, and the new
// amount is published only once Save has returned, so the file may be one ahead of lastCompleted
// but must not be behind it.
[[noreturn]] void SaveUntilKilled(const Files::Path& file, std::atomic<int>& lastCompleted) {
    // The loop below has no end, so the child has to die with the test if that is stopped early.
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    Store::Open(file);
    M::Reset();
    std::vector<PlayerProfile::Slot*> slots;
    for (int slotIndex = 0; slotIndex < SLOTS; ++slotIndex) {
        // Each slot is selected once, before any gold is raised, because selecting drops what was
        // not saved. The pointers rely on the slots staying where they are in memory.
        M::PP()->SelectSlot(slotIndex);
        slots.push_back(&M::PP()->GetSelectedSlot());
    }
    for (;;) {
        for (PlayerProfile::Slot* slot : slots) ++slot->gold;
        M::PP()->Save();
        lastCompleted = slots.front()->gold;
    }
}

TEST_P(KilledTest, TheNextStartFindsTheLastCompletedSaveOfEverySlot) {
    using namespace std::chrono_literals;
    // Ordinary memory is copied by fork, and the parent would not see the child's count. A shared
    // mapping is seen by both and outlives the child.
    void* shared = mmap(nullptr, sizeof(std::atomic<int>), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    ASSERT_NE(shared, MAP_FAILED);
    // 12 is the gold that SlotOf writes by default, so the count agrees with the file before the
    // first run.
    auto& lastCompleted = *new (shared) std::atomic<int>(12);
    OpenWithFourSlots();

    for (int run = 0; run < 50; ++run) {
        Store::Close();
        const int atStart = lastCompleted;
        const pid_t game = fork();
        ASSERT_GE(game, 0);
        if (game == 0) SaveUntilKilled(file, lastCompleted);

        // One run in five is killed while it starts, the others once they are saving.
        for (int waited = 0; run % 5 > 0 && lastCompleted == atStart && waited < 10'000; ++waited)
            std::this_thread::sleep_for(1ms);
        std::this_thread::sleep_for(Below(15'000) * 1us);
        kill(game, SIGKILL);
        int status = 0;
        // Only after this is the child surely gone, so lastCompleted can no longer change while it
        // is compared.
        waitpid(game, &status, 0);
        ASSERT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL) << "run " << run << " ended by itself";
        ASSERT_TRUE(run % 5 == 0 || lastCompleted > atStart) << "run " << run << " saved nothing";

        // The save that was under way may have got through, but then for all slots.
        log.warnings.clear();
        Store::Open(file);
        Reread();
        const int found = Profile().GetVirtualCurrency();
        // A child killed between writing 40 and publishing it leaves lastCompleted at 39, a
        // difference of 1.
        ASSERT_THAT(found - lastCompleted, testing::AnyOf(0, 1)) << "run " << run;
        for (int slotIndex = 0; slotIndex < SLOTS; ++slotIndex) ASSERT_EQ(Stored(slotIndex), SlotOf(slotIndex, found));
        ASSERT_THAT(log.warnings, testing::IsEmpty());
        // The next child goes on from what was found. If the count stayed at 39 with 40 in the
        // file, another such kill at 41 would give a difference of 2.
        lastCompleted = found;
    }
    munmap(shared, sizeof(std::atomic<int>));
}

class DamagedSlotTest : public NothingIsLostTest {
protected:
    // "/levels/1_1/stars/2=-1", for every number and text.
    static void ListValues(const Json& json, const std::string& path, std::set<std::string>& values) {
        for (const auto& [key, member] : json.AsMap()) ListValues(member, Concat(path, '/', key), values);
        for (size_t i = 0; i < json.AsList().size(); ++i) ListValues(json.AsList()[i], Concat(path, '/', i), values);
        if (!json.IsMap() && !json.IsList()) values.insert(Concat(path, '=', json.AsText(), json.AsNumber()));
    }

    // Works in one direction only: text may hold more, such as keys that the damaged one lacked.
    // Key order and layout do not matter, and the sets are sorted, as includes requires.
    static bool HasEveryValueOf(const std::string& text, const std::string& other) {
        std::set<std::string> values, otherValues;
        ListValues(Json::Parse(text).value(), "", values);
        ListValues(Json::Parse(other).value(), "", otherValues);
        return std::ranges::includes(values, otherValues);
    }

    // What takes a saved number for an index, or adds to one.
    static void UseSelectedSlot() {
        // The results are not looked at; the calls only have to come back, whatever numbers the
        // damage left in the slot.
        PlayerProfile& profile = Profile();
        profile.GetDailyTasks();
        profile.GetCurrentDailyTaskId();
        profile.GetCurrentDailyTaskDifficulty();
        profile.IncrementDailyTaskIndex();
        profile.AddCurrentInfiniteLivesTimestamp(30);
        profile.NextCurrentRewardIndex();
        profile.AddLifes(1);
        profile.AddLivesAdToday();
        profile.AddBooster("lantern", 1);
        profile.AddAchievementScore("Tips", 1);
        profile.IncreaseStageRewardTakenOfAchievement("Tips");
        profile.GetNextEpisodeData();
        profile.GetLastUnlockedSeason();
        profile.SetLastPlayedLevel("1_1");
    }

    void ForgetPutAside() const {
        for (const auto& entry : std::filesystem::directory_iterator(file.parent_path()))
            if (entry.path().extension() == ".txt") std::filesystem::remove(entry);
    }
};
INSTANTIATE_TEST_SUITE_P(Profile, DamagedSlotTest, testing::Range(0, 25));

TEST_P(DamagedSlotTest, CostsNoOtherSlotAnythingAndIsEitherReadOrPutAside) {
    // Indexed by slot, so it needs as many texts as there are SLOTS.
    const Texts sound = {SlotOf(0), SlotOf(1), SlotOf(2), SlotOf(3)};
    OpenWithFourSlots();

    for (int variation = 0; variation < 400; ++variation) {
        const int victim = Below(SLOTS);
        const std::string damaged = Damaged(sound[victim]);
        SCOPED_TRACE(damaged);
        StoreSlot(victim, damaged);
        Store::SetInt("selectedSlot", victim);

        Reread();
        Profile().Save();
        for (int other = 0; other < SLOTS; ++other)
            ASSERT_TRUE(other == victim || Stored(other) == sound[other]) << "slot " << other << " has changed";
        const Texts aside = TakePutAside();
        // If nothing was put aside, the saved text must still hold every value of the damaged one.
        // Otherwise exactly that text must have been put aside, once and unchanged.
        ASSERT_TRUE(aside.empty() ? HasEveryValueOf(Stored(victim), damaged) : aside == Texts{damaged});

        // Comes after the checks because it changes the slot. The sound text is then stored again,
        // so damage does not add up over the variations.
        UseSelectedSlot();
        StoreSlot(victim, sound[victim]);
        ForgetPutAside();
    }
}

using DamagedStoreTest = NothingIsLostTest;
INSTANTIATE_TEST_SUITE_P(Profile, DamagedStoreTest, testing::Range(0, 4));

TEST_P(DamagedStoreTest, CostsNoSlotAnythingAndSavingGoesOn) {
    OpenWithFourSlots();
    Store::Close();
    const Files::Path sound = folder.path / "sound";
    std::filesystem::rename(file.parent_path(), sound);

    int noticed = 0;
    for (int variation = 0; variation < 125; ++variation) {
        SCOPED_TRACE(variation);
        // Copies the files of the folder but no subfolders, and fails on a file that already
        // exists, which is why each round ends by removing the folder.
        std::filesystem::copy(sound, file.parent_path());
        const std::string damaged = Damaged(Files::Read(file).value());
        ASSERT_TRUE(Files::Write(file, damaged));

        log.warnings.clear();
        Store::Open(file);
        Reread();
        // Damage may go unnoticed as long as the slots come back whole. Once a warning is logged,
        // the damaged file must have been kept byte for byte.
        if (!log.warnings.empty()) {
            ++noticed;
            ASSERT_TRUE(Files::Read(Concat(file.string(), ".damaged-1")) == damaged) << log.warnings.front();
        }
        // Nothing calls Save here, so the added gold has to reach the store by itself: slot 0 goes
        // from 12 to 13 and the others stay at 12.
        Profile().AddVirtualCurrency(1, "", "");

        Store::Open(file);
        for (int slotIndex = 0; slotIndex < SLOTS; ++slotIndex)
            ASSERT_EQ(Stored(slotIndex), SlotOf(slotIndex, slotIndex == 0 ? 13 : 12));
        Store::Close();
        std::filesystem::remove_all(file.parent_path());
    }
    // If no damage were ever noticed, the check of the kept file would not have run at all.
    EXPECT_GT(noticed, 0);
}

}  // namespace
