#include "ui/menus/SplashScreenMenu.h"

#include "core/C.h"
#include "core/MainManager.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/files/Files.h"
#include "engine/scene/Object.h"
#include "engine/sound/Mixer.h"
#include "engine/video/VideoPlayer.h"
#include "engine/web/Request.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/FadeGroup.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/TextureImage.h"

template class Registered<SplashScreenMenu>;

namespace {

constexpr auto FOLDER = "SplashScreens", PACKAGE = "ab_splash";
constexpr int VIDEO_WIDTH = 1920, VIDEO_HEIGHT = 1080;

constexpr double OPENING_PAUSE = 1;
constexpr double VIDEO_POLL = .1, VIDEO_LEAD_IN = .5;
constexpr double VIDEO_PATIENCE = 5;  // real seconds that a film may take to get ready, or run over its length

// As in a dictionary: "a" before "B", and of two spellings of one name the lower-case one first.
bool ComesBefore(const std::string& a, const std::string& b) {
    const std::string lowerA = ToLower(a), lowerB = ToLower(b);
    return lowerA != lowerB ? lowerA < lowerB : a > b;
}

}  // namespace

void SplashScreenMenu::Describe(Class<SplashScreenMenu>& table) {
    table.Field<&SplashScreenMenu::splashVideoNames>();
    table.Field<&SplashScreenMenu::canvas>();
    table.Field<&SplashScreenMenu::image>();
    table.Field<&SplashScreenMenu::videoScreen>();
    table.Field<&SplashScreenMenu::fadeTime>();
    table.Field<&SplashScreenMenu::displayTime>();
}

void SplashScreenMenu::SetAlpha(float alpha) { image->color.a = alpha; }

void SplashScreenMenu::OnCreated() { _canvasGroup = object->Get<FadeGroup>(); }

void SplashScreenMenu::OnFirstFrame() {
    _videoPlayer = object->FindBelow<VideoPlayer>();
    _videoPlayer->target = std::make_shared<StreamingTexture>(VIDEO_WIDTH, VIDEO_HEIGHT);
    videoScreen->texture = _videoPlayer->target;
    canvas->space = Canvas::Space::Camera;
    canvas->camera = Camera::Main();
    StartRoutine(GetSplashAssets());
}

// A streaming folder replaces the pictures that came with the game.
Routine SplashScreenMenu::GetSplashAssets() {
    if (Files::IsFolder(Files::Streaming(FOLDER))) {
        co_await ReadStreamedPictures();
    } else {
        co_await MainManager::OpenPackage(PACKAGE, &MainManager::splashScreenContentPackage);
        for (Asset<Sprite>& picture : Resources::LoadAll<Sprite>(FOLDER)) AddPicture(picture);
    }
    _splashAssetsNames.insert(_splashAssetsNames.end(), splashVideoNames.begin(), splashVideoNames.end());
    std::ranges::sort(_splashAssetsNames, ComesBefore);

    MainManager::splashAssetsReady = true;
    StartRoutine(DisplayAllAssets());
}

// These pictures are named by their whole path.
Routine SplashScreenMenu::ReadStreamedPictures() {
    std::vector<std::shared_ptr<Request>> requests;
    for (const Files::Path& file : Files::ListStreaming(FOLDER))
        if (C::IsValidImageFile(file.string())) requests.push_back(Request::Get(file.string(), Request::OWN_FILE));

    for (const auto& request : requests) {
        co_await request;
        if (auto picture = Sprite::FromBytes(request->Address(), request->Body())) {
            AddPicture(std::move(picture));
        } else {
            Log::Warning(Concat("The splash picture ", request->Address(), " cannot be read, and is left out"));
        }
    }
}

void SplashScreenMenu::AddPicture(Asset<Sprite> picture) {
    _splashAssetsNames.push_back(picture->name);
    _sprites.emplace(picture->name, picture);
}

Routine SplashScreenMenu::DisplayAllAssets() {
    co_await Seconds(OPENING_PAUSE);
    while (splashIndex < std::ssize(_splashAssetsNames)) co_await DisplayNextAsset();
    MainManager::splashScreensDone = true;
}

Routine SplashScreenMenu::DisplayNextAsset() {
    const std::string name = _splashAssetsNames[splashIndex];
    if (_sprites.contains(name)) {
        co_await DisplaySprite(_sprites[name]);
    } else {
        const Files::Path film = Files::Streaming(Concat(FOLDER, '/', name));
        co_await DisplayClip(film);
    }
    ++splashIndex;
}

Routine SplashScreenMenu::DisplaySprite(Asset<Sprite> sprite) {
    videoScreen->SetEnabled(false);  // or the end of a film would show through the fades
    image->sprite = std::move(sprite);
    co_await Fade(0, 1, fadeTime);
    co_await Seconds(displayTime);
    co_await Fade(1, 0, fadeTime);
}

Routine SplashScreenMenu::Fade(float source, float destination, float overtime) {
    const double began = Time::RealNow();
    for (float elapsed = 0; elapsed < overtime; elapsed = Time::RealNow() - began) {
        _canvasGroup->alpha = std::lerp(source, destination, elapsed / overtime);
        co_await NextFrame();
    }
    _canvasGroup->alpha = destination;
}

Routine SplashScreenMenu::DisplayClip(std::filesystem::path file) {
    const Ref<VideoPlayer> player = _videoPlayer;
    videoScreen->SetEnabled(false);
    player->SetFile(std::move(file));
    player->Prepare();
    const double readyBy = Time::RealNow() + VIDEO_PATIENCE;
    while (!player->IsPrepared() && !player->Failed() && Time::RealNow() < readyBy) co_await Seconds(VIDEO_POLL);

    if (player->IsPrepared()) {
        player->Play();
        const double overBy = Mixer::Now() + player->Length() + VIDEO_PATIENCE;
        co_await Seconds(VIDEO_LEAD_IN);
        videoScreen->SetEnabled(true);
        while (player->IsPlaying() && Mixer::Now() < overBy) co_await Seconds(VIDEO_POLL);
    }
    player->Stop();
}
