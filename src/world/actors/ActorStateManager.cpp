/*
 * Keeps one attachment for each actor name, which Actor::Init reads to dress an actor again, until
 * it is removed or Init clears them all.
 */
#include "world/actors/ActorStateManager.h"

#include "core/debug/DebugManager.h"

void ActorStateManager::AddActorsAttachment(const std::string& actorName, std::string attachment) {
    actorsAttachments[actorName] = std::move(attachment);
}

void ActorStateManager::RemoveActorsAttachment(const std::string& actorName) {
    // Removing a name without an entry changes nothing but logs an error.
    if (actorsAttachments.erase(actorName) == 0)
        DebugManager::LogError("Actor - " + actorName + " is not assigned to actorsAttachments");
}

bool ActorStateManager::ActorContainsAnimationAttachment(const std::string& actorName) const {
    return actorsAttachments.contains(actorName);
}

std::string ActorStateManager::GetActorsAnimationAttachment(const std::string& actorName) const {
    return ActorContainsAnimationAttachment(actorName) ? actorsAttachments.at(actorName) : "";
}
