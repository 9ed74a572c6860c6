#include "client/battle/skills/Skill_SummonState.h"

#include "client/battle/PlayerController.h"
#include "client/data/SpecialUnits.h"
#include "engine/base/Number.h"
#include "engine/core/Object.h"

namespace game {

void Skill_SummonState::SetupStatus(PlayerController& unit) {
    const CharacterStatInfo& own = *owner->characterInfo;
    unit.characterInfo = CopyStats(own.HPMaximum);
    CharacterStatInfo& stats = *unit.characterInfo;
    stats.ATK = share(owner->AttackPoint(), SummonATKRate);
    stats.DEF = share(owner->DefPoint(), SummonDEFRate);
    stats.CriRate = owner->CRI_RATE();
    stats.CriDmgRate = owner->CRIDMG_RATE();
    stats.AccuracyRate = static_cast<float>(roundToInt(owner->HitRate() * SummonAccuracyRate));
    stats.ResistRate = static_cast<float>(roundToInt(owner->Resist() * SummonResistRate));
    stats.RecoveryRate = owner->RecoveryRate();
    stats.AtkSpeed = own.AtkSpeed;
    stats.MoveSpeed = own.MoveSpeed;
    if (hasRule(stats.No, SturdySummon)) {
        stats.DEF = PlayerController::MaxDEF;
        unit.BecomeImmune(ImmuneType::Poison);
        unit.BecomeImmune(ImmuneType::Venom);
    }
    unit.summon_NoLeaderBuff = true;
}

REGISTER(Skill_SummonState, Skill_Summon) {}

} // namespace game
