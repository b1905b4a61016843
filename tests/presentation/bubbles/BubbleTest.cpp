/*
 * Follows speech bubbles from a speaker's request through opening, placing and mood changes to
 * closing and reuse. Most tests load two bare speakers and step the clock by hand; the guest tests
 * open a real place, where tables, orders and the HUD take part. A Ref to a bubble becomes null
 * once the bubble has closed, even if the pool later hands the same object to somebody else, and
 * many checks build on that. Window size and time scale are shared state that some tests change on
 * purpose.
 */
#include "presentation/bubbles/Bubble.h"

#include "core/config/ConfigManager.h"
#include "engine/base/Time.h"
#include "engine/graphics/Screen.h"
#include "engine/queries/Collider.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/controls/Button.h"
#include "input/InputManager.h"
#include "level/LevelManager.h"
#include "meta/achievements/AchievementsConfig.h"
#include "meta/achievements/AchievementsMessagePopup.h"
#include "meta/achievements/AchievementsPopupRow.h"
#include "presentation/bubbles/BubbleCanvas.h"
#include "presentation/bubbles/BubbleComponentCompound.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "presentation/hud/IngameMenu.h"
#include "presentation/hud/ObjectivesUI.h"
#include "support/InterfaceTest.h"
#include "support/PlaceTest.h"
#include "ui/popups/SettingsPopup.h"
#include "world/customers/Customer.h"

namespace {

class BubbleTest : public InterfaceTest {
protected:
    void SetUp() override {
        StartAtRest();
        // Ann's bubbles hang at her BubblePoint, two units above her. Ben has no such child, so
        // his hang at his own position, at height 0.
        LoadScene(
            R"([{"name": "Ann", "position": [-4, 0], "BubbleSpeaker": {}, "children": [{"name": "BubblePoint", "position": [0, 2]}]},
                      {"name": "Ben", "position": [4, 0], "BubbleSpeaker": {}}])");
    }
    // The window size outlives a test, so it is put back for the next one.
    void TearDown() override { Screen::SetSize(1280, 720); }

    static BubbleCanvas& Bubbles() { return *M::UI()->bubbleCanvas; }
    static BubbleSpeaker& Ann() { return At<BubbleSpeaker>("Ann"); }
    static BubbleSpeaker& Ben() { return At<BubbleSpeaker>("Ben"); }
    static Asset<Sprite> Picture(std::string_view name) {
        return Resources::Load<Sprite>(Concat("Art/Bubbles/", name));
    }
    static Rect AreaOf(const Bubble* bubble) { return bubble->object->Get<Collider>()->Bounds(); }
    static Object& In(const Bubble* bubble, std::string_view name) {
        return *Ref<Object>(bubble->object->FindDescendant(name));
    }
};

TEST_F(BubbleTest, AClosedBubbleServesTheNextSpeakerAndItsOldHolderCannotTouchIt) {
    const Ref<Bubble> first = Ann().ShowBubble("Hello", BubbleType::Simple, TipType::Simple, {.flipH = true});
    // A plain pointer keeps the address for comparison, because the Ref turns null once the bubble
    // has closed. It must not be followed after that.
    const Bubble* const pooled = first;
    first->Hide();
    Step();
    // The first bubble is still fading and so not yet free, which is why Ben gets a different one.
    EXPECT_NE(Ben().ShowBubble("Fading", BubbleType::Simple), pooled);
    Settle();
    EXPECT_EQ(first, nullptr);
    EXPECT_EQ(Ann().bubble, nullptr);

    // Neither request may get the pooled bubble: this one needs another tip, and the next one
    // declines the pool.
    EXPECT_NE(Ann().ShowBubble("Another tip", BubbleType::Simple, TipType::Jagged), pooled);
    EXPECT_NE(Ann().ShowBubble("Unpooled", BubbleType::Simple, TipType::Simple, {.takeFromPool = false}), pooled);
    // Type and tip match those of the first bubble again, so now the pooled one comes back.
    const Ref<Bubble> second = Ben().ShowBubble("Again", BubbleType::Simple);
    EXPECT_EQ(second, pooled);
    // The object lives on in Ben's hands, but the Ref from its first opening must stay null, or
    // its old holder could close Ben's bubble.
    EXPECT_EQ(first, nullptr);
    // Four bubbles were asked for since the first closed or began to fade, two by each speaker,
    // and a newer one replaces the older one of the same speaker.
    EXPECT_EQ(std::ranges::count_if(Bubbles().bubbles, &Bubble::IsActive), 2) << "a speaker has one bubble";
    Settle();
    EXPECT_GT(second->textT->object->WorldScale().x, 0) << "the flip of its last opening is gone";
}

TEST_F(BubbleTest, FollowsItsSpeakerWithoutCoveringAnotherOrLeavingAReshapedWindow) {
    const Ref<Bubble> ann = Ann().ShowBubble(Picture("pay_1"), BubbleType::Hearts);
    const Ref<Bubble> ben =
        Ben().ShowBubble("A line that is long enough to be broken in two or three.", BubbleType::Simple);
    Settle();
    EXPECT_NEAR(AreaOf(ann).Center().x, -4, .01);
    EXPECT_NEAR(AreaOf(ann).min.y, 2, .01);

    // Ann's point is now at {3.5, 0}, right beside Ben's at {4, 0}, so both bubbles want the same
    // place. They must part sideways, as the bottom edge of Ann's is still expected at her point.
    Ann().object->SetPosition({3.5f, -2, 0});
    StepSeconds(2);
    EXPECT_LT(AreaOf(ann).Intersection(AreaOf(ben)).Width(), .01);
    EXPECT_NEAR(AreaOf(ann).min.y, 0, .01);

    Screen::SetSize(2100, 900);
    // Visible in the wide window, this position lies at or beyond the edge of the narrower one set
    // below.
    Ben().object->SetPosition({13, 0, 0});
    StepSeconds(2);
    Time::SetScale(0);  // as a hint does
    Screen::SetSize(1024, 768);
    // Two frames have to be enough: with the time scale at 0 no game time passes in which the
    // bubble could glide back into view.
    Step(2);
    EXPECT_LE(AreaOf(ben).max.x, Camera::Main()->View().max.x);

    Ben().object->Destroy();
    Settle();
    EXPECT_EQ(ben, nullptr) << "nothing hangs over nobody";
}

TEST_F(BubbleTest, AFlippedOneHangsBelowItsPointAndReadsTheRightWayRound) {
    const Ref<Bubble> bubble =
        Ben().ShowBubble("Down here", BubbleType::Simple, TipType::Tilt, {.flipH = true, .flipV = true});
    Settle();
    // Ben's point is at height 0, and a bubble flipped vertically has its top edge there instead
    // of its bottom edge.
    EXPECT_NEAR(AreaOf(bubble).max.y, 0, .01);
    // Positive axes mean that the text is not mirrored, although the bubble around it is flipped
    // both ways.
    EXPECT_GT(bubble->textT->object->WorldMatrix().xAxis.x, 0);
    EXPECT_GT(bubble->textT->object->WorldMatrix().yAxis.y, 0);
}

TEST_F(BubbleTest, HeartsShowTheMoodAndTheLastTremblesOnlyWhileNearlyEmpty) {
    const Ref<Bubble> bubble = Ann().ShowBubble(Picture("pay_1"), BubbleType::Hearts);
    // Reads the fill of each "Red" image found, so a heart that is not shown is missing from the
    // list and does not appear as 0.
    const auto fills = [&] {
        std::vector<float> shown;
        for (const Image* image : bubble->object->FindAllBelow<Image>())
            if (image->object->name == "Red") shown.push_back(image->fillAmount);
        return shown;
    };
    // A heart that has been started shows in steps: the .35 in 2.35 shows as half a heart, while
    // .7 shows as a whole one. At 0 and below no red heart is left.
    const std::pair<float, std::vector<float>> CASES[] = {
        {2.35f, {1, 1, .5f}}, {3, {1, 1, 1}}, {.7f, {1}}, {0, {}}, {-1, {}}};
    for (const auto& [mood, expected] : CASES) {
        bubble->UpdateMoodValue(mood);
        bubble->AnimateLastHeart();
        EXPECT_THAT(fills(), testing::Pointwise(testing::FloatNear(.001f), expected)) << mood;
    }

    // At 2.05 only .05 is left in the third heart, so it is shaken off its anchor. At 2.5 it must
    // stop, and be back exactly at zero rather than wherever the shaking left it.
    const Object& third = *In(bubble, "Heart3").Child("Back");
    bubble->UpdateMoodValue(2.05f);
    StepSeconds(.2);
    EXPECT_GT(third.AnchoredPosition().Length(), 0);
    bubble->UpdateMoodValue(2.5f);
    StepSeconds(.2);
    EXPECT_EQ(third.AnchoredPosition().Length(), 0);
}

TEST_F(BubbleTest, TheFirstTenthOfAFillLiesInTheTipAndASimpleBubbleHasNone) {
    const Ref<Bubble> bubble = Ann().ShowBubble(Picture("pay_1"), BubbleType::Fill);
    // The height of a mask as a share of its parent's height; a mask that is switched off counts
    // as empty.
    const auto level = [](const Object* mask) {
        return mask->IsActiveSelf() ? mask->Size().y / mask->Parent()->Size().y : 0;
    };
    // The numbers fit a full mood of 5. The tip takes the first .5, so .25 fills half of it; the
    // body takes the other 4.5, so 2.75 gives 2.25 / 4.5 = .5. A mood of 7 fills both and no more.
    for (const auto& [mood, tip, body] : {std::array{0.f, 0.f, 0.f}, {.25f, .5f, 0}, {2.75f, 1, .5f}, {7, 1, 1}}) {
        bubble->UpdateMoodValue(mood);
        EXPECT_NEAR(level(In(bubble, "Tip").Child("Mask")), tip, .02) << mood;
        EXPECT_NEAR(level(bubble->rectangularMaskRT), body, .02) << mood;
    }
    const Ref<Bubble> line = Ann().ShowBubble("Thank you", BubbleType::Simple);
    line->UpdateMoodValue(4);
    EXPECT_EQ(level(line->rectangularMaskRT), 0);
}

TEST_F(BubbleTest, AnyPictureOfAnOrderCanBeReplacedAndOneThatIsNotThereIsIgnored) {
    const Ref<Bubble> bubble = Ann().ShowBubble(BubbleSprites(3, Picture("pay_1")), BubbleType::Hearts);
    // With three pictures the valid indexes are 0 to 2, so -1 and 3 must change nothing and only
    // the last picture is replaced.
    for (const int index : {-1, 2, 3}) bubble->ReplaceItemSprite(Picture("pay_5"), index);
    std::vector<Asset<Sprite>> shown;
    for (const Image* icon : bubble->itemsRT->FindAllBelow<Image>()) shown.push_back(icon->sprite);
    EXPECT_THAT(shown, testing::ElementsAre(Picture("pay_1"), Picture("pay_1"), Picture("pay_5")));
}

TEST_F(BubbleTest, AThoughtGoesThroughItsPicturesButNotDuringAMinigame) {
    const Ref<Bubble> bubble =
        Ann().ShowBubble(BubbleSprites{Picture("dots_1"), Picture("dots_2")}, BubbleType::Thought);
    const Image& icon = *In(bubble, "Icon").Get<Image>();
    StepSeconds(.7);
    EXPECT_EQ(icon.sprite, Picture("dots_2"));
    M::LM()->minigameIsActive = true;
    StepSeconds(.7);
    EXPECT_EQ(icon.sprite, Picture("dots_2"));
    M::LM()->minigameIsActive = false;
    // One frame is enough here, so the change of picture fell due during the minigame and was only
    // held back. After the last picture the first one follows.
    Step();
    EXPECT_EQ(icon.sprite, Picture("dots_1"));
}

TEST_F(BubbleTest, ANewIngredientFinishesTheLastAndBringsAFadingCompoundBack) {
    const Ref<Bubble> bubble = Ann().ShowBubble(Picture("pay_1"), BubbleType::Compound);
    auto& compound = *bubble->bubbleComponent.As<BubbleComponentCompound>();
    compound.AddCompoundItem(Picture("plus"), Picture("pay_2"), false);
    StepSeconds(.2);
    // This comes .2 seconds after the first addition, while that one is still under way. It is
    // brought to its end first, so pay_2 is already in place on the left when the call returns.
    compound.AddCompoundItem(Picture("plus"), Picture("pay_3"), true);
    EXPECT_EQ(compound.leftItem->sprite, Picture("pay_2"));
    // The true passed above marks the last ingredient, after which the bubble closes by itself
    // within a second.
    ASSERT_TRUE(StepUntil([&] { return bubble->IsHiding(); }, 1));

    // Added while the bubble is hiding, and with false, so it must open again and still stand two
    // seconds later.
    compound.AddCompoundItem(Picture("plus"), Picture("mind"), false);
    StepSeconds(2);
    ASSERT_TRUE(bubble && bubble->IsShown());
    EXPECT_EQ(compound.leftItem->sprite, Picture("mind"));
    EXPECT_TRUE(bubble->object->Scale() == (Vec2{1, 1})) << "it has grown, and is not stretched";
}

TEST_F(BubbleTest, AQuestionTakesOneAnswerMayAskAgainAndAlwaysGivesTheViewBack) {
    const InputView* const before = M::IN()->CurrentView();
    std::string answers;
    const auto no = [&] { answers += "no "; };
    const auto askAgain = [&] {
        answers += "yes ";
        // The second question is opened from inside the answer to the first, so the first must not
        // clear the speaker's bubble or the view after its callback has run.
        Bubbles().ShowTutorialQuestion("Really?", {}, no, &Ann(), BubbleType::TutorialQuestion);
    };
    const Ref<Bubble> question =
        Bubbles().ShowTutorialQuestion("Help?", askAgain, {}, &Ann(), BubbleType::TutorialQuestion);
    EXPECT_EQ(M::IN()->CurrentView(), question);
    In(question, "Yes").Get<Button>()->Press();
    // Ann().bubble is by now the second question, as "yes" has asked again.
    In(Ann().bubble, "No").Get<Button>()->Press();
    // A repeated press on a question that already has its answer; the expected text holds a single
    // "no".
    In(Ann().bubble, "No").Get<Button>()->Press();
    EXPECT_EQ(answers, "yes no ");

    Bubbles().DestroyAllBubbles();
    // Two questions followed each other, yet the view from before the first one must return, not
    // that of a closed question.
    EXPECT_EQ(M::IN()->CurrentView(), before);
}

TEST_F(BubbleTest, AQuestionAnswersNoPressThatOnlyReadOn) {
    int answers = 0;
    const auto yes = [&] { ++answers; };
    const Ref<Bubble> question = Bubbles().ShowTutorialQuestion("Help?", yes, {}, &Ann(), BubbleType::TutorialQuestion);
    StepSeconds(.3);
    // A click .3 seconds after opening gives no answer and one at .5 seconds does, so the delay
    // ends between the two. OnClick is called directly here; the test before uses Press, which
    // answers at once.
    In(question, "Yes").Get<Button>()->OnClick({});
    EXPECT_EQ(answers, 0);
    StepSeconds(.2);
    In(question, "Yes").Get<Button>()->OnClick({});
    EXPECT_EQ(answers, 1);
}

TEST_F(BubbleTest, AQuestionThatIsMeasuredAnewLeavesThePopupAboveItTheView) {
    const Ref<Bubble> question = Bubbles().ShowTutorialQuestion("Help?", {}, {}, &Ann(), BubbleType::TutorialQuestion);
    M::UI()->settingsPopup->Open();
    // A larger text makes the bubble measure itself again while the popup lies above it. That must
    // not put the question back on top of the views.
    question->textT->size += 4;
    Step(2);
    EXPECT_EQ(M::IN()->CurrentView(), M::UI()->settingsPopup);
    M::UI()->settingsPopup->Close();
    EXPECT_EQ(M::IN()->CurrentView(), question);
}

TEST_F(BubbleTest, OpensAndClosesWhileTheGameStandsStill) {
    Time::SetScale(0);
    int opened = 0;
    const Ref<Bubble> bubble =
        Bubbles().ShowTutorialBubble(&Ann(), "Tap here", BubbleType::SimpleNoTip, [&] { ++opened; });
    // The callback is due between 1.3 and 1.4 seconds after opening, and runs although the time
    // scale is 0.
    StepSeconds(1.3);
    EXPECT_EQ(opened, 0);
    StepSeconds(.1);
    EXPECT_EQ(opened, 1);
    bubble->Hide();
    Settle();
    EXPECT_EQ(bubble, nullptr);
}

TEST_F(BubbleTest, OnlyAStoryBubbleThatStillStandsCountsAsOne) {
    Ben().ShowBubble(Picture("pay_1"), BubbleType::Hearts);
    const Ref<Bubble> line =
        Bubbles().ShowStoryBubble(&Ann(), "Well…", BubbleType::Simple, TipType::Simple, false, false);
    EXPECT_TRUE(Bubbles().HasOpenStoryBubble());
    line->Hide();
    // Ben's bubble is still open and Ann's line is only just beginning to hide, so neither an
    // ordinary bubble nor a closing line counts.
    EXPECT_FALSE(Bubbles().HasOpenStoryBubble());
}

TEST_F(BubbleTest, TheTipOfANarrowBodyStaysInItsMiddle) {
    // Far outside the view, so the body is held back at the edge and the tip moves to the right of
    // its middle to point at Ben.
    Ben().object->SetPosition({100, 0, 0});
    const Ref<Bubble> bubble = Ben().ShowBubble("Far away", BubbleType::Simple);
    EXPECT_GT(In(bubble, "Tip").AnchoredPosition().x, 0);
    // At this width there is no room left for the tip to move, so it must return to 0 instead of
    // leaving the body.
    bubble->SetBodySize({bubble->tipMinMarginX, 80});
    EXPECT_EQ(In(bubble, "Tip").AnchoredPosition().x, 0);
}

using GuestBubbleTest = PlaceTest;

TEST_F(GuestBubbleTest, AnOrderHangsAsItsTableSaysWithACardForEachOrderToCome) {
    Open("ORDER | Baker | Tea & Bun & Tea | Table1 & Table1 & Table1");
    BubbleSpeaker& table = Part<BubbleSpeaker>("Table1");
    table.tipPlace = TipPlace::Right;
    const Customer& guest = AwaitOrderAt("Table1");
    const auto cardAlphas = [&] {
        std::vector<float> alphas;
        for (const Image* image : guest.GetBubble()->object->FindAllBelow<Image>())
            if (image->object->name == "NextOrder") alphas.push_back(image->color.a);
        return alphas;
    };
    StepSeconds(1);
    // One order is open and two are to come, so two cards lie behind the bubble, the rear one
    // paler.
    EXPECT_THAT(cardAlphas(), testing::ElementsAre(.75f, 1)) << "from back to front";
    EXPECT_NEAR(guest.GetBubble()->GetMoodValue(), guest.satisfaction, .01);
    const Rect area = guest.GetBubble()->object->Get<Collider>()->Bounds();
    // With the tip on its right side, the bubble's right edge touches the table's point and its
    // body reaches below it.
    EXPECT_NEAR(area.max.x, table.BubblePoint().x, .01);
    EXPECT_LT(area.min.y, table.BubblePoint().y);

    Work({"Tea", "Table1"});
    AwaitOrderAt("Table1");
    // Serving the tea leaves one order to come, and a single card is opaque.
    EXPECT_THAT(cardAlphas(), testing::ElementsAre(1));
}

TEST_F(GuestBubbleTest, NoneLiesUnderTheObjectivesMedalItsOpenCardOrANotice) {
    layout = R"({"name": "Task", "SideObjectiveServeNItems": {"goal": 5}})";
    things = R"({"name": "Lookout", "BubbleSpeaker": {}})";
    Open();
    StepSeconds(1.5);
    ObjectivesUI& panel = *M::UI()->gamePlayMenu->objectives;
    // Closed first, so that the medal alone is tested before the opened card.
    panel.Close();
    At("Lookout").SetPosition(panel.object->Position() - Vec3{.3f, 1.5f, 0});
    const Ref<Bubble> bubble = At<BubbleSpeaker>("Lookout").ShowBubble("Up here", BubbleType::Hearts);
    // Waits until the bubble has had time to move away, then shrinks the widget by .02 on each
    // side so that mere touching does not count as lying under it.
    const auto liesUnder = [&](const Object* widget) {
        StepSeconds(1.5);
        return Margins{.02f, .02f, .02f, .02f}
            .Inside(widget->WorldBounds())
            .Overlaps(bubble->object->Get<Collider>()->Bounds());
    };
    EXPECT_FALSE(liesUnder(panel.object));
    panel.Open();
    EXPECT_FALSE(liesUnder(panel.descriptionFrame));

    AchievementsMessagePopup& notice = *M::UI()->achievementsMessagePopup;
    const Object& plate = *notice.achievementRow->object;
    notice.Announce(M::CFG()->achievementConfig->achievements.front(), "ui_achivement_unlocked");
    StepSeconds(.5);
    At("Lookout").SetPosition(plate.Position() - Vec3{0, 1, 0});
    EXPECT_FALSE(liesUnder(&plate));
    // Had the notice closed during the wait, the check before this one would have proved nothing.
    EXPECT_TRUE(notice.isOpen);
}

TEST_F(GuestBubbleTest, ASingleCardIsOpaque) {
    Open("ORDER | Baker | Tea & Bun & Tea | Table1 & Table1 & Table1");
    const Customer& guest = AwaitOrderAt("Table1");
    // The limit is changed on the prefab, so the bubble below declines the pool: one made earlier
    // would not have the new number.
    M::UI()->bubbleCanvas->bubblePrefab->maxNextOrderMarkers = 1;
    const Ref<Bubble> bubble = guest.object->Get<BubbleSpeaker>()->ShowBubble("More", BubbleType::Hearts,
                                                                              TipType::Simple, {.takeFromPool = false});
    EXPECT_EQ(bubble->object->FindDescendant("NextOrder")->Get<Image>()->color.a, 1);
    EXPECT_EQ(bubble->maxNextOrderMarkers, 1);
}

TEST(BubbleNamesTest, AWorksheetNamesATypeOrGivesItsNumber) {
    // Names must match in case, so "mind" gives the fallback. Numbers are accepted too, as "2"
    // shows, but one without a type, such as "9", and an empty text also give the fallback.
    const std::pair<const char*, BubbleType> CASES[] = {{"Mind", BubbleType::Mind},
                                                        {"2", BubbleType::Fill},
                                                        {"mind", BubbleType::Hearts},
                                                        {"9", BubbleType::Hearts},
                                                        {"", BubbleType::Hearts}};
    for (const auto& [text, type] : CASES)
        EXPECT_EQ(Bubble::GetBubbleTypeFromString(text, BubbleType::Hearts), type) << text;
}

}  // namespace
