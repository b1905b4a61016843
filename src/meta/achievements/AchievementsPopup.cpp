#include "meta/achievements/AchievementsPopup.h"

#include "core/C.h"
#include "core/Extensions.h"
#include "core/M.h"
#include "core/config/ConfigManager.h"
#include "engine/data/Class.h"
#include "engine/widgets/FadeGroup.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/ScrollView.h"
#include "input/InputManager.h"
#include "input/SelectableObject.h"
#include "map/overview/MapMenu.h"
#include "meta/achievements/AchievementsConfig.h"
#include "meta/achievements/AchievementsPopupRow.h"
#include "ui/UIManager.h"
#include "ui/components/IRectScroller.h"

template class Registered<AchievementsPopup>;

namespace {

constexpr float SECONDS_BETWEEN_UNLOCKS = 1;

// In free-to-play, what can be claimed comes first and what is complete last.
int Rank(const Achievement* achievement) {
    if (!C::IF_ENABLE_FREE_TO_PLAY) return 0;
    return achievement->HasRewardToClaim() ? 0 : achievement->Complete() ? 2 : 1;
}

}  // namespace

void AchievementsPopup::Describe(Class<AchievementsPopup>& table) {
    table.Base<ScrollableListPopup>();
    table.Field<&AchievementsPopup::list>();
}

void AchievementsPopup::Open() {
    StopShow();
    M::CFG()->achievementConfig->FixAchievements();
    scrollRect->content->DestroyChildren();
    _rows.clear();
    Popup::Open();
    _show = StartRoutine(ShowRows());
}

void AchievementsPopup::Close() {
    StopShow();
    Popup::Close();
}

void AchievementsPopup::StopShow() {
    _show.Stop();
    SetScrollRect(false);
}

void AchievementsPopup::OnPopupClosed() {
    scrollRect->content->DestroyChildren();
    Popup::OnPopupClosed();
    M::UI()->mapMenu->HandleAchievementNotification();  // for what has not been shown
}

// A row a frame, so that none of them is long.
Routine AchievementsPopup::ShowRows() {
    for (Achievement* achievement : SortedAchievements()) {
        AddRow(achievement);
        co_await NextFrame();
    }
    const float pitch = scrollRect->content->Size().y / std::max<size_t>(_rows.size(), 1);
    scrollPerRow = Extensions::NormalizeScrollDistance(*scrollRect, 1, pitch);
    if (C::IF_ENABLE_FREE_TO_PLAY) {
        HandleUnlockAll();
    } else {
        co_await StartAutoScroll();
    }
}

std::vector<Ref<Achievement>> AchievementsPopup::SortedAchievements() {
    auto achievements = M::CFG()->achievementConfig->achievements;
    std::erase_if(achievements, [](const Achievement* achievement) { return achievement->stages.empty(); });
    std::ranges::stable_sort(achievements, {}, Rank);
    return achievements;
}

void AchievementsPopup::AddRow(Achievement* achievement) {
    achievement->UpdateState(true);
    auto& row = Needed(rowTemplate->Copy(scrollRect->content)->Get<AchievementsPopupRow>());
    row.Init(achievement);
    row.UpdateIcons();
    _rows.push_back(&row);
    RefreshView();
}

void AchievementsPopup::HandleUnlockAll() {
    for (AchievementsPopupRow* row : GetUnseenAchievementRows()) row->StartRoutine(row->HandleUnlock());
}

Routine AchievementsPopup::StartAutoScroll() {
    const auto unseen = GetUnseenAchievementRows();
    if (unseen.empty()) co_return;
    SetScrollRect(true);
    for (const Ref<AchievementsPopupRow>& row : unseen) {
        if (row != unseen.front()) co_await RealSeconds(SECONDS_BETWEEN_UNLOCKS);
        Needed(object->Get<IRectScroller>()).ScrollToObject(*row->object);
        co_await Until([this] { return !scrollRect->IsMoving(); });
        co_await row->HandleUnlock();
    }
    SetScrollRect(false);
    if (M::IN()->CurrentView() == this) M::IN()->SetSelectableObject(unseen.back()->GetSelectableObject());
}

std::vector<Ref<AchievementsPopupRow>> AchievementsPopup::GetUnseenAchievementRows() const {
    auto unseen = _rows;
    std::erase_if(unseen, [](const AchievementsPopupRow* row) { return !row || !row->IsUnseen(); });
    return unseen;
}

void AchievementsPopup::SetScrollRect(bool locked) {
    if (list->takesPointers == !locked) return;
    list->takesPointers = !locked;
    RefreshView();
}

// While the list scrolls by itself, there is only the way out.
void AchievementsPopup::RefreshView() {
    Popup::RefreshView();
    if (list->takesPointers) return;
    ClearView();
    for (const Ref<Button>& button : closeButton) AddSlotToView(button->object->Get<SelectableObject>());
}
