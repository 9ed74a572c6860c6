#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Object.h"

namespace engine {
class Toggle;
}

namespace game {

// Switches between the two pages about a stage or an act: what the player can find there, and its monsters.
class StageInfoScript : public Component {
public:
    std::vector<Ref<Object>> LootInfo, LootInfo_Gotten;
    Ref<Object> LootBig, MonsterInfo;

    void OnMonsterInfo();
    void OnLootInfo();
    void OnPage(Toggle* page); // a toggle named "Enemies" shows the monsters; any other toggle shows the loot
};

} // namespace game
