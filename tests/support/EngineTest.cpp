/*
 * Sets up and clears away the engine's global state around a test and steps it in fixed frames.
 * Content written by the test goes to a temporary folder that the constructor mounts, from where
 * scenes are loaded like others. At finds objects across the loaded scenes.
 */
#include "support/EngineTest.h"

#include "engine/app/Frame.h"
#include "engine/base/Random.h"
#include "engine/graphics/Screen.h"
#include "engine/resources/Content.h"

EngineTest::EngineTest() {
    Random::Seed(1);
    Content::Mount(folder.path / "content");
}

EngineTest::~EngineTest() {
    Frame::Reset();
    Screen::Close();  // for its size, also where it never opened
    Content::SetHome({});
    Content::UnmountAll();
    // Comes last, so that errors logged while clearing away count too.
    EXPECT_THAT(log.errors, testing::IsEmpty());
}

void EngineTest::Step(int frames) {
    for (int i = 0; i < frames; ++i) Frame::RunFixed();
}

void EngineTest::StepSeconds(double seconds) { Step(std::lround(seconds / Frame::FIXED_STEP)); }

// The condition is asked before the first frame, so one that already holds costs no step, and
// again after the last. The limit is simulated time, not real time.
bool EngineTest::StepUntil(const std::function<bool()>& condition, double seconds) {
    for (; !condition(); Step())
        if ((seconds -= Frame::FIXED_STEP) < 0) return false;
    return true;
}

void EngineTest::WriteContent(std::string_view path, std::string_view bytes) {
    folder.Write(Concat("content/", path), bytes);
}

Scene* EngineTest::LoadScene(std::string_view json, std::string_view name) {
    WriteContent(Concat("scenes/", name, ".json"), json);
    return Scenes::LoadNow(name);
}

// A test's own things win over those of the interface, whose names are many, and these over what only lies ready.
static int PrecedenceOf(const Object* root) {
    const std::string_view scene = root->GetScene()->name;
    if (scene == "test") return 0;
    // Asked before the scene names, so a root called Hub ranks 2 even in a config scene.
    if (root->name == "Hub") return 2;
    return scene == "config" || scene == "config_f2p" || scene.starts_with("collectibles") ? 3 : 1;
}

Object& EngineTest::At(std::string_view path) {
    std::vector<Object*> roots;
    for (const Scene* scene : Scenes::All())
        for (Object* root : scene->Roots()) roots.push_back(root);
    // Stable, so roots of equal rank keep the order of their scenes.
    std::ranges::stable_sort(roots, {}, PrecedenceOf);
    for (Object* root : roots)
        if (Object* found = root->FindFirst(Reach::Everything, [&](Object& o) { return o.PathEndsWith(path); }))
            return *found;
    throw std::runtime_error(Concat("there is no object ", Quoted(path)));
}
