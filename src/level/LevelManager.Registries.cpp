#include "level/LevelManager.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "data/balance/BalanceManager.h"
#include "data/sheets/level/CustomerSheet.h"
#include "data/sheets/level/OrdersSheet.h"
#include "engine/scene/Scenes.h"
#include "level/MinigameTimeManagement.h"
#include "level/hints/HintManager.h"
#include "level/props/Stageable.h"
#include "level/props/Togglable.h"
#include "level/timeline/Timeline.h"
#include "map/navbar/NavbarPopup.h"
#include "ui/UIManager.h"
#include "world/actors/Actor.h"
#include "world/customers/Customer.h"
#include "world/customers/Follower.h"
#include "world/customers/StoryCustomer.h"
#include "world/items/Item.h"
#include "world/items/ItemCatalogue.h"
#include "world/operatives/Operative.h"
#include "world/stations/CheckoutRegister.h"

namespace {

// What an earlier run of the scene has switched off stays in the registry. Of two with one name the first does.
template <class T>
void AddAllByName(LevelManager::ByName<Ref<T>>& registry, void (*report)(std::string), std::string_view complaint) {
    std::erase_if(registry, [](const auto& entry) { return !entry.second; });
    for (T* found : Scenes::FindAll<T>()) {
        const auto entry = registry.try_emplace(found->object->name, found).first;
        if (entry->second != found) report(Concat(complaint, entry->first));
    }
}

const ItemCatalogue& Built(const std::shared_ptr<ItemCatalogue>& catalogue) {
    if (!catalogue) throw std::logic_error("Item Catalogue has not been initialized");
    return *catalogue;
}

// The loader gathers each scene below one more object.
bool StandsInLocation(const Object& thing, int location) {
    for (const Object* above = &thing; above; above = above->Parent())
        if (MainManager::SplitLocationName(above->name) == location) return true;
    return false;
}

}  // namespace

// The actors that stand in the scene stay registered.
void LevelManager::Clear() {
    _nextStep.Stop();
    for (Timeline* timeline : object->GetAll<Timeline>()) {
        timeline->TearDown();
        timeline->Destroy();
    }
    for (const auto& [name, actor] : std::exchange(spawnedActors, {}))
        if (actor) actor->Destroy();

    previousTimelineType = TimelineType::None;
    gameplayStarted = winIsSaved = themeChanged = boosterWasUsed = storyBubble = minigameIsActive = false;
    operatives = {};
    customersGoingToDespawn.clear();
    leftoverCustomers.clear();
    itemCatalogue = nullptr;
    showTutorial.reset();
    _checkoutRegister = nullptr;
    if (NavbarPopup* const navbar = M::UI()->navbarPopup) navbar->scoreAnimated = false;
    M::HM()->Clear();

    ClearCurrentGameplay();
    if (_mainGameplay && !IsMainGameplayCurrent()) _mainGameplay->Clear();
}

void LevelManager::RegisterProps() {
    for (Stageable* prop : stageables)
        if (prop) prop->object->SetActive(true);
    const std::vector<Stageable*> staged = Scenes::FindAll<Stageable>();
    stageables.assign(staged.begin(), staged.end());

    AddAllByName(togglableObjects, DebugManager::PromptWarning, "TOGGLABLE: two togglables the same name ");
    ResetTogglables();
}

void LevelManager::ResetTogglables() {
    for (const auto& [name, togglable] : togglableObjects)
        if (togglable) togglable->Init();
}

void LevelManager::RegisterItems() {
    AddAllByName(_allItems, DebugManager::Log, "Duplicated item name on scene : ");
    availableItems = _allItems;
    newItems.clear();
    const OrdersSheet* const orders = M::MM()->orderSheet.get();
    if (!orders) return;
    for (const std::string& name : orders->Disabled())
        if (const auto entry = availableItems.extract(name)) entry.mapped()->object->SetActive(false);
    newItems = orders->NewItems().Keys();
}

Operative* LevelManager::GetOperativeByRole(OperativeRole role) const {
    for (Operative* operative : operatives)
        if (operative && operative->role == role) return operative;
    return nullptr;
}

Operative* LevelManager::GetMainOperative() const { return GetOperativeByRole(OperativeRole::Main); }

bool LevelManager::IsOperativeActor(const Actor& actor) const {
    return std::ranges::any_of(operatives, [&](const Operative* one) { return one && one->object == actor.object; });
}

CheckoutRegister* LevelManager::GetCheckoutRegister() {
    if (_checkoutRegister && _checkoutRegister->object->IsActiveInHierarchy()) return _checkoutRegister;
    _checkoutRegister = nullptr;
    CheckoutRegister::All().ForEach([&](CheckoutRegister& till) {
        if (!_checkoutRegister && StandsInLocation(*till.object, M::MM()->LocationNo())) _checkoutRegister = &till;
    });
    return _checkoutRegister;
}

void LevelManager::ActorNamesValidate(Actor* actor) {
    std::erase(_allActors, nullptr);
    if (std::ranges::count(_allActors, actor, &Ref<Actor>::Get)) return;
    const std::string& name = actor->object->name;
    if (std::ranges::any_of(_allActors, [&](const Actor* other) { return other->object->name == name; }))
        return DebugManager::LogTimelineWarning("Duplicated Actor names on the scene", name);
    _allActors.push_back(actor);
}

std::vector<Ref<Actor>> LevelManager::GetActors() const {
    std::vector<Ref<Actor>> actors = _allActors;
    std::erase(actors, nullptr);
    return actors;
}

Item* LevelManager::GetOrderItem(std::string_view groupName) const {
    const OrdersSheet* const orders = M::MM()->orderSheet.get();
    const auto found = availableItems.find(orders ? orders->GetRandom(groupName) : std::string(groupName));
    return found == availableItems.end() ? nullptr : found->second.Get();
}

std::string LevelManager::GetCustomerName(std::string_view groupName) const {
    CustomerSheet* const customers = M::MM()->customerSheet.get();
    return customers ? customers->Deal(groupName) : std::string(groupName);
}

int LevelManager::GetPointsForItem(std::string_view itemName) const {
    const OrdersSheet* const orders = M::MM()->orderSheet.get();
    return orders ? orders->GetPointsForItem(itemName) : static_cast<int>(M::BM()->scorePerItem);
}

std::vector<Ref<ItemMaker>> LevelManager::GetItemMakersForItem(const Item* item) const {
    return Built(itemCatalogue).GetItemMakers(item);
}

std::vector<Ref<ItemCooker>> LevelManager::GetItemCookersForItem(const Item* item) const {
    return Built(itemCatalogue).GetItemCookers(item);
}

void LevelManager::FindLeftoverCustomers() {
    leftoverCustomers.clear();
    if (!currentTimeline) return;
    for (Object* spawned : currentTimeline->spawnedCustomers) {
        const Customer* const customer = spawned ? spawned->Get<Customer>() : nullptr;
        if (!customer) continue;
        leftoverCustomers.push_back(spawned);
        for (const Follower* follower : customer->followers)
            if (follower) leftoverCustomers.push_back(follower->object);
    }
}

void LevelManager::DeleteLeftoverCustomers() {
    for (const Ref<Object>& leftover : std::exchange(leftoverCustomers, {})) {
        if (!leftover) continue;
        if (Customer* const customer = leftover->Get<Customer>(); customer && !leftover->Get<StoryCustomer>()) {
            customer->Despawn();
        } else if (Follower* const follower = leftover->Get<Follower>()) {
            follower->Despawn();
        }
    }
}
