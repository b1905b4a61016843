#pragma once

#include <initializer_list>
#include <list>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

// Keys, each once, in the order in which they first came. What the map and the set below have in common.
// An entry stays where it is in memory until it is removed, so pointers to it outlast later additions.
template <class Key, class Entry>
class OrderedEntries {
public:
    using KeyView = std::conditional_t<std::is_same_v<Key, std::string>, std::string_view, Key>;
    using value_type = Entry;
    using const_iterator = typename std::list<Entry>::const_iterator;

    OrderedEntries() = default;
    OrderedEntries(OrderedEntries&&) = default;
    OrderedEntries& operator=(OrderedEntries&&) = default;
    OrderedEntries(const OrderedEntries& other) {
        for (const Entry& entry : other) Append(entry);
    }
    OrderedEntries& operator=(const OrderedEntries& other) { return *this = OrderedEntries(other); }

    bool Contains(KeyView key) const { return _index.contains(key); }

    // False when it was not there.
    bool Remove(KeyView key) {
        const auto found = _index.extract(key);
        if (found) _entries.erase(found.mapped());
        return !found.empty();
    }

    void RemoveIf(auto&& goes) {
        _entries.remove_if([&](const Entry& entry) { return goes(entry) && _index.erase(KeyOf(entry)); });
    }

    void Clear() { *this = {}; }

    // Counted from 0; -1 for a key that is not there. This one walks the entries.
    int IndexOf(KeyView key) const {
        const auto found = _index.find(key);
        return found == _index.end() ? -1 : std::distance(begin(), const_iterator(found->second));
    }

    std::vector<Key> Keys() const {
        std::vector<Key> keys;
        for (const Entry& entry : _entries) keys.push_back(KeyOf(entry));
        return keys;
    }

    size_t size() const { return _entries.size(); }
    bool empty() const { return _entries.empty(); }
    const_iterator begin() const { return _entries.begin(); }
    const_iterator end() const { return _entries.end(); }
    bool operator==(const OrderedEntries& other) const { return _entries == other._entries; }

protected:
    Entry* FindEntry(KeyView key) const {
        const auto found = _index.find(key);
        return found == _index.end() ? nullptr : &*found->second;
    }

    template <class... Parts>
    Entry& Append(Parts&&... parts) {
        const auto added = _entries.emplace(_entries.end(), std::forward<Parts>(parts)...);
        _index.emplace(KeyOf(*added), added);
        return *added;
    }

    std::list<Entry> _entries;

private:
    static const Key& KeyOf(const Key& key) { return key; }
    template <class Value>
    static const Key& KeyOf(const std::pair<const Key, Value>& entry) {
        return entry.first;
    }

    std::unordered_map<KeyView, typename std::list<Entry>::iterator> _index;  // its texts are those of the entries
};

// A table that keeps its order: `for (auto& [id, row] : rows)`. A key that is set again keeps its place.
template <class Key, class Value>
class OrderedMap : public OrderedEntries<Key, std::pair<const Key, Value>> {
    using Base = OrderedEntries<Key, std::pair<const Key, Value>>;
    using typename Base::KeyView;

public:
    OrderedMap() = default;
    OrderedMap(std::initializer_list<std::pair<Key, Value>> entries) {
        for (const auto& [key, value] : entries) Set(key, value);
    }

    const Value* Find(KeyView key) const { return ValueOf(this->FindEntry(key)); }
    Value* Find(KeyView key) { return ValueOf(this->FindEntry(key)); }

    Value Get(KeyView key, Value fallback = {}) const {
        const Value* found = Find(key);
        return found ? *found : fallback;
    }

    // Adds a zero value when the key is new.
    Value& operator[](KeyView key) {
        Value* found = Find(key);
        return found ? *found : this->Append(Key(key), Value{}).second;
    }

    Value& Set(KeyView key, Value value) {
        Value* found = Find(key);
        return found ? *found = std::move(value) : this->Append(Key(key), std::move(value)).second;
    }

    // Leaves a key that is there as it is, and then answers false.
    bool Add(KeyView key, Value value) {
        if (this->Contains(key)) return false;
        this->Append(Key(key), std::move(value));
        return true;
    }

    using Base::begin, Base::end;
    auto begin() { return this->_entries.begin(); }
    auto end() { return this->_entries.end(); }

private:
    static Value* ValueOf(std::pair<const Key, Value>* entry) { return entry ? &entry->second : nullptr; }
};

template <class Key>
class OrderedSet : public OrderedEntries<Key, Key> {
public:
    OrderedSet() = default;
    OrderedSet(std::initializer_list<Key> keys) {
        for (const Key& key : keys) Add(key);
    }

    // False when it was there already.
    bool Add(typename OrderedSet::KeyView key) {
        if (this->Contains(key)) return false;
        this->Append(key);
        return true;
    }
};
