#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// One row of the table in src/main.cpp.
struct Option {
    std::string_view name;   // "data" for --data
    std::string_view value;  // empty: a switch; "N": a whole number; "low|high": one of these words; "DIR": any text
    std::string_view help;
};

// What the command line said, by the names of the table: Options::Has("debug").
namespace Options {

bool Has(std::string_view name);
std::string Get(std::string_view name, std::string_view fallback = {});  // of several, the last
std::vector<std::string> GetAll(std::string_view name);

void Set(std::string_view name, std::string_view value = {});  // as if it had been given
void Reset();

// Takes "--name value" and "--name=value". Answers what is wrong, in one sentence.
std::optional<std::string> Parse(std::span<const Option> table, const std::vector<std::string>& arguments);
std::string Help(std::span<const Option> table);

}  // namespace Options
