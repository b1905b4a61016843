/*
 * Times the saving of a profile whose slots are all taken and filled, with fewer and with more
 * levels. StartedGame brings the game as far as its profile and, when it goes, wipes the store and
 * resets the global state, so that each run begins anew. The level sheet is grown before the slots
 * are added, and each slot is then marked as played through. The timed loop changes every slot and
 * saves them together.
 */
#include <benchmark/benchmark.h>

#include "core/C.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "data/profile/Slot.h"
#include "data/sheets/main/LevelSheet.h"
#include "engine/app/Frame.h"
#include "engine/app/Options.h"
#include "engine/base/Strings.h"
#include "engine/files/Store.h"
#include "engine/scene/Scenes.h"

namespace {

// The game, started as far as its profile, with a store file in a folder that is thrown away.
struct StartedGame {
    // The options are set and the store opened before the first scene loads, as the game runs from
    // there on.
    StartedGame() {
        Options::Set("edition", "f2p");
        Options::Set("no-splash");
        Store::Open("bench.db");
        Scenes::LoadNow(Scenes::FIRST);
        // Gives up quietly after 1,000 frames, so whoever makes one has to ask for the profile
        // before using it.
        for (int frame = 0; frame < 1000 && !M::HasProfile(); ++frame) Frame::RunFixed();
    }

    ~StartedGame() {
        Store::Wipe();
        Store::Close();
        Frame::Reset();
        M::Reset();
        MainManager::ResetStatics();
        C::Reset();
        Options::Reset();
    }
};

void GrowLevelsTo(size_t count) {
    auto& rows = M::MM()->levelSheet->rows;
    // Works on a copy of the first level's row. Each id takes the current size, so 25 rows are
    // followed by "9_25" and then "9_26". A sheet that is already long enough stays as it is.
    for (LevelSheetData row = rows.Get("1_1"); rows.size() < count;) {
        row.level = Concat("9_", rows.size());
        rows.Set(row.level, row);
    }
}

void PlayToTheEnd(PlayerProfile::Slot& slot) {
    for (const auto& [id, level] : slot.levels) {
        level->bestScore = 12'345;
        level->stars = {2, 2, 2};
        level->critter = level->diamond = level->introWatched = level->outroWatched = 2;
        level->completed = level->unlocked = level->unlockAnimationPlayed = true;
    }
    // The names are made up; they just give each list 60 entries to be saved.
    for (int i = 0; i < 60; ++i) {
        slot.visitedOperativeTargets.push_back(Concat("SomeStation", i));
        slot.achievements.Set(Concat("SomeAchievement", i), 1000);
        slot.unlockedAchievements.Add(Concat("SomeAchievement", i));
        slot.upgrades.Set(Concat("some_upgrade_", i), 2);
    }
}

// Must stay under 5 ms. Every slot changes between two saves, so that the store can skip none.
void SaveFourFullSlots(benchmark::State& state) {
    const StartedGame game;
    if (!M::HasProfile()) return state.SkipWithError("the game did not start");
    GrowLevelsTo(state.range(0));

    PlayerProfile& profile = *M::PP();
    profile.ResetAll();
    while (profile.AvailableSlots()) profile.AddSlot("Somebody");
    // The pointers are taken after the last slot is added, so adding cannot move a slot away from
    // under them.
    std::vector<PlayerProfile::Slot*> slots;
    for (int slotIndex = 0; slotIndex < profile.GetSlotsCount(); ++slotIndex) {
        profile.SelectSlot(slotIndex);
        PlayToTheEnd(*slots.emplace_back(&profile.GetSelectedSlot()));
    }

    for (auto _ : state) {
        for (PlayerProfile::Slot* slot : slots) ++slot->gold;
        profile.Save();
    }
    state.counters["slot_bytes"] = slots.front()->Encode().size();
}
BENCHMARK(SaveFourFullSlots)->ArgName("levels")->Arg(40)->Arg(400)->UseRealTime()->Unit(benchmark::kMillisecond);

}  // namespace
