#pragma once

#include <queue>
#include <vector>

#include "engine/base/Log.h"
#include "engine/scene/Object.h"

// Copies of one template that are switched on and off in place of being made and destroyed. `T` is a component of the
// template's root. The copies belong to the container, and outlive the pool.
template <class T>
class ObjectPool {
public:
    static constexpr int NO_LIMIT = -1;  // or any other negative number; a pool with a limit of 0 makes nothing

    virtual ~ObjectPool() = default;

    void Init(Object* objectTemplate, int poolSizeLimit, int poolInitialSize, Object* container) {
        if (!objectTemplate || !objectTemplate->Get<T>())
            return Log::Error(container->Path(), ": a pool has nothing to copy");
        _objectTemplate = objectTemplate;
        _poolSizeLimit = poolSizeLimit;
        _container = container;
        _totalObjectsInPool = {};
        _availableObjectsInPool = {};
        for (int i = 0; i < poolInitialSize; ++i) GrowPool();
    }

    // The one that has waited longest, made active. None when all are in use and the limit is reached, and none when
    // there was nothing to copy.
    T* GetFromPool() {
        while (!_availableObjectsInPool.empty() && !_availableObjectsInPool.front()) _availableObjectsInPool.pop();
        if (_availableObjectsInPool.empty()) GrowPool();
        if (_availableObjectsInPool.empty()) return nullptr;

        T* const taken = _availableObjectsInPool.front();
        _availableObjectsInPool.pop();
        taken->object->SetActive(true);
        return taken;
    }

    // Once for each time that it was taken.
    void ReturnToPool(T* returned) {
        returned->object->SetActive(false);
        ClearObject(*returned);
        _availableObjectsInPool.push(returned);
    }

    const std::vector<Ref<T>>& TotalObjectsInPool() const { return _totalObjectsInPool; }

protected:
    virtual void ClearObject(T& /*returned*/) {}

private:
    void GrowPool() {
        const bool isFull = _poolSizeLimit >= 0 && std::ssize(_totalObjectsInPool) >= _poolSizeLimit;
        if (isFull || !_objectTemplate) return;
        Object* const copy = _objectTemplate->Copy();
        copy->SetParentKeepingWorld(_container);
        _totalObjectsInPool.push_back(copy->Get<T>());
        ReturnToPool(_totalObjectsInPool.back());
    }

    std::vector<Ref<T>> _totalObjectsInPool;
    std::queue<Ref<T>> _availableObjectsInPool;
    int _poolSizeLimit = 0;
    Ref<Object> _objectTemplate, _container;
};
