/*
 * Checks helpers that need no running game: parsing of parameters, ids, JSON and dates, searches
 * in lists, logs, events, queued actions, files, pictures, downloads and visibility. A test builds
 * just the objects it needs, by LoadScene or by hand, and steps the frames itself where work ends
 * later than the call. Switches, logs and the culture of the device are shared state, so loops set
 * or clean them for each case.
 */
#include <thread>

#include "core/BuildInfo.h"
#include "core/C.Lists.h"
#include "core/DateTimeExtension.h"
#include "core/EventManager.h"
#include "core/MainThreadActions.h"
#include "core/delivery/ContentPackagesSettings.h"
#include "core/delivery/CustomEngineWebRequest.h"
#include "core/delivery/CustomWWW.h"
#include "core/delivery/StreamingAssetsManager.h"
#include "engine/app/App.h"
#include "engine/device/Device.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Sprite.h"
#include "engine/widgets/Image.h"
#include "level/timeline/Timeline.h"
#include "meta/daily/TimeManager.h"
#include "support/GameTest.h"
#include "support/LoopbackServer.h"

using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::SizeIs;

namespace {

using UtilitiesTest = GameTest;  // for its fresh switches; the game is not started

TEST_F(UtilitiesTest, ParameterStrings) {
    // Two forms are read, `walk(spd=2.5)` and `walk@spd:2.5`. In the bracket form either bracket
    // splits the text, a missing closing one does no harm, and what follows the closing one or a
    // second `=` is dropped. Spaces are trimmed from parameters but not from the main value, hence
    // `walk `. The first value of a name wins, so `main=run` cannot replace `walk`. In the last
    // case both forms are read and merged: main comes from the bracket form, spd from the other.
    const struct {
        const char* text;
        C::TimelineParams params;
        size_t warnings = 0;
    } cases[] = {
        {"", {{"main", ""}}},
        {"walk", {{"main", "walk"}}},
        {"walk (spd = 2.5 , flp)", {{"main", "walk "}, {"spd", "2.5"}, {"flp", ""}}},
        {"walk(spd=2.5", {{"main", "walk"}, {"spd", "2.5"}}},
        {"walk(spd=2.5=3)idle(flp)", {{"main", "walk"}, {"spd", "2.5"}}},
        {"(flp)", {{"main", ""}, {"flp", ""}}},
        {"walk()", {{"main", "walk"}, {"", ""}}},
        {"walk)flp(", {{"main", "walk"}, {"flp", ""}}},
        {"walk(main=run, a=1, a=2)", {{"main", "walk"}, {"a", "1"}}},
        {"walk@spd: 2.5:x@flp", {{"main", "walk"}, {"spd", " 2.5"}, {"flp", ""}}, 2},
        {"walk@spd:2(flp)", {{"main", "walk@spd:2"}, {"spd", "2(flp)"}, {"flp", ""}}, 1},
    };
    for (const auto& [text, params, warnings] : cases) {
        // The log grows from case to case; emptied here, it holds the warnings of one text only.
        DebugManager::Clean();
        EXPECT_EQ(C::GetTimelineParams(text, "main"), params) << text;
        EXPECT_THAT(DebugManager::warningLog, SizeIs(warnings)) << text;
    }
}

TEST_F(UtilitiesTest, LevelIdsAreTakenApartAndOthersIgnored) {
    MainManager main;
    main.SetLevelID("12_07");
    EXPECT_EQ(std::tuple(main.LocationNo(), main.LevelNo(), main.LevelLetter()), std::tuple(12, 7, ""));
    // A text that does not fit leaves the former id in place, so each of these has to end with
    // 2_5b. The first sets it; the others break one rule each, such as a capital letter, a sign, a
    // leading space or a number too large for an int.
    for (const char* text : {"2_5b", "", "25", "_5", "2_", "2_5B", "2_b5", "-2_5", "2_5_1", " 2_5", "99999999999_1"}) {
        main.SetLevelID(text);
        EXPECT_EQ(main.LevelID(), "2_5b") << text;
    }
    EXPECT_EQ(MainManager::MergeLevelID(main.LocationNo(), main.LevelNo(), main.LevelLetter()), "2_5b");
    // A negative part, which SplitLocationName gives for a name without a leading number, makes
    // the whole id empty.
    EXPECT_EQ(MainManager::MergeLevelID(-1, 5, ""), "");
    EXPECT_EQ(MainManager::SplitLocationName("4_old_lighthouse"), 4);
    EXPECT_EQ(MainManager::SplitLocationName("old_4"), -1);
    // Padded to two digits, with the letter and the level left out.
    EXPECT_EQ(C::GetLocationNumber("3_1b"), "03");
    EXPECT_EQ(C::GetLocationNumber("12_4"), "12");
}

TEST_F(UtilitiesTest, ACustomizedNameGivesItsOwnDigitsBack) {
    Object& seat = *Object::Create("seat1");
    // The name ends in a digit of its own, the case in which taking the addition off again could
    // remove too much.
    C::CustomizeName(seat, "");
    EXPECT_NE(seat.name, "seat1");
    EXPECT_EQ(C::GetDecustomizedName(seat), "seat1");
}

TEST_F(UtilitiesTest, ListSearchesPassOverTheInactiveAndTheDestroyed) {
    LoadScene(R"([{"name": "Cup"}, {"name": "Cup", "active": false}, {"name": "Cup"}, {"name": "Pot"}])");
    const std::vector<Object*> roots = Scenes::Named("test")->Roots();
    std::vector<Ref<Object>> list(roots.begin(), roots.end());
    // Leaves an empty Ref in first place. The search by name then gives the second cup although it
    // is inactive, while the searches for active elements go on to the third.
    roots[0]->Destroy();
    EXPECT_EQ(C::FindListElementByName(list, "Cup"), roots[1]);
    EXPECT_EQ(C::FindActiveListElementByName(list, "Cup"), roots[2]);
    EXPECT_EQ(C::FindActiveListElement(list, true), roots[2]);
    // The list began with four entries, so searching also took the empty one out of the caller's
    // list. Do not search a list while iterating over it.
    EXPECT_THAT(list, SizeIs(3));
}

TEST_F(UtilitiesTest, StoredValuesOfTheWrongKindGiveTheDefault) {
    C::IF_DEBUG_MODE = true;
    // 16777217 is 2^24 + 1, the first whole number a float cannot hold, so it comes back intact
    // only if it is never turned into one.
    const Json json = *C::DeserializeJson(R"({"gold": 16777217, "text": "12", "on": 2, "none": null, "huge": 1e30,
                                              "stars": [1, "2"], "mixed": [1, []]})");
    EXPECT_EQ(C::GetValue(json, "gold", 0), 16777217);
    EXPECT_EQ(C::GetValue(json, "text", 0), 12);
    EXPECT_TRUE(C::GetValue(json, "on", false));
    EXPECT_EQ(C::GetValue(json, "missing", 7), 7);
    EXPECT_THAT(C::GetListWhithValuesOf<int>(json, "stars"), ElementsAre(1, 2));
    EXPECT_THAT(C::GetListWhithValuesOf<int>(json, "gold"), IsEmpty());
    // Numbers in text, a number for a bool, a missing key and a single number where a list is
    // wanted are all settled without an error.
    EXPECT_THAT(TakeErrors(), IsEmpty());

    for (const char* key : {"none", "huge", "stars"}) EXPECT_EQ(C::GetValue(json, key, 7), 7) << key;
    EXPECT_THAT(C::GetListWhithValuesOf<int>(json, "mixed"), IsEmpty());
    // One error for each of the three keys in the loop and one for `mixed`, where a single bad
    // element empties the whole list.
    EXPECT_THAT(TakeErrors(), SizeIs(4));
    // Only an object is accepted at the top level.
    EXPECT_FALSE(C::DeserializeJson("[1]"));
}

TEST_F(UtilitiesTest, ReportsAreKeptInEveryModeAndPrintedInDebugMode) {
    LoadScene(R"([{"name": "Level", "Timeline": {}}])");
    At<Timeline>("Level").type = TimelineType::Gameplay;
    At<Timeline>("Level").currentEventIndex = 12;
    const auto report = [] {
        DebugManager::LogTimelineWarning("Late");
        DebugManager::LogTimelineError("Nobody is called", "Bea");
        DebugManager::LogSheetError("Orders", "Not a number", "x");
    };

    report();
    EXPECT_THAT(DebugManager::warningLog, ElementsAre("Gameplay LINE 14: Late"));
    EXPECT_THAT(DebugManager::errorLog, ElementsAre("Orders: Not a number \"x\""));
    // Outside debug mode a timeline error is not even kept, unlike the warning and the sheet
    // error.
    EXPECT_THAT(DebugManager::timelineErrorLog, IsEmpty());
    EXPECT_THAT(log.warnings, IsEmpty());
    EXPECT_THAT(TakeErrors(), IsEmpty());

    C::IF_DEBUG_MODE = true;
    report();
    EXPECT_THAT(DebugManager::timelineErrorLog, ElementsAre("Gameplay LINE 14: Nobody is called \"Bea\""));
    EXPECT_THAT(log.warnings, SizeIs(1));
    EXPECT_THAT(TakeErrors(), SizeIs(1));
}

TEST_F(UtilitiesTest, TheHubFindsAServiceAgainAndItsEventsForgetWhoIsGone) {
    EXPECT_FALSE(M::EM());
    LoadScene(R"([{"name": "First", "EventManager": {}}, {"name": "Second", "EventManager": {}}, {"name": "Guest"}])");
    // The hub must not hold on to the destroyed service: the next call has to look again and find
    // the other one.
    M::EM()->object->Destroy();
    EXPECT_EQ(M::EM()->object->name, "Second");

    int score = 0;
    M::EM()->ScoreAdded.Subscribe(&At("Guest"), [&](int points) { score += points; });
    M::EM()->OnScoreAdded(5);
    // The guest owns the subscription, so the seven points that follow must not reach the lambda.
    At("Guest").Destroy();
    Step();
    M::EM()->OnScoreAdded(7);
    EXPECT_EQ(score, 5);
}

TEST_F(UtilitiesTest, QueuedActionsRunInOrderAndOutlastOneThatFails) {
    LoadScene(R"([{"name": "Queue", "MainThreadActions": {}}])");
    auto& queue = At<MainThreadActions>("Queue");
    std::string done;
    // Filled from another thread, which is joined at once, so all three actions are waiting before
    // the first step.
    std::jthread([&] {
        queue.EnqueueMainThreadAction([] { throw std::runtime_error("dropped"); });
        queue.EnqueueMainThreadAction([&] { queue.EnqueueMainThreadAction([&] { done += "later"; }); });
        queue.EnqueueMainThreadAction([&] { done += "first "; });
    }).join();
    Step();
    EXPECT_EQ(done, "");
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("dropped")));
    // The action that threw ended the first step early but was itself removed. Now the second
    // action puts `later` at the end of the queue, the third writes `first `, and the new one
    // still runs in the same step.
    Step();
    EXPECT_EQ(done, "first later");
}

TEST_F(UtilitiesTest, FilesAreWrittenByLinesAndReadInTheBackground) {
    ASSERT_TRUE(C::WriteToFile("old", folder.path / "new", "notes.txt", false));
    // Without appending, `old` is replaced. Each write ends its line, which is why reading by
    // lines gives an empty last entry.
    ASSERT_TRUE(C::WriteToFile("one", folder.path / "new", "notes.txt", false));
    ASSERT_TRUE(C::WriteToFile("two", folder.path / "new", "notes.txt", true));
    EXPECT_THAT(C::ReadLinesFromFile(folder.path / "new/notes.txt"), ElementsAre("one", "two", ""));

    const auto there = C::ReadFromFile(folder.path / "new/notes.txt"), missing = C::ReadFromFile(folder.path / "none");
    C::ReadFromFile(folder.path / "new/notes.txt");  // dropped while it runs
    EXPECT_FALSE(there->IsDone());
    ASSERT_TRUE(StepUntil([&] { return there->IsDone() && missing->IsDone(); }));
    EXPECT_EQ(there->GetData(), "one\ntwo\n");
    // A missing file ends like an empty one, done and without text, so the caller cannot tell the
    // two apart by the data.
    EXPECT_EQ(missing->GetData(), "");
    // A request that was never sent counts as done, so waiting for it cannot hang.
    EXPECT_TRUE(CustomEngineWebRequest().IsDone());
}

TEST_F(UtilitiesTest, AStreamedPictureThatIsMissingIsToldAndGivesNone) {
    C::IF_DEBUG_MODE = true;
    WriteContent("streaming/Cards/gull.svg", R"(<svg width="20" height="10"></svg>)");
    const StreamingAssetsManager pictures;
    const auto gull = pictures.LoadSpriteFromFileBytes("Cards", "gull.svg", {64, 64});
    ASSERT_TRUE(gull);
    // The picture keeps its own 20 by 10; the 64 by 64 asked for does not scale it.
    EXPECT_EQ(gull->PixelBounds(), (Rect{{0, 0}, {20, 10}}));
    EXPECT_FALSE(pictures.LoadSpriteFromFileBytes("Stamps", "gull.svg", {64, 64}));
    EXPECT_FALSE(pictures.LoadSpriteFromFileBytes("Cards", "../../scenes/base.json", {64, 64}));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Directory doesn't exist"), HasSubstr("NO FILE")));
}

TEST_F(UtilitiesTest, AnImageGetsItsStreamedPictureOrABlankOfTheSizeAskedFor) {
    WriteContent("streaming/Cards/gull.svg", R"(<svg width="20" height="10"></svg>)");
    LoadScene(R"([{"name": "Loader", "StreamingAssetsManager": {}},
                  {"name": "Gull", "Image": {}}, {"name": "Tern", "Image": {}}, {"name": "Gone", "Image": {}}])");
    auto& loader = At<StreamingAssetsManager>("Loader");
    const auto load = [&](const char* image, const char* file) {
        return loader.StartRoutine(loader.SetSpriteOnImage("Cards", file, {64, 32}, &At<Image>(image)));
    };
    const RoutineHandle loads[] = {load("Gull", "gull.svg"), load("Tern", "tern.svg"), load("Gone", "gull.svg")};
    // Destroyed while its load is under way: the routine has to end all the same, or the wait
    // below would run out.
    At("Gone").Destroy();
    ASSERT_TRUE(StepUntil([&] { return std::ranges::none_of(loads, &RoutineHandle::IsRunning); }));
    EXPECT_EQ(At<Image>("Gull").sprite->PixelBounds(), (Rect{{0, 0}, {20, 10}}));
    // There is no tern.svg, so the image gets a blank of the 64 by 32 asked for, whereas the gull
    // keeps the size of its file.
    EXPECT_EQ(At<Image>("Tern").sprite->PixelBounds(), (Rect{{0, 0}, {64, 32}}));
}

TEST_F(UtilitiesTest, ADownloadIsPolledOnlineAndWaitedForOffline) {
    LoopbackServer server;
    const std::string address = server.Serve("/tides", {"high at noon"});
    CustomWWW download;
    EXPECT_TRUE(download.IsDone());

    // With true the call returns at once and the answer arrives over later frames; with false,
    // further down, it returns only when the data is there.
    download.Load(address, true);
    EXPECT_FALSE(download.IsDone());
    ASSERT_TRUE(StepUntil([&] { return download.IsDone(); }));
    EXPECT_EQ(download.GetData(), "high at noon");

    download.Load(server.Serve("/tides", {"low at six"}), false);
    EXPECT_TRUE(download.IsDone());
    EXPECT_EQ(download.GetData(), "low at six");
    download.Dispose();
    EXPECT_EQ(download.GetData(), "");
}

TEST_F(UtilitiesTest, CornersAreVisibleOnTheScreenOrWithinAContainer) {
    LoadScene(R"([{"name": "Camera", "Camera": {"halfHeight": 5}},
                  {"name": "List", "size": [4, 4]}, {"name": "Row", "size": [2, 2]}])");
    const Camera& camera = At<Camera>("Camera");
    Object &row = At("Row"), *const list = &At("List");
    // The row reaches 1 from its centre, the list 2, and the camera shows heights from -5 to 5. At
    // (0, 2) the row spans 1 to 3, so only its bottom corners lie in the list. At 3.5 it spans 2.5
    // to 4.5, outside the list but on the screen.
    const struct {
        Vec2 position;
        const Object* container;
        std::array<bool, 4> corners;  // bottom left, top left, top right, bottom right
    } cases[] = {
        {{0, 0}, list, {true, true, true, true}},       {{0, 2}, list, {true, false, false, true}},
        {{-2, -2}, list, {false, false, true, false}},  {{0, 3.5f}, list, {false, false, false, false}},
        {{0, 3.5f}, nullptr, {true, true, true, true}}, {{0, -5}, nullptr, {false, true, true, false}},
    };
    for (const auto& [position, container, corners] : cases) {
        row.SetAnchoredPosition(position);
        SCOPED_TRACE(position.y);
        EXPECT_EQ(C::GetCornersVisibility(row, camera, container), corners);
        // Visibility goes by corners alone: one inside is enough to be visible, and all four make
        // it fully visible.
        EXPECT_EQ(C::IsVisibleFrom(row, camera, container), std::ranges::count(corners, true) > 0);
        EXPECT_EQ(C::IsFullyVisibleFrom(row, camera, container), std::ranges::count(corners, true) == 4);
    }
}

TEST_F(UtilitiesTest, TheBuildsVersionIsTheProgramsUnlessItsFileNamesAnother) {
    EXPECT_EQ(BuildInfo::Load()->buildVersion, App::Version());
    // Without this the second Load could hand out the settings already in memory and the new file
    // would go unread.
    Resources::ReleaseUnused();
    WriteContent("resources/Settings/BuildInfo.json", R"({"buildVersion": "spring tide"})");
    EXPECT_EQ(BuildInfo::Load()->buildVersion, "spring tide");
}

TEST_F(UtilitiesTest, PackageSettingsListTheScenesOfAnEpisodeInTheirOrder) {
    // Episodes are compared as whole names, so episode_11 does not match episode_1. The inn counts
    // although the episode is second in its list, and the result keeps the order of the bundles.
    const ContentPackagesSettings settings{.sceneBundles = {{"inn", "", "", {"episode_2", "episode_1"}},
                                                            {"yard", "", "", {"episode_11"}},
                                                            {"cafe", "", "", {"episode_1"}}}};
    std::string scenes;
    for (const auto& bundle : settings.GetSceneBundlesForEpisode("episode_1")) scenes += bundle.sceneNameWithExtension;
    EXPECT_EQ(scenes, "inncafe");
    EXPECT_FALSE(settings.GetEpisodeBundle("episode_1"));
}

TEST_F(UtilitiesTest, DatesAreReadInEitherFormAndFallBackToNow) {
    using namespace DateTimeExtension;
    LoadScene(R"([{"name": "Clock", "TimeManager": {}}])");
    // The 24th cannot be a month, so a reading that swaps day and month could not give the same
    // date back.
    const DateTime now = M::TimeManager()->CurrentDateTime(), past = *DateTime::Of(2001, 12, 24, 18, 30, 5);
    for (const char* culture : {"en-US", "en-GB", "de-DE", "ja-JP", "nl-NL"}) {
        Device::SetCultureName(culture);
        EXPECT_EQ(TryExtractingDateFromString(ConvertToUIString(past), true), past) << culture;
        EXPECT_EQ(TryExtractingDateFromString(ConvertToString(past), true), past) << culture;
    }
    EXPECT_EQ(ConvertToUIString(past), "24-12-2001 18:30:05");
    EXPECT_EQ(TryExtractingDateFromString("at high tide", false), now);
    // With true a date still to come is refused and replaced by now; with false it is taken. The
    // first of January reads the same with day and month swapped, so the culture left by the loop
    // does not matter.
    EXPECT_EQ(TryExtractingDateFromString("01/01/2999 00:00:00", true), now);
    EXPECT_EQ(TryExtractingDateFromString("01/01/2999 00:00:00", false), DateTime::Of(2999, 1, 1));
}

}  // namespace
