#pragma once

#include "check/Inspection.h"

// What belongs to a row of the Levels worksheet.

std::string KeyOf(const SheetFile::Row& level);  // "4b" for the level "2_4b"
const SheetFile& GameplaySheet(const Inspection& game, const SheetFile::Row& level, std::string_view name);
std::vector<const SheetFile*> ScriptsOf(const Inspection& game, const SheetFile::Row& level);  // the intro first
