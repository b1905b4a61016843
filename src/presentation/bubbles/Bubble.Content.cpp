/*
 * Fills a bubble with a text or pictures, measures them, and derives from the speaker its mood,
 * the tip's side and the cards behind the body that stand for further orders. New content is
 * stored first, then `UpdateByType` has the bubble's component dress it again, and `SetText` and
 * `SetSprites` also ask the canvas to align at the end of the frame. Pictures go before text:
 * while `_sprites` holds something, `SetDefaultSize` hides the text.
 */
#include "presentation/bubbles/Bubble.h"

#include "core/M.h"
#include "engine/data/Class.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "level/objectives/SideObjective.h"
#include "presentation/bubbles/BubbleCanvas.h"
#include "presentation/bubbles/BubbleComponent.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "world/customers/Customer.h"
#include "world/orders/Order.h"
#include "world/places/OrderTarget.h"

namespace {

constexpr size_t ICONS_IN_A_ROW = 2;
constexpr float ICON_SPACING = 4;
constexpr float MARKER_STEP = 7;  // each card lies this far above and to the right of the one before

Customer* CustomerAt(const BubbleSpeaker* speaker) { return speaker ? speaker->object->Get<Customer>() : nullptr; }

bool IsCountedByObjective(const Customer& customer) {
    const MinigameTimeManagement* const gameplay = M::LM()->MainGameplay();
    const SideObjective* const objective = gameplay ? gameplay->currentSideObjective.Get() : nullptr;
    return objective && objective->CountsOrdersOf(customer.object->name);
}

}  // namespace

void Bubble::SetText(std::string text) {
    _sprites.clear();
    textT->SetText(std::move(text));
    UpdateByType();
    GetCanvas().AlignBubbles(true);
}

void Bubble::SetSprites(BubbleSprites sprites) {
    if (sprites.empty()) return;
    _sprites = std::move(sprites);
    UpdateByType();
    GetCanvas().AlignBubbles(true);
}

void Bubble::ReplaceItemSprite(std::shared_ptr<Sprite> sprite, int index) {
    if (index < 0 || index >= std::ssize(_sprites) || _sprites[index] == sprite) return;
    _sprites[index] = std::move(sprite);
    UpdateByType();
}

void Bubble::UpdateMoodValue() {
    if (const Customer* customer = CustomerAt(_speaker))
        UpdateMoodValue(_type == BubbleType::Fill ? customer->Patience() : customer->satisfaction);
}

void Bubble::UpdateMoodValue(float hearts) {
    // The new value is stored and compared with the old in one step, so the component hears only
    // of real changes; types that show no mood keep 0.
    if (!ShowsMood() || std::exchange(_mood, hearts) == hearts) return;
    bubbleComponent->OnMoodChanged();
}

void Bubble::AnimateLastHeart() { bubbleComponent->AnimateComponent(); }

void Bubble::UpdateByType() {
    tutorialArrowRT->SetActive(false);
    bubbleComponent->ComponentSpecificUpdate();
}

void Bubble::SetContent(BubbleContent content) {
    _sprites.clear();
    if (auto* one = std::get_if<Asset<Sprite>>(&content)) _sprites = {std::move(*one)};
    if (auto* several = std::get_if<BubbleSprites>(&content)) _sprites = std::move(*several);
    auto* const text = std::get_if<std::string>(&content);
    textT->SetText(text ? std::move(*text) : "");
}

void Bubble::SetSpeaker(BubbleSpeaker* speaker) {
    _speaker = speaker;
    // Set first, for a speaker without a customer leaves the mood untouched: its hearts or fill
    // stay full.
    _mood = ShowsMood() ? FULL_MOOD : 0;
    UpdateMoodValue();
    ShowNextOrderMarkers(CountNextOrders());

    // An order target has a tip place of its own; for another speaker it is that of its seat, and
    // with neither speaker nor seat it is `Down`.
    const BubbleSpeaker* const place =
        !speaker || speaker->object->Get<OrderTarget>() ? speaker : speaker->SeatSpeaker();
    _tipPlace = place ? place->tipPlace : TipPlace::Down;
}

Vec2 Bubble::IconSize(const Sprite* sprite) const {
    if (!sprite) return {leastIconSize, leastIconSize};
    const Vec2 size = sprite->Size();
    // The longer side is kept at `leastIconSize` or more: with .75 and 72, 200x100 becomes 150x75,
    // but 60x40 is enlarged by 1.2 to 72x48.
    return size * std::max(iconsScale, leastIconSize / std::max(size.x, size.y));
}

// In cells as large as the largest, and each row in the middle. Answers the size of them all.
Vec2 Bubble::LayOutIcons() {
    const size_t count = _sprites.size();
    while (_icons.size() < count) _icons.push_back(CopyOf(*iconPrefab, itemsRT));
    Vec2 cell;
    for (const auto& sprite : _sprites) cell = Rect{{}, cell}.Including(IconSize(sprite.get())).max;
    const Vec2 step = cell + Vec2{ICON_SPACING, ICON_SPACING};
    const size_t rows = (count + ICONS_IN_A_ROW - 1) / ICONS_IN_A_ROW;

    for (size_t i = 0; i < _icons.size(); ++i) {
        Object& icon = *_icons[i]->object;
        // An empty sprite hides its image but keeps its cell; images beyond `count` are left from
        // fuller content and wait for reuse.
        icon.SetActive(i < count && _sprites[i]);
        if (i >= count) continue;
        const size_t row = i / ICONS_IN_A_ROW, inRow = std::min(ICONS_IN_A_ROW, count - row * ICONS_IN_A_ROW);
        _icons[i]->sprite = _sprites[i];
        icon.SetSize(IconSize(_sprites[i].get()));
        // Centred as a whole: three cells of 72 give a step of 76, so the first two lie at x -38
        // and 38, y 38, and the third alone in its row at 0, -38. All of it measures 148x148.
        icon.SetAnchoredPosition(step * Vec2{i % ICONS_IN_A_ROW - (inRow - 1) / 2.f, (rows - 1) / 2.f - row});
    }
    return step * Vec2{static_cast<float>(std::min(count, ICONS_IN_A_ROW)), static_cast<float>(rows)} - (step - cell);
}

Vec2 Bubble::LayOutText() {
    _measuredFont = {textT->font.get(), textT->size};
    const Vec2 text = TextLayout::Balanced(textT->GetText(), textT->Format(), textRectWidth).Size();
    const Vec2 size{std::max(std::ceil(text.x) + 1, textT->size), text.y};
    textT->object->SetSize(size);
    return size;
}

// One who still has to be given a key has the whole first order before them.
int Bubble::CountNextOrders() const {
    const Customer* const customer = CustomerAt(_speaker);
    if (!customer) return 0;
    // The key counts as asked for only if the current order does not itself list it.
    const bool asksForKey = customer->CurrentAction() == CustomerAction::Occupy && customer->key &&
                            !(customer->order && std::ranges::count(customer->order->itemsLeft, customer->key) > 0);
    if ((!asksForKey && customer->CurrentAction() != CustomerAction::Order) || IsCountedByObjective(*customer))
        return 0;
    // With three orders left two cards follow, or three if a key is asked for first; with none
    // left the -1 is raised to 0.
    return std::clamp(customer->OrdersLeft() - 1 + asksForKey, 0, maxNextOrderMarkers);
}

void Bubble::ShowNextOrderMarkers(int count) {
    for (int index = _nextOrderMarkers.size(); index < count; ++index) {
        Image& marker = *_nextOrderMarkers.emplace_back(CopyOf(*nextOrderMarkerPrefab, backgroundsRT));
        // With the defaults the cards lie 7, 14 and 21 away and fade from 1 over .75 to .5, each
        // new one put behind those before.
        const Vec2 offset = Vec2{MARKER_STEP, MARKER_STEP} * (index + 1);
        marker.object->SetAsFirstSibling();
        marker.object->SetOffsets({offset, offset});
        marker.sprite = rectangularI->sprite;
        marker.color.a = Lerp(1.f, alphaOfLastNextOrderMarker, InverseLerp(0, maxNextOrderMarkers - 1, index));
    }
    for (int index = 0; index < std::ssize(_nextOrderMarkers); ++index)
        _nextOrderMarkers[index]->object->SetActive(index < count);
}
