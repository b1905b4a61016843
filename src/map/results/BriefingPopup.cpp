#include "map/results/BriefingPopup.h"

#include "engine/data/Class.h"

template class Registered<BriefingPopup>;

void BriefingPopup::Open(std::string, int, Action onPlay, Action) { onPlay(); }
