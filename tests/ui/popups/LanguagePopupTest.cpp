/*
 * Checks which languages the popup offers, how high it grows and what happens when they are tapped
 * in quick succession. The tests of the list use Offer, which builds a separate popup for a given
 * configuration, while the others use the game's own. A tapped language takes effect first and the
 * popup closes itself afterwards, so many checks concern the time in between.
 */
#include "ui/popups/LanguagePopup.h"

#include "core/EventManager.h"
#include "data/language/LangManager.h"
#include "data/language/LanguageConfig.h"
#include "engine/widgets/controls/ScrollBar.h"
#include "input/SelectableObject.h"
#include "support/InterfaceTest.h"

using enum C::SupportedLanguages;
using testing::ElementsAre;

namespace {

class LanguagePopupTest : public InterfaceTest {
protected:
    static LanguagePopup& Languages() { return *M::UI()->languagePopup; }

    // The names of the buttons of a further popup, made for this configuration.
    std::vector<std::string> Offer(std::vector<C::SupportedLanguages> languages) {
        // The configuration has to be set before Init, which makes the buttons from it.
        Scenes::Find<LanguageConfig>()->supportedLanguages = std::move(languages);
        // Only one popup named Other may be there, or the search below could find the old one.
        if (other) other->object->Destroy();
        AddTo("Interface/Popups", R"({"name": "Other", "from": "UI/Popups/LanguagePopup"})");
        other = &At<LanguagePopup>("Other");
        other->Init();
        std::vector<std::string> names;
        for (const Object* row : other->languageButtonsParent->Children()) names.push_back(row->name);
        return names;
    }

    Ref<LanguagePopup> other;
};

TEST_F(LanguagePopupTest, ListsEachOfferedLanguageOnceAndBeginsAtTheCurrentOne) {
    // The second fr adds no button, and the order is that of the configuration and not of the
    // alphabet.
    EXPECT_THAT(Offer({fr, en, fr}), ElementsAre("lng_fr", "lng_en"));
    other->Open();
    EXPECT_EQ(other->startSlot->object->name, "lng_en");

    // An empty list does not mean no languages but all of them.
    const auto all = Offer({});
    EXPECT_EQ(all.size(), 18);
    EXPECT_EQ(all.at(15), "lng_zhHant");
}

TEST_F(LanguagePopupTest, IsAsHighAsItsLanguagesAndScrollsOnlyWhereTheyWouldLeaveTheScreen) {
    // Gives the height of the window and whether its slider is shown, after the opening has
    // settled.
    const auto heightWith = [&](std::vector<C::SupportedLanguages> languages) {
        Offer(std::move(languages));
        other->Open();
        Settle();
        const bool scrolls = other->selectableSlider->object->IsActiveSelf();
        return std::pair(other->object->Child("Window")->Size().y, scrolls);
    };
    const auto [low, lowScrolls] = heightWith({en, de, ja});
    const auto [high, highScrolls] = heightWith({en, de, ja, fr, es, it});
    EXPECT_GT(high, low + 3 * 100);
    EXPECT_FALSE(lowScrolls || highScrolls);
    // All 18 languages get no more height than six did, so six already reach the limit, and the
    // rest has to be scrolled to.
    EXPECT_EQ(heightWith({}), std::pair(high, true));
}

TEST_F(LanguagePopupTest, StaysForTheCurrentLanguageAndClosesItselfAfterAnother) {
    std::vector<C::SupportedLanguages> changes;
    M::EM()->LanguageChanged.Subscribe(&listener,
                                       [&](C::SupportedLanguages, C::SupportedLanguages to) { changes.push_back(to); });
    Languages().Open();
    Settle();
    // The current language is no choice, so the popup stays open and no change is sent.
    TapAndSettle("lng_en");
    Tap("lng_de");
    // The second tap, Escape and Close all fall into the running change. They neither close the
    // popup early nor send a second change.
    Tap("lng_de");
    PressEscape();
    Tap("LanguagePopup/Window/Close");
    EXPECT_THAT(M::UI()->openPopups, ElementsAre(&Languages()));

    StepSeconds(1.5);
    EXPECT_FALSE(Languages().IsVisible());
    EXPECT_THAT(changes, ElementsAre(de));
}

TEST_F(LanguagePopupTest, ALanguagePressedDuringAChangeWinsAtTheClose) {
    Languages().Open();
    Settle();
    Tap("lng_de");
    Tap("lng_ja");
    // The later choice is only remembered at first: German stays in force until the popup closes,
    // and then Japanese takes over.
    EXPECT_EQ(C::LANGUAGE(), de);
    ASSERT_TRUE(StepUntil([] { return !Languages().IsListed(); }));
    EXPECT_EQ(C::LANGUAGE(), ja);

    // That last change is still loading its texts, and as long as it does, the popup refuses to
    // open.
    ASSERT_TRUE(M::LANG()->isReloadingLanguage);
    Languages().Open();
    EXPECT_FALSE(Languages().IsListed());
}

TEST_F(LanguagePopupTest, ReopenedAtOnceItStaysOpen) {
    Languages().Open();
    Settle();
    Tap("LanguagePopup/Window/Close");
    // The closing is still under way here, and its end must not hide the popup that has been
    // opened again.
    Languages().Open();
    Settle();
    EXPECT_TRUE(Languages().IsInFront());
}

}  // namespace
