#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

class CharacterInformation;
class StatLines;
struct CharacterStatInfo;

// The stats of a hero, what they would be with another item, and the bonuses of complete sets.
class HeroItemStatScript : public Component {
public:
    // Set by the template.
    Ref<StatLines> stats;
    std::vector<Ref<Label>> setLabels; // one for each set bonus; bonuses without a label aren't shown

    void Initialize(const CharacterInformation& info, const CharacterStatInfo& stat, const CharacterStatInfo* newStat);
};

} // namespace game
