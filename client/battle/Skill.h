#pragma once

// From the touch on a skill to the number over the victim's head, with paths in the folder client. The table of names
// in client/README.md explains those that mislead.
//   SkillButton::OnSubButton, OnSkill   battle_ui/hud/SkillButton.cpp   orders the cast, or shows why it can't begin
//   SkillButton::CastQueued             battle_ui/hud/SkillButton.cpp   only if the hero is busy or enemies are missing
//   Skill::DoSkill, Aim                 battle/skills/SkillCast.cpp     find the target, or let the player choose it:
//     UIBattleHUD::SetSkillInteraction  battle_ui/hud/HudTargeting.cpp  opens the choice
//     TargetTouch::Update               battle_ui/hud/TargetTouch.cpp   the player touches the target on the field,
//     UIBattleHUD::OnPressPortrait      battle_ui/hud/HudPortraits.cpp  or its portrait
//     UIBattleHUD::EndSkillInteraction  battle_ui/hud/HudTargeting.cpp  passes the target on, and closes the choice
//   Skill::SelectedSkillInteraction     battle/skills/SkillCast.cpp     gets the target, and begins if the hero is free
//   SkillOrders::Aimed, CastAimed       battle/orders/SkillOrders.cpp   keep the order until the hero can begin
//   Skill::DoSkillState, SkillMove      battle/skills/SkillCast.cpp     walks to the target, and waits for the charge
//   PlayerController::AI                battle/minds/UnitStates.cpp     runs each state of a unit, such as SkillMove
//   Skill::SkillPlay, SkillAction       battle/skills/SkillCast.cpp     play the animation, which sends OnSkillAttack
//   Skill_Attack::OnSkillAttack         battle/skills/Skill_Attack.cpp  sends OnHit to victims (each skill class does)
//   Skill::MakeHitInfo                  battle/skills/SkillHits.cpp     the damage of the hit, before any defence
//   PlayerController::ModifyAttack      battle/units/UnitAttacks.cpp    applies elements, critical hits and chance
//   ProjectileController::Touch         battle/units/ProjectileController.cpp  only for shots: sends OnHit on arrival
//   PlayerController::OnHit             battle/units/UnitHits.cpp       applies defence and shield; finally calls React
//   PlayerController::OnDamage          battle/units/UnitHealth.cpp     applies other protections; takes the hit points
//   UIBattleHUD::OnDamage               battle_ui/hud/HudTexts.cpp      shows the number; a small hit may show none

#include <functional>
#include <limits>
#include <optional>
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

// Changes whom Skill::FindTargets returns.
struct TargetSearch {
    bool ignoreTargetCount = false; // all units, not only TargetCount of them
    bool includeUnreadyTeam = false; // also allies that are not initialised yet (bInit)
    bool onlyInside = false; // without units that still walk into the scene
};

// An active skill, as a component of its unit. Each kind of skill is a derived class. A column of HeroSkillData sets
// the field of the same name. During a cast, the animation sends "OnSkillAttack" each time that it strikes. A monster's
// skill is also called a blow. Often a sign, an icon over the monster, announces it, so that the player can stop it
// (folder blows).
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
    // Sets `result` to whether a unit gets a status. Returns false to leave that decision to the usual rules.
    using Delegate_FilterAllowApply = std::function<bool(PlayerController& unit, EffectType type, bool& result)>;

    int Slot = 0; // 0: the first active skill
    int Level = 1;
    std::string AnimName; // animation of the cast; empty: the skill strikes once, immediately
    bool IgnoreRootMotionCollision = false;
    bool TrackingTarget = false;
    bool UseCinematicSlomo = false;
    float Cost = 1; // seconds until the skill is charged
    float HPCost = 0; // share of his hit points that the caster pays
    bool Certain = false; // once a sign has announced the skill, nothing can stop the caster: BlowStopping.h
    InteractionType Interaction = InteractionType::Character;
    int TargetCount = 1; // 0: all
    float Range = 1; // metres; 0: any distance
    float Radius = 2; // metres; 0: everywhere
    int Degree = 360;
    bool UseAbsoluteDegree = false;
    int AbsoluteDegree = 0;
    float Amount = 1;
    AmountBaseType AmountBase = AmountBaseType::None;
    EffectType Status1_Type{}, Status2_Type{}, Status3_Type{};
    float Status1_Rate = 1, Status2_Rate = 1, Status3_Rate = 1;
    float Status1_Amount = 1, Status2_Amount = 1, Status3_Amount = 1;
    float Status1_Duration = 5, Status2_Duration = 5, Status3_Duration = 5;
    // The extra effect: `AddStatus` happens when `AddStatusWhen` is met.
    AddStatusWhenType AddStatusWhen{};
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
    std::string GetPlainDesc() const; // short text without numbers, read while choosing a target
    Row<CSkillDesc> GetSkillDesc() const; // null: the skill has no texts
    bool IsKind(std::string_view name) const { return className() == name; } // exactly this class, not a derived one
    virtual void ApplyShootBone(Object& model) {} // called for a costume: the skill has to use the parts of this model
    static void MoveTo(Object& model, Ref<Object>& part); // sets `part` to the model's part of the same name, if any
    PlayerController* Owner() const { return owner.get(); }
    bool EnoughCost() const { return Cost <= skillTime; } // the skill is charged
    float RemainTime() const;
    // Whether the player can already order the cast. The caster then waits until the skill is charged.
    bool IsNearlyCharged() const { return RemainTime() <= 1.5f; }
    float GetSkillRate() const { return -Cost; } // automatic casts prefer the skill with the lowest value
    void SetSkillTime(float t);
    void ForceMaxSkillCost() { skillTime = Cost; }
    static Battle* battle();

    void onCreated() override;
    void onStarted() override;
    void onSceneLoaded(const std::string& scene) override;
    void onFrame() override;
    void onLateFrame() override;

    bool Waiting = false; // the player has taken the skill away from Auto, to cast it himself later: IsLeftToPlayer
    // Whether Auto leaves the skill to the player, who saves it for later or has already ordered it (SkillOrders.h).
    bool IsLeftToPlayer() const;
    float castAt = 0; // battle time of the last cast; 0: never
    bool castByAuto = false; // Auto has started the last cast, not the player
    bool hasStruck = false; // the last cast has struck at least once
    float unused = 0; // seconds for which the skill could have been used since its last cast
    int damageDealt = 0; // in this battle
    bool bSetOnZoneLoaded = false;
    float skillTime = 0; // charge of the skill in seconds, see Cost
    Ref<PlayerController> owner;
    Ref<Animator> animator;
    eSkillType skillType{};

    // ---- The cast (SkillCast.cpp) ----

    enum class CastAnswer {
        Accepted, // the cast begins, or the player first has to choose a target
        Refused,
        TryAgain, // the target is out of range, and a status keeps the caster from walking
    };
    CastAnswer DoSkill(bool automatic); // orders a cast. `automatic`: Auto orders it, not the player or a monster's AI
    void Aim(); // casts the skill if its target is clear, or lets the player choose a target
    // Orders the cast at the first living unit of `picked`. Called when the player has chosen the target
    // (UIBattleHUD::EndSkillInteraction), or needn't choose it.
    void SelectedSkillInteraction(const std::vector<Object*>& picked);
    virtual bool AutoSelect();
    // Returns the target that this kind of skill wants; null: AI_Base chooses. Called in each frame from the
    // announcement until the cast, with the present target as `before`.
    virtual PlayerController* OwnChoice(PlayerController* before) const { return nullptr; }
    PlayerController* AutomaticTarget(); // target of an automatic cast: KnownTarget(), or a random unit
    PlayerController* KnownTarget() const; // the caster's present target; null if the skill can't aim at that unit
    // Returns the target of a skill that the player doesn't aim. This is KnownTarget() or, for a taunt without a known
    // target, the nearest enemy who is awake. Null: the skill strikes around its caster.
    PlayerController* UnaimedTarget() const;
    bool Taunts() const { return IsKind("Skill_Attack") && HasStatus(EffectType::Aggro); }
    // Returns the units that the skill may affect, at most TargetCount: first `target`, then random ones.
    std::vector<PlayerController*> FindTargets(TargetSearch search = {});
    std::vector<PlayerController*> FindCharacters(Name tag, bool onlyInside = false) const; // living units of one side
    bool IsInRange(const PlayerController& unit) const;
    virtual void DoSkillState(); // starts SkillMove()
    virtual void SkillPlay(); // empties the gauge, and starts SkillAction()
    virtual bool Walks() const { return true; } // the caster first walks to the target
    virtual bool Jumps() const { return !Walks(); } // the caster jumps to his target, over everything on the way
    // Whether the skill can strike again after the first time, until its action ends.
    virtual bool StrikesOn() const { return AddStatus == AddStatusType::AddAnimation; }
    virtual bool HasShownAll() const { return hasStruck && !IsPlaying(); } // all effects of the last cast have come
    virtual Routine SkillMove(); // walks to the target, waits until the skill is charged, and calls SkillPlay()
    virtual Routine SkillAction(); // plays the animation, which sends OnSkillAttack
    virtual void OnSkillAttack(int impact);
    virtual void OnSkillCancel();
    virtual void OnSkillStop() {}
    virtual void DeleteHero_EndSkill() {}
    bool IsPlaying() const;
    bool IN_SKILL_ACTION() const;

    // Steps of SkillAction().
    Routine PlayReady(std::string name); // plays the animation that comes before the cast; an empty name plays none
    Routine BeginAction(); // plays AnimName; without one, strikes immediately
    Routine WaitForIdle(); // waits until AnimName has ended
    void FadeTo(const std::string& name) const;
    FrameWait EndAction(); // ends the cast and starts the unit's next state; write co_await EndAction()
    void JumpBehindTarget();
    Routine JumpAndAct(std::string readyAnimation); // SkillAction() with a jump behind the target
    Object& Launch(const Object& shot, const Object* bone) const; // clones the shot at the bone; null: at the body

    Object* SelectedTarget() const; // null without a target
    virtual void OnSkillTriggerEnter(Collider* other) {} // called when the unit touches something during a cast
    virtual void OnSkillTriggerStay(Collider* other) {}
    virtual void OnSkillTriggerExit(Collider* other) {}
    virtual void OnActionEnd() {} // called when the animation has ended

    Ref<PlayerController> target;
    bool inSkillAction = false;
    bool cinematic = false;

    // ---- How strikes are announced, and what can stop them (BlowStopping.h) ----
    struct AttackInfo { // a series of strikes on one marked place of the ground
        float StartTime = 0; // battle time of the next strike
        Vector3 Position, Forward;
        Vector3 Row; // if several marked places form a row: the direction of that row; otherwise zero
        int AttackCount = 0; // strikes so far
        Ref<Object> Impact; // template of the effect that its hits show
        float EffectTime = 0; // battle time at which the place is marked
        bool isMarked = false;
        Ref<Object> mark;
    };
    virtual std::span<const AttackInfo> Series() const { return {}; } // strikes on the ground that are still to come
    virtual bool LeavesTime() const { return false; } // heroes can leave a marked place before the first strike
    virtual bool WaitsInSight() const { return false; } // stopping the caster now also cancels his Series()
    virtual bool IsAboutToJump() const { return false; }
    virtual float SeenFor() const { return 0; } // after a cast has begun, it can be stopped for this many seconds
    virtual bool IsBrewed() const { return false; } // the caster prepares this skill for some seconds, visibly
    virtual bool IsBrewing() const { return false; }
    virtual float BrewsFor() const { return 0; } // seconds until the preparation ends
    virtual bool YieldsTo(const PlayerController& hero) const { return false; } // this hero's hits stop the preparation
    // Returns the seconds for which a monster waits with this skill, because it would be useless now. 0: it is useful
    // (SkillInVain.cpp).
    virtual float WaitsForUse() const;
    static constexpr float untilUseful = std::numeric_limits<float>::infinity();

    // ---- Hits (SkillHits.cpp) ----

    struct Area {
        Vector3 centre;
        float reach = 0; // metres; 0: everywhere
    };
    virtual Area AreaOfBlow(const PlayerController& at) const; // the area that a cast at this unit would strike now
    virtual bool Pierces() const { return false; } // the skill's shot also strikes everybody on the way
    virtual bool IsInRadius(const PlayerController& unit) const;
    bool IsInRadius(const PlayerController& unit, Vector3 centre, Vector3 direction) const;
    static bool IsInRadius(Vector3 position, float radius, Vector3 centre, Vector3 direction, float areaRadius,
                           int degree);
    virtual float GetAmount(const PlayerController* unit);
    static float GetAmount(PlayerController& caster, const PlayerController* unit, float amount, AmountBaseType base);
    virtual HitInfo MakeHitInfo(PlayerController& unit);
    struct StatusValues {
        float rate = 0; // chance of the status, from 0 to 1
        float amount = 0, duration = 0;
    };
    // Returns the chance, strength and duration of a status that this skill causes. Empty: it doesn't cause the status.
    std::optional<StatusValues> GetStatusType(EffectType type) const;
    // Like GetStatusType(), but also empty if the status fails by chance: see `rate`.
    std::optional<StatusValues> DrawStatus(EffectType type) const;
    virtual bool HasStatus(EffectType type) const;
    virtual void OnVictimDamage(HitInfo hit);
    void Heal(PlayerController& unit, int amount, bool mayBeCritical);
    Object* HitEffect(int impact) const; // template of the hit effect with this number, or null
    void ShowHitEffect(const PlayerController& unit, int impact) const;
    // Returns references to the units that a search has found, since hitting one may remove others.
    static std::vector<Ref<PlayerController>> Held(const std::vector<PlayerController*>& units);
    static void AbsrobBlood(PlayerController& caster, PlayerController& unit, int damage);

    // ---- Statuses and extra effects (SkillStatuses.cpp) ----

    void AddSkillEffects(PlayerController& unit);
    void AddSkillEffect(PlayerController& unit, EffectType type, float rate, float amount, float duration);
    // `dealt`: the damage of the hit, if it is known already. The strength of the status Addicted depends on it.
    bool AddStatusEffects(PlayerController& unit, std::optional<int> dealt = {});
    bool AddStatusEffect(PlayerController& unit, EffectType type, float rate, float amount, float duration,
                         std::optional<int> dealt = {});
    virtual bool FilterAllowApply(PlayerController& unit, EffectType type, bool& result) { return false; }
    virtual void UpdateAddStatusCondition(PlayerController& unit, eSkillType type);
    virtual void PostApplyAddStatus(PlayerController& unit);

    static void AddSkillEffect(PlayerController& caster, Skill* skill, PlayerController& unit, TargetType side,
                               EffectType type, float rate, float amount, float duration,
                               const Delegate_FilterAllowApply& filter = {});
    static bool AddStatusEffect(PlayerController& caster, PlayerController& unit, float baseAmount, AmountBaseType base,
                                TargetType side, EffectType type, float rate, float amount, float duration,
                                const Delegate_FilterAllowApply& filter, std::optional<int> dealt);

    static bool IsAllowApply(const PlayerController& caster, PlayerController& unit, TargetType side, EffectType type,
                             const Delegate_FilterAllowApply& filter);
    // These effects act at once. `skill` is null if a passive skill causes them.
    static void RecoveryCost(const Skill* skill, PlayerController& unit, float seconds);
    static void InterruptCost(float accuracy, PlayerController& unit, float seconds);
    static void InterruptCost(PlayerController& caster, PlayerController& unit, float seconds);
    static void AddDurationBuff(PlayerController& unit, float seconds);
    static void AddDurationDebuff(float accuracy, PlayerController& unit, float seconds);
    static void AddDurationDebuff(PlayerController& caster, PlayerController& unit, float seconds);
    static void RemoveBuff(Skill& skill, PlayerController& unit, int count);
    static bool RemoveBuff_Passive(float accuracy, PlayerController& unit, int count); // true: a buff has ended
    static void RemoveDebuff(Skill* skill, PlayerController& unit, int count);
    static bool HandOver(PlayerController& caster, PlayerController& unit, const StatusEffectManager::Status& status);
    static bool ImmuneCheckAndDisplay(PlayerController& unit, ImmuneType type);

    bool readyAddStatusCondition = false;
    bool postAddStatus = false; // the extra effect `AddStatus` has already happened in this cast
    std::vector<StatusEffectManager::Status> shareDebuff;
    std::vector<uint32_t> applyTarget_Hash;

private:
    Routine WalkToTarget();
    bool IsInState() const;
    void EndCinematic();
    bool IsReplaced() const; // the extra animation is playing, so hits cause the extra status instead of the usual ones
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

// ---- What a skill is for (SkillPurpose.cpp) ----

bool canAim(const Skill& skill); // the player chooses an enemy as its target
bool strikesAll(const Skill& skill); // strikes all enemies, wherever they stand
bool strikesOne(const Skill& skill); // strikes only the enemy at whom it is aimed
bool curesAll(const Skill& skill);
bool shieldsAll(const Skill& skill);
bool onlyHeals(const Skill& skill); // it heals or cures, without other effects
// Returns the worst status that the skill certainly brings to its victims. None: it brings none.
EffectType worstEffect(const Skill& skill);
// Whether a cast by Auto would be wasted now, because the skill only heals, and there is no hurt ally whom it could
// heal. Always false in the arena, where both sides cast every charged skill. Defined in SkillInVain.cpp.
bool isWasted(const Skill& skill);

} // namespace game
