#pragma once

#include "minigames/MinigameElementButton.h"

// Something to be found. It may have a copy on another picture, which is found with it.
class HiddenDifference : public MinigameElementButton {
public:
    void InitDifference();  // to be found, from the start of its minigame
    void MarkFound();
    virtual void RestartToInitialState();  // it can be found again
    virtual void TriggerAnimation(std::string_view trigger);
    void ToggleChecks(bool show) const;

    bool IsOrHas(const MinigameElementButton* pressed) const;  // it or its copy

    bool isFound = false;
    bool isActive = false;                                // not found yet
    std::vector<Ref<Object>> checkImages;                 // shown once it is found
    Ref<MinigameElementButton> originalEquivalentButton;  // the copy, with a collider; may be none

    static void Describe(Class<HiddenDifference>& table);

private:
    void EnableCopy(bool enabled) const;
};
