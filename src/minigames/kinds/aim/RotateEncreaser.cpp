/*
 * Registers the component and describes `correctPositions` alone, as the remembered rotation is
 * read from the object in OnCreated.
 */
#include "minigames/kinds/aim/RotateEncreaser.h"

#include "engine/data/Class.h"

template class Registered<RotateEncreaser>;

void RotateEncreaser::Describe(Class<RotateEncreaser>& table) { table.Field<&RotateEncreaser::correctPositions>(); }
