#include "data/profile/PlayerProfile.h"
#include "data/sheets/BalanceSheet.h"
#include "engine/resources/Resources.h"
#include "support/GameTest.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"

namespace {

using SheetRetryPromptTest = GameTest;

TEST_F(SheetRetryPromptTest, WorksheetsRefusedAtStartUpAreAskedAboutOnceAndReadAgain) {
    StartGame();
    M::PP()->SetCurrentName("Ann");  // or the main menu would ask for one
    QuitGame();
    for (const char* worksheet : {"Balance", "UpgradesBalance"})
        WriteContent(Concat("resources/GameSheets/main/", worksheet, ".json"),
                     R"({"error": {"status": "RESOURCE_EXHAUSTED"}})");
    Resources::ForgetAll();
    StartGame();
    Step(2);
    ASSERT_EQ(M::UI()->openPopups.size(), 1u);

    std::filesystem::remove_all(folder.path / "content/resources");
    Resources::ForgetAll();
    M::UI()->confirmationPopup->OnConfirm();
    EXPECT_TRUE(StepUntil([] { return !M::MM()->balanceSheet->rows.empty(); }));
    StepSeconds(3);
    EXPECT_THAT(M::UI()->openPopups, testing::IsEmpty());
}

}  // namespace
