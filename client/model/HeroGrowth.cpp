#include "client/model/HeroGrowth.h"

#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Limits.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "engine/widgets/Localization.h"

namespace game {

int fusionExp(const CharacterInformation& target, const CharacterInformation& material) {
    const auto kind = material.proto();
    const bool countsTwice = kind->Job == JOB_TYPE::Exp && material.vnum != Constants::SUPER_CHICK_VNUM &&
                             kind->Prop == target.proto()->Prop;
    return material.FUSION_EXP() * (countsTwice ? 2 : 1);
}

bool teachesSkill(const CharacterInformation& target, const CharacterInformation& material) {
    return material.proto()->Kind == target.proto()->Kind || material.proto()->Job == JOB_TYPE::Skill;
}

std::array<int, 3> activeSkillLevels(const CharacterInformation& hero) {
    const int more = hero.SPECIAL_RUNE_STAT().SkillLevelUp;
    const auto raised = [more](int level, int highest) {
        return std::max(level, std::min(added(level, more), highest));
    };
    return {raised(hero.skill_level_0, hero.skill_max_level_0), raised(hero.skill_level_1, hero.skill_max_level_1),
            raised(hero.skill_level_2, hero.skill_max_level_2)};
}

int awakePrice(const CharacterInformation& hero) {
    return hero.IS_NAMED() ? Constants::AWAKE_COST_FOR_NAMED : Constants::AWAKE_COST;
}

int sellPrice(const CharacterInformation& hero) {
    return GameDataTable::Instance().GetSellPrice(hero.star_rate + hero.trans_level, hero.proto()->Awaken);
}

std::string highestLevelNotice(const std::vector<Shared<CharacterInformation>>& heroes) {
    const std::string name = localized(heroes.front()->proto()->NAME());
    const auto others = static_cast<int>(heroes.size()) - 1;
    const int crystals =
        heroes.front()->trans_level == 0 ? GameDataTable::Instance().GetMaxLevelTotalReward(heroes) : 0;
    if (crystals == 0)
        return others == 0 ? localized("Text_MaxLevelNotice", name) : localized("Text_MaxLevelNotice2", name, others);
    return others == 0 ? localized("Text_MaxLevelReward", name, crystals)
                       : localized("Text_MaxLevelReward2", name, others, crystals);
}

} // namespace game
