#pragma once

#include "engine/scene/Component.h"

class OrderTarget;
class SpriteRenderer;

// Lets a level's layout make a place of the location dirty from the start. Until that place is first cleaned, the
// picture on this object stands in for its usual dirt.
class Mess : public Component {
public:
    std::string placeName;
    bool comesBack = false;  // with every guest, so that it never makes room for the usual dirt

    static void Describe(Class<Mess>& table);

protected:
    void OnCreated() override;

private:
    void OnDirtChanged(OrderTarget* place, bool isDirty);

    Ref<OrderTarget> _place;
    Ref<SpriteRenderer> _usualDirt;
};
