#include "client/battle/minds/Regrouping.h"

#include <algorithm>
#include <array>
#include <set>
#include <utility>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/minds/WaveClock.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/units/Leaderless.h"
#include "client/battle/units/StoryFight.h"
#include "client/data/UtilRandom.h"
#include "client/data/Waves.h"
#include "client/places/PlaceGround.h"

namespace game {

namespace {

// Whether the hero has an enemy to fight. Enemies who are still walking onto the ground don't count.
bool areFoesHere(const PlayerController& hero) {
    bool areHere = false;
    eachUnit(hero.EnemyTag(), [&](const PlayerController& foe) {
        areHere |=
            !foe.IsDead() && !foe.IsSleep() && !runsHome(foe) && foe.InGround() && foe.StateName() != "FirstGoInside";
    });
    return areHere;
}

// Added to the battle's object: the next wave, and the direction from which it comes (WaveClock).
class ComingWave : public Component {
public:
    const SWaveInfo* wave = nullptr;
    float clock = 0;
};

REGISTER(ComingWave, Component) {}

// Added to a hero: where he has to stand when the next wave comes.
class Rank : public Component {
public:
    void Begin(Vector3 at, Vector3 ahead) {
        place = at;
        look = ahead;
        since = battleTime();
        hasSetOff = false;
    }
    std::optional<Vector3> Take() {
        const PlayerController& hero = Hero();
        if (!place || hasSetOff) return {};
        const bool isFree = !isSent(hero) && !keepsPlace(hero) && !wasSentSince(hero, since) && !hero.bTutorialControl;
        if (!isFree || areFoesHere(hero)) return place = std::nullopt;
        hasSetOff = true;
        return place;
    }
    bool IsHeldUp() const {
        constexpr float longest = 3; // seconds
        return place && !hasSetOff && Hero().IsPlayingSkill() && battleTime() - since < longest;
    }
    bool IsOnTheWay() const { return place && Hero().IsMove() && Hero().moveTargetPos == *place; }

    void onPhysicsStep() override {
        PlayerController& hero = Hero();
        if (!place || !hasSetOff || hero.StateName() != "DoNextAI") return;
        if (areFoesHere(hero)) place.reset();
        else hero.transform().setRotation(slerp(hero.transform().rotation(), Quaternion::looking(look), 0.15f));
    }

private:
    PlayerController& Hero() const { return *unitOf(&object()); }

    std::optional<Vector3> place;
    Vector3 look;
    float since = 0; // battle time at which the hero got this place
    bool hasSetOff = false;
};

REGISTER(Rank, Component) {}

} // namespace

static bool isFighter(const PlayerController& hero) {
    const JOB_TYPE job = hero.characterInfo->Job;
    return job == JOB_TYPE::Tanker || job == JOB_TYPE::Melee;
}

// Returns the number of the hero's start place in the scene, for example 9 to 11 in the front row. `front` has the
// places for fighters and `rear` those for other heroes, the best ones first.
static int placeInLine(const PlayerController& hero) {
    static constexpr std::array front{9, 10, 11, 4, 5}, rear{5, 4, 8, 7, 6};
    const auto rankOf = [](const PlayerController& one) {
        return std::pair(one.characterInfo->Job != JOB_TYPE::Tanker, one.characterInfo->PLACE_INDEX);
    };
    std::set<std::pair<bool, int>> before; // a set, since the same hero can exist twice while a zone begins
    eachUnit(names::Player, [&](const PlayerController& other) {
        if (other.characterInfo && !other.summon_Hero && isFighter(other) == isFighter(hero) &&
            rankOf(other) < rankOf(hero))
            before.insert(rankOf(other));
    });
    const auto& line = isFighter(hero) ? front : rear;
    return line[std::min(before.size(), line.size() - 1)];
}

Object* startOf(const PlayerController& hero) {
    const Battle* battle = hero.battleScript();
    if (!battle) return nullptr;
    const Ref<Object> usual = battle->player_placemap.valueOr(hero.characterInfo->PLACE_INDEX + 1, nullptr);
    if (!isStoryHero(hero)) return usual.get();
    return battle->player_placemap.valueOr(placeInLine(hero), usual).get();
}

// Draws the direction of the wave (see WaveClock). The last of several directions in wave_table is never drawn, since
// it only repeats another one.
static float drawClock(const SWaveInfo& wave) {
    if (wave.Direction.empty()) return static_cast<float>(gameRandom().range(1, 11));
    const int last = static_cast<int>(wave.Direction.size()) - 1;
    return wave.Direction[static_cast<size_t>(last > 0 ? gameRandom().range(0, last) : 0)];
}

float clockOf(Battle& battle, const SWaveInfo& wave) {
    const auto* coming = battle.object().component<ComingWave>();
    return coming && coming->wave == &wave ? coming->clock : drawClock(wave);
}

void regroup(Battle& battle, const SWaveInfo& next) {
    if (!isStoryFight()) return;
    auto& coming = battle.object().need<ComingWave>();
    if (coming.wave == &next) return; // the heroes are already regrouping for this wave
    coming.clock = drawClock(next);
    coming.wave = &next;
    const Quaternion turn = WaveClock::sideOf(coming.clock);
    constexpr float nearer = 1.2f; // metres from a hero's start place towards the middle of the ground
    eachAlive(battle.Players(), [&](PlayerController& hero) {
        if (const Object* start = startOf(hero); start && isStoryHero(hero))
            hero.object().need<Rank>().Begin(PlaceGround::reachable({}, turn * (start->transform().position() +
                                                                                Vector3::right() * nearer)),
                                             -(WaveClock::facingOf(coming.clock) * Vector3::forward()));
    });
}

std::optional<Vector3> placeToTake(PlayerController& hero) {
    auto* rank = hero.object().component<Rank>();
    return rank ? rank->Take() : std::nullopt;
}

bool isAnybodyHeldUp() {
    bool isHeldUp = false;
    eachUnit(names::Player, [&](const PlayerController& hero) {
        const auto* rank = hero.IsDead() ? nullptr : hero.object().component<Rank>();
        isHeldUp |= rank && rank->IsHeldUp();
    });
    return isHeldUp;
}

bool isLateToRegroup(const PlayerController& hero) {
    const auto* rank = hero.object().component<Rank>();
    return rank && rank->IsOnTheWay() && areFoesHere(hero);
}

} // namespace game
