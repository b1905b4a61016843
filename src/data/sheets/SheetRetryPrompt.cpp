#include "data/sheets/SheetRetryPrompt.h"

#include "core/C.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"

namespace {

// Not before a content is on the screen: its coming would close the question, and no answer could change the content.
bool CanAsk() { return M::MM()->GetContentType() != ContentType::SplashScreen && !M::MM()->IsLoadingScene(); }

void ReloadLevel() { M::DM()->Reload(); }

// Loading the level again would not read these, and a new player is in the intro when the question comes.
void ReloadLastingSheets() {
    C::SetLanguage(C::LANGUAGE());
    DebugManager::ReloadMainSheets();
}

void GiveUp() { M::MM()->PlayContent(ContentType::MainMenu, ContentType::GamePlay); }

Routine Ask(ConfirmationPopup::Action tryAgain) {
    co_await NextFrame();
    co_await Until(CanAsk);
    M::UI()->confirmationPopup->Open(tryAgain, GiveUp, "error_generic_title", "error_sheet", "try_again", "CANCEL", {},
                                     {}, Root::ButtonSkinType::confirmation, Root::ButtonSkinType::cancel, true);
}

}  // namespace

void SheetRetryPrompt::Request() {
    static RoutineHandle waiting;
    if (waiting.IsRunning() || !M::MM()) return;
    waiting = M::MM()->StartRoutine(Ask(M::MM()->IsLoadingScene() ? ReloadLevel : ReloadLastingSheets));
}
