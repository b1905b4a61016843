#include "level/themes/Theme.h"

#include "engine/data/Class.h"

template class Registered<Theme>;

void Theme::Describe(Class<Theme>& table) { table.Field<&Theme::musicList>(); }
