#include "client/battle/Encore.h"

#include <algorithm>
#include <utility>

#include "client/battle/AI_Base.h"
#include "client/battle/Battle.h"
#include "client/battle/BlowStopping.h"
#include "client/battle/Modifier.h"
#include "client/battle/Skill_Strikes.h"
#include "client/battle/StatusRules.h"
#include "client/battle/UnitWords.h"
#include "client/battle/Units.h"
#include "engine/base/Number.h"
#include "engine/widgets/Localization.h"

namespace game {

namespace {

constexpr int wanted = 2;
constexpr float near = 0.04f; // of his health

// Close to it, each blow takes half of what is left. So it can be seen that he feels them.
struct Floor : Modifier {
    float least = 0.5f; // of his health
    int Loss(PlayerController& chief, int damage) override {
        const int rest = chief.HP() - share(chief.characterInfo->HPMaximum, least);
        return std::min(damage, std::max(0, (rest + 1) / 2));
    }
};

// For others he may wait until somebody can stop them.
bool comesAtOnce(const Skill& skill) {
    const auto* strikes = dynamic_cast<const Skill_Strikes*>(&skill);
    return skill.Certain || (strikes && strikes->LeavesTime());
}

// What a sign announces, or a circle on the ground.
bool isGreat(const Skill& skill) { return comesAtOnce(skill) || canBeSpoilt(skill); }

} // namespace

void Encore::onStarted() {
    floor = make<Floor>();
    unitOf(&object())->AddModifier(floor);
}

// Whether he has shown one since the last one. Some take several casts.
bool Encore::HasActed() {
    bool hasActed = false;
    for (const auto* skill : object().all<Skill>()) {
        if (!isGreat(*skill) || skill->castAt <= since) continue;
        triedAt = std::max(triedAt, skill->castAt);
        hasActed |= skill->HasShownAll();
    }
    return hasActed;
}

// Blows that take nothing would look like a fault otherwise.
void Encore::Rouse(PlayerController& unit) {
    freeForSkills(unit);
    UnitWords::say(unit, localized("Text_Battle_Encore"));
}

void Encore::Count() {
    since = battleTime();
    slowSince = heldSince = 0;
    shown++;
}

// Of his health. It sinks while he prepares his act: a gauge that stands still would look like a fault.
float Encore::Least(const PlayerController& unit) {
    constexpr float span = 0.25f, pace = 2.5f; // seconds until half of the span may be gone
    const float end = shown == 0 ? 0.5f : 0.25f;
    if (slowSince == 0 && unit.HPRate() < end + span + near) slowSince = battleTime();
    return end + span * (slowSince > 0 ? pace / (pace + battleTime() - slowSince) : 1);
}

void Encore::onPhysicsStep() {
    constexpr float longestDaze = 6, choice = 3, patience = 16; // seconds: a slowed chief may begin with a lesser skill
    PlayerController* unit = unitOf(&object());
    const Battle* battle = Battle::Current();
    if (!unit || unit->IsDead() || !battle || !battle->IsPlaying() || !unit->InGround()) return;
    const auto isAtIt = [](const Skill* skill) {
        return isGreat(*skill) && skill->IsPlaying() && !skill->HasShownAll();
    };
    isAnnounced = announcesBlow(*unit) || std::ranges::any_of(object().all<Skill>(), isAtIt);
    if (HasActed()) Count();
    auto* ai = object().component<AI_Base>();
    if (ai && ai->IsStepOver()) ai->PassNextSkill();
    if (!floor) return;
    const float least = Least(*unit);
    static_cast<Floor&>(*floor).least = least;
    const bool isDazedByIt = since > 0 && battleTime() - since < longestDaze;
    if (unit->HPRate() < least + near && !isDazedByIt) {
        if (heldSince == 0) {
            heldSince = battleTime();
            Rouse(*unit);
        }
        const Skill* next = ai ? ai->NextSkill() : nullptr;
        const bool mayChoose = battleTime() - heldSince < choice; // else he may have no other
        if (next && !next->IsPlaying()) mayChoose && !comesAtOnce(*next) ? ai->PassNextSkill() : ai->HurryNextSkill();
    }
    const bool isLate = heldSince > 0 && battleTime() - std::max(heldSince, triedAt) > patience;
    if (shown >= wanted || isLate) unitOf(&object())->RemoveModifier(std::exchange(floor, nullptr));
}

void Encore::OnSkillCancel() {
    if (std::exchange(isAnnounced, false)) Count();
}

bool isCornered(const PlayerController& chief) { return chief.Boss && chief.HPRate() < 0.4f; }

REGISTER(Encore, Component) { OPERATIONS(OnSkillCancel); }

} // namespace game
