#pragma once

#include <functional>
#include <vector>

#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"

class ObjCell;
class Sprite;
class Text;

// A goal: what a holder has to contain, and how often.
class ObjectToCreate : public Component {
public:
    void Init(std::function<void()> onGoalComplete);
    bool IsMet() const { return _currentAmmountToMake <= 0; }
    bool IsCorrect(std::vector<Asset<Sprite>> cells) const;  // in any order, and there may be more in them
    void DeacreaseCounter();

    int ammountToMake = 1;
    Ref<Text> ammountToMakeText;             // may be none
    std::vector<Ref<ObjCell>> itemToCreate;  // each shows one thing of the recipe

    static void Describe(Class<ObjectToCreate>& table);

private:
    void ShowCurrentAmmountToMake() const;
    void FadeTo(float alpha, float seconds);

    std::function<void()> _onGoalComplete;
    int _currentAmmountToMake = 0;
};
