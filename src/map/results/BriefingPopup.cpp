/*
 * Fills the briefing for one level and hands the player's answer back to whoever opened it. Open
 * finds the level's row, lets one method for each section set its widgets from the row and the
 * saved record, and then shows the popup. Play and Return end it: each closes the popup through
 * the base class and runs its own stored action. In free-to-play the sections speak of
 * difficulties, goals and boosters, otherwise of star captions and the best score.
 */
#include "map/results/BriefingPopup.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "data/language/LangManager.h"
#include "data/profile/LevelData.h"
#include "data/profile/ProfileContent.h"
#include "engine/data/Class.h"
#include "engine/widgets/controls/Button.h"
#include "level/BoosterManager.h"
#include "map/navbar/NavbarPopup.h"
#include "map/results/BriefingStar.h"
#include "map/results/LevelPreview.h"
#include "meta/economy/CurrencyCanvas.h"
#include "meta/shop/BoosterChoice.h"
#include "ui/UIManager.h"
#include "ui/widgets/Text.h"

template class Registered<BriefingPopup>;

namespace {

constexpr const char* DIFFICULTY_CAPTIONS[] = {"ui_easy", "ui_medium", "ui_hard"};

bool IsMysteryRow(const LevelSheetData& row) { return row.type == C::MYSTERY_LOCATION_TAG; }

// A level that the save does not know has nothing won.
PlayerProfile::LevelData RecordOf(const LevelSheetData& row) {
    const auto record = M::PP()->GetLevelData(row.level);
    return record ? *record : PlayerProfile::LevelData();
}

// In free-to-play a mark that the difficulty has is needed for a win, and one that it lacks is locked until it is won.
BriefingStar::Look BonusLook(int wonOn, bool isOffered, Asset<Sprite> sprite) {
    // A negative wonOn means not won. A mark won before keeps its sprite and shows no lock, even
    // when the present difficulty does not offer it.
    return {.won = wonOn >= 0 ? std::move(sprite) : nullptr,
            .locked = !isOffered && wonOn < 0,
            .isGoal = C::IF_ENABLE_FREE_TO_PLAY && isOffered};
}

}  // namespace

void BriefingPopup::Describe(Class<BriefingPopup>& table) {
    table.Base<Popup>();
    table.Field<&BriefingPopup::contentText>();
    table.Field<&BriefingPopup::stars>();
    table.Field<&BriefingPopup::critter>();
    table.Field<&BriefingPopup::diamond>();
    table.Field<&BriefingPopup::pointsMarker>();
    table.Field<&BriefingPopup::score>();
    table.Field<&BriefingPopup::starsLayout>();
    table.Field<&BriefingPopup::bonusesLayout>();
    table.Field<&BriefingPopup::minigamePreview>();
    table.Field<&BriefingPopup::boosters>();
    table.Field<&BriefingPopup::upgradesShopButton>();
    table.Field<&BriefingPopup::upgradeShopNotification>();
    table.Field<&BriefingPopup::playButton>();
    table.Field<&BriefingPopup::choiceButtons>();
    table.Field<&BriefingPopup::choiceButtonYes>();
    table.Field<&BriefingPopup::choiceButtonNo>();
    table.Operation("Play", &BriefingPopup::Play);
    table.Operation("OnUpgradesShopClick", &BriefingPopup::OnUpgradesShopClick);
}

void BriefingPopup::Open(std::string levelID, int difficulty, Action onPlay, Action onBack) {
    // The row is looked up before anything is changed, so an undeclared level leaves the shown
    // content and the stored actions as they were.
    const LevelSheetData* const row = M::MM()->levelSheet->rows.Find(levelID);
    if (!row) return DebugManager::PromptWarning(Concat("Level ", levelID, " not declared"));
    currentlyShownLevelID = levelID;
    _onPlay = std::move(onPlay);
    _onBack = std::move(onBack);

    header->SetText(Concat(M::LANG()->Item(IsMysteryRow(*row) ? "mysteryLocation" : "level"), ' ', row->levelOrder));
    contentText->SetKey("ui_briefing_content_" + levelID);
    ShowStars(*row, difficulty);
    ShowBonuses(*row, difficulty);
    ShowScores(*row, difficulty);
    ShowBoosters(*row);
    ShowUpgradesButton();
    // A choice left over from an earlier opening is replaced by the play button; a caller that
    // wants the choice has to ask for it after Open.
    ShowChoiceButtons(false);
    M::UI()->currencyCanvas->HighlightCurrencies({PurchaseManager::PriceCurrency::Hearts});

    Open();
    M::EM()->OnBriefingPopupOpen(levelID);
}

// A mystery level swaps the star row for its picture and returns early, so the stars keep whatever
// they showed last while hidden.
void BriefingPopup::ShowStars(const LevelSheetData& row, int difficulty) {
    starsLayout->SetActive(!IsMysteryRow(row));
    minigamePreview->object->SetActive(IsMysteryRow(row));
    if (IsMysteryRow(row)) return minigamePreview->Show(row.level);

    const bool freeToPlay = C::IF_ENABLE_FREE_TO_PLAY;
    const auto wonOn = RecordOf(row).stars;
    // In free-to-play the index is itself a difficulty. At difficulty 1 with only star 0 won, star
    // 0 gets its sprite, star 1 is the goal and star 2 is locked. Otherwise nothing is locked or a
    // goal, and the sprite follows the difficulty that the star was won on.
    for (int index = 0; index < std::ssize(wonOn); ++index) {
        const bool isWon = wonOn[index] >= 0;
        stars.at(index)->Show(
            {.won = isWon ? M::UI()->GetDifficultyStarSprite(freeToPlay ? 1 : wonOn[index], false) : nullptr,
             .locked = freeToPlay && index > difficulty,
             .isGoal = freeToPlay && index == difficulty && !isWon});
        stars[index]->SetCaption(freeToPlay ? DIFFICULTY_CAPTIONS[index] : row.Star(index, difficulty));
    }
}

void BriefingPopup::ShowBonuses(const LevelSheetData& row, int difficulty) {
    const UIManager& ui = *M::UI();
    const PlayerProfile::LevelData record = RecordOf(row);
    const bool isAlone = !ProfileContent::IsMultiplayer();
    critter->object->SetActive(isAlone && !IsMysteryRow(row));
    critter->Show(
        BonusLook(record.critter, row.HasCritter(difficulty), ui.GetDifficultyCritterSprite(record.critter, false)));
    // Unlike the critter, the diamond may also show for a mystery level. It appears when the level
    // has an objective at all, and BonusLook then locks it if this difficulty lacks one and it is
    // not yet won.
    diamond->object->SetActive(isAlone && row.LevelHasObjective());
    diamond->Show(BonusLook(record.diamond, row.HasObjectiveOnDifficulty(difficulty),
                            ui.GetDifficultyDiamondSprite(record.diamond, false)));
    diamond->SetCaption(IsMysteryRow(row) ? "ui_briefing_solve" : "ui_briefing_task");
    // This reads the diamond's own active flag, so it has to follow the line that sets it. A
    // mystery level without a shown diamond hides the whole layout.
    bonusesLayout->SetActive(!IsMysteryRow(row) || diamond->object->IsActiveSelf());
}

void BriefingPopup::ShowScores(const LevelSheetData& row, int difficulty) {
    pointsMarker->object->SetActive(C::IF_ENABLE_FREE_TO_PLAY && !IsMysteryRow(row));
    pointsMarker->Show({.isGoal = true});
    // The replayable difficulty has a threshold of its own in the row; the others use their third
    // star, at index 2.
    pointsMarker->SetCaption(difficulty == C::REPLAYABLE_DIFFICULTY ? row.starReplayable : row.Star(2, difficulty));
    score->object->SetActive(!C::IF_ENABLE_FREE_TO_PLAY && !IsMysteryRow(row));
    score->SetCaption(ToText(RecordOf(row).bestScore));
}

void BriefingPopup::ShowBoosters(const LevelSheetData& row) {
    // The choice is filled while its object is active, and is asked whether it is empty only after
    // Show has been given the level's type.
    boosters->object->SetActive(true);
    boosters->Show(row.type);
    boosters->object->SetActive(C::IF_ENABLE_FREE_TO_PLAY && !boosters->IsEmpty());
}

void BriefingPopup::ShowUpgradesButton() {
    if (!upgradesShopButton) return;
    const NavbarPopup& navbar = *M::UI()->navbarPopup;
    upgradesShopButton->SetActive(C::IF_ENABLE_FREE_TO_PLAY && navbar.canOpenUpgradesShop);
    upgradeShopNotification->SetActive(navbar.UpgradeShopNotificationActive());
}

void BriefingPopup::OnUpgradesShopClick() {
    M::UI()->navbarPopup->OpenUpgradesShop();
    upgradeShopNotification->SetActive(false);
}

// An empty action leaves the handler of its button untouched, so hiding the choice does not clear
// what was set before.
void BriefingPopup::ShowChoiceButtons(bool shown, Action onYes, Action onNo) {
    choiceButtons->SetActive(shown);
    playButton->SetActive(!shown);
    if (onYes) choiceButtonYes->onClick.Set(this, std::move(onYes));
    if (onNo) choiceButtonNo->onClick.Set(this, std::move(onNo));
}

// The booster comes last, since a change of content puts away the one that was chosen before.
void BriefingPopup::Play() {
    if (!IsListed()) return;
    // Taking the action out of the member keeps it from running twice and lets it open this popup
    // again with new actions. The base Return is called because the one of this class would run
    // the back action.
    const Action start = std::exchange(_onPlay, {});
    const BoosterData* const booster = boosters->Chosen();
    Popup::Return();
    if (start) start();
    if (booster) M::BoosterManager()->SetBooster(booster->id);
}

void BriefingPopup::Close() {
    Popup::Close();
    // The balances come back only on the map; when other content is current, the canvas is left
    // alone.
    if (M::MM()->GetContentType() == ContentType::MapMenu) M::UI()->currencyCanvas->Show(true, true);
}

void BriefingPopup::Return() {
    if (!IsListed()) return;
    Popup::Return();
    // The member is emptied before the action runs, so the action may store a new one by opening
    // the popup again.
    if (const Action back = std::exchange(_onBack, {})) back();
}

bool BriefingPopup::Escape() {
    // The answer is true even when the popup is not listed and Return does nothing.
    Return();
    return true;
}

// The shop may cover it meanwhile, and shows balances of its own.
void BriefingPopup::Refresh() {
    if (IsInFront()) M::UI()->currencyCanvas->HighlightCurrencies({PurchaseManager::PriceCurrency::Hearts});
    boosters->Refresh();
}
