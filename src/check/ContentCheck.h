#pragma once

#include <string>
#include <string_view>
#include <vector>

// Holds the content against what the game relies on, in both editions: docs/content-check.md.
namespace ContentCheck {

// A line for each mistake: "resources/GameSheets/main/Chapters.json:5: what is wrong; what to do". Given the name of a
// rule, it tries that one alone. Not for use while a game runs, whose switches it would reset.
std::vector<std::string> Run(std::string_view onlyRule = {});

// For `main`: prints the findings, and answers the exit status.
int RunAndPrint();

}  // namespace ContentCheck
