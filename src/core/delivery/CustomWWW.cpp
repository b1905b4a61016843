#include "core/delivery/CustomWWW.h"

CustomWWW& CustomWWW::Load(std::string path, bool online) {
    _download = (online ? Request::Get : Request::GetNow)(std::move(path));
    return *this;
}
