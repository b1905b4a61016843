/*
 * Tests the sound of the running game through M::AM(): which clip a popup, a button or an object
 * plays, how stored and changed volumes take effect, and how music lists and ambience change over.
 * Effects are read as the names of the one-shots now sounding, music and ambience from their
 * sources. Time is stepped by hand, so the checks can look into the middle of a fade.
 */
#include "presentation/audio/AudioManager.h"

#include "engine/files/Store.h"
#include "engine/sound/SoundSource.h"
#include "support/InterfaceTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class AudioManagerTest : public InterfaceTest {
protected:
    static Asset<SoundClip> Clip(std::string_view name) { return Resources::Load<SoundClip>(Concat("Sounds/", name)); }
    static const SoundSource& Music() { return M::AM()->CurrentMusic(); }
    // The source's own volume times that of its group, so that fades and settings show in one
    // number.
    static float Loudness(const SoundSource& source) { return source.Volume() * Mixer::Volume(source.group); }

    // The sounds that are sounding; it silences them.
    static std::vector<std::string> TakeSounds() {
        std::vector<std::string> names;
        for (const auto& clip : M::AM()->sound->OneShots()) names.push_back(clip->Name());
        // Without this the next call would report the same sounds again.
        M::AM()->sound->Stop();
        return names;
    }
};

TEST_F(AudioManagerTest, PopupsAndButtonsAreHeardButNotAPopupThatWasNotThere) {
    Popup& popup = AddPopup("A");
    // Drops what has sounded so far, so that the next check sees the closing alone.
    TakeSounds();
    popup.Close();
    EXPECT_THAT(TakeSounds(), IsEmpty());
    popup.Open();
    EXPECT_THAT(TakeSounds(), ElementsAre("popup_show"));
    Settle();
    TakeSounds();
    Tap("A/Window/Close");
    // The order counts: the popup is already closing when the click is heard.
    EXPECT_THAT(TakeSounds(), ElementsAre("button_hover", "popup_hide", "button_click"));
}

TEST_F(AudioManagerTest, AnObjectsClipGoesBeforeTheLocationsAndThatBeforeTheGames) {
    // Both configs have a clip for the same marker, so the test shows which one wins.
    LoadScene(R"([{"name": "Boathouse", "LocationSoundConfig": {"uiConfig": {"buttonClick": ["Sounds/refuse"]}}},
                  {"name": "Bell", "ObjectSoundConfig": {"uiConfig": {"buttonClick": ["Sounds/bell"]}}}])");
    TakeSounds();
    M::AM()->PlaySound(UISoundMarker::buttonClick, &At("Bell"));
    // No object is given here, so the location's clip is next in line; once the location is
    // destroyed, the game's own remains.
    M::AM()->PlaySound(UISoundMarker::buttonClick);
    At("Boathouse").Destroy();
    M::AM()->PlaySound(UISoundMarker::buttonClick);
    EXPECT_THAT(TakeSounds(), ElementsAre("bell", "refuse", "button_click"));
}

TEST_F(AudioManagerTest, StoredVolumesHoldFromTheNextStart) {
    // Written straight to the store, so the running game is restarted to pick the values up.
    Store::SetFloat(C::MUSIC_VOLUME_KEY, .2f);
    Store::SetFloat(C::SOUND_VOLUME_KEY, .9f);
    RestartGame();
    StepSeconds(2.5);
    EXPECT_TRUE(Music().IsPlaying() && M::AM()->ambient->IsPlaying());
    EXPECT_FLOAT_EQ(Loudness(Music()), .2f);
    EXPECT_FLOAT_EQ(Loudness(*M::AM()->ambient), .9f);
}

TEST_F(AudioManagerTest, MusicFadesOverOnlyToAListWithoutThePieceThatPlays) {
    StepSeconds(2.5);
    const auto theme = Music().Clip();
    const float position = Music().Position();
    // The playing theme is second in the new list, and yet it neither stops nor starts again, as
    // its growing position shows.
    M::AM()->SetMusicList({Clip("bell"), theme});
    Step();
    EXPECT_GT(Music().Position(), position);
    EXPECT_FLOAT_EQ(Loudness(Music()), .5f);

    M::AM()->SetMusicList({Clip("quay_ambience")}, 1);
    StepSeconds(.5);
    // Half way through a fade of one second, the loudness is half of .5.
    EXPECT_NEAR(Loudness(Music()), .25f, .02f);
    // Changed during the fade, which is over after .5 + .6 = 1.1 seconds and must end at the new
    // volume.
    M::AM()->SetMusicVolume(.8f);
    StepSeconds(.6);
    EXPECT_EQ(Music().Clip(), Clip("quay_ambience"));
    EXPECT_FLOAT_EQ(Loudness(Music()), .8f);
}

TEST_F(AudioManagerTest, AListGoesRoundAndWaitsWhileMusicIsOff) {
    StepSeconds(2.5);
    M::AM()->SetMusicList({Clip("bell"), Clip("refuse")}, 0);
    EXPECT_TRUE(StepUntil([] { return Music().Clip() == Clip("refuse"); }));
    M::AM()->ToggleMusic(false);
    // Long enough for the list to show whether it goes on by itself; the same clip has to be there
    // afterwards.
    StepSeconds(4);
    EXPECT_FALSE(Music().IsPlaying());
    M::AM()->ToggleMusic(true);
    EXPECT_TRUE(Music().IsPlaying() && Music().Clip() == Clip("refuse"));
    // After the last piece the list begins again with the first.
    EXPECT_TRUE(StepUntil([] { return Music().Clip() == Clip("bell"); }));
}

TEST_F(AudioManagerTest, AStoveAndAClockAreHeardInTheParlour) {
    Play(ContentType::Collectibles);
    StepSeconds(1.1);
    EXPECT_EQ(M::AM()->ambient->Clip(), Clip("cafe_ambience"));
    // The way back is tested too, so that the ambience is seen to follow each change of content.
    Play(ContentType::MapMenu);
    StepSeconds(1.1);
    EXPECT_EQ(M::AM()->ambient->Clip(), Clip("quay_ambience"));
}

}  // namespace
