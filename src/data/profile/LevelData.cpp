/*
 * Saves and loads the record of a level through one table that pairs a key with a field, so both
 * directions use the same names.
 */
#include "data/profile/LevelData.h"

#include "data/profile/SaveKey.h"

using LevelData = PlayerProfile::LevelData;

namespace {

// A renamed key no longer matches saves already written; "racoon" belongs to critter. The -1
// equals the starting value of those fields.
constexpr SaveKey<LevelData> KEYS[] = {
    {"bestScore", &LevelData::bestScore},
    {"stars", &LevelData::stars, -1},
    {"racoon", &LevelData::critter, -1},
    {"diamond", &LevelData::diamond, -1},
    {"completed", &LevelData::completed},
    {"unlocked", &LevelData::unlocked},
    {"unlockAnimationPlayed", &LevelData::unlockAnimationPlayed},
    {"products", &LevelData::products},
    {"upgrades", &LevelData::upgrades},
    {"introWatched", &LevelData::introWatched},
    {"outroWatched", &LevelData::outroWatched},
    {"levelType", &LevelData::levelType},
};

}  // namespace

void LevelData::WriteMembers(JSONSerializationMethods& writer) const {
    SaveKeys::Write<LevelData>(KEYS, *this, writer);
}

std::string LevelData::TranslateToJSON() const {
    JSONSerializationMethods writer;
    WriteMembers(writer);
    // The move picks the overload that hands over the buffer instead of copying it.
    return std::move(writer).GetCurrentString();
}

void LevelData::Decode(const Json& stored) { SaveKeys::Read<LevelData>(KEYS, stored, *this); }
