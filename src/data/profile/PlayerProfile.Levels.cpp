/*
 * Turns level ids into numbers, places and neighbours, and filters the saved records by game mode.
 * The numbering walks the sheet rows through lazy views, where PlaceOf and IdAt are opposites: one
 * turns an id into its place, the other a place into its id. The type in the sheet decides for
 * rows, while the type stored in the record decides for saved levels. The coroutines at the end
 * read story sheets and report through a callback, as a download may take several frames.
 */
#include <algorithm>
#include <ranges>

#include "core/C.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/delivery/CustomEngineWebRequest.h"
#include "data/IdParts.h"
#include "data/LevelId.h"
#include "data/profile/ProfileContent.h"
#include "data/profile/Slot.h"
#include "level/LevelManager.h"
#include "level/timeline/TimelineSheet.h"

using ProfileContent::IsMultiplayer;
using ProfileContent::LevelRows;

namespace {

bool IsMultiplayerRow(const LevelSheetData& row) { return row.type == C::MULTIPLAYER_LEVEL_TAG; }
bool AnyRow(const LevelSheetData&) { return true; }

// The ids of the rows that `counts` takes, in sheet order.
auto IdsOf(auto counts) {
    // Nothing is collected: the rows are walked anew each time the view is read. A filter view
    // can't be iterated as const, so the helpers below take it by auto&&.
    return LevelRows() | std::views::values | std::views::filter(counts) |
           std::views::transform(&LevelSheetData::level);
}

auto NumberedIdsOf(auto counts) {
    // Ids that begin with "0_" take up no number. With rows "0_1", "1_1" and "1_2", the last has
    // number 2.
    return IdsOf([counts](const LevelSheetData& row) { return !row.level.starts_with("0_") && counts(row); });
}

// Places count from 1.
std::optional<int> PlaceOf(auto&& ids, std::string_view levelId) {
    for (int place = 1; const std::string& id : ids) {
        if (id == levelId) return place;
        ++place;
    }
    return {};
}

std::string IdAt(auto&& ids, int place) {
    for (int at = 1; const std::string& id : ids)
        if (at++ == place) return id;
    return {};
}

// `part` is "Intro" or "Outro". A level without a row has no story.
Routine ReadStory(std::string levelId, std::string part, TimelineSheet* script) {
    // The id and part are taken by value because the coroutine may go on after the caller's
    // temporaries are gone. The script must outlive the reading, and stays untouched when there is
    // no row or resource.
    const LevelSheetData* const row = LevelRows().Find(levelId);
    if (!row) co_return;
    const std::string document = row->storyDoc, worksheet = Concat(part, ' ', LevelId(levelId).Script());
    if (C::IF_ONLINE_MODE) {
        const SheetReader::Request request = SheetReader::GetWWW(document, worksheet);
        while (!request->IsDone()) co_await NextFrame();
        SheetReader::LoadSheet(request->GetData(), *script);
    } else if (const auto resource = SheetReader::GetResourceWWW(document, worksheet)) {
        SheetReader::LoadSheet(resource->text, *script);
    }
}

}  // namespace

bool PlayerProfile::IsLevelAdditional(std::string_view levelId) { return LevelId::IsAdditional(levelId); }

std::string PlayerProfile::GetAdditionalLevelLetter(std::string_view levelId) {
    return levelId.empty() ? "" : ToText(levelId.back());
}

std::string PlayerProfile::GetLevelLetter(std::string_view levelId) { return LevelId(levelId).letter; }
int PlayerProfile::LevelNameToInt(std::string_view levelId) { return ParseInt(LevelId(levelId).number).value_or(0); }
int PlayerProfile::GetLocationFromLevelName(std::string_view levelId) { return LevelId(levelId).location.value_or(0); }
std::string PlayerProfile::GetLocationNameFromLocationNumber(int location) {
    return Concat("location_name_", location);
}

std::string PlayerProfile::GetLocationNameFromLevelName(std::string_view levelId) {
    return GetLocationNameFromLocationNumber(GetLocationFromLevelName(levelId));
}

int PlayerProfile::GetLocationNumberFromName(std::string_view locationName) {
    return IdNumber(locationName, 2).value_or(0);
}

std::string PlayerProfile::GetLocationTwoDigitNumberFromName(std::string_view locationName) {
    std::string number = IdPart(locationName, 2);
    // "location_name_3" gives "03", and a missing part gives "00". The size check also keeps the
    // unsigned subtraction from wrapping for longer numbers.
    if (number.size() < 2) number.insert(0, 2 - number.size(), '0');
    return number;
}

std::string PlayerProfile::GetLevelType(std::string_view levelId) {
    const LevelSheetData* row = LevelRows().Find(levelId);
    return row ? row->type : "";
}

bool PlayerProfile::CheckIfSingleplayerOrMultiplayerLevel(std::string_view levelType) {
    // An empty type passes too, and that is what GetLevelType returns for a level without a row.
    return levelType.empty() || levelType == C::SINGLEPLAYER_LEVEL_TAG || levelType == C::MULTIPLAYER_LEVEL_TAG;
}

std::string PlayerProfile::GetDefaultLevelName() {
    return IsMultiplayer() ? Slot::DEFAULT_MULTIPLAYER_LEVEL : Slot::DEFAULT_LEVEL;
}

std::string PlayerProfile::GetDefaultLevelIndex() { return LevelId(GetDefaultLevelName()).number; }
int PlayerProfile::GetStartLevelNumber() { return LevelNameToInt(GetDefaultLevelName()); }

int PlayerProfile::GetLevelNumber(std::string_view levelId, bool countOnlySameType) {
    // -1 marks a level that has no number, be it unlisted or one of the "0_" ids.
    if (!countOnlySameType) return PlaceOf(NumberedIdsOf(AnyRow), levelId).value_or(-1);
    const auto kind = LevelManager::GetLevelType(levelId);
    const auto isOfKind = [kind](const LevelSheetData& row) { return LevelManager::GetLevelType(row.level) == kind; };
    return PlaceOf(NumberedIdsOf(isOfKind), levelId).value_or(-1);
}

int PlayerProfile::GetMultiplayerLevelNumber(std::string_view levelId) {
    return PlaceOf(NumberedIdsOf(IsMultiplayerRow), levelId).value_or(-1);
}

std::string PlayerProfile::GetLevelByNumber(int number) { return IdAt(NumberedIdsOf(AnyRow), number); }
std::string PlayerProfile::GetLevelMultiplayerByNumber(int number) {
    return IdAt(NumberedIdsOf(IsMultiplayerRow), number);
}

std::string PlayerProfile::GetLevelByOrder(int order) {
    // The first row with this order wins. "0_" levels can be found here, unlike by number.
    return IdAt(IdsOf([order](const LevelSheetData& row) { return row.levelOrder == order; }), 1);
}

std::string PlayerProfile::GetOffsetLevel(std::string_view levelId, int offset) {
    const bool multiplayer = IsMultiplayer();
    auto ids = IdsOf([multiplayer](const LevelSheetData& row) { return IsMultiplayerRow(row) == multiplayer; });
    // Neighbours are sought among rows of the current mode only. An unlisted id counts as place 0,
    // so offset 1 leads to the first level; from the first level, offset -1 gives place 0 and an
    // empty id.
    return IdAt(ids, PlaceOf(ids, levelId).value_or(0) + offset);
}

std::shared_ptr<PlayerProfile::LevelData> PlayerProfile::GetLevelData(std::string_view levelId) const {
    // The caller shares the record with the slot, so changes made through it are part of the next
    // save.
    return GetAllLevels().Get(levelId);
}

const PlayerProfile::Levels& PlayerProfile::GetAllLevels() const { return GetSelectedSlot().levels; }

PlayerProfile::Levels PlayerProfile::GetSingleplayerLevels() const {
    // Works on a copy, so the slot keeps its full map. A record with an empty type stays in and
    // counts as singleplayer.
    Levels levels = GetAllLevels();
    levels.RemoveIf([](const auto& entry) { return entry.second->levelType == C::MULTIPLAYER_LEVEL_TAG; });
    return levels;
}

PlayerProfile::Levels PlayerProfile::GetMultiplayerLevels() const {
    Levels levels = GetAllLevels();
    levels.RemoveIf([](const auto& entry) { return entry.second->levelType != C::MULTIPLAYER_LEVEL_TAG; });
    return levels;
}

PlayerProfile::Levels PlayerProfile::GetLevels() const {
    return IsMultiplayer() ? GetMultiplayerLevels() : GetSingleplayerLevels();
}

std::string PlayerProfile::GetLastLevel() const { return GetSelectedSlot().lastSingleplayerLevelName; }

bool PlayerProfile::IsIntroEnabled() {
    const std::string& intro = M::MM()->introLevel;
    // A blank setting means no intro, and a name counts only if the sheet has a row for it.
    return !Trim(intro).empty() && LevelRows().Contains(intro);
}

Routine PlayerProfile::GameIntroHasAnyContent(std::function<void(bool)> result) {
    // The sheet lives in the coroutine's frame, so the pointer given to ReadStory stays good
    // across the wait.
    TimelineSheet intro;
    Routine reading = ReadStory(M::MM()->introLevel, "Intro", &intro);
    co_await reading;
    result(LevelManager::IsSheetValid(&intro));
}

Routine PlayerProfile::GameOutroHasAnyContent(std::function<void(bool)> result, bool checkOnlyIntroSheet) {
    // Declared before the routines so that they are destroyed after them, since the routines hold
    // pointers to these sheets.
    TimelineSheet intro, outro;
    Routine readIntro = ReadStory(M::MM()->outroLevel, "Intro", &intro);
    Routine readOutro = ReadStory(M::MM()->outroLevel, "Outro", &outro);
    co_await readIntro;
    // When only the intro counts, the result doesn't wait for the outro; otherwise both sheets
    // must be valid.
    if (!checkOnlyIntroSheet) co_await readOutro;
    result(LevelManager::IsSheetValid(&intro) && (checkOnlyIntroSheet || LevelManager::IsSheetValid(&outro)));
    co_await NextFrame();
}
