/*
 * Shows a count on the plate's sprite and by switching objects, each way independent of the other.
 * A count without a picture leaves the sprite as it was.
 */
#include "world/stations/StockerCounter.h"

#include "core/M.h"
#include "engine/data/Class.h"
#include "engine/graphics/SpriteRenderer.h"
#include "ui/UIManager.h"

template class Registered<StockerCounter>;

void StockerCounter::Describe(Class<StockerCounter>& table) { table.Field<&StockerCounter::images>(); }

bool StockerCounter::IfShowsImages() const {
    return std::ranges::any_of(images, [](const Object* image) { return image != nullptr; });
}

void StockerCounter::Refresh(int count) {
    auto* const plate = object->Get<SpriteRenderer>();
    const UIManager::Sprites* const numbers = plate && M::UI() ? M::UI()->StockerCounterSprites() : nullptr;
    if (numbers && count >= 0 && count < std::ssize(*numbers)) plate->sprite = (*numbers)[count];

    const Object* shown = nullptr;
    // With images for 0 and 2 and a gap at 1, a count of 1 shows the first and 7 the last.
    for (int i = 0; i <= count && i < std::ssize(images); ++i)
        if (images[i]) shown = images[i];
    for (Object* image : images)
        if (image) image->SetActive(image == shown);
}
