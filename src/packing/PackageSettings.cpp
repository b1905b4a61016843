/*
 * Works out which content files belong to which episode and writes that down as JSON.
 * FindEpisodeNeeds goes through the chapter sheet, gathers the words and scene names from a
 * chapter's documents, and keeps the files whose bare names are among them. Chapters of the same
 * episode add to one entry. PackageSettingsFor then turns the result into text, once by episode
 * and once by scene. Sets and maps keep the names sorted, so the order in which files are listed
 * does not matter to the text.
 */
#include "packing/PackageSettings.h"

#include "check/LevelFiles.h"
#include "core/C.h"
#include "engine/base/Json.h"
#include "engine/base/Strings.h"
#include "engine/resources/Content.h"

namespace {

constexpr std::string_view RESOURCE_FOLDER = "resources/", SCENE_FOLDER = "scenes/", SHEETS = "resources/GameSheets/";

std::vector<std::string> ScriptsOf(const SheetFile::Row& chapter) {
    std::vector<std::string> files;
    for (const char* column : {"#storyDocument", "#gameplayDocument"})
        if (const std::string document = chapter[column].text; !document.empty())
            std::ranges::copy(Content::List(Concat(SHEETS, document)), std::back_inserter(files));
    return files;
}

// Its place, and what its scripts show besides.
std::set<std::string> ScenesOf(const SheetFile::Row& chapter) {
    std::set<std::string> scenes{chapter["#mainScene"].text};
    for (const std::string& file : ScriptsOf(chapter)) {
        // The listed path without the sheets folder splits into the two parts that SheetFile
        // takes: "resources/GameSheets/main/Intro.csv" gives "main" and "Intro".
        const std::filesystem::path sheet = file.substr(SHEETS.size());
        for (const SheetFile::Row& row : SheetFile(sheet.parent_path().string(), sheet.stem().string()).rows)
            if (KeywordOf(row) == "SCENE")
                for (const Mention& scene : row.Words("#actor")) scenes.insert(scene.text);
    }
    return scenes;
}

// Every word of a chapter's documents, and its levels. An actor may stand there with a number: "Odo_2".
std::set<std::string> WordsOf(const SheetFile::Row& chapter) {
    std::set<std::string> words;
    for (const Mention& level : chapter.Words("#levels")) words.insert(level.text);
    for (const std::string& file : ScriptsOf(chapter)) {
        std::string word;
        for (const char letter : Content::Read(file).value_or("")) {
            // The cast is needed because isalnum is undefined for negative values, which a plain
            // char can have outside ASCII.
            if (std::isalnum(static_cast<unsigned char>(letter)) || letter == '_') {
                word += letter;
            } else if (!word.empty()) {
                // The template name goes in first, as the exchange in the next step empties the
                // word for the one that follows.
                words.insert(C::GetActorTemplateName(word));
                words.insert(std::exchange(word, {}));
            }
        }
    }
    return words;
}

std::string ListOf(const std::set<std::string>& texts) {
    std::vector<std::string> quoted;
    for (const std::string& text : texts) quoted.push_back(Json::Quote(text));
    return Concat('[', Join(quoted, ", "), ']');
}

}  // namespace

std::map<std::string, EpisodeNeeds> FindEpisodeNeeds() {
    std::map<std::string, EpisodeNeeds> episodes;
    for (const SheetFile::Row& chapter : SheetFile("main", "Chapters").rows) {
        const std::string episode = chapter["#episode"].text;
        if (episode.empty()) continue;
        const std::set<std::string> words = WordsOf(chapter), scenes = ScenesOf(chapter);
        const auto isIn = [](const std::set<std::string>& names, std::string_view file) {
            // The bare name lies between the last slash and the first dot:
            // "resources/Actors/Odo.skin.json" gives "Odo". Without a slash, npos + 1 wraps to 0;
            // without a dot, the length reaches past the end and substr stops there.
            const size_t name = file.rfind('/') + 1;
            return names.contains(std::string(file.substr(name, file.find('.', name) - name)));
        };
        for (const char* folder : {"Actors", "Level", "Themes"})
            for (const std::string& file : Content::List(Concat(RESOURCE_FOLDER, folder)))
                if (isIn(words, file)) episodes[episode].assets.insert(file.substr(RESOURCE_FOLDER.size()));
        for (const std::string& file : Content::List(SCENE_FOLDER))
            if (isIn(scenes, file)) episodes[episode].scenes.insert(file.substr(SCENE_FOLDER.size()));
    }
    return episodes;
}

std::string PackageSettingsFor(const std::map<std::string, EpisodeNeeds>& episodes) {
    std::vector<std::string> ofEpisodes, ofScenes;
    std::map<std::string, std::set<std::string>> scenes;
    for (const auto& [episode, needs] : episodes) {
        const std::string name = Json::Quote(episode);
        ofEpisodes.push_back(Concat(R"({"episodeId": )", name, R"(, "odrTag": )", name, R"(, "contentPackageName": )",
                                    name, R"(, "assetNames": )", ListOf(needs.assets), '}'));
        // Turned around from scenes by episode to episodes by scene, so a scene that two episodes
        // share gets one bundle that lists both.
        for (const std::string& scene : needs.scenes) scenes[scene].insert(episode);
    }
    for (const auto& [scene, users] : scenes) {
        // The scene's name counts up to its first dot, and the prefix is lowered with it:
        // "Harbor.unity" ends in "harbor".
        const std::string package =
            Json::Quote(ToLower(C::CONTENT_PACKAGE_SCENE_PREFIX + scene.substr(0, scene.find('.'))));
        ofScenes.push_back(Concat(R"({"sceneNameWithExtension": )", Json::Quote(scene), R"(, "odrTag": )", package,
                                  R"(, "contentPackageName": )", package, R"(, "episodes": )", ListOf(users), '}'));
    }
    return Concat("{\"episodeBundles\": [\n", Join(ofEpisodes, ",\n"), "\n], \"sceneBundles\": [\n",
                  Join(ofScenes, ",\n"), "\n]}\n");
}
