#pragma once

#include <set>
#include <vector>

#include "client/emulation/Refusal.h"
#include "client/model/Money.h"
#include "client/model/UserDataManager.h"

namespace game {

// Sells those of `ids` that the player owns. If he can't carry the gold for all of them, he keeps everything and is
// told so.
//
//     sell(*this, charInfo, ids, [](auto& hero) { return sellPrice(hero); }, removeHero);
template <class T, class PriceOf, class Remove>
void sell(UserDataManager& player, const ById<T>& owned, const std::vector<int64_t>& ids, PriceOf priceOf,
          Remove remove) {
    std::vector<Shared<T>> sold;
    int64_t gold = 0;
    for (int64_t id : std::set(ids.begin(), ids.end()))
        if (const auto thing = owned->valueOr(id, nullptr)) {
            sold.push_back(thing);
            gold += priceOf(*thing);
        }
    if (isRefused(whyNotCarry(player, REWARD_TYPE::GOLD, gold))) return;
    give(player, REWARD_TYPE::GOLD, gold);
    for (auto& thing : sold) remove(player, thing->id);
}

} // namespace game
