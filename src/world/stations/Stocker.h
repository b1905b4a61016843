#pragma once

#include <tuple>

#include "world/items/Item.h"

class Operative;
class SkeletonRenderer;
class StockerCounter;

// When a stock fills up by itself. Destock counts the other way, like a bucket under a leak: it fills while it holds
// anything, and an operative empties it.
enum class AutoRestockType {
    None,
    WhenNotFull,
    WhenEmpty,
    WhenEmptyAndNotInTray,
    WhenEmptyAndNotInTrayAndNeverDelivered,
    Destock,
};

// The limited stock of the station on the same object.
class Stocker : public Component {
public:
    void Init();  // at the start of a level

    int Count() const { return _count; }
    int DisplayedCount() const { return _displayedCount; }  // while new units are flying in, still the old count
    bool IsDestock() const { return autoRestockType == AutoRestockType::Destock; }
    bool CanBeRestocked() const { return IsDestock() ? _count > 0 : _count < maxCount; }

    void Increment();           // up to the maximum; whoever calls it redraws
    void Decrement(int value);  // also below 0
    void TakeUnit();            // for one use of the station; a Destock stock keeps it
    void SetCounter(int value);
    void RefreshDisplay();

    int initialCount = 3, maxCount = 5;
    int incrementValue = 1;  // of one restock; a minigame that restocks it sets it to its stars
    AutoRestockType autoRestockType = AutoRestockType::None;
    float autoRestockDelay = 0;        // seconds
    bool emptiedAtOnce = false;        // a Destock stock, by one visit; else it loses its increment
    bool autoScheduleRestock = false;  // who restocks it goes on until it is full
    bool visibleWhenEmpty = true;
    Ref<SkeletonRenderer> meshRenderer;                // hidden with the station's sprite
    bool flyingItemsCountDependentOnIncrement = true;  // else one picture flies, however many came
    float flyingItemDelay = .1f;

    static void Describe(Class<Stocker>& table);

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    void ApplyUpgrades();
    bool WantsRestock() const;
    Items Outputs() const;
    bool IsInTray() const;
    bool WasDelivered() const;

    std::tuple<int, int, int> _usual;  // both counts and the increment without upgrades, for a rewind
    int _count = 0, _displayedCount = 0;
    float _autoRestockTimer = 0;
    bool _initialized = false;
    Ref<StockerCounter> _counter;
    Ref<Operative> _operative;
};
