#pragma once

#include <algorithm>
#include <limits>
#include <string>
#include <vector>

#include "client/records/Callback.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

// Helpers for the player's heroes, items, runes, grinders and mails, which are stored by uid.
namespace game {

// Converts the decimal keys of an answer to uids. Entries with other keys are logged and left out.
template <class T>
Shared<OrderedMap<int64_t, T>> byUid(const OrderedMap<std::string, T>& things) {
    auto all = make<OrderedMap<int64_t, T>>();
    all->reserve(things.size());
    for (auto& [key, thing] : things) {
        if (auto uid = tryInt64(key)) all->set(*uid, thing);
        else log::error("Invalid uid \"{0}\"", key);
    }
    return all;
}

template <class T>
ById<T> byOwnId(const std::vector<Shared<T>>& things) {
    auto all = make<OrderedMap<int64_t, Shared<T>>>();
    for (auto& thing : things) all->set(thing->id, thing);
    return all;
}

template <class T>
Shared<T> findOwned(const ById<T>& things, int64_t uid) {
    auto thing = things ? things->valueOr(uid, nullptr) : nullptr;
    if (!thing) log::error("The player owns nothing with the uid {0}", uid);
    return thing;
}

template <class T>
void removeAll(const ById<T>& things, const std::vector<int64_t>& uids) {
    for (int64_t uid : uids) things->remove(uid);
}

inline void grow(int& total, int64_t by) {
    using Limits = std::numeric_limits<int>;
    total = static_cast<int>(std::clamp<int64_t>(total + by, Limits::min(), Limits::max()));
}

// Copies the "new" marks from the old objects to those with the same uid.
template <class T>
void keepNewMarks(const OrderedMap<int64_t, Shared<T>>& before, const OrderedMap<int64_t, Shared<T>>& now) {
    for (auto& [uid, thing] : before)
        if (auto* same = thing->bNewItem ? now.find(uid) : nullptr) (*same)->bNewItem = true;
}

} // namespace game
