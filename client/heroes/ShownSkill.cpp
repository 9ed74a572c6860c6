#include "client/heroes/ShownSkill.h"

#include "client/data/Skills.h"
#include "client/model/HeroGrowth.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"

namespace game {

ShownSkill activeSkill(const CharacterInformation& hero, int index) {
    if (index < 0 || index > 2) return {};
    const int levels[] = {hero.skill_level_0, hero.skill_level_1, hero.skill_level_2};
    const int limits[] = {hero.skill_max_level_0, hero.skill_max_level_1, hero.skill_max_level_2};
    auto skills = hero.SKILL_INFO();
    ShownSkill skill;
    if (skills && index < static_cast<int>(skills->activeSkills.size()))
        skill.DESC = skills->activeSkills[static_cast<size_t>(index)];
    skill.LEVEL = levels[index];
    skill.LEVEL_MAX = limits[index];
    skill.LEVEL_BY_RUNE = activeSkillLevels(hero).at(static_cast<size_t>(index));
    return skill;
}

ShownSkill passiveSkill(const CharacterInformation& hero) {
    auto skills = hero.SKILL_INFO();
    return {.DESC = skills ? skills->passiveSkill : nullptr,
            .LEVEL = hero.passive_level,
            .LEVEL_BY_RUNE = hero.passive_level,
            .LEVEL_MAX = hero.passive_max_level,
            .PASSIVE = true};
}

ShownSkill leaderSkill(const CharacterInformation& hero) {
    auto skills = hero.SKILL_INFO();
    return {.DESC = skills ? skills->leaderSkill : nullptr,
            .LEVEL = hero.leader_level,
            .LEVEL_BY_RUNE = hero.leader_level,
            .LEVEL_MAX = hero.leader_max_level,
            .LEADER = true};
}

} // namespace game
