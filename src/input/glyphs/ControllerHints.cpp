#include "input/glyphs/ControllerHints.h"

#include "core/M.h"
#include "core/config/ConfigManager.h"
#include "engine/widgets/Image.h"
#include "input/InputManager.h"
#include "input/glyphs/PlatformImageGetter.h"
#include "ui/UIManager.h"

namespace {

constexpr Color DISABLED = Color::Hex(0x808080, .8f);

// By `ActionButtonType`.
constexpr std::pair<Ref<Object> UIManager::ControllerHintSet::*, PlatfromControllerButton> HINTS[] = {
    {&UIManager::ControllerHintSet::controllerHintAny, PlatfromControllerButton::ActionRight},
    {&UIManager::ControllerHintSet::controllerHintDown, PlatfromControllerButton::ActionDown},
    {&UIManager::ControllerHintSet::controllerHintRight, PlatfromControllerButton::ActionRight},
    {&UIManager::ControllerHintSet::controllerHintLeft, PlatfromControllerButton::ActionLeft},
    {&UIManager::ControllerHintSet::controllerHintUp, PlatfromControllerButton::ActionUp},
};

Object& HintOf(int playerId, ActionButtonType button) {
    return *(M::UI()->controllerHintSets.at(playerId).*HINTS[static_cast<int>(button)].first);
}

}  // namespace

void ControllerHints::Hide(int playerId, ActionButtonType button) { HintOf(playerId, button).SetActive(false); }

Object& ControllerHints::Show(int playerId, ActionButtonType button, bool answers) {
    Object& hint = HintOf(playerId, button);
    const PlatfromControllerButton glyph = HINTS[static_cast<int>(button)].second;
    hint.SetActive(true);
    Needed(hint.Get<Image>()).color = answers ? M::IN()->playerConfigs.at(playerId).color : DISABLED;
    Image& picture = Needed(Needed(hint.Child("Glyph")).Get<Image>());
    picture.sprite = PlatformImageGetter::SpriteFor(glyph, playerId);
    picture.SetEnabled(picture.sprite != nullptr);
    return hint;
}
