#include "client/battle/orders/BroughtBomb.h"

#include <algorithm>

#include "client/battle/Units.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/orders/StruckPlaces.h"
#include "client/battle/signs/UnitSign.h"
#include "client/battle/signs/UnitWords.h"
#include "client/battle/statuses/StatusKind.h"
#include "client/battle/units/StoryFight.h"
#include "engine/base/Number.h"
#include "engine/widgets/Localization.h"

namespace game {

bool bringsBomb(const PlayerController& hero) {
    const auto* order = hero.object().component<StandingOrder>();
    return order && order->BringsBomb();
}

float strikingRange(const PlayerController& hero, const PlayerController& target) {
    // Metres between the hero and his target that are near enough for the explosion of his bomb.
    constexpr float close = 0.6f;
    const float usual = hero.characterInfo->AtkRange;
    return bringsBomb(hero) && wasSentTo(hero, target) ? std::min(usual, close) : usual;
}

bool bombReaches(const PlayerController& bearer, const PlayerController& foe) {
    return isStoryHero(bearer) && foe.object().tag() == bearer.EnemyTag() && !foe.IsDead() &&
           distance(foe.LandPosition(), bearer.LandPosition()) <= burstReach(bearer) + foe.move_radius();
}

// Makes the explosion of a hero's bomb also strike the enemies around him. It throws them into the air, and does more
// damage, if the player has sent the hero somewhere with the bomb.
static void strikeFoesAround(PlayerController& bearer, int damage) {
    const auto* order = bearer.object().component<StandingOrder>();
    const bool wasSent = order && order->WasSentWithBomb(), wasDelivered = wasSent && order->Foe() != nullptr;
    bool hasStruck = false;
    eachUnit(bearer.EnemyTag(), [&](PlayerController& foe) {
        if (!bombReaches(bearer, foe)) return;
        HitInfo hit(bearer, &foe, 0);
        hit.FixedDamage = share(damage, wasSent ? 1.5f : 0.5f);
        hit.exInfo = HitInfo::InvaildReflection;
        if (wasSent) hit.Type = HitInfo::DamageType::FlyDamage;
        hit.bSkill = wasSent;
        foe.object().send("OnHit", hit);
        hasStruck = true;
    });
    if (hasStruck && wasDelivered) UnitWords::praise(bearer, localized("Text_Battle_Delivered"));
}

void PlayerController::Burst(const StatusEffectManager::Status& bomb) {
    strikeFoesAround(*this, roundToInt(bomb.Amount));
    eachUnit(MemberTag(), [&](PlayerController& other) {
        const float reach = burstReach(*this) + other.move_radius();
        if (other.IsDead() || distance(other.LandPosition(), LandPosition()) > reach) return;
        HitInfo hit(bomb.Attacker, &other, roundToInt(bomb.Amount));
        hit.Type = HitInfo::DamageType::FlyDamage;
        hit.bSkill = true;
        other.object().send("OnHit", hit);
    });
}

static const UnitSigns bombs([](const PlayerController& unit) -> std::optional<UnitSign> {
    constexpr float usualFuse = 5; // seconds
    std::optional<float> left;
    for (auto& status : unit.Status.GetStatusList())
        if (status.type == EffectType::Bomb && status.isActive && status.Amount > 0)
            left = std::min(left.value_or(usualFuse), status.duration);
    if (!left) return {};
    return UnitSign{.icon = StatusKind::Of(EffectType::Bomb).Icon(),
                    .ready = 1 - *left / usualFuse,
                    .reach = burstReach(unit),
                    .struck = unit.MemberTag(),
                    .seconds = *left,
                    .isCarried = true};
});

} // namespace game
