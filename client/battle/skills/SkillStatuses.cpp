// Gives units the statuses of a skill, and carries out the skill's extra effect (AddStatus).
#include <algorithm>
#include <limits>

#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/signs/BattleDisplay.h"
#include "client/battle/signs/UnitWords.h"
#include "client/battle/skills/Skill_Aura.h"
#include "client/battle/skills/Taunt.h"
#include "client/battle/statuses/StatusKind.h"
#include "client/battle/units/StatusRules.h"
#include "client/battle/units/StoryFight.h"
#include "client/data/UtilRandom.h"
#include "client/presentation/ParticleTerminator.h"
#include "engine/base/Number.h"
#include "engine/motion/Animator.h"
#include "engine/widgets/Localization.h"

namespace game {

// ---- Which statuses reach which side ----

bool Skill::IsAllowApply(const PlayerController& caster, PlayerController& unit, TargetType side, EffectType type,
                         const Delegate_FilterAllowApply& filter) {
    // A filter that returns true has decided the case, and its answer wins even over the tag test
    // below. Without a filter, or when it returns false, the unit's side and the reach of the
    // status decide.
    if (bool answer = false; filter && filter(unit, type, answer)) return answer;
    const Name tag = unit.object().tag();
    const bool isAlly = tag == caster.MemberTag();
    // A unit of neither side gets nothing, so from here on a unit that is not an ally is an enemy.
    if (!isAlly && tag != caster.EnemyTag()) return false;
    const StatusKind& kind = StatusKind::Of(type);
    switch (kind.reach) {
        // Good statuses go to allies and the others to enemies: for an enemy and a good status
        // this compares false with true, so the answer is no.
        case StatusKind::BySign: return isAlly == (kind.sign == StatusKind::Good);
        case StatusKind::Allies: return isAlly;
        case StatusKind::Enemies: return !isAlly;
        // The aim of the skill decides: an ally is refused when the skill aims at Enemy, an enemy
        // when it aims at Team. With another value of side, both may get the status.
        case StatusKind::Aimed: return side != (isAlly ? TargetType::Enemy : TargetType::Team);
        // Enemies get it whatever the aim is, while allies are left out if the skill aims at
        // Enemy.
        case StatusKind::EnemiesOrAimed: return !isAlly || side != TargetType::Enemy;
        case StatusKind::Nobody: return false;
    }
    return false;
}

// Returns true if the unit is immune, after showing this on its hud if it has one. Callers must
// stop on true, before they check the accuracy or change the unit.
bool Skill::ImmuneCheckAndDisplay(PlayerController& unit, ImmuneType type) {
    if (!unit.IsImmune(type)) return false;
    if (unit.hud) unit.hud->OnImmune(unit, type);
    return true;
}

// ---- Effects that act at once ----

static void shiftGauges(PlayerController& unit, const Skill* except, float seconds) {
    // Slots can be empty, and disabled skills keep their time. If except is null, no enabled skill
    // is spared, as InterruptCost() needs. Negative seconds turn the gauges back.
    for (auto& skill : unit.skills)
        if (skill && skill->isEnabled() && skill.get() != except) skill->SetSkillTime(skill->skillTime + seconds);
}

// The skill that gives the effect is spared, so that it does not advance its own gauge.
void Skill::RecoveryCost(const Skill* skill, PlayerController& unit, float seconds) {
    unit.PlayEffect(EffectType::RecoveryCost, 0);
    shiftGauges(unit, skill, seconds);
}

// Expects positive seconds and negates them at the end: with 3, a skillTime of 10 is set to 7.
// Immunity comes first because it has its own sign on the hud. If either test fails, the gauges
// stay as they are and no effect is played.
void Skill::InterruptCost(float accuracy, PlayerController& unit, float seconds) {
    if (ImmuneCheckAndDisplay(unit, ImmuneType::InterruptCost)) return;
    if (!unit.CheckApplyEffect(EffectType::InterruptCost, seconds, seconds, accuracy, false)) return;
    unit.PlayEffect(EffectType::InterruptCost, 0);
    shiftGauges(unit, nullptr, -seconds);
}
void Skill::InterruptCost(PlayerController& caster, PlayerController& unit, float seconds) {
    InterruptCost(caster.HitRate(), unit, seconds);
}

// The flag true picks the buffs and false the debuffs, as in RemoveActiveBuff(). Unlike a longer
// debuff, this has to pass neither an immunity test nor an accuracy test.
void Skill::AddDurationBuff(PlayerController& unit, float seconds) {
    unit.AddActiveBuffTime(true, seconds);
    unit.PlayEffect(EffectType::AddDurationBuff, 0);
}

// Takes an accuracy instead of the caster, so that a reflected effect can come with a value of its
// own.
void Skill::AddDurationDebuff(float accuracy, PlayerController& unit, float seconds) {
    if (ImmuneCheckAndDisplay(unit, ImmuneType::AddDurationDebuff)) return;
    if (!unit.CheckApplyEffect(EffectType::AddDurationDebuff, seconds, seconds, accuracy, false)) return;
    unit.PlayEffect(EffectType::AddDurationDebuff, 0);
    unit.AddActiveBuffTime(false, seconds);
}
void Skill::AddDurationDebuff(PlayerController& caster, PlayerController& unit, float seconds) {
    AddDurationDebuff(caster.HitRate(), unit, seconds);
}

// Returns true only if RemoveActiveBuff() reports a removal. RemoveBuff() relies on this, since a
// failed attempt must not ready the extra effect.
bool Skill::RemoveBuff_Passive(float accuracy, PlayerController& unit, int count) {
    if (ImmuneCheckAndDisplay(unit, ImmuneType::RemoveBuff) || !unit.CheckAccuracy(accuracy, false)) return false;
    if (!unit.RemoveActiveBuff(true, count)) return false;
    unit.PlayEffect(EffectType::RemoveBuff, 0);
    return true;
}
void Skill::RemoveBuff(Skill& skill, PlayerController& unit, int count) {
    // MeetsCondition() looks at the present state of a unit and cannot tell that a buff was
    // removed, so the event is recorded here in the flag that PostApplyAddStatus() reads.
    if (RemoveBuff_Passive(skill.owner->HitRate(), unit, count) && skill.AddStatusWhen == AddStatusWhenType::RemoveBuff)
        skill.readyAddStatusCondition = true;
}
static bool carriesBomb(const PlayerController& unit) {
    return std::ranges::any_of(unit.Status.GetStatusList(),
                               [](auto& entry) { return entry.type == EffectType::Bomb && entry.Amount > 0; });
}
void Skill::RemoveDebuff(Skill* skill, PlayerController& unit, int count) {
    // Both states are read before the removal, since only the comparison afterwards shows that
    // this call has ended them. A unit that loses one of two bombs still carries a bomb and gets
    // no praise.
    const bool carried = carriesBomb(unit), floated = waitsForTouch(unit);
    if (!unit.RemoveActiveBuff(false, count)) return;
    if (carried && !carriesBomb(unit) && isStoryHero(unit)) UnitWords::praise(unit, localized("Text_Battle_Defused"));
    if (floated && !waitsForTouch(unit) && isStoryHero(unit)) UnitWords::praise(unit, localized("Text_Battle_Free"));
    unit.PlayEffect(EffectType::RemoveDebuff, 0);
    if (skill && skill->AddStatusWhen == AddStatusWhenType::RemoveDebuff) skill->readyAddStatusCondition = true;
}

// Makes all enemies of the unit turn to it, except healers on the caster's side.
static void taunt(const PlayerController& caster, PlayerController& unit) {
    // The unit may be on either side. If it is an enemy of the caster, those who turn to it are
    // the caster's own side, and the healers among them stay free.
    const Name side = caster.object().tag();
    eachUnit(unit.EnemyTag(), [&](PlayerController& enemy) {
        if (enemy.object().tag() == side && enemy.bHealer()) return;
        beginTaunt(unit, enemy);
        // Skills that handle this message, such as Skill_Attack, take the unit as their target.
        enemy.object().send("OnSkillAggro", &unit.object());
    });
    holdShield(unit);
    unit.PlayEffect(EffectType::Aggro, 0);
}

// Carries out the effects that act at once; a lasting type ends in the default case and does
// nothing here. The rate is tested last, so it plays no part for a unit that may not have the
// effect. The unnamed parameter is the duration, which these effects do not need: those that shift
// time take their seconds from amount.
void Skill::AddSkillEffect(PlayerController& caster, Skill* skill, PlayerController& unit, TargetType side,
                           EffectType type, float rate, float amount, float, const Delegate_FilterAllowApply& filter) {
    if (type == EffectType::None || !IsAllowApply(caster, unit, side, type, filter) || !passes(rate)) return;
    // A unit with StatusReflection sends the effect back to the caster, unless he is a boss or has that status, too.
    auto strike = [&](auto effect) {
        // A reflected effect comes with the accuracy 999 instead of the caster's hit rate, and its
        // immunity test is then made on the caster. If the caster is a boss or reflects as well,
        // neither of the two is affected.
        if (!unit.Has(EffectType::StatusReflection)) effect(caster.HitRate(), unit, amount);
        else if (!caster.Has(EffectType::StatusReflection) && !caster.Boss) effect(999, caster, amount);
    };
    switch (type) {
        case EffectType::Aggro: return taunt(caster, unit);
        case EffectType::RecoveryCost: return RecoveryCost(skill, unit, amount);
        case EffectType::InterruptCost:
            return strike([](float accuracy, auto& to, float seconds) { InterruptCost(accuracy, to, seconds); });
        case EffectType::AddDurationBuff: return AddDurationBuff(unit, amount);
        case EffectType::AddDurationDebuff:
            return strike([](float accuracy, auto& to, float seconds) { AddDurationDebuff(accuracy, to, seconds); });
        case EffectType::RemoveBuff:
            // With a skill, a successful removal can also ready its extra effect; without one
            // there is no flag to set.
            if (skill) return RemoveBuff(*skill, unit, roundToInt(amount));
            RemoveBuff_Passive(caster.HitRate(), unit, roundToInt(amount));
            return;
        case EffectType::RemoveDebuff: return RemoveDebuff(skill, unit, roundToInt(amount));
        default: return;
    }
}

// ---- Effects that last ----

// Returns the strength of a damage over time, from 0 to 2, which its icon shows.
static int gradeOf(float amount) { return amount > 0.19f ? 2 : amount > 0.09f ? 1 : 0; }

// Turns the amount from the skill's data into the strength of a lasting status and hands it over.
// Returns false if the type is None, the unit may not have the status, the rate fails or
// ActiveStatus() does not accept it.
bool Skill::AddStatusEffect(PlayerController& caster, PlayerController& unit, float baseAmount, AmountBaseType base,
                            TargetType side, EffectType type, float rate, float amount, float duration,
                            const Delegate_FilterAllowApply& filter, std::optional<int> dealt) {
    if (type == EffectType::None || !IsAllowApply(caster, unit, side, type, filter) || !passes(rate)) return false;
    int grade = 0;
    // The amount is a share of the unit's full health: 0.2 of 5000 gives 1000.
    if (type == EffectType::InvincibilityHealth) amount *= static_cast<float>(unit.characterInfo->HPMaximum);
    // For a bomb, the amount is a factor for the base amount, worked out against this unit.
    if (type == EffectType::Bomb) amount *= GetAmount(caster, &unit, baseAmount, base);
    if (type == EffectType::Addicted) {
        // The grade must come from the share, before the damage is multiplied in: 0.1 gives grade
        // 1, while the product 30 would give 2.
        grade = gradeOf(amount);
        // If the hit dealt 300, a share of 0.1 becomes 30. If the damage is not known yet, the
        // amount stays a share, and the flag stored beside the grade marks it as such.
        if (dealt) amount *= static_cast<float>(*dealt);
        else grade |= StatusEffectManager::AddictedPostDamage;
    }
    return HandOver(caster, unit, {.type = type, .duration = duration, .Amount = amount, .exInfo = grade});
}

// Gives the status to the unit. Allies of the caster don't resist.
bool Skill::HandOver(PlayerController& caster, PlayerController& unit, const StatusEffectManager::Status& status) {
    const bool isAlly = unit.object().tag() == caster.MemberTag();
    const float accuracy = isAlly ? std::numeric_limits<float>::max() : caster.HitRate();
    return unit.ActiveStatus(caster, status.type, status.Amount, status.duration,
                             {.accuracy = accuracy, .exInfo = status.exInfo});
}

// ---- The statuses of this skill ----

bool Skill::IsReplaced() const {
    // True while the extra animation runs, once the extra effect has been used: the
    // AddStatusEffect fields then take the place of the three statuses. An animation started by
    // AddStatusAnimID while AddStatusAnimName is empty does not count.
    return postAddStatus && AddStatus == AddStatusType::AddAnimation && !AddStatusAnimName.empty() && animator &&
           animator->isIn(AddStatusAnimName);
}

// An aura gives the effect Aggro only to its aggroTarget.
static bool isLeftOut(const Skill& skill, const PlayerController& unit, EffectType type) {
    // The kind has to be tested before the cast, which would be invalid for a skill that is not an
    // aura.
    if (type != EffectType::Aggro || !skill.IsKind("Skill_CurseTeam")) return false;
    auto& aura = static_cast<const Skill_Aura&>(skill);
    return aura.isMultiAggro && aura.aggroTarget.get() != &unit;
}

// Fills in the caster, the aim and the skill's own filter, so a subclass can change who gets an
// effect by overriding FilterAllowApply().
void Skill::AddSkillEffect(PlayerController& unit, EffectType type, float rate, float amount, float duration) {
    if (!isLeftOut(*this, unit, type))
        AddSkillEffect(*owner, this, unit, Target(), type, rate, amount, duration,
                       [this](auto& to, auto kind, bool& answer) { return FilterAllowApply(to, kind, answer); });
}
// The three slots hold both kinds of effect. This call carries out those that act at once, and
// AddStatusEffects() gives the lasting ones, so a skill has to call both for a unit.
void Skill::AddSkillEffects(PlayerController& unit) {
    if (IsReplaced())
        return AddSkillEffect(unit, AddStatusEffectType, AddStatusEffectRate, AddStatusEffectAmount,
                              AddStatusEffectDuration);
    AddSkillEffect(unit, Status1_Type, Status1_Rate, Status1_Amount, Status1_Duration);
    AddSkillEffect(unit, Status2_Type, Status2_Rate, Status2_Amount, Status2_Duration);
    AddSkillEffect(unit, Status3_Type, Status3_Rate, Status3_Amount, Status3_Duration);
    // A replaced hit has returned above, since the extra effect of its cast is already used up.
    UpdateAddStatusCondition(unit, skillType);
}

// The skill's Amount and AmountBase matter for a bomb, and dealt, the damage of the hit if it is
// known, matters for Addicted.
bool Skill::AddStatusEffect(PlayerController& unit, EffectType type, float rate, float amount, float duration,
                            std::optional<int> dealt) {
    return !isLeftOut(*this, unit, type) &&
           AddStatusEffect(
               *owner, unit, Amount, AmountBase, Target(), type, rate, amount, duration,
               [this](auto& to, auto kind, bool& answer) { return FilterAllowApply(to, kind, answer); }, dealt);
}

// Whether the hit itself would end the status, so that it has to begin after the hit.
static bool comesLast(EffectType type) { return type == EffectType::Sleep || type == EffectType::AirHold; }

// Returns whether the unit got at least one status. Sleep and AirHold are skipped and left to
// PostApplyAddStatus(), which therefore has to be called after the hit.
bool Skill::AddStatusEffects(PlayerController& unit, std::optional<int> dealt) {
    auto add = [&](EffectType type, float rate, float amount, float duration) {
        return !comesLast(type) && AddStatusEffect(unit, type, rate, amount, duration, dealt);
    };
    if (IsReplaced()) {
        // Without the damage, a replacing status Addicted keeps its share as amount and gets the
        // flag AddictedPostDamage.
        dealt = {};
        return add(AddStatusEffectType, AddStatusEffectRate, AddStatusEffectAmount, AddStatusEffectDuration);
    }
    bool any = add(Status1_Type, Status1_Rate, Status1_Amount, Status1_Duration);
    // The operator |= calls add() in any case. With ||, a first status that succeeds would keep
    // the later ones from the unit.
    any |= add(Status2_Type, Status2_Rate, Status2_Amount, Status2_Duration);
    any |= add(Status3_Type, Status3_Rate, Status3_Amount, Status3_Duration);
    UpdateAddStatusCondition(unit, skillType);
    return any;
}

// ---- The condition of the extra effect ----

bool Skill::MeetsCondition(PlayerController& unit) const {
    // Looks at what the unit has right now. Callers ask after they have given the statuses, so a
    // status of this skill can fulfil the skill's own condition.
    switch (AddStatusWhen) {
        case AddStatusWhenType::Venom: return unit.Has(EffectType::Venom);
        case AddStatusWhenType::Poison: return unit.Has(EffectType::Poison);
        case AddStatusWhenType::Fear: return unit.Has(EffectType::Fear);
        case AddStatusWhenType::Addicted: return unit.Has(EffectType::Addicted);
        case AddStatusWhenType::Frost: return unit.Has(EffectType::Frost);
        case AddStatusWhenType::MoveSpeedDown: return unit.Has(EffectType::MoveSpeedDown);
        case AddStatusWhenType::AttackSpeedDown: return unit.Has(EffectType::AttackSpeedDown);
        case AddStatusWhenType::AttackPointDown: return unit.Has(EffectType::AttackPointDown);
        case AddStatusWhenType::AttackPointUp: return unit.Has(EffectType::AttackPointUp);
        case AddStatusWhenType::CriticalUp: return unit.Has(EffectType::CriticalUp);
        case AddStatusWhenType::Sleep: return unit.IsSleep();
        case AddStatusWhenType::Stun: return unit.IsGroggy();
        case AddStatusWhenType::Kill: return unit.IsDead();
        case AddStatusWhenType::Buff:
            return unit.Status.IsActive() && std::ranges::any_of(unit.Status.GetStatusList(), [](auto& entry) {
                       return StatusEffectManager::IsBuff(entry.type);
                   });
        case AddStatusWhenType::Unconditional: return true;
        default: return false; // the other conditions are events, whose handlers set readyAddStatusCondition
    }
}

void Skill::UpdateAddStatusCondition(PlayerController& unit, eSkillType type) {
    const Name tag = unit.object().tag();
    // Allies count for a heal alone. Otherwise the statuses that an attack gives to its own caster
    // could fulfil the condition.
    const bool counts = tag == owner->EnemyTag() || (tag == owner->MemberTag() && type == eSkillType::eSKILL_HEAL);
    // The flag is raised here but not lowered: one matching unit is enough, and a later unit that
    // does not match leaves it raised.
    if (counts && MeetsCondition(unit)) readyAddStatusCondition = true;
}

// ---- The extra effect ----

// Whether the extra effect may still act on this unit in this cast.
bool Skill::IsOpenFor(const PlayerController& unit) const {
    // With a condition, postAddStatus alone limits the effect. Without one, a unit whose id is
    // already in applyTarget_Hash has had its try.
    if (AddStatusWhen != AddStatusWhenType::Unconditional) return true;
    if (std::ranges::find(applyTarget_Hash, unit.id()) != applyTarget_Hash.end()) return false;
    const bool isForEnemies = AddStatus == AddStatusType::DeBuffShare || AddStatus == AddStatusType::BuffChange;
    return !isForEnemies || unit.object().tag() != owner->MemberTag();
}

// The last step for a unit: gives the late statuses, tests the condition, tries the extra effect
// and notes the try. Once postAddStatus is set, or if IsOpenFor() refuses the unit, the call does
// nothing, and the late statuses are not given either.
void Skill::PostApplyAddStatus(PlayerController& unit) {
    if (postAddStatus || !IsOpenFor(unit)) return;
    auto addLast = [&](EffectType type, float rate, float amount, float duration) {
        if (!comesLast(type) || !AddStatusEffect(unit, type, rate, amount, duration)) return;
        const Object* struck = &unit.object();
        // The caster stops aiming at a unit that has just got a late status, since another hit
        // would end it.
        if (owner->attackTarget.get() == struck || owner->selectedTarget.get() == struck)
            owner->attackTarget = owner->selectedTarget = nullptr;
    };
    addLast(Status1_Type, Status1_Rate, Status1_Amount, Status1_Duration);
    addLast(Status2_Type, Status2_Rate, Status2_Amount, Status2_Duration);
    addLast(Status3_Type, Status3_Rate, Status3_Amount, Status3_Duration);
    // Has to follow the late statuses, so that Sleep given above can meet the condition Sleep.
    UpdateAddStatusCondition(unit, skillType);
    if (readyAddStatusCondition && AddStatus != AddStatusType::None && passes(AddStatusRate)) ApplyExtraEffect(unit);

    const bool movesStatuses = AddStatus == AddStatusType::BuffSteal || AddStatus == AddStatusType::DeBuffShare ||
                               AddStatus == AddStatusType::BuffChange || AddStatus == AddStatusType::DeBuffChange;
    // There are two ways to limit the tries. Normally the first unit that meets the condition uses
    // up the effect, even if the rate fails: of three enemies, an unconditional Explosion is tried
    // on the first one. Unconditional effects that move statuses get one try per unit instead, so
    // all three enemies are tried. Skill_AttackHide notes no ids, because it may strike the same
    // enemy several times.
    if (AddStatusWhen != AddStatusWhenType::Unconditional || !movesStatuses) {
        if (readyAddStatusCondition) postAddStatus = true;
    } else if (!IsKind("Skill_AttackHide")) applyTarget_Hash.push_back(unit.id());
}

// Both calls get the same values. A lasting type does nothing in the second one.
void Skill::ApplyExtraStatus(PlayerController& unit) {
    AddStatusEffect(unit, AddStatusEffectType, AddStatusEffectRate, AddStatusEffectAmount, AddStatusEffectDuration);
    AddSkillEffect(unit, AddStatusEffectType, AddStatusEffectRate, AddStatusEffectAmount, AddStatusEffectDuration);
}

void Skill::ApplyExtraEffect(PlayerController& unit) {
    switch (AddStatus) {
        case AddStatusType::AddAnimation:
            if (!animator) return;
            // The trigger takes precedence over the name. By name, the animation is not started
            // again while it is running, as that would throw it back to its beginning.
            if (!AddStatusAnimID.empty()) animator->trigger(AddStatusAnimID);
            else if (!AddStatusAnimName.empty() && !animator->isIn(AddStatusAnimName))
                animator->play(AddStatusAnimName);
            return;
        case AddStatusType::Explosion: return Explode(unit);
        case AddStatusType::StatusEffect:
            // Caster and unit are both tried, and IsAllowApply() sorts out whom the type may
            // reach. A heal leaves the caster out here.
            if (skillType != eSkillType::eSKILL_HEAL) ApplyExtraStatus(*owner);
            return ApplyExtraStatus(unit);
        case AddStatusType::BuffSteal: return StealBuff(unit);
        case AddStatusType::DeBuffShare:
            // The list is taken from the caster for the first unit and then kept, so that further
            // units get the same debuffs.
            if (shareDebuff.empty()) shareDebuff = owner->ShearDebuff(AddStatusAmount);
            return DebuffShare(unit);
        case AddStatusType::BuffChange: return BuffChange(unit);
        // This changes the debuffs of the caster, so the unit plays no part.
        case AddStatusType::DeBuffChange: return DebuffChange();
        default: return; // the other extra effects change the hit: MakeHitInfo()
    }
}

static void showExplosion(const Skill& skill, const PlayerController& unit) {
    // If the hud, the entry for Bomb, its body or the template is missing, nothing is shown, but
    // Explode() still deals its damage.
    const auto* looks = skill.owner->hud ? skill.owner->hud->EffectInfos.find(EffectType::Bomb) : nullptr;
    auto* body = looks && looks->Body ? looks->Body->component<ParticleTerminator>() : nullptr;
    if (body && body->TerminateEffect)
        clone(*body->TerminateEffect, unit.transform().position(), unit.transform().rotation());
}

void Skill::Explode(PlayerController& unit) {
    showExplosion(*this, unit);
    // Centre and reach are copied before the first hit, so the area stays the same if a hit moves
    // or removes the struck unit.
    const Ref<PlayerController> struck = unit;
    const Vector3 centre = unit.LandPosition();
    const float reach = unit.move_radius();
    // Goes through the struck unit's own side, including the unit itself, which lies at distance
    // 0. With reach 1, another unit of radius 0.5 is hit up to a distance of 1.5.
    eachUnit(unit.object().tag(), [&](PlayerController& other) {
        if (other.IsDead() || other.IsInvisible() ||
            distance(other.LandPosition(), centre) > reach + other.move_radius())
            return;
        // The damage is worked out for each victim. If it comes to 101, the struck unit takes 101
        // and a neighbour 50, since the integer division drops the rest.
        int damage = roundToInt(GetAmount(&other) * AddStatusAmount);
        if (&other != struck.get()) damage /= 2;
        HitInfo hit(owner, &other, damage);
        hit.Type = HitInfo::DamageType::FlyDamage;
        hit.bSkill = hit.bForceDamageMotion = true;
        other.object().send("OnHit", hit);
    });
}

// ---- Taking and changing statuses. Bosses keep theirs. ----

bool Skill::MayTakeFrom(PlayerController& unit) {
    return unit.characterInfo->Job != JOB_TYPE::Boss && passes(AddStatusRate) &&
           unit.CheckAccuracy(owner->HitRate(), false);
}
// Gives the unit a status that the skill has taken from another unit.
void Skill::Give(PlayerController& unit, const StatusEffectManager::Status& entry) {
    // The status goes straight to HandOver() with the amount that it already has.
    // AddStatusEffect() would multiply it again, for example the strength of a bomb. No filter of
    // the skill is asked.
    if (IsAllowApply(*owner, unit, Target(), entry.type, {})) HandOver(*owner, unit, entry);
}

void Skill::StealBuff(PlayerController& unit) {
    if (!MayTakeFrom(unit)) return;
    // The buffs go to the caster, and those that IsAllowApply() refuses for him are dropped.
    for (auto& buff : unit.StealBuff(AddStatusAmount, true)) Give(*owner, buff);
}
void Skill::DebuffShare(PlayerController& unit) {
    if (!MayTakeFrom(unit)) return;
    // Runs over a copy, so the loop stays valid even if giving a status changes shareDebuff.
    for (auto& debuff : std::vector(shareDebuff)) Give(unit, debuff);
}
void Skill::BuffChange(PlayerController& unit) {
    if (!MayTakeFrom(unit)) return;
    // The extra status is applied once for each buff reported as changed: a result of 2 means two
    // calls, each with its own test of the rate.
    for (int left = unit.ChangeBuff(AddStatusAmount); left > 0; left--) ApplyExtraStatus(unit);
}
void Skill::DebuffChange() {
    // The caster changes his own debuffs, so neither the boss rule nor an accuracy check applies.
    if (!passes(AddStatusRate)) return;
    for (int left = owner->ChangeDebuff(AddStatusAmount); left > 0; left--)
        AddStatusEffect(*owner, AddStatusEffectType, AddStatusEffectRate, AddStatusEffectAmount,
                        AddStatusEffectDuration);
}

} // namespace game
