/*
 * Measures how smoothly the game's screens open and how they run once they are at rest. Each case
 * in a table pairs a function that brings the game to some state with one that makes the press,
 * and each is registered as a benchmark before main begins. Measure arrives, lets the player look,
 * times the opening frame by frame and then times the frames at rest. The arriving functions build
 * on one another, and all but AtSplash pass through AtMainMenu. An exception on the way becomes a
 * failed case, and the global state is reset after it as after any other.
 */
#include <benchmark/benchmark.h>

#include <chrono>
#include <ctime>

#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/ConfigManager.h"
#include "core/debug/DebugManager.h"
#include "core/debug/LevelPopup.h"
#include "core/delivery/DownloadManager.h"
#include "data/profile/Slot.h"
#include "data/sheets/main/ChapterSheet.h"
#include "data/sheets/main/LevelSheet.h"
#include "engine/app/Frame.h"
#include "engine/app/Options.h"
#include "engine/base/Heap.h"
#include "engine/base/Strings.h"
#include "engine/graphics/Drawing.h"
#include "engine/graphics/Screen.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/ScrollView.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "map/chapters/ChapterPopup.h"
#include "map/chapters/PreviousGameInfoPopup.h"
#include "map/journal/StoryJournalPopup.h"
#include "map/navbar/NavbarPopup.h"
#include "map/results/BriefingPopup.h"
#include "map/results/SummaryPopup.h"
#include "map/results/SummaryPopupML.h"
#include "meta/achievements/AchievementsPopup.h"
#include "meta/achievements/StoryAchievementDisplay.h"
#include "meta/achievements/StoryAchievementsConfig.h"
#include "meta/collectibles/Collectible.h"
#include "meta/collectibles/CollectibleRoot.h"
#include "meta/daily/DailyRewardPopup.h"
#include "meta/daily/DailyTasksPopup.h"
#include "meta/economy/RewardManager.h"
#include "meta/shop/ShopPopup.h"
#include "minigames/MinigameManager.h"
#include "ui/UIManager.h"
#include "ui/menus/LoadingMenu.h"
#include "ui/menus/MainMenu.h"
#include "ui/popups/ChangeProfilePopup.h"
#include "ui/popups/CodePopup.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/popups/DownloadManagerPopup.h"
#include "ui/popups/LanguagePopup.h"
#include "ui/popups/NewProfilePopup.h"
#include "ui/popups/PrivacyPolicyPopup.h"
#include "ui/popups/SaveChoicePopup.h"
#include "ui/popups/SettingsPopup.h"

// Whole frames of the real game at 1280 x 720, drawing included. Each case starts the game afresh, so what it opens is
// opened for the first time. The counters are milliseconds:
//   opening        the worst frame from the press until the movement is over; at most 33 for a popup
//   median, worst  of the frames at rest; at most 16
//   opening_cpu    the most that the game's own thread worked in a frame of the opening; a busy machine hardly changes
//   it
namespace {

using Action = void (*)();

// RESTING_FRAMES serves twice: as the pause before a press and as the number of timed frames at
// rest.
constexpr int OPENING_FRAMES = 45, RESTING_FRAMES = 120, MOST_WAITING_FRAMES = 3000;

UIManager& UI() { return *M::UI(); }

void Step(int frames) {
    while (frames-- > 0) Frame::RunFixed();
}

void AwaitContent(ContentType content) {
    // Nothing is drawn during the wait. The content is then drawn for 45 frames, so that its own
    // arrival is over before a case goes on.
    Drawing::SetSkipped(true);
    // The frames run in the loop's header. The throw leaves the whole case, and Screens reports it
    // as failed.
    for (int frame = 0; M::MM()->GetContentType() != content || M::MM()->IsLoadingScene(); ++frame, Step(1))
        if (frame == MOST_WAITING_FRAMES) throw std::runtime_error("the content does not come");
    Drawing::SetSkipped(false);
    Step(OPENING_FRAMES);
}

void Play(ContentType content) {
    M::MM()->PlayContent(content, M::MM()->GetContentType());
    AwaitContent(content);
}

// Measure compares a case's press with this function to learn that there is none.
void Nothing() {}

// Waits for nothing and leaves the splash on, so the measuring begins with its very first frames.
void AtSplash() { Scenes::LoadNow(Scenes::FIRST); }

// With a name, so that nobody asks for one.
void AtMainMenu() {
    Options::Set("no-splash");
    Scenes::LoadNow(Scenes::FIRST);
    // The game runs as far as the intro before its profile is given a name, and the main menu is
    // then asked for by hand.
    AwaitContent(ContentType::CutsceneIntro);
    M::PP()->SetCurrentName("Mara");
    Play(ContentType::MainMenu);
}

// Sets the content type, the menu and the background directly, where Play would go through
// PlayContent and wait. It returns at once and so can serve as the press itself.
void ShowMap() {
    M::MM()->SetContentType(ContentType::MapMenu);
    UI().ShowMenu(ContentType::MapMenu);
    UI().ShowBackground(ContentType::MapMenu, ContentType::MainMenu);
}

void AtHarbour() {
    AtMainMenu();
    ShowMap();
    Step(OPENING_FRAMES);
}

// The café has 400 more days, all of them won. The map may take 100 ms to open.
void AtMainMenuOfLongGame() {
    AtMainMenu();
    auto& rows = M::MM()->levelSheet->rows;
    LevelSheetData row = rows.Get("1_1");
    // The one row is changed and stored again and again, its order counting from 100 to 499, which
    // gives the 400 levels "1_100" to "1_499". Each is also listed in its chapter.
    for (row.levelOrder = 100; row.levelOrder < 500; ++row.levelOrder) {
        row.level = Concat("1_", row.levelOrder);
        rows.Set(row.level, row);
        M::MM()->chapterSheet->rows["cafe"].levels.push_back(row.level);
    }
    // Comes after the new rows and before the loop below, so that the slot can take the new levels
    // in before all of its levels are marked as won.
    M::PP()->GetSelectedSlot().FitToContent();
    for (const auto& [id, level] : M::PP()->GetAllLevels()) {
        level->stars = {2, 2, 2};
        level->critter = level->diamond = 2;
        level->completed = true;
    }
}

void OpenBar() { UI().navbarPopup->Open("location_name_1"); }

void AtFullParlour() {
    AtMainMenu();
    Play(ContentType::Collectibles);
    auto& room = *Scenes::Find<CollectibleRoot>();
    // The keepsakes are bought under the names of their objects in the scene, so the scene has to
    // be loaded first.
    for (const Collectible* keepsake : room.Collectibles()) M::PP()->PurchaseCollectible(keepsake->object->name);
    // The room was set up before anything was bought, so it is set up again to take in the
    // purchases.
    room.Init(ContentType::MapMenu);
}

void AtStories() {
    AtMainMenu();
    // The posters are scored before their screen is opened, so that it opens with them already
    // scored.
    for (StoryAchievement* poster : M::CFG()->storyAchievementsConfig->storyAchievements) poster->Score(1, false);
    Play(ContentType::StoryAchievements);
}

// Jumps to the first display that is found, so there has to be at least one in the scene.
void Stroll() { Scenes::Find<ScrollView>()->CenterOn(*Scenes::FindAll<StoryAchievementDisplay>().front()->object); }

void AtMapOfWonGame() {
    AtMainMenu();
    DebugManager::CompleteLevels("3_6");
    Play(ContentType::MapMenu);
}

void AtFreeToPlayMap() {
    // Has to be set before the game starts, which happens inside the next call.
    Options::Set("edition", "f2p");
    AtMapOfWonGame();
}

void InLevel() {
    AtMainMenu();
    M::MM()->PlayCurrentLevel();
    AwaitContent(ContentType::GamePlay);
}

// A table entry that says just InLevel gets the overload without a parameter, as that one fits
// Action. This one needs a lambda around it to pass the level.
void InLevel(const char* level) {
    AtMainMenu();
    M::MM()->PlayLevel(level);
    AwaitContent(ContentType::GamePlay);
}

void StartMinigame(const char* name) {
    // The result of Find is used at once, so the name must be one that the manager can find in the
    // level that the case has loaded.
    M::MGM()->Find(name)->Init({.rewardType = RewardMinigameType::coinBasedMinigame});
}

void InWonLevel() {
    InLevel();
    // Exactly the score at which the third star is reached. The level itself goes on running, and
    // the case opens the summary by hand.
    M::LM()->MainGameplay()->score = M::LM()->MainGameplay()->star3Treshold;
    M::LM()->coinsEarned.fill(true);
}

void OpenSettings() { UI().settingsPopup->Open(); }

void AtSettings() {
    AtMainMenu();
    OpenSettings();
    // Lets the popup finish its movement, so that the next press is timed without it.
    Step(OPENING_FRAMES);
}

void OpenAchievements() { UI().achievementsPopup->Open(); }

void AtAchievements() {
    AtMapOfWonGame();
    OpenAchievements();
    Step(OPENING_FRAMES);
}

// Past every row, as fast as the list can.
void ScrollAchievements() {
    ScrollView& list = *UI().achievementsPopup->scrollRect;
    // Centres on the last child in a single call, so the list needs at least one row.
    list.CenterOn(*list.content->Children().back());
}

void ShowLoading() {
    UI().HideMenus();
    UI().ShowBackground(ContentType::None, ContentType::None);
    UI().loadingMenu->Enable();
    UI().loadingMenu->ShowLoadingVisuals();
    // No load is running, so nothing here moves the bar while the frames are timed.
    UI().loadingMenu->SetProgress(.9f);
}

// The selected slot stands on both sides of the choice, so no second save has to be made up.
void OpenSaveChoice() { UI().saveChoicePopup->Open(M::PP()->GetSelectedSlot(), M::PP()->GetSelectedSlot(), {}, {}); }

// Holds plain function pointers. A lambda without captures turns into one, which lets the table be
// constexpr. What arrive does is not timed, while open is timed as part of the first frame of the
// opening.
struct Case {
    const char* name;
    Action arrive, open;
};
// Entries may share a state and differ in the press: "map" presses the play button of the main
// menu, while "map/opening" shows the map directly. With Nothing as the press, the opening is
// simply the first 45 frames after arriving.
constexpr Case CASES[] = {
    {"splash", AtSplash, Nothing},
    {"main", AtMainMenu, Nothing},
    {"map", AtMainMenu, [] { UI().mainMenu->OnClickPlay(); }},
    {"map/opening", AtMainMenu, ShowMap},
    {"map/bar", AtHarbour, OpenBar},
    {"map/seasons", AtHarbour, [] { UI().navbarPopup->Open("location_name_3"); }},
    {"map/400 levels", AtMainMenuOfLongGame, [] { ShowMap(), OpenBar(); }},
    {"map/list", AtHarbour, [] { UI().levelPopup->Open(); }},
    {"map/before", AtHarbour, [] { UI().previousGameInfoPopup->Open("", "previous_game_desc", nullptr); }},
    {"collectibles", AtFullParlour, Nothing},
    {"stories", AtStories, Stroll},
    {"loading", AtMainMenu, ShowLoading},
    {"level", InLevel, Nothing},
    {"minigame/dough", [] { InLevel("1_6"); }, [] { StartMinigame("Kneading"); }},
    {"minigame/room", [] { InLevel("2_6"); }, [] { StartMinigame("RoomToPutRight"); }},
    {"minigame/lost", [] { InLevel("2_6"); }, [] { StartMinigame("LostProperty"); }},
    {"minigame/berries", [] { InLevel("3_3"); }, [] { StartMinigame("BerryWheel"); }},
    {"minigame/flowers", [] { InLevel("3_3"); }, [] { StartMinigame("FlowerPicking"); }},
    {"minigame/letter", [] { InLevel("1_2"); }, [] { StartMinigame("Letter"); }},
    {"minigame/logbooks", [] { InLevel("4_1"); }, [] { StartMinigame("Logbooks"); }},
    {"minigame/lock", [] { InLevel("4_2"); }, [] { StartMinigame("SignalLock"); }},
    {"minigame/stones", [] { InLevel("4_2"); }, [] { StartMinigame("WetStones"); }},
    {"popup/pause", InLevel, OpenSettings},
    {"popup/menu", AtMainMenu, OpenSettings},
    {"popup/settings", AtSettings, [] { UI().settingsPopup->settingsButton->Press(); }},
    {"popup/help", AtSettings, [] { UI().settingsPopup->howToPlayButton->Press(); }},
    {"popup/language", AtMainMenu, [] { UI().languagePopup->Open(); }},
    {"popup/profiles", AtMainMenu, [] { UI().changeProfilePopup->Open(); }},
    {"popup/name", AtMainMenu, [] { UI().newProfilePopup->Open(); }},
    {"popup/question", AtMainMenu, [] { M::MM()->EscapeContent(); }},
    {"popup/privacy", AtMainMenu,
     [] {
         UI().privacyPolicyPopup->Open({{"Privacy policy", ""}, {"Terms of use", ""}});
     }},
    {"popup/download", AtMainMenu,
     [] { UI().downloadPopup->Open({}, .4f, false, "Downloading", "The next episode is on its way."); }},
    {"popup/saves", AtMainMenu, OpenSaveChoice},
    {"popup/code", AtMainMenu,
     [] { UI().codePopup->Open("For grown-ups", "Type the number forty-two.", "42", {}, {}); }},
    {"popup/continue", InLevel, [] { UI().clickToContinuePopup->Open(); }},
    {"popup/briefing", [] { AtMainMenu(), Play(ContentType::MapMenu); },
     [] { UI().briefingPopup->Open("1_1", 0, {}); }},
    {"popup/chapters", AtMapOfWonGame, [] { UI().chapterPopup->Open(); }},
    {"popup/journal", AtMapOfWonGame, [] { UI().storyJournalPopup->Open(); }},
    {"popup/gallery", AtMapOfWonGame, [] { UI().journalPopup->Open(); }},
    {"popup/achievements", AtMapOfWonGame, OpenAchievements},
    {"popup/achievements-scrolling", AtAchievements, ScrollAchievements},
    {"popup/reward", AtMapOfWonGame,
     [] {
         RewardManager::Show({{nullptr, "500"}});
     }},
    {"popup/shop", AtFreeToPlayMap, [] { UI().shopPopup->OpenMainShopCurrency(); }},
    {"popup/helpers", AtFreeToPlayMap, [] { UI().shopPopup->OpenMainShopBoosters(); }},
    {"popup/lives", AtFreeToPlayMap, [] { UI().shopPopup->OpenLifesShop(); }},
    {"popup/upgrades", AtFreeToPlayMap, [] { UI().shopPopup->OpenUpgradesShop(1); }},
    {"popup/summary", InWonLevel, [] { UI().summaryPopup->Open("1", "1"); }},
    {"popup/summary-mystery", InWonLevel, [] { UI().summaryPopupML->Open("4", "1"); }},
    {"popup/daily-reward", AtFreeToPlayMap, [] { UI().dailyRewardPopup->Open(3, 7); }},
    {"popup/daily-tasks", AtFreeToPlayMap, [] { UI().dailyTasksPopup->Open(); }},
};

struct Cost {
    double wall = 0, cpu = 0;  // milliseconds
};

// This clock advances just while the calling thread runs, so waiting and other programs do not
// count. 2 s and 500,000,000 ns give 2,000 + 500 = 2,500 ms.
double ThreadMilliseconds() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return time.tv_sec * 1e3 + time.tv_nsec / 1e6;
}

// The press happens inside the timed stretch, so whatever it builds or loads at once is charged to
// the first frame.
Cost TimeFrame(Action before = Nothing) {
    const auto wall = std::chrono::steady_clock::now();
    const double cpu = ThreadMilliseconds();
    before();
    Frame::Run(Frame::FIXED_STEP);  // as in a window: it waits for no worker
    return {std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - wall).count(),
            ThreadMilliseconds() - cpu};
}

void Measure(benchmark::State& state, const Case& screen) {
    screen.arrive();
    // Without a press there is no pause, or the first frames of the screen would pass unmeasured.
    Step(screen.open == Nothing ? 0 : RESTING_FRAMES);  // the player takes a look first
    // The first entry holds the press and its frame; the loop below adds plain frames until there
    // are 45.
    std::vector<Cost> opening{TimeFrame(screen.open)}, resting;
    while (opening.size() < OPENING_FRAMES) opening.push_back(TimeFrame());
    // Movements that outlast the timed opening get another 45 frames to end, so that they do not
    // count as rest.
    Step(OPENING_FRAMES);
    for (auto _ : state) resting.push_back(TimeFrame());

    // Sorted by wall time, the middle entry is the median and the last one the worst.
    std::ranges::sort(resting, {}, &Cost::wall);
    state.counters["opening"] = std::ranges::max(opening, {}, &Cost::wall).wall;
    // Looked up apart from the line above, so the two may come from different frames. Frames of 30
    // ms wall with 10 ms cpu and of 20 ms with 18 ms give an opening of 30 and an opening_cpu of
    // 18.
    state.counters["opening_cpu"] = std::ranges::max(opening, {}, &Cost::cpu).cpu;
    state.counters["median"] = resting[resting.size() / 2].wall;
    state.counters["worst"] = resting.back().wall;
}

void Screens(benchmark::State& state, Case screen) {
    if (!Screen::Open({.offscreen = true})) return state.SkipWithError("nothing can be drawn");
    // Caught here, so that a failed case still passes through the resets below and leaves no state
    // to the next.
    try {
        Measure(state, screen);
    } catch (const std::exception& failure) {
        state.SkipWithError(failure.what());
    }
    Frame::Reset();
    M::Reset();
    MainManager::ResetStatics();
    Screen::Close();
    Options::Reset();
}

// The value matters to nobody; initialising it runs the lambda before main, in time for the
// library to find the cases. The fixed number of iterations makes the loop in Measure collect
// exactly 120 frames at rest.
const bool REGISTERED = [] {
    Heap::SetUp();
    for (const Case& screen : CASES)
        benchmark::RegisterBenchmark(Concat("Screens/", screen.name).c_str(), Screens, screen)
            ->Unit(benchmark::kMillisecond)
            ->MeasureProcessCPUTime()
            ->UseRealTime()
            ->Iterations(RESTING_FRAMES);
    return true;
}();

}  // namespace
