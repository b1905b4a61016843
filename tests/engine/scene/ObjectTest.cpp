#include "engine/base/Time.h"
#include "engine/scene/Probe.h"

using testing::ElementsAre;
using testing::IsEmpty;

template class Registered<Probe>;

namespace {

using ObjectTest = ProbeTest;

constexpr auto FAMILY = R"([{"name": "A", "Probe": {}, "children": [{"name": "B", "Probe": {}}]}])";

MATCHER_P(IsNear, point, "") { return (arg - point).Length() < 1e-3f; }

}  // namespace

TEST_F(ObjectTest, CallsComeInTheirOrderAlsoAtTimeScaleZero) {
    Time::SetScale(0);
    LoadScene(FAMILY);
    EXPECT_THAT(Probe::TakeCalls(), ElementsAre("A.created", "B.created", "A.enabled", "B.enabled"));
    Step();
    EXPECT_THAT(Probe::TakeCalls(), ElementsAre("A.first", "B.first", "A.frame", "B.frame", "A.after", "B.after"));

    At("A").SetActive(false);
    Step();
    At("A").SetActive(true);
    At<Probe>("A").SetEnabled(false);
    Step();
    EXPECT_THAT(Probe::TakeCalls(),
                ElementsAre("A.disabled", "B.disabled", "A.enabled", "B.enabled", "A.disabled", "B.frame", "B.after"));

    At("A").Destroy();
    EXPECT_THAT(Probe::TakeCalls(), ElementsAre("B.disabled", "A.destroyed", "B.destroyed"));
}

TEST_F(ObjectTest, OneThatHidesItselfWhenCreatedStartsWhenItIsFirstShown) {
    Probe::inside["A.created"] = [](Probe& probe) { probe.object->SetActive(false); };
    LoadScene(FAMILY);
    Step();
    EXPECT_THAT(Probe::TakeCalls(), ElementsAre("A.created"));
    At("A").SetActive(true);
    EXPECT_THAT(Probe::TakeCalls(), ElementsAre("B.created", "A.enabled", "B.enabled"));
}

TEST_F(ObjectTest, AComponentAddedDuringAFrameGetsNoFrameCallBeforeItsFirst) {
    Object::Create("A")->Add<Probe>();
    Probe::inside["A.frame"] = [](Probe& probe) {
        Object::Create("B")->Add<Probe>();
        probe.Destroy();
    };
    Probe::calls.clear();
    Step(2);
    EXPECT_THAT(Probe::calls, ElementsAre("A.first", "A.frame", "B.created", "B.enabled", "A.disabled", "A.destroyed",
                                          "B.first", "B.frame", "B.after"));
}

TEST_F(ObjectTest, AnInactiveCopyHasNoCallsUntilItIsActivated) {
    LoadScene(FAMILY);
    Probe::calls.clear();
    Object* const copy = At("B").CopyInactive();
    copy->name = "C";
    copy->Add<Probe>();
    EXPECT_THAT(Probe::calls, IsEmpty());
    copy->SetActive(true);
    EXPECT_THAT(Probe::calls, ElementsAre("C.created", "C.created", "C.enabled", "C.enabled"));
}

TEST_F(ObjectTest, DestroyingActsAtOnceWhileTheRunningCodeGoesOn) {
    LoadScene(FAMILY);
    const Ref<Object> child = &At("B");
    const Ref<Probe> probe = &At<Probe>("B");
    Probe::inside["B.frame"] = [&](Probe& self) {
        self.object->Destroy();
        self.object->Destroy();
        EXPECT_FALSE(child || probe || Ref<Probe>(&self) || Scenes::FindObject("B"));
        EXPECT_THAT(At("A").Children(), IsEmpty());
        EXPECT_EQ(self.object->name, "B");
    };
    Step();
    Object::Create("Reuses the slots")->Add<Probe>();
    EXPECT_FALSE(child || probe);
    EXPECT_THROW(child->SetActive(true), std::logic_error);
}

TEST_F(ObjectTest, ACallMayDestroyAnythingAroundIt) {
    for (const char* call : {"A.created", "B.enabled", "A.first", "B.after", "B.disabled", "B.destroyed"}) {
        SCOPED_TRACE(call);
        Probe::inside = {{call, [](Probe& probe) { probe.object->Root()->Destroy(); }}};
        const Scene* scene = LoadScene(FAMILY);
        Step();
        if (Object* child = Scenes::FindObject("B")) child->Destroy();
        Step();
        EXPECT_THAT(scene->Roots(), IsEmpty());
        EXPECT_EQ(std::ranges::count(Probe::calls, "A.destroyed"), 1);
        EXPECT_EQ(std::ranges::count(Probe::calls, "B.destroyed"), std::ranges::count(Probe::calls, "B.created"));
        Probe::calls.clear();
    }
}

TEST_F(ObjectTest, AnExceptionIsLoggedWithThePathAndEverythingGoesOn) {
    LoadScene(FAMILY);
    Probe::inside["B.frame"] = [](Probe&) { throw std::runtime_error("spilt"); };
    Step(2);
    EXPECT_THAT(TakeErrors(), ElementsAre("A/B:Probe: spilt", "A/B:Probe: spilt"));
    EXPECT_EQ(Probe::calls.back(), "B.after");
}

TEST_F(ObjectTest, SearchesSeeActiveObjectsInOrderOfLoadingThenDepthFirst) {
    LoadScene(R"([{"name": "A", "children": [{"name": "Off", "active": false, "children": [{"name": "X", "Probe": {}}]},
                                             {"name": "Deep", "children": [{"name": "X", "tag": "Spawn", "Probe": {}}]},
                                             {"name": "Y", "Probe": [{}, {}]}]}])",
              "z");
    LoadScene(R"([{"name": "X", "tag": "Spawn", "Probe": {}}])", "a");
    const auto paths = [](const std::vector<Probe*>& found) {
        std::vector<std::string> paths;
        for (const Probe* probe : found) paths.push_back(probe->object->Path());
        return paths;
    };
    EXPECT_THAT(paths(Scenes::FindAll<Probe>()), ElementsAre("A/Deep/X", "A/Y", "A/Y", "X"));
    EXPECT_THAT(paths(At("A").FindAllBelow<Probe>(Reach::Everything)),
                ElementsAre("A/Off/X", "A/Deep/X", "A/Y", "A/Y"));
    EXPECT_EQ(At("A").FindBelow<Component>(), &At<Probe>("Deep/X"));
    EXPECT_EQ(Scenes::FindObject("X"), &At("Deep/X"));
    EXPECT_EQ(At("A").FindDescendant("X"), &At("Off/X"));
    EXPECT_EQ(Scenes::FindTagged("Spawn"), &At("Deep/X"));
}

TEST_F(ObjectTest, IdsAreLongAndNegativeForWhatIsMadeWhilePlaying) {
    LoadScene(FAMILY);
    const Object* copy = At("A").Copy();
    EXPECT_GE(At("A").Id(), 100000);
    EXPECT_GE(At<Probe>("B").Id(), 100000);
    EXPECT_LE(copy->Id(), -100000);
    EXPECT_LT(copy->Get<Probe>()->Id(), copy->Id());
}

TEST_F(ObjectTest, SettingASiblingIndexTakesOutAndPutsIn) {
    LoadScene(R"([{"name": "P", "children": [{"name": "A"}, {"name": "B"}, {"name": "C"}]}])");
    At("A").SetSiblingIndex(1);
    At("C").SetSiblingIndex(-5);
    EXPECT_THAT(At("P").Children(), ElementsAre(&At("C"), &At("B"), &At("A")));
    EXPECT_THROW(At("P").SetParent(&At("A")), std::logic_error);
}

TEST_F(ObjectTest, PlacementFollowsTurnedAndMirroredParents) {
    LoadScene(R"([{"name": "P", "position": [1, 1, 2], "rotation": -270, "scale": [-2, 2],
                   "children": [{"name": "C", "position": [1, 0, -0.5], "rotation": 30}]}, {"name": "Flat", "scale": 0}])");
    Object& child = At("C");
    EXPECT_EQ(At("P").Rotation(), 90);
    EXPECT_THAT(child.Position(), IsNear(Vec3(1, -1, 1.5f)));

    const Vec3 tip = child.ToWorld({1, 2, 0});
    child.SetParentKeepingWorld(nullptr);
    EXPECT_THAT(child.ToWorld({1, 2, 0}), IsNear(tip));
    child.SetParentKeepingWorld(&At("P"));
    EXPECT_THAT(child.LocalPosition(), IsNear(Vec3(1, 0, -.5f)));
    EXPECT_EQ(At("Flat").ToLocal({3, 4, 0}), Vec3());
}

TEST_F(ObjectTest, RectanglesFollowTheirAnchors) {
    LoadScene(R"([{"name": "P", "size": [200, 100], "children": [
        {"name": "Corner", "anchor": "TopRight", "position": [-10, -10], "size": [20, 20]},
        {"name": "Inner", "anchor": "Fill", "margins": [1, 2, 3, 4], "pivot": [0, 1]}]}])");
    At("Corner").ClearMoved();
    At("P").SetWidth(200);
    EXPECT_FALSE(At("Corner").HasMoved());

    At("P").SetWidth(400);
    EXPECT_TRUE(At("Corner").HasMoved());
    EXPECT_EQ(At("Corner").WorldBounds(), (Rect{{170, 20}, {190, 40}}));
    EXPECT_THAT(At("Inner").WorldCorners(),
                ElementsAre(Vec3(-199, -46, 0), Vec3(-199, 48, 0), Vec3(197, 48, 0), Vec3(197, -46, 0)));
}
