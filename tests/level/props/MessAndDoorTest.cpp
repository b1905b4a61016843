/*
 * Checks a picture that replaces a table's own dirt, and a door leaf that answers to how near a
 * person stands. The tests fill layout or things before Open(), which builds the place from them,
 * then change the table or move Mara and read the renderers, errors and scale that result.
 */
#include "engine/graphics/SpriteRenderer.h"
#include "engine/scene/Scenes.h"
#include "support/PlaceTest.h"
#include "world/operatives/Operative.h"
#include "world/places/OrderTarget.h"

namespace {

using MessTest = PlaceTest;
using SwingDoorTest = PlaceTest;

TEST_F(MessTest, StandsInForTheUsualDirtUntilThePlaceIsFirstCleaned) {
    layout = R"({"name": "Drift", "SpriteRenderer": {}, "Mess": {"placeName": "Table1"}})";
    Open();
    OrderTarget& table = Part<OrderTarget>("Table1");
    const SpriteRenderer& dishes = Part<SpriteRenderer>("Table1/Dirt");
    EXPECT_TRUE(table.isDirty);
    EXPECT_TRUE(Part<SpriteRenderer>("Drift").IsEnabled());
    EXPECT_FALSE(dishes.IsEnabled());

    Work({"Table1"});
    EXPECT_FALSE(table.isDirty);
    EXPECT_EQ(Scenes::FindObject("Drift"), nullptr);

    // Without comesBack the first cleaning has destroyed Drift, so new dirt now shows through the
    // table's own renderer.
    table.SetDirty(true);
    EXPECT_TRUE(dishes.IsEnabled());
}

TEST_F(MessTest, MayComeBackWithEveryGuest) {
    layout = R"({"name": "Drift", "SpriteRenderer": {}, "Mess": {"placeName": "Table1", "comesBack": true}})";
    Open();
    Work({"Table1"});
    EXPECT_FALSE(Part<SpriteRenderer>("Drift").IsEnabled());
    Part<OrderTarget>("Table1").SetDirty(true);
    EXPECT_TRUE(Part<SpriteRenderer>("Drift").IsEnabled());
    EXPECT_FALSE(Part<SpriteRenderer>("Table1/Dirt").IsEnabled());
}

TEST_F(MessTest, TellsOfAPlaceThatIsNotThere) {
    layout = R"({"name": "Drift", "Mess": {"placeName": "Table9"}})";
    Open();
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("Table9")));
}

TEST_F(SwingDoorTest, StandsOpenWhileSomebodyIsNear) {
    things =
        R"({"name": "Gate", "position": [30, 0], "SwingDoor": {}, "Animator": {"controller": "Controllers/Cafe/Door"},
                 "children": [{"name": "Hinge"}]})";
    Open();
    const auto leafWithMaraAt = [&](float x) {
        Mara().object->SetPosition({x, 0, 0});
        StepSeconds(1.5f);
        return At("Hinge").Scale().x;
    };
    // The gate stands at x = 30: at 28 and 32 Mara is 2 away and the leaf keeps its full width, at
    // 29 she is 1 away and it has swung.
    EXPECT_EQ(leafWithMaraAt(28), 1);
    EXPECT_LT(leafWithMaraAt(29), .5f);
    EXPECT_EQ(leafWithMaraAt(32), 1);
}

}  // namespace
