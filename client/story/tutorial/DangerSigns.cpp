#include "client/battle/units/StatusRules.h"
#include "client/story/tutorial/DangerTables.h"

#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/blows/AnnouncedBlows.h"
#include "client/battle/blows/BlowStopping.h"
#include "client/battle/blows/Debut.h"
#include "client/battle/orders/StruckPlaces.h"
#include "client/battle/signs/UnitSign.h"
#include "client/data/GameDataTable.h"
#include "client/data/Story.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"

namespace game {

static bool hasFrom(const Unit& hero, EffectType status, auto&& isMeant) {
    return std::ranges::any_of(hero.Status.GetStatusList(), [&](auto& entry) {
        return entry.isActive && entry.type == status && entry.Attacker && isMeant(*entry.Attacker);
    });
}

// Finds a hero with this status. Bombs from a boss are left out, since the sign "BombsOf" finds them.
static Unit* heroWith(Text status) {
    return firstOf(names::Player, [&](const Unit& hero) {
        const EffectType type = statusOf(status);
        return hero.Has(type) &&
               !(type == EffectType::Bomb && hasFrom(hero, type, [](const Unit& foe) { return foe.Boss; }));
    });
}

// Finds a hero who needs a cure. Bombs are left out: the player may want to bring them to the enemies.
static Unit* heroIll(Text) {
    return firstOf(names::Player, [](const Unit& hero) { return needsCure(hero) && !hero.Has(EffectType::Bomb); });
}

// Finds an enemy with this status. If another enemy has given him the status, returns that other enemy, since the
// heroes should attack him first.
static Unit* foeWith(Text status) {
    Unit* found = firstOf(names::Monster, [&](const Unit& foe) { return foe.Has(statusOf(status)); });
    if (!found) return nullptr;
    for (auto& entry : found->Status.GetStatusList()) {
        Unit* giver = entry.type == statusOf(status) ? entry.Attacker.get() : nullptr;
        if (giver && isThere(*giver) && giver->object().tag() == names::Monster) return giver;
    }
    return found;
}

// Whether the enemy has just begun a special skill that is new to the player. The player sees the skill for a moment
// before the tutorial explains it.
bool isJustShowing(const Unit& foe) {
    constexpr float moment = 1.5f; // seconds from the beginning of the skill
    return foe.object().component<Debut>() &&
           std::ranges::any_of(foe.skills, [](auto& skill) { return skill && battleTime() < skill->castAt + moment; });
}

// Finds the enemy who has put this status on a hero. The status ends when this enemy dies.
static Unit* foeWhoHolds(Text status) {
    return firstOf(names::Monster, [&](const Unit& foe) {
        return !isJustShowing(foe) && firstOf(names::Player, [&](const Unit& hero) {
            return hasFrom(hero, statusOf(status), [&](const Unit& giver) { return &giver == &foe; });
        });
    });
}

// Finds a hero whose bomb would also hit another hero with a bomb: the damage of both adds up. Only bombs from the
// enemy with this number count.
static Unit* heroWithBombOf(Text number) {
    const auto hasIt = [&](const Unit& hero) {
        return hasFrom(hero, EffectType::Bomb,
                       [&](const Unit& foe) { return foe.characterInfo->No == tryInt64(number); });
    };
    return firstOf(names::Player, [&](const Unit& hero) {
        return hasIt(hero) && hero.CanMove() && std::ranges::any_of(friendsOf(hero), [&](const Unit* other) {
                   return hasIt(*other) && distance(other->LandPosition(), hero.LandPosition()) <
                                               burstReach(hero) + other->move_radius();
               });
    });
}

static bool isFoe(Text of) { return isNumbered(of) || isJob(of); }
static Unit* foeOfKind(Text of) {
    return firstOf(names::Monster, [&](const Unit& foe) {
        return foe.characterInfo->No == tryInt64(of) || (isJob(of) && foe.characterInfo->Job == tryEnum<JOB_TYPE>(of));
    });
}

// Finds the enemy with this number, who makes the enemies around it invincible. Null unless a hero attacks an
// invincible enemy.
static Unit* foeWhoShields(Text number) {
    Unit* victim = firstOf(names::Player, [](const Unit& hero) {
        const Unit* target = unitOf(hero.attackTarget.get());
        return hero.Attacking && target && target->Has(EffectType::Invincibility);
    });
    return victim ? foeOfKind(number) : nullptr;
}

static bool isIcon(Text of) { return !of.empty(); }
static bool hasSign(const Unit& foe, Text icon) {
    return std::ranges::any_of(UnitSign::Of(foe), [&](auto& sign) { return sign.icon == icon; });
}
static Unit* foeBelowSign(Text icon) {
    return firstOf(names::Monster, [&](const Unit& foe) { return hasSign(foe, icon); });
}

// Whether a row of the table TutorialData explains a status that this blow causes, and advises something else than a
// cure. Then the general texts about blows are not shown for this blow.
static bool hasOwnWords(const Skill& blow) {
    for (auto& [key, rows] : GameDataTable::Instance().GetTutorialData()) {
        const auto words = split(rows.front()->BehaviorValue, ' ');
        const size_t colon = words[0].find(':');
        if (words.size() != 2 || colon == std::string::npos || words[1].starts_with("Cast:")) continue;
        if (blow.Certain && words[1] == "Stop") continue; // the row advises to stop the blow, which is impossible
        if (const auto status = tryEnum<EffectType>(words[0].substr(colon + 1)); status && blow.HasStatus(*status))
            return true;
    }
    return false;
}

constexpr Text anyBlow = "Any"; // a blow that a skill can stop
bool isBlow(Text of) {
    return of == "All" || of == certainBlow || of == certainBlowOnAll || of == anyBlow || isStatus(of);
}
bool isBlowWith(const Skill& skill, Text of) {
    if (of == certainBlowOnAll) return skill.Certain && strikesAll(skill);
    if (of == certainBlow || skill.Certain) return of == certainBlow && skill.Certain && !hasOwnWords(skill);
    // The player needn't stop a blow whose effect he can end by a touch or by sending a hero.
    if (of == anyBlow) return isWarnedOf(skill) && !endsByHand(skill);
    return of == "All" ? strikesAll(skill) && !hasOwnWords(skill) : skill.HasStatus(statusOf(of));
}
static Unit* foeBeforeBlow(Text of) {
    return firstOf(names::Monster, [&](const Unit& foe) {
        const Skill* blow = comingBlow(foe);
        return blow && isBlowWith(*blow, of);
    });
}

static Unit* foeWhoBrews(Text status) {
    return firstOf(names::Monster, [&](const Unit& foe) {
        const Skill* brew = brewOf(foe);
        return brew && brew->IsBrewing() && brew->HasStatus(statusOf(status));
    });
}

// Returns one enemy of a crowd: at least three small enemies who attack more than one hero. Null: there is no crowd.
static Unit* crowd(Text) {
    constexpr int many = 3;
    constexpr float small = 0.9f; // share of the usual size
    int count = 0;
    const Unit* firstVictim = nullptr; // the hero whom the first small enemy attacks
    Unit* attacker = nullptr;
    eachUnit(names::Monster, [&](Unit& foe) {
        if (!isThere(foe) || foe.transform().scale().y >= small) return;
        count++;
        const Unit* target = unitOf(foe.attackTarget.get());
        if (!target || !foe.IsInAttackRange(*target)) return;
        if (!firstVictim) firstVictim = target;
        else if (target != firstVictim) attacker = &foe;
    });
    return count >= many ? attacker : nullptr;
}

// Whether the hero stands in a circle that the enemy with this number is about to strike. An empty number means all
// enemies that no other row of the table names.
bool isOnMark(const Unit& hero, Text number) {
    const auto isNamed = [](int foe) {
        const std::string words = format("HeroOnMark:{0} ", foe);
        return std::ranges::any_of(GameDataTable::Instance().GetTutorialData(),
                                   [&](auto& group) { return group.second.front()->BehaviorValue.starts_with(words); });
    };
    const auto mark = hero.CanMove() ? markedPlaceOf(hero) : std::nullopt;
    return mark && (number.empty() ? !isNamed(mark->foe) : mark->foe == tryInt64(number));
}
static Unit* heroOnMark(Text number) {
    return firstOf(names::Player, [&](const Unit& hero) { return isOnMark(hero, number); });
}

using Sign = DangerSign;
static const DangerSigns common({
    {"HeroHas", heroWith, isStatus, Sign::Passes},
    {"HeroIll", heroIll, nullptr, Sign::IsBlamedOnOthers},
    {"FoeHas", foeWith, isStatus, Sign::IsOverFoe | Sign::IsStrange},
    {"FoeHolds", foeWhoHolds, isStatus},
    {"FoeShows", foeBelowSign, isIcon, Sign::Passes | Sign::IsOverFoe | Sign::EndsWithAim},
    {"FoeIs", foeOfKind, isFoe, Sign::IsPresence | Sign::IsTrick},
    {"Crowd", crowd, nullptr, Sign::IsPresence},
    {"FoeShields", foeWhoShields, isNumbered, Sign::IsTrick},
    {"FoeReadies", foeBeforeBlow, isBlow, Sign::Passes | Sign::IsAnnounced},
    {"FoeBrews", foeWhoBrews, isStatus, Sign::Passes | Sign::IsAnnounced},
    {"HeroOnMark", heroOnMark, isNumber, Sign::IsShared | Sign::IsAnnounced | Sign::IsTrick},
    {"BombsOf", heroWithBombOf, isNumbered, Sign::Passes | Sign::IsStrange},
});

} // namespace game
