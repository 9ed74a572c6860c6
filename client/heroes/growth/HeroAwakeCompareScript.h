#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

class CharacterInformation;
class HeroSlot;
class StatLines;

// Compares the stats of two forms of a hero, both with the same equipment.
class HeroAwakeCompareScript : public Component {
public:
    // Set by the template.
    Ref<HeroSlot> baseSlot, resultSlot;
    Ref<Label> title;
    Ref<StatLines> stats;

    void Initialize(const Shared<CharacterInformation>& baseInfo, const Shared<CharacterInformation>& resultInfo);
    void OnClose();
};

} // namespace game
