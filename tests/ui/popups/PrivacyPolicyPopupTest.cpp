/*
 * Checks the popup that asks for consent to the privacy policy, in a game whose configuration
 * demands it. One test opens it with links of its own and looks at the addresses handed to the
 * device. The others follow the popup from the start of the game: accepting it lets the game go on
 * to the intro and the main menu once it has closed, and closing it any other way leaves the game
 * where it is.
 */
#include "ui/popups/PrivacyPolicyPopup.h"

#include "core/EventManager.h"
#include "engine/device/Device.h"
#include "engine/widgets/controls/Button.h"
#include "support/InterfaceTest.h"

using testing::ElementsAre;

namespace {

class PrivacyPolicyPopupTest : public InterfaceTest {
protected:
    void SetUp() override {
        // The demand has to be in the configuration before StartGame, so that the popup comes up
        // with the first menu.
        WriteContent(
            "scenes/config.json",
            R"([{"name": "Config", "from": "Config/Game", "DefaultPublishingManager": {"requirePrivacyPolicy": true}}])");
        StartGame();
        Settle();
    }

    static PrivacyPolicyPopup& Privacy() { return *M::UI()->privacyPolicyPopup; }
};

TEST_F(PrivacyPolicyPopupTest, HasTheLinksOfItsLastOpeningAndOpensOnlyWebAddresses) {
    Privacy().Open({{"Old", "https://example.org/old"}});
    Privacy().Open({{"Policy", "https://example.org/a?b=1&c=$(d)"}, {"Trap", "file:///etc/passwd"}});
    const auto links = Privacy().linkButtonsParent->FindAllBelow<Button>();
    // The second opening replaces the old link instead of adding to it. The file address gets a
    // button as well, but pressing it opens nothing.
    EXPECT_EQ(links.size(), 2);
    for (Button* link : links) link->Press();
    // The address has to arrive character by character, with its & and $(d) left as they are.
    EXPECT_THAT(Device::OpenedAddresses(), ElementsAre("https://example.org/a?b=1&c=$(d)"));
}

TEST_F(PrivacyPolicyPopupTest, TheGameGoesOnOnceWhenItHasClosed) {
    std::vector<ContentType> loaded;
    M::EM()->ContentLoaded.Subscribe(&listener,
                                     [&](ContentType content, ContentType, std::string) { loaded.push_back(content); });
    // Consent needs its own button: Return alone does not give it.
    Strike(Key::Return);
    EXPECT_FALSE(C::PRIVACY_POLICY_ACCEPTED());
    Privacy().acceptButton->Press();
    Privacy().acceptButton->Press();
    EXPECT_TRUE(C::PRIVACY_POLICY_ACCEPTED());
    // The consent is stored at the first press, but the game waits for the popup to close before
    // it loads anything.
    EXPECT_FALSE(M::MM()->IsLoadingScene());

    PressEscape();
    AwaitContent(ContentType::CutsceneIntro);
    AwaitContent(ContentType::MainMenu);
    // Time for a second load to show itself, which the double press or the Escape might have
    // caused.
    StepSeconds(2);
    EXPECT_THAT(loaded, ElementsAre(ContentType::CutsceneIntro, ContentType::MainMenu));
}

TEST_F(PrivacyPolicyPopupTest, ClosedWithoutAcceptanceItPlaysNothing) {
    Privacy().Close();
    Settle();
    EXPECT_EQ(M::MM()->GetContentType(), ContentType::MainMenu);
    EXPECT_FALSE(M::MM()->IsLoadingScene() || C::PRIVACY_POLICY_ACCEPTED());
}

}  // namespace
