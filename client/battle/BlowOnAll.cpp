#include "client/battle/BlowOnAll.h"

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"

namespace game {

bool strikesAll(const Skill& skill) {
    const Battle* battle = Skill::battle();
    return skill.Target() == Skill::TargetType::Enemy && skill.TargetCount == 0 && battle &&
           (skill.Radius == 0 || skill.Radius > battle->GroundSize);
}

bool curesAll(const Skill& skill) {
    return skill.Target() == Skill::TargetType::Team && skill.TargetCount == 0 &&
           skill.HasStatus(EffectType::RemoveDebuff);
}

} // namespace game
