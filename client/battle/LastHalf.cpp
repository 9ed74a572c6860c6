#include "client/battle/LastHalf.h"

#include <algorithm>
#include <tuple>
#include <utility>

#include "client/battle/Battle.h"
#include "client/battle/StatusRules.h"
#include "client/battle/StoryFight.h"
#include "client/battle/Units.h"
#include "engine/base/Number.h"

namespace game {

namespace {

constexpr float lasts = 4; // seconds
constexpr float most = 0.17f; // of his full health, by one blow
constexpr float inReturn = 1.21f;
constexpr float beyondEasy = 1.5f; // the same on hard and hell, where more blows exceed what one may take
constexpr float plain = 0.11f; // of his full health, by one blow that nothing has announced
constexpr float atOnce = 0.2f, eachSecond = 0.13f; // of his full health, however many strike him
constexpr float worrying = 0.45f; // of his full health: whoever is hard pressed needs help from there on
constexpr float pressed = 0.14f; // lost in a moment
constexpr float calm = 2; // seconds without such a moment
constexpr float remains = 0.08f; // of a hero who walked into a great blow in good health
constexpr float blinks = 2.5f; // seconds
constexpr float sliver = 0.04f; // that a hero keeps so long
constexpr float help = 0.1f; // a heal that can be seen; from then on he keeps it as long again
constexpr float breather = 4, eased = 0.5f; // seconds after a heal in need, and what blows take of him meanwhile

class LastHalf : public Component {
public:
    float begun = 0; // battle time of the last blow that found him with half of his health
    float warned = 0; // and of the last one that found his gauge not blinking, or him healed since the blow before
    int left = 0; // health after the last blow
    float lost = 0; // share of his health that blows have taken, less what he has got over since
    float lostAt = 0; // battle time of the last one
    float healedAt = -breather; // of the first blow after a heal in need
    float pressedAt = -calm; // battle time of the last one that came with others, or was strong
};

REGISTER(LastHalf, Component) {}

// Whoever is surrounded loses his health blow by blow, and not between two glances.
int spreadOut(LastHalf& hero, int damage, int full) {
    const float now = battleTime();
    hero.lost = std::max(0.0f, hero.lost - eachSecond * std::max(0.0f, now - std::exchange(hero.lostAt, now)));
    constexpr float least = 0.01f; // each blow is felt
    damage = std::min(damage, share(full, std::clamp(atOnce - hero.lost, least, plain)));
    hero.lost += static_cast<float>(damage) / static_cast<float>(full);
    return damage;
}

} // namespace

int blowInStory(PlayerController& hero, int damage, bool isDamageOverTime) {
    if (!isStoryHero(hero)) return damage;
    const int full = hero.characterInfo->HPMaximum, half = full / 2, before = hero.HP();
    auto& second = hero.object().need<LastHalf>();
    const float now = battleTime();
    const bool isHealed = before >= second.left + share(full, help);
    if (isHealed && second.left > 0 && second.left < share(full, worrying)) second.healedAt = now;
    if (!isDamageOverTime && !SeenBlow::isFalling) {
        const bool isEasy = Battle::BATTLE_INFO()->difficult == DUNGEON_DIFFICULTY::EASY;
        const float strength = (isEasy ? inReturn : beyondEasy) * (now < second.healedAt + breather ? eased : 1);
        damage = spreadOut(second, share(damage, strength), full);
    }
    if (second.lost >= pressed) second.pressedAt = now;
    if (before - damage >= half) {
        second.left = before - damage;
        return damage;
    }
    if (before >= half) second.begun = now;
    if (!hero.IsHealthWarn() || isHealed) second.warned = now;
    const float left = std::max(0.0f, 1 - (now - second.begun) / lasts);
    int least = std::max(std::min(before, half) - share(full, most), share(full, (0.5f - most) * left));
    if (now < second.warned + blinks) least = std::max(least, share(full, sliver));
    if (SeenBlow::isFalling) least = before >= half ? share(full, remains) : 0;
    const int taken = std::min(damage, std::max(0, before - least));
    second.left = before - taken;
    return taken;
}

bool isInTrouble(const PlayerController& hero) {
    if (hero.IsDead()) return false;
    const auto* second = hero.object().component<LastHalf>();
    return hero.IsHealthWarn() || (second && hero.HPRate() < worrying && battleTime() < second->pressedAt + calm);
}

static int healPriority(JOB_TYPE job) {
    switch (job) {
        case JOB_TYPE::Tanker: return 500;
        case JOB_TYPE::Melee: return 400;
        case JOB_TYPE::Ranged: return 300;
        case JOB_TYPE::Support: return 200;
        case JOB_TYPE::Healer: return 100;
        default: return 0;
    }
}

PlayerController* worstOff(std::vector<PlayerController*> units, const PlayerController* healer) {
    const auto isUnhealed = [](const PlayerController* unit) { return unhealedWordsOf(*unit) != nullptr; };
    if (healer && !std::ranges::all_of(units, isUnhealed)) std::erase_if(units, isUnhealed);
    const auto first = std::ranges::min_element(units, {}, [&](const PlayerController* unit) {
        return std::tuple(unit->summon_Hero || isTotem(*unit), !isInTrouble(*unit), unit->HPRate(), unit == healer,
                          -healPriority(unit->characterInfo->Job));
    });
    return first == units.end() ? nullptr : *first;
}

std::vector<PlayerController*> assailantsOf(const PlayerController& hero) {
    std::vector<PlayerController*> foes;
    eachUnit(hero.EnemyTag(), [&](PlayerController& foe) {
        const bool isAtHim = !foe.IsDead() && !foe.bMoveState && foe.attackTarget.get() == &hero.object();
        if (isAtHim && !foe.IsGroggy() && foe.IsInAttackRange(hero)) foes.push_back(&foe);
    });
    return foes;
}

} // namespace game
