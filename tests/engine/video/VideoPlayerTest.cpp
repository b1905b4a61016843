/*
 * Plays a one-second film written to disk by the fixture and checks when the player prepares,
 * plays, ends or fails. The film is also the backdrop of a camera with a red background, so a shot
 * of the screen tells the film from the bare camera. Counters fed by the two notices show that an
 * end and a failure are not mistaken for each other.
 */
#include "engine/video/VideoPlayer.h"

#include "engine/base/Time.h"
#include "engine/files/Files.h"
#include "engine/graphics/Drawing.h"
#include "engine/graphics/Screen.h"
#include "engine/resources/Content.h"
#include "engine/video/VideoDecoder.h"
#include "support/EngineTest.h"
#include "support/TestFilm.h"

namespace {

class VideoPlayerTest : public EngineTest {
protected:
    VideoPlayerTest() {
        // The film must be on disk before the scene loads, because the scene's player names it as
        // its clip.
        WriteTestFilm(file);
        LoadScene(R"([{"name": "Eye", "Camera": {"layers": ["UI"], "background": "#ff0000"},
                       "VideoPlayer": {"backdropOf": ".", "clip": "Test/film"}}])");
        player = &At<VideoPlayer>("Eye");
        player->onEnded.Subscribe(player.Get(), [this] { ++ends; });
        player->onFailed.Subscribe(player.Get(), [this] { ++failures; });
    }

    const Files::Path file = folder.path / "content/resources/Test/film.mkv";
    Ref<VideoPlayer> player;
    int ends = 0, failures = 0;
};

TEST_F(VideoPlayerTest, WaitsWhenPreparedThenPlaysOnceInRealTime) {
    Time::SetScale(0);
    player->SetFile(file);
    player->Prepare();
    StepSeconds(2);
    ASSERT_TRUE(player->IsPrepared());
    EXPECT_FALSE(player->IsPlaying());
    EXPECT_NEAR(player->Length(), 1, .01);
    EXPECT_EQ(player->target->Size(), (Vec2{66, 48}));

    // The second round shows that a film that has ended starts again from its beginning and gives
    // one more end notice.
    for (const int round : {1, 2}) {
        player->Play();
        StepSeconds(.95);
        EXPECT_TRUE(player->IsPlaying());
        StepSeconds(.15);
        EXPECT_FALSE(player->IsPlaying());
        EXPECT_EQ(ends, round);
    }
}

TEST_F(VideoPlayerTest, FillsItsCamerasView) {
    ASSERT_TRUE(Screen::Open({.width = 200, .height = 100, .offscreen = true}));
    Drawing::SetSkipped(true);
    player->Play();
    StepSeconds(.3);
    const Bitmap early = Drawing::Shot();
    // The screen is 2 to 1 and the film 66 to 48, so green near two opposite corners means that
    // the picture fills the view without bars.
    EXPECT_GT(early.At(100, 50).g, 245);
    EXPECT_GT(early.At(2, 2).g, 245);
    EXPECT_GT(early.At(197, 97).g, 245);
    StepSeconds(.4);
    EXPECT_LT(Drawing::Shot().At(100, 50).r, 10);
    StepSeconds(.5);
    // At 1.2 seconds the film is over and the camera's own red shows again.
    EXPECT_EQ(Drawing::Shot().At(100, 50), (Pixel{255, 0, 0, 255}));
    Screen::Close();
}

TEST_F(VideoPlayerTest, ItsSoundComesInTheMixersFormat) {
    const auto sound = VideoDecoder(player->Clip()).DecodeSound();
    // One second of sound holds the rate times the channels in samples. The slack of 400 allows
    // for padding at the ends.
    ASSERT_NEAR(sound.size(), Mixer::RATE * Mixer::CHANNELS, 400);
    EXPECT_NEAR(sound[sound.size() / 2], 8192, 20);
}

TEST_F(VideoPlayerTest, WhatCannotBePlayedFailsAndHoldsNothingUp) {
    // The cases cover a file that is absent, empty, not a film, cut short or with sound alone. The
    // last is a playlist, which must be refused even though the film it names can be played.
    const Files::Path broken[] = {
        folder.path / "missing.mp4",
        folder.Write("empty.mp4", ""),
        folder.Write("words.mp4", "This is no film."),
        folder.Write("head.mkv", Files::Read(file)->substr(0, 300)),
        folder.Write("sound.ogv", *Files::Read(*Content::Locate("resources/Sounds/bell.ogg"))),
        folder.Write("list.mp4",
                     Concat("#EXTM3U\n#EXT-X-TARGETDURATION:1\n#EXTINF:1,\n", file.string(), "\n#EXT-X-ENDLIST\n")),
    };
    for (const Files::Path& path : broken) {
        player->SetFile(path);
        player->Play();
        Step(2);
        EXPECT_FALSE(player->IsPlaying()) << path;
        EXPECT_THAT(player->Error(), testing::HasSubstr(path));
    }
    EXPECT_EQ(failures, std::ssize(broken));
    EXPECT_EQ(ends, 0);
}

TEST_F(VideoPlayerTest, MayBeDestroyedByItsOwnEndNoticeOrWhileItPrepares) {
    VideoPlayer* const twin = CopyOf(*player);
    twin->Play();
    twin->Destroy();
    // The notice destroys the player that is sending it. The reference then reads as null, which
    // is what the wait below looks for.
    player->onEnded.Subscribe(player.Get(), [this] { player->Destroy(); });
    player->Play();
    EXPECT_TRUE(StepUntil([&] { return !player; }, 2));
}

}  // namespace
