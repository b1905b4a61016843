#include "input/tutorials/TutorialDynamicObject.h"

#include "support/EngineTest.h"

namespace {

class TutorialDynamicObjectTest : public EngineTest {
protected:
    void SetUp() override {
        LoadScene(
            R"([{"name": "Screen", "children": [{"name": "Notice", "active": false, "TutorialDynamicObject": {"exitTarget": "Badge"}},
                      {"name": "Badge", "position": [5, 0]}]}])");
    }
    static TutorialDynamicObject& Notice() { return At<TutorialDynamicObject>("Notice"); }
    bool IsInPlace() {
        StepSeconds(1);
        return Notice().object->IsActiveInHierarchy() && Notice().object->Scale() == Vec2{1, 1} &&
               Notice().object->Position().x == 0;
    }
};

TEST_F(TutorialDynamicObjectTest, CanBeCalledForAgainWhileItGoesOrAfterItsScreenHasGone) {
    int gone = 0;
    Notice().Show("");
    EXPECT_TRUE(IsInPlace());
    Notice().OnNextHide.Subscribe(&Notice(), [&] { ++gone; });
    Notice().Hide();
    Step(3);
    Notice().Show("");
    EXPECT_EQ(gone, 1) << "whoever waited for the end of the first goes on";
    EXPECT_TRUE(IsInPlace());

    Notice().Hide();
    Step(3);
    At("Screen").SetActive(false);
    At("Screen").SetActive(true);
    EXPECT_FALSE(Notice().object->IsActiveSelf());
    Notice().Show("");
    EXPECT_TRUE(IsInPlace());
    Notice().Hide();
    StepSeconds(1);
    EXPECT_FALSE(Notice().object->IsActiveSelf());
}

}  // namespace
