#pragma once

#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"

class Animator;
class Image;
class SoundClip;
class StoryAchievement;
namespace Root {
class Text;
}

// A poster on the wall. Until its moment in the story has come, the wall shows a bleached sheet in its place.
class StoryAchievementDisplay : public Component {
public:
    std::string achievementTitle;  // which is also the text id of its name
    Ref<Object> labelObject;
    Ref<Root::Text> labelText;  // may be none
    Ref<Image> lockedIcon, unlockedIcon;
    Ref<Animator> animator;  // gets "New" when the player has not seen the poster yet; may be none
    Asset<SoundClip> newSound;

    static void Describe(Class<StoryAchievementDisplay>& table);

protected:
    void OnEnabled() override;

private:
    void PutUp();  // in front of the player, who has not seen it yet
    void PlayNewSound();
    Routine SetAchievementAsSeen(Ref<StoryAchievement> storyAchievement);

    bool _isLatest = false;  // of several new ones, it has the view and the sound
};
