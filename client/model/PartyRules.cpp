#include "client/model/PartyRules.h"

#include <algorithm>
#include <cmath>

#include "client/data/Heroes.h"
#include "client/data/Stages.h"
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

// Healers decide fights against monsters. Against players strength counts more.
PartyRules PartyRules::Of(const WorldDungeonRewardData& stage) {
    const BattleKind& kind = kindOf(stage.world);
    const bool isOneElement = stage.world == WORLD_TYPE::CULVERT || stage.IS_PROPDUNGEON_HARD();
    return {.places = stage.slots,
            .hasGuildPlace = kind.isRaid(),
            .element = isOneElement ? UtilFunctions::EnterCulvertProp(stage.act) : PROPERTY_TYPE::None,
            .isOneElement = isOneElement,
            .wantsHealer = !kind.isAgainstPlayers && !kind.isPeaceful};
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

double strengthOf(CharacterInformation& hero) {
    const auto stats = hero.STAT();
    return std::sqrt(static_cast<double>(stats->ATK) * stats->HPMaximum);
}

std::vector<Shared<CharacterInformation>> strongestHeroes(
    const OrderedMap<int64_t, Shared<CharacterInformation>>& heroes, const PartyRules& rules) {
    std::vector<std::pair<double, Shared<CharacterInformation>>> fighters;
    for (auto& [id, hero] : heroes)
        if (hero && hero->proto()->SkillEnable) fighters.emplace_back(strengthOf(*hero), hero);
    std::ranges::stable_sort(fighters, std::greater(), [](auto& hero) { return hero.first; });
    std::vector<Shared<CharacterInformation>> best;
    std::vector<PartyMember> party;
    std::set<int> characters;
    for (const bool mayRepeat : {false, true})
        for (auto& [strength, hero] : fighters) {
            if (!mayRepeat && characters.contains(characterOf(hero->vnum))) continue;
            const PartyMember member = memberOf(*hero);
            if (rules.WhyNot(party, member) != JoinRefusal::None) continue;
            characters.insert(characterOf(hero->vnum));
            party.push_back(member);
            best.push_back(hero);
        }
    const auto isHealer = [](auto& hero) { return heals(*hero->proto()); };
    if (!rules.wantsHealer || best.size() < 2 || std::ranges::any_of(best, isHealer)) return best;
    party.pop_back();
    for (auto& [strength, hero] : fighters)
        if (isHealer(hero) && rules.WhyNot(party, memberOf(*hero)) == JoinRefusal::None) {
            best.back() = hero;
            break;
        }
    return best;
}

} // namespace game
