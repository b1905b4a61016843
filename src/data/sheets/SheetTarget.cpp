/*
 * Builds the messages of the worksheet readers and sends them on. The helpers join a text with the
 * name of the sheet and pass it to Tell, which drops a text it has had before. Tell then uses the
 * number of the Report value as an index into CHANNELS, so that table needs an entry for each
 * value, in the same order.
 */
#include "data/sheets/SheetTarget.h"

#include "core/C.h"
#include "core/debug/DebugManager.h"
#include "engine/base/Log.h"

namespace {

struct Channel {
    void (*report)(std::string);
    Log::Level level;
};

// In the order of `Report`.
constexpr Channel CHANNELS[] = {
    {DebugManager::LogWarning, Log::Level::Warning},
    {DebugManager::LogError, Log::Level::Error},
    {DebugManager::PromptWarning, Log::Level::Warning},
    {DebugManager::PromptError, Log::Level::Error},
};

}  // namespace

// Taken from the object and not from the pointer, typeid gives the derived class.
std::string ISheetTarget::Description() const { return std::string(ClassInfo::NameOf(typeid(*this))); }

std::string SheetTarget::Description() const { return ISheetTarget::Description() + Place(); }

std::string SheetTarget::Place(int rowNumber) const {
    if (rowNumber > 0) return Concat(" [", _sheetName, ", row ", rowNumber, "]");
    return _sheetName.empty() ? "" : Concat(" [", _sheetName, "]");
}

void SheetTarget::Tell(Report kind, std::string message) const {
    // The set keeps a copy, so the message can still be moved away below.
    if (!_told.insert(message).second) return;
    const Channel& channel = CHANNELS[static_cast<int>(kind)];
    if (!C::IF_DEBUG_MODE) Log::Write(channel.level, message);  // where the debug manager prints nothing
    channel.report(std::move(message));
}

void SheetTarget::LogWarning(std::string_view message) const {
    Tell(Report::PromptWarning, Concat(_sheetName, " - ", message));
}

void SheetTarget::LogSheetError(std::string_view text, std::string_view value) const {
    Tell(Report::PromptError, Concat(_sheetName, ": ", text, " ", Quoted(value)));
}

int SheetTarget::FindNeededColumn(const SheetRow& columnNames, std::string_view name) const {
    const int column = columnNames.Find(name);
    if (column < 0)
        Tell(Report::PromptError,
             Concat(_sheetName, ": Missing column ", Quoted(name), " in row ", columnNames.number));
    // A caller still has to deal with -1 after the message.
    return column;
}
