// What a daily task can ask for. An argument that names nothing is reported, and the task then counts everything, since
// the later tasks of the day wait for it.

#include "core/EventManager.h"
#include "core/M.h"
#include "data/profile/PlayerProfile.h"
#include "engine/base/Enum.h"
#include "engine/graphics/Sprite.h"
#include "level/BonusType.h"
#include "level/LevelManager.h"
#include "map/overview/LocationMarker.h"
#include "map/overview/MapManager.h"
#include "meta/daily/DailyTask.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "ui/UIManager.h"
#include "world/items/Item.h"
#include "world/places/OrderTarget.h"

namespace {

// Serve so many guests.
class DailyTaskServeCustomers : public DailyTask {
    void Start(const std::string&) override {
        Count(Events().OrderComplete, [](Order*, bool served) { return served; });
    }
};

// The same in one place: "12 1" is twelve in the café.
class DailyTaskServeCustomersOnLocation : public DailyTask {
public:
    Asset<Sprite> GetIcon() const override {
        const Ref<MapManager> map = M::UI()->mapManager;
        const Ref<LocationMarker> marker = map ? map->GetLocationMarkerByLocationName(_location) : nullptr;
        return marker ? marker->locationPreviewSprite : nullptr;
    }

private:
    void Start(const std::string& argument) override {
        const auto number = ParseInt(argument);
        if (!number) TellOfBadArgument(argument);
        _location = number ? PlayerProfile::GetLocationNameFromLocationNumber(*number) : "";
        Count(Events().OrderCompleteOnLocation, [this](Order*, bool served, OrderTarget*, const std::string& location) {
            return served && (_location.empty() || location == _location);
        });
    }

    std::string _location;
};

// See to orders at one kind of place, served or not: "4 Boat".
class DailyTaskDeliver : public DailyTask {
    void Start(const std::string& argument) override {
        const auto type = ParseEnum<OrderTargetType>(argument);
        if (!type) TellOfBadArgument(argument);
        Count(Events().OrderCompleteOnLocation, [type](Order*, bool, const OrderTarget* place, const std::string&) {
            return place && (!type || place->type == *type);
        });
    }
};

class DailyTaskEarnCoins : public DailyTask {
    void Start(const std::string&) override {
        Count(Events().VirtualCurrencyEarned,
              [](int amount, const std::string&, const std::string&) { return amount; });
    }
};

// Earn bonuses of one kind: "8 QuickService".
class DailyTaskGetCombo : public DailyTask {
    void Start(const std::string& argument) override {
        const auto asked = ParseEnum<BonusType>(argument);
        if (!asked) TellOfBadArgument(argument);
        Count(Events().BonusEarned, [asked](BonusType type, int, int) { return !asked || type == *asked; });
    }
};

// Not to watch them: neither the credits nor a scene of the journal counts.
class DailyTaskPlayLevels : public DailyTask {
    void Start(const std::string&) override {
        Count(Events().LevelStarted, [](const std::string& level) {
            const bool isCutscene = LevelManager::GetLevelType(level) == LevelManager::LevelType::Cutscene;
            return !isCutscene && !M::LM()->ThisRun().cutsceneOnJournal;
        });
    }
};

// Take cooked food or drink while it is good.
class DailyTaskPrepareFood : public DailyTask {
    void Start(const std::string&) override {
        Count(Events().CookerItemPicked, [](ItemCooker*, const Item* item) {
            return IsOfType(item, ItemType::Food) || IsOfType(item, ItemType::Drink);
        });
    }
};

class DailyTaskWinLevels : public DailyTask {
protected:
    void Start(const std::string&) override {
        Count(Events().LevelComplete, [](const std::string&, bool, std::array<bool, 5>) { return 1; });
    }
};

// A level that is lost or given up begins the row anew.
class DailyTaskWinLevelsInRow : public DailyTaskWinLevels {
    void Start(const std::string& argument) override {
        DailyTaskWinLevels::Start(argument);
        Events().LevelFailed.Subscribe(this, [this] { ResetProgress(); });
    }
};

// Tables that have come to need cleaning.
class DailyTaskClean : public DailyTask {
    void Start(const std::string&) override {
        Count(Events().CleanEvent, [](const BubbleSpeaker* speaker) {
            const auto* const place = speaker ? speaker->object->Get<OrderTarget>() : nullptr;
            return place && place->type == OrderTargetType::Table;
        });
    }
};

template <class T>
std::unique_ptr<DailyTask> Make() {
    return std::unique_ptr<DailyTask>(new T);
}

#define KIND(name) \
    { #name, &Make < name> }
constexpr std::pair<std::string_view, std::unique_ptr<DailyTask> (*)()> KINDS[] = {
    KIND(DailyTaskServeCustomers), KIND(DailyTaskServeCustomersOnLocation),
    KIND(DailyTaskDeliver),        KIND(DailyTaskEarnCoins),
    KIND(DailyTaskGetCombo),       KIND(DailyTaskPlayLevels),
    KIND(DailyTaskPrepareFood),    KIND(DailyTaskWinLevels),
    KIND(DailyTaskWinLevelsInRow), KIND(DailyTaskClean),
};
#undef KIND

}  // namespace

std::unique_ptr<DailyTask> DailyTask::Create(std::string_view kind) {
    for (const auto& [name, make] : KINDS)
        if (name == kind) return make();
    return nullptr;
}
