#pragma once

#include "data/records/ModifierData.h"
#include "engine/data/ClassInfo.h"
#include "engine/resources/Resources.h"

class Sprite;

// A booster: something the player owns a number of, and sets off during a level.
struct BoosterData : ModifierData {
    struct ParameterValuePair {
        Parameter parameter{};
        float value = 0;
        bool isMultiplier = false;

        static void Describe(Class<ParameterValuePair>& table);
    };

    bool HasParam(Parameter parameter) const override;
    std::string UnlockLevel() const { return unlockLevel.empty() ? "0_0" : unlockLevel; }  // "0_0": from the start

    std::string id;                        // without an underscore, at which reward contents are cut
    std::string displayName, description;  // text ids
    Asset<Sprite> icon;
    std::string levelType;  // of the levels in which it can be used
    float duration = 0;     // seconds; 0: it acts once
    float cooldown = 0;     // seconds after that until it can be used again
    std::string unlockLevel;
    std::vector<ParameterValuePair> parameterValuePairs;
    int countGainedOnUnlock = 3;

    static void Describe(Class<BoosterData>& table);
};
