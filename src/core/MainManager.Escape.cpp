/*
 * Decides what the back key does, trying one taker after another. A change of content in progress
 * swallows the key, an open web view is closed, and then the popups are offered it. If none takes
 * it, the table of ways back is searched for the current content: an entry with a title asks the
 * player first, one without goes at once. Content that has no entry only has its tutorial ended.
 */
#include "core/MainManager.h"

#include "core/M.h"
#include "core/config/ConfigManager.h"
#include "core/config/IPublishingManager.h"
#include "data/language/LangManager.h"
#include "engine/app/App.h"
#include "input/tutorials/TutorialManager.h"
#include "level/LevelManager.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"

namespace {

constexpr ContentType QUIT = ContentType::None;

struct WayBack {
    ContentType from, to;
    const char* title = nullptr;  // of the question that comes first, when there is one
    const char* message = nullptr;
};
// Searched by from, and the first match counts, so a content belongs here once. Pressed again and
// again, the key climbs from StoryAchievements to Collectibles, MapMenu, MainMenu and then the
// question about quitting.
constexpr WayBack WAYS_BACK[] = {
    {ContentType::MainMenu, QUIT, "escape_main_title", "escape_main_message"},
    {ContentType::MapMenu, ContentType::MainMenu},
    {ContentType::GamePlay, ContentType::MapMenu, "escape_gameplay_title", "escape_gameplay_message"},
    {ContentType::CutsceneIntro, ContentType::MainMenu},
    {ContentType::CutsceneOutro, ContentType::MainMenu},
    {ContentType::CutsceneCredits, ContentType::MainMenu},
    {ContentType::Collectibles, ContentType::MapMenu},
    {ContentType::StoryAchievements, ContentType::Collectibles},
};

// To the one in front. A prompt or a caption that has no use for the key lets it through to those below.
bool OfferToPopups() {
    // Walks a copy, because a popup that closes on Escape may change the list of open ones.
    for (const Ref<Popup>& popup : std::vector(M::UI()->openPopups) | std::views::reverse) {
        if (!popup) continue;
        const bool coversOthers = popup->blockGameplayControl;
        if (popup->Escape()) return true;
        // A popup that blocks the game hides those below from the key. The result is still false,
        // so EscapeContent goes on to the ways back.
        if (coversOthers) return false;
    }
    return false;
}

void Go(const WayBack& way) {
    if (way.to == QUIT) {
        App::Quit();
    } else {
        M::MM()->PlayContent(way.to, way.from);
    }
    M::TutorialManager()->ForceFinishCurrentTutorial();
}

void AskBeforeGoing(const WayBack& way) {
    const LangManager& texts = *M::LANG();
    // LevelManager is asked during gameplay only. Its answer changes the message, while the title
    // stays that of the table.
    const bool losesNothing = way.from == ContentType::GamePlay && M::LM()->CanBeLeftForNothing();
    const std::string message = texts.Item(losesNothing ? M::LM()->MessageOnLeavingForNothing() : way.message);
    M::UI()->confirmationPopup->Open([way] { Go(way); }, nullptr, texts.Item(way.title), message, texts.Item("ui_yes"),
                                     texts.Item("ui_no"));
}

}  // namespace

void MainManager::EscapeContent() {
    if (IsBetweenContents()) return;
    const Ref<IPublishingManager> publishing = M::CFG()->publishingManager;
    if (publishing->IsOpenedWebView()) return publishing->CloseWebView();
    if (OfferToPopups()) return;

    const auto way = std::ranges::find(WAYS_BACK, _contentType, &WayBack::from);
    if (way == std::end(WAYS_BACK)) return M::TutorialManager()->ForceFinishCurrentTutorial();
    if (way->title) return AskBeforeGoing(*way);
    Go(*way);
}
