// The sounds of a unit, and the icons over its head.
#include "client/battle/PlayerController.h"
#include "client/battle_view/EffectController.h"
#include "client/battle_view/UnitMood.h"
#include "client/presentation/SoundManager.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/draw/Graphics.h"
#include "engine/sound/SoundClip.h"

namespace game {

using TYPE = EffectCharacterState::TYPE;

// ---- Sounds ----

// Game time from which the next unit can shout, and from which the next unit can be heard when it gets a status.
// Without these pauses, the whole party would be heard at once.
static double nextShout = 0, nextStatusSound = 0;
[[maybe_unused]] static const bool forgets = (World::addReset([] { nextShout = nextStatusSound = 0; }), true);

static bool mayBeHeard(double& next, float pause) {
    if (gameTime() < next) return false;
    next = gameTime() + pause;
    return true;
}

void EffectController::PlaySound(SoundClip* clip) {
    if (clip) SoundManager::Instance().PlaySound(clip, transform().position(), 1, false);
}
void EffectController::PlayOneOf(const std::vector<Ref<SoundClip>>& clips) {
    if (!clips.empty()) PlaySound(random.pick(clips)->get());
}

void EffectController::OnSwing() {
    constexpr int swingsPerSound = 3; // one swing of three can be heard: more would drown the hits
    if (swings++ % swingsPerSound == 0) PlayOneOf(swingSounds);
}

void EffectController::PlayBlow(Vector3 place, bool isCritical) {
    constexpr float apart = 0.06f; // seconds: a blow that hits several units at once is heard once
    if (blowSounds.empty() || gameTime() < lastBlowSoundTime + apart) return;
    lastBlowSoundTime = gameTime();
    SoundManager::Instance().PlaySound(*random.pick(blowSounds), place);
    if (isCritical && !criticalSounds.empty()) SoundManager::Instance().PlaySound(*random.pick(criticalSounds), place);
}

void EffectController::PlayAttackSound(bool critical) {
    const float draw = random.unit();
    const bool isHeard = draw <= 0.2f || (draw <= 0.5f && critical);
    if (isHeard && mayBeHeard(nextShout, 0.8f)) PlayOneOf(attackSounds);
}
void EffectController::OnHitSound(HitInfo hit) {
    if (!PC || !PC->IsDead()) return;
    PlaySound(deathSound.get());
    if (auto* winner = hit.Attacker ? hit.Attacker->object().component<UnitMood>() : nullptr) winner->BeProud();
}
void EffectController::OnDamaged(int amount) {
    if (amount > 0 && PC && !PC->IsDead() && mayBeHeard(nextHurtSound, 0.35f)) PlayOneOf(hitSounds);
}
void EffectController::OnSkill(int slot) {
    if (castEffect && Graphics::mode() != Graphics::Mode::None) clone(*castEffect, object()).show();
    if (slot >= 0 && static_cast<size_t>(slot) < skillSounds.size())
        PlaySound(skillSounds[static_cast<size_t>(slot)].get());
}
void EffectController::OnTalk() { PlayOneOf(talkSounds); }
void EffectController::OnWinSound() { PlaySound(winSound.get()); }

void EffectController::OnStatusActive(StatusEffectManager::Status entry) {
    const bool isBuff = StatusEffectManager::IsBuff(entry.type);
    if ((!isBuff && !StatusEffectManager::IsDebuff(entry.type)) || !mayBeHeard(nextStatusSound, 0.25f)) return;
    PlayOneOf(isBuff ? blessingSounds : curseSounds);
}

void EffectController::OnMove() {
    if (realTime() <= lastMoveSoundTime) return;
    lastMoveSoundTime = realTime() + 1;
    PlayOneOf(moveSounds);
}

// ---- Icons ----

void EffectController::ShowIcon(TYPE type) {
    if (characterStateEffect) characterStateEffect->Create(type, Height());
}
void EffectController::EndIcon(TYPE type) {
    if (characterStateEffect) characterStateEffect->End(type);
}
// Shows the icon for the given seconds; then the handler `end` removes it. A second call starts the time anew.
void EffectController::ShowWhile(TYPE type, Name end, float seconds) {
    if (!isCallPending(end)) ShowIcon(type);
    cancelCalls(end);
    callLater(end, seconds);
}

void EffectController::OnStunStart() { ShowIcon(TYPE::Groggy); }
void EffectController::OnStunEnd() { EndIcon(TYPE::Groggy); }
void EffectController::OnGroggy(float) {
    if (PC && !PC->IsDead()) ShowIcon(TYPE::Groggy);
}
void EffectController::OnGroggyEnd() { EndIcon(TYPE::Groggy); }

void EffectController::OnAggroDamage(Object*) {
    ShowIcon(TYPE::Vengeance);
    callLater("OnAggroDamageEnd", 1.5f);
}
void EffectController::OnAggroDamageEnd() { EndIcon(TYPE::Vengeance); }

void EffectController::OnSkillAggro(Object*) {
    ShowIcon(TYPE::Aggro);
    callLater("OnAggroEnd", 1);
}
void EffectController::OnAggroEnd() { EndIcon(TYPE::Aggro); }

void EffectController::OnDefenseMode(float seconds) { ShowWhile(TYPE::Defense, "OnDefenseEnd", seconds); }
void EffectController::OnDefenseEnd() { EndIcon(TYPE::Defense); }
void EffectController::OnPowerupMode(float seconds) { ShowWhile(TYPE::AttackUp, "OnPowerupEnd", seconds); }
void EffectController::OnPowerupEnd() { EndIcon(TYPE::AttackUp); }

} // namespace game
