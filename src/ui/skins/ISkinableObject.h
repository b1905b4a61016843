#pragma once

// A widget that carries only a skin type, and takes its look from the record of that type.
class ISkinableObject {
public:
    virtual ~ISkinableObject() = default;

    virtual void UIGameSkin() = 0;  // takes the game skin's record and applies it; call it after changing the type
    virtual void UISkin() = 0;      // applies the location skin's record, else the one it took
    virtual void Refresh() = 0;     // unless it is skinned: does both, now and at every content load
};
