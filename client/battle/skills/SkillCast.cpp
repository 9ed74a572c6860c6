// One cast of a skill, step by step:
//   DoSkill                   the order; Aim and SelectedSkillInteraction if the player chooses the target
//   DoSkillState, SkillMove   the caster walks to the target, and waits until the skill is charged
//   SkillPlay, SkillAction    the gauge is emptied, and the animation strikes
#include <algorithm>
#include <utility>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/blows/AI_Base.h"
#include "client/battle/blows/AnnouncedBlows.h"
#include "client/battle/blows/HelpOnTheWay.h"
#include "client/battle/orders/MeantTarget.h"
#include "client/battle/orders/SkillOrders.h"
#include "client/battle/orders/StruckPlaces.h"
#include "client/battle/signs/BattleDisplay.h"
#include "client/battle/signs/UnitEffects.h"
#include "client/battle/signs/UnitWords.h"
#include "client/battle/units/Leaderless.h"
#include "client/battle/units/LeftAlone.h"
#include "client/battle/units/StatusRules.h"
#include "client/data/SpecialUnits.h"
#include "client/data/UtilRandom.h"
#include "client/model/Tutorial.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Animator.h"
#include "engine/motion/CapsuleCollider.h"
#include "engine/widgets/Localization.h"

namespace game {

// ---- The order ----

Skill::CastAnswer Skill::DoSkill(bool automatic) {
    using enum CastAnswer;
    if (!owner || !owner->CanUseSkill() || !(automatic ? EnoughCost() : IsNearlyCharged())) return Refused;
    target = nullptr;
    auto* ai = object().component<AI_Base>();
    const bool isSummoned = owner->summon_Hero && owner->AutoSkillMode();
    const bool castsBySelf = automatic || isSummoned || Battle::ForceAutoMode() || (ai && ai->UseAI);
    const bool isByPlayer = object().tag() == names::Player && !castsBySelf;
    if (isByPlayer && Interaction != InteractionType::None) {
        Aim();
        return Accepted;
    }
    if (!AutoSelect()) return Refused;
    if (target && owner->Has(EffectType::Hold) && !IsInRange(*target)) return TryAgain;
    if (automatic && (leadsAstray(*this) || (target && runsHome(*target)))) return Refused;
    castByAuto = automatic;
    DoSkillState();
    if (isByPlayer) rememberAimed(*this);
    return Accepted;
}

void Skill::Aim() {
    if (PlayerController* unit = meantTarget(*this)) SelectedSkillInteraction({&unit->object()});
    else if (owner->hud && owner->hud->SetSkillInteraction(*this)) giveTimeToAim(*this);
}

void Skill::SelectedSkillInteraction(const std::vector<Object*>& picked) {
    for (auto* object : picked) {
        PlayerController* unit = unitOf(object);
        if (!unit || unit->IsDead()) continue;
        target = unit;
        break;
    }
    castByAuto = false;
    // A hero who is stunned, or is casting another skill, begins this one as soon as he can: see SkillOrders.
    if (!owner->IsKeptFromSkills() && !owner->IsPlayingSkill()) DoSkillState();
    if (!target || object().tag() != names::Player) return;
    rememberAimed(*this);
    PlayerPrefsScript::SetInt(StoredKeys::Saw("SKILL"), 1); // the tutorial needn't explain skills any more
}

// ---- The walk to the target ----

void Skill::DoSkillState() {
    if (!target && Interaction != InteractionType::None) return log::warning("Cannot found target!");
    if (animator) animator->reset(names::Attack);
    readyAddStatusCondition = false;
    owner->SetState(SkillMove());
    Tutorial::SendTutorialMessage("EVENT_BATTLE_DO_SKILL");
}

// Whether the chosen enemy has become invisible since the choice.
static bool hasVanished(const Skill& skill) {
    return skill.target && skill.target->IsInvisible() && skill.target->object().tag() == skill.owner->EnemyTag();
}

static bool isStopped(const Skill& skill) {
    const PlayerController& caster = *skill.owner;
    if (caster.Has(EffectType::Hold) && skill.target && !skill.IsInRange(*skill.target)) return true;
    return caster.IsKeptFromSkills() || (skill.castByAuto && leadsAstray(skill));
}

// Whether the caster still has to wait for the gauge, since the player has ordered the skill shortly before it is
// charged.
static bool isCharging(const Skill& skill) {
    return skill.object().tag() == names::Player && !skill.EnoughCost() && skill.IsNearlyCharged();
}

Routine Skill::SkillMove() {
    const bool waitsForCharge = isCharging(*this);
    // An enemy can empty the gauge on the way. Heroes whom the player leads, and both sides in an arena, then still
    // cast a skill that was charged at the beginning. All others give up.
    const bool needsGauge = waitsForCharge || (EnoughCost() && !isLed(*owner) && !Battle::ArenaMode());
    if (Walks() && target && !IsInRange(*target) && !isStopped(*this)) co_await WalkToTarget();
    while (((waitsForCharge && isCharging(*this)) || waitsWithBlow(*owner)) && !isStopped(*this)) co_await nextFrame();
    const bool isInVain = hasVanished(*this) && !castByAuto && isLed(*owner);
    if (isStopped(*this) || isInVain || (needsGauge && !EnoughCost()))
        co_await owner->EndAndStart(owner->DoNextAI()); // SkillMove ends here: the unit begins another state
    SkillPlay();
    co_await nextFrame(); // SkillPlay has begun another state: this one ends here
}

Routine Skill::WalkToTarget() {
    while (target && target->StateName() == "FirstGoInside") co_await nextFrame();
    if (target) {
        owner->bMoveState = true;
        owner->moveTarget = target->object();
        owner->SetRotation(target->LandPosition());
        if (animator) {
            animator->set(names::Move, true);
            animator->play("Run");
        }
        while (target && !target->IsDead() && !IsInRange(*target) && !target->IsInvisible() && !isStopped(*this)) {
            owner->moveTargetPos = target->LandPosition();
            co_await nextFrame();
        }
    }
    if (animator) animator->set(names::Move, false);
    owner->bMoveState = false;
}

// ---- The action ----

bool Skill::IsPlaying() const { return inSkillAction || IsInState(); }
bool Skill::IN_SKILL_ACTION() const { return inSkillAction && IsInState(); }
bool Skill::IsInState() const {
    return owner && (owner->StateName() == "SkillMove" || owner->StateName() == "SkillAction");
}

void Skill::SkillPlay() {
    BattleDisplay* hud = owner->hud.get();
    if (hud) {
        if (!isNamedBefore(*this)) hud->ShowSkillDesc(*this);
        if (object().tag() == names::Player && !owner->summon_Hero)
            hud->OnSkillUsingFx(owner->characterInfo->PLACE_INDEX, Slot);
    }
    skillTime = 0;
    castAt = battleTime();
    unused = 0;
    hasStruck = false;
    postAddStatus = false;
    shareDebuff.clear();
    applyTarget_Hash.clear();
    owner->bIgnoreRootMotionCollision = IgnoreRootMotionCollision;
    owner->bMoveState = false;
    if (animator) animator->set(names::Move, false);
    if (HPCost > 0) object().send("OnUseDamage", share(owner->HP(), HPCost));
    payForSkill(*owner);
    if (!UseAbsoluteDegree && target && target != owner) owner->SetRotation(target->LandPosition());
    if (target && target->object().tag() == owner->EnemyTag())
        owner->attackTarget = owner->selectedTarget = target->object();
    if (Battle* director = battle(); director && UseCinematicSlomo) {
        cinematic = true;
        director->SetSlomo(0.001f, 10, true);
        if (hud) hud->StartBlackout(*this);
    }
    object().send("OnSkill", Slot);
    owner->SetState(SkillAction());
}

Routine Skill::SkillAction() {
    inSkillAction = true;
    co_await BeginAction();
    co_await WaitForIdle();
    inSkillAction = false;
    OnActionEnd();
    owner->SetState(owner->DoNextAI());
    Tutorial::SendTutorialMessage("EVENT_BATTLE_SKILL_ATTACK_END");
    co_await nextFrame();
}

Routine Skill::PlayReady(std::string name) {
    if (name.empty() || !animator) co_return;
    animator->play(name);
    while (animator && animator->isIn(name) && animator->time() < 0.9f) co_await physicsStep();
}
Routine Skill::BeginAction() {
    if (!AnimName.empty() && animator) {
        animator->play(AnimName);
        co_await owner->WaitForAnimState(AnimName);
    } else OnSkillAttack(-1);
}
Routine Skill::WaitForIdle() {
    if (!AnimName.empty()) co_await owner->WaitForAnimState("Idle");
}
void Skill::FadeTo(const std::string& name) const {
    if (animator && !name.empty()) animator->play(name);
}
FrameWait Skill::EndAction() {
    inSkillAction = false;
    return owner->EndAndStart(owner->DoNextAI());
}

void Skill::JumpBehindTarget() {
    if (!target || target == owner) return;
    owner->LimitMove(target->LandPosition() - target->transform().forward() * Range);
    owner->SetRotation(target->LandPosition());
}

Routine Skill::JumpAndAct(std::string readyAnimation) {
    inSkillAction = true;
    co_await PlayReady(std::move(readyAnimation));
    JumpBehindTarget();
    co_await BeginAction();
    co_await WaitForIdle();
    co_await EndAction();
}

Object& Skill::Launch(const Object& shot, const Object* bone) const {
    if (bone) return clone(shot, bone->transform().position(), bone->transform().rotation());
    Vector3 from = transform().position() + shot.transform().localPosition();
    if (owner->skinCollider) from += owner->skinCollider->centre;
    return clone(shot, from, transform().rotation());
}

static bool strikesOthers(const Skill& skill) {
    bool areThere = false;
    eachUnit(skill.owner->EnemyTag(), [&](const PlayerController& enemy) {
        areThere |= !enemy.IsDead() && !enemy.IsInvisible() && skill.IsInRadius(enemy);
    });
    return areThere && skill.TargetCount != 1;
}

static void returnIfInVain(Skill& skill) {
    PlayerController& hero = *skill.owner;
    if (skill.castByAuto || !isLed(hero) || !hasVanished(skill) || strikesOthers(skill)) return;
    skill.ForceMaxSkillCost();
    const bool strikesHere = markedPlaceOf(hero).has_value();
    UnitWords::say(hero,
                   strikesHere ? localized("Text_Battle_Jumped") : localized("Text_Battle_Vanished", skill.GetName()));
}

// Called at each event OnSkillAttack of an animation, for all skills of the unit: only the one that is being cast acts.
// Derived classes call this function first.
void Skill::OnSkillAttack(int) {
    if (inSkillAction) {
        if (!std::exchange(hasStruck, true)) returnIfInVain(*this);
        Waiting = false;
    }
    EndCinematic();
}

// Ends the slow motion, at the first OnSkillAttack or when the cast is cancelled before.
void Skill::EndCinematic() {
    Battle* director = battle();
    if (!UseCinematicSlomo || !director) return;
    if (cinematic) director->SetSlomo(1, 0.1f, false);
    if (owner->hud) owner->hud->EndBlackout(*this);
    cinematic = false;
}

void Skill::onFrame() {
    if (!inSkillAction || !owner) return;
    if (TrackingTarget && target && !target->IsDead() && owner->StateName() != "SkillMove")
        owner->SetRotation(target->LandPosition());
    if (UseCinematicSlomo && animator) animator->speed = cinematic && timeScale() > 0 ? 0.5f / timeScale() : 1;
}

void Skill::OnSkillCancel() {
    if (cinematic) EndCinematic();
    if (inSkillAction) {
        const Battle* director = battle();
        if (director && director->IsPlaying() && owner->hud && !hasStruck) owner->hud->OnSkillCancel(*owner);
        if (!hasStruck && !castByAuto && isLed(*owner))
            ForceMaxSkillCost(); // the player can cast the skill again at once
        inSkillAction = false;
        if (auto* effects = object().component<UnitEffects>()) effects->HideSkillPart();
    }
    owner->ignore_obstacle = owner->bIgnoreRootMotionCollision = false;
    if (Camera* camera = Camera::main()) camera->object().send("UnsetTarget", &object());
}

// ---- Targets ----

bool Skill::IsInRange(const PlayerController& unit) const {
    return Range == 0 || distance(owner->LandPosition(), unit.LandPosition()) <= Range + unit.move_radius();
}

Object* Skill::SelectedTarget() const { return target ? &target->object() : nullptr; }

std::vector<PlayerController*> Skill::FindCharacters(Name tag, bool onlyInside) const {
    std::vector<PlayerController*> units;
    eachUnit(tag, [&](PlayerController& unit) {
        if (!unit.IsDead() && !(onlyInside && unit.StateName() == "FirstGoInside")) units.push_back(&unit);
    });
    return units;
}

static Object* preferredTarget(const Skill& skill) {
    auto* ai = skill.object().component<AI_Base>();
    return ai ? ai->AggroTarget() : nullptr;
}

PlayerController* Skill::KnownTarget() const {
    PlayerController* unit = unitOf(preferredTarget(*this));
    if (Target() != TargetType::All) {
        const Name tag = Target() == TargetType::Team ? owner->MemberTag() : owner->EnemyTag();
        for (Object* next : {owner->selectedTarget.get(), owner->attackTarget.get(), owner->AggroTarget()}) {
            if (unit && !unit->IsDead()) break;
            if (next && next->tag() == tag) unit = unitOf(next);
        }
        if (unit && unit->object().tag() != tag) return nullptr;
    }
    return unit && !unit->IsDead() ? unit : nullptr;
}

PlayerController* Skill::UnaimedTarget() const {
    PlayerController* nearest = KnownTarget();
    if (nearest || !Taunts()) return nearest;
    const auto far = [&](const PlayerController& unit) { return distance(unit.LandPosition(), owner->LandPosition()); };
    eachUnit(owner->EnemyTag(), [&](PlayerController& enemy) {
        const bool isThere = !enemy.IsDead() && !enemy.IsInvisible() && enemy.StateName() != "FirstGoInside";
        if (!isThere || enemy.object().component<LeftAlone>()) return;
        if (!nearest || far(enemy) < far(*nearest)) nearest = &enemy;
    });
    return nearest;
}

PlayerController* Skill::AutomaticTarget() {
    PlayerController* unit = Interaction == InteractionType::Character ? KnownTarget() : UnaimedTarget();
    if (!unit || unit->IsInvisible() || isSummonHero(*unit))
        unit = UtilFunctions::GetRandValue(FindTargets({.onlyInside = true}));
    return unit && !unit->IsDead() ? unit : nullptr;
}

bool Skill::AutoSelect() {
    if (Interaction == InteractionType::Character || Taunts()) {
        if (PlayerController* unit = AutomaticTarget()) target = unit;
    } else if (Target() == TargetType::Team) {
        target = owner;
    } else if (Target() == TargetType::Enemy) {
        PlayerController* unit = unitOf(preferredTarget(*this));
        if (!unit || !IsInRadius(*unit)) {
            auto units = FindTargets({.ignoreTargetCount = true});
            std::erase_if(units, [&](auto* enemy) { return !IsInRadius(*enemy); });
            unit = UtilFunctions::GetRandValue(units);
        }
        if (unit) target = unit;
    }
    return target != nullptr;
}

// Removes units that can't be a target now, for example dead ones. Heals also leave out summoned allies if they have
// other targets.
static void keepReachable(const Skill& skill, std::vector<PlayerController*>& units, bool includeUnreadyTeam) {
    const bool heals =
        skill.Target() == Skill::TargetType::Team && (skill.IsKind("Skill_Heal") || skill.IsKind("Skill_GlobalTeam"));
    const Name own = skill.owner->MemberTag(), enemy = skill.owner->EnemyTag();
    for (size_t i = units.size(); i-- > 0;) {
        const PlayerController& unit = *units[i];
        const bool isEnemy = unit.object().tag() == enemy;
        const bool isKept = !unit.IsDead() && ((includeUnreadyTeam && unit.object().tag() == own) ||
                                               (unit.bInit && !(isEnemy && unit.IsInvisible())));
        if (!isKept || (heals && unit.summon_Hero && units.size() >= 2))
            units.erase(units.begin() + static_cast<std::ptrdiff_t>(i));
    }
}

static bool wantsNearest(const Skill& skill) {
    const PlayerController& owner = *skill.owner;
    if (owner.attackTarget || owner.AggroTarget()) return false;
    return (skill.IsKind("Skill_Attack") && skill.Target() == Skill::TargetType::Enemy && skill.TargetCount == 1) ||
           (skill.IsKind("Skill_HideTargetAround") && hasRule(owner.characterInfo->No, HidesNearTarget));
}

std::vector<PlayerController*> Skill::FindTargets(TargetSearch search) {
    const Name own = owner->MemberTag(), enemy = owner->EnemyTag();
    auto units = FindCharacters(Target() == TargetType::Team ? own : enemy, search.onlyInside);
    if (Target() == TargetType::All) {
        const auto team = FindCharacters(own, search.onlyInside);
        units.insert(units.end(), team.begin(), team.end());
    }
    keepReachable(*this, units, search.includeUnreadyTeam);
    // A skill never aims at a LeftAlone unit by itself, but a skill for several units may still strike it.
    if (TargetCount == 1)
        std::erase_if(units, [](auto* unit) { return unit->object().template component<LeftAlone>(); });

    // The chosen target comes first, and the random choice below can't drop it.
    int limit = search.ignoreTargetCount ? static_cast<int>(units.size()) : TargetCount;
    const bool isOwnSide = target && target->object().tag() == own;
    const bool comesFirst = target && !(skillType == eSkillType::eSkill_ChainTeamContinue && !isOwnSide) &&
                            !(skillType == eSkillType::eSkill_ChainEnemyContinue && isOwnSide);
    if (comesFirst) {
        std::erase(units, target.get());
        limit--;
    }
    if (!units.empty() && wantsNearest(*this)) {
        auto far = [&](auto* unit) { return distance(unit->LandPosition(), owner->LandPosition()); };
        units = {*std::ranges::min_element(units, {}, far)};
    } else if (TargetCount > 0) {
        while (!units.empty() && static_cast<int>(units.size()) > limit)
            units.erase(units.begin() + gameRandom().range(0, static_cast<int>(units.size())));
    }
    if (comesFirst && (isOwnSide ? !owner->Has(EffectType::Charmed) : !target->IsInvisible()))
        units.insert(units.begin(), target.get());
    return units;
}

} // namespace game
