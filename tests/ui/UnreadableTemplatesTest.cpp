#include "support/GameTest.h"

namespace {

// Parts that the interface is built around: what uses them finds nothing there.
constexpr const char* TEMPLATES[] = {
    "UI/UIConfig",           "UI/Currencies/CurrencyCanvas",
    "UI/Currencies/Counter", "UI/Menus/IngameMenu",
    "UI/Level/Hud",          "UI/Level/HudSide",
    "UI/Level/HudBottom",    "UI/Level/Clocks",
    "UI/Level/Slot",         "UI/Level/NewBadge",
    "UI/Level/Objective",    "UI/Level/ScoreLabel",
    "UI/Bubbles/Heart",      "UI/Bubbles/Hearts",
    "UI/Looks/Press",        "UI/Map/Page",
    "UI/Map/NavbarPopup",
};

class UnreadableTemplatesTest : public GameTest, public testing::WithParamInterface<const char*> {};
INSTANTIATE_TEST_SUITE_P(Interface, UnreadableTemplatesTest, testing::ValuesIn(TEMPLATES));

TEST_P(UnreadableTemplatesTest, AreToldAndTheGameGoesOnWithoutThem) {
    for (const char* text : {"", "{"}) {
        WriteContent(Concat("resources/", GetParam(), ".template.json"), text);
        StartGame(FREE_TO_PLAY);
        EXPECT_THAT(TakeErrors(), testing::Contains(testing::HasSubstr(GetParam()))) << Quoted(text);
        M::MM()->PlayLevel("1_1");
        EXPECT_TRUE(StepUntil([] { return !M::MM()->IsLoadingScene(); })) << Quoted(text);
        StepSeconds(5);
        Play(ContentType::MapMenu);
        TakeErrors();
        QuitGame();
        Resources::ForgetAll();
    }
}

}  // namespace
