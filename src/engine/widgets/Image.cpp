#include "engine/widgets/Image.h"

#include "engine/data/Class.h"

template class Registered<Image>;

void Image::Describe(Class<Image>& table) {
    table.Base<Graphic>();
    table.Field<&Image::sprite>();
    table.Field<&Image::overrideSprite>();
    table.Field<&Image::type>();
    table.Field<&Image::fit>();
    table.Field<&Image::additive>();
    table.Field<&Image::fillCenter>();
    table.Field<&Image::borderScale>();
    table.Field<&Image::fillMethod>();
    table.Field<&Image::fillOrigin>();
    table.Field<&Image::clockwise>();
    table.Field<&Image::fillAmount>();
    table.Operation("SetNativeSize", &Image::SetNativeSize);
    table.Operation("SetFillAmount", [](Image& image, float amount) { image.fillAmount = amount; });
}

void Image::SetNativeSize() {
    if (const Sprite* shown = ShownSprite()) object->SetSize(shown->Size());
}

float Image::PreferredSize(int axis) { return ShownSprite() ? ShownSprite()->Size()[axis] : 0; }

void Image::OnCreated() {
    if (object->SizeDelta() == Vec2{} && object->Anchors().Size() == Vec2{}) SetNativeSize();
}

void Image::Draw(Painter& painter, Color shade) {
    const Rect rect = object->LocalRect();
    if (rect.IsEmpty()) return;
    const Paint paint{.color = shade, .additive = additive, .snap = _rest.Holds(painter, rect)};
    const Sprite* const shown = ShownSprite();
    if (!shown) return painter.DrawRectangle(type == ImageType::Filled ? FilledPart(rect) : rect, paint);
    if (fit == ImageFit::Cover) painter.PushClip(rect);
    DrawSprite(painter, *shown, paint);
    if (fit == ImageFit::Cover) painter.PopClip();
}

Rect Image::AreaFor(const Sprite& shown) const {
    const Rect rect = object->LocalRect();
    const Vec2 native = shown.Size();
    if (fit == ImageFit::Stretch || native.x <= 0 || native.y <= 0) return rect;
    const float across = rect.Width() / native.x, down = rect.Height() / native.y;
    return Rect::Around(rect.Center(),
                        native * (fit == ImageFit::Cover ? std::max(across, down) : std::min(across, down)));
}

void Image::DrawSprite(Painter& painter, const Sprite& shown, const Paint& paint) const {
    if (type == ImageType::Filled) return DrawFilled(painter, shown, paint);
    const Slicing slicing{borderScale, fillCenter};
    if (type == ImageType::Tiled) return painter.DrawTiled(shown, AreaFor(shown), paint, slicing);
    if (type == ImageType::Simple || shown.border == Margins{}) return painter.Draw(shown, AreaFor(shown), paint);
    painter.DrawSliced(shown, AreaFor(shown), paint, slicing);
}

// A bar with a border keeps its round ends, and is cut off at the amount.
void Image::DrawFilled(Painter& painter, const Sprite& shown, const Paint& paint) const {
    const Rect area = AreaFor(shown);
    const bool straight = fillMethod == FillMethod::Horizontal || fillMethod == FillMethod::Vertical;
    if (!straight || shown.border == Margins{})
        return painter.DrawFilled(shown, area, {fillMethod, fillOrigin, clockwise, Clamp01(fillAmount)}, paint);
    painter.PushClip(FilledPart(area));
    painter.DrawSliced(shown, area, paint, {borderScale, fillCenter});
    painter.PopClip();
}

Rect Image::FilledPart(Rect area) const {
    const Rect part = Fill{fillMethod, fillOrigin, clockwise, Clamp01(fillAmount)}.StraightPart();
    return {area.At(part.min), area.At(part.max)};
}
