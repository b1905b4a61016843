#include "core/delivery/DownloadManager.h"

#include "engine/data/Class.h"

template class Registered<DownloadManager>;

Routine DownloadManager::Init() { co_return; }
