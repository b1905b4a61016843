#pragma once

class SelectableMap;
class SelectableSlot;

// A way to pick one of the slots of a map; each may find none.
class ISelectableSlotGetter {
public:
    virtual SelectableSlot* GetSlot(const SelectableMap& map) const = 0;

protected:
    ~ISelectableSlotGetter() = default;
};

class CurrentSelectableSlotGetter final : public ISelectableSlotGetter {
public:
    SelectableSlot* GetSlot(const SelectableMap& map) const override;
};

// The button of the next level, or else the first that is unlocked.
class CurrentLevelButtonSelectableSlotGetter final : public ISelectableSlotGetter {
public:
    SelectableSlot* GetSlot(const SelectableMap& map) const override;
};

// The place of the next level.
class CurrentLocationMarkerSelectableSlotGetter final : public ISelectableSlotGetter {
public:
    SelectableSlot* GetSlot(const SelectableMap& map) const override;
};
