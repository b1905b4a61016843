/*
 * Plays through worksheets that come back as an error document: the game asks once whether to try
 * again, and the tests give both answers. Refuse plants the error, AwaitQuestion steps the game
 * until the popup is open, and DeliverAndTryAgain takes the error away before it confirms.
 */
#include "data/language/LangManager.h"
#include "data/sheets/level/OrdersSheet.h"
#include "data/sheets/main/BalanceSheet.h"
#include "engine/app/Options.h"
#include "engine/resources/Resources.h"
#include "support/GameTest.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/widgets/Skinable.h"

namespace {

class SheetRetryPromptTest : public GameTest {
protected:
    static ConfirmationPopup& Question() { return *M::UI()->confirmationPopup; }

    void Refuse(std::string_view worksheet) {
        WriteContent(Concat("resources/GameSheets/", worksheet, ".json"),
                     R"({"error": {"status": "RESOURCE_EXHAUSTED"}})");
        // Without this, a worksheet that was read earlier could be served again and the error
        // would go unnoticed.
        Resources::ForgetAll();
    }

    void AwaitQuestion() {
        ASSERT_TRUE(StepUntil([] { return M::UI()->Initialized() && !M::UI()->openPopups.empty(); }));
        // Two more steps give a second popup time to open, which the next check would catch.
        Step(2);
        ASSERT_THAT(M::UI()->openPopups, testing::ElementsAre(M::UI()->confirmationPopup.Get()));
    }

    void DeliverAndTryAgain() {
        // The planted files must be gone before the button is pressed, since pressing it starts
        // the new read.
        std::filesystem::remove_all(folder.path / "content/resources");
        Resources::ForgetAll();
        Question().confirmButton->Press();
    }
};

TEST_F(SheetRetryPromptTest, WorksheetsRefusedAtAFirstStartAreAskedAboutOnceAndReadAgain) {
    for (const char* worksheet : {"main/Balance", "main/UpgradesBalance", "lang/en"}) Refuse(worksheet);
    Options::Set("no-splash");
    Launch();
    AwaitQuestion();
    EXPECT_EQ(M::MM()->GetContentType(), ContentType::CutsceneIntro);
    EXPECT_EQ(Question().titleText->GetText(), "Something went wrong");
    EXPECT_EQ(Question().declineButton->text->GetText(), "Not now");

    DeliverAndTryAgain();
    EXPECT_TRUE(StepUntil([] { return !M::MM()->balanceSheet->rows.empty(); }));
    AwaitContent(ContentType::MainMenu);
    EXPECT_TRUE(M::LANG()->Lookup("location_name_1").found);
    EXPECT_EQ(std::ranges::count(M::UI()->openPopups, &Question()), 0);
}

TEST_F(SheetRetryPromptTest, ALevelsWorksheetIsReadAgainOrTheLevelIsLeft) {
    StartGame();
    Refuse("cafe_gameplay/Orders");
    PlayLevel("1_1");
    AwaitQuestion();
    Question().declineButton->Press();
    AwaitContent(ContentType::MainMenu);

    // The worksheet is still refused after the decline, so the same level asks again.
    PlayLevel("1_1");
    AwaitQuestion();
    DeliverAndTryAgain();
    EXPECT_TRUE(StepUntil([] { return !M::MM()->orderSheet->macros.empty(); }));
    AwaitContent(ContentType::GamePlay);
}

}  // namespace
