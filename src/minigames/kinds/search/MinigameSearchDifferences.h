#pragma once

#include "minigames/kinds/MinigameWithMisses.h"
#include "minigames/kinds/search/HiddenDifference.h"

// Things that differ between two pictures are to be found, on either of them.
class MinigameSearchDifferences : public MinigameWithMisses {
public:
    void OnStart() override;
    void OnMinigameRestart() override;
    void OnButtonDown(MinigameElementButton* button) override;

    virtual void AddPoint();
    virtual void TriggerAnimationOnActiveDifference(const std::string& trigger);  // on the one that was found last

    std::vector<Ref<HiddenDifference>> differencesToHide;
    int shownDifferencesCount = 0;  // how many of them each start draws; 0: as many as there can be
    bool useCounter = false;        // in the frame, as "2/5"

    int points = 0;
    int differencesCount = 0;  // to be found
    Ref<HiddenDifference> activeDifference;

    static void Describe(Class<MinigameSearchDifferences>& table);

protected:
    virtual void RandomizeDifferencesToBeHidden();
    virtual bool CanBeShown(const HiddenDifference&) { return true; }  // beside those that have been drawn
    virtual void Show(const HiddenDifference& difference, bool shown);
    void ShowPoints() const;
    bool IsSolved() const { return points >= differencesCount; }

private:
    HiddenDifference* GetHiddenDifferenceByButton(const MinigameElementButton* button) const;
};
