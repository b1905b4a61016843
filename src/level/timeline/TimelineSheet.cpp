#include "level/timeline/TimelineSheet.h"

#include <algorithm>

#include "core/C.h"
#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/sheets/SheetReader.h"
#include "engine/base/Strings.h"
#include "world/paths/StoryGrid.h"

namespace {

constexpr char CUSTOMER_ID_MARK = '#';

bool IsDigits(std::string_view text) { return !text.empty() && text.find_first_not_of("0123456789") == text.npos; }

}  // namespace

const std::string& TimelineSheet::Item(const std::vector<std::string>& cell, size_t index) {
    static const std::string NONE;
    return index < cell.size() ? cell[index] : NONE;
}

std::string TimelineSheet::Row::Keyword() const {
    std::string_view keyword = ev;
    if (keyword.ends_with(JOINT)) keyword.remove_suffix(JOINT.size());
    if (keyword.starts_with(JOINT)) keyword.remove_prefix(JOINT.size());
    return std::string(keyword);
}

bool TimelineSheet::Row::HasArg(std::string_view word) const { return std::ranges::count(args, word) > 0; }

std::string TimelineSheet::Row::TakeCustomerId() {
    const auto isId = [](const std::string& word) { return word.starts_with(CUSTOMER_ID_MARK); };
    const auto last = std::find_if(actors.rbegin(), actors.rend(), isId);
    std::string id = last == actors.rend() ? "" : *last;
    std::erase_if(actors, isId);
    return id;
}

void TimelineSheet::AddRow(const SheetRow& row) {
    const auto words = [&](std::string_view column) {
        return SheetReader::BuildArrayOfStrings(row, _columnNames.Find(column));
    };
    const auto text = [&](std::string_view column) { return Join(words(column), " "); };
    data.push_back({
        .ev = text("#event"),
        .actors = words("#actor"),
        .args = words("#arg"),
        .places = words("#place"),
        .conditions = words("#cond"),
        .delay = ParseFloat(text("#delay")).value_or(0),
        .duration = ParseFloat(text("#duration")).value_or(-1),
        .text = text("#text"),
        .textModifier = text("#textModifier"),
    });
}

std::optional<Vec3> TimelineSheet::TryParseLocation(std::string_view place) {
    if (place.empty()) return Vec3(StoryGrid::TOP_LEFT.x, StoryGrid::TOP_LEFT.y, 0);
    const auto pieces = Split(place, '+');
    const auto cell = TryParseAddress(pieces[0]);
    const auto offset = pieces.size() > 1 ? TryParseCoords(pieces[1]) : Vec3();
    if (!cell || !offset) return {};
    return *cell + *offset;
}

std::optional<Vec3> TimelineSheet::TryParseAddress(std::string_view cell) {
    if (cell.empty() || !IsDigits(cell.substr(1))) return {};
    const char letter = ToLower(cell).front();
    const auto number = ParseInt(cell.substr(1));
    if (letter < 'a' || letter > 'z' || !number) return {};
    const Vec2 middle = StoryGrid::CellCenter(letter - 'a', *number - 1);
    return Vec3(middle.x, middle.y, 0);
}

std::optional<Vec3> TimelineSheet::TryParseCoords(std::string_view offset) {
    if (!offset.starts_with('(') || !offset.ends_with(')')) return {};
    auto numbers = Split(offset.substr(1, offset.size() - 2), ':');
    if (numbers.size() > 3) return {};
    numbers.resize(3);
    const auto right = ParseInt(numbers[0]), down = ParseInt(numbers[1]);
    const auto depth = numbers[2].empty() ? 0.f : ParseFloat(numbers[2]);
    if (!right || !down || !depth) return {};
    constexpr float UNIT = C::PIXEL_PER_UNIT;
    return Vec3(*right / UNIT, *down / -UNIT, *depth);
}

bool TimelineSheet::AnyEventConditionMet(const std::vector<std::string>& conditions) {
    const auto holds = [](const std::string& text) {
        const auto condition = TryParseCondition(text);
        if (!condition) DebugManager::LogError(Concat("Couldn't parse condition from sheets (", text, ")"));
        return condition && condition->type == COND_DIFFICULTY && CheckDifficulty(condition->wantedValues);
    };
    return conditions.empty() || std::ranges::any_of(conditions, holds);
}

std::optional<TimelineSheet::Condition> TimelineSheet::TryParseCondition(std::string_view condition) {
    const size_t opening = condition.find('('), closing = condition.find(')');
    if (closing == condition.npos || closing < opening) return {};
    return Condition{std::string(condition.substr(0, opening)),
                     Split(condition.substr(opening + 1, closing - opening - 1), ',')};
}

bool TimelineSheet::CheckDifficulty(const std::vector<std::string>& wantedValues) {
    std::vector<ptrdiff_t> difficulties;
    std::vector<std::string_view> editions;
    for (const std::string& value : wantedValues) {
        const auto letter = std::ranges::find(DIFFICULTIES, value);
        if (letter != std::end(DIFFICULTIES)) difficulties.push_back(letter - DIFFICULTIES);
        if (value == GAMETYPE_F2P || value == GAMETYPE_PREMIUM) editions.push_back(value);
    }
    if (editions.size() > 1)
        DebugManager::LogError(
            "There is more than 1 argument determining gametype in diff condition (premium/f2p).Only the first will be "
            "used. To use condition in every gametype, don't use gametype parameters.");
    if (!editions.empty() && (editions.front() == GAMETYPE_F2P) != C::IF_ENABLE_FREE_TO_PLAY) return false;
    return difficulties.empty() || std::ranges::count(difficulties, M::PP()->GetCurrentDifficulty()) > 0;
}
