// Damage, healing and death.
#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/signs/BattleDisplay.h"
#include "client/battle/signs/UnitWords.h"
#include "client/battle/statuses/Modifier.h"
#include "client/battle/statuses/StatusKind.h"
#include "client/battle/units/BattleReportTableScript.h"
#include "client/battle/units/StatusRules.h"
#include "client/model/Tutorial.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/widgets/Localization.h"

namespace game {

using Booking = BattleReportTableScript::DAMAGETYPE;

static void book(Booking kind, int amount, const PlayerController& unit, const HITReportInfo& report) {
    if (auto* table = BattleReportTableScript::Instance()) table->Input(kind, amount, unit.ReportID(), report);
}

// ---- Damage ----

int PlayerController::OnDamage(const HITReportInfo& report, const DamageOptions& how) {
    const int before = HP();
    Battle* battle = battleScript();
    if (IsDead() || (battle && !battle->IsPlaying())) return 0;

    int value = report.value, fixed = report.fixedDamage;
    bool isShown = how.isShown;
    if (Has(EffectType::Invincibility)) {
        value = fixed = 0;
        isShown = true;
    }
    if (Has(EffectType::InvincibilityHealth)) { // extra health that absorbs damage first
        value = roundToInt(Status.DecAmount(EffectType::InvincibilityHealth, static_cast<float>(added(value, fixed))));
        fixed = 0;
        isShown = true;
    }
    // A shield blocks all damage, but only hits use up its charges: see OnHit.
    const bool isBlocked = blocksDamage(*this);
    if (isBlocked) value = fixed = 0;
    if (Has(EffectType::DamageAbsorb) && !(how.exInfo & HitInfo::CurseDamage)) {
        value = added(share(value, clamp01(1 - sparedShare(*this))), fixed);
        fixed = 0;
    }
    // Reflected damage heals a unit with the status ExchangeDamage. For hits, OnHit has already done this.
    if (how.isReflected && Has(EffectType::ExchangeDamage)) {
        healInstead(*this, value, report.isSilent);
        return 0;
    }

    int total = reviveNoDamage ? 0 : added(value, fixed);
    if (total >= 1)
        for (size_t i = 0; i < modifiers.size(); i++) total = modifiers[i]->Damage(*this, total);
    if (IsKeptAlive()) total = std::min(total, std::max(0, HP() - 1));
    if (total >= 1) {
        LoseHitPoints(report, total, how);
        if (bTutorialUndead || (Tutorial::IsInTutorials() && (bTutorialControl || object().tag() == names::Player)))
            characterInfo->HP = std::max(1, HP());
    }
    const bool isWorldBoss = Battle::World() == WORLD_TYPE::WORLDBOSS;
    if ((isShown || isBlocked) && hud) {
        if (!report.isSilent) hud->OnDamage(*this, total, how.isCritical);
        if (!how.isOverTime) book(Booking::DAMAGE, isWorldBoss ? total : before - std::max(0, HP()), *this, report);
    }
    object().send("OnDamaged", total);
    if (const auto least = Status[EffectType::FixMinHp]; least.isActive)
        characterInfo->HP = std::max(share(characterInfo->HPMaximum, least.Amount), HP());
    if (how.startsDeath && HP() <= 0) SetState(Hit(HitInfo(nullptr, this, 0)));

    const WORLD_TYPE world = Battle::World();
    if (battle && (world == WORLD_TYPE::ARENA_OFFENSE || world == WORLD_TYPE::GUILDARENA)) {
        const int lost = std::max(0, before - HP());
        (object().tag() == names::Monster ? battle->ArenaOwnerDeals : battle->ArenaEnemyDeals) += lost;
    }
    return total;
}

void PlayerController::LoseHitPoints(const HITReportInfo&, int& total, const DamageOptions&) {
    characterInfo->HP = added(HP(), -total);
}

void PlayerController::OnUseDamage(int damage) { characterInfo->HP = std::max(HP() - damage, 1); }

bool PlayerController::NoDamage() const {
    const Battle* battle = battleScript();
    return battle && (battle->bNoDamage || !battle->IsPlaying());
}

// ---- Healing ----

void PlayerController::OnHeal(const HITReportInfo& report, bool useDisplay) {
    if (IsDead() || IsStone()) return;
    const int value = Has(EffectType::NotHeal) ? 0 : report.value;
    if (const char* words = report.value > 0 ? unhealedWordsOf(*this) : nullptr)
        UnitWords::tellUnhealed(*this, localized(words));
    int heal = ModifyHealAmount(added(value, cutToInt(static_cast<float>(value) * RecoveryRate())));
    if (const auto curse = Status[EffectType::Curse]; curse.isActive) {
        if (!Has(EffectType::ExchangeDamage)) {
            PlayerController* healer = nullptr;
            eachUnit(object().tag(), [&](PlayerController& ally) {
                if (!healer && ally.characterInfo->Id == report.AttakerInfo.id) healer = &ally;
            });
            HitInfo hit(healer, this, cutToInt(static_cast<float>(heal) * curse.Amount));
            hit.IgnoreDefPoint = true;
            hit.exInfo |= HitInfo::CurseDamage;
            return OnHit(hit);
        }
        heal = 0;
    }
    const int before = HP();
    characterInfo->HP = std::min(characterInfo->HPMaximum, added(before, heal));
    if (!hud || !useDisplay) return;
    if (const int gained = HP() - before; gained > 0 && !report.isSilent) hud->OnHeal(*this, gained);
    book(Booking::HEAL, heal, *this, report);
}

// ---- Damage over time, every two seconds ----

void PlayerController::UpdateDotDamage() {
    int running = added(HP(), roundToInt(Status[EffectType::InvincibilityHealth].Amount)), total = 0;
    dotDamageTime -= 2;
    if (reviveNoDamage) return;
    for (const StatusKind& kind : StatusKind::All()) {
        if (!kind.damage || !Has(kind.type)) continue;
        const int damage = kind.damage(*this, Status[kind.type].Amount);
        SetDotDps(kind.type, running, damage);
        total = added(total, damage);
    }
    if (total < 1) return;
    HITReportInfo report;
    report.value = total;
    OnDamage(report, {.startsDeath = true, .isOverTime = true});
}

// Adds the damage of one status to the statistics of the units that gave the status. `running` is the health that is
// left, with the extra health that absorbs damage first. This function reduces `running`, OnDamage the health itself.
void PlayerController::SetDotDps(EffectType type, int& running, int damageValue) {
    int count = 0;
    for (auto& [attacker, sum] : Status.GetStatus_Attacker(type, count)) {
        const int before = std::min(running, HP());
        if (!blocksDamage(*this)) running = std::max(0, running - StatusKind::Of(type).damage(*this, sum));
        const int dealt = before - std::min(running, HP());
        if (!attacker) continue;
        HITReportInfo report;
        report.value = damageValue;
        report.SkillEffect = type;
        report.AttakerInfo = attacker->ReportID();
        book(Booking::DAMAGE_DOT, dealt, *this, report);
        const Battle* battle = battleScript();
        if (hud && battle && Battle::World() == WORLD_TYPE::WORLDBOSS)
            hud->RefreshDamageMeter(attacker->MyReportID, attacker->characterInfo->friendHero,
                                    battle->accumulationDamage);
    }
}

// ---- Death ----

void PlayerController::PreDead() { object().broadcast("OnPreDead"); }
void PlayerController::OnPreDead() {
    if (hud) hud->OnDeadCharacter(*this);
}

static void leaveWorldBoss(PlayerController& unit) {
    Battle* battle = unit.battleScript();
    const int64_t id = unit.characterInfo->Id;
    if (!battle || Battle::World() != WORLD_TYPE::WORLDBOSS || unit.summon_Hero || unit.charm_summon_Hero ||
        !battle->WorldBossPartySlot.contains(id) || battle->remindHero.erase(id) == 0)
        return;
    battle->SetDeadHero_WorldBossMode(id, unit.characterInfo->prefab_path);
    if (unit.hud) {
        unit.hud->DieHero(id);
        unit.hud->ResetSelectionMarker(unit.characterInfo->PLACE_INDEX);
    }
    unit.dieCheckTime = battleTime() + 3;
    battle->dieHeroCheckTime.emplace_back(unit);
    battle->AddResultLine(unit);
}

void PlayerController::SetDead() {
    Status.Clear();
    StatusProcess(frameTime());
    if (hud) hud->OnDeadCharacter(*this);
    if (object().tag() == names::Monster) bDontDestroyOnLoad = false;
    object().broadcast("OnDead");
    object().broadcast("OnDestroy");
    for (auto* effect : {&Marker, &floorCondition})
        if (*effect) (*effect)->hide();
    leaveWorldBoss(*this);
    const Vector3 place = LandPosition();
    transform().setPosition({place.x, -100, place.z});
    object().hide(); // also stops all tasks of the unit
}

void PlayerController::SetDeadTimer(float seconds) { callLater("OnDeadTimer", seconds); }
void PlayerController::OnDeadTimer() {
    characterInfo->HP = 0;
    object().broadcast("OnDead");
    object().broadcast("OnDestroy");
    object().hide();
}

void PlayerController::SetDie(Object* killer) {
    const int before = HP();
    HitInfo hit(unitOf(killer), this, before);
    OnDieDamage(hit.Report(before, EffectType::None), !hit.bNoDamageInfo);
    hit.Damage = std::max(0, before - HP());
    SetHitState(hit, true);
}

void PlayerController::OnDieDamage(const HITReportInfo& report, bool useDisplay) {
    const Battle* battle = battleScript();
    if (Battle::World() != WORLD_TYPE::WORLDBOSS || (battle && !battle->IsPlaying())) return;
    const int before = HP();
    if (report.value > 0) characterInfo->HP -= report.value;
    if (hud && useDisplay) {
        hud->OnDamage(*this, report.value, false);
        book(Booking::DAMAGE, before - std::max(0, HP()), *this, report);
    }
    object().send("OnDamaged", report.value);
}

} // namespace game
