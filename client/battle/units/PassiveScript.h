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

// The passive skill of a unit. Depending on its type, the unit gets a higher stat with each related ally, changes its
// hits, or gives a status after certain events.
class PassiveScript : public Component {
public:
    // Which allies are related to the unit: all (None), or those with the same kinship, element or job.
    MEMBER_ENUM(KinshipType, None, Kinship, Property, Job);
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
    EffectType AttackAddStatus{};
    float AttackAddStatusRate = 1, AttackAddStatusAmount = 1, AttackAddStatusDuration = 5;
    Ref<Object> Effect; // appears when the passive acts
    bool isAttack_AddStatus = false; // the next hit that lands gives the status

    virtual void Initialize(int partyIndex); // 1 or 2 for the second and third party against a world boss, else 0
    virtual void ApplySkillData(const CHeroSkillLevelData& row, const ExtraFields& extra = {});
    std::string GetName() const;
    std::string GetDesc() const;
    PlayerController& PC() const { return *unit; }

    // ---- Giving the status ----

    enum class Side { Enemy, Team };
    // `lasting` is the side for statuses with a duration, `instant` for all others.
    void GiveStatus(PlayerController& to, Side lasting, Side instant) const;
    void GiveStatus(PlayerController& first, PlayerController* second) const;
    // Gives the status to all living units with the tag, except the given ones.
    void GiveStatusToSide(Name tag, Side lasting, Side instant, const PlayerController* except = nullptr,
                          const PlayerController* orExcept = nullptr) const;
    void GiveStatusToAll(bool includeSelf) const; // gives the status to both sides
    void AddStatusAllEffect(); // gives the status to all other units in the next frame, and shows Effect
    void DoEffect() const;
    ParticleTerminator* SetStackEffect(const Ref<Object>& effect) const;

    void OnVictimDamage(HitInfo hit); // called when a hit of the unit has landed
    void OnHealTarget(HitInfo hit); // called when a healing shot of the unit has landed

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
