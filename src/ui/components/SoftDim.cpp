#include "ui/components/SoftDim.h"

#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/widgets/FadeGroup.h"

template class Registered<SoftDim>;

void SoftDim::Describe(Class<SoftDim>& table) { table.Field("seconds", &SoftDim::seconds); }

void SoftDim::OnEnabled() {
    if (_lastShownFrame < Time::FrameNumber() - 1) object->GetOrAdd<FadeGroup>()->alpha = 0;
}

void SoftDim::OnFrame() {
    _lastShownFrame = Time::FrameNumber();
    float& alpha = object->GetOrAdd<FadeGroup>()->alpha;
    alpha = MoveTowards(alpha, 1, Time::RealDelta() / seconds);
}
