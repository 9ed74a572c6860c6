#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Component.h"

namespace engine {
class Grid;
}

namespace game {

class Party;
class UIDamageMeterHeroInfo;

// The damage of each hero against the world boss: living heroes first, the highest damage on top.
class UIWorldBossDamageMeter : public Component {
public:
    Ref<UIDamageMeterHeroInfo> baseHeroMeter; // hidden; rows are copies of it
    Ref<Grid> grid;
    OrderedMap<int64_t, Ref<UIDamageMeterHeroInfo>> dicDamageMeter; // by the hero's id

    void Init(const std::vector<Shared<Party>>& parties, int maxIndex); // maxIndex: number of slots in a party
    void UpdateDamageMeter(int64_t hero, int64_t total, int damage);
    void Refresh(int64_t hero, bool isFriend, int64_t total);
    void DieHero(int64_t hero);
};

} // namespace game
