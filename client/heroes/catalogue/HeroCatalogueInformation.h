#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Grid;
class Label;
} // namespace engine

namespace game {

class CharacterInformation;
class SkillSlot;
class StatLines;
struct CharacterStatInfo;

// The stats and skills of the hero whom the catalogue shows.
class HeroCatalogueInformation : public Component {
public:
    enum : size_t { LEADER_SLOT, PASSIVE_SLOT, FIRST_ACTIVE_SLOT };
    static constexpr int ACTIVE_COUNT = 3;

    // Set by the template.
    Ref<StatLines> stats;
    Ref<Label> LEVEL;
    Ref<Object> skillNotFound;
    Ref<Grid> skillGrid;
    std::vector<Ref<SkillSlot>> skillSlot; // the leader skill, the passive one, three active ones

    void SetStatInfo(const CharacterStatInfo& stat, const CharacterInformation& info);
    void SetSkills(const CharacterInformation& info);
};

} // namespace game
