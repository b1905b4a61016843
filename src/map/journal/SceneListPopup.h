#pragma once

#include "ui/popups/ScrollRectPopup.h"

// What journal and gallery share: a scrolling list of scenes, to which the player comes back after watching one.
class SceneListPopup : public ScrollRectPopup {
public:
    using Popup::Close;
    void Init() override;
    void Close() override;

protected:
    Object& AddEntry(const Object& pattern, std::string levelId);  // named after its level
    void ShowEntries();  // makes it the current view, at its start or at the scene that was just watched

private:
    std::string _levelLeftFor;
};
