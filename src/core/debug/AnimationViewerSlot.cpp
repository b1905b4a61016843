#include "core/debug/AnimationViewerSlot.h"

#include "engine/data/Class.h"
#include "engine/device/Device.h"
#include "engine/skeletons/Skeleton.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/controls/Button.h"

template class Registered<AnimationViewerSlot>;

namespace {

constexpr int SAMPLES = 100;

// A figure that lies wholly to the right of its origin is a scene rather than a person, and gets a wide slot.
constexpr float WIDE_FROM_X = -10, WIDE_SLOT = 500;

// All that a round of the current animation covers; the skeleton ends where it began.
Rect SweptBounds(Skeleton& skeleton) {
    const float step = skeleton.Current()->animation->duration / SAMPLES;
    skeleton.Update(0);
    Rect swept = skeleton.PixelBounds();
    for (int sample = 0; sample < SAMPLES; ++sample) {
        skeleton.Update(step);
        const Rect pose = skeleton.PixelBounds();
        swept = swept.Including(pose.min).Including(pose.max);
    }
    return swept;
}

}  // namespace

void AnimationViewerSlot::Describe(Class<AnimationViewerSlot>& table) {
    table.Field<&AnimationViewerSlot::skeletonGraphic>();
    table.Field<&AnimationViewerSlot::animationName>();
    table.Field<&AnimationViewerSlot::copyButton>();
}

void AnimationViewerSlot::OnCreated() {
    copyButton->onClick.Subscribe(this, &AnimationViewerSlot::CopyAnimationNameToClipboard);
}

void AnimationViewerSlot::SetAnimation(Asset<Rig> rig, const std::string& animation) {
    object->name = animation;
    animationName->SetText(animation);
    skeletonGraphic->SetRig(std::move(rig));
    skeletonGraphic->realTime = true;
    if (skeletonGraphic->Play(animation)) CalculateAnimationViewport();
}

void AnimationViewerSlot::CopyAnimationNameToClipboard() { Device::SetClipboard(animationName->GetText()); }

// The figure stands on the floor of its stage, and shrinks where it would not fit.
void AnimationViewerSlot::CalculateAnimationViewport() {
    const Rect swept = SweptBounds(*skeletonGraphic);
    if (swept.IsEmpty()) return;
    if (swept.min.x > WIDE_FROM_X) object->SetWidth(WIDE_SLOT);

    Object& figure = *skeletonGraphic->object;
    const Vec2 room = figure.Parent()->Size();
    const float scale = std::min({1.f, room.x / swept.Width(), room.y / swept.Height()});
    figure.SetScale({scale, scale});
    figure.SetAnchoredPosition(swept.At({.5f, 0}) * -scale);
}
