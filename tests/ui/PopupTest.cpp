/*
 * Adds popups to the running interface and checks how opening and closing them affects the list of
 * open popups, the pause, the dim and the pointer. Closing has two stages: the popup leaves the
 * list at once, but stays open and visible until its animation has ended. That is why some checks
 * come right after Close() and others only after Settle(). Pausing is read from the time scale,
 * which is 0 while a pausing popup is listed in a level.
 */
#include "core/EventManager.h"
#include "engine/base/Time.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/TextureImage.h"
#include "engine/widgets/pointer/Pointer.h"
#include "support/InterfaceTest.h"
#include "ui/popups/ConfirmationPopup.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class PopupTest : public InterfaceTest {
protected:
    static constexpr auto PAUSING = R"("pauseGame": true)";

    // The dim and the popup are siblings, and the higher index lies in front. One place below
    // means that the dim covers everything else behind the popup.
    static bool IsDimJustBelow(const Popup& popup) {
        const Object& dim = *M::UI()->popupDim;
        return dim.IsActiveSelf() && dim.SiblingIndex() + 1 == popup.object->SiblingIndex();
    }
};

TEST_F(PopupTest, StaysSeenUntilItsClosingAnimationEndsAlsoWhileTimeStandsStill) {
    PlayLevel("1_1");
    ASSERT_TRUE(StepUntil([] { return !M::UI()->curtain->object->IsActiveSelf(); }));
    // Holds the time scale at 0 during the test, so the closing animation of the other popup can
    // end only if it runs on real time.
    AddPopup("Keeper", PAUSING).Open();
    Popup& popup = AddPopup("A");
    EXPECT_FALSE(popup.IsVisible());
    popup.Open();
    Settle();

    Tap("A/Window/Close");
    EXPECT_TRUE(popup.isOpen && popup.IsVisible());
    EXPECT_THAT(M::UI()->openPopups, ElementsAre(&At<Popup>("Keeper")));
    Settle();
    EXPECT_FALSE(popup.isOpen || popup.IsVisible());
}

TEST_F(PopupTest, TakesNoPointerWhileItClosesAndDoesAgainWhenReopened) {
    Popup& popup = AddPopup("A");
    const auto isHit = [&] {
        // The middle of the screen lies in the popup's window; the hit may also be null when
        // nothing is there.
        const Object* const hit = Pointer::WidgetAt(Screen::Size() / 2);
        return hit && hit->IsWithin(popup.object);
    };
    popup.Open();
    Settle();
    ASSERT_TRUE(isHit());
    popup.Close();
    // One step is less than the closing animation takes, so the popup is opened again in the
    // middle of it.
    Step();
    EXPECT_FALSE(isHit());

    popup.Open();
    Settle();
    EXPECT_TRUE(isHit()) << "the closing that was cut short must not hide it";
}

TEST_F(PopupTest, OpenedAndClosedInOneFrameItEndsHidden) {
    Popup& popup = AddPopup("A");
    popup.Open();
    popup.Close();
    Settle();
    EXPECT_FALSE(popup.isOpen || popup.IsVisible());
}

TEST_F(PopupTest, OpeningAgainListsItOnceAndLast) {
    Popup &a = AddPopup("A"), &b = AddPopup("B");
    a.Open();
    b.Open();
    a.Open();
    // Opening an open popup moves it to the end: a, b, a leaves b, a.
    EXPECT_THAT(M::UI()->openPopups, ElementsAre(&b, &a));
}

TEST_F(PopupTest, AnInstantCloseTellsNobodyAndLeavesNothingBehind) {
    PlayLevel("1_1");
    Popup& popup = AddPopup("A", PAUSING);
    int heard = 0;
    M::EM()->PopupHide.Subscribe(&listener, [&] { ++heard; });
    popup.AddOnNextCloseAction([&] { ++heard; });
    popup.Open();
    // The instant way skips both the event and the close action, which share one counter, but it
    // still has to undo the pause and the listing without a further step.
    popup.Close(true);

    EXPECT_FALSE(popup.isOpen || popup.IsVisible());
    EXPECT_EQ(heard, 0);
    EXPECT_FALSE(M::MM()->IsPaused());
    EXPECT_THAT(M::UI()->openPopups, IsEmpty());
    Settle();
    EXPECT_FALSE(M::UI()->popupDim->IsActiveSelf());
}

TEST_F(PopupTest, TheGameGoesOnWhenTheLastPausingOneCloses) {
    PlayLevel("1_1");
    Popup &a = AddPopup("A", PAUSING), &b = AddPopup("B", PAUSING);
    // Open all the time but not pausing, so it must not keep the game at a standstill after the
    // other two have gone.
    AddPopup("C").Open();
    a.Open();
    b.Open();
    a.Close();
    EXPECT_EQ(Time::Scale(), 0);
    b.Close();
    EXPECT_EQ(Time::Scale(), 1);
}

TEST_F(PopupTest, WhoHearsOfItsOpeningMayCloseIt) {
    PlayLevel("1_1");
    Popup& popup = AddPopup("A", PAUSING);
    // Closes the popup while its Open() is still on the way. Whatever Open() does after raising
    // the event must not list it again or leave the game paused.
    M::EM()->PopupShow.Subscribe(&listener, [](Popup* shown) { shown->Close(); });
    popup.Open();
    Settle();
    EXPECT_THAT(M::UI()->openPopups, IsEmpty());
    EXPECT_FALSE(popup.IsVisible());
    EXPECT_EQ(Time::Scale(), 1);
}

TEST_F(PopupTest, AQuestionPausesALevelButLetsTheCurtainOfAMenuRise) {
    Play(ContentType::MainMenu);
    M::UI()->confirmationPopup->Open("title", "message");
    Settle();
    EXPECT_FALSE(M::UI()->curtain->object->IsActiveSelf());

    PlayLevel("1_1");
    M::UI()->confirmationPopup->Open("title", "message");
    EXPECT_EQ(Time::Scale(), 0);
}

TEST_F(PopupTest, OnlyTheLatestCloseActionRunsAndOnlyOnce) {
    Popup& popup = AddPopup("A");
    std::string ran;
    // Each popup keeps one close action, so the second call replaces the first. The action runs
    // although the popup was not open, and the second Close() finds it used up.
    popup.AddOnNextCloseAction([&] { ran += "first"; });
    popup.AddOnNextCloseAction([&] { ran += "second"; });
    popup.Close();
    popup.Close();
    EXPECT_EQ(ran, "second");
}

TEST_F(PopupTest, EscapeGoesToTheOneInFront) {
    Popup &a = AddPopup("A"), &b = AddPopup("B");
    // Opened in the opposite order of their creation, so that the front is known from the opening
    // and not from the place they were made in.
    b.Open();
    a.Open();
    PressEscape();
    EXPECT_THAT(M::UI()->openPopups, ElementsAre(&b));
}

TEST_F(PopupTest, TheDimLiesBelowTheLatestThatWantsIt) {
    Popup &a = AddPopup("A"), &b = AddPopup("B", R"("showPopupDim": false)"), &c = AddPopup("C");
    a.Open();
    b.Open();
    // The second popup wants no dim, so the dim stays where it was, below the first.
    EXPECT_TRUE(IsDimJustBelow(a));
    c.Open();
    EXPECT_TRUE(IsDimJustBelow(c));
    // The dim goes back to the first popup at once, while the third is still closing.
    c.Close();
    EXPECT_TRUE(IsDimJustBelow(a));
    a.Close();
    Settle();
    EXPECT_FALSE(M::UI()->popupDim->IsActiveSelf());
}

TEST_F(PopupTest, ARaisedPopupHasTheDimAboveAllOthersAndDoesNotCountForTheirOrder) {
    Popup &a = AddPopup("A"), &b = AddPopup("B");
    b.Open();
    a.Open();
    M::UI()->confirmationPopup->Open("title", "message");
    // The raised box lies under another parent, so the dim becomes the last child here and covers
    // the two other popups.
    EXPECT_EQ(At("Interface/Popups").Children().back(), M::UI()->popupDim);

    b.Close();
    const int place = a.object->SiblingIndex();
    // Sixty empty siblings give the raised box an index of at least 60 under its own parent. If
    // SetOnTop() took that number into account, the first popup would leave its place.
    AddTo("OnTop", Join(std::vector<std::string>(60, "{}"), ","));
    M::UI()->confirmationPopup->object->SetAsLastSibling();
    a.SetOnTop();
    EXPECT_EQ(a.object->SiblingIndex(), place);

    b.Open();
    a.SetOnTop();
    EXPECT_EQ(a.object->SiblingIndex(), b.object->SiblingIndex() + 1);
}

TEST_F(PopupTest, PopupsThatAreDestroyedWhileOpenArePassedOver) {
    PlayLevel("1_1");
    Popup &a = AddPopup("A", PAUSING), &b = AddPopup("B", PAUSING), &c = AddPopup("C", PAUSING);
    for (Popup* popup : {&a, &b, &c}) popup->Open();
    // Destroys the second popup while CloseOpenPopups() is at work on the list, so the loop has to
    // bear entries that die under it.
    a.AddOnNextCloseAction([&] { b.object->Destroy(); });
    M::UI()->CloseOpenPopups();

    // A destroyed popup may stay in the list as an entry that equals null. Those are allowed here,
    // living ones are not.
    std::erase(M::UI()->openPopups, nullptr);
    EXPECT_THAT(M::UI()->openPopups, IsEmpty());
    EXPECT_FALSE(M::MM()->IsPaused());
    Settle();
    EXPECT_FALSE(M::UI()->popupDim->IsActiveSelf());
}

TEST_F(PopupTest, OpenedOnTheWayToALevelItStopsTheLevelAndNotTheLoading) {
    M::MM()->PlayLevel("1_1");
    // Stops in the middle of the loading, so the pausing popup opens before the level is there.
    StepSeconds(1);
    Popup& popup = AddPopup("Late", PAUSING);
    popup.Open();
    ASSERT_TRUE(StepUntil([] { return !M::MM()->IsLoadingScene(); }, 20));
    Settle();
    // The loading has come to its end in spite of the popup, and the pause holds for the level
    // that it brought.
    EXPECT_EQ(Time::Scale(), 0);
    popup.Close();
    Settle();
    EXPECT_EQ(Time::Scale(), 1);
}

}  // namespace
