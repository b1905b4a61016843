#pragma once

#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/ScrollView.h"
#include "engine/widgets/controls/Toggle.h"

// A horizontal scroll view that comes to rest on a page. The pages are the active children of the content; unless
// that has a layout of its own, each is made as large as the viewport.
class PagedView : public ScrollView {
public:
    PagedView();

    int CurrentPage() const { return _page; }
    int PageCount() const { return std::ssize(Pages()); }
    bool IsGliding() const { return _settling; }
    std::vector<Object*> Pages() const;

    void GoToPage(int page);                        // glides there and then settles; a page out of range is ignored
    void CenterOn(const Object& element) override;  // goes to the page that holds it
    void JumpToPage(int page);                      // at once, and without settling
    virtual void NextPage();                        // as the buttons, a swipe and the wheel do
    virtual void PreviousPage();

    // The current page is kept through a rebuild. `LayOutPages` ends one, at the latest by itself in the same frame;
    // where the page is gone it goes to the last and raises `onPageChanged` alone.
    void AddPage(Object& page) { page.SetParent(content); }
    void RemoveAllPages() { content->DestroyChildren(); }
    void LayOutPages();

    void OnDragPossible(const PointerEvent&) override {}
    void OnDragBegin(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnDragEnd(const PointerEvent& event) override;
    void OnWheel(const PointerEvent& event) override;
    void Arrange(int axis) override;

    Ref<Button> previousButton, nextButton;
    Ref<Toggle> bullet;  // an inactive pattern, copied beside itself once for each page

    SceneEvent<int> onPageChanged;  // whatever the cause
    SceneEvent<int> onSettled;      // the movement has come to rest, also one that code began
    SceneEvent<> onNavigated;       // the player drags, or is about to step to a neighbour

    static void Describe(Class<PagedView>& table);

protected:
    void OnCreated() override;
    void Move(float seconds) override;

    // Hides the buttons that lead nowhere; called when the page changes, at settling and after laying out.
    virtual void UpdateButtons();

private:
    void SetPage(int page);
    void Step(int direction);
    int NearestPage() const;
    void MatchBullets();
    void MarkBullet();

    int _page = 0;
    int _laidOutPages = -1;
    int _pageAtDragBegin = 0;
    bool _settling = false;
    double _nextWheelTime = 0;
    std::vector<Ref<Toggle>> _bullets;
};
