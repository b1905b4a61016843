#pragma once

#include "engine/widgets/controls/PagedView.h"

// The pages of the bar. In free-to-play, the next button of the last page leads on to the next episode.
// A page that has a canvas is neither laid out nor drawn while it is out of sight.
class NavbarPagedView : public PagedView {
protected:
    void OnCreated() override;
    void OnAfterFrame() override;
    void UpdateButtons() override;

private:
    bool LeadsToNextEpisode() const;
    void OnNextClick();
};
