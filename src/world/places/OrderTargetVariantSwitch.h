#pragma once

#include "engine/scene/Component.h"

class Customer;
class Item;
class OrderTarget;
class OrderTargetSlot;

// Puts the kind of place that belongs to a key into a free slot. Guests queue for the order target of its own object,
// whose tag is the word by which scripts ask for it.
class OrderTargetVariantSwitch : public Component {
public:
    OrderTargetSlot* GetSlot() const;  // the first free one
    void SetKey(Vec3 setterPosition, Item* key, OrderTargetSlot& slot);

    // Where a guest who is sent to `asked` should go. From the head of a switch's queue, that is a place with the
    // guest's key which stands ready: it called its queue when it appeared, and will not call again.
    static OrderTarget* PlaceFor(const Customer& guest, OrderTarget* asked);

    std::vector<Ref<Item>> keys;
    std::vector<Ref<OrderTarget>> orderTargetTemplates;  // one for each key
    std::vector<Ref<OrderTargetSlot>> orderTargetSlots;  // the best first

    static void Describe(Class<OrderTargetVariantSwitch>& table);

private:
    OrderTarget& Build(const OrderTarget& model, OrderTargetSlot& slot) const;
    static void Reveal(OrderTarget& variant, OrderTargetSlot& slot, Vec3 from);
};
