#include "client/battle/blows/BlowOnAll.h"

#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/blows/AI_Base.h"
#include "client/battle/blows/BlowStopping.h"
#include "client/battle/blows/Debut.h"
#include "client/battle/blows/HelpOnTheWay.h"
#include "client/battle/signs/UnitSign.h"
#include "client/battle/statuses/StatusKind.h"
#include "client/battle/units/StatusRules.h"
#include "engine/base/Number.h"

namespace game {

bool strikesAll(const Skill& skill) {
    const Battle* battle = Skill::battle();
    return skill.Target() == Skill::TargetType::Enemy && skill.TargetCount == 0 && battle &&
           (skill.Radius == 0 || skill.Radius > battle->GroundSize);
}

bool strikesOne(const Skill& skill) {
    return skill.Target() == Skill::TargetType::Enemy && skill.TargetCount == 1 &&
           skill.Interaction == Skill::InteractionType::Character;
}

bool curesAll(const Skill& skill) {
    return skill.Target() == Skill::TargetType::Team && skill.TargetCount == 0 &&
           skill.HasStatus(EffectType::RemoveDebuff);
}

bool shieldsAll(const Skill& skill) {
    return skill.Target() == Skill::TargetType::Team && skill.TargetCount == 0 && skill.HasStatus(EffectType::Shield);
}

bool isBlowOnAllAnnounced() {
    bool isAnnounced = false;
    if (!Battle::ArenaMode())
        eachUnit(names::Monster, [&](const PlayerController& foe) {
            const Skill* blow = foe.IsDead() || foe.IsKeptFromSkills() ? nullptr : announcedBlow(foe);
            isAnnounced |= blow && strikesAll(*blow) && !isBeingStopped(foe);
        });
    return isAnnounced;
}

// Whether a status stops the unit or explodes. That is worse than one that only weakens it.
static bool isGrave(const StatusKind& kind) {
    return kind.control != 0 || kind.forbidsSkills || kind.type == EffectType::Bomb;
}

EffectType worstIllness(const PlayerController& unit) {
    EffectType worst = EffectType::None;
    if (unit.IsDead() || !unit.Status.IsActive()) return worst;
    for (auto& status : unit.Status.GetStatusList()) {
        const StatusKind& kind = StatusKind::Of(status.type);
        if (!status.isActive || kind.sign != StatusKind::Bad || kind.endsByTouch) continue;
        if (isGrave(kind)) return status.type;
        for (const EffectType type : {EffectType::Venom, EffectType::Addicted, EffectType::NotHeal})
            if (status.type == type) worst = type;
    }
    return worst;
}
bool needsCure(const PlayerController& unit) { return worstIllness(unit) != EffectType::None; }

bool onlyHeals(const Skill& skill) {
    const auto heals = [](EffectType type) { return type == EffectType::None || type == EffectType::RemoveDebuff; };
    return skill.Target() == Skill::TargetType::Team && skill.AmountBase != Skill::AmountBaseType::None &&
           heals(skill.Status1_Type) && heals(skill.Status2_Type) && heals(skill.Status3_Type) &&
           skill.AddStatus == Skill::AddStatusType::None;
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

EffectType worstEffect(const Skill& skill) {
    EffectType worst = EffectType::None;
    for (const auto& [type, rate] :
         {std::pair(skill.Status1_Type, skill.Status1_Rate), std::pair(skill.Status2_Type, skill.Status2_Rate),
          std::pair(skill.Status3_Type, skill.Status3_Rate)}) {
        const StatusKind& kind = StatusKind::Of(type);
        if (rate < 1 || !kind.lasts || kind.sign == StatusKind::Good) continue;
        if (worst == EffectType::None || (isGrave(kind) && !isGrave(StatusKind::Of(worst)))) worst = type;
    }
    return worst;
}

const Skill* comingBlow(const PlayerController& unit) {
    const auto* ai = unit.IsDead() ? nullptr : unit.object().component<AI_Base>();
    const Skill* next = ai ? ai->NextSkill() : nullptr;
    if (!next || next->IsBrewed()) return nullptr; // such a skill has its own sign during its preparation
    const bool isNear = isWarnedOf(*next) ? ai->Notice().IsGiven(*next) : next->RemainTime() < BlowNotice::Longest();
    return isNear ? next : nullptr;
}

bool isWarnedOf(const Skill& skill) {
    return skill.Target() == Skill::TargetType::Enemy && !skill.IsBrewed() && !isSurprise(skill) &&
           (skill.Certain || strikesAll(skill) || isGrave(StatusKind::Of(worstEffect(skill))));
}

bool isNamedBefore(const Skill& skill) {
    const auto* ai = skill.object().component<AI_Base>();
    return ai && ai->NextSkill() == &skill && isWarnedOf(skill) && ai->Notice().IsGiven(skill) && !Battle::ArenaMode();
}

// A sign stays from the announcement until the skill has struck.
const Skill* announcedBlow(const PlayerController& unit) {
    constexpr float swing = 0.5f; // seconds between the start of a cast and its strike
    const auto* ai = unit.object().component<AI_Base>();
    const Skill* next = ai ? ai->NextSkill() : nullptr;
    if (!next || !isWarnedOf(*next)) return nullptr;
    const bool strikes = next->IN_SKILL_ACTION() && battleTime() - next->castAt < swing;
    const bool isOnItsWay = next->Certain && next->IsPlaying() && !next->hasStruck; // a boss may take more than `swing`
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
