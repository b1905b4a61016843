#include "engine/widgets/Widget.h"

Surroundings Surroundings::Of(const Object& object) {
    Surroundings surroundings = object.Parent() ? Of(*object.Parent()) : Surroundings{};
    for (const Widget* widget : object.GetAll<Widget>())
        if (widget->IsEnabled()) widget->Enclose(surroundings);
    return surroundings;
}
