#include "client/battle/blows/DamageReflection.h"

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/signs/UnitSign.h"
#include "client/battle/statuses/StatusKind.h"

namespace game {

bool reflectsDamage(const PlayerController& foe) {
    return foe.object().tag() == names::Monster && !Battle::ArenaMode() && foe.Has(EffectType::DamageReflection);
}

static const UnitSigns shining([](const PlayerController& unit) -> std::optional<UnitSign> {
    if (unit.IsDead() || !reflectsDamage(unit)) return {};
    return UnitSign{.icon = "icon.blow",
                    .meaning = UnitSign::Meaning::Spare,
                    .status = StatusKind::Of(EffectType::DamageReflection).Icon()};
});

} // namespace game
