#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "input/tutorials/TutorialCondition.h"

struct TutorialsSheetData;

// One row of the Tutorials worksheet, with its cells taken apart.
struct TutorialRow {
    // What cannot be read is reported and left out; a row that then makes no tutorial gives none.
    static std::optional<TutorialRow> Parse(const TutorialsSheetData& cells);

    std::string uniqueId;  // saved in the profile once the player has seen it
    std::string kind;
    std::string parameter;  // where to look for the object, or whatever else the kind wants
    std::string message;    // a text id
    std::string speaker;    // the name of an object

    std::string trigger;
    float delay = 0;           // seconds from the trigger on
    std::string finishedId;    // "tutr": the tutorial after which this one comes
    std::string param, value;  // what else the trigger is about

    std::string objectName;  // what it points at; empty: nothing, or what the trigger tells of
    float arrowRotation = 0;
    Vec2 arrowOffset;

    std::vector<TutorialCondition> conditions;  // all of them have to hold
    bool clickToContinue = false;               // "skipClick": any click will do
    bool blockTimeline = false;                 // the game waits
};
