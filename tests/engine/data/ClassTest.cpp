/*
 * Checks how described classes are filled from JSON, copied and called by name. Dish, the bells,
 * BellRope and Counter list their fields and operations in Describe, and the tests load scenes or
 * templates that set them, then look at the objects or at the messages. References are written as
 * names in the file, and a SceneEvent carries calls bound there beside the subscribers added in
 * code. The bells keep a list of rings, which shows what calls arrived and in what order.
 */
#include "engine/scene/Template.h"
#include "support/EngineTest.h"

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// The values have gaps, so a name that was read as its position, 2 for Pudding, would differ from
// 40.
enum class Course { Starter, Main = 7, Pudding = 40 };

struct Dish {
    std::string name;
    int price = 3;
    Ref<Object> plate;

    static void Describe(Class<Dish>& table) {
        table.Field<&Dish::name>();
        table.Field<&Dish::price>();
        table.Field<&Dish::plate>();
    }
};

// Neither a component nor described, so a reference to it has to find a component through this
// second base.
struct Ringing {
    virtual ~Ringing() = default;
};

struct Bell : Component, Ringing {
    void Ring(const std::string& how) { rings.push_back(how); }
    void RingFor(Object* guest) { rings.push_back(guest->name); }

    std::vector<std::string> rings;
    float pitch = 1;

    static void Describe(Class<Bell>& table) {
        table.Field<&Bell::pitch>();
        table.Operation("Ring", &Bell::Ring);
        table.Operation("RingFor", &Bell::RingFor);
        table.Operation("RingTimes", [](Bell& bell, int times) { bell.rings.push_back(ToText(times)); });
    }
};

// Has no table of its own but inherits Bell's, so "pitch" can be set on it too.
struct ShipsBell : Bell {};

struct BellRope : Component {
    Ref<Bell> bell;

    static void Describe(Class<BellRope>& table) {
        // The setter goes through bell, which no field of the table sets, so loading a pitch uses
        // an empty reference.
        table.Field(
            "pitch", [](BellRope&) { return 1.f; }, [](BellRope& rope, float pitch) { rope.bell->pitch = pitch; });
    }
};

struct Counter : Component {
    int seats = 2;
    uint64_t takings = 0;
    bool open = false;
    Course course = Course::Starter;
    Vec2 spot;
    Color paint;
    Asset<TextAsset> notice;
    Asset<Dish> special;
    std::vector<Dish> menu;
    std::map<Course, float> minutes;
    Ref<Bell> bell;
    Ref<Ringing> ringing;
    Ref<Object> door;
    const ClassInfo* kind = nullptr;
    SceneEvent<int> onServed;

    static void Describe(Class<Counter>& table) {
        table.Field<&Counter::seats>();
        table.Field<&Counter::takings>();
        table.Field<&Counter::open>();
        table.Field<&Counter::course>();
        table.Field<&Counter::spot>();
        table.Field<&Counter::paint>();
        table.Field<&Counter::notice>();
        table.Field<&Counter::special>();
        table.Field<&Counter::menu>();
        table.Field<&Counter::minutes>();
        table.Field<&Counter::bell>();
        table.Field<&Counter::ringing>();
        table.Field<&Counter::door>();
        table.Field<&Counter::kind>();
        table.Field<&Counter::onServed>();
    }
};

using ClassTest = EngineTest;

}  // namespace

// An explicit instantiation has to stand in a namespace around its template, so these come after
// the unnamed one has closed.
template class Registered<Bell>;
template class Registered<BellRope>;
template class Registered<ShipsBell>;
template class Registered<Counter>;

TEST_F(ClassTest, ReadsEveryKindOfFieldAndKeepsTheDefaultsOfTheRest) {
    WriteContent("resources/notice.txt", "Closed on Mondays");
    WriteContent("resources/soup.json", R"({"name": "soup"})");
    LoadScene(R"([
        {"name": "Counter", "Counter": {  // a comment, and a comma too many
            "takings": 5000000000, "open": true, "course": "Pudding", "spot": [1, 2], "paint": "#ff000000",
            "notice": "notice", "special": "soup", "menu": [{"name": "bun", "plate": "Later"}], "minutes": {"Main": 4},
            "bell": "Later:Bell#2", "ringing": "Later", "kind": "ShipsBell",}},
        {"name": "Later", "Bell": {}, "ShipsBell": {"pitch": 3, "enabled": false}}])");

    // Later stands behind Counter in the file, so references to it can be found only once it
    // exists.
    const auto& counter = At<Counter>("Counter");
    EXPECT_EQ(counter.seats, 2);
    EXPECT_EQ(counter.takings, 5000000000u);
    EXPECT_TRUE(counter.open);
    EXPECT_EQ(counter.course, Course::Pudding);
    EXPECT_EQ(counter.spot, (Vec2{1, 2}));
    // The last two digits of the text are the alpha, here 0.
    EXPECT_EQ(counter.paint, (Color{1, 0, 0, 0}));
    EXPECT_EQ(counter.notice->text, "Closed on Mondays");
    EXPECT_EQ(counter.special, Resources::Load<Dish>("soup"));
    EXPECT_EQ(counter.menu.at(0).price, 3);
    EXPECT_EQ(counter.menu.at(0).plate, &At("Later"));
    EXPECT_EQ(counter.minutes.at(Course::Main), 4);
    // Bell#2 is the ShipsBell, which counts as a Bell and comes second on the object; the first
    // has pitch 1.
    EXPECT_EQ(counter.bell->pitch, 3);
    EXPECT_FALSE(counter.bell->IsEnabled());
    EXPECT_EQ(counter.ringing, &At<Bell>("Later"));
    EXPECT_NE(dynamic_cast<ShipsBell*>(counter.kind->Create<Bell>().get()), nullptr);
}

TEST_F(ClassTest, AMistakeIsToldWithFileLineAndFieldAndLoadingGoesOn) {
    const std::pair<const char*, const char*> cases[] = {
        {R"("Counter": {"seets": 4})", R"(Counter.seets: there is no such field; did you mean "seats"?)"},
        {R"("Counter": {"seats": 1.5})", "Counter.seats: expected a whole number"},
        {R"("Counter": {"seats": 1e12})", "Counter.seats: expected a whole number"},
        {R"("Counter": {"course": "Soup"})", R"(expected one of "Starter", "Main", "Pudding")"},
        {R"("Counter": {"paint": "#12"})", "Counter.paint: expected"},
        {R"("Counter": {"menu": [{"price": "x"}]})", "Dish.price: expected"},
        {R"("Counter": {"notice": "lost"})", R"(there is no TextAsset "lost")"},
        {R"("Counter": {"door": "Nowhere"})", R"(there is no object "Nowhere")"},
        {R"("Counter": {"bell": "."})", R"("." has no Bell)"},
        {R"("Counter": {"onServed": "Rang"})", R"(no operation "Rang")"},
        {R"("Countre": {})", R"(there is no component class "Countre")"},
        {R"("anchor": "Middle")", "anchor: expected"},
        {R"("from": "Lost")", R"(there is no template "Lost")"},
    };
    for (const auto& [mistake, message] : cases) {
        LoadScene(Concat("[{\"name\": \"Wrong\",\n", mistake, "},\n{\"name\": \"Next\"}]"));
        EXPECT_THAT(TakeErrors(), ElementsAre(AllOf(HasSubstr("scenes/test.json:2: "), HasSubstr(message))));
        EXPECT_NE(Scenes::FindObject("Next"), nullptr);
        // Otherwise the Next of this round would satisfy the check of the following one.
        Scenes::UnloadAll();
    }
}

TEST_F(ClassTest, AReferenceMeansTheNearestObjectOfThatName) {
    LoadScene(R"([
        {"name": "Inn", "children": [{"name": "Door"}]},
        {"name": "Cafe", "children": [{"name": "A", "Counter": {"door": "Door"}}, {"name": "Door"},
                                      {"name": "B", "Counter": {"door": "Inn/Door"}}]}])");
    // Inn's Door comes first in the scene, but A finds the one beside it; B names the farther one
    // by its path.
    EXPECT_EQ(At<Counter>("A").door, &At("Cafe/Door"));
    EXPECT_EQ(At<Counter>("B").door, &At("Inn/Door"));
}

TEST_F(ClassTest, ACopyPointsIntoItselfAndKeepsWhatPointsOutside) {
    LoadScene(R"([{"name": "Door"}, {"name": "Stall", "position": [3, 4], "Counter": {
        "door": "Door", "ringing": "Bell", "menu": [{"plate": "Bell"}], "onServed": {"target": "Bell", "call": "RingTimes"}},
        "children": [{"name": "Bell", "Bell": {}}]}])");

    const Counter* copy = CopyOf(At<Counter>("Stall"), &At("Door"));
    Object* const bell = copy->object->Child("Bell");
    EXPECT_EQ(copy->object->LocalPosition(), Vec3(3, 4, 0));
    // Door lies outside the copied tree and stays the same object. Bell lies inside, so the copy's
    // references and its bound call lead to the copy's own Bell.
    EXPECT_EQ(copy->door, &At("Door"));
    EXPECT_EQ(copy->ringing, bell->Get<Bell>());
    EXPECT_EQ(copy->menu.at(0).plate, bell);
    copy->onServed.Raise(2);
    EXPECT_THAT(bell->Get<Bell>()->rings, ElementsAre("2"));
}

TEST_F(ClassTest, AnObjectFromATemplateCanBeChangedAndExtended) {
    WriteContent("resources/Stall.template.json", R"({"Counter": {"seats": 9, "open": true, "bell": "Bell"},
                                                      "children": [{"name": "Bell", "ShipsBell": {}}]})");
    // The scene's values go on top of the template's: seats turns from 9 to 1 and open is kept.
    // "with" reaches into the child, where the ShipsBell answers to "Bell".
    LoadScene(R"([{"from": "Stall", "Counter": {"seats": 1, "door": "@Stall"}, "with": {"Bell": {"Bell": {"pitch": 5}}},
                   "children": [{"name": "Extra"}]}])");

    const auto& counter = At<Counter>("Stall");
    EXPECT_EQ(counter.seats, 1);
    EXPECT_TRUE(counter.open);
    EXPECT_EQ(counter.bell->pitch, 5);
    EXPECT_EQ(At("Stall").Child(1)->name, "Extra");

    // door points to the template itself, by "@Stall", which has to keep it loaded. Its Counter
    // still has seats 9 and is not counted among those of the scenes.
    Resources::ReleaseUnused();
    EXPECT_EQ(counter.door->Get<Counter>()->seats, 9);
    EXPECT_EQ(Scenes::FindAll<Counter>().size(), 1u);
}

TEST_F(ClassTest, ATemplateThatContainsItselfIsToldAndEnds) {
    WriteContent("resources/Loop.template.json", R"({"children": [{"from": "Loop"}]})");
    EXPECT_NE(Resources::Load<Template>("Loop"), nullptr);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("contains itself")));
}

TEST_F(ClassTest, BoundCallsRunAfterSubscribersAndSurviveClear) {
    LoadScene(
        R"([{"name": "Cafe", "Bell": {}, "children": [{"name": "Lamp"}, {"name": "Counter", "Counter": {"onServed": [
        "RingTimes", {"call": "Ring", "argument": "softly"}, {"target": "Cafe:Bell", "call": "RingFor", "object": "Lamp"},
        {"target": "Lamp", "call": "SetActive", "argument": false}]}}]}])");
    auto& bell = At<Bell>("Cafe");
    auto& served = At<Counter>("Counter").onServed;

    // The subscriber is called before the calls bound in the file, which follow in their order.
    // RingTimes names no target and finds the Bell on the parent Cafe; it gets the raised 3, while
    // the others use their own argument or object.
    served.Subscribe(&bell, [&] { bell.Ring("first"); });
    served.Raise(3);
    EXPECT_THAT(std::exchange(bell.rings, {}), ElementsAre("first", "3", "softly", "Lamp"));
    EXPECT_FALSE(At("Lamp").IsActiveSelf());

    // Clear drops the subscriber alone, so "first" is missing from the second raise.
    served.Clear();
    served.Raise(4);
    EXPECT_THAT(bell.rings, ElementsAre("4", "softly", "Lamp"));
}

TEST_F(ClassTest, ADelayedCallComesAfterGameTimeUnlessItsComponentIsGone) {
    auto* const kept = Object::Create("Kept")->Add<Bell>();
    auto* const gone = Object::Create("Gone")->Add<Bell>();
    kept->CallLater("Ring", 1);
    gone->CallLater("Ring", 1);
    gone->Destroy();
    // 59 steps stop a sixtieth short of the second, and the 60th completes it. The call for gone
    // must be dropped, as its component no longer exists.
    Step(59);
    EXPECT_THAT(kept->rings, testing::IsEmpty());
    Step();
    EXPECT_EQ(kept->rings.size(), 1u);
}

TEST_F(ClassTest, ASetterThatThrowsIsAMistakeLikeAnyOther) {
    LoadScene(R"([{"name": "Rope", "BellRope": {"pitch": 2}}, {"name": "Bell", "Bell": {"pitch": 3}}])", "belfry");
    // What the setter throws becomes a message with file, line and field, and the Bell behind it
    // is still read.
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("scenes/belfry.json:1: BellRope.pitch: used a reference")));
    EXPECT_EQ(At<Bell>("Bell").pitch, 3);
}
