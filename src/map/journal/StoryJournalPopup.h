#pragma once

#include "map/journal/SceneListPopup.h"

// The story so far, a row a level, to be watched again.
class StoryJournalPopup : public SceneListPopup {
public:
    static constexpr auto ALL = "all";

    void Init() override;
    void Open(std::string episodeId);  // or `ALL`, which the premium edition always shows
    void Open() override;              // as the last time
    void OnPopupClosed() override;

    Ref<Object> rowTemplate;    // with a `StoryJournalRow`
    Ref<Object> galleryButton;  // may be none

    static void Describe(Class<StoryJournalPopup>& table);

protected:
    virtual void Fill(const std::string& selector);
    void CreateRow(const std::string& levelId, int number);
    static std::vector<std::string> StoryLevels();  // in the order of the save, without errands and mysteries

private:
    Routine CheckCutscenes();

    std::string _selector = ALL;
    bool _introSheetAvailable = false, _outroSheetAvailable = false;
};
