/*
 * Drives the real profile for the tests and records what it announces. Starting a game resets the
 * profile and subscribes to its events, which collect as short lines until TakeEvents hands them
 * out. Finish plays the end of a level through the level manager and a temporary gameplay object,
 * while Reread and TakePutAside show what a new start makes of the store and the log.
 */
#include "data/profile/ProfileTest.h"

#include "engine/files/Files.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "level/objectives/SideObjective.h"

void ProfileTest::StartPremium() {
    StartGame(PREMIUM);
    Listen();
}

void ProfileTest::StartFreeToPlay() {
    StartGame(FREE_TO_PLAY);
    Listen();
}

void ProfileTest::Listen() {
    // Comes before the subscriptions, so the events of the reset itself are not recorded.
    Profile().ResetAll();
    EventManager& events = *M::EM();
    const auto note = [this](auto& event, const char* sign, const char* currency) {
        // Copies sign and currency, since the subscription outlives the call of note that made it.
        event.Subscribe(&_listener, [=, this](int amount, std::string type, std::string source) {
            _events.push_back(Concat(sign, amount, ' ', currency, ' ', type, ' ', source));
        });
    };
    note(events.VirtualCurrencyEarned, "+", "gold");
    note(events.VirtualCurrencySpent, "-", "gold");
    note(events.PremiumCurrencyEarned, "+", "coins");
    note(events.PremiumCurrencySpent, "-", "coins");
    events.LevelComplete.Subscribe(&_listener, [this](std::string id, bool first, PlayerProfile::ResultFlags) {
        _events.push_back(Concat("complete ", id, first ? " first" : ""));
    });
    events.PlayerProfileSelected.Subscribe(&_listener,
                                           [this](std::string name) { _events.push_back("selected " + name); });
}

PlayerProfile::LevelData& ProfileTest::Level(std::string_view id) {
    const auto level = Profile().GetLevelData(id);
    if (!level) throw std::runtime_error(Concat("there is no record of level ", id));
    return *level;
}

void ProfileTest::Reread() {
    M::Reset();
    M::PP();
}

// The reset leaves one blank slot, which takes the first name; the others are added behind it.
// There must be at least one name.
void ProfileTest::MakeSlots(const Texts& names) {
    Profile().ResetAll();
    Profile().SetCurrentName(names.front());
    for (const std::string& name : names | std::views::drop(1)) Profile().AddSlot(name);
    Profile().Save();
}

// Sets up what the profile reads before it scores, so the order matters: sheet row and difficulty,
// then the gameplay object, then HandleScore, then CompleteLevel. The row is copied here, so a
// test must change LevelRows before the call.
PlayerProfile::ResultFlags ProfileTest::Finish(const std::string& levelId, const Outcome& outcome) {
    LevelManager& levels = *M::LM();
    levels.levelId = levelId;
    levels.levelData = std::make_shared<LevelSheetData>(LevelRows().Get(levelId));
    Profile().SetCurrentDifficulty(outcome.difficulty);
    Profile().SetLastPlayedLevel(levelId);

    const Ref<Object> stage = Object::Create("Gameplay");
    MinigameTimeManagement& gameplay = *stage->Add<MinigameTimeManagement>();
    gameplay.currentDifficulty = outcome.difficulty;
    gameplay.starsReached = outcome.stars;
    gameplay.score = outcome.score;
    gameplay.critterFound = outcome.critter;
    // Without a value no objective is attached at all, which is not the same as one that failed.
    if (outcome.objective) {
        gameplay.currentSideObjective = stage->Add<SideObjective>();
        gameplay.currentSideObjective->success = *outcome.objective;
    }

    levels.coinsEarned = Profile().HandleScore(levelId);
    Profile().CompleteLevel(levelId, outcome.forced);
    stage->Destroy();
    return levels.coinsEarned;
}

// Removes the lines it understands from the log and leaves the others for the test to check. Texts
// from errors come before those from warnings, whatever their order in time.
ProfileTest::Texts ProfileTest::TakePutAside() {
    constexpr std::string_view LEAD = "Its text was put aside as ";
    Texts texts;
    const auto take = [&](const std::string& line) {
        const size_t at = line.find(LEAD);
        if (at == line.npos) return false;
        const Files::Path file = line.substr(at + LEAD.size());
        texts.push_back(Files::Read(file).value_or("the file is missing"));
        return true;
    };
    std::erase_if(log.errors, take);
    std::erase_if(log.warnings, take);
    return texts;
}
