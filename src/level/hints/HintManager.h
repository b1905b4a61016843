#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "level/hints/HintScore.h"

class Customer;
class HintPoint;
class HintPointer;
class Item;
class OperativeTarget;
class Order;

// With more guests than `customerCount`, hints begin when one of them is down to `satisfactionValue` hearts.
struct SatisfactionThreshold {
    int customerCount = 0;
    float satisfactionValue = 0;

    static void Describe(Class<SatisfactionThreshold>& table);
};

// Points at what to do next for the guest who is closest to leaving. What that is, `HintSearch` finds; this decides
// when a hint is looked for, shown and hidden.
class HintManager : public Component {
public:
    void Init();   // just before the gameplay
    void Clear();  // after it
    bool Initialized() const { return _initialized; }

    void ShowHint(Component* target, Customer* customer, bool show);  // at once
    void HideHint();
    void SetHintCooldown(float seconds) { _cooldownLeft = seconds; }  // until the next is looked for
    void DisableHints() { HideHint(); }
    void EnableHints() {}            // they come back by themselves
    void ToggleHints(bool enabled);  // the player's choice, which the profile keeps
    Object* HintedObject() const;    // none while no hint shows

    // The next station on the way to one item of an order, or none; what it scores is added to `score`.
    OperativeTarget* GetOperativeTarget(const Order& order, Item* item, HintScore& score);
    float GetSatisfactionTreshold() const;

    void RegisterHintPoint(Object* target, HintPoint* point);  // the first for an object counts
    HintPoint* GetHintPoint(const Component* target) const;
    int Round() const { return _round; }  // grows with every `Init`, which forgets the points

    // For developers: HintManager.Autoplay.cpp. Hints come without a pause and are tapped, stories are skipped, and
    // one level follows the other.
    void Autoplay();
    void AutoplayOff();

    std::vector<SatisfactionThreshold> satisfactionThresholds;
    float hintTimeCooldown = .5f;     // seconds from hiding a hint until the next is looked for
    float hintSpawnDelay = .5f;       // seconds from choosing a hint until it shows
    Ref<Object> hintPointerPrefab;    // in the world
    Ref<Object> UIhintPointerPrefab;  // on the interface, for tutorials

    static void Describe(Class<HintManager>& table);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    struct Request {
        Ref<Component> target;
        Ref<Customer> customer;
        float secondsLeft = 0;
    };

    void SubscribeToHidingEvents();
    void HideHintAt(const Component* subject);
    void HideHintFor(const Customer* customer);
    bool IsWanted() const;
    bool IsShowing() const;
    bool IsStale() const;
    bool HintCooldownExpired() const { return _cooldownLeft <= 0; }
    void AdvanceTimers();
    void ClearTimers();
    void LookForHint();

    void SubscribeAutoplay();
    bool IsAutoplaying() const;
    Routine AutoplaySkipTimeline();
    Routine AutoplayLoadCurrentLevel();

    Ref<HintPointer> _hintPointer;
    std::map<const Object*, Ref<HintPoint>> _hintPoints;
    float _cooldownLeft = 0;               // seconds
    std::optional<Request> _request;       // a hint that is chosen, and waits to be shown
    bool _compoundItemInAssembly = false;  // the steps of one dish are hinted without a pause
    bool _hintsEnabled = true;
    bool _initialized = false;
    int _round = 0;
    float _autoplayStoredCooldown = 0, _autoplayStoredSpawnDelay = 0;
    std::string _autoplayLevel;
};
