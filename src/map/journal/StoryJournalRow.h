#pragma once

#include "engine/scene/Object.h"
#include "map/journal/StoryScene.h"

class Button;
namespace Root {
class Text;
}

// A level in the journal: what it is called, and a button for each of its two scenes.
class StoryJournalRow : public Component {
public:
    struct SceneButton {
        Ref<Button> button;
        Ref<Object> text, lockedIcon;  // the one or the other
        Ref<Object> eyeIcon;           // it was watched to the end

        static void Describe(Class<SceneButton>& table);
    };

    void Init(const std::string& levelId, int number);

    SceneButton intro, outro;
    Ref<Root::Text> levelNumberText;
    Ref<Root::Text> titleText;  // "story_title_<level>", once the level has been seen

    static void Describe(Class<StoryJournalRow>& table);

protected:
    virtual bool IsOpen(const StoryScene& scene) const { return scene.CanBeReplayed(); }
    virtual bool HasOutro(const std::string& levelId) const;
    virtual std::string Label(const StoryScene& first, int number) const;
    virtual void OnSceneClick(const StoryScene& scene);

private:
    void Show(const SceneButton& parts, const StoryScene& scene);
};
