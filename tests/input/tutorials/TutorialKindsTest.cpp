#include "input/tutorials/TutorialKinds.h"

#include "core/config/MainConfig.h"
#include "data/profile/PlayerProfile.h"
#include "engine/graphics/Camera.h"
#include "engine/input/ScriptedDevice.h"
#include "engine/queries/Collider.h"
#include "engine/widgets/Canvas.h"
#include "input/InputManager.h"
#include "input/PlayerController.h"
#include "input/tutorials/TutorialManager.h"
#include "level/Minigame.h"
#include "presentation/bubbles/Bubble.h"
#include "presentation/bubbles/BubbleCanvas.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "support/KitchenTest.h"
#include "ui/UIManager.h"
#include "world/customers/Customer.h"
#include "world/orders/OrderManager.h"
#include "world/places/OrderTarget.h"
#include "world/stations/ItemCooker.h"
#include "world/stations/OperativeTarget.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class TutorialKindsTest : public KitchenTest {
protected:
    TutorialKindsTest() { taught = false; }

    void OpenWith(std::string_view hints, std::string_view rows = {}) {
        WriteTable("main/Tutorials", Concat("#uniqueId | #tutorialId | #triggerEvent | #objectToSelect | #parameter | "
                                            "#conditions | #bubbleSpeakerId | #message\n",
                                            Trim(hints)));
        Open(rows);
    }

    // What can be tapped while a hint shows; a guest's bubble counts as the place.
    static const Object* Wanted() {
        const Object* const wanted = M::IN()->GetTutorialBlocker().object;
        return wanted ? PlayerController::MeantBy(*wanted) : nullptr;
    }
    void Click(std::string_view name) {
        ScriptedDevice::Click(Camera::Main()->WorldToScreen(Part<Collider>(name).Bounds().Center()));
        Step(3);
    }
    static bool IsShown() { return M::TutorialManager()->IsBusy(); }
    static const auto& Seen() { return M::PP()->GetSeenUITutorials(); }
};

TEST_F(TutorialKindsTest, AHintLooksWhereItsRowSaysAndWaitsUntilThatIsThere) {
    things = R"({"name": "Shelf", "position": [0, 20], "children": [{"name": "Tea", "BoxCollider": {}}]},
                {"name": "Lid", "position": [3, 20], "active": false, "BoxCollider": {}})";
    OpenWith(R"(
        station | tut_PointOnElement            | TutorialFinished(tutr=1) | Tea
        exact   | tut_PointOnExactElement       | TutorialFinished(tutr=2) | Tea | Shelf
        hidden  | tut_PointOnElement            | TutorialFinished(tutr=3) | Lid
        any     | tut_PointOnElement(skipClick) | TutorialFinished(tutr=4) |)");
    const auto trigger = [](const char* cue) {
        M::TutorialManager()->ForceFinishCurrentTutorial();
        M::EM()->OnTutorialEventFinished(cue);
        return IsShown();
    };
    EXPECT_TRUE(trigger("1"));
    EXPECT_EQ(Wanted(), Part<OperativeTarget>("Tea").object);
    EXPECT_TRUE(trigger("2"));
    EXPECT_EQ(Wanted(), &At("Shelf/Tea"));
    EXPECT_FALSE(trigger("3"));
    At("Lid").SetActive(true);
    EXPECT_TRUE(trigger("3"));
    EXPECT_EQ(Wanted(), &At("Lid"));

    EXPECT_TRUE(trigger("4"));
    Click("Bun");
    EXPECT_THAT(Seen(), IsEmpty()) << "nobody can have read it yet";
    StepSeconds(.5);
    Click("Bun");
    EXPECT_THAT(Seen(), ElementsAre("any"));
}

TEST_F(TutorialKindsTest, AHintOfADishPointsAtTheGuestWhoHasOrderedIt) {
    OpenWith(R"(
        order | tut_ShowElementOnOrder | OrderShown            | Tea
        serve | tut_ShowElementOnOrder | ItemPicked(value=Bun) |)",
             "ORDER | Baker | Bun | Table1\nORDER | Fisher | Tea | Table2 | 1");
    Await("the hint", IsShown);
    EXPECT_EQ(Wanted(), Part<OperativeTarget>("Table2").object);
    Click("Bun");
    EXPECT_TRUE(IsShown());
    MainManager::Config->useController = true;
    Step(2);
    const Vec2 table = Camera::Main()->WorldToScreen(Part<Collider>("Table2").Bounds().Center());
    EXPECT_LT((Canvas::ScreenRect(At("InterfacePointer/Light")).Center() - table).Length(), 5) << "for a focus";
    MainManager::Config->useController = false;
    Click("Table2");
    EXPECT_THAT(Seen(), ElementsAre("order"));

    Click("Bun");
    Await("the next hint", IsShown);
    EXPECT_EQ(Wanted(), Part<OperativeTarget>("Table1").object);
}

TEST_F(TutorialKindsTest, AHintLeavesTheOrderThatItIsAboutInSight) {
    things = R"({"name": "Teller", "BubbleSpeaker": {}})";
    OpenWith("tea | tut_PointOnElement | OrderShown(value=Tea, delay=1) | Tea | | | Teller | The kettle is hot",
             "ORDER | Baker | Tea | Table1");
    const Customer& guest = AwaitOrderAt("Table1");
    At("Teller").SetPosition(Part<BubbleSpeaker>("Table1").BubblePoint());
    Await("the hint", IsShown);
    StepSeconds(1);
    const auto area = [](const Bubble& bubble) {
        return Margins{.02f, .02f, .02f, .02f}.Inside(bubble.object->Get<Collider>()->Bounds());
    };
    EXPECT_FALSE(area(*guest.GetBubble()).Overlaps(area(*M::UI()->UITutorialBubbleCanvas->bubbles.back())));
}

TEST_F(TutorialKindsTest, NobodyIsSentForADishThatIsOnTheTrayAlready) {
    OpenWith("tea | tut_PointOnElement | OrderShown(value=Tea) | Tea",
             "ORDER | Baker | Tea | Table1 | 3\nORDER | Fisher | Tea | Table2 | 15");
    Click("Tea");
    Await("the first order", [] { return !M::OM()->GetActiveOrders().empty(); });
    Step(30);
    EXPECT_FALSE(IsShown());
    Click("Table1");
    Await("the hint", IsShown);
    EXPECT_EQ(Wanted(), Part<OperativeTarget>("Tea").object);
}

TEST_F(TutorialKindsTest, WhatIsInTheOvenAlreadyPutsItsHintOffToTheNextOrder) {
    AddCooker("Oven", "", "Cake");
    OpenWith("cake | tut_PointOnElement | OrderShown(value=Cake) | Oven",
             "ORDER | Baker | Cake | Table1\nORDER | Fisher | Cake | Table2 | 20");
    Await("the thoughts", [] { return Part<OrderTarget>("Table1").customer != nullptr; });
    Click("Oven");
    AwaitOrderAt("Table1");
    ASSERT_EQ(Part<ItemCooker>("Oven").currentSate, CookerState::Cooking);
    EXPECT_FALSE(IsShown());
    EXPECT_THAT(Seen(), IsEmpty());

    Await("the cake", [] { return Part<ItemCooker>("Oven").currentSate == CookerState::Done; });
    Work({"Oven", "Table1"});
    Await("the hint", IsShown);
    EXPECT_EQ(Wanted(), Part<OperativeTarget>("Oven").object);
}

TEST_F(TutorialKindsTest, WhoComesToAGuestWhoStillThinksIsToldSo) {
    WriteTable("yard/Customers", "#object | #satisfactionDropSpeed | #thinkingTime | #1\nBaker | | 8 | guest");
    OpenWith("patience | tut_PointOnElement(skipClick) | GuestStillThinks |", "ORDER | Baker | Tea | Table1");
    Work({"Table1"});
    EXPECT_FALSE(IsShown()) << "nobody is there";
    Await("the thoughts", [] {
        const Customer* const guest = Part<OrderTarget>("Table1").customer;
        return guest && guest->CurrentAction() == CustomerAction::Think;
    });
    Tap("Table1");
    Await("the hint", IsShown);
}

TEST_F(TutorialKindsTest, NobodyIsSentForADishThatWasServedBeforeTheHintCouldCome) {
    OpenWith("tea | tut_PointOnElement | OrderShown(value=Tea, delay=3) | Tea", "ORDER | Baker | Tea | Table1");
    Work({"Tea"});
    AwaitOrderAt("Table1");
    Work({"Table1"});
    for (int frame = 0; frame < 300; ++frame, Step()) ASSERT_FALSE(IsShown());
}

TEST_F(TutorialKindsTest, AHintOfAMinigameComesWithThatOneAlone) {
    things = R"({"name": "Knots", "Minigame": {}, "children": [{"name": "Rope", "BoxCollider": {}}]},
                {"name": "Sums", "Minigame": {}, "children": [{"name": "Rope", "BoxCollider": {}}]})";
    OpenWith("knots | tut_Minigame | MinigameStarted | Rope | Knots");
    for (const char* name : {"Sums", "Knots"}) At(name).SetActive(true);
    M::EM()->OnMinigameStart(&At<Minigame>("Sums"));
    EXPECT_FALSE(IsShown());
    M::EM()->OnMinigameStart(&At<Minigame>("Knots"));
    EXPECT_EQ(Wanted(), &At("Knots/Rope"));
}

}  // namespace
