/*
 * Holds the numbers that the game runs on and works out what they are for one object. Init loads
 * them at the start of a level, from the master values, the balance configuration or the balance
 * sheet, as the VALUES table says. SetModifiers then changes the fields themselves, while the
 * modifiers for objects are only stored and are applied by GetValue at each call. Init must
 * therefore come first, since it clears the modifiers and sets the difficulty that the sheet is
 * read with.
 */
#include "data/balance/BalanceManager.h"

#include <unordered_map>
#include <variant>

#include "core/M.h"
#include "core/MainManager.h"
#include "data/balance/BalanceConfig.h"
#include "data/profile/PlayerProfile.h"
#include "data/sheets/level/CustomerSheet.h"
#include "data/sheets/main/BalanceSheet.h"
#include "data/sheets/main/MasterValuesSheet.h"
#include "engine/data/Class.h"
#include "engine/scene/Object.h"

template class Registered<BalanceManager>;

namespace {

using BM = BalanceManager;

// Where a value comes from at the start of a level.
struct SceneValue {};
// The id may differ from the field's name: seriesBonusBase is read from "inARowBonusBase".
struct MasterValue {
    std::string_view id;
    bool needsConfig = false;  // without a balance configuration it stays as it is
};
using ConfigValue = float BalanceConfig::*;
// Such a value is looked up under its field's name, for the current difficulty.
struct BalanceRow {};

struct ValueField {
    std::string_view name;
    float BM::*field;
    std::variant<SceneValue, MasterValue, ConfigValue, BalanceRow> source = {};
};

// The one list behind Describe, FieldNamed and Init. A value without a row here is not loaded and
// cannot be changed by name. The names are also the keys of modifiers and of the balance sheet, so
// renaming one cuts it off from its data.
constexpr ValueField VALUES[] = {
    {"happyTreshold", &BM::happyTreshold},
    {"neutralTreshold", &BM::neutralTreshold},
    {"annoyedTreshold", &BM::annoyedTreshold},
    {"quickServiceTime", &BM::quickServiceTime},
    {"scorePerHeart", &BM::scorePerHeart},
    {"scorePerItem", &BM::scorePerItem},
    {"scorePerClean", &BM::scorePerClean},
    {"orderSequenceScoreMultiplierIncrement", &BM::orderSequenceScoreMultiplierIncrement},
    {"idleMinTime", &BM::idleMinTime},
    {"idleMaxTime", &BM::idleMaxTime},
    {"simpleServiceBubbleDropSpeed", &BM::simpleServiceBubbleDropSpeed},

    {"critterBonus", &BM::critterBonus, MasterValue{"critterBonus"}},
    {"allCleanBonus", &BM::allCleanBonus, MasterValue{"allCleanBonus"}},
    {"cashComboBonus", &BM::cashComboBonus, MasterValue{"cashComboBonus"}},
    {"quickServiceBonus", &BM::quickServiceBonus, MasterValue{"quickServiceBonus"}},
    {"fullOrderBonus", &BM::fullOrderBonus, MasterValue{"fullOrderBonus"}},
    {"multiOrderBonus", &BM::multiOrderBonus, MasterValue{"multiOrderBonus"}},
    {"seriesBonusBase", &BM::seriesBonusBase, MasterValue{"inARowBonusBase"}},
    {"seriesBonusIncrement", &BM::seriesBonusIncrement, MasterValue{"inARowBonusIncrement"}},
    {"thinkTime", &BM::thinkTime, MasterValue{"thinkTime", true}},
    {"tableEatTime", &BM::tableEatTime, MasterValue{"customerEatTime", true}},
    {"cleaningTime", &BM::cleaningTime, MasterValue{"operativeCleanTime", true}},
    {"upgradableStockerInitialCount", &BM::upgradableStockerInitialCount,
     MasterValue{"upgradableStockerInitialCount", true}},

    {"workTime", &BM::workTime, &BalanceConfig::workTime},
    {"serveTime", &BM::serveTime, &BalanceConfig::serveTime},
    {"afterConsumeAnimationTime", &BM::afterConsumeAnimationTime, &BalanceConfig::afterConsumeAnimationTime},
    {"serveWithTextTime", &BM::serveWithTextTime, &BalanceConfig::serveWithTextTime},
    {"boatAwayTime", &BM::boatAwayTime, &BalanceConfig::boatAwayTime},
    {"storyCustomerTableEatTime", &BM::storyCustomerTableEatTime, &BalanceConfig::storyCustomerTableEatTime},
    {"checkoutTime", &BM::checkoutTime, &BalanceConfig::checkoutTime},
    {"firstCustomerThinkTime", &BM::firstCustomerThinkTime, &BalanceConfig::firstCustomerThinkTime},
    {"simpleServiceRenewDelay", &BM::simpleServiceRenewDelay, &BalanceConfig::simpleServiceRenewDelay},
    {"serviceConsumeTime", &BM::serviceConsumeTime, &BalanceConfig::serviceConsumeTime},

    {"satisfactionTable", &BM::satisfactionTable, BalanceRow{}},
    {"satisfactionCash", &BM::satisfactionCash, BalanceRow{}},
    {"satisfactionDropSpeed", &BM::satisfactionDropSpeed, BalanceRow{}},
    {"simpleServiceDropSpeed", &BM::simpleServiceDropSpeed, BalanceRow{}},
    {"critterShowTime", &BM::critterShowTime, BalanceRow{}},
    {"critterHideTime", &BM::critterHideTime, BalanceRow{}},
};

float BM::*FieldNamed(std::string_view name) {
    // Built at the first call and then kept. The views stay valid because the names are literals
    // in VALUES.
    static const auto FIELDS = [] {
        std::unordered_map<std::string_view, float BM::*> fields;
        for (const ValueField& value : VALUES) fields[value.name] = value.field;
        return fields;
    }();
    const auto found = FIELDS.find(name);
    return found == FIELDS.end() ? nullptr : found->second;
}

std::optional<float> FromMasterOrConfig(const ValueField& value) {
    const BalanceConfig* config = BalanceConfig::Current();
    // With a configuration absent, thinkTime is left alone, but critterBonus is still read from
    // the sheet.
    if (const auto* master = std::get_if<MasterValue>(&value.source); master && (config || !master->needsConfig)) {
        if (const auto& sheet = M::MM()->masterValuesSheet) return sheet->GetValue(master->id);
    }
    if (const auto* time = std::get_if<ConfigValue>(&value.source); time && config) return config->**time;
    return {};
}

}  // namespace

void BalanceManager::Describe(Class<BalanceManager>& table) {
    for (const ValueField& value : VALUES) table.Field(value.name, value.field);
}

// Old values are given back before new ones are loaded, or they would overwrite what the sources
// have just set. The names kept in _beforeModifiers have passed the check in SetModifiers, so
// their fields exist.
void BalanceManager::Init() {
    // A level's modifier on a value that no source sets anew must not last into the next level.
    for (const auto& [name, value] : _beforeModifiers) this->*FieldNamed(name) = value;
    _beforeModifiers.Clear();
    _levelModifiers.Clear();
    _allObjectsModifiers.Clear();
    _multipliers.Clear();
    _initialized = true;
    // Needed before the loop, because SetParameter reads the sheet with it.
    _difficulty = M::PP()->GetCurrentDifficulty();
    for (const ValueField& value : VALUES) {
        if (const auto fresh = FromMasterOrConfig(value)) this->*value.field = *fresh;
        if (std::holds_alternative<BalanceRow>(value.source)) SetParameter(value.name);
    }
}

void BalanceManager::SetParameter(std::string_view name) {
    const auto field = FieldNamed(name);
    const auto& sheet = M::MM()->balanceSheet;
    // Without a row for this name and difficulty the field keeps its value. The same holds for an
    // unknown name or a missing sheet.
    if (field && sheet) this->*field = sheet->GetValue(name, _difficulty).value_or(this->*field);
}

void BalanceManager::SetModifiers(const Modifiers& levelModifiers) {
    // Replaces the whole set, including what AddObjectModifier has put there, so modifiers for
    // objects have to be added afterwards.
    _levelModifiers = levelModifiers;
    for (const auto& [name, modifier] : levelModifiers) {
        const auto field = FieldNamed(name);
        if (!field) continue;
        // Keeps the first value for a name: if the field was 10 before the first call, a later
        // call leaves that 10 in place for Init to restore.
        _beforeModifiers.Add(name, this->*field);
        // Read anew before the modifier is added, so for a value with a row in the sheet, repeated
        // calls do not pile up: a row of 5 and a modifier of 2 give 7 each time.
        SetParameter(name);
        this->*field += modifier;
    }
}

void BalanceManager::AddObjectModifier(std::string_view name, float value, bool isMultiplier) {
    // GetValue looks for names made by GetModifierName, so a bare parameter name would have no
    // effect on an object. The first modifier under a name stays, and a later one is ignored.
    _levelModifiers.Add(name, value);
    if (isMultiplier) _multipliers.Add(name);
}

void BalanceManager::AddModifierToAllObjects(std::string_view name, float value, bool isMultiplier) {
    // Here the name is the bare parameter. The mark as a multiplier goes with the exact name, so
    // it does not spread to the same parameter's modifiers for single objects.
    _allObjectsModifiers.Add(name, value);
    if (isMultiplier) _multipliers.Add(name);
}

float BalanceManager::GetValue(std::string_view parameter, std::string_view objectName,
                               std::optional<float> baseValue) const {
    const auto field = FieldNamed(parameter);
    // A base value given by the caller takes the field's place, and with it the level's change to
    // that field. An unknown parameter without a base starts from 0.
    float value = baseValue.value_or(field ? this->*field : 0);
    std::optional<float> multiplier;
    const auto apply = [&](const Modifiers& modifiers, std::string_view name) {
        const float* modifier = modifiers.Find(name);
        if (!modifier) return;
        if (!_multipliers.Contains(name)) {
            value += *modifier;
        } else if (!multiplier) {
            // Only the first multiplier counts, and the one for all objects is asked first: with
            // 0.5 for all and 0.8 for this object, 0.5 is used.
            multiplier = *modifier;
        }
    };
    apply(_allObjectsModifiers, parameter);
    apply(_levelModifiers, GetModifierName(parameter, objectName));
    // Multiplied last, whatever the order of the modifiers: a base of 10, a multiplier of 0.5 for
    // all objects and 2 added for this one give (10 + 2) * 0.5 = 6.
    return value * multiplier.value_or(1);
}

float BalanceManager::GetValue(std::string_view parameter, const Object& subject) const {
    return GetValue(parameter, subject.name);
}

float BalanceManager::GetSatisfactionDropSpeed(std::string_view customerGroup) const {
    const auto& customers = M::MM()->customerSheet;
    if (!customers) return satisfactionDropSpeed;
    // The group's own speed wins over the general one. This does not pass through GetValue, so
    // modifiers for objects play no part, while a level's modifier is already in the field used as
    // fallback.
    return customers->TryGetSatisfactionDropSpeed(customerGroup).value_or(satisfactionDropSpeed);
}

float BalanceManager::GetThinkingTime(std::string_view customerGroup) const {
    const auto& customers = M::MM()->customerSheet;
    return customers ? customers->TryGetThinkingTime(customerGroup).value_or(thinkTime) : thinkTime;
}

bool BalanceManager::UpgradeModifierExists(Parameter parameter, std::string_view objectName) const {
    // An empty object name asks about the modifiers for all objects, which are stored without the
    // "@" part.
    if (objectName.empty()) return _allObjectsModifiers.Contains(EnumName(parameter));
    return _levelModifiers.Contains(GetModifierName(EnumName(parameter), objectName));
}

// Quick services ask for their thinking time, which has no field and consists of modifiers alone.
bool BalanceManager::IsValueName(std::string_view name) { return FieldNamed(name) || name == "simpleServiceThinkTime"; }

std::string BalanceManager::GetModifierName(std::string_view parameter, std::string_view objectName) {
    // Joins the two into one key, as in "serveTime@table". Storing and looking up must both use
    // this form.
    return Concat(parameter, "@", objectName);
}

const BoosterData* BalanceManager::GetBoosterDataById(std::string_view boosterId) const {
    const BalanceConfig* config = BalanceConfig::Current();
    // None when there is no configuration, just as for an unknown id.
    return config ? config->FindBooster(boosterId) : nullptr;
}
