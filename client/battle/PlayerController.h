#pragma once

#include <initializer_list>
#include <limits>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "client/battle/statuses/HitInfo.h"
#include "client/battle/statuses/StatusEffect.h"
#include "client/battle/statuses/StatusEffectManager.h"
#include "client/data/Enumerations.h"
#include "client/records/CharacterStatInfo.h"
#include "engine/core/Routine.h"
#include "engine/core/Task.h"

namespace engine {
class Animator;
class CapsuleCollider;
class Collider;
class SoundSource;
} // namespace engine

namespace game {

class Battle;
class BattleDisplay;
class Modifier;
class MoveManager;
class Skill;

ENUM(BATTLE_FLOOR_CONDITION, NONE, WATER);

// The point beyond which a push can't move a unit.
struct sForcePushLimit {
    enum eDIRECTION { NONE, LEFT, RIGHT, UP, DOWN };
    Vector3 forceLimitPos;
    eDIRECTION eRight = NONE; // direction of the push along x; RIGHT is towards larger x
    eDIRECTION eUp = NONE;    // direction of the push along z; UP is towards larger z
};

// How PlayerController::OnDamage takes hit points.
struct DamageOptions {
    // The unit dies at once if it has no hit points left. False: the caller starts its death, as OnHit does.
    bool startsDeath = false;
    bool isShown = true; // the damage appears over the unit's head and in the battle report
    bool isCritical = false;
    bool isReflected = false; // reflected damage, which the status ExchangeDamage turns into a heal
    bool isOverTime = false; // from a status such as poison; SetDotDps has already added it to the statistics
    int limit = 0; // maximum damage to the world boss; 0: no limit
    int exInfo = 0; // flags HitInfo::eExInfo, for example CurseDamage
};

inline constexpr float certain = 999; // accuracy of a status that no unit can resist

// How PlayerController::ActiveStatus gives a status.
struct StatusOptions {
    float accuracy = certain; // the status is resisted if this is less than the unit's Resist()
    bool isSilent = false; // the screen doesn't show that the unit resists or is immune
    int exInfo = 0; // bits of StatusEffectManager::eExStatus
};

// One fighter: a hero, a monster, an arena opponent or a summoned unit. The tag of its object is its side, "Player" or
// "Monster". At each moment it is in one state: a routine such as Attack(), which carries out the unit's actions one by
// one and ends by starting the next state. Each heading below names the source files of its functions.
class PlayerController : public Component {
public:
    static constexpr int MaxDEF = 10000;
    static constexpr float MaxAtkSpeed = 6;
    static constexpr float MaxMoveSpeed = 2;

    // ---- Identity (PlayerController.cpp) and entry into a battle (UnitStart.cpp) ----

    bool Goldencat = false;
    bool Leader = false;
    bool Friend = false; // borrowed from a friend
    bool Boss = false;
    bool KeyMob = false; // the zone is won when all key monsters are dead
    bool AreaAttackEnable = false;
    int AreaAttackDegree = 360;
    float AreaAttackRadius = 3;
    float HPBarHeight = 0.2f; // metres between the body and its health bar
    Ref<Object> projectile, projectile_heal; // templates of the shots: one for attacks, one for heals
    Ref<Object> projectileBone;
    float attackCountMotion = 0; // number of attack animations
    float pick_radius_offset = 0;
    std::vector<Ref<Object>> DestructionHideObjects;
    Ref<Object> DestructionObject;
    std::string DeathAnimName;

    Shared<CharacterStatInfo> characterInfo; // stats and identity; its HP are the unit's hit points
    int64_t MyReportID = 0; // the unit's id in the battle statistics
    int heroSpecialInfo = 0; // bit 0: never counts as a healer
    Ref<Animator> animator;
    Ref<CapsuleCollider> skinCollider;
    Ref<MoveManager> moveManager;
    Ref<BattleDisplay> hud; // null if no screen shows the battle, for example in a test
    std::vector<Ref<Skill>> skills;
    Ref<Object> Marker, floorCondition;
    BATTLE_FLOOR_CONDITION eFloorCondition = BATTLE_FLOOR_CONDITION::NONE;
    float skinHeight = 0;

    bool IsDead() const { return !characterInfo || characterInfo->HP < 1; }
    float HPRate() const;
    bool IsHealthWarn() const { return HPRate() < 0.3f; }
    bool IsCornered() const { return Boss && HPRate() < 0.4f; } // a badly hurt boss strikes faster or more often
    bool CanBeGroggy() const { return !IsDead(); }
    float RealHPBarHeight() const;
    int AttackCount() const { return characterInfo->AtkCount; }
    bool bHealer() const;
    bool bBeyond() const; // the hero has transcended to a stronger form
    Battle* battleScript() const; // null outside a battle
    Name MemberTag() const; // tag of the unit's side; a charmed unit changes sides
    Name EnemyTag() const;
    ReportIDInfo ReportID() const;

    void onCreated() override;
    void onStarted() override;
    void onDestroyed() override;
    virtual void Initialize();
    void OnBattleInitialize();
    void SetDontDestroyOnLoad(bool enable);
    bool RemoveActiveBuff(bool isBuff, int count);
    virtual void OnAttackEnd() { Attacking = false; }
    void SetTagParty();
    void InitTutorialFlags();

    bool bInit = false;
    bool bSaveDontDestroyOnLoad = false, bDontDestroyOnLoad = false;
    bool leaderApplied = false;
    bool summon_NoLeaderBuff = false, summon_Hero = false, charm_summon_Hero = false;
    bool heroChoiceNotApply = false; // the screen doesn't highlight the unit when the player chooses a target

    // ---- States (UnitStates.cpp, UnitWalks.cpp, UnitFights.cpp, UnitControls.cpp, NextStep.cpp) ----

    Routine state;
    Name curStateName, prevStateName; // names of the state functions below
    Name LastStateName; // like curStateName, but changes only when the new state begins to run
    std::string lastTrace;

    void SetState(Routine next);
    // Ends the current state and starts another one. Write co_await EndAndStart(DoNextAI()): the next lines don't run.
    [[nodiscard]] FrameWait EndAndStart(Routine next) {
        SetState(std::move(next));
        return nextFrame();
    }
    Name StateName() const { return curStateName; }
    Name PrevStateName() const { return prevStateName; }
    bool IsHit() const { return curStateName == "Hit"; }
    Task<> AI(); // the loop that runs the unit's state, for example Idle()
    void Trace(std::initializer_list<std::string_view> words); // writes to the log, if the battle has AILogEnable
    void onFrame() override;
    void onPhysicsStep() override;

    virtual Routine Idle();
    virtual Routine WaitEnemies();
    virtual Routine SetNextAI();
    virtual Routine DoNextAI();
    virtual Routine Attack(Ref<Object> Target);
    virtual Routine Stone();
    virtual Routine Hit(HitInfo info);
    virtual Routine Groggy();
    virtual Routine Sleep();
    virtual Routine Frozen();
    virtual Routine AirHold();
    virtual Routine MoveTarget(Ref<Object> Target);
    virtual Routine MoveTargetPos(Vector3 Target);
    Routine MoveTargetPosMulti(std::vector<Vector3> Targets);
    Routine WaitMyTurn();
    Routine WaitAllReady();
    Routine BackToStart();
    Routine FirstGoInside();
    Routine GoInside();
    Routine ReadyToWave(Vector3 Dest, Vector3 LookDir);
    Routine BackToEnd();
    Routine MoveNextStage();
    Routine EscapeJam();
    Routine AttackDelay(float times);
    Routine Fear();
    Routine Victory(bool bHasNextStage);

    // The state functions above call these functions as their steps.
    void TakeWavePlace();
    Routine Die();
    Routine FallApart(); // the unit dies, and DestructionObject replaces its body
    Routine DieInOwnWay(); // the unit dies with the animation DeathAnimName
    Routine WaitForFall();
    Routine StandUp();
    Routine BeThrown(HitInfo info);
    Routine BeKnockedDown(HitInfo info);
    Routine Flinch(HitInfo info);
    Routine WaitForAISeconds(float goalTime);
    Routine WaitForAnimState(std::string State, float timeout = std::numeric_limits<float>::max());
    Routine WaitForAnimLength(float Length, float timeout = std::numeric_limits<float>::max());
    float GetCurrentAnimatorStateInfo_Length() const;

    void SetFreeze(float seconds, bool replace); // stops the animation; only `replace` can shorten an earlier stop
    bool StayMode() const { return bStayMode; }
    void SetStayMode(bool on);
    bool AutoSkillMode() const;
    void OnVictory(bool bHasNextStage);
    void OnNextStage();
    void OnWave(float direction); // direction of the next wave, in twelfths of a full turn
    virtual void OnSkillButton(int slot);
    void OnTutorialControl(const std::string& event, const std::string& argument);
    void SetBackToEnd();
    void SetBackToEndLast();
    bool IsCompleteBackToEnd() const { return bBackToEndComplete; }
    void EndInteractionCam();
    bool CheckFallDown();
    virtual bool CheckHPRate(float rate, uint32_t damage);
    virtual void CheckSpecialTime(float now);
    virtual bool IsRecovery() const { return false; }
    void onContactEnter(Collider& other) override;
    void onContactStay(Collider& other) override;
    void onContactLeave(Collider& other) override;

    float curAttackCountMotion = -1; // index of the last attack animation
    bool bNewCrush = true;
    bool bHitMotion_Die = false, bHitMotion_Crush = false, bHitMotion_Hit = false;
    bool bReadyToWave = false, bWaitMonsterIn = false;
    Vector3 WaitLookDir;
    float WaveDirection = 0;
    bool ignoreStartPosition = false;
    Vector3 StartPosition;
    Quaternion StartRotation;
    bool bStartWalking = false;
    bool IsReady() const { return !bStartWalking; }
    float FreezeTime = 0; // battle time until which the animation stands still
    float lastAttackTime = 0;
    bool Attacking = false;
    bool IsFallDown = false;
    bool bStayMode = false; // the unit casts no skills automatically
    float StayModeTime = 0;
    bool bBackToEndComplete = false, bReserveBackToEnd = false;
    float animSpeed = 1;
    float dotDamageTime = 0, dotHealTime = 0;
    Ref<SoundSource> footstep; // sound of steps while the unit runs to the next zone
    bool bIgnoreCollider = true;
    bool bTutorialControl = false;
    bool bTutorialAllowMove = false, bTutorialAllowAttack = false, bTutorialAllowHeal = false;
    bool bTutorialAllowSkill = false, bTutorialUndead = false;
    float reviveTime = 0;
    bool reviveNoDamage = false;
    bool bSkillPlayer = false; // a summoned unit that casts by itself

    // ---- Skills ----

    bool IsPlayingSkill() const;
    bool IsPlayingCinematicSkill() const;
    bool CanUseSkill() const;
    bool IsKeptFromSkills() const; // a status keeps the unit from casting, or it is dead
    // Whether this hero can't die yet, because he first has to cast or receive a skill that the player has ordered
    // (HelpOnTheWay.h).
    bool IsKeptAlive() const;
    bool AwaitsCure() const; // a skill will soon remove this hero's debuffs, so a bomb on him doesn't explode yet
    bool IsSummonAutoSkill() const { return bSkillPlayer; }

    // ---- Targets and orders (UnitTargets.cpp) ----

    Ref<Object> attackTarget; // whom the unit strikes or heals now
    Ref<Object> selectedTarget; // whom the player or the unit's last skill has chosen
    Ref<PlayerController> LastAttacker; // who has hit the unit last; after its death, who has killed it
    Ref<Object> LastAggroTarget;
    Ref<PlayerController> LastAggroUnit; // PlayerController of LastAggroTarget
    int LastAggroValue = 0;
    // Seconds for which the unit still prefers LastAggroTarget. They only pass while that target walks.
    float LastAggroTime = 0;
    int aggroResetCount = 0;
    int AggroValue = 0;
    bool IgnoreAttackTarget = false;
    bool bCanAutoSelection = true;
    bool stat_NonTarget = false;
    float InvisibleRemainTime = 0; // battle time until which the unit is invisible

    Object* SearchTarget() const; // the next target to strike or heal; null: nobody (NextStep.cpp)
    Object* FindNearestEnemy(int* outside = nullptr) const; // `outside`: number of enemies who haven't arrived yet
    bool IsInAttackRange(const PlayerController& unit) const;
    virtual bool CanBeAttack(const Object* target) const;
    virtual void SelectTarget(Object* target);
    virtual bool CanMove() const;
    void SelectTargetPos(Vector3 point);
    void SelectTargetPosMulti(std::vector<Vector3> points, Object* target);
    void TryAggroTarget(Object* target, bool force);
    void OnAggro(Object* target);
    void OnSkillAggro(Object* target);
    void ResetAggroTarget() { KeepAggroTarget(nullptr); }
    void KeepAggroTarget(Object* target);
    Object* AggroTarget() const;
    Object* WantedTarget() const;
    bool IsInvisible() const;
    bool IsNonTarget() const { return stat_NonTarget; }
    float pick_radius() const;

    // ---- Movement (UnitMovement.cpp) and geometry (UnitGeometry.cpp) ----

    bool bMoveState = false;
    float MoveAccumulate = 0;
    Ref<Object> moveTarget; // to whom the unit walks
    Vector3 moveTargetPos;
    float dest_goal_range = 0.5f;
    float walksSince = 0; // battle time at which the current walk began
    bool ignore_obstacle = false;
    bool DrawDebugPath = false; // the MoveManager draws the paths that it compares
    bool bDrawDebugLine = false; // draws the unit's path in MoveFixedUpdate()
    bool ManualDeltaPositionMode = false; // a state or skill moves the unit, so walks and animations must not
    float AttackMove = 1, HitPower = 1, ForceHitPower = 0;
    Vector3 facedWay; // direction to the target when the unit last faced it exactly
    Quaternion facing; // the unit's rotation when it last faced its target exactly
    float JumpPower = 0;
    bool bJump = false;
    float moveDelta_multiply = 1;
    bool bIgnoreRootMotionCollision = false;
    Vector3 ForcePushPower;
    bool bForceLimit = false;
    sForcePushLimit ForceLimitInfo;
    Quaternion DesiredRotation;
    float DesiredRotationTime = 0;
    float _move_radius = 0;
    bool bAbleMove = true;
    bool bReservedMove = false, bReservedMoveMulti = false;
    Ref<Object> ReservedMoveTarget;
    Vector3 ReservedMovePos;
    std::vector<Vector3> ReservedMoveMulti;

    void onRootMotion(Vector3 moved) override;
    void UpdateDeltaPosition(Vector3 moved); // applies the movement of attack, hit and skill animations
    void MoveInitialize();
    virtual void SetPushPower(Vector3 power, bool limit);
    void SetPushPowerInfo(const HitInfo& hit);
    Vector3 GetPushPower() const { return ForcePushPower; }
    // Pushes move the unit no farther than the point. `right`: 1 for a push towards larger x, 2 towards smaller x, 0
    // for no movement along x. `up` is the same for z.
    void SetForceLimitPos(Vector3 point, int right, int up);
    void SetRotation(Quaternion rotation); // turns about the up axis only
    void SetRotation(Vector3 point);
    void SetDesiredRotation(Quaternion rotation);
    void SetDesiredRotation(Vector3 point);
    void SetForceRotation(eForceDirection direction, Vector3 point);
    float move_radius() const { return _move_radius; }
    virtual Vector3 RefreshReachedDestTarget(Vector3 destination);
    virtual bool ReachedDestTarget(Vector3 destination, float range);
    Vector3 GetFormationPosition(Vector3 centre, Vector3 direction) const;
    Vector3 LandPosition() const; // position on the ground: y is 0
    Vector3 WantedDir() const;
    Vector3 WantedOutsideDir() const;
    bool InGround() const;
    float RemainBackward() const; // metres from the unit to the nearest edge of the ground
    bool IsMove() const;
    bool ForceMoveState() const;
    void SetFloorCondition(BATTLE_FLOOR_CONDITION condition);

    // Moves a unit that has no MoveManager by one step of its walk, past other units. Call it in each physics step.
    void MoveFixedUpdate();
    bool MoveLowPriority(const Object& other) const; // the other unit has the right of way
    void OnMoveCollide(Object* other);

    void LimitMove(Vector3 point); // moves the unit, but not beyond the edge of the ground or into blocked areas
    void StepTo(Vector3 point); // like LimitMove, but not into an area where a strike is announced (StruckPlaces.cpp)
    void LimitTeleportPos(Vector3 point);
    using Ignored = std::vector<const Object*>;
    // Returns the units that this unit would overlap at `point`, except those in `ignore`. The result is valid until
    // the next call.
    const std::vector<PlayerController*>& GetCollideObstacle(Vector3 point, const Ignored& ignore,
                                                             float scale = 1) const;
    const std::vector<PlayerController*>& GetCollideObstacle(Vector3 point, float scale = 1) const;
    const std::vector<PlayerController*>& CheckPointForCircles(Vector3 point, const Object* ignore) const;
    // Appends to `list` all living units with these tags that others have to walk around, except those in `ignore`.
    static void GetObstaclesByTags(std::initializer_list<Name> tags, const Ignored& ignore,
                                   std::vector<PlayerController*>& list);
    bool CheckIntersectLineCircle(Vector3 start, Vector3 end, float radius, const Ignored& ignore) const;
    Vector3 CheckAllIntersectLineCircle(Vector3 start, Vector3 destination, const Ignored& ignore, bool bLeft,
                                        int depth, float ahead) const;

    // ---- Stats with statuses and modifiers (UnitStats.cpp) ----

    std::vector<Shared<Modifier>> modifiers;
    void AddModifier(Shared<Modifier> modifier);
    void RemoveModifier(const Shared<Modifier>& modifier);

    virtual float ModifyRunSpeed(float speed);
    virtual float ModifyBackSpeed(float speed);
    virtual float ModifyAnimSpeed(float speed);
    virtual float ModifyActiveTime(float seconds);
    virtual int ModifyDEF(int defence);
    virtual float ModifyAttackSpeed(float speed);
    virtual int ModifyHealAmount(int amount);
    virtual float ModifyRecoveryRate(float rate);
    int ModifyDotHeal(int heal);
    int HP() const { return characterInfo->HP; }
    int AttackPoint();
    int DefPoint() { return ModifyDEF(characterInfo->DEF); }
    float Resist();
    float HitRate();
    float RecoveryRate();
    float CRI_RATE();
    float CRIDMG_RATE();
    int Critical(int amount); // the damage or heal of a critical hit

    // ---- Attacks (UnitAttacks.cpp) ----

    // The next shot is a stronger one: it uses the template of the unit's PassiveStack.
    bool bStackPassive = false;
    OrderedMap<std::string, std::vector<Ref<PlayerController>>> modifierAttack_MultiTarget;

    virtual void OnAttack(int nType); // called when the animation of a plain attack strikes
    // Returns the hit with elements, critical hits and chance applied. A passive skill can make it strike others, too.
    virtual HitInfo ModifyAttack(HitInfo hit, bool bHeal);
    // Sends the same hit to these further targets.
    void SetModifierMultiTarget(const HitInfo& hit, const std::vector<Ref<PlayerController>>& targets);
    bool IsInAreaAttackRadius(const Object* target) const;
    bool CheckAccuracy_Crush(float accuracy, bool dontDisplay); // returns true if the unit resists

    // ---- Hits, damage, healing and death (UnitHits.cpp, UnitHealth.cpp) ----

    float dieCheckTime = 0;

    // Sent as a message, which other components of the unit receive, too: search for OPERATIONS with OnHit.
    virtual void OnHit(HitInfo hit);
    // The world boss loses at most DamageLimit() hit points by each hit; 0: no limit.
    virtual bool IsWorldBoss() const { return false; }
    virtual int DamageLimit() const { return 0; }
    virtual HitInfo ModifyHit(HitInfo hit);
    bool TakesNoCriticalHits() const; // a passive skill prevents critical hits, except by bosses (PassiveScript.cpp)
    virtual bool HitMotionFilter(const HitInfo& hit);
    virtual void SetHitState(HitInfo hit, bool forceHitMotion);
    virtual void OnAllyHit(HitInfo hit);
    void React(HitInfo hit);

    int OnDamage(const HITReportInfo& report, const DamageOptions& how); // returns the damage after all protections
    virtual void LoseHitPoints(const HITReportInfo& report, int& total, const DamageOptions& how);
    virtual void OnUseDamage(int damage); // subtracts the hit points that a skill costs
    bool NoDamage() const;
    void OnHeal(HITReportInfo report) { OnHeal(report, true); }
    void OnHeal(const HITReportInfo& report, bool useDisplay);
    virtual void UpdateDotDamage();
    virtual void SetDotDps(EffectType type, int& hp, int damageValue);
    void PreDead();
    void OnPreDead();
    void SetDead();
    void SetDeadTimer(float seconds);
    void OnDeadTimer();
    void SetDie(Object* killer);
    void OnDieDamage(const HITReportInfo& report, bool useDisplay);

    // ---- Statuses (UnitStatuses.cpp) ----

    int ImmuneFlags = 0; // bits of ImmuneType
    StatusEffectManager Status{this};
    OrderedMap<EffectType, Ref<Object>> EffectStatus; // objects that show the statuses on the unit's body
    std::vector<Ref<Object>> EffectMarkQueue; // templates of marks that still have to appear over the unit
    int EffectMarkIndex = 0;
    float EffectMarkQueueTime = 0;

    bool Has(EffectType type) const { return Status.IsActive() && Status[type].isActive; }
    bool IsGroggy() const { return !IsDead() && Has(EffectType::Stun); }
    bool IsSleep() const { return !IsDead() && Has(EffectType::Sleep); }
    bool IsFrozen() const { return !IsDead() && Has(EffectType::Frost); }
    bool IsStone() const { return !IsDead() && Has(EffectType::Stone); }
    bool IsAirHolding() const { return !IsDead() && Has(EffectType::AirHold); }
    bool IsFear() const { return Has(EffectType::Fear); }
    bool IsPreventMove() const { return IsGroggy() || IsSleep() || IsFrozen() || IsStone() || IsAirHolding(); }

    // Gives the unit a status for some seconds. Returns false if it gets none, for example because it is immune.
    bool ActiveStatus(Ref<PlayerController> attacker, EffectType type, float amount, float seconds,
                      const StatusOptions& how = {});
    // Gives the unit a status that no resistance or immunity can prevent.
    bool SetChangeDebuffStatus(Ref<PlayerController> attacker, EffectType type, float amount, float seconds);
    void StatusProcess(float seconds);
    void PlayEffect(EffectType type, float duration);
    bool CheckApplyEffect(EffectType type, float time, float& outTime, float accuracy, bool dontDisplay);
    int CheckAccuracy(float accuracy, bool dontDisplay);
    static void BuffCheckType(EffectType type, bool& check, int& kind);
    bool IsImmune(ImmuneType type) const;
    // Whether the unit is immune now because nothing may stop the skill that it announces or casts (BlowStopping.cpp).
    bool IsBraced(ImmuneType against) const;
    void BecomeImmune(ImmuneType type) { ImmuneFlags |= static_cast<int>(type); }
    bool IsImmune(EffectType type) const;
    static ImmuneType ConvertImmuneType(EffectType type);
    void OnStatusEnd(StatusEffectManager::Status entry);
    void Burst(const StatusEffectManager::Status& bomb); // makes a bomb on this unit explode (BroughtBomb.cpp)
    void OnStatusAmountChanaged(StatusEffectManager::Status entry);
    std::vector<StatusEffectManager::Status> StealBuff(float count, bool isBuff);
    std::vector<StatusEffectManager::Status> ShearDebuff(float count);
    int ChangeBuff(float count);
    int ChangeDebuff(float count);
    void AddActiveBuffTime(bool isBuff, float seconds);
    std::vector<StatusEffect> GetActiveBuffInstants(bool) const { return {}; } // always empty, use Status
    virtual HitInfo SetSpecialStatusEffect(HitInfo hit);
    virtual void OnInvisible(float seconds);
    void OnInvisibleEnd();
    virtual void UnInvisible();
};

} // namespace game
