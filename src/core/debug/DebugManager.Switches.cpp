/*
 * Holds the small switches and tests behind the developer's buttons and keys. Some flip a stored
 * setting or a global mode, and the others try something out and report the result. Results go to
 * the log, and where a text is passed in, also to that text.
 */
#include "core/debug/DebugManager.h"

#include "core/C.h"
#include "core/M.h"
#include "data/language/LangManager.h"
#include "engine/base/Strings.h"
#include "engine/files/Files.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/controls/Button.h"
#include "level/hints/HintManager.h"
#include "meta/daily/TimeManager.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"

void DebugManager::ToggleAutoplay() {
    autoplay = !autoplay;
    Log(Concat("AUTOPLAY ", autoplay ? "ON" : "OFF"));
    // The flag is flipped before this point, so the new state decides which call the hint manager
    // gets.
    autoplay ? M::HM()->Autoplay() : M::HM()->AutoplayOff();
}

bool DebugManager::ContinuesAfterRestart() { return C::GetBoolKeyStore(C::CONTINUE_AFTER_RESTART_KEY); }

void DebugManager::SwitchContinueOnRestart() {
    // Nothing is cached: the stored value is read, inverted and written back, so the next question
    // sees the change.
    C::SetBoolKeyStore(C::CONTINUE_AFTER_RESTART_KEY, !ContinuesAfterRestart());
}

void DebugManager::ToggleOnlineMode(Button& button) {
    // The mode has to change before the reload starts, and the label is written last so that it
    // names the new mode.
    C::IF_ONLINE_MODE = !C::IF_ONLINE_MODE;
    ReloadMainSheets();
    UpdateOnlineToggleLabel(button);
}

void DebugManager::UpdateOnlineToggleLabel(Button& button) {
    // A button without a text below it is left as it is.
    if (auto* label = button.object->FindBelow<Text>(Reach::Everything))
        label->SetText(Concat("Using ", C::IF_ONLINE_MODE ? "ONLINE" : "OFFLINE", " sheets"));
}

// The text is handed on as typed, without a check of its format.
void DebugManager::ChangeDate(std::string date) { M::TimeManager()->testDateNow = std::move(date); }

void DebugManager::CheckIfFileExists(std::string_view path, Text* output) {
    const bool exists = Files::Exists(path);
    // The text is optional; the result is logged in either case.
    if (output) output->SetText(exists ? "<color=green>True</color>" : "<color=red>False</color>");
    Log(Concat("File at ", path, " exists: ", exists ? "True" : "False"));
}

// No platform that the game runs on delivers resources by tag.
Routine DebugManager::DownloadOnDemandResourceOfTag(std::string, Ref<Text>, std::string) { co_await NextFrame(); }

std::string DebugManager::LogStreamingAssetsPath() {
    const std::string path = Files::Streaming().string();
    Log(path);
    // The path is returned as well as logged, so that the panel can put it into its input field.
    return path;
}

void DebugManager::ShowTestCloudSaveChoosePopup() {
    const LangManager& texts = *M::LANG();
    // The two choices only write a line to the log; no account is contacted here.
    M::UI()->confirmationPopup->OpenWithCloudButtons([] { Log("facebook"); }, [] { Log("apple"); },
                                                     texts.Item("ui_cloud_save"),
                                                     texts.Item("ui_cloud_save_method_choice"));
}

void DebugManager::TestPushNotification(Text* output) {
    constexpr auto REFUSAL = "<color=red>Can't send test push notification - Services not enabled.</color>";
    // Sends nothing: the refusal is the only result, shown and logged in the same words.
    if (output) output->SetText(REFUSAL);
    Log(REFUSAL);
}
