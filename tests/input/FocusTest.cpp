/*
 * Walks through the menus, popups, shop pages and some levels with a controller and checks that
 * the focus gets to whatever can be worked there. Most tests open a view, wait until it rests and
 * hand it to Examine, which wants a focus, no control that only the mouse can work and no slot
 * that another cannot lead to. The rest push sticks and buttons through the scripted device and
 * look where the focus lands. Each test runs once for each of the two editions.
 */
#include <set>

#include "core/config/MainConfig.h"
#include "core/debug/LevelPopup.h"
#include "data/profile/PlayerProfile.h"
#include "engine/queries/Collider.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/controls/PagedView.h"
#include "engine/widgets/controls/ScrollView.h"
#include "engine/widgets/pointer/Pointer.h"
#include "input/InputManager.h"
#include "input/PlayerController.h"
#include "input/SelectableObject.h"
#include "map/journal/StoryJournalPopup.h"
#include "map/navbar/NavbarPagedView.h"
#include "map/navbar/NavbarPopup.h"
#include "map/results/BriefingPopup.h"
#include "meta/achievements/AchievementsPopup.h"
#include "meta/daily/DailyRewardPopup.h"
#include "meta/shop/ShopPopup.h"
#include "minigames/MinigamePopup.h"
#include "presentation/hud/IngameMenu.h"
#include "support/FocusWays.h"
#include "support/InterfaceTest.h"
#include "ui/menus/LoadingMenu.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/popups/SettingsPopup.h"
#include "ui/widgets/Button.h"
#include "world/stations/CheckoutPoint.h"
#include "world/stations/OperativeTarget.h"

namespace {

// With a controller alone, everything that a mouse could work must be in reach. The tests go through all menus and
// popups that the hub has, so a new screen is tested without being named here.
class FocusTest : public InterfaceTest, public testing::WithParamInterface<const char*> {
protected:
    using Slots = std::vector<SelectableObject*>;

    void SetUp() override {
        StartAtRest(GetParam());
        M::PP()->SetCurrentName("Ann");
        MainManager::Config->useController = true;
    }

    static InputView& View() { return *M::IN()->CurrentView(); }
    // Null when nothing is selected; this looks at the first controller alone.
    static SelectableObject* Focus() { return M::IN()->GetAllControllers().at(0)->CurSelectedObject(); }

    // Or there is nothing that could have it, as in a popup that only tells something.
    static bool HasFocus() {
        // The list may hold empty entries, so the pointer is tested before it is asked.
        const auto canHaveIt = [](const SelectableObject* slot) { return slot && slot->CanBeSelected(); };
        return canHaveIt(Focus()) || std::ranges::none_of(View().GetAllSelectableObjects(), canHaveIt);
    }

    static bool CanBeClosed(const Popup& popup) {
        // One button that answers is enough; entries may be empty, and with no entries the answer
        // is no.
        return std::ranges::any_of(popup.closeButton, [](const Button* way) { return way && way->AnswersPress(); });
    }

    // The names of those that some other one does not lead to, in whatever number of pushes.
    static std::set<std::string> FindOutOfReach() {
        const Slots all = FocusWays::Candidates();
        FocusWays ways(all);
        std::set<std::string> outOfReach;
        // Every slot is taken as the start, because ways need not lead back: if A leads to B but B
        // leads nowhere, only the start at B shows that A is out of reach from there.
        for (SelectableObject* start : all) {
            const Slots reached = ways.Reachable(*start);
            for (const SelectableObject* slot : all)
                if (!std::ranges::count(reached, slot)) outOfReach.insert(slot->object->name);
        }
        return outOfReach;
    }

    // It shows which button of the controller works it, or turns pages, which the focus does by itself.
    static bool NeedsNoFocus(const Control* control) {
        // This is the game's own button, not the engine's of the same name, which has no such
        // image.
        const auto* const button = dynamic_cast<const Root::Button*>(control);
        if (button && button->platformButtonImage) return true;
        return std::ranges::any_of(Scenes::FindAll<PagedView>(), [&](const PagedView* pages) {
            return control == pages->previousButton || control == pages->nextButton;
        });
    }

    // What the pointer can work now and no player's focus can.
    static std::set<std::string> FindMouseOnly() {
        std::set<std::string> names;
        for (const Control* control : Scenes::FindAll<Control>()) {
            const Object& object = *control->object;
            // Asking at the middle of the control leaves out what is covered by something else. A
            // hit on a child, such as a label, counts for the control, hence IsWithin.
            const Object* const hit = Pointer::WidgetAt(Canvas::ScreenRect(object).Center());
            if (!control->IsEnabled() || !control->IsInteractable() || !hit || !hit->IsWithin(&object)) continue;
            if (NeedsNoFocus(control)) continue;
            // The slot may sit further up than the control. It must belong to the current view,
            // since one of a view beneath gets no focus now, and either be selectable or be marked
            // as needing no selection.
            const SelectableObject* const slot = object.FindAbove<SelectableObject>();
            if (!slot || !View().HasSelectableObject(slot) || !(slot->CanBeSelected() || slot->dontRequireSelect))
                names.insert(Concat(object.Parent() ? object.Parent()->name : "", '/', object.name));
        }
        return names;
    }

    void Examine(const InputView& view) {
        SCOPED_TRACE(Concat(view.object->name, " in ", GetParam()));
        // Were another view on top, the checks below would examine that one instead. This ends
        // only Examine, not the test that called it.
        ASSERT_EQ(View().object->name, view.object->name);
        // Brings the slots up to date with what is shown now, before they are counted and
        // followed.
        View().RefreshView();
        EXPECT_TRUE(HasFocus());
        EXPECT_THAT(FindMouseOnly(), testing::IsEmpty());
        EXPECT_THAT(FindOutOfReach(), testing::IsEmpty());
    }

    void Press(std::string_view action) {
        ScriptedDevice::SetAction(0, action, 1);
        // The action is held for two frames and then let go, so that the next Press counts as a
        // new one. Settle lets the answer run to its end.
        Step(2);
        ScriptedDevice::SetAction(0, action, 0);
        Settle();
    }

    // As the game does; those that need no more than `Open` are not listed.
    static void Open(Popup& popup) {
        // The real type decides, because these three take arguments that the plain Open of Popup
        // does not have. Add a popup here if it needs some too.
        if (auto* briefing = dynamic_cast<BriefingPopup*>(&popup)) return briefing->Open("1_1", 0, {}, {});
        if (auto* journal = dynamic_cast<StoryJournalPopup*>(&popup)) return journal->Open("all");
        if (auto* week = dynamic_cast<DailyRewardPopup*>(&popup)) return week->Open(2, 7);
        popup.Open();
    }
};

TEST_P(FocusTest, ReachesEverythingInEveryMenu) {
    // The menus that need no visit count as seen from the start, so that the check at the end lets
    // them pass.
    std::set<const Menu*> seen{M::UI()->gamePlayMenu,
                               M::UI()->loadingMenu};  // one is worked within a level, one not at all
    for (const ContentType content :
         {ContentType::MainMenu, ContentType::MapMenu, ContentType::Collectibles, ContentType::StoryAchievements}) {
        Play(content);
        Settle();
        // On the map the bar is opened as well, but the menu must remain the current view, which
        // Examine demands.
        if (content == ContentType::MapMenu) M::UI()->navbarPopup->Open("location_name_1");
        Settle();
        Examine(*M::UI()->currentMenu);
        seen.insert(M::UI()->currentMenu);
    }
    // Hidden menus are searched too, so one that none of the contents above shows makes the test
    // fail until its content is added to the list.
    for (const Menu* menu : M::UI()->object->FindAllBelow<Menu>(Reach::Everything))
        EXPECT_TRUE(seen.contains(menu)) << "add the content of " << menu->object->name;
}

TEST_P(FocusTest, ReachesEveryPriceInAHalfFullParlour) {
    // A part is bought and the rest still has a price, so both kinds of slots stand side by side.
    for (const char* bought : {"Window", "HelmetLamp", "Rug", "Armchair", "SeaBoots", "ShipInBottle", "Barometer"})
        M::PP()->PurchaseCollectible(bought);
    M::PP()->AddPremiumCurrency(100, "Test", "Test");
    Play(ContentType::Collectibles);
    Settle();
    EXPECT_EQ(Focus()->object->name, "Sign");
    View().RefreshView();
    // Guards against an empty success: with hardly any slots, Examine would find nothing out of
    // reach.
    EXPECT_GE(std::ranges::count_if(View().GetAllSelectableObjects(), &SelectableObject::CanBeSelected), 10);
    Examine(*M::UI()->currentMenu);
}

TEST_P(FocusTest, ReachesEverythingInEveryPopup) {
    for (Popup* popup : M::UI()->object->FindAllBelow<Popup>(Reach::Everything)) {
        if (!popup->blockGameplayControl || dynamic_cast<MinigamePopup*>(popup)) continue;  // that has a cursor
        // Closing a popup may have led away from the map, so each one starts there again.
        if (M::MM()->GetContentType() != ContentType::MapMenu) Play(ContentType::MapMenu);
        Open(*popup);
        // Shortly after opening, the popup must not yet answer its close buttons, or the second
        // press of a double press would close what the first one opened.
        StepSeconds(.3);
        EXPECT_FALSE(popup->IsListed() && CanBeClosed(*popup)) << popup->object->name << " by a double press";
        Settle();
        if (!popup->IsListed()) continue;  // an announcement that passes by itself
        // A popup without close buttons is accepted; one that has some must answer to at least one
        // when it has come to rest.
        EXPECT_TRUE(CanBeClosed(*popup) || popup->closeButton.empty()) << popup->object->name;
        Examine(*popup);
        popup->Close();
        Settle();
        // Closing may start a change of content, and the current view is settled only after that.
        ASSERT_TRUE(StepUntil([] { return !M::MM()->IsBetweenContents(); }));  // some lead elsewhere
        // The view beneath has to get back both the control and a focus, or the player would be
        // stuck after closing.
        EXPECT_EQ(M::IN()->CurrentView(), M::UI()->currentMenu) << "after " << popup->object->name;
        EXPECT_TRUE(HasFocus()) << "after " << popup->object->name;
    }
}

TEST_P(FocusTest, ReachesEverythingOnEveryPageOfTheShop) {
    M::PP()->SetCurrentLevel("4_2");
    Play(ContentType::MapMenu);
    // The map may have opened popups of its own, which would lie in the way of the shop.
    M::UI()->CloseOpenPopups();
    Settle();
    ShopPopup& shop = *M::UI()->shopPopup;
    // The shop stays open in between, so each call also tests the change from the page before. The
    // trace names only the shop, not the page.
    const std::function<void()> pages[] = {[&] { shop.OpenMainShopCurrency(); }, [&] { shop.OpenMainShopBoosters(); },
                                           [&] { shop.OpenLifesShop(); }, [&] { shop.OpenBoosterShop("teabreak"); },
                                           [&] { shop.OpenUpgradesShop(1); }};
    for (const auto& open : pages) {
        open();
        Settle();
        Examine(shop);
    }
}

TEST_P(FocusTest, TurnsThePagesOfTheBar) {
    M::PP()->CompleteLevel("1_1", false);
    Play(ContentType::MapMenu);
    NavbarPopup& bar = *M::UI()->navbarPopup;
    bar.Open("location_name_1");
    Settle();
    std::vector<int> pages;
    for (int push = 0; push < 9; ++push) {
        Press("Move Horizontal");
        Settle();
        // Turning a page replaces what is shown, and the focus must neither get lost nor slip out
        // of the bar.
        EXPECT_TRUE(Focus()->object->IsWithin(bar.pagedView->object)) << "after push " << push;
        pages.push_back(bar.GetCurrentPage());
    }
    // Which push turns the page depends on the number of slots, so it is enough that page 1 came
    // up at some time.
    EXPECT_THAT(pages, testing::Contains(1));
}

TEST_P(FocusTest, AHeldStickRunsToTheEndOfALongListAndStopsThere) {
    Play(ContentType::MapMenu);
    Settle();
    // The last value is the direction that leads to the end of the list: -1 is down, 1 is to the
    // right.
    const std::tuple<Popup*, const char*, float> lists[] = {{M::UI()->storyJournalPopup, "Move Vertical", -1},
                                                            {M::UI()->levelPopup, "Move Vertical", -1},
                                                            {M::UI()->achievementsPopup, "Move Vertical", -1},
                                                            {M::UI()->journalPopup, "Move Horizontal", 1}};
    for (const auto& [popup, stick, push] : lists) {
        SCOPED_TRACE(popup->object->name);
        Open(*popup);
        // The opening has to be over before the stick is held, since the popup should take the
        // push from its beginning.
        StepSeconds(1);
        ScriptedDevice::SetAction(0, stick, push);
        // Long enough to arrive and go on pushing, so a focus that jumps back to the start at the
        // end would be noticed.
        StepSeconds(8);
        ScriptedDevice::SetAction(0, stick, 0);
        const ScrollView* const list = Focus()->object->FindAbove<ScrollView>();
        ASSERT_TRUE(list) << Focus()->object->name;
        // The focus itself must be in the last entry; a list that merely scrolled there would not
        // do.
        EXPECT_TRUE(Focus()->object->IsWithin(list->content->Children().back())) << Focus()->object->Parent()->name;
        popup->Close();
        Settle();
    }
}

TEST_P(FocusTest, AnswersAQuestionThatLiesOverThePausePopup) {
    M::UI()->settingsPopup->Open();
    Settle();
    // Counted over both questions and compared once at the end, so exactly one of the two may run
    // the callback for yes.
    int answers = 0;
    const auto ask = [&] {
        M::UI()->confirmationPopup->Open([&] { ++answers; }, nullptr, "ui_restart", "ui_try_again", "ui_yes", "ui_no");
        Settle();
    };
    ask();
    Press("Action Down");
    // The answer may close only the question: the popup beneath stays open and becomes the current
    // view again.
    EXPECT_EQ(M::IN()->CurrentView(), M::UI()->settingsPopup);
    ask();
    // Moves the focus to the other answer before it is pressed.
    Press("Move Horizontal");
    Press("Action Right");
    EXPECT_EQ(answers, 1);
    EXPECT_EQ(M::IN()->CurrentView(), M::UI()->settingsPopup);
}

TEST_P(FocusTest, ReachesEveryStationOfEveryPlace) {
    for (const char* level : {"1_6", "2_6", "3_6"}) {
        SCOPED_TRACE(level);
        // These are levels and not popups, so the slots are the stations themselves, and the check
        // for controls that only a mouse can work is left out.
        PlayLevel(level);
        Settle();
        View().RefreshView();
        EXPECT_TRUE(HasFocus());
        EXPECT_THAT(FindOutOfReach(), testing::IsEmpty());
        const Slots offered = FocusWays::Candidates();
        for (const OperativeTarget* station : Scenes::FindAll<OperativeTarget>()) {
            const Object& object = *station->object;
            const Collider* const area = object.Get<Collider>();
            // Stations without an active collider cannot be worked at present, and checkout points
            // are not asked for.
            if (!area || !area->IsActiveAndEnabled() || object.Get<CheckoutPoint>()) continue;
            // A station without a slot of its own fails here as well, since a null pointer is not
            // among those offered.
            EXPECT_TRUE(std::ranges::count(offered, object.Get<SelectableObject>())) << object.name;
        }
    }
}

// The edition becomes the end of the test's name, so it may contain only letters, digits and
// underscores.
INSTANTIATE_TEST_SUITE_P(Editions, FocusTest, testing::Values("premium", "f2p"),
                         [](const auto& info) { return std::string(info.param); });

}  // namespace
