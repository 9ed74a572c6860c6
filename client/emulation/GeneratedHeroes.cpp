#include <algorithm>
#include <array>

#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Skills.h"
#include "client/data/UtilRandom.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/model/HeroGrowth.h"
#include "client/records/CharacterInformation.h"
#include "client/records/UserInfo.h"

namespace game {
namespace {

struct Skill {
    int& level; // level and maxLevel are 0 while the skill is locked
    int& maxLevel;
};
std::array<Skill, 5> skillsOf(CharacterInformation& hero) {
    return {{{hero.skill_level_0, hero.skill_max_level_0},
             {hero.skill_level_1, hero.skill_max_level_1},
             {hero.skill_level_2, hero.skill_max_level_2},
             {hero.passive_level, hero.passive_max_level},
             {hero.leader_level, hero.leader_max_level}}};
}

void openSkills(CharacterInformation& hero, const SSkillLevelInfo& slots) {
    const std::pair<int, int> opensAtWithMax[] = {{slots.active_activation_0, slots.active_max_0},
                                                  {slots.active_activation_1, slots.active_max_1},
                                                  {slots.active_activation_2, slots.active_max_2},
                                                  {slots.passive_activation, slots.passive_max},
                                                  {slots.leader_activation, slots.leader_max}};
    auto skills = skillsOf(hero);
    for (size_t i = 0; i < skills.size(); i++) {
        auto& [opensAt, max] = opensAtWithMax[i];
        if (hero.star_rate < opensAt || max == 0) continue;
        skills[i].level = 1;
        skills[i].maxLevel = max;
    }
}

} // namespace

Shared<CharacterInformation> UserDataManagerStandalone::CreateCharacter(int vnum, int star_rate, int level) const {
    auto hero = make<CharacterInformation>();
    hero->owner = userinfo->pzguid;
    hero->id = HeroID();
    hero->vnum = vnum;
    hero->star_rate = star_rate;
    hero->level = level;
    hero->trans_level = std::max(vnum % 10 - 2, 0);
    hero->runeSlot1 = -1;
    if (auto slots = GameDataTable::Instance().GetSkillSlotInfo(vnum)) openSkills(*hero, *slots);
    return hero;
}

Shared<CharacterInformation> UserDataManagerStandalone::CreateHero(int vnum, int star_rate) {
    if (vnum == 0) {
        auto kinds = GameDataTable::Instance().GetHeroInfos();
        std::erase_if(kinds, [](auto& kind) { return !kind->Appearance; }); // leaves out monsters
        auto any = UtilFunctions::GetRandValue(kinds);
        if (!any) throw Error("[CreateHero] There are no heroes to draw from");
        vnum = any->vnum;
    }
    if (star_rate == 0) star_rate = gameRandom().range(1, 6);
    auto hero = CreateCharacter(vnum, star_rate, 1);
    charInfo->set(hero->id, hero);
    if (heroSoulStoneInfos && !heroSoulStoneInfos->contains(vnum)) heroSoulStoneInfos->add(vnum, 1);
    return hero;
}

// Raises a random skill for each material that teaches skills, until all skills of the hero have their highest level.
void UserDataManagerStandalone::SkillLevelUpProcess(int64_t target, const std::vector<int64_t>& materials) {
    CharacterInformation& hero = *charInfo->at(target);
    auto steps = std::count_if(materials.begin(), materials.end(),
                               [&](int64_t id) { return teachesSkill(hero, *charInfo->at(id)); });
    for (; steps > 0; steps--) {
        std::vector<int*> growing;
        for (auto& skill : skillsOf(hero))
            if (skill.level < skill.maxLevel) growing.push_back(&skill.level);
        if (growing.empty()) return;
        ++*UtilFunctions::GetRandValue(growing);
    }
}

} // namespace game
