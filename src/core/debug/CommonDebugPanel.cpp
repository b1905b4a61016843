/*
 * Runs the general developer panel, mostly by handing clicks on to the managers behind M. The
 * table BUTTONS ties a name, a button member and an action together, and both Describe and Init
 * walk it, so a button is declared and wired from the same row. Actions that need an argument read
 * it from the text fields at the moment of the click. The two status texts are rebuilt every frame
 * instead of following events.
 */
#include "core/debug/CommonDebugPanel.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "core/debug/LevelPopup.h"
#include "core/debug/PanelButton.h"
#include "core/delivery/ODR.h"
#include "data/profile/LevelData.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/controls/TextInput.h"
#include "meta/upgrades/UpgradePopup.h"
#include "ui/UIManager.h"

template class Registered<CommonDebugPanel>;

namespace {

using Panel = CommonDebugPanel;

// A level belongs to these contents, so ContentLine adds its id to their names.
constexpr ContentType SHOWN_WITH_LEVEL[] = {ContentType::GamePlay, ContentType::CutsceneIntro,
                                            ContentType::CutsceneOutro};

// An absent field reads as empty text, so the actions need no checks of their own.
std::string Typed(const TextInput* field) { return field ? field->GetText() : ""; }

void Play(ContentType content) { M::MM()->PlayContent(content, M::MM()->GetContentType(), true); }

// The path lands in the field that the file check reads too, so it can be extended there and
// checked with the next click.
void FillInStreamingPath(Panel& panel) {
    const std::string path = DebugManager::LogStreamingAssetsPath();
    if (panel.contentPackagesInput) panel.contentPackagesInput->SetText(path);
}

// The field contentPackagesInput changes its meaning with the button: a path for the file check,
// the first argument of the download here, an episode in DownloadEpisode. The routine is started
// on the debug manager, not on this panel.
void DownloadTag(Panel& panel) {
    M::DM()->StartRoutine(DebugManager::DownloadOnDemandResourceOfTag(
        Typed(panel.contentPackagesInput), panel.outputText, Typed(panel.resourceToSearchInput)));
}

void DownloadEpisode(Panel& panel) {
    M::DM()->StartRoutine(M::ODR()->DownloadODRForEpisode(Typed(panel.contentPackagesInput), nullptr, nullptr,
                                                          ODR::DownloadVisualization::DownloadPopup));
}

// A new button needs its member in the class and a row here; Describe and Init then pick it up.
// The actions capture nothing and get the panel as an argument, which lets them be plain function
// pointers in a constexpr table.
constexpr PanelButton<Panel> BUTTONS[] = {
    {"timescaleZeroButton", &Panel::timescaleZeroButton, [](Panel&) { M::MM()->TimeScaleDebugSet(0); }},
    {"timescaleHalfButton", &Panel::timescaleHalfButton, [](Panel&) { M::MM()->TimeScaleDebugMultiply(.5f); }},
    {"timescaleOneButton", &Panel::timescaleOneButton, [](Panel&) { M::MM()->TimeScaleDebugSet(1); }},
    {"timescaleDoubbleButton", &Panel::timescaleDoubbleButton, [](Panel&) { M::MM()->TimeScaleDebugMultiply(2); }},
    {"mainMenuButton", &Panel::mainMenuButton, [](Panel&) { Play(ContentType::MainMenu); }},
    {"mapMenuButton", &Panel::mapMenuButton, [](Panel&) { Play(ContentType::MapMenu); }},
    {"journalButton", &Panel::journalButton, [](Panel&) { M::UI()->journalPopup->Open(); }},
    {"levelListButton", &Panel::levelListButton, [](Panel&) { M::UI()->levelPopup->Open(); }},
    {"upgradeListButton", &Panel::upgradeListButton, [](Panel&) { M::UI()->upgradePopup->Open(); }},
    {"introButton", &Panel::introButton, [](Panel&) { Play(ContentType::CutsceneIntro); }},
    {"outroButton", &Panel::outroButton, [](Panel&) { Play(ContentType::CutsceneOutro); }},
    {"creditsButton", &Panel::creditsButton, [](Panel&) { Play(ContentType::CutsceneCredits); }},
    {"toggleOnlineButton", &Panel::toggleOnlineButton,
     [](Panel& panel) { DebugManager::ToggleOnlineMode(*panel.toggleOnlineButton); }},
    {"openLogButton", &Panel::openLogButton, [](Panel&) { M::DM()->ShowDebugScreen(true); }},
    {"timelineDebugButton", &Panel::timelineDebugButton, [](Panel&) { M::DM()->TurnTimelineControll(); }},
    {"completeLevelsButton", &Panel::completeLevelsButton,
     [](Panel& panel) { DebugManager::CompleteLevels(Trim(Typed(panel.targetLevelName))); }},
    {"deleteAllUpgradesButton", &Panel::deleteAllUpgradesButton, [](Panel&) { DebugManager::DeleteAllUpgrades(); }},
    {"increaseCoinsByOneThousand", &Panel::increaseCoinsByOneThousand,
     [](Panel&) { DebugManager::IncreaseCoinsByValue(1000); }},
    {"disableAllTutorials", &Panel::disableAllTutorials, [](Panel&) { DebugManager::DisableAllTutorials(); }},
    {"changeDateAndTimeButton", &Panel::changeDateAndTimeButton,
     [](Panel& panel) { DebugManager::ChangeDate(Typed(panel.targetDate)); }},
    {"streamingAssetsPathButton", &Panel::streamingAssetsPathButton, FillInStreamingPath},
    {"checkIfFileExistsButton", &Panel::checkIfFileExistsButton,
     [](Panel& panel) { DebugManager::CheckIfFileExists(Typed(panel.contentPackagesInput), panel.outputText); }},
    {"downloadFileOfTag", &Panel::downloadFileOfTag, DownloadTag},
    {"downloadBundlesForEpisode", &Panel::downloadBundlesForEpisode, DownloadEpisode},
    {"testPushNotification", &Panel::testPushNotification,
     [](Panel& panel) { DebugManager::TestPushNotification(panel.outputText); }},
};

// For MapMenu the result is the name alone; for GamePlay and the intro and outro cutscenes a space
// and the level id follow it.
std::string ContentLine() {
    const ContentType content = M::MM()->GetContentType();
    if (!std::ranges::count(SHOWN_WITH_LEVEL, content)) return std::string(EnumName(content));
    return Concat(EnumName(content), ' ', M::MM()->LevelID());
}

std::string ProgressLines() {
    const PlayerProfile& profile = *M::PP();
    // Built first because both results below end with it.
    const std::string next = Concat("Next level ", profile.GetNextLevel(), ", coins ", profile.GetVirtualCurrency());
    const auto last = profile.GetLevelData(profile.GetLastPlayedLevel());
    // Without data for the last played level there is no score or star count to read, so a plain
    // line takes their place.
    if (!last) return Concat("No level played\n", next);
    return Concat("Played ", profile.GetLastPlayedLevel(), ": best score ", last->bestScore, ", stars ",
                  PlayerProfile::GetDifficultyFromStars(last.get()), '\n', next);
}

}  // namespace

void CommonDebugPanel::Describe(Class<CommonDebugPanel>& table) {
    table.Field<&Panel::contentText>();
    table.Field<&Panel::progressText>();
    table.Field<&Panel::targetLevelName>();
    table.Field<&Panel::targetDate>();
    table.Field<&Panel::contentPackagesInput>();
    table.Field<&Panel::resourceToSearchInput>();
    table.Field<&Panel::outputPanel>();
    table.Field<&Panel::outputText>();
    // The rows declare the buttons, which is why only texts, inputs and the output panel are
    // listed above.
    for (const auto& row : BUTTONS) row.Describe(table);
}

void CommonDebugPanel::Init() {
    for (const auto& row : BUTTONS) row.Wire(*this);
    // No click has set the label yet, so it is matched to the current mode here; later clicks
    // update it through ToggleOnlineMode.
    if (toggleOnlineButton) DebugManager::UpdateOnlineToggleLabel(*toggleOnlineButton);
}

// The output panel is an object of its own, so its state has to be carried along here and in
// OnDisabled.
void CommonDebugPanel::OnEnabled() {
    if (outputPanel) outputPanel->SetActive(true);
}

void CommonDebugPanel::OnDisabled() {
    if (outputPanel) outputPanel->SetActive(false);
}

void CommonDebugPanel::OnFrame() {
    // The check comes before the line is built, so an absent text also saves the lookups behind
    // it.
    if (contentText) contentText->SetText(ContentLine());
    if (progressText) progressText->SetText(ProgressLines());
}
