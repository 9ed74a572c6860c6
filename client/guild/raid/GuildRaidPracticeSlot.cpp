/*
 * Turns a monster's full health and the damage dealt to it into a gauge, a rounded percentage and
 * a portrait that is disabled once nothing is left.
 */
#include "client/guild/raid/GuildRaidPracticeSlot.h"

#include <algorithm>

#include "client/heroes/HeroSlot.h"
#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/widgets/Set.h"

namespace game {

void GuildRaidPracticeSlot::Initialize(const Shared<SMonsterInfo>& mobInfo, int mobHP, int damage) {
    // With 2000 health and 500 damage the share is 0.75. The comparison also keeps the pair 0 and
    // 0 away from the division and gives 0 for it.
    const float share =
        damage < mobHP ? std::clamp(static_cast<float>(mobHP - damage) / static_cast<float>(mobHP), 0.f, 1.f) : 0;
    with(heroSlot, [&](HeroSlot& slot) {
        slot.InitializeMob(mobInfo, true);
        // Uses the exact share and not the rounded label: at 0.3% the label reads 0%, but the
        // monster still counts as alive.
        slot.SetDisable(share <= 0);
    });
    setFill(gauge, share);
    setText(gaugeLabel, format("{0}%", roundToInt(share * 100)));
}

REGISTER(GuildRaidPracticeSlot, Component) { FIELDS(heroSlot, gauge, gaugeLabel); }

} // namespace game
