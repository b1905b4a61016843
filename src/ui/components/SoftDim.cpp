#include "ui/components/SoftDim.h"

#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/widgets/FadeGroup.h"

template class Registered<SoftDim>;

void SoftDim::Describe(Class<SoftDim>& table) { table.Field<&SoftDim::seconds>(); }

void SoftDim::SetShown(Object& dim, bool shown) {
    if (shown) dim.SetActive(true);
    dim.GetOrAdd<SoftDim>()->_shown = shown;
}

void SoftDim::OnEnabled() {
    object->GetOrAdd<FadeGroup>()->alpha = 0;
    _shown = true;
}

// The menu that it lies in may go first, and must not bring it back.
void SoftDim::OnDisabled() {
    if (!_shown) object->SetActive(false);
}

void SoftDim::OnFrame() {
    float& alpha = object->GetOrAdd<FadeGroup>()->alpha;
    alpha = MoveTowards(alpha, _shown ? 1 : 0, Time::RealDelta() / seconds);
    if (!_shown && alpha == 0) object->SetActive(false);
}
