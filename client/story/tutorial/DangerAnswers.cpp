#include "client/battle/units/StatusRules.h"
#include "client/story/tutorial/DangerTables.h"

#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/blows/BlowStopping.h"
#include "client/battle/blows/Debut.h"
#include "client/battle/dangers/SkillHarm.h"
#include "client/battle/dangers/Sleeper.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/orders/StruckPlaces.h"
#include "client/battle/units/LeftAlone.h"
#include "client/battle_ui/hud/FigureUnder.h"
#include "client/battle_ui/hud/SkillButton.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"

namespace game {

static Skill* skillWith(Text status) {
    Skill* found = nullptr;
    eachUnit(names::Player, [&](const Unit& hero) {
        if (hero.IsDead() || hero.IsKeptFromSkills()) return;
        for (auto& skill : hero.skills)
            if (!found && skill && skill->isEnabled() && skill->HasStatus(statusOf(status))) found = skill.get();
    });
    return found;
}

static bool isAble(const Unit& hero) { return hero.CanUseSkill() && hero.IsReady(); }

// Returns the advice to cast this skill. All other ready skills that help as well become alternatives.
template <class Test>
static DangerHelp adviceToCast(Skill& shown, Test helps) {
    DangerHelp help{.skill = shown};
    eachUnit(names::Player, [&](const Unit& hero) {
        if (!isThere(hero) || !isAble(hero)) return;
        for (auto& skill : hero.skills)
            if (skill && skill.get() != &shown && skill->isEnabled() && skill->EnoughCost() && helps(*skill))
                help.others.push_back(skill);
    });
    return help;
}

template <class Test>
static Skill* readySkill(Test helps) {
    Skill* found = nullptr;
    eachUnit(names::Player, [&](const Unit& hero) {
        if (!isThere(hero) || !isAble(hero)) return;
        for (auto& skill : hero.skills)
            if (!found && skill && skill->isEnabled() && skill->EnoughCost() && helps(*skill)) found = skill.get();
    });
    return found;
}

static constexpr float soon = 1.5f; // a skill can help now if it is charged within these seconds

// Whether the unit's worst debuff ends by itself before this cure could remove it.
static bool endsByItself(const Unit& unit, const Skill& cure) {
    constexpr float toAct = 1.5f; // seconds from the cast until the cure acts
    const EffectType illness = worstIllness(unit);
    return illness != EffectType::None && cure.HasStatus(EffectType::RemoveDebuff) &&
           unit.Status[illness].duration < std::max(cure.RemainTime(), 0.0f) + toAct;
}

static std::optional<DangerHelp> castOf(Unit& unit, Text status) {
    Skill* skill = skillWith(status);
    if (skill && endsByItself(unit, *skill)) return {};
    // If the Auto mode has cast the skill, the tutorial still names it, and explains how to save skills.
    const bool wasSpent = skill && Battle::IsAutoMode() && skill->castByAuto;
    if (!skill || skill->IsPlaying() || (skill->RemainTime() > soon && !wasSpent)) return {};
    if (!skill->EnoughCost() || !isAble(*skill->Owner())) return DangerHelp{.skill = skill, .isLater = true};
    return adviceToCast(*skill, [&](const Skill& other) { return other.HasStatus(statusOf(status)); });
}

static bool doesHeal(const Skill& skill) {
    return skill.Target() == Skill::TargetType::Team && skill.AmountBase != Skill::AmountBaseType::None;
}
// Returns the advice to cast a shield for all heroes now, or else to save a cure or a heal until after the blow.
static std::optional<DangerHelp> keepingOf(Unit& foe, Text status) {
    if (Skill* shield = readySkill(shieldsAll)) return adviceToCast(*shield, shieldsAll);
    Skill* cure = skillWith(status);
    if (cure && cure->IsPlaying()) return {};
    if (!cure || cure->RemainTime() > timeToBlow(foe) + soon) cure = readySkill(doesHeal);
    return cure ? std::optional(DangerHelp{.skill = cure, .isLater = true}) : std::nullopt;
}

static bool wasCast(const Unit&, Text status, const DangerDeeds& deeds) {
    const Skill* skill = skillWith(status);
    return skill && (skill->IsLeftToPlayer() || (skill->castAt > deeds.since && !skill->castByAuto));
}
static bool isKept(const Unit&, Text status, const DangerDeeds& deeds) {
    const Skill* skill = skillWith(status);
    const auto hasShielded = [&](const Unit& hero) {
        return std::ranges::any_of(hero.skills, [&](auto& one) {
            return one && one->castAt > deeds.since && !one->castByAuto && shieldsAll(*one);
        });
    };
    return (skill && skill->IsLeftToPlayer()) || firstOf(names::Player, hasShielded);
}

// Whether another unit covers this hero on the screen: the player might drag that unit by mistake.
static bool isBehindSomebody(const Unit& hero) {
    constexpr float beside = 0.6f, // maximum metres between the units, from left to right on the screen
        deep = 1.8f; // maximum metres by which the other unit is nearer to the camera
    const Camera* camera = Camera::main();
    const Vector3 view = camera ? camera->transform().forward() : Vector3::forward(),
                  away = Vector3{view.x, 0, view.z}.normalized();
    bool isHidden = false;
    const auto hides = [&](const Unit& other) {
        const Vector3 gap = hero.LandPosition() - other.LandPosition();
        const float depth = dot(gap, away);
        isHidden |=
            &other != &hero && isThere(other) && depth > 0 && depth < deep && (gap - away * depth).length() < beside;
    };
    eachUnit(names::Player, hides);
    eachUnit(names::Monster, hides);
    return isHidden;
}

// Whether the enemy has a skill that ends when the player sends a hero to this enemy. Heroes who fight the enemy
// already don't end the skill.
static bool awaitsOrder(const Unit& foe) {
    return std::ranges::any_of(foe.skills,
                               [](auto& skill) { return skill && (skill->IsBrewed() || endsByHand(*skill)); });
}

static std::optional<DangerHelp> dragOnto(Unit& foe, Text heroes) {
    constexpr float detour = 5; // metres added to the distance of a hero whom another unit covers on the screen
    const int wanted = static_cast<int>(tryInt64(heroes).value_or(1));
    int missing = wanted;
    const bool needsOrder = awaitsOrder(foe);
    Unit* nearest = nullptr;
    const auto far = [&](const Unit& hero) {
        return distance(hero.LandPosition(), foe.LandPosition()) + (isBehindSomebody(hero) ? detour : 0);
    };
    eachUnit(names::Player, [&](Unit& hero) {
        // Healers are left out, and so is the hero whom the enemy attacks, since he needs help himself.
        if (!isThere(hero) || hero.bHealer() || foe.WantedTarget() == &hero.object()) return;
        if (!needsOrder && hero.WantedTarget() == &foe.object()) missing--;
        else if (hero.CanMove() && (!nearest || far(hero) < far(*nearest))) nearest = &hero;
    });
    if (missing <= 0) return DangerHelp(); // enough heroes fight the enemy already: the text only explains the danger
    if (!nearest) return {};
    return DangerHelp{.hero = nearest->object(), .to = foe.LandPosition(), .isForAll = wanted > 1};
}
// Returns the advice to drag a hero onto the enemy. If the enemy attacks a hero of the front row already, the text only
// explains the danger.
static std::optional<DangerHelp> meet(Unit& foe, Text) {
    const Unit* met = unitOf(foe.WantedTarget());
    return met && isInFront(*met) ? DangerHelp() : dragOnto(foe, "");
}
static bool wasSentTo(const Unit& foe, Text, const DangerDeeds& deeds) {
    const auto* brew = brewOf(foe);
    const bool isBrewing = brew && brew->IsBrewing();
    const auto isSent = [&](const Unit& hero) { return isBrewing ? brew->YieldsTo(hero) : game::wasSentTo(hero, foe); };
    if (firstOf(names::Player, isSent)) return true;
    const Unit* hero = unitOf(deeds.dragged.get());
    return hero && (hero->selectedTarget.get() == &foe.object() ||
                    (hero->bReservedMove && hero->ReservedMoveTarget.get() == &foe.object()));
}

// Returns the nearest enemy to whom this hero can bring his bomb without hurting his friends. Null: there is none.
static Unit* foeForBomb(const Unit& bearer) {
    constexpr float room = 0.5f, // metres between the explosion and the hero's friends
        farthest = 5; // metres that the hero can walk before the bomb explodes
    Unit* nearest = nullptr;
    const auto far = [&](const Unit& foe) { return distance(foe.LandPosition(), bearer.LandPosition()); };
    const auto friends = friendsOf(bearer);
    eachUnit(names::Monster, [&](Unit& foe) {
        if (!isThere(foe) || foe.IsInvisible() || foe.object().component<LeftAlone>() || far(foe) > farthest) return;
        const bool isAlone = std::ranges::none_of(friends, [&](const Unit* other) {
            return distance(other->LandPosition(), foe.LandPosition()) <
                   burstReach(bearer) + other->move_radius() + room;
        });
        if (isAlone && (!nearest || far(foe) < far(*nearest))) nearest = &foe;
    });
    return nearest;
}

// Whether the player can see and touch this place, between the buttons below and the tutorial text above.
static bool isInSight(Vector3 place) {
    constexpr float buttons = 0.27f, words = 0.18f, edge = 0.08f; // shares of the screen, measured from its edges
    const Camera* camera = Camera::main();
    const Vector3 point = camera ? camera->worldToScreen(place) : Vector3();
    const float x = point.x / static_cast<float>(Graphics::width()),
                y = point.y / static_cast<float>(Graphics::height());
    return !camera || (x > edge && x < 1 - edge && y > buttons && y < 1 - words);
}
// Whether a touch at this place would hit a unit.
static bool isOnSomebody(Vector3 place) {
    const Camera* camera = Camera::main();
    if (!camera) return false;
    const Vector3 point = camera->worldToScreen(place);
    bool isThereOne = false;
    for (const Name side : {names::Player, names::Monster})
        eachUnit(side, [&](const Unit& unit) {
            const Rect figure = figureRect(*camera, unit);
            isThereOne |= isThere(unit) && point.x > figure.x && point.x < figure.right() && point.y > figure.y &&
                          point.y < figure.top();
        });
    return isThereOne;
}

// Returns the advice to drag a hero with a bomb onto an enemy who stands alone, or else to a free place far from his
// friends. If a skill with the status `cure` is ready, returns the advice to cast this skill instead.
static std::optional<DangerHelp> dragAway(Unit& hero, Text cure) {
    constexpr float room = 0.75f;
    const auto friends = friendsOf(hero);
    const Battle* battle = Battle::Current();
    const Vector3 at = hero.LandPosition();
    const auto free = [&](Vector3 place) {
        float least = 99;
        for (const Unit* other : friends)
            least = std::min(least, distance(other->LandPosition(), place) - other->move_radius());
        return least;
    };
    if (!battle || !hero.CanMove() || free(at) >= 2 * hero.move_radius()) return {};
    if (const Skill* skill = cure.empty() ? nullptr : skillWith(cure)) {
        if (skill->IsPlaying()) return {};
        if (const auto cast = castOf(hero, cure); cast && !cast->isLater) return cast;
    }
    if (const Unit* foe = foeForBomb(hero); foe && isInSight(foe->LandPosition()))
        return DangerHelp{.hero = hero.object(), .to = foe->LandPosition()};
    Vector3 best = at;
    for (const float way : {3.0f, 2.0f, 4.0f}) { // metres, in order of preference
        if (best != at) break;
        for (int side = 0; side < 16; side++) {
            const Vector3 to =
                at + Quaternion::euler(0, 22.5f * static_cast<float>(side), 0) * Vector3::forward() * way;
            if (to.length() < room * battle->GroundSize && free(to) > free(best) && isInSight(to) && !isOnSomebody(to))
                best = to;
        }
    }
    if (best == at) return {};
    return DangerHelp{.hero = hero.object(), .to = best};
}
// Whether the player has sent any hero out of a circle that an enemy will strike. Then the player knows what circles
// mean.
static bool wasSentOff(const Unit& hero, Text, const DangerDeeds& deeds) {
    const auto isOut = [&](const Unit& other) { return wasSentSince(other, deeds.since) && !markedPlaceOf(other); };
    return deeds.dragged.get() == &hero.object() || wasSentSince(hero, deeds.since) || firstOf(names::Player, isOut);
}
// Whether the player has cast the cure, or has sent away either the hero with the bomb or a friend beside him.
static bool wasSentAway(const Unit& hero, Text cure, const DangerDeeds& deeds) {
    if (!cure.empty() && wasCast(hero, cure, deeds)) return true;
    if (deeds.dragged.get() == &hero.object() || wasSentSince(hero, deeds.since)) return true;
    const Unit* sent = unitOf(deeds.dragged.get());
    return sent && distance(sent->LandPosition(), hero.LandPosition()) < 2 * (sent->move_radius() + hero.move_radius());
}

// Whether the place lies inside the box that the player would draw around all heroes.
static bool isAmongHeroes(Vector3 place) {
    const Camera* camera = Camera::main();
    std::optional<Rect> all;
    if (camera)
        eachUnit(names::Player, [&](const Unit& hero) {
            const Rect figure = figureRect(*camera, hero);
            if (isThere(hero)) all = all ? all->around(figure) : figure;
        });
    const Vector3 at = all ? camera->worldToScreen(place) : Vector3();
    return all && at.x > all->x && at.x < all->right() && at.y > all->y && at.y < all->top();
}

// Returns the place to which the tutorial's hand drags the hero: the usual place, or else the nearest free place that
// the player can touch. Places behind another unit are left out, since the hand would seem to point at that unit.
static Vector3 freePlaceBeside(const Unit& hero, Vector3 usual, bool isForAll) {
    constexpr float step = 0.5f, // metres; the search moves away from the hero in these steps
        farthest = 6, // maximum metres from the hero
        room = 0.5f; // metres between the place and a circle that an enemy will strike
    constexpr int ways = 16;
    const Battle* battle = Battle::Current();
    const auto isBehindSomebody = [from = hero.LandPosition()](Vector3 place) {
        return isOnSomebody(from + (place - from) * 0.6f) || isOnSomebody(from + (place - from) * 0.8f);
    };
    const auto isGood = [&](Vector3 place) {
        return isInSight(place) && !isInStruckPlace(hero, place, room) && !(isForAll && isAmongHeroes(place)) &&
               (!battle || place.length() < battle->GroundSize) && !isOnSomebody(place) &&
               (isForAll || !isBehindSomebody(place));
    };
    if (isGood(usual)) return usual;
    for (float far = step; far <= farthest; far += step)
        for (int way = 0; way < ways; way++) {
            const Vector3 side = Quaternion::euler(0, 360.0f * static_cast<float>(way) / ways, 0) * Vector3::forward();
            const Vector3 place = hero.LandPosition() + side * far;
            if (isGood(place)) return place;
        }
    return usual;
}

static std::optional<DangerHelp> dragOffTheMark(Unit& hero, Text) {
    const auto mark = markedPlaceOf(hero);
    if (!mark) return {};
    constexpr int several = 3;
    int count = 0;
    eachUnit(names::Player, [&](const Unit& other) { count += isThere(other) && markedPlaceOf(other).has_value(); });
    const bool isForAll = count >= several;
    const float room = isForAll ? 1 : 0.6f; // metres beyond the circle, so that the hand clearly leads out of it
    const Vector3 out = mark->Outside(hero.LandPosition()), beyond = out + (out - mark->centre).normalized() * room;
    return DangerHelp{.hero = hero.object(), .to = freePlaceBeside(hero, beyond, isForAll), .isForAll = isForAll};
}

// Returns the advice to drag another hero to this hero: the nearest one who can move.
static std::optional<DangerHelp> dragBeside(Unit& hero, Text) {
    Unit* nearest = nullptr;
    const auto far = [&](const Unit& other) { return distance(other.LandPosition(), hero.LandPosition()); };
    for (Unit* other : friendsOf(hero))
        if (other->CanMove() && !isSummonHero(*other) && (!nearest || far(*other) < far(*nearest))) nearest = other;
    return nearest ? std::optional(DangerHelp{.hero = nearest->object(), .to = hero.LandPosition()}) : std::nullopt;
}
static bool wasSentBeside(const Unit& hero, Text, const DangerDeeds& deeds) {
    return deeds.dragged && deeds.dragged.get() != &hero.object();
}

// Whether the player himself has cast a skill at this enemy since the danger began. Only skills count for which
// `isMeant` returns true.
static bool wasStruck(const Unit& foe, const DangerDeeds& deeds, bool (*isMeant)(const Skill&)) {
    const auto strikes = [&](auto& skill) {
        return skill && skill->castAt > deeds.since && !skill->castByAuto && skill->SelectedTarget() == &foe.object() &&
               isMeant(*skill);
    };
    return firstOf(names::Player, [&](const Unit& hero) { return std::ranges::any_of(hero.skills, strikes); });
}
bool wasAimedAt(const Unit& foe, const DangerDeeds& deeds) {
    return wasSentTo(foe, "", deeds) || wasStruck(foe, deeds, [](auto&) { return true; });
}
bool wasStopped(const Unit& foe, Text, const DangerDeeds& deeds) {
    const auto hasArrived = [](const Skill& skill) { return skill.hasStruck && canStopBlows(skill); };
    return !announcesBlow(foe) && wasStruck(foe, deeds, hasArrived);
}

// Whether the skill's button shows the warning that the skill would harm the heroes. The warning stays for a moment
// after the skill has become harmless.
static bool isHarmShownOn(const Skill& skill) {
    for (const SkillButton& plate : componentsOf<SkillButton>())
        for (size_t slot = 0; slot < plate.subInfos.size() && slot < plate.skills.size(); slot++)
            if (plate.skills[slot].get() == &skill)
                return plate.subInfos[slot].Harm && plate.subInfos[slot].Harm->isShown();
    return false;
}
static bool doesHarm(const Skill& skill, const Unit& foe) {
    return harmOf(skill) || couldWake(skill, foe) || isHarmShownOn(skill);
}

// Returns the advice to stop the enemy's blow with a ready skill, by the hero who has the shortest way to go. Once the
// player has touched the skill, the blow waits for it: see HelpOnTheWay.h.
std::optional<DangerHelp> stopBlow(Unit& foe, Text) {
    constexpr float maxWalk = 5; // metres to the place from where the hero can cast the skill
    std::optional<DangerHelp> help;
    float nearest = maxWalk;
    eachUnit(names::Player, [&](const Unit& hero) {
        if (!isThere(hero) || !isAble(hero)) return;
        for (auto& skill : hero.skills) {
            if (!skill || !skill->isEnabled() || !skill->EnoughCost() || !canAim(*skill) || !wouldStop(*skill, foe) ||
                doesHarm(*skill, foe))
                continue;
            const float way = distance(hero.LandPosition(), foe.LandPosition()) - skill->Range;
            if (way >= nearest) continue;
            nearest = way;
            help = DangerHelp{.skill = skill};
        }
    });
    if (!help) return {};
    help = adviceToCast(*help->skill, [&](const Skill& other) {
        return canAim(other) && wouldStop(other, foe) && !doesHarm(other, foe);
    });
    help->stopped = foe;
    return help;
}

static std::optional<DangerHelp> look(Unit&, Text) { return DangerHelp(); }
static std::optional<DangerHelp> spare(Unit& foe, Text) {
    const bool wouldWake = Battle::IsAutoMode() && foe.object().component<Sleeper>();
    const UIBattleHUD* hud = wouldWake ? UIBattleHUD::Current() : nullptr;
    const bool canStop = hud && hud->autoSkillButton && hud->autoSkillButton->isActive();
    return canStop ? DangerHelp{.button = hud->autoSkillButton} : DangerHelp();
}
static bool isNeverGiven(const Unit&, Text, const DangerDeeds&) { return false; }

bool isHarmShown() {
    for (const SkillButton& plate : componentsOf<SkillButton>())
        for (auto& slot : plate.subInfos)
            if (slot.Harm && slot.Harm->isShown()) return true;
    return false;
}

static const DangerAnswers common({
    {"Cast", castOf, wasCast, isStatus, skillWith},
    {"Keep", keepingOf, isKept, isStatus, skillWith},
    {"Drag", dragOnto, wasSentTo, isNumber},
    {"Meet", meet, wasSentTo},
    {"DragAway", dragAway, wasSentAway, isStatusOrEmpty},
    {"DragOff", dragOffTheMark, wasSentOff},
    {"DragBeside", dragBeside, wasSentBeside},
    {"Stop", stopBlow, wasStopped, nullptr, nullptr, true},
    {"Look", look, isNeverGiven},
    {"Spare", spare, isNeverGiven, nullptr, nullptr, true},
});

} // namespace game
