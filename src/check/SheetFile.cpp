/*
 * Reads a worksheet from its JSON file into rows of trimmed cells, each tied to its line in the
 * file so that complaints can point there. The constructor notes the line of every row and then
 * lets SheetReader call back with the column names and rows. A file that is missing or holds an
 * error leaves the columns and rows empty. Lookups answer with mentions, which carry both text and
 * place.
 */
#include "check/SheetFile.h"

#include <algorithm>

#include "data/sheets/SheetReader.h"
#include "engine/base/Json.h"
#include "engine/resources/Content.h"

Mention SheetFile::Row::operator[](std::string_view column) const {
    const auto found = cells.find(column);
    return place.Saying(found == cells.end() ? "" : found->second);
}

std::vector<Mention> SheetFile::Row::Words(std::string_view column) const {
    std::vector<Mention> words;
    for (std::string& word : SplitWords((*this)[column].text)) words.push_back(place.Saying(std::move(word)));
    return words;
}

SheetFile::SheetFile(std::string_view document, std::string_view name)
    : header{std::string(name), Concat("resources/GameSheets/", document, '/', name, ".json"), 1},
      source(Content::Read(header.file).value_or("")) {
    const auto json = Json::Parse(source);
    if (!json || json->Find("error")) return;
    // The lines must be gathered before loading, because AddRow asks RowNumbered for them.
    for (const Json& row : (*json)["values"].AsList()) _lines.push_back(row.line);
    header = RowNumbered(1);
    SheetReader::LoadSheetFromJSON(*this, &*json);
}

void SheetFile::AddRow(const SheetRow& row) {
    Row& added = rows.emplace_back(Row{RowNumbered(row.number), {}});
    // Goes by the columns, so a row that is too short still gets an entry for each.
    for (int i = 0; i < std::ssize(columns); ++i) added.cells[columns[i]] = Trim(SheetReader::ValueOrNull(row, i));
}

bool SheetFile::HasColumn(std::string_view column) const { return std::ranges::count(columns, column) > 0; }

const SheetFile::Row* SheetFile::Find(std::string_view column, std::string_view cell) const {
    const auto found = std::ranges::find_if(rows, [&](const Row& row) {
        const auto entry = row.cells.find(column);
        return entry != row.cells.end() && entry->second == cell;
    });
    return found == rows.end() ? nullptr : &*found;
}

std::vector<Mention> SheetFile::Words(std::string_view column) const {
    std::vector<Mention> words;
    for (const Row& row : rows) std::ranges::move(row.Words(column), std::back_inserter(words));
    return words;
}

// Numbers count from 1; one outside the sheet falls back to the header's line.
Mention SheetFile::RowNumbered(int number) const {
    return {header.text, header.file, number >= 1 && number <= std::ssize(_lines) ? _lines[number - 1] : header.line};
}
