// Whom a skill strikes, heals or cures, and how bad its effects are.
#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/statuses/StatusKind.h"

namespace game {

bool canAim(const Skill& skill) {
    return skill.Interaction == Skill::InteractionType::Character && skill.Target() == Skill::TargetType::Enemy;
}

bool strikesAll(const Skill& skill) {
    const Battle* battle = Skill::battle();
    return skill.Target() == Skill::TargetType::Enemy && skill.TargetCount == 0 && battle &&
           (skill.Radius == 0 || skill.Radius > battle->GroundSize);
}

bool strikesOne(const Skill& skill) {
    return skill.Target() == Skill::TargetType::Enemy && skill.TargetCount == 1 &&
           skill.Interaction == Skill::InteractionType::Character;
}

bool curesAll(const Skill& skill) {
    return skill.Target() == Skill::TargetType::Team && skill.TargetCount == 0 &&
           skill.HasStatus(EffectType::RemoveDebuff);
}

bool shieldsAll(const Skill& skill) {
    return skill.Target() == Skill::TargetType::Team && skill.TargetCount == 0 && skill.HasStatus(EffectType::Shield);
}

bool onlyHeals(const Skill& skill) {
    const auto heals = [](EffectType type) { return type == EffectType::None || type == EffectType::RemoveDebuff; };
    return skill.Target() == Skill::TargetType::Team && skill.AmountBase != Skill::AmountBaseType::None &&
           heals(skill.Status1_Type) && heals(skill.Status2_Type) && heals(skill.Status3_Type) &&
           skill.AddStatus == Skill::AddStatusType::None;
}

EffectType worstEffect(const Skill& skill) {
    EffectType worst = EffectType::None;
    for (const auto& [type, rate] :
         {std::pair(skill.Status1_Type, skill.Status1_Rate), std::pair(skill.Status2_Type, skill.Status2_Rate),
          std::pair(skill.Status3_Type, skill.Status3_Rate)}) {
        const StatusKind& kind = StatusKind::Of(type);
        if (rate < 1 || !kind.lasts || kind.sign == StatusKind::Good) continue;
        if (worst == EffectType::None || (kind.IsGrave() && !StatusKind::Of(worst).IsGrave())) worst = type;
    }
    return worst;
}

} // namespace game
