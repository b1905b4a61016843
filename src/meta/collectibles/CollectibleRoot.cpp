/*
 * Prepares the room when the player comes in and lets it react to purchases. Both paths go through
 * the keepsakes below the object, which are searched anew each time and read their state from the
 * profile. The room itself remembers the warmth now shown and the random objects of this visit. A
 * purchase therefore has to be in the profile before `OnPurchase` is called, or labels and light
 * would still show the old state.
 */
#include "meta/collectibles/CollectibleRoot.h"

#include "core/M.h"
#include "data/profile/PlayerProfile.h"
#include "engine/data/Class.h"
#include "engine/sound/SoundClip.h"
#include "engine/tweens/Tweens.h"
#include "engine/widgets/FadeGroup.h"
#include "engine/widgets/Graphic.h"
#include "meta/collectibles/Collectible.h"
#include "meta/collectibles/CollectiblesMenu.h"
#include "presentation/audio/AudioManager.h"
#include "ui/UIManager.h"

template class Registered<CollectibleRoot>;

namespace {

constexpr float LIGHT_SECONDS = 2;

}  // namespace

void CollectibleRoot::Describe(Class<CollectibleRoot>& table) {
    table.Base<MenuBackground>();
    table.Field<&CollectibleRoot::coldThings>();
    table.Field<&CollectibleRoot::coldLight>();
    table.Field<&CollectibleRoot::warmLight>();
    table.Field<&CollectibleRoot::purchaseSound>();
    table.Field<&CollectibleRoot::ambience>();
}

void CollectibleRoot::Init(ContentType sourceContent) {
    MenuBackground::Init(sourceContent);
    // Must precede `ShowState`, which hands this set to the spawners; otherwise objects from the
    // last visit would still be in it.
    rolledRandomObjects.clear();
    for (Collectible* keepsake : Collectibles()) keepsake->ShowState();
    UpdateLight(0);
    UpdateCheapestUnlockedPrice();
    M::AM()->SetAmbience(ambience);
}

std::vector<Collectible*> CollectibleRoot::Collectibles() const {
    return object->FindAllBelow<Collectible>(Reach::Everything);
}

bool CollectibleRoot::AreAllCollectiblesPurchased() const {
    // A room without keepsakes also gives yes.
    return std::ranges::all_of(Collectibles(), &Collectible::Purchased);
}

// A keepsake that waits for a level calls the player once that is won.
void CollectibleRoot::UpdateCheapestUnlockedPrice() const {
    int cheapest = PlayerProfile::NO_COLLECTIBLE_FOR_SALE;
    PlayerProfile::Counts pricesByLevel;
    for (const Collectible* keepsake : Collectibles()) {
        // Locked and bought keepsakes have no part in the price. One that is unlocked but waits
        // for its level goes under that level instead.
        if (keepsake->GetState() != Collectible::State::Unlocked) continue;
        int& price = keepsake->RequiredLevelComplete() ? cheapest : pricesByLevel[keepsake->requiredLevel];
        // A value of 0 or less means that no price has been found yet, so
        // `NO_COLLECTIBLE_FOR_SALE` must not be positive. With 30 and 20 for sale and 10 waiting
        // for a level, `cheapest` becomes 20 and that level gets 10.
        price = price > 0 ? std::min(price, keepsake->price) : keepsake->price;
    }
    M::PP()->SetCheapestCollectiblePrice(cheapest, std::move(pricesByLevel));
}

void CollectibleRoot::OnPurchase() {
    M::UI()->collectiblesMenu->UpdateCoinsCount();
    // Goes through all keepsakes, because the diamonds just spent may have put others out of
    // reach.
    for (Collectible* keepsake : Collectibles()) keepsake->UpdatePriceLabel();
    UpdateLight(LIGHT_SECONDS);
    if (purchaseSound) M::AM()->PlaySound(purchaseSound);
}

void CollectibleRoot::UpdateLight(float seconds) {
    const auto all = Collectibles();
    const auto bought = std::ranges::count_if(all, &Collectible::Purchased);
    // The share that is bought: 3 of 12 give 0.25. The cast prevents a whole-number division,
    // which would give 0 until the last one is bought. An empty room counts as fully warm, which
    // also avoids dividing by zero.
    const float warmth = all.empty() ? 1 : static_cast<float>(bought) / std::size(all);
    // Zero seconds set the light at once, as is needed when the player comes in.
    if (seconds == 0) return SetWarmth(warmth);
    // Starts from the warmth last set, so a purchase during a change goes on from the light as it
    // is and does not jump.
    Tweens::Value(object, _warmth, warmth, [this](float value) { SetWarmth(value); },
                  {.seconds = seconds, .ease = Ease::InOutSine, .name = "light"});
}

void CollectibleRoot::SetWarmth(float warmth) {
    _warmth = warmth;
    // At 0 the things have `coldLight`, at 1 the default colour; 0.25 lies a quarter of the way.
    // The warm light fades in by the same value.
    for (const Ref<Graphic>& thing : coldThings)
        if (thing) thing->color = Lerp(coldLight, Color{}, warmth);
    if (warmLight) warmLight->alpha = warmth;
}
