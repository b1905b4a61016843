#pragma once

#include "engine/scene/Component.h"

class Stocker;

// Beside a service point: every visit there is refused until this is met.
class ServiceCondition : public Component {
public:
    virtual bool CheckIfMet() const { return true; }
};

enum class StockCondition {
    Empty,
    Full,
    EqualsTargetCount,
    GreaterThanTargetCount,
    LessThanTargetCount,
    NotEmpty,
    NotFull,
    NotEqualsTargetCount,
    NotGreaterThanTargetCount,
    NotLessThanTargetCount,
};

// Asks for a certain count in a stock.
class ServiceConditionStocker : public ServiceCondition {
public:
    bool CheckIfMet() const override;

    Ref<Stocker> stocker;
    StockCondition conditionType = StockCondition::Empty;
    int targetCount = 0;

    static void Describe(Class<ServiceConditionStocker>& table);
};
