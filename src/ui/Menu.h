#pragma once

#include <functional>

#include "ui/InputView.h"

// A view that fills the screen; each content has one. Its object is active only while it is shown.
class Menu : public InputView {
public:
    Menu() { rayiterations = FREE_ITERATIONS; }

    void Init() override;  // at every showing, so wire buttons in `OnFirstFrame`

    virtual void Enable();
    virtual void Disable(std::function<void()> onFinish = {});

    void RefreshView() override;
    bool IsLeftByBack() const override { return true; }

    // A button may be bound to "Back", which does what the back key does.
    static void Describe(Class<Menu>& table);

protected:
    virtual void InitCamera();
};
