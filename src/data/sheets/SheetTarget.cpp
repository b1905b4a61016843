#include "data/sheets/SheetTarget.h"

#include "core/debug/DebugManager.h"
#include "engine/base/Strings.h"

std::string ISheetTarget::Description() const { return std::string(ClassInfo::NameOf(typeid(*this))); }

std::string SheetTarget::Description() const { return ISheetTarget::Description() + Place(); }

std::string SheetTarget::Place(int rowNumber) const {
    if (rowNumber > 0) return Concat(" [", _sheetName, ", row ", rowNumber, "]");
    return _sheetName.empty() ? "" : Concat(" [", _sheetName, "]");
}

void SheetTarget::LogWarning(std::string_view message) const {
    DebugManager::PromptWarning(Concat(_sheetName, " - ", message));
}

void SheetTarget::LogSheetError(std::string_view text, std::string_view value) const {
    DebugManager::LogSheetError(_sheetName, text, value);
}
