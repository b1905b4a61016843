/*
 * Makes sprites from files in the streaming folder, either at once or after an awaited request.
 * Both ways end in SpriteOf, which settles the fallback and the pivot. Reading at once reports a
 * failure in the log and returns none, while the awaited way passes on whatever body the request
 * has.
 */
#include "core/delivery/StreamingAssetsManager.h"

#include "core/debug/DebugManager.h"
#include "engine/data/Class.h"
#include "engine/files/Files.h"
#include "engine/graphics/Sprite.h"
#include "engine/web/Request.h"
#include "engine/widgets/Image.h"

template class Registered<StreamingAssetsManager>;

namespace {

Files::Path FileOf(std::string_view directoryPath, std::string_view fileName) {
    return Files::Streaming((Files::Path(directoryPath) / fileName).string());
}

Asset<Sprite> SpriteOf(const std::string& name, std::string bytes, Vec2 blankSize) {
    Asset<Sprite> sprite = Sprite::FromBytes(name, std::move(bytes));
    // The size goes into the blank alone; a picture that could be read is not scaled to it.
    if (!sprite) sprite = Sprite::Blank(name, blankSize);
    sprite->pivot = {0, 0};
    return sprite;
}

}  // namespace

Asset<Sprite> StreamingAssetsManager::LoadSpriteFromFileBytes(std::string_view directoryPath, std::string_view fileName,
                                                              Vec2 size) const {
    const Files::Path folder = Files::Streaming(directoryPath);
    // Tested apart from the file, so that the log tells a wrong folder from a wrong file name.
    if (!Files::IsFolder(folder)) {
        DebugManager::LogError(
            Concat("Can't read file ", fileName, " from Streaming Assets. Directory doesn't exist: ", folder.string()));
        return nullptr;
    }
    auto bytes = Files::Read(FileOf(directoryPath, fileName));
    if (!bytes) {
        DebugManager::LogError(Concat("Streaming Assets Error: NO FILE BRO exception. File name: ", fileName,
                                      ", Directory Path: ", directoryPath, ". Error log: the file cannot be read"));
        return nullptr;
    }
    return SpriteOf(std::string(fileName), std::move(*bytes), size);
}

// Takes its texts by value, since views could outlive the caller's strings during the wait.
Routine StreamingAssetsManager::SetSpriteOnImage(std::string directoryPath, std::string fileName, Vec2 size,
                                                 Ref<Image> image) {
    const auto request = Request::Get(FileOf(directoryPath, fileName).string(), Request::OWN_FILE);
    co_await request;
    // The image may be gone by the time the request ends.
    if (image) image->sprite = SpriteOf(fileName, request->Body(), size);
}
