/*
 * Teaches a newcomer the hints of each level and disturbs every hint before it may be followed.
 * LearnAll enters the place, calls Advance frame by frame and looks at ShownHint; a hint that
 * shows is met with the next interruption in the list, and only after the last of them is it
 * followed. Each interruption has to leave the place entered and playable, so those that leave it
 * call Enter again. Enter also renews the player and the listener, whose events make the newcomer
 * hesitate.
 */
#include <map>
#include <set>

#include "core/EventManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/files/Store.h"
#include "engine/graphics/Screen.h"
#include "engine/input/ScriptedDevice.h"
#include "input/InputManager.h"
#include "input/tutorials/Tutorial.h"
#include "input/tutorials/TutorialManager.h"
#include "input/tutorials/UITutorialSequence.h"
#include "level/LevelManager.h"
#include "plays/Length.h"
#include "plays/player/Finger.h"
#include "plays/player/Player.h"
#include "support/GameTest.h"
#include "ui/UIManager.h"
#include "ui/popups/SettingsPopup.h"
#include "world/customers/Customer.h"
#include "world/places/OrderTarget.h"

namespace {

constexpr float LONGEST_WAIT = 240;  // seconds from one hint to the next
constexpr float LONGEST_STOP = 3;    // real seconds for which time may stand without a reason
constexpr float HESITATION = 1.7f;   // a newcomer looks at what is new, and so lets its hint come first

// A newcomer follows the hints of the worksheet, of menus and of popups. Each is broken off in every way there is
// before it is followed: it has to come back as long as it has not been seen, never after that, and nothing may stick.
class TutorialsTest : public GameTest {
protected:
    void SetUp() override {
        taught = false;
        Random::Seed(1);
    }

    static std::set<std::string> LevelsWithHints();
    static std::set<std::string> HintsOf(const std::string& level);

    // Until the player has seen all of these there. `act` is what they do in a frame without a hint.
    void LearnAll(const std::set<std::string>& hints, std::function<void()> enter, std::function<void()> act);
    void PlayAsNewcomer();

private:
    using Interruption = void (TutorialsTest::*)();

    void Enter();
    void Advance();

    void OpenThePauseMenu();
    void PressEscapeTwice();
    void ResizeTheWindow();
    void LoseTheGuests();
    void BeginAgain() { Enter(); }
    void GoToTheMainMenu();
    void StartTheGameAgain();

    static std::string ShownHint();
    static bool IsSeen(const std::string& hint) { return std::ranges::count(M::PP()->GetSeenUITutorials(), hint) > 0; }

    // Kept as members because the interruptions call Enter too, and Advance needs the act.
    // LearnAll sets both before anything else.
    std::function<void()> _enter, _act;
    Player _player{CALM};
    std::unique_ptr<Tracked> _listener;
    std::vector<Ref<Customer>> _disturbed;
    float _hesitation = 0, _stopped = 0;
};

// An open tutorial goes before the sequences of the UI, of which the first counts. Empty text
// means that no hint shows.
std::string TutorialsTest::ShownHint() {
    const Tutorial* const tutorial = M::TutorialManager()->currentTutorial;
    if (tutorial && tutorial->IsOpen()) return tutorial->row.uniqueId;
    const auto& sequences = M::IN()->UITutorialSequences;
    return sequences.empty() ? "" : sequences.front()->GetSequeneID();
}

// Hints without a condition on the current level appear neither here nor in HintsOf. The set holds
// copies of the names, so it outlives the game it was read from, and a level with several hints is
// in it once.
std::set<std::string> TutorialsTest::LevelsWithHints() {
    std::set<std::string> levels;
    for (const auto& tutorial : M::TutorialManager()->tutorials)
        for (const TutorialCondition& condition : tutorial->row.conditions)
            if (condition.conditionType == TutorialConditionType::CurrentLevel) levels.insert(condition.argument);
    return levels;
}

std::set<std::string> TutorialsTest::HintsOf(const std::string& level) {
    std::set<std::string> hints;
    for (const auto& tutorial : M::TutorialManager()->tutorials)
        for (const TutorialCondition& condition : tutorial->row.conditions)
            if (condition.conditionType == TutorialConditionType::CurrentLevel && condition.argument == level)
                hints.insert(tutorial->row.uniqueId);
    return hints;
}

void TutorialsTest::Enter() {
    _enter();
    _player = Player(CALM);
    _listener = std::make_unique<Tracked>();
    // Each event sets the time anew and does not add to it: two events one second apart give 2.7
    // seconds from the first, not 3.4.
    const auto hesitate = [this] { _hesitation = HESITATION; };
    hesitate();
    // Fetched at every Enter, since the game may have been started again in between. The
    // subscriptions go to the new listener; the last one was destroyed when it was replaced.
    EventManager& events = *M::EM();
    events.OrderShown.Subscribe(_listener.get(), hesitate);
    events.ItemPicked.Subscribe(_listener.get(), hesitate);
    events.CookerChangeState.Subscribe(_listener.get(), hesitate);
    events.CritterShowed.Subscribe(_listener.get(), hesitate);
    events.CustomerCheckout.Subscribe(_listener.get(), hesitate);
    events.CleanEvent.Subscribe(_listener.get(), hesitate);
}

void TutorialsTest::LearnAll(const std::set<std::string>& hints, std::function<void()> enter,
                             std::function<void()> act) {
    // The order counts: the first time a hint shows it meets the first entry, the second time the
    // second. With seven entries, the eighth showing is the one that is followed.
    static constexpr std::pair<const char*, Interruption> INTERRUPTIONS[] = {
        {"the pause menu", &TutorialsTest::OpenThePauseMenu},
        {"Escape", &TutorialsTest::PressEscapeTwice},
        {"another window", &TutorialsTest::ResizeTheWindow},
        {"the guests leave", &TutorialsTest::LoseTheGuests},
        {"a restart", &TutorialsTest::BeginAgain},
        {"the main menu", &TutorialsTest::GoToTheMainMenu},
        {"a new start", &TutorialsTest::StartTheGameAgain},
    };
    _enter = std::move(enter);
    _act = std::move(act);
    Enter();
    std::map<std::string, size_t> timesShown;
    std::string followed;
    // The wait is measured in real seconds and starts anew with each hint that is not yet being
    // followed. With no hints at all the loop ends at once.
    for (float waited = 0; !std::ranges::all_of(hints, IsSeen); waited += Time::RealDelta()) {
        Advance();
        const std::string hint = ShownHint();
        // A failed ASSERT leaves only LearnAll, so the levels after this one still get their turn.
        ASSERT_LT(waited, LONGEST_WAIT) << "not all hints come";
        ASSERT_LT(_stopped, LONGEST_STOP) << "the game stands still after " << followed;
        // The hint being followed stays on the screen for many frames. Without this it would be
        // counted as shown again in each of them.
        if (hint.empty() || hint == followed) continue;
        EXPECT_FALSE(IsSeen(hint)) << hint << " comes again";
        waited = 0;

        const size_t times = timesShown[hint]++;
        // Here times is the number of earlier showings, so 7 means that all seven interruptions
        // are through. A hint that comes back later has a higher count and is left alone.
        if (times == std::size(INTERRUPTIONS)) followed = hint;
        if (times >= std::size(INTERRUPTIONS)) continue;
        SCOPED_TRACE(Concat(hint, " is broken off by ", INTERRUPTIONS[times].first));
        (this->*INTERRUPTIONS[times].second)();
        // Breaking a hint off must not mark it as seen, or it would never come back.
        EXPECT_FALSE(IsSeen(hint));
        EXPECT_THAT(TakeErrors(), testing::IsEmpty());
    }
    // Catches a hint that was marked as seen without ever showing.
    for (const std::string& hint : hints) EXPECT_GT(timesShown[hint], 0u) << hint << " has not been shown";
}

void TutorialsTest::Advance() {
    _hesitation -= Time::Delta();
    // A glance that is asked for is answered at once, even while the newcomer hesitates. Only the
    // ordinary act waits.
    if (Glance::AskedFor()) {
        _player.Act();
    } else if (_hesitation <= 0) {
        _act();
    }
    Step();
    // Time may stand while a glance is asked for or a pausing popup is open. Otherwise the real
    // seconds add up, and a single frame with a reason sets them back to 0.
    const bool hasReason = Time::Scale() > 0 || Glance::AskedFor() || M::UI()->IsAnyPausingPopupOpen();
    _stopped = hasReason ? 0 : _stopped + Time::RealDelta();
}

void TutorialsTest::OpenThePauseMenu() {
    M::UI()->settingsPopup->Open();
    StepSeconds(.6f);
    EXPECT_FALSE(Glance::AskedFor()) << "it lies over the menu";
    ScriptedDevice::Strike(Key::Escape);
    StepSeconds(.6f);
}

// Once to be asked whether to leave, and once to stay; where nobody asks, the place is entered again.
void TutorialsTest::PressEscapeTwice() {
    const ContentType content = M::MM()->GetContentType();
    for (int i = 0; i < 2; ++i) {
        ScriptedDevice::Strike(Key::Escape);
        StepSeconds(.6f);
    }
    // Still in the same content and not on the way out: the second Escape has closed the question,
    // and the hint can go on.
    if (M::MM()->GetContentType() == content && !M::MM()->IsBetweenContents()) return;
    EXPECT_TRUE(StepUntil([] { return !M::MM()->IsBetweenContents(); }));
    Enter();
}

void TutorialsTest::ResizeTheWindow() {
    // The last size stays for the rest of the test.
    for (const auto& [width, height] : {std::pair(1024, 768), std::pair(2560, 1080), std::pair(1280, 720)}) {
        Screen::SetSize(width, height);
        Step(3);
    }
}

void TutorialsTest::LoseTheGuests() {
    for (const Ref<Customer> guest : Scenes::FindAll<Customer>())
        if (guest) guest->InstantLeave();
    StepSeconds(.2f);
}

void TutorialsTest::GoToTheMainMenu() {
    Play(ContentType::MainMenu);
    Enter();
}

void TutorialsTest::StartTheGameAgain() {
    RestartGame();
    Enter();
}

// Who is new also disturbs guests who are still thinking, once each.
void TutorialsTest::PlayAsNewcomer() {
    // At most one guest is disturbed in a frame, and the player does nothing else in it. Guests
    // without an order target cannot be tapped this way and are passed over.
    for (Customer* guest : Scenes::FindAll<Customer>()) {
        if (guest->CurrentAction() != CustomerAction::Think || !guest->orderTarget) continue;
        if (std::ranges::count(_disturbed, guest, &Ref<Customer>::Get) > 0) continue;
        _disturbed.push_back(guest);
        return Finger::Tap(*guest->orderTarget->object);
    }
    _player.Act();
}

class LevelTutorialsTest : public TutorialsTest, public testing::WithParamInterface<const char*> {};

TEST_P(LevelTutorialsTest, EveryHintComesUntilItIsSeenAndNoneTraps) {
    StartGame();
    for (const std::string& level : LevelsWithHints()) {
        // The parameter is the beginning of a level's name: "1_" takes every level of the first
        // place that has hints, "1_2a" only those that begin so.
        if (!level.starts_with(GetParam())) continue;
        SCOPED_TRACE(level);
        // Each level has to begin with its hints unseen. Otherwise LearnAll would find them all
        // learned, end at once and report that they have not been shown. The game is quit before
        // its store is closed, and only then started in the edition the level belongs to.
        QuitGame();
        Store::Close();
        StartGame(PlayerProfile::IsLevelAdditional(level) ? FREE_TO_PLAY : PREMIUM);
        LearnAll(
            HintsOf(level), [&] { PlayLevel(level); }, [this] { PlayAsNewcomer(); });
    }
}

INSTANTIATE_TEST_SUITE_P(Places, LevelTutorialsTest,
                         testing::ValuesIn(LONG_PLAYS ? std::vector{"1_", "2_", "3_"} : std::vector{"1_2a"}),
                         [](const auto& info) { return "Place" + std::string(info.param).substr(0, 1); });

}  // namespace
