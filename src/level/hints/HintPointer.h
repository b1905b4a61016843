#pragma once

#include "engine/scene/Component.h"

class Customer;

// The marker over what to tap next. It shows while its object is active.
class HintPointer : public Component {
public:
    void DisplayHint(Component* target, Customer* served, bool show);
    void Show();
    void Hide();
    bool IsActive() const;
    void Autoplay() const;  // taps its target

    Ref<Component> currentHintTarget;
    Ref<Customer> customer;  // whom the hint serves

protected:
    void OnAfterFrame() override;
};
