#pragma once

#include <memory>
#include <vector>

#include "engine/scene/Component.h"

class Tutorial;

// Runs the hints of the Tutorials worksheet, one at a time.
class TutorialManager : public Component {
public:
    TutorialManager();
    ~TutorialManager() override;

    void Init();

    // For the tutorial whose trigger has come. It is shown after its delay, and after the one before it.
    void OnActivateTutorialEvent(Tutorial& tutorial);

    // A hint that waits for its delay, or for the one before it. It has been shown, or given up, when the routine ends.
    void Expect(RoutineHandle hint);

    void ForceFinishCurrentTutorial();  // unseen; and none that waits is shown any more

    bool IsBusy() const;     // a hint shows, of this sheet or of a menu, or a script asks or teaches
    bool IsReady() const;    // the next one may come: nothing of that, and the screen is not about to go
    bool IsHintDue() const;  // it is about to come

    std::vector<std::unique_ptr<Tutorial>> tutorials;  // by row
    Ref<Tutorial> currentTutorial;                     // the last one that was shown

    Ref<Object> tutorialArrowParent;

    static void Describe(Class<TutorialManager>& table);

protected:
    void OnFrame() override;

private:
    Routine WaitUntilContentLoadAndActivate(Ref<Tutorial> tutorial);
    void Activate(Tutorial& tutorial);

    std::vector<RoutineHandle> _due;
};
