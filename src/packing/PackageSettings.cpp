#include "packing/PackageSettings.h"

#include "check/SheetFile.h"
#include "core/C.h"
#include "engine/base/Json.h"
#include "engine/base/Strings.h"
#include "engine/resources/Content.h"

namespace {

constexpr std::string_view RESOURCE_FOLDER = "resources/", SCENE_FOLDER = "scenes/";

// Every word of a chapter's documents, and its levels. An actor may stand there with a number: "Odo_2".
std::set<std::string> WordsOf(const SheetFile::Row& chapter) {
    std::set<std::string> words{chapter["#mainScene"].text};
    for (const Mention& level : chapter.Words("#levels")) words.insert(level.text);
    for (const char* column : {"#storyDocument", "#gameplayDocument"}) {
        if (chapter[column].text.empty()) continue;
        for (const std::string& sheet : Content::List(Concat("resources/GameSheets/", chapter[column].text))) {
            std::string word;
            for (const char letter : Content::Read(sheet).value_or("")) {
                if (std::isalnum(static_cast<unsigned char>(letter)) || letter == '_') {
                    word += letter;
                } else if (!word.empty()) {
                    words.insert(C::GetActorTemplateName(word));
                    words.insert(std::exchange(word, {}));
                }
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
        const std::set<std::string> words = WordsOf(chapter);
        const auto isWanted = [&](std::string_view file) {
            const size_t name = file.rfind('/') + 1;
            return words.contains(std::string(file.substr(name, file.find('.', name) - name)));
        };
        for (const char* folder : {"Actors", "Level", "Themes"})
            for (const std::string& file : Content::List(Concat(RESOURCE_FOLDER, folder)))
                if (isWanted(file)) episodes[episode].assets.insert(file.substr(RESOURCE_FOLDER.size()));
        for (const std::string& file : Content::List(SCENE_FOLDER))
            if (isWanted(file)) episodes[episode].scenes.insert(file.substr(SCENE_FOLDER.size()));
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
        for (const std::string& scene : needs.scenes) scenes[scene].insert(episode);
    }
    for (const auto& [scene, users] : scenes) {
        const std::string package =
            Json::Quote(ToLower(C::CONTENT_PACKAGE_SCENE_PREFIX + scene.substr(0, scene.find('.'))));
        ofScenes.push_back(Concat(R"({"sceneNameWithExtension": )", Json::Quote(scene), R"(, "odrTag": )", package,
                                  R"(, "contentPackageName": )", package, R"(, "episodes": )", ListOf(users), '}'));
    }
    return Concat("{\"episodeBundles\": [\n", Join(ofEpisodes, ",\n"), "\n], \"sceneBundles\": [\n",
                  Join(ofScenes, ",\n"), "\n]}\n");
}
