// The profiles of other players: name, level, guild and champion. The champion is the hero whom others see.
#include <algorithm>
#include <tuple>

#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/emulation/Beginning.h"
#include "client/emulation/GeneratedPlayers.h"
#include "client/emulation/Guilds.h"
#include "client/emulation/requests/EmulatedSocialRequests.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/records/Party.h"
#include "client/records/UserInfo.h"
#include "engine/base/Random.h"

namespace game {

// ---- Strangers: everything about them is computed from their account number and PlayerProgress ----

namespace {
struct PlayerProgress {
    int level = 0;
    int form = 0; // last digit of the best hero's vnum, which counts awakenings
};
} // namespace

void UserDataManagerStandalone::MeasureStrangers() {
    const auto best = StrongestHeroes();
    State<PlayerProgress>() = {userinfo->level, best.empty() ? 0 : best.front()->vnum % 10};
}

// Returns random numbers that depend only on the player's `number` and on `question`: 1 for his level, 2 for his guild.
static Random luckOf(int64_t number, int question) { return Random(static_cast<uint64_t>(number * 10 + question)); }

// Arena opponents have about the player's level. In the rankings, players of higher tiers have higher levels.
static int levelOf(int64_t number, int own) {
    Random luck = luckOf(number, 1);
    const int ahead = number < firstRanked ? luck.range(-5, 6) : 3 * tierOfRanked(number) - 8 + luck.range(0, 4);
    return std::clamp(own + ahead, 1, GameDataTable::Instance().GetUserMaxLevel());
}

// With a chance of 50 %, gives the player a guild. Guilds with a list of members are left out, since the player would
// be missing in the list.
static void joinGuild(FriendInformation& player) {
    Random luck = luckOf(player.pzguid, 2);
    if (luck.chance(0.5f)) return;
    const int guild = luck.range(firstGuilds + 1, guildNames + 1);
    player.guildId = guild;
    // The emblem is one of the ten in GuildMarkData.csv.
    player.guildInfo = make<FriendGuidlInfo>(FriendGuidlInfo{guild % 10 + 1, guildName(guild)});
}

static Shared<FriendInformation> strangerOf(int64_t number, UserDataManagerStandalone& server) {
    if (!server.HasState<PlayerProgress>()) server.MeasureStrangers();
    const PlayerProgress& progress = server.State<PlayerProgress>();
    // Limits the champion's initial stars to 6, or to 4 in a new account.
    const bool hasPast = server.beginning->HasPast();
    const auto forms = GameDataTable::Instance().GetSelectHeroAwakeInfos(leaderKindOf(number, hasPast ? 6 : 4));
    const int champion =
        forms.empty() ? 0 : forms.at(std::min(static_cast<size_t>(progress.form), forms.size() - 1))->vnum;
    auto card = newPlayer(number, std::to_string(number), playerName(std::max<int64_t>(1, number)),
                          levelOf(number, progress.level), champion);
    joinGuild(*card);
    return card;
}

// ---- Everybody ----

// Returns the profile of the player himself, of somebody whom he knows, or of a member of `guild`; null for strangers.
static Shared<FriendInformation> cardOf(int64_t player, const UserDataManagerStandalone& server,
                                        const GuildInfo* guild) {
    const UserInfo& user = *server.userinfo;
    if (player == user.pzguid) {
        auto own = newPlayer(player, std::to_string(player), user.username, user.level, 0);
        if (const auto leader = server.charInfo ? server.charInfo->valueOr(user.leaderHeroID, nullptr) : nullptr)
            own->leaderInfo = leaderOf(player, *leader);
        return own;
    }
    for (auto& players : server.KnownPlayers())
        if (const auto known = players ? players->valueOr(player, nullptr) : nullptr)
            return make<FriendInformation>(*known);
    if (guild)
        for (auto& member : *guild->guild_members)
            if (member->pzguid == player && member->leaderInfo) return make<FriendInformation>(*member);
    return nullptr;
}

static Shared<CharacterInformation> championOf(const Party& party, const ById<CharacterInformation>& heroes) {
    return party.Count() == 0 ? nullptr : heroes->valueOr(party.Get(party.leader), nullptr);
}

Shared<FriendInformation> UserDataManagerStandalone::ProfileOf(int64_t player) {
    const auto guild = Guilds::Of(*this).With(player);
    auto card = cardOf(player, *this, guild.get());
    if (!card) {
        card = strangerOf(player, *this);
        const auto* party = arenaOpponentParty.find(player); // the champion is shown as strong as in the arena
        if (const auto champion = party ? championOf(**party, arenaOpponentHeroes) : nullptr)
            card->leaderInfo = leaderOf(player, *champion);
    }
    if (guild) showGuild(*card, *guild);
    return card;
}

Shared<Party> UserDataManagerStandalone::ArenaPartyOf(int64_t player) {
    if (!arenaOpponentParty.contains(player))
        arenaOpponentParty.set(player, MakeArenaOpponentParty(ProfileOf(player)->leaderInfo.get()));
    const auto party = arenaOpponentParty.at(player);
    const auto champion = championOf(*party, arenaOpponentHeroes);
    const auto card = cardOf(player, *this, Guilds::Of(*this).With(player).get());
    // The champion may have grown since the party was made.
    if (champion && card && card->leaderInfo->vnum == champion->vnum) {
        champion->star_rate = card->leaderInfo->star_rate;
        champion->level = card->leaderInfo->level;
    }
    return party;
}

void UserDataManagerStandalone::Describe(ArenaOpponentInformation& player) {
    const auto profile = ProfileOf(player.pzguid);
    player.name = profile->name;
    player.level = profile->level;
    player.guildId = profile->guildId;
    player.guildInfo = profile->guildInfo;
    std::tie(player.leader_vnum, player.leader_cnum) = lookOf(profile->leaderInfo.get());
}

int64_t UserDataManagerStandalone::PlayerNamed(const std::string& name) {
    for (auto& guild : *Guilds::Of(*this).All())
        if (guild->guild_members)
            for (auto& member : *guild->guild_members)
                if (member->name == name && member->pzguid != userinfo->pzguid) return member->pzguid;
    for (int64_t number = 2; number <= lastRanked; number++)
        if (playerName(number) == name) return number;
    return 0;
}

static ById<CharacterInformation> heroesOf(const Party& party, const ById<CharacterInformation>& all) {
    auto heroes = make<OrderedMap<int64_t, Shared<CharacterInformation>>>();
    for (int64_t id : party.GetPartySlotArr())
        if (const auto hero = all->valueOr(id, nullptr)) heroes->set(id, hero);
    return heroes;
}

Request<Shared<FriendInformation>, ById<CharacterInformation>, Shared<Party>> EmulatedSocialRequests::GetUserInfo(
    int64_t pzguid, Callback<Shared<FriendInformation>, ById<CharacterInformation>, Shared<Party>> response) {
    co_await WaitForRandom();
    const auto party = ArenaPartyOf(pzguid);
    response(ProfileOf(pzguid), heroesOf(*party, arenaOpponentHeroes), make<Party>(*party));
    co_await nextFrame();
}

Request<Shared<Party>, ById<CharacterInformation>> EmulatedSocialRequests::GetUserParty(
    int64_t pzguid, PARTY_TYPE partyType, int partyIdx, Callback<Shared<Party>, ById<CharacterInformation>> response) {
    co_await WaitForRandom();
    const auto party = ArenaPartyOf(pzguid);
    response(make<Party>(*party), heroesOf(*party, arenaOpponentHeroes));
    co_await nextFrame();
}

} // namespace game
