#include "engine/scene/Graveyard.h"

#include <memory>
#include <vector>

#include "engine/base/Ref.h"

namespace {

// Never freed: a static that holds a template may end after it.
auto& Buried() {
    static auto* buried = new std::vector<std::unique_ptr<Tracked>>;
    return *buried;
}

}  // namespace

void Graveyard::Take(Tracked* destroyed) { Buried().emplace_back(destroyed); }

void Graveyard::Free() {
    // Freeing the last holder of a template buries that template.
    while (!Buried().empty()) {
        std::vector<std::unique_ptr<Tracked>> freed;
        freed.swap(Buried());
    }
}
