#pragma once

#include "engine/widgets/Graphic.h"

// The caret, the selection and the underline that a text input lays over its label.
class TextMarks : public Graphic {
public:
    struct Mark {
        Rect area;
        Color color;
    };

    TextMarks() { takesPointers = false; }

    std::vector<Mark> marks;

protected:
    void Draw(Painter& painter, Color shade) override;
};
