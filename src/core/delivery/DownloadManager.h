#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

enum class DownloadType { Full };

// Fetches the content that the game does not come with.
class DownloadManager : public Component {
public:
    Routine Init();  // in builds that use content packages

    bool HasAssetsForLevel(std::string_view /*level*/) const { return true; }
    void HandleDownload() {}
    void RequestDownloadAbort() {}
    static std::string ConnectionType() { return "none"; }

    void BlockPlayingByOfflinePopupIfNoConnection(std::string /*levelName*/, bool /*force*/) {}
    void ConnectionRestoredAfterOfflinePopup() { connectionRestored.Raise(); }

    Event<> connectionRestored;
};
