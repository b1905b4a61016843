/*
 * Tests picture searches in which hidden things are found by clicking and clicks elsewhere are
 * misses. The fixture builds the layout from JSON pieces, launches the game and collects its
 * outcome in a string and its misses in a counter. The tests click parts by name and relaunch the
 * same object, so they also show what a launch or a restart resets and what it keeps.
 */
#include "engine/queries/Collider.h"
#include "input/ClickCallback.h"
#include "minigames/MinigameManager.h"
#include "minigames/kinds/search/MinigameSearch.h"
#include "support/PlaceTest.h"

namespace {

class SearchTest : public PlaceTest {
protected:
    // T has to be MinigameSearchDifferences or derive from it, since game holds it as that type.
    // The pieces are pasted between commas, so fields and parts must not be empty.
    template <class T>
    T& Begin(std::string_view fields, std::string_view parts) {
        layout = Concat(R"({"name": "Picture", "layer": "Minigame", ")", ClassOf<T>().name,
                        R"(": {"finishDelay": 0.5, )", fields, R"(}, "children": [
          {"name": "Wall", "BoxCollider": {"size": [10, 7]}, "position": [0, 0, 5], "ClickCallback": {}, "MinigameElementButton": {}},
          {"name": "Marker", "Animator": {}}, )",
                        parts, "]}");
        Open();
        game = dynamic_cast<T*>(M::MGM()->Find("Picture"));
        // Subscribed here and not in Launch, or a relaunch would count one miss several times.
        game->onMiss.Subscribe(&listener, [this] { ++misses; });
        Launch();
        return static_cast<T&>(*game);
    }

    void Launch() {
        // Cleared so that the outcome of an earlier launch cannot satisfy a later check.
        report.clear();
        game->scorePerStar = 10;
        M::LM()->Pause();
        game->Init({.rewardType = RewardMinigameType::coinBasedMinigame,
                    .onFail = [this] { report = "fail"; },
                    .onSuccess = [this] { report = "success"; }});
    }

    void Press(std::string_view part) const {
        // Calls the callback directly, without a finger or a screen position, so what lies in
        // front of the part plays no role.
        game->object->Child(part)->Get<ClickCallback>()->Click(ActionButtonEventType::ButtonDown, {});
    }

    Ref<MinigameSearchDifferences> game;
    std::string report;
    int misses = 0;
};

TEST_F(SearchTest, EitherCopyCountsOnceAndEverythingElseIsAMiss) {
    const auto& search = Begin<MinigameSearchDifferences>(R"("differencesToHide": ["Cat", "Lamp"])", R"(
      {"name": "Cat", "BoxCollider": {}, "ClickCallback": {}, "HiddenDifference": {"originalEquivalentButton": "OtherCat", "checkImages": ["CatTick"]}},
      {"name": "OtherCat", "BoxCollider": {}, "ClickCallback": {}, "MinigameElementButton": {}}, {"name": "CatTick"},
      {"name": "Lamp", "BoxCollider": {}, "ClickCallback": {}, "HiddenDifference": {}})");
    const Object& tick = *search.differencesToHide.front()->checkImages.front();
    const auto& copy = At<Collider>("OtherCat");
    // The second round runs on the relaunched object and starts by checking that the tick is
    // hidden again.
    for (const std::string_view round : {"first", "again"}) {
        SCOPED_TRACE(round);
        misses = 0;
        EXPECT_FALSE(tick.IsActiveSelf());

        Press("OtherCat");
        EXPECT_TRUE(tick.IsActiveSelf());
        EXPECT_FALSE(copy.IsEnabled());
        // The cat was already found through its copy, so this click is a miss and so is the wall:
        // one point, two misses.
        Press("Cat");
        Press("Wall");
        EXPECT_EQ(search.points, 1);
        EXPECT_EQ(misses, 2);

        Press("Lamp");
        Press("Wall");
        EXPECT_EQ(misses, 2) << "it is solved";
        StepSeconds(.6f);
        EXPECT_EQ(report, "success");
        Launch();
    }
}

TEST_F(SearchTest, ARestartPutsEverythingBack) {
    const auto& search = Begin<MinigameSearch>(R"("differencesToHide": ["Glove", "Key"])", R"(
      {"name": "Glove", "BoxCollider": {}, "ClickCallback": {}, "HiddenDifference": {}},
      {"name": "Key", "position": [3, 0], "BoxCollider": {}, "ClickCallback": {}, "HiddenDifference": {}})");
    Press("Glove");
    game->OnMinigameRestart();
    Press("Key");
    // Had the glove survived the restart, this would be 2 and the search solved.
    EXPECT_EQ(search.points, 1);
    Press("Glove");
    // Restarts within the finishDelay, after both things are found.
    game->OnMinigameRestart();
    StepSeconds(.6f);
    EXPECT_EQ(report, "success") << "a solved one stays solved";
}

TEST_F(SearchTest, DrawsThingsThatDoNotOverlap) {
    std::string things, names;
    // The things stand .6 apart in one row, from 0 to 4.2.
    for (int thing = 0; thing < 8; ++thing) {
        const std::string name = Concat("Thing", thing);
        things += Concat(thing ? "," : "", R"({"name": ")", name, R"(", "position": [)", thing * .6f,
                         R"(, 0], "BoxCollider": {}, "ClickCallback": {}, "HiddenDifference": {}})");
        names += Concat(thing ? "," : "", '"', name, '"');
    }
    auto& search = Begin<MinigameSearch>(Concat(R"("differencesToHide": [)", names, "]"), things);
    std::set<std::string> draws;
    for (const int wanted : {2, 2, 2, 2, 2, 0, 0, 8}) {
        // Ends the running launch first, so that the new count is in place when the next one
        // draws.
        game->OnMinigameFinish(false);
        game->shownDifferencesCount = wanted;
        Launch();
        std::vector<Collider*> shown;
        std::string draw;
        for (const HiddenDifference* thing : search.differencesToHide) {
            EXPECT_EQ(thing->isActive, thing->object->IsActiveSelf());
            if (!thing->isActive) continue;
            shown.push_back(thing->object->Get<Collider>());
            draw += thing->object->name;
        }
        draws.insert(draw);
        // The count the game works with must match what is shown, not what was wanted.
        EXPECT_EQ(shown.size(), search.differencesCount);
        EXPECT_EQ(shown.size() == 2, wanted == 2) << "otherwise as many as fit";
        for (const Collider* one : shown)
            for (const Collider* other : shown) EXPECT_TRUE(one == other || !one->Overlaps(*other));
    }
    // A fixed choice would give one draw for 2 and one for as many as fit. A third distinct one
    // shows that the choice varies.
    EXPECT_GT(draws.size(), 2) << "each start draws anew";
}

}  // namespace
