#pragma once

#include <optional>

#include "data/sheets/SheetTarget.h"
#include "engine/base/Math.h"

// The script of one part of a level. A column that is missing reads as empty cells. docs/levels.md tells the syntax.
class TimelineSheet : public ISheetTarget {
public:
    struct Row {
        std::string Keyword() const;  // without the joints
        bool JoinsPrevious() const { return ev.starts_with(JOINT); }
        bool JoinsNext() const { return ev.ends_with(JOINT); }

        // Empty where the cell is shorter.
        const std::string& Actor(size_t index = 0) const { return Item(actors, index); }
        const std::string& Place(size_t index = 0) const { return Item(places, index); }
        const std::string& Arg(size_t index = 0) const { return Item(args, index); }
        const std::string& LastArg() const { return Item(args, args.size() - 1); }
        bool HasArg(std::string_view word) const;

        // Takes the words that begin with "#" out of `actors`, and answers the last of them.
        std::string TakeCustomerId();

        std::string ev;  // the keyword, with a joint on the side on which its block goes on
        std::vector<std::string> actors, args, places, conditions;
        float delay = 0;      // seconds after the row before it
        float duration = -1;  // seconds; -1: none is given
        std::string text, textModifier;
    };

    struct Condition {
        std::string type;
        std::vector<std::string> wantedValues;
    };

    static constexpr std::string_view JOINT = "...";
    static constexpr std::string_view COND_DIFFICULTY = "diff", GAMETYPE_F2P = "f2p", GAMETYPE_PREMIUM = "premium";
    static constexpr std::string_view DIFF_EASY = "e", DIFF_MEDIUM = "m", DIFF_HARD = "h", REPLAYABLE = "r";
    static constexpr std::string_view DIFFICULTIES[] = {DIFF_EASY, DIFF_MEDIUM, DIFF_HARD, REPLAYABLE};

    void SetColumnNames(const SheetRow& columnNames) override { _columnNames = columnNames; }
    void AddRow(const SheetRow& row) override;

    // "C5" or "C5+(40:-20)": a cell of the story grid, and an offset. The empty place is the grid's corner.
    static std::optional<Vec3> TryParseLocation(std::string_view place);
    static std::optional<Vec3> TryParseAddress(std::string_view cell);   // its middle, in the grid's own space
    static std::optional<Vec3> TryParseCoords(std::string_view offset);  // "(right:down:depth)", in pixels but the last

    // Whether one of them holds now, or there is none: "diff(e,m)", "diff(h,premium)".
    static bool AnyEventConditionMet(const std::vector<std::string>& conditions);
    static std::optional<Condition> TryParseCondition(std::string_view condition);
    static bool CheckDifficulty(const std::vector<std::string>& wantedValues);

    std::vector<Row> data;  // row 0 is line 2 of the worksheet

private:
    static const std::string& Item(const std::vector<std::string>& cell, size_t index);

    SheetRow _columnNames;
};
