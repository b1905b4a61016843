#pragma once

#include "engine/resources/Resources.h"
#include "presentation/bubbles/BubbleComponent.h"

class Image;
class Sprite;

// What an operative is putting together: each ingredient slides onto the result so far, which turns into the next.
class BubbleComponentCompound : public BubbleComponent {
public:
    void AddCompoundItem(Asset<Sprite> addedItem, Asset<Sprite> newUpdatedItem, bool closeAfterCombine);

    void ComponentSpecificUpdate() override;

    Ref<Image> leftItem, rightItem;  // the result, and the ingredient
    Ref<Object> sign;
    Ref<Object> emptyPlace;  // marks where the next ingredient goes

    static void Describe(Class<BubbleComponentCompound>& table);

private:
    void SetUpdatedItem();
    void ShowResultAlone();
    void ShowPair(Asset<Sprite> result, Asset<Sprite> ingredient);

    Asset<Sprite> _updatedItem;  // shown when the slide ends
    bool _closeAfterCombine = false;
};
