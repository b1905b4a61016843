/*
 * Translates between names and content files, and walks the components of all templates and
 * scenes. A rule can thus look at each component and still say which file it came from.
 */
#include "check/ContentFiles.h"

#include "engine/base/Strings.h"
#include "engine/resources/Content.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"

std::string SceneFile(std::string_view name) { return Concat("scenes/", name, ".json"); }
std::string TemplateFile(std::string_view path) { return Concat("resources/", path, Template::ENDINGS[0]); }

std::vector<std::string> SceneNames() {
    std::vector<std::string> names;
    // The inverse of SceneFile: "scenes/a/b.json" gives "a/b", so a scene in a subfolder keeps
    // that folder in its name.
    for (const std::filesystem::path file : Content::List("scenes"))
        if (file.extension() == ".json")
            names.push_back(file.lexically_relative("scenes").replace_extension().string());
    return names;
}

void ForEachComponent(const std::function<void(Component&, const std::string& file)>& visit) {
    const auto walk = [&](Object& root, const std::string& file) {
        for (Component* component : root.FindAllBelow<Component>(Reach::Everything)) visit(*component, file);
    };
    for (const std::string& path : Resources::List<Template>(""))
        if (const auto loaded = Resources::Load<Template>(path)) walk(*loaded->Root(), TemplateFile(path));
    for (const std::string& name : SceneNames()) {
        Scenes::Inspect(name, [&](const Scene& scene) {
            for (Object* root : scene.Roots()) walk(*root, SceneFile(name));
        });
    }
}

bool IsOfClass(const Component& component, std::string_view className) {
    // A name that no class goes by gives null, and so matches no component.
    const ClassInfo* const type = ClassInfo::Find(className);
    return type && component.Type().IsA(*type);
}
