/*
 * Checks how a level's sheet row and saved record together decide whether it can be started, and
 * with which difficulty and script a start begins. Two of the tests call the rules directly with
 * rows built by hand; the last goes through the level list and the briefing into gameplay.
 */
#include "map/overview/LevelGate.h"

#include "core/debug/LevelPopup.h"
#include "data/sheets/main/LevelSheet.h"
#include "map/overview/MapTest.h"

namespace {

using LevelGateTest = MapTest;

// The same letters go to all three difficulties, so the difficulty reached does not change what a
// case tests.
LevelSheetData RowWith(std::string level, std::string type, std::string letters, std::string replayable) {
    LevelSheetData row;
    row.level = level;
    row.type = type;
    row.easy = row.medium = row.hard = letters;
    row.replayable = replayable;
    return row;
}

PlayerProfile::LevelData UnlockedWith(int stars) {
    PlayerProfile::LevelData saved{.unlocked = true};
    // Won stars hold 0; the slots after them keep their default. The count must not exceed the
    // size of the array.
    std::fill_n(saved.stars.begin(), stars, 0);
    return saved;
}

TEST_F(LevelGateTest, TheGatesComeInOrder) {
    using enum LevelGate::State;
    StartAtRest(FREE_TO_PLAY);
    const LevelSheetData once = RowWith("1_1", "TM", "O", ""), again = RowWith("1_1", "TM", "O", "1");
    // The third argument tells whether a life is left. Finished wins even without one, so does
    // Locked, and only a level past both is stopped by NoLives.
    EXPECT_EQ(LevelGate::Of(once, UnlockedWith(3), false), Finished);
    EXPECT_EQ(LevelGate::Of(RowWith("4_1", "ML", "O", ""), {.diamond = 0, .unlocked = true}, true), Finished);
    EXPECT_EQ(LevelGate::Of(once, {}, false), Locked);
    EXPECT_EQ(LevelGate::Of(again, UnlockedWith(3), false), NoLives);
    EXPECT_EQ(LevelGate::Of(again, UnlockedWith(3), true), Open);
}

TEST_F(LevelGateTest, FreeToPlayTellsTheStoryOnlyWhereItHasOne) {
    StartAtRest(FREE_TO_PLAY);
    struct Case {
        LevelSheetData row;
        int stars;
        bool buttonSkips, markerSkips;
    };
    // From the button, 1_1 with O still tells its story at one star but skips it at three.
    const Case cases[] = {
        {RowWith("1_1", "TM", "O", "1"), 1, false, false}, {RowWith("1_1", "TM", "C", "1"), 1, true, false},
        {RowWith("1_1", "TM", "O", "1"), 3, true, false},  {RowWith("1_1a", "TM", "O", ""), 0, true, false},
        {RowWith("1_1a", "TM", "C", ""), 0, true, true},   {RowWith("4_1", "ML", "C", ""), 0, false, false},
    };
    for (const auto& [row, stars, buttonSkips, markerSkips] : cases) {
        SCOPED_TRACE(Concat(row.level, ' ', row.easy, ' ', stars));
        const LevelStart start = LevelGate::FromButton(row, UnlockedWith(stars));
        EXPECT_EQ(start.difficulty, stars);
        EXPECT_EQ(start.onCutsceneSkip, buttonSkips);
        EXPECT_EQ(start.targetTimelineType == TimelineType::Gameplay, buttonSkips);
        EXPECT_EQ(LevelGate::FromMarker(row, UnlockedWith(stars)).targetTimelineType == TimelineType::Gameplay,
                  markerSkips);
    }
}

TEST_F(LevelGateTest, TheListStartsAnyLevelAtTheChosenDifficulty) {
    StartAtRest(FREE_TO_PLAY);
    M::UI()->levelPopup->Open();
    Settle();
    EXPECT_EQ(M::UI()->levelPopup->layoutGroup->Children().size(), Route::Levels().size());
    // The second row of the list is 1_2.
    TapAndSettle("LevelRow_2/Starts/Hard");
    Tap("BriefingPopup/Window/Content/Answers/Play");
    AwaitGameplay();
    EXPECT_EQ(M::LM()->levelId, "1_2");
    EXPECT_EQ(M::PP()->GetCurrentDifficulty(), C::HARD_DIFFICULTY);
    EXPECT_THAT(M::UI()->levelPopup->layoutGroup->Children(), testing::IsEmpty());
}

}  // namespace
