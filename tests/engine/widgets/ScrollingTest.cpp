/*
 * Checks scroll views and paged views through positions set by code, drags, the wheel, bars,
 * buttons and bullets. Both fixtures build their widgets from JSON; the scroll tests add rows of
 * 100 to a list 400 high and read the offset of its content, while the paged tests collect the
 * view's notices in order. Motion goes on over many frames, so a test steps until everything
 * should be at rest before it compares.
 */
#include "engine/base/Time.h"
#include "engine/widgets/controls/PagedView.h"
#include "support/WidgetTest.h"

namespace {

class ScrollViewTest : public WidgetTest {
protected:
    ScrollViewTest() {
        // Scrolling must not depend on the game's time, so all these tests run paused.
        Time::SetScale(0);
        Show(R"({"name": "List", "size": 400, "ScrollView": {"verticalBar": "Bar"}, "children": [
                  {"name": "Rows", "anchor": "TopEdge", "VerticalLayout": {}, "ContentFit": {"height": true}}]},
                {"name": "Bar", "position": [300, 0], "size": [40, 400], "ScrollBar": {"knob": "Knob"},
                 "children": [{"name": "Knob", "anchor": "Fill"}]})");
        list = &At<ScrollView>("List");
    }

    static void AddRows(int count) {
        for (int row = 0; row < count; ++row) Object::Create(Concat("Row", row), &At("Rows"))->SetSize({400, 100});
    }
    // The content hangs from the upper edge, so this is 0 at the top and grows as the list moves
    // on to later rows.
    static float Scrolled() { return At("Rows").AnchoredPosition().y; }

    ScrollView* list;
};

TEST_F(ScrollViewTest, PositionsCountRowsOfTheSameFrameAndTheBarIsBoundBothWays) {
    EXPECT_FALSE(At("Bar").IsActiveSelf());
    auto& moves = Record(list->onMoved);
    AddRows(12);
    // No step after adding the rows: the view has to lay them out itself first. Twelve rows leave
    // 1200 - 400 = 800 to scroll, and as 1 is the top, .25 lies at 600.
    list->SetNormalizedY(.25f);
    EXPECT_FLOAT_EQ(Scrolled(), 600);
    EXPECT_FLOAT_EQ(At<ScrollBar>("Bar").GetValue(), .25f);
    At<ScrollBar>("Bar").SetValue(1);
    EXPECT_FLOAT_EQ(Scrolled(), 0);
    // One notice for each change; the bar and the list must not answer each other with more.
    EXPECT_EQ(moves.size(), 2u);

    PressAt(Middle("Knob"));
    MoveTo(Middle("Bar"));
    EXPECT_NEAR(Scrolled(), 400, .1);
}

TEST_F(ScrollViewTest, AFlickCoastsAndAPullBeyondTheEndSpringsBackWhilePaused) {
    AddRows(40);
    Step();
    PressAt(Middle("List"));
    MoveTo(Middle("List") - Vec2{0, 300}, 5);
    // The hand went 300 beyond the top, but the content follows only in part.
    EXPECT_THAT(Scrolled(), testing::AllOf(testing::Lt(-50), testing::Gt(-200)));
    Release();
    Step(60);
    EXPECT_EQ(Scrolled(), 0);

    PressAt(Middle("List"));
    MoveTo(Middle("List") + Vec2{0, 150}, 5);
    Release();
    Step(300);
    // The hand moved only 150, so the rest is coasting.
    EXPECT_GT(Scrolled(), 400);
    EXPECT_FALSE(list->IsMoving());
}

TEST_F(ScrollViewTest, ContentThatCodePutOutsideComesBack) {
    AddRows(2);
    // Two rows are shorter than the list, so 0 is the only place where the content may rest.
    At("Rows").SetLocalPosition({0, -1000, 0});
    Step(90);
    EXPECT_EQ(Scrolled(), 0);
}

TEST_F(ScrollViewTest, WheelAndCentringGlideWithinTheEndsEvenAtScaleZero) {
    AddRows(12);
    MoveTo(Middle("List"));
    for (int notch = 0; notch < 2; ++notch) {
        // The second notch comes while the first still glides, and both must add up: 120 each make
        // 240.
        ScriptedDevice::TurnWheel({0, -1});
        Step();
    }
    Step(60);
    EXPECT_FLOAT_EQ(Scrolled(), 240);
    // With scale zero nothing has a size on the screen, so centring has to reckon in the list's
    // own units. The middle of Row5 is at 550, less half the list gives 350; Row11 would need 950
    // and stops at the end, 800.
    At("List").SetScale({});
    for (const auto& [row, scrolled] : {std::pair("Row5", 350), std::pair("Row11", 800)}) {
        list->CenterOn(At(row));
        Step(60);
        EXPECT_FLOAT_EQ(Scrolled(), scrolled);
    }
}

class PagedViewTest : public WidgetTest {
protected:
    PagedViewTest() {
        Show(R"({"name": "Book", "size": [600, 400],
                 "PagedView": {"previousButton": "Back", "nextButton": "On", "bullet": "Bullet"},
                 "children": [{"name": "Pages", "children": [{"name": "One"}, {"active": false}, {"name": "Two"}, {"name": "Three"}]}]},
                {"name": "Back", "position": [-400, 0], "size": 80, "Button": {}},
                {"name": "On", "position": [400, 0], "size": 80, "Button": {}},
                {"position": [0, -300], "HorizontalLayout": {},
                 "children": [{"name": "Bullet", "active": false, "size": 40, "Toggle": {}}]})");
        book = &At<PagedView>("Book");
        book->onPageChanged.Subscribe(book, [this](int page) { _notices.push_back(Concat("changed", page)); });
        book->onSettled.Subscribe(book, [this](int page) { _notices.push_back(Concat("settled", page)); });
        book->onNavigated.Subscribe(book, [this] {
            // Repeats in a row are kept as one, since their number depends on the frames that a
            // drag takes.
            if (_notices.empty() || _notices.back() != "navigated") _notices.push_back("navigated");
        });
    }

    std::string NoticesUntilRest() {
        Step(90);
        return Join(std::exchange(_notices, {}), " ");
    }

    PagedView* book;

private:
    std::vector<std::string> _notices;
};

TEST_F(PagedViewTest, CodeButtonsAndBulletsTurnPages) {
    EXPECT_FALSE(At("Back").IsActiveSelf());
    // The inactive child is no page, so there are three, and 3 is one too many: nothing at all may
    // happen.
    book->GoToPage(3);
    EXPECT_EQ(NoticesUntilRest(), "");
    book->GoToPage(0);
    // Going to the page that is open already settles without a change.
    EXPECT_EQ(NoticesUntilRest(), "settled0");
    Tap("On");
    EXPECT_EQ(NoticesUntilRest(), "navigated changed1 settled1");
    // Bullets are copies of the hidden one and count from 1, so Bullet3 opens page 2.
    Tap("Bullet3");
    EXPECT_EQ(NoticesUntilRest(), "changed2 settled2");
    EXPECT_THAT(Middle("Three"), IsNear(Middle("Book")));
    EXPECT_FALSE(At("On").IsActiveSelf());
    EXPECT_FALSE(At<Toggle>("Bullet2").IsOn());
}

TEST_F(PagedViewTest, ASlowDragGoesToTheNearestPageAndASwipeToTheNext) {
    // Each drag starts on the page where the last one ended. A page is 600 wide: 200 fall short of
    // half and return, 400 pass it and change the page while still held. The swipes of 100 turn
    // the page by speed alone, except on the last page, where there is no next one.
    const struct {
        float way;
        int frames;
        const char* notices;
    } drags[] = {{-200, 60, "navigated settled0"},
                 {-400, 90, "navigated changed1 navigated settled1"},
                 {-100, 3, "navigated changed2 settled2"},
                 {-100, 3, "navigated settled2"}};
    for (const auto& [way, frames, notices] : drags) {
        PressAt(Middle("Book"));
        MoveTo(Middle("Book") + Vec2{way, 0}, frames);
        Release();
        EXPECT_EQ(NoticesUntilRest(), notices);
    }
}

TEST_F(PagedViewTest, ARebuildKeepsThePageSilentlyOrClampsItWithoutSettling) {
    book->JumpToPage(2);
    EXPECT_EQ(NoticesUntilRest(), "changed2");
    for (const auto& [pages, notices] : {std::pair(4, ""), std::pair(2, "changed1")}) {
        // The view keeps its page number while it is empty; only LayOutPages fits it to the new
        // count, so 2 stays with four pages and becomes 1 with two.
        book->RemoveAllPages();
        for (int page = 0; page < pages; ++page) book->AddPage(*Object::Create("Page"));
        book->LayOutPages();
        // The page must be in its place at once, without a glide, so this is asked before any
        // step.
        EXPECT_THAT(Canvas::ScreenRect(*book->Pages()[book->CurrentPage()]).Center(), IsNear(Middle("Book")));
        EXPECT_EQ(NoticesUntilRest(), notices);
    }
}

}  // namespace
