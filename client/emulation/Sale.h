#pragma once

#include <set>
#include <vector>

#include "client/emulation/Refusal.h"
#include "client/model/Money.h"
#include "client/model/UserDataManager.h"

namespace game {

// Sells the things with these ids, as far as the player owns them. If he can't carry all the gold, tells him so and
// sells nothing.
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
