#pragma once

#include <string>

#include "client/battle/statuses/EffectType.h"
#include "client/battle/statuses/HitInfo.h"
#include "client/battle/statuses/SkillFields.h"
#include "engine/core/Component.h"
#include "engine/core/Task.h"

namespace engine {
class Texture;
}

namespace game {

class ParticleTerminator;

// The passive skill of a unit. It raises stats by the number of related allies, changes hits by a modifier, or brings a
// status when something happens.
class PassiveScript : public Component {
public:
    MEMBER_ENUM(KinshipType, None, Kinship, Property, Job); // who counts: all allies, or those who share this
    MEMBER_ENUM(PassiveType, None, Kinship_AttackPointUp, Kinship_DefPointUp, Kinship_HPMaximumUp, Kinship_CriticalUp,
                Kinship_CriticalDamageUp, Kinship_TakeHealUp, Kinship_ResistUp, Kinship_HitRateUp,
                Kinship_AttackSpeedUp, Kinship_MoveSpeedUp, Strongman, Attack_AddStatus, BarelyDeath_AddStatus,
                Hit_AddStatus, BarelyDeath_AddStatusAll, ArenaDef_StartSkillQuickly, Heal_AddStatusSelf,
                Stack_CountDamage, Attack_AddStatusAll, Hit_AddStatusAll, Stack_CountDamageAll, Hit_NotCritical);

    int Level = 1;
    Ref<Texture> Icon;
    PassiveType Type{};
    float Amount = 0;
    KinshipType Kinship{};
    EffectType AttackAddStatus{}; // the status that it brings
    float AttackAddStatusRate = 1, AttackAddStatusAmount = 1, AttackAddStatusDuration = 5;
    Ref<Object> Effect; // appears when it acts
    bool isAttack_AddStatus = false; // the next hit that lands brings the status

    virtual void Initialize(int partyIndex); // of a later party against a world boss, else 0
    virtual void ApplySkillData(const CHeroSkillLevelData& row, const ExtraFields& extra = {});
    std::string GetName() const;
    std::string GetDesc() const;
    PlayerController& PC() const { return *unit; }

    // ---- Bringing the status ----

    // The first side is for lasting statuses, the second for what acts at once (Skill::TargetType).
    enum class Side { Enemy, Team };
    void GiveStatus(PlayerController& to, Side lasting, Side instant) const;
    void GiveStatus(PlayerController& first, PlayerController* second) const;
    // To all living units with the tag, without the given ones.
    void GiveStatusToSide(Name tag, Side lasting, Side instant, const PlayerController* except = nullptr,
                          const PlayerController* orExcept = nullptr) const;
    void GiveStatusToAll(bool includeSelf) const; // as an enemy's to enemies, as a friend's to friends
    void AddStatusAllEffect(); // a frame later, to all others
    void DoEffect() const;
    ParticleTerminator* SetStackEffect(const Ref<Object>& effect) const;

    void OnVictimDamage(HitInfo hit); // a hit of the unit has landed
    void OnHealTarget(HitInfo hit); // a healing shot of the unit has landed

    void onCreated() override;
    void onPhysicsStep() override;

private:
    int CountRelated(int partyIndex) const;
    void RaiseStats(int count) const;
    Task<> GiveToAllLater();

    Ref<PlayerController> unit;
    bool bDid = false;
};

} // namespace game
