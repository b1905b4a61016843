#include "map/overview/LevelMenuButtonSkin.h"

#include "core/M.h"
#include "engine/data/Class.h"
#include "ui/UIManager.h"
#include "ui/widgets/Skinable.h"

template class Registered<LevelMenuButtonSkin>;

namespace {

struct SkinnedPart {
    const char *field, *element;
    Ref<Image> LevelMenuButtonSkin::*image;
};
constexpr SkinnedPart SKINNED_PARTS[] = {
    {"background", "Background", &LevelMenuButtonSkin::background},
    {"frame", "Frame", &LevelMenuButtonSkin::frame},
    {"shadow", "Shadow", &LevelMenuButtonSkin::shadow},
    {"shine", "Shine", &LevelMenuButtonSkin::shine},
    {"highlight", "Highlight", &LevelMenuButtonSkin::highlight},
    {"icon", "Icon", &LevelMenuButtonSkin::icon},
};

void SetImageFromArray(std::string_view type, std::string_view element, std::string_view state, Image& image) {
    bool changesSprite = false, changesColor = false;
    Asset<Sprite> sprite = M::UI()->GetButtonSprites(type, element, state, &changesSprite);
    const Color color = M::UI()->GetButtonColors(type, element, state, &changesColor);
    if (changesColor) image.color = color;
    if (changesSprite) image.sprite = std::move(sprite);
    if (image.sprite) image.SetNativeSize();
    image.SetEnabled(image.sprite != nullptr);
}

}  // namespace

void LevelMenuButtonSkin::Describe(Class<LevelMenuButtonSkin>& table) {
    for (const SkinnedPart& part : SKINNED_PARTS) table.Field(part.field, part.image);
    table.Field<&LevelMenuButtonSkin::text>();
}

void LevelMenuButtonSkin::SetButtonState(std::string_view type, std::string_view state) const {
    for (const SkinnedPart& part : SKINNED_PARTS)
        if (Image* const image = this->*part.image) SetImageFromArray(type, part.element, state, *image);
    if (text) text->SetSkinType(UIManager::GetTextSkinType(Concat(type, "Text", state)));
}
