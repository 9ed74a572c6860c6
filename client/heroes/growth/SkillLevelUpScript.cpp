#include "client/heroes/growth/SkillLevelUpScript.h"

#include "client/assets/LoadFaceIcons.h"
#include "client/data/Skills.h"
#include "client/heroes/ShownSkill.h"
#include "client/model/Belongings.h"
#include "client/model/UserDataManager.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterInformation.h"
#include "engine/base/Format.h"
#include "engine/core/Object.h"
#include "engine/widgets/Set.h"

namespace game {

static std::array<int, 5> levelsOf(const CharacterInformation& hero) {
    return {hero.skill_level_0, hero.skill_level_1, hero.skill_level_2, hero.passive_level, hero.leader_level};
}
static std::array<int, 5> maximaOf(const CharacterInformation& hero) {
    return {hero.skill_max_level_0, hero.skill_max_level_1, hero.skill_max_level_2, hero.passive_max_level,
            hero.leader_max_level};
}
static ShownSkill skillOf(const CharacterInformation& hero, size_t index) {
    return index < 3 ? activeSkill(hero, static_cast<int>(index)) : index == 3 ? passiveSkill(hero) : leaderSkill(hero);
}

void SkillLevelUpScript::CaptureSkills(int64_t hero) {
    cancelCalls();
    heroUID = hero;
    const auto record = ownHero(hero);
    current_process_idx = record ? 0 : skills;
    if (record) original_active_Levels = levelsOf(*record);
}

void SkillLevelUpScript::ProcessSkillLevelUp() {
    const auto hero = ownHero(heroUID);
    for (; hero && current_process_idx < skills; current_process_idx++) {
        const size_t index = current_process_idx;
        const int level = levelsOf(*hero)[index], highest = maximaOf(*hero)[index];
        const ShownSkill skill = skillOf(*hero, index);
        if (original_active_Levels[index] >= level || highest <= 0 || !skill.DESC) continue;
        ShowStep(skill.DESC, ++original_active_Levels[index], highest);
        return;
    }
    current_process_idx = skills;
    object().hide();
}

void SkillLevelUpScript::ShowStep(const Row<CSkillDesc>& skill, int level, int highest) {
    currentSkillDesc = skill;
    object().show();
    setText(skill_icon_level, format("Lv.{0}/{1}", level, highest));
    setText(levelup, format("Lv.{0}", level));
    setText(levelup_before, format("Lv.{0}", level - 1));
    setShown(leader, skill->SkillType == CSkillDesc::ESkillType::Leader);
    setShown(passive, skill->SkillType == CSkillDesc::ESkillType::Passive);
    setText(skill_name, skill->GetSkillName());
    setText(change, skill->GetSkillLevelDesc(level).value_or(skill->GetSkillDesc(level, false)));
    setTexture(skill_icon, nullptr);
    onFrame();
    // Hiding and showing the anchor restarts its animations.
    if (Object* anchor = UtilFunctions::FindChild(&object(), "Anchor")) {
        anchor->hide();
        anchor->show();
    }
}

// Shows the icon as soon as it has loaded.
void SkillLevelUpScript::onFrame() {
    if (currentSkillDesc && skill_icon && !skill_icon->texture)
        skill_icon->texture = LoadFaceIcons().GetIcon("Skill/" + currentSkillDesc->IconPath);
}

REGISTER(SkillLevelUpScript, Component) {
    FIELDS(skill_icon, passive, leader, skill_name, skill_icon_level, levelup, levelup_before, change);
    OPERATIONS(ProcessSkillLevelUp);
}

} // namespace game
