/*
 * Fills the smaller summary, with a level preview, one star and a crown. ShowResult prepares them,
 * and the controller's operations then fill the star and land the crown. Opening, diamonds and
 * leaving come from the base class.
 */
#include "map/results/SummaryPopupML.h"

#include "core/M.h"
#include "data/profile/LevelData.h"
#include "data/sheets/main/LevelSheet.h"
#include "engine/data/Class.h"
#include "level/MinigameTimeManagement.h"
#include "map/results/LevelPreview.h"
#include "map/results/SummaryAward.h"
#include "ui/UIManager.h"

template class Registered<SummaryPopupML>;

void SummaryPopupML::Describe(Class<SummaryPopupML>& table) {
    table.Base<SummaryPopupBase>();
    table.Field<&SummaryPopupML::star>();
    table.Field<&SummaryPopupML::crown>();
    table.Field<&SummaryPopupML::minigamePreview>();
    table.Operation("AnimateFillStar", &SummaryPopupML::AnimateFillStar);
    table.Operation("AnimateObjective", &SummaryPopupML::AnimateObjective);
    table.Operation("AnimateLevelComplete", [](SummaryPopupML& popup) { popup.PlayLevelCompleteAnimation(); });
}

void SummaryPopupML::ShowResult() {
    minigamePreview->Show(levelName);
    // Only the sprite is given, so lock, threshold and prize keep their defaults. The star is gold
    // on every difficulty, while the crown follows the one played.
    star->Prepare({.sprite = M::UI()->StarGoldSprite()});
    crown->object->SetActive(Row().LevelHasObjective());
    crown->Prepare({.sprite = M::UI()->GetDifficultyDiamondSprite(Played().currentDifficulty, false)});
}

// By the record, not by the score: a level that is all story has none, and gives its star all the same.
void SummaryPopupML::AnimateFillStar() { star->Fill(M::PP()->GetLevelData(levelName)->stars[0] >= 0 ? 1 : 0); }

void SummaryPopupML::AnimateObjective() {
    // ShowResult hides the crown where the level has no objective, and then nothing lands.
    if (crown->object->IsActiveSelf()) crown->Land();
}

void SummaryPopupML::PayForAd(const std::string&, int score) {
    M::PP()->AddVirtualCurrency(score, "LevelComplete", "DoubleCoinsForAd");
}

// Leaves the way a click on Continue would, and does nothing if the popup is already leaving.
void SummaryPopupML::ShowPayForAd(int) { Continue(); }
