// The texts and the charge of a skill.
#include "client/battle/Skill.h"

#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/statuses/SkillFields.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Skills.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Collider.h"

namespace game {

Battle* Skill::battle() { return Battle::Current(); }

void Skill::ApplySkillData(const CHeroSkillLevelData& row,
                           const std::vector<std::pair<std::string, std::string>>& extra) {
    setFields(*this, row, extra);
}

// ---- Texts ----

Row<CSkillDesc> Skill::GetSkillDesc() const {
    // The result is null for a unit without character data and for a Slot beyond its texts. The
    // text getters below turn that into an empty string.
    if (!owner || !owner->characterInfo) return nullptr;
    const auto texts = GameDataTable::Instance().GetActiveSkill(owner->characterInfo->No);
    return Slot >= 0 && Slot < static_cast<int>(texts.size()) ? texts[static_cast<size_t>(Slot)] : nullptr;
}
std::string Skill::GetName() const {
    const auto texts = GetSkillDesc();
    return texts ? texts->GetSkillName() : "";
}
std::string Skill::GetPlainDesc() const {
    const auto texts = GetSkillDesc();
    const std::string plain = texts ? texts->GetPlainDesc() : "";
    // The full description stands in when the row is missing or its plain text is empty.
    return plain.empty() ? GetDesc() : plain;
}
std::string Skill::GetDesc() const {
    const auto texts = GetSkillDesc();
    return texts ? texts->GetSkillDesc(Level, false) : ""; // without the cool time, which the skill's button shows
}

// Swaps a reference to a part for the part of the same name in `model`. If `part` is null or the
// model has no such part, the reference stays as it is.
void Skill::MoveTo(Object& model, Ref<Object>& part) {
    if (Object* own = part ? model.find(part->name()) : nullptr) part = own;
}

// ---- The gauge ----

float Skill::RemainTime() const { return std::max(0.0f, Cost - skillTime); }
// Only the lower end is limited. The charge may exceed Cost, and RemainTime() then returns 0.
void Skill::SetSkillTime(float t) { skillTime = std::max(0.0f, t); }

// Units that are not players get a starting charge only in the arena.
static bool startsCharged(const Skill& skill) { return skill.object().tag() == names::Player || Battle::ArenaMode(); }

// Returns the charge at the start of a battle, in seconds. Runes can raise it.
static float startTime(const Skill& skill, const Battle& battle, bool withRunes) {
    float share = 0;
    if (withRunes && skill.owner && skill.owner->characterInfo) {
        const CharacterStatInfo& stats = *skill.owner->characterInfo;
        // Slot 0 has its own rate, and all other slots use the second one.
        share = skill.Slot == 0 ? stats.firstSkillCoolTimeDownRate : stats.secondSkillCoolTimeDownRate;
    }
    // The share covers the part of the gauge that is still missing. With StartSkillTime 5, Cost 20
    // and a share of 0.4, the charge is 5 + 0.4 * 15 = 11 seconds.
    return battle.StartSkillTime + share * (skill.Cost - battle.StartSkillTime);
}

// The first match wins, so the order matters for a skill that counts as more than one of these
// kinds.
static Skill::eSkillType typeOf(const Skill& skill) {
    if (skill.IsKind("Skill_Heal")) return Skill::eSkillType::eSKILL_HEAL;
    if (skill.IsKind("Skill_ChainTeamContinue")) return Skill::eSkillType::eSkill_ChainTeamContinue;
    if (skill.IsKind("Skill_ChainEnemyContinue")) return Skill::eSkillType::eSkill_ChainEnemyContinue;
    return Skill::eSkillType::NONE;
}

void Skill::onCreated() {
    owner = object().component<PlayerController>();
    animator = object().component<Animator>();
}

void Skill::onStarted() {
    const Battle* director = battle();
    if (!director) return;
    if (startsCharged(*this)) {
        const bool isRevived = Battle::World() == WORLD_TYPE::WORLDBOSS && owner && owner->reviveNoDamage;
        // Other players start without runes here and get them in the first onSceneLoaded(). The
        // tag alone is enough for monsters, because startsCharged() has let them through only in
        // the arena.
        const bool withRunes = isRevived || object().tag() == names::Monster;
        SetSkillTime(startTime(*this, *director, withRunes));
        // Where the runes are already counted, this keeps onSceneLoaded() from setting the charge
        // again.
        bSetOnZoneLoaded |= withRunes;
    }
    skillType = typeOf(*this);
}

// Called after each zone has loaded. Only the first call sets the charge, which then lasts into later zones.
void Skill::onSceneLoaded(const std::string&) {
    const Battle* director = battle();
    if (!bSetOnZoneLoaded && director && startsCharged(*this)) SetSkillTime(startTime(*this, *director, true));
    // Set even if no charge was given, so a later zone can't reset a gauge that has been filling
    // since.
    bSetOnZoneLoaded = true;
    // Needed here too, because onStarted() returns before this step if there is no battle yet.
    skillType = typeOf(*this);
}

// Charges the gauge. Monsters don't charge while they cast, except in the arena.
void Skill::onLateFrame() {
    const Battle* director = battle();
    if (!director || !owner || !director->IsPlaying()) return;
    if (object().tag() != names::Player && owner->IsPlayingSkill() && !Battle::ArenaMode()) return;
    float speed = 1;
    if (owner->Status.IsActive()) {
        // SkillCostDown replaces the speed and SkillCostUp adds to it, so this order lets both
        // count: amounts of 0.3 and 0.5 give 1 - 0.3 + 0.5 = 1.2.
        if (const auto slower = owner->Status[EffectType::SkillCostDown]; slower.isActive) speed = 1 - slower.Amount;
        if (const auto faster = owner->Status[EffectType::SkillCostUp]; faster.isActive) speed += faster.Amount;
    }
    // A slowdown above 1 would make the speed negative. The limit stops the gauge instead of
    // draining it.
    skillTime += std::max(0.0f, speed) * frameTime();
    // Adds up the time in which the skill was charged and the living unit could have used it, but
    // didn't.
    if (EnoughCost() && !owner->IsDead() && owner->CanUseSkill()) unused += frameTime();
}

REGISTER(Skill, Component) {
    FIELDS(Slot, Level, AnimName, IgnoreRootMotionCollision, TrackingTarget, UseCinematicSlomo, Cost, HPCost, Certain,
           Interaction, TargetCount, Range, Radius, Degree, UseAbsoluteDegree, AbsoluteDegree, Amount, AmountBase);
    FIELDS(Status1_Type, Status2_Type, Status3_Type, Status1_Rate, Status2_Rate, Status3_Rate, Status1_Amount,
           Status2_Amount, Status3_Amount, Status1_Duration, Status2_Duration, Status3_Duration);
    FIELDS(AddStatusWhen, AddStatus, AddStatusRate, AddStatusAmount, AddStatusAnimID, AddStatusAnimName,
           AddStatusEffectType, AddStatusEffectRate, AddStatusEffectAmount, AddStatusEffectDuration);
    OPERATIONS(OnSkillAttack, OnSkillCancel, OnSkillStop, OnVictimDamage, OnSkillTriggerEnter, OnSkillTriggerStay,
               OnSkillTriggerExit);
}

} // namespace game
