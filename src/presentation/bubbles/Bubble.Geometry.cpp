#include "presentation/bubbles/Bubble.h"

#include "engine/queries/Collider.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"

namespace {

constexpr float TIP_OVERLAP = 12.5f;  // a tip reaches this far into the body, and covers its outline there
constexpr float TIP_SHARE = .1f;      // of a full fill: what the tip holds

// Where the body hangs from the origin.
struct Hanging {
    Vec2 direction;
    Vec2 bodyPivot;
    float tipRotation;
};

// By tip place.
constexpr Hanging HANGINGS[] = {
    {{0, 1}, {.5f, 0}, 0},
    {{1, 0}, {0, .5f}, -90},
    {{-1, 0}, {1, .5f}, 90},
};

const Hanging& HangingOf(TipPlace place) { return HANGINGS[static_cast<int>(place)]; }

// A mask stands on the foot of its parent, and shows that much of a picture as large as the parent.
void FillUp(Object& mask, float level) {
    const Vec2 whole = mask.Parent()->Size();
    mask.SetActive(level > 0);
    mask.SetSize({whole.x, std::nearbyint(level * whole.y)});
    if (Object* const liquid = mask.Child(0)) liquid->SetSize(whole);
}

}  // namespace

Rect Bubble::Extent() const {
    const Rect unflipped = Covered();
    return Rect{unflipped.min * _flip, unflipped.min * _flip}.Including(unflipped.max * _flip);
}

void Bubble::SetDefaultSize(Vec2 extraMargin) {
    const bool hasIcons = !_sprites.empty();
    itemsRT->SetActive(hasIcons);
    textT->object->SetActive(!hasIcons);
    SetBodySize((hasIcons ? LayOutIcons() : LayOutText() + textMargin) + globalMargin + extraMargin);
}

void Bubble::SetBodySize(Vec2 size) {
    backgroundsRT->SetSize(size);
    UpdateTipPlace();
    UpdateTipPosition();
    UpdateColliderSize();
}

void Bubble::SetOverhang(Vec2 size) {
    _overhang = size;
    UpdateColliderSize();
}

void Bubble::HideTip() { _tip->SetActive(false); }

void Bubble::UpdateMasksSize() {
    const float level = _mood / FULL_MOOD;
    FillUp(*rectangularMaskRT, InverseLerp(TIP_SHARE, 1, level));
    if (_tipMask) FillUp(*_tipMask, InverseLerp(0, TIP_SHARE, level));
}

void Bubble::SetFillColor(Color color) {
    for (const Object* mask : {rectangularMaskRT, _tipMask}) {
        const Object* const liquid = mask ? mask->Child(0) : nullptr;
        if (Image* const picture = liquid ? liquid->Get<Image>() : nullptr) picture->color = color;
    }
}

Rect Bubble::Covered() const {
    const Rect own = backgroundsRT->LocalRect();
    const Vec2 position = backgroundsRT->AnchoredPosition();
    const Rect body{own.min + position, own.max + position};
    const Vec2 top = body.At({.5f, 1});
    return body.Including({}).Including(top + _overhang * Vec2{-.5f, 1}).Including(top + _overhang * Vec2{.5f, 1});
}

void Bubble::UpdateTipPlace() {
    const Hanging& hanging = HangingOf(_tipPlace);
    _tip->SetRotation(hanging.tipRotation);
    backgroundsRT->SetPivot(hanging.bodyPivot);
    backgroundsRT->SetAnchoredPosition(hanging.direction * (_tip->Size().y - TIP_OVERLAP));
}

// A plain tip and a trail of circles slide along the body towards the speaker; the others stay in its middle.
void Bubble::UpdateTipPosition() {
    const bool slides = _tipPlace == TipPlace::Down && (_tipType == TipType::Simple || _tipType == TipType::Mind);
    const float reach = slides ? std::max(backgroundsRT->Size().x / 2 - tipMinMarginX, 0.f) : 0;
    const float offset = std::clamp((_anchor.x - object->LocalPosition().x) * _flip.x, -reach, reach);
    _tip->SetAnchoredPosition({offset, 0});
    if (_tipType == TipType::Mind) _tip->SetScale({offset < 0 ? -1.f : 1.f, 1});
}

void Bubble::UpdateColliderSize() {
    BoxCollider& collider = Needed(object->Get<BoxCollider>());
    collider.size = Covered().Size();
    collider.offset = Covered().Center();
}
