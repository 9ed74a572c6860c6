#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class CharacterInformation;
class HeroSlot;

// A hero turns into soul stones.
class EffectSoulStonesExtract : public Component {
public:
    Ref<HeroSlot> heroSlot;
    std::vector<Ref<Object>> extractEffectsForProp; // Water, Fire, Forest, Light, Dark

    void Initialize(const Shared<CharacterInformation>& hero);
};

} // namespace game
