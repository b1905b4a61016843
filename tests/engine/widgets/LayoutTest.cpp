/*
 * Checks where layouts put their children, how large they make them and when they run at all. The
 * scenes are built from JSON around an object "Box"; the layouts then run with the frame or at
 * once through Layout::Apply, and the results are read back from the objects. Places are compared
 * as distances from the upper left corner of the box, sizes in the object's own units.
 */
#include "engine/widgets/Text.h"
#include "engine/widgets/layout/LineLayout.h"
#include "support/WidgetTest.h"

namespace {

class LayoutTest : public WidgetTest {
protected:
    // From the upper left corner of the object "Box", downwards.
    static Vec2 Corner(std::string_view path) {
        // The y of a screen rectangle grows upwards, so the way down is taken between the two
        // upper edges, max.y.
        const Rect box = OnScreen("Box"), rect = OnScreen(path);
        return {rect.min.x - box.min.x, box.max.y - rect.max.y};
    }
};

TEST_F(LayoutTest, PlacesAndSizesChildren) {
    // With spacing 20 the pair is 220 wide and starts at 140, so B stands at 260. With
    // controlWidth and spacing 250 only 250 are left for both, halfway between the least sum of
    // 100 and the wished sum of 400: A gets 170, B gets 80 and starts at 420.
    const struct {
        const char* layout;
        Vec2 corner, size;  // of B
    } cases[] = {
        {R"("HorizontalLayout": {"spacing": 20})", {260, 80}, {100, 40}},
        {R"("HorizontalLayout": {"align": "BottomRight", "padding": [1, 2, 3, 4]})", {397, 156}, {100, 40}},
        {R"("HorizontalLayout": {"stretchWidth": true})", {325, 80}, {100, 40}},
        {R"("HorizontalLayout": {"controlWidth": true})", {400, 80}, {100, 40}},
        {R"("HorizontalLayout": {"controlWidth": true, "stretchWidth": true})", {350, 80}, {150, 40}},
        {R"("HorizontalLayout": {"controlWidth": true, "spacing": 250})", {420, 80}, {80, 40}},
        {R"("VerticalLayout": {"align": "TopLeft", "spacing": 5})", {0, 45}, {100, 40}},
        {R"("VerticalLayout": {"controlWidth": true, "stretchWidth": true})", {0, 100}, {500, 40}},
        {R"("GridLayout": {"cell": [200, 50], "spacing": 10, "align": "TopLeft"})", {210, 0}, {200, 50}},
        {R"("GridLayout": {"cell": [300, 50], "spacing": 10})", {100, 105}, {300, 50}},
        {R"("GridLayout": {"cell": [300, 50], "rows": 1, "align": "Left"})", {300, 75}, {300, 50}},
    };
    for (const auto& [layout, corner, size] : cases) {
        Scenes::UnloadAll();
        // Only B is measured: it comes last, so it would shift if A had the wrong width or if Off
        // or Ignored took up room.
        Show(Concat(R"({"name": "Box", "size": [500, 200], )", layout, R"(, "children": [
            {"name": "A", "size": [100, 40], "LayoutWish": {"leastWidth": 40, "width": 300, "flexibleWidth": 1}},
            {"name": "Off", "size": 70, "active": false},
            {"name": "Ignored", "size": 70, "LayoutWish": {"ignored": true}},
            {"name": "B", "anchor": "BottomLeft", "size": [100, 40], "LayoutWish": {"leastWidth": 60, "width": 100}}]})"));
        EXPECT_THAT(Corner("B"), IsNear(corner)) << layout;
        EXPECT_THAT(At("B").Size(), IsNear(size)) << layout;
    }
}

TEST_F(LayoutTest, NestedFitsSettleInOnePassAndThenRest) {
    Show(R"({"name": "Box", "size": [333.3, 0], "ContentFit": {"height": true},
             "VerticalLayout": {"padding": 10, "controlWidth": true, "stretchWidth": true}, "children": [
                {"name": "Row", "VerticalLayout": {"controlWidth": true, "controlHeight": true}, "ContentFit": {"height": true},
                 "children": [{"name": "Story", "Text": {}}]}]})");
    auto& story = At<Text>("Story");
    story.SetText("The ferry brings twelve hungry sailors before the tide turns.");
    // A single call must do, though the height of the text depends on the width that comes down
    // from Box, and the height of Box on the text. The 20 below are the padding above and under
    // the row.
    Layout::Apply(At("Box"));
    EXPECT_GT(story.ShownLayout().Lines().size(), 2u);
    EXPECT_NEAR(At("Box").Size().y, story.ShownLayout().Size().y + 20, .01);

    // A layout that wrote its results again in each frame would mark the text as moved even with
    // equal values.
    At("Story").ClearMoved();
    Step(3);
    EXPECT_FALSE(At("Story").HasMoved());
}

TEST_F(LayoutTest, BelowADisabledCanvasOnlyOnDemandAndNeverWhileDisabledItself) {
    Show(R"({"name": "Box", "size": 300, "Canvas": {"enabled": false}, "VerticalLayout": {"align": "Top"},
             "children": [{"name": "Row", "size": 100}]})");
    EXPECT_THAT(Corner("Row"), IsNear(Vec2{100, 100}));
    Layout::Apply(At("Box"));
    EXPECT_THAT(Corner("Row"), IsNear(Vec2{100, 0}));

    At<Canvas>("Box").SetEnabled(true);
    At<VerticalLayout>("Box").SetEnabled(false);
    // A place that the layout would never choose shows whether it ran.
    At("Row").SetAnchoredPosition({7, 8});
    Step();
    Layout::Apply(At("Box"));
    EXPECT_THAT(At("Row").AnchoredPosition(), IsNear(Vec2{7, 8}));
}

}  // namespace
