/*
 * Opens the posters in each edition and goes back from menu to menu until the main menu is
 * reached. At each stop it looks at what is really on the screen: the menu's title and exactly one
 * backdrop of the expected name. Then it presses Back and waits for the menu behind.
 */
#include "engine/drive/Sight.h"
#include "engine/widgets/controls/Button.h"
#include "support/GameTest.h"
#include "ui/Menu.h"
#include "ui/UIManager.h"

namespace {

using WayBackTest = GameTest;

TEST_F(WayBackTest, EveryMenuShowsItsNameOverABackdropAndLeadsBack) {
    struct Case {
        ContentType content;
        const char *title, *backdrop;
        ContentType behind;
    };
    // The order matters: what lies behind one case is the content that the next one looks at, and
    // only the first is opened directly.
    const Case cases[] = {
        {ContentType::StoryAchievements, "Posters", "Boathouse", ContentType::Collectibles},
        {ContentType::Collectibles, "Bea's Parlour", "Room", ContentType::MapMenu},
        {ContentType::MapMenu, "The Kettle Is On", "Harbour", ContentType::MainMenu},
    };
    for (const char* edition : {PREMIUM, FREE_TO_PLAY}) {
        StartGame(edition);
        Play(ContentType::StoryAchievements);
        for (const auto& [content, title, backdrop, behind] : cases) {
            SCOPED_TRACE(Concat(edition, ' ', EnumName(content)));
            StepSeconds(1);
            const Sight sight;
            EXPECT_TRUE(sight.HasText(title));
            EXPECT_EQ(sight.Named(backdrop).size(), 1u);
            M::UI()->currentMenu->object->Child("Back")->Get<Button>()->Press();
            AwaitContent(behind);
        }
        QuitGame();
    }
}

}  // namespace
