/*
 * Measures what drawing a crowded scene costs beside the least that SDL needs for the same
 * triangles. A world of sprites and skeletons and a canvas of images and texts are built once,
 * after the screen is open. A batch gathered from them is then replayed by DrawBare, in turns with
 * Drawing::DrawFrame, which draws the scene itself. The two are compared by the medians of their
 * turns, while gathering alone and the whole fixed frame are timed afterwards.
 */
#include <SDL.h>
#include <benchmark/benchmark.h>

#include <chrono>
#include <random>

#include "engine/app/Frame.h"
#include "engine/base/Strings.h"
#include "engine/data/Class.h"
#include "engine/graphics/Batch.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Drawing.h"
#include "engine/graphics/Gpu.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/skeletons/Skeleton.h"
#include "engine/skeletons/SkeletonRenderer.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Outline.h"
#include "engine/widgets/Text.h"

namespace {

constexpr int RIGS = 40, SPRITES = 200, WIDGETS = 150, TEXTS = 60;
constexpr int FRAMES_A_TURN = 2, TURNS = 300;  // many short ones, whose median other programs hardly disturb

constexpr const char* RIG_NAMES[] = {"MaraE", "MaraS", "OdoS", "PiaS"};
constexpr const char* THINGS[] = {"Items/bun",           "Items/cake",           "Items/tea",
                                  "Items/kipper",        "Cafe/Furniture/chair", "Cafe/Furniture/table",
                                  "Cafe/Stations/kettle"};
constexpr const char* WIDGET_PICTURES[] = {"Interface/btn_teal", "Icons/heart", "Interface/barback", "Interface/bubble",
                                           "Icons/cash"};

// Strewn evenly over the reference screen, in pixels from its middle.
Object* Strewn(int index, Object* parent = nullptr) {
    // Keeps the fractional part of each product, so that neighbours land far apart: index 1 gives
    // (.7549, .5698), index 2 gives (.5098, .1396). The same index has the same place on every
    // run.
    const Vec2 fraction{std::fmod(index * .7549f, 1.f), std::fmod(index * .5698f, 1.f)};
    const Vec2 place = Rect::Around({}, Screen::REFERENCE_SIZE * .88f).At(fraction);
    Object* object = Object::Create("Thing", parent);
    // Under a parent the place stays in pixels. Without one it is scaled to world units, and z
    // takes the value of y, so that depth follows height.
    object->SetLocalPosition(parent ? Vec3(place, 0) : Vec3(place, place.y) / PIXELS_PER_UNIT);
    return object;
}

void BuildWorld() {
    Object::Create("Camera")->Add<Camera>();
    auto* backdrop = Object::Create("Backdrop")->Add<SpriteRenderer>();
    backdrop->sprite = Resources::Load<Sprite>("Art/Backdrops/sea_chart");
    backdrop->sortingOrder = -1;

    // The remainder goes through the seven pictures again and again; 200 sprites make 28 full
    // rounds and four more.
    for (int i = 0; i < SPRITES; ++i)
        Strewn(i)->Add<SpriteRenderer>()->sprite =
            Resources::Load<Sprite>(Concat("Art/", THINGS[i % std::size(THINGS)]));
    for (int i = 0; i < RIGS; ++i) {
        // Goes on counting after the sprites, from 200 to 239, so that no person repeats a
        // sprite's place.
        Object* person = Strewn(SPRITES + i);
        auto* skeleton = person->Add<Skeleton>();
        skeleton->SetRig(Resources::Load<Rig>(Concat("Rigs/", RIG_NAMES[i % std::size(RIG_NAMES)])));
        skeleton->Play("walk");
        person->Add<SkeletonRenderer>();
    }
}

void BuildInterface() {
    Object* canvas = Object::Create("Canvas")->Add<Canvas>()->object;
    for (int i = 0; i < WIDGETS; ++i) {
        auto* image = Strewn(i + 500, canvas)->Add<Image>();
        image->sprite = Resources::Load<Sprite>(Concat("Art/", WIDGET_PICTURES[i % std::size(WIDGET_PICTURES)]));
        // A picture without a border becomes a square of 64; one with a border is made 160 wide
        // and keeps its own height.
        image->object->SetSize(image->sprite->border == Margins{} ? Vec2{64, 64} : Vec2{160, image->sprite->Size().y});
    }
    for (int i = 0; i < TEXTS; ++i) {
        // Counts from 500 as the images do, so each text shares its place with one of the first 60
        // images.
        auto* text = Strewn(i + 500, canvas)->Add<Text>();
        text->object->SetSize({240, 60});
        text->color = Color::WHITE;
        text->SetText(Concat(i, " warm buns"));
        text->object->Add<Outline>();
    }
}

// The very triangles of a frame, ready-made, with the textures' blend modes as the engine left them.
void DrawBare(const Batch& ready) {
    SDL_Renderer* renderer = Gpu::Renderer();
    SDL_RenderClear(renderer);
    for (const Batch::Call& call : ready.Calls()) {
        // The cast needs the batch's vertices to have exactly the layout of SDL_Vertex, and each
        // call needs a texture.
        SDL_RenderGeometry(renderer, call.texture->Handle(), reinterpret_cast<const SDL_Vertex*>(call.vertices.data()),
                           call.vertices.size(), call.indices.data(), call.indices.size());
    }
    // SDL queues what it is told to draw. Reading back a single pixel makes it carry the queue
    // out, so that the time covers the drawing and not just the queueing.
    Uint32 pixel = 0;
    const SDL_Rect corner{0, 0, 1, 1};
    SDL_RenderReadPixels(renderer, &corner, SDL_PIXELFORMAT_RGBA32, &pixel, sizeof pixel);
}

// Times the frames of a turn as one stretch and answers their mean: 5 ms for the two count as 2.5.
double MillisecondsAFrame(auto frame) {
    const auto start = std::chrono::steady_clock::now();
    for (int i = 0; i < FRAMES_A_TURN; ++i) frame();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count() / FRAMES_A_TURN;
}

// Sorts a copy, so the caller's order stays. Of an even number it takes the upper middle one, such
// as the third of four; there must be at least one value.
double Median(std::vector<double> values) {
    std::ranges::sort(values);
    return values[values.size() / 2];
}

// Two runs of a program differ by more than what is compared here, so the contenders take turns. The order is random,
// since on a busy machine a fixed one favours the first.
void BusyLevel(benchmark::State& state) {
    if (!Screen::Open({.offscreen = true})) return state.SkipWithError("nothing can be drawn");
    BuildWorld();
    BuildInterface();
    // The time is dropped. The new objects go through two full frames before a batch is gathered
    // from them.
    MillisecondsAFrame(Frame::RunFixed);

    Batch ready(nullptr);
    Drawing::Gather(ready);
    std::vector<double> bare, drawing, gathering, whole;
    // Keeps its default seed, so the turns fall in the same order on every run.
    std::mt19937 coin;
    for (auto _ : state) {
        if (coin() % 2 == 0) {
            bare.push_back(MillisecondsAFrame([&] { DrawBare(ready); }));
        } else {
            drawing.push_back(MillisecondsAFrame(Drawing::DrawFrame));
        }
    }
    for (int turn = 0; turn < TURNS / 4; ++turn)
        gathering.push_back(MillisecondsAFrame([&] { Drawing::Gather(ready); }));
    for (int turn = 0; turn < TURNS / 4; ++turn) whole.push_back(MillisecondsAFrame(Frame::RunFixed));

    state.counters["calls"] = ready.Calls().size();
    state.counters["bare_ms"] = Median(bare);
    state.counters["drawing_ms"] = Median(drawing);
    state.counters["of_it_ours_ms"] = Median(gathering);
    // 3 ms against 2 ms gives 1.5; at 1 the engine would add nothing to the bare calls.
    state.counters["ratio"] = Median(drawing) / Median(bare);
    state.counters["whole_frame_ms"] = Median(whole);
    Frame::Reset();
    Screen::Close();
}
// The time that the library itself reports mixes both contenders, so the counters are what to
// read.
BENCHMARK(BusyLevel)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(TURNS);

}  // namespace
