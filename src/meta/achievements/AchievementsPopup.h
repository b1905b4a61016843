#pragma once

#include "ui/popups/ScrollableListPopup.h"

class Achievement;
class AchievementsPopupRow;
class FadeGroup;

// The list of achievements. It first shows what was unlocked since it was last open: in the premium edition one after
// the other, in free-to-play all at once.
class AchievementsPopup : public ScrollableListPopup {
public:
    using Popup::Close;
    void Open() override;
    void Close() override;  // in the middle of the show, too: the rest of it waits for the next opening
    void OnPopupClosed() override;
    void RefreshView() override;

    std::vector<Ref<AchievementsPopupRow>> GetUnseenAchievementRows() const;

    Ref<FadeGroup> list;  // with its bar and its buttons, out of the player's hands while it scrolls by itself

    static void Describe(Class<AchievementsPopup>& table);

private:
    static std::vector<Ref<Achievement>> SortedAchievements();
    Routine ShowRows();
    void StopShow();
    void AddRow(Achievement* achievement);
    void HandleUnlockAll();
    Routine StartAutoScroll();
    void SetScrollRect(bool locked);

    std::vector<Ref<AchievementsPopupRow>> _rows;
    RoutineHandle _show;
};
