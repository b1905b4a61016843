#include "input/tutorials/TutorialDynamicObject.h"

#include "engine/data/Class.h"
#include "ui/widgets/Text.h"

template class Registered<TutorialDynamicObject>;

void TutorialDynamicObject::Describe(Class<TutorialDynamicObject>& table) {
    table.Field("text", &TutorialDynamicObject::text);
}

void TutorialDynamicObject::Show(const std::string& textKey) {
    object->SetActive(true);
    text->SetKey(textKey);
}

void TutorialDynamicObject::Hide() {
    object->SetActive(false);
    if (const auto action = std::exchange(onNextHide, {})) action();
}
