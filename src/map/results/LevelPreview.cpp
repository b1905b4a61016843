/*
 * Asks the current skin for the name of a level's picture and loads that file as a sprite. The
 * loader is static, so a picture can be had without a component.
 */
#include "map/results/LevelPreview.h"

#include "core/M.h"
#include "core/delivery/StreamingAssetsManager.h"
#include "engine/data/Class.h"
#include "engine/widgets/Image.h"
#include "ui/UIConfig.h"
#include "ui/UIManager.h"

template class Registered<LevelPreview>;

namespace {

constexpr auto PREVIEW_FOLDER = "Art/MinigamePreviews";
constexpr Vec2 PREVIEW_SIZE{426, 300};

}  // namespace

void LevelPreview::Describe(Class<LevelPreview>& table) { table.Field<&LevelPreview::image>(); }

void LevelPreview::Show(std::string_view levelID) {
    const std::string fileName = M::UI()->GameSkin()->GetMinigamePreviewName(levelID);
    image->sprite = fileName.empty() ? nullptr : GetMinigamePreview(fileName);
    // A level without a name and a load that gives null end alike, with the image switched off.
    image->SetEnabled(image->sprite != nullptr);
}

Asset<Sprite> LevelPreview::GetMinigamePreview(std::string_view fileName) {
    return M::StreamingAssetsManager()->LoadSpriteFromFileBytes(PREVIEW_FOLDER, fileName, PREVIEW_SIZE);
}
