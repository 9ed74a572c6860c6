#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

class CharacterInformation;
class StatLines;
struct CharacterStatInfo;

// The stats of a hero, what they would be with another rune, and what his special runes do.
class HeroRuneStatScript : public Component {
public:
    // Set by the template.
    Ref<StatLines> stats;
    Ref<Label> SpecialRuneEffect0, SpecialRuneEffect1; // a single effect is shown by SpecialRuneEffect0

    void Initialize(const CharacterInformation& hero, const CharacterStatInfo& stat, const CharacterStatInfo* newStat);
    static std::string SpecialRuneEffectText(const CharacterInformation& hero, int64_t runeId);
};

} // namespace game
