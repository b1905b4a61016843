/*
 * Checks what the player sees in answer to a deed: things flying to a target, score and warning
 * labels, pulses and badges. The flight path is tested as plain arithmetic, the rest in an opened
 * place, where each test starts an effect, steps some frames and looks at the live objects.
 * Effects remove themselves when done, so the tests hold Refs or the canvas's own list to see them
 * go.
 */
#include "engine/base/Time.h"
#include "engine/widgets/Image.h"
#include "presentation/bubbles/Bubble.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "presentation/feedback/FlyingCanvas.h"
#include "presentation/feedback/ScoreLabelCanvas.h"
#include "presentation/feedback/VFXManager.h"
#include "presentation/popups/NewItemPopup.h"
#include "support/PlaceTest.h"
#include "ui/UIManager.h"
#include "ui/widgets/Text.h"

namespace {

using FlightType = FlyingCanvas::FlyingObjectType;

// The fourth argument is the bulge and the fifth its limit, both along the axis given by the
// third. In the first path the further end is at 100, so the middle reaches 100 + 100 = 200. In
// the second the same sum is cut to 120.
TEST(FlightPathTest, BulgesBeyondTheFurtherEndButNotBeyondTheLimit) {
    using Path = std::array<Vec2, 5>;
    EXPECT_EQ(FlightPath({0, 0}, {400, 100}, 1, 100, 500),
              (Path{{{0, 0}, {100, 150}, {200, 200}, {300, 175}, {400, 100}}}));
    EXPECT_EQ(FlightPath({0, 0}, {100, 400}, 0, 100, 120),
              (Path{{{0, 0}, {90, 100}, {120, 200}, {115, 300}, {100, 400}}}));
}

class FeedbackTest : public PlaceTest {
protected:
    static ScoreLabelCanvas& Labels() { return *M::UI()->scoreLabelCanvas; }
    static BubbleSpeaker* SpeakerAt(Vec2 point) {
        Object* const speaker = Object::Create("Speaker");
        speaker->SetPosition({point, 0});
        return speaker->Add<BubbleSpeaker>();
    }
};

TEST_F(FeedbackTest, FlightsTakeTheirTimeAndArriveAlsoInAPause) {
    Open();
    // Flights must not depend on game time, so they are run with it stopped and measured by the
    // real clock.
    Time::SetScale(0);
    for (const auto& [type, seconds] :
         {std::pair{FlightType::Item, .5}, {FlightType::Coin, 1}, {FlightType::Star, 1.3}}) {
        int arrivals = 0;
        const Ref<FlyingObject> flight = M::UI()->flyingCanvas->FlyItem(
            {.type = type, .from = {-2, 1, 0}, .to = {3, -2, 0}, .onArrival = [&] { ++arrivals; }});
        const double start = Time::RealNow();
        ASSERT_TRUE(StepUntil([&] { return arrivals > 0; }));
        EXPECT_NEAR(Time::RealNow() - start, seconds, .04);
        EXPECT_NEAR((flight->object->Position().XY() - Vec2{3, -2}).Length(), 0, 1e-3);
        // On arrival the object still exists, exactly at its target. It is gone two frames later,
        // and the callback must not have run a second time.
        Step(2);
        EXPECT_FALSE(flight);
        EXPECT_EQ(arrivals, 1);
    }
}

TEST_F(FeedbackTest, ACoinTurnsSwellsAndFadesAsItIsTold) {
    Open();
    const Ref<FlyingObject> coin = M::UI()->flyingCanvas->FlyItem(
        {.type = FlightType::Coin, .from = {}, .to = {3, 0, 0}, .fade = FlyingObject::FadeType::FadeIn, .scale = true});
    // Nothing may show in the first frame of a fade-in. Six frames later the coin is opaque and
    // has turned to its second sprite, and after thirty it is about twice its size.
    EXPECT_EQ(coin->image->color.a, 0);
    Step(6);
    EXPECT_NEAR(coin->image->color.a, 1, 1e-3);
    EXPECT_EQ(coin->image->sprite, M::UI()->PayoutSpritesFlying()[1]);
    Step(24);
    EXPECT_NEAR(coin->image->object->Scale().x, 2, .07);
}

TEST_F(FeedbackTest, LabelsStayOnTheScreenAndApartAndThenGo) {
    Open();
    // The first point is in the middle and the other two lie far outside the view, so their labels
    // have to be brought back onto the screen.
    for (const Vec2 point : {Vec2{0, 0}, Vec2{30, 30}, Vec2{-30, 5}}) {
        BubbleSpeaker* const speaker = SpeakerAt(point);
        Labels().ShowScoreLabel(speaker, 25);
        Labels().ShowScoreLabel(speaker, 10, "Quick Service");
        Labels().ShowWarningLabel(speaker, "inventory_full");
        Labels().ShowScoreLabel(speaker, 15, "Full order");
        // A reference to the canvas's own list, so it empties as the labels go.
        const auto& shown = Labels().scoreLabels;
        ASSERT_EQ(shown.size(), 4u);
        // Checked soon after the labels appear and again at frame 25, as places that are good at
        // the start could still collide later.
        for (const int frames : {1, 24}) {
            Step(frames);
            for (const ScoreLabel* label : shown) {
                const Rect area = label->object->WorldBounds();
                // A label lies wholly on the canvas if cutting it with the canvas leaves its size
                // unchanged.
                EXPECT_NEAR((Labels().object->WorldBounds().Intersection(area).Size() - area.Size()).Length(), 0, 1e-3);
                for (const ScoreLabel* other : shown)
                    EXPECT_TRUE(other == label || !other->object->WorldBounds().Overlaps(area)) << frames;
            }
        }
        StepSeconds(1.2);
        EXPECT_THAT(shown, testing::IsEmpty());
    }
    EXPECT_EQ(Labels().object->Children().size(), 20u) << "the pools have not had to grow";
}

TEST_F(FeedbackTest, ALabelLeavesWhatAGuestHasJustSaidThereToBeRead) {
    Open();
    BubbleSpeaker *const place = SpeakerAt({}), *const guest = SpeakerAt({});
    const Ref<Bubble> words = guest->ShowBubble(std::string("Heather"), BubbleType::Simple);
    StepSeconds(1);
    // Measured before the bubble is told to hide. The label must clear this height although the
    // words are already on their way out.
    const float top = words->backgroundsRT->WorldBounds().max.y;
    guest->HideCurrentBubble();
    Labels().ShowScoreLabel(place, 5);
    EXPECT_GT(Labels().scoreLabels.front()->object->WorldBounds().min.y, top);
}

TEST_F(FeedbackTest, ATitleIsTranslatedAroundItsNumberAndNoLabelOutlastsItsLevel) {
    Open();
    // The title is split at its number: the word is translated and the 12 is set behind a
    // multiplication sign.
    Labels().ShowScoreLabel(SpeakerAt({}), 15, "Combo: 12");
    const BonusLabel& label = *Labels().scoreLabels.front().As<BonusLabel>();
    EXPECT_EQ(label.title->GetText(), "Combo ×12");
    EXPECT_EQ(label.scoreText->GetText(), "+15");
    // Clearing only switches the label off and keeps its object, so the reference taken above can
    // still be read.
    M::UI()->Clear();
    EXPECT_FALSE(label.object->IsActiveSelf());
}

TEST_F(FeedbackTest, PulsesDoNotAddUpAndEndAtTheSizeOfTheScene) {
    things = R"({"name": "Mirrored", "scale": [-2, 2]})";
    Open();
    Object& thing = At("Mirrored");
    M::VFX()->DoPulse(&thing);
    Step(3);
    const Vec2 squashed = thing.Scale();
    EXPECT_LT(squashed.y, 2);
    // The second pulse starts while the first is still running. It must begin from the scene's own
    // size, so the same three frames give exactly the same scale; starting from the squashed one
    // would shrink the thing a little more with each pulse.
    M::VFX()->DoPulse(&thing);
    Step(3);
    EXPECT_EQ(thing.Scale(), squashed);
    StepSeconds(1);
    // The negative width that mirrors the thing has to survive the pulse.
    EXPECT_EQ(thing.Scale(), (Vec2{-2, 2}));

    Tap("Tea");
    Step(3);
    EXPECT_LT(At("Tea").Scale().y, 1);
}

TEST_F(FeedbackTest, ABadgeStandsAboveWhatIsNewForAWhile) {
    Open();
    NewItemPopup::ShowAbove(At("Tea"), "ui_new_item");
    // ShowAbove is not asked for a result here; the badge is found as the newest child of the
    // parent it shares with the tea.
    const Ref<NewItemPopup> badge = At("Tea").Parent()->Children().back()->Get<NewItemPopup>();
    EXPECT_NEAR(badge->object->Position().y - At("Tea").Position().y, .65, 1e-4);
    EXPECT_EQ(badge->text->GetText(), "New!");
    StepSeconds(7);
    // The badge destroys itself within the seven seconds, which empties the Ref.
    EXPECT_FALSE(badge);
}

}  // namespace
