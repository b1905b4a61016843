#pragma once

#include "check/Inspection.h"

class Template;

// What belongs to a row of the Levels worksheet.

std::string KeyOf(const SheetFile::Row& level);  // "4b" for the level "2_4b"
const SheetFile& GameplaySheet(const Inspection& game, const SheetFile::Row& level, std::string_view name);
std::string MainSceneOf(const Inspection& game, const SheetFile::Row& level);  // empty when no chapter lists it
Asset<Template> LayoutOf(const SheetFile::Row& level);                         // may be none
std::string KeywordOf(const SheetFile::Row& scriptRow);
std::vector<const SheetFile*> ScriptsOf(const Inspection& game, const SheetFile::Row& level);  // the intro first
