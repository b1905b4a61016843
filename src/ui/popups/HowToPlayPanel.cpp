#include "ui/popups/HowToPlayPanel.h"

#include "core/MainManager.h"
#include "core/config/MainConfig.h"
#include "engine/data/Class.h"
#include "ui/widgets/Image.h"
#include "ui/widgets/Text.h"

template class Registered<HowToPlayPanel>;

void HowToPlayPanel::Describe(Class<HowToPlayPanel>& table) {
    table.Field<&HowToPlayPanel::hintPrefab>();
    table.Field<&HowToPlayPanel::hintsParent>();
}

void HowToPlayPanel::Init() {
    SpawnHints();
    object->SetActive(false);
}

void HowToPlayPanel::SpawnHints() {
    for (const HowToPlayHint& hint : MainManager::Config->howToPlayHints) {
        Object& row = *hintPrefab->Copy(hintsParent);

        const Ref<Root::Text> text = row.FindBelow<Root::Text>(Reach::Everything);
        text->SetKey(hint.text);
        text->SetEnabled(!hint.text.empty());

        const Ref<Root::Image> picture = row.Get<Root::Image>();
        picture->sprite = hint.sprite;
        picture->fit = ImageFit::KeepAspect;
        picture->SetEnabled(hint.sprite != nullptr);
    }
}
