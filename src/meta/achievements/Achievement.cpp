#include "meta/achievements/Achievement.h"

#include "engine/data/Class.h"

template class Registered<Achievement>;

void Achievement::Describe(Class<Achievement>& table) {
    table.Field("type", &Achievement::type);
    table.Field("title", &Achievement::title);
}
