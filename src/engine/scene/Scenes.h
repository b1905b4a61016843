#pragma once

#include "engine/scene/Object.h"

// The objects of one scene file, and those that were made or moved there since.
class Scene : public Tracked {
public:
    explicit Scene(std::string name) : name(std::move(name)) {}

    const std::vector<Object*>& Roots() const { return _roots; }

    const std::string name;

private:
    friend class Object;
    friend class Scenes;

    void SetLive(bool live);
    void DestroyObjects();

    std::vector<Object*> _roots;
    bool _live = false;
};

// Done once the scene's components have had their created and first-frame calls.
class SceneLoad : public Operation {
public:
    bool IsDone() const override { return _progress == 1; }
    float Progress() const override { return _progress; }

    bool held = false;  // while set, the scene waits unseen, and the load is not done

private:
    friend class Scenes;

    float _progress = 0;
};

// The loaded scenes. A scene is the file "scenes/NAME.json" of the content.
class Scenes {
public:
    static constexpr std::string_view FIRST = "base";

    static bool Exists(std::string_view name);

    // Next to the loaded ones, in the background. None, and an error in the log, when there is no such scene.
    static std::shared_ptr<SceneLoad> Load(std::string_view name);

    // Within the call, up to the created and enabled calls.
    static Scene* LoadNow(std::string_view name);

    // In the next frame. None when it is not loaded.
    static std::shared_ptr<Operation> Unload(std::string_view name);

    // In the next frame: the first scene in place of all others, keeping nothing but statics.
    static void Restart();

    // Within the call; loads that are under way are given up.
    static void UnloadAll();

    // Logs the mistakes of a scene file, and shows its objects to `inspect` without their getting any call.
    static void Inspect(std::string_view name, const std::function<void(const Scene&)>& inspect = {});

    static Scene* Named(std::string_view name);  // none when it is not loaded
    static std::vector<Scene*> All();            // in order of loading
    static Scene& Active();                      // where new objects go; the oldest unless another was set
    static void SetActive(Scene* scene);

    // Searches see only objects that are active in the hierarchy: in order of scene loading, then depth first.
    static Object* FindObject(std::string_view name);
    static Object* FindTagged(std::string_view tag);
    static Object* FindFirst(const std::function<bool(Object&)>& test);

    template <class T>
    static T* Find() {
        const Object* const owner = FindFirst([](Object& object) { return object.Get<T>() != nullptr; });
        return owner ? owner->Get<T>() : nullptr;
    }

    template <class T>
    static std::vector<T*> FindAll() {
        std::vector<T*> matches;
        FindFirst([&](Object& object) {
            for (T* match : object.GetAll<T>()) matches.push_back(match);
            return false;
        });
        return matches;
    }

private:
    // A scene that was built and is not loaded yet takes its objects with it.
    struct Discard {
        void operator()(Scene* scene) const;
    };
    using OwnedScene = std::unique_ptr<Scene, Discard>;

    static std::vector<OwnedScene>& Loaded();
    static OwnedScene Build(std::string name, const Json& json);
    static OwnedScene BuildNow(std::string_view name);
    static Scene* Activate(OwnedScene scene);
    static void Remove(std::vector<Ref<Scene>> scenes);
    static Routine Loading(std::string name, std::shared_ptr<SceneLoad> load);
    static Routine Unloading(Ref<Scene> scene, std::shared_ptr<SceneLoad> progress);
};
