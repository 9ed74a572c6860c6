// A unit's stats with its modifiers and statuses.
#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/statuses/Modifier.h"
#include "engine/base/Number.h"

namespace game {

void PlayerController::AddModifier(Shared<Modifier> modifier) {
    if (modifier && std::ranges::find(modifiers, modifier) == modifiers.end()) modifiers.push_back(std::move(modifier));
}
void PlayerController::RemoveModifier(const Shared<Modifier>& modifier) { std::erase(modifiers, modifier); }

namespace {

// Passes the value through all modifiers: each gets the result of the one before.
template <class V>
V chained(PlayerController& unit, V (Modifier::*hook)(PlayerController&, V), V value) {
    for (auto& modifier : unit.modifiers) value = ((*modifier).*hook)(unit, value);
    return value;
}

// Adds up the changes of all modifiers: each gets the start value.
template <class V>
V summed(PlayerController& unit, V (Modifier::*hook)(PlayerController&, V), V value) {
    V sum = value;
    for (auto& modifier : unit.modifiers) sum += ((*modifier).*hook)(unit, value) - value;
    return sum;
}

float amount(const PlayerController& unit, EffectType type) {
    const auto status = unit.Status[type];
    return status.isActive ? status.Amount : 0;
}
float change(const PlayerController& unit, EffectType up, EffectType down) {
    return amount(unit, up) - amount(unit, down);
}

// Returns the speed as the statuses `up` and `down` change it, but never less than a fifth. Both the given speed and
// the result are capped at `limit`.
float speed(const PlayerController& unit, float value, float limit, EffectType up, EffectType down) {
    return std::min(std::min(value, limit) * std::max(0.2f, 1 + change(unit, up, down)), limit);
}

} // namespace

float PlayerController::ModifyRunSpeed(float value) {
    if (curStateName == "SkillMove") value *= 1.5f;
    value = chained(*this, &Modifier::RunSpeed, value);
    return speed(*this, value, MaxMoveSpeed, EffectType::MoveSpeedUp, EffectType::MoveSpeedDown);
}
float PlayerController::ModifyBackSpeed(float value) { return chained(*this, &Modifier::BackSpeed, value); }
float PlayerController::ModifyActiveTime(float value) { return chained(*this, &Modifier::ActiveTime, value); }
float PlayerController::ModifyAttackSpeed(float value) {
    value = chained(*this, &Modifier::AttackSpeed, value);
    return speed(*this, value, MaxAtkSpeed, EffectType::AttackSpeedUp, EffectType::AttackSpeedDown);
}

float PlayerController::ModifyAnimSpeed(float value) {
    value = chained(*this, &Modifier::AnimSpeed, value);
    if (curStateName == "Attack") return value * ModifyAttackSpeed(characterInfo->AtkSpeed);
    if (IsMove() || ForceMoveState()) return value * ModifyRunSpeed(characterInfo->MoveSpeed);
    return value;
}

int PlayerController::ModifyDEF(int defence) {
    const int own = std::min(summed(*this, &Modifier::DefAmount, defence), MaxDEF);
    const float factor = std::max(0.0f, 1 + change(*this, EffectType::DefPointUp, EffectType::DefPointDown));
    return std::min(roundToInt(static_cast<float>(own) * factor), MaxDEF);
}

int PlayerController::ModifyHealAmount(int heal) {
    heal = chained(*this, &Modifier::HealAmount, heal);
    Battle* battle = battleScript();
    if (!battle || !battle->GlobalHealDownMode()) return heal;
    return roundToInt(static_cast<float>(heal) * battle->GlobalHealRate());
}

float PlayerController::ModifyRecoveryRate(float rate) {
    rate = summed(*this, &Modifier::RecoveryRate, rate);
    return std::max(0.0f, rate + change(*this, EffectType::TakeHealUp, EffectType::TakeHealDown));
}

int PlayerController::ModifyDotHeal(int heal) {
    heal = chained(*this, &Modifier::DotHeal, heal);
    return heal + roundToInt(static_cast<float>(characterInfo->HPMaximum) * amount(*this, EffectType::DotHeal));
}

int PlayerController::AttackPoint() {
    const int attack = chained(*this, &Modifier::AttackPoint, characterInfo->ATK);
    const float up = change(*this, EffectType::AttackPointUp, EffectType::AttackPointDown);
    return std::max(0, attack + roundToInt(static_cast<float>(attack) * up));
}

float PlayerController::CRI_RATE() {
    return chained(*this, &Modifier::CriticalRate, characterInfo->CriRate) +
           change(*this, EffectType::CriticalUp, EffectType::CriticalDown);
}
float PlayerController::Resist() {
    return chained(*this, &Modifier::PhysResist, characterInfo->ResistRate) +
           change(*this, EffectType::ResistUp, EffectType::ResistDown);
}
float PlayerController::HitRate() {
    return chained(*this, &Modifier::HitRate, characterInfo->AccuracyRate) +
           change(*this, EffectType::HitRateUp, EffectType::HitRateDown);
}
float PlayerController::RecoveryRate() { return ModifyRecoveryRate(characterInfo->RecoveryRate); }
float PlayerController::CRIDMG_RATE() { return characterInfo->CriDmgRate; }
int PlayerController::Critical(int amount) {
    return added(amount, roundToInt(static_cast<float>(amount) * CRIDMG_RATE()));
}

} // namespace game
