#include "client/model/PartyRules.h"

#include <algorithm>
#include <cmath>

#include "client/data/Elements.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Monsters.h"
#include "client/data/Stages.h"
#include "client/data/Waves.h"
#include "client/model/BattleKind.h"
#include "client/model/DungeonRules.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"

namespace game {

std::set<int> charactersOf(const std::vector<int>& vnums) {
    std::set<int> characters;
    for (int vnum : vnums) characters.insert(characterOf(vnum));
    return characters;
}

PartyMember memberOf(const CharacterInformation& hero, PartyMember::Owner owner) {
    return {.id = hero.id, .vnum = hero.vnum, .element = hero.proto()->Prop, .owner = owner};
}

static PROPERTY_TYPE elementOfBoss(const WorldDungeonRewardData& stage) {
    const auto& tables = GameDataTable::Instance();
    for (auto& wave : tables.GetStageData(stage.world, stage.act, stage.stage, stage.difficulty))
        for (auto& monster : tables.GetMonsterInfos(wave->waveNo))
            if (monster && monster->monsterType == MonsterType::Boss)
                if (const auto kind = tables.GetHeroInfo(monster->No)) return kind->Prop;
    return PROPERTY_TYPE::None;
}

PartyRules PartyRules::Of(const WorldDungeonRewardData& stage) {
    const BattleKind& kind = kindOf(stage.world);
    const bool isOneElement = stage.world == WORLD_TYPE::CULVERT || stage.IS_PROPDUNGEON_HARD();
    return {.places = stage.slots,
            .hasGuildPlace = kind.isRaid(),
            .element = isOneElement ? UtilFunctions::EnterCulvertProp(stage.act) : PROPERTY_TYPE::None,
            .isOneElement = isOneElement,
            .wantsHealer = !kind.isAgainstPlayers && !kind.isPeaceful,
            .bossElement = kind.isAgainstPlayers ? PROPERTY_TYPE::None : elementOfBoss(stage)};
}

JoinRefusal PartyRules::WhyNot(const PartyMember& hero) const {
    if (hero.owner == PartyMember::Player && std::ranges::count(elsewhere, hero.id) > 0) return JoinRefusal::Elsewhere;
    if (banned.contains(characterOf(hero.vnum))) return JoinRefusal::Banned;
    if (used.contains(characterOf(hero.vnum))) return JoinRefusal::Used;
    return isOneElement && hero.element != element ? JoinRefusal::WrongElement : JoinRefusal::None;
}

JoinRefusal PartyRules::WhyNot(std::span<const PartyMember> party, const PartyMember& hero) const {
    using enum JoinRefusal;
    auto lent = [&](PartyMember::Owner owner) { return std::ranges::count(party, owner, &PartyMember::owner); };
    const bool isLentByGuild = hero.owner == PartyMember::GuildMember;
    const auto others = static_cast<int>(party.size()) - (lent(PartyMember::GuildMember) > 0 ? 1 : 0);
    if (others >= places && !(hasGuildPlace && isLentByGuild)) return Full;
    if (!hero.isReady) return NotReady;
    if (hero.owner == PartyMember::Friend && lent(PartyMember::Friend) > 0) return SecondFriend;
    if (isLentByGuild && lent(PartyMember::GuildMember) > 0) return SecondGuildMember;
    const JoinRefusal alone = WhyNot(hero);
    if (alone == Elsewhere) return alone;
    if (std::ranges::count(party, familyOf(hero.vnum), [](auto& member) { return familyOf(member.vnum); }) > 0)
        return SameFamily;
    return alone;
}

bool heals(const CHeroData& kind) { return kind.Job == JOB_TYPE::Healer; }

// ---- Strength ----

namespace {

double strengthOf(const CharacterStatInfo& one) { return std::sqrt(static_cast<double>(one.ATK) * one.HPMaximum); }

// The units that fight on one side at the same time.
struct Side {
    double attack = 0, health = 0;
    double bestHealer = 0; // strength of the best healer alone; 0: there is none
    int members = 0;

    void add(const CharacterStatInfo& stats, bool isHealer = false, PROPERTY_TYPE element = {},
             PROPERTY_TYPE enemy = {}) {
        attack += stats.ATK * elementFactor(element, enemy);
        health += stats.HPMaximum / elementFactor(enemy, element);
        members++;
        if (isHealer) bestHealer = std::max(bestHealer, strengthOf(stats));
    }
    void add(const CharacterInformation& hero, const CharacterStatInfo& stats, const PartyRules& rules) {
        add(stats, rules.wantsHealer && heals(*hero.proto()), hero.proto()->Prop, rules.bossElement);
    }
    // If a healer's strength is at least half of the members' average, he counts as if he doubled the party's health. A
    // weaker healer adds less.
    double strength() const {
        const double plain = std::sqrt(attack * health);
        return plain > 0 ? plain * std::sqrt(1 + std::min(1.0, 2 * bestHealer * members / plain)) : 0;
    }
};

struct Fighter {
    Shared<CharacterInformation> hero;
    PartyMember member;
    Shared<CharacterStatInfo> stats;
    double strength = 0;
};

Fighter fighterOf(const Shared<CharacterInformation>& hero, PartyMember::Owner owner) {
    return {hero, memberOf(*hero, owner), hero->STAT(), strengthOf(*hero)};
}

using Fighters = std::vector<const Fighter*>;

double strengthOf(const Fighters& party, const PartyRules& rules) {
    Side side;
    for (const Fighter* one : party) side.add(*one->hero, *one->stats, rules);
    return side.strength();
}

bool mayJoin(const Fighters& party, const Fighter& other, const PartyRules& rules) {
    std::vector<PartyMember> members;
    for (const Fighter* one : party) members.push_back(one->member);
    return rules.WhyNot(members, other.member) == JoinRefusal::None;
}

bool hasCharacterOf(const Fighters& party, const Fighter& other) {
    return std::ranges::any_of(party, [&](auto* one) {
        return characterOf(one->member.vnum) == characterOf(other.member.vnum);
    });
}

// Makes the one exchange of a member that raises the party's strength most. Returns false if no exchange raises it.
bool improve(Fighters& party, const std::vector<Fighter>& fighters, const PartyRules& rules) {
    double best = strengthOf(party, rules) * 1.000001; // a real gain, so that equal heroes are not exchanged forever
    Fighters better;
    for (size_t index = 0; index < party.size(); index++) {
        Fighters others = party;
        others.erase(others.begin() + static_cast<std::ptrdiff_t>(index));
        for (auto& fighter : fighters) {
            Fighters tried = others;
            tried.push_back(&fighter);
            const double strength = strengthOf(tried, rules);
            if (strength <= best || hasCharacterOf(others, fighter) || !mayJoin(others, fighter, rules)) continue;
            best = strength;
            better = std::move(tried);
        }
    }
    if (better.empty()) return false;
    party = std::move(better);
    return true;
}

} // namespace

double strengthOf(CharacterInformation& hero) { return strengthOf(*hero.STAT()); }

double strengthOf(const PartyHeroes& party, const PartyRules& rules) {
    Side side;
    for (auto& hero : party)
        if (hero) side.add(*hero, *hero->STAT(), rules);
    return side.strength();
}

FoeGroup foesOf(const SWaveInfo& wave) {
    const auto& tables = GameDataTable::Instance();
    FoeGroup enemies;
    for (auto& monster : tables.GetMonsterInfos(wave.waveNo)) {
        const auto stats = tables.GetCharacterInfo(0, monster->No, monster->Level, false);
        if (!stats || monster->isAsleep) continue; // nobody has to defeat sleeping monsters
        monster->ModifyStat(*stats);
        enemies.push_back(*stats);
    }
    return enemies;
}

// Returns the strength of a party that is an equal match for these groups. Half of their own strength is enough, since
// the groups appear one after the other.
double strengthOf(const std::vector<FoeGroup>& groups) {
    double sum = 0;
    for (auto& group : groups) {
        Side side;
        for (auto& enemy : group) side.add(enemy);
        sum += side.attack * side.health;
    }
    return std::sqrt(sum) / 2;
}

double strengthOf(const WorldDungeonRewardData& stage) {
    const BattleKind& kind = kindOf(stage.world);
    if (!kind.hasStagePopup || kind.isPeaceful) return 0;
    if (kind.prize) return 0; // the world boss: only the damage counts
    std::vector<FoeGroup> groups;
    for (auto& wave : GameDataTable::Instance().GetStageData(stage.world, stage.act, stage.stage, stage.difficulty))
        groups.push_back(foesOf(*wave));
    return strengthOf(groups);
}

// Whether `newer` is left out of proposed parties, since an `older` hero of the same family is nearly as strong.
static bool isLeftOut(const Fighter& newer, const std::vector<Fighter>& own, const PartyRules& rules) {
    constexpr double clearly = 1.1;
    return std::ranges::any_of(own, [&](auto& older) {
        return familyOf(older.member.vnum) == familyOf(newer.member.vnum) && older.member.id < newer.member.id &&
               newer.strength < clearly * older.strength && rules.WhyNot(older.member) == JoinRefusal::None;
    });
}

static std::vector<Fighter> fightersOf(const std::vector<LentHero>& lent,
                                       const OrderedMap<int64_t, Shared<CharacterInformation>>& heroes,
                                       const PartyRules& rules) {
    std::vector<Fighter> fighters, own;
    for (auto& [hero, owner] : lent) fighters.push_back(fighterOf(hero, owner));
    for (auto& [id, hero] : heroes)
        if (hero && hero->proto()->SkillEnable) own.push_back(fighterOf(hero, PartyMember::Player));
    for (auto& fighter : own)
        if (!isLeftOut(fighter, own, rules)) fighters.push_back(fighter);
    return fighters;
}

PartyHeroes strongestHeroes(const OrderedMap<int64_t, Shared<CharacterInformation>>& heroes, const PartyRules& rules,
                            const std::vector<LentHero>& lent) {
    std::vector<Fighter> fighters = fightersOf(lent, heroes, rules);
    std::ranges::stable_sort(fighters, std::greater(), &Fighter::strength);
    Fighters party;
    for (const bool mayRepeat : {false, true})
        for (auto& fighter : fighters)
            if ((mayRepeat || !hasCharacterOf(party, fighter)) && mayJoin(party, fighter, rules))
                party.push_back(&fighter);
    while (improve(party, fighters, rules)) {}
    std::ranges::stable_sort(party, std::greater(), &Fighter::strength);
    PartyHeroes best;
    for (const Fighter* fighter : party) best.push_back(fighter->hero);
    return best;
}

PartyHeroes whoFills(const std::vector<LentHero>& party,
                     const OrderedMap<int64_t, Shared<CharacterInformation>>& heroes, const PartyRules& rules) {
    const std::vector<Fighter> fighters = fightersOf(party, heroes, rules);
    Fighters members;
    for (size_t i = 0; i < party.size(); i++) members.push_back(&fighters[i]);
    PartyHeroes joined;
    while (true) {
        const Fighter* next = nullptr;
        double best = 0;
        for (const Fighter& fighter : fighters) {
            if (!mayJoin(members, fighter, rules)) continue;
            Fighters tried = members;
            tried.push_back(&fighter);
            const double strength = strengthOf(tried, rules) * (hasCharacterOf(members, fighter) ? 0.5 : 1);
            if (strength > best) {
                next = &fighter;
                best = strength;
            }
        }
        if (!next) return joined;
        members.push_back(next);
        joined.push_back(next->hero);
    }
}

} // namespace game
