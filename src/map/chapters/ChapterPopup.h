#pragma once

#include "ui/Popup.h"

class ChapterPanel;
class PagedView;
class SeasonPanel;
struct EpisodeData;
struct SeasonData;

// The chapters screen, a row of pages: what came before, each season's title and its episodes, what is still to come.
class ChapterPopup : public Popup {
public:
    // The pages: ChapterPopup.cpp

    void Init() override;  // builds them anew, each time the map is shown
    void ClearChapters();

    using Popup::Close;
    void Open() override;
    void Close() override;
    bool Escape() override;

    void NextSeason() { GoToNeighbourSeason(1); }
    void PrevSeason() { GoToNeighbourSeason(-1); }
    void RefreshRewardForChapterPanels(std::string_view episodeId);
    void RefreshSeasonPanels();  // a season may have been reached since they were built

    std::string episodeIDToMaximizeFor;  // the next opening begins at this episode

    // Choosing and completing an episode: ChapterPopup.Episodes.cpp

    void OnEpisodeChanged(const std::string& episodeId);  // makes it current, moves the map there, and closes
    void ActivateNextEpisode();                           // points at it; the player still has to choose it
    void ReturnToLastEpisode();

    void OnOpenAnimationFinish() override { _hasOpened = true; }
    void OnPopupClosed() override;
    void OnClose() override;

    Ref<ChapterPanel> episodePanelTemplate;
    Ref<SeasonPanel> seasonPanelTemplate;
    Ref<PagedView> pagedView;
    Ref<Root::Text> seasonText;
    Ref<Object> episodeCompletedPanel;  // covers the pages while it is active; its first child swings in and out
    int lockedEpisodesToShow = 7;       // pages beyond the episode of the next level

    static void Describe(Class<ChapterPopup>& table);

private:
    using Panels = std::vector<Ref<ChapterPanel>>;

    ChapterPanel& AddPage(std::string name);
    void AddPreviousGamePage();
    void AddSeason(const SeasonData& season);
    void AddPlaceholders();
    void ShowProperAmountOfEpisodes();
    void ToggleAnimators(bool on);

    ChapterPanel* PanelOf(std::string_view episodeId) const;
    int PageOf(const Component* panel) const;  // -1: it has none
    int SeasonOnPage(int page) const;          // an index of `_seasonPanels`, or -1
    void GoToNeighbourSeason(int direction);
    void OnSelectionPageChangedEvent(int page);

    void PresentEpisodes();
    void Highlight(const ChapterPanel* chosen);
    void LeadTo(const ChapterPanel& panel);
    void OnEpisodeClick(const std::string& episodeId);
    Routine Celebrate(std::string completed, Ref<ChapterPanel> from, Ref<ChapterPanel> unlocked);
    Routine GiveRewardForCompletingEpisode(std::string episodeId);
    Routine ShowEpisodeCompletedInfo();

    Panels _episodePanels, _dummyPanels;
    std::vector<Ref<SeasonPanel>> _seasonPanels;
    Ref<ChapterPanel> _panelToUnlock;  // by the celebration that is running
    RoutineHandle _celebration;
    bool _hasOpened = false;
};
