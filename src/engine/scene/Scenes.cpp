/*
 * Keeps the list of loaded scenes and moves scenes in and out of it. ObjectFile builds a scene
 * outside the list, Activate adds it and makes it live, and Remove switches it off, takes it out
 * and destroys its objects. LoadNow does its work within the call, while Load, Unload and Restart
 * start routines that wait for later frames. The list behind Loaded, the active scene and the
 * handles of running loads are shared by all of them.
 */
#include "engine/scene/Scenes.h"

#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/base/Workers.h"
#include "engine/resources/Content.h"
#include "engine/scene/Graveyard.h"
#include "engine/scene/ObjectFile.h"

namespace {

Ref<Scene> activeScene;
std::vector<RoutineHandle> loadsUnderWay;

std::string SourceOf(std::string_view name) { return Concat("scenes/", name, ".json"); }

bool ExistsOrReport(std::string_view name) {
    if (Scenes::Exists(name)) return true;
    Log::Error("there is no scene ", Quoted(name), ": ", SourceOf(name), " is missing");
    return false;
}

// A file that cannot be parsed gives an empty scene.
Json ParseScene(std::string_view name) {
    // Loading runs this on a worker, so it must not touch scenes or objects.
    const std::string source = SourceOf(name);
    return DataReader(source).Parse(Content::Read(source).value_or("")).value_or(Json{Json::List{}});
}

Routine Restarting() {
    // Lets the code that asked for the restart finish before its scene goes. This routine is not
    // in `loadsUnderWay`, so UnloadAll does not stop it ahead of LoadNow.
    co_await NextFrame();
    Scenes::UnloadAll();
    Scenes::LoadNow(Scenes::FIRST);
}

}  // namespace

void Scene::SetLive(bool live) {
    _live = live;
    std::vector<Component*> changed;
    // The whole scene is switched before any component is called, so a call finds the other
    // objects in their new state and cannot disturb this loop.
    for (Object* root : _roots) root->SpreadActive(changed);
    Object::CallChanged(changed);
}

void Scene::DestroyObjects() {
    // A copy is walked, since a destroyed call may change `_roots`; a root that has moved to
    // another scene by then is left alone.
    for (Object* root : std::vector(_roots))
        if (root->GetScene() == this) root->CallDestroyed();
    for (Object* root : std::exchange(_roots, {})) root->Bury();
    EndLifetime();
}

void Scenes::Discard::operator()(Scene* scene) const {
    scene->DestroyObjects();
    Graveyard::Take(scene);
}

bool Scenes::Exists(std::string_view name) { return Content::Has(SourceOf(name)); }

std::shared_ptr<SceneLoad> Scenes::Load(std::string_view name) {
    if (!ExistsOrReport(name)) return nullptr;
    const auto load = std::make_shared<SceneLoad>();
    std::erase_if(loadsUnderWay, std::not_fn(&RoutineHandle::IsRunning));
    // The name is copied, because the routine outlives the caller's view of it. Finished loads
    // were dropped just above, so the list does not keep growing.
    loadsUnderWay.push_back(Routines::Start(Loading(std::string(name), load)));
    return load;
}

Scene* Scenes::LoadNow(std::string_view name) { return ExistsOrReport(name) ? Activate(BuildNow(name)) : nullptr; }

std::shared_ptr<Operation> Scenes::Unload(std::string_view name) {
    Scene* const scene = Named(name);
    if (!scene) return nullptr;
    const auto progress = std::make_shared<SceneLoad>();
    // The routine holds a Ref, so if the scene goes in the meantime, Remove skips it and the
    // progress still reaches 1.
    Routines::Start(Unloading(scene, progress));
    return progress;
}

void Scenes::Restart() { Routines::Start(Restarting()); }

void Scenes::UnloadAll() {
    // A destroyed call may make an object, and with it a scene.
    while (!Loaded().empty()) {
        const auto all = All();
        Remove({all.rbegin(), all.rend()});
    }
    for (const RoutineHandle& load : std::exchange(loadsUnderWay, {})) load.Stop();
}

void Scenes::Inspect(std::string_view name, const std::function<void(const Scene&)>& inspect) {
    if (!ExistsOrReport(name)) return;
    // Not added to the loaded scenes, and gone when the call returns, so `inspect` must keep no
    // pointers.
    const OwnedScene scene = BuildNow(name);
    if (inspect) inspect(*scene);
}

Scene* Scenes::Named(std::string_view name) {
    const auto found = std::ranges::find(Loaded(), name, &Scene::name);
    return found != Loaded().end() ? found->get() : nullptr;
}

std::vector<Scene*> Scenes::All() {
    std::vector<Scene*> scenes;
    for (const OwnedScene& scene : Loaded()) scenes.push_back(scene.get());
    return scenes;
}

Scene& Scenes::Active() {
    if (activeScene) return *activeScene;
    // With nothing loaded, merely asking makes and loads an unnamed scene.
    return Loaded().empty() ? *Activate(OwnedScene(new Scene(""))) : *Loaded().front();
}

void Scenes::SetActive(Scene* scene) { activeScene = scene; }

Object* Scenes::FindObject(std::string_view name) {
    return FindFirst([&](Object& object) { return object.name == name; });
}

Object* Scenes::FindTagged(std::string_view tag) {
    return FindFirst([&](Object& object) { return object.tag == tag; });
}

Object* Scenes::FindFirst(const std::function<bool(Object&)>& test) {
    // The list is walked directly, so `test` must not load or unload scenes.
    for (const OwnedScene& scene : Loaded()) {
        for (Object* root : scene->Roots()) {
            if (!root->IsActiveInHierarchy()) continue;
            if (Object* found = root->FindFirst(Reach::ActiveOnly, test)) return found;
        }
    }
    return nullptr;
}

// Never freed: no component is called while statics end.
std::vector<Scenes::OwnedScene>& Scenes::Loaded() {
    static auto* scenes = new std::vector<OwnedScene>;
    return *scenes;
}

Scenes::OwnedScene Scenes::Build(std::string name, const Json& json) {
    OwnedScene scene(new Scene(std::move(name)));
    ObjectFile(SourceOf(scene->name)).ReadScene(json, *scene);
    return scene;
}

Scenes::OwnedScene Scenes::BuildNow(std::string_view name) { return Build(std::string(name), ParseScene(name)); }

Scene* Scenes::Activate(OwnedScene scene) {
    // Scenes are held by pointer, so `added` still points at this one when a created call loads
    // another and the list grows.
    Scene* const added = Loaded().emplace_back(std::move(scene)).get();
    added->SetLive(true);
    return added;
}

// Every disabled call comes before anything is destroyed.
void Scenes::Remove(std::vector<Ref<Scene>> scenes) {
    for (Scene* scene : scenes)
        if (scene) scene->SetLive(false);
    for (const Ref<Scene>& scene : scenes) {
        // Searched anew for each scene, since the calls made so far may have changed the list.
        const auto found = std::ranges::find(Loaded(), scene.Get(), &OwnedScene::get);
        if (found == Loaded().end()) continue;
        // Moved out of the list here and destroyed at the end of this turn, so its destroyed calls
        // find it neither loaded nor active.
        const OwnedScene discarded = std::move(*found);
        Loaded().erase(found);
        if (activeScene == scene) activeScene = nullptr;
    }
}

Routine Scenes::Loading(std::string name, std::shared_ptr<SceneLoad> load) {
    auto parsing = Workers::Run([name] { return ParseScene(name); });
    do co_await NextFrame();
    while (!Workers::IsReady(parsing));
    OwnedScene scene = Build(name, parsing.get());
    load->_progress = .5f;

    // Its pictures are being decoded now; waiting here spares the first frame that shows them.
    const int64_t builtIn = Time::FrameNumber();
    do co_await NextFrame();
    while (!Workers::HasCaughtUpWith(builtIn));
    load->_progress = .9f;

    co_await Until([&] { return !load->held; });
    Activate(std::move(scene));
    // One more frame for the first-frame calls. IsDone compares with exactly 1, so the earlier
    // steps stay below that.
    co_await NextFrame();
    load->_progress = 1;
}

Routine Scenes::Unloading(Ref<Scene> scene, std::shared_ptr<SceneLoad> progress) {
    co_await NextFrame();
    Remove({scene});
    progress->_progress = 1;
}
