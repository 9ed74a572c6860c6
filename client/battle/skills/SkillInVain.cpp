// When nobody would feel a skill, and how long a foe waits with it then.
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/blows/BlowOnAll.h"
#include "client/battle/statuses/StatusKind.h"
#include "client/battle/units/Leaderless.h"
#include "client/battle/units/StoryFight.h"

namespace game {

template <class Test>
static bool hasEnemy(const PlayerController& foe, Test test) {
    bool has = false;
    eachUnit(foe.EnemyTag(),
             [&](const PlayerController& hero) { has |= !hero.IsDead() && !isSummonHero(hero) && test(hero); });
    return has;
}

static bool isAlone(const PlayerController& foe) {
    bool isAlone = true;
    eachUnit(foe.MemberTag(),
             [&](const PlayerController& other) { isAlone &= &other == &foe || other.IsDead() || runsHome(other); });
    return isAlone;
}

float Skill::WaitsForUse() const {
    constexpr float well = 0.75f; // of the health
    constexpr float moment = 3; // seconds
    if (!owner) return 0;
    if (Status1_Type == EffectType::DamageReflection && isStoryFight()) // others are struck while he shines
        return owner->Has(EffectType::NotAdd) || isAlone(*owner) ? untilUseful : 0;
    const StatusKind& kind = StatusKind::Of(worstEffect(*this));
    const auto isFree = [&](const PlayerController& hero) { return !hero.Has(kind.type); };
    if (kind.endsWithCaster && !hasEnemy(*owner, isFree)) return untilUseful; // a thief has everything
    const auto isHurt = [](const PlayerController& hero) { return hero.HPRate() < well; };
    return kind.unhealedWords && !hasEnemy(*owner, isHurt) ? moment : 0; // nobody would miss the spoons yet
}

} // namespace game
