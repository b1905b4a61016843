/*
 * Checks which clips the audio manager starts for markers, cooker changes, compound ingredients,
 * animations and one whole visit. Most tests go through SoundsOf, which empties the list of
 * one-shots, does a deed and reads back the names, so that only the clips of that deed are
 * compared. The visit lasts many frames, so its test gathers the names in a set as it waits. The
 * managers are reached through M, which is why a place is booted or opened before anything is
 * played.
 */
#include "engine/files/Files.h"
#include "engine/sound/SoundSource.h"
#include "presentation/audio/AudioManager.h"
#include "support/PlaceTest.h"
#include "world/items/Item.h"
#include "world/stations/ItemCooker.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class LevelSoundsTest : public PlaceTest {
protected:
    static std::vector<std::string> SoundsOf(const std::function<void()>& deed) {
        // Without this, clips still listed from an earlier deed would be counted as sounds of this
        // one.
        M::AM()->sound->Stop();
        deed();
        std::vector<std::string> names;
        for (const auto& clip : M::AM()->sound->OneShots()) names.push_back(clip->Name());
        return names;
    }

    template <class Marker>
    static void ExpectClipsOf() {
        // Walks the enum itself, so a marker added later is covered without a change here, and the
        // failure message names the one that has no clip.
        for (const EnumEntry& marker : EnumEntries<Marker>())
            EXPECT_GT(M::AM()->PlaySound(static_cast<Marker>(marker.value)), 0) << marker.name;
    }
};

TEST_F(LevelSoundsTest, EveryMarkerHasAClip) {
    Boot();
    ExpectClipsOf<UISoundMarker>();
    ExpectClipsOf<GameSoundMarker>();
    ExpectClipsOf<MinigameSoundMarker>();
}

TEST_F(LevelSoundsTest, AVisitIsHeardFromTheTapToTheTill) {
    Open("ORDER | Baker | Tea | Table1");
    std::set<std::string> heard;
    const auto listenUntil = [&](const std::function<bool()>& isOver) {
        // Names are collected inside the awaited condition, so a clip that has ended before the
        // wait is over is still remembered. The set keeps no order; the order of the waits does.
        Await("the sound", [&] {
            for (const auto& clip : M::AM()->sound->OneShots()) heard.insert(clip->Name());
            return isOver();
        });
    };
    listenUntil([&] { return heard.contains("order"); });
    // The sound of the tap is read at once through SoundsOf and does not enter the set, which is
    // why "job" is missing from the list below.
    EXPECT_THAT(SoundsOf([] { Tap("Tea"); }), ElementsAre("job"));
    Tap("Table1");
    listenUntil([&] { return heard.contains("to_the_till"); });
    AwaitPayer();
    Tap("Till");
    listenUntil([&] { return heard.contains("till"); });
    EXPECT_THAT(heard, testing::IsSupersetOf({"hands", "served", "cutlery", "score"}));
    EXPECT_TRUE(heard.contains("steps_1") || heard.contains("steps_2"));
}

TEST_F(LevelSoundsTest, CookersAndCompoundsSoundByWhatTheyMake) {
    things = R"({"name": "Fairground", "from": "Fairground"})";
    Open();
    ItemCooker& oven = Part<ItemCooker>("Oven");
    const CookerRecipe& recipe = oven.cookerRecipes.front();
    const std::tuple<ItemType, CookerState, std::string> cases[] = {
        {ItemType::Food, CookerState::Cooking, "sizzle"}, {ItemType::Drink, CookerState::Burned, "boiled_over"},
        {ItemType::Text, CookerState::Done, "done_text"}, {ItemType::Minigame, CookerState::Cooking, "wind_up"},
        {ItemType::Food, CookerState::Idle, ""},
    };
    for (const auto& [type, state, sound] : cases) {
        // The recipe is const but its output is a pointer, so the type of the item itself is
        // changed and stays changed after the loop.
        recipe.output->type = type;
        // Join turns an empty list into "", which is how the Idle case asks for silence; a second
        // clip would also break the match.
        EXPECT_EQ(Join(SoundsOf([&] { M::EM()->OnCookerChangeState(&oven, state, &recipe); }), " "), sound);
    }
    // Relies on the last case above having left the type at Food.
    EXPECT_THAT(SoundsOf([&] { M::EM()->OnCompoundIngredientAdded(recipe.output, false); }), ElementsAre("add_food"));
    recipe.output->type = ItemType::Default;
    EXPECT_THAT(SoundsOf([&] { M::EM()->OnCompoundIngredientAdded(recipe.output, true); }), IsEmpty());
}

TEST_F(LevelSoundsTest, TheGameIsSilentOnceInterruptedAndOneClipBeginsOnceAFrame) {
    Open();
    const auto twice = [] {
        // Both calls fall in the same frame, as no step lies between them, so one "combo" is
        // expected and not two.
        for (int i = 0; i < 2; ++i) M::AM()->OnPlayGameSoundDelegate(GameSoundMarker::combo);
    };
    EXPECT_THAT(SoundsOf(twice), ElementsAre("combo"));
    Gameplay().SetAsInterrupted();
    EXPECT_THAT(SoundsOf(twice), IsEmpty());
}

TEST_F(LevelSoundsTest, AnAnimationTakesTheActorsClipBeforeTheCommonOneAndOnlyInPlay) {
    // The clip must be written before Open, since the layout loaded there names it in its ClipSet.
    WriteContent("resources/Mara_no.ogg", *Files::Read("content/resources/Sounds/bell.ogg"));
    layout = R"({"name": "Sounds", "ClipSet": {"clips": ["Mara_no"]}})";
    Open();
    const auto soundsOf = [](std::string_view animation, const char* actor) {
        return SoundsOf([&] { M::AM()->OnPlayAnimationSoundDelegate(animation, *Object::Create(actor)); });
    };
    // "Mara_2" finds "Mara_no", so what follows the underscore in the actor's name does not count.
    // Odo has no clip of his own and gets the common "no".
    EXPECT_THAT(soundsOf("no", "Mara_2"), ElementsAre("Mara_no"));
    EXPECT_THAT(soundsOf("no", "Odo"), ElementsAre("no"));
    EXPECT_THAT(soundsOf("walk", "Mara"), IsEmpty());
    M::AM()->ToggleSound(false);
    EXPECT_THAT(soundsOf("no", "Odo"), IsEmpty());

    // The sound is switched on again first, so that the silence in the menu comes from the change
    // of content and not from the switch.
    M::AM()->ToggleSound(true);
    Play(ContentType::MainMenu);
    EXPECT_THAT(soundsOf("no", "Odo"), IsEmpty());
}

}  // namespace
