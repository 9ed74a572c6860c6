#include "client/battle/blows/Spotless.h"

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/signs/UnitSign.h"
#include "client/battle/statuses/StatusKind.h"
#include "client/battle/units/Leaderless.h"
#include "client/battle/units/StoryFight.h"

namespace game {

bool throwsBack(const PlayerController& foe) {
    return foe.object().tag() == names::Monster && !Battle::ArenaMode() && foe.Has(EffectType::DamageReflection);
}

bool wouldShineInVain(const PlayerController& foe, const Skill& skill) {
    if (skill.Status1_Type != EffectType::DamageReflection || !isStoryFight()) return false;
    if (foe.Has(EffectType::NotAdd)) return true;
    bool isAlone = true;
    eachUnit(foe.MemberTag(),
             [&](const PlayerController& other) { isAlone &= &other == &foe || other.IsDead() || runsHome(other); });
    return isAlone;
}

static const UnitSigns shining([](const PlayerController& unit) -> std::optional<UnitSign> {
    if (unit.IsDead() || !throwsBack(unit)) return {};
    return UnitSign{.icon = "icon.blow",
                    .meaning = UnitSign::Meaning::Spare,
                    .status = StatusKind::Of(EffectType::DamageReflection).Icon()};
});

} // namespace game
