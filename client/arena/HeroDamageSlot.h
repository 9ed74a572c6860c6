#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class Sprite;
} // namespace engine

namespace game {

// The share of a hero in the damage that a party has dealt. Lies on the hero's card.
class HeroDamageSlot : public Component {
public:
    Ref<Sprite> expGauge; // its fill is the share
    Ref<Label> damageLabel;

    void Initialize(int damage, int64_t total);
    int damage = 0;
};

} // namespace game
