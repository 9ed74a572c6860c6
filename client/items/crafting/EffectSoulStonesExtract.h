#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class CharacterInformation;
class HeroSlot;

// The effect that plays when a hero turns into soul stones.
class EffectSoulStonesExtract : public Component {
public:
    Ref<HeroSlot> heroSlot;
    std::vector<Ref<Object>> extractEffectsForProp; // one for each element: Water, Fire, Forest, Light, Dark

    void Initialize(const Shared<CharacterInformation>& hero);
};

} // namespace game
