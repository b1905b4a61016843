#include "map/journal/StoryJournalPopup.h"

#include "core/C.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/MainConfig.h"
#include "data/profile/LevelData.h"
#include "engine/data/Class.h"
#include "engine/widgets/controls/ScrollView.h"
#include "map/journal/StoryJournalRow.h"

template class Registered<StoryJournalPopup>;

void StoryJournalPopup::Describe(Class<StoryJournalPopup>& table) {
    table.Base<Popup>();
    table.Field<&StoryJournalPopup::rowTemplate>();
    table.Field<&StoryJournalPopup::galleryButton>();
}

void StoryJournalPopup::Init() {
    StartRoutine(CheckCutscenes());
    SceneListPopup::Init();
}

void StoryJournalPopup::Open(std::string episodeId) {
    _selector = C::IF_ENABLE_FREE_TO_PLAY ? std::move(episodeId) : ALL;
    Open();
}

void StoryJournalPopup::Open() {
    if (galleryButton) galleryButton->SetActive(C::IF_ENABLE_SCENE_PREVIEW);
    Popup::Open();
    scrollRect->content->DestroyChildren();
    Fill(_selector);
    ShowEntries();
}

void StoryJournalPopup::OnPopupClosed() {
    scrollRect->content->DestroyChildren();
    Popup::OnPopupClosed();
}

void StoryJournalPopup::Fill(const std::string& selector) {
    const bool isAll = selector == ALL;
    int number = 0;
    if (isAll && _introSheetAvailable) CreateRow(MainManager::INTRO_LEVEL_ID, 0);
    for (const std::string& levelId : isAll ? StoryLevels() : PlayerProfile::GetEpisodeLevels(selector))
        if (!PlayerProfile::IsLevelAdditional(levelId)) CreateRow(levelId, ++number);
    if (isAll && _outroSheetAvailable) CreateRow(MainManager::OUTRO_LEVEL_ID, number + 1);
}

void StoryJournalPopup::CreateRow(const std::string& levelId, int number) {
    Needed(AddEntry(*rowTemplate, levelId).Get<StoryJournalRow>()).Init(levelId, number);
}

std::vector<std::string> StoryJournalPopup::StoryLevels() {
    std::vector<std::string> levels = M::PP()->GetSingleplayerLevels().Keys();
    std::erase_if(levels, [](const std::string& id) {
        return PlayerProfile::GetLevelType(id) != C::SINGLEPLAYER_LEVEL_TAG || PlayerProfile::IsLevelAdditional(id);
    });
    return levels;
}

Routine StoryJournalPopup::CheckCutscenes() {
    const bool listsOutro = MainManager::Config->isOutroOnJournal;
    Routine intro = PlayerProfile::GameIntroHasAnyContent([this](bool has) { _introSheetAvailable = has; });
    Routine outro =
        PlayerProfile::GameOutroHasAnyContent([=, this](bool has) { _outroSheetAvailable = has && listsOutro; }, true);
    co_await intro;
    co_await outro;
}
