#include "ui/popups/DownloadManagerPopup.h"

#include "engine/data/Class.h"

template class Registered<DownloadManagerPopup>;
