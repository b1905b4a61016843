#pragma once

#include "input/SelectableObject.h"

// A station, as something that a controller can focus.
class SelectableStation : public SelectableObject {
public:
    // Whoever stands at the station takes the press in its place.
    void SetOverrideGameObject(Object* other) { _override = other; }
    void ResetOverrideGameObject() { _override = nullptr; }

    Object* GetInteractionGameObject(ActionButtonType) const override { return _override ? _override.Get() : object; }

private:
    Ref<Object> _override;
};
