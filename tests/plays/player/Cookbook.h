#pragma once

#include <vector>

class Item;
class ItemCooker;
class OperativeTarget;
class Stocker;

// How the recipes of the place go, as its first guests teach them.
namespace Cookbook {

using Route = std::vector<OperativeTarget*>;  // stations, in the order in which they are tapped

// Ends with the item on the tray or, where `CookerOf` names one, with that cooker started. Empty when there is no way.
Route RouteTo(const Item* item);
ItemCooker* CookerOf(const Item* item);
const Item* BaseOf(const Item* dish);  // what the route's last station turns into the dish

Route RouteToRefill(const Stocker& stock);
std::vector<Stocker*> Stocks();  // those that an operative can refill

}  // namespace Cookbook
