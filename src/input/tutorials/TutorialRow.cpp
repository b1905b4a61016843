/*
 * Turns the raw texts of a sheet record into a typed row. Three of the cells may carry named
 * parameters in brackets; each is parsed once and then asked for its main text and its parameters.
 * The conditions come last, and a single unknown one makes the whole row fail.
 */
#include "input/tutorials/TutorialRow.h"

#include "core/C.h"
#include "core/debug/DebugManager.h"
#include "engine/base/Strings.h"
#include "input/tutorials/TutorialsSheet.h"

namespace {

// A cell such as "Oven(rot=90, moveX=0.5)".
class Cell {
public:
    explicit Cell(std::string_view text) : _params(C::GetTimelineParams(text, MAIN)) {}

    // The main text lies in the same map as the parameters, under MAIN. `at` throws when a key is
    // missing, so the parser has to file that entry for an empty cell too.
    std::string Text() const { return Trim(_params.at(MAIN)); }
    bool Has(std::string_view key) const { return _params.contains(std::string(key)); }
    std::string Text(std::string_view key) const { return Has(key) ? _params.at(std::string(key)) : ""; }
    // A parameter that is missing or is no number counts as 0: "Oven(rot=90)" gives 90 for rot and
    // 0 for moveX.
    float Number(std::string_view key) const { return ParseFloat(Text(key)).value_or(0); }

private:
    static constexpr auto MAIN = "#";  // no parameter is called that

    C::TimelineParams _params;
};

std::string FirstOf(const std::vector<std::string>& words) { return words.empty() ? "" : words.front(); }

}  // namespace

std::optional<TutorialRow> TutorialRow::Parse(const TutorialsSheetData& cells) {
    const Cell kind(cells.tutorialId), trigger(cells.triggerEvent), object(cells.objectToSelect);
    TutorialRow row{
        .uniqueId = cells.uniqueId,
        .kind = kind.Text(),
        .parameter = cells.parameter,
        .message = FirstOf(cells.message),
        .speaker = FirstOf(cells.bubbleSpeakerId),
        .trigger = trigger.Text(),
        .delay = trigger.Number("delay"),
        .finishedId = trigger.Text("tutr"),
        .param = trigger.Text("param"),
        .value = trigger.Text("value"),
        .objectName = object.Text(),
        .arrowRotation = object.Number("rot"),
        .arrowOffset = {object.Number("moveX"), object.Number("moveY")},
        .conditions = {},
        .clickToContinue = kind.Has("skipClick"),
        .blockTimeline = kind.Has("blockTimeline"),
    };
    for (const std::string& term : cells.conditions) {
        const auto condition = TutorialCondition::Parse(term);
        if (!condition) {
            // Without it the tutorial would come where it does not belong.
            DebugManager::LogError(Concat("Tutorial ", cells.uniqueId, " has no condition that is called ", term));
            // This is an empty optional, not a row of defaults. The terms after it are not looked
            // at, so one row logs one unknown condition at most.
            return {};
        }
        row.conditions.push_back(*condition);
    }
    return row;
}
