/*
 * Strikes the Escape key on a scripted device and checks who takes it: the shown content, the
 * question that asks before leaving, or a popup on the UI manager's open list. The game is started
 * before each test, and a press is followed by three frames so that the key has been dealt with
 * before anything is read. The popup test puts its own listeners on the open list, where the one
 * added last is offered the key first.
 */
#include "engine/app/App.h"
#include "engine/input/ScriptedDevice.h"
#include "support/GameTest.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"

namespace {

// Takes the back key as it is told to, and counts the offers.
class Listener : public Popup {
public:
    bool Escape() override {
        // The offer is counted before the popup may take itself off the list. Once it has done so,
        // later presses no longer reach it.
        ++offers;
        if (closes) std::erase(M::UI()->openPopups, this);
        return handles;
    }

    bool handles = false, closes = false;
    int offers = 0;
};

class BackKeyTest : public GameTest {
protected:
    void SetUp() override { StartGame(); }

    void PressBack() {
        ScriptedDevice::Strike(Key::Escape);
        Step(3);
    }

    static Listener& OpenListener(bool handles, bool closes) {
        Object* const object = Object::Create("Listener");
        object->SetActive(false);
        Listener& popup = *object->Add<Listener>();
        popup.handles = handles;
        popup.closes = closes;
        // New popups go to the end of the list, so the order of the calls is the order from back
        // to front.
        M::UI()->openPopups.push_back(&popup);
        return popup;
    }

    static ConfirmationPopup& Question() { return *M::UI()->confirmationPopup; }
    static ContentType Shown() { return M::MM()->GetContentType(); }
};

TEST_F(BackKeyTest, LeadsOneStepBackFromMenusAndCutscenes) {
    using enum ContentType;
    const std::pair<ContentType, ContentType> cases[] = {
        {StoryAchievements, Collectibles}, {Collectibles, MapMenu},   {MapMenu, MainMenu},
        {CutsceneIntro, MainMenu},         {CutsceneOutro, MainMenu}, {CutsceneCredits, MainMenu},
    };
    for (const auto& [from, to] : cases) {
        // The first three cases form a chain, each ending where the next begins, so Play is needed
        // only at its start and for the cutscenes.
        if (Shown() != from) Play(from);
        PressBack();
        // The type has already changed while the new content still loads. The wait below lets that
        // load end, since a change during a load would be refused.
        ASSERT_EQ(Shown(), to) << EnumName(from);
        AwaitContent(to);
    }
}

TEST_F(BackKeyTest, AsksBeforeLeavingALevel) {
    PlayLevel("1_1");
    PressBack();
    StepSeconds(1);
    ASSERT_TRUE(Question().isOpen);
    EXPECT_EQ(Shown(), ContentType::GamePlay);

    Question().OnConfirm();
    AwaitContent(ContentType::MapMenu);
    EXPECT_THAT(M::UI()->openPopups, testing::Not(testing::Contains(&Question())));
}

TEST_F(BackKeyTest, AsksBeforeQuittingAndTakesASecondPressForNo) {
    PressBack();
    StepSeconds(1);
    // With the question open, this press answers no: it closes and the game goes on. The third
    // press below has to open it afresh before it can be confirmed.
    PressBack();
    StepSeconds(1);
    EXPECT_FALSE(Question().isOpen);
    EXPECT_FALSE(App::IsQuitting());

    PressBack();
    StepSeconds(1);
    Question().OnConfirm();
    EXPECT_TRUE(App::IsQuitting());
}

TEST_F(BackKeyTest, IsForThePopupInFrontAndPassesOnlyPrompts) {
    Play(ContentType::MapMenu);
    M::UI()->CloseOpenPopups();
    Listener& oldest = OpenListener(true, false);
    Listener& closes = OpenListener(true, true);
    Listener& prompt = OpenListener(false, false);
    prompt.blockGameplayControl = false;
    PressBack();
    // The prompt is in front and declines, but as it does not block the gameplay controls the key
    // passes on to the next popup. That one handles it and leaves the list, so the second press
    // goes from the prompt to the oldest.
    EXPECT_EQ(std::tuple(prompt.offers, closes.offers, oldest.offers), std::tuple(1, 1, 0));
    PressBack();
    EXPECT_EQ(std::tuple(prompt.offers, closes.offers, oldest.offers), std::tuple(2, 1, 1));
    EXPECT_EQ(Shown(), ContentType::MapMenu);

    // This one keeps the default for blockGameplayControl. It declines too, yet the popups behind
    // it are not offered the key, which goes to the map and leads to the main menu.
    const Listener& refuses = OpenListener(false, false);
    PressBack();
    EXPECT_EQ(std::tuple(refuses.offers, prompt.offers, oldest.offers), std::tuple(1, 2, 1));
    EXPECT_EQ(Shown(), ContentType::MainMenu);
}

}  // namespace
