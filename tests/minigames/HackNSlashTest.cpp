/*
 * Runs the crab fight as a level's script starts it, from the first wave to the script's next
 * step. Begin puts together a layout and an intro whose MINIGAME line opens the fight, and Crab
 * writes one enemy for the rooms passed to it. The tests then steer through held actions or
 * through clicks on the floor and the crabs, and wait for what becomes visible: enemies, the way
 * on, the popups. They cover victory, defeat with a retry, the way back afterwards and a fight
 * that cannot start.
 */
#include "engine/graphics/Camera.h"
#include "engine/input/ScriptedDevice.h"
#include "input/ClickCallback.h"
#include "level/timeline/Timeline.h"
#include "minigames/MinigameManager.h"
#include "minigames/kinds/hacknslash/HackNSlashEnemy.h"
#include "minigames/kinds/hacknslash/HackNSlashOperative.h"
#include "minigames/kinds/hacknslash/HackNSlashRoom.h"
#include "minigames/kinds/hacknslash/MinigameHackNSlash.h"
#include "presentation/popups/StoryTextPopup.h"
#include "support/PlaceTest.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"
#include "world/actors/Actor.h"

namespace {

// Mara with her broom at (0, 0), and crabs of the lighthouse in the yard.
class HackNSlashTest : public PlaceTest {
protected:
    // The rooms are pasted in as the last children, after a comma, and the closing brackets follow
    // them, so the argument has to be complete JSON objects separated by commas. The start is used
    // twice: Mara is spawned there and is sent there again after the MINIGAME line.
    void Begin(std::string_view rooms, std::string_view actors = "Mara", std::string_view start = "N20+(-60:0)") {
        layout = Concat(
            R"({"name": "Crabs", "MinigameHackNSlash": {"finishDelay": 0.5, "floor": "Floor", "wayOn": "WayOn"}, "children": [
          {"name": "WayOn"}, {"name": "Floor", "position": [0, 0, 40], "BoxCollider": {"size": [20, 9]}, "ClickCallback": {}}, )",
            rooms, "]}");
        intro = Concat("SPAWN | Mara | | ", start, "\nMINIGAME | ", actors, " | Crabs\nACT | Mara | ~walk | ", start,
                       "\nTEXT | | | | 5");
        Load("TEXT");
        game = dynamic_cast<MinigameHackNSlash*>(M::MGM()->Find("Crabs"));
    }

    // The fields go straight into the HackNSlashEnemy braces. The x is relative to the room: a
    // crab at 3 in a room at 6 stands at 9.
    static std::string Crab(std::string_view name, float x, std::string_view fields = "") {
        return Concat(R"({"name": ")", name, R"(", "from": "Lighthouse/Cellar/Crab", "position": [)", x,
                      R"(, 0], "HackNSlashEnemy": {)", fields, "}}");
    }

    // The value stays until it is set again, so a test that wants her to stop has to send 0.
    static void Hold(std::string_view action, float value) { ScriptedDevice::SetAction(0, action, value); }
    static bool IsOut(std::string_view crab) { return At(crab).IsActiveSelf(); }
    HackNSlashOperative& Fighter() const { return *game->operative; }

    Ref<MinigameHackNSlash> game;
};

TEST_F(HackNSlashTest, GoesFromWaveToWaveAndFromRoomToRoomAndThenTheScriptGoesOn) {
    Begin(Concat(
        R"({"name": "Near", "HackNSlashRoom": {"enemyWaves": [{"enemies": ["One"]}, {"enemies": ["Two", "Three"]}]}, "children": [)",
        Crab("One", 2), ",", Crab("Two", 3), ",", Crab("Three", 3.4f, R"("health": 2)"), "]},",
        R"({"name": "Far", "position": [6, 0], "HackNSlashRoom": {"activationDistance": 1, "enemyWaves": [{"enemies": ["Four"]}]}, "children": [)",
        Crab("Four", 3), "]}"));
    Await("the fight", [&] { return game->IsActive(); });
    Step();
    // A wave that is not yet due is switched off, and so is the sign for the way on.
    EXPECT_TRUE(IsOut("One") && !IsOut("Two") && !IsOut("WayOn"));
    EXPECT_FALSE(M::LM()->IsMainGameplayCurrent());

    // Attack stays held to the end of this test, so each wave falls without further input once it
    // is within her reach.
    Hold("Attack", 1);
    Await("the second wave", [] { return IsOut("Two") && IsOut("Three"); });
    EXPECT_TRUE(At<HackNSlashEnemy>("One").IsBeaten());
    Await("the way on", [] { return IsOut("WayOn"); });
    StepSeconds(2);
    EXPECT_FALSE(IsOut("Four")) << "the next room waits until it is reached";

    // The second room lies at x 6 and wakes at a distance of 1, so she has to walk there; the sign
    // goes out when its wave appears.
    Hold("Move Horizontal", 1);
    Await("the second room", [] { return IsOut("Four"); });
    EXPECT_FALSE(IsOut("WayOn"));
    Hold("Move Horizontal", 0);
    Await("the end", [&] { return !game->IsActive(); });
    EXPECT_TRUE(M::LM()->IsMainGameplayCurrent() && !M::LM()->minigameIsActive);
    // The end of the fight gives control back to the same intro, which still has its ACT and TEXT
    // lines to run before free play.
    EXPECT_EQ(M::LM()->currentTimeline->type, TimelineType::Intro);
    AwaitPart(TimelineType::Gameplay);

    // The same object is started again without loading the level, so Init itself has to revive the
    // beaten crabs and hide the later waves.
    game->Init({.actors = {Fighter().object}});
    EXPECT_TRUE(!IsOut("Two") && !At<HackNSlashEnemy>("One").IsBeaten()) << "a second fight begins like the first";
}

TEST_F(HackNSlashTest, WhoLosesMayBeginThisPartAgainOrLeave) {
    // At .5 the crab can reach her from the start. Its damage of 3 takes her from 7 to 4, then to
    // 1, and the third strike beats her.
    const std::string room =
        Concat(R"({"name": "Room", "HackNSlashRoom": {"enemyWaves": [{"enemies": ["One"]}]}, "children": [)",
               Crab("One", .5f, R"("damage": 3, "attackCooldown": 1, "health": 9)"), "]}");
    Begin(room);
    StepSeconds(.2);
    EXPECT_EQ(Fighter().HealthLeft(), 4) << "it strikes at once where it can reach her";
    EXPECT_TRUE(Fighter().IsBusy());
    // This makes .8 seconds in all, still within the cooldown of 1. The next .5 go past it, and
    // the second strike has landed.
    StepSeconds(.6);
    EXPECT_EQ(Fighter().HealthLeft(), 4);
    StepSeconds(.5);
    EXPECT_EQ(Fighter().HealthLeft(), 1);
    Await("the question", [] { return M::UI()->confirmationPopup->isOpen; });
    EXPECT_FALSE(Fighter().IsActive());

    M::UI()->confirmationPopup->OnConfirm();
    EXPECT_EQ(M::LM()->ThisRun().targetTimelineType, TimelineType::Intro);
    // Confirming loads the level anew, so the old Ref runs empty; waiting for the flag alone could
    // be met by the fight that was just lost.
    Await("another fight", [&] { return !game && M::LM()->minigameIsActive; });
    Await("the question", [] { return M::UI()->confirmationPopup->isOpen; });
    M::UI()->confirmationPopup->OnDecline();
    AwaitContent(ContentType::MapMenu);
}

TEST_F(HackNSlashTest, TheKeysStandThereUntilThePlayerHasFoundThem) {
    // A crab that cannot move, 6 away, leaves her in peace while the popup is watched.
    Begin(Concat(R"({"name": "Room", "HackNSlashRoom": {"enemyWaves": [{"enemies": ["One"]}]}, "children": [)",
                 Crab("One", 6, R"("movementSpeed": 0)"), "]}"));
    Await("the fight", [&] { return game->IsActive(); });
    StoryTextPopup& keys = *M::UI()->storyTextPopup;
    keys.Open(std::string("the keys"));
    StepSeconds(2);
    EXPECT_TRUE(keys.IsListed());
    // Two seconds without input did not close the popup; her first steps do.
    Hold("Move Horizontal", -1);
    StepSeconds(.5);
    EXPECT_FALSE(keys.IsListed());
}

TEST_F(HackNSlashTest, TapsLeadHerToThePlaceAndToTheCrab) {
    Begin(Concat(
        R"({"name": "Room", "HackNSlashRoom": {"wallsParent": "Walls", "enemyWaves": [{"enemies": ["One"]}]}, "children": [
        {"name": "Walls", "children": [{"name": "Wall", "position": [0, 2], "BoxCollider": {"size": [20, 1]}}]}, )",
        Crab("One", 6, R"("movementSpeed": 0)"), "]}"));
    StepSeconds(.2);
    // The floor takes a pointer in screen coordinates, so the place is converted through the
    // camera first.
    const auto tapFloor = [](Vec2 place) {
        At<ClickCallback>("Floor").Click(ActionButtonEventType::ButtonDown, Camera::Main()->WorldToScreen(place));
    };
    const Object& mara = *Fighter().object;
    tapFloor({-3, 1});
    StepSeconds(2);
    EXPECT_LT((mara.Position().XY() - Vec2{-3, 1}).Length(), .2f);
    // The wall is 1 high around y 2, so its lower edge is at 1.5 and the goal at 4 lies behind it.
    // She must be stopped in y and still get from x -3 to 0.
    tapFloor({0, 4});
    StepSeconds(2);
    EXPECT_LT(mara.Position().y, 1.5f) << "the wall";
    EXPECT_NEAR(mara.Position().x, 0, .5f) << "along which she walks";

    // No action is held here: the one click has to bring her to a crab that stays at x 6, and make
    // her strike.
    At<ClickCallback>("One").Click(ActionButtonEventType::ButtonDown, {});
    Await("the sweep", [] { return At<HackNSlashEnemy>("One").IsBeaten(); });
    Await("the end", [&] { return !game->IsActive(); });
}

TEST_F(HackNSlashTest, AfterwardsSheFindsBackToWhereSheStood) {
    Begin(Concat(R"({"name": "Room", "HackNSlashRoom": {"enemyWaves": [{"enemies": ["One"]}]}, "children": [)",
                 Crab("One", 7, R"("movementSpeed": 0)"), "]}"),
          "Mara", "Spawn_Mara");
    Await("the fight", [&] { return game->IsActive(); });
    const Ref<const Object> mara = Fighter().object;
    const Vec2 start = mara->Position().XY();
    At<ClickCallback>("One").Click(ActionButtonEventType::ButtonDown, {});
    Await("the end", [&] { return !game->IsActive(); });
    // Shows that the fight did lead her away; otherwise the wait below would be met at once and
    // prove nothing.
    EXPECT_GT((mara->Position().XY() - start).Length(), 1);
    Await("her way back", [&] { return (mara->Position().XY() - start).Length() < .1f; });
}

TEST_F(HackNSlashTest, WithoutAFighterTheScriptGoesOn) {
    // The first case names nobody for the fight, the second names Odo, whom the script never
    // spawns.
    const struct {
        const char *actors, *error;
    } CASES[] = {{"", "has to have defined operative"}, {"Odo", "operative has to be spawned"}};
    for (const auto& [actors, error] : CASES) {
        Begin(Concat(R"({"name": "Room", "HackNSlashRoom": {"enemyWaves": [{"enemies": ["One"]}]}, "children": [)",
                     Crab("One", 2), "]}"),
              actors);
        AwaitPart(TimelineType::Gameplay);
        // Exactly one error for each case; one left over from the first would fail the second.
        // Reaching free play shows that the MINIGAME line did not block the script.
        EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr(error)));
    }
}

}  // namespace
