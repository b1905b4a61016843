#include "ui/popups/ScrollableListPopup.h"

#include "engine/data/Class.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/ScrollView.h"

template class Registered<ScrollableListPopup>;

namespace {

constexpr float END_TOLERANCE = .0001f;  // five steps of 0.2 do not quite make 1

}  // namespace

void ScrollableListPopup::Describe(Class<ScrollableListPopup>& table) {
    table.Base<Popup>();
    table.Field<&ScrollableListPopup::scrollbar>();
    table.Field<&ScrollableListPopup::scrollRect>();
    table.Field<&ScrollableListPopup::nextButton>();
    table.Field<&ScrollableListPopup::prevButton>();
    table.Field<&ScrollableListPopup::rowTemplate>();
    table.Field<&ScrollableListPopup::scrollPerRow>();
}

void ScrollableListPopup::OnNextButtonTouchEnd() { MoveBar(scrollbar->GetValue() - ROWS_PER_PAGE * scrollPerRow); }
void ScrollableListPopup::OnPrevButtonTouchEnd() { MoveBar(scrollbar->GetValue() + ROWS_PER_PAGE * scrollPerRow); }

void ScrollableListPopup::Scroll(float targetValue) {
    StopAllRoutines();
    MoveBar(targetValue);
}

void ScrollableListPopup::UpdateButtons() {
    nextButton->interactable = scrollbar->GetValue() > END_TOLERANCE;
    prevButton->interactable = scrollbar->GetValue() < 1 - END_TOLERANCE;
}

void ScrollableListPopup::OnAnimationFinish() {
    isOpen = false;
    canvas ? canvas->SetEnabled(false) : object->SetActive(false);
}

void ScrollableListPopup::OnFirstFrame() {
    Popup::OnFirstFrame();
    nextButton->onClick.Subscribe(this, &ScrollableListPopup::OnNextButtonTouchEnd);
    prevButton->onClick.Subscribe(this, &ScrollableListPopup::OnPrevButtonTouchEnd);
    if (scrollRect) scrollRect->onMoved.Subscribe(this, [this] { UpdateButtons(); });
    UpdateButtons();
}

void ScrollableListPopup::MoveBar(float targetValue) {
    scrollbar->SetValue(targetValue);
    UpdateButtons();
}
