#include "tools/progress/Hand.h"

#include <algorithm>
#include <functional>
#include <span>
#include <vector>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/blows/AI_Base.h"
#include "client/battle/blows/BlowStopping.h"
#include "client/battle/dangers/LightSleeper.h"
#include "client/battle/dangers/SkillHarm.h"
#include "client/battle/dangers/Sleeper.h"
#include "client/battle/dangers/SoapBubble.h"
#include "client/battle/dangers/WatchedLantern.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/orders/StruckPlaces.h"
#include "client/battle/signs/UnitSign.h"
#include "client/battle/skills/Skill_Brew.h"
#include "client/battle/skills/Skill_LinkTeam.h"
#include "client/battle/skills/Skill_Strikes.h"
#include "client/battle/statuses/StatusKind.h"
#include "client/battle/units/StatusRules.h"

namespace game {

namespace {

struct Sight { // the units that a player can see
    std::vector<PlayerController*> heroes, foes;
};

// A touch that a rule proposes because of the unit `reason`. If `reason` is null, the rule proposes nothing.
struct Touch {
    const PlayerController* reason = nullptr;
    std::function<void()> make;
};

// ---- What a player sees ----

Sight look() {
    Sight sight;
    eachAlive(Battle::Current()->Players(), [&](PlayerController& hero) {
        if (!hero.summon_Hero) sight.heroes.push_back(&hero);
    });
    eachAlive(Battle::Current()->Monsters(), [&](PlayerController& foe) {
        if (foe.StateName() != "FirstGoInside") sight.foes.push_back(&foe);
    });
    return sight;
}

bool paysForSkills(const PlayerController& hero) {
    return std::ranges::any_of(StatusKind::All(), [&](auto& kind) { return kind.price && hero.Has(kind.type); });
}

template <class Test>
Skill* readySkill(const Sight& sight, Test fits) {
    for (PlayerController* hero : sight.heroes)
        if (hero->CanUseSkill() && !paysForSkills(*hero))
            for (auto& skill : hero->skills)
                if (skill && skill->isEnabled() && skill->EnoughCost() && fits(*skill)) return skill.get();
    return nullptr;
}

bool isIll(const PlayerController& hero) {
    return std::ranges::any_of(StatusKind::All(), [&](const StatusKind& kind) {
        const bool harms = kind.control > 0 || kind.damage || kind.stopsSkills || kind.type == EffectType::Bomb ||
                           kind.type == EffectType::NotHeal || kind.type == EffectType::Curse;
        return harms && kind.sign == StatusKind::Bad && hero.Has(kind.type);
    });
}

bool canBeHurt(const PlayerController& foe) { return !foe.Has(EffectType::Invincibility) && !foe.IsInvisible(); }

// Casts the skill as if the player had touched its button: only then is it sure to stop an enemy's announced skill.
void cast(Skill& skill) {
    skill.DoSkill(true);
    skill.castByAuto = false;
}

// ---- Rules: each returns the touch that it proposes. A new rule also needs an entry in habitOf() ----

Touch dragTheBombedAway(const Sight& sight) {
    constexpr float reach = 3.2f;
    for (PlayerController* hero : sight.heroes) {
        if (!hero->Has(EffectType::Bomb)) continue;
        Vector3 others;
        for (PlayerController* other : sight.heroes)
            if (other != hero && distance(other->LandPosition(), hero->LandPosition()) < reach)
                others += hero->LandPosition() - other->LandPosition();
        if (others == Vector3() || hero->IsMove()) continue;
        return {hero, [=] { sendTo(*hero, hero->LandPosition() + others.normalized() * reach); }};
    }
    return {};
}

Touch dragOffTheMark(const Sight& sight) {
    for (PlayerController* hero : sight.heroes) {
        const auto mark = markedPlaceOf(*hero);
        if (!mark || (hero->IsMove() && hero->StayMode())) continue;
        return {hero, [=] { sendTo(*hero, mark->Outside(hero->LandPosition())); }};
    }
    return {};
}

// Casts a skill that stops the announced skill of an enemy.
Touch stopTheBlow(const Sight& sight) {
    for (PlayerController* foe : sight.foes)
        if (Skill* answer = readySkill(sight, [&](const Skill& skill) {
                return wouldStop(skill, *foe) && !couldWake(skill, *foe);
            }))
            return {foe, [answer, foe] {
                        answer->owner->selectedTarget = foe->object();
                        cast(*answer);
                    }};
    return {};
}

// Returns the hero whom a player would send to `place`: a near one, preferably with a ranged attack, and a healer only
// if the others are far away. Null if nobody can move.
PlayerController* nearestHelper(const Sight& sight, Vector3 place, const PlayerController* except) {
    PlayerController* best = nullptr;
    auto far = [&](const PlayerController& hero) {
        return distance(hero.LandPosition(), place) + (hero.projectile ? 0 : 2) + (hero.bHealer() ? 4 : 0);
    };
    for (PlayerController* hero : sight.heroes)
        if (hero != except && hero->CanMove() && (!best || far(*hero) < far(*best))) best = hero;
    return best;
}

Touch burstTheBubble(const Sight& sight) {
    const auto floating =
        std::ranges::find_if(sight.heroes, [](auto* hero) { return isInBubble(*hero) && isOverFoes(*hero); });
    if (floating == sight.heroes.end()) return {};
    return {*floating, [hero = *floating] { hero->object().send("OnTouched"); }};
}

Touch helpWhoWaits(const Sight& sight) {
    for (PlayerController* hero : sight.heroes) {
        if (!waitsForFriend(*hero)) continue;
        PlayerController* helper = nearestHelper(sight, hero->LandPosition(), hero);
        if (helper && !helper->IsMove()) return {hero, [=] { sendTo(*helper, hero->LandPosition()); }};
    }
    return {};
}

Touch stayWithTheLantern(const Sight& sight) {
    for (const WatchedLantern& lantern : componentsOf<WatchedLantern>()) {
        const Vector3 at = lantern.transform().position(), before{at.x, 0, at.z - 0.8f};
        PlayerController* keeper = nearestHelper(sight, before, nullptr);
        const bool comes = std::ranges::any_of(sight.heroes, [&](auto* hero) {
            return hero->IsMove() && distance(hero->moveTargetPos, before) < lantern.Reach;
        });
        if (keeper && !comes && !lantern.IsWatched() && lantern.Flame() < 0.8f)
            return {keeper, [=] { sendTo(*keeper, before); }};
    }
    return {};
}

Touch soupForTheIll(const Sight& sight) {
    Skill* soup = readySkill(sight, curesAll);
    const auto ill = std::ranges::find_if(sight.heroes, [](auto* hero) { return isIll(*hero); });
    if (!soup || ill == sight.heroes.end()) return {};
    return {*ill, [=] { soup->DoSkill(true); }};
}

// Heals a weak hero. If several are weak, only the skill that cures all heroes is used.
Touch healTheWeak(const Sight& sight) {
    static const auto spoonless = toEnum<EffectType>("Spoonless");
    const auto isWeak = [](const PlayerController* hero) {
        const bool canBeHealed = !hero->Has(EffectType::NotHeal) && !hero->Has(spoonless);
        return canBeHealed && hero->HPRate() < 0.6f;
    };
    const auto weak = std::ranges::find_if(sight.heroes, isWeak);
    const bool areMany = std::ranges::count_if(sight.heroes, isWeak) > 1;
    Skill* heal = readySkill(sight, [&](const Skill& skill) {
        return skill.Target() == Skill::TargetType::Team && curesAll(skill) == areMany;
    });
    if (!heal || weak == sight.heroes.end()) return {};
    return {*weak, [=] { heal->DoSkill(true); }};
}

bool isMarked(const Sight& sight, Vector3 place) { // an announced strike will hit this place
    for (PlayerController* foe : sight.foes)
        for (auto* skill : foe->object().all<Skill_Strikes>())
            for (auto& series : skill->Series())
                if (distance(series.Position, place) < skill->Radius) return true;
    return false;
}

// Whether a golden icon over the enemy tells players to strike him first.
bool isMarkedFirst(const PlayerController& foe) {
    return std::ranges::any_of(UnitSign::Of(foe), [](auto& sign) { return sign.meaning == UnitSign::Meaning::First; });
}

// Sends heroes against the enemy with the highest `danger`.
Touch allAgainstTheDangerous(const Sight& sight) {
    const auto danger = [](const PlayerController& foe) {
        const PlayerController* victim = unitOf(foe.attackTarget.get());
        const bool strikesHealer = victim && victim->bHealer() && victim->MemberTag() != foe.MemberTag();
        const auto* brew = foe.object().component<Skill_Brew>();
        return holdsAnybody(foe) || (brew && brew->IsBrewing()) ? 3 : strikesHealer ? 2 : isMarkedFirst(foe) ? 1 : 0;
    };
    const auto calmsDown = [](const PlayerController& foe) {
        const auto* sleeper = foe.object().component<LightSleeper>();
        return sleeper && sleeper->CanCalmDown();
    };
    PlayerController* worst = nullptr;
    for (PlayerController* foe : sight.foes)
        if (canBeHurt(*foe) && !calmsDown(*foe) && !foe->IsSleep() && !isMarked(sight, foe->LandPosition()) &&
            danger(*foe) > (worst ? danger(*worst) : 0))
            worst = foe;
    const bool knightStays = worst && danger(*worst) == 3;
    const auto isFree = [&](const PlayerController* hero) {
        const bool stays = knightStays && hero->characterInfo->Job == JOB_TYPE::Tanker;
        return !stays && !hero->bHealer() && !hero->IsMove() && !hero->IsPlayingSkill() &&
               !hero->Has(EffectType::Bomb) && hero->selectedTarget.get() != &worst->object();
    };
    if (!worst) return {};
    const size_t wanted = isMarkedFirst(*worst) && !holdsAnybody(*worst) ? 5 : 2; // number of heroes to send
    const auto isOnIt = [&](const PlayerController* hero) { return hero->selectedTarget.get() == &worst->object(); };
    if (static_cast<size_t>(std::ranges::count_if(sight.heroes, isOnIt)) >= wanted) return {};
    // Prefers a hero with a ranged attack. The knight goes last, since he keeps the other enemies busy.
    PlayerController* best = nullptr;
    const auto worth = [](const PlayerController& hero) {
        return hero.projectile ? 2 : hero.characterInfo->Job != JOB_TYPE::Tanker ? 1 : 0;
    };
    for (PlayerController* hero : sight.heroes)
        if (isFree(hero) && (!best || worth(*hero) > worth(*best))) best = hero;
    if (!best) return {};
    std::vector<PlayerController*> sent{best};
    if (wanted > 2) { // as if the player had drawn a box around all heroes
        sent = sight.heroes;
        std::erase_if(sent, [&](const PlayerController* hero) { return !isFree(hero); });
    }
    return {worst, [=] { sendTo(sent, worst->object()); }};
}

// Whether the skill could harm the heroes, for example by waking an enemy.
bool isHarmful(const Skill& skill) {
    const PlayerController* foe = skill.KnownTarget();
    if (!foe) return skill.Target() != Skill::TargetType::Team; // the skill could hit an enemy who is asleep
    return harmOf(skill) || couldWake(skill, *foe);
}

// Casts any skill that is ready, unless it would be useless or wake an enemy. The skill that cures all heroes is left
// to other rules.
Touch castTheRest(const Sight& sight) {
    if (std::ranges::none_of(sight.foes, [](auto* foe) { return canBeHurt(*foe); })) return {};
    for (const LightSleeper& sleeper : componentsOf<LightSleeper>())
        if (sleeper.CanCalmDown() || (sleeper.object().component<Sleeper>() && sleeper.SecondsToWait() > 0)) return {};
    const bool isQuiet =
        std::ranges::any_of(sight.foes, [](auto* foe) { return foe->object().template component<Sleeper>(); });
    Skill* skill = readySkill(sight, [&](const Skill& one) {
        return !curesAll(one) && !isWasted(one) && !one.Owner()->StayMode() && !(isQuiet && isHarmful(one));
    });
    if (!skill) return {};
    return {skill->Owner(), [=] { skill->DoSkill(true); }};
}

// Casts any skill as soon as it is ready, preferably at an enemy with an icon over his head (UnitSign).
Touch castAtOnce(const Sight& sight) {
    Skill* skill = readySkill(sight, [](const Skill&) { return true; });
    const auto isMarkedAtAll = [](auto* foe) { return canBeHurt(*foe) && !UnitSign::Of(*foe).empty(); };
    const auto marked = std::ranges::find_if(sight.foes, isMarkedAtAll);
    if (!skill || sight.foes.empty()) return {};
    PlayerController* foe = marked == sight.foes.end() ? sight.foes.front() : *marked;
    return {skill->Owner(), [=] {
                if (skill->Target() == Skill::TargetType::Enemy) skill->owner->selectedTarget = foe->object();
                cast(*skill);
            }};
}

// Links all enemies to their boss, who then takes the damage of every hit on them. Without a boss, links them to the
// enemy with the most health.
Touch tieTheFoes(const Sight& sight) {
    if (sight.foes.size() < 3) return {};
    Skill* ties = readySkill(sight, [](const Skill& skill) { return dynamic_cast<const Skill_LinkTeam*>(&skill); });
    if (!ties || !canAim(*ties)) return {};
    PlayerController* strongest = *std::ranges::max_element(sight.foes, {}, [](const PlayerController* foe) {
        return foe->HP() + (foe->Boss ? 1 << 30 : 0);
    });
    return {strongest, [=] {
                ties->owner->selectedTarget = strongest->object();
                cast(*ties);
            }};
}

// ---- Ways ----

struct Habit {
    float reaction = 0; // seconds that the player needs to react
    float pause = 0; // seconds between two touches
    std::vector<Touch (*)(const Sight&)> rules; // the most urgent one first
};

const Habit& habitOf(Way way) {
    static const Habit nothing;
    static const Habit keeps{2, 4, {healTheWeak, castTheRest}};
    static const Habit acts{0.7f,
                            0.4f,
                            {dragTheBombedAway, dragOffTheMark, burstTheBubble, helpWhoWaits, stayWithTheLantern,
                             stopTheBlow, soupForTheIll, healTheWeak, allAgainstTheDangerous, castTheRest}};
    static const Habit slowly{2.3f,
                              2,
                              {dragOffTheMark, stayWithTheLantern, stopTheBlow, soupForTheIll, healTheWeak,
                               allAgainstTheDangerous, castTheRest}};
    static const Habit hurries{0.2f, 0.2f, {castAtOnce, allAgainstTheDangerous}};
    static const Habit ties{0.3f, 0.3f, {tieTheFoes, dragOffTheMark, stayWithTheLantern, healTheWeak, castTheRest}};
    switch (way) {
        case Way::Keeps: return keeps;
        case Way::Slowly: return slowly;
        case Way::Acts: return acts;
        case Way::Hurries: return hurries;
        case Way::Ties: return ties;
        default: return nothing;
    }
}

} // namespace

void Hand::operator()() {
    const Habit& habit = habitOf(way);
    if (habit.rules.empty()) return;
    const Sight sight = look();
    const float now = battleTime();
    seen.resize(habit.rules.size());
    for (size_t i = 0; i < habit.rules.size(); i++) {
        const Touch touch = habit.rules[i](sight);
        if (touch.reason != seen[i].reason) seen[i] = {touch.reason, now};
        if (!touch.reason || now < seen[i].since + habit.reaction || now < lastTouch + habit.pause) continue;
        touch.make();
        lastTouch = now;
        return;
    }
}

} // namespace game
