#include <fstream>
#include <iostream>
#include <regex>
#include <set>

#include "core/Edition.h"
#include "core/EventManager.h"
#include "data/profile/Slot.h"
#include "engine/app/App.h"
#include "engine/app/Frame.h"
#include "engine/app/Options.h"
#include "engine/base/Enum.h"
#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/drive/Driver.h"
#include "engine/files/Files.h"
#include "engine/files/Store.h"
#include "engine/graphics/Screen.h"
#include "engine/resources/Content.h"
#include "engine/widgets/TextureImage.h"
#include "input/ButtonBlocker.h"
#include "input/InputManager.h"
#include "input/PlayerController.h"
#include "input/SelectableObject.h"
#include "input/cursor/ControllerCursor.h"
#include "level/LevelManager.h"
#include "level/Minigame.h"
#include "level/MinigameTimeManagement.h"
#include "map/navbar/NavbarPopup.h"
#include "map/overview/EnvironmentPopup.h"
#include "meta/achievements/AchievementsMessagePopup.h"
#include "plays/Length.h"
#include "plays/Monkey.h"
#include "plays/player/Glance.h"
#include "support/GameTest.h"
#include "ui/Menu.h"
#include "ui/UIManager.h"
#include "ui/popups/ChangeProfilePopup.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/popups/LanguagePopup.h"
#include "ui/popups/NewProfilePopup.h"
#include "ui/popups/PrivacyPolicyPopup.h"
#include "ui/popups/SettingsPopup.h"
#include "ui/widgets/Button.h"
#include "ui/widgets/Skinable.h"

using testing::Contains;
using testing::IsEmpty;
using testing::Not;

namespace {

constexpr int ACT_COUNT = LONG_PLAYS ? 2000 : 300;
constexpr auto CONSENT_CONTENT = "tests/drive/popups/consent";

UIManager& UI() { return *M::UI(); }
bool IsLoading() { return M::MM()->IsLoadingScene(); }
bool Shows(ContentType content) { return M::MM()->GetContentType() == content && !IsLoading(); }
bool IsBlank() { return M::PP()->IsNameless(); }

bool AnyPopup(auto holds) { return std::ranges::any_of(UI().object->FindAllBelow<Popup>(), holds); }

// The wheel of the seasons, and the notice of an achievement.
bool IsSeenWithoutBeingOpen(const Popup* popup) {
    return popup == UI().enviroPopup.Get() || popup == UI().achievementsMessagePopup.Get();
}

bool HasTwins() {
    const auto names = M::PP()->GetSlotsNames();
    return std::set(names.begin(), names.end()).size() < names.size();
}

// Somebody who plays by controller, where there is something to choose from. What a hint points at needs no focus.
bool LacksFocus() {
    const PlayerController& player = *M::IN()->GetAllControllers().front();
    if (!InputManager::UsesController() || IsLoading() || !player.IsActive() || player.HidesFocus()) return false;
    if (UI().buttonBlocker->ServesTutorial()) return false;
    if (M::IN()->controllerCursor->IsActive()) return false;  // which needs none
    const auto canHaveIt = [](const SelectableObject* slot) { return slot && slot->CanBeSelected(); };
    return !canHaveIt(player.CurSelectedObject()) &&
           std::ranges::any_of(M::IN()->CurrentView()->GetAllSelectableObjects(), canHaveIt);
}

// What no player should see for longer than so many seconds.
struct Ailment {
    std::string_view name;
    double seconds;
    bool (*holds)();
};
constexpr Ailment AILMENTS[] = {
    {"a load that does not end", 15, IsLoading},
    {"a black screen", 2,
     [] {
         const TextureImage& curtain = *UI().curtain;
         return !IsLoading() && curtain.object->IsActiveSelf() && curtain.color.a == 1 && Time::Scale() > 0;
     }},
    {"a curtain that stays", 5,
     [] { return !IsLoading() && UI().curtain->object->IsActiveSelf() && Time::Scale() > 0; }},
    {"no menu", 0, [] { return !IsLoading() && !UI().currentMenu; }},
    {"a pause that no popup ends", 0,
     [] { return Time::Scale() == 0 && UI().openPopups.empty() && !Glance::AskedFor(); }},
    {"a paused menu", 0,
     [] { return Time::Scale() == 0 && (Shows(ContentType::MainMenu) || Shows(ContentType::MapMenu)); }},
    {"a level that runs behind the pause popup", 0,
     [] { return Shows(ContentType::GamePlay) && UI().settingsPopup->IsListed() && Time::Scale() > 0; }},
    {"a blocker without a reason", 0,
     [] {
         return UI().buttonBlocker->blockerShown && !UI().buttonBlocker->ServesTutorial() &&
                !UI().settingsPopup->IsListed() && !IsLoading() && !UI().navbarPopup->IsPlayingScore();
     }},
    {"a dim without a popup", 1, [] { return UI().popupDim->IsActiveSelf() && UI().openPopups.empty(); }},
    {"an open popup that is not seen", 0,
     [] { return AnyPopup([](Popup* p) { return p->IsListed() && !p->IsVisible(); }); }},
    {"a closed popup that is seen", 3,
     [] { return AnyPopup([](Popup* p) { return !p->IsListed() && p->IsVisible() && !IsSeenWithoutBeingOpen(p); }); }},
    {"a controller in a view that is not seen", 1,
     [] {
         const InputView* const view = M::IN()->CurrentView();
         const bool isOfLevel = view && view == M::LM()->currGameplay.Get();
         return !IsLoading() && UI().openPopups.empty() && view != UI().currentMenu && !isOfLevel;
     }},
    {"a popup of the main menu elsewhere", 0,
     [] {
         return !Shows(ContentType::MainMenu) && !IsLoading() &&
                (UI().changeProfilePopup->IsListed() || UI().newProfilePopup->IsListed() ||
                 UI().languagePopup->IsListed());
     }},
    {"consent that is neither given nor asked for", 0,
     [] {
         return !IsLoading() && !Shows(ContentType::CutsceneIntro) && !C::PRIVACY_POLICY_ACCEPTED() &&
                !UI().privacyPolicyPopup->IsListed();
     }},
    {"a player who has no name and is not asked for one", 3,
     [] { return !C::IF_ENABLE_FREE_TO_PLAY && Shows(ContentType::MainMenu) && IsBlank() && UI().openPopups.empty(); }},
    {"two players of one name", 0, HasTwins},
    {"a controller without a focus", 1, LacksFocus},
};

struct Trial {
    std::string edition;
    unsigned seed;

    bool NeedsConsent() const { return seed % 2 == 0; }
    bool HasControllers() const { return seed % 3 == 2; }
    std::string Name() const { return Concat(edition, '_', seed); }
};

void PrintTo(const Trial& run, std::ostream* out) { *out << run.Name(); }

// The monkey plays through the driver, on a store file. When it quits, the game is started again.
class EnduranceTest : public GameTest, public testing::WithParamInterface<Trial> {
protected:
    void Start();
    void ShutDown();
    void Drive(const std::string& line);
    void CheckHealth();
    void ForgetAilments() { _ailing.clear(); }  // after a while without a check
    void WalkHome();
    std::vector<std::string> PlacesNotReached();
    void TearDown() override;

    std::map<std::string, int> reached;

private:
    void Watch();
    void NoteSlots();

    std::optional<Driver> _driver;
    std::vector<std::string> _scripts;           // one a start
    std::map<std::string_view, double> _ailing;  // since when
    std::vector<std::string> _names;
    std::string _player;
    Tracked _listener;
};

void EnduranceTest::Start() {
    const Trial& run = GetParam();
    _scripts.push_back(Concat("# options: --no-splash --edition ", run.edition,
                              run.NeedsConsent() ? Concat(" --content ", CONSENT_CONTENT) : "", '\n'));
    if (run.NeedsConsent() && _scripts.size() == 1) Content::Mount(std::filesystem::absolute(CONSENT_CONTENT));
    Random::Seed(1);
    Options::Set("no-splash");
    Options::Set("edition", run.edition);
    Files::SetDataFolder(folder.path / "data");
    Store::Open(Edition::Chosen().storeFile);
    _driver.emplace(std::cout, folder.path, [] { return Scenes::LoadNow(Scenes::FIRST) != nullptr; });
    Drive("size 1280 720");
    if (run.HasControllers())
        for (const char* line : {"plug 1", "plug 2"}) Drive(line);
    Drive("wait 0");
    Watch();
    while (!UI().currentMenu && Time::RealNow() < 30) Drive("wait 0.5");
    _ailing.clear();
    ++reached["start"];
}

void EnduranceTest::ShutDown() {
    QuitGame();
    Frame::Reset();
}

void EnduranceTest::Drive(const std::string& line) {
    if (App::IsQuitting()) return;
    _scripts.back() += line + '\n';
    std::istringstream script(line);
    if (!_driver->Run(script, "monkey") || !log.errors.empty()) throw std::runtime_error(Join(TakeErrors(), "\n"));
}

void EnduranceTest::Watch() {
    M::EM()->MenuShown.Subscribe(&_listener,
                                 [this](Menu*, ContentType content) { ++reached[std::string(EnumName(content))]; });
    M::EM()->PopupShow.Subscribe(&_listener, [this](Popup* popup) { ++reached[popup->object->name]; });
    M::EM()->LanguageChanged.Subscribe(&_listener, [this] { reached["another language"] += !!UI().currentMenu; });
    M::EM()->HowToPlayClicked.Subscribe(&_listener, [this] { ++reached["help"]; });
    M::EM()->LevelRestarted.Subscribe(&_listener, [this] { ++reached["restart"]; });
}

void EnduranceTest::CheckHealth() {
    for (const Ailment& ailment : AILMENTS) {
        if (!ailment.holds()) {
            _ailing.erase(ailment.name);
        } else if (Time::RealNow() - _ailing.try_emplace(ailment.name, Time::RealNow()).first->second >=
                   ailment.seconds) {
            throw std::runtime_error(Concat(ailment.name, ", at ", EnumName(M::MM()->GetContentType()),
                                            ", with the players ", Join(M::PP()->GetSlotsNames(), ", ")));
        }
    }
    const SettingsPopup& settings = *UI().settingsPopup;
    if (settings.IsListed()) ++reached[Shows(ContentType::GamePlay) ? "pause" : "SettingsPopup"];
    if (settings.isOpen && settings.settingsContent->IsActiveSelf()) ++reached["options"];
    if (!App::HasFocus() && UI().curtain->object->IsActiveSelf()) ++reached["a fade without focus"];
    NoteSlots();
}

void EnduranceTest::NoteSlots() {
    const auto before = std::exchange(_names, M::PP()->GetSlotsNames());
    const std::string player = std::exchange(_player, M::PP()->GetCurrentName());
    if (before == _names || before.empty() || player == PlayerProfile::Slot::BLANK_NAME) return;
    if (_names.size() == PlayerProfile::MAX_SLOTS) ++reached["four players"];
    if (std::ranges::count(_names, player) == 0)
        ++reached[before.size() == 1 ? "the only one deleted" : "the selected one deleted"];
}

// As a calm player would, by the shortest way.
void EnduranceTest::WalkHome() {
    Drive("focus on");
    for (int tries = 0; tries < 30; ++tries) {
        Drive("wait 2");
        CheckHealth();
        if (Shows(ContentType::MainMenu) && UI().openPopups.empty()) return;
        if (UI().confirmationPopup->IsListed()) {
            Drive(Shows(ContentType::GamePlay) && UI().confirmationPopup->confirmButton->object->IsActiveSelf()
                      ? "tap Answers/Yes"
                      : "key Escape");
        } else if (UI().privacyPolicyPopup->IsListed()) {
            Drive("tap Accept");
        } else if (UI().newProfilePopup->IsListed() && IsBlank()) {
            for (const char* line : {"tap NewProfilePopup/Window/Content/Name", "type Calm", "key Return"}) Drive(line);
        } else {
            Drive("key Escape");
        }
    }
    throw std::runtime_error("there is no way back to the main menu");
}

std::vector<std::string> EnduranceTest::PlacesNotReached() {
    std::vector<std::string> places = {
        "MainMenu", "MapMenu", "GamePlay",      "CutsceneIntro",    "CutsceneCredits",   "SettingsPopup",       "pause",
        "options",  "help",    "LanguagePopup", "another language", "ConfirmationPopup", "a fade without focus"};
    places.insert(places.end(),
                  {"NavbarPopup", "BriefingPopup", "ChapterPopup", "StoryJournalPopup", "ScenePreviewPopup"});
    if (GetParam().NeedsConsent()) places.push_back("PrivacyPolicyPopup");
    if (GetParam().edition == FREE_TO_PLAY) places.push_back("DailyRewardPopup");
    if (GetParam().edition == PREMIUM)
        places.insert(places.end(), {"NewProfilePopup", "ChangeProfilePopup", "four players",
                                     "the selected one deleted", "the only one deleted"});
    std::erase_if(places, [&](const std::string& place) { return reached[place] > 0; });
    return places;
}

// A run that failed leaves its scripts behind, which the real game plays the same way.
void EnduranceTest::TearDown() {
    for (const auto& [place, times] : reached) std::cout << place << ' ' << times << "; ";
    std::cout << std::endl;
    if (!HasFailure()) return;
    const auto stem = std::filesystem::read_symlink("/proc/self/exe").parent_path() / GetParam().Name();
    for (size_t start = 0; start < _scripts.size(); ++start)
        std::ofstream(Concat(stem.string(), '.', start + 1, ".drive")) << _scripts[start];
    std::cout << "To play it again: tests/drive/run " << stem.string() << ".1.drive\n";
}

TEST_P(EnduranceTest, RandomPlayEndsAtALivingMainMenuWithTheProfileUnharmed) {
    Monkey monkey(GetParam().seed);
    Start();
    // Any change of timing leads chance another way, so the monkey gets overtime for what it has missed.
    const auto missed = [&] { return LONG_PLAYS ? PlacesNotReached() : std::vector<std::string>(); };
    for (int act = 0; act < ACT_COUNT || (act < 10 * ACT_COUNT && !missed().empty()); ++act) {
        for (const std::string& line : monkey.NextAct()) Drive(line);
        if (App::IsQuitting()) {
            ShutDown();
            Start();
        }
        CheckHealth();
    }
    EXPECT_THAT(missed(), IsEmpty());

    WalkHome();
    for (const char* line : {"gone Curtain 1", "tap Play", "until MapMenu 2", "key Escape", "until MainMenu 3"})
        Drive(line);

    // The driven clock runs ahead, and a new start falls back: endless lives that began in its future then begin by
    // now.
    const auto stored = [] {
        static const std::regex START_OF_ENDLESS_LIVES(R"re("lastInfiniteLivesTiestamp".*)re");
        std::vector<std::string> slots;
        for (int slot = 0; slot < PlayerProfile::MAX_SLOTS; ++slot)
            slots.push_back(
                std::regex_replace(Store::GetText(Concat("PlayerProfile", slot)), START_OF_ENDLESS_LIVES, ""));
        return slots;
    };
    const auto slots = stored(), names = M::PP()->GetSlotsNames();
    const std::string player = M::PP()->GetCurrentName();
    ShutDown();
    Start();
    M::PP()->Save();
    EXPECT_EQ(M::PP()->GetSlotsNames(), names);
    EXPECT_EQ(M::PP()->GetCurrentName(), player);
    EXPECT_EQ(stored(), slots);
    EXPECT_THAT(log.warnings, IsEmpty());
    for (const auto& file : std::filesystem::directory_iterator(Files::DataFolder()))
        EXPECT_THAT(file.path().filename().string(), Not(testing::ContainsRegex("damaged|PlayerProfile")))
            << "was put aside";
}

// No monkey wins a level, so it is set down before the summary. Its script alone does not play this again.
TEST_P(EnduranceTest, RandomPlayAtASummaryLeadsOnAndPaysNothingTwice) {
    Monkey monkey(GetParam().seed);
    Start();
    WalkHome();
    for (int round = 0; round < (LONG_PLAYS ? 12 : 1); ++round) {
        const bool hasMysterySummary = C::IF_ENABLE_FREE_TO_PLAY;
        M::MM()->PlayLevel({.level = round % 3 == 2 && hasMysterySummary ? "4_1" : "1_1",
                            .targetTimelineType = TimelineType::Summary});
        Drive("until Answers/Continue");
        ForgetAilments();
        const int diamonds = M::PP()->GetPremiumCurrency();
        const int mostCoins = M::PP()->GetVirtualCurrency() + M::LM()->MainGameplay()->score;  // with an advert
        for (int act = 0; act < 300 && Shows(ContentType::GamePlay); ++act) {
            for (const std::string& line : monkey.NextAct()) Drive(line);
            CheckHealth();
        }
        EXPECT_FALSE(Shows(ContentType::GamePlay)) << "it never got away";
        EXPECT_EQ(M::PP()->GetPremiumCurrency(), diamonds);
        EXPECT_LE(M::PP()->GetVirtualCurrency(), mostCoins);
        Drive("focus on");
        while (IsLoading()) Drive("wait 0.5");
    }
}

// MARRAM_SEEDS="7 8 9" plays these in place of the usual ones.
std::vector<Trial> Trials() {
    const char* const chosen = std::getenv("MARRAM_SEEDS");
    std::vector<Trial> runs;
    for (const std::string& seed : SplitWords(chosen ? chosen : LONG_PLAYS ? "1 2 3" : "2"))
        for (const char* edition : {"premium", "f2p"})
            runs.push_back({edition, static_cast<unsigned>(std::stoul(seed))});
    return runs;
}

INSTANTIATE_TEST_SUITE_P(Seeds, EnduranceTest, testing::ValuesIn(Trials()),
                         [](const auto& info) { return info.param.Name(); });

}  // namespace
