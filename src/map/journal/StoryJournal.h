#pragma once

#include "map/journal/StoryJournalPopup.h"
#include "map/journal/StoryJournalRow.h"

// A journal for trying scenes out. It has no cutscenes, and takes an episode by its number: "2".
class StoryJournal : public StoryJournalPopup {
protected:
    void Fill(const std::string& selector) override;
};

// Its row, which plays a scene whether or not it is unlocked, and as a part of its level.
class TestRow : public StoryJournalRow {
protected:
    bool IsOpen(const StoryScene& scene) const override;
    bool HasOutro(const std::string&) const override { return true; }
    std::string Label(const StoryScene& first, int number) const override;
    void OnSceneClick(const StoryScene& scene) override;
};
