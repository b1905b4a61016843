#include "engine/base/Event.h"

#include <algorithm>

void EventBase::Unsubscribe(Subscription subscription) {
    Replace([&](const Entry& entry) { return entry.id == subscription; });
}

void EventBase::UnsubscribeAll(const Tracked* subscriber) {
    Replace([&](const Entry& entry) { return entry.subscriber == subscriber->GetLifetime(); });
}

bool EventBase::HasSubscribers() const {
    return _entries && std::ranges::any_of(*_entries, &Lifetime::IsAlive, &Entry::subscriber);
}

Subscription EventBase::Add(const Tracked& subscriber, Method method, AnyHandler* handler) {
    static uint64_t lastId = 0;
    const Subscription id{++lastId};
    Replace([](const Entry&) {
        return false;
    }).push_back({id, subscriber.GetLifetime(), method, std::shared_ptr<AnyHandler>(handler)});
    return id;
}

void EventBase::RemoveLast(const Tracked& subscriber, Method method) {
    if (!_entries) return;
    const auto last = std::find_if(_entries->rbegin(), _entries->rend(), [&](const Entry& entry) {
        return entry.subscriber == subscriber.GetLifetime() && entry.method == method;
    });
    if (last != _entries->rend()) Unsubscribe(last->id);
}

std::vector<EventBase::Entry>& EventBase::Replace(const std::function<bool(const Entry&)>& drops) {
    auto kept = std::make_shared<std::vector<Entry>>();
    if (_entries) {
        kept->reserve(_entries->size() + 1);
        for (const Entry& entry : *_entries)
            if (entry.subscriber.IsAlive() && !drops(entry)) kept->push_back(entry);
    }
    _entries = kept;
    return *kept;
}
