#pragma once

#include "ui/RaisedPopup.h"

// Shows a download while it runs.
class DownloadManagerPopup : public RaisedPopup {};
