#include "client/battle/skills/Skill_Strikes.h"

#include <algorithm>
#include <set>
#include <utility>

#include "client/battle/Units.h"
#include "client/battle/blows/BlowStopping.h"
#include "client/battle/blows/HelpOnTheWay.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/signs/BattleDisplay.h"
#include "client/battle/signs/UnitSign.h"
#include "client/battle/signs/UnitWords.h"
#include "client/battle/units/StatusRules.h"
#include "engine/base/Number.h"
#include "engine/widgets/Localization.h"

namespace game {

// ---- A series ----

Skill_Strikes::AttackInfo Skill_Strikes::MakeSeries(int impact) const {
    AttackInfo info;
    info.StartTime = battleTime() + GlobalWake;
    info.Position = owner->LandPosition();
    info.Forward = transform().forward();
    info.Impact = HitEffect(impact);
    info.EffectTime = battleTime();
    return info;
}

void Skill_Strikes::SetAttackInfo(AttackInfo info) {
    if (AttackInfos.empty()) reached = shielded = 0;
    AttackInfos.push_back(info);
}

void Skill_Strikes::Mark(AttackInfo& info) const {
    info.isMarked = true;
    if (GlobalEffect) Mark(info, *GlobalEffect, GlobalWake + GlobalDelay * static_cast<float>(GlobalAttackCount));
}
void Skill_Strikes::Mark(AttackInfo& info, const Object& effect, float seconds) const {
    info.isMarked = true;
    const Transform& source = effect.transform();
    info.mark = clone(effect, source.localPosition() + info.Position, source.localRotation());
    info.mark->send("SetSize", Radius);
    info.mark->send("SetDuration", seconds);
}

void Skill_Strikes::RemoveMarks() {
    for (auto& series : AttackInfos)
        if (series.mark) series.mark->destroy();
}

void Skill_Strikes::OnSkillCancel() {
    // If the cast is stopped before its first strike, Skill::OnSkillCancel() already shows this on the screen.
    const bool isShownAlready = inSkillAction && !hasStruck;
    Skill::OnSkillCancel();
    if (!CanBeSpoilt || AttackInfos.empty()) return;
    RemoveMarks();
    AttackInfos.clear();
    if (!isShownAlready && owner && owner->hud) owner->hud->OnSkillCancel(*owner);
}

// Loops by index, since a strike can begin or end other series.
void Skill_Strikes::onPhysicsStep() {
    if (!owner) return;
    if (owner->IsDead()) return RemoveMarks();
    const bool wasBusy = !AttackInfos.empty();
    const bool isDelayed = CanBeSpoilt && !owner->IsInvisible() && waitsWithBlow(*owner);
    for (size_t i = 0; i < AttackInfos.size(); i++) {
        AttackInfo& info = AttackInfos[i];
        if (!info.isMarked && info.EffectTime <= battleTime()) Mark(info);
        if (info.StartTime > battleTime() || info.AttackCount >= GlobalAttackCount) continue;
        if (isDelayed && info.AttackCount == 0) continue;
        const AttackInfo now = info;
        info.StartTime += GlobalDelay;
        info.AttackCount++;
        Strike(now);
    }
    std::erase_if(AttackInfos, [&](auto& info) { return info.AttackCount >= GlobalAttackCount; });
    if (DazedTime > 0 && wasBusy && AttackInfos.empty() && !HasHurt() && !owner->IsDead()) OnMissed();
}

void Skill_Strikes::LieDazed(const std::string& words) {
    daze(*owner, owner.get(), DazedTime);
    if (HasBounced()) UnitWords::say(*owner, localized("Text_Battle_Bounced"));
    else if (!words.empty()) UnitWords::say(*owner, localized(words));
}

void Skill_Strikes::OnMissed() {
    if (!owner->Boss) SetSkillTime(0);
    LieDazed(WordsMissed);
}

// ---- A strike ----

bool Skill_Strikes::Reaches(const PlayerController& unit) const { return !unit.IsInvisible(); }
bool Skill_Strikes::Strikes(const PlayerController& unit, Vector3 place, const AttackInfo& series) const {
    return Reaches(unit) &&
           (Radius == 0 || IsInRadius(place, unit.move_radius(), series.Position, series.Forward, Radius, Degree));
}

void Skill_Strikes::Strike(const AttackInfo& series) {
    auto units = FindCharacters(owner->EnemyTag());
    const auto team = FindCharacters(owner->MemberTag());
    units.insert(units.end(), team.begin(), team.end());
    bool strikesEnemy = false, strikesFriend = false;
    for (auto& unit : Held(units)) {
        if (!unit) continue;
        if (Strikes(*unit, unit->LandPosition(), series)) {
            const bool isEnemy = unit->object().tag() == owner->EnemyTag();
            (isEnemy ? strikesEnemy : strikesFriend) = true;
            reached += isEnemy;
            shielded += isEnemy && unit->Has(EffectType::Shield);
            ApplyDamage(*unit, series.Impact.get());
        } else if (LeavesTime() && isLed(*unit) && takeEscape(*unit, series.Position, Radius + unit->move_radius()) &&
                   std::exchange(praisedFor, castAt) != castAt) // praises only one hero for each cast
            UnitWords::praise(*unit, localized("Text_Battle_Dodged"));
    }
    if (StrikesFriends && strikesFriend && !strikesEnemy && !WordsBackfired.empty() && !owner->IsDead())
        UnitWords::say(*owner, localized(WordsBackfired));
}

void Skill_Strikes::ApplyDamage(PlayerController& unit, Object* impact) {
    AddSkillEffects(unit);
    AddStatusEffects(unit);
    const bool isEnemy = unit.object().tag() == owner->EnemyTag();
    if (!isEnemy && !StrikesFriends) return;
    HitInfo hit = MakeStrikeInfo(unit, impact);
    if (!isEnemy) hit.Attacker = nullptr; // so that the ally doesn't turn against the caster
    unit.object().send("OnHit", hit);
}

HitInfo Skill_Strikes::MakeStrikeInfo(PlayerController& unit, Object* impact) {
    HitInfo hit = MakeHitInfo(unit);
    if (AmountBase == AmountBaseType::HPTargetMaximum) { // the same share of everybody's health, whatever the armour
        hit.Damage = roundToInt(GetAmount(&unit));
        hit.bCritical = false;
        hit.IgnoreDefPoint = true;
        hit.IgnoreDefPointAmount = 1;
    }
    hit.Power *= DamagePower;
    hit.ImpactEffect = impact;
    return hit;
}

// Counts the blows. Strikes at the same time are one blow, and so are all strikes on a row of places.
static int momentsOf(std::span<const Skill::AttackInfo> series) {
    std::set<float> moments;
    for (auto& info : series) moments.insert(info.Row == Vector3() ? info.StartTime : 0);
    return static_cast<int>(moments.size());
}

// Shows the icon of a coming strike over the place that heroes should leave. The icon is over the caster's head if
// stopping him ends the strike, or if the strike hits everybody.
static const UnitSigns callers([](const PlayerController& unit) -> std::optional<UnitSign> {
    for (const auto* skill : unit.object().all<Skill_Strikes>()) {
        const bool isMonster = unit.object().tag() == names::Monster,
                   isSeen = skill->WaitsInSight() || (skill->LeavesTime() && isMonster);
        if (!isSeen || skill->Series().empty()) continue;
        const auto& next = skill->Series().front();
        const bool canBeLeft = !skill->WaitsInSight() && !strikesAll(*skill);
        const Vector3 middle = mix(next.Position, skill->Series().back().Position, next.Row == Vector3() ? 0 : 0.5f);
        const float untilStrike = std::max(next.StartTime - battleTime(), 0.0f);
        return UnitSign{.icon = "icon.blow",
                        .ready = clamp01(1 - untilStrike / std::max(skill->GlobalWake, 0.1f)),
                        .seconds = untilStrike,
                        .times = momentsOf(skill->Series()),
                        .canBeStopped = canBeStopped(unit, untilStrike),
                        .isBeingStopped = isBeingStopped(unit),
                        .place = canBeLeft ? std::optional(middle) : std::nullopt};
    }
    return {};
});

REGISTER(Skill_Strikes, Skill) {
    FIELDS(AnimName_End, DamagePower, GlobalEffect, GlobalWake, GlobalAttackCount, GlobalDelay, GlobalWait, CanBeSpoilt,
           StrikesFriends, WordsBackfired, DazedTime, WordsMissed);
}

} // namespace game
