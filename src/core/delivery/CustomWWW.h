#pragma once

#include "core/delivery/CustomEngineWebRequest.h"

// The same request, but an offline load has read its file when it returns.
class CustomWWW : public Operation {
public:
    CustomWWW& Load(std::string path, bool online);

    bool IsDone() const override { return _download.IsDone(); }
    float Progress() const override { return _download.Progress(); }
    std::string GetData() const { return _data.empty() ? _download.GetData() : _data; }
    void Dispose();

private:
    CustomEngineWebRequest _download;
    std::string _data;
};
