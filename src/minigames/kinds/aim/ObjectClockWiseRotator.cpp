/*
 * Turns an object a little in each frame, then corrects the children it carries along, whose
 * rotations are relative to it.
 */
#include "minigames/kinds/aim/ObjectClockWiseRotator.h"

#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "minigames/kinds/aim/ObjCell.h"
#include "minigames/kinds/aim/ObjectHolder.h"

template class Registered<ObjectClockWiseRotator>;

void ObjectClockWiseRotator::Describe(Class<ObjectClockWiseRotator>& table) {
    table.Field<&ObjectClockWiseRotator::toRotate>();
}

void ObjectClockWiseRotator::OnUpdate(bool rotateChild) {
    const float step = (toRotate + _increase) * Time::Delta();
    const auto turn = [](Object& turned, float degrees) { turned.SetRotation(turned.Rotation() + degrees); };
    turn(*object, step);
    for (Object* child : object->Children()) {
        if (!rotateChild) {
            // Set outright from the parent's new rotation, so no error builds up; the parent has
            // to be turned before this.
            child->SetRotation(-object->Rotation());
        } else if (const auto* holder = child->Get<ObjectHolder>()) {
            // With a step of 10 degrees the parent adds 10, so -20 leaves the holder at -10, and
            // 10 more brings its slots back to 0.
            turn(*child, -2 * step);
            for (const Ref<ObjCell>& slot : holder->holdersChildren) turn(*slot->object, step);
        }
    }
}
