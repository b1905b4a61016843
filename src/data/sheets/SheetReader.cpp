/*
 * Finds worksheets, parses them and feeds them row by row to a target. Loading goes from text to
 * JSON to rows: the first row names the columns and the later ones carry data. The Get methods
 * fetch a worksheet and leave the loading to their caller, and the last few help targets to take
 * cells apart.
 */
#include "data/sheets/SheetReader.h"

#include "core/C.h"
#include "core/debug/DebugManager.h"
#include "core/delivery/CustomEngineWebRequest.h"
#include "data/sheets/SheetRetryPrompt.h"
#include "engine/base/Log.h"
#include "engine/files/Files.h"
#include "engine/resources/Content.h"
#include "engine/resources/Resources.h"
#include "engine/web/Request.h"

namespace {

std::string TextOf(const Json& cell) {
    if (cell.IsNumber()) return ToText(cell.AsNumber());
    if (cell.IsBool()) return cell.AsBool() ? "true" : "false";
    return cell.AsText();
}

void Feed(ISheetTarget& target, const Json::List& values) {
    SheetRow row;
    for (const Json& cells : values) {
        // One row object serves the whole worksheet, so a target has to copy what it wants to
        // keep.
        row.cells.clear();
        for (const Json& cell : cells.AsList()) row.cells.push_back(TextOf(cell));
        if (row.number == 1) {
            target.SetColumnNames(row);
        } else {
            target.AddRow(row);
        }
        ++row.number;
    }
}

std::string Unreadable(const ISheetTarget& target) { return "Could not read sheet: " + target.Description(); }

}  // namespace

// An absent worksheet arrives as empty text and is just logged, while broken JSON gives a warning
// with its line.
void SheetReader::LoadSheet(std::string_view document, ISheetTarget& target) {
    Json::Error error;
    const auto json = Json::Parse(document, &error);
    if (json) return LoadSheetFromJSON(target, &*json);
    if (document.empty()) return DebugManager::Log(Unreadable(target));  // many a worksheet may be absent
    Log::Warning(Unreadable(target), ", line ", error.line, ": ", error.message);
}

// A document with an "error" feeds nothing, even if it has "values" as well. Of the error states,
// an exhausted quota alone asks for a retry prompt.
void SheetReader::LoadSheetFromJSON(ISheetTarget& target, const Json* document) {
    if (!document || !document->IsMap()) return Log::Warning(Unreadable(target));
    const Json* error = document->Find("error");
    if (!error) return Feed(target, (*document)["values"].AsList());
    if ((*error)["status"].AsText() == "RESOURCE_EXHAUSTED") SheetRetryPrompt::Request();
}

Asset<TextAsset> SheetReader::GetResourceWWW(std::string_view document, std::string_view worksheet) {
    return Resources::Load<TextAsset>(Concat("GameSheets/", document, "/", worksheet));
}

// The online way is taken if the build is in online mode and the caller does not force the offline
// one.
SheetReader::Request SheetReader::GetWWW(std::string_view document, std::string_view worksheet, bool forceOffline) {
    return C::IF_ONLINE_MODE && !forceOffline ? GetWWWOnline(document, worksheet) : GetWWWOffline(document, worksheet);
}

SheetReader::Request SheetReader::GetWWWOffline(std::string_view document, std::string_view worksheet) {
    // The streaming folder needs to hold only the worksheets that differ from the game's own.
    const std::string name = Concat(document, "/", worksheet, ".json");
    const Files::Path streamed = Files::Streaming(name);
    // A streamed file wins over the game's own. If neither exists, the streamed path is what gets
    // read.
    const auto own = Files::Exists(streamed) ? std::nullopt : Content::Locate("resources/GameSheets/" + name);
    return C::ReadFromFile(own.value_or(streamed).string());
}

// Keeps online callers working by handing them the offline worksheet.
SheetReader::Request SheetReader::GetWWWOnline(std::string_view document, std::string_view worksheet) {
    DebugManager::LogWarning("Online sheets are not enabled in this build. Using the offline sheets.");
    return GetWWWOffline(document, worksheet);
}

std::string SheetReader::LoadFromStreamingAsset(std::string_view document, std::string_view worksheet) {
    const std::string path = Concat(document, "/", worksheet);
    // The leading :: is needed, because Request alone means the shared pointer type of this class.
    // A file that cannot be read gives empty text.
    std::string text = Contains(path, "://") ? ::Request::GetNow(path, CustomEngineWebRequest::LONGEST_TEXT)->Body()
                                             : Files::Read(Files::Streaming(path)).value_or("");
    Log::Info("Loaded file: ", text);
    return text;
}

// Returns a reference, so the empty text is static and outlives the call. A reference to a cell
// lasts no longer than the row's contents.
const std::string& SheetReader::ValueOrNull(const SheetRow& row, int column) {
    static const std::string EMPTY;
    return row.Has(column) ? row.cells[column] : EMPTY;
}

// "  a   b " becomes "a b".
std::string SheetReader::ReduceWhiteSpaces(std::string_view text) { return Join(SplitWords(text), " "); }

std::vector<std::string> SheetReader::BuildArrayOfStrings(const SheetRow& row, int column) {
    return SplitWords(ValueOrNull(row, column));
}
