#include "core/delivery/CustomWWW.h"

#include "engine/files/Files.h"

CustomWWW& CustomWWW::Load(std::string path, bool online) {
    Dispose();
    if (online) {
        _download.Load(std::move(path), online);
    } else {
        _data = Files::Read(path).value_or("");
    }
    return *this;
}

void CustomWWW::Dispose() {
    _download.Dispose();
    _data.clear();
}
