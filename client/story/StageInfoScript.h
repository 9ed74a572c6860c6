#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Object.h"

namespace engine {
class Toggle;
}

namespace game {

// Switches between the two pages of a stage's information: what is found there, and who waits there.
class StageInfoScript : public Component {
public:
    std::vector<Ref<Object>> LootInfo, LootInfo_Gotten;
    Ref<Object> LootBig, MonsterInfo;

    void OnMonsterInfo();
    void OnLootInfo();
    void OnPage(Toggle* page); // "Enemies", or another name for what is found
};

} // namespace game
