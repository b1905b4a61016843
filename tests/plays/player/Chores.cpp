#include "plays/player/Chores.h"

#include "core/M.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "level/objectives/SideObjective.h"
#include "plays/player/Cookbook.h"
#include "presentation/hud/HUD.h"
#include "presentation/hud/IngameMenu.h"
#include "presentation/hud/InventoryView.h"
#include "presentation/hud/ItemView.h"
#include "ui/UIManager.h"
#include "world/stations/CheckoutRegister.h"
#include "world/stations/ItemCooker.h"
#include "world/stations/OperativeTarget.h"
#include "world/stations/Stocker.h"

namespace {

constexpr float FEW_HEARTS = 2;       // such a guest goes before everything
constexpr float HEARTS_A_JOB = .25f;  // what they may lose during one

constexpr std::pair<std::string_view, bool Aims::*> AIMS[] = {
    {"SideObjectiveFullOrdersOnly", &Aims::wholeOrdersOnly},
    {"SideObjectiveDontWasteItems", &Aims::wasteNothing},
    {"SideObjectiveRestockNStockers", &Aims::keepStocksFull},
    {"SideObjectiveMinimumStockerValue", &Aims::keepStocksFull},
    {"SideObjectiveMinimumStockerValue", &Aims::leaveTheLast},
    {"SideObjectiveDontCheckoutWithLessThanNHearts", &Aims::billAtOnce},
    {"SideObjectivesEarnNBonusesOfType", &Aims::gatherAtTill},
    {"SideObjectiveMoveBeforeTimeout", &Aims::keepMoving},
    {"SideObjectiveDoNInteractionsInARow", &Aims::serveInARow},
};

Taps TapsOn(const Cookbook::Route& route) {
    Taps taps;
    for (const OperativeTarget* station : route) taps.push_back(station->object);
    return taps;
}

Taps FirstOf(const std::vector<const Object*>& objects) { return objects.empty() ? Taps{} : Taps{objects.front()}; }

bool IsHelpers(const OperativeTarget& station) {
    return station.Role() != OperativeRole::Main && M::LM()->GetOperativeByRole(station.Role());
}

// A dish that is made of another, and is not among those at hand, begins as that other.
Dishes AsFetched(Dishes dishes, Dishes atHand) {
    for (const Item*& dish : dishes)
        if (!TakeOne(atHand, dish) && Cookbook::BaseOf(dish)) dish = Cookbook::BaseOf(dish);
    return dishes;
}

bool IsMadeByHelper(const Item* dish) {
    const Cookbook::Route route = Cookbook::RouteTo(dish);
    return !route.empty() && IsHelpers(*route.front());
}

Dishes AllWanted(const Forecast& forecast) {
    Dishes wanted;
    for (const Wish& order : forecast.orders) wanted.insert(wanted.end(), order.dishes.begin(), order.dishes.end());
    return AsFetched(wanted, forecast.tray);
}

Dishes StillToMake(const Forecast& forecast) {
    return Without(Without(Without(AllWanted(forecast), forecast.tray), forecast.fromHelpers), forecast.cooking);
}

// By way of a refill, where a stock on the way will be empty.
Taps TapsToMake(const Item* dish, const Situation& now) {
    const Cookbook::Route route = Cookbook::RouteTo(dish);
    for (const OperativeTarget* station : route) {
        const Stocker* const stock = station->object->Get<Stocker>();
        if (stock && now.forecast.StockOf(*stock) <= now.aims.leaveTheLast)
            return TapsOn(Cookbook::RouteToRefill(*stock));
        if (stock && stock->Count() <= 0 && !now.glance.helpersJobs.empty()) return {};  // a helper is refilling it
    }
    return TapsOn(route);
}

Taps ChaseIntruder(const Situation& now) { return FirstOf(now.glance.intruders); }
Taps PickUpFind(const Situation& now) { return FirstOf(now.glance.finds); }

// A dish that is tapped in time does not burn, so one for which the tray has no room is tapped all the same.
template <bool BY_HELPER>
Taps EmptyCooker(const Situation& now) {
    for (const ItemCooker* cooker : M::LM()->itemCookers) {
        const OperativeTarget* const station = cooker ? cooker->GetStation() : nullptr;
        if (!station || !cooker->GetCookedItem() || IsHelpers(*station) != BY_HELPER || now.glance.IsLinedUp(station))
            continue;
        const Forecast& forecast = now.forecast;
        const int room = (BY_HELPER ? forecast.RoomAllAlong() : forecast.Room()) + std::ssize(forecast.cooking);
        const Dishes missing = Without(Without(AllWanted(forecast), forecast.tray), forecast.fromHelpers);
        const bool isWanted = std::ranges::count(missing, cooker->GetCookedItem()) > 0;
        if (cooker->IsTimerRunning() || (isWanted && room > 0)) return {station->object};
    }
    return {};
}

template <bool BY_HELPER>
Taps StartCooker(const Situation& now) {
    if (now.forecast.RoomAllAlong() <= 0) return {};
    for (const Item* dish : StillToMake(now.forecast)) {
        const ItemCooker* const cooker = Cookbook::CookerOf(dish);
        if (!cooker || cooker->currentSate != CookerState::Idle || now.glance.IsLinedUp(cooker->GetStation())) continue;
        const Cookbook::Route route = Cookbook::RouteTo(dish);
        if (!route.empty() && IsHelpers(*route.front()) == BY_HELPER) return TapsToMake(dish, now);
    }
    return {};
}

template <bool BY_HELPER>
Taps FirstNotLinedUp(const std::vector<OperativeTarget*>& stations, const Situation& now) {
    for (const OperativeTarget* station : stations)
        if (IsHelpers(*station) == BY_HELPER && !now.glance.IsLinedUp(station)) return {station->object};
    return {};
}

template <bool BY_HELPER>
Taps AnswerCall(const Situation& now) {
    return FirstNotLinedUp<BY_HELPER>(now.glance.calls, now);
}

Taps SendHelperToClean(const Situation& now) { return FirstNotLinedUp<true>(now.glance.dirtyPlaces, now); }

// The helper goes on to a dish's later stations unasked.
Taps SendHelperToMake(const Situation& now) {
    if (now.forecast.traySize - now.forecast.fullestTray <= std::ssize(now.forecast.fromHelpers)) return {};
    for (const Item* dish : StillToMake(now.forecast)) {
        if (Cookbook::CookerOf(dish) || !IsMadeByHelper(dish)) continue;
        const OperativeTarget* const first = Cookbook::RouteTo(dish).front();
        if (!now.glance.IsLinedUp(first)) return {first->object};
    }
    return {};
}

Taps SendHelperToServe(const Situation& now) {
    for (const Wish& order : now.forecast.orders)
        if (IsHelpers(*order.station) && std::ranges::all_of(order.dishes, &Item::NeedsNoCarrying))
            return {order.station->object};
    return {};
}

// Turns what is on the tray into the dish that is wanted.
Taps Finish(const Situation& now) {
    Dishes spare = now.forecast.tray;
    for (const Wish& order : now.forecast.orders) {
        for (const Item* dish : order.dishes) {
            if (TakeOne(spare, dish) || !TakeOne(spare, Cookbook::BaseOf(dish))) continue;
            if (const Taps taps = TapsToMake(dish, now); !taps.empty()) return {taps.back()};
        }
    }
    return {};
}

// What flies to its guest needs no room on the tray.
Taps Fling(const Situation& now) {
    for (const Item* dish : AllWanted(now.forecast))
        if (dish->type == ItemType::AutoServe) return TapsToMake(dish, now);
    return {};
}

Taps Build(const Situation& now) {
    return now.glance.building && now.glance.jobs.empty() ? Taps{now.glance.building->object} : Taps{};
}

// A full stock refuses, but the walk there counts.
Taps Potter(const Situation& now) {
    const auto stocks = Cookbook::Stocks();
    if (!now.aims.keepMoving || !now.glance.jobs.empty() || stocks.empty()) return {};
    return TapsOn(Cookbook::RouteToRefill(*stocks.front()));
}

Taps TakeMoney(const Situation& now) {
    for (const Wish& bill : now.glance.bills)
        if (!now.glance.IsLinedUp(bill.station)) return {bill.station->object};
    return {};
}

Taps TakeMoneyOfTheImpatient(const Situation& now) {
    const auto& bills = now.glance.bills;
    if (bills.empty()) return {};
    const float heartsOnArrival = bills.front().hearts - HEARTS_A_JOB * now.glance.jobs.size();
    const CheckoutRegister* const till = M::LM()->GetCheckoutRegister();
    const bool isTillFull = till && bills.size() >= till->checkoutLines.size();
    return isTillFull || now.aims.billAtOnce || heartsOnArrival < FEW_HEARTS ? TakeMoney(now) : Taps{};
}

// Worth more when several pay at once.
Taps TakeMoneyUnlessMoreAreComing(const Situation& now) {
    const Glance& glance = now.glance;
    const bool waitsForAnyone = now.aims.gatherAtTill && glance.bills.size() == 1 && glance.guests > 1;
    const bool waitsForNext = now.pace.playsForBonuses && glance.guestsOnTheirWayToPay + glance.guestsAtTheirMeal > 0;
    return waitsForAnyone || waitsForNext ? Taps{} : TakeMoney(now);
}

// The next dish of the most pressing order that is not on the tray yet, and whose dishes all fit there.
Taps Fetch(const Situation& now) {
    const Forecast& forecast = now.forecast;
    Dishes spare = forecast.tray, coming = forecast.fromHelpers;
    coming.insert(coming.end(), forecast.cooking.begin(), forecast.cooking.end());
    int room = forecast.Room();
    bool isRoomAwaited = false;  // then only orders that are begun may take any, for they will free it
    for (const Wish& order : forecast.orders) {
        Dishes missing = AsFetched(order.dishes, spare);
        std::erase_if(missing, [&](const Item* dish) { return TakeOne(spare, dish) || TakeOne(coming, dish); });
        const bool isLargerThanTray = std::ssize(order.dishes) > forecast.traySize;
        const bool fits = std::ssize(missing) <= room || (isLargerThanTray && room > 0);
        const bool isBegun = missing.size() < order.dishes.size();
        isRoomAwaited |= !fits && std::ssize(Without(forecast.tray, AllWanted(forecast))) == 0;
        if (!fits || (isRoomAwaited && !isBegun)) continue;
        for (const Item* dish : missing)
            if (Taps taps = Cookbook::CookerOf(dish) || IsMadeByHelper(dish) ? Taps{} : TapsToMake(dish, now);
                !taps.empty())
                return taps;
        room -= std::ssize(missing);  // kept for what has yet to be cooked
    }
    return {};
}

Taps ServeFirst(const Situation& now, auto isWorthTheWay) {
    for (const Wish& order : now.forecast.orders) {
        Dishes missing = Without(order.dishes, now.forecast.tray);
        std::erase_if(missing, [](const Item* dish) { return dish->NeedsNoCarrying(); });
        const bool bringsSome = missing.size() < order.dishes.size();
        if (missing.empty() || (bringsSome && !now.aims.wholeOrdersOnly && isWorthTheWay(order)))
            return {order.station->object};
    }
    return {};
}

// For a series: nothing is served before two orders are on the tray, unless somebody is about to leave.
bool GathersOrders(const Situation& now) {
    const auto& orders = now.forecast.orders;
    if (!now.aims.serveInARow || orders.empty() || orders.front().hearts < FEW_HEARTS) return false;
    if (!now.glance.jobs.empty() && now.glance.Serves(now.glance.jobs.back())) return false;
    Dishes tray = now.forecast.tray;
    return std::ranges::count_if(orders, [&](const Wish& order) {
               const Dishes left = Without(tray, order.dishes);
               const bool isReady = left.size() + order.dishes.size() == tray.size();
               if (isReady) tray = left;
               return isReady;
           }) < 2;
}

// A part of an order refills a heart, and makes room on the tray.
Taps Serve(const Situation& now) {
    if (GathersOrders(now)) return {};
    return ServeFirst(now, [&](const Wish& order) {
        return !now.pace.bringsWholeOrders || (order.hearts < 1 && !now.glance.IsLinedUp(order.station));
    });
}

Taps ServeWhatIsThere(const Situation& now) {
    const Forecast& forecast = now.forecast;
    const bool isTrayFull = std::ssize(forecast.tray) == forecast.traySize;
    if (!isTrayFull && GathersOrders(now)) return {};  // the next guest may make it a series
    const bool isStuck = forecast.fromHelpers.empty() && now.glance.helpersJobs.empty() && now.glance.jobs.empty() &&
                         (isTrayFull || forecast.cooking.empty());
    return ServeFirst(now, [&](const Wish&) { return isStuck; });
}

Taps Clean(const Situation& now) { return FirstNotLinedUp<false>(now.glance.dirtyPlaces, now); }

// One at a time for those who wait, and all before the last guest has paid, for a clean place earns a bonus.
Taps CleanIfPressing(const Situation& now) {
    const Glance& glance = now.glance;
    const bool allArePaying = glance.guests == std::ssize(glance.bills) + glance.guestsOnTheirWayToPay;
    const bool ordersCanWait = now.forecast.orders.empty() || now.forecast.orders.front().hearts >= FEW_HEARTS;
    const bool makesRoom = glance.guestsWaitForAPlace && ordersCanWait &&
                           !std::ranges::any_of(glance.dirtyPlaces, std::bind_front(&Glance::IsLinedUp, &glance));
    return makesRoom || (allArePaying && now.pace.playsForBonuses) ? Clean(now) : Taps{};
}

// What can wait is not lined up far ahead, where it would stand in the way of the next order.
template <Chore CHORE>
Taps WithTimeToSpare(const Situation& now) {
    return now.glance.jobs.size() <= 1 ? CHORE(now) : Taps{};
}

Taps Refill(const Situation& now) {
    for (const Stocker* stock : Cookbook::Stocks()) {
        const int enough = now.aims.keepStocksFull ? stock->maxCount : now.pace.playsForBonuses ? 2 : 1;
        if (now.forecast.StockOf(*stock) < enough) return TapsOn(Cookbook::RouteToRefill(*stock));
    }
    return {};
}

// What a guest who has left had ordered may be in the way of everything else.
Taps ThrowAway(const Situation& now) {
    const Dishes unwanted = Without(now.forecast.tray, AllWanted(now.forecast));
    if (now.aims.wasteNothing || !now.glance.jobs.empty() || now.forecast.orders.empty() || unwanted.empty()) return {};
    if (now.forecast.Room() >= std::ssize(Without(now.forecast.orders.front().dishes, now.forecast.tray))) return {};
    InventoryView& strip = *M::UI()->gamePlayMenu->currentHUD->object->FindBelow<InventoryView>();
    if (strip.GetItemViewIsRemovingItem()) return {};
    return {strip.itemViews.at(std::ranges::find(now.glance.tray, unwanted.front()) - now.glance.tray.begin())->object};
}

constexpr Chore SIDE_CHORES[] = {ChaseIntruder,    EmptyCooker<true>, StartCooker<true>, SendHelperToServe,
                                 SendHelperToMake, PickUpFind,        AnswerCall<true>,  SendHelperToClean};

constexpr Chore MAIN_CHORES[] = {
    EmptyCooker<false>,
    StartCooker<false>,
    TakeMoneyOfTheImpatient,
    Serve,
    CleanIfPressing,
    AnswerCall<false>,
    Finish,
    Fling,
    Fetch,
    ServeWhatIsThere,
    WithTimeToSpare<TakeMoneyUnlessMoreAreComing>,
    WithTimeToSpare<Clean>,
    WithTimeToSpare<Refill>,
    ThrowAway,
    Build,
    Potter,
};

constexpr Chore MATES_CHORES[] = {TakeMoney, AnswerCall<false>, Clean, Refill};

}  // namespace

Aims Aims::OfLevel() {
    Aims aims;
    const SideObjective* const objective = M::LM()->MainGameplay()->currentSideObjective;
    for (const auto& [kind, aim] : AIMS)
        if (objective && !objective->IsComplete() && objective->Type().name == kind) aims.*aim = true;
    return aims;
}

std::span<const Chore> SideChores() { return SIDE_CHORES; }
std::span<const Chore> MainChores() { return MAIN_CHORES; }
std::span<const Chore> MatesChores() { return MATES_CHORES; }
