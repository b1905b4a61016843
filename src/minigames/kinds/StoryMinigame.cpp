/*
 * Hands the base class a copy of the setup with the story's reward type, whatever type the caller
 * gave.
 */
#include "minigames/kinds/StoryMinigame.h"

void StoryMinigame::Prepare(const MinigameSetup& setup) {
    MinigameSetup story = setup;
    story.rewardType = RewardMinigameType::storyBasedMinigame;
    Minigame::Prepare(story);
}
