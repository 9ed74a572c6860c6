#include "client/model/PartyRules.h"

#include <algorithm>

namespace game {

std::set<int> charactersOf(const std::vector<int>& vnums) {
    std::set<int> characters;
    for (int vnum : vnums) characters.insert(characterOf(vnum));
    return characters;
}

JoinRefusal PartyRules::WhyNot(const PartyMember& hero) const {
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
    if (hero.owner == PartyMember::Player && std::ranges::count(elsewhere, hero.id) > 0) return Elsewhere;
    if (std::ranges::count(party, familyOf(hero.vnum), [](auto& member) { return familyOf(member.vnum); }) > 0)
        return SameFamily;
    return WhyNot(hero);
}

} // namespace game
