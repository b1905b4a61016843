#pragma once

#include <functional>
#include <string>

#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"

class Animator;
class Button;
class Image;
class Sprite;
class Text;

// The button of one booster. In a level it sets the booster off, and times its effect and its cooldown.
class BoosterObject : public Component {
public:
    struct Look {
        bool countBox = false;
        bool plus = false;  // in place of a count of 0
        bool animated = false;
    };

    // An empty id is the way to the choice of boosters. Without `onClick` the button does what it did.
    void Init(std::string id, std::function<void()> onClick, Look look);
    void Refresh();
    void SetIcon(Asset<Sprite> sprite);
    void SetLock(bool isLocked);
    void SetDefaultImage();
    void Select();
    void Deselect();

    void Activate();
    void Show();
    void Hide();

    std::string boosterId;

    Ref<Object> countPanel, checkMarker;
    Ref<Text> countText, mainText;
    Ref<Image> icon, fill;
    Ref<Button> button;

    static void Describe(Class<BoosterObject>& table);

protected:
    void OnCreated() override;

private:
    void ShowOwnIcon();
    Routine Run(float duration, float cooldown);
    Routine FillImage(float seconds);
    Routine Cooldown(float seconds);
    void Signal(std::string_view trigger) const;

    std::function<void()> _onClick;
    bool _showPlus = false;
};
