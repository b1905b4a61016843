/*
 * Shows how a level round ended and plays its awards one after another. The base class calls
 * ShowResult once per opening, which puts the score at 0 and prepares the awards from the saved
 * record and the round just played. The operations that Describe registers then count the score,
 * fill the stars and land critter and crown. They work on what was prepared, so ShowResult has to
 * run before them. Edition, multiplayer and difficulty decide what is locked, held or paid.
 */
#include "map/results/SummaryPopup.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "data/profile/LevelData.h"
#include "data/profile/ProfileContent.h"
#include "engine/data/Class.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "map/results/StarFill.h"
#include "map/results/SummaryAward.h"
#include "map/results/Tally.h"
#include "ui/UIManager.h"

template class Registered<SummaryPopup>;

namespace {

// These index `awards` here and `coinsEarned` in the level manager alike, so both lists have to
// keep the same order.
constexpr int CRITTER_AWARD = MinigameTimeManagement::CRITTER_DIAMOND_INDEX;
constexpr int CROWN_AWARD = MinigameTimeManagement::SIDE_OBJECTIVE_DIAMOND_INDEX;
constexpr int FREE_TO_PLAY_STAR_LOOK = 1;  // gold, on every difficulty
constexpr float MYSTERY_RESULT_SECONDS = 2.3f;

std::array<int, 3> ThresholdsOf(const MinigameTimeManagement& played) {
    return {played.star1Treshold, played.star2Treshold, played.star3Treshold};
}

// The record holds this round already, so a diamond that it has just won is shown as still waiting.
SummaryAward::Prize PrizeOf(int award, int wonOn) {
    using enum SummaryAward::Prize;
    // A negative `wonOn` means never won. With `wonOn` 2 the diamond is Taken if
    // `coinsEarned[award]` is false, but Waiting if this round has just earned it; with -1 it is
    // Waiting too.
    if (C::IF_ENABLE_FREE_TO_PLAY || ProfileContent::IsMultiplayer()) return None;
    return wonOn >= 0 && !M::LM()->coinsEarned[award] ? Taken : Waiting;
}

SummaryAward::Look BonusAwardLook(int award, Asset<Sprite> sprite, int wonOn, bool isOffered, bool isWonNow) {
    // Locked needs both: no win on record and no chance of one in this round. Held is for
    // free-to-play alone, for an award that an earlier round won and this one did not.
    return {.sprite = std::move(sprite),
            .locked = wonOn < 0 && !isOffered,
            .held = C::IF_ENABLE_FREE_TO_PLAY && wonOn >= 0 && !isWonNow,
            .prize = PrizeOf(award, wonOn)};
}

}  // namespace

void SummaryPopup::Describe(Class<SummaryPopup>& table) {
    table.Base<SummaryPopupBase>();
    table.Field<&SummaryPopup::scoreCount>();
    table.Field<&SummaryPopup::awards>();
    table.Field<&SummaryPopup::replayButton>();
    table.Field<&SummaryPopup::doubleCoinsButton>();
    table.Field<&SummaryPopup::diamondContainer>();
    table.Field<&SummaryPopup::coinSlots>();
    table.Field<&SummaryPopup::virtualCurrencyCounter>();
    table.Field<&SummaryPopup::flyingCoinTemplate>();
    table.Field<&SummaryPopup::coinsConversionOvertime>();
    // The controller calls by these strings, so a method may be renamed here but its string must
    // stay as it is.
    table.Operation("CountScore", &SummaryPopup::CountScore);
    table.Operation("AnimateFillStar", &SummaryPopup::AnimateFillStar);
    table.Operation("AnimateCritter", &SummaryPopup::AnimateCritter);
    table.Operation("AnimateDiamond", &SummaryPopup::AnimateDiamond);
    table.Operation("SendCoin", &SummaryPopup::SendCoin);
    table.Operation("AnimateLevelComplete", &SummaryPopup::AnimateLevelComplete);
}

void SummaryPopup::ShowResult() {
    // CountScore later climbs from the value shown here.
    scoreCount->Show(0);
    ShowStars();
    ShowPurse();
    replayButton->SetActive(!C::IF_ENABLE_FREE_TO_PLAY);
    if (C::IF_ENABLE_FREE_TO_PLAY && Row().type == C::MYSTERY_LOCATION_TAG) StartRoutine(PassMysteryLocation());
    ShowBonuses();
}

void SummaryPopup::ShowStars() {
    const bool freeToPlay = C::IF_ENABLE_FREE_TO_PLAY;
    const auto wonOn = M::PP()->GetLevelData(levelName)->stars;
    const int look = freeToPlay ? FREE_TO_PLAY_STAR_LOOK : Played().currentDifficulty;
    // The index runs through `awards`, the record and the three thresholds together. If `awards`
    // is too short, `at` throws instead of reading past its end.
    for (int star = 0; star < std::ssize(wonOn); ++star) {
        // In free-to-play the first star is never locked, the others are until they are won, and
        // no threshold is shown.
        awards.at(star)->Prepare({.sprite = M::UI()->GetDifficultyStarSprite(look, false),
                                  .locked = freeToPlay && star > 0 && wonOn[star] < 0,
                                  .threshold = freeToPlay ? std::nullopt : std::optional(ThresholdsOf(Played())[star]),
                                  .prize = PrizeOf(star, wonOn[star])});
    }
}

// Nothing is won on the replayable difficulty, which shows each mark as it was won.
void SummaryPopup::ShowBonuses() {
    const UIManager& ui = *M::UI();
    const MinigameTimeManagement& played = Played();
    const PlayerProfile::LevelData& record = *M::PP()->GetLevelData(levelName);
    const auto lookOf = [&](int wonOn) {
        // The record's value doubles as the sprite's difficulty in free-to-play: 2 gives look 2,
        // while -1, never won, is raised to 0 to stay a valid look.
        return C::IF_ENABLE_FREE_TO_PLAY ? std::max(wonOn, 0) : played.currentDifficulty;
    };

    SummaryAward &critter = *awards.at(CRITTER_AWARD), &crown = *awards.at(CROWN_AWARD);
    // AnimateCritter asks for this active state again, so a critter hidden here does not land
    // later either. The crown works the same way.
    critter.object->SetActive(!ProfileContent::IsMultiplayer());
    critter.Prepare(BonusAwardLook(CRITTER_AWARD, ui.GetDifficultyCritterSprite(lookOf(record.critter), false),
                                   record.critter, played.HasCritter(), played.IsCritterSuccess()));
    crown.object->SetActive(!ProfileContent::IsMultiplayer() && Row().LevelHasObjective());
    crown.Prepare(BonusAwardLook(CROWN_AWARD, ui.GetDifficultyDiamondSprite(lookOf(record.diamond), false),
                                 record.diamond, played.HasObjectiveOnDifficulty(), IsCrownWon()));
}

// A level whose layout has no side objective gives its crown for nothing.
bool SummaryPopup::IsCrownWon() const {
    // On a difficulty without an objective, a level that lacks a side objective therefore gives no
    // crown.
    return Played().currentSideObjective ? Played().IsObjectiveSuccess() : Played().HasObjectiveOnDifficulty();
}

void SummaryPopup::CountScore(float seconds) { scoreCount->CountTo(Played().score, seconds); }

void SummaryPopup::AnimateFillStar(int number) {
    const MinigameTimeManagement& played = Played();
    // The controller's star 3 is index 2 here. A number of 0 would become -1, which `at` refuses.
    const int star = number - 1;
    awards.at(star)->Fill(C::IF_ENABLE_FREE_TO_PLAY
                              ? FreeToPlayStarFill(star, played.score, played.star3Treshold, played.currentDifficulty)
                              : PremiumStarFill(star, played.score, ThresholdsOf(played)));
}

void SummaryPopup::AnimateCritter() {
    SummaryAward& critter = *awards.at(CRITTER_AWARD);
    // A critter that was missed keeps the look that ShowBonuses gave it.
    if (critter.object->IsActiveSelf() && Played().IsCritterSuccess()) critter.Land();
}

void SummaryPopup::AnimateDiamond() {
    SummaryAward& crown = *awards.at(CROWN_AWARD);
    if (crown.object->IsActiveSelf() && IsCrownWon()) crown.Land();
}

// Such a level has a summary of its own. Here it is shown for a moment at most.
Routine SummaryPopup::PassMysteryLocation() {
    // One earned flag is enough for the full 2.3 seconds; with none the wait is 0.
    const float seconds = std::ranges::count(M::LM()->coinsEarned, true) > 0 ? MYSTERY_RESULT_SECONDS : 0;
    co_await RealSeconds(seconds);
    // Continue stops every routine of the popup, this one included, so it comes last. If the
    // player has already left, the wait was stopped and this line is not reached.
    Continue();
}

// Runs behind the curtain and before the next timeline starts, and only on the way through
// Continue, not on Replay or Confirmation.
void SummaryPopup::OnContinue() { M::EM()->OnSummaryPopupClosed(); }
