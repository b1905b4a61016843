#include "input/FlyingSelectionFrame.h"

#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/widgets/Image.h"
#include "input/SelectableObject.h"

template class Registered<FlyingSelectionFrame>;

namespace {

constexpr float SPEED = 60;  // units of the world in a second

}  // namespace

void FlyingSelectionFrame::Describe(Class<FlyingSelectionFrame>& table) {
    table.Field<&FlyingSelectionFrame::margin>();
}

void FlyingSelectionFrame::Color(::Color color) { Needed(object->Get<Image>()).color = color; }

bool FlyingSelectionFrame::IsShown() const { return Needed(object->Get<Image>()).IsEnabled(); }

void FlyingSelectionFrame::ChangeFrameVisibility(bool visible) { Needed(object->Get<Image>()).SetEnabled(visible); }

void FlyingSelectionFrame::OnAfterFrame() {
    if (!_currTarget) return;
    const Rect target = _currTarget->GetBounds();
    const Vec2 place = object->Position().XY();
    const float distance = (target.Center() - place).Length(), step = SPEED * Time::RealDelta();
    const float share = distance <= step ? 1 : step / distance;

    const Vec2 size = target.Size() / object->WorldScale().x + Vec2{margin, margin} * 2;
    object->SetPosition({Lerp(place, target.Center(), share), object->Position().z});
    object->SetSize(Lerp(object->Size(), size, share));
}
