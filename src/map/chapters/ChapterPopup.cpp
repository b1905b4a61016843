/*
 * Builds the row of pages from copies of two templates and decides which of them the player sees.
 * Init creates the pages in order; Open only refreshes, shows or hides them before PresentEpisodes
 * takes over, so Init has to come first. _episodePanels runs through all seasons in one sequence,
 * and unlocking and the number of visible episodes depend on positions in it. Those are not page
 * numbers: PageOf and SeasonOnPage translate between panels and pages.
 */
#include "map/chapters/ChapterPopup.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/MainConfig.h"
#include "core/debug/DebugManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/profile/ProfileContent.h"
#include "data/records/PreviouslyGameData.h"
#include "engine/data/Class.h"
#include "engine/widgets/controls/PagedView.h"
#include "map/chapters/ChapterPanel.h"
#include "map/chapters/PreviousGameInfoPopup.h"
#include "map/chapters/SeasonPanel.h"
#include "map/results/BriefingPopup.h"
#include "meta/economy/CurrencyCanvas.h"
#include "meta/shop/ShopPopup.h"
#include "ui/UIManager.h"
#include "ui/widgets/Text.h"

template class Registered<ChapterPopup>;

void ChapterPopup::Describe(Class<ChapterPopup>& table) {
    table.Base<Popup>();
    table.Field<&ChapterPopup::episodePanelTemplate>();
    table.Field<&ChapterPopup::seasonPanelTemplate>();
    table.Field<&ChapterPopup::pagedView>();
    table.Field<&ChapterPopup::seasonText>();
    table.Field<&ChapterPopup::episodeCompletedPanel>();
    table.Field<&ChapterPopup::lockedEpisodesToShow>();
    table.Operation("OnSelectionPageChangedEvent", &ChapterPopup::OnSelectionPageChangedEvent);
    table.Operation("NextSeason", &ChapterPopup::NextSeason);
    table.Operation("PrevSeason", &ChapterPopup::PrevSeason);
    table.Operation("ReturnToLastEpisode", &ChapterPopup::ReturnToLastEpisode);
}

void ChapterPopup::Init() {
    // Closed before ClearChapters takes its pages away. The Add calls below append, so their order
    // is the order of the pages.
    CloseIfListed();
    ClearChapters();
    AddPreviousGamePage();
    for (const SeasonData* season : ProfileContent::Seasons()) AddSeason(*season);
    AddPlaceholders();
    ToggleAnimators(false);
    Popup::Init();
    M::UI()->previousGameInfoPopup->Init();
}

// The celebration holds references to episode panels, so it stops before they go. The lists are
// emptied along with the pages, and AddSeason relies on an empty _episodePanels to recognise the
// first episode.
void ChapterPopup::ClearChapters() {
    _celebration.Stop();
    pagedView->RemoveAllPages();
    _episodePanels.clear();
    _dummyPanels.clear();
    _seasonPanels.clear();
}

void ChapterPopup::Open() {
    const UIManager& ui = *M::UI();
    ui.shopPopup->CloseIfListed();
    ui.briefingPopup->CloseIfListed();
    ui.currencyCanvas->Hide();

    // Reset before Popup::Open, so that an OnOpenAnimationFinish that follows from it is not
    // overwritten.
    _hasOpened = false;
    Popup::Open();
    ToggleAnimators(true);
    RefreshSeasonPanels();
    ShowProperAmountOfEpisodes();
    PresentEpisodes();
    // Called by hand, because the heading must be right even if opening turns no page.
    OnSelectionPageChangedEvent(pagedView->CurrentPage());
}

void ChapterPopup::Close() {
    _celebration.Stop();
    Popup::Close();
}

// The banner is followed by its reward, which the player should see.
bool ChapterPopup::Escape() { return episodeCompletedPanel->IsActiveSelf() || Popup::Escape(); }

void ChapterPopup::RefreshRewardForChapterPanels(std::string_view episodeId) {
    if (ChapterPanel* panel = PanelOf(episodeId)) panel->CheckReward();
}

void ChapterPopup::RefreshSeasonPanels() {
    const std::vector<const SeasonData*> seasons = ProfileContent::Seasons();
    // Seasons and panels are paired by index, as Init adds one panel per season in this order; the
    // smaller size bounds the loop if the two differ.
    for (size_t index = 0; index < std::min(seasons.size(), _seasonPanels.size()); ++index)
        _seasonPanels[index]->Init(*seasons[index]);
}

void ChapterPopup::OnPopupClosed() {
    ToggleAnimators(false);
    Popup::OnPopupClosed();
}

void ChapterPopup::OnClose() {
    Popup::OnClose();
    M::PP()->ForcedSave();
    M::UI()->currencyCanvas->Show(true, true);
}

ChapterPanel& ChapterPopup::AddPage(std::string name) {
    ChapterPanel& panel = *CopyOf(*episodePanelTemplate, pagedView->content);
    panel.object->name = std::move(name);
    return panel;
}

// This page goes into none of the panel lists: it takes up a page number without counting as an
// episode, and SeasonOnPage gives -1 for it.
void ChapterPopup::AddPreviousGamePage() {
    const Asset<PreviouslyGameData> game = MainManager::Config->previouslyOnGame;
    if (!game) return;
    AddPage("PreviouslyOnGame")
        .Init({.id = "", .displayName = "ui_chapter_previously", .icon = game->icon}, true, [game] {
            M::UI()->previousGameInfoPopup->Open(game->androidGameStoreID, game->displayDescription, game->icon);
        });
}

void ChapterPopup::AddSeason(const SeasonData& season) {
    PlayerProfile& profile = *M::PP();
    SeasonPanel& titlePage = *CopyOf(*seasonPanelTemplate, pagedView->content);
    titlePage.object->name = season.id;
    titlePage.Init(season);
    _seasonPanels.push_back(&titlePage);

    for (const Asset<EpisodeData>& episode : season.episodes) {
        if (!episode) continue;
        const bool isFirst = _episodePanels.empty();
        if (isFirst) profile.AddAnimationUnlockPlayed(episode->id);
        // The very first episode is open; a later one needs its predecessor fully unlocked or its
        // own entry in the profile. The predecessor is the back of _episodePanels, even across
        // seasons, so the new panel may be appended only after this.
        const bool unlocked = isFirst || profile.IsEpisodeFullyUnlocked(_episodePanels.back()->GetId()) ||
                              profile.isEpisodeUnlocked(episode->id);
        ChapterPanel& panel = AddPage(episode->id);
        panel.Init(*episode, unlocked, [this, episode] { OnEpisodeClick(episode->id); });
        _episodePanels.push_back(&panel);
        titlePage.episodePanels.push_back(&panel);
    }
}

void ChapterPopup::AddPlaceholders() {
    const Asset<EpisodeData>& toCome = MainManager::Config->dummyEpisodeData;
    if (!toCome)
        return DebugManager::LogError(
            "Can't create dummy Episode Panels - Dummy Episode Data is unassigned in main config.");
    // Counting from 1, the default of 7 makes six placeholders, ToCome1 to ToCome6. They get no
    // click action.
    for (int number = 1; number < lockedEpisodesToShow; ++number) {
        _dummyPanels.push_back(&AddPage(Concat("ToCome", number)));
        _dummyPanels.back()->Init(*toCome, false);
    }
}

// What the player has unlocked is shown whatever the next level is.
void ChapterPopup::ShowProperAmountOfEpisodes() {
    const std::string next = PlayerProfile::GetEpisodeIdFromLevelName(M::PP()->GetCurrentSingleplayerLevel());
    const int count = std::ssize(_episodePanels);
    const int reached =
        std::ranges::find(_episodePanels, PanelOf(next), &Ref<ChapterPanel>::Get) - _episodePanels.begin();
    // An inclusive index: with the next level in the episode at index 2 and 7 to show, it is 9, so
    // indices 0 to 9 appear. If no panel matches, the search ends at count and the limit is 6,
    // which leaves the first seven.
    const int limit = (reached < count ? reached : -1) + lockedEpisodesToShow;

    for (int index = 0; ChapterPanel * panel : _episodePanels)
        panel->object->SetActive(index++ <= limit || panel->IsUnlocked());
    // Placeholders count on from the index of the last episode: after 10 episodes they begin at 9,
    // so a limit of 9 shows one and a limit of 11 shows three.
    for (int index = std::max(count - 1, 0); ChapterPanel * panel : _dummyPanels)
        panel->object->SetActive(index++ <= limit);
    // Has to follow the loop over the episodes, since a title shows only if an episode of its
    // season does.
    for (const Ref<SeasonPanel>& season : _seasonPanels)
        season->object->SetActive(std::ranges::any_of(
            season->episodePanels, [](const ChapterPanel* panel) { return panel->object->IsActiveSelf(); }));
    pagedView->LayOutPages();
}

void ChapterPopup::ToggleAnimators(bool on) {
    for (ChapterPanel* panel : _episodePanels) panel->ToggleAnimators(on);
}

ChapterPanel* ChapterPopup::PanelOf(std::string_view episodeId) const {
    const auto found =
        std::ranges::find_if(_episodePanels, [&](const ChapterPanel* panel) { return panel->GetId() == episodeId; });
    return found != _episodePanels.end() ? found->Get() : nullptr;
}

int ChapterPopup::PageOf(const Component* panel) const {
    if (!panel) return -1;
    const std::vector<Object*> pages = pagedView->Pages();
    const auto found = std::ranges::find(pages, &*panel->object);
    return found != pages.end() ? found - pages.begin() : -1;
}

// The page must not be negative, because -1 is also what PageOf gives for a panel without a page.
int ChapterPopup::SeasonOnPage(int page) const {
    const auto isThere = [&](const Component* panel) { return PageOf(panel) == page; };
    const auto found = std::ranges::find_if(_seasonPanels, [&](const SeasonPanel* season) {
        return isThere(season) || std::ranges::any_of(season->episodePanels, isThere);
    });
    return found != _seasonPanels.end() ? found - _seasonPanels.begin() : -1;
}

// To its first episode.
void ChapterPopup::GoToNeighbourSeason(int direction) {
    const int season = SeasonOnPage(pagedView->CurrentPage()), neighbour = season + direction;
    if (season < 0 || neighbour < 0 || neighbour >= std::ssize(_seasonPanels)) return;
    // AddSeason puts the episodes right after their title, so a title on page 5 leads to page 6.
    if (const int titlePage = PageOf(_seasonPanels[neighbour]); titlePage >= 0) pagedView->GoToPage(titlePage + 1);
}

void ChapterPopup::OnSelectionPageChangedEvent(int page) {
    // On pages outside the seasons, such as placeholders, the heading keeps its last text.
    if (const int season = SeasonOnPage(page); season >= 0) seasonText->SetKey(_seasonPanels[season]->displayName);
}
