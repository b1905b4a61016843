#pragma once

#include "world/stations/OperativeTarget.h"

// Where an operative stands to serve or clean a guest's place.
class ServicePoint : public OperativeTarget {};
