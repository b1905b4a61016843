#pragma once

#include "ui/Popup.h"

class ScrollBar;
class ScrollView;

// Base of the lists that two buttons move by a page, for as long as there is somewhere to go.
class ScrollableListPopup : public Popup {
public:
    static constexpr int ROWS_PER_PAGE = 4;

    void OnNextButtonTouchEnd();
    void OnPrevButtonTouchEnd();
    void Scroll(float targetValue);  // at once; 1 is the top. Stops the popup's routines

    virtual void UpdateButtons();
    void OnAnimationFinish() override;  // leaves the hints as they are

    Ref<ScrollBar> scrollbar;
    Ref<ScrollView> scrollRect;
    Ref<Button> nextButton, prevButton;
    Ref<Object> rowTemplate;
    float scrollPerRow = 0;  // as a share of the scroll bar's way

    static void Describe(Class<ScrollableListPopup>& table);

protected:
    void OnFirstFrame() override;

private:
    void MoveBar(float targetValue);
};
