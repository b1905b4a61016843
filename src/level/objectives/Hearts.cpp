// Side objectives about the mood of the guests.

#include "core/EventManager.h"
#include "engine/data/Class.h"
#include "level/objectives/SideObjective.h"
#include "world/customers/Customer.h"

// No guest may be reported with fewer hearts. Only who leaves unserved is, with none.
class SideObjectiveDontGetLessThanNHearts : public SideObjective {
public:
    int minimumHearts = 0;

    static void Describe(Class<SideObjectiveDontGetLessThanNHearts>& table) {
        table.Base<SideObjective>();
        table.Field<&SideObjectiveDontGetLessThanNHearts::minimumHearts>();
    }

private:
    void Start() override {
        Forbid(Events().CustomerHeartsChange, [this](Customer*, int hearts) { return hearts < minimumHearts; });
    }
};
template class Registered<SideObjectiveDontGetLessThanNHearts>;

// No guest may pay with fewer hearts.
class SideObjectiveDontCheckoutWithLessThanNHearts : public SideObjective {
public:
    int minimumHearts = 0;

    static void Describe(Class<SideObjectiveDontCheckoutWithLessThanNHearts>& table) {
        table.Base<SideObjective>();
        table.Field<&SideObjectiveDontCheckoutWithLessThanNHearts::minimumHearts>();
    }

private:
    void Start() override {
        Forbid(Events().CustomerPaid, [this](Customer* guest) { return guest->Hearts() < minimumHearts; });
    }
};
template class Registered<SideObjectiveDontCheckoutWithLessThanNHearts>;

// So many guests have to pay with at least these hearts.
class SideObjectiveServeWithSatisfaction : public SideObjective {
public:
    float targetSatisfaction = 0;

    static void Describe(Class<SideObjectiveServeWithSatisfaction>& table) {
        table.Base<SideObjective>();
        table.Field<&SideObjectiveServeWithSatisfaction::targetSatisfaction>();
    }

private:
    void Start() override {
        CountEach(Events().CustomerPaid, [this](Customer* guest) { return guest->satisfaction >= targetSatisfaction; });
    }
};
template class Registered<SideObjectiveServeWithSatisfaction>;
