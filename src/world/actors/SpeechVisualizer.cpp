/*
 * Looks up a speech picture by name and gives null for a name that the map does not hold, so
 * callers must check.
 */
#include "world/actors/SpeechVisualizer.h"

#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"

template class Registered<SpeechVisualizer>;

void SpeechVisualizer::Describe(Class<SpeechVisualizer>& table) { table.Field<&SpeechVisualizer::speechVisuals>(); }

Asset<Sprite> SpeechVisualizer::GetSpeechVisualSprite(std::string_view name) const {
    const auto found = speechVisuals.find(name);
    return found != speechVisuals.end() ? found->second : nullptr;
}
