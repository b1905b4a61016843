#pragma once

// What a minigame pays: score, a station's stock, premium currency, or nothing because it belongs to the story.
enum class RewardMinigameType {
    coinBasedMinigame,
    restockBasedMinigame,
    premiumCurrencyBasedMinigame,
    storyBasedMinigame,
};
