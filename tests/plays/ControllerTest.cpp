#include "data/profile/PlayerProfile.h"
#include "engine/app/Options.h"
#include "engine/base/Random.h"
#include "level/LevelManager.h"
#include "plays/player/Player.h"
#include "support/GameTest.h"
#include "ui/UIManager.h"

namespace {

constexpr int FIRST_DAY_AT_MOST = 60 * 900;  // frames

class ControllerTest : public GameTest {
protected:
    static bool IsBackOnTheMap() {
        return M::MM()->GetContentType() == ContentType::MapMenu && !M::MM()->IsLoadingScene() &&
               M::PP()->IsLevelCompleted("1_1");
    }
};

TEST_F(ControllerTest, ANewPlayerGetsFromTheFirstStartThroughTheFirstDay) {
    Random::Seed(1);
    Options::Set("no-splash");
    Launch();
    ASSERT_TRUE(StepUntil([] { return M::MM() && M::MM()->GetContentType() == ContentType::CutsceneIntro; }));
    Player player(PRACTISED, 0, true);
    for (int frame = 0; frame < FIRST_DAY_AT_MOST && !IsBackOnTheMap(); ++frame) {
        IsPlaying(TimelineType::Gameplay) ? player.Act() : player.GoOn();
        Step();
    }
    EXPECT_TRUE(IsBackOnTheMap()) << "stands at " << EnumName(M::MM()->GetContentType());
    EXPECT_GT(M::PP()->GetVirtualCurrency(), 0);
}

}  // namespace
