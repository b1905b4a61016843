#pragma once

#include "engine/scene/Component.h"

class Text;

// A number beside its picture, which counts up on real time.
class Tally : public Component {
public:
    void Show(int value);  // at once; a count that is under way ends
    void CountTo(int value, float seconds);
    void Bump();  // the picture jumps, as something lands on it

    int Value() const { return _value; }

    Ref<Text> label;
    Ref<Object> icon;

    static void Describe(Class<Tally>& table);

private:
    void Write(int value);

    int _value = 0;
};
