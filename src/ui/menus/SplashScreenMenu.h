#pragma once

#include <filesystem>
#include <map>

#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"

class Canvas;
class FadeGroup;
class Image;
class Sprite;
class TextureImage;
class VideoPlayer;

// Shows the splash pictures and films in order of their names, and tells start-up when they are gathered and when they
// are over. Whatever cannot be shown is passed over, so that the game always starts.
class SplashScreenMenu : public Component {
public:
    void SetAlpha(float alpha);  // of the picture; the fades act on the group
    const std::vector<std::string>& GetSplashVideoNames() const { return splashVideoNames; }

    std::vector<std::string> splashVideoNames;  // files in the streaming folder "SplashScreens"
    Ref<Canvas> canvas;
    Ref<Image> image;
    Ref<TextureImage> videoScreen;  // outside the group on this object, which is clear between pictures
    float fadeTime = .8f;           // real seconds
    float displayTime = 1;
    int splashIndex = 0;  // of the next picture or film

    static void Describe(Class<SplashScreenMenu>& table);

protected:
    void OnCreated() override;
    void OnFirstFrame() override;

private:
    Routine GetSplashAssets();
    Routine ReadStreamedPictures();
    void AddPicture(Asset<Sprite> picture);

    Routine DisplayAllAssets();
    Routine DisplayNextAsset();
    Routine DisplaySprite(Asset<Sprite> sprite);
    Routine Fade(float source, float destination, float overtime);
    Routine DisplayClip(std::filesystem::path file);

    std::vector<std::string> _splashAssetsNames;
    std::map<std::string, Asset<Sprite>> _sprites;
    Ref<VideoPlayer> _videoPlayer;
    Ref<FadeGroup> _canvasGroup;
};
