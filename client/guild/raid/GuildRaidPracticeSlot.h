#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class Sprite;
} // namespace engine

namespace game {

class HeroSlot;
struct SMonsterInfo;

// A monster of the guild's raid and what is left of its health.
class GuildRaidPracticeSlot : public Component {
public:
    Ref<HeroSlot> heroSlot;
    Ref<Sprite> gauge;
    Ref<Label> gaugeLabel;

    void Initialize(const Shared<SMonsterInfo>& mobInfo, int mobHP, int damage); // both 0: the monster is dead
};

} // namespace game
