/*
 * Shows a result, a sign and an ingredient in one row and merges each new ingredient into the
 * result. A call to AddCompoundItem lays out the pair and starts the slide; when that ends,
 * SetUpdatedItem puts the next result in place and fades it in, and the bubble may then close.
 * Between those two steps the next result waits in `_updatedItem`.
 */
#include "presentation/bubbles/BubbleComponentCompound.h"

#include "engine/data/Class.h"
#include "engine/tweens/Tweens.h"
#include "engine/widgets/Image.h"
#include "presentation/bubbles/Bubble.h"
#include "presentation/bubbles/BubbleCanvas.h"

template class Registered<BubbleComponentCompound>;

namespace {

constexpr float RESIZE_SECONDS = .25f;

}  // namespace

void BubbleComponentCompound::Describe(Class<BubbleComponentCompound>& table) {
    table.Field<&BubbleComponentCompound::leftItem>();
    table.Field<&BubbleComponentCompound::rightItem>();
    table.Field<&BubbleComponentCompound::sign>();
    table.Field<&BubbleComponentCompound::emptyPlace>();
}

void BubbleComponentCompound::AddCompoundItem(Asset<Sprite> addedItem, Asset<Sprite> newUpdatedItem,
                                              bool closeAfterCombine) {
    // Stored before the early return, so a call without sprites can still decide whether the step
    // under way closes the bubble.
    _closeAfterCombine = closeAfterCombine;
    if (!addedItem || !newUpdatedItem) return bubble->GetCanvas().AlignBubbles();
    const Vec2 oldSize = bubble->GetSize();
    // A result still waiting belongs to a slide that has not ended. The new pair starts from that
    // result, so no step is lost when ingredients come quickly.
    Asset<Sprite> pending = std::exchange(_updatedItem, std::move(newUpdatedItem));
    ShowPair(pending ? std::move(pending) : leftItem->sprite, std::move(addedItem));
    bubble->GrowFrom(oldSize, RESIZE_SECONDS);
    Tweens::MoveLocal(rightItem->object, leftItem->object->LocalPosition(),
                      {.seconds = .5f, .delay = .01f, .ease = Ease::OutQuad, .realTime = true, .onEnd = [this] {
                           SetUpdatedItem();
                       }});
}

void BubbleComponentCompound::ComponentSpecificUpdate() {
    _updatedItem = nullptr;
    ShowPair(bubble->GetSprites().empty() ? nullptr : bubble->GetSprites().front(), nullptr);
}

void BubbleComponentCompound::SetUpdatedItem() {
    // Read before ShowPair sets the new size, as the growth needs the old one to start from.
    const Vec2 oldSize = bubble->GetSize();
    ShowPair(std::exchange(_updatedItem, nullptr), nullptr);
    if (_closeAfterCombine) ShowResultAlone();
    bubble->GrowFrom(oldSize, RESIZE_SECONDS);
    // ShowPair has just made the icon opaque, so it is cleared here for the fade to bring it in.
    leftItem->color.a = 0;
    const auto close = [this] {
        if (_closeAfterCombine) bubble->Hide();
    };
    Tweens::Fade(leftItem->object, 1, {.seconds = .35f, .realTime = true, .onEnd = close});
}

void BubbleComponentCompound::ShowResultAlone() {
    sign->SetActive(false);
    emptyPlace->SetActive(false);
    leftItem->object->SetAnchoredPosition({});
    bubble->SetBodySize(leftItem->object->Size() + bubble->globalMargin);
}

// Without an ingredient its place stays open, as large as the result.
void BubbleComponentCompound::ShowPair(Asset<Sprite> result, Asset<Sprite> ingredient) {
    const Vec2 left = bubble->IconSize(result.get());
    const Vec2 right = ingredient ? bubble->IconSize(ingredient.get()) : left;
    const Vec2 row{left.x + sign->Size().x + right.x, std::max(left.y, right.y)};
    const auto show = [](Image& icon, Asset<Sprite> sprite, Vec2 size, float x) {
        // Must come first: a slide or fade still running would go on changing the position and
        // alpha set below.
        Tweens::Stop(icon.object);
        // Read before the move on the next line leaves `sprite` empty.
        icon.color.a = sprite ? 1 : 0;
        icon.sprite = std::move(sprite);
        icon.object->SetSize(size);
        icon.object->SetAnchoredPosition({x, 0});
    };
    // The row is centred on 0. With widths of 40, 20 and 60 it is 120 wide: the result sits at
    // -40, the ingredient at 30 and the sign at -10, edge to edge.
    show(*leftItem, std::move(result), left, (left.x - row.x) / 2);
    show(*rightItem, std::move(ingredient), right, (row.x - right.x) / 2);
    sign->SetActive(true);
    emptyPlace->SetActive(true);
    sign->SetAnchoredPosition({(left.x - right.x) / 2, 0});
    emptyPlace->SetAnchoredPosition(rightItem->object->AnchoredPosition());
    bubble->SetBodySize(row + bubble->globalMargin);
}
