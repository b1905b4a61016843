#include "map/journal/StoryJournalRow.h"

#include "core/C.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "data/language/LangManager.h"
#include "data/profile/LevelData.h"
#include "data/profile/ProfileContent.h"
#include "engine/data/Class.h"
#include "engine/widgets/controls/Button.h"
#include "level/LevelManager.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/widgets/Text.h"

template class Registered<StoryJournalRow>;

void StoryJournalRow::SceneButton::Describe(Class<SceneButton>& table) {
    table.Field<&SceneButton::button>();
    table.Field<&SceneButton::text>();
    table.Field<&SceneButton::lockedIcon>();
    table.Field<&SceneButton::eyeIcon>();
}

void StoryJournalRow::Describe(Class<StoryJournalRow>& table) {
    table.Field<&StoryJournalRow::intro>();
    table.Field<&StoryJournalRow::outro>();
    table.Field<&StoryJournalRow::levelNumberText>();
    table.Field<&StoryJournalRow::titleText>();
}

void StoryJournalRow::Init(const std::string& levelId, int number) {
    const StoryScene first{levelId, TimelineType::Intro};
    Show(intro, first);
    Show(outro, {levelId, TimelineType::Outro});
    outro.button->object->SetActive(HasOutro(levelId));
    if (first.IsCutscene())
        Needed(intro.text->FindBelow<Root::Text>(Reach::Everything)).SetKey("ui_storyJournal_watch");
    levelNumberText->SetText(Label(first, number));

    const LangManager::Translation title = M::LANG()->Lookup("story_title_" + levelId);
    titleText->SetText(title.text);
    titleText->object->SetActive(title.found && IsOpen(first));
}

bool StoryJournalRow::HasOutro(const std::string& levelId) const {
    return M::PP()->GetLevelData(levelId) && !PlayerProfile::IsLevelML(levelId);  // a cutscene has no data
}

std::string StoryJournalRow::Label(const StoryScene& first, int number) const {
    const LangManager& texts = *M::LANG();
    if (first.IsCutscene()) {
        const auto key = first.levelId == MainManager::INTRO_LEVEL_ID ? "ui_game_intro" : "ui_game_outro";
        return texts.Item(Concat(key, IsOpen(first) ? "" : "_locked"));
    }
    const LevelSheetData* const row = ProfileContent::LevelRows().Find(first.levelId);
    const int order = row ? row->levelOrder : number;  // as the map and the display number them
    const bool isMystery = PlayerProfile::IsLevelML(first.levelId);
    if (IsOpen(first)) return Concat(texts.Item(isMystery ? "mysteryLocation" : "ui_storyJournal_part"), ' ', order);

    const auto play = isMystery ? "ui_storyJournal_PlaylevelML" : "ui_storyJournal_Playlevel";
    return Concat(texts.Item(play), ' ', order, ' ', texts.Item("ui_storyJournal_toUnlock"));
}

void StoryJournalRow::OnSceneClick(const StoryScene& scene) {
    if (scene.CanBeReplayed()) return scene.PlayTimeline(object->FindAbove<Popup>());
    M::UI()->confirmationPopup->Open(nullptr, "ui_navbar_locked_header", "ui_storyJournal_locked", "ui_ok");
}

void StoryJournalRow::Show(const SceneButton& parts, const StoryScene& scene) {
    parts.text->SetActive(IsOpen(scene));
    parts.lockedIcon->SetActive(!IsOpen(scene));
    parts.eyeIcon->SetActive(scene.WasWatchedToTheEnd());
    parts.button->onClick.Subscribe(this, [this, scene] { OnSceneClick(scene); });
}
