#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class Sprite;
} // namespace engine

namespace game {

// The part of a hero's slot that shows his share of the damage that the party has dealt.
class HeroDamageSlot : public Component {
public:
    Ref<Sprite> expGauge; // filled up to the hero's share
    Ref<Label> damageLabel;

    void Initialize(int damage, int64_t total);
    int damage = 0;
};

} // namespace game
