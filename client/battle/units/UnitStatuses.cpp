// Which statuses a unit gets, and what they do besides changing its stats.
#include <algorithm>
#include <iterator>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/signs/BattleDisplay.h"
#include "client/battle/statuses/StatusKind.h"
#include "client/battle/units/StatusRules.h"
#include "client/battle/units/StoryFight.h"
#include "client/data/UtilRandom.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/motion/CapsuleCollider.h"

namespace game {

// ---- Resistance and immunity ----

// Returns in `kind` what the unit's resistance does against a status: 1 halves its duration, 2 can avoid it, 0 does
// nothing. `check` is true for 1 and 2.
void PlayerController::BuffCheckType(EffectType type, bool& check, int& kind) {
    kind = StatusKind::Of(type).resistance;
    check = kind != 0;
}

bool PlayerController::CheckApplyEffect(EffectType type, float time, float& outTime, float accuracy, bool dontDisplay) {
    outTime = time;
    bool check = false;
    int kind = 0;
    BuffCheckType(type, check, kind);
    const float gap = check ? Resist() - accuracy : 0;
    if (gap <= 0) return true;
    BattleDisplay* notice = dontDisplay ? nullptr : hud.get();
    if (gap <= 20 && kind == 1) {
        outTime = time * 0.5f;
        if (notice) notice->OnMagicMiss(*this);
        return true;
    }
    if (gap <= 20 && passes(0.05f)) return true;
    if (notice) notice->OnMagicResist(*this);
    return false;
}

int PlayerController::CheckAccuracy(float accuracy, bool dontDisplay) {
    if (accuracy - Resist() >= 0) return 1;
    if (!dontDisplay && hud) hud->OnMagicResist(*this);
    return 0;
}

ImmuneType PlayerController::ConvertImmuneType(EffectType type) { return StatusKind::Of(type).immunity; }
bool PlayerController::IsImmune(ImmuneType type) const {
    return (ImmuneFlags & static_cast<int>(type)) != 0 || IsBraced(type);
}
bool PlayerController::IsImmune(EffectType type) const { return IsImmune(ConvertImmuneType(type)); }

// ---- Application ----

// Makes room for a status that takes control of the unit: ends all weaker ones. Returns false if a stronger one lasts.
static bool takeControl(PlayerController& unit, EffectType type) {
    if (StatusKind::Of(type).control == 0) return true;
    // Sleep has the rank of Hold in this function, so that it can begin during a Hold, and replaces an earlier Sleep.
    const int rank = StatusKind::Of(type == EffectType::Sleep ? EffectType::Hold : type).control;
    for (const StatusKind& other : StatusKind::All())
        if (other.control != 0 && other.control < rank && unit.Has(other.type)) return false;
    for (const StatusKind& other : StatusKind::All()) {
        if (other.control <= rank) continue;
        // Removed at once, since the old effect would otherwise fade out beside the effect of the new status.
        if (const auto* effect = unit.EffectStatus.find(other.type); effect && *effect) (*effect)->destroy();
        unit.Status.ClearStatus(other.type);
    }
    return true;
}

static void updateShield(PlayerController& unit) {
    if (auto* effect = unit.EffectStatus.find(EffectType::Shield); effect && *effect)
        (*effect)->send("SetCount", roundToInt(unit.Status[EffectType::Shield].Amount));
}

static void beginControl(PlayerController& unit, EffectType type, bool stunBegins) {
    switch (type) {
        case EffectType::Fear: return unit.SetState(unit.Fear());
        case EffectType::Frost:
            if (unit.PrevStateName() != "Frozen") unit.SetState(unit.Frozen());
            return;
        case EffectType::Stone:
            if (unit.PrevStateName() != "Stone") unit.SetState(unit.Stone());
            return;
        case EffectType::Stun:
        case EffectType::Sleep:
            if ((type == EffectType::Stun && !stunBegins) || unit.CheckFallDown()) return;
            unit.IsFallDown = false;
            return unit.SetState(type == EffectType::Stun ? unit.Groggy() : unit.Sleep());
        case EffectType::AirHold: return unit.SetState(unit.AirHold());
        default:
            if (!StatusKind::Of(type).motion || unit.CheckFallDown()) return;
            return unit.SetState(Occupied(&unit));
    }
}

static void begin(PlayerController& unit, const StatusEffectManager::Status& status, bool stunBegins) {
    const StatusKind& kind = StatusKind::Of(status.type);
    if (kind.stopsSkills) unit.object().send("OnSkillCancel");
    unit.Status.ActiveStatus(status.type, status.Amount, status.duration, status.Attacker, status.exInfo);
    if (kind.modifier) unit.AddModifier(*kind.modifier);
    beginControl(unit, status.type, stunBegins);
    unit.PlayEffect(status.type, status.duration);
    if (status.type == EffectType::Shield) updateShield(unit);
    if (kind.control == 0 || !isStoryHero(unit) || !status.Attacker || !unit.hud) return;
    for (const auto& skill : status.Attacker->skills)
        if (skill && skill->inSkillAction && skill->hasStruck) unit.hud->OnTurnLost(*skill);
}

bool PlayerController::ActiveStatus(Ref<PlayerController> attacker, EffectType type, float amount, float seconds,
                                    const StatusOptions& how) {
    if (IsDead() || !StatusEffectManager::IsAllow(type)) return false;
    const bool isDebuff = StatusEffectManager::IsDebuff(type), harms = isDebuff || type == EffectType::Stone;
    float accuracy = isDebuff && Has(EffectType::Shield) ? 0 : how.accuracy;
    if (Has(EffectType::StatusReflection) && StatusEffectManager::IsReflectionEffectType(type)) {
        if (attacker && !attacker->Has(EffectType::StatusReflection) && !attacker->Boss)
            attacker->ActiveStatus(this, type, amount, seconds, {.isSilent = how.isSilent, .exInfo = how.exInfo});
        return false;
    }
    const Battle* battle = battleScript();
    // Outside of the fight, a harmful status would stay, since statuses run out only during the fight.
    if (harms && battle && !battle->IsPlaying()) return false;
    if (harms && IsImmune(type)) {
        if (!how.isSilent && hud) hud->OnImmune(*this, ConvertImmuneType(type));
        return false;
    }
    if (harms && Has(EffectType::StatusBarrier)) accuracy = 0;
    if (StatusEffectManager::IsBuff(type) && Has(EffectType::NotAdd)) return false;
    if (!CheckApplyEffect(type, seconds, seconds, accuracy, how.isSilent) || !takeControl(*this, type)) return false;
    Trace({"gets ", enumText(type), " by ", attacker ? std::string_view(attacker->object().name()) : "nobody"});
    begin(*this, {.type = type, .duration = seconds, .Amount = amount, .exInfo = how.exInfo, .Attacker = attacker},
          true);
    return true;
}

bool PlayerController::SetChangeDebuffStatus(Ref<PlayerController> attacker, EffectType type, float amount,
                                             float seconds) {
    const Battle* battle = battleScript();
    if (IsDead() || !StatusEffectManager::IsAllow(type)) return false;
    if (StatusEffectManager::IsDebuff(type) && battle && !battle->IsPlaying()) return false;
    begin(*this, {.type = type, .duration = seconds, .Amount = amount, .Attacker = std::move(attacker)}, false);
    return true;
}

// ---- Effects and markers ----

// Returns the size of an effect that surrounds the unit. Some units are wider than tall, and would hide an effect that
// only fits their height.
static float sizeAround(const PlayerController& unit) {
    constexpr float roomBeside = 1.55f;
    const float width = unit.skinCollider ? unit.skinCollider->radius * unit.transform().scale().x : 0;
    return std::max(unit.skinHeight * 0.5f, width * roomBeside);
}

void PlayerController::PlayEffect(EffectType type, float duration) {
    const auto* looks = hud ? hud->EffectInfos.find(type) : nullptr;
    if (!looks) return;
    auto* known = EffectStatus.find(type);
    const bool isQueued = std::ranges::find(EffectMarkQueue, looks->Marker) != EffectMarkQueue.end();
    const bool isTold = hud->Tells(*this, type);
    if (looks->Marker && !known && !isQueued && isTold) EffectMarkQueue.push_back(looks->Marker);
    if (!looks->Body || type == EffectType::DotHeal) return;
    if (known && *known) {
        (*known)->send("SetDuration", duration);
        return;
    }
    Object& effect = clone(*looks->Body, transform().position(), transform().rotation());
    if (Object* sign = isTold ? nullptr : effect.find("OverHead")) sign->hide();
    effect.broadcast("SetTarget", &object());
    effect.broadcast("SetHeight", sizeAround(*this));
    if (!StatusEffectManager::IsAllow(type)) return;
    effect.send("SetDuration", duration);
    EffectStatus.set(type, effect);
}

// Shows the next marker of the queue. All markers of the queue together take one second.
static void showNextMarker(PlayerController& unit) {
    const auto count = unit.EffectMarkQueue.size();
    const float share = 1 / static_cast<float>(count);
    if (const Ref<Object>& source = unit.EffectMarkQueue[static_cast<size_t>(unit.EffectMarkIndex)]) {
        Object& marker = clone(*source, unit.transform().position(), unit.transform().rotation());
        marker.send("SetTarget", &unit.object());
        marker.send("SetHeight", unit.skinHeight * 0.5f);
        marker.send("SetDuration", share);
        for (auto* particles : marker.allBelow<ParticleSystem>(Hidden::Include)) {
            particles->startLifetime *= share;
            particles->startDelay *= share;
        }
    }
    unit.EffectMarkQueueTime += share;
    if (++unit.EffectMarkIndex < static_cast<int>(count)) return;
    unit.EffectMarkQueue.clear();
    unit.EffectMarkIndex = 0;
    unit.EffectMarkQueueTime = 0;
}

void PlayerController::StatusProcess(float seconds) {
    if (Has(EffectType::Bomb) && AwaitsCure()) Status.IncDuration(EffectType::Bomb, seconds);
    Status.StatusProcess(seconds);
    if (EffectMarkQueue.empty()) return;
    EffectMarkQueueTime -= seconds;
    if (EffectMarkQueueTime <= 0) showNextMarker(*this);
}

// ---- The end of a status ----

void PlayerController::OnStatusEnd(StatusEffectManager::Status entry) {
    if (entry.type == EffectType::Shield) updateShield(*this);
    if (entry.type == EffectType::Bomb && entry.Amount > 0) Burst(entry);
    if (Has(entry.type)) return;
    if (auto* modifier = StatusKind::Of(entry.type).modifier) RemoveModifier(*modifier);
    auto* effect = EffectStatus.find(entry.type);
    if (!effect) return;
    const Ref<Object> body = *effect;
    EffectStatus.remove(entry.type);
    if (!body) return;
    if (entry.type == EffectType::Bomb && entry.Amount <= 0) body->destroy();
    else body->send("SetDuration", 0.0f);
}

void PlayerController::OnStatusAmountChanaged(StatusEffectManager::Status entry) {
    if (entry.type == EffectType::Shield) updateShield(*this);
}

// ---- Taking and changing statuses ----

std::vector<StatusEffectManager::Status> PlayerController::StealBuff(float count, bool isBuff) {
    return Status.StealBuff(roundToInt(count), isBuff);
}
std::vector<StatusEffectManager::Status> PlayerController::ShearDebuff(float count) {
    return Status.ShareDebuff(roundToInt(count));
}
int PlayerController::ChangeBuff(float count) { return Status.buffChange(roundToInt(count), true); }
int PlayerController::ChangeDebuff(float count) { return Status.buffChange(roundToInt(count), false); }
void PlayerController::AddActiveBuffTime(bool isBuff, float seconds) {
    isBuff ? Status.IncDurationBuff(seconds) : Status.IncDurationDebuff(seconds);
}

HitInfo PlayerController::SetSpecialStatusEffect(HitInfo hit) {
    const bool ignores = passes(characterInfo->ignoreDefRate);
    const bool stuns = passes(characterInfo->stunRate);
    if (ignores && characterInfo->ignoreDefRate > 0) {
        hit.IgnoreDefPoint = true;
        hit.IgnoreDefPointAmount = 1;
    }
    if (stuns && characterInfo->stunRate > 0) {
        hit.bStun = true;
        hit.StunLength = characterInfo->stunSeconds;
    }
    return hit;
}

// ---- Invisibility ----

void PlayerController::OnInvisible(float seconds) {
    const Object* self = &object();
    eachUnit(object().tag() == names::Player ? names::Monster : names::Player, [&](PlayerController& enemy) {
        if (enemy.IsDead()) return;
        if (enemy.attackTarget.get() != self && enemy.moveTarget.get() != self && enemy.selectedTarget.get() != self)
            return;
        enemy.attackTarget = enemy.selectedTarget = enemy.moveTarget = nullptr;
    });
    InvisibleRemainTime = battleTime() + seconds;
    cancelCalls("OnInvisibleEnd");
    callLater("OnInvisibleEnd", seconds);
    for (auto* effect : {&Marker, &floorCondition})
        if (*effect) (*effect)->hide();
    attackTarget = selectedTarget = moveTarget = nullptr;
}

void PlayerController::OnInvisibleEnd() { object().send("UnInvisible"); }

void PlayerController::UnInvisible() {
    for (auto* effect : {&Marker, &floorCondition})
        if (*effect) (*effect)->show();
    cancelCalls("OnInvisibleEnd");
    InvisibleRemainTime = 0;
}

} // namespace game
