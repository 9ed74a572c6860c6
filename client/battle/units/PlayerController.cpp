// On which side a unit fights, and whether it can use skills.
#include "client/battle/PlayerController.h"

#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/units/MoveManager.h"
#include "client/battle/units/StatusRules.h"
#include "client/data/Heroes.h"
#include "engine/base/Text.h"
#include "engine/motion/CapsuleCollider.h"

namespace game {

// ---- Identity ----

float PlayerController::HPRate() const {
    // The conversion to float keeps the fraction: 300 of 1000 gives 0.3, not 0. A maximum of 0
    // gives 0 instead of a division by zero.
    const auto maximum = static_cast<float>(characterInfo->HPMaximum);
    return maximum > 0 ? static_cast<float>(characterInfo->HP) / maximum : 0;
}

// Half the height above the centre is the top of the collider. With a centre at 1, a height of 2
// and HPBarHeight 0.3, the bar hangs at 2.3.
float PlayerController::RealHPBarHeight() const {
    return HPBarHeight + (skinCollider ? skinCollider->centre.y + skinCollider->height * 0.5f : 0);
}

bool isLed(const PlayerController& unit) { return unit.object().tag() == names::Player && !Battle::ArenaMode(); }
bool PlayerController::bBeyond() const { return isTranscendedForm(characterInfo->No); }
// Depends on the name of the object, in upper or lower case, so renaming a totem can change how it
// is treated.
bool isTotem(const PlayerController& unit) { return upper(unit.object().name()).find("TOTEM") != std::string::npos; }
// The lowest bit of heroSpecialInfo keeps a unit with the healer job from counting as a healer.
bool PlayerController::bHealer() const { return !(heroSpecialInfo & 1) && characterInfo->Job == JOB_TYPE::Healer; }

Battle* PlayerController::battleScript() const { return Battle::Current(); }

static Name otherSide(Name side) { return side == names::Player ? names::Monster : names::Player; }
// A charm swaps both answers while the object keeps its real tag. A charmed unit tagged Player has
// Monster as its MemberTag and Player as its EnemyTag.
Name PlayerController::MemberTag() const {
    const Name own = object().tag();
    return Has(EffectType::Charmed) ? otherSide(own) : own;
}
Name PlayerController::EnemyTag() const {
    const Name enemy = otherSide(object().tag());
    return Has(EffectType::Charmed) ? otherSide(enemy) : enemy;
}

ReportIDInfo PlayerController::ReportID() const {
    return {MyReportID, characterInfo->No, characterInfo->friendHero, characterInfo->scenarioHero};
}

// ---- The end of a unit ----

bool PlayerController::RemoveActiveBuff(bool isBuff, int count) {
    return isBuff ? Status.RemoveBuff(count) : Status.RemoveDebuff(count);
}

// The statuses are cleared first, and one more pass then processes the cleared list while the unit
// still exists.
void PlayerController::onDestroyed() {
    Status.Clear();
    Status.StatusProcess(frameTime()); // not this->StatusProcess, which would also show markers above the unit
    if (moveManager) moveManager->UnRegistMoveActor(*this);
    // Each reference is emptied before its object is destroyed, so it never points to an object
    // that is going away.
    for (Ref<Object>* object : {&Marker, &floorCondition})
        if (*object) std::exchange(*object, nullptr)->destroy();
}

void PlayerController::SetTagParty() { SetDead(); }
void PlayerController::InitTutorialFlags() {
    bTutorialControl = bTutorialAllowMove = bTutorialAllowAttack = bTutorialAllowSkill = false;
}

// ---- Skills ----

bool PlayerController::IsPlayingSkill() const {
    // A casting state counts only if the unit has at least one skill. In other states, a skill
    // that is still in action is enough.
    static constexpr Name casts[] = {"SkillMove", "SkillAction"};
    const bool isCasting = std::ranges::find(casts, curStateName) != std::end(casts);
    return std::ranges::any_of(skills, [&](auto& skill) { return skill && (isCasting || skill->inSkillAction); });
}
bool PlayerController::IsPlayingCinematicSkill() const {
    return std::ranges::any_of(skills,
                               [](auto& skill) { return skill && skill->UseCinematicSlomo && skill->inSkillAction; });
}

// Collects what is imposed on the unit, such as death, fear or charm. CanUseSkill adds what the
// unit is busy with.
bool PlayerController::IsKeptFromSkills() const {
    return IsDead() || IsPreventMove() || IsFear() || Has(EffectType::Charmed) || isForbiddenSkills(*this) ||
           motionOf(*this);
}
bool PlayerController::CanUseSkill() const {
    if (IsKeptFromSkills() || IsPlayingSkill() || bReserveBackToEnd) return false;
    // These states block skills even when none of the conditions above holds.
    static constexpr Name busy[] = {"Hit", "BackToEnd", "AirHold", "Stone", "Frozen"};
    return std::ranges::find(busy, curStateName) == std::end(busy);
}

REGISTER(PlayerController, Component) {
    FIELDS(Goldencat, Leader, Friend, Boss, KeyMob, AreaAttackEnable, AreaAttackDegree, AreaAttackRadius, HPBarHeight,
           projectile, projectile_heal, projectileBone, attackCountMotion, pick_radius_offset, DestructionHideObjects,
           DestructionObject, DeathAnimName, ImmuneFlags, bNewCrush, bAbleMove);
    // Messages find these methods by name. ProjectileController sends "OnHit" to the unit that it
    // touches, so the names must match.
    OPERATIONS(SetDontDestroyOnLoad, OnAttackEnd, OnVictory, OnNextStage, OnWave, OnSkillButton, SetBackToEnd,
               EndInteractionCam, OnSkillAggro, OnAttack, OnHit, OnAllyHit, OnUseDamage, OnPreDead, OnDeadTimer,
               OnStatusEnd, OnStatusAmountChanaged, OnInvisible, OnInvisibleEnd, UnInvisible);
    OVERLOAD(OnHeal, void, HITReportInfo);
}

} // namespace game
