#pragma once

#include <algorithm>

#include "engine/scene/Object.h"

// Searches in lists of objects or components. What is destroyed is passed over.
namespace C {

inline const Object& ObjectOf(const Object& object) { return object; }
inline const Object& ObjectOf(const Component& component) { return *component.object; }

template <class T>
bool ListContains(const std::vector<Ref<T>>& list, std::type_identity_t<const T*> element) {
    return std::find(list.begin(), list.end(), element) != list.end();
}

// The first whose object is active; `clearNulls` also takes the destroyed ones out of the list.
template <class T>
T* FindActiveListElement(std::vector<Ref<T>>& list, bool clearNulls) {
    if (clearNulls) std::erase(list, nullptr);
    for (T* element : list)
        if (element && ObjectOf(*element).IsActiveInHierarchy()) return element;
    return nullptr;
}

template <class T>
T* FindActiveListElementByName(const std::vector<Ref<T>>& list, std::string_view name) {
    for (T* element : list)
        if (element && ObjectOf(*element).name == name && ObjectOf(*element).IsActiveInHierarchy()) return element;
    return nullptr;
}

template <class T>
T* FindListElementByName(const std::vector<Ref<T>>& list, std::string_view name) {
    for (T* element : list)
        if (element && ObjectOf(*element).name == name) return element;
    return nullptr;
}

template <class T>
T* GetEnabledComponent(const Object& object) {
    for (T* component : object.GetAll<T>())
        if (component->IsEnabled()) return component;
    return nullptr;
}

// The place of a key in a table that keeps its order; -1 when it is not there.
int IndexOfKey(const auto& table, const auto& key) {
    int index = 0;
    for (const auto& [candidate, value] : table) {
        if (candidate == key) return index;
        ++index;
    }
    return -1;
}

}  // namespace C
