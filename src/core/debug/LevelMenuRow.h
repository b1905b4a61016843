#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "level/TimelineType.h"

class Button;
class Image;
class Text;
struct LevelSheetData;

// A level in the list: its awards, and buttons that open its briefing.
class LevelMenuRow : public Component {
public:
    void Init(const LevelSheetData& row);

    Ref<Text> levelLabel, debugLevelLabel;
    std::vector<Ref<Image>> stars;
    Ref<Image> racoon, diamond;  // the critter and the crown, each in a parent of its own
    Ref<Button> introButton, playButton, outroButton;
    std::vector<Ref<Button>> difficultyButtons;  // in free-to-play: easy, medium, hard, replayable

    static void Describe(Class<LevelMenuRow>& table);

private:
    void ShowAwards(std::string_view levelId);
    void Wire(Button& button, const std::string& levelId, int difficulty, TimelineType timeline);
};
