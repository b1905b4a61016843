#include "input/ClickCallback.h"
#include "minigames/MinigameManager.h"
#include "minigames/kinds/aim/MinigameAim.h"
#include "minigames/kinds/aim/ObjectHolder.h"
#include "support/PlaceTest.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/widgets/Skinable.h"

namespace {

// One holder to the right of the gun, which is always loaded with the same berry.
class AimTest : public PlaceTest {
protected:
    void Launch(std::string_view fields, std::string_view recipe) {
        report.clear();
        layout = Concat(R"({"name": "BerryGame", "layer": "Minigame", "ClickCallback": {}, "MinigameAim": {
            "gunScript": "Gun", "baseCircle": "Base", "speedOfBullets": 20, "objectsToShoot": ["Berry"],
            "slotsHolders": ["TestCone"], "whatToCreateObjects": ["Goal"], "finishDelay": 0.5, )",
                        fields, R"(}, "children": [
          {"name": "Gun", "GunScript": {"bulletCell": "Loaded"}, "children": [{"name": "Loaded", "SpriteRenderer": {}, "ObjCell": {}}]},
          {"name": "Berry", "active": false, "SpriteRenderer": {"sprite": "Art/Interface/dot"}, "CircleCollider": {"radius": 0.1}, "ObjCell": {}},
          {"name": "Base", "ObjectClockWiseRotator": {}, "children": [
            {"name": "TestCone", "position": [3, 0], "CircleCollider": {}, "ObjectHolder": {"holdersChildren": ["A", "B", "C"]}, "children": [
              {"name": "A", "SpriteRenderer": {}, "ObjCell": {}}, {"name": "B", "SpriteRenderer": {}, "ObjCell": {}}, {"name": "C", "SpriteRenderer": {}, "ObjCell": {}}]}]},
          {"name": "Goal", "ObjectToCreate": {"itemToCreate": ["X", "Y"]}, "children": [
            {"name": "X", "SpriteRenderer": {"sprite": "Art/Interface/dot"}, "ObjCell": {}}, {"name": "Y", "ObjCell": {}, "SpriteRenderer": {"sprite": ")",
                        recipe, R"("}}]}]})");
        Open();
        game = M::MGM()->Find("BerryGame");
        game->scorePerStar = 10;
        M::LM()->Pause();
        game->Init({.rewardType = RewardMinigameType::coinBasedMinigame,
                    .onFail = [this] { report = "fail"; },
                    .onSuccess = [this] { report = "success"; }});
        StepSeconds(1.1f);
    }

    void Toss(Vec2 aim) {
        auto& presses = At<ClickCallback>("BerryGame");
        for (const auto event :
             {ActionButtonEventType::ButtonDown, ActionButtonEventType::ButtonHold, ActionButtonEventType::ButtonUp}) {
            presses.Click(event, aim);
            Step();
        }
        StepSeconds(.6f);
    }

    static size_t Caught() { return At<ObjectHolder>("TestCone").Contents().size(); }
    static bool IsAsked() { return M::UI()->confirmationPopup->isOpen; }

    static constexpr Vec2 INTO_THE_CONE{1, 0}, BESIDE_IT{0, 1};

    Ref<Minigame> game;
    std::string report;
};

TEST_F(AimTest, AFullHolderCountsWhenItContainsTheRecipe) {
    Launch(R"("star1Treshold": 30)", "Art/Interface/dot");
    Toss(BESIDE_IT);
    EXPECT_EQ(Caught(), 0);
    Toss(INTO_THE_CONE);
    Toss(INTO_THE_CONE);
    EXPECT_EQ(Caught(), 2);
    game->OnMinigameRestart();
    Toss(INTO_THE_CONE);
    EXPECT_EQ(Caught(), 0) << "in the first second, a release is left over from the last press";
    StepSeconds(1);
    for (int toss = 0; toss < 3; ++toss) Toss(INTO_THE_CONE);
    StepSeconds(.3f);
    EXPECT_EQ(report, "success");
}

TEST_F(AimTest, WhenTheShotsRunOutItAsksWhetherToTryAgain) {
    const struct {
        const char* name;
        int shots;
        std::vector<Vec2> tosses;
    } CASES[] = {
        {"the last one lands", 2, {INTO_THE_CONE, INTO_THE_CONE}},
        {"the last one fills the holder, in vain", 3, {INTO_THE_CONE, INTO_THE_CONE, INTO_THE_CONE}},
        {"the last one misses", 1, {BESIDE_IT}},
    };
    for (const auto& [name, shots, tosses] : CASES) {
        SCOPED_TRACE(name);
        Launch(Concat(R"("limitedShots": true, "availableShotsCount": )", shots), "Art/Interface/glow");
        for (const Vec2 aim : tosses) {
            EXPECT_FALSE(IsAsked());
            Toss(aim);
        }
        ASSERT_TRUE(IsAsked());
        M::UI()->confirmationPopup->confirmButton->Press();
        StepSeconds(1.5f);
        EXPECT_FALSE(IsAsked());
        for (const Vec2 aim : tosses) Toss(aim);
        ASSERT_TRUE(IsAsked()) << "with fresh shots";
        M::UI()->confirmationPopup->declineButton->Press();
        StepSeconds(.5f);
        EXPECT_EQ(report, "fail");
    }
}

}  // namespace
