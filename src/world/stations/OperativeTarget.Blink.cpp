/*
 * Makes a station pulse while it is due for a visit: sprites darken, and figures glow by way of
 * their dark colour. A single routine gathers what is to blink, remembers the sprite colours,
 * tints them frame by frame while `_blink` is set, and restores them at the end. The remembered
 * lists are shared with RestoreColors, which can also be called from outside the routine.
 */
#include "world/stations/OperativeTarget.h"

#include "engine/base/Time.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/scene/Object.h"
#include "engine/skeletons/SkeletonRenderer.h"
#include "world/customers/Customer.h"
#include "world/customers/Follower.h"
#include "world/operatives/Operative.h"
#include "world/stations/ItemCooker.h"

namespace {

constexpr Color FIGURE_GLOW{1, .97f, .88f, 1};  // things darken, but people light up

// From 0 up to 1 and back in two units, softly.
float BlinkWave(float phase) {
    // A triangle wave, then smoothed: phase 0.25 gives 0.16, 0.5 gives 0.5, 1 gives 1, and 2 is
    // back at 0.
    const float rise = 1 - std::abs(std::fmod(phase, 2.f) - 1);
    return rise * rise * (3 - 2 * rise);
}

}  // namespace

// When it was stopped in this very frame, the old routine is still running, and simply goes on.
void OperativeTarget::StartBlinking() {
    _blink = true;
    if (!_blinking.IsRunning()) _blinking = StartRoutine(Blink());
}

void OperativeTarget::StopBlinkingUnlessDue(const Operative& worker) {
    // The same worker may have this station lined up again, and then it goes on blinking.
    if (!worker.HasTargetInSchedule(this)) StopBlinking();
}

Routine OperativeTarget::Blink() {
    // The colours are stored before the first tint, because the tint replaces them with a grey
    // instead of multiplying them.
    for (SpriteRenderer* sprite : GetSpriteRenderersToBlink()) _blinkingSprites.push_back({sprite, sprite->color});
    for (SkeletonRenderer* figure : GetMeshRenderersToBlink()) {
        figure->darkColor = FIGURE_GLOW;
        _blinkingFigures.emplace_back(figure);
    }

    for (float phase = 0; _blink; phase += Time::Delta() * blinkSpeed) {
        // With a strength of 0.4 the grey goes down to 0.6 at the peak, and the clamp keeps larger
        // strengths from going below black.
        const float darkness = Clamp01(BlinkWave(phase) * blinkStrength);
        for (const Tint& tint : _blinkingSprites)
            if (tint.sprite) tint.sprite->color = {1 - darkness, 1 - darkness, 1 - darkness, tint.sprite->color.a};
        for (SkeletonRenderer* figure : _blinkingFigures)
            if (figure) figure->darkness = darkness;
        co_await NextFrame();
    }
    RestoreColors();
}

// A fade may have changed the alpha meanwhile.
void OperativeTarget::RestoreColors() {
    // Taking the lists out makes a second call do nothing.
    for (const auto& [sprite, color] : std::exchange(_blinkingSprites, {}))
        if (sprite) sprite->color = {color.r, color.g, color.b, sprite->color.a};
    for (SkeletonRenderer* figure : std::exchange(_blinkingFigures, {}))
        if (figure) figure->darkness = 0;
}

// Its items or, where none is to be seen, all of it.
std::vector<SpriteRenderer*> OperativeTarget::GetSpriteRenderersToBlink() {
    std::vector<SpriteRenderer*> sprites;
    // The sprite of a cooker is left out, though it is an item too. If no item sprite is enabled,
    // or there is none, everything below the object blinks.
    for (const Item* item : object->FindAllBelow<Item>())
        if (auto* const sprite = item->object->Get<SpriteRenderer>(); sprite && !item->object->Get<ItemCooker>())
            sprites.push_back(sprite);
    return std::ranges::any_of(sprites, &SpriteRenderer::IsEnabled) ? sprites : object->FindAllBelow<SpriteRenderer>();
}

std::vector<SkeletonRenderer*> OperativeTarget::GetMeshRenderersToBlink() {
    std::vector<SkeletonRenderer*> figures;
    // The guest and the followers are gathered separately, as they need not lie below the
    // station's object.
    if (const Customer* guest = Guest()) {
        for (const Follower* follower : guest->followers)
            if (follower) AddFigure(figures, *follower->object);
        AddFigure(figures, *guest->object);
    }
    AddFigure(figures, *object);
    return figures;
}

void OperativeTarget::AddFigure(std::vector<SkeletonRenderer*>& figures, Object& owner) {
    std::ranges::copy(owner.FindAllBelow<SkeletonRenderer>(), std::back_inserter(figures));
}
