/*
 * Checks the tray of carried items: ghosts of planned items, the delayed removal after a tap on a
 * slot, and how many slots are shown. Carry opens a level, fills the inventory of three and
 * records what is thrown away. The tests then tap slots and let time pass. Slot() goes through the
 * current display, so it keeps working when the screen changes form.
 */
#include "presentation/hud/InventoryView.h"

#include "DisplayTest.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/controls/Button.h"
#include "input/InputManager.h"
#include "world/items/Item.h"
#include "world/operatives/Operative.h"

namespace {

class InventoryViewTest : public DisplayTest {
protected:
    void Carry(std::initializer_list<std::string_view> items) {
        Open();
        Mara().SetInventorySize(3);
        for (const std::string_view item : items) Mara().AddInventoryItem(&Part<Item>(item));
        // Names are strung together as the items go, so "TeaBun" tells the order as well as the
        // number.
        M::EM()->ItemWasted.Subscribe(&listener, [this](Item* item) { wasted += item->object->name; });
        Step();
    }
    static ItemView& Slot(int index) { return *Hud().inventory->itemViews[index]; }
    static void TapSlot(int index) { Slot(index).object->Get<Button>()->Press(); }

    std::string wasted;
};

TEST_F(InventoryViewTest, APlannedItemIsAGhostThatCannotBeThrownAway) {
    Carry({"Bun"});
    Tap("Tea");
    Step();
    EXPECT_EQ(Slot(1).CurrentItem(), &Part<Item>("Tea"));
    EXPECT_EQ(Slot(0).icon->color.a, 1);
    EXPECT_EQ(Slot(1).icon->color.a, .5f);
    // With an inventory of 3 the visible slots are 0 to 2.
    EXPECT_FALSE(Slot(3).object->IsActiveSelf());

    TapSlot(1);
    Await("the tea", [] { return !Slot(1).IsGhost(); });
    StepSeconds(1);
    EXPECT_EQ(wasted, "");
}

TEST_F(InventoryViewTest, CountdownsKeepTheirTimeWhenItemsMoveUpAndTheHudChanges) {
    Carry({"Tea", "Bun", "Tea"});
    TapSlot(0);
    StepSeconds(.4);
    // This second tap neither cancels nor restarts the countdown of slot 0. It began .4 s before
    // that of slot 1, so at .85 s the first Tea is gone while the Bun, .45 s into its own, is
    // still there; at 1.25 s the Bun has gone too.
    TapSlot(0);
    TapSlot(1);
    NarrowTheScreen();
    StepSeconds(.45);
    EXPECT_EQ(wasted, "Tea");
    // The Bun has moved up from slot 1 and brought its running countdown and its mark along, in
    // the other form of the display.
    EXPECT_TRUE(Slot(0).object->IsActiveInHierarchy() && Slot(0).cancelMark->IsEnabled());
    StepSeconds(.4);
    EXPECT_EQ(wasted, "TeaBun");
    EXPECT_EQ(Slot(0).CurrentItem(), &Part<Item>("Tea"));
    EXPECT_FALSE(Slot(0).cancelMark->IsEnabled());
}

TEST_F(InventoryViewTest, ASlotThatCouldNotBeReadIsTold) {
    Carry({"Tea"});
    Hud().inventory->itemViews[0] = nullptr;
    Step();
    // TakeErrors also empties the log; an error left in it would fail the test when the fixture is
    // destroyed.
    EXPECT_THAT(TakeErrors(), testing::Contains(testing::HasSubstr("used a reference that is empty")));
}

TEST_F(InventoryViewTest, AFullTrayHasNoSlotUntilARemovalIsForced) {
    Carry({"Tea", "Tea", "Tea"});
    InventoryView& tray = *Hud().inventory;
    EXPECT_EQ(tray.GetSlotForItem(), nullptr);
    EXPECT_EQ(tray.GetItemViewIsRemovingItem(), nullptr);

    TapSlot(1);
    ASSERT_EQ(tray.GetItemViewIsRemovingItem(), &Slot(1));
    Slot(1).ForceRemoveItem();
    // The item behind the removed one moves up, so the free slot is the last and not the one that
    // was tapped.
    EXPECT_EQ(tray.GetSlotForItem(), &Slot(2));
    StepSeconds(1);
    // Just one: the countdown that was cut short must not remove the item that moved into its
    // slot.
    EXPECT_EQ(wasted, "Tea");
}

TEST_F(InventoryViewTest, ATutorialLetsOnlyItsOwnSlotBeEmptied) {
    Carry({"Tea", "Bun"});
    int refused = 0;
    M::EM()->DeleteItemAttemptCallback.Subscribe(&listener, [&] { ++refused; });
    M::IN()->SetTutorialBlockActive(true);
    M::IN()->SetTutorialBlocker(nullptr, Slot(1).object);
    TapSlot(0);
    TapSlot(1);
    StepSeconds(1);
    EXPECT_EQ(refused, 1);
    EXPECT_EQ(wasted, "Bun");
    EXPECT_FALSE(M::IN()->GetTutorialBlocker().object);
}

TEST_F(InventoryViewTest, TheCritterTakesAPlaceThatIsLeftOver) {
    Carry({});
    EXPECT_TRUE(Hud().inventory->critterParent->IsActiveSelf());
    Mara().SetInventorySize(7);
    EXPECT_FALSE(Hud().inventory->critterParent->IsActiveSelf());
    EXPECT_TRUE(Slot(6).object->IsActiveSelf());
}

}  // namespace
