/*
 * Decides whether a stock's count satisfies a condition by looking the condition up in a table.
 * Each row names the mark to compare with and the answers for a count below, at or above it, so a
 * new condition needs a row and no new branch.
 */
#include "world/stations/ServiceCondition.h"

#include "engine/data/Class.h"
#include "world/stations/Stocker.h"

template class Registered<ServiceCondition>;
template class Registered<ServiceConditionStocker>;

namespace {

// The order matters: the values serve as indices into the marks array in CheckIfMet.
enum class StockMark { Zero, Maximum, Target };

// Whether a condition is met with the count below, at and above its mark.
struct StockTest {
    StockCondition condition;
    StockMark mark;
    bool below, at, above;
};

// clang-format off
constexpr StockTest STOCK_TESTS[] = {
    {StockCondition::Empty,                     StockMark::Zero,    false, true,  false},
    {StockCondition::Full,                      StockMark::Maximum, false, true,  false},
    {StockCondition::EqualsTargetCount,         StockMark::Target,  false, true,  false},
    {StockCondition::GreaterThanTargetCount,    StockMark::Target,  false, false, true},
    {StockCondition::LessThanTargetCount,       StockMark::Target,  true,  false, false},
    {StockCondition::NotEmpty,                  StockMark::Zero,    true,  false, true},
    {StockCondition::NotFull,                   StockMark::Maximum, true,  false, true},
    {StockCondition::NotEqualsTargetCount,      StockMark::Target,  true,  false, true},
    {StockCondition::NotGreaterThanTargetCount, StockMark::Target,  true,  true,  false},
    {StockCondition::NotLessThanTargetCount,    StockMark::Target,  false, true,  true},
};
// clang-format on

}  // namespace

void ServiceConditionStocker::Describe(Class<ServiceConditionStocker>& table) {
    table.Field<&ServiceConditionStocker::stocker>();
    table.Field<&ServiceConditionStocker::conditionType>();
    table.Field<&ServiceConditionStocker::targetCount>();
}

bool ServiceConditionStocker::CheckIfMet() const {
    const auto* const test = std::ranges::find(STOCK_TESTS, conditionType, &StockTest::condition);
    // A condition without a stock, or of a type that has no row, counts as met, so it does not
    // block the station.
    if (!stocker || test == std::end(STOCK_TESTS)) return true;
    const int marks[] = {0, stocker->maxCount, targetCount};
    // For NotFull with a maximum of 5 and a count of 3, the excess is -2, so the row's "below"
    // answers true. At 5 the excess is 0 and "at" answers false.
    const int excess = stocker->Count() - marks[static_cast<int>(test->mark)];
    return excess == 0 ? test->at : excess < 0 ? test->below : test->above;
}
