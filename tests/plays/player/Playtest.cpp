#include "plays/player/Playtest.h"

#include <cstdio>

#include "core/EventManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/sheets/main/LevelSheet.h"
#include "data/sheets/main/UpgradesSheet.h"
#include "engine/app/Frame.h"
#include "engine/base/Random.h"
#include "engine/files/Store.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "level/timeline/Timeline.h"
#include "meta/economy/PaymentPopup.h"
#include "plays/player/Player.h"
#include "ui/UIManager.h"
#include "world/customers/Customer.h"

namespace {

constexpr int EASY = 0, HARD = 2;
constexpr float LONGEST_LEVEL = 600, LONGEST_LULL = 10;  // seconds
constexpr const char* DIFFICULTIES[] = {"easy", "medium", "hard", "again"};

struct Promise {
    std::string_view text;
    const Pace* to;  // none: everybody
    bool (*holds)(const Round&, const Outcome&);
};

bool HasAllBesides(const Outcome& outcome) { return outcome.objective != false && outcome.skipper != false; }

constexpr Promise PROMISES[] = {
    {"the level ends", nullptr, [](const Round&, const Outcome& got) { return got.ended; }},
    {"who does nothing fails", &IDLE, [](const Round&, const Outcome& got) { return got.stars == 0 && !got.won; }},
    {"a star on easy", &CALM,
     [](const Round& round, const Outcome& got) {
         const bool endsWithTheFirstLoss = round.edition == "f2p" && round.level == "1_14";
         return round.difficulty != EASY || endsWithTheFirstLoss || got.stars >= 1;
     }},
    {"not three stars on hard", &CALM,
     [](const Round& round, const Outcome& got) {
         const bool isEarly = round.level == "1_1" || round.level == "1_2";
         return round.difficulty != HARD || isEarly || got.stars < 3;
     }},
    {"three stars on easy, two on medium, one on hard", &PRACTISED,
     [](const Round& round, const Outcome& got) { return got.stars >= 3 - round.difficulty; }},
    {"the first win", &PRACTISED,
     [](const Round& round, const Outcome& got) { return round.difficulty != EASY || got.won; }},
    {"never ten seconds with nothing to do", &PRACTISED,
     [](const Round&, const Outcome& got) { return got.longestLull < LONGEST_LULL; }},
    {"three stars, Skipper and the side objective", &EXPERT,
     [](const Round&, const Outcome& got) { return got.stars == 3 && got.won && HasAllBesides(got); }},
    {"every guest on easy", &EXPERT,
     [](const Round& round, const Outcome& got) { return round.difficulty != EASY || got.guestsLost == 0; }},
};

const char* Mark(std::optional<bool> reached) { return !reached ? "-" : *reached ? "yes" : "no"; }

// A win pays its score, which is at least the goal.
int CoinsWonBefore(const std::string& level) {
    int coins = 0;
    for (const auto& [id, row] : M::MM()->GetSingleplayerLevelsSheetData()) {
        if (id == level) break;
        coins += ParseInt(row.star3Easy).value_or(0);
    }
    return coins;
}

// The first level of every offer before any second.
void BuyRecommendedUpgrades(const std::string& level) {
    const UpgradesSheet& offers = *M::MM()->upgradesSheet;
    int coins = CoinsWonBefore(level);
    for (int next = 0; next < 3; ++next) {
        for (const std::string& id : offers.GetUniqueIds()) {
            const UpgradesSheetData& offer = *offers.GetUpgradeSheetData(id);
            const int* const owned = M::PP()->GetBoughtUpgrades().Find(id);
            const bool isNext = (owned ? *owned : -1) == next - 1 && level.starts_with(offer.locationNumber + "_");
            if (!isNext || !offer.HasRecommendationForLevel(level, next - 1) || offer.GetCost(next) > coins) continue;
            coins -= offer.GetCost(next);
            M::PP()->BuyUpgrade(id);
        }
    }
}

void ReadResult(Outcome& outcome) {
    const MinigameTimeManagement& gameplay = *M::LM()->MainGameplay();
    outcome.score = gameplay.score;
    for (const int goal : {gameplay.star1Treshold, gameplay.star2Treshold, gameplay.star3Treshold})
        outcome.stars += gameplay.score >= goal;
    if (gameplay.currentSideObjective) outcome.objective = gameplay.IsObjectiveSuccess();
    if (gameplay.HasCritter() && !gameplay.enabledCritters.empty()) outcome.skipper = gameplay.critterFound;
    outcome.won = gameplay.starsReached > 0 && gameplay.IsSuccess();
}

}  // namespace

const std::string_view Outcome::HEADING =
    "edition level difficulty pace      seed score stars lost objective Skipper minutes lull games";

std::string Outcome::Line(const Round& round) const {
    char line[120];
    std::snprintf(line, sizeof line, "%-7s %-5s %-10s %-9s %4d %5d %5d %4d %-9s %-7s %7.1f %4.0f %5d",
                  round.edition.c_str(), round.level.c_str(), DIFFICULTIES[round.difficulty], round.pace.name.data(),
                  round.seed, score, stars, guestsLost, Mark(objective), Mark(skipper), seconds / 60, longestLull,
                  minigames);
    return line;
}

std::vector<std::string_view> BrokenPromises(const Round& round, const Outcome& outcome) {
    std::vector<std::string_view> broken;
    for (const Promise& promise : PROMISES)
        if ((!promise.to || promise.to->name == round.pace.name) && !promise.holds(round, outcome))
            broken.push_back(promise.text);
    return broken;
}

Outcome Playtest::PlayRound(const Round& round, const std::function<void()>& afterEachFrame) {
    Enter(round);
    Outcome outcome;
    std::vector<Player> players;
    if (M::MM()->gameplayType == GameplayType::Multiplayer) {
        players = {{round.pace, 0, false}, {round.pace, 1, false}};
    } else if (round.byController) {
        players.emplace_back(round.pace, 0, true);
    } else {
        players.emplace_back(round.pace);
    }
    const Tracked listener;
    M::EM()->CustomerTimeout.Subscribe(
        &listener, [&](OrderTarget*, Customer* guest) { outcome.guestsLost += !guest->ignoreHint; });
    M::EM()->MinigameStarted.Subscribe(&listener, [&] { ++outcome.minigames; });
    M::EM()->TimelineFinished.Subscribe(&listener, [&] { outcome.ended = true; });
    for (; !outcome.ended && outcome.seconds < LONGEST_LEVEL; outcome.seconds += Frame::FIXED_STEP) {
        for (Player& player : players) player.Act();
        Step();
        if (afterEachFrame) afterEachFrame();
        outcome.ended |= M::UI()->paymentPopup->IsListed();  // free-to-play's way of failing
    }
    Step();
    ReadResult(outcome);
    outcome.longestLull = players.front().LongestLull();
    return outcome;
}

void Playtest::Enter(const Round& round) {
    if (M::MM()) QuitGame();
    Store::Close();
    taught = false;
    StartGame(round.edition);
    if (round.edition == FREE_TO_PLAY) BuyRecommendedUpgrades(round.level);
    Random::Seed(round.seed);
    const bool isForTwo = M::MM()->GetMultiplayerLevelsSheetData().Contains(round.level);
    M::MM()->gameplayType = isForTwo ? GameplayType::Multiplayer : GameplayType::Singleplayer;
    M::MM()->PlayLevel({.level = round.level,
                        .difficulty = round.difficulty,
                        .currentLevelStageReplayable = round.difficulty == C::REPLAYABLE_DIFFICULTY});
    AwaitGameplay();
}
