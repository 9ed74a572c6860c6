/*
 * Runs a unit's passive skill. Initialize looks at Type once and raises the unit's stats, makes it
 * immune to knockback, or gives it a modifier that holds a reference to this passive. Types that
 * act later wait for the first steps of the battle or for the messages OnVictimDamage and
 * OnHealTarget. The ways of giving a status end in giveLasting and giveInstant, which read the
 * same AttackAddStatus fields. onCreated must find the unit before Initialize runs, since
 * Initialize does nothing without one.
 */
#include "client/battle/units/PassiveScript.h"

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/statuses/StatModifiers.h"
#include "client/battle/units/PassiveModifiers.h"
#include "client/data/GameDataTable.h"
#include "client/data/MemberText.h"
#include "client/data/Skills.h"
#include "client/data/UtilRandom.h"
#include "client/presentation/ParticleTerminator.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/draw/Texture.h"

namespace game {

// Stays null if the object has no PlayerController. The entry points that react to steps and
// messages test for that, but PC(), DoEffect and the giving methods use the unit without a test.
void PassiveScript::onCreated() { unit = object().component<PlayerController>(); }

// ---- Related allies ----

static int countOf(const EnterBattleInfo::PartyPassiveInfo& counts, const CharacterStatInfo& own,
                   PassiveScript::KinshipType by) {
    // A kinship, element or job that the party lacks counts as 0. KinshipType::None leaves the
    // switch and counts everybody.
    switch (by) {
        case PassiveScript::KinshipType::None: break;
        case PassiveScript::KinshipType::Kinship: return counts.dicKinship.valueOr(own.Kinship, 0);
        case PassiveScript::KinshipType::Property: return counts.dicProp.valueOr(own.Type, 0);
        case PassiveScript::KinshipType::Job: return counts.dicJob.valueOr(own.Job, 0);
    }
    // The kinship counts add up to the whole party: two heroes of one kinship and one of another
    // give 3.
    int all = 0;
    for (auto& [kinship, count] : counts.dicKinship) all += count;
    return all;
}

// Returns the number of allies that are related to the unit. Against a world boss, the heroes of the second and third
// party enter one by one. For them, all related heroes of their party count, including the unit itself and those that
// have not entered yet.
int PassiveScript::CountRelated(int partyIndex) const {
    const CharacterStatInfo& own = *unit->characterInfo;
    // The heroes of a later party may not be on the field yet, so their counts come from the
    // battle's data. If any part of that data is absent, the result is 0 and RaiseStats changes
    // nothing.
    if (partyIndex >= 1) {
        const EnterBattleInfo* battle = Battle::BATTLE_INFO();
        auto* party = battle ? battle->partyBuffInfo.find(partyIndex) : nullptr;
        return party && party->passiveInfo ? countOf(*party->passiveInfo, own, Kinship) : 0;
    }
    int count = 0;
    // This uses the real tag and not MemberTag(), so a charm does not change who counts as an
    // ally.
    eachUnit(object().tag(), [&](PlayerController& ally) {
        if (&ally == unit.get() || ally.IsDead()) return;
        const CharacterStatInfo& other = *ally.characterInfo;
        // With KinshipType::None the last branch makes every other living ally related.
        const bool isRelated = Kinship == KinshipType::Kinship    ? other.Kinship == own.Kinship
                               : Kinship == KinshipType::Property ? other.Type == own.Type
                               : Kinship == KinshipType::Job      ? other.Job == own.Job
                                                                  : true;
        count += isRelated;
    });
    return count;
}

// Turns the count into a raise. Three allies and an Amount of 0.05 make x 0.15: ATK and DEF grow
// by that share of their present value, while the rates and speeds get 0.15 added directly. Each
// call builds on the current stats, so a second call would raise them again.
void PassiveScript::RaiseStats(int count) const {
    log::info("Passive: {0}", count);
    if (count < 1) return;
    log::info("[PassiveScript] {0}: KinshipCount {1}", object().name(), count);
    CharacterStatInfo& stats = *unit->characterInfo;
    const float x = static_cast<float>(count) * Amount;
    switch (Type) {
        case PassiveType::Kinship_AttackPointUp: stats.ATK = added(stats.ATK, share(stats.ATK, x)); break;
        case PassiveType::Kinship_DefPointUp: stats.DEF = added(stats.DEF, share(stats.DEF, x)); break;
        // Both values grow by the same share, so the health bar keeps its level: 500 of 1000 with
        // x = 0.2 becomes 600 of 1200.
        case PassiveType::Kinship_HPMaximumUp:
            stats.HP = added(stats.HP, share(stats.HP, x));
            stats.HPMaximum = added(stats.HPMaximum, share(stats.HPMaximum, x));
            break;
        case PassiveType::Kinship_CriticalUp: stats.CriRate += x; break;
        case PassiveType::Kinship_CriticalDamageUp: stats.CriDmgRate += x; break;
        case PassiveType::Kinship_TakeHealUp: stats.RecoveryRate += x; break;
        case PassiveType::Kinship_ResistUp: stats.ResistRate += x; break;
        case PassiveType::Kinship_HitRateUp: stats.AccuracyRate += x; break;
        case PassiveType::Kinship_AttackSpeedUp: stats.AtkSpeed += x; break;
        case PassiveType::Kinship_MoveSpeedUp: stats.MoveSpeed += x; break;
        default: break;
    }
}

// ---- The start of a battle ----

void PassiveScript::Initialize(int partyIndex) {
    if (!unit) return;
    auto stacking = [&]<class M>(std::type_identity<M>) {
        for (auto* stack : object().all<PassiveStack>())
            if (stack->isEnabled()) return unit->AddModifier(make<M>(*this, *stack));
    };
    // The stacking types take the first enabled PassiveStack of the object. If there is none, the
    // unit gets no modifier.
    switch (Type) {
        // These types need no modifier: onPhysicsStep handles ArenaDef_StartSkillQuickly, and
        // OnHealTarget handles Heal_AddStatusSelf.
        case PassiveType::None:
        case PassiveType::ArenaDef_StartSkillQuickly:
        case PassiveType::Heal_AddStatusSelf: return;
        case PassiveType::Strongman: return unit->BecomeImmune(ImmuneType::Knockback);
        case PassiveType::Attack_AddStatus:
        case PassiveType::Attack_AddStatusAll: return unit->AddModifier(make<Mod_AttackAddStatus>(*this));
        case PassiveType::BarelyDeath_AddStatus: return unit->AddModifier(make<Mod_BarelyDeathAddStatus>(*this));
        case PassiveType::BarelyDeath_AddStatusAll: return unit->AddModifier(make<Mod_BarelyDeathAddStatusAll>(*this));
        case PassiveType::Hit_AddStatus: return unit->AddModifier(make<Mod_HitAddStatus>(*this));
        case PassiveType::Hit_AddStatusAll: return unit->AddModifier(make<Mod_HitAddStatusAll>(*this));
        case PassiveType::Hit_NotCritical: return unit->AddModifier(make<Mod_HitNotCritical>());
        case PassiveType::Stack_CountDamage: return stacking(std::type_identity<Mod_StackCountDamage>());
        case PassiveType::Stack_CountDamageAll: return stacking(std::type_identity<Mod_StackCountDamageAll>());
        // Only the Kinship_ types get here. A new type that is not listed above would also land
        // here, and RaiseStats would ignore it.
        default: return RaiseStats(CountRelated(partyIndex));
    }
}

// Charges the skill in the slot `Amount` when the fight begins, if the type is ArenaDef_StartSkillQuickly. In spite of
// its name, this type works in all battles.
void PassiveScript::onPhysicsStep() {
    if (bDid) return;
    // For other types the first step sets bDid, so later steps return at once. A change of Type
    // after that step would go unnoticed here.
    if (Type != PassiveType::ArenaDef_StartSkillQuickly || !unit) {
        bDid = true;
        return;
    }
    const Battle* battle = Battle::Current();
    // bDid stays false, so the next step tries again until the battle is being played.
    if (!battle || !battle->IsPlaying()) return;
    for (auto& skill : unit->skills) {
        // Amount is a float, so it is rounded before the comparison with the slot. If the skill is
        // not ready yet, nothing is marked as done and the search repeats in the next step.
        if (!skill || skill->Slot != roundToInt(Amount) || !skill->bSetOnZoneLoaded) continue;
        skill->SetSkillTime(skill->Cost);
        bDid = true;
        return;
    }
}

// ---- Giving the status ----

static Skill::TargetType sideOf(PassiveScript::Side side) {
    return side == PassiveScript::Side::Enemy ? Skill::TargetType::Enemy : Skill::TargetType::Team;
}

// `dealt` is the damage of the hit that caused the gift. Only OnVictimDamage passes it, and only
// for the victim.
static void giveLasting(const PassiveScript& passive, PlayerController& to, PassiveScript::Side side,
                        std::optional<int> dealt = {}) {
    Skill::AddStatusEffect(passive.PC(), to, 1, Skill::AmountBaseType::AttackPoint, sideOf(side),
                           passive.AttackAddStatus, passive.AttackAddStatusRate, passive.AttackAddStatusAmount,
                           passive.AttackAddStatusDuration, {}, dealt);
}
static void giveInstant(const PassiveScript& passive, PlayerController& to, PassiveScript::Side side) {
    Skill::AddSkillEffect(passive.PC(), nullptr, to, sideOf(side), passive.AttackAddStatus, passive.AttackAddStatusRate,
                          passive.AttackAddStatusAmount, passive.AttackAddStatusDuration);
}

void PassiveScript::GiveStatus(PlayerController& to, Side lasting, Side instant) const {
    giveLasting(*this, to, lasting);
    giveInstant(*this, to, instant);
}
// `second` may be null, and then only the first unit gets the status. The Ref is tested before
// each gift, since the gifts in between can change what happens to that unit.
void PassiveScript::GiveStatus(PlayerController& first, PlayerController* second) const {
    const Ref<PlayerController> other = second;
    giveLasting(*this, first, Side::Enemy);
    if (other) giveLasting(*this, *other, Side::Enemy);
    giveInstant(*this, first, Side::Team);
    if (other) giveInstant(*this, *other, Side::Team);
}

void PassiveScript::GiveStatusToSide(Name tag, Side lasting, Side instant, const PlayerController* except,
                                     const PlayerController* orExcept) const {
    // A null exception matches no unit. Death is tested when a unit's turn comes, so one that died
    // earlier in this loop is skipped.
    eachUnit(tag, [&](PlayerController& to) {
        if (!to.IsDead() && &to != except && &to != orExcept) GiveStatus(to, lasting, instant);
    });
}

void PassiveScript::GiveStatusToAll(bool includeSelf) const {
    const PlayerController* except = includeSelf ? nullptr : unit.get();
    // Both tags are read before the first gift. If the unit itself became charmed in the first
    // pass, EnemyTag() would then name its own side, and that side would be served twice.
    const Name own = unit->MemberTag(), enemy = unit->EnemyTag();
    GiveStatusToSide(own, Side::Team, Side::Team, except);
    GiveStatusToSide(enemy, Side::Enemy, Side::Enemy, except);
}

void PassiveScript::AddStatusAllEffect() { start(GiveToAllLater()); }
Task<> PassiveScript::GiveToAllLater() {
    // The caller finishes its work before the status is given. GiveStatusToAll reads the sides
    // after the wait, so a charm that begins in between counts.
    co_await nextFrame();
    GiveStatusToAll(false);
    DoEffect();
}

void PassiveScript::DoEffect() const { SetStackEffect(Effect); }

// The effect is a parameter so that callers can show another one than Effect. The result is null
// without an effect, and also if the clone has no ParticleTerminator, so callers must test it.
ParticleTerminator* PassiveScript::SetStackEffect(const Ref<Object>& effect) const {
    if (!effect) return nullptr;
    Object& shown = clone(*effect, transform().position(), transform().rotation());
    shown.send("SetTarget", &unit->object());
    return shown.component<ParticleTerminator>();
}

// Reads the type straight from the passive and not from the unit's modifiers, so the answer does
// not depend on Initialize. A unit without a passive gives false.
bool PlayerController::TakesNoCriticalHits() const {
    const auto* passive = object().component<PassiveScript>();
    return passive && passive->Type == PassiveScript::PassiveType::Hit_NotCritical;
}

// ---- Reports of hits and heals ----

void PassiveScript::OnVictimDamage(HitInfo hit) {
    const bool isForAll = Type == PassiveType::Attack_AddStatusAll;
    // isAttack_AddStatus lets a passive of any type give its status once.
    if (Type != PassiveType::Attack_AddStatus && !isForAll && !isAttack_AddStatus) return;
    // A hit without a victim, or on a unit of the wrong side, returns before the flag is cleared,
    // so the flag waits for the next hit.
    if (!unit || !hit.Victim || hit.Victim->object().tag() != unit->EnemyTag()) return;
    // The flag is cleared before the test for charm. A charmed unit therefore uses it up without
    // giving anything.
    isAttack_AddStatus = false;
    if (unit->Has(EffectType::Charmed)) return;
    // Blood does not go through the giving functions, which receive the rate as an argument, so
    // the chance is rolled here. With 500 damage and an amount of 0.2, the share is 100.
    if (AttackAddStatus == EffectType::Blood) {
        if (passes(AttackAddStatusRate))
            Skill::AbsrobBlood(*unit, *hit.Victim, share(hit.Damage, AttackAddStatusAmount));
    } else if (isForAll) {
        // No exceptions are passed, so the unit and its victim get the status along with everybody
        // else.
        GiveStatusToSide(unit->MemberTag(), Side::Enemy, Side::Team);
        GiveStatusToSide(unit->EnemyTag(), Side::Enemy, Side::Team);
    } else {
        // The order is that of GiveStatus for two units, written out because the victim's lasting
        // status also needs the damage. The victim is tested again before each gift.
        giveLasting(*this, *unit, Side::Enemy);
        if (hit.Victim) giveLasting(*this, *hit.Victim, Side::Enemy, hit.Damage);
        giveInstant(*this, *unit, Side::Team);
        if (hit.Victim) giveInstant(*this, *hit.Victim, Side::Team);
    }
}

void PassiveScript::OnHealTarget(HitInfo hit) {
    // Heals by skills do not count. The status goes to the healer, not to the healed unit.
    if (Type != PassiveType::Heal_AddStatusSelf || !unit || !hit.Victim || hit.bSkill) return;
    if (hit.Victim->object().tag() == unit->MemberTag()) GiveStatus(*unit, Side::Enemy, Side::Team);
}

// ---- Tables ----

void PassiveScript::ApplySkillData(const CHeroSkillLevelData& row, const ExtraFields& extra) {
    setFields(*this, row, extra);
}

// Gives null without a unit or its stats, and GetName and GetDesc then return an empty text.
static Row<CSkillDesc> textsOf(const PlayerController* unit) {
    return unit && unit->characterInfo ? GameDataTable::Instance().GetPassiveSkill(unit->characterInfo->No) : nullptr;
}
std::string PassiveScript::GetName() const {
    auto texts = textsOf(unit.get());
    return texts ? texts->GetSkillName() : "";
}
std::string PassiveScript::GetDesc() const {
    auto texts = textsOf(unit.get());
    return texts ? texts->GetSkillDesc(Level, false) : "";
}

// The descriptions of passive skills show the names of these types. "./play tables" reports types without a name.
static const MemberTexts namesOfTypes("Text_Passive_", enumTable<PassiveScript::PassiveType>());

REGISTER(PassiveScript, Component) {
    FIELDS(Level, Icon, Type, Amount, Kinship, AttackAddStatus, AttackAddStatusRate, AttackAddStatusAmount,
           AttackAddStatusDuration, Effect, isAttack_AddStatus);
    // These methods are called by name. ProjectileController::Heal sends "OnHealTarget", so a new
    // name here would need the same change there.
    OPERATIONS(OnVictimDamage, OnHealTarget);
}

} // namespace game
