/*
 * Builds stations as JSON text in `things`, which `Load` writes into the scene, so they have to be
 * added before the level is loaded. Makers and cookers turn short recipe texts into the fields of
 * their component and pass through `Add`, which gives them a place in the row. The helpers for
 * items and the tray work on the level once it runs.
 */
#include "support/KitchenTest.h"

#include <sstream>

#include "world/stations/OperativeTarget.h"

namespace {

// Splits at whitespace of any length, so an empty text gives no words.
std::vector<std::string> WordsIn(std::string_view text) {
    std::istringstream words{std::string(text)};
    return {std::istream_iterator<std::string>(words), {}};
}

std::string RecipeJson(std::string_view input, std::string_view output) {
    return Concat(input.empty() ? "" : Concat(R"("input": ")", input, R"(", )"), R"("output": ")", output, "\"");
}

}  // namespace

void KitchenTest::Add(std::string_view name, std::string_view stationTemplate, std::string_view fields) {
    // Eight places lie two apart: station 0 stands at x = -7, station 7 at 7, and station 8 is
    // back at -7.
    const int place = _stations++;
    things += Concat(R"({"name": ")", name, R"(", "from": "Stations/)", stationTemplate, R"(", "position": [)",
                     place % 8 * 2 - 7, ", 4, 4], ", fields, "},\n");
}

void KitchenTest::AddItem(std::string_view name, ItemType type) {
    things += Concat(R"({"name": ")", name, R"(", "Item": {"inventorySprite": "Art/Items/tea", "type": ")",
                     EnumName(type), "\"}},\n");
}

void KitchenTest::AddMaker(std::string_view name, std::string_view recipes, std::string_view fields) {
    std::string list;
    for (const std::string& recipe : WordsIn(recipes)) {
        // "Milk>Cocoa" gives the input "Milk" and the output "Cocoa"; ">Tea" has an empty input,
        // whose key `RecipeJson` leaves out. The arrow is required, as the split rests on it.
        const size_t arrow = recipe.find('>');
        list += "{" + RecipeJson(recipe.substr(0, arrow), recipe.substr(arrow + 1)) + "}, ";
    }
    Add(name, "Maker", Concat(R"("ItemMaker": {"recipes": [)", list, "]}, ", fields));
}

void KitchenTest::AddStocker(std::string_view name, std::string_view recipes, std::string_view stockerFields) {
    AddMaker(name, recipes, Concat(R"("Stocker": {)", stockerFields, "}"));
}

void KitchenTest::AddCooker(std::string_view name, std::string_view input, std::string_view output,
                            std::string_view cookerFields, ItemType outputType) {
    std::string children = Concat(R"({"name": ")", output, R"(", "from": "Stations/CookedDish", "Item": {"type": ")",
                                  EnumName(outputType), R"(", "inventorySprite": "Art/Items/cake"}})");
    // For the output "Cake" these are "RawCake" to "BurntCake", the names by which the recipe
    // below refers to them.
    for (const char* state : {"Raw", "Risen", "Brown", "Burnt"})
        children += Concat(R"(, {"name": ")", state, output, R"(", "from": "Stations/Dish"})");
    Add(name, "Cooker",
        Concat(R"("ItemCooker": {"cookerRecipes": [{)", RecipeJson(input, output), R"(, "raw": "Raw)", output,
               R"(", "stages": ["Risen)", output, R"(", "Brown)", output, R"("], "burned": "Burnt)", output, "\"}], ",
               cookerFields, R"(}, "children": [)", children, "]"));
}

Item* KitchenTest::ItemNamed(std::string_view name) {
    for (Item* item : Scenes::FindAll<Item>())
        if (item->object->name == name) return item;
    throw std::runtime_error(Concat("there is no item ", name));
}

// The old items go first, so the new ones are added in the order of the text. An unknown name
// throws when the inventory has already been emptied.
void KitchenTest::Carry(std::string_view items) {
    Operative& mara = Mara();
    while (mara.InventoryCount() > 0) mara.RemoveInventoryItem(mara.GetItemData(0).item);
    mara.SetVirtualItem(nullptr);
    mara.EventFailed();
    for (const std::string& name : WordsIn(items)) mara.AddInventoryItem(ItemNamed(name));
}

std::string KitchenTest::Tray() {
    std::vector<std::string> names;
    // Goes on past `InventoryCount` until a slot has no item; the slots from that count on get the
    // brackets.
    for (int slot = 0; const Item* item = Mara().GetItemData(slot).item; ++slot)
        names.push_back(slot < Mara().InventoryCount() ? item->object->name : "(" + item->object->name + ")");
    return Join(names, " ");
}

bool KitchenTest::Refused(std::string_view station) {
    return Part<OperativeTarget>(station).interactionType == InteractionType::NoNo;
}
