#include "client/battle_ui/result/BattleAdvice.h"

#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/units/BattleReportTableScript.h"
#include "client/battle_ui/result/ResultPendingInfo.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Limits.h"
#include "client/data/Stages.h"
#include "client/model/Belongings.h"
#include "client/model/PartyRules.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "client/story/tutorial/DangerLog.h"
#include "engine/base/Number.h"
#include "engine/widgets/Localization.h"

namespace game {

// Returns the strongest hero who could join the party. Null if there is none.
static Shared<CharacterInformation> strongestReserve(const std::vector<PartyMember>& party, const PartyRules& rules) {
    Shared<CharacterInformation> best;
    for (auto& hero : ownHeroes())
        if (hero->proto()->SkillEnable && rules.WhyNot(party, memberOf(*hero)) == JoinRefusal::None &&
            (!best || strengthOf(*hero) > strengthOf(*best)))
            best = hero;
    return best;
}

static std::vector<PartyMember> partyOf(const ResultPendingInfo& result) {
    std::vector<PartyMember> party;
    for (auto& hero : result.players)
        party.push_back(
            {.id = hero.id, .vnum = hero.vnum, .owner = hero.isOwn() ? PartyMember::Player : PartyMember::Friend});
    return party;
}

static PartyRules rulesOf(const ResultPendingInfo& result) {
    return PartyRules::Of(
        GameDataTable::Instance().GetStageRewardInfo(result.world, result.Act, result.Stage, result.difficult));
}

std::vector<Shared<CharacterInformation>> reservesFor(const ResultPendingInfo& result) {
    std::vector<Shared<CharacterInformation>> reserves;
    auto party = partyOf(result);
    const PartyRules rules = rulesOf(result);
    while (const auto hero = strongestReserve(party, rules)) {
        party.push_back(memberOf(*hero));
        reserves.push_back(hero);
    }
    return reserves;
}

// Returns the healer whom the party screen would have proposed. Null if the party had a healer, or if there is none.
static Shared<CharacterInformation> missedHealer(const ResultPendingInfo& result) {
    const bool hasHealer = std::ranges::any_of(result.players, [](auto& hero) {
        const auto kind = GameDataTable::Instance().GetHeroInfo(hero.vnum);
        return kind && heals(*kind);
    });
    const PartyRules rules = rulesOf(result);
    if (hasHealer || !rules.wantsHealer) return nullptr;
    const auto proposed = strongestHeroes(*user().charInfo, rules);
    const auto healer = std::ranges::find_if(proposed, [](auto& hero) { return heals(*hero->proto()); });
    return healer != proposed.end() ? *healer : nullptr;
}

static std::string adviceOnParty(const ResultPendingInfo& result) {
    const bool isSecondParty = std::ranges::any_of(result.players, &ResultPendingInfo::PLAYER_INFO::bRevive);
    if (isSecondParty) return ""; // the player could choose only heroes who had not fought yet
    if (const auto healer = missedHealer(result))
        return localized("Text_Defeat_NoHealer", localized(healer->proto()->NAME()));
    const auto reserves = reservesFor(result);
    return reserves.empty() ? "" : localized("Text_Defeat_FreePlace", localized(reserves.front()->proto()->NAME()));
}

template <class Test>
static const Skill* skillAmong(const std::vector<Ref<Object>>& units, Test test) {
    for (auto& object : units)
        if (const PlayerController* unit = unitOf(object.get()))
            for (auto& skill : unit->skills)
                if (skill && test(*skill)) return skill.get();
    return nullptr;
}

// Returns the enemy skill that has done the most damage, of those that strike all heroes but can be stopped. Null if no
// such skill has taken more than a quarter of the party's health.
static const Skill* worstBlowOnAll(const Battle& battle) {
    constexpr float much = 0.25f; // share of the party's health
    int health = 0;
    for (auto& hero : battle.Players())
        if (const PlayerController* unit = unitOf(hero.get())) health += unit->characterInfo->HPMaximum;
    const Skill* worst = nullptr;
    for (auto& object : battle.Monsters())
        if (const PlayerController* enemy = unitOf(object.get()))
            for (auto& skill : enemy->skills)
                if (skill && strikesAll(*skill) && !skill->Certain &&
                    skill->damageDealt > (worst ? worst->damageDealt : share(health, much)))
                    worst = skill.get();
    return worst;
}

static std::string adviceOnSkills(const Battle& battle) {
    constexpr float tooLong = 20; // seconds for which a skill was ready and not used
    if (!skillAmong(battle.Players(), [](const Skill& skill) { return skill.castAt > 0; }))
        return localized("Text_Defeat_NoSkill");
    const auto wasReady = [](const Skill& skill, float seconds) {
        return localized("Text_Defeat_IdleSkill", skill.GetName(), static_cast<int>(seconds));
    };
    const Skill* blow = worstBlowOnAll(battle);
    if (blow && !Battle::IsAutoMode()) return localized("Text_Defeat_StrikeFirst", blow->GetName());
    if (const auto* heal = blow ? nullptr : DangerLog::KeptHeal()) return wasReady(*heal->skill, heal->seconds);
    if (const std::string danger = DangerLog::Advice(); !danger.empty()) return danger;
    const Skill* idle = skillAmong(battle.Players(), [](const Skill& skill) {
        return skill.unused >= tooLong && !DangerLog::HasHelped(skill);
    });
    return idle ? wasReady(*idle, idle->unused) : "";
}

std::string adviceOn(const ResultPendingInfo& result) {
    const std::string advice = adviceOnParty(result);
    const Battle* battle = Battle::Current();
    const bool wasSteered = battle && !Battle::ForceAutoMode();
    return advice.empty() && wasSteered ? adviceOnSkills(*battle) : advice;
}

static bool deathWouldWin(const PlayerController& unit, const Battle& battle, size_t livingEnemies) {
    if (Battle::HasNextStage() || battle.HasNextWave()) return false;
    return livingEnemies == 1 || (unit.KeyMob && battle.keyMobCount + 1 == battle.keyMobLength);
}

std::string whatWasMissing(const PlayerController& strongestEnemy, size_t livingEnemies) {
    const auto nameOf = [](int number) { return localized(format("Text_CharacterName_H{0:D6}", number)); };
    const CharacterStatInfo& stats = *strongestEnemy.characterInfo;
    if (stats.HP < stats.HPMaximum && deathWouldWin(strongestEnemy, *Battle::Current(), livingEnemies)) {
        const float share = static_cast<float>(stats.HP) / static_cast<float>(std::max(1, stats.HPMaximum));
        return localized("Text_Defeat_NearMiss", nameOf(stats.No), std::max(1, roundToInt(100 * share)));
    }
    const BattleInfo* worst = nullptr;
    const auto harm = [](const BattleInfo& unit) { return unit.Damage + unit.DamageDot; };
    if (const auto* report = BattleReportTableScript::Instance())
        for (auto& [id, row] : report->ReportDataTable)
            if (!row->bPlayer && harm(*row) > (worst ? harm(*worst) : 0)) worst = row.get();
    return worst ? localized("Text_Defeat_MostHarm", nameOf(worst->Vnum)) : "";
}

} // namespace game
