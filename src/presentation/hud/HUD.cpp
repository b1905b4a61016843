/*
 * Shows the state of the running gameplay: score, progress bar, stars, awards, level name and
 * clock. When enabled it reads everything afresh from the main gameplay, and after that earned
 * points are counted up frame by frame through `ShowScore`, which sets the text and the bar
 * together. `_displayedScore` is what the player sees, and may lag behind the real score until the
 * counts end or `ShowWholeScore` cuts them short. `Init` subscribes to events and picks the clock.
 */
#include "presentation/hud/HUD.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "data/language/LangManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/sheets/main/LevelSheet.h"
#include "engine/animators/Animator.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/tweens/Tweens.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/controls/Slider.h"
#include "level/LevelDisplay.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "level/objectives/SideObjective.h"
#include "presentation/hud/InventoryView.h"
#include "presentation/hud/Slide.h"
#include "ui/UIConfig.h"
#include "ui/UIManager.h"

template class Registered<HUD>;

namespace {

constexpr float COUNT_UP_SECONDS = 2;
constexpr int STAR_COUNT = 3;

void ShowAward(Image* image, Asset<Sprite> sprite) {
    // An award without an image in this form of the HUD is passed over.
    if (!image) return;
    image->sprite = std::move(sprite);
    image->SetEnabled(true);
    Tweens::PunchScale(image->object, {.8f, .8f}, {.realTime = true});
}

Vec3 PositionOf(const Image* image) { return image ? image->object->Position() : Vec3{}; }

}  // namespace

// The last stretch goes on beyond its star. One without width is passed at once.
float ScoreBarValue(int score, std::array<int, 3> thresholds, std::array<float, 3> marks) {
    int from = 0;
    float fromMark = 0;
    for (int star = 0; star < STAR_COUNT; ++star) {
        const int width = thresholds[star] - from;
        // With thresholds 100, 200, 300 and marks .25, .5, .75, a score of 150 is half way through
        // the second stretch and gives .375.
        if (width > 0 && (score < thresholds[star] || star == STAR_COUNT - 1))
            return Clamp01(Lerp(fromMark, marks[star], static_cast<float>(score - from) / width));
        // The maximum keeps the start from falling back when a threshold is lower than the one
        // before it. With 100, 100, 300 the second star has no width, and the last stretch starts
        // at its mark.
        from = std::max(from, thresholds[star]);
        fromMark = marks[star];
    }
    // Reached only when the last stretch has no width, as with three thresholds of 0.
    return fromMark;
}

// With a goal of 200 and a mark of .8, a score of 100 gives .4. Beyond the goal the bar goes on
// past the mark, up to 1.
float GoalBarValue(int score, int goal, float mark) { return goal > 0 ? Clamp01(mark * score / goal) : mark; }

void HUD::Describe(Class<HUD>& table) {
    table.Field<&HUD::inventory>();
    table.Field<&HUD::critterRawImage>();
    table.Field<&HUD::diamondRawImage>();
    table.Field<&HUD::starImages>();
    table.Field<&HUD::starAnimators>();
    table.Field<&HUD::starGoals>();
    table.Field<&HUD::star1Progress>();
    table.Field<&HUD::star2Progress>();
    table.Field<&HUD::star3Progress>();
    table.Field<&HUD::progressSlider>();
    table.Field<&HUD::scoreLabel>();
    table.Field<&HUD::levelLabel>();
    table.Field<&HUD::plusMinusSwitchIcon>();
}

void HUD::Init() {
    // `Init` may be called again: the subscriptions are made once, and the rest is set up anew.
    if (!std::exchange(_initialized, true)) {
        M::EM()->CritterFound.Subscribe(this, &HUD::OnCritterFound);
        M::EM()->SideObjectiveComplete.Subscribe(this, &HUD::OnSideObjectiveComplete);
        M::EM()->LanguageChanged.Subscribe(this, &HUD::ShowLevelName);
    }
    // The last star is left alone. `UpdateProgressBar` reads these active states, so a star hidden
    // here shows no goal either.
    for (int star = 0; star < STAR_COUNT - 1; ++star)
        starAnimators.at(star)->object->SetActive(!C::IF_ENABLE_FREE_TO_PLAY);
    for (Image* award : {critterRawImage, diamondRawImage})
        if (award) award->SetEnabled(false);
    if (plusMinusSwitchIcon) plusMinusSwitchIcon->SetActive(false);
    inventory->Init();
    ChooseClock();
}

void HUD::ChooseClock() {
    for (Clock* candidate : object->FindAllBelow<Clock>(Reach::Everything)) {
        const bool chosen = candidate->clockType == M::UI()->GameSkin()->clockType;
        candidate->object->SetActive(chosen);
        // Winding with 0 gives a speed of 0 and stops the clock, so it stands still until it is
        // wound for a real timeline.
        candidate->Wind(0);
        if (chosen) clock = candidate;
    }
}

void HUD::OnEnabled() {
    const MinigameTimeManagement* const gameplay = M::LM()->MainGameplay();
    if (!gameplay) return;
    // The score is set at once and not counted up, and the stars reached so far are unlocked again
    // one by one.
    ShowScore(gameplay->score);
    for (int star = 1; star <= gameplay->starsReached; ++star) DisplayStar(star);
    if (diamondRawImage) diamondRawImage->object->Parent()->SetActive(gameplay->currentSideObjective);
    ShowLevelName();
    inventory->Activate();
    Show();
}

void HUD::ShowLevelName() {
    const auto& level = M::LM()->levelData;
    if (!level) return;
    const std::string order = std::to_string(level->levelOrder);
    levelLabel->SetText(M::LANG()->ReplaceInTranslation("hud_level_name", LangManager::MARKER_LEVEL_ORDER, order));
}

void HUD::Show() { Needed(object->Get<Slide>()).In(); }

void HUD::Leave() { Needed(object->Get<Slide>()).Out(); }

void HUD::Grow(Vec2 extra) {
    // The size from before the first call is kept, so extras replace each other: 800 wide, then 50
    // and then 20 more, makes 820 and not 870.
    if (!_originalSize) _originalSize = object->SizeDelta();
    object->SetSizeDelta(*_originalSize + extra);
}

void HUD::UpdateScoreLabel(int score) {
    // Takes the points just earned, not the total; `CountUp` adds them to what is displayed.
    if (score <= 0) return;
    Tweens::PunchScale(scoreLabel->object, {.3f, .3f});
    StartRoutine(CountUp(score));
}

// Several run side by side, each with its own points.
Routine HUD::CountUp(int points) {
    const double start = Time::Now();
    for (int counted = 0; counted < points; co_await NextFrame()) {
        const double share = (Time::Now() - start + Time::TOLERANCE) / COUNT_UP_SECONDS;
        // Starts with 1 point at once and is capped at the whole: of 10 points, 6 are due after
        // one second.
        const int due = static_cast<int>(std::min<double>(points, 1 + share * points));
        // Adds only what has become due since the last frame to the shared displayed score.
        // Setting an own total here would wipe out what the other counts have added.
        ShowScore(_displayedScore + due - counted);
        counted = due;
    }
}

void HUD::ShowWholeScore() {
    // The counts have to stop first, or they would add their remaining points on top of the full
    // score.
    StopAllRoutines();
    if (const MinigameTimeManagement* gameplay = M::LM()->MainGameplay()) ShowScore(gameplay->score);
}

void HUD::ShowScore(int score) {
    // The running counts build on this value, so it has to change together with the text.
    _displayedScore = score;
    scoreLabel->SetText(std::to_string(score));
    UpdateProgressBar(score);
}

void HUD::UpdateProgressBar(int targetScore) {
    const MinigameTimeManagement* const gameplay = M::LM()->MainGameplay();
    if (!gameplay) return;
    const std::array thresholds{gameplay->star1Treshold, gameplay->star2Treshold, gameplay->star3Treshold};
    // In free to play only the third threshold counts, and the bar runs straight towards its mark.
    progressSlider->SetValue(C::IF_ENABLE_FREE_TO_PLAY ? GoalBarValue(targetScore, thresholds.back(), star3Progress)
                                                       : ScoreBarValue(targetScore, thresholds,
                                                                       {star1Progress, star2Progress, star3Progress}));

    bool isNextFound = false;
    for (int star = 0; star < STAR_COUNT; ++star) {
        const bool isAhead = starAnimators.at(star)->object->IsActiveSelf() && targetScore < thresholds[star];
        starGoals.at(star)->SetText(std::to_string(thresholds[star]));
        // Shows the goal of the nearest star ahead only. The flag is taken just by a star that is
        // ahead, as `&&` stops before it otherwise: with 100, 200, 300 and a score of 150, the
        // second goal shows and the third does not.
        starGoals.at(star)->object->Parent()->SetActive(isAhead && !std::exchange(isNextFound, true));
    }
}

// It lands in the form that is shown by then.
void HUD::FlyStarIn(int starNumber, Vec3 from) {
    const MinigameTimeManagement* const gameplay = M::LM()->MainGameplay();
    if (!gameplay) return;
    // The arrival captures just the number and asks for the HUD anew, so it does not depend on
    // this one still being there.
    LevelDisplay::Fly({.type = FlyingCanvas::FlyingObjectType::Star,
                       .from = from,
                       .to = GetStarPosition(starNumber),
                       .sprite = M::UI()->GetDifficultyStarSprite(gameplay->currentDifficulty, false),
                       .onArrival = [starNumber] { LevelDisplay::Hud()->DisplayStar(starNumber); }});
}

void HUD::DisplayStar(int starNumber) {
    const MinigameTimeManagement* const gameplay = M::LM()->MainGameplay();
    // Stars are numbered from 1 while the lists start at 0; a number outside 1 to 3 is ignored.
    if (!gameplay || starNumber < 1 || starNumber > STAR_COUNT) return;
    starImages.at(starNumber - 1)->sprite = M::UI()->GetDifficultyStarSprite(gameplay->currentDifficulty, true);
    starAnimators.at(starNumber - 1)->SetTrigger("unlock");
}

void HUD::ToggleCritter(bool shown) {
    // Switches the image's parent, so the award's own enabled state is kept.
    if (critterRawImage) critterRawImage->object->Parent()->SetActive(shown);
}

void HUD::OnCritterFound() {
    ShowAward(critterRawImage, M::UI()->GetDifficultyCritterSprite(M::PP()->GetCurrentDifficulty(), true));
}

void HUD::OnSideObjectiveComplete(SideObjective*, bool success) {
    if (success) ShowAward(diamondRawImage, M::UI()->GetDifficultyDiamondSprite(M::PP()->GetCurrentDifficulty(), true));
}

// The bar is thin, so one rule serves both forms.
Vec3 HUD::GetProgressBarEndPosition() const {
    const Object& bar = *progressSlider->object;
    const float value = progressSlider->Fraction();
    // Uses the same fraction across and upwards, which follows the diagonal. On a bar 400 wide and
    // 10 high, half way is the exact centre, and the ends are just 5 off the middle line.
    return bar.ToWorld({bar.LocalRect().At({value, value}), 0});
}

Vec3 HUD::GetStarPosition(int starNumber) const {
    // A number out of range gives the zero vector, as does a missing image, so callers cannot tell
    // it from a real position there.
    return starNumber >= 1 && starNumber <= STAR_COUNT ? PositionOf(starImages.at(starNumber - 1)) : Vec3{};
}

Vec3 HUD::GetCritterPosition() const { return PositionOf(critterRawImage); }

Vec3 HUD::GetDiamondPosition() const { return PositionOf(diamondRawImage); }
