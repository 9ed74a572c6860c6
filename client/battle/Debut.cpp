#include "client/battle/Debut.h"

#include <algorithm>
#include <utility>

#include "client/battle/AI_Base.h"
#include "client/battle/Battle.h"
#include "client/battle/BlowOnAll.h"
#include "client/battle/Modifier.h"
#include "client/battle/Skill.h"
#include "client/battle/Sleeper.h"
#include "client/battle/StandingOrder.h"
#include "client/battle/StatusKind.h"
#include "client/battle/StatusRules.h"
#include "client/battle/Units.h"
#include "engine/base/Number.h"

namespace game {

// The first blows hurt as usual, the later ones less and less. So nothing looks as if it could not be hurt, and whoever has
// struck it before soon beats it afterwards.
namespace {
struct Toughness : Modifier {
    int Loss(PlayerController& victim, int damage) override {
        constexpr float least = 0.25f; // of its health
        const auto full = static_cast<float>(victim.characterInfo->HPMaximum), kept = least * full;
        const float rest = static_cast<float>(victim.HP()) - kept;
        if (rest <= 0) return 0;
        const float felt = static_cast<float>(damage) * rest / (full - kept);
        return std::max(1, cutToInt(std::min(felt, rest / 2)));
    }
};
} // namespace

void Debut::onStarted() {
    toughness = make<Toughness>();
    unitOf(&object())->AddModifier(toughness);
}

void Debut::End(State how) {
    state = how;
    unitOf(&object())->RemoveModifier(toughness);
}

// What is prepared in sight of everybody takes long enough.
void Debut::Hurry() {
    auto* ai = object().component<AI_Base>();
    const Skill* next = ai ? ai->NextSkill() : nullptr;
    if (hasHurried || isKnown || !next || unitOf(&object())->Boss) return; // chiefs live long enough
    hasHurried = true;
    if (!next->IsBrewed()) ai->HurryNextSkill();
}

// Whoever was stunned before he could show anything would only be beaten meanwhile.
void Debut::ShakeOff() {
    constexpr float longest = 1.5f; // seconds
    PlayerController& unit = *unitOf(&object());
    if (!unit.IsKeptFromSkills()) heldSince = 0;
    else if (heldSince == 0) heldSince = battleTime();
    if (heldSince == 0 || battleTime() - heldSince < longest) return;
    freeForSkills(unit);
}

// Whoever only protects his friends, or comes from behind, does so at once.
bool Debut::HasActed() const {
    constexpr float byItself = 4; // seconds
    const auto skills = object().all<Skill>();
    if (!object().component<AI_Base>() || skills.empty()) return battleTime() - since > byItself;
    return std::ranges::any_of(skills,
                               [&](const Skill* skill) { return skill->castAt >= since && skill->HasShownAll(); });
}

bool Debut::CanBeStopped() const {
    constexpr float flight = 3; // seconds that a shot takes at most
    if (state != State::Waits || isKnown) return true;
    bool isByHand = false;
    const PlayerController& unit = *unitOf(&object());
    eachUnit(unit.EnemyTag(), [&](const PlayerController& enemy) {
        isByHand |= isBrewing && wasSentTo(enemy, unit);
        for (auto& skill : enemy.skills)
            isByHand |= skill && !skill->castByAuto && skill->castAt > 0 && battleTime() - skill->castAt < flight;
    });
    return isByHand;
}

bool endsByHand(const Skill& trick) {
    const StatusKind& kind = StatusKind::Of(worstEffect(trick));
    return !trick.IsBrewed() && (kind.endsWithCaster || kind.endsByTouch || kind.endsByFriend);
}

bool showsNewTrick(const PlayerController& foe) {
    const auto* debut = foe.object().component<Debut>();
    return debut && !debut->isKnown && debut->Now() == Debut::State::Waits;
}

bool isSurprise(const Skill& trick) {
    return trick.owner && (trick.owner->Boss || showsNewTrick(*trick.owner)) && endsByHand(trick);
}

void Debut::onPhysicsStep() {
    constexpr float toBeSeen = 2; // seconds
    const PlayerController* unit = unitOf(&object());
    const Battle* battle = Battle::Current();
    if (state != State::Waits || !unit || unit->IsDead() || !battle || !battle->IsPlaying() || !unit->InGround())
        return;
    if (object().component<Sleeper>()) return; // it begins when somebody wakes it
    if (since == 0) since = battleTime();
    Hurry();
    const auto skills = object().all<Skill>();
    isBrewing = std::ranges::any_of(skills, &Skill::IsBrewing);
    float patience = isKnown ? 10 : 15; // seconds
    for (const Skill* skill : skills) patience = std::max(patience, skill->TimeToShowAll());
    isAnnounced = isBrewing || announcedBlow(*unit);
    if (actedAt == 0) ShakeOff();
    if (actedAt == 0 && HasActed()) actedAt = battleTime();
    if ((actedAt > 0 && battleTime() - actedAt > toBeSeen) || battleTime() - since > patience) End(State::Shown);
}

void Debut::OnSkillCancel() {
    if (state != State::Waits || !isAnnounced || actedAt > 0) return;
    if (CanBeStopped()) End(State::Stopped);
    else hasHurried = false; // it begins anew
}

REGISTER(Debut, Component) { OPERATIONS(OnSkillCancel); }

} // namespace game
