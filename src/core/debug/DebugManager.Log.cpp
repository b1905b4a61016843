/*
 * Collects the reports of the game and passes them to the log and the debug screen. Plain log
 * calls write only in debug mode, while the Prompt methods also keep the message in a list that
 * the log popup shows. Timeline errors have a list of their own, which fills the debug screen
 * itself. Clean empties all three lists.
 */
#include "core/debug/DebugManager.h"

#include "core/C.h"
#include "core/M.h"
#include "engine/base/Enum.h"
#include "engine/base/Log.h"
#include "engine/scene/Scenes.h"
#include "level/timeline/Timeline.h"
#include "level/timeline/rows/TimelineEventACT.h"

namespace {

constexpr int FIRST_ROW_LINE = 2;  // line 1 of a worksheet holds the column names

void Print(Log::Level level, std::string message) {
    if (C::IF_DEBUG_MODE) Log::Write(level, std::move(message));
}

// There may be no manager yet; the report then waits in its list until the screen is next
// refreshed.
void RefreshDebugScreen() {
    if (const auto manager = M::DM()) manager->ShowDebugScreen(false);
}

}  // namespace

void DebugManager::Log(std::string message) { Print(::Log::Level::Info, std::move(message)); }
void DebugManager::LogWarning(std::string message) { Print(::Log::Level::Warning, std::move(message)); }
void DebugManager::LogError(std::string message) { Print(::Log::Level::Error, std::move(message)); }

void DebugManager::PromptWarning(std::string message) {
    // The list takes its copy first, because the next call moves the message away. Unlike an
    // error, a warning does not refresh the screen.
    warningLog.push_back(message);
    LogWarning(std::move(message));
}

void DebugManager::PromptError(std::string message) {
    // The entry must be in the list before the refresh, which opens the popup only for lists that
    // hold something.
    errorLog.push_back(message);
    RefreshDebugScreen();
    LogError(std::move(message));
}

void DebugManager::LogSheetError(std::string_view sheet, std::string_view error, std::string_view value) {
    PromptError(Concat(sheet, ": ", error, " ", Quoted(value)));
}

void DebugManager::LogTimelineWarning(std::string_view message, std::string_view argument) {
    PromptWarning(CurrentTimelineMessage(message, argument));
}

void DebugManager::LogTimelineError(std::string_view message, std::string_view argument) {
    if (!C::IF_DEBUG_MODE) return;
    timelineErrorLog.push_back(CurrentTimelineMessage(message, argument));
    RefreshDebugScreen();
}

void DebugManager::TellScriptError(std::string message) {
    // Outside debug mode the list stays as it is, but the message below is still logged.
    if (C::IF_DEBUG_MODE) timelineErrorLog.push_back(message);
    RefreshDebugScreen();
    ::Log::Error(message);
}

void DebugManager::CheckConcurentTimelineEvents(const TimelineEvent& event, const Timeline& timeline) {
    const auto actorOf = [](const TimelineEvent& row) {
        // The exact type is compared, so the cast below is valid and classes derived from the ACT
        // row do not count. Finished rows count as having no actor.
        const bool isActing = typeid(row) == typeid(TimelineEventACT) && !row.finished;
        return isActing ? static_cast<const TimelineEventACT&>(row).ActorObject() : nullptr;
    };
    const Object* const actor = actorOf(event);
    const auto competes = [&](const auto& other) { return other.get() != &event && actorOf(*other) == actor; };
    // The actor is tested first: without one, every other idle row would match on null.
    if (actor && std::ranges::any_of(timeline.AllEvents(), competes))
        event.Warning("Concurent ACT event on the same actor", actor->name);
}

std::string DebugManager::TimelineMessage(TimelineType timeline, int row, std::string_view message,
                                          std::string_view argument) {
    const std::string text = Concat(EnumName(timeline), " LINE ", row + FIRST_ROW_LINE, ": ", message);
    return argument.empty() ? text : Concat(text, " ", Quoted(argument));
}

std::string DebugManager::CurrentTimelineMessage(std::string_view message, std::string_view argument) {
    const Timeline* const timeline = Scenes::Find<Timeline>();
    // Without a timeline there is no row to name, and the text is empty.
    return timeline ? TimelineMessage(timeline->type, timeline->currentEventIndex, message, argument) : "";
}

void DebugManager::SaveLogFile(LogType type, std::string_view message, std::string_view paramsNames,
                               const std::vector<std::string>& values) {
    // Nothing is written here; the subscribers of the event decide what becomes of the record.
    recordLogged.Raise(type, message, paramsNames, values);
}

void DebugManager::Clean() {
    timelineErrorLog.clear();
    warningLog.clear();
    errorLog.clear();
    RefreshDebugScreen();
}
