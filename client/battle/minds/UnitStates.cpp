// What a unit does in each frame and physics step, and the loop that runs its states.
#include <algorithm>
#include <limits>
#include <utility>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/signs/BattleDisplay.h"
#include "client/battle/units/StoryFight.h"
#include "client/data/SpecialUnits.h"
#include "client/model/Tutorial.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Collider.h"

namespace game {

// Logs why the unit does something. A unit that stands still decides in each frame, so the same line isn't repeated.
void PlayerController::Trace(std::initializer_list<std::string_view> words) {
    const Battle* battle = battleScript();
    if (!battle || !battle->AILogEnable) return;
    std::string line = object().name() + ": ";
    for (const std::string_view word : words) line += word;
    if (line != lastTrace) log::info("[AI] {0:F1} {1}", battleTime(), line);
    lastTrace = std::move(line);
}

// ---- The loop that runs the states ----

static void logRunner(const PlayerController& unit, std::string_view what, std::string_view state = {}) {
    const Battle* battle = unit.battleScript();
    if (battle && battle->AILogEnable) log::info("[AI] {0} {1}{2}", unit.object().name(), what, state);
}

void PlayerController::SetState(Routine next) {
    prevStateName = curStateName;
    if (curStateName == "EscapeJam" || curStateName == "GoHome") ManualDeltaPositionMode = false;
    curStateName = next.name();
    state = std::move(next);
    object().send("OnStateChange", std::string(curStateName.text()));
}

// Runs the unit's states. A new one begins a frame after it was set; the old one is not resumed, whatever it waits for.
Task<> PlayerController::AI() {
    logRunner(*this, "Start");
    std::vector<Routine> running; // the state, and behind it the routines that it waits for
    while (state) {
        if (running.empty() || running.front() != state) running.assign(1, state);
        Routine current = running.back();
        if (!current.step()) {
            running.pop_back();
            if (!running.empty()) continue;
            if (state == current) break;
            co_await nextFrame();
        } else if (running.front() != state) {
            co_await nextFrame();
        } else if (current.wait() == Routine::Wait::Other) {
            running.push_back(current.waitedFor());
            continue;
        } else {
            co_await current.nextWait();
        }
        if (curStateName != LastStateName) {
            logRunner(*this, "new State:", curStateName.text());
            lastTrace.clear(); // so that Trace() logs the next text even if it repeats the last one
        }
        if (state) LastStateName = curStateName;
    }
    state = {};
    logRunner(*this, "Finish");
}

Routine PlayerController::WaitForAISeconds(float goalTime) {
    for (float waited = 0; waited < goalTime; waited += stepLength()) co_await physicsStep();
}

// Waits until the animator is in this state. Returns at once if it has no such state.
Routine PlayerController::WaitForAnimState(std::string State, float timeout) {
    while (animator && animator->hasState(State) && !animator->isIn(State) && timeout > 0) {
        co_await physicsStep();
        timeout -= stepLength();
    }
}
Routine PlayerController::WaitForAnimLength(float Length, float timeout) {
    while (animator && animator->time() < Length && timeout > 0) {
        co_await physicsStep();
        timeout -= stepLength();
    }
}

float PlayerController::GetCurrentAnimatorStateInfo_Length() const {
    const float length = animator ? animator->length() : 0;
    if (length > 0 && length < std::numeric_limits<float>::infinity()) return length;
    log::error("Invalid animation length");
    return 0.667f;
}

// ---- Each frame ----

static void healOverTime(PlayerController& unit, float time) {
    unit.dotHealTime += time;
    if (unit.dotHealTime < 1) return;
    unit.dotHealTime -= 1;
    const int heal = unit.ModifyDotHeal(0);
    if (heal <= 0) return;
    auto* looks = unit.hud ? unit.hud->EffectInfos.find(EffectType::DotHeal) : nullptr;
    if (looks && looks->Body) {
        Object& effect = clone(*looks->Body, unit.transform().position(), unit.transform().rotation());
        effect.broadcast("SetTarget", &unit.object());
        effect.broadcast("SetSize", unit.skinHeight * 0.5f);
    }
    HITReportInfo report;
    report.value = heal;
    unit.OnHeal(report);
}

// Moves a unit that was pushed, and pushes the units in its way aside. A unit that is pulled to a point (bForceLimit)
// doesn't push others, but stops behind them.
static void movePushed(PlayerController& unit) {
    const Vector3 position = unit.transform().position(), moved = unit.ForcePushPower * frameTime();
    Vector3 to = position + moved;
    using Limit = sForcePushLimit;
    if (!unit.bForceLimit) {
        for (auto* other : unit.GetCollideObstacle(to)) {
            if (other->IsDead() || other->IsPlayingSkill()) continue;
            const Vector3 between = (other->LandPosition() - unit.LandPosition()).normalized();
            other->SetPushPower(unit.ForcePushPower * moved.normalized() * between, false);
        }
        return unit.StepTo(to);
    }
    const Limit& limit = unit.ForceLimitInfo;
    to.x = limit.eRight == Limit::RIGHT  ? std::min(to.x, limit.forceLimitPos.x)
           : limit.eRight == Limit::LEFT ? std::max(to.x, limit.forceLimitPos.x)
                                         : position.x;
    to.z = limit.eUp == Limit::UP     ? std::min(to.z, limit.forceLimitPos.z)
           : limit.eUp == Limit::DOWN ? std::max(to.z, limit.forceLimitPos.z)
                                      : position.z;
    constexpr float creep = 0.02f;
    for (auto* other : unit.GetCollideObstacle(to)) {
        if (other->IsDead() || other->IsPlayingSkill()) continue;
        const Vector3 there = other->transform().position();
        bool isAhead = false;
        if ((limit.eRight == Limit::RIGHT && there.x > position.x) ||
            (limit.eRight == Limit::LEFT && there.x < position.x)) {
            to.x = position.x + (limit.eRight == Limit::RIGHT ? creep : -creep);
            isAhead = true;
        }
        if ((limit.eUp == Limit::UP && there.z > position.z) || (limit.eUp == Limit::DOWN && there.z < position.z)) {
            to.z = position.z + (limit.eUp == Limit::UP ? creep : -creep);
            isAhead = true;
        }
        if (isAhead) break;
    }
    unit.LimitMove(to);
}

static void faceTarget(PlayerController& unit) {
    const auto wayTo = [&](const Object& target) {
        return target.transform().position() - unit.transform().position();
    };
    const Quaternion before = unit.transform().rotation();
    if (unit.attackTarget && unit.attackTarget == unit.moveTarget && before == unit.facing &&
        wayTo(*unit.attackTarget) == unit.facedWay)
        return; // the unit already faces its target
    auto living = [](const Ref<Object>& object) {
        PlayerController* target = unitOf(object.get());
        return object && !(target && target->IsDead()) ? object.get() : nullptr;
    };
    Object* target = living(unit.attackTarget);
    if (!target) target = living(unit.moveTarget);
    if (!target) return;
    const Vector3 to = wayTo(*target);
    unit.transform().setRotation(slerp(before, Quaternion::looking({to.x, 0, to.z}), 0.5f));
    if (unit.transform().rotation() != before) return;
    unit.facedWay = to;
    unit.facing = before;
}

void PlayerController::onFrame() {
    if (!characterInfo) return;
    const float time = frameTime();
    if (!IsDead()) {
        if (reviveNoDamage && (reviveTime -= time) < 0) {
            if (hud) hud->SetUnbeatable(characterInfo->PLACE_INDEX, false);
            reviveNoDamage = false;
        }
        if (curStateName != "MoveNextStage") { // while the next zone loads, nothing hurts or heals
            dotDamageTime += time;
            if (dotDamageTime >= 2) UpdateDotDamage();
            healOverTime(*this, time);
        }
    }
    Animator* moves = animator.get();
    if (moves && !IsFallDown) moves->set(names::Groggy, IsGroggy() || IsSleep());

    const bool isWaiting = curStateName == "WaitEnemies";
    if (!ManualDeltaPositionMode) {
        if (isWaiting && WaitLookDir.length() > 0.01f)
            transform().setRotation(slerp(transform().rotation(), Quaternion::looking(WaitLookDir), 0.1f));
        if (ForcePushPower != Vector3() && ForcePushPower.length() > 0 && !IsAirHolding() && !IsStone())
            movePushed(*this);
        if (!isWaiting && Attacking && curStateName == "Attack" && !IsPlayingSkill() && !IsPreventMove())
            faceTarget(*this);
        if (isWaiting) return;
    }
    if (!moves || IsPlayingCinematicSkill()) return;
    moves->speed = FreezeTime >= battleTime() ? 0 : ModifyAnimSpeed(animSpeed);
    const float warning = moves->number(names::HealthWarn);
    moves->set(names::HealthWarn, clamp01(warning + (IsHealthWarn() ? time : -time)));
}

// ---- Each physics step ----

static Skill* bestCharged(const PlayerController& unit) {
    Skill* best = nullptr;
    for (auto& skill : unit.skills)
        if (skill && skill->EnoughCost() && skill->isEnabled() && !skill->IsLeftToPlayer() &&
            (!best || skill->Cost > best->Cost) && !isWasted(*skill))
            best = skill.get();
    return best;
}

void PlayerController::onPhysicsStep() {
    if (!characterInfo) return;
    const Battle* battle = battleScript();
    const bool isPlaying = battle && battle->IsPlaying();
    // Lets statuses end, since a unit that sleeps could not walk to its start place.
    if (!isPlaying && curStateName == "BackToStart") StatusProcess(stepLength());
    if (isPlaying) {
        StatusProcess(stepLength());
        const PlayerController* target = LastAggroTime > 0 ? LastAggroUnit.get() : nullptr;
        if (target && target->IsMove() && !target->IsDead()) LastAggroTime -= stepLength();
    }
    if (ForcePushPower != Vector3() && ForcePushPower.length() > 0) {
        if (IsStone() || IsAirHolding()) {
            ForcePushPower = {};
        } else {
            ForcePushPower *= 0.9f;
            if (std::abs(ForcePushPower.x) < 1) ForcePushPower.x = 0;
            if (std::abs(ForcePushPower.z) < 1) ForcePushPower.z = 0;
        }
        if (ForcePushPower.x == 0 && ForcePushPower.z == 0) bForceLimit = false;
    }
    if (!isPlaying || bStayMode) return;
    const Name side = object().tag();
    if (side == names::Player && hud && hud->CurrentSkillObject()) return; // the player is choosing a target
    Skill* skill = bestCharged(*this);
    if (!skill) return;
    const bool mayCast = side == names::Player || (side == names::Monster && bSkillPlayer) || Battle::ArenaMode();
    if (!mayCast || !AutoSkillMode() || !CanUseSkill() || aimedSkillOf(*this)) return;
    // The tutorial wants the player to cast the skills himself.
    if (bTutorialControl || (side == names::Player && Tutorial::reservesSkills())) return;
    skill->DoSkill(true);
}

bool PlayerController::AutoSkillMode() const {
    if (object().tag() == names::Monster) return true;
    if (!battleScript()) return false;
    return summon_Hero && !charm_summon_Hero ? bSkillPlayer : Battle::IsAutoMode();
}

static constexpr float noLimit = std::numeric_limits<float>::max();

Routine PlayerController::Idle() {
    co_await WaitForAISeconds(1);
    co_await WaitForAnimState("Idle", noLimit);
    co_await EndAndStart(DoNextAI());
}

// ---- Orders from outside ----

void PlayerController::SetFreeze(float seconds, bool replace) {
    const float until = battleTime() + seconds;
    if (replace || until > FreezeTime) FreezeTime = until;
}

void PlayerController::SetStayMode(bool on) {
    bStayMode = on;
    StayModeTime = battleTime();
}

void PlayerController::OnVictory(bool bHasNextStage) {
    bMoveState = false;
    if (animator) animator->set(names::Move, false);
    object().send("OnSkillCancel");
    SetState(Victory(bHasNextStage));
}

void PlayerController::OnNextStage() {
    object().send("OnSkillCancel");
    IsFallDown = false;
    if (animator) animator->play("Idle");
    SetState(MoveNextStage());
}

void PlayerController::OnWave(float direction) {
    bReadyToWave = true;
    WaveDirection = direction;
}

// Only plays the effects of a cast, and casts nothing. No code of the game calls this function, but a message can. A
// touch on a skill begins in SkillButton::OnSubButton instead.
void PlayerController::OnSkillButton(int slot) {
    for (auto& skill : skills)
        if (skill && skill->Slot == slot) object().send("OnSkill", slot);
}

void PlayerController::OnTutorialControl(const std::string& event, const std::string&) {
    const std::string what = upper(event);
    if (what == "DO_TUTORIAL_BATTLE") {
        bTutorialControl = true;
        bTutorialAllowMove = bTutorialAllowAttack = bTutorialAllowSkill = false;
    } else if (what == "DO_TUTORIAL_BATTLE_ALLOW_MOVE") bTutorialAllowMove = true;
    else if (what == "DO_TUTORIAL_BATTLE_ALLOW_ATTACK" || what == "DO_TUTORIAL_BATTLE_ALLOW_HEAL") {
        attackTarget = moveTarget = selectedTarget = nullptr; // the player has to choose the target
        const bool heals = what.ends_with("HEAL");
        bTutorialAllowMove = false;
        bTutorialAllowAttack = !heals;
        if (heals) bTutorialAllowHeal = true;
    } else if (what == "DO_TUTORIAL_BATTLE_ALLOW_SKILL") {
        bTutorialAllowSkill = true;
        for (auto& skill : skills)
            if (skill && !skill->EnoughCost()) skill->ForceMaxSkillCost();
    } else if (what == "DO_BATTLE_START") {
        bTutorialControl = false;
        if (object().tag() == names::Player) bTutorialUndead = true;
    } else if (characterInfo && hasRule(characterInfo->No, GoblinKing)) {
        if (what == "DO_TUTORIAL_BATTLE_SET_GOBLINKING") {
            BecomeImmune(ImmuneType::Stun);
            bTutorialUndead = true;
        } else if (what == "DO_TUTORIAL_BATTLE_UNSET_GOBLINKING") bTutorialUndead = false;
    }
}

void PlayerController::SetBackToEnd() {
    bBackToEndComplete = false;
    bReserveBackToEnd = true;
    Status.Clear();
    StatusProcess(frameTime());
    // In these states, the unit walks to a goal that no longer matters and that it may never reach, so it decides anew.
    static constexpr Name walks[] = {"MoveTargetPos", "MoveTargetPosMulti", "GoInside", "FirstGoInside",
                                     "ReadyToWave",   "WaitEnemies",        "SkillMove"};
    if (std::ranges::find(walks, curStateName) != std::end(walks)) SetState(DoNextAI());
}
void PlayerController::SetBackToEndLast() {
    moveTargetPos = StartPosition; // the unit may still be walking to another goal
    transform().setPosition(StartPosition);
    SetRotation(StartRotation);
}

void PlayerController::EndInteractionCam() {
    if (Camera* camera = Camera::main()) camera->object().send("EndInteractionMode");
}

bool PlayerController::CheckFallDown() { return IsHit() && IsFallDown; }
bool PlayerController::CheckHPRate(float, uint32_t) { return false; }
void PlayerController::CheckSpecialTime(float) {}

// ---- Contacts ----

void PlayerController::onContactEnter(Collider& other) {
    if (!bIgnoreCollider && curStateName == "MoveTarget") {
        PlayerController* unit = unitOf(&other.ownerObject());
        if (unit && other.ownerObject().tag() != EnemyTag() && unit->characterInfo->HP > 0)
            SetState(MoveTarget(other.ownerObject()));
    } else if (IsPlayingSkill()) object().send("OnSkillTriggerEnter", &other);
}
void PlayerController::onContactStay(Collider& other) {
    if (IsPlayingSkill()) object().send("OnSkillTriggerStay", &other);
}
void PlayerController::onContactLeave(Collider& other) {
    if (IsPlayingSkill()) object().send("OnSkillTriggerExit", &other);
}

} // namespace game
