/*
 * Gathers the recipes of the stations in the scenes as receipts and folds those with the same
 * output into one front receipt per item, linked by `source` to the one that supplies it. Where
 * two cannot be linked, a warning names the rivals and the first known stays in front. Once all
 * are joined, a second pass looks for stocks that neither restock themselves nor have a supplier.
 * The receipts last only for the call, so the reports are all that remains.
 */
#include "level/hints/RecipeTree.h"

#include <map>

#include "core/debug/DebugManager.h"
#include "engine/base/Strings.h"
#include "engine/scene/Scenes.h"
#include "world/stations/ItemCooker.h"
#include "world/stations/Stocker.h"

namespace {

struct HintReceipt {
    const ItemMaker* target;
    const Recipe* recipe;
    bool cooked;
    const HintReceipt* source = nullptr;  // which supplies this one
};

// Null is accepted because a front receipt may still have no source when that source is reported
// as a rival.
std::string ReceiptText(const HintReceipt* receipt) {
    if (!receipt) return "(none)";
    const auto& [input, output] = *receipt->recipe;
    return Concat(receipt->target->object->name, "(", input ? input->object->name : " ", ", ",
                  output ? output->object->name : "", ")");
}

void WarnOfRivals(std::string_view complaint, const HintReceipt* one, const HintReceipt* other) {
    DebugManager::PromptWarning(Concat(complaint, " ", ReceiptText(one), " <-> ", ReceiptText(other)));
}

std::vector<HintReceipt> CollectReceipts() {
    std::vector<HintReceipt> receipts;
    for (const ItemMaker* maker : Scenes::FindAll<ItemMaker>())
        for (const Recipe& recipe : maker->recipes) receipts.push_back({maker, &recipe, false});
    for (const ItemCooker* cooker : Scenes::FindAll<ItemCooker>())
        for (const Recipe& recipe : cooker->cookerRecipes) receipts.push_back({cooker, &recipe, true});
    return receipts;
}

// Two receipts give one item. That is sound where one supplies the other, which is then the one to fetch from.
HintReceipt* JoinReceipts(HintReceipt* known, HintReceipt* added) {
    constexpr auto TWO_COOKERS = "Remove one of concurent cooking recipes";
    const auto supply = [](HintReceipt* front, const HintReceipt* source) {
        front->source = source;
        return front;
    };

    if (known->cooked != added->cooked) {
        const auto [cooked, plain] = known->cooked ? std::pair(known, added) : std::pair(added, known);
        // The plain receipt goes in front of the cooked one, whichever came first, but only while
        // it has no source yet.
        if (!plain->source) return supply(plain, cooked);
        WarnOfRivals(TWO_COOKERS, cooked, plain->source);
        return known;
    }

    const bool knownIsStocked = known->target->GetStocker(), addedIsStocked = added->target->GetStocker();
    if (known->cooked) {
        WarnOfRivals(TWO_COOKERS, added, known);
    } else if (knownIsStocked != addedIsStocked) {
        // With a stocker at only one of the two stations, that one goes in front and the other
        // supplies it.
        return knownIsStocked ? supply(known, added) : supply(added, known);
    } else if (knownIsStocked) {
        WarnOfRivals("Concurent cooking recipes(hint fixates on one of them)", added, known->source);
    } else {
        WarnOfRivals("Remove one of concurent recipes", added, known);
    }
    return known;
}

}  // namespace

void CreateReceiptTree() {
    // The map and each `source` point into this vector, so it must not grow from here on.
    std::vector<HintReceipt> receipts = CollectReceipts();
    std::map<const Item*, HintReceipt*> itemSources;
    for (HintReceipt& receipt : receipts) {
        if (!receipt.recipe->output) {
            DebugManager::PromptWarning(ReceiptText(&receipt) + " output is empty. Check if ItemMaker is needed.");
            continue;
        }
        // A new slot holds null, so an item's first receipt becomes its front; later ones are
        // joined, and the reference writes the result back into the map.
        HintReceipt*& front = itemSources[receipt.recipe->output];
        front = front ? JoinReceipts(front, &receipt) : &receipt;
    }

    for (const HintReceipt& receipt : receipts) {
        const Stocker* const stock = receipt.target->GetStocker();
        if (!stock || stock->autoRestockType != AutoRestockType::None || receipt.source) continue;
        if (!itemSources.contains(receipt.target->GetItem()))
            DebugManager::PromptError("There is no way to restock " + stock->object->name);
    }
}
