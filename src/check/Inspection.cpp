/*
 * Gives the rules one edition to question: its configuration, its worksheets and the names that
 * its content may use. Need looks up a kind of name in NAME_KINDS, asks the predicate given there,
 * and reports a name that fails together with its cure. Worksheets are read when first asked for
 * and then kept, so that many rules can share them. Feed lets the game's own readers judge a
 * worksheet, and ties their complaints to its rows.
 */
#include "check/Inspection.h"

#include "check/ContentFiles.h"
#include "core/Edition.h"
#include "data/records/EpisodeData.h"
#include "data/records/SeasonData.h"
#include "engine/resources/Content.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Object.h"
#include "engine/scene/Template.h"
#include "input/tutorials/UITutorialSequence.h"
#include "meta/achievements/StoryAchievement.h"
#include "presentation/bubbles/BubbleSpeaker.h"

namespace {

using Name = const std::string&;

bool IsText(const Inspection& game, Name id) { return game.HasText(id); }
// Rows with a "#debug" mark were taken out of `levels`, so naming such a level is reported as a
// mistake.
bool IsLevel(const Inspection& game, Name id) { return game.levels.Find("#level", id); }
bool IsUpgradeKind(const Inspection& game, Name id) { return game.balance.FindUpgrade(id); }
bool IsCurrency(const Inspection&, Name code) { return code == "CC" || code == "VC" || code == "PC" || code == "RC"; }
// Only asks whether the file is there; the template is not loaded.
bool IsActor(const Inspection&, Name name) { return Content::Locate(TemplateFile("Actors/" + name)).has_value(); }

bool InterfaceHas(const std::function<bool(Object&)>& test) {
    const auto hub = Resources::Load<Template>("UI/Hub");
    // Without the hub template nothing is found, so names that only the interface could provide
    // are reported.
    return hub && hub->Root()->FindFirst(Reach::Everything, test);
}

// An actor, or a part of the interface at which a tutorial's lines are shown.
bool IsSpeaker(const Inspection& game, Name name) {
    return IsActor(game, name) ||
           InterfaceHas([&](Object& part) { return part.name == name && part.Get<BubbleSpeaker>(); });
}

bool IsTheme(const Inspection&, Name name) { return Content::Locate(TemplateFile("Themes/" + name)).has_value(); }
bool IsScene(const Inspection&, Name name) { return Scenes::Exists(name); }

bool IsPoster(const Inspection& game, Name title) {
    return std::ranges::any_of(AllIn<StoryAchievement>(game.configScene),
                               [&](const StoryAchievement* poster) { return poster->title == title; });
}

bool IsLocation(const Inspection& game, Name number) {
    // The underscore keeps numbers apart: "1" fits "1_cafe", but not "10_cafe".
    return std::ranges::any_of(game.levels.Words("#level"),
                               [&](auto& id) { return id.text.starts_with(number + '_'); });
}

bool IsEpisode(const Inspection& game, Name id) {
    // Seasons and episodes can be null in the configuration; those are skipped here and below.
    const auto isMeant = [&](const auto& episode) { return episode && episode->id == id; };
    return std::ranges::any_of(game.config.seasons, [&](const auto& season) {
        return season && std::ranges::any_of(season->episodes, isMeant);
    });
}

// Or a sequence of a menu or popup.
bool IsTutorial(const Inspection& game, Name id) {
    return game.MainSheet(&MainConfig::tutorialsWorksheet).Find("#uniqueId", id) || InterfaceHas([&](Object& part) {
               const auto* const sequence = part.Get<UITutorialSequence>();
               return sequence && sequence->GetSequeneID() == id;
           });
}

bool IsReward(const Inspection& game, Name content) {
    const auto parts = Split(content, '_');
    // Exactly two parts and a positive amount: "CC_50" passes this line, while "CC", "CC_0" and
    // "CC_x" do not. A booster whose id had an underscore of its own would make three parts and
    // fail.
    if (parts.size() != 2 || ParseInt(parts[1]).value_or(0) <= 0) return false;
    return IsCurrency(game, parts[0]) || parts[0] == "InfiniteLHearts" || game.balance.FindBooster(parts[0]);
}

// What Need has to know about one kind of name: how to test it, what to call it in the message,
// and what to advise when it is missing.
struct NameKind {
    Named kind;
    bool (*exists)(const Inspection&, Name);
    std::string_view noun, cure;
};

// Searched by kind, so the order is free. A new value of Named must get an entry here, because
// Need uses the search result without checking that there is one.
constexpr NameKind NAME_KINDS[] = {
    {Named::Text, IsText, "text", "add it to the worksheet of every language"},
    {Named::Level, IsLevel, "level", "name a row of the Levels worksheet"},
    {Named::Location, IsLocation, "location", "write the number with which the ids of its levels begin"},
    {Named::Episode, IsEpisode, "episode", "name one that a season of the configuration lists"},
    {Named::Tutorial, IsTutorial, "tutorial",
     "name a \"#uniqueId\" of the Tutorials worksheet, or the id of a UITutorialSequence"},
    {Named::UpgradeKind, IsUpgradeKind, "kind of upgrade", "name one of BalanceConfig.possibleUpgrades"},
    {Named::Reward, IsReward, "reward", "write CC, PC, InfiniteLHearts or a booster's id, then \"_\" and an amount"},
    {Named::Currency, IsCurrency, "currency", "write CC, PC or RC"},
    {Named::Actor, IsActor, "actor", "add its template to resources/Actors"},
    {Named::Speaker, IsSpeaker, "speaker", "name an actor, or an object of the interface with a TutorialPoint"},
    {Named::Theme, IsTheme, "theme", "add its template to resources/Themes"},
    {Named::Scene, IsScene, "scene", "add its file to the folder \"scenes\""},
    {Named::Poster, IsPoster, "poster", "name a title of Config/StoryAchievements"},
};

// The readers write "row (7)", "Row 7" or "row 7"; 1 for a message about the whole worksheet.
int RowNumberIn(std::string_view message) {
    const auto words = SplitWords(ToLower(message));
    for (size_t i = 1; i < words.size(); ++i) {
        // The opening bracket has to go because atoi stops at the first character that is no
        // digit; the closing one may stay. A word that is no number gives 0, so in "row name
        // missing in row 12" the first "row" is passed over and the answer is 12.
        const int number = std::atoi(ReplaceAll(words[i], "(", "").c_str());
        if (words[i - 1] == "row" && number > 0) return number;
    }
    return 1;
}

}  // namespace

std::optional<Inspection> Inspection::Of(const Edition& edition, const Scene& scene) {
    // Must come before the constructor, which takes the front of each of these lists unchecked.
    // The constructor is private, so there is no way round this test.
    if (AllIn<MainConfig>(scene).empty() || AllIn<LanguageConfig>(scene).empty() || AllIn<BalanceConfig>(scene).empty())
        return {};
    return Inspection(edition, scene);
}

// Where a scene has several components of a class, the first one counts. `config` has to be
// declared before `levels` in the class, since members are initialized in that order and `levels`
// reads its names from `config`.
Inspection::Inspection(const Edition& edition, const Scene& scene)
    : edition(edition),
      configScene(scene),
      config(*AllIn<MainConfig>(scene).front()),
      languages(*AllIn<LanguageConfig>(scene).front()),
      balance(*AllIn<BalanceConfig>(scene).front()),
      levels(config.mainDocument, config.levelsWorksheet) {
    // Affects this copy alone: the same worksheet asked for through MainSheet still has the rows
    // marked "#debug".
    std::erase_if(levels.rows, [](const SheetFile::Row& row) { return !row["#debug"].text.empty(); });
    // Texts may stand in either document, so the ids of both go into one set.
    for (const std::string& document : {languages.langDocument, languages.commonLangDocument})
        for (const SheetFile::Row& row : Sheet(document, "en").rows) _textIds.insert(row["#id"].text);
}

void Inspection::Need(Named kind, const Mention& name) {
    const NameKind& wanted = *std::ranges::find(NAME_KINDS, kind, &NameKind::kind);
    if (!name.text.empty() && !wanted.exists(*this, name.text))
        Report(name, "there is no ", wanted.noun, ' ', Quoted(name.text), "; ", wanted.cure);
}

bool Inspection::Need(const SheetFile& sheet) {
    if (!sheet.Exists())
        Report(sheet.header, "the worksheet is missing; write it as {\"values\": [[column names], rows]}");
    // The answer lets a rule stop early when there is no worksheet to look at.
    return sheet.Exists();
}

void Inspection::NeedUniqueKeys(const SheetFile& sheet, std::string_view keyColumn) {
    std::map<std::string, int> lines;
    for (const SheetFile::Row& row : sheet.rows) {
        const Mention key = row[keyColumn];
        const auto [first, isNew] = lines.try_emplace(key.text, key.line);
        if (!isNew && !key.text.empty())
            Report(key, Quoted(key.text), " replaces the row in line ", first->second, "; keep one");
    }
}

void Inspection::Feed(const SheetFile& sheet, const std::function<void(std::string_view, std::string)>& read) {
    // What the reader logs is caught and reported at the row that the message names.
    for (const std::string& complaint : ComplaintsOf([&] { read(sheet.source, sheet.header.text); }))
        Report(sheet.RowNumbered(RowNumberIn(complaint)), complaint);
}

const SheetFile& Inspection::Sheet(std::string_view document, std::string_view name) const {
    // Builds the worksheet only if the key is new. A map does not move its entries when it grows,
    // so references handed out earlier stay valid while more worksheets are added.
    return _sheets.try_emplace(Concat(document, '/', name), document, name).first->second;
}

const SheetFile& Inspection::MainSheet(std::string MainConfig::*name) const {
    return Sheet(name == &MainConfig::dailyTasksWorksheet ? config.f2pDocument : config.mainDocument, config.*name);
}

// The line stays 0, so a report searches for the text, beginning with the configuration scene.
Mention Inspection::InConfig(std::string text) const { return {std::move(text), SceneFile(edition.configScene)}; }
