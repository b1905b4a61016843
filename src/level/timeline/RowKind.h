#pragma once

#include <span>

#include "level/timeline/Timeline.h"

// Whom a row fetches into the level. Guests may be drawn from a group; the others are named.
enum class Brings { Nobody, Cast, Operatives, Guests };

// Where the row after this one goes, unless it begins with a joint.
enum class NextRow { AsJoined, SameBlock, NewBlock };

// A keyword of the scripts, and how its rows become events.
struct RowKind {
    static constexpr std::string_view BREAK = "BREAK";

    static std::span<const RowKind> All();
    static const RowKind& Of(std::string_view keyword);  // for an unknown one, the kind that says so
    bool IsKnown() const;

    // Of the row that the timeline is building: one as a rule, none for a row that only marks or extends something.
    Timeline::Events CreateEvents(Timeline& timeline, TimelineSheet::Row row) const;

    std::string_view keyword;
    Timeline::Events (*make)(Timeline&, TimelineSheet::Row, std::string customerId);
    Brings brings = Brings::Nobody;
    NextRow nextRow = NextRow::AsJoined;
    std::string_view obsolete = {};  // the warning of an old name
};
