/*
 * Changes the language of a running game and checks that texts, fonts and pictures follow.
 * LoadLabels builds one object for each kind of label, Speak changes the language and waits until
 * the reload is over, and Says reads what a label shows. Most tests start the game before the
 * labels exist; one does it the other way round, so that the labels have to wait for the first
 * language.
 */
#include "core/EventManager.h"
#include "data/language/LangManager.h"
#include "data/language/LanguageManager.h"
#include "engine/app/Options.h"
#include "engine/device/Device.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"
#include "support/GameTest.h"
#include "ui/skins/ISkinableObject.h"

using testing::ElementsAre;
using testing::Field;
using testing::Pair;
using testing::Pointee;
using enum C::SupportedLanguages;

namespace {

// Counts how often the game skin is applied, from the loading of the object on.
struct CountingSkin : Component, ISkinableObject {
    void UIGameSkin() override { ++applied; }
    void UISkin() override {}
    void Refresh() override {}
    int applied = 0;
};

class LanguageChangeTest : public GameTest {
protected:
    // One test sets the device's culture, which would otherwise carry over into the next.
    ~LanguageChangeTest() override { Device::Reset(); }

    void LoadLabels() {
        // "Static" uses its own text as the id, while "Dynamic" has a separate key. "Signboard"
        // has a size for Japanese alone and must find its way back to 60 and Bold.
        LoadScene(R"([
            {"name": "Static", "Text": {"text": "ui_yes"}, "Translator": {}},
            {"name": "Dynamic", "Text": {}, "Translator": {"type": "Dynamic", "langKey": "ui_no"}},
            {"name": "Unknown", "Text": {"text": "late_id"}, "Translator": {}},
            {"name": "Signboard", "Text": {"size": 60, "style": "Bold"},
             "LanguageFontHandler": {"fontSizes": [{"language": "ja", "fontSize": 48}]}},
            {"name": "Placard", "Image": {"sprite": "Art/Icons/heart"},
             "LanguageSpriteHandler": {"spriteType": "LevelComplete"}},
            {"name": "Skinned", "Text": {}, "LanguageFontHandler": {}, "CountingSkin": {}},
        ])");
    }

    void StartWithLabels() {
        StartGame();
        LoadLabels();
        Step();
    }

    void Speak(C::SupportedLanguages language) {
        C::SetLanguage(language);
        // The frames after the reload give the labels time to take over the new texts.
        ASSERT_TRUE(StepUntil([] { return !M::LANG()->isReloadingLanguage; }));
        Step(10);
    }

    static std::string Says(std::string_view label) { return At<Text>(label).GetText(); }
};

}  // namespace

// Makes the component known by name, so that the scene text can ask for it. An explicit
// instantiation has to stand in a namespace that encloses its template, hence not in the unnamed
// one above.
template class Registered<CountingSkin>;

TEST_F(LanguageChangeTest, TextsFontsAndPicturesFollowThereAndBack) {
    StartWithLabels();
    const Text& title = At<Text>("Signboard");
    EXPECT_EQ(Says("Static") + Says("Dynamic"), "YesNo");
    EXPECT_EQ(At<Image>("Placard").sprite->name, "level_complete_en");

    Speak(ja);
    EXPECT_EQ(Says("Static") + Says("Dynamic"), "はいいいえ");
    EXPECT_EQ(At<Image>("Placard").sprite->name, "level_complete_ja");
    EXPECT_THAT(title.font, Pointee(Field(&Font::name, "Japanese")));
    EXPECT_EQ(std::pair(title.size, title.style), std::pair(48.f, FontStyle::Normal));
    EXPECT_EQ(At<CountingSkin>("Skinned").applied, 2);
    // A label with a skin keeps its font out of the handler's hands, even in Japanese.
    EXPECT_EQ(At<Text>("Skinned").font, nullptr);

    // The next change must cope with a label that has gone in the meantime.
    At("Skinned").Destroy();
    Speak(de);
    EXPECT_EQ(Says("Static") + Says("Dynamic"), "JaNein");
    // Leaving Japanese brings back the label's own font, size and style, not those of the last
    // language.
    EXPECT_EQ(title.font, nullptr);
    EXPECT_EQ(std::pair(title.size, title.style), std::pair(60.f, FontStyle::Bold));
}

TEST_F(LanguageChangeTest, ALanguageWithoutPicturesShowsTheImagesOwn) {
    // Polish gets a text but no picture for "LevelComplete", so the placard returns to its own
    // sprite.
    WriteSheet("lang/pl", {{"#id", "#value"}, {"ui_yes", "Tak"}});
    StartWithLabels();
    Speak(pl);
    EXPECT_EQ(Says("Static"), "Tak");
    EXPECT_EQ(At<Image>("Placard").sprite->name, "heart");
}

TEST_F(LanguageChangeTest, OnlyADynamicLabelTakesItsTextBack) {
    StartWithLabels();
    At<Text>("Static").SetText("mine");
    At<Text>("Dynamic").SetText("mine");
    // The game already speaks English, yet the dynamic label is filled in again.
    Speak(en);
    EXPECT_EQ(Says("Static"), "mine");
    EXPECT_EQ(Says("Dynamic"), "No");
}

TEST_F(LanguageChangeTest, ALabelMarkedAsMissingStillTakesATextThatComesLate) {
    StartWithLabels();
    // The label shows the marked id, so the id itself has to be remembered apart from the visible
    // text.
    EXPECT_EQ(Says("Unknown"), "#late_id#");
    M::LANG()->SetTranslations({{"late_id", "Here at last"}});
    Step();
    EXPECT_EQ(Says("Unknown"), "Here at last");
}

TEST_F(LanguageChangeTest, OfTwoQuickChangesOnlyTheLaterIsAnnounced) {
    StartWithLabels();
    std::vector<std::pair<C::SupportedLanguages, C::SupportedLanguages>> changes;
    M::EM()->LanguageChanged.Subscribe(&At("Static"), [&](auto from, auto to) { changes.emplace_back(from, to); });
    // The second request arrives while the first is still loading. One announcement is expected,
    // and it names the language before both.
    C::SetLanguage(de);
    Speak(de);
    EXPECT_THAT(changes, ElementsAre(Pair(en, de)));
    EXPECT_EQ(Says("Static"), "Ja");
}

TEST_F(LanguageChangeTest, LabelsThatAreThereBeforeTheConfigurationGetTheFirstLanguage) {
    // Has to be set before the launch, because the first language is derived from it.
    Device::SetCultureName("ja-JP");
    Options::Set("no-splash");
    Launch();
    LoadLabels();
    AwaitContent(ContentType::MainMenu);
    EXPECT_EQ(Says("Static") + Says("Dynamic"), "はいいいえ");
    EXPECT_THAT(At<Text>("Signboard").font, Pointee(Field(&Font::name, "Japanese")));
    EXPECT_EQ(At<Image>("Placard").sprite->name, "level_complete_ja");
}

TEST_F(LanguageChangeTest, TheChoiceOutlastsARestart) {
    StartGame();
    Speak(de);
    // No language is chosen after the restart, so the German name has to come from the saved
    // choice.
    RestartGame();
    EXPECT_EQ(M::LANG()->Item("location_name_4"), "Alter Leuchtturm");
}
