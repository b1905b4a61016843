// Side objectives about stocks and goods.

#include "core/EventManager.h"
#include "core/M.h"
#include "engine/data/Class.h"
#include "level/LevelManager.h"
#include "level/objectives/SideObjective.h"
#include "world/items/Item.h"
#include "world/stations/ItemCooker.h"
#include "world/stations/Stocker.h"

// No stock may fall below a count.
class SideObjectiveMinimumStockerValue : public SideObjective {
public:
    // The lowest count still allowed.
    int minimumValue = 0;
    std::vector<std::string> stockerNames;  // none: all

    static void Describe(Class<SideObjectiveMinimumStockerValue>& table) {
        table.Base<SideObjective>();
        table.Field<&SideObjectiveMinimumStockerValue::minimumValue>();
        table.Field<&SideObjectiveMinimumStockerValue::stockerNames>();
    }

private:
    void Start() override {
        // The count is read when the event is raised. With a minimum of 2, a stock that reads 2
        // passes and one that reads 1 fails the objective. A stock that starts too low is not
        // noticed until something is taken from it.
        Forbid(Events().StockerDecrement,
               [this](Stocker* stocker) { return IsListed(stockerNames, stocker) && stocker->Count() < minimumValue; });
    }
};
template class Registered<SideObjectiveMinimumStockerValue>;

// No stock may rise above a count: the bucket under a leak must not run over.
class SideObjectiveMaximumStockerValue : public SideObjective {
public:
    // The highest count still allowed.
    int maximumValue = 0;
    std::vector<std::string> stockerNames;  // none: all

    static void Describe(Class<SideObjectiveMaximumStockerValue>& table) {
        table.Base<SideObjective>();
        table.Field<&SideObjectiveMaximumStockerValue::maximumValue>();
        table.Field<&SideObjectiveMaximumStockerValue::stockerNames>();
    }

private:
    void Start() override {
        // Looks at restocking alone, as that is when a stock can break this limit. With a maximum
        // of 3, a stock that reads 3 passes and one that reads 4 fails the objective.
        Forbid(Events().StockerRestocked,
               [this](Stocker* stocker) { return IsListed(stockerNames, stocker) && stocker->Count() > maximumValue; });
    }
};
template class Registered<SideObjectiveMaximumStockerValue>;

// Restock so many times.
class SideObjectiveRestockNStockers : public SideObjective {
public:
    // Has no effect while `countAllStockers` is set.
    std::string stockerName;
    bool countAllStockers = false;

    static void Describe(Class<SideObjectiveRestockNStockers>& table) {
        table.Base<SideObjective>();
        table.Field<&SideObjectiveRestockNStockers::stockerName>();
        table.Field<&SideObjectiveRestockNStockers::countAllStockers>();
    }

private:
    void Start() override {
        // One raise is one step, however many goods it brought: with a goal of 2, restocking the
        // same stocker twice is enough.
        CountEach(Events().StockerRestocked,
                  [this](Stocker* stocker) { return countAllStockers || IsNamed(stocker, stockerName); });
    }
};
template class Registered<SideObjectiveRestockNStockers>;

// Take so many of one item onto the tray.
class SideObjectivePickUpNItems : public SideObjective {
public:
    std::string itemName;  // or a group of the Orders worksheet, from which one is drawn

    static void Describe(Class<SideObjectivePickUpNItems>& table) {
        table.Base<SideObjective>();
        table.Field<&SideObjectivePickUpNItems::itemName>();
    }

private:
    void Start() override {
        // Compares the item itself and not its name, so it relies on `Prepare` having run before
        // `Start`. If no item was found there, `_item` is null and no pick counts.
        CountEach(Events().ItemPicked, [this](Operative*, Item* item) { return item && item == _item; });
    }

    void Prepare() override {
        // Drawn once per `Init` and kept, so that a group gives one item for the whole run and the
        // panel's icon can agree with what is counted.
        _item = M::LM()->GetOrderItem(itemName);
        // An icon that is already set is kept; the item's picture merely fills a gap.
        if (_item && !icon) icon = _item->GetInventorySprite();
    }

    Ref<Item> _item;
};
template class Registered<SideObjectivePickUpNItems>;

// Nothing may be thrown off the tray.
class SideObjectiveDontWasteItems : public SideObjective {
private:
    void Start() override {
        // The first item wasted fails the objective, whichever it is. The handler must still take
        // the item, because `Forbid` passes on what the event carries.
        Forbid(Events().ItemWasted, [](Item*) { return true; });
    }
};
template class Registered<SideObjectiveDontWasteItems>;

// Nothing may burn.
class SideObjectiveDontBurnItems : public SideObjective {
public:
    // Both lists have to match: with "pan" as the one cooker and no items, anything burnt on "pan"
    // is a failure and nothing burnt elsewhere is.
    std::vector<std::string> cookerNames, itemNames;  // none: all

    static void Describe(Class<SideObjectiveDontBurnItems>& table) {
        table.Base<SideObjective>();
        table.Field<&SideObjectiveDontBurnItems::cookerNames>();
        table.Field<&SideObjectiveDontBurnItems::itemNames>();
    }

private:
    void Start() override {
        Forbid(Events().CookerChangeState, [this](ItemCooker* cooker, CookerState state, const CookerRecipe* recipe) {
            // The event tells of other changes of state too, so those are sorted out first.
            return state == CookerState::Burned && IsListed(cookerNames, cooker) &&
                   IsListed(itemNames, recipe ? recipe->output.Get() : nullptr);
        });
    }
};
template class Registered<SideObjectiveDontBurnItems>;
