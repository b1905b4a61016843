/*
 * Names the events that can have a sound, in three enums joined by one variant, so that a caller
 * passes a marker of whichever group in one parameter and `SoundConfig` reads the group from its
 * type to find the right map.
 */
#pragma once

#include <variant>

// What a sound stands for. A `SoundConfig` tells which clips that means.
// clang-format off
enum class UISoundMarker {
    // Starts at 1, so that a default `SoundMarker`, which holds a `UISoundMarker` of 0, equals
    // none of the names.
    buttonClick = 1, buttonHover, popupShow, popupHide, bubblePopUp, summaryStar1, summaryStar2, summaryStar3,
    summaryDiamond, summaryCritter, summaryCoin, levelButtonUnlock, sideObjectivePopupToggle, navbarPopupStar,
    navbarPopupCritter, navbarPopupDiamond, lastCustomer, summaryLevelComplete,
};

enum class GameSoundMarker {
    operativeWalk, targetAdded, itemPick, gameFinished, useCash, useCooker, useStocker, useRestocker, useMaker,
    customerServe, customerServeFull, customerWalk, customerThink, cleanTable, combo, critterFound, star1Reached,
    star2Reached, star3Reached, orderComplete, orderFail, customerOrder, customerCheckout, cookerCookingDrink,
    cookerDoneDrink, cookerBurnedDrink, cookerCookingFood, cookerDoneFood, cookerBurnedFood, cookerCookingText,
    cookerDoneText, cookerBurnedText, cookerCookingVirtual, cookerDoneVirtual, cookerBurnedVirtual,
    cookerCookingDefault, cookerBurndedDefault, cookerDoneDefault, cookerDoneLoop, compoundStartDrink, compoundAddDrink,
    compoundStartFood, compoundAddFood, compoundStartText, compoundAddText, orderTargetSpawn, orderTargetDespawn,
    sideObjectiveSuccess, sideObjectiveFail, progressBarFullProgress, levelFailed, hiddenObjectFound, customerConsume,
};

// `gearPlacePickup` and `operativeWalk` are both 0, so a number without its enum does not tell
// which sound is meant.
enum class MinigameSoundMarker {
    gearPlacePickup, gearRotation, pipeRotation, pipeWaterFlow, colorPick, mastermindComplete, sliderSlide,
    sliderTargetHit, sliderObstacleHit, sliderCrushableObjectHit, differenceClick, aimGunShot, objectComplete,
    buttonSequenceClick,
};
// clang-format on

using SoundMarker = std::variant<UISoundMarker, GameSoundMarker, MinigameSoundMarker>;
