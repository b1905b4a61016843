/*
 * Drives the hub's popups from one constant table that pairs a field's name with its role and with
 * functions to read and describe it. Scene loading, the check for unset fields, initialisation and
 * lookup by name all walk that table. Apart from it, openPopups records what has been opened, in
 * order, and decides where the dim lies. A single slot keeps a popup that is to open again once
 * its content is next shown.
 */
#include "ui/UIManager.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/LevelPopup.h"
#include "engine/base/Log.h"
#include "engine/data/Class.h"
#include "input/InputManager.h"
#include "map/chapters/ChapterPopup.h"
#include "map/chapters/PreviousGameInfoPopup.h"
#include "map/journal/StoryJournalPopup.h"
#include "map/navbar/NavbarPopup.h"
#include "map/overview/EnvironmentPopup.h"
#include "map/results/BriefingPopup.h"
#include "map/results/SummaryPopup.h"
#include "map/results/SummaryPopupML.h"
#include "meta/achievements/AchievementsMessagePopup.h"
#include "meta/achievements/AchievementsPopup.h"
#include "meta/daily/DailyRewardPopup.h"
#include "meta/daily/DailyTasksPopup.h"
#include "meta/economy/PaymentPopup.h"
#include "meta/economy/RewardPopup.h"
#include "meta/economy/TimelineRewardPopup.h"
#include "meta/shop/BoosterDescriptionTooltip.h"
#include "meta/shop/BoostersPopup.h"
#include "meta/shop/PurchasePopup.h"
#include "meta/shop/ShopPopup.h"
#include "meta/upgrades/UpgradePopup.h"
#include "minigames/MinigameGameplayRewardPopup.h"
#include "minigames/MinigamePopup.h"
#include "presentation/camera/CameraManager.h"
#include "presentation/popups/StoryTextPopup.h"
#include "ui/components/SoftDim.h"
#include "ui/popups/ChangeProfilePopup.h"
#include "ui/popups/CodePopup.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/popups/DownloadManagerPopup.h"
#include "ui/popups/LanguagePopup.h"
#include "ui/popups/NewProfilePopup.h"
#include "ui/popups/PrivacyPolicyPopup.h"
#include "ui/popups/SaveChoicePopup.h"
#include "ui/popups/SettingsPopup.h"

namespace {

enum class Role {
    Listed,    // initialised by the hub; while one that pauses is open, losing the focus opens no pause popup
    Minigame,  // initialised by the hub
    Held,      // initialised by its owner
};

// A row is all a hub field needs to be described and found by name and, unless it is Held, to be
// checked and initialised.
struct PopupField {
    std::string_view name;  // in scene files, and in the tutorials' sheet
    Role role;
    Popup* (*of)(const UIManager&);
    void (*describe)(Class<UIManager>&, std::string_view name);
};

template <auto MEMBER>
constexpr PopupField Row(std::string_view name, Role role) {
    // MEMBER is a template argument, so the lambdas capture nothing and convert to plain function
    // pointers; that lets the table be constexpr. Each row gets its own pair of functions, which
    // hide the field's exact popup type behind Popup*.
    return {name, role, [](const UIManager& hub) -> Popup* { return (hub.*MEMBER).Get(); },
            [](Class<UIManager>& table, std::string_view field) { table.Field(field, MEMBER); }};
}

// In order of initialisation.
constexpr PopupField POPUPS[] = {
    Row<&UIManager::briefingPopup>("briefingPopup", Role::Listed),
    Row<&UIManager::summaryPopup>("summaryPopup", Role::Listed),
    Row<&UIManager::summaryPopupML>("summaryPopupML", Role::Listed),
    Row<&UIManager::settingsPopup>("settingsPopup", Role::Listed),
    Row<&UIManager::journalPopup>("journalPopup", Role::Listed),
    Row<&UIManager::navbarPopup>("navbarPopup", Role::Listed),
    Row<&UIManager::changeProfilePopup>("changeProfilePopup", Role::Listed),
    Row<&UIManager::newProfilePopup>("newProfilePopup", Role::Listed),
    Row<&UIManager::confirmationPopup>("confirmationPopup", Role::Listed),
    Row<&UIManager::paymentPopup>("paymentPopup", Role::Listed),
    Row<&UIManager::PurchasePopup>("PurchasePopup", Role::Listed),
    Row<&UIManager::achievementsPopup>("achievementsPopup", Role::Listed),
    Row<&UIManager::achievementsMessagePopup>("achievementsMessagePopup", Role::Listed),
    Row<&UIManager::clickToContinuePopup>("clickToContinuePopup", Role::Listed),
    Row<&UIManager::clickToContinueTutorialPopup>("clickToContinueTutorialPopup", Role::Listed),
    Row<&UIManager::enviroPopup>("enviroPopup", Role::Listed),
    Row<&UIManager::storyTextPopup>("storyTextPopup", Role::Listed),
    Row<&UIManager::languagePopup>("languagePopup", Role::Listed),
    Row<&UIManager::downloadPopup>("downloadPopup", Role::Listed),
    Row<&UIManager::privacyPolicyPopup>("privacyPolicyPopup", Role::Listed),
    Row<&UIManager::boostersPopup>("boostersPopup", Role::Listed),
    Row<&UIManager::dailyTasksPopup>("dailyTasksPopup", Role::Listed),
    Row<&UIManager::dailyRewardPopup>("dailyRewardPopup", Role::Listed),
    Row<&UIManager::saveChoicePopup>("saveChoicePopup", Role::Listed),
    Row<&UIManager::storyJournalPopup>("storyJournalPopup", Role::Listed),
    Row<&UIManager::codePopup>("codePopup", Role::Listed),
    Row<&UIManager::levelPopup>("levelPopup", Role::Listed),
    Row<&UIManager::minigamePopup1024x768>("minigamePopup1024x768", Role::Minigame),
    Row<&UIManager::shopPopup>("shopPopup", Role::Held),
    Row<&UIManager::upgradePopup>("upgradePopup", Role::Held),
    Row<&UIManager::descriptionPopup>("descriptionPopup", Role::Held),
    Row<&UIManager::rewardPopup>("rewardPopup", Role::Held),
    Row<&UIManager::timelineRewardPopup>("timelineRewardPopup", Role::Held),
    Row<&UIManager::minigameGameplayRewardPopup>("minigameGameplayRewardPopup", Role::Held),
    Row<&UIManager::chapterPopup>("chapterPopup", Role::Held),
    Row<&UIManager::previousGameInfoPopup>("previousGameInfoPopup", Role::Held),
};

}  // namespace

void UIManager::DescribePopups(Class<UIManager>& table) {
    // Held popups are described too: the role governs initialisation and checks, not loading.
    for (const PopupField& field : POPUPS) field.describe(table, field.name);
}

void UIManager::ReportMissingPopups() const {
    for (const PopupField& field : POPUPS)
        if (field.role != Role::Held && !field.of(*this))
            Log::Error(Path(), ": the field ", Quoted(field.name), " names no popup");
}

void UIManager::InitPopups() {
    // Empty fields are passed over, as ReportMissingPopups has already named them. Each Init has a
    // Guard of its own, so that trouble in one popup does not cost the later ones theirs.
    for (const PopupField& field : POPUPS)
        if (Popup* popup = field.of(*this); popup && field.role != Role::Held) popup->Guard([&] { popup->Init(); });
}

void UIManager::RegisterOpenPopup(Popup* popup) {
    // Removing it first keeps a popup in the list once and moves it to the end when it is opened
    // again: registering A in [A, B] gives [B, A]. UpdatePopupDim relies on this order.
    std::erase(openPopups, popup);
    openPopups.push_back(popup);
    // A popup that leaves the gameplay controls alone is listed but does not take over the input
    // view.
    if (!popup->blockGameplayControl) return;
    popup->Reset();
    M::IN()->SetView(popup);
}

void UIManager::CloseOpenPopups() {
    std::erase(openPopups, nullptr);
    // Closing may change openPopups, so the loop walks a copy. The copy holds Refs, each read only
    // when its turn comes, so a popup destroyed by an earlier Close is seen as null.
    for (Popup* popup : std::vector(openPopups))
        if (popup) popup->Close();
}

void UIManager::UpdatePopupDim() {
    // Searches from the newest back, passing over popups without a dim: if A wants one and B,
    // opened later, does not, the dim goes to A.
    const auto last = std::find_if(openPopups.rbegin(), openPopups.rend(),
                                   [](const Popup* popup) { return popup && popup->showPopupDim; });
    if (last == openPopups.rend()) return SoftDim::SetShown(*popupDim, false);

    // From the end, the dim lands just before the popup whichever side of it it was on. A raised popup is above it.
    const Object& dimmed = *(*last)->object;
    // Take the children dim, A, B, with B to be dimmed. Moving the dim last gives A, B, dim; B is
    // now at 1, and putting the dim at 1 gives A, dim, B. Using B's old index 2 directly would put
    // the dim after B.
    popupDim->SetAsLastSibling();
    if (dimmed.Parent() == popupDim->Parent()) popupDim->SetSiblingIndex(dimmed.SiblingIndex());
}

void UIManager::PreservePopup(Popup* popup) {
    // There is one slot, so a second call replaces the popup and the content kept before.
    preservedPopup = popup;
    _preservedPopupContent = M::MM()->GetContentType();
}

void UIManager::OpenPreservedPopup(ContentType content) {
    // With other content the popup stays in the slot and waits. The slot is emptied before Open
    // runs, so a popup preserved during Open is not lost.
    if (preservedPopup && content == _preservedPopupContent) std::exchange(preservedPopup, nullptr)->Open();
}

bool UIManager::IsAnyPausingPopupOpen() const {
    // Minigame and Held popups do not count, even when they are open and pause the game.
    return std::ranges::any_of(POPUPS, [this](const PopupField& field) {
        const Popup* const popup = field.of(*this);
        return field.role == Role::Listed && popup && popup->isOpen && popup->pauseGame;
    });
}

Popup* UIManager::GetPopupByName(std::string_view fieldName) const {
    // The name must match exactly, letter case included. An unknown name and a field that is not
    // set both give null, so a caller cannot tell them apart.
    const auto field = std::ranges::find(POPUPS, fieldName, &PopupField::name);
    return field != std::end(POPUPS) ? field->of(*this) : nullptr;
}

Camera* UIManager::GetMinigamePopupCamera(const MinigamePopup& popup) const {
    // Other popup types have no camera here, so callers must be ready for null.
    if (popup.type != MinigamePopup::PopupType::Popup1024x768) return nullptr;
    return cameraManager->minigamePopupCamera1024x768;
}
