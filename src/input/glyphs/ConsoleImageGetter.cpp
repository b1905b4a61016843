#include "input/glyphs/ConsoleImageGetter.h"

#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"

template class Registered<ConsoleImageGetter>;

void ConsoleImageGetter::Describe(Class<ConsoleImageGetter>& table) {
    table.Field<&ConsoleImageGetter::left>();
    table.Field<&ConsoleImageGetter::up>();
    table.Field<&ConsoleImageGetter::right>();
    table.Field<&ConsoleImageGetter::down>();
    table.Field<&ConsoleImageGetter::X>();
    table.Field<&ConsoleImageGetter::Y>();
    table.Field<&ConsoleImageGetter::A>();
    table.Field<&ConsoleImageGetter::B>();
    table.Field<&ConsoleImageGetter::leftSingle>();
    table.Field<&ConsoleImageGetter::upSingle>();
    table.Field<&ConsoleImageGetter::rightSingle>();
    table.Field<&ConsoleImageGetter::downSingle>();
    table.Field<&ConsoleImageGetter::settings>();
    table.Field<&ConsoleImageGetter::rightBumper>();
    table.Field<&ConsoleImageGetter::leftBumper>();
}
