/*
 * Checks how scenes are loaded, held, unloaded, restarted and made active, in part by the order of
 * the calls that probes note. The fixture writes scene files, a test starts an operation, and
 * Finish steps frames until it is done. Hooks in Probe::inside look at the scene, or change it, in
 * the midst of a call.
 */
#include "engine/scene/Probe.h"

#include "engine/app/Frame.h"
#include "engine/base/Workers.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

struct ScenesTest : ProbeTest {
    ScenesTest() {
        WriteContent("scenes/two.json", R"([{"name": "A", "Probe": {}}, {"name": "B", "Probe": {}}])");
        WriteContent("scenes/one.json", R"([{"name": "C", "Probe": {}}])");
    }

    // The operation must not be null, as the condition follows the pointer on each step.
    bool Finish(std::shared_ptr<Operation> operation) {
        return StepUntil([&] { return operation->IsDone(); }, 1);
    }
};

}  // namespace

TEST_F(ScenesTest, ALoadIsDoneOnlyAfterTheFirstFrameCalls) {
    Probe::inside["A.created"] = [](Probe&) { EXPECT_NE(Scenes::FindObject("B"), nullptr); };
    const auto load = Scenes::Load("two");
    EXPECT_EQ(Scenes::Named("two"), nullptr);
    ASSERT_TRUE(Finish(load));
    // Cuts off the frame calls that may follow the first ones. Had fewer than six come, empty
    // strings would fill the list up and fail the match.
    Probe::calls.resize(6);
    EXPECT_THAT(Probe::calls, ElementsAre("A.created", "B.created", "A.enabled", "B.enabled", "A.first", "B.first"));
}

TEST_F(ScenesTest, AHeldLoadStaysUnseenAndHoldsUpNoOther) {
    const auto held = Scenes::Load("two");
    held->held = true;
    ASSERT_TRUE(Finish(Scenes::Load("one")));
    Step(10);
    EXPECT_FALSE(held->IsDone());
    EXPECT_GT(held->Progress(), 0);
    EXPECT_EQ(Scenes::FindAll<Probe>().size(), 1u);

    held->held = false;
    EXPECT_TRUE(Finish(held));
    EXPECT_EQ(Scenes::FindAll<Probe>().size(), 3u);
}

TEST_F(ScenesTest, UnloadingDisablesEverythingBeforeAnythingIsDestroyed) {
    Scenes::LoadNow("two");
    ASSERT_TRUE(Finish(Scenes::Unload("two")));
    // Parentheses make this a vector of the last four strings; braces would make one of two
    // iterators.
    const std::vector last(Probe::calls.end() - 4, Probe::calls.end());
    EXPECT_THAT(last, ElementsAre("A.disabled", "B.disabled", "A.destroyed", "B.destroyed"));
    EXPECT_EQ(Scenes::Unload("two"), nullptr);
}

TEST_F(ScenesTest, NewObjectsGoToTheActiveSceneAndMovedOnesOutliveTheirOld) {
    Scene* const one = Scenes::LoadNow("one");
    Scenes::SetActive(Scenes::LoadNow("two"));
    // Made lands in two, the active scene, and dies with it, while A leaves two for one in time.
    const Ref<Object> made = Object::Create("Made"), moved = &At("A");
    moved->MoveToScene(one);
    ASSERT_TRUE(Finish(Scenes::Unload("two")));
    EXPECT_FALSE(made);
    EXPECT_TRUE(moved->IsActiveInHierarchy());
    EXPECT_EQ(&Scenes::Active(), one);
}

TEST_F(ScenesTest, ARestartKeepsNothingNotEvenALoadUnderWay) {
    WriteContent(Concat("scenes/", Scenes::FIRST, ".json"), R"([{"name": "Fresh"}])");
    Scenes::LoadNow("one");
    Scenes::Load("two");
    Scenes::Restart();
    Step(10);
    ASSERT_EQ(Scenes::All().size(), 1u);
    EXPECT_NE(Scenes::FindObject("Fresh"), nullptr);
    EXPECT_THAT(Probe::calls, testing::Not(testing::Contains("A.created")));
}

TEST_F(ScenesTest, AMissingSceneIsToldAndABrokenOneLoadsEmpty) {
    EXPECT_EQ(Scenes::Load("lost"), nullptr);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("scenes/lost.json is missing")));

    // The colon is missing on the second line, hence the 2 in the expected message.
    WriteContent("scenes/broken.json", "[\n{\"name\" \"A\"}]");
    ASSERT_TRUE(Finish(Scenes::Load("broken")));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("scenes/broken.json:2: ")));
    EXPECT_THAT(Scenes::Named("broken")->Roots(), IsEmpty());
}

// As under a film, whose next picture is always being decoded, while a download is being saved.
TEST_F(ScenesTest, ALoadWaitsForNoWorkThatWasBegunAfterItOrAside) {
    std::promise<void> end;
    Workers::RunAside([ended = end.get_future()] { ended.wait(); });
    std::optional<std::promise<void>> release;
    std::future<void> job;
    Probe::inside["Film.frame"] = [&](Probe&) {
        // Destroying the old promise unkept makes its future ready, so the waiting job returns. As
        // that job is waited for before the next begins, one unfinished job is left at the end of
        // each Film frame.
        release.emplace();  // ends the job of the frame before
        if (job.valid()) job.wait();
        job = Workers::Run([released = release->get_future()] { released.wait(); });
    };
    Object::Create("Film")->Add<Probe>();

    const auto load = Scenes::Load("two");
    const auto request = Resources::Request<TextAsset>("Missing");
    const auto giveUp = std::chrono::steady_clock::now() + std::chrono::seconds(10);
    while (!(load->IsDone() && request->IsDone()) && std::chrono::steady_clock::now() < giveUp)
        Frame::Run(Frame::FIXED_STEP);
    // Lets the job aside end; the last job of Film ends when release is destroyed with the other
    // locals.
    end.set_value();
    EXPECT_TRUE(load->IsDone());
    EXPECT_TRUE(request->IsDone());
}

TEST_F(ScenesTest, AnObjectThatDiesOnItsWayToAnotherSceneDoesNotArrive) {
    // Under the inactive Box, Moth has had no created call yet. The move brings it, and the hook
    // then destroys the object halfway.
    LoadScene(R"([{"name": "Box", "active": false, "children": [{"name": "Moth", "Probe": {}}]}])");
    Scene* const other = LoadScene("[]", "other");
    Probe::inside["Moth.created"] = [](Probe& moth) { moth.object->Destroy(); };
    At("Moth").MoveToScene(other);
    EXPECT_THAT(other->Roots(), IsEmpty());
}
