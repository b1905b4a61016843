#pragma once

#include <optional>

#include "data/balance/Parameter.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

struct BoosterData;

// The booster that the player has taken into the level, and what it changes while it is active. Its button keeps the
// time of its effect and of its cooldown.
class BoosterManager : public Component {
public:
    static const BoosterData* GetBoosterData(std::string_view boosterId);  // none for an unknown id
    static bool IsUnlocked(const BoosterData& booster);                    // the player has come to its level

    void SetBooster(std::string_view boosterId);
    void ActivateCurrentBooster();  // uses one of the profile's up; without one, nothing happens
    void EndBoosterEffect();        // the clock, the walkers and the bubbles are as before; it stays chosen
    void RemoveBoosterFromGame(bool showActivationIconInstead);  // ends its effect too

    // The balance value for the object. An operative gets the active booster's values on top.
    float GetValue(std::string_view parameter, const Object& subject) const;

    // The active booster's value; without one for that parameter, 0 or the usual one.
    float GetValue(Parameter parameter) const { return ManageValue(parameter, 0); }
    float ManageValue(Parameter parameter, float usual) const;

    bool IsActive(Parameter parameter) const;                                      // the active booster lists it
    bool GetBoolValue(Parameter behaviour) const { return !IsActive(behaviour); }  // it is on: no booster stops it

    const BoosterData* currentBooster = nullptr;
    std::string choosenBoosterId;
    bool boosterActivated = false;
    bool boosterOnCooldown = false;

    Color fillBubbleSlowedColor;

    static void Describe(Class<BoosterManager>& table);
};
