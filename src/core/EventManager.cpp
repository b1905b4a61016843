/*
 * Instantiates the hub's class registration and defines its static event.
 */
#include "core/EventManager.h"

#include "engine/data/Class.h"

template class Registered<EventManager>;

Event<> EventManager::UISkinChanged;

EventManager::EventManager() = default;
EventManager::~EventManager() = default;
