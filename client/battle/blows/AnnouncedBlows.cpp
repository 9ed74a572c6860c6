#include "client/battle/blows/AnnouncedBlows.h"

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/blows/AI_Base.h"
#include "client/battle/blows/BlowStopping.h"
#include "client/battle/blows/Debut.h"
#include "client/battle/blows/HelpOnTheWay.h"
#include "client/battle/signs/UnitSign.h"
#include "client/battle/statuses/StatusKind.h"
#include "engine/base/Number.h"

namespace game {

bool isBlowOnAllAnnounced() {
    bool isAnnounced = false;
    if (!Battle::ArenaMode())
        eachUnit(names::Monster, [&](const PlayerController& foe) {
            const Skill* blow = foe.IsDead() || foe.IsKeptFromSkills() ? nullptr : announcedBlow(foe);
            isAnnounced |= blow && strikesAll(*blow) && !isBeingStopped(foe);
        });
    return isAnnounced;
}

const Skill* comingBlow(const PlayerController& unit) {
    const auto* ai = unit.IsDead() ? nullptr : unit.object().component<AI_Base>();
    const Skill* next = ai ? ai->NextSkill() : nullptr;
    if (!next || next->IsBrewed()) return nullptr; // announced by Skill_Brew.cpp
    const bool isNear = isWarnedOf(*next) ? ai->Notice().IsGiven(*next) : next->RemainTime() < BlowNotice::Longest();
    return isNear ? next : nullptr;
}

bool isWarnedOf(const Skill& skill) {
    return skill.Target() == Skill::TargetType::Enemy && !skill.IsBrewed() && !isSurprise(skill) &&
           (skill.Certain || strikesAll(skill) || StatusKind::Of(worstEffect(skill)).IsGrave());
}

bool isNamedBefore(const Skill& skill) {
    const auto* ai = skill.object().component<AI_Base>();
    return ai && ai->NextSkill() == &skill && isWarnedOf(skill) && ai->Notice().IsGiven(skill) && !Battle::ArenaMode();
}

// A skill counts as announced until it has struck.
const Skill* announcedBlow(const PlayerController& unit) {
    constexpr float usualDelay = 0.5f; // seconds from the start of a cast to its strike
    const auto* ai = unit.object().component<AI_Base>();
    const Skill* next = ai ? ai->NextSkill() : nullptr;
    if (!next || !isWarnedOf(*next)) return nullptr;
    const bool strikes = next->IN_SKILL_ACTION() && battleTime() - next->castAt < usualDelay;
    const bool isOnItsWay = next->Certain && next->IsPlaying() && !next->hasStruck;
    return ai->Notice().IsGiven(*next) || strikes || isOnItsWay ? next : nullptr;
}

static const UnitSigns blows([](const PlayerController& unit) -> std::optional<UnitSign> {
    const Skill* next = unit.IsKeptFromSkills() ? nullptr : announcedBlow(unit);
    if (!next) return {};
    const std::string icon = StatusKind::Of(worstEffect(*next)).Icon();
    const float left = timeToSkill(unit);
    const char* plain = strikesAll(*next) ? "icon.party" : "icon.blow"; // for skills without a status
    return UnitSign{.icon = icon.empty() ? plain : icon,
                    .ready = clamp01(1 - left / BlowNotice::Longest()),
                    .seconds = left,
                    .canBeStopped = canBeStopped(unit, left),
                    .isBeingStopped = isBeingStopped(unit)};
});

} // namespace game
