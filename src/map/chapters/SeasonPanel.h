#pragma once

#include <vector>

#include "data/records/SeasonData.h"
#include "engine/scene/Object.h"

class ChapterPanel;
class Image;
namespace Root {
class Text;
}

// The title page of a season on the chapters screen.
class SeasonPanel : public Component {
public:
    void Init(const SeasonData& season);  // one that the player has not reached keeps its subtitle and picture secret

    std::string displayName;
    std::vector<Ref<ChapterPanel>> episodePanels;

    Ref<Image> main;
    Ref<Root::Text> title, subtitle;

    static void Describe(Class<SeasonPanel>& table);
};
