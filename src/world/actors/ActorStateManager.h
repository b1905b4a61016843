#pragma once

#include <map>
#include <string>

// What actors still hold when they are spawned again.
class ActorStateManager {
public:
    void Init() { actorsAttachments.clear(); }

    void AddActorsAttachment(const std::string& actorName, std::string attachment);  // in place of an earlier one
    void RemoveActorsAttachment(const std::string& actorName);
    bool ActorContainsAnimationAttachment(const std::string& actorName) const;
    std::string GetActorsAnimationAttachment(const std::string& actorName) const;  // empty without one

    std::map<std::string, std::string> actorsAttachments;  // by the actor's name
};
