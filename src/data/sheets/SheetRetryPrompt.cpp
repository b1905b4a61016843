#include "data/sheets/SheetRetryPrompt.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "data/language/LangManager.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"

namespace {

// Not before a content is on the screen: its coming would close the question, and no answer could change the content.
bool CanAsk() { return M::MM()->GetContentType() != ContentType::SplashScreen && !M::MM()->IsLoadingScene(); }

void TryAgain() { M::DM()->Reload(); }
void GiveUp() { M::MM()->PlayContent(ContentType::MainMenu, ContentType::GamePlay); }

Routine Ask() {
    co_await NextFrame();
    co_await Until(CanAsk);
    const auto lang = M::LANG();
    M::UI()->confirmationPopup->Open(TryAgain, GiveUp, lang->Item("error_generic_title"), lang->Item("error_sheet"),
                                     lang->Item("try_again"), "CANCEL");
}

}  // namespace

void SheetRetryPrompt::Request() {
    static RoutineHandle waiting;
    if (!waiting.IsRunning() && M::MM()) waiting = M::MM()->StartRoutine(Ask());
}
