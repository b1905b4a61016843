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

void LevelPreview::Describe(Class<LevelPreview>& table) { table.Field("image", &LevelPreview::image); }

void LevelPreview::Show(std::string_view levelID) {
    StopAllRoutines();
    image->SetEnabled(false);
    std::string fileName = M::UI()->GameSkin()->GetMinigamePreviewName(levelID);
    if (!fileName.empty()) StartRoutine(Load(std::move(fileName)));
}

Routine LevelPreview::Load(std::string fileName) {
    auto reading = M::StreamingAssetsManager()->SetSpriteOnImage(PREVIEW_FOLDER, fileName, PREVIEW_SIZE, image);
    co_await reading;
    image->SetEnabled(true);
}
