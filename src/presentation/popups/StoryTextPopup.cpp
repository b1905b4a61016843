#include "presentation/popups/StoryTextPopup.h"

#include "engine/data/Class.h"
#include "ui/widgets/Text.h"

template class Registered<StoryTextPopup>;

void StoryTextPopup::Open(std::string text) {
    header->SetText(std::move(text));
    Open();
}
