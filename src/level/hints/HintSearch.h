#pragma once

#include <optional>
#include <vector>

#include "level/hints/HintScore.h"
#include "world/items/Item.h"

class Customer;
class ItemMaker;
class OperativeTarget;
class Order;
class OrderTarget;

// What to tap next, and for whose sake.
struct Hint {
    Component* target = nullptr;
    Customer* customer = nullptr;
};

// One search for the player's best next tap. It only reads the world.
class HintSearch {
public:
    explicit HintSearch(std::vector<Customer*> customers = {}) : _unchecked(std::move(customers)) {}

    // The first of the least satisfied; those without a heart are leaving, and do not count.
    static Customer* GetLowestSatisfactionCustomer(const std::vector<Customer*>& customers);

    static bool IsReadyToServe(const Order& order);  // all of it is on the tray

    // The service point of the first dirty place, and what it is cleaned with.
    static std::pair<OperativeTarget*, Item*> GetTargetToClean();

    // For this guest or, where nothing can be done for it, for the one in its way or the next in need.
    Hint GetObjectToHint(Customer* customer);

    // The next station on the way to one item of an order; with everything on the tray, the guest's place.
    OperativeTarget* GetOperativeTarget(const Order& order, Item* item, HintScore& score);

    // Goes back along the recipes to the first station whose input is at hand: HintSearch.Recipes.cpp. None when
    // `allowed` of the item are carried, or it is on its way.
    ItemMaker* GetFirstStepItemMaker(Item* item, HintScore& score, int allowed = 1);

    std::optional<bool> compoundItemInAssembly;  // when the search came by a dish in the making: it needs more steps

private:
    struct Source;

    Hint ForNextCustomer();
    Hint ForQueuingCustomer(Customer& customer);
    std::optional<Component*> GetStepToOpenPlace(Item* key);
    Component* GetFirstStepCleaningTarget(OrderTarget& place);
    Component* GetOperativeTargetByPriority(const Order& order);

    ItemMaker* StepBack(Item* wanted, HintScore& score, int allowed);
    ItemMaker* FollowRecipe(const Source& source, HintScore& score, int allowed);
    void ScoreCompound(const Source& source, HintScore& score);
    ItemMaker* GetRestockingStep(const Source& source, HintScore& score);

    std::vector<Customer*> _unchecked;  // each is looked at once, so guests who wait for each other end the search
    Items _path;                        // the items that are being traced, so that a ring of recipes ends it too
};
