#pragma once

#include <deque>

#include "ui/Popup.h"

class Achievement;
class AchievementsPopupRow;

// Tells of unlocked achievements, one after the other, when no popup is open. It only passes by: it is not among the
// open popups, so that the back key, the focus and tutorials go to whatever lies below it.
class AchievementsMessagePopup : public Popup {
public:
    void Init() override;
    void Announce(Achievement* achievement, std::string titleKey);  // when its turn comes
    void Open() override;                                           // the next one, unless one is shown

    Ref<AchievementsPopupRow> achievementRow;

    static void Describe(Class<AchievementsMessagePopup>& table);

protected:
    void OnFrame() override;

private:
    struct News {
        Ref<Achievement> achievement;
        int count = 0;  // as it was at the unlock
        std::string title;
        double due = 0;  // in real time
    };

    void TellAgain();

    std::deque<News> _achievements;
    News _shown;
    bool _isInScene = false;  // and at its foot
    bool _isPutOff = false;   // until it can be seen again
};
