/*
 * A single reward in the raid's list, with its title and icon; Info is empty until Initialize
 * hands over a row of the reward table.
 */
#pragma once

#include "client/data/Row.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class Sprite;
} // namespace engine

namespace game {

struct CGuildRaidReward;

class RaidRewardListSlotScript : public Component {
public:
    Ref<Label> Title;
    Ref<Sprite> IconSprite; // uses the atlas "RewardIcon_Atlas"

    void Initialize(const Row<CGuildRaidReward>& row);

    Row<CGuildRaidReward> Info;

private:
    void SpriteInit();
    void LabelUpdate();
};

} // namespace game
