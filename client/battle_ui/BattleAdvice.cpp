#include "client/battle_ui/BattleAdvice.h"

#include <vector>

#include "client/battle/Battle.h"
#include "client/battle/BlowOnAll.h"
#include "client/battle/Skill.h"
#include "client/battle/StatusKind.h"
#include "client/battle/Units.h"
#include "client/battle_ui/ResultPendingInfo.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Stages.h"
#include "client/model/Belongings.h"
#include "client/model/PartyRules.h"
#include "client/records/CharacterInformation.h"
#include "engine/widgets/Localization.h"

namespace game {

// The strongest hero at home who could have come along. Null if there is none.
static Shared<CharacterInformation> leftAtHome(const std::vector<PartyMember>& party, const PartyRules& rules,
                                               bool (*fits)(const CHeroData& kind)) {
    Shared<CharacterInformation> best;
    for (auto& hero : ownHeroes())
        if (fits(*hero->proto()) && rules.WhyNot(party, memberOf(*hero)) == JoinRefusal::None &&
            (!best || strengthOf(*hero) > strengthOf(*best)))
            best = hero;
    return best;
}

static std::string adviceOnParty(const ResultPendingInfo& result) {
    std::vector<PartyMember> party;
    bool hasHealer = false;
    for (auto& hero : result.players) {
        party.push_back(
            {.id = hero.id, .vnum = hero.vnum, .owner = hero.isOwn() ? PartyMember::Player : PartyMember::Friend});
        const auto kind = GameDataTable::Instance().GetHeroInfo(hero.vnum);
        hasHealer |= kind && heals(*kind);
    }
    PartyRules rules = PartyRules::Of(
        GameDataTable::Instance().GetStageRewardInfo(result.world, result.Act, result.Stage, result.difficult));
    if (const auto hero = leftAtHome(party, rules, [](auto& kind) { return kind.SkillEnable; }))
        return localized("Text_Defeat_FreePlace", localized(hero->proto()->NAME()));
    if (hasHealer || !rules.wantsHealer) return "";
    rules.places++; // in place of another
    if (const auto healer = leftAtHome(party, rules, heals))
        return localized("Text_Defeat_NoHealer", localized(healer->proto()->NAME()));
    return "";
}

template <class Test>
static const Skill* skillAmong(const std::vector<Ref<Object>>& units, Test test) {
    for (auto& object : units)
        if (const PlayerController* unit = unitOf(object.get()))
            for (auto& skill : unit->skills)
                if (skill && test(*skill)) return skill.get();
    return nullptr;
}

static std::string adviceOnSkills(const Battle& battle) {
    if (!skillAmong(battle.Players(), [](const Skill& skill) { return skill.wasCast; }))
        return localized("Text_Defeat_NoSkill");
    const Skill* blow =
        skillAmong(battle.Monsters(), [](const Skill& skill) { return skill.wasCast && strikesAll(skill); });
    if (!blow) return "";
    const bool hitsCook = StatusKind::Of(blow->Status1_Type).stopsSkills; // like everybody else
    const Skill* soup = hitsCook ? nullptr : skillAmong(battle.Players(), curesAll);
    if (soup) return localized("Text_Defeat_KeepSoup", soup->GetName(), blow->GetName());
    return blow->Owner()->Boss ? "" : localized("Text_Defeat_StrikeFirst", blow->GetName());
}

std::string adviceOn(const ResultPendingInfo& result) {
    const std::string advice = adviceOnParty(result);
    const Battle* battle = Battle::Current();
    return advice.empty() && battle ? adviceOnSkills(*battle) : advice;
}

} // namespace game
