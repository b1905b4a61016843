/*
 * Maps names to speech sprites; the transparent std::less<> lets a string_view be looked up
 * without building a std::string first.
 */
#pragma once

#include <map>

#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"

class Sprite;

// The pictures in which an actor speaks.
class SpeechVisualizer : public Component {
public:
    Asset<Sprite> GetSpeechVisualSprite(std::string_view name) const;

    std::map<std::string, Asset<Sprite>, std::less<>> speechVisuals;

    static void Describe(Class<SpeechVisualizer>& table);
};
