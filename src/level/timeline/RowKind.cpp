#include "level/timeline/RowKind.h"

#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "level/timeline/rows/CastRows.h"
#include "level/timeline/rows/PresentationRows.h"
#include "level/timeline/rows/SetUpRows.h"
#include "level/timeline/rows/TimelineEventMINIGAME.h"
#include "level/timeline/rows/TimelineEventORDER.h"
#include "level/timeline/rows/TimelineEventVIDEO.h"
#include "level/timeline/rows/TutorialRows.h"
#include "level/timeline/rows/WorldRows.h"
#include "minigames/MinigameManager.h"

namespace {

using Events = Timeline::Events;
using Row = TimelineSheet::Row;

std::string WithLine(const Timeline& timeline, std::string_view message) {
    return DebugManager::TimelineMessage(timeline.type, timeline.currentEventIndex, message, {});
}

template <class Kind>
Events One(Timeline& timeline, Row row, std::string) {
    return {std::make_shared<Kind>(timeline, std::move(row))};
}

Events NoEvent(Timeline&, Row, std::string) { return {}; }

Events Unknown(Timeline& timeline, Row row, std::string) {
    const auto event = std::make_shared<TimelineEventDummy>(timeline, std::move(row));
    event->Error("Unrecognized timeline event name", event->row.Keyword());
    return {event};
}

Events SpawnEach(Timeline& timeline, Row row, std::string) {
    Events events;
    for (size_t actor = 0; actor < std::max<size_t>(1, row.actors.size()); ++actor)
        events.push_back(std::make_shared<TimelineEventSPAWN>(timeline, row, actor));
    return events;
}

Events GuestOrder(Timeline& timeline, Row row, std::string customerId) {
    return {std::make_shared<TimelineEventORDER>(timeline, std::move(row), std::move(customerId))};
}

Events TableOrder(Timeline& timeline, Row row, std::string customerId) {
    if (row.places.empty()) row.places = {"TABLE"};
    return GuestOrder(timeline, std::move(row), std::move(customerId));
}

Events FurtherOrder(Timeline& timeline, Row row, std::string) {
    const Events& earlier = timeline.AllEvents();
    if (auto* order = earlier.empty() ? nullptr : dynamic_cast<TimelineEventORDER*>(earlier.back().get())) {
        order->Extend(row, timeline.currentEventIndex);
    } else {
        DebugManager::TellScriptError(WithLine(
            timeline,
            "Row has no #event specified, so it tried to extend ORDER, but previous event is not of type ORDER"));
    }
    return {};
}

Events NestedMinigame(Timeline& timeline, Row row, std::string) {
    if (Minigame* const minigame = M::MGM()->Find(row.Arg()))
        return {std::make_shared<TimelineEventMINIGAME>(timeline, std::move(row), minigame)};
    const auto reason = row.args.empty() ? " missing arg, skipping" : " cannot find QTE, skipping";
    DebugManager::PromptWarning(WithLine(timeline, row.Keyword() + reason));
    return {};
}

// docs/levels.md tells the cells of each.
constexpr RowKind ROW_KINDS[] = {
    // The cast
    {"SPAWN", SpawnEach, Brings::Cast},
    {"TELEPORT", One<TimelineEventTELEPORT>},
    {"DESPAWN", One<TimelineEventDESPAWN>},
    {"ACT", One<TimelineEventACT>},
    {"DIALOGUE", One<TimelineEventACT>},
    {"ATTACH", One<TimelineEventATTACH>},
    {"DETACH", One<TimelineEventDETACH>},

    // Setting a gameplay up
    {"INIT_PC", One<TimelineEventINITPC>, Brings::Operatives},
    {"INIT_SC", One<TimelineEventINITSC>, Brings::Cast},
    {"INVENTORY", One<TimelineEventINVENTORY>},
    {"STOCKER", One<TimelineEventSETUP>},

    // Guests
    {"ORDER", GuestOrder, Brings::Guests, NextRow::SameBlock},
    {"", FurtherOrder},
    {"SIMPLE_SERVICE", One<TimelineEventSIMPLESERVICE>, Brings::Guests, NextRow::SameBlock},

    // The world
    {"STATE", One<TimelineEventSTATE>},
    {"TOGGLE", One<TimelineEventTOGGLE>},
    {"SCENE", One<TimelineEventTOGGLE>},
    {"CLICKABLE_ACTOR", One<TimelineEventCLICKABLEACTOR>},
    {"TRY_REACH_TARGET", One<TimelineEventTRYREACHTARGET>},
    {"CRITTER", One<TimelineEventCRITTER>, Brings::Nobody, NextRow::SameBlock},
    {"MINIGAME", NestedMinigame},
    {"QTE", NestedMinigame},
    {"POPUP", NestedMinigame},

    // What is seen and heard
    {"FADEIN", One<TimelineEventFADEIN>},
    {"FADEOUT", One<TimelineEventFADEOUT>},
    {"CAMERA", One<TimelineEventCAMERA>},
    {"TEXT", One<TimelineEventTEXT>},
    {"OBJECTIVE", One<TimelineEventOBJECTIVE>},
    {"CREDITS_LINE", One<TimelineEventCREDITSLINE>},
    {"VIDEO", One<TimelineEventVIDEO>},
    {"THEME", One<TimelineEventTHEME>},
    {"SOUND", One<TimelineEventSOUND>},
    {"AWARD", One<TimelineEventAWARD>},
    {"ACHIEVEMENT", One<TimelineEventSTORYACHIEVEMENT>},
    {"TUTORIAL", One<TimelineEventTUTORIAL>},
    {"TUTORIAL_HINT", One<TimelineEventTUTORIALHINT>},

    // The course of the script
    {RowKind::BREAK, NoEvent},
    {"ENDLEVEL", One<TimelineEventENDLEVEL>, Brings::Nobody, NextRow::NewBlock},

    // Old names
    {"ORDERTABLE", TableOrder, Brings::Guests, NextRow::SameBlock},
    {"ACT_R", One<TimelineEventACT>, Brings::Nobody, NextRow::AsJoined, "ACT_R is obsolete. Use ACT instead."},
    {"SHOW_DESCRIPTION", One<TimelineEventOBJECTIVE>, Brings::Nobody, NextRow::AsJoined,
     "SHOW_DESCRIPTION is obsolete. Use OBJECTIVE instead"},
    {"HIDE_DESCRIPTION", One<TimelineEventOBJECTIVE>, Brings::Nobody, NextRow::AsJoined,
     "HIDE_DESCRIPTION is obsolete. Use OBJECTIVE instead"},
};

constexpr RowKind UNKNOWN_KIND = {"?", Unknown};

}  // namespace

std::span<const RowKind> RowKind::All() { return ROW_KINDS; }

const RowKind& RowKind::Of(std::string_view keyword) {
    const auto kind = std::ranges::find(ROW_KINDS, keyword, &RowKind::keyword);
    return kind == std::end(ROW_KINDS) ? UNKNOWN_KIND : *kind;
}

bool RowKind::IsKnown() const { return this != &UNKNOWN_KIND; }

Events RowKind::CreateEvents(Timeline& timeline, Row row) const {
    if (!obsolete.empty()) DebugManager::PromptWarning(WithLine(timeline, obsolete));
    std::string customerId = row.TakeCustomerId();
    return make(timeline, std::move(row), std::move(customerId));
}
