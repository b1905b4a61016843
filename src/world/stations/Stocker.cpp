/*
 * Keeps the count of a limited stock, shows it, and lets it grow over time while its restock rule
 * holds. Init has to come first: it works out the limits from the authored values and the
 * upgrades, and OnFrame does nothing before it. Increment changes the count without redrawing,
 * while Decrement and SetCounter redraw at once, so the displayed count can lag behind until
 * RefreshDisplay.
 */
#include "world/stations/Stocker.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "data/balance/BalanceManager.h"
#include "data/sheets/main/UpgradesSheet.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/skeletons/SkeletonRenderer.h"
#include "level/LevelManager.h"
#include "level/Minigame.h"
#include "world/operatives/Operative.h"
#include "world/orders/OrderManager.h"
#include "world/stations/ItemMaker.h"
#include "world/stations/OperativeTarget.h"
#include "world/stations/StockerCounter.h"

template class Registered<Stocker>;

void Stocker::Describe(Class<Stocker>& table) {
    table.Field<&Stocker::initialCount>();
    table.Field<&Stocker::maxCount>();
    table.Field<&Stocker::incrementValue>();
    table.Field<&Stocker::autoRestockType>();
    table.Field<&Stocker::autoRestockDelay>();
    table.Field<&Stocker::emptiedAtOnce>();
    table.Field<&Stocker::autoScheduleRestock>();
    table.Field<&Stocker::visibleWhenEmpty>();
    table.Field<&Stocker::meshRenderer>();
    table.Field<&Stocker::flyingItemsCountDependentOnIncrement>();
    table.Field<&Stocker::flyingItemDelay>();
}

void Stocker::OnCreated() {
    _counter = object->FindBelow<StockerCounter>();
    const std::string complaint = "Initial count for stocker: " + object->name;
    if (initialCount < 0) DebugManager::Log(complaint + " must be greater than 0");
    if (initialCount > maxCount) DebugManager::Log(complaint + " must be smaller than max count");
    initialCount = std::max(0, std::min(initialCount, maxCount));
}

void Stocker::Init() {
    // Stores the authored values on the first call and restores them on each call, so that
    // upgrades never add to earlier upgrades. If they turn a maxCount of 5 into 7, the next Init
    // begins from 5 again.
    if (!std::exchange(_initialized, true)) _usual = {initialCount, maxCount, incrementValue};
    std::tie(initialCount, maxCount, incrementValue) = _usual;
    ApplyUpgrades();
    _count = initialCount;
    RefreshDisplay();
}

void Stocker::ApplyUpgrades() {
    const auto balanced = [&](std::string_view parameter, int base) {
        return static_cast<int>(M::BM()->GetValue(parameter, object->name, base));
    };
    maxCount = balanced("restockExtraCapacity", maxCount);
    if (!C::IF_ENABLE_FREE_TO_PLAY) return;
    incrementValue = balanced("restockerIncrement", incrementValue);
    const auto& upgrades = M::MM()->upgradesSheet;
    // The base here is 1 and not the authored initialCount, which stays in use when the upgrade
    // does not exist for this station and level.
    if (upgrades && upgrades->UpgradeExists(Parameter::restockInitialCount, object->name, M::MM()->LevelID()))
        initialCount = balanced("restockInitialCount", 1);
}

void Stocker::Increment() {
    _autoRestockTimer = 0;
    // With 4 of 5 in stock and an increment of 3, the count becomes 5. The timer starts anew, so a
    // delay runs from the last change made here or in Decrement.
    _count = std::min(_count + incrementValue, maxCount);
    M::EM()->OnStockerRestocked(this);
}

void Stocker::Decrement(int value) {
    _autoRestockTimer = 0;
    _count -= value;
    RefreshDisplay();
    M::EM()->OnStockerDecrement(this);
}

void Stocker::TakeUnit() {
    if (!IsDestock()) Decrement(1);
}

void Stocker::SetCounter(int value) {
    _count = std::max(0, std::min(value, maxCount));
    RefreshDisplay();
}

void Stocker::RefreshDisplay() {
    const bool visible = visibleWhenEmpty || _count > 0;
    // The sprite also gives way to a counter that shows images, whereas the mesh follows the
    // visibility alone.
    if (auto* const sprite = object->Get<SpriteRenderer>())
        sprite->SetEnabled(visible && !(_counter && _counter->IfShowsImages()));
    if (meshRenderer) meshRenderer->SetEnabled(visible);
    _displayedCount = _count;
    if (_counter) _counter->Refresh(_displayedCount);
}

void Stocker::OnFrame() {
    if (!_initialized || !WantsRestock()) return;
    const auto* const station = object->Get<OperativeTarget>();
    if (!M::LM()->IsMainGameplayCurrent() || !M::LM()->currGameplay->IsActive() || !station) return;

    if (!_operative) _operative = M::LM()->GetOperativeByRole(station->Role());
    // While the operative is busy at this very station the timer stands still, but keeps what it
    // has gathered.
    if (!_operative || _operative->currentInteractiontarget == station) return;
    // The timer is compared before this frame's time is added. With a delay of 0 the stock
    // therefore gains one increment in each frame that gets here.
    if (_autoRestockTimer >= autoRestockDelay) {
        Increment();
        RefreshDisplay();
    }
    _autoRestockTimer += Time::Delta();
}

// None has no entry in the table, so such a stock never fills by itself. A Destock stock that has
// reached 0 stays there until something else raises it.
bool Stocker::WantsRestock() const {
    using enum AutoRestockType;
    using S = const Stocker&;
    // clang-format off
    static constexpr std::pair<AutoRestockType, bool (*)(S)> RULES[] = {
        {WhenNotFull,                            [](S s) { return s._count < s.maxCount; }},
        {WhenEmpty,                              [](S s) { return s._count == 0; }},
        {WhenEmptyAndNotInTray,                  [](S s) { return s._count == 0 && !s.IsInTray(); }},
        {WhenEmptyAndNotInTrayAndNeverDelivered, [](S s) { return s._count == 0 && !s.IsInTray() && !s.WasDelivered(); }},
        {Destock,                                [](S s) { return s._count > 0; }},
    };
    // clang-format on
    return std::ranges::any_of(RULES,
                               [&](const auto& rule) { return rule.first == autoRestockType && rule.second(*this); });
}

Items Stocker::Outputs() const {
    Items outputs;
    if (const auto* maker = object->Get<ItemMaker>())
        for (const Recipe& recipe : maker->recipes) outputs.push_back(recipe.output);
    return outputs;
}

bool Stocker::IsInTray() const {
    const Operative* const main = M::LM()->GetMainOperative();
    return main && main->HasItemFromList(Outputs());
}

// Without an ItemMaker there are no outputs, and the answer is false.
bool Stocker::WasDelivered() const {
    return std::ranges::any_of(Outputs(), [](const Item* item) { return Holds(M::OM()->deliveredItems, item); });
}
