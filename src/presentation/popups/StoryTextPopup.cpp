#include "presentation/popups/StoryTextPopup.h"

#include <cmath>

#include "engine/data/Class.h"
#include "ui/widgets/Text.h"

template class Registered<StoryTextPopup>;

namespace {

constexpr float WIDEST_LINE = 1160, SIDES = 160;  // of the card, which is as wide as its text

}  // namespace

void StoryTextPopup::Open(std::string text) {
    Object& card = *header->object->Parent();
    const float width = TextLayout::Balanced(text, header->Format(), WIDEST_LINE).Size().x;
    card.SetSize({std::ceil(width) + 1 + SIDES, card.Size().y});
    header->SetText(std::move(text));
    Open();
}
