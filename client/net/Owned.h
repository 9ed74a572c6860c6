#pragma once

#include <algorithm>
#include <limits>
#include <string>
#include <vector>

#include "client/records/Callback.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

// What requests do with the player's things, which are kept by their uids.
namespace game {

// Answers name things and players by uid in decimal; what stands under anything else is left out.
template <class T>
Shared<OrderedMap<int64_t, T>> byUid(const OrderedMap<std::string, T>& things) {
    auto all = make<OrderedMap<int64_t, T>>();
    all->reserve(things.size());
    for (auto& [key, thing] : things) {
        if (auto uid = tryInt64(key)) all->set(*uid, thing);
        else log::error("\"{0}\" is no uid", key);
    }
    return all;
}

// An answer may concern what is not here. That one change is left out then, and the log says so.
template <class T>
Shared<T> held(const ById<T>& things, int64_t uid) {
    auto thing = things ? things->valueOr(uid, nullptr) : nullptr;
    if (!thing) log::error("There is no {0} among the player's things", uid);
    return thing;
}

template <class T>
void removeAll(const ById<T>& things, const std::vector<int64_t>& uids) {
    for (int64_t uid : uids) things->remove(uid);
}

// Amounts hold at their limits.
inline void grow(int& total, int64_t by) {
    using Limits = std::numeric_limits<int>;
    total = static_cast<int>(std::clamp<int64_t>(total + by, Limits::min(), Limits::max()));
}

// What comes again stays as new as it was.
template <class T>
void keepNewMarks(const OrderedMap<int64_t, Shared<T>>& before, const OrderedMap<int64_t, Shared<T>>& now) {
    for (auto& [uid, thing] : before)
        if (auto* same = thing->bNewItem ? now.find(uid) : nullptr) (*same)->bNewItem = true;
}

} // namespace game
