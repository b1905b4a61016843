// Side objectives about playing in style.

#include "core/EventManager.h"
#include "engine/data/Class.h"
#include "level/BonusType.h"
#include "level/objectives/SideObjective.h"
#include "world/stations/InteractionType.h"

// Earn so many bonuses of one type. A visit to the till is one combo, however many guests pay.
class SideObjectivesEarnNBonusesOfType : public SideObjective {
public:
    BonusType bonusType{};

    static void Describe(Class<SideObjectivesEarnNBonusesOfType>& table) {
        table.Base<SideObjective>();
        table.Field<&SideObjectivesEarnNBonusesOfType::bonusType>();
    }

private:
    void Start() override {
        CountEach(Events().BonusEarned, [this](BonusType type, int seriesSize, int) {
            return type == bonusType && (type != BonusType::Combo || seriesSize <= 1);
        });
    }
};
template class Registered<SideObjectivesEarnNBonusesOfType>;

// Do jobs of one type in a row. Each job that makes a series this long, or longer, counts.
class SideObjectiveDoNInteractionsInARow : public SideObjective {
public:
    InteractionType interactionType{};
    int minimumSeriesLength = 0;

    static void Describe(Class<SideObjectiveDoNInteractionsInARow>& table) {
        table.Base<SideObjective>();
        table.Field<&SideObjectiveDoNInteractionsInARow::interactionType>();
        table.Field<&SideObjectiveDoNInteractionsInARow::minimumSeriesLength>();
    }

private:
    void Start() override {
        CountEach(Events().InteractionSeries, [this](InteractionType type, int length) {
            return type == interactionType && length >= minimumSeriesLength;
        });
    }
};
template class Registered<SideObjectiveDoNInteractionsInARow>;
