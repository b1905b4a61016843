#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "presentation/bubbles/BubbleTypes.h"
#include "world/items/Item.h"

class Customer;
class Mechanics;
class Operative;
class OrderTarget;

// What one guest has asked for, and how it was served. The guest owns it; everybody else holds a `Ref`.
class Order : public Tracked {
public:
    static std::shared_ptr<Order> Create();  // and lists it in the level's register

    // One available item of each group, in place of what was left.
    void Populate(const std::vector<std::string>& itemGroupNames);
    void AddItem(Item* item);
    void Renew();  // a finished order begins again, with the next items of its row

    void Activate();  // the guest begins to wait for it
    void Deactivate();
    void DisplayOrderBubble(std::optional<BubbleType> type = {});  // without a type, its own

    bool CanBeServed(const Operative& operative) const;
    Items GetItemsToServe(const Operative& operative) const;  // as far as the tray reaches, and what needs no carrying
    void Serve(Operative* operative);                         // takes these off the tray
    void ServeSingleItem(Operative* operative, Item* item);   // one that came flying
    void HandleServiceResult(int servedItems, bool minigameServed);
    void CompleteOrder(bool served, bool minigameServed);  // counts once
    void FailOrder() { complete = false; }

    // An order that is served by a minigame ends only when that has reported.
    void PlayMinigame(Mechanics& launcher, Operative* operative, Items items = {});
    bool OrderHasMinigame(const Operative& operative) const;  // among what would be served now
    bool IsAwaitingMinigame() const { return orderHasMinigame && !orderMinigameComplete; }
    void OrderMinigameIsFinishedSuccess(Operative* operative, const Items& items);
    void OrderMinigameIsFinishedFailed();

    bool IsQuick() const;                                // served now, it earns the bonus for that
    int GetItemCount(const Item* item) const;            // among those left
    bool ContainsItemName(std::string_view name) const;  // among all that were ever ordered
    std::string ToString() const;                        // "ORDER: Tea Bun"

    // Set by the script's row.
    Ref<Customer> customer;
    std::string orderTargetCategory, orderKeyName;
    BubbleType bubbleType = BubbleType::Hearts;

    Items allItems;  // also those of earlier renewals
    Items itemsLeft;
    Items itemsInFlight;  // of those left: a maker has sent them, and they have not landed yet
    int orderSize = 0;
    float timer = 0;                   // seconds that the guest has waited for it at this place
    bool timeTresholdReached = false;  // it is on the register's list of long-awaiting orders
    bool active = false, complete = false, success = false;
    bool isFullOrder = false;  // the first delivery brought everything
    bool orderHasMinigame = false, orderMinigameComplete = false;

private:
    void ServeItem(Operative* operative, Item* item);
    void ReportService(Operative* operative, const Items& items);
    void SetCustomConsumeTime(const Item& item);
    void EarnBonuses(const OrderTarget& place) const;

    bool _firstService = true;
    bool _giveFullOrderBonus = false;
    bool _minigameWon = false;
};
