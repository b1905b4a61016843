#pragma once

#include <span>
#include <string_view>

#include "check/Inspection.h"

// A rule is one short function and its line in the table at the end of its file.
template <class Subject>
struct Rule {
    std::string_view name;
    void (*check)(Subject&);
};

// These are tried once.
std::span<const Rule<Findings>> FileRules();
std::span<const Rule<Findings>> SceneRules();

// These are tried for each edition.
std::span<const Rule<Inspection>> ConfigRules();
std::span<const Rule<Inspection>> MainSheetRules();
std::span<const Rule<Inspection>> LevelRules();
std::span<const Rule<Inspection>> PlaceRules();
std::span<const Rule<Inspection>> ScriptRules();
std::span<const Rule<Inspection>> TextRules();
