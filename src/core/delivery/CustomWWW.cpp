/*
 * Picks a request to be polled when online, and one that is finished on return when offline.
 */
#include "core/delivery/CustomWWW.h"

#include "core/delivery/CustomEngineWebRequest.h"

CustomWWW& CustomWWW::Load(std::string path, bool online) {
    _download = (online ? Request::Get : Request::GetNow)(std::move(path), CustomEngineWebRequest::LONGEST_TEXT);
    return *this;
}
