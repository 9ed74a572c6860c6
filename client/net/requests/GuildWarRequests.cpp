// Guild war: the members of two guilds attack each other's defence parties.
#include <algorithm>
#include <array>
#include <tuple>

#include "client/model/requests/AccountRequests.h"
#include "client/net/Ask.h"
#include "client/net/PartyResults.h"
#include "client/net/requests/NetworkGuildRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GuildWarRecords.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RewardInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserInfo.h"
#include "client/records/UserPlayData.h"
#include "engine/base/Log.h"

namespace game {
namespace {

struct GuildWarInfoResult : DefaultResult {
    std::vector<Shared<GuildWarGuildInfo>> guild_infos;
    std::vector<Shared<GuildWarInfo>> guild_arena_info; // standings of both guilds
    std::vector<Shared<GuildWarMemberInfo>> guild_arena_member_info;
    std::vector<Shared<GuildWarPlayerInfo>> member_infos;
};
struct GuildWarBanInfoResult : DefaultResult {
    Shared<std::vector<int>> banHerosinfo = blank;
};
struct GuildWarDefenceDeckResult : DefaultResult {
    std::vector<Shared<PartyInfo>> partyInfo;
    std::vector<Shared<CharacterInformation>> heroInfo;
    std::vector<Shared<NewItemInformation>> itemInfo;
    std::vector<Shared<RuneInformation>> runeInfo;
};
struct GuildWarNextJoinResult : DefaultResult {
    std::string next_join; // "1": the player takes part in the next war
};
struct LeaveGuildWarBattleResult : DefaultResult {
    Shared<RewardInformation> reward = blank;
    Shared<BattleResultInformation> resultInfo;
};

// Guild war parties have only five heroes.
void keepFive(const std::vector<Shared<PartyInfo>>& parties) {
    for (auto& party : parties) party->slot5 = party->slot6 = party->slot7 = 0;
}

// Returns the player's guild first, then the opponent. Either can be null.
template <class T>
std::pair<Shared<T>, Shared<T>> ownAndOther(const std::vector<Shared<T>>& guilds, int64_t T::* id, int64_t own) {
    if (guilds.empty()) return {}; // no war
    auto second = guilds.size() > 1 ? guilds[1] : nullptr;
    if ((*guilds[0]).*id == own) return {guilds[0], second};
    return {second, guilds[0]};
}

template <class T>
Shared<T> withId(const std::vector<Shared<T>>& list, int64_t T::* id, const std::string& text) {
    for (auto& one : list)
        if (std::to_string((*one).*id) == text) return one;
    return nullptr;
}

} // namespace

// ---- State of the war ----

Request<Shared<WarInfo>> NetworkGuildRequests::GetGuildWarInfo(Callback<Shared<WarInfo>> onResponse) {
    NetworkForm form("guildArena/info");
    form.AddField("camp", 0);
    auto answer = co_await Ask<GuildWarInfoResult>(form);
    if (!answer->r) {
        onResponse(nullptr);
        co_return co_await RefusedBox(answer->e);
    }
    auto war = make<WarInfo>();
    std::tie(war->myGuildInfo, war->opponentGuildInfo) =
        ownAndOther(answer->guild_infos, &GuildWarGuildInfo::id, userinfo->guildId);
    std::tie(war->myGuildWarInfo, war->opponentGuildWarInfo) =
        ownAndOther(answer->guild_arena_info, &GuildWarInfo::guild_id, userinfo->guildId);
    userinfo->myGuildWarTodayAttackCount = 0;
    if (auto& own = war->myGuildWarInfo) {
        userinfo->guildWarOpponent = own->opponent_guild_id;
        for (auto& id : own->join_members) {
            auto member = make<MemberOffenceInfo>();
            member->playerInfo = withId(answer->member_infos, &GuildWarPlayerInfo::pzguid, id);
            member->memberWarInfo = withId(answer->guild_arena_member_info, &GuildWarMemberInfo::member, id);
            if (auto& state = member->memberWarInfo; state && state->member == userinfo->pzguid)
                userinfo->myGuildWarTodayAttackCount = state->attack_cnt_today;
            war->members.push_back(member);
        }
    }
    onResponse(war);
}

Request<Shared<GuildWarSituation>> NetworkGuildRequests::GetGuildWarBattleInfo(
    int camp, Callback<Shared<GuildWarSituation>> onResponse) {
    NetworkForm form("guildArena/info");
    form.AddField("camp", camp); // whose members the answer lists: 0 own guild, 1 opponent, 2 both
    auto answer = co_await Ask<GuildWarInfoResult>(form);
    if (!answer->r) co_return co_await RefusedBox(answer->e);
    auto situation = make<GuildWarSituation>();
    for (auto& guild : answer->guild_infos) {
        bool own = guild->id == userinfo->guildId;
        (own ? situation->myGuildWarGuildInfo : situation->opponentGuildWarGuildInfo) = guild;
    }
    for (auto& standing : answer->guild_arena_info) {
        bool own = standing->guild_id == userinfo->guildId;
        (own ? situation->myGuildWarInfo : situation->opponentGuildWarInfo) = standing;
    }
    situation->playerInfos = answer->member_infos;
    situation->memberInfos = answer->guild_arena_member_info;
    onResponse(situation);
}

Request<Shared<std::vector<int>>> NetworkGuildRequests::GetGuildWarBannedHeroesInfo(
    Callback<Shared<std::vector<int>>> onResponse) {
    auto answer = co_await Ask<GuildWarBanInfoResult>(NetworkForm("guildArena/getBanHeros"));
    onResponse(answer->r ? answer->banHerosinfo : nullptr);
    if (!answer->r) co_await RefusedBox(answer->e);
}

// ---- Taking part ----

Request<bool> NetworkGuildRequests::GetGuildWarJoinIn(Callback<bool> onResponse) {
    auto answer = co_await Ask<GuildWarNextJoinResult>(NetworkForm("guildArena/getNextJoin"));
    if (!answer->r) co_return co_await RefusedBox(answer->e);
    onResponse(answer->next_join == "1");
}

Request<> NetworkGuildRequests::SetGuildWarJoinIn(bool bJoinIn) {
    NetworkForm form("guildArena/setNextJoin");
    form.AddField("next_join", bJoinIn ? "1" : "0");
    auto answer = co_await Ask<DefaultResult>(form);
    if (!answer->r) co_await RefusedBox(answer->e);
}

// ---- Defence ----

Request<> NetworkGuildRequests::GetGuildWarDefenceParty(int isCopy, Callback<> onFailure) {
    const bool isLoaded = co_await LoadGuildWarDefence(isCopy);
    if (!isLoaded) onFailure();
}

Task<bool> UserDataManagerNetwork::LoadGuildWarDefence(int isCopy) {
    NetworkForm form("guildArena/getParty");
    form.AddField("type", PARTY_TYPE::GUILD_ARENA_DEFENCE);
    form.AddField("is_copy", isCopy);
    auto answer = co_await Ask<PartyInfoResult>(form);
    if (!answer->r) {
        co_await RefusedBox(answer->e);
        co_return false;
    }
    keepFive(answer->partyInfo);
    if (partyInfo) partyInfo->remove(PARTY_TYPE::GUILD_ARENA_DEFENCE);
    StoreParties(answer->partyInfo);
    co_return true;
}

Request<bool> NetworkGuildRequests::SetGuildWarDefenceParty(Shared<Party> defenceParty, int partyIndex,
                                                            Callback<bool> response) {
    NetworkForm form("guildArena/setParty");
    form.AddField("type", PARTY_TYPE::GUILD_ARENA_DEFENCE);
    form.AddField("idx", partyIndex);
    form.AddField("leader", defenceParty->leader);
    for (int slot = 0; slot < 5; slot++) form.AddField("slot" + std::to_string(slot), defenceParty->Get(slot));
    auto answer = co_await Ask<DefaultResult>(form);
    if (!answer->r) co_return co_await RefusedBox(answer->e);
    if (!partyInfo) partyInfo.emplace();
    (*partyInfo)[PARTY_TYPE::GUILD_ARENA_DEFENCE].set(partyIndex, defenceParty);
    (*partyInfo)[PARTY_TYPE::LAST_ACTIVE_PARTY].set(0, defenceParty);
    response(true);
}

// Gives the opponent's first defence party to onResponse1, and the second one to onResponse2. A party that is not set
// up is empty.
Request<Shared<Party>, ById<CharacterInformation>> NetworkGuildRequests::GetGuildWarDefenceDeck(
    int64_t target, int64_t target_guild_id, Callback<Shared<Party>, ById<CharacterInformation>> onResponse1,
    Callback<Shared<Party>, ById<CharacterInformation>> onResponse2) {
    NetworkForm form("guildArena/checkParty");
    form.AddField("target", target);
    form.AddField("target_guild_id", target_guild_id);
    auto answer = co_await Ask<GuildWarDefenceDeckResult>(form);
    if (!answer->r) co_return co_await RefusedBox(answer->e);
    auto heroes = equippedHeroes(answer->heroInfo, answer->itemInfo, answer->runeInfo);
    keepFive(answer->partyInfo);
    std::array<Shared<Party>, 2> decks{make<Party>(), make<Party>()};
    auto& found = answer->partyInfo; // the parties can come in any order: the first one's idx shows which is which
    const size_t first = found.empty() || found[0]->idx == 0 ? 0 : 1;
    for (size_t i = 0; i < std::min(found.size(), decks.size()); i++) decks[(first + i) % 2] = found[i]->party();
    onResponse1(decks[0], heroes);
    onResponse2(decks[1], heroes);
}

// ---- Attack ----

static NetworkForm attackForm(const char* act, int64_t target, int defencePartyIndex, const Party& party) {
    NetworkForm form(act);
    for (int slot = 0; slot < 5; slot++) form.AddField("partyMembers[]", party.Get(slot));
    form.AddField("target", target);
    form.AddField("target_party_idx", defencePartyIndex);
    return form;
}

Request<bool> NetworkGuildRequests::EnterGuildWarBattle(int64_t target_pzguid, int defencePartyIndex,
                                                        Shared<Party> offenceParty, Callback<bool> onResponse) {
    auto answer =
        co_await Ask<DefaultResult>(attackForm("guildArena/enter", target_pzguid, defencePartyIndex, *offenceParty));
    if (!answer->r) co_return co_await RefusedBox(answer->e);
    onResponse(true);
}

Request<bool> NetworkGuildRequests::EnterCheckGuildWarBattle(int64_t target_pzguid, int defencePartyIndex,
                                                             Shared<Party> offenceParty, Callback<bool> onResponse) {
    auto answer = co_await Ask<DefaultResult>(
        attackForm("guildArena/enter_check", target_pzguid, defencePartyIndex, *offenceParty));
    if (!answer->r) co_return co_await RefusedBox(answer->e);
    onResponse(true);
}

Request<Shared<RewardInformation>, Shared<BattleResultInformation>> NetworkGuildRequests::LeaveGuildWarBattle(
    int result, Callback<Shared<RewardInformation>, Shared<BattleResultInformation>> response,
    Shared<UserPlayData> playData, std::string battleStatistics) {
    NetworkForm form("guildArena/leave");
    form.AddField("battle_result", result);
    if (playData) form.AddField("play_data", toJson(*playData));
    form.AddField("replay_data", battleStatistics);
    auto answer = co_await Ask<LeaveGuildWarBattleResult>(form);
    if (!answer->r) co_return co_await RefusedFight(answer->e);
    response(answer->reward, answer->resultInfo);
    GiveRewardToUser(*answer->reward);
    co_await account().UpdateInfo();
}

RECORD_FROM(GuildWarInfoResult, DefaultResult) {
    FIELDS(guild_infos, guild_arena_info, guild_arena_member_info, member_infos);
}
RECORD_FROM(GuildWarBanInfoResult, DefaultResult) { FIELDS(banHerosinfo); }
RECORD_FROM(GuildWarDefenceDeckResult, DefaultResult) { FIELDS(partyInfo, heroInfo, itemInfo, runeInfo); }
RECORD_FROM(GuildWarNextJoinResult, DefaultResult) { FIELDS(next_join); }
RECORD_FROM(LeaveGuildWarBattleResult, DefaultResult) { FIELDS(reward, resultInfo); }

} // namespace game
