// Every file loads without a mistake, and those that the code asks for by name are there.

#include "check/Rules.h"

#include "check/ContentFiles.h"
#include "core/BuildInfo.h"
#include "core/C.h"
#include "core/delivery/ContentPackagesSettings.h"
#include "data/records/BoosterData.h"
#include "data/records/EpisodeData.h"
#include "data/records/SeasonData.h"
#include "data/records/UpgradeData.h"
#include "engine/animators/Animator.h"
#include "engine/animators/AnimatorController.h"
#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"
#include "engine/resources/Content.h"
#include "engine/scene/Template.h"
#include "engine/skeletons/Rig.h"
#include "engine/sound/SoundClip.h"
#include "engine/text/Font.h"
#include "meta/daily/DailyTaskData.h"

namespace {

// It turns a typed load into a plain function from path to yes or no, so that resources of
// different types can share one table.
template <class T>
bool Loads(std::string_view path) {
    return Resources::Load<T>(path) != nullptr;
}

struct NeededResource {
    // The path is relative to the resources directory and has no file ending; the report puts
    // "resources/" before it.
    std::string_view path;
    bool (*loads)(std::string_view);
};

// These names are written in code, where no scene or record refers to them. When code begins to
// load another resource by name, add it here with the type it is loaded as.
constexpr NeededResource NEEDED_RESOURCES[] = {
    {"Settings/BuildInfo", Loads<BuildInfo>},
    {"Settings/ContentPackagesSettings", Loads<ContentPackagesSettings>},
    {"LoadingScreen/LoadingCharacter", Loads<Template>},
    {"Fonts/Body", Loads<Font>},
    {"F2P/coin", Loads<Sprite>},
    {"F2P/diamond", Loads<Sprite>},
    {"F2P/heart_timer", Loads<Sprite>},
};

// What the picture loader passes over or draws wrongly, without a word.
struct SvgTrap {
    // The signs are searched for as plain text, without parsing the picture, so their exact
    // spelling matters. The space before " href=" keeps it from matching inside "xlink:href=",
    // which is the very form that the cure asks for. Reports trim that space away.
    std::vector<std::string_view> signs;
    std::string_view cure;
};

const SvgTrap SVG_TRAPS[] = {
    {{"<use", "<symbol", "<marker", "<pattern", "<image"}, "draw the shapes in place"},
    {{"<text"}, "draw the letters as paths"},
    {{"<clipPath", "<mask", " clip-path=", "clip-path:", " mask="}, "cut the shape itself"},
    {{"<filter", " filter=", "filter:"}, "use a gradient, or several faint shapes"},
    {{"paint-order"}, "draw the outline first, as a shape of its own"},
    {{" visibility=", "visibility:"}, "write display=\"none\""},
    {{"spreadMethod", " fx=", " fy="}, "do with a plain gradient"},
    {{" href="}, "write xlink:href"},
    {{"rgba(", "hsl(", "currentColor", "var("}, "write #rrggbb, and an opacity beside it"},
};

// Comments are overwritten and not cut out, so every offset and line number still fits the file on
// disk. "<!--<use/>-->" becomes ten spaces followed by "-->", and the sign "<use" is no longer
// found.
std::string WithBlankComments(std::string svg) {
    for (size_t open = 0; (open = svg.find("<!--", open)) != std::string::npos;) {
        // Without a closing "-->" the search gives npos, and the smaller value, the text's size,
        // blanks everything to the end.
        const size_t end = std::min(svg.find("-->", open), svg.size());
        // Line breaks stay, because LineAt has to find the same lines as in the file.
        for (; open < end; ++open)
            if (svg[open] != '\n') svg[open] = ' ';
    }
    return svg;
}

// Each sign is reported at its first place only, so a second use shows up after the first is
// mended. A file that cannot be read counts as empty here and yields nothing.
void FindSvgTraps(Findings& findings, const std::string& file) {
    const std::string svg = WithBlankComments(Content::Read(file).value_or(""));
    // An offset of npos means "not found" and is dropped here, so callers can pass the result of a
    // search straight in.
    const auto report = [&](size_t offset, std::string_view what, std::string_view cure) {
        if (offset != std::string::npos)
            findings.Report({"", file, LineAt(svg, offset)}, "the game does not draw ", what, "; ", cure);
    };
    for (const SvgTrap& trap : SVG_TRAPS)
        for (const std::string_view sign : trap.signs) report(svg.find(sign), Quoted(Trim(sign)), trap.cure);
    // The inner search finds the first picture and the outer one starts a character later. If
    // there is none, npos + 1 wraps round to 0, and the outer search finds nothing either.
    report(svg.find("<svg", svg.find("<svg") + 1), "a picture within a picture", "use a group with a transform");

    constexpr std::string_view CLASS = " class=\"";
    for (size_t at = 0; (at = svg.find(CLASS, at)) != std::string::npos;) {
        // The position is moved past the opening quote before the search, which also keeps the
        // loop from finding the same attribute again. In class="a b" the search stops at the space
        // and reports; in class="a" it stops at the closing quote.
        const size_t end = svg.find_first_of(" \"", at += CLASS.size());
        if (end != std::string::npos && svg[end] == ' ')
            report(end, "a second class", "move what it says into style=\"\"");
    }
}

// The result is dropped, as only the loading itself matters. The unused parameter gives the
// function the shape that the rule table needs.
template <class T>
void LoadAll(Findings&) {
    Resources::LoadAll<T>("");
}

void FilesAreJson(Findings& findings) {
    for (const std::string& file : Content::List("")) {
        Json::Error error;
        if (file.ends_with(".json") && !Json::Parse(Content::Read(file).value_or(""), &error))
            findings.Report({"", file, error.line}, error.message);
    }
}

// A "from" may stand at any depth, so lists and maps are both searched to the bottom. The set
// keeps a template once however many files build on it.
void AddBases(const Json& json, std::set<std::string>& files) {
    if (json["from"].IsText()) files.insert(TemplateFile(json["from"].AsText()));
    for (const Json& element : json.AsList()) AddBases(element, files);
    for (const Json::Member& member : json.AsMap()) AddBases(member.value, files);
}

std::set<std::string> TemplatesThatOthersBuildOn() {
    std::set<std::string> files;
    // A file that does not parse adds no bases here; FilesAreJson is the rule that reports it.
    for (const std::string& file : Content::List(""))
        if (file.starts_with("scenes/") || file.ends_with(Template::ENDINGS[0]))
            AddBases(Json::Parse(Content::Read(file).value_or("")).value_or(Json()), files);
    return files;
}

// An animator may move what only the file that builds on its template adds, and is verified there.
void ScenesAndTemplatesLoad(Findings& findings) {
    // The bases are collected before the walk, because a template may be visited before the file
    // that builds on it.
    const std::set<std::string> bases = TemplatesThatOthersBuildOn();
    ForEachComponent([&](Component& component, const std::string& file) {
        auto* const animator = dynamic_cast<Animator*>(&component);
        // This leaves only the lambda, so the walk goes on with the next component.
        if (!animator || bases.contains(file)) return;
        for (const std::string& complaint : ComplaintsOf([&] { animator->Verify(); }))
            findings.Report({animator->object->name, file}, complaint);
    });
}

// Records that nothing refers to yet are loaded too.
void RecordsLoad(Findings&) {
    // Each kind of record is loaded from its own directory, so a new kind needs a line here.
    Resources::LoadAll<BoosterData>("Records/Boosters");
    Resources::LoadAll<DailyTaskData>("Records/DailyTasks");
    Resources::LoadAll<EpisodeData>("Records/Episodes");
    Resources::LoadAll<SeasonData>("Records/Seasons");
    Resources::LoadAll<UpgradeData>("Records/Upgrades");
}

void PicturesAreDrawnWhole(Findings& findings) {
    for (const std::string& file : Content::List(""))
        if (file.ends_with(".svg")) FindSvgTraps(findings, file);
}

void NeededResourcesExist(Findings& findings) {
    for (const auto& [path, loads] : NEEDED_RESOURCES)
        if (!loads(path)) findings.Report({"", Concat("resources/", path)}, "the game loads this by its name; add it");
}

// A file is reported only when lower case alone would make it valid. If .png is accepted,
// "Logo.PNG" is reported, while a text file fails both tests and is left alone.
void SplashPicturesAreFound(Findings& findings) {
    for (const std::string& file : Content::List("streaming/SplashScreens"))
        if (!C::IsValidImageFile(file) && C::IsValidImageFile(ToLower(file)))
            findings.Report({"", file}, "the splash screen passes it over; write the ending in lower case");
}

// These rules take Findings and not an Inspection, so they cannot use the configuration or the
// worksheets. A row may name an instance of a template directly, as LoadAll<Sprite> does.
constexpr Rule<Findings> FILE_RULES[] = {
    {"json", FilesAreJson},
    {"pictures", LoadAll<Sprite>},
    {"svg", PicturesAreDrawnWhole},
    {"sounds", LoadAll<SoundClip>},
    {"fonts", LoadAll<Font>},
    {"rigs", LoadAll<Rig>},
    {"controllers", LoadAll<AnimatorController>},
    {"records", RecordsLoad},
    {"scenes and templates", ScenesAndTemplatesLoad},
    {"needed resources", NeededResourcesExist},
    {"splash pictures", SplashPicturesAreFound},
};

}  // namespace

// The span refers to the constant table and copies nothing.
std::span<const Rule<Findings>> FileRules() { return FILE_RULES; }
