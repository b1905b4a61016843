#pragma once

// A component beside a `SelectableStation`, which takes input only while all of these hold.
class ISelectableActivationCondition {
public:
    virtual bool ConditionIsMet() const = 0;

protected:
    ~ISelectableActivationCondition() = default;
};
