/*
 * Renders the game's sound into memory and measures it: peaks, loudness, silence, and the ends and
 * seams of clips. The fixture opens the real mixer on SDL's dummy driver and takes the music hook
 * off, so that the tests draw the sound themselves through Mixer::Mix, one sixtieth of a second
 * per frame of play. Other tests read whole clips through Decoded. Samples are 16-bit with the
 * channels interleaved, and levels are in decibels relative to full scale.
 */
#include <SDL.h>
#include <SDL_mixer.h>

#include <numeric>

#include "core/EventManager.h"
#include "engine/base/Workers.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/SoundClip.h"
#include "level/LevelManager.h"
#include "plays/Length.h"
#include "plays/player/Finger.h"
#include "plays/player/Playtest.h"
#include "plays/player/Puzzles.h"
#include "presentation/audio/AudioManager.h"
#include "support/Variable.h"

namespace {

constexpr size_t VALUES_A_SECOND = Mixer::RATE * Mixer::CHANNELS;

// Full scale, 32767, is 0 dB and a tenth of it -20. The floor of 1 keeps silence from the
// logarithm of zero; it comes out at about -90.
double Decibels(double level) { return 20 * std::log10(std::max(level, 1.) / INT16_MAX); }

// Of every twentieth of a second, from the softest to the loudest.
std::vector<double> SortedLoudness(std::span<const int16_t> values) {
    constexpr size_t WINDOW = VALUES_A_SECOND / 20;
    std::vector<double> levels;
    for (; values.size() >= WINDOW; values = values.subspan(WINDOW)) {
        // The 0. makes the sum a double; in an int, two full-scale squares of 2^30 would already
        // overflow.
        const double energy = std::inner_product(values.begin(), values.begin() + WINDOW, values.begin(), 0.);
        levels.push_back(Decibels(std::sqrt(energy / WINDOW)));
    }
    std::ranges::sort(levels);
    return levels;
}

// The real mixer, which the test asks for its sound in place of a device.
class MixTest : public Playtest {
protected:
    MixTest() {
        // SDL reads the variable as audio opens, so it is set first.
        const Variable driver("SDL_AUDIODRIVER", "dummy");
        EXPECT_TRUE(Mixer::Open());
        Mix_HookMusic(nullptr, nullptr);
    }
    ~MixTest() override {
        Mixer::Close();
        SDL_Quit();
    }

    static std::vector<int16_t> Decoded(SoundClip& clip) {
        std::vector<int16_t> values(std::lround(clip.Length() * Mixer::RATE) * Mixer::CHANNELS);
        const auto stream = clip.Stream();
        Workers::Finish();
        values.resize(stream->Read(values));
        return values;
    }
};

TEST_F(MixTest, ABusyLevelAtFullVolumeNeverClipsAndItsAnswersStandAboveTheMusic) {
    std::vector<int16_t> mix;
    std::map<std::string, std::vector<size_t>> answers;  // where in the mix
    const Tracked listener;
    const auto record = [&] {
        // An empty mix marks the first frame of the round, the time to set the volumes and
        // subscribe once.
        if (mix.empty()) {
            M::AM()->SetMusicVolume(1);
            M::AM()->SetSoundVolume(1);
            const auto note = [&](auto& event, const char* name) {
                // The size of the mix is where the sound of the coming frame will begin. The name
                // is captured by value because note's parameters are gone when the event fires.
                event.Subscribe(&listener, [&, name] { answers[name].push_back(mix.size()); });
            };
            note(M::EM()->OperativeTargetAdded, "a tap");
            note(M::EM()->ItemPicked, "a dish");
            note(M::EM()->CustomerOrder, "an order");
            note(M::EM()->CustomerPaid, "a payment");
        }
        mix.resize(mix.size() + VALUES_A_SECOND / 60);
        Mixer::Mix(std::span(mix).last(VALUES_A_SECOND / 60));
    };
    PlayRound({PREMIUM, LONG_PLAYS ? "1_6" : "1_1", 2, EXPERT}, record);
    // A second of silence at the end gives an answer in the last frames its full quarter of a
    // second to be read below.
    mix.resize(mix.size() + VALUES_A_SECOND);

    const auto [lowest, highest] = std::ranges::minmax(mix);
    const double peak = Decibels(std::max<int>(-lowest, highest));
    // A clipped value of 32767 would be 0 dB; -.01 dB is about 32729.
    EXPECT_LT(peak, -.01);

    const auto theme = SortedLoudness(Decoded(*Resources::Load<SoundClip>("Music/cafe_rush")));
    const double music = theme[theme.size() / 2];
    std::cout << "peak " << peak << " dB, music " << music << " dB\n";
    EXPECT_EQ(answers.size(), 4);
    for (const auto& [name, starts] : answers) {
        std::vector<double> heard;
        // Of the windows in the quarter second after an answer, the loudest counts. The median of
        // those must then lie 4 dB, or about 1.6 times, above the theme's median.
        for (const size_t start : starts) heard.push_back(SortedLoudness({&mix[start], VALUES_A_SECOND / 4}).back());
        std::ranges::sort(heard);
        std::cout << name << ' ' << heard[heard.size() / 2] << " dB\n";
        EXPECT_GT(heard[heard.size() / 2], music + 4) << name;
    }
}

TEST_F(MixTest, WithBothVolumesAtZeroNoPlaceMakesASound) {
    int loudest = 0;
    const auto listen = [&] {
        std::vector<int16_t> heard(VALUES_A_SECOND / 60);
        Mixer::Mix(heard);
        for (const int value : heard) loudest = std::max(loudest, std::abs(value));
    };
    const auto turnDown = [&] {
        M::AM()->SetMusicVolume(0);
        M::AM()->SetSoundVolume(0);
        listen();  // what was there fades out
        loudest = 0;
    };
    for (const char* level : LONG_PLAYS ? std::vector{"1_6", "2_6", "3_6"} : std::vector{"1_1"}) {
        bool isTurnedDown = false;
        // The exchange gives false on the first frame, which turns the sound down, and true
        // afterwards, which listens.
        PlayRound({PREMIUM, level, 0, EXPERT}, [&] { std::exchange(isTurnedDown, true) ? listen() : turnDown(); });
        EXPECT_EQ(loudest, 0) << level;
    }

    // The lighthouse is all story and puzzles.
    constexpr Vec2 CLEAR_OF_BUTTONS{640, 560};
    M::MM()->PlayLevel("4_1");
    ASSERT_TRUE(StepUntil([] { return IsPlaying(TimelineType::Intro); }));
    turnDown();
    for (int frame = 0; frame < 60 * 60; ++frame, Step(), listen())
        if (!Puzzles::Play() && M::LM()->storyBubble && frame % 30 == 0) Finger::Tap(CLEAR_OF_BUTTONS);
    EXPECT_EQ(loudest, 0);
}

TEST_F(MixTest, EveryPieceLastsTwoMinutesAndNoneIsLouderThanTheOthers) {
    const auto pieces = Resources::LoadAll<SoundClip>("Music");
    std::vector<double> levels;
    // Two pieces at least, as one alone has nothing to be compared with.
    for (const auto& piece : std::span(pieces).first(LONG_PLAYS ? pieces.size() : 2)) {
        const auto values = Decoded(*piece);
        const double energy = std::inner_product(values.begin(), values.end(), values.begin(), 0.);
        levels.push_back(Decibels(std::sqrt(energy / values.size())));
        EXPECT_GE(piece->Length(), 120) << piece->Name();
    }
    const auto [softest, loudest] = std::ranges::minmax(levels);
    EXPECT_LT(loudest - softest, 1);
}

TEST_F(MixTest, EveryEffectFadesToItsEnd) {
    // One millisecond: a rate of 44100, say, gives 44 frames.
    constexpr size_t END = Mixer::RATE / 1000 * Mixer::CHANNELS;
    for (const auto& clip : Resources::LoadAll<SoundClip>("Sounds")) {
        if (clip->Length() > 10) continue;  // a loop
        std::vector<int> levels;
        for (const int value : Decoded(*clip)) levels.push_back(std::abs(value));
        // A peak of 20000 allows less than 600 in that last millisecond. A clip with no sound at
        // all fails, as zero is not below zero.
        EXPECT_LT(std::ranges::max(std::span(levels).last(END)), .03 * std::ranges::max(levels)) << clip->Name();
    }
}

TEST_F(MixTest, NoLoopClicksWhereItJoins) {
    auto loops = Resources::LoadAll<SoundClip>("Music");
    for (const auto& clip : Resources::LoadAll<SoundClip>("Sounds"))
        if (clip->Name().ends_with("ambience")) loops.push_back(clip);
    ASSERT_THAT(loops, testing::Not(testing::IsEmpty()));

    for (const auto& clip : std::span(loops).first(LONG_PLAYS ? loops.size() : 1)) {
        const std::vector<int16_t> decoded = Decoded(*clip);
        const std::span values = decoded;
        int usualStep = 0;  // the largest within a second of the seam
        // Values of one channel lie CHANNELS apart, so a step is measured within a channel and not
        // between left and right.
        for (const auto side : {values.first(VALUES_A_SECOND), values.last(VALUES_A_SECOND)})
            for (size_t i = Mixer::CHANNELS; i < side.size(); ++i)
                usualStep = std::max(usualStep, std::abs(side[i] - side[i - Mixer::CHANNELS]));
        // Played in a loop, the last frame is followed by the first. With a usual step of 900, a
        // seam from -300 to 500 passes.
        for (int channel = 0; channel < Mixer::CHANNELS; ++channel)
            EXPECT_LE(std::abs(values[channel] - values.last(Mixer::CHANNELS)[channel]), usualStep) << clip->Name();
    }
}

}  // namespace
