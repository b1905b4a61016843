/*
 * Checks how the input manager hands control from view to view, shares it among players, and turns
 * a stick or a tap into a focus, a direction or a click. Tests put their objects into the
 * interface or a scene, act through M::IN(), the blocker or scripted input, and read back the
 * current view, the focus or a record of clicks. Views need Init() after their slots exist and
 * before SetView() makes them current. From then on M::IN() holds the shared state: the current
 * view, those before it and the focus of each controller.
 */
#include "input/InputManager.h"

#include "core/config/MainConfig.h"
#include "engine/widgets/controls/Button.h"
#include "input/ButtonBlocker.h"
#include "input/PlayerController.h"
#include "input/SelectableObject.h"
#include "input/slots/RaycastSelector.h"
#include "support/InterfaceTest.h"

namespace {

class InputManagerTest : public InterfaceTest {
protected:
    // A view with the slots "First", where the focus starts, and "Second", which is hidden.
    InputView* AddView(std::string name, std::string_view control = "Singleplayer") {
        // Every view gets slots of the same two names, so tests address them by path, such as
        // "A/Second", and each view needs a name of its own.
        AddTo("Interface/Menus", Concat(R"({"name": ")", name, R"(", "InputView": {"startSlot": "First", "control": ")",
                                        control, R"("}, "children": [{"name": "First", "SelectableObject": {}},
                                        {"name": "Second", "active": false, "SelectableObject": {}}]})"));
        At<InputView>(name).Init();
        return &At<InputView>(name);
    }
    static SelectableObject* Slot(std::string_view path) { return &At<SelectableObject>(path); }
    // Reads the first active controller. at(0) throws when there is none, so a view that lets
    // nobody act must not be current here.
    static SelectableObject* Focus() { return M::IN()->GetActiveControllers().at(0)->CurSelectedObject(); }
};

TEST_F(InputManagerTest, AReturnRestoresTheFocusAndPassesOverViewsThatAreGone) {
    InputView *a = AddView("A"), *b = AddView("B"), *c = AddView("C");
    M::IN()->SetView(a);
    // Moves the focus off the start slot. Otherwise a restored focus and a fresh start at "First"
    // would look the same at the end.
    M::IN()->SetSelectableObject(Slot("A/Second"));
    M::IN()->SetView(b);
    M::IN()->SetView(c);
    M::IN()->SetSelectableObject(Slot("A/First"));
    EXPECT_EQ(Focus(), Slot("C/First")) << "what another view lists is refused";

    // B lies between A and C in the history. Once it is destroyed, leaving C has to skip it and
    // land on A.
    b->object->Destroy();
    a->ReturnToPreviousView();
    EXPECT_EQ(M::IN()->CurrentView(), c) << "only the current view can leave";
    c->ReturnToPreviousView();
    EXPECT_EQ(M::IN()->CurrentView(), a);
    EXPECT_EQ(Focus(), Slot("A/Second"));
}

TEST_F(InputManagerTest, WhoTakesToTheKeysBeginsWhereEachViewBegins) {
    InputView *menu = AddView("Menu"), *map = AddView("Map");
    M::IN()->SetView(menu);
    M::IN()->SetSelectableObject(Slot("Menu/Second"));
    M::IN()->SetView(map);
    // The key turns controller use on while Map is in front. The focus chosen in Menu before that
    // is then dropped, and Menu starts at its start slot again.
    Strike(Key::Down);
    ASSERT_TRUE(InputManager::UsesController());
    map->ReturnToPreviousView();
    EXPECT_EQ(Focus(), Slot("Menu/First"));
}

TEST_F(InputManagerTest, AViewThatComesToTheFrontAgainGivesBackToTheOneThatWasThere) {
    InputView *popup = AddView("Popup"), *menu = AddView("Menu");
    // Popup is shown twice, with Menu in between. Going back from it must lead to Menu and not to
    // Popup's own earlier turn.
    for (InputView* view : {popup, menu, popup}) M::IN()->SetView(view);
    // The popup is hidden before it returns, so a view must be able to hand back control while it
    // is inactive.
    popup->object->SetActive(false);
    popup->ReturnToPreviousView();
    EXPECT_EQ(M::IN()->CurrentView(), menu);
}

TEST_F(InputManagerTest, RemembersFourViewsAndTheFifthForgetsItsFocus) {
    std::vector<InputView*> views;
    for (const std::string name : {"A", "B", "C", "D", "E", "F"}) {
        M::IN()->SetView(views.emplace_back(AddView(name)));
        if (name != "C") M::IN()->SetSelectableObject(Slot(name + "/Second"));
    }
    // With F in front, the four remembered views are B, C, D and E. A is the fifth one back, so
    // its focus is gone although "A/Second" had been chosen.
    EXPECT_EQ(views[0]->LastSelectableObject(0), nullptr);
    EXPECT_EQ(views[1]->LastSelectableObject(0), Slot("B/Second"));
    EXPECT_EQ(views[2]->LastSelectableObject(0), nullptr) << "nobody has chosen a focus there";
    // Four returns lead from F over E, D and C to B. The other five find nothing older and must
    // leave B in front.
    for (int i = 0; i < 9; ++i) M::IN()->ReturnToPreviousView();
    EXPECT_EQ(M::IN()->CurrentView(), views[1]);
}

TEST_F(InputManagerTest, TheViewDecidesWhoMayAct) {
    InputView *shared = AddView("Shared", "Multiplayer"), *nobody = AddView("Nobody", "None");
    M::IN()->SetView(shared);
    // The view allows several players, but the game is still played by one, so a single controller
    // is active.
    EXPECT_EQ(M::IN()->GetActiveControllers().size(), 1);
    M::IN()->SetView(nobody);
    PressEscape();
    EXPECT_TRUE(M::UI()->openPopups.empty());

    // The type changes while a view that admits nobody is in front. Returning to Shared has to
    // count the players anew and now finds two.
    M::MM()->gameplayType = GameplayType::Multiplayer;
    nobody->ReturnToPreviousView();
    EXPECT_EQ(M::IN()->GetActiveControllers().size(), 2);
    PressEscape();
    EXPECT_EQ(M::UI()->openPopups.size(), 1);
}

TEST_F(InputManagerTest, BesideTheKeyboardsTwoPlayersWhoeverHoldsAControllerJoinsIn) {
    M::MM()->gameplayType = GameplayType::Multiplayer;
    InputView& shared = *AddView("Shared", "Multiplayer");
    AddTo("Shared", R"({"name": "Third", "SelectableObject": {}})");
    At("Shared/Second").SetActive(true);
    // Init() runs a second time because "Third" was added and "Second" activated after AddView()
    // had already called it.
    shared.Init();
    M::IN()->SetView(&shared);
    ScriptedDevice::PlugController(3);
    Step(2);
    ASSERT_EQ(M::IN()->GetActiveControllers().size(), 3);
    const auto& third = *M::IN()->GetActiveControllers().back();
    EXPECT_EQ(third.CurSelectedObject(), nullptr) << "it may lie about unused";
    // The first action of the new controller brings its focus, on the slot that the two keyboard
    // players leave over.
    ScriptedDevice::SetAction(3, "Action Right", 1);
    Step(2);
    EXPECT_EQ(third.CurSelectedObject(), Slot("Shared/Third"));
    ScriptedDevice::UnplugController(3);
    Step(2);
    EXPECT_EQ(M::IN()->GetActiveControllers().size(), 2);
    // The controller stays in the full list at its device number, 3, after it has left the active
    // ones, but it must let go of its slot.
    EXPECT_EQ(M::IN()->GetAllControllers().at(3)->CurSelectedObject(), nullptr) << "nobody else could have it";
}

TEST_F(InputManagerTest, TheBlockerLetsOnlyItsExceptionBeClicked) {
    AddTo("Interface/Menus", R"({"name": "Port", "from": "UI/Looks/TealButton", "position": [-300, 0]},
                                {"name": "Starboard", "from": "UI/Looks/TealButton", "position": [300, 0]})");
    std::string clicked;
    // The handler copies the name, since the loop variable is gone by the time a tap calls it.
    for (const char* name : {"Port", "Starboard"})
        At<Button>(name).onClick.Subscribe(&listener, [&, name] { clicked += name; });
    M::UI()->buttonBlocker->Show(&At<Button>("Starboard"));
    Tap("Port");
    Tap("Starboard");
    M::UI()->buttonBlocker->Hide();
    Tap("Port");
    EXPECT_EQ(clicked, "StarboardPort");
}

// Pump is drawn at a hundredth of its size. If the blocker's opening ignored that scale, it would
// be a hundred times too wide, and the tap on Aside could count for Pump.
TEST_F(InputManagerTest, AnExceptionOnAScaledCanvasIsNoLargerThanItLooks) {
    LoadScene(
        R"([{"name": "Sign", "scale": 0.01, "Canvas": {"space": "World"}, "children": [{"name": "Pump", "from": "UI/Looks/TealButton"}]}])");
    int clicks = 0;
    At<Button>("Pump").onClick.Subscribe(&listener, [&] { ++clicks; });
    AddTo("Interface/Menus", R"({"name": "Aside", "from": "UI/Looks/TealButton", "position": [600, 0]})");
    M::UI()->buttonBlocker->Show(&At<Button>("Pump"));
    Tap("Aside");
    EXPECT_EQ(clicks, 0);
    Tap("Pump");
    EXPECT_EQ(clicks, 1);
}

TEST_F(InputManagerTest, AStickPointsIntoOneOfEightSectors) {
    using enum AxisDirection;
    InputManager& hub = *M::IN();
    // A push of .25 is too weak to count as a direction. The full ones show that y points up,
    // towards N.
    for (const auto& [stick, direction] : {std::pair{Vec2{.25f, 0}, None}, {{0, -1}, S}, {{1, 0}, E}, {{-1, 1}, NW}})
        EXPECT_EQ(hub.GetAxisDirection(stick), direction);
    // Angles start at N and grow counterclockwise, so W is 90 and E is -90. 157.5 lies halfway
    // between SW at 135 and S at 180, -22.5 halfway between N and NE, and both go to the diagonal.
    EXPECT_EQ(hub.AngleToDirection(157.5f), SW);
    EXPECT_EQ(hub.AngleToDirection(-22.5f), NE);
    // A diagonal zone of 30 leaves NE the 15 degrees on either side of -45. So -29 still belongs
    // to N, and the edge at -60 already to E.
    hub.diagonalAxisZoneSize = 30;
    EXPECT_EQ(hub.AngleToDirection(-29), N);
    EXPECT_EQ(hub.AngleToDirection(-60), E);
    EXPECT_EQ(InputManager::GetPreviousDirection(N), NW);
    EXPECT_EQ(InputManager::GetNextDirection(None), None);
}

TEST_F(InputManagerTest, APushMovesTheFocusOnceThroughEverWiderConesUnlessTheViewRepeats) {
    LoadScene(R"([{"name": "Shelf", "InputView": {"startSlot": "A"}, "children": [
        {"name": "A", "SelectableObject": {}}, {"name": "Steep", "position": [0.2, 0.9], "SelectableObject": {}},
        {"name": "B", "position": [3, 0], "SelectableObject": {}}, {"name": "Aside", "position": [5, 1.6], "SelectableObject": {}},
        {"name": "C", "position": [8, 1.6], "SelectableObject": {}}]}])");
    MainManager::Config->useController = true;
    auto& view = At<InputView>("Shelf");
    view.Init();
    M::IN()->SetView(&view);
    // Holds the stick for .6 seconds, long enough for a repeat to show, then lets go and steps so
    // that the next call counts as a new push.
    const auto pushRight = [&] {
        ScriptedDevice::SetAction(0, "Move Horizontal", 1);
        StepSeconds(.6);
        ScriptedDevice::SetAction(0, "Move Horizontal", 0);
        Step(2);
        return Focus()->object->name;
    };
    // Steep is much nearer to A than B is, but about 77 degrees off the direction of the push, so
    // B wins.
    EXPECT_EQ(pushRight(), "B");
    // Seen from B, Aside lies about 39 degrees off and C about 18, so C is taken although it is
    // farther away.
    EXPECT_EQ(pushRight(), "C") << "the narrow cone holds the farther one";
    EXPECT_EQ(pushRight(), "C");

    // Without C, the wider cone may find Aside. As the view now repeats, one held push goes from A
    // over B to Aside.
    At("C").SetActive(false);
    view.supportHoldingButton = true;
    M::IN()->SetSelectableObject(Slot("Shelf/A"));
    EXPECT_EQ(pushRight(), "Aside");
}

TEST_F(InputManagerTest, TheSelectorFindsTheNextSlotOfItsGroupAndWithoutARangeNothing) {
    // The template has to be written before the scene loads, because each slot of the row is made
    // from it.
    WriteContent("resources/Slot.template.json",
                 R"({"layer": "Accessors", "BoxCollider": {}, "SelectableSlot": {"selectableObjects": ["Station"]},
        "SelectableSlotRaycastAccessor": {"slot": "."}, "children": [{"name": "Station", "SelectableObject": {}}]})");
    LoadScene(
        R"([{"name": "Row", "RaycastSelector": {"initialSlot": "A"}, "RaycastAccessorsGroup": {"accessorsWithinGroup": ["A", "C", "D"]},
        "children": [{"name": "A", "from": "Slot"}, {"name": "B", "from": "Slot", "position": [1.2, 0]},
                     {"name": "C", "from": "Slot", "position": [2.4, 0]}, {"name": "D", "from": "Slot", "position": [3.6, 0]}]}])");
    At<RaycastAccessorsGroup>("Row").Init();
    auto& selector = At<RaycastSelector>("Row");
    // No castRange has been set yet, so even the slots to the right are out of reach.
    EXPECT_EQ(selector.GetSlotToByDirection({1, 0}), nullptr);
    selector.castRange = 5;
    EXPECT_EQ(selector.GetSlotToByDirection({0, 1}), nullptr);
    // B is the nearest slot on the right but no member of the group, so the search passes over it.
    EXPECT_EQ(selector.GetSlotToByDirection({1, 0}), &At<SelectableSlot>("Row/C"));
    // The search has also moved the selection to C, though the test never called Select().
    EXPECT_EQ(selector.GetSelectedObject(), Slot("Row/C/Station"));
    EXPECT_EQ(selector.ExtractSlotPosition().Center(), At("Row/C").Position().XY());
    // Starts from A again, where both C and D are candidates. From C, D would be the sole one, and
    // the chooser would make no difference.
    selector.Select(&At<RaycastSelector::Accessor>("Row/A"));
    const auto farthest = [](Vec2, const auto& usable) { return usable.back(); };
    EXPECT_EQ(selector.GetSlotToByDirection({1, 0}, farthest), &At<SelectableSlot>("Row/D"));
}

}  // namespace
