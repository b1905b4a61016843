#pragma once

#include <map>
#include <string>

// What actors still hold when they are spawned again.
class ActorStateManager {
public:
    void Init() { actorsAttachments.clear(); }

    std::map<std::string, std::string> actorsAttachments;  // by the actor's name
};
