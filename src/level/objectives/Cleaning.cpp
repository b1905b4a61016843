// Side objectives about dirty places.

#include "core/EventManager.h"
#include "core/M.h"
#include "engine/data/Class.h"
#include "level/LevelManager.h"
#include "level/objectives/TimeoutSideObjective.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "world/places/OrderTarget.h"
#include "world/stations/OperativeTarget.h"

// Clean these places so many times.
class SideObjectiveCleanNOrderTargets : public SideObjective {
public:
    struct OrderTargetAndGoal {
        std::string orderTargetName;
        int specificGoal = 0;  // the cleaning of this place from which on each counts; below 0: none does

        static void Describe(Class<OrderTargetAndGoal>& table) {
            table.Field<&OrderTargetAndGoal::orderTargetName>();
            table.Field<&OrderTargetAndGoal::specificGoal>();
        }
    };

    std::vector<OrderTargetAndGoal> objectsToClean;

    static void Describe(Class<SideObjectiveCleanNOrderTargets>& table) {
        table.Base<SideObjective>();
        table.Field<&SideObjectiveCleanNOrderTargets::objectsToClean>();
    }

private:
    void Start() override {
        _cleaningsLeft = objectsToClean;

        // Before this, the places are only put into their first state.
        Listen(Events().TimeManagementGameplayActivated, [this] {
            Listen(Events().OrderTargetSetDirty, [this](OrderTarget* place, bool isDirty) {
                if (!isDirty && place->object->Get<BubbleSpeaker>()) CountCleaning(*place);
            });
        });
    }

    void CountCleaning(const OrderTarget& place) {
        for (auto& [name, left] : _cleaningsLeft) {
            if (!IsNamed(&place, name)) continue;
            if (left > 0) --left;
            if (left == 0) Score();
        }
    }

    std::vector<OrderTargetAndGoal> _cleaningsLeft;
};
template class Registered<SideObjectiveCleanNOrderTargets>;

// Somebody has to be sent to a table in time, whenever it gets dirty.
class SideObjectiveCleanTableBeforeTimeout : public TimeoutSideObjective {
public:
    std::vector<std::string> tableNames;  // none: all

    static void Describe(Class<SideObjectiveCleanTableBeforeTimeout>& table) {
        table.Base<TimeoutSideObjective>();
        table.Field<&SideObjectiveCleanTableBeforeTimeout::tableNames>();
    }

private:
    void Start() override {
        TimeoutSideObjective::Start();
        Listen(Events().OrderTargetSetDirty, [this](OrderTarget* table, bool isDirty) {
            if (!IsListed(tableNames, table)) return;
            if (!isDirty) return OnCleaned();
            _currentTableName = table->object->name;
            StartTimer();
        });
        Listen(Events().OperativeTargetAdded, [this](OperativeTarget* station, Operative*) {
            if (IsNamed(station, _currentTableName)) StopTimer();
        });
    }

    // Nobody may have been sent: a helper cleans all tables at once.
    void OnCleaned() {
        ResetTimer();
        const auto isWaiting = [this](const OrderTarget* table) {
            return table && table->NeedsCleaning() && IsListed(tableNames, table);
        };
        if (std::ranges::none_of(M::LM()->orderTargets, isWaiting)) StopTimer();
    }

    std::string _currentTableName;
};
template class Registered<SideObjectiveCleanTableBeforeTimeout>;
