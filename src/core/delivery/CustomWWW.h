#pragma once

#include <memory>
#include <string>

#include "engine/web/Request.h"

// Like `CustomEngineWebRequest`, but an offline load holds the game up until it is done.
class CustomWWW : public Operation {
public:
    CustomWWW& Load(std::string path, bool online);

    bool IsDone() const override { return !_download || _download->IsDone(); }
    float Progress() const override { return _download ? _download->Progress() : 1; }
    std::string GetData() const { return _download ? _download->Body() : ""; }
    void Dispose() { _download.reset(); }

private:
    std::shared_ptr<Request> _download;
};
