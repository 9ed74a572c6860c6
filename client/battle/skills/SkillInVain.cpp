// Skills that would have no effect now: how long a monster waits with them, and which ones Auto saves for the player.
#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/statuses/StatusKind.h"
#include "client/battle/units/Leaderless.h"
#include "client/battle/units/StatusRules.h"
#include "client/battle/units/StoryFight.h"

namespace game {

template <class Test>
static bool hasEnemy(const PlayerController& monster, Test test) {
    bool has = false;
    eachUnit(monster.EnemyTag(),
             [&](const PlayerController& hero) { has |= !hero.IsDead() && !isSummonHero(hero) && test(hero); });
    return has;
}

static bool isAlone(const PlayerController& monster) {
    bool isAlone = true;
    eachUnit(monster.MemberTag(), [&](const PlayerController& other) {
        isAlone &= &other == &monster || other.IsDead() || runsHome(other);
    });
    return isAlone;
}

float Skill::WaitsForUse() const {
    constexpr float unhurt = 0.75f; // a hero with at least this share of his health doesn't need a heal
    constexpr float moment = 3; // seconds until the next try
    if (!owner) return 0;
    // In story mode, the last monster doesn't begin to reflect damage, since the heroes would have nobody else to
    // strike.
    if (Status1_Type == EffectType::DamageReflection && isStoryFight())
        return owner->Has(EffectType::NotAdd) || isAlone(*owner) ? untilUseful : 0;
    const StatusKind& kind = StatusKind::Of(worstEffect(*this));
    const auto isFree = [&](const PlayerController& hero) { return !hero.Has(kind.type); };
    if (kind.endsWithCaster && !hasEnemy(*owner, isFree)) return untilUseful; // all heroes have the status already
    const auto isHurt = [](const PlayerController& hero) { return hero.HPRate() < unhurt; };
    // A status that prevents heals is useless until a hero is hurt.
    return kind.unhealedWords && !hasEnemy(*owner, isHurt) ? moment : 0;
}

bool isWasted(const Skill& skill) {
    if (!onlyHeals(skill) || !skill.owner || Battle::ArenaMode()) return false;
    constexpr float healthy = 0.75f;
    bool isWanted = false;
    eachUnit(skill.owner->MemberTag(), [&](const PlayerController& ally) {
        const bool isInVain = unhealedWordsOf(ally) && !(curesAll(skill) && needsCure(ally));
        isWanted |= !ally.IsDead() && !isSummonHero(ally) && ally.HPRate() < healthy && !isInVain;
    });
    return !isWanted;
}

} // namespace game
