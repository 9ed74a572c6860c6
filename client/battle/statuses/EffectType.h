#pragma once

#include "client/Game.h"
#include "engine/base/Enum.h"

namespace game {

// The effects that skills can have on units. Other source files add further effects with addMember.
ENUM(EffectType, None, AttackPointUp, DefPointUp, AttackSpeedUp, MoveSpeedUp, SkillCostUp, CriticalUp, ResistUp,
     HitRateUp, TakeHealUp, AttackPointDown, DefPointDown, AttackSpeedDown, MoveSpeedDown, SkillCostDown, CriticalDown,
     ResistDown, HitRateDown, TakeHealDown, Bleed, Charmed, Fear, Hold, Frost, Stone, Stun, Sleep, Blind, Silence,
     NotHeal, NotAdd, Addicted, Poison, Venom, Bomb, AirHold, Invincibility, InvincibilityHealth, StatusBarrier, Shield,
     DotHeal, DamageReflection, DamageAbsorb, FixMinHp, ExchangeDamage, Aggro, RecoveryCost, InterruptCost,
     AddDurationBuff, AddDurationDebuff, RemoveBuff, RemoveDebuff, Blood, Crush, FlyDamage, StatusReflection, Curse);

} // namespace game
