/*
 * Fetches the worksheets of one phase (main, language or level) as a batch and turns their text
 * into the records that `MainManager` holds. Each load queues its worksheets, waits for them in
 * online mode, and then builds the records in the order of queuing. The main load goes on to
 * derive level numbers and cutscene ids, and the language load passes its rows to the language
 * manager. The level load finds its documents in the current level's row, so the main sheets and
 * the level id have to be there first. `_isLoadingSheets` ties two loads together: the language
 * load sets it, and the main load waits on it.
 */
#include "core/MainManager.h"

#include "core/C.h"
#include "core/M.h"
#include "core/config/ConfigManager.h"
#include "core/config/MainConfig.h"
#include "core/debug/DebugManager.h"
#include "core/delivery/CustomEngineWebRequest.h"
#include "data/language/LangManager.h"
#include "data/language/LanguageConfig.h"
#include "data/sheets/SheetReferences.h"
#include "data/sheets/level/CritterSheet.h"
#include "data/sheets/level/CustomerSheet.h"
#include "data/sheets/level/LevelModifiersSheet.h"
#include "data/sheets/level/OrderTargetsSheet.h"
#include "data/sheets/level/OrdersSheet.h"
#include "data/sheets/main/BalanceSheet.h"
#include "data/sheets/main/ChapterSheet.h"
#include "data/sheets/main/InGamePurchasesSheet.h"
#include "data/sheets/main/LevelSheet.h"
#include "data/sheets/main/MainSheet.h"
#include "data/sheets/main/MasterValuesSheet.h"
#include "data/sheets/main/UpgradesBalanceSheet.h"
#include "data/sheets/main/UpgradesSheet.h"
#include "engine/base/Strings.h"
#include "input/tutorials/TutorialsSheet.h"
#include "level/LevelManager.h"
#include "level/timeline/TimelineSheet.h"
#include "meta/daily/DailyTasksSheet.h"

namespace {

constexpr auto MAIN_DOC_NAME = "MainDocument";
constexpr auto F2P_DOC_NAME = "F2pDocument";
constexpr auto LANG_DOC_NAME = "LangDocument";
constexpr auto COMMON_LANG_DOC_NAME = "CommonLangDocument";
constexpr auto GAMEPLAY_DOC_NAME = "GameplayDocument";

// After a failed test this many frames pass before the next one, so an arrival can go unnoticed
// for up to four frames.
constexpr int FRAMES_BETWEEN_POLLS = 4;

// Messages name a document by its role, whatever its folder is called.
struct Document {
    std::string folder, label;
};

// The worksheets of one phase. They are all fetched first, and then become their records within one frame.
class Batch {
public:
    // The record is made of the text, then `arguments`, then the name under which it reports.
    template <class Record>
    void Add(std::shared_ptr<Record>& record, const Document& document, const std::string& worksheet,
             auto... arguments) {
        // Put together now and captured by value, because `document` may be a temporary that is
        // gone when the builder runs. `record` is captured by reference, so the pointer behind it
        // has to outlive the batch.
        const std::string sheetName = MainManager::SheetName(document.label, worksheet);
        Fetch(document, worksheet, [&record, sheetName, arguments...](std::string_view text) {
            record = std::make_shared<Record>(text, arguments..., sheetName);
        });
    }

    // A script is given no name to report under, so the document's label is not used here.
    void AddScript(std::shared_ptr<TimelineSheet>& script, const Document& document, const std::string& worksheet) {
        Fetch(document, worksheet, [&script](std::string_view text) { MainManager::SetTimelineSheet(text, script); });
    }

    // Resources are there at once. Files of the streaming folder are waited for, and for as long as `*held` is set.
    Routine Arrival(const bool* held = nullptr) const {
        // Outside online mode the routine ends before it looks at `held`, so that flag delays
        // online loads only.
        if (!_online) co_return;
        while (!HasArrived() || (held && *held))
            for (int i = 0; i < FRAMES_BETWEEN_POLLS; ++i) co_await NextFrame();
    }

    // Runs the builders in the order of adding, without a suspension between them. Each text is a
    // temporary that lasts for one builder's call, so a record must copy what it wants to keep.
    void Build() const {
        for (const Worksheet& worksheet : _worksheets) worksheet.build(worksheet.Text());
    }

private:
    using Builder = std::function<void(std::string_view text)>;

    struct Worksheet {
        // Where there is neither a request nor a resource, the record is built from an empty text.
        std::string Text() const { return request ? request->GetData() : resource ? resource->text : ""; }

        std::shared_ptr<CustomEngineWebRequest> request;
        Asset<TextAsset> resource;
        Builder build;
    };

    void Fetch(const Document& document, const std::string& name, Builder build) {
        Worksheet& worksheet = _worksheets.emplace_back();
        worksheet.build = std::move(build);
        if (_online) {
            worksheet.request = SheetReader::GetWWW(document.folder, name);
        } else {
            worksheet.resource = SheetReader::GetResourceWWW(document.folder, name);
        }
    }

    // Asked by `Arrival` alone, after its test for online mode, so each worksheet has a request
    // here. A batch without worksheets counts as arrived.
    bool HasArrived() const {
        return std::ranges::all_of(_worksheets, &CustomEngineWebRequest::IsDone, &Worksheet::request);
    }

    // Taken once for each batch, so that fetching and waiting go by the same mode.
    const bool _online = C::IF_ONLINE_MODE;
    std::vector<Worksheet> _worksheets;
};

bool IsMultiplayer(const std::pair<const std::string, LevelSheetData>& row) {
    return row.second.type == C::MULTIPLAYER_LEVEL_TAG;
}

}  // namespace

std::string MainManager::SheetName(std::string_view docName, std::string_view sheetName) {
    return Concat(docName, '/', sheetName);
}

std::string MainManager::LevelDocName(std::string_view docName, std::string_view levelName) {
    return Concat(docName, '(', levelName, ')');
}

// The script is read into a new object, so whoever still shares the previous one keeps it
// unchanged.
void MainManager::SetTimelineSheet(std::string_view json, std::shared_ptr<TimelineSheet>& script) {
    script = std::make_shared<TimelineSheet>();
    SheetReader::LoadSheet(json, *script);
}

Routine MainManager::LoadMainSheets() {
    const Document main{Config->mainDocument, MAIN_DOC_NAME};
    const Document freeToPlay{Config->f2pDocument, F2P_DOC_NAME};

    Batch batch;
    if (C::IF_ONLINE_MODE) batch.Add(mainSheet, main, Config->mainWorksheet);
    batch.Add(levelSheet, main, Config->levelsWorksheet);
    batch.Add(chapterSheet, main, Config->chaptersWorksheet);
    batch.Add(balanceSheet, main, Config->balanceWorksheet);
    batch.Add(masterValuesSheet, main, Config->masterValuesWorksheet);
    if (C::IF_ENABLE_FREE_TO_PLAY) {
        batch.Add(inGamePurchasesSheet, main, Config->inGamePurchasesWorksheet);
        batch.Add(dailyTasksSheet, freeToPlay, Config->dailyTasksWorksheet);
    }
    batch.Add(upgradesSheet, main, Config->upgradesWorksheet);
    batch.Add(upgradesBalanceSheet, main, Config->upgradesBalanceWorksheet);
    batch.Add(tutorialsSheet, main, Config->tutorialsWorksheet);

    // The flag is passed by address because it is read afresh at each poll. The main records are
    // thus not replaced while a language load is under way.
    co_await batch.Arrival(&_isLoadingSheets);
    batch.Build();
    // Follows `Build` without a suspension, so the new level sheet has its numbers and the
    // cutscene ids match it before the routine gives up the frame.
    LoadSheetData();
    co_await NextFrame();
}

void MainManager::LoadSheetData() {
    if (levelSheet->rows.empty()) DebugManager::PromptError(Concat(levelSheet->Name(), " holds no levels"));
    levelSheet->LoadLevelNumbers();
    SetupCutscenes();
    // Comes last because it is handed the whole manager, with level numbers and cutscene ids
    // already in place.
    SheetReferences::CheckMainSheets(*this);
}

// Sets all three ids on each main load, so a reload also clears one whose level has gone. If the
// rows lack "0_2", `outroLevel` becomes empty while the other two keep their ids.
void MainManager::SetupCutscenes() {
    const auto ifListed = [&](const char* id) { return levelSheet->rows.Contains(id) ? id : ""; };
    introLevel = ifListed(INTRO_LEVEL_ID);
    outroLevel = ifListed(OUTRO_LEVEL_ID);
    creditsLevel = ifListed(CREDITS_LEVEL_ID);
}

Routine MainManager::LoadLangSheets() {
    _isLoadingSheets = true;
    const Ref<LanguageConfig> languages = M::CFG()->languageConfig;
    // Both documents name their worksheets after the language. The name is taken once, so a change
    // of language during the wait does not mix two languages in one batch.
    const std::string code = C::GetLanguageName(C::LANGUAGE());

    Batch batch;
    batch.Add(projectLangSheet, {languages->langDocument, LANG_DOC_NAME}, code);
    batch.Add(commonLangSheet, {languages->commonLangDocument, COMMON_LANG_DOC_NAME}, code);
    co_await batch.Arrival();
    batch.Build();

    M::LANG()->SetTranslations(projectLangSheet->rows);
    M::LANG()->SetCommonTranslations(commonLangSheet->rows);
    // Cleared only after the translations are handed over, which lets a waiting main load go on.
    _isLoadingSheets = false;
    co_await NextFrame();
}

Routine MainManager::LoadLevelSheets() {
    // A copy, so the row stays valid across the waits below even if a main load replaces
    // `levelSheet`.
    const LevelSheetData row = levelSheet->rows.Get(_levelID);
    // The label can stay empty because only `AddScript` uses this document, and it reports no
    // name.
    const Document story{row.storyDoc, ""};
    const Document gameplay{row.gameplayDoc, LevelDocName(GAMEPLAY_DOC_NAME, _levelID)};
    const std::string key = _level.Script();
    // Both must hold: the run's current stage is replayable, and the row names a script for it.
    // Otherwise the gameplay script is the usual one. The intro, the outro and the other
    // worksheets go by `key` in either case.
    const bool hasOwnReplayScript = M::LM()->ThisRun().currentLevelStageReplayable && !row.replayable.empty();

    Batch batch;
    batch.AddScript(gameplaySheet, gameplay, hasOwnReplayScript ? row.replayable : key);
    batch.AddScript(introSheet, story, "Intro " + key);
    batch.AddScript(outroSheet, story, "Outro " + key);
    // For level "3_4b" the record is made from the text, then `key`, then
    // "GameplayDocument(3_4b)/Orders".
    batch.Add(orderSheet, gameplay, "Orders", key);
    batch.Add(customerSheet, gameplay, "Customers", key);
    batch.Add(orderTargetsSheet, gameplay, "OrderTargets", key);
    batch.Add(critterSheet, gameplay, "Critter", key);
    batch.Add(levelModifiersSheet, gameplay, "LevelModifiers", key);

    co_await batch.Arrival();
    batch.Build();
    SheetReferences::CheckLevelSheets(*this);
    co_await NextFrame();
}

OrderedMap<std::string, LevelSheetData> MainManager::GetSingleplayerLevelsSheetData() const {
    auto rows = levelSheet->rows;
    rows.RemoveIf(IsMultiplayer);
    return rows;
}

OrderedMap<std::string, LevelSheetData> MainManager::GetMultiplayerLevelsSheetData() const {
    auto rows = levelSheet->rows;
    // The same test negated, so each row of the sheet lands in exactly one of the two lists.
    rows.RemoveIf(std::not_fn(IsMultiplayer));
    return rows;
}
