#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "data/sheets/SheetTarget.h"

class CustomEngineWebRequest;
class Json;
struct TextAsset;

// Finds a worksheet and feeds it to its reader. A worksheet is a JSON object whose "values" are the rows of a
// spreadsheet, or whose "error" says why they were not delivered.
class SheetReader {
public:
    // What cannot be read leaves the target as it is. Cells that are numbers or flags arrive as their text.
    static void LoadSheet(std::string_view document, ISheetTarget& target);
    static void LoadSheetFromJSON(ISheetTarget& target, const Json* document);

    // The resource "GameSheets/document/worksheet", or none.
    static std::shared_ptr<TextAsset> GetResourceWWW(std::string_view document, std::string_view worksheet);

    // Begin to read "document/worksheet.json" of the streaming folder.
    using Request = std::shared_ptr<CustomEngineWebRequest>;
    static Request GetWWW(std::string_view document, std::string_view worksheet, bool forceOffline = false);
    static Request GetWWWOffline(std::string_view document, std::string_view worksheet);
    static Request GetWWWOnline(std::string_view document, std::string_view worksheet);
    static Request GetSheetData(std::string_view /*document*/) { return nullptr; }  // this build has no sheet service

    // The text of "document/worksheet" in the streaming folder, at once; no ending is added. A document
    // that is an address is fetched from there, while the game waits.
    static std::string LoadFromStreamingAsset(std::string_view document, std::string_view worksheet);

    static const std::string& ValueOrNull(const SheetRow& row, int column);  // empty for a cell that is not there
    static std::string ReduceWhiteSpaces(std::string_view text);             // trimmed, one blank between words
    static std::vector<std::string> BuildArrayOfStrings(const SheetRow& row, int column);  // the cell's words
};
