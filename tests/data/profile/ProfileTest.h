#pragma once

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "data/profile/Slot.h"
#include "data/sheets/main/LevelSheet.h"
#include "engine/files/Store.h"
#include "support/GameTest.h"

// The real game at its main menu, with short ways to play a level and to start the profile anew.
class ProfileTest : public GameTest {
protected:
    using Texts = std::vector<std::string>;

    // How a level's gameplay ended.
    struct Outcome {
        int difficulty = C::EASY_DIFFICULTY;
        int stars = 1;  // thresholds passed
        int score = 100;
        bool critter = false;
        std::optional<bool> objective;  // none: the level set none
        bool forced = false;
    };

    void StartPremium();
    void StartFreeToPlay();

    static PlayerProfile& Profile() { return *M::PP(); }
    static PlayerProfile::Slot& Slot() { return Profile().GetSelectedSlot(); }
    static PlayerProfile::LevelData& Level(std::string_view id);
    static OrderedMap<std::string, LevelSheetData>& LevelRows() { return M::MM()->levelSheet->rows; }
    static std::string Stored(int slotIndex) { return Store::GetText(Concat("PlayerProfile", slotIndex)); }

    static void Reread();                       // as the next start would: what was not saved is gone
    static void MakeSlots(const Texts& names);  // saved, with the first selected
    static PlayerProfile::ResultFlags Finish(const std::string& levelId, const Outcome& outcome);

    // "+5 gold LevelComplete 1_1", "-2 coins Booster lantern", "complete 1_1 first", "selected Ada"
    Texts TakeEvents() { return std::exchange(_events, {}); }

    // The texts that the log says were put aside since the last call.
    Texts TakePutAside();

private:
    void Listen();

    Tracked _listener;
    Texts _events;
};
