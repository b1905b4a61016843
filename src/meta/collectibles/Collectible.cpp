/*
 * Shows and sells one keepsake of a room. Its state is not stored but worked out from the profile,
 * under the object's name, and from the keepsake in `after`. The popup's confirmation leads to
 * `Purchase`, which lets the purchase manager run the grant and then starts the animation. When
 * that ends, the keepsakes that come next are told to show their unlocking. The object has to lie
 * below a `CollectibleRoot`, which handles what concerns the whole room.
 */
#include "meta/collectibles/Collectible.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "data/profile/PlayerProfile.h"
#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"
#include "engine/widgets/Image.h"
#include "meta/collectibles/CollectibleRoot.h"
#include "meta/collectibles/RandomObjectSpawner.h"
#include "meta/economy/PurchaseManager.h"
#include "meta/shop/PurchasePopup.h"
#include "ui/UIManager.h"
#include "ui/widgets/Skinable.h"

template class Registered<Collectible>;

void Collectible::Describe(Class<Collectible>& table) {
    table.Field<&Collectible::collectibleName>();
    table.Field<&Collectible::collectibleDescription>();
    table.Field<&Collectible::price>();
    table.Field<&Collectible::requiredLevel>();
    table.Field<&Collectible::after>();
    table.Field<&Collectible::purchaseImage>();
    table.Field<&Collectible::thing>();
    table.Field<&Collectible::priceLabel>();
    table.Field<&Collectible::lockIcon>();
    table.Field<&Collectible::priceLabelBackground>();
    table.Field<&Collectible::additionalObjects>();
    // These three are offered under their names, so data that refers to one depends on the exact
    // text.
    table.Operation("OpenPurchasePopup", &Collectible::OpenPurchasePopup);
    table.Operation("OnPurchaseAnimationEnd", &Collectible::OnPurchaseAnimationEnd);
    table.Operation("OnUnlockAnimationEnd", &Collectible::OnUnlockAnimationEnd);
}

void Collectible::OnCreated() {
    // Fills a gap only: an image set in the data is kept, and without a `thing` there is still
    // none.
    if (!purchaseImage && thing) purchaseImage = thing->sprite;
}

Collectible::State Collectible::GetState() const {
    if (Purchased()) return State::Purchased;
    // Checked after the purchase, so a bought keepsake stays bought whatever `after` says. A
    // required level does not enter the state: an unlocked keepsake may still have to wait for it.
    return !after || after->Purchased() ? State::Unlocked : State::Locked;
}

bool Collectible::RequiredLevelComplete() const {
    // A level without a record in the profile sets no condition.
    return !M::PP()->GetLevelData(requiredLevel) || M::PP()->IsLevelCompleted(requiredLevel);
}

// The exact price is enough: 50 diamonds buy a keepsake that costs 50.
bool Collectible::IsAffordable() const { return M::PP()->GetPremiumCurrency() >= price; }
bool Collectible::Purchased() const { return M::PP()->GetPurchasedCollectibles().Contains(object->name); }

void Collectible::ShowState() {
    const State state = GetState();
    const bool isBought = state == State::Purchased;
    // A locked keepsake gets no trigger, so its animator stays in the state it begins with.
    if (state != State::Locked) Trigger(isBought ? "purchased" : "unlocked");
    isBought ? ShowAdditionalObjects(true) : HideAdditionalObjects();
    // The spawner gets the room's set, so the keepsakes of one visit share what has been rolled.
    if (auto* const chance = object->Get<RandomObjectSpawner>()) chance->Spawn(isBought, Room().rolledRandomObjects);
    UpdatePriceLabel();
}

void Collectible::ShowAdditionalObjects(bool instant) const {
    for (const Ref<Object>& extra : additionalObjects) {
        if (!extra) continue;
        extra->SetActive(true);
        if (auto* const animator = extra->Get<Animator>()) animator->SetTrigger(instant ? "skip" : "animate");
    }
}

void Collectible::HideAdditionalObjects() const {
    for (const Ref<Object>& extra : additionalObjects)
        if (extra) extra->SetActive(false);
}

void Collectible::UpdatePriceLabel() {
    // Lock and price exclude each other, and the level alone decides between them. Too few
    // diamonds change the look of the price but do not hide it.
    const bool isOpen = RequiredLevelComplete();
    if (lockIcon) lockIcon->SetActive(!isOpen);
    if (priceLabel) {
        priceLabel->object->SetActive(isOpen);
        priceLabel->SetText(ToText(price));
        priceLabel->SetSkinType(IsAffordable() ? Root::TextSkinType::CollectibleSignPriceCanPurchase
                                               : Root::TextSkinType::CollectibleSignPriceCannotPurchase);
    }
    // The background also asks for the required level, whereas the text goes by the diamonds
    // alone.
    if (priceLabelBackground)
        priceLabelBackground->SetSkinType(CanBePurchased()
                                              ? Root::ImageSkinType::CollectiblesCostBackgroundCanPurchase
                                              : Root::ImageSkinType::CollectiblesCostBackgroundCannotPurchase);
}

void Collectible::OpenPurchasePopup() {
    // Stops for locked and bought keepsakes. The required level is left to `Purchase`.
    if (GetState() != State::Unlocked) return;
    // The popup may outlast the keepsake. The reference then turns empty and the confirmation does
    // nothing, where a bare pointer would dangle.
    M::UI()->PurchasePopup->Open(*this, [self = Ref<Collectible>(this)] {
        if (self) self->Purchase();
    });
}

// The others are told at once: a player who leaves during the animation has bought it all the same.
void Collectible::Purchase() {
    // Checks again because the popup was opened earlier. A second confirmation finds the keepsake
    // bought and ends here.
    if (GetState() != State::Unlocked || !RequiredLevelComplete()) return;
    const auto grant = [this] {
        // Has to come first: the cheapest price and the flag for the whole room are both read from
        // the profile, and would otherwise miss this purchase.
        M::PP()->PurchaseCollectible(object->name);
        Room().UpdateCheapestUnlockedPrice();
        M::EM()->OnCollectiblePurchased(this, Room().AreAllCollectiblesPurchased());
    };
    // If the manager refuses, neither the animation nor the room's reaction follows.
    if (!M::PurchaseManager()->PurchaseCollectible("Collectible", object->name, price, grant)) return;
    ShowAdditionalObjects(false);
    Trigger("purchase");
    // Comes after the payment, so that the price labels are judged by the diamonds that are left.
    Room().OnPurchase();
}

// Several keepsakes may come after the same one, and each gets its trigger. For the profile they
// are unlocked since the purchase; this merely starts the animation.
void Collectible::OnPurchaseAnimationEnd() {
    for (Collectible* next : Room().Collectibles())
        if (next->after == this) next->Trigger("unlock");
}

void Collectible::OnUnlockAnimationEnd() { M::EM()->OnCollectibleUnlocked(object->name); }

void Collectible::Trigger(std::string_view happening) const {
    if (auto* const animator = object->Get<Animator>()) animator->SetTrigger(happening);
}

// Looks the room up on each call, so a keepsake does not work outside one.
CollectibleRoot& Collectible::Room() const { return Needed(object->FindAbove<CollectibleRoot>()); }
