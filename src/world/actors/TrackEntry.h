#pragma once

#include "engine/skeletons/Skeleton.h"

// One playing of an animation, as the actors' events carry it.
class TrackEntry : public Skeleton::Entry {};
