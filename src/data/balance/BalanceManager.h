#pragma once

#include <optional>

#include "data/OrderedMap.h"
#include "data/balance/Parameter.h"
#include "engine/scene/Component.h"

struct BoosterData;

// Answers every tuning number of the level being played. A value comes from this component's own fields, then the
// MasterValues worksheet, the balance configuration and the Balance worksheet; level modifiers and upgrades go on top.
class BalanceManager : public Component {
public:
    using Modifiers = OrderedMap<std::string, float>;

    // At the start of a level, in this order.
    void Init();
    void SetModifiers(const Modifiers& levelModifiers);
    void AddObjectModifier(std::string_view name, float value, bool isMultiplier);  // "cookingTime@Oven"
    void AddModifierToAllObjects(std::string_view name, float value, bool isMultiplier);

    // The base value (without one, the field of that name or 0), plus what is added for all objects and for this one,
    // times at most one multiplier: that for all objects wins.
    float GetValue(std::string_view parameter, std::string_view objectName, std::optional<float> baseValue = {}) const;
    float GetValue(std::string_view parameter, const Object& subject) const;

    float GetSatisfactionDropSpeed(std::string_view customerGroup) const;
    float GetThinkingTime(std::string_view customerGroup) const;

    bool UpgradeModifierExists(Parameter parameter, std::string_view objectName) const;  // no name: for all objects
    static bool IsValueName(std::string_view name);  // one that the Balance worksheet may have a row for
    static std::string GetModifierName(std::string_view parameter, std::string_view objectName);

    const BoosterData* GetBoosterDataById(std::string_view boosterId) const;
    int GetLevelCurrentDifficulty() const { return _difficulty; }
    bool Initialized() const { return _initialized; }

    // Set by the scene only.
    float happyTreshold = 0, neutralTreshold = 0, annoyedTreshold = 0;
    float quickServiceTime = 0;
    float scorePerHeart = 0, scorePerItem = 0, scorePerClean = 0;
    float orderSequenceScoreMultiplierIncrement = 0;
    float idleMinTime = 0, idleMaxTime = 0;
    float simpleServiceBubbleDropSpeed = 0;

    // From the MasterValues worksheet.
    float fullOrderBonus = 0, quickServiceBonus = 0, critterBonus = 0;
    float seriesBonusBase = 0, seriesBonusIncrement = 0;
    float cashComboBonus = 0, allCleanBonus = 0, multiOrderBonus = 0;
    float cleaningTime = 0, tableEatTime = 0, thinkTime = 0;
    float upgradableStockerInitialCount = 0;

    // From the balance configuration.
    float workTime = 0, serveTime = 0, serveWithTextTime = 0, checkoutTime = 0;
    float afterConsumeAnimationTime = 0, storyCustomerTableEatTime = 0, serviceConsumeTime = 0;
    float boatAwayTime = 0, firstCustomerThinkTime = 0, simpleServiceRenewDelay = 0;

    // From the Balance worksheet.
    float satisfactionTable = 0, satisfactionCash = 0;
    float satisfactionDropSpeed = 0, simpleServiceDropSpeed = 0;
    float critterShowTime = 0, critterHideTime = 0;

    static void Describe(Class<BalanceManager>& table);

private:
    void SetParameter(std::string_view name);  // from its Balance row, when there is one

    int _difficulty = 0;
    bool _initialized = false;
    Modifiers _levelModifiers;  // the level's own, and those of upgrades for single objects
    Modifiers _allObjectsModifiers;
    Modifiers _beforeModifiers;            // what the fields held that the level's modifiers changed
    OrderedSet<std::string> _multipliers;  // the names in either table that multiply
};
