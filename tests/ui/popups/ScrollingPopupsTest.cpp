/*
 * Builds a popup around a long ScrollList out of JSON and checks how the controls beside the list
 * stay in step with it. Open adds the popup to the interface, initialises and opens it and lets it
 * settle, and after that View finds the list by its name. The first test couples a slider to the
 * list, the second a pair of paging buttons. In both the list is also moved directly, to show that
 * the controls follow it as well as lead it.
 */
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/ScrollView.h"
#include "engine/widgets/controls/Slider.h"
#include "input/SelectableObject.h"
#include "support/InterfaceTest.h"
#include "ui/popups/ScrollRectPopup.h"
#include "ui/popups/ScrollableListPopup.h"

namespace {

class ScrollingPopupsTest : public InterfaceTest {
protected:
    // An open popup with a list of eleven rows, of which the sixth is "Middle".
    template <class T>
    T& Open(std::string_view component, std::string_view beside) {
        std::string rows;
        // A comma ends each row, the last one included, and the text passed as beside must end in
        // one too, since LongList follows it directly.
        for (int row = 0; row < 11; ++row)
            rows += Concat(R"({"from": "UI/Looks/CardButton", "name": ")", row == 5 ? "Middle" : "Row", R"("},)");
        AddTo("Interface/Popups",
              Concat(R"({"name": "Long", "from": "UI/Looks/Popup", )", component,
                     R"(, "with": {"Content": {"children": [)", beside,
                     R"({"name": "LongList", "from": "UI/Looks/ScrollList", "with": {"Rows": {"children": [)", rows,
                     "]}}}]}}}"));
        auto& popup = At<T>("Long");
        popup.Init();
        popup.Open();
        Settle();
        return popup;
    }

    static ScrollView& View() { return At<ScrollView>("LongList"); }
};

TEST_F(ScrollingPopupsTest, SliderAndViewFollowEachOtherWithoutAnEcho) {
    Open<ScrollRectPopup>(R"("ScrollRectPopup": {})", R"({"name": "Beside", "from": "UI/Looks/Slider"},)");
    auto& slider = At<Slider>("Beside");
    slider.SetValue(.25f);
    // The two run in opposite directions: the slider at .25 puts the view at 1 - .25 = .75, and
    // the view at .1 puts the slider at .9.
    EXPECT_NEAR(View().NormalizedPosition().y, .75f, .001f);

    int echoes = 0;
    // Subscribed only after SetValue, so that the count covers nothing but the change that comes
    // from the view.
    slider.onChanged.Subscribe(&listener, [&] { ++echoes; });
    View().SetNormalizedY(.1f);
    Step();
    EXPECT_NEAR(slider.GetValue(), .9f, .001f);
    EXPECT_EQ(echoes, 0);
}

TEST_F(ScrollingPopupsTest, PagesUntilThereIsNowhereToGo) {
    auto& popup = Open<ScrollableListPopup>(
        R"("ScrollableListPopup": {"scrollbar": "Bar", "scrollRect": "LongList", "nextButton": "Down", "prevButton": "Up", "scrollPerRow": 0.05})",
        R"({"name": "Up", "from": "UI/Looks/RoundButton"}, {"name": "Down", "from": "UI/Looks/RoundButton"},)");
    EXPECT_FALSE(popup.prevButton->interactable);
    popup.nextButton->Press();
    // A press moves the view by .2, four times scrollPerRow, so the four presses that follow bring
    // it from .8 down to 0, where nextButton goes dead.
    EXPECT_NEAR(View().NormalizedPosition().y, .8f, .001f);
    for (int page = 0; page < 4; ++page) popup.nextButton->Press();
    EXPECT_TRUE(popup.prevButton->interactable && !popup.nextButton->interactable);

    // The buttons have to notice a position that no press of theirs has caused.
    View().SetNormalizedY(.5f);
    Step();
    EXPECT_TRUE(popup.nextButton->interactable);
    popup.Close();
    Settle();
    EXPECT_FALSE(popup.isOpen || popup.IsVisible());
}

}  // namespace
