/*
 * Runs the life of a summary popup, from opening through the flight of the diamonds to leaving.
 * Open checks the level, fills the popup and then shows it; when the opening animation ends, a
 * trigger starts the controller, which calls the registered operations. Subclasses add their own
 * part through ShowResult, PayForAd, ShowPayForAd, OnContinue and CoinPosition. Continue and
 * Replay share Leave, which stops the show and lowers a curtain before anything else happens.
 * `_isLeaving` and `_adWasRewarded` begin anew with each opening.
 */
#include "map/results/SummaryPopupBase.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "data/profile/LevelData.h"
#include "data/profile/ProfileContent.h"
#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "engine/skeletons/Skeleton.h"
#include "engine/widgets/controls/Button.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "map/results/Tally.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/feedback/FlyingCanvas.h"
#include "presentation/hud/IngameMenu.h"
#include "ui/UIManager.h"
#include "ui/widgets/Text.h"

namespace {

// Fade and wait both use this value, so the popup goes away just as the screen is covered.
constexpr float LEAVING_SECONDS = .5f;
constexpr float SECONDS_BETWEEN_DIAMONDS = .14f;

void HideSceneButtons() {
    const IngameMenu& menu = *M::UI()->gamePlayMenu;
    for (const Ref<Button>& button : {menu.skipButton, menu.menuButton}) button->object->SetActive(false);
}

}  // namespace

void SummaryPopupBase::Describe(Class<SummaryPopupBase>& table) {
    table.Base<Popup>();
    table.Field<&SummaryPopupBase::ceremony>();
    table.Field<&SummaryPopupBase::diamondCounter>();
    table.Field<&SummaryPopupBase::premiumCurrencyF2P>();
    table.Field<&SummaryPopupBase::gatheredDiamondsCounter>();
    table.Field<&SummaryPopupBase::flyingRewardTemplate>();
    table.Field<&SummaryPopupBase::winFrames>();
    table.Operation("Continue", &SummaryPopupBase::Continue);
    table.Operation("Replay", &SummaryPopupBase::Replay);
    table.Operation("Confirmation", &SummaryPopupBase::Confirmation);
    table.Operation("UserOptToWatchAd", &SummaryPopupBase::UserOptToWatchAd);
    table.Operation("CollectCoins", &SummaryPopupBase::CollectCoins);
    table.Operation("Cheer", &SummaryPopupBase::Cheer);
}

MinigameTimeManagement& SummaryPopupBase::Played() { return *M::LM()->MainGameplay(); }

// Open goes on only with a level that has a row, so Find has something to return here.
const LevelSheetData& SummaryPopupBase::Row() const { return *ProfileContent::LevelRows().Find(levelName); }

void SummaryPopupBase::Open(std::string_view location, std::string_view level) {
    // Location "3" and level "7a" make "3_7a", the key of both the sheet row and the profile
    // record.
    levelName = Concat(location, '_', level);
    // Without a row or a record there is nothing to show, so the game moves on and no popup opens.
    if (!ProfileContent::LevelRows().Find(levelName) || !M::PP()->GetLevelData(levelName)) {
        DebugManager::Log("Ended invalid level");
        return M::LM()->StartNextTimeline();
    }
    LevelManager::currentLevelScoreAnimationData.seenSummary = true;
    _isLeaving = false;
    // A fresh flag, not a reset one: the reward of an earlier opening still holds the old flag and
    // cannot mark this opening as paid.
    _adWasRewarded = std::make_shared<bool>(false);
    Guard([this] { Fill(); });  // whatever of it is damaged, the way on leads through this popup
    HideSceneButtons();
    Open();
}

void SummaryPopupBase::Fill() {
    ceremony->Rebind();
    // Leave and Close both switch the controller off, so a popup that opens again would stand
    // still without this.
    ceremony->SetEnabled(true);
    // Comes before the counters, which all derive from it.
    coinsGathered = CountGatheredCoins();
    gatheredDiamondsCounter->SetText(Concat('X', coinsGathered));
    premiumCurrencyF2P->SetActive(C::IF_ENABLE_FREE_TO_PLAY && coinsGathered > 0);
    diamondCounter->object->SetActive(!ProfileContent::IsMultiplayer());
    // With a balance of 12, of which 3 are new, the counter starts at 9 and Collecting brings it
    // back to 12. The lower bound keeps it from showing a negative number.
    diamondCounter->Show(std::max(M::PP()->GetPremiumCurrency() - coinsGathered, 0));
    for (const Ref<Skeleton>& onlooker : winFrames)
        onlooker->object->SetActive(M::PP()->GetLevelData(levelName)->stars[0] >= 0);
    ShowResult();
}

// Premium pays one for each new award, free-to-play the difficulty's reward for each new star.
int SummaryPopupBase::CountGatheredCoins() const {
    if (ProfileContent::IsMultiplayer()) return 0;
    if (!C::IF_ENABLE_FREE_TO_PLAY) return std::ranges::count(M::LM()->coinsEarned, true);
    // Two new stars on a difficulty that pays 5 make 10 diamonds.
    const int newStars = std::ranges::count(LevelManager::currentLevelScoreAnimationData.animatingStars, true);
    return newStars * Row().GetPremiumCurrencyForDifficulty(M::PP()->GetCurrentDifficulty());
}

void SummaryPopupBase::OnOpenAnimationFinish() { ceremony->SetTrigger("Comet"); }

void SummaryPopupBase::PlayLevelCompleteAnimation() { ceremony->SetTrigger("LevelComplete"); }

void SummaryPopupBase::Cheer() {
    M::AM()->PlaySound(UISoundMarker::summaryLevelComplete, object);
    for (const Ref<Skeleton>& onlooker : winFrames) {
        onlooker->Play("cheer", false);
        // Queues the onlooker's own animation behind the cheer, so that it has something to go on
        // with afterwards.
        onlooker->Queue(onlooker->animation);
    }
}

// By default all diamonds set off from the same place, whatever their number.
Vec3 SummaryPopupBase::CoinPosition(int) const { return premiumCurrencyF2P->Position(); }

void SummaryPopupBase::CollectCoins() { StartRoutine(Collecting()); }

Routine SummaryPopupBase::Collecting() {
    for (int coin = 0; coin < coinsGathered; ++coin) {
        // The loop does not wait for arrivals: three diamonds start at 0, 0.14 and 0.28 seconds.
        // Each adds one on landing to whatever the counter shows by then. Only the display
        // changes, so a flight cut short costs the player nothing. The callback holds the counter
        // itself and does not need the popup.
        Fly(*flyingRewardTemplate, CoinPosition(coin), diamondCounter->icon->Position(), [counter = diamondCounter] {
            counter->Show(counter->Value() + 1);
            counter->Bump();
            M::AM()->PlaySound(UISoundMarker::summaryCoin);
        });
        co_await RealSeconds(SECONDS_BETWEEN_DIAMONDS);
    }
}

void SummaryPopupBase::Fly(const Object& flyingTemplate, Vec3 from, Vec3 to, std::function<void()> onArrival) const {
    M::UI()->flyingCanvasOnTop->FlyItem(
        flyingTemplate,
        {.type = FlyingCanvas::FlyingObjectType::Star, .from = from, .to = to, .onArrival = std::move(onArrival)});
}

void SummaryPopupBase::UserOptToWatchAd() {
    // Neither a popup on its way out nor one whose advert has already paid asks for another
    // advert.
    if (_isLeaving || *_adWasRewarded) return;
    // Level and score are copied now, because by the time the advert ends the popup may show
    // another round.
    const auto reward = [self = Ref<SummaryPopupBase>(this), level = levelName, score = Played().GetScore(),
                         done = _adWasRewarded] {
        // The exchange lets the reward through once, even if it is called twice.
        if (!self || std::exchange(*done, true)) return;
        DebugManager::Log("Watch ad and 2x coins");
        // The day's advert count and the payment belong together and so go into one save.
        M::PP()->SaveAsOne([&] {
            M::PP()->AddDoubleCoinsAdToday();
            self->PayForAd(level, score);
        });
        // The payment above does not depend on the popup being open; only showing it does.
        if (self->IsListed()) self->ShowPayForAd(score);
    };
    M::EM()->OnUserOptToWatchAd(reward, "DoubleCoins");
}

void SummaryPopupBase::Continue() {
    Leave([this] {
        OnContinue();
        M::LM()->StartNextTimeline();
    });
}

void SummaryPopupBase::Replay() {
    Leave([] { M::MM()->ReplayContent(TimelineType::Intro); });
}

void SummaryPopupBase::Confirmation() {
    // Goes around Leave, so neither the curtain nor OnContinue takes part.
    M::MM()->PlayContent(ContentType::MapMenu, ContentType::GamePlay);
    Close();
}

// No quicker than a click, which could not take results away that nobody has seen.
bool SummaryPopupBase::Escape() {
    if (Surroundings::Of(*ceremony->object).takesPointers) Continue();
    return true;
}

void SummaryPopupBase::Leave(std::function<void()> then) {
    // The order matters: a popup that is not listed returns before the flag is set. Once set, it
    // stays so until the next Open.
    if (!IsListed() || std::exchange(_isLeaving, true)) return;
    // Has to come before Leaving starts, or it would stop that as well. It ends a running
    // collection of diamonds.
    StopAllRoutines();
    ceremony->SetEnabled(false);
    StartRoutine(Leaving(std::move(then)));
}

// The curtain falls on game time. The popup stays listed until it is down, so that no pause can come between.
Routine SummaryPopupBase::Leaving(std::function<void()> then) {
    M::LM()->PauseGame(true);
    M::UI()->FadeOut(LEAVING_SECONDS);
    co_await RealSeconds(LEAVING_SECONDS);
    Return();
    then();
}

// Whatever closes it ends the show, and a way back that has begun.
void SummaryPopupBase::Close() {
    // If this comes during the half second of Leaving's wait, `then` is not called.
    StopAllRoutines();
    ceremony->SetEnabled(false);
    Popup::Close();
}
