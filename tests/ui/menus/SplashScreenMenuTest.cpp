/*
 * Watches the splash screens from loading their scene until MainManager::splashScreensDone is set.
 * LoadSplash loads the scene and sets its list of films; pictures come from the streaming folder,
 * or are the game's own if there are none. Files therefore have to be written before LoadSplash.
 * Watch then steps through the show and notes what OnScreen reports, while the first test measures
 * the fading of a single picture against the clock.
 */
#include "ui/menus/SplashScreenMenu.h"

#include "engine/base/Time.h"
#include "engine/input/ScriptedDevice.h"
#include "engine/video/VideoPlayer.h"
#include "engine/widgets/FadeGroup.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/TextureImage.h"
#include "support/GameTest.h"
#include "support/TestFilm.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// The same drawing is written under the endings .png and .jpg, so a picture is shown even where
// its ending does not fit its content.
constexpr auto PICTURE = "<svg xmlns='http://www.w3.org/2000/svg' width='4' height='4'><path d='M0 0H4V4Z'/></svg>";

class SplashScreenMenuTest : public GameTest {
protected:
    void LoadSplash(std::vector<std::string> films = {}) {
        Scenes::LoadNow("splash");
        At<SplashScreenMenu>("Splash").splashVideoNames = std::move(films);
    }

    // The names of the pictures, and "film" for each film, in the order in which they were seen.
    std::vector<std::string> Watch() {
        std::vector<std::string> seen;
        const bool ended = StepUntil([&] {
            const std::string now = OnScreen();
            // A name is noted only when it differs from the last one, so a picture seen over many
            // steps counts once, and so do films that directly follow each other.
            if (!now.empty() && (seen.empty() || seen.back() != now)) seen.push_back(now);
            return MainManager::splashScreensDone;
        });
        EXPECT_TRUE(ended);
        return seen;
    }

    static float Alpha() { return At<FadeGroup>("Splash").alpha; }

private:
    static std::string OnScreen() {
        if (At<TextureImage>("VideoScreen").IsEnabled()) return "film";
        // The picture remains in place while it is faded out, so the alpha has to tell whether
        // anything can be seen.
        if (Alpha() == 0) return "";
        return std::filesystem::path(At<Image>("Picture").sprite->name).filename();
    }
};

TEST_F(SplashScreenMenuTest, APictureFadesInStaysAndFadesOutWhateverIsPressed) {
    LoadSplash();
    Step();
    EXPECT_TRUE(MainManager::splashAssetsReady);

    // The seconds are points on the clock and not distances, so each step covers only what is left
    // up to its moment. The fade in runs from about .9 to 1.9, with half the alpha at 1.4; the
    // fade out is half done at 3.2 and over by 3.7.
    const std::pair<double, float> moments[] = {{.9, 0}, {1.4, .5f}, {1.9, 1}, {2.7, 1}, {3.2, .5f}};
    for (const auto& [seconds, alpha] : moments) {
        StepSeconds(seconds - Time::Now());
        EXPECT_NEAR(Alpha(), alpha, .08) << "at " << seconds;
        EXPECT_FALSE(MainManager::splashScreensDone);
        // Neither a key nor a click may shorten the show, so the moments after it still have to
        // fit.
        ScriptedDevice::Strike(Key::Return);
        ScriptedDevice::Click({5, 5});
    }
    StepSeconds(.5);
    EXPECT_EQ(Alpha(), 0);
    EXPECT_TRUE(MainManager::splashScreensDone);
}

TEST_F(SplashScreenMenuTest, StreamedPicturesReplaceTheGamesOwnAndComeInDictionaryOrder) {
    for (const char* name : {"B.png", "a.jpg", "c.PNG", "d.png", "notes.txt"})
        WriteContent(Concat("streaming/SplashScreens/", name), PICTURE);
    WriteContent("streaming/SplashScreens/broken.png", "no picture");
    LoadSplash();

    // The order ignores case, as B would come before a by character code. c.PNG is left out for
    // its capital ending, notes.txt for not being a picture.
    EXPECT_THAT(Watch(), ElementsAre("a.jpg", "B.png", "d.png"));
    EXPECT_THAT(log.warnings, Contains(HasSubstr("broken.png")));
}

TEST_F(SplashScreenMenuTest, FilmsArePlayedAndThoseThatCannotBeArePassedOver) {
    WriteContent("streaming/SplashScreens/a.png", PICTURE);
    WriteContent("streaming/SplashScreens/broken.mkv", "no film");
    WriteTestFilm(folder.path / "content/streaming/SplashScreens/good.mkv");
    LoadSplash({"missing.mkv", "good.mkv", "broken.mkv", "../../outside.mkv"});

    // Pictures come before films. Of the four names only good.mkv can be played; the last one
    // would lead out of the folder.
    EXPECT_THAT(Watch(), ElementsAre("a.png", "film"));
}

TEST_F(SplashScreenMenuTest, AFilmThatNeverGetsReadyDoesNotHoldTheGameUp) {
    // The empty file is written first for its path, which the film then fills.
    WriteTestFilm(folder.Write("content/streaming/SplashScreens/good.mkv", ""));
    LoadSplash({"good.mkv"});
    At<VideoPlayer>("VideoPlayer").SetEnabled(false);  // it then never hears from its worker

    EXPECT_THAT(Watch(), ElementsAre());
}

}  // namespace
