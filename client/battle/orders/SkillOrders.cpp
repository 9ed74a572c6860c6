#include "client/battle/orders/SkillOrders.h"

#include <algorithm>
#include <utility>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/blows/HelpOnTheWay.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/signs/BattleDisplay.h"
#include "engine/core/Time.h"

namespace game {

void SkillOrders::RememberAimed(Skill& skill) {
    aimed = skill;
    target = skill.target;
    aimedAt = battleTime();
}

Skill* SkillOrders::Aimed() const {
    constexpr float patience = 5; // seconds within which the cast has to begin
    const bool isOpen = aimed && aimed->castAt < aimedAt && aimed->IsNearlyCharged();
    return isOpen && battleTime() < aimedAt + patience ? aimed.get() : nullptr;
}

void SkillOrders::CastAimed() {
    if (!aimed || aimed->castAt >= aimedAt || !aimed->IsNearlyCharged()) return DropAimed();
    const PlayerController& hero = *aimed->owner;
    bool canReach = target && !target->IsDead() && !target->IsInvisible();
    // The lost target is replaced, unless the player has chosen it himself.
    if (!canReach && aimed->Interaction == Skill::InteractionType::None) {
        aimed->target = nullptr;
        canReach = aimed->AutoSelect();
        target = aimed->target;
    }
    if (!canReach || !Aimed()) {
        const Ref<Skill> lost = std::exchange(aimed, nullptr);
        if (hero.hud) hero.hud->OnSkillLost(*lost);
        return;
    }
    const bool isHeldBack = hero.Has(EffectType::Hold) && target && !aimed->IsInRange(*target);
    aimed->target = target;
    if (isHeldBack || hero.IsKeptFromSkills()) return; // the hero tries again when he is free
    aimed->DoSkillState();
}

SkillOrders* skillOrdersOf(const PlayerController& hero) {
    auto* order = hero.object().component<StandingOrder>();
    return order ? &order->skills : nullptr;
}

Skill* aimedSkillOf(const PlayerController& hero) {
    const SkillOrders* orders = skillOrdersOf(hero);
    return orders ? orders->Aimed() : nullptr;
}

static bool isQueued(const Skill& skill) {
    const SkillOrders* orders = skill.owner ? skillOrdersOf(*skill.owner) : nullptr;
    return orders && std::ranges::find(orders->queued, &skill, [](auto& order) { return order.skill.get(); }) !=
                         orders->queued.end();
}

bool isOrdered(const Skill& skill) { return isQueued(skill) || aimedSkillOf(*skill.owner) == &skill; }
bool Skill::IsLeftToPlayer() const { return Waiting || isQueued(*this); }

void queueSkill(Skill& skill) {
    skill.owner->object().need<StandingOrder>().skills.queued.push_back({skill, battleTime(), realTime()});
    giveTimeToCharge(skill);
}

void rememberAimed(Skill& skill) {
    skill.owner->object().need<StandingOrder>().skills.RememberAimed(skill);
    if (isLed(*skill.owner)) giveTimeToCast(skill);
}

} // namespace game
