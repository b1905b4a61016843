/*
 * Checks that asking for an advert shows a timed notice and pays its reward exactly once, however
 * the notice comes to its end.
 */
#include "core/delivery/AdvertNotice.h"

#include "core/EventManager.h"
#include "support/GameTest.h"
#include "ui/UIManager.h"

namespace {

class AdvertNoticeTest : public GameTest {
protected:
    AdvertNoticeTest() { StartGame(FREE_TO_PLAY); }

    void AskForAdvert() {
        M::EM()->OnUserOptToWatchAd([this] { ++rewards; }, "AddLifes");
    }

    int rewards = 0;
};

TEST_F(AdvertNoticeTest, RewardsOnceAtItsEndWhileTheGameIsPausedAndWhateverIsPressed) {
    const AdvertNotice& notice = At<AdvertNotice>("AdvertNotice");
    M::MM()->TimeScaleGameplayPause(true);
    AskForAdvert();
    // Half a second before the end, neither a second request nor Escape may close the notice,
    // stack another or pay early. The paused game must not stop its clock.
    StepSeconds(notice.seconds - .5);
    AskForAdvert();
    C::EscapeContent();
    EXPECT_THAT(M::UI()->openPopups, testing::ElementsAre(&notice));
    EXPECT_EQ(rewards, 0);

    StepSeconds(notice.seconds + 1);
    EXPECT_EQ(rewards, 1);
    EXPECT_FALSE(notice.IsVisible());
}

// Leaving for the map cuts the notice short, but the reward is still paid.
TEST_F(AdvertNoticeTest, AChangeOfContentDoesNotCostTheReward) {
    AskForAdvert();
    Play(ContentType::MapMenu);
    EXPECT_EQ(rewards, 1);
}

}  // namespace
