#pragma once

#include "engine/widgets/controls/TextInput.h"

namespace Root {

// A text input that the input hub knows of, so that typing in it sets off no shortcut.
class InputField : public TextInput {
public:
    void OnSelect() override;
};

}  // namespace Root
