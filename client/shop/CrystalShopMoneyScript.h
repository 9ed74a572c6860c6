#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Grid;
class Label;
} // namespace engine

namespace game {

// Shows how much the player has of the currencies that a page of the shop takes, except gold and crystals.
class CrystalShopMoneyScript : public Component {
public:
    enum FLAGS { RARE_SCROL = 1, SOUL_COIN = 4, HONOR = 8, GOLDEN_TICKET = 16, FRIENDSHIP = 32, ADVENT_COST = 64 };

    // Set by the template.
    Ref<Object> rareScrollObj, soulCoinObj, honorObj, goldenTicketObj, friendshipObj, heroAdventObj;
    Ref<Label> rareScrollLabel, soulCoinLabel, honorLabel, goldenTicketLabel, friendshipLabel, heroAdventLabel;
    Ref<Grid> grid;

    void SetFlags(int flag);

    void onFrame() override;
};

} // namespace game
