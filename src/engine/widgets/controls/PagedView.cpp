#include "engine/widgets/controls/PagedView.h"

#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/widgets/layout/LayoutGroup.h"

template class Registered<PagedView>;

namespace {

constexpr float SWIPE_SPEED = 500;
constexpr double WHEEL_PAUSE = .3;  // seconds; a touch pad sends a stream of notches for one stroke

}  // namespace

void PagedView::Describe(Class<PagedView>& table) {
    table.Base<ScrollView>();
    table.Field<&PagedView::previousButton>();
    table.Field<&PagedView::nextButton>();
    table.Field<&PagedView::bullet>();
    table.Field<&PagedView::onPageChanged>();
    table.Field<&PagedView::onSettled>();
    table.Field<&PagedView::onNavigated>();
    table.Operation("GoToPage", &PagedView::GoToPage);
    table.Operation("NextPage", &PagedView::NextPage);
    table.Operation("PreviousPage", &PagedView::PreviousPage);
}

PagedView::PagedView() {
    horizontal = true;
    vertical = false;
}

std::vector<Object*> PagedView::Pages() const {
    return content ? Layout::ChildrenOf(*content) : std::vector<Object*>{};
}

void PagedView::GoToPage(int page) {
    if (page < 0 || page >= PageCount()) return;
    _settling = true;
    SetPage(page);
}

void PagedView::CenterOn(const Object& element) {
    const std::vector<Object*> pages = Pages();
    for (int page = 0; page < std::ssize(pages); ++page)
        if (element.IsWithin(pages[page])) return GoToPage(page);
}

void PagedView::JumpToPage(int page) {
    if (page < 0 || page >= PageCount()) return;
    _settling = false;
    SetPage(page);
    LayOutPages();
}

void PagedView::NextPage() { Step(1); }
void PagedView::PreviousPage() { Step(-1); }

void PagedView::LayOutPages() {
    Layout::Apply(*object);
    const auto pages = Pages();
    _laidOutPages = std::ssize(pages);
    MatchBullets();
    UpdateButtons();
    if (pages.empty()) return;
    const int page = std::min(_page, _laidOutPages - 1);
    if (page != _page) _settling = false;
    if (!_settling) {
        StopMoving();
        PutAt(PositionCentering(*pages[page]));
    }
    SetPage(page);
}

void PagedView::OnDragBegin(const PointerEvent& event) {
    ScrollView::OnDragBegin(event);
    _pageAtDragBegin = _page;
}

void PagedView::OnDrag(const PointerEvent& event) {
    ScrollView::OnDrag(event);
    onNavigated.Raise();
    SetPage(NearestPage());
}

void PagedView::OnDragEnd(const PointerEvent& event) {
    const float speed = velocity.x;
    ScrollView::OnDragEnd(event);
    _settling = true;
    if (_page != _pageAtDragBegin || std::abs(speed) < SWIPE_SPEED) return;
    speed < 0 ? NextPage() : PreviousPage();
}

void PagedView::OnWheel(const PointerEvent& event) {
    if (IsDragged() || Time::RealNow() < _nextWheelTime) return;
    _nextWheelTime = Time::RealNow() + WHEEL_PAUSE;
    event.wheel.x - event.wheel.y > 0 ? NextPage() : PreviousPage();
}

void PagedView::Arrange(int axis) {
    if (!Viewport() || content->Get<LayoutGroup>()) return;
    const auto pages = Pages();
    const float length = Viewport()->Size()[axis];
    if (axis == 0) {
        Layout::Resize(*content, axis, length * pages.size());
    } else {
        Layout::Place(*content, axis, 0, length);
    }
    for (size_t i = 0; i < pages.size(); ++i) {
        Layout::Place(*pages[i], axis, axis == 0 ? length * i : 0, length);
    }
}

void PagedView::OnCreated() {
    ScrollView::OnCreated();
    if (previousButton) previousButton->onClick.Subscribe(this, &PagedView::PreviousPage);
    if (nextButton) nextButton->onClick.Subscribe(this, &PagedView::NextPage);
}

void PagedView::Move(float seconds) {
    if (PageCount() != _laidOutPages) LayOutPages();
    if (IsDragged()) return ScrollView::Move(seconds);
    const auto pages = Pages();
    if (_page >= std::ssize(pages)) return;
    const Vec2 rest = PositionCentering(*pages[_page]);
    if (!_settling) return PutAt(rest);
    GlideTo(rest);
    ScrollView::Move(seconds);
    if (IsMoving()) return;
    _settling = false;
    UpdateButtons();
    onSettled.Raise(_page);
}

void PagedView::UpdateButtons() {
    if (previousButton) previousButton->object->SetActive(_page > 0);
    if (nextButton) nextButton->object->SetActive(_page < PageCount() - 1);
}

void PagedView::SetPage(int page) {
    if (std::exchange(_page, page) == page) return;
    MarkBullet();
    UpdateButtons();
    onPageChanged.Raise(page);
}

void PagedView::Step(int direction) {
    onNavigated.Raise();
    GoToPage(_page + direction);
}

int PagedView::NearestPage() const {
    const auto pages = Pages();
    if (pages.empty()) return _page;
    const auto distance = [&](Object* page) {
        return std::abs(PositionCentering(*page).x - content->AnchoredPosition().x);
    };
    return std::ranges::min_element(pages, {}, distance) - pages.begin();
}

void PagedView::MatchBullets() {
    if (!bullet) return;
    for (; std::ssize(_bullets) > _laidOutPages; _bullets.pop_back())
        if (_bullets.back()) _bullets.back()->object->Destroy();
    for (int page = std::ssize(_bullets); page < _laidOutPages; ++page) {
        Toggle* const copy = CopyOf(*bullet, bullet->object->Parent());
        copy->object->name = Concat(bullet->object->name, page + 1);
        copy->object->SetActive(true);
        copy->onChanged.Subscribe(this, [this, page] {
            GoToPage(page);
            MarkBullet();
        });
        _bullets.push_back(copy);
    }
    MarkBullet();
}

void PagedView::MarkBullet() {
    for (int page = 0; page < std::ssize(_bullets); ++page)
        if (_bullets[page]) _bullets[page]->SetOnSilently(page == _page);
}
