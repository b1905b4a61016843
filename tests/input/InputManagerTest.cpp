#include "input/InputManager.h"

#include "engine/widgets/controls/Button.h"
#include "input/ButtonBlocker.h"
#include "input/PlayerController.h"
#include "input/SelectableObject.h"
#include "support/InterfaceTest.h"

namespace {

class InputManagerTest : public InterfaceTest {
protected:
    // A view with the slots "First", where the focus starts, and "Second", which is hidden.
    InputView* AddView(std::string name, std::string_view control = "Singleplayer") {
        AddTo("Interface/Menus", Concat(R"({"name": ")", name, R"(", "InputView": {"startSlot": "First", "control": ")",
                                        control, R"("}, "children": [{"name": "First", "SelectableObject": {}},
                                        {"name": "Second", "active": false, "SelectableObject": {}}]})"));
        At<InputView>(name).Init();
        return &At<InputView>(name);
    }
    static SelectableObject* Slot(std::string_view path) { return &At<SelectableObject>(path); }
    static SelectableObject* Focus() { return M::IN()->GetActiveControllers().at(0)->CurSelectedObject(); }
};

TEST_F(InputManagerTest, AReturnRestoresTheFocusAndPassesOverViewsThatAreGone) {
    InputView *a = AddView("A"), *b = AddView("B"), *c = AddView("C");
    M::IN()->SetView(a);
    M::IN()->SetSelectableObject(Slot("A/Second"));
    M::IN()->SetView(b);
    M::IN()->SetView(c);
    M::IN()->SetSelectableObject(Slot("A/First"));
    EXPECT_EQ(Focus(), Slot("C/First")) << "what another view lists is refused";

    b->object->Destroy();
    a->ReturnToPreviousView();
    EXPECT_EQ(M::IN()->CurrentView(), c) << "only the current view can leave";
    c->ReturnToPreviousView();
    EXPECT_EQ(M::IN()->CurrentView(), a);
    EXPECT_EQ(Focus(), Slot("A/Second"));
}

TEST_F(InputManagerTest, RemembersFourViewsAndTheFifthForgetsItsFocus) {
    std::vector<InputView*> views;
    for (const char* name : {"A", "B", "C", "D", "E", "F"}) M::IN()->SetView(views.emplace_back(AddView(name)));
    EXPECT_EQ(views[0]->LastSelectableObject(0), nullptr);
    EXPECT_EQ(views[1]->LastSelectableObject(0), Slot("B/First"));
    for (int i = 0; i < 9; ++i) M::IN()->ReturnToPreviousView();
    EXPECT_EQ(M::IN()->CurrentView(), views[1]);
}

TEST_F(InputManagerTest, TheViewDecidesWhoMayAct) {
    InputView *shared = AddView("Shared", "Multiplayer"), *nobody = AddView("Nobody", "None");
    M::IN()->SetView(shared);
    EXPECT_EQ(M::IN()->GetActiveControllers().size(), 1);
    M::IN()->SetView(nobody);
    PressEscape();
    EXPECT_TRUE(M::UI()->openPopups.empty());

    M::MM()->gameplayType = GameplayType::Multiplayer;
    nobody->ReturnToPreviousView();
    EXPECT_EQ(M::IN()->GetActiveControllers().size(), Input::PLAYER_COUNT);
    PressEscape();
    EXPECT_EQ(M::UI()->openPopups.size(), 1);
}

TEST_F(InputManagerTest, TheBlockerLetsOnlyItsExceptionBeClicked) {
    AddTo("Interface/Menus", R"({"name": "Port", "from": "UI/Looks/TealButton", "position": [-300, 0]},
                                {"name": "Starboard", "from": "UI/Looks/TealButton", "position": [300, 0]})");
    std::string clicked;
    for (const char* name : {"Port", "Starboard"})
        At<Button>(name).onClick.Subscribe(&listener, [&, name] { clicked += name; });
    M::UI()->buttonBlocker->Show(&At<Button>("Starboard"));
    Tap("Port");
    Tap("Starboard");
    M::UI()->buttonBlocker->Hide();
    Tap("Port");
    EXPECT_EQ(clicked, "StarboardPort");
}

}  // namespace
