#include "meta/economy/PurchaseManager.h"

#include "core/debug/DebugManager.h"
#include "engine/data/Class.h"

template class Registered<PurchaseManager>;

OrderedMap<std::string, int> PurchaseManager::DecodeContentToString(const std::vector<std::string>& entries) {
    OrderedMap<std::string, int> amounts;
    for (const std::string& entry : entries) {
        const auto parts = Split(entry, '_');
        if (const auto amount = parts.size() > 1 ? ParseInt(parts[1]) : std::nullopt) {
            amounts.Set(parts[0], *amount);
        } else {
            DebugManager::PromptError(Concat("Reward content without an amount: ", Quoted(entry)));
        }
    }
    return amounts;
}
