#include "engine/queries/Collider.h"
#include "input/ClickCallback.h"
#include "minigames/MinigameManager.h"
#include "minigames/kinds/search/GrowingObject.h"
#include "minigames/kinds/search/MinigameChoose.h"
#include "support/PlaceTest.h"

namespace {

class ChooseTest : public PlaceTest {
protected:
    void Launch() {
        report.clear();
        M::LM()->Pause();
        game->Init(
            {.rewardType = RewardMinigameType::restockBasedMinigame, .onSuccess = [this] { report = "success"; }});
    }

    std::vector<GrowingObject*> Drawn() const {
        std::vector<GrowingObject*> drawn;
        for (HiddenDifference* flower : game->differencesToHide)
            if (flower->isActive) drawn.push_back(static_cast<GrowingObject*>(flower));
        return drawn;
    }

    static bool CanBePicked(const GrowingObject* flower) { return flower->object->Get<Collider>()->IsEnabled(); }

    Ref<MinigameChoose> game;
    std::string report;
};

TEST_F(ChooseTest, SomeFlowersOpenAndAreAllToBePicked) {
    std::string flowers, names;
    for (int flower = 0; flower < 6; ++flower) {
        flowers += Concat(flower ? ", " : "", R"({"name": "Flower)", flower,
                          R"(", "BoxCollider": {}, "ClickCallback": {}, "GrowingObject": {}})");
        names += Concat(flower ? ", " : "", "\"Flower", flower, "\"");
    }
    layout = Concat(
        R"({"name": "Bed", "MinigameChoose": {"star1Treshold": 30, "star2Treshold": 20, "star3Treshold": 10, "finishDelay": 0.5,
        "shownDifferencesCount": 3, "ammountOfStatesToGrow": 4, "timeToGrow": 4, "differencesToHide": [)",
        names, R"(]}, "children": [)", flowers, "]}");
    Open();
    game = dynamic_cast<MinigameChoose*>(M::MGM()->Find("Bed"));
    int grown = 0;
    game->onGrowEvent.Subscribe(&listener, [&] { ++grown; });

    for (const std::string_view round : {"first", "again"}) {
        SCOPED_TRACE(round);
        grown = 0;
        Launch();
        EXPECT_EQ(Drawn().size(), 3);
        StepSeconds(.9f);
        EXPECT_TRUE(std::ranges::none_of(Drawn(), CanBePicked)) << "the last stage but one takes a second";
        StepSeconds(2.2f);
        EXPECT_TRUE(std::ranges::all_of(Drawn(), CanBePicked));
        EXPECT_EQ(grown, 3);

        Drawn().front()->object->Get<ClickCallback>()->Click(ActionButtonEventType::ButtonDown, {});
        game->OnMinigameRestart();
        EXPECT_EQ(Drawn().size(), 3);
        StepSeconds(3.1f);
        for (const GrowingObject* flower : Drawn())
            flower->object->Get<ClickCallback>()->Click(ActionButtonEventType::ButtonDown, {});
        StepSeconds(.6f);
        EXPECT_EQ(report, "success");
    }
}

TEST_F(ChooseTest, WhatHasGrownAlreadyIsPickedByItsCopyEachTime) {
    layout =
        R"({"name": "Bed", "MinigameChoose": {"finishDelay": 0.5, "allGrowingObjectsShownMode": true, "differencesToHide": ["Tulip"]},
            "children": [
              {"name": "Tulip", "BoxCollider": {}, "ClickCallback": {}, "GrowingObject": {"originalEquivalentButton": "Reflection"}},
              {"name": "Reflection", "BoxCollider": {}, "ClickCallback": {}, "MinigameElementButton": {}}]})";
    Open();
    game = dynamic_cast<MinigameChoose*>(M::MGM()->Find("Bed"));
    for (const std::string_view round : {"first", "again"}) {
        SCOPED_TRACE(round);
        Launch();
        EXPECT_TRUE(At<Collider>("Reflection").IsEnabled());
        At<ClickCallback>("Reflection").Click(ActionButtonEventType::ButtonDown, {});
        StepSeconds(.6f);
        EXPECT_EQ(report, "success");
    }
}

}  // namespace
