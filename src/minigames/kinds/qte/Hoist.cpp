#include "minigames/kinds/qte/Hoist.h"

#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/widgets/controls/Slider.h"

template class Registered<Hoist>;

namespace {

constexpr float SECONDS_BEHIND = .12f;  // its weight

}  // namespace

void Hoist::Describe(Class<Hoist>& table) {
    table.Field<&Hoist::bar>();
    table.Field<&Hoist::lying>();
    table.Field<&Hoist::standing>();
}

float Hoist::Goal() const { return Lerp(lying, standing, bar->GetValue()); }

void Hoist::OnEnabled() { object->SetRotation(_degrees = Goal()); }

void Hoist::OnFrame() {
    _degrees = Lerp(Goal(), _degrees, std::exp(-Time::Delta() / SECONDS_BEHIND));
    object->SetRotation(_degrees);
}
