#pragma once

#include <vector>

#include "engine/resources/Resources.h"
#include "engine/scene/Object.h"
#include "map/journal/StoryScene.h"

class Button;
class Image;
class Sprite;
namespace Root {
class Text;
}

// One scene in the gallery.
class ScenePreview : public Component {
public:
    void Show(StoryScene scene, Asset<Sprite> picture);  // without a picture it is not there

    Ref<Button> button;
    Ref<Image> miniature;
    Ref<Object> curtainTm;  // while it is locked
    Ref<Object> curtainMl;  // over that, unless the level is one of time management
    Ref<Object> lockIcon, movieIcon, watchedIcon;
    Ref<Root::Text> title;

    static void Describe(Class<ScenePreview>& table);

protected:
    void OnCreated() override;

private:
    StoryScene _scene;
};

// A level in the gallery: its intro and its outro. With a miniature of neither it is not there.
class ScenePreviewSlot : public Component {
public:
    using Miniatures = std::vector<Asset<Sprite>>;  // named "1_2_Intro" and "1_2_Outro", in any case

    void Init(std::string levelId);
    void UpdateState(const Miniatures& miniatures);

    Ref<ScenePreview> intro, outro;

    static void Describe(Class<ScenePreviewSlot>& table);

private:
    std::string _levelId;
};
