#pragma once

// What boosters, upgrades and level modifiers can change. The names are those that the worksheets use.
enum class Parameter {
    spawnActive,
    satisfactionDropFrozen,
    progressSpeed,
    cleaningTime,
    gameplaySpeed,
    satisfactionDropSpeed,
    simpleServiceDropSpeed,
    addHart,
    freeze,
    nextLevel,
    cookingTime,
    cookerDoneTime,
    checkoutCoinMultiplier,
    restockerIncrement,
    tipForOrder,
    unlockOrderTarget,
    extraTipForItem,
    addInventorySlots,
    restockExtraCapacity,
    cleanAll,
    restockInitialCount,
};
