#pragma once

#include "support/PlaceTest.h"
#include "world/items/Item.h"
#include "world/operatives/Operative.h"

// The yard, with stations of the test's own. They stand in a row, in the order in which they were added.
class KitchenTest : public PlaceTest {
protected:
    // `fields` are further keys of the object: Add("Oven", "Cooker", R"("ItemCooker": {…})").
    void Add(std::string_view name, std::string_view stationTemplate, std::string_view fields = {});
    void AddItem(std::string_view name, ItemType type = ItemType::Default);
    void AddMaker(std::string_view name, std::string_view recipes, std::string_view fields = {});  // "Milk>Cocoa >Tea"
    void AddStocker(std::string_view name, std::string_view recipes, std::string_view stockerFields);

    // It cooks for 4 s, is done for 8 and burns for 3. Its items are "Raw", "Risen", "Brown" and "Burnt" before the
    // output's name.
    void AddCooker(std::string_view name, std::string_view input, std::string_view output,
                   std::string_view cookerFields = {}, ItemType outputType = ItemType::Food);

    static Item* ItemNamed(std::string_view name);
    static void Carry(std::string_view items);  // exactly these, and nothing in the hand
    static std::string Tray();                  // "Tea Bun (Cake)": what is only predicted stands in brackets
    static bool Refused(std::string_view station);

private:
    int _stations = 0;
};
