#pragma once

#include "engine/scene/Component.h"
#include "input/slots/SlotGetters.h"

// Stands beside a `SelectableMap`, and says where the player is among its slots: in the base, wherever that was last.
class SelectableSlotSelector : public Component {
public:
    SelectableSlot* GetSlotFromMap(const SelectableMap& map) const { return GetSlotGetter().GetSlot(map); }

protected:
    virtual const ISelectableSlotGetter& GetSlotGetter() const;
};

class CurrentLevelButtonSelectableSlotSelector : public SelectableSlotSelector {
protected:
    const ISelectableSlotGetter& GetSlotGetter() const override;
};

class CurrentLocationMarkerSelectableSlotSelector : public SelectableSlotSelector {
protected:
    const ISelectableSlotGetter& GetSlotGetter() const override;
};
