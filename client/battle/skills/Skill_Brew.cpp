#include "client/battle/skills/Skill_Brew.h"

#include <algorithm>
#include <utility>

#include "client/battle/Units.h"
#include "client/battle/blows/BlowStopping.h"
#include "client/battle/blows/Debut.h"
#include "client/battle/blows/HelpOnTheWay.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/signs/UnitSign.h"
#include "client/battle/signs/UnitWords.h"
#include "client/battle/statuses/StatusKind.h"
#include "engine/motion/Animator.h"
#include "engine/widgets/Localization.h"

namespace game {

Routine Skill_Brew::SkillAction() {
    inSkillAction = true;
    readyAt = battleTime() + BrewTime;
    if (BrewEffect) {
        brewEffect = clone(*BrewEffect, transform().position(), transform().rotation());
        brewEffect->broadcast("SetTarget", &object());
        brewEffect->send("SetDuration", BrewTime);
    }
    FadeTo(AnimName_Brew);
    while (battleTime() < readyAt || waitsWithBlow(*owner)) co_await physicsStep();
    EndBrewing();
    co_await BeginAction();
    co_await WaitForIdle();
    co_await EndAction();
}

void Skill_Brew::EndBrewing() {
    readyAt = 0;
    if (const Ref<Object> effect = std::exchange(brewEffect, nullptr)) effect->send("SetDuration", 0.0f);
}

void Skill_Brew::OnSkillCancel() {
    const bool isSpoilt = IsBrewing() && !owner->IsDead();
    // Spill() can call this function again, which must not spill the same brew twice. So the brewing ends first.
    EndBrewing();
    if (isSpoilt) Spill();
    Skill_AddStatus::OnSkillCancel();
}

void Skill_Brew::Spill() {
    hasSpilt = false;
    if (Backfires == 0) return;
    if (SpillEffect) clone(*SpillEffect, transform().position());
    bool hasSpoken = WordsSpilt.empty();
    eachUnit(owner->MemberTag(), [&](PlayerController& ally) {
        if (&ally == owner.get() || ally.IsDead() || distance(ally.LandPosition(), owner->LandPosition()) > Backfires)
            return;
        hasSpilt = true;
        ally.ActiveStatus(owner, Status1_Type, Status1_Amount, Status1_Duration);
        if (!std::exchange(hasSpoken, true)) UnitWords::say(ally, localized(WordsSpilt));
    });
}

// Whether a hit by this hero spoils the brew: the player must have sent him to the caster. If the player sees this
// trick for the first time, only an order given during the brewing counts.
bool Skill_Brew::YieldsTo(const PlayerController& hero) const {
    return wasSentTo(hero, *owner) && (!showsNewTrick(*owner) || wasSentSince(hero, readyAt - BrewTime));
}

void Skill_Brew::OnHit(HitInfo hit) {
    if (!IsBrewing() || owner->IsDead() || !hit.Attacker || !YieldsTo(*hit.Attacker)) return;
    interrupt(*owner, hit.Attacker.get(), SpoiltTime);
}

float Skill_Brew::Ready() const { return IsBrewing() ? std::min(1 - (readyAt - battleTime()) / BrewTime, 1.0f) : 0; }

static const UnitSigns brews([](const PlayerController& unit) -> std::optional<UnitSign> {
    const auto* skill = unit.object().component<Skill_Brew>();
    if (!skill || !skill->IsBrewing()) return {};
    return UnitSign{.icon = StatusKind::Of(worstEffect(*skill)).Icon(),
                    .ready = skill->Ready(),
                    .seconds = timeToSkill(unit),
                    .canBeStopped = canBeStopped(unit, timeToSkill(unit)),
                    .isBeingStopped = isBeingStopped(unit)};
});

REGISTER(Skill_Brew, Skill_AddStatus) {
    FIELDS(BrewTime, SpoiltTime, Backfires, WordsSpilt, AnimName_Brew, BrewEffect, SpillEffect);
    OPERATIONS(OnHit);
}

} // namespace game
