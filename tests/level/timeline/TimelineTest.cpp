/*
 * Plays short scripts in the yard and checks when their rows start, how long they count as, when
 * they end, and what a skip, a mistake, a lost level or a tutorial does to them. A test first sets
 * what the place is made of, such as the intro, the things or the difficulty, and then starts the
 * script, which takes these up. From there it steps the game until a row, an offer or a hint is
 * reached, and looks at the running timeline, the profile and the popups. Most scripts end in a
 * row with a long delay, which keeps the timeline alive while the test looks.
 */
#include "core/config/ConfigManager.h"
#include "core/config/MainConfig.h"
#include "data/profile/LevelData.h"
#include "engine/widgets/TextureImage.h"
#include "level/timeline/ScriptTest.h"
#include "meta/economy/PaymentPopup.h"
#include "meta/shop/ShopPopup.h"
#include "presentation/bubbles/BubbleCanvas.h"
#include "presentation/popups/StoryTextPopup.h"
#include "ui/widgets/Button.h"
#include "ui/widgets/Text.h"
#include "world/actors/Actor.h"
#include "world/customers/Customer.h"
#include "world/operatives/Operative.h"
#include "world/paths/Movement.h"

using testing::ElementsAre;
using testing::HasSubstr;

using TimelineTest = ScriptTest;

TEST_F(TimelineTest, RowsOfABlockOverlapAndBlocksWaitForEachOther) {
    WatchRows();
    Start(R"(
        FADEIN...  | | | |     | 3
        TEXT       | | | | 1
        ...TEXT    | | | | 9   | | | diff(h)
        ...TEXT    | | | | 0.5
        TEXT       | | | | 1
        ENDLEVEL   | | | | 60)");
    AwaitRow(4);
    ASSERT_THAT(PlayedRows(), ElementsAre(0, 1, 3, 4));
    // Row 1 joins the curtain's block and starts after its own delay of 1, and row 3 follows 0.5
    // later at 1.5. Row 2 is for another difficulty, so its 9 seconds don't count. Row 4 opens a
    // new block: it waits until the curtain is done at 3 and then for its own delay, which makes
    // 4.
    const double expected[] = {0, 1, 1.5, 4};
    for (int i = 0; i < 4; ++i) EXPECT_NEAR(starts[i].seconds - starts[0].seconds, expected[i], .06) << i;
}

TEST_F(TimelineTest, StandsStillWhileItOrItsRowIsPaused) {
    Hold("FADEIN | | | | 1 | 1\nTEXT");
    Script().Pause();
    // Longer than the delay of 1 second on the row that Hold puts in front, so without the pause
    // the script would have moved on.
    StepSeconds(3);
    EXPECT_EQ(Script().currentEventIndex, 0);
    Script().Resume();
    AwaitRow(1);

    TimelineEvent& curtain = *Script().AllEvents()[1];
    curtain.Pause();
    // The curtain has a delay and a duration of 1 second each, so 3 seconds would be enough to
    // finish it.
    StepSeconds(3);
    EXPECT_FALSE(curtain.finished);
    curtain.Unpause();
    AwaitRow(2);
}

TEST_F(TimelineTest, TheClockCountsTheDelaysUpToTheEndButForTutorialsAndOtherDifficulties) {
    Start(R"(
        TEXT     |       |     |        | 2
        TUTORIAL |       | 3   |        | 50
        TEXT     |       |     |        | 50
        TEXT     |       |     |        | 1
        ORDER... | Baker | Tea | Table1 | 10
        ORDER    | Baker | Tea | Table1 | 50 | | | diff(h)
        ENDLEVEL |       |     |        | 4
        ORDER    | Baker | Tea | Table1 | 50)");
    // 2 + 1 + 10 + 4. Left out are the two delays of 50 that belong to the tutorial, the order for
    // another difficulty and the order behind ENDLEVEL.
    EXPECT_FLOAT_EQ(Script().GetWholeTime(), 17);
}

TEST_F(TimelineTest, TheClockLeavesOutWhatFollowsTheLastOrder) {
    Start(
        "TEXT | | | | 5\nORDER | Baker | Tea | Table1 | 10\nSIMPLE_SERVICE | Painter | | Scales | 5\nTEXT | | | | 50");
    // 5 + 10. Without an ENDLEVEL row the last ORDER sets the end, and a SIMPLE_SERVICE after it
    // doesn't move it.
    EXPECT_FLOAT_EQ(Script().GetWholeTime(), 15);
}

TEST_F(TimelineTest, EndsOnlyWhenTheLastGuestHasGotUp) {
    Start("ORDER | Baker | Tea | Table1");
    Customer& guest = AwaitOrderAt("Table1");
    // The only row is over once the guest has ordered, but the script has to stay until the guest
    // is gone, as the level would otherwise end with someone at the table.
    EXPECT_TRUE(Script().allEventsFinished);
    EXPECT_FALSE(Script().finished);
    guest.SetSatisfaction(0);
    Step(3);
    // Asked of the pointer itself, because Script() would dereference null once the timeline is
    // gone.
    EXPECT_FALSE(M::LM()->currentTimeline);
}

TEST_F(TimelineTest, TheScreenOpensForGuestsThoughNoRowWaits) {
    Start("ORDER | Baker | Tea | Table1");
    AwaitOrderAt("Table1");
    EXPECT_FALSE(M::UI()->curtain->object->IsActiveSelf());
}

TEST_F(TimelineTest, AScriptWithoutEventsEndsPlayedOrSkipped) {
    // A BREAK makes no event, so nothing in this intro can finish and thereby move the script on.
    // It is first left to play and then skipped, and has to reach the gameplay both ways.
    intro = "BREAK\nBREAK";
    Open();
    Load("ENDLEVEL | | | | 60");
    M::LM()->SkipCurrentTimeline(true, true);
    AwaitPart(TimelineType::Gameplay);
}

TEST_F(TimelineTest, AMistakeIsToldWithItsLineAndTheScriptGoesOn) {
    const std::pair<std::string_view, std::string_view> mistakes[] = {
        {"act | Mara", "Unrecognized timeline event name \"act\""},
        {" | | Tea", "tried to extend ORDER"},
        {"ACT | Odo", "Actor not spawned \"Odo\""},
        {"TELEPORT | Odo", "Actor is not in the scene \"Odo\""},
        {"ACT | Mara Odo", "supports exactly one actor"},
        {"ACT | Mara | | Moon", "ACT bad unknown place \"Moon\""},
        {"DIALOGUE | Mara", "has to have text"},
        {"SPAWN | Mara | | N20", "already spawned"},
        {"SPAWN | Odo | | Moon", "SPAWN set valid place"},
        {"SPAWN | Neptune", "not been declared for this level \"Neptune\""},
        {"TELEPORT | Mara | | Moon", "TELEPORT bad unknown place"},
        {"DESPAWN | Odo", "has not been spawned"},
        {"INIT_PC | Mara", "Mara already is an operative!"},
        {"INIT_PC | Bea", "Could not find Spawn_Bea"},
        {"INIT_SC | Mara", "Actor is an operative \"Mara\""},
        {"INVENTORY | Mara | many", "unable to set this count"},
        {"INVENTORY | Table1 | 3", "doesn't have inventory"},
        {"STOCKER | Tea | x", "STOCKER unsupported arg"},
        {"ORDER | Baker | Tea | HOTEL", "Target is null."},
        {"ORDER | #nobody | Tea", "No ORDER row before this one"},
        {"SIMPLE_SERVICE | Baker | Tea | SIMPLE_SERVICE", "Target is null."},
        {"TRY_REACH_TARGET | Mara", "needs a CLICKABLE_ACTOR row"},
        {"CLICKABLE_ACTOR | Odo", "actor is not spawned"},
        {"TOGGLE", "has to have actor"},
        {"CAMERA | | | 2 3 -1", "must be greater than 0 \"-1\""},
        {"SOUND", "can't have empty #arg"},
        {"VIDEO | | none", "Couldn't find video of name none"},
    };
    // Mara has to be an operative before the mistakes begin: several of them, such as spawning her
    // or making her an operative again, are mistakes only because she is there.
    std::string script = "INIT_PC | Mara";
    for (const auto& [row, message] : mistakes) script += Concat('\n', row);
    Start(script);
    EXPECT_FALSE(AwaitResult());
    EXPECT_TRUE(Scenes::FindAll<Customer>().empty());

    const auto errors = TakeErrors();
    int line = 2;
    for (const auto& [row, message] : mistakes)
        EXPECT_THAT(errors, testing::Contains(testing::AllOf(HasSubstr(Concat("Gameplay LINE ", ++line, ": ")),
                                                             HasSubstr(std::string(message)))));
    // Each row has to give exactly one error. A second message from the same row, or one caused by
    // an earlier row, would pass the loop above but not this count.
    EXPECT_EQ(errors.size(), std::size(mistakes)) << Join(errors, "\n");
}

// It would otherwise hold its block for good, and a skip would never return.
TEST_F(TimelineTest, ARowThatThrowsIsOverPlayedOrSkipped) {
    intro = "TEXT | | | | 1\nTEXT | | | | 60";
    Load("ENDLEVEL | | | | 60");
    // Without the popup a TEXT row throws when it runs. The first one does so while played; the
    // second is still in its delay of 60 seconds when the skip runs it. That makes the two errors
    // counted at the end. The popup is put back before the gameplay begins.
    const auto popup = std::exchange(M::UI()->storyTextPopup, {});
    Await("the second block", [] { return Script().CurrentBlockIndex() == 1; });
    M::LM()->SkipCurrentTimeline(true, true);
    M::UI()->storyTextPopup = popup;
    AwaitPart(TimelineType::Gameplay);
    EXPECT_EQ(TakeErrors().size(), 2u);
}

namespace {

// Who stands where and does what, and what else the intro below changes.
std::string StageAsText() {
    // A lamp that is toggled off isn't found, so this reads "lamp 0" after the intro and "lamp 1"
    // before it.
    std::string text = Concat("lamp ", Scenes::FindObject("Lamp") != nullptr);
    for (const Actor* actor : Scenes::FindAll<Actor>()) {
        // Positions are written in rounded tenths, so that small differences between walking and
        // being put there don't matter. Odo's last place, O21, is 1.8, -1.2 and reads "18 -12".
        const Vec3 at = actor->object->Position();
        text += Concat(", ", actor->object->name, ' ', std::lround(at.x * 10), ' ', std::lround(at.y * 10), ' ',
                       actor->GetCurrentAnimationName(), ' ', EnumName(actor->GetCurrentSkeletonType()),
                       actor->object->Get<Movement>()->IsMoving() ? " walking" : "");
    }
    return text;
}

}  // namespace

TEST_F(TimelineTest, SkippedAtAnyPointItLeavesThePlaceAsPlayed) {
    things = R"({"name": "Lamp", "SimpleTogglable": {}})";
    intro = R"(
        SPAWN    | Odo Pia Tam | | N20 M21 P20
        ACT...   | Odo | wave ambient_happy(skl=e) | O20 O21 | | 0.2
        DESPAWN  | Tam | | R20
        TOGGLE   | Lamp | 0
        TELEPORT | Pia | | Spawn_Pia
        DIALOGUE | Pia | talk_sad(skl=w) | Spawn_Odo | | | ui_ok
        ACT      | Odo | ambient_happy(skl=e) | | | 1)";
    const auto stageAfter = [&](int skippedAtRow) {
        Load("TEXT | | | | 60");
        while (M::LM()->currentTimeline && Script().type == TimelineType::Intro) {
            // Read before the steps, so that the skip comes a few frames into the row and not
            // right at its start. The script may end or give way to the gameplay during these
            // steps, which is why both are asked again before skipping.
            const bool isDue = Script().currentEventIndex >= skippedAtRow;
            Step(4);
            // Closes the line of the DIALOGUE row, which would otherwise wait for a press.
            M::LM()->storyBubble = false;
            if (isDue && M::LM()->currentTimeline && Script().type == TimelineType::Intro)
                M::LM()->SkipCurrentTimeline(true, false);
        }
        return StageAsText();
    };
    // The intro has only seven rows, so row 99 is never due and nothing is skipped. This is the
    // stage that each skipped run is compared with.
    const std::string played = stageAfter(99);
    EXPECT_THAT(played, testing::AllOf(HasSubstr("lamp 0, Odo 18 -12 ambient_happy E"), HasSubstr("ambient_sad E"),
                                       testing::Not(HasSubstr("Despawn"))));
    for (int row = 0; row <= 6; ++row) EXPECT_EQ(stageAfter(row), played) << "skipped at row " << row;
}

TEST_F(TimelineTest, TheSkipButtonStopsAtABreakAndTheProfileRemembersHowASceneWasSeen) {
    intro = "FADEIN | | | | | 1\nTEXT\nBREAK\nFADEIN | | | | | 1";
    WatchRows();
    int firstTimes = 0;
    M::EM()->CutsceneWatchedFirstTime.Subscribe(&listener, [&] { ++firstTimes; });
    const auto watched = [] { return M::PP()->GetLevelData(LEVEL)->introWatched; };

    Load("ENDLEVEL | | | | 60");
    Step(2);
    // With false as the second argument the skip goes only as far as the BREAK. The TEXT row
    // before it is passed over without being announced, so the list below goes from row 0 to row
    // 3.
    M::LM()->SkipCurrentTimeline(true, false);
    EXPECT_EQ(Script().currentStepNumber, 2);
    AwaitPart(TimelineType::Gameplay);
    EXPECT_THAT(PlayedRows(), ElementsAre(0, 3));
    // 1 stands for an intro that was partly skipped and 2 for one seen to its end. Only the change
    // to 2 sends the event, so of the two full viewings below just the first counts.
    EXPECT_EQ(watched(), 1);
    EXPECT_EQ(firstTimes, 0);

    Open();
    Open();
    EXPECT_EQ(watched(), 2);
    EXPECT_EQ(firstTimes, 1);
}

TEST_F(TimelineTest, ClearedItPlaysAgainFromAnEmptyStage) {
    things = R"({"name": "Lamp", "SimpleTogglable": {}})";
    Open("TOGGLE | Lamp | 0\nORDER | Baker Child | Tea | Table2");
    AwaitOrderAt("Table2");
    Script().Clear();
    // The row had switched the lamp off. Clear has to undo that, while it removes the actors
    // altogether, Mara among them; Play then has to bring her back.
    EXPECT_TRUE(Scenes::FindObject("Lamp"));
    EXPECT_TRUE(Scenes::FindAll<Actor>().empty());

    Script().Play(false);
    AwaitOrderAt("Table2");
    EXPECT_EQ(Mara().role, OperativeRole::Main);
}

class LostLevelTest : public ScriptTest {
protected:
    LostLevelTest() { edition = FREE_TO_PLAY; }

    static PaymentPopup& Offer() { return *M::UI()->paymentPopup; }
    static bool IsPlayOnOffered() { return Offer().confirmButton->object->IsActiveSelf(); }
    void AwaitOffer() {
        Await("the offer", [] { return Offer().IsListed(); });
        StepSeconds(.6);
    }
    // Spends whatever is there before adding, so the result is the exact count whatever the
    // profile began with.
    static void SetDiamonds(int count) {
        M::PP()->SpendPremiumCurrency(M::PP()->GetPremiumCurrency(), "test", "");
        M::PP()->AddPremiumCurrency(count, "test", "");
    }
};

TEST_F(LostLevelTest, SellsTheBlocksBehindTheEndAtARisingPrice) {
    Start("ENDLEVEL\nORDER | Baker | Tea | Table1\nENDLEVEL\nORDER | Baker | Tea | Table1\nENDLEVEL");
    // 270 is 30 short of the goal of 300, so the level counts as lost at each ENDLEVEL.
    Gameplay().AddScore(270, nullptr, false);
    SetDiamonds(100);
    for (const int price : {20, 24}) {
        AwaitOffer();
        EXPECT_EQ(Script().priceToKeepPlaying, price);
        Offer().confirmButton->Press();
        // A second press on the same offer must not pay again: 100 - 20 - 24 leaves the 56 checked
        // below.
        Offer().confirmButton->Press();
    }
    AwaitOffer();
    EXPECT_EQ(M::PP()->GetPremiumCurrency(), 56);
    // Nothing follows the third ENDLEVEL, so there is nothing left to sell although the diamonds
    // would do.
    EXPECT_FALSE(IsPlayOnOffered());

    const int lives = M::PP()->GetLifes();
    Offer().cancelButton->Press();
    AwaitContent(ContentType::MapMenu);
    EXPECT_EQ(M::PP()->GetLifes(), lives - 1);
    EXPECT_FALSE(Offer().IsListed());
}

TEST_F(LostLevelTest, SaysWhatIsMissingAndWhoWouldStillCome) {
    difficulty = 2;
    const struct {
        int score;
        bool critterFound;
        const char* message;
    } cases[] = {
        {0, true, "You are 300 short of the goal"},
        {270, true, "for 2 more guests"},
        {300, false, "Enough coins, but you have not found Skipper"},
        {270, false, "30 short of the goal, and have not found Skipper"},
    };
    for (const auto& [score, critterFound, message] : cases) {
        // Only the orders up to the next ENDLEVEL are part of the offer. That is why the message
        // speaks of 2 guests and not of 3.
        Start(
            "ENDLEVEL\nORDER | Baker | Tea | Table1\nORDER | Baker | Tea | Table2\nENDLEVEL\nORDER | Baker | Tea | "
            "Table1");
        M::PP()->GetLevelData(LEVEL)->critter = 2;  // found on another day, which does not count for this one
        Gameplay().critterFound = critterFound;
        Gameplay().AddScore(score, nullptr, false);
        AwaitOffer();
        EXPECT_TRUE(IsPlayOnOffered()) << score;
        EXPECT_EQ(Offer().tick->IsActiveSelf(), critterFound) << score;
        EXPECT_THAT(Offer().descriptionText->GetText(), HasSubstr(message));
    }
}

TEST_F(LostLevelTest, TakesNoTapThatWasMeantForThePlaceBelow) {
    Start("ENDLEVEL");
    Await("the offer", [] { return Offer().IsListed(); });
    const int lives = M::PP()->GetLifes();
    StepSeconds(.9);
    // OnClick goes the way of a tap and is still refused 0.9 seconds after the offer is listed.
    // Press, which the other tests use, gets through sooner, so it could not show this.
    Offer().cancelButton->OnClick({});
    StepSeconds(.6);
    EXPECT_TRUE(Offer().IsListed());
    EXPECT_EQ(M::PP()->GetLifes(), lives);
}

TEST_F(LostLevelTest, WithoutDiamondsLeadsToTheShopAndBackAndCanStillBeWon) {
    Start("ENDLEVEL\nORDER | Baker | Tea | Table1");
    Gameplay().AddScore(270, nullptr, false);
    // One less than the first price of 20, so the press leads to the shop instead of going on.
    SetDiamonds(19);
    AwaitOffer();
    Offer().confirmButton->Press();
    StepSeconds(2);
    EXPECT_TRUE(M::UI()->shopPopup->IsListed());
    EXPECT_FALSE(Offer().IsListed());

    SetDiamonds(20);
    M::UI()->shopPopup->Close();
    AwaitOffer();
    Offer().confirmButton->Press();
    // 270 + 30 reaches the goal of 300, so the level is won after the paid continuation.
    Gameplay().AddScore(30, nullptr, false);
    EXPECT_TRUE(AwaitResult());
}

TEST_F(LostLevelTest, AMissedObjectiveSellsNothing) {
    difficulty = 1;
    layout = R"({"SideObjectiveServeNItems": {"goal": 3}})";
    // An order does follow the end, so it is the missed objective and not a lack of rows that
    // takes the button away.
    Start("ENDLEVEL\nORDER | Baker | Tea | Table1");
    Gameplay().AddScore(200, nullptr, false);
    AwaitOffer();
    EXPECT_TRUE(Offer().cross->IsActiveInHierarchy());
    EXPECT_FALSE(IsPlayOnOffered());
    EXPECT_THAT(Offer().descriptionText->GetText(), HasSubstr("with its task done"));
}

class TutorialRowsTest : public ScriptTest {
protected:
    // There are two separate blocks, one for the hint and one for the operative, and a tutorial
    // that lets go has to release both.
    static bool TapsAreBlocked() { return M::IN()->TutorialBlockActive() || M::IN()->operativeTutorialBlocker; }
    void AwaitHint() {
        Await("a hint", [] { return M::IN()->GetTutorialBlocker().event != nullptr; });
    }

    // Rows and events differ in number before the section, and its last row makes no event.
    static constexpr auto SCRIPT = R"(
        SPAWN         | Odo Pia | | N20
        BREAK
        TUTORIAL      | Odo | 4 | | | | ui_yes
        TUTORIAL_HINT | Odo | | Tea | | | ui_ok
        TEXT
        BREAK
        INIT_PC       | Mara
        ENDLEVEL      | | | | 60)";
};

TEST_F(TutorialRowsTest, DeclinedItsSectionIsPassedOverAndTheNextTimeItAsksAgain) {
    WatchRows();
    // The second round shows that declining isn't remembered: the question comes again.
    for (int time = 0; time < 2; ++time) {
        starts.clear();
        Start(SCRIPT);
        AwaitRow(2);
        StepSeconds(1);
        // Row 0 is listed twice because SPAWN starts once for Odo and once for Pia; BREAK starts
        // nothing. Declining then passes over rows 3 to 5 and goes on with row 6.
        EXPECT_THAT(PlayedRows(), ElementsAre(0, 0, 2));
        M::UI()->bubbleCanvas->TutorialNo();
        StepSeconds(.5);
        EXPECT_THAT(PlayedRows(), ElementsAre(0, 0, 2, 6));
        EXPECT_FALSE(TapsAreBlocked());
    }
}

TEST_F(TutorialRowsTest, AcceptedItHoldsTheGameUntilTheHintIsFollowed) {
    Start(SCRIPT);
    int ends = 0;
    // Counts only the tutorials that were followed to their end, not the skipped ones.
    M::EM()->TutorialFinished.Subscribe(&listener, [&](bool skipped) { ends += !skipped; });
    AwaitRow(2);
    M::UI()->bubbleCanvas->TutorialYes();
    AwaitHint();
    EXPECT_EQ(Time::Scale(), 0);
    EXPECT_EQ(M::IN()->GetTutorialBlocker().object->name, "Tea");

    M::IN()->ForceTutorialClick();
    AwaitRow(6);
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_FALSE(TapsAreBlocked());
    EXPECT_EQ(ends, 1);
}

TEST_F(TutorialRowsTest, SkippedItKeepsTheRowsBehindItAndLetsGo) {
    // A skip would stop at a BREAK. With TEXT in its place the whole intro goes in one skip, while
    // the rows keep their numbers and the section its length.
    intro = ReplaceAll(SCRIPT, "BREAK", "TEXT");
    for (const bool duringHint : {false, true}) {
        Load("TEXT | | | | 60");
        AwaitRow(2);
        if (duringHint) {
            M::UI()->bubbleCanvas->TutorialYes();
            AwaitHint();
        }
        M::LM()->SkipCurrentTimeline(true, false);
        AwaitPart(TimelineType::Gameplay);
        Step();
        // INIT_PC stands behind the section, so there is a main operative only if the skip ran
        // that row too.
        EXPECT_TRUE(M::LM()->GetMainOperative());
        EXPECT_FALSE(TapsAreBlocked());
        EXPECT_EQ(Time::Scale(), 1);
    }
}

TEST_F(TutorialRowsTest, ARowThatStopsTheTimeDoesNotWaitBehindTheCurtain) {
    // Each row stops the time at once or after 0.2 seconds, when the curtain may still be opening.
    // It has to get out of the way all the same, or the player couldn't see what the game is
    // waiting for.
    for (const char* row : {"TUTORIAL_HINT | Mara | | Tea | 0 | | ui_ok",
                            "TUTORIAL_HINT | Mara | | Tea | 0.2 | | ui_ok", "AWARD", "AWARD | | | | 0.2"}) {
        Open(row);
        Await("the time to stop", [] { return Time::Scale() == 0; });
        Step(60);
        EXPECT_FALSE(M::UI()->curtain->object->IsActiveSelf()) << row;
    }
}

TEST_F(TutorialRowsTest, AHintForLaterBlocksNothingUntilThenAndShowsOnce) {
    Open("TUTORIAL_HINT | Mara | inventoryFull | Tea | | | ui_ok");
    Step(3);
    EXPECT_FALSE(TapsAreBlocked());
    // The row is over by now, but its hint stays waiting for this event. Once it has been
    // followed, the same event must not bring it back.
    M::EM()->OnInventoryFull();
    EXPECT_TRUE(TapsAreBlocked());
    M::IN()->ForceTutorialClick();
    Step(3);
    M::EM()->OnInventoryFull();
    EXPECT_FALSE(TapsAreBlocked());
}
