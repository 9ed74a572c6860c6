#include "client/emulation/GeneratedGuilds.h"
#include "client/emulation/GeneratedPlayers.h"
#include "client/emulation/requests/EmulatedSocialRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/records/Party.h"
#include "client/records/UserInfo.h"

namespace game {

static Shared<FriendInformation> cardOf(int64_t player, const UserDataManagerStandalone& server,
                                        const GuildInfo* guild) {
    for (auto& players : server.KnownPlayers())
        if (const auto known = players ? players->valueOr(player, nullptr) : nullptr)
            return make<FriendInformation>(*known);
    if (guild)
        for (auto& member : *guild->guild_members)
            if (member->pzguid == player && member->leaderInfo) return make<FriendInformation>(*member);
    return newPlayer(player, "Unknown", playerName(std::max<int64_t>(1, player)), std::max(1, server.userinfo->level),
                     leaderKindOf(player));
}

Shared<FriendInformation> UserDataManagerStandalone::ProfileOf(int64_t player) {
    const auto guild = GuildWith(player);
    const auto card = cardOf(player, *this, guild.get());
    if (guild) showGuild(*card, *guild);
    return card;
}

// The heroes of one party alone.
static ById<CharacterInformation> heroesOf(const Party& party, const ById<CharacterInformation>& all) {
    auto heroes = make<OrderedMap<int64_t, Shared<CharacterInformation>>>();
    for (int64_t id : party.GetPartySlotArr())
        if (const auto hero = all->valueOr(id, nullptr)) heroes->set(id, hero);
    return heroes;
}

Request<Shared<FriendInformation>, ById<CharacterInformation>, Shared<Party>> EmulatedSocialRequests::GetUserInfo(
    int64_t pzguid, Callback<Shared<FriendInformation>, ById<CharacterInformation>, Shared<Party>> response) {
    co_await WaitForRandom();
    const auto profile = ProfileOf(pzguid);
    const auto party = ArenaPartyOf(pzguid, profile->leaderInfo->vnum);
    response(profile, heroesOf(*party, arenaOpponentHeroes), make<Party>(*party));
    co_await nextFrame();
}

Request<Shared<Party>, ById<CharacterInformation>> EmulatedSocialRequests::GetUserParty(
    int64_t pzguid, PARTY_TYPE partyType, int partyIdx, Callback<Shared<Party>, ById<CharacterInformation>> response) {
    co_await WaitForRandom();
    const auto party = ArenaPartyOf(pzguid, ProfileOf(pzguid)->leaderInfo->vnum);
    response(make<Party>(*party), heroesOf(*party, arenaOpponentHeroes));
    co_await nextFrame();
}

} // namespace game
