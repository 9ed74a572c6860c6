#pragma once

#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/base/Error.h"
#include "engine/base/Shared.h"

namespace engine {

// A hash map that keeps the order in which keys were added. An entry keeps its position when its value is replaced. A
// key that is removed and added again moves to the end.
template <class Key, class Value>
class OrderedMap {
public:
    using key_type = Key;
    using mapped_type = Value;
    using Entry = std::pair<Key, Value>; // never change the key of an entry in a map: find() would miss it
    using iterator = typename std::vector<Entry>::iterator;
    using const_iterator = typename std::vector<Entry>::const_iterator;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<Entry> list) {
        for (auto& entry : list) add(entry.first, entry.second);
    }

    size_t size() const { return entries.size(); }
    bool empty() const { return entries.empty(); }
    iterator begin() { return entries.begin(); }
    iterator end() { return entries.end(); }
    const_iterator begin() const { return entries.begin(); }
    const_iterator end() const { return entries.end(); }

    bool contains(const Key& key) const { return indices.contains(key); }
    Value* find(const Key& key) {
        auto at = indices.find(key);
        return at == indices.end() ? nullptr : &entries[at->second].second;
    }
    const Value* find(const Key& key) const { return const_cast<OrderedMap*>(this)->find(key); }
    Value& at(const Key& key) {
        if (auto* value = find(key)) return *value;
        throw MissingKeyError("The key" + textOf(key) + " is not in the map");
    }
    const Value& at(const Key& key) const { return const_cast<OrderedMap*>(this)->at(key); }
    Value valueOr(const Key& key, Value fallback) const {
        auto* value = find(key);
        return value ? *value : std::move(fallback);
    }
    Value& operator[](const Key& key) { // adds a missing entry
        auto [at, added] = indices.try_emplace(key, entries.size());
        if (added) entries.emplace_back(key, Value{});
        return entries[at->second].second;
    }
    Value& add(const Key& key, Value value) {
        auto [at, added] = indices.try_emplace(key, entries.size());
        if (!added) throw DuplicateKeyError("The key" + textOf(key) + " is already in the map");
        return entries.emplace_back(key, std::move(value)).second;
    }
    Value& set(const Key& key, Value value) { return (*this)[key] = std::move(value); }
    bool remove(const Key& key) {
        auto at = indices.find(key);
        if (at == indices.end()) return false;
        size_t removed = at->second;
        indices.erase(at);
        entries.erase(entries.begin() + static_cast<std::ptrdiff_t>(removed));
        if (removed < entries.size())
            for (auto& [other, index] : indices)
                if (index > removed) index--;
        return true;
    }
    void clear() {
        entries.clear();
        indices.clear();
    }
    void reserve(size_t n) {
        entries.reserve(n);
        indices.reserve(n);
    }

    bool operator==(const OrderedMap& other) const { return entries == other.entries; }

private:
    static std::string textOf(const Key& key) { // for error messages
        if constexpr (std::is_convertible_v<const Key&, std::string_view>) return " \"" + std::string(key) + "\"";
        else if constexpr (std::is_enum_v<Key>)
            return " " + std::to_string(static_cast<std::underlying_type_t<Key>>(key));
        else if constexpr (std::is_arithmetic_v<Key>) return " " + std::to_string(key);
        else return "";
    }

    struct Hash {
        size_t operator()(const Key& key) const {
            if constexpr (std::is_enum_v<Key>)
                return std::hash<std::underlying_type_t<Key>>()(static_cast<std::underlying_type_t<Key>>(key));
            else return std::hash<Key>()(key);
        }
    };
    std::vector<Entry> entries;
    std::unordered_map<Key, size_t, Hash> indices;
};

} // namespace engine
