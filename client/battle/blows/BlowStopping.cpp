#include "client/battle/blows/BlowStopping.h"

#include <algorithm>
#include <array>
#include <functional>
#include <utility>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/blows/AI_Base.h"
#include "client/battle/blows/AnnouncedBlows.h"
#include "client/battle/blows/Debut.h"
#include "client/battle/blows/HelpOnTheWay.h"
#include "client/battle/statuses/StatusKind.h"
#include "client/data/StoppingSkills.h"

namespace game {

// ---- Skills ----

static bool throwsDown(EffectType type) { return type == EffectType::FlyDamage || type == EffectType::Crush; }
static bool stops(EffectType type) {
    const StatusKind& kind = StatusKind::Of(type);
    return throwsDown(type) || (kind.lasts && (kind.stopsSkills || kind.forbidsSkills));
}
static const bool isTold = stopsBlows.always([](std::string_view effect) {
    const auto type = tryEnum<EffectType>(effect);
    return type && StatusKind::Of(*type).sign == StatusKind::Bad && stops(*type);
});
static std::array<EffectType, 3> statusesOf(const Skill& skill) {
    return {skill.Status1_Type, skill.Status2_Type, skill.Status3_Type};
}

// Whether the skill stops blows, because it causes a stun or a similar status. It stops even monsters that are immune
// to this status.
bool canStopBlows(const Skill& skill) {
    return skill.Target() != Skill::TargetType::Team && std::ranges::any_of(statusesOf(skill), stops);
}

static bool isStopping(ImmuneType against) {
    static const int all = [] {
        int flags = static_cast<int>(ImmuneType::Knockback);
        for (const StatusKind& kind : StatusKind::All())
            if (stops(kind.type)) flags |= static_cast<int>(kind.immunity);
        return flags;
    }();
    return (all & static_cast<int>(against)) != 0;
}
bool PlayerController::IsBraced(ImmuneType against) const {
    const auto* ai = isStopping(against) ? object().component<AI_Base>() : nullptr;
    const Skill* blow = ai ? ai->NextSkill() : nullptr;
    if (!blow || !(blow->Certain || isSurprise(*blow))) return false;
    return (blow->Certain && ai->Notice().IsGiven(*blow)) || (blow->IsPlaying() && !blow->hasStruck);
}

// ---- Blows ----

template <class Test>
static const Skill* skillOf(const PlayerController& foe, Test test) {
    for (const Skill* skill : foe.object().all<Skill>())
        if (test(*skill)) return skill;
    return nullptr;
}

const Skill* brewOf(const PlayerController& foe) { return skillOf(foe, std::mem_fn(&Skill::IsBrewed)); }
static bool isBrewing(const PlayerController& foe) { return brewOf(foe) && brewOf(foe)->IsBrewing(); }

static const Skill* stoppableStrikesOf(const PlayerController& foe) {
    return skillOf(foe, [](const Skill& skill) { return skill.WaitsInSight() && !skill.Series().empty(); });
}

bool announcesBlow(const PlayerController& foe) {
    if (foe.IsDead() || foe.IsInvisible() || Battle::ArenaMode()) return false;
    if (isBrewing(foe) || stoppableStrikesOf(foe)) return true;
    const Skill* blow = foe.IsKeptFromSkills() ? nullptr : announcedBlow(foe);
    return blow && !blow->inSkillAction && !blow->Certain;
}

bool isAboutToJump(const PlayerController& foe) { return skillOf(foe, std::mem_fn(&Skill::IsAboutToJump)) != nullptr; }

// Whether the skill can hit this monster. An aimed skill always can, since its caster first goes to the target.
static bool reaches(const Skill& skill, const PlayerController& foe) {
    return canAim(skill) || skill.Range + skill.Radius == 0 ||
           distance(skill.owner->LandPosition(), foe.LandPosition()) <= skill.Range + skill.Radius + foe.move_radius();
}

bool wouldStop(const Skill& skill, const PlayerController& foe) {
    return skill.owner && canStopBlows(skill) && announcesBlow(foe) && reaches(skill, foe);
}

// Returns the seconds until the monster's next strike on the ground. 0: there is none that can still be stopped.
static float timeToStrikes(const PlayerController& foe) {
    const Skill* strikes = stoppableStrikesOf(foe);
    return strikes ? std::max(0.0f, strikes->Series().front().StartTime - battleTime()) : 0;
}

float timeToSkill(const PlayerController& foe) {
    if (isBrewing(foe)) return brewOf(foe)->BrewsFor();
    const auto* ai = foe.object().component<AI_Base>();
    const Skill* next = ai ? ai->NextSkill() : nullptr;
    return next && !next->IN_SKILL_ACTION() ? std::max(0.0f, ai->Notice().TimeLeft(*next)) : 0;
}

static bool stopsWithin(float seconds, const Skill& skill, const PlayerController& foe) {
    return wouldStop(skill, foe) && !skill.owner->IsKeptFromSkills() && skill.RemainTime() <= seconds;
}
float timeToBlow(const PlayerController& foe) {
    const bool isNext = isBrewing(foe) || announcedBlow(foe);
    return std::max(timeToStrikes(foe), isNext ? timeToSkill(foe) : 0);
}

// Calls the function for each skill of the unit's enemies who can cast now.
template <class Call>
static void eachSkillAgainst(const PlayerController& foe, Call call) {
    eachUnit(foe.EnemyTag(), [&](const PlayerController& hero) {
        if (hero.IsKeptFromSkills() || isSummonHero(hero)) return;
        for (auto& skill : hero.skills)
            if (skill && skill->isEnabled() && skill->owner) call(*skill);
    });
}

bool canBeStopped(const PlayerController& foe, float seconds) {
    if (!announcesBlow(foe)) return false;
    bool can = isBeingStopped(foe);
    eachSkillAgainst(foe, [&](const Skill& skill) { can |= stopsWithin(seconds, skill, foe); });
    return can;
}

bool canBeSpoilt(const Skill& blow) { return (isWarnedOf(blow) && !blow.Certain) || blow.SeenFor() > 0; }

std::optional<float> timeToAnswer(const PlayerController& foe) {
    std::optional<float> least;
    eachSkillAgainst(foe, [&](const Skill& skill) {
        // A skill that Auto casts as soon as it is charged can't wait for a blow.
        if (Battle::IsAutoMode() && !skill.IsLeftToPlayer()) return;
        const float ready = skill.IsPlaying() ? skill.Cost : skill.RemainTime(); // a skill in use has to charge again
        if (canStopBlows(skill) && reaches(skill, foe)) least = std::min(ready, least.value_or(ready));
    });
    return least;
}

void reachWithoutHit(const Skill& skill, PlayerController& foe) {
    if (!skill.owner || foe.object().tag() != skill.owner->EnemyTag()) return;
    HitInfo touch(skill.owner, foe, 0);
    touch.bSkill = true;
    touch.ExtraParam = static_cast<int>(skill.id());
    if (auto* ai = foe.object().component<AI_Base>()) ai->OnHit(touch);
}

void interrupt(PlayerController& unit, PlayerController* by, float stunSeconds) {
    if (unit.ActiveStatus(by, EffectType::Stun, 1, stunSeconds)) return;
    unit.object().send("OnSkillCancel");
    unit.SetState(unit.DoNextAI());
}

void daze(PlayerController& unit, PlayerController* by, float seconds) {
    const int immunity = std::exchange(unit.ImmuneFlags, 0);
    unit.ActiveStatus(by, EffectType::Stun, 1, seconds);
    unit.ImmuneFlags = immunity;
}

} // namespace game
