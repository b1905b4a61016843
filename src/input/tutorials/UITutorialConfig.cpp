/*
 * Names the fields that a data file can set, and finds the changes for one sequence by its id.
 */
#include "input/tutorials/UITutorialConfig.h"

#include "engine/data/Class.h"
#include "engine/widgets/controls/Button.h"
#include "input/ClickCallback.h"
#include "input/SelectableObject.h"
#include "presentation/bubbles/BubbleSpeaker.h"

template class Registered<UITutorialConfig>;

void UITutorialConfig::SequenceParams::Describe(Class<SequenceParams>& table) {
    table.Field<&SequenceParams::sequenceID>();
    table.Field<&SequenceParams::triggerEvent>();
    table.Field<&SequenceParams::triggerConditions>();
    table.Field<&SequenceParams::tutorialEvents>();
}

void UITutorialConfig::Describe(Class<UITutorialConfig>& table) {
    table.Field("sequences", &UITutorialConfig::sequenceParamsArray);
}

// The first entry with the id counts. The pointer leads into the vector itself, so it holds only
// until the vector is changed.
const UITutorialConfig::SequenceParams* UITutorialConfig::GetSequenceParams(std::string_view sequenceID) const {
    const auto found = std::ranges::find(sequenceParamsArray, sequenceID, &SequenceParams::sequenceID);
    return found == sequenceParamsArray.end() ? nullptr : &*found;
}
