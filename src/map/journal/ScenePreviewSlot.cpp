/*
 * Shows the intro and outro of a level as two previews, each with a picture, a locked or open look
 * and a title. The slot finds the pictures by name and passes them on with the scene, and the
 * preview derives the rest from that scene. UpdateState can be repeated, with an empty list to
 * take the pictures away.
 */
#include "map/journal/ScenePreviewSlot.h"

#include "core/C.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "data/language/LangManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/profile/ProfileContent.h"
#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/controls/Button.h"
#include "level/LevelManager.h"
#include "ui/Popup.h"
#include "ui/widgets/Text.h"

template class Registered<ScenePreview>;
template class Registered<ScenePreviewSlot>;

namespace {

// Cutscenes have fixed titles and need no row. A mystery location with order 5 gets its word and
// 5; other levels add the word for intro or outro after the number.
std::string SceneTitle(const StoryScene& scene) {
    const LangManager& texts = *M::LANG();
    if (scene.IsCutscene()) return texts.Item(scene.levelId == MainManager::INTRO_LEVEL_ID ? "prologue" : "epilogue");
    const LevelSheetData* const row = ProfileContent::LevelRows().Find(scene.levelId);
    if (!row) return "";
    if (row->type == C::MYSTERY_LOCATION_TAG) return Concat(texts.Item("mysteryLocation"), ' ', row->levelOrder);
    const auto part = scene.part == TimelineType::Intro ? "intro" : "outro";
    return Concat(texts.Item("level"), ' ', row->levelOrder, ' ', texts.Item(part));
}

Asset<Sprite> GetSceneMiniature(const ScenePreviewSlot::Miniatures& miniatures, std::string_view name) {
    // Both names are lowered, so case does not matter. Without a match the result is null, which
    // hides the preview.
    const auto found =
        std::ranges::find(miniatures, ToLower(name), [](const Asset<Sprite>& sprite) { return ToLower(sprite->name); });
    return found != miniatures.end() ? *found : nullptr;
}

}  // namespace

void ScenePreview::Describe(Class<ScenePreview>& table) {
    table.Field<&ScenePreview::button>();
    table.Field<&ScenePreview::miniature>();
    table.Field<&ScenePreview::curtainTm>();
    table.Field<&ScenePreview::curtainMl>();
    table.Field<&ScenePreview::lockIcon>();
    table.Field<&ScenePreview::movieIcon>();
    table.Field<&ScenePreview::watchedIcon>();
    table.Field<&ScenePreview::title>();
}

void ScenePreview::Show(StoryScene scene, Asset<Sprite> picture) {
    _scene = std::move(scene);
    const bool isOpen = _scene.CanBeReplayed();
    // Tested before the next line moves the picture away.
    object->SetActive(picture != nullptr);
    miniature->sprite = std::move(picture);
    miniature->SetEnabled(isOpen);
    button->interactable = isOpen;
    curtainTm->SetActive(!isOpen);
    curtainMl->SetActive(!isOpen && PlayerProfile::GetLevelType(_scene.levelId) != C::SINGLEPLAYER_LEVEL_TAG);
    lockIcon->SetActive(!isOpen);
    movieIcon->SetActive(isOpen);
    watchedIcon->SetActive(_scene.WasWatchedToTheEnd());
    title->SetText(isOpen ? SceneTitle(_scene) : "");
}

void ScenePreview::OnCreated() {
    // Subscribed once; the scene is read at the click, so it is the one from the latest Show.
    button->onClick.Subscribe(this, [this] { _scene.PlayTimeline(object->FindAbove<Popup>()); });
}

void ScenePreviewSlot::Describe(Class<ScenePreviewSlot>& table) {
    table.Field<&ScenePreviewSlot::intro>();
    table.Field<&ScenePreviewSlot::outro>();
}

void ScenePreviewSlot::Init(std::string levelId) {
    _levelId = std::move(levelId);
    // Leaves the slot hidden until miniatures arrive.
    UpdateState({});
}

void ScenePreviewSlot::UpdateState(const Miniatures& miniatures) {
    // For level "1_2" this looks for "1_2_Intro".
    intro->Show({_levelId, TimelineType::Intro}, GetSceneMiniature(miniatures, _levelId + "_Intro"));
    outro->Show({_levelId, TimelineType::Outro}, GetSceneMiniature(miniatures, _levelId + "_Outro"));
    // Asks for each preview's own flag, which Show has just set, because the slot above them may
    // itself be inactive.
    object->SetActive(intro->object->IsActiveSelf() || outro->object->IsActiveSelf());
}
