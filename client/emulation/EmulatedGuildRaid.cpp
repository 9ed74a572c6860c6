// The player's requests about the raid of his guild, in a game without a server.
#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/Stages.h"
#include "client/emulation/GuildRaids.h"
#include "client/emulation/Guilds.h"
#include "client/emulation/Refusal.h"
#include "client/emulation/requests/EmulatedGuildRequests.h"
#include "client/model/Money.h"
#include "client/records/GuildRaidInfo.h"
#include "client/records/Party.h"
#include "client/records/UserInfo.h"
#include "client/records/UserPlayData.h"
#include "client/ui/MessageBox.h"

namespace game {

Request<Shared<GuildRaidInfo>> EmulatedGuildRequests::GetGuildRaidInfo(int64_t guildID,
                                                                       Callback<Shared<GuildRaidInfo>> OnResponse,
                                                                       bool bShowMsg) {
    co_await WaitForRandom();
    const auto raid = GuildRaids::Of(*this).Present();
    OnResponse(raid ? make<GuildRaidInfo>(*raid) : nullptr); // the battle changes its copy, not the raid itself
    co_await nextFrame();
}

Request<bool> EmulatedGuildRequests::SetGuildRaidDungeon(int dungeonID, Callback<bool> onReserved) {
    co_await WaitForRandom();
    const auto raid = GuildRaids::Of(*this).Present();
    if (raid) raid->next_raid_dungeon_id = Guilds::Of(*this).life->chosenRaid = dungeonID;
    onReserved(raid != nullptr);
    co_await nextFrame();
}

// ---- Fights ----

static std::string whyNotEnter(const GuildRaidInfo* raid, const Party& party, const GuildMemberInformation* borrowed) {
    if (!raid) return "Text_NoGuildMember";
    if (raid->allCleared()) return "Text_GuildRaid_Clear";
    if (raid->join_count >= Constants::MAX_GUILDRAID_COST) return "Text_NotEnoughRaidCount";
    auto isUsed = [](const std::vector<int64_t>& used, int64_t id) {
        return std::ranges::find(used, id) != used.end();
    };
    for (int slot = 0; slot < 4; slot++)
        if (party.Get(slot) != 0 && isUsed(raid->used_char_infos, party.Get(slot))) return "Text_GuildRaid_HeroUsed";
    if (borrowed && isUsed(raid->used_member_pzguid, borrowed->pzguid)) return "Text_GuildRaid_HeroUsed";
    return {};
}

Request<bool, std::string> EmulatedGuildRequests::EnterGuildRaid(Shared<Party> enterParty,
                                                                 Shared<GuildMemberInformation> mercenary,
                                                                 Callback<bool, std::string> onResponse) {
    co_await WaitForRandom();
    const auto raid = GuildRaids::Of(*this).Present();
    const std::string refusal = whyNotEnter(raid.get(), *enterParty, mercenary.get());
    if (refusal.empty()) Guilds::Of(*this).life->fought = raid;
    onResponse(refusal.empty(), refusal);
    co_await nextFrame();
}

// Called when the battle has been loaded. From now on, the entry and the heroes count as used for today.
Request<bool, std::string> EmulatedGuildRequests::EnterGuildRaidCheck(Shared<Party> enterParty,
                                                                      Shared<GuildMemberInformation> mercenary,
                                                                      Callback<bool, std::string> onResponse) {
    co_await WaitForRandom();
    Guilds& guilds = Guilds::Of(*this);
    const auto raid = GuildRaids::Of(*this).Present();
    const std::string refusal = whyNotEnter(raid.get(), *enterParty, mercenary.get());
    if (refusal.empty()) {
        myRaidCost = guilds.day.raidEntries = ++raid->join_count;
        raid->member_join_count_dict.set(userinfo->pzguid, raid->join_count);
        for (int slot = 0; slot < 4; slot++)
            if (enterParty->Get(slot) != 0) raid->used_char_infos.push_back(enterParty->Get(slot));
        guilds.day.raidHeroes = raid->used_char_infos;
        if (mercenary) raid->used_member_pzguid.push_back(mercenary->pzguid);
    }
    onResponse(refusal.empty(), refusal);
    co_await nextFrame();
}

Request<bool> EmulatedGuildRequests::ClearGuildRaidZone(Callback<bool> onResponse, Shared<UserPlayData> playData) {
    co_await WaitForRandom();
    GuildRaids& raids = GuildRaids::Of(*this);
    if (!raids.Present()) co_return onResponse(false);
    GuildRaidInfo& raid = raids.OfFight();
    // Ignores the report if another guild member has finished this zone meanwhile.
    if (!playData || playData->clear_zone == raid.current_zone + 1) {
        if (playData) raids.CountDamage(*playData);
        raids.FinishZone(raid);
    }
    onResponse(true);
    co_await nextFrame();
}

Request<bool> EmulatedGuildRequests::LeaveGuildRaid(DungeonLeaveReason reason, Shared<UserPlayData> playData,
                                                    Callback<bool> response) {
    co_await WaitForRandom();
    response(true);
    GuildRaids& raids = GuildRaids::Of(*this);
    if (!raids.Present() || !playData) co_return;
    GuildRaidInfo& raid = raids.OfFight();
    if (playData->clear_zone == raid.current_zone) { // otherwise ClearGuildRaidZone has counted this zone already
        raids.CountDamage(*playData);
        raid.current_boss_hp += playData->BOSS;
        raid.current_elite_1 += playData->ELITE_1;
        raid.current_elite_2 += playData->ELITE_2;
        raid.current_elite_3 += playData->ELITE_3;
        raid.current_elite_4 += playData->ELITE_4;
        if (reason == DungeonLeaveReason::CLEAR) raids.FinishZone(raid);
    }
    const WorldDungeonRewardData stage = GuildRaids::StageOf(raid);
    Guilds::Of(*this).Contribute(stage, reason == DungeonLeaveReason::CLEAR);
    CountBattle(stage, reason == DungeonLeaveReason::CLEAR, playData.get(), 0);
    Guilds::Of(*this).life->fought = nullptr;
    co_await nextFrame();
}

// Pays the guild points that the player has earned in raids. If he cannot carry them, he can collect them later.
Request<int> EmulatedGuildRequests::RequestGuildRaidReward(Callback<int> OnResponse) {
    co_await WaitForRandom();
    Guilds& guilds = Guilds::Of(*this);
    const int points =
        GuildRaids::Of(*this).Present() ? std::min(guilds.life->raidReward, Constants::USER_GUILDPOINTMAX) : 0;
    if (isRefused(whyNotCarry(*this, REWARD_TYPE::GUILD_POINT, points))) co_return OnResponse(0);
    if (guilds.own) guilds.life->raidReward -= points;
    give(*this, REWARD_TYPE::GUILD_POINT, points);
    OnResponse(points);
    if (points == 0 && guilds.own) MessageBox::Tell("Text_GuildContributionReward_NotYet");
}

} // namespace game
