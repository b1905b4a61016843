/*
 * Checks how LangManager turns an id into a text. It trims the id, searches the translations
 * before the common ones, and follows flag expressions to the id of the chosen branch. The fixture
 * fixes the signs for missing texts and fills both tables, so the expected results don't depend on
 * the game's own sheets.
 */
#include "data/language/LangManager.h"

#include "data/language/SupportedLanguagesExtention.h"
#include "support/GameTest.h"

using testing::ElementsAre;
using testing::FieldsAre;
using testing::IsEmpty;

namespace {

class LangManagerTest : public GameTest {
protected:
    LangManagerTest() {
        C::IF_SHOW_MISSING_TRANSLATION = true;
        C::MISSING_TRANSLATION_SIGN = "#";
        // "yes" is in both tables, where this one wins. "ping" and "pong" lead to each other.
        lang.SetTranslations({{"yes", "Aye"},
                              {"either", "FLAG_PC ? no : yes"},
                              {"ping", "FLAG_TAP ? pong : no"},
                              {"pong", "FLAG_TAP ? ping : no"},
                              {"echo", "[name], [name]!"}});
        lang.SetCommonTranslations({{"yes", "Yes"}, {"no", "No"}});
    }

    // Initialised before the constructor's body runs, which already uses it.
    LangManager& lang = *LoadScene(R"([{"name": "Lang", "LangManager": {}}])")->Roots().front()->Get<LangManager>();
};

TEST_F(LangManagerTest, LooksUpIdsAndFollowsFlags) {
    const struct {
        const char *id, *text;
        bool found = true;
    } cases[] = {
        {" yes ", "Aye"},
        {"no", "No"},
        {" ", "", false},
        {" maybe", "#maybe#", false},
        {"either", "Aye"},
        {"FLAG_TAP ? no : yes", "No"},
        {"FLAG_TAP ! no ! yes", "No"},
        {"FLAG_PREMIUM_MOBILE ? no : yes", "No"},
        {"FLAG_F2P_MOBILE ? no : either", "Aye"},
        {"FLAG_TAP ? maybe : yes", "#maybe#", false},
        {"FLAG_TAP", ""},
        {"FLAG_PC ? no", ""},
        {"FLAG_RAIN ? no : yes", ""},
        {"ping", "#ping#", false},
    };
    // A branch may lead to a further expression, as "either" does. An unknown flag or an absent
    // branch gives an empty text that counts as found, while the circle of "ping" ends as missing.
    for (const auto& [id, text, found] : cases) EXPECT_THAT(lang.Lookup(id), FieldsAre(text, found)) << id;

    // The same flag chose the second branch in the table above; this setting turns it on.
    C::IF_ENABLE_FREE_TO_PLAY = C::IF_SHOW_TRANSLATION = true;
    C::TRANSLATION_SIGN = "%";
    EXPECT_EQ(lang.Item("FLAG_F2P_MOBILE ? no : yes"), "%No%");
}

TEST_F(LangManagerTest, DevelopersSeeWhatIsWrongWithAFlag) {
    // Without debug mode the unknown flag gives an empty text instead of a message.
    C::IF_DEBUG_MODE = true;
    EXPECT_EQ(lang.CheckForFlags("FLAG_RAIN ? a : b"), "ERROR: UNKNOWN FLAG");
    EXPECT_EQ(lang.CheckForFlags("FLAG_RAIN ! a : b"), "ERROR: INVALID FLAG PARSING FORMAT");
    EXPECT_EQ(lang.CheckForFlags("FLAG_RAIN ? a : b c"), "ERROR: INVALID LENGTH WHILE PARSING FLAG");
}

TEST_F(LangManagerTest, FillsInMarkers) {
    // The new text contains the marker itself, so what was put in must not be searched again.
    EXPECT_EQ(lang.ReplaceInTranslation("echo", LangManager::MARKER_PROFILE, "[name]s"), "[name]s, [name]s!");
    EXPECT_EQ(lang.ReplaceInTranslation("echo", "", "Pia"), "[name], [name]!");
}

TEST(SupportedLanguagesTest, SplitsACombinedValueAndIgnoresUnknownBits) {
    using enum C::SupportedLanguages;
    const auto flags = [](int value) { return SupportedLanguagesExtention::GetFlags(C::SupportedLanguages(value)); };
    EXPECT_THAT(flags(0), IsEmpty());
    EXPECT_THAT(flags(19), ElementsAre(tr, de));
    EXPECT_THAT(flags(32), IsEmpty());
    // The unknown 32 adds nothing to what the rest of the value yields.
    EXPECT_THAT(flags(32 + 11), ElementsAre(ja));
}

}  // namespace
