#pragma once

#include "engine/scene/Component.h"

// Leads to the story posters. In a place it needs a `ClickCallback` beside it; a button of the interface binds "Open".
class StoryAchievementsButton : public Component {
public:
    void Open();

    static void Describe(Class<StoryAchievementsButton>& table);

protected:
    void OnCreated() override;
};
