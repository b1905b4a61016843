/*
 * Checks the command line against a table of options and keeps what was given for the rest of the
 * program to ask for. Parse splits each argument into name and value, has Objection judge it by
 * the form written in the table, and records it through Set. It stops at the first problem, and
 * the options before that one stay recorded.
 */
#include "engine/app/Options.h"

#include <algorithm>
#include <map>

#include "engine/base/Strings.h"
#include "engine/data/DataReader.h"

namespace {

constexpr std::string_view DASHES = "--";

// Names without dashes, each with its values in the order given. The transparent comparison allows
// lookups by string_view.
std::map<std::string, std::vector<std::string>, std::less<>> given;

// Trimming removes the space that a switch, having no value, would leave at the end.
std::string Usage(const Option& option) { return Trim(Concat(DASHES, option.name, " ", option.value)); }

std::string Unknown(std::span<const Option> table, std::string_view name) {
    std::vector<std::string> spelled;
    for (const Option& option : table) spelled.push_back(Concat(DASHES, option.name));
    return Concat("there is no option ", name, Suggestion(name, {spelled.begin(), spelled.end()}));
}

std::optional<std::string> Objection(const Option& option, const std::optional<std::string>& value) {
    const std::string name = Concat(DASHES, option.name);
    // Even "--debug=" is refused for a switch, because an empty value still counts as given.
    if (option.value.empty()) return value ? std::optional(Concat(name, " takes no value")) : std::nullopt;
    if (!value || value->empty()) return Concat(name, " needs a value: ", Usage(option));
    if (option.value == "N" && !ParseInt(*value)) return Concat(name, " takes a whole number, not ", Quoted(*value));

    // A form in small letters lists the allowed words: "low|high" takes just these two, while
    // "DIR" has capitals and takes any text.
    const bool isChoice = ToLower(option.value) == option.value;
    const auto choices = Split(option.value, '|');
    if (isChoice && !std::ranges::count(choices, *value))
        return Concat(name, " takes ", Join(choices, " or "), ", not ", Quoted(*value));
    return {};
}

}  // namespace

bool Options::Has(std::string_view name) { return given.contains(name); }

std::string Options::Get(std::string_view name, std::string_view fallback) {
    // An entry is made together with its first value, so there is a last one to take.
    return Has(name) ? GetAll(name).back() : std::string(fallback);
}

std::vector<std::string> Options::GetAll(std::string_view name) {
    const auto entry = given.find(name);
    return entry == given.end() ? std::vector<std::string>() : entry->second;
}

void Options::Set(std::string_view name, std::string_view value) { given[std::string(name)].emplace_back(value); }
void Options::Reset() { given.clear(); }

std::optional<std::string> Options::Parse(std::span<const Option> table, const std::vector<std::string>& arguments) {
    for (auto next = arguments.begin(); next != arguments.end();) {
        const std::string& argument = *next++;
        const size_t equals = argument.find('=');
        const std::string name = argument.substr(0, equals);
        const auto option = std::ranges::find(table, name, [](const Option& row) { return Concat(DASHES, row.name); });
        if (option == table.end()) return Unknown(table, name);

        std::optional<std::string> value;
        if (equals != argument.npos) {
            // Splits at the first equals sign, so "--data=a=b" gives "a=b".
            value = argument.substr(equals + 1);
        } else if (!option->value.empty() && next != arguments.end() && !next->starts_with(DASHES)) {
            // The next argument is the value unless it starts with two dashes, so "--drive -" and
            // "--seed -5" work. A value that does start with two dashes needs the form with the
            // equals sign.
            value = *next++;
        }
        if (auto objection = Objection(*option, value)) return objection;
        // A switch is stored with an empty text, which is enough for Has to find it.
        Set(option->name, value.value_or(""));
    }
    return {};
}

std::string Options::Help(std::span<const Option> table) {
    size_t width = 0;
    // The widest usage sets the column, so the padding below can't fall under zero.
    for (const Option& option : table) width = std::max(width, Usage(option).size());
    std::string help;
    for (const Option& option : table) {
        const std::string usage = Usage(option);
        help += Concat("  ", usage, std::string(width - usage.size(), ' '), "  ", option.help, "\n");
    }
    return help;
}
