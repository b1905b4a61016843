#pragma once

#include "data/records/ModifierData.h"
#include "engine/data/ClassInfo.h"
#include "engine/resources/Resources.h"

// The parameters that one level of an upgrade changes. Their values stand in the UpgradesBalance worksheet.
struct UpgradeLevelData : ModifierData {
    struct ParameterType {
        Parameter parameter{};
        bool isMultiplier = false;

        static void Describe(Class<ParameterType>& table);
    };

    bool HasParam(Parameter parameter) const override;

    std::vector<ParameterType> parameters;

    static void Describe(Class<UpgradeLevelData>& table);
};

// One kind of upgrade. The Upgrades worksheet says where it is sold and what it costs.
struct UpgradeData {
    bool AnyLevelHasParam(Parameter parameter) const;

    std::string id;
    bool blockOnPremium = false;           // the premium edition shows it, but leaves the balance alone
    std::vector<UpgradeLevelData> levels;  // at most three

    static void Describe(Class<UpgradeData>& table);
};
