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

// From the oldest on. The list changes under the walk: a popup that closes itself leaves it, and ends the walk.
bool OfferToPopups() {
    auto& open = M::UI()->openPopups;
    std::erase(open, nullptr);
    bool handled = false;
    for (auto place = open.begin(); place != open.end();) {
        const Ref<Popup> popup = *place;
        if (popup) handled |= popup->Escape();
        place = std::ranges::find(open, popup.Get(), &Ref<Popup>::Get);
        if (!popup || place == open.end()) break;
        ++place;
    }
    return handled;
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
    const bool losesNothing = way.from == ContentType::GamePlay && M::LM()->CanBeLeftForNothing();
    const std::string message = texts.Item(losesNothing ? "escape_won_message" : way.message);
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
