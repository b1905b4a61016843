#include "input/glyphs/ConsoleImageGetter.h"

#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"

template class Registered<ConsoleImageGetter>;

void ConsoleImageGetter::Describe(Class<ConsoleImageGetter>& table) {
    table.Field("left", &ConsoleImageGetter::left);
    table.Field("up", &ConsoleImageGetter::up);
    table.Field("right", &ConsoleImageGetter::right);
    table.Field("down", &ConsoleImageGetter::down);
    table.Field("X", &ConsoleImageGetter::X);
    table.Field("Y", &ConsoleImageGetter::Y);
    table.Field("A", &ConsoleImageGetter::A);
    table.Field("B", &ConsoleImageGetter::B);
    table.Field("leftSingle", &ConsoleImageGetter::leftSingle);
    table.Field("upSingle", &ConsoleImageGetter::upSingle);
    table.Field("rightSingle", &ConsoleImageGetter::rightSingle);
    table.Field("downSingle", &ConsoleImageGetter::downSingle);
    table.Field("settings", &ConsoleImageGetter::settings);
    table.Field("rightBumper", &ConsoleImageGetter::rightBumper);
    table.Field("leftBumper", &ConsoleImageGetter::leftBumper);
}
