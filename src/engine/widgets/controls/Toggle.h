#pragma once

#include "engine/scene/SceneEvent.h"
#include "engine/widgets/controls/Control.h"
#include "engine/widgets/controls/ToggleGroup.h"

// A check box, or in a group a radio button.
class Toggle : public Control {
public:
    bool IsOn() const { return _on; }
    void SetOn(bool on);          // raises `onChanged` when it differs
    void SetOnSilently(bool on);  // the others of its group still tell that they went off

    ToggleGroup* Group() const { return _group; }
    void SetGroup(ToggleGroup* group);

    void OnClick(const PointerEvent& event) override;
    void Refresh(const Surroundings& surroundings) override;

    SceneEvent<bool> onChanged;
    Ref<Object> mark;  // active while it is on

    static void Describe(Class<Toggle>& table);

protected:
    void OnCreated() override;

private:
    void ShowMark();

    bool _on = false;
    Ref<ToggleGroup> _group;
};
