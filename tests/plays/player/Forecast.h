#pragma once

#include "plays/player/Glance.h"

class ItemCooker;

// How things will stand when the jobs that are lined up are done.
struct Forecast {
    explicit Forecast(const Glance& glance);

    int StockOf(const Stocker& stocker) const;
    int Room() const;          // places on the tray, less those for what is cooking or being brought
    int RoomAllAlong() const;  // also while the jobs are being done

    Dishes tray;
    Dishes fromHelpers;        // they come when they come, so no serving is lined up on them
    Dishes cooking;            // or ready, with nobody sent for them
    std::vector<Wish> orders;  // what is left of them
    int traySize = 0;
    int fullestTray = 0;  // the most that it holds on the way

private:
    void Visit(OperativeTarget& station, Dishes& onto);
    void Serve(const OperativeTarget& station);
    void Fling(const Item* dish);

    std::map<const Stocker*, int> _stockChanges;
    const Item* _inHand = nullptr;  // a dish in the making
};

bool TakeOne(Dishes& from, const Item* dish);         // false when there is none
Dishes Without(Dishes dishes, const Dishes& others);  // one for each of the others
