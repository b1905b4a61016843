#pragma once

#include "engine/data/Class.h"
#include "engine/widgets/controls/Button.h"

// A row of a debug panel's table: the name by which the panel's file points at a button, and what a click does.
template <class Panel>
struct PanelButton {
    void Describe(Class<Panel>& table) const { table.Field(field, button); }

    // A panel may lack any of its buttons.
    void Wire(Panel& panel) const {
        if (Button* const present = panel.*button) present->onClick.Subscribe(&panel, [this, &panel] { click(panel); });
    }

    const char* field;
    Ref<Button> Panel::*button;
    void (*click)(Panel& panel);
};
