#pragma once

#include <map>
#include <vector>

#include "engine/base/Ref.h"

class Customer;
class Item;
class Object;
class OperativeTarget;
class Stocker;

using Dishes = std::vector<const Item*>;

// What a bubble over a guest asks for.
struct Wish {
    Ref<Customer> guest;
    Ref<OperativeTarget> station;  // where it is met
    Dishes dishes;                 // none: a service
    float hearts = 0;
};

// What a tutorial waits for. Nothing else can be done meanwhile.
struct Request {
    Ref<const Object> target;  // none: a tap anywhere
};

// What the screen tells at one look. This is all that the player knows of a level, beside its recipes.
struct Glance {
    // An order's bubble is away while it is being served, so those of the last glance are remembered.
    static Glance Take(const Glance& last);

    static std::optional<Request> AskedFor();  // none while no tutorial waits

    bool IsLinedUp(const OperativeTarget* station) const;
    bool ShowsWork() const;
    bool Serves(const OperativeTarget* job) const;

    std::vector<Wish> orders, bills;  // the fewest hearts first
    int guestsOnTheirWayToPay = 0;
    int guestsAtTheirMeal = 0;  // the last before they go to the till
    int guests = 0;             // who have yet to pay
    bool guestsWaitForAPlace = false;
    std::vector<OperativeTarget*> dirtyPlaces;
    std::vector<OperativeTarget*> calls;   // stations that ask for somebody: a bell, a key, a fire that is low
    std::vector<const Object*> finds;      // Skipper, and what else is hidden
    std::vector<const Object*> intruders;  // who stand where they should not

    OperativeTarget* building = nullptr;  // long work that is not finished

    Dishes inTheAir;
    Dishes tray;
    int traySize = 0;
    std::vector<OperativeTarget*> jobs, helpersJobs;  // the stations that blink, in the order of the taps
};
