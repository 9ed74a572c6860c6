#include "client/battle/dangers/PlayerController_WorldBoss.h"

#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/signs/BattleDisplay.h"
#include "client/battle/statuses/StatusKind.h"
#include "client/battle/units/BattleReportTableScript.h"
#include "client/battle/units/StatusRules.h"
#include "client/presentation/ParticleTerminator.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/widgets/Localization.h"

namespace game {

// ---- What changes with each rage ----

void PlayerController_WorldBoss::Initialize() {
    PlayerController::Initialize();
    ShowAura();
    if (Battle* battle = battleScript()) battle->accumulationDamage = 0;
    bSpecialTime = specialDieHeroTime == 0;
    TakeImmunities();
}

void PlayerController_WorldBoss::ShowAura() {
    if (curFX) std::exchange(curFX, nullptr)->destroy();
    const auto step = static_cast<size_t>(curCrazyStep);
    if (step >= crazyFXList.size() || !crazyFXList[step]) return;
    Object& aura = clone(*crazyFXList[step], object());
    if (auto* whole = aura.component<ParticleTerminator>()) whole->Play();
    if (auto* particles = aura.component<ParticleSystem>()) particles->play();
    curFX = aura;
}

void PlayerController_WorldBoss::TakeImmunities() {
    const auto step = static_cast<size_t>(curCrazyStep);
    if (step < crazyImmuneList.size()) ImmuneFlags = crazyImmuneList[step];
    if (hud) hud->SetImmune(ImmuneFlags);
}

bool PlayerController_WorldBoss::SetCrazyFX() {
    if (curCrazyStep + 1 >= static_cast<int>(crazyFXList.size())) return false;
    curCrazyStep++;
    if (hud) hud->ShowRage(localized("Text_WorldBoss_Rage", curCrazyStep));
    ShowAura();
    return true;
}

void PlayerController_WorldBoss::IncreaseStat() {
    CharacterStatInfo& stats = *characterInfo;
    auto grow = [](int& value, float rate) { value = roundToInt(value + static_cast<double>(value) * rate); };
    grow(stats.ATK, increaseValue.ATK);
    grow(stats.HPMaximum, increaseValue.HP);
    stats.DEF += increaseValue.DEF;
    stats.CriRate += increaseValue.CriRate;
    stats.CriDmgRate += increaseValue.CriDmgRate;
    stats.AccuracyRate += static_cast<float>(increaseValue.AccuracyRate);
    stats.ResistRate += static_cast<float>(increaseValue.ResistRate);
    TakeImmunities();
}

// ---- Rage ----

static EffectType statusOf(int flags) {
    using Boss = PlayerController_WorldBoss;
    if (flags & Boss::Frost) return EffectType::Frost;
    if (flags & Boss::Stone) return EffectType::Stone;
    if (flags & Boss::Stun) return EffectType::Stun;
    return flags & Boss::Sleep ? EffectType::Sleep : EffectType::None;
}

void PlayerController_WorldBoss::Rage() {
    const EffectType status = statusOf(crazySkillEffect);
    eachUnit(names::Player, [&](PlayerController& hero) {
        if (status != EffectType::None) hero.SetChangeDebuffStatus(this, status, 1, crazySkillEffectDuration);
        HitInfo blow(this, &hero, 0);
        blow.bStun = true;
        blow.StunLength = 0.5f;
        blow.Power = crazyEffectPower;
        blow.forceDirection = eForceDirection::Direction_Relative_Back;
        hero.object().send("OnHit", blow);
    });
    start(Recovery());
}

Task<> PlayerController_WorldBoss::Recovery() {
    Status.Clear();
    co_await battleSeconds(0.2f);
    if (SetCrazyFX()) IncreaseStat();
    const double before = HP(), whole = characterInfo->HPMaximum;
    for (double share = 0; share < 1;) {
        share = std::min(1.0, share + static_cast<double>(stepLength()) * 0.4);
        characterInfo->HP = cutToInt(before + (whole - before) * share);
        co_await physicsStep();
    }
    characterInfo->HP = characterInfo->HPMaximum;
    bCrazy = false;
}

// Returns true while the boss rages: he then loses no health, and the damage only counts for the player's score.
bool PlayerController_WorldBoss::CheckHPRate(float rate, uint32_t damage) {
    if (rate < crazyHPRate && !std::exchange(bCrazy, true)) Rage();
    if (Battle* battle = battleScript()) {
        battle->accumulationDamage += damage;
        if (hud) hud->SetDamage_WorldBoss(battle->accumulationDamage);
    }
    return bCrazy;
}

void PlayerController_WorldBoss::CheckSpecialTime(float now) {
    if (bSpecialTime || now <= specialDieHeroTime) return;
    bSpecialTime = true;
    eachUnit(names::Player, [&](PlayerController& hero) {
        if (!hero.IsDead()) hero.SetDie(&object());
    });
}

// ---- Hits ----

void PlayerController_WorldBoss::OnHit(HitInfo hit) {
    if (IsDead()) return;
    if (bCrazy) {
        if (!bMoveState) SetStayMode(false);
        return;
    }
    if (weaknessType != EffectType::None && Has(weaknessType)) {
        if (weaknessCritical && !hit.bCritical) {
            if (hit.Attacker) hit.Damage = hit.Attacker->Critical(hit.Damage);
            hit.bCritical = true;
        }
        if (weaknessIgnoreDefPoint) {
            hit.IgnoreDefPoint = true;
            hit.IgnoreDefPointAmount = 1;
        }
    }
    PlayerController::OnHit(hit);
}

static void countDamage(PlayerController& boss, const ReportIDInfo& attacker, int damage) {
    const Battle* battle = boss.battleScript();
    auto* reports = BattleReportTableScript::Instance();
    const auto row = reports ? reports->GetBattleInfo(attacker.id, attacker.Friend) : nullptr;
    if (!row || !battle || !boss.hud) return log::info("WorldBoss Damage null {0}{1}", attacker.id, attacker.Friend);
    boss.hud->UpdateDamageMeter(attacker.id, battle->accumulationDamage,
                                roundToInt(double(row->Damage) + damage + row->DamageDot));
}

void PlayerController_WorldBoss::LoseHitPoints(const HITReportInfo& report, int& total, const DamageOptions& how) {
    if (Battle::World() != WORLD_TYPE::WORLDBOSS) return PlayerController::LoseHitPoints(report, total, how);
    if (how.limit > 0) total = std::min(total, how.limit);
    if (total > HP()) total = HP() > 2 ? HP() - 1 : 0;
    const double rate = static_cast<double>(HP() - total) / std::max(1, characterInfo->HPMaximum);
    if (!CheckHPRate(static_cast<float>(rate), static_cast<uint32_t>(total))) characterInfo->HP -= total;
    if (!how.isOverTime) countDamage(*this, report.AttakerInfo, total);
}

// ---- Damage over time ----

void PlayerController_WorldBoss::UpdateDotDamage() {
    dotDamageTime -= 2;
    int running = HP(), total = 0;
    for (const StatusKind& kind : StatusKind::All()) {
        if (!kind.damage || !Has(kind.type)) continue;
        int sum = added(total, kind.damage(*this, Status[kind.type].Amount));
        if (LimitDamage > 0) sum = std::min(sum, LimitDamage);
        SetDotDps(kind.type, running, std::max(0, sum - total));
        total = sum;
    }
    if (total < 1) return;
    HITReportInfo report;
    report.value = total;
    OnDamage(report, {.startsDeath = true, .isOverTime = true, .limit = LimitDamage});
}

// Adds the damage of one status to the statistics, in equal shares for the units that have caused the status. `running`
// is the boss's remaining health, which this function reduces.
void PlayerController_WorldBoss::SetDotDps(EffectType type, int& running, int damageValue) {
    int count = 0;
    const auto attackers = Status.GetStatus_Attacker(type, count);
    if (attackers.empty()) return;
    const int dealt = blocksDamage(*this) ? 0 : std::min(damageValue, running);
    const int perAttacker = dealt / static_cast<int>(attackers.size());
    running = std::max(0, running - damageValue);
    const Battle* battle = battleScript();
    for (auto& [attacker, amount] : attackers) {
        if (!attacker) continue;
        HITReportInfo report;
        report.value = perAttacker;
        report.SkillEffect = type;
        report.AttakerInfo = attacker->ReportID();
        if (auto* table = BattleReportTableScript::Instance())
            table->Input(BattleReportTableScript::DAMAGETYPE::DAMAGE_DOT, perAttacker, ReportID(), report);
        if (hud && battle && Battle::World() == WORLD_TYPE::WORLDBOSS)
            hud->RefreshDamageMeter(attacker->MyReportID, attacker->characterInfo->friendHero,
                                    battle->accumulationDamage);
    }
}

RECORD(PlayerController_WorldBoss::IncreaseValue) {
    FIELDS(ATK, HP, CriRate, CriDmgRate, DEF, AccuracyRate, ResistRate);
}
REGISTER(PlayerController_WorldBoss, PlayerController) {
    FIELDS(crazyFXList, increaseValue, crazyHPRate, LimitDamage, crazyImmuneList, crazySkillEffect,
           crazySkillEffectDuration, crazyEffectPower, specialDieHeroTime, weaknessType, weaknessCritical,
           weaknessIgnoreDefPoint);
}

} // namespace game
