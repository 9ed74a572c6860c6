#pragma once

#include <functional>
#include <limits>
#include <span>
#include <string>
#include <vector>

#include "client/battle/statuses/HitInfo.h"
#include "client/battle/statuses/StatusEffectManager.h"
#include "client/data/Enumerations.h"
#include "client/data/Row.h"
#include "engine/core/Routine.h"

namespace engine {
class Animator;
class Collider;
} // namespace engine

namespace game {

class Battle;
class BattleDisplay;
class PlayerController;
struct CHeroSkillLevelData;
struct CSkillDesc;

// An active skill, as a component of its unit. Each kind of skill is a class of its own. All its fields can be set by
// name from the rows of the skill's levels.
class Skill : public Component {
public:
    using EffectType = game::EffectType;
    MEMBER_ENUM(TargetType, Enemy, Team, All);
    MEMBER_ENUM(InteractionType, None, Character);
    MEMBER_ENUM(AmountBaseType, None, AttackPoint, DefPoint, HP, HPTarget, HPMaximum, HPTargetMaximum, ATKFixedDamage);
    MEMBER_ENUM(AddStatusWhenType, None, Critical, RemoveBuff, RemoveDebuff, Venom, Poison, Fear, Addicted, Frost,
                Sleep, Stun, MoveSpeedDown, AttackSpeedDown, Kill, AttackPointDown, AttackPointUp, CriticalUp, Buff,
                Unconditional);
    MEMBER_ENUM(AddStatusType, None, AddAnimation, IgnoreDef, Critical, Explosion, StatusEffect, InvaildReflection,
                BuffSteal, DeBuffShare, BuffChange, DeBuffChange, AddAmount);
    enum class eSkillType { NONE, eSKILL_HEAL, eSkill_ChainTeamContinue, eSkill_ChainEnemyContinue };
    // Returns whether it decides; the answer goes to the last argument.
    using Delegate_FilterAllowApply = std::function<bool(PlayerController& unit, EffectType type, bool& result)>;

    int Slot = 0;  // actives count from 0
    int Level = 1;
    std::string AnimName; // empty: strikes once, at once
    bool IgnoreRootMotionCollision = false;
    bool TrackingTarget = false;
    bool UseCinematicSlomo = false;
    float Cost = 1;   // seconds of the gauge
    float HPCost = 0; // share of the HP
    bool Certain = false; // a sign announces this blow, and from then on nothing stops the caster: BlowStopping.h
    InteractionType Interaction = InteractionType::Character;
    int TargetCount = 1; // 0: all
    float Range = 1;     // 0: any distance
    float Radius = 2;    // 0: everywhere
    int Degree = 360;
    bool UseAbsoluteDegree = false;
    int AbsoluteDegree = 0;
    float Amount = 1;
    AmountBaseType AmountBase = AmountBaseType::None;
    EffectType Status1_Type{}, Status2_Type{}, Status3_Type{};
    float Status1_Rate = 1, Status2_Rate = 1, Status3_Rate = 1;
    float Status1_Amount = 1, Status2_Amount = 1, Status3_Amount = 1;
    float Status1_Duration = 5, Status2_Duration = 5, Status3_Duration = 5;
    AddStatusWhenType AddStatusWhen{}; // the condition of the extra effect
    AddStatusType AddStatus{};
    float AddStatusRate = 1, AddStatusAmount = 1;
    std::string AddStatusAnimID, AddStatusAnimName;
    EffectType AddStatusEffectType{};
    float AddStatusEffectRate = 1, AddStatusEffectAmount = 1, AddStatusEffectDuration = 5;

    // ---- Description and gauge (Skill.cpp) ----

    virtual TargetType Target() const { return TargetType::Enemy; }
    virtual void ApplySkillData(const CHeroSkillLevelData& row,
                                const std::vector<std::pair<std::string, std::string>>& extra = {});
    virtual std::string GetName() const;
    virtual std::string GetDesc() const;
    std::string GetPlainDesc() const; // while the player chooses its target: without numbers
    Row<CSkillDesc> GetSkillDesc() const; // null without texts
    bool IsKind(std::string_view name) const { return className() == name; } // exactly this class
    virtual void ApplyShootBone(Object& model) {} // the skill has moved to another model: its parts must, too
    static void MoveTo(Object& model, Ref<Object>& part); // to the part of the same name, if there is one
    PlayerController* Owner() const { return owner.get(); }
    bool EnoughCost() const { return Cost <= skillTime; }
    float RemainTime() const;
    bool IsNearlyCharged() const { return RemainTime() <= 1.5f; } // whoever touches it wants it now
    float GetSkillRate() const { return -Cost; } // the order of automatic casts
    void SetSkillTime(float t);
    void ForceMaxSkillCost() { skillTime = Cost; }
    static Battle* battle();

    void onCreated() override;
    void onStarted() override;
    void onSceneLoaded(const std::string& scene) override;
    void onFrame() override;
    void onLateFrame() override;

    bool Waiting = false; // the player holds it back
    float castAt = 0; // battle time of the last cast; 0: never
    bool castByAuto = false; // that one: nobody has chosen its moment
    bool hasStruck = false; // that one has reached its first blow
    float unused = 0; // seconds since then for which the unit could have cast it
    int taken = 0; // health, by all its hits in this fight
    bool bSetOnZoneLoaded = false;
    float skillTime = 0; // the gauge
    Ref<PlayerController> owner;
    Ref<Animator> animator;
    eSkillType skillType{};

    // ---- The cast (SkillCast.cpp) ----

    bool DoSkill(bool automatic);
    void Aim(); // at whom the player means, or lets him choose
    void SelectedSkillInteraction(const std::vector<Object*>& picked);
    virtual bool AutoSelect();
    // Already when a sign announces it, and then again whether it is still the same one. Null: the AI chooses.
    virtual PlayerController* OwnChoice(PlayerController* before) const { return nullptr; }
    PlayerController* AimedTarget(); // of a single one: whom the caster is busy with, if he can be struck
    PlayerController* KnownTarget() const; // whom the caster is busy with, alive and on the side that it aims at
    // Where one that nobody aims strikes: beside him. A taunt goes to the nearest who is awake if its caster fights nobody.
    PlayerController* UnaimedTarget() const;
    bool Taunts() const { return IsKind("Skill_Attack") && HasStatus(EffectType::Aggro); }
    std::vector<PlayerController*> FindTargets(bool ignoreTargetCount, bool includeInvisibleTeam, bool insideArea);
    std::vector<PlayerController*> FindCharacters(Name tag, bool excludeDead, bool insideArea) const;
    bool IsInRange(const PlayerController& unit) const;
    virtual void DoSkillState();
    virtual void SkillPlay();
    virtual bool Walks() const { return true; } // to its target, before it begins
    virtual bool Jumps() const { return !Walks(); } // to where it strikes, whatever lies on the way
    // After its first blow, as long as its action lasts.
    virtual bool StrikesOn() const { return AddStatus == AddStatusType::AddAnimation; }
    virtual bool HasShownAll() const { return hasStruck && !IsPlaying(); } // that the last cast does
    virtual Routine SkillMove();
    virtual Routine SkillAction();
    virtual void OnSkillAttack(int impact);
    virtual void OnSkillCancel();
    virtual void OnSkillStop() {}
    virtual void DeleteHero_EndSkill() {}
    bool IsPlaying() const;
    bool IN_SKILL_ACTION() const;

    // Steps of an action.
    Routine PlayReady(std::string name); // most of this animation; nothing without a name
    Routine BeginAction(); // plays AnimName, or strikes at once without one
    Routine WaitForIdle(); // until AnimName is over
    void FadeTo(const std::string& name) const;
    FrameWait EndAction(); // co_await EndAction(); the unit goes on
    void JumpBehindTarget();
    Routine JumpAndAct(std::string readyAnimation); // the whole action of a unit that appears behind its target
    Object& Launch(const Object& shot, const Object* bone) const; // a copy of the shot at the bone or the body

    Object* SelectedTarget() const; // null without a target
    virtual void OnSkillTriggerEnter(Collider* other) {} // the unit touches something during a skill
    virtual void OnSkillTriggerStay(Collider* other) {}
    virtual void OnSkillTriggerExit(Collider* other) {}
    virtual void OnActionEnd() {} // the animation has played to its end

    Ref<PlayerController> target;
    bool inSkillAction = false;
    bool cinematic = false;

    // ---- What everybody sees of it before it strikes, and what stops it then (BlowStopping.h) ----
    struct AttackInfo { // a series of strikes on one place of the ground
        float StartTime = 0; // game time of the next strike
        Vector3 Position, Forward;
        Vector3 Row; // the direction of a row of places that belong together; zero: it stands alone
        int AttackCount = 0; // strikes so far
        Ref<Object> Impact; // the effect of its hits
        float EffectTime = 0; // game time at which its place is marked
        bool isMarked = false;
        Ref<Object> mark;
    };
    virtual std::span<const AttackInfo> Series() const { return {}; } // that it has called down, and are not over
    virtual bool LeavesTime() const { return false; } // for an answer, from the mark until the first strike
    virtual bool WaitsInSight() const { return false; } // so that a skill can stop it in time
    virtual bool IsAboutToJump() const { return false; }
    virtual float SeenFor() const { return 0; } // seconds from its beginning in which something stops it
    virtual bool IsBrewed() const { return false; } // prepared for seconds, in sight of everybody
    virtual bool IsBrewing() const { return false; }
    virtual float BrewsFor() const { return 0; } // seconds that are left of it
    virtual bool YieldsTo(const PlayerController& hero) const { return false; } // to his blow
    // Seconds for which a foe rather waits with it, since it would be in vain now. 0: it would not (SkillInVain.cpp).
    virtual float WaitsForUse() const;
    static constexpr float untilUseful = std::numeric_limits<float>::infinity();

    // ---- Hits (SkillHits.cpp) ----

    struct Area {
        Vector3 centre;
        float reach = 0; // 0: everywhere
    };
    virtual Area AreaOfBlow(const PlayerController& at) const; // if it was cast at this unit now
    virtual bool Pierces() const { return false; } // it also strikes whoever is on the way of its shot
    virtual bool IsInRadius(const PlayerController& unit) const;
    bool IsInRadius(const PlayerController& unit, Vector3 centre, Vector3 direction) const;
    static bool IsInRadius(Vector3 position, float radius, Vector3 centre, Vector3 direction, float areaRadius,
                           int degree);
    virtual float GetAmount(const PlayerController* unit);
    static float GetAmount(PlayerController& caster, const PlayerController* unit, float amount, AmountBaseType base);
    virtual HitInfo MakeHitInfo(PlayerController& unit);
    bool GetStatusType(EffectType type, float& rate, float& amount, float& duration) const;
    virtual bool HasStatus(EffectType type) const;
    virtual void OnVictimDamage(HitInfo hit);
    void Heal(PlayerController& unit, int amount, bool mayBeCritical);
    Object* HitEffect(int impact) const; // the template of a blow, or null
    void ShowHitEffect(const PlayerController& unit, int impact) const;
    // Holds the units of a search, since each blow may end others.
    static std::vector<Ref<PlayerController>> Held(const std::vector<PlayerController*>& units);
    static void AbsrobBlood(PlayerController& caster, PlayerController& unit, int damage);

    // ---- Statuses and extra effects (SkillStatuses.cpp) ----

    void AddSkillEffects(PlayerController& unit);
    void AddSkillEffect(PlayerController& unit, EffectType type, float rate, float amount, float duration);
    bool AddStatusEffects(PlayerController& unit, bool finalDamage, int damage);
    bool AddStatusEffect(PlayerController& unit, EffectType type, float rate, float amount, float duration,
                         bool finalDamage, int damage);
    virtual bool FilterAllowApply(PlayerController& unit, EffectType type, bool& result) { return false; }
    virtual void UpdateAddStatusCondition(PlayerController& unit, eSkillType type);
    virtual void PostApplyAddStatus(PlayerController& unit);

    static void AddSkillEffect(PlayerController& caster, Skill* skill, PlayerController& unit, TargetType side,
                               EffectType type, float rate, float amount, float duration,
                               const Delegate_FilterAllowApply& filter = {});
    static bool AddStatusEffect(PlayerController& caster, PlayerController& unit, float baseAmount, AmountBaseType base,
                                TargetType side, EffectType type, float rate, float amount, float duration,
                                const Delegate_FilterAllowApply& filter, bool dontDisplay, bool finalDamage,
                                int damage);

    static bool IsAllowApply(const PlayerController& caster, PlayerController& unit, TargetType side, EffectType type,
                             const Delegate_FilterAllowApply& filter);
    // What acts at once. Without a skill it comes from a passive.
    static void RecoveryCost(const Skill* skill, PlayerController& unit, float seconds);
    static void InterruptCost(float accuracy, PlayerController& unit, float seconds);
    static void InterruptCost(PlayerController& caster, PlayerController& unit, float seconds);
    static void AddDurationBuff(PlayerController& unit, float seconds);
    static void AddDurationDebuff(float accuracy, PlayerController& unit, float seconds);
    static void AddDurationDebuff(PlayerController& caster, PlayerController& unit, float seconds);
    static void RemoveBuff(Skill& skill, PlayerController& unit, int count);
    static bool RemoveBuff_Passive(float accuracy, PlayerController& unit, int count); // whether any ended
    static void RemoveDebuff(Skill* skill, PlayerController& unit, int count);
    static bool HandOver(PlayerController& caster, PlayerController& unit, const StatusEffectManager::Status& status,
                         bool dontDisplay);
    static bool ImmuneCheckAndDisplay(PlayerController& unit, ImmuneType type);

    bool readyAddStatusCondition = false;
    bool postAddStatus = false; // the extra effect is spent for this cast
    std::vector<StatusEffectManager::Status> shareDebuff;
    std::vector<uint32_t> applyTarget_Hash;

private:
    bool IsInState() const;
    void EndCinematic();
    bool IsReplaced() const; // the extra animation plays, with a status of its own
    bool IsOpenFor(const PlayerController& unit) const;
    bool MeetsCondition(PlayerController& unit) const;
    void ApplyExtraEffect(PlayerController& unit);
    void ApplyExtraStatus(PlayerController& unit);
    void Explode(PlayerController& unit);
    void StealBuff(PlayerController& unit);
    void DebuffShare(PlayerController& unit);
    void BuffChange(PlayerController& unit);
    void DebuffChange();
    bool MayTakeFrom(PlayerController& unit);
    void Give(PlayerController& unit, const StatusEffectManager::Status& entry);
};

} // namespace game
