#include "engine/widgets/FadeGroup.h"

#include "engine/base/Time.h"
#include "engine/data/Class.h"

template class Registered<FadeGroup>;

void FadeGroup::Describe(Class<FadeGroup>& table) {
    table.Field<&FadeGroup::alpha>();
    table.Field<&FadeGroup::interactable>();
    table.Field<&FadeGroup::takesPointers>();
    table.Operation("Show", &FadeGroup::Show);
    table.Operation("Hide", &FadeGroup::Hide);
}

void FadeGroup::Show() {
    alpha = 1;
    interactable = takesPointers = true;
}

void FadeGroup::Hide() {
    alpha = 0;
    interactable = takesPointers = false;
}

void FadeGroup::Deafen(double seconds) { _deafUntil = Time::RealNow() + seconds; }

void FadeGroup::Enclose(Surroundings& surroundings) const {
    surroundings.alpha *= Clamp01(alpha);
    surroundings.interactable &= interactable;
    surroundings.takesPointers &= takesPointers && Time::RealNow() >= _deafUntil;
}
