#pragma once

#include <optional>

#include "input/tutorials/UITutorialSequence.h"

// What an edition changes about the sequences on its menus and popups.
class UITutorialConfig : public Component {
public:
    struct SequenceParams {
        std::string sequenceID;
        std::optional<UITutorialSequence::EventType> triggerEvent;  // what is not given stays as it is
        std::optional<std::vector<TutorialCondition>> triggerConditions;
        std::optional<std::vector<UITutorialEvent>> tutorialEvents;

        static void Describe(Class<SequenceParams>& table);
    };

    void Init() { initialized = true; }
    const SequenceParams* GetSequenceParams(std::string_view sequenceID) const;  // none: nothing changes

    bool initialized = false;
    std::vector<SequenceParams> sequenceParamsArray;

    static void Describe(Class<UITutorialConfig>& table);
};
