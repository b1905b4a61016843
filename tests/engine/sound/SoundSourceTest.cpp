/*
 * Checks sound sources and the mixer in two settings. In SoundSourceTest no device is open, and
 * playback moves on with the stepped frames. MixerTest opens a silent device, takes the mixing
 * over from its thread and reads the level of the samples, so that clips of constant level show by
 * simple sums which voices sound and how loudly. The clips are mostly wave files built in memory
 * and written as content before they are loaded.
 */
#include "engine/sound/SoundSource.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include "engine/app/App.h"
#include "engine/base/Time.h"
#include "engine/base/Workers.h"
#include "engine/scene/Probe.h"
#include "support/EngineTest.h"
#include "support/Variable.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Copies the lowest bytes first, which needs a little-endian machine and a width of at most 4. A
// negative level keeps its right lower two bytes.
std::string Little(uint32_t number, int width) { return {reinterpret_cast<const char*>(&number), size_t(width)}; }

// One channel that stays at one level, behind a chunk of odd length.
std::string Wave(float seconds, int16_t level) {
    std::string samples;
    for (int i = 0; i < seconds * Mixer::RATE; ++i) samples += Little(level, 2);
    // The "note" chunk states a length of 3 but takes 4 bytes, as RIFF pads chunks to an even
    // length. A reader that does not skip the pad byte misses "data".
    const std::string chunks = Concat("WAVEfmt ", Little(16, 4), Little(1, 2), Little(1, 2), Little(Mixer::RATE, 4),
                                      Little(2 * Mixer::RATE, 4), Little(2, 2), Little(16, 2), "note", Little(3, 4),
                                      "odd ", "data", Little(samples.size(), 4), samples);
    return Concat("RIFF", Little(chunks.size(), 4), chunks);
}

class SoundSourceTest : public EngineTest {
protected:
    Asset<SoundClip> Clip(std::string_view name, float seconds, int16_t level = 0) {
        WriteContent(Concat("resources/Test/", name, ".wav"), Wave(seconds, level));
        return Resources::Load<SoundClip>(Concat("Test/", name));
    }

    SoundSource& NewSource() { return *Object::Create("Source")->Add<SoundSource>(); }

    Scene* scene = LoadScene("[]");
};

TEST_F(SoundSourceTest, WithoutADeviceItPlaysInRealTime) {
    const auto clip = Clip("hum", 1);
    EXPECT_EQ(clip->Name(), "hum");
    EXPECT_EQ(clip->Length(), 1);
    Time::SetScale(0);
    SoundSource& source = NewSource();
    source.SetClip(clip);
    source.Play();
    StepSeconds(.75);
    EXPECT_NEAR(source.Position(), .75, .001);
    source.PlayOneShot(Clip("ding", .5f));

    // At 1.15 seconds the clip of 1 second is over, so the position is 0, but the one-shot begun
    // at 0.75 lasts until 1.25. At 1.35 both are over, and switching the loop on must not start
    // the clip again.
    StepSeconds(.4);
    EXPECT_EQ(source.Position(), 0);
    EXPECT_TRUE(source.IsPlaying());
    StepSeconds(.2);
    source.SetLoop(true);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(SoundSourceTest, ALoopThatIsSwitchedOffFinishesItsRound) {
    SoundSource& source = NewSource();
    source.SetClip(Clip("hum", 1));
    source.SetLoop(true);
    source.Play();
    StepSeconds(2.5);
    // 2.5 seconds in, half of the third round is left, so the source falls silent at 3 and not at
    // once.
    source.SetLoop(false);
    EXPECT_NEAR(source.Position(), .5, .001);
    StepSeconds(.6);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(SoundSourceTest, PlaysOnlyWhileEnabledAndWithAClip) {
    // Called for the file that it writes; the scene then names the clip by its path.
    Clip("hum", 1);
    LoadScene(R"([{"name": "Sea", "SoundSource": {"clip": "Test/hum", "loop": true, "playAtStart": true}}])", "sea");
    auto& source = At<SoundSource>("Sea");
    EXPECT_TRUE(source.IsPlaying());
    source.SetEnabled(false);
    source.Play();
    source.PlayOneShot(source.Clip());
    EXPECT_FALSE(source.IsPlaying());
    source.SetEnabled(true);
    EXPECT_TRUE(source.IsPlaying());
    source.SetClip(nullptr);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(SoundSourceTest, AnEarlierComponentMayPlayItFromItsEnabledCall) {
    Clip("hum", 1);
    LoadScene(R"([{"name": "Kettle", "active": false, "Probe": {}, "SoundSource": {"clip": "Test/hum"}}])", "stove");
    auto& source = At<SoundSource>("Kettle");
    for (const bool hidesAgain : {true, false}) {
        // The probe stands before the source on the object, so this runs before the source's own
        // enabled call. Play must take effect all the same, unless the hook has switched the
        // object off again.
        Probe::inside["Kettle.enabled"] = [&](Probe&) {
            source.Play();
            source.object->SetActive(!hidesAgain);
        };
        source.object->SetActive(true);
        EXPECT_NE(source.IsPlaying(), hidesAgain);
    }
    // The hooks are static and this fixture does not clear them, while this one refers to a local
    // of the test.
    Probe::inside.clear();
}

TEST_F(SoundSourceTest, AFileThatIsNoSoundIsTold) {
    // The last is a wave cut off inside its format chunk, which runs from byte 20 to 36.
    const std::string broken[] = {"", "OggS", "OggS\x01vorbis", "RIFF", Wave(1, 0).substr(0, 30)};
    for (const std::string& bytes : broken) {
        EXPECT_EQ(SoundClip::Load({"hum", "resources/hum.ogg", bytes}), nullptr);
        EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("resources/hum.ogg")));
    }
}

// The device is a silent one, and the test takes the place of its thread.
class MixerTest : public SoundSourceTest {
protected:
    MixerTest() {
        const Variable driver("SDL_AUDIODRIVER", "dummy");
        EXPECT_TRUE(Mixer::Open());
        // Without the hook the device's thread asks for no samples, so voices move on only as far
        // as the test mixes.
        Mix_HookMusic(nullptr, nullptr);
    }
    ~MixerTest() override {
        // The mixer has to let go of its device while SDL is still running.
        Mixer::Close();
        SDL_Quit();
    }

    // The level at the end of so many seconds, once every change has glided to its end.
    static int Listen(float seconds = .01f) {
        // Waits for decoding in the background, which could otherwise leave gaps in the output.
        // The second Mix writes one more frame over the start of the buffer, so output[0] is the
        // first channel just after the given time.
        Workers::Finish();
        std::vector<int16_t> output(static_cast<size_t>(seconds * Mixer::RATE) * Mixer::CHANNELS);
        Mixer::Mix(output);
        Mixer::Mix({output.data(), Mixer::CHANNELS});
        return output[0];
    }
};

TEST_F(MixerTest, LongLoopsAndOneShotsSoundTogetherAtTheirSourcesVolumes) {
    SoundSource &outgoing = NewSource(), &incoming = NewSource();
    outgoing.SetClip(Clip("day", 11, 1000));
    incoming.SetClip(Clip("night", 11, 100));
    for (SoundSource* source : {&outgoing, &incoming}) {
        source->SetLoop(true);
        source->Play();
        source->SetPosition(10.9f);
    }
    // Both loops have passed their joint at 11 seconds by now, and 1000 + 100 are heard.
    EXPECT_NEAR(Listen(.2f), 1100, 1);

    outgoing.PlayOneShot(Clip("ding", .1f, 8000));
    outgoing.SetVolume(.5f);
    // The source's volume covers its one-shots too: (1000 + 8000) * 0.5 + 100 = 4600. Once the
    // ding is over, 500 + 100 are left.
    EXPECT_NEAR(Listen(), 4600, 1);
    EXPECT_NEAR(Listen(.1f), 600, 1);
    outgoing.object->Destroy();
    EXPECT_NEAR(Listen(), 100, 1);

    // Three times 30000 goes beyond 16 bits; the sum must stop at the highest value and not wrap
    // round.
    for (int i = 0; i < 3; ++i) incoming.PlayOneShot(Clip("loud", .1f, 30000));
    EXPECT_EQ(Listen(), INT16_MAX);
}

TEST_F(MixerTest, EverySourceFollowsTheVolumeOfItsGroup) {
    SoundSource &kettle = NewSource(), &band = NewSource();
    band.group = SoundGroup::Music;
    kettle.PlayOneShot(Clip("hiss", 5, 1000));
    band.SetClip(Clip("tune", 5, 100));
    band.Play();
    Mixer::SetVolume(SoundGroup::Sounds, 0);
    EXPECT_NEAR(Listen(), 100, 1);
    Mixer::SetVolume(SoundGroup::Music, 0);
    kettle.PlayOneShot(Clip("hiss", 5, 1000));
    EXPECT_EQ(Listen(), 0);
    Mixer::SetVolume(SoundGroup::Sounds, .5f);
    // Both hisses, even the one begun at volume 0, have gone on unheard: 500 + 500.
    EXPECT_NEAR(Listen(), 1000, 1);
}

TEST_F(MixerTest, WhatNobodyHeedsStandsStillAndGoesOnAfterwards) {
    SoundSource& source = NewSource();
    source.SetClip(Clip("tune", 3, 1000));
    source.Play();
    StepSeconds(1);
    // The plus turns each lambda into a plain function pointer, which gives the list one type.
    // Losing focus and being paused must have the same effect.
    for (void (*const turnAway)(bool) :
         {+[](bool away) { App::SetFocus(!away); }, +[](bool away) { App::SetPaused(away); }}) {
        const float position = source.Position();
        turnAway(true);
        Listen();
        source.PlayOneShot(Clip("ding", 5, 8000));
        StepSeconds(4);
        EXPECT_EQ(Listen(4), 0);
        EXPECT_NEAR(source.Position(), position, .001);

        turnAway(false);
        // Only the tune is back. A one-shot asked for while away is not made up for, or 9000 would
        // be heard.
        EXPECT_NEAR(Listen(), 1000, 1);
        StepSeconds(.5);
        EXPECT_NEAR(source.Position(), position + .5, .001);
    }
}

TEST_F(MixerTest, ALongPieceIsDecodedAsItPlaysAndJoinsSmoothly) {
    const auto wind = Resources::Load<SoundClip>("Sounds/lighthouse_ambience");
    std::vector<int16_t> whole(std::lround(wind->Length() * Mixer::RATE) * Mixer::CHANNELS);
    EXPECT_EQ(wind->Stream()->Read(whole), whole.size());

    const Voice voice(wind->Stream(wind->Length() - .5), SoundGroup::Music, 1, true);
    std::vector<int16_t> heard(Mixer::RATE * Mixer::CHANNELS);
    Mixer::Mix(heard);
    const size_t half = heard.size() / 2;
    EXPECT_TRUE(std::ranges::equal(std::span(heard).first(half), std::span(whole).last(half)));
    // The frames after the joint in which the end may be blended into the beginning; they are left
    // out of the exact comparison.
    constexpr size_t JOINT = 2048 * Mixer::CHANNELS;
    EXPECT_TRUE(
        std::ranges::equal(std::span(heard).subspan(half + JOINT), std::span(whole).first(half).subspan(JOINT)));
    // Compares each value with the line through the two frames before it, in the same channel, as
    // i - 2 is one frame back in stereo. A jump at the joint would show as a large difference.
    for (size_t i = half; i < half + 2 * Mixer::CHANNELS; ++i)
        EXPECT_LT(std::abs(heard[i] - 2 * heard[i - 2] + heard[i - 4]), 50) << "a step would be heard as a tick";
}

TEST_F(MixerTest, TheLengthInAnOggFileIsThatOfItsSamples) {
    const auto clip = Resources::Load<SoundClip>("Sounds/bell");
    // Room for five seconds; a longer bell would be cut short here and seem to disagree with its
    // length.
    std::vector<int16_t> values(5 * Mixer::RATE * Mixer::CHANNELS);
    const auto stream = clip->Stream();
    Workers::Finish();
    const float decoded = static_cast<float>(stream->Read(values)) / Mixer::CHANNELS / Mixer::RATE;
    EXPECT_GT(decoded, .1f);
    EXPECT_NEAR(clip->Length(), decoded, .005f);
}

}  // namespace
