#pragma once

#include "minigames/kinds/HiddenDifference.h"
#include "minigames/kinds/MinigameWithMisses.h"

// Things that differ between two pictures are to be found, on either of them.
class MinigameSearchDifferences : public MinigameWithMisses {
public:
    void OnStart() override;
    void OnMinigameRestart() override;
    void OnButtonDown(MinigameElementButton* button) override;

    virtual void AddPoint();
    virtual void TriggerAnimationOnActiveDifference(const std::string& trigger);  // on the one that was found last

    std::vector<Ref<HiddenDifference>> differencesToHide;
    bool useCounter = false;  // in the frame, as "2/5"

    int points = 0;
    int differencesCount = 0;  // to be found
    Ref<HiddenDifference> activeDifference;

    static void Describe(Class<MinigameSearchDifferences>& table);

protected:
    void ShowPoints() const;
    bool IsSolved() const { return points >= differencesCount; }

private:
    HiddenDifference* GetHiddenDifferenceByButton(const MinigameElementButton* button) const;
};
