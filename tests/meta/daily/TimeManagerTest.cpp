/*
 * Checks how the game's clock takes its time from a web service and what it does when the service
 * is late, wrong or out of reach. A loopback server plays the service, and the fixture names its
 * address to the device before a game starts. Tests then step the game until the clock has or
 * loses a valid time, since answers arrive while frames run. Several of them change what the
 * server answers and provoke another reading, by a restored connection or by a return of the
 * focus.
 */
#include "meta/daily/TimeManager.h"

#include "core/EventManager.h"
#include "core/config/MainConfig.h"
#include "core/delivery/DownloadManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/app/App.h"
#include "engine/app/Options.h"
#include "engine/base/Time.h"
#include "engine/device/Device.h"
#include "engine/resources/Content.h"
#include "meta/daily/DailyRewardPopup.h"
#include "meta/daily/DailyTasksPopup.h"
#include "meta/daily/UnlockTimer.h"
#include "support/GameTest.h"
#include "support/LoopbackServer.h"
#include "ui/UIManager.h"
#include "ui/widgets/Text.h"

using testing::IsEmpty;

namespace {

class TimeManagerTest : public GameTest {
protected:
    // Done in the constructor, as the address must be known before StartGame. The answer ends in a
    // line break, which the clock has to tolerate.
    TimeManagerTest() { Device::SetTimeService(service.Serve("/now", {"2031-05-06T07:08:09\n"})); }

    static const TimeManager& Clock() { return *M::TimeManager(); }
    // Compares the day alone, because the clock runs on from 07:08:09 as soon as it has been read.
    static bool TellsTheServicesDay() { return Clock().GetCurrentDateTime().Date() == DateTime::Of(2031, 5, 6); }

    LoopbackServer service;
};

TEST_F(TimeManagerTest, RunsOnFromTheServicesTimeAlsoWhileTheGameIsPaused) {
    StartGame(FREE_TO_PLAY);
    ASSERT_TRUE(StepUntil([] { return Clock().HasValidTime(); }));
    EXPECT_TRUE(TellsTheServicesDay());

    const DateTime before = Clock().GetCurrentDateTime();
    M::MM()->TimeScaleGameplayPause(true);
    // 120 steps are two seconds of frames at sixty a second. The clock must advance by them
    // although the gameplay's time scale is paused.
    Step(120);
    EXPECT_NEAR((Clock().GetCurrentDateTime() - before).TotalSeconds(), 2, .01);
}

TEST_F(TimeManagerTest, TheTimeThatTheMachineSleptCounts) {
    StartGame(FREE_TO_PLAY);
    MainManager::Config->rewardedDaysCap = 7;
    Play(ContentType::MapMenu);
    ASSERT_TRUE(StepUntil([] { return M::UI()->dailyRewardPopup->IsListed(); }));
    M::PP()->SetDailyRewardWaiting(false);  // the player takes it
    // Read before a life is taken away, so finding the same number after the day of sleep means
    // that the life has come back.
    const int lives = M::PP()->GetLifes();
    M::PP()->RemoveLife();

    PlayLevel("1_1");
    Time::Sleep(Duration::FromDays(1).TotalSeconds());
    Play(ContentType::MapMenu);
    EXPECT_EQ(M::PP()->GetCurrentRewardIndex(), 2);
    EXPECT_EQ(M::PP()->GetLifes(), lives);

    DailyTasksPopup& tasks = *M::UI()->dailyTasksPopup;
    // Reads the time left from the label, so the test covers what the player sees and not an inner
    // value.
    const auto countdown = [&] { return Duration::Parse(tasks.timer->label->GetText()).value(); };
    tasks.Open();
    tasks.timer->Init(Duration::FromSeconds(2 * 3600));  // so that no midnight comes between
    const Duration before = countdown();
    Time::Sleep(3600);
    StepSeconds(1);
    // The hour asleep and the second of frames make 3601 seconds. The tolerance of one second
    // covers a label that shows whole seconds.
    EXPECT_NEAR((before - countdown()).TotalSeconds(), 3601, 1);
}

TEST_F(TimeManagerTest, WithoutAGoodAnswerItTellsTheMachinesTimeAndDoesNotVouchForIt) {
    StartGame(FREE_TO_PLAY);
    // A valid time comes first, so that each bad answer below is seen to take the validity away.
    ASSERT_TRUE(StepUntil([] { return Clock().HasValidTime(); }));
    int reads = 0;
    M::EM()->TimeRefreshed.Subscribe(M::EM().Get(), [&] { ++reads; });

    // Three of the answers hold a time and must still be refused: one has an error status, one
    // breaks off after 10 characters, which leaves a complete date, 2031-05-06, and one stalls
    // after 5000 of its 9019 bytes.
    const LoopbackServer::Answer answers[] = {
        {.body = "<html>Closed for the winter</html>"},
        {.body = "2031-05-06T07:08:09", .status = 503},
        {.body = "2031-05-06T07:08:09", .cutAfter = 10},
        {.body = "2031-05-06T07:08:09" + std::string(9000, ' '), .holdAfter = 5000},  // it goes on and on
    };
    for (const auto& answer : answers) {
        service.Serve("/now", answer);
        M::DWM()->ConnectionRestoredAfterOfflinePopup();
        // Waits for one more reading and sets the counter back to 0, so the next answer cannot
        // pass on the strength of this one.
        ASSERT_TRUE(StepUntil([&] { return std::exchange(reads, 0) > 0; }));
        EXPECT_FALSE(Clock().HasValidTime()) << answer.status << ' ' << answer.body;
        EXPECT_NEAR((Clock().CurrentDateTime() - DateTime::Now()).TotalSeconds(), 0, 60);
    }
}

TEST_F(TimeManagerTest, ReadsTheTimeAnewOnlyOverAConnection) {
    StartGame(FREE_TO_PLAY);
    ASSERT_TRUE(StepUntil([] { return Clock().HasValidTime(); }));
    TimeManager& clock = *M::TimeManager();
    int reads = 0;
    // Runs one connection check against the given answer and waits for the routine to end, whether
    // or not it calls back. The result only says that it ended in time; reads tells whether a
    // connection was found.
    const auto check = [&](LoopbackServer::Answer answer) {
        clock.url = service.Serve("/hello", std::move(answer));
        const RoutineHandle checking = clock.StartRoutine(clock.CheckInternetConnection([&] { ++reads; }));
        return StepUntil([&] { return !checking.IsRunning(); });
    };
    ASSERT_TRUE(check({.body = ""}));
    EXPECT_EQ(reads, 0);
    // A short body and one of 2 MiB (2 << 20 is 2097152 bytes) both prove a connection, and each
    // calls back exactly once.
    for (const size_t length : {5, 2 << 20}) {
        ASSERT_TRUE(check({.body = std::string(length, 'x')}));
        EXPECT_EQ(std::exchange(reads, 0), 1) << length;
    }
}

TEST_F(TimeManagerTest, ADayBeginsWhenALateServiceAnswersAndNotByAWrongAnswer) {
    // Only the first five characters, "2031-", are sent until Release, so the game is on the map
    // before it knows the day.
    service.Serve("/now", {.body = "2031-05-06T07:08:09", .holdAfter = 5});
    StartGame(FREE_TO_PLAY);
    MainManager::Config->rewardedDaysCap = 7;
    Play(ContentType::MapMenu);
    StepSeconds(1);
    EXPECT_EQ(M::PP()->GetLastDailyRewardTimestamp(), "");
    EXPECT_FALSE(M::UI()->dailyRewardPopup->IsListed());

    service.Release();
    EXPECT_TRUE(StepUntil([] { return M::UI()->dailyRewardPopup->IsListed(); }));
    const std::string begun = M::PP()->GetLastDailyRewardTimestamp();
    // The saved timestamp is written month first: 05/06/2031 is the sixth of May.
    EXPECT_THAT(begun, testing::StartsWith("05/06/2031"));

    service.Serve("/now", {.body = "1.1.0001 00:00 <br>"});
    // Losing and regaining the focus makes the clock ask again, and this time the answer is no
    // usable time. The day already begun must stay as it was saved.
    App::SetFocus(false);
    App::SetFocus(true);
    ASSERT_TRUE(StepUntil([] { return !Clock().HasValidTime(); }));
    EXPECT_FALSE(M::TimeManager()->DailyCheck());
    EXPECT_EQ(M::PP()->GetLastDailyRewardTimestamp(), begun);
}

TEST_F(TimeManagerTest, AStartWithoutAConnectionReadsTheTimeOnceThereIsOne) {
    // The connection is cut before the launch, so the very first attempt to read the time finds
    // none.
    Device::SetReachability(Reachability::None);
    Options::Set("no-splash");
    Launch(FREE_TO_PLAY);
    StepSeconds(1);
    C::EscapeContent();
    EXPECT_FALSE(Clock().HasValidTime());
    EXPECT_FALSE(M::MM()->IsLoadingScene());

    Device::SetReachability(Reachability::Carrier);
    EXPECT_TRUE(StepUntil([] { return Clock().HasValidTime() && TellsTheServicesDay(); }));
}

TEST_F(TimeManagerTest, TheSceneNamesTheServiceUnlessTheOptionsDo) {
    const std::string ofScene = service.Serve("/scene", {"2040-01-02T03:04:05"});
    const auto path = Concat("scenes/", Scenes::FIRST, ".json");
    // Replaces the empty TimeManager entry in the text of the first scene. The entry must stand
    // there in exactly this form, or nothing is replaced and the second pass fails.
    WriteContent(path, ReplaceAll(*Content::Read(path), R"("TimeManager": {})",
                                  Concat(R"("TimeManager": {"urlDate": ")", ofScene, "\"}")));
    // The first pass has both addresses and must show the device's day in 2031. The second leaves
    // only the scene's, so the day is 2 January 2040. QuitGame ends each pass, as the next one
    // starts a game of its own.
    for (const bool isWished : {true, false}) {
        if (!isWished) Device::SetTimeService("");
        StartGame(FREE_TO_PLAY);
        ASSERT_TRUE(StepUntil([] { return Clock().HasValidTime(); }));
        EXPECT_EQ(TellsTheServicesDay(), isWished);
        EXPECT_EQ(Clock().GetCurrentDateTime().Date() == DateTime::Of(2040, 1, 2), !isWished);
        QuitGame();
    }
}

TEST_F(TimeManagerTest, ThePremiumEditionAsksNoService) {
    StartGame(PREMIUM);
    EXPECT_THAT(service.Asked(), IsEmpty());
    // With no service asked, the clock stays at the default DateTime.
    EXPECT_EQ(Clock().GetCurrentDateTime(), DateTime());
}

}  // namespace
