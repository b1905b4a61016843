/*
 * Checks how save slots are written, read back, repaired, selected and deleted. The format tests
 * put a text straight into the store as slot 0, let Reread parse it as the next start would, and
 * compare the slot, the stored text and whatever was put aside. The slot tests make several
 * players and check who is selected, whose achievements are loaded and which names count as lost.
 * Much depends on the difference between memory and store: a change that was not saved is gone
 * after Reread or after selecting a slot, so the tests call Save only where it belongs to the
 * case.
 */
#include "core/config/MainConfig.h"
#include "data/profile/SmallGameTest.h"
#include "data/sheets/main/ChapterSheet.h"
#include "level/LevelManager.h"
#include "support/FullDisk.h"
#include "ui/UIManager.h"
#include "ui/popups/NewProfilePopup.h"

using testing::ElementsAre;
using testing::FieldsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Pair;

namespace {

constexpr auto BLANK = PlayerProfile::Slot::BLANK_NAME;

class SaveFormatTest : public SmallGameTest {
protected:
    static void ReadFrom(std::string text) {
        StoreSlot(0, std::move(text));
        Reread();
    }
};

TEST_F(SaveFormatTest, ASlotIsWrittenAsItWasReadToTheLetter) {
    ReadFrom(FullSlot());
    // With the store emptied, the text compared below can only come from what the profile holds in
    // memory. The list of keys also shows that a save writes nothing else.
    Store::Wipe();
    Profile().Save();
    EXPECT_EQ(Stored(0), FullSlot());
    EXPECT_THAT(Store::Keys(),
                ElementsAre("FIRST_LAUNCH_KEY", "PlayerName0", "PlayerProfile0", "selectedSlot", "version"));
    EXPECT_THAT(TakePutAside(), IsEmpty());
}

TEST_F(SaveFormatTest, EachKeyReachesTheOperationThatAnswersForIt) {
    ReadFrom(FullSlot());
    PlayerProfile& profile = Profile();
    EXPECT_EQ(profile.GetCurrentName(), "Ada the cook");
    EXPECT_FALSE(profile.GetCurrentShowHints() || profile.GetCurrentPlayMusic());
    // The numbers all differ, so two keys that were mixed up would show.
    EXPECT_THAT((std::vector{profile.GetPremiumCurrency(), profile.GetVirtualCurrency(), profile.GetLifes(),
                             profile.GetCurrentRewardIndex(), profile.GetLivesAdsToday(),
                             profile.GetDoubleCoinsAdsToday(), profile.GetCheapestCollectiblePrice(), tips->count}),
                ElementsAre(11, 12, 3, 4, 5, 6, 8, 9));
    EXPECT_THAT(profile.GetRewardedEpisode(), ElementsAre("episode_1"));
    EXPECT_THAT(profile.GetRewardedEpisodeUpgrades(), ElementsAre("episode_2"));
    EXPECT_THAT(profile.GetRewardedEpisodeCrowns(), ElementsAre("episode_3"));
    EXPECT_THAT(profile.GetEpisodeAnimationUnlockPlayed(), ElementsAre("episode_4"));
    EXPECT_THAT(profile.GetSeenAchievements(true), ElementsAre("Tips"));
    EXPECT_THAT(Level("1_1"),
                FieldsAre(310, ElementsAre(2, 1, -1), 1, 0, true, false, true, ElementsAre(5), IsEmpty(), 1, 2, "TM"));
}

TEST_F(SaveFormatTest, AMissingKeyDoesNotAlwaysMeanTheFreshValue) {
    // Returns copies, so the values stay good after the slot they came from is read anew.
    const auto differing = [] {
        return std::tuple(Slot().cheapestCollectiblePrice, Slot().lives, Slot().currentMultiLevel,
                          Slot().currentEpisode);
    };
    EXPECT_THAT(differing(), FieldsAre(0, MainManager::Config->startLivesCount, "", "episode_1"));
    EXPECT_THAT(Slot().lastLiveTimestamp, testing::EndsWith("Z")) << "summer time must not change the wait";
    ReadFrom("{}");
    // A slot read from an empty object differs from a new one: the price is 999 instead of 0, and
    // there are no lives instead of the configured number.
    EXPECT_THAT(differing(), FieldsAre(999, 0, "1_1", ""));
    EXPECT_EQ(Slot().name, BLANK);
    EXPECT_THAT(Slot().levels.Keys(), ElementsAre("1_1"));
    EXPECT_THAT(Slot().achievementsStageRewardsTaken, ElementsAre(Pair("Tips", -1)));
}

TEST_F(SaveFormatTest, AnyNameComesBack) {
    // The fifth name would end its own string and set the gold if the quotes were written
    // unescaped.
    for (const char* typed : {"", "a\"b\\ c", "two\nlines\ta tab", "// no comment", "\", \"gold\": 9", "灯台"}) {
        Profile().SetCurrentName(typed);
        Profile().Save();
        Reread();
        EXPECT_EQ(Profile().GetCurrentName(), typed);
    }
    // Lines about texts put aside stay in the log until they are taken, so this one check covers
    // all the names.
    EXPECT_THAT(TakePutAside(), IsEmpty());
}

TEST_F(SaveFormatTest, AnotherLayoutOrAMissingKeyIsNoDamage) {
    for (const char* gold : {"\"gold\":   12,", ""}) {
        const std::string text = ReplaceAll(FullSlot(), "\"gold\": 12,", gold);
        // Makes sure that the replacement found its text; otherwise the case would only read the
        // full slot again.
        ASSERT_NE(text, FullSlot());
        ReadFrom(text);
        // An empty string begins with its terminating zero, so the round without the key expects 0
        // gold.
        EXPECT_EQ(Slot().gold, *gold ? 12 : 0);
        EXPECT_THAT(TakePutAside(), IsEmpty());
    }
}

TEST_F(SaveFormatTest, AValueOfTheWrongKindCostsOnlyItself) {
    const std::string text = R"({"name": "Ada", "gold": "lots", "coins": 5, "difficulty": 40, "trophies": [1, {}],
        "boosters": {"lantern": []}, "levels": {"1_1": {"stars": [1], "bestScore": 1e99}, "0_1": 4}})";
    ReadFrom(text);
    // Only the bad values fall back: the gold to 0 and the difficulty of 40 to MEDIUM, while the 5
    // coins are kept.
    EXPECT_THAT(std::tuple(Slot().gold, Slot().coins, Slot().difficulty), FieldsAre(0, 5, C::MEDIUM_DIFFICULTY));
    EXPECT_THAT(Slot().trophies, IsEmpty());
    EXPECT_THAT(Slot().boosters, ElementsAre(Pair("lantern", 0)));
    EXPECT_THAT(Slot().levels.Keys(), ElementsAre("1_1"));
    // A list that is too short keeps what it has and is filled up with -1.
    EXPECT_THAT(Level("1_1").stars, ElementsAre(1, -1, -1));
    // The slot was usable, but values were lost on reading, so the whole text must have been put
    // aside as well.
    EXPECT_THAT(TakePutAside(), ElementsAre(text));
}

TEST_F(SaveFormatTest, AnUnreadableSlotIsPutAsideOnceAndBeginsFresh) {
    const std::string half = FullSlot().substr(0, 500);
    ReadFrom(half);
    // The second start must neither report the damage again nor put anything aside, as the single
    // entries below show.
    Reread();
    // Has to come before TakePutAside, which removes this line from the log.
    EXPECT_THAT(log.errors, ElementsAre(HasSubstr("Save slot 0 is damaged")));
    EXPECT_THAT(TakePutAside(), ElementsAre(half));
    EXPECT_EQ(Slot().name, BLANK);
    EXPECT_EQ(Slot().lives, MainManager::Config->startLivesCount);
}

TEST_F(SaveFormatTest, LevelsFollowTheSheet) {
    LevelRows().Set("1_2", LevelRows().Get("1_1")).level = "1_2";
    ReadFrom(FullSlot());
    // The text knows only 1_1; the record of 1_2 is made from its row. When a row goes, its record
    // leaves the list in turn, and a new slot begins at the first row that is left.
    EXPECT_THAT(Slot().levels.Keys(), ElementsAre("1_1", "1_2"));
    EXPECT_EQ(Level("1_1").bestScore, 310);

    LevelRows().Remove("1_1");
    Reread();
    EXPECT_THAT(Slot().levels.Keys(), ElementsAre("1_2"));
    EXPECT_EQ(PlayerProfile::Slot().currentLevel, "1_2");
}

TEST_F(SaveFormatTest, WhatTheContentDoesNotKnowIsKeptAndCountsAgainWhenItDoes) {
    // The references lead into the live configuration and the copies keep its sound state. Each
    // round breaks one part, reads and saves the full slot in that state, then restores everything
    // and reads again.
    const ConfigManager& configs = *M::CFG();
    auto& boosters = configs.balanceConfig->boosterData;
    auto& achievements = configs.achievementConfig->achievements;
    auto& posters = configs.storyAchievementsConfig->storyAchievements;
    const auto soundBoosters = boosters;
    const auto soundAchievements = achievements;
    const auto soundPosters = posters;
    const LevelSheetData soundLevel = LevelRows().Get("1_1");
    const Ref<Achievement> stranger = Object::Create("Stranger")->Add<Achievement>();
    stranger->type = "Misspelt";

    const std::pair<const char*, std::function<void()>> mishaps[] = {
        {"a level without its row", [&] { LevelRows().Remove("1_1"), LevelRows().Set("1_9", soundLevel); }},
        {"a booster that cannot be read", [&] { boosters = {nullptr}; }},
        {"a record that says nothing", [&] { boosters = {std::make_shared<BoosterData>()}; }},
        {"no achievements", [&] { achievements.clear(), posters.clear(); }},
        {"a misspelt achievement", [&] { achievements = {stranger}, posters.clear(); }},
    };
    for (const auto& [what, damage] : mishaps) {
        damage();
        ReadFrom(FullSlot());
        Profile().Save();

        boosters = soundBoosters;
        achievements = soundAchievements;
        posters = soundPosters;
        LevelRows().Remove("1_9");
        LevelRows().Set("1_1", soundLevel);
        // Reads what was saved while the content was broken. Storing the full text again here
        // would hide a loss.
        Reread();
        EXPECT_EQ(Level("1_1").bestScore, 310) << what;
        EXPECT_EQ(Profile().GetBoosterCount("lantern"), 2) << what;
        EXPECT_EQ(Profile().GetStageRewardTakenOfAchievement("Tips"), 0) << what;
        EXPECT_THAT(Slot().achievements, testing::IsSupersetOf({Pair("Tips", 9), Pair("StoryAchievementLetter", 1)}))
            << what;
        EXPECT_THAT(TakePutAside(), IsEmpty()) << what;
    }
}

TEST_F(SaveFormatTest, ATextThatWasPutAsideAndMendedComesBack) {
    Profile().SetCurrentName("Bo");
    Profile().Save();
    const std::string replaced = Stored(0);
    // A file of this name in the data folder takes the place of the stored slot at the next start.
    // The text it replaces is put aside in turn, so Bo's game is not lost either.
    ASSERT_TRUE(Files::Write(Files::DataFolder() / "store.PlayerProfile0.txt", FullSlot()));
    Reread();
    EXPECT_EQ(Stored(0), FullSlot());
    EXPECT_EQ(Slot().name, "Ada the cook");
    EXPECT_THAT(TakePutAside(), ElementsAre(replaced));

    Profile().SetCurrentName("Cy");
    Profile().Save();
    // The mended text was used up by the first start; if it were read again, Cy's saved name would
    // be overwritten.
    Reread();
    EXPECT_EQ(Slot().name, "Cy") << "once";
}

TEST_F(SaveFormatTest, WhatIsNoJsonYetIsNotBroughtBack) {
    const Files::Path file = folder.Write((Files::DataFolder() / "store.PlayerProfile0.txt").string(), "{\"name\": ");
    StoreSlot(0, FullSlot());
    Reread();
    EXPECT_EQ(Slot().name, "Ada the cook");
    // A file that does not parse is left where it is, with an error in the log, and the stored
    // slot is used.
    EXPECT_TRUE(Files::Exists(file));
    EXPECT_TRUE(Files::Delete(file));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("is no JSON object")));
}

TEST_F(SaveFormatTest, ATextThatFindsNoRoomOnTheDiskIsPutAsideByALaterStart) {
    const Files::Path mended = Files::DataFolder() / "store.PlayerProfile0.txt";
    const std::pair<const char*, std::function<void()>> mishaps[] = {
        {"damaged", [] {}},
        {"replaced by a mended one", [&] { ASSERT_TRUE(Files::Write(mended, FullSlot())); }},
    };
    for (const auto& [what, prepare] : mishaps) {
        // The unknown key is the only thing wrong with this text, and that is enough for it to be
        // put aside. Its value differs in each round, so a text left from the first cannot pass
        // for the second.
        const std::string text = Concat("{\"name\": \"Bo\", \"unknown\": \"", what, "\"}");
        prepare();
        StoreSlot(0, text);
        {
            // The disk is full only within this block. The text cannot be put aside there and must
            // outlast even a save, until a start that finds room.
            const FullDisk disk(10);
            Reread();
            Profile().Save();
        }
        EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("waits in the store"))) << what;
        Reread();
        EXPECT_THAT(TakePutAside(), ElementsAre(text)) << what;
        // Once written to disk, the text no longer waits in the store and must not be put aside a
        // second time.
        Reread();
        EXPECT_THAT(TakePutAside(), IsEmpty()) << what;
    }
    EXPECT_EQ(Slot().name, "Ada the cook");
}

TEST_F(SaveFormatTest, ASaveLeavesTheLevelsInPlaceForWhoeverGoesThroughThem) {
    LevelRows().Set("1_2", LevelRows().Get("1_1")).level = "1_2";
    LevelRows().Remove("1_1");
    ReadFrom(FullSlot());
    // The case needs a record without a row, since such records are written with the others
    // although they are not in the list.
    ASSERT_FALSE(Slot().levelsWithoutRow.empty());
    // Compares addresses: a save that rebuilt the list, even with equal contents, would break a
    // loop that is running over it.
    const auto* const first = &*Profile().GetAllLevels().begin();
    Profile().Save();
    EXPECT_EQ(&*Profile().GetAllLevels().begin(), first);
}

TEST_F(SaveFormatTest, WithoutLevelRowsNoSlotIsTouchedUntilTheyAreBack) {
    // LevelRows goes through this pointer and must not be called until the sheet is back.
    const auto sheet = std::exchange(M::MM()->levelSheet, nullptr);
    ReadFrom(FullSlot());
    Profile().AddSlot("Bo");
    Profile().AddVirtualCurrency(5, "", "");
    Profile().DeleteSlot(0);
    Profile().ResetAll();
    // Joined, the two texts equal the full slot only if slot 0 is unchanged and slot 1 was not
    // written.
    EXPECT_EQ(Stored(0) + Stored(1), FullSlot());
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("The Levels worksheet has no rows")));

    M::MM()->levelSheet = sheet;
    Profile().Save();
    // The gold added meanwhile was kept in memory, 12 + 5 = 17, while the deletion and the reset
    // had no effect.
    EXPECT_EQ(Stored(0), ReplaceAll(FullSlot(), "\"gold\": 12", "\"gold\": 17"));
    EXPECT_THAT(Stored(1), HasSubstr("\"1_1\": {"));
}

using SlotsTest = SmallGameTest;

TEST_F(SlotsTest, ThereAreFourAtMostAndSelectingDropsWhatWasNotSaved) {
    MakeSlots({"A", "B", "C", "D", "E"});
    EXPECT_THAT(Profile().GetSlotsNames(), ElementsAre("A", "B", "C", "D"));
    TakeEvents();

    Slot().gold = 50;
    M::LM()->levelId = "1_1";
    // Indexes -1 and 4 lie outside the four slots and are ignored without an event. The way back
    // to slot 0 reads it from the store, where the 50 gold never arrived.
    for (const int slotIndex : {2, -1, 4, 0}) Profile().SelectSlot(slotIndex);
    EXPECT_THAT(TakeEvents(), ElementsAre("selected C", "selected A"));
    EXPECT_EQ(Slot().gold, 0);
    EXPECT_EQ(M::LM()->levelId, "");
}

TEST_F(SlotsTest, AStartSelectsTheStoredSlotOrElseTheFirst) {
    MakeSlots({"A", "B", "C"});
    // With three slots, 3 is the first index past the end.
    for (const auto& [stored, name] : {std::pair(2, "C"), {3, "A"}, {-1, "A"}}) {
        Store::SetInt("selectedSlot", stored);
        TakeEvents();
        Reread();
        EXPECT_THAT(TakeEvents(), ElementsAre(Concat("selected ", name)));
    }
}

TEST_F(SlotsTest, ADeletionKeepsTheSelectedPlayerAndLoadsThatPlayersAchievements) {
    // The last two columns are the names left, joined, and the player selected afterwards.
    // Deleting a slot before the selected one moves its index but not the player, as B goes from 1
    // to 0. Deleting the selected slot passes to the next player, or to the one before if it was
    // the last. Indexes 3 and -1 delete nothing.
    const struct {
        int selected, deleted;
        std::string left, player;
    } cases[] = {{1, 0, "BC", "B"}, {2, 0, "BC", "C"},  {0, 1, "AC", "A"},  {1, 1, "AC", "C"},
                 {2, 2, "AB", "B"}, {1, 3, "ABC", "B"}, {1, -1, "ABC", "B"}};

    for (const auto& [selected, deleted, left, player] : cases) {
        SCOPED_TRACE(Concat(selected, " is selected, ", deleted, " deleted"));
        MakeSlots({"A", "B", "C"});
        for (int slotIndex = 0; slotIndex < 3; ++slotIndex) {
            Profile().SelectSlot(slotIndex);
            // The score is the character code of the name, 66 for B, so the count shows whose
            // achievements are loaded.
            Profile().SetAchievementScore("Tips", Slot().name[0]);
            // Needed in each round, because selecting the next slot would drop the score.
            Profile().Save();
        }
        Profile().SelectSlot(selected);

        Profile().DeleteSlot(deleted);
        EXPECT_EQ(Profile().GetCurrentName(), player);
        EXPECT_EQ(tips->count, player[0]);
        // Nothing is saved after the deletion, so it must have stored the remaining slots and the
        // selection itself.
        Reread();
        EXPECT_EQ(Join(Profile().GetSlotsNames(), ""), left);
        EXPECT_EQ(Profile().GetCurrentName(), player);
    }
}

TEST_F(SlotsTest, DeletingTheOnlySlotAsksForANameWithTheBlankOneSelected) {
    struct NamePopup : NewProfilePopup {
        // Notes the name at the moment of opening, so the test can tell that the blank slot was
        // selected before the popup asks and not only afterwards.
        void Open() override { nameAtOpening = M::PP()->GetCurrentName(); }
        std::string nameAtOpening;
    };
    const Ref<NamePopup> popup = Object::Create("NewProfile")->Add<NamePopup>();
    M::UI()->newProfilePopup = popup;
    StoreSlot(0, FullSlot());
    Reread();

    Profile().DeleteSlot(0);
    EXPECT_EQ(popup->nameAtOpening, BLANK);
    EXPECT_EQ(tips->count, 0);
    EXPECT_THAT(Slot().boosters, ElementsAre(Pair("lantern", 0)));
    EXPECT_THAT(Stored(0), HasSubstr(BLANK));
}

TEST_F(SlotsTest, AResetLeavesOneBlankSlotAndTheSettings) {
    MakeSlots({"A", "B", "C"});
    StoreSlot(2, FullSlot());
    Profile().SelectLastSlot();
    Store::SetText("LANGUAGE", "de");

    Profile().ResetAll();
    EXPECT_EQ(tips->count, 0);
    Reread();
    EXPECT_THAT(Profile().GetSlotsNames(), ElementsAre(BLANK));
    EXPECT_EQ(Store::GetText("LANGUAGE"), "de");
}

TEST_F(SlotsTest, AGapAmongTheStoredSlotsMixesNobodyUp) {
    MakeSlots({"A", "B", "C", "D"});
    Store::Delete("PlayerProfile1");
    Reread();
    Profile().SelectSlot(2);
    // Slot 1 is filled with a blank one instead of closing the gap, so C and D keep their indexes.
    EXPECT_THAT(Profile().GetSlotsNames(), ElementsAre("A", BLANK, "C", "D"));
}

TEST_F(SlotsTest, AStartKnowsWhoseGamesItCouldNotRead) {
    MakeSlots({"A", "B", "C", "D"});
    Reread();
    EXPECT_THAT(Profile().GetLostPlayers(), IsEmpty());

    Store::Delete("PlayerProfile1");
    StoreSlot(2, "{\"name\": ");
    Store::Delete("PlayerProfile3");
    Reread();
    // Missing and unreadable slots both count as lost. Their names can still be told because they
    // are stored under keys of their own, apart from the slot texts.
    EXPECT_THAT(Profile().GetLostPlayers(), ElementsAre("B", "C", "D"));
    Profile().Save();
    Reread();
    EXPECT_THAT(Profile().GetLostPlayers(), ElementsAre("B", "C", "D")) << "nobody was told yet";

    // The list outlasts saves and starts until this key is deleted, which stands here for the
    // players having been told.
    Store::Delete(PlayerProfile::Slot::LOST_PLAYERS_KEY);
    Profile().Save();
    Reread();
    EXPECT_THAT(Profile().GetLostPlayers(), IsEmpty());

    StoreSlot(1, "{\"name\": ");
    Store::Delete("PlayerName1");  // as before names were stored
    Reread();
    // Without a stored name the lost game is still listed, with an empty name.
    EXPECT_THAT(Profile().GetLostPlayers(), ElementsAre(""));
    TakePutAside();
}

}  // namespace
