#include "client/battle/units/StatusRules.h"

#include <algorithm>

#include "client/battle/Units.h"
#include "client/battle/signs/BattleDisplay.h"
#include "client/battle/signs/UnitSign.h"
#include "client/battle/signs/UnitWords.h"
#include "client/battle/statuses/StatusKind.h"
#include "engine/motion/Animator.h"
#include "engine/widgets/Localization.h"

namespace game {

template <class Test>
static bool suffers(const PlayerController& unit, Test test) {
    return unit.Status.IsActive() && std::ranges::any_of(unit.Status.GetStatusList(), [&](auto& entry) {
               return entry.isActive && test(StatusKind::Of(entry.type), entry);
           });
}

const char* motionOf(const PlayerController& unit) {
    const char* motion = nullptr;
    suffers(unit, [&](const StatusKind& kind, auto&) { return (motion = kind.motion) != nullptr; });
    return motion;
}

bool isForbiddenSkills(const PlayerController& unit) {
    return suffers(unit, [](const StatusKind& kind, auto&) { return kind.forbidsSkills; });
}

void protect(PlayerController& unit, float spared, float seconds) {
    // Ends equal and weaker protections from earlier calls, since the status icon shows how many there are.
    unit.Status.ClearOutdone(EffectType::DamageAbsorb, spared, seconds);
    unit.ActiveStatus(nullptr, EffectType::DamageAbsorb, spared, seconds, {.isSilent = true});
}
float sparedShare(const PlayerController& unit) {
    float bySkills = 0, strongest = 0;
    for (auto& entry : unit.Status.GetStatusList()) {
        if (entry.type != EffectType::DamageAbsorb || !entry.isActive) continue;
        if (entry.Attacker) bySkills += entry.Amount;
        else strongest = std::max(strongest, entry.Amount);
    }
    return std::max(bySkills, strongest);
}
bool blocksDamage(const PlayerController& unit) {
    return unit.Has(EffectType::Invincibility) || unit.Has(EffectType::Shield) || unit.Has(EffectType::Stone);
}
int healInstead(PlayerController& unit, int damage, bool isSilent) {
    HITReportInfo heal;
    heal.value = share(damage, unit.Status[EffectType::ExchangeDamage].Amount);
    heal.SkillEffect = EffectType::ExchangeDamage;
    heal.AttakerInfo = unit.ReportID();
    heal.isSilent = isSilent;
    unit.OnHeal(heal);
    return heal.value;
}

EffectType worstIllness(const PlayerController& unit) {
    EffectType worst = EffectType::None;
    if (unit.IsDead() || !unit.Status.IsActive()) return worst;
    for (auto& status : unit.Status.GetStatusList()) {
        const StatusKind& kind = StatusKind::Of(status.type);
        if (!status.isActive || kind.sign != StatusKind::Bad || kind.endsByTouch) continue;
        if (kind.IsGrave()) return status.type;
        for (const EffectType type : {EffectType::Venom, EffectType::Addicted, EffectType::NotHeal})
            if (status.type == type) worst = type;
    }
    return worst;
}
bool needsCure(const PlayerController& unit) { return worstIllness(unit) != EffectType::None; }

const char* unhealedWordsOf(const PlayerController& unit) {
    const char* words = nullptr;
    suffers(unit, [&](const StatusKind& kind, auto&) { return (words = kind.unhealedWords) != nullptr; });
    return words;
}

bool waitsForFriend(const PlayerController& unit) {
    return !unit.IsDead() && suffers(unit, [](const StatusKind& kind, auto&) { return kind.endsByFriend; });
}
bool waitsForTouch(const PlayerController& unit) {
    return !unit.IsDead() && suffers(unit, [](const StatusKind& kind, auto&) { return kind.endsByTouch; });
}
bool isTouchEarly(const PlayerController& unit) {
    return !unit.IsDead() &&
           suffers(unit, [&](const StatusKind& kind, auto&) { return kind.isTouchEarly && kind.isTouchEarly(unit); });
}
const char* touchWordsOf(const PlayerController& unit) {
    const char* words = nullptr;
    suffers(unit, [&](const StatusKind& kind, auto&) { return (words = kind.touchWords) != nullptr; });
    return words;
}

// Returns the status that `unit` has given to `enemy` and that lasts until `unit` dies. Null: none.
static const StatusKind* holdOn(const PlayerController& enemy, const PlayerController& unit) {
    const StatusKind* hold = nullptr;
    if (!enemy.IsDead())
        suffers(enemy, [&](const StatusKind& kind, auto& entry) {
            if (kind.endsWithCaster && entry.Attacker.get() == &unit) hold = &kind;
            return hold != nullptr;
        });
    return hold;
}
std::vector<Ref<PlayerController>> heldBy(const PlayerController& unit) {
    std::vector<Ref<PlayerController>> held;
    eachUnit(unit.EnemyTag(), [&](PlayerController& enemy) {
        if (holdOn(enemy, unit)) held.emplace_back(enemy);
    });
    return held;
}
PlayerController* captorOf(const PlayerController& unit) {
    PlayerController* captor = nullptr;
    suffers(unit, [&](const StatusKind& kind, auto& entry) {
        if (kind.endsWithCaster && (kind.motion || kind.forbidsSkills)) captor = entry.Attacker.get();
        return captor != nullptr;
    });
    return captor;
}
static const StatusKind* holdOf(const PlayerController& unit) {
    const auto held = heldBy(unit);
    return held.empty() ? nullptr : holdOn(*held.front(), unit);
}
bool holdsAnybody(const PlayerController& unit) { return holdOf(unit) != nullptr; }
void letGo(const PlayerController& unit) {
    for (auto& enemy : heldBy(unit))
        if (const StatusKind* hold = holdOn(*enemy, unit)) enemy->Status.ClearStatus(hold->type);
}

static const UnitSigns captors([](const PlayerController& unit) -> std::optional<UnitSign> {
    const StatusKind* hold = unit.object().tag() == names::Monster ? holdOf(unit) : nullptr;
    if (!hold) return {};
    return UnitSign{.icon = hold->Icon(), .meaning = UnitSign::Meaning::First, .rank = 2};
});

Routine Occupied(Ref<PlayerController> unit) {
    unit->IsFallDown = unit->bMoveState = false;
    unit->attackTarget = unit->moveTarget = unit->selectedTarget = nullptr;
    if (unit->animator) unit->animator->set(names::Move, false);
    const char* playing = nullptr;
    while (const char* motion = motionOf(*unit)) {
        const Name state = std::string_view(motion);
        if (motion != playing && unit->animator && unit->animator->hasState(state))
            unit->animator->crossFade(state, 0.2f);
        playing = motion;
        co_await physicsStep();
    }
    if (unit->animator) unit->animator->play("Idle");
    co_await unit->EndAndStart(unit->DoNextAI());
}

void payForSkill(PlayerController& unit) {
    if (!unit.Status.IsActive()) return;
    for (const StatusKind& kind : StatusKind::All()) {
        if (!kind.price || !unit.Has(kind.type)) continue;
        const int price = kind.price(unit, unit.Status[kind.type].Amount);
        unit.object().send("OnUseDamage", price);
        if (unit.hud) unit.hud->OnDamage(unit, price, false);
        for (auto& entry : unit.Status.GetStatusList())
            if (entry.isActive && entry.type == kind.type)
                unit.object().send("OnSkillReturns", entry.Attacker.get(), Receiver::Optional);
        if (kind.priceWords) UnitWords::say(unit, localized(kind.priceWords));
    }
}

} // namespace game
