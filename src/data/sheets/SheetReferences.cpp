/*
 * Goes through sheets that are already loaded, looks up the ids their cells name and reports those
 * that are not found. A Kind pairs a lookup with the words for its message, and RowCheck joins it
 * with the sheet and row to be named. Messages go through the Tell of the sheet that holds the
 * mention, so one text is told once. Apart from inGamePurchasesSheet the sheets are dereferenced
 * without a test, so they must exist before either entry point is called.
 */
#include "data/sheets/SheetReferences.h"

#include "core/C.h"
#include "core/MainManager.h"
#include "data/balance/BalanceConfig.h"
#include "data/balance/BalanceManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/sheets/level/LevelModifiersSheet.h"
#include "data/sheets/main/BalanceSheet.h"
#include "data/sheets/main/ChapterSheet.h"
#include "data/sheets/main/InGamePurchasesSheet.h"
#include "data/sheets/main/LevelSheet.h"
#include "data/sheets/main/MasterValuesSheet.h"
#include "data/sheets/main/UpgradesBalanceSheet.h"
#include "data/sheets/main/UpgradesSheet.h"
#include "engine/base/Enum.h"
#include "engine/base/Strings.h"

namespace {

// Something that a cell can name.
struct Kind {
    // Ends the sentence "..., which is no ", so it is worded without an article.
    std::string_view what;
    bool (*exists)(const MainManager& game, std::string_view id);
};

// A worksheet that lost rows has said so, and is not blamed again for each mention of them.
bool MayList(const auto& sheet, std::string_view id) { return !sheet.IsWhole() || sheet.rows.Contains(id); }

// With free-to-play switched off an additional level passes without a lookup.
bool IsLevel(const MainManager& game, std::string_view id) {
    const bool isOfOtherEdition = !C::IF_ENABLE_FREE_TO_PLAY && LevelSheet::IsLevelAdditional(id);
    return isOfOtherEdition || MayList(*game.levelSheet, id);
}

bool IsEpisode(const MainManager&, std::string_view id) { return PlayerProfile::GetEpisodeData(id) != nullptr; }

// With no current configuration there is nothing to compare with, and every id passes.
bool IsUpgradeKind(const MainManager&, std::string_view id) {
    return !BalanceConfig::Current() || BalanceConfig::Current()->FindUpgrade(id);
}

bool HasUpgradeValues(const MainManager& game, std::string_view id) { return MayList(*game.upgradesBalanceSheet, id); }

bool IsBalanceValue(const MainManager&, std::string_view name) { return BalanceManager::IsValueName(name); }

bool IsKnownModifier(const MainManager&, std::string_view modifier) { return SheetReferences::IsModifier(modifier); }

constexpr Kind LEVEL{"level of the Levels worksheet", IsLevel};
constexpr Kind EPISODE{"episode of any season", IsEpisode};
constexpr Kind UPGRADE_KIND{"kind of upgrade of the balance configuration", IsUpgradeKind};
constexpr Kind UPGRADE_VALUES{"row of the UpgradesBalance worksheet", HasUpgradeValues};
constexpr Kind BALANCE_VALUE{"balance value", IsBalanceValue};
constexpr Kind MODIFIER{"balance value or parameter of an object", IsKnownModifier};

struct RowCheck {
    // An empty cell names nothing, and is in order.
    bool Need(const Kind& kind, std::string_view id, std::string_view column) const {
        if (id.empty() || kind.exists(game, id)) return true;
        // Row and column are part of the text, so one wrong id in two rows gives two messages,
        // while checking the same sheet object again gives none.
        sheet.Tell(SheetTarget::Report::PromptWarning, Concat(sheet.Name(), ": Row ", row, " names ", Quoted(id),
                                                              " under ", column, ", which is no ", kind.what));
        return false;
    }

    const MainManager& game;
    const SheetTarget& sheet;
    int row;
};

void CheckChapters(const MainManager& game) {
    for (const auto& [name, chapter] : game.chapterSheet->rows) {
        const RowCheck row{game, *game.chapterSheet, chapter.sheetRow};
        row.Need(EPISODE, chapter.episode, "#episode");
        for (const std::string& level : chapter.levels) row.Need(LEVEL, level, "#levels");
    }
}

void CheckUpgrades(const MainManager& game) {
    for (const auto& [id, offer] : game.upgradesSheet->rows) {
        const RowCheck row{game, *game.upgradesSheet, offer.sheetRow};
        // The values are looked for only when the kind is known, so a misspelt id gives one
        // message and not two.
        if (row.Need(UPGRADE_KIND, offer.upgradeId, "#upgradeId"))
            row.Need(UPGRADE_VALUES, offer.upgradeId, "#upgradeId");
        row.Need(LEVEL, offer.unlockLevel, "#unlockLevel");
        // The columns count from 1 and the getters from 0: level 2 reads index 1 and is reported
        // under "#recommendationLevel2".
        for (const int level : {1, 2, 3}) {
            row.Need(LEVEL, offer.GetRecommendationForLevel(level - 1), Concat("#recommendationLevel", level));
            row.Need(EPISODE, offer.GetEpisodeForLevel(level - 1), Concat("#episodeLevel", level));
        }
    }
    // The same ids from the other side: rows of values for a kind that the configuration does not
    // have.
    for (const auto& [kind, values] : game.upgradesBalanceSheet->rows)
        RowCheck{game, *game.upgradesBalanceSheet, values.sheetRow}.Need(UPGRADE_KIND, kind, "#upgradeId");
}

void CheckBalance(const MainManager& game) {
    for (const auto& [name, values] : game.balanceSheet->rows)
        RowCheck{game, *game.balanceSheet, values.sheetRow}.Need(BALANCE_VALUE, name, "#parameter");
}

// These readers tell of a number when they are first asked for it.
void AskForNumbers(const MainManager& game) {
    // The results are dropped, as the calls are made for their messages alone.
    for (const auto& [id, cell] : game.masterValuesSheet->rows)
        if (!id.empty()) game.masterValuesSheet->GetValue(id);
    // This sheet may be absent, and one that is not whole is not asked.
    if (game.inGamePurchasesSheet && game.inGamePurchasesSheet->IsWhole())
        game.inGamePurchasesSheet->LoadPriceToKeepPlaying();
}

}  // namespace

bool SheetReferences::IsModifier(std::string_view modifier) {
    // Without an '@' find gives npos and substr keeps the whole text: "critterShowTime" stays as
    // it is, while "cookingTime@Oven" becomes "cookingTime". The part after the '@' is not
    // checked.
    const std::string_view name = modifier.substr(0, modifier.find('@'));
    // The two differ only when there was an '@', so the bare name of a parameter that is no
    // balance value is refused.
    return BalanceManager::IsValueName(name) || (name != modifier && ParseEnum<Parameter>(name));
}

void SheetReferences::CheckMainSheets(const MainManager& game) {
    CheckChapters(game);
    CheckUpgrades(game);
    CheckBalance(game);
    AskForNumbers(game);
}

void SheetReferences::CheckLevelSheets(const MainManager& game) {
    const LevelModifiersSheet& sheet = *game.levelModifiersSheet;
    // RowOf knows every name met here, since the sheet stores the row together with the value.
    for (const auto& [name, value] : sheet.levelModifiers)
        RowCheck{game, sheet, sheet.RowOf(name)}.Need(MODIFIER, name, "#modifier");
}
