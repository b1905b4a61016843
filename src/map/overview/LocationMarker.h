#pragma once

#include <functional>

#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"

class Animator;
class Button;
class Sprite;
namespace Root {
class SkinableButton;
}

// A place on the map. It shows the state that `MapManager` gives it, by the animator beside it and its button's skin.
class LocationMarker : public Component {
public:
    enum class State { Locked, Unlocked, Current, Selected, Disabled, Visited };
    enum class Type { timeManagement, mysteryLocation };

    // Replaces the earlier handlers. The second is for the two pictures, wherever the button does not cover them.
    void Init(std::function<void()> onClick, std::function<void()> onPictureClick);

    void ShowState(State newState);
    void RefreshMarker() { ShowState(state); }
    void Activate();  // it becomes current, and is saved as discovered
    void Lock() { ShowState(State::Locked); }
    void Unlock(bool onSameEpisode) { ShowState(onSameEpisode ? State::Unlocked : State::Visited); }
    void Disable() { ShowState(State::Disabled); }
    void Select();  // these two leave a current marker current
    void ReturnToPreviousState();

    void SetButtonSkin(std::string_view name) const;  // none, where no skin bears the name
    void ResetLevelName() { levelName.clear(); }      // it is no mystery any more

    State state = State::Locked;

    std::string location;  // "location_name_2"
    Type type = Type::timeManagement;
    Asset<Sprite> locationPreviewSprite;
    Ref<Root::SkinableButton> locationButton;
    float unlockPopupOffset = 2;  // units from here up to the badge "New place!"

    Ref<Button> lockedImageButton, unlockedImage;  // these may be none
    Ref<Object> MLIcon;                            // in place of the button's icon while `levelName` is a mystery
    std::string levelName;

    static void Describe(Class<LocationMarker>& table);

private:
    std::string_view TriggerFor(State shown) const;
    bool StandsOut() const;
    void DisplayMLIcon() const;

    Ref<Animator> _animator;
};
