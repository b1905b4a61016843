/*
 * Wraps one length-limited request so that it can be polled or awaited. Without a request it
 * counts as done, with full progress and the empty text.
 */
#include "core/delivery/CustomEngineWebRequest.h"

#include "engine/web/Request.h"

CustomEngineWebRequest& CustomEngineWebRequest::Load(std::string path, bool online) {
    Dispose();
    _request = Request::Get(std::move(path), LONGEST_TEXT);
    if (!online) _offlineLoad = Routines::Start(LoadOffline());
    return *this;
}

Routine CustomEngineWebRequest::LoadOffline() { co_await _request; }

bool CustomEngineWebRequest::IsDone() const { return !_request || (_request->IsDone() && !_offlineLoad.IsRunning()); }

float CustomEngineWebRequest::Progress() const { return _request ? _request->Progress() : 1; }

std::string CustomEngineWebRequest::GetData() const { return _request ? _request->Body() : ""; }

void CustomEngineWebRequest::Dispose() {
    // The routine awaits the request, so it is stopped before the request is let go.
    _offlineLoad.Stop();
    _request.reset();
}
