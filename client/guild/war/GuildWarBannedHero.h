#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Grid;
}

namespace game {

class HeroSlot;

// The kinds of heroes that may not fight in the guild war.
class GuildWarBannedHero : public Component {
public:
    Ref<Grid> Grid;
    Ref<HeroSlot> BaseItem; // hidden; copied for each kind

    void Initialize(const std::vector<int>& bannedVNums);
};

} // namespace game
