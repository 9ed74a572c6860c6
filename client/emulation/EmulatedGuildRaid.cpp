// The raid of the player's guild. When its last boss has fallen, another one begins on the next day, else on Monday.
// Entries and heroes are free again every day, and other members fight too.
#include <algorithm>
#include <cmath>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Guild.h"
#include "client/data/GuildRaidBosses.h"
#include "client/data/Monsters.h"
#include "client/data/Stages.h"
#include "client/emulation/GeneratedGuilds.h"
#include "client/emulation/Refusal.h"
#include "client/emulation/requests/EmulatedGuildRequests.h"
#include "client/model/Money.h"
#include "client/model/UtilTime.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/GuildRaidInfo.h"
#include "client/records/Party.h"
#include "client/records/UserInfo.h"
#include "client/records/UserPlayData.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"

namespace game {

static constexpr int dailyEntries = Constants::MAX_GUILDRAID_COST;

static WorldDungeonRewardData stageOf(const GuildRaidInfo& raid) {
    return GameDataTable::Instance().GetWorldDungeonInfo(raid.raid_dungeon_id);
}

// A zone pays its grade of the reward table.
static int rewardFor(const GuildRaidInfo& raid, int zone) {
    const int difficulty = static_cast<int>(raid.raid_dungeon_difficulty);
    const auto grade = static_cast<GUILD_RAID_GRADE>(static_cast<int>(GUILD_RAID_GRADE::EASY_BRONZE) + 4 * difficulty +
                                                     std::clamp(zone, 0, 3));
    for (auto& row : GameDataTable::Instance().GetGuildRaidRewardGrade(grade))
        if (row->reward_0_type == REWARD_TYPE::GUILD_POINT) return toIntOr(row->reward_0_value_0, 0);
    return 0;
}

void UserDataManagerStandalone::FinishRaidZone(GuildRaidInfo& raid) {
    guildLife->raidReward += rewardFor(raid, raid.current_zone);
    raid.current_zone++;
    raid.current_boss_hp = raid.current_elite_1 = raid.current_elite_2 = raid.current_elite_3 = raid.current_elite_4 =
        0;
}

// ---- The guild's best run ----

// A run that takes twice the health of the hardest raid would be the best of all guilds. Behind it they come ever closer.
static int rankOf(int damage) {
    const double best = 2.0 * GetAllZoneHP(GameDataTable::Instance().GetDungeonInfos(WORLD_TYPE::GUILDRAID).back(), 0);
    return std::clamp(1 + roundToInt(-20 * std::log(std::max(1, damage) / best)), 1, rankedGuilds);
}

static void noteRun(Shared<GuildRaidRankInfo>& best, const GuildRaidInfo& raid, int damage, DateTime when) {
    if (damage <= (best ? best->total_damage : 0)) return;
    best = make<GuildRaidRankInfo>(); // answers keep the former one
    best->dungeon_id = raid.raid_dungeon_id;
    best->updateTS = when;
    best->clear_count = raid.current_number;
    best->total_damage = damage;
    best->rank = rankOf(damage);
    best->rankPct = 100.0 * (best->rank - 1) / (rankedGuilds - 1);
}

static void noteRun(GuildLife& life, const GuildRaidInfo& raid) {
    int64_t damage = 0;
    for (auto& [member, dealt] : raid.member_damage_dict) damage += dealt;
    noteRun(life.raid->highscore_info, raid, roundToInt(static_cast<double>(damage)), UserDataManager::Now());
}

// ---- Days ----

static DateTime nextMonday() { return UtilFunctions::WeekOf(UserDataManager::Today()).addDays(7); }

// The hardest raid whose first boss the player's best heroes can beat in a few fights.
int UserDataManagerStandalone::FittingRaid() const {
    constexpr int blows = 100; // a hero's attack, so many times, is what he does in one fight
    int64_t attack = 0;
    for (auto& hero : StrongestHeroes()) attack += hero->STAT()->ATK;
    int fitting = 0;
    for (auto& stage : GameDataTable::Instance().GetDungeonInfos(WORLD_TYPE::GUILDRAID)) {
        const auto leaders = GetZoneLeaders(stage, 1, 0);
        const bool isWithinReach = !leaders.empty() && leaders.front()->statInfo->HPMaximum <= blows * attack;
        if (fitting == 0 || isWithinReach) fitting = stage.id;
    }
    return fitting;
}

// Each takes some of the health of the zone: that of the elites first, since they stand in front.
void UserDataManagerStandalone::MembersFightRaid(GuildRaidInfo& raid, int fights) {
    std::vector<int64_t> others;
    for (auto& member : *myGuildInfo->guild_members)
        if (member->pzguid != userinfo->pzguid) others.push_back(member->pzguid);
    fights = std::min(fights, dailyEntries * static_cast<int>(others.size()));
    for (; fights > 0 && !raid.allCleared(); fights--) {
        const auto leaders = GetZoneLeaders(stageOf(raid), raid.current_zone + 1, raid.current_number);
        int* const wounds[] = {&raid.current_boss_hp, &raid.current_elite_1, &raid.current_elite_2,
                               &raid.current_elite_3, &raid.current_elite_4};
        int64_t whole = 0;
        for (auto& leader : leaders) whole += leader->statInfo->HPMaximum;
        const int strength = static_cast<int>(whole * gameRandom().range(8, 20) / 100);
        int damage = 0;
        bool isBeaten = true;
        for (size_t i = 1; i <= leaders.size(); i++) {
            const size_t place = i % leaders.size(); // the boss comes last
            const int left = std::max(0, leaders[place]->statInfo->HPMaximum - *wounds[place]);
            const int dealt = std::min(left, strength - damage);
            *wounds[place] += dealt;
            damage += dealt;
            if (dealt < left) isBeaten = false;
        }
        const int64_t fighter = *gameRandom().pick(others);
        raid.member_damage_dict.set(fighter, raid.member_damage_dict.valueOr(fighter, 0) + damage);
        const int entries = raid.member_join_count_dict.valueOr(fighter, 0);
        raid.member_join_count_dict.set(fighter, std::min(entries + 1, dailyEntries));
        if (isBeaten) FinishRaidZone(raid);
    }
}

Shared<GuildRaidInfo> UserDataManagerStandalone::NewRaid() {
    auto raid = make<GuildRaidInfo>();
    raid->raid_dungeon_id = raid->next_raid_dungeon_id = FittingRaid();
    raid->raid_dungeon_difficulty = stageOf(*raid).difficulty;
    if (myGuildInfo->members <= 1) return raid; // the guild has just been founded
    raid->current_number = 1;
    noteRun(raid->highscore_info, *raid, GetAllZoneHP(stageOf(*raid), 1), nextMonday().addDays(-9)); // the last one
    raid->current_number = 2;
    while (raid->current_zone == 0 && !raid->allCleared()) MembersFightRaid(*raid, 1);
    MembersFightRaid(*raid, 2);
    raid->member_join_count_dict.clear(); // all that was before today
    return raid;
}

namespace {
struct RaidThanks {
    bool areGiven = false; // for the part of the first guild's raid that was over before
};
} // namespace

Shared<GuildRaidInfo> UserDataManagerStandalone::OwnRaid() {
    if (!OwnGuild()) return nullptr;
    GuildLife& life = *guildLife;
    if (!life.raid) {
        life.raid = NewRaid();
        // A player who changes the guild brings along what he has fought and fetched.
        life.raid->join_count = guildDay.raidEntries;
        life.raid->used_char_infos = guildDay.raidHeroes;
        if (std::exchange(State<RaidThanks>().areGiven, true))
            life.raidReward = 0; // only the first guild thanks him for its own work
    } else if (life.raidDay != Today()) {
        const Shared<GuildRaidInfo> present = life.raid;
        GuildRaidInfo& raid = *present;
        raid.join_count = 0;
        raid.used_char_infos.clear();
        raid.used_member_pzguid.clear();
        raid.member_join_count_dict.clear();
        const bool isWon = raid.allCleared();
        if (isWon || Today() >= raid.raid_close_datetime) {
            life.raid = make<GuildRaidInfo>(raid); // a fight that goes on needs the old one
            GuildRaidInfo& next = *life.raid;
            const int chosen = std::exchange(life.chosenRaid, 0);
            next.raid_dungeon_id = chosen != 0 ? chosen : FittingRaid();
            next.next_raid_dungeon_id = next.raid_dungeon_id;
            next.raid_dungeon_difficulty = stageOf(next).difficulty;
            next.current_number += isWon;
            next.current_zone = next.current_boss_hp = next.current_elite_1 = next.current_elite_2 =
                next.current_elite_3 = next.current_elite_4 = 0;
            next.prev_member_damage_dict = std::exchange(next.member_damage_dict, {});
        } else {
            MembersFightRaid(raid, 5);
        }
    }
    noteRun(life, *life.raid);
    life.raidDay = Today();
    life.raid->raid_dungeon_difficulty = stageOf(*life.raid).difficulty;
    life.raid->raid_close_datetime = life.raid->allCleared() ? Today().addDays(1) : nextMonday();
    life.raid->hasRaidReward = life.raidReward > 0;
    myRaidCost = life.raid->join_count;
    myRaidCloseDate = life.raid->raid_close_datetime;
    return life.raid;
}

Request<Shared<GuildRaidInfo>> EmulatedGuildRequests::GetGuildRaidInfo(int64_t guildID,
                                                                       Callback<Shared<GuildRaidInfo>> OnResponse,
                                                                       bool bShowMsg) {
    co_await WaitForRandom();
    const auto raid = OwnRaid();
    OnResponse(raid ? make<GuildRaidInfo>(*raid) : nullptr); // the battle changes its copy
    co_await nextFrame();
}

Request<bool> EmulatedGuildRequests::SetGuildRaidDungeon(int dungeonID, Callback<bool> onReserved) {
    co_await WaitForRandom();
    const auto raid = OwnRaid();
    if (raid) raid->next_raid_dungeon_id = guildLife->chosenRaid = dungeonID;
    onReserved(raid != nullptr);
    co_await nextFrame();
}

// ---- Fights ----

static std::string whyNotEnter(const GuildRaidInfo* raid, const Party& party, const GuildMemberInformation* borrowed) {
    if (!raid) return "Text_NoGuildMember";
    if (raid->allCleared()) return "Text_GuildRaid_Clear";
    if (raid->join_count >= dailyEntries) return "Text_NotEnoughRaidCount";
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
    const auto raid = OwnRaid();
    const std::string refusal = whyNotEnter(raid.get(), *enterParty, mercenary.get());
    if (refusal.empty()) guildLife->fought = raid;
    onResponse(refusal.empty(), refusal);
    co_await nextFrame();
}

// The battle is there: from here on the entry counts.
Request<bool, std::string> EmulatedGuildRequests::EnterGuildRaidCheck(Shared<Party> enterParty,
                                                                      Shared<GuildMemberInformation> mercenary,
                                                                      Callback<bool, std::string> onResponse) {
    co_await WaitForRandom();
    const auto raid = OwnRaid();
    const std::string refusal = whyNotEnter(raid.get(), *enterParty, mercenary.get());
    if (refusal.empty()) {
        myRaidCost = guildDay.raidEntries = ++raid->join_count;
        raid->member_join_count_dict.set(userinfo->pzguid, raid->join_count);
        for (int slot = 0; slot < 4; slot++)
            if (enterParty->Get(slot) != 0) raid->used_char_infos.push_back(enterParty->Get(slot));
        guildDay.raidHeroes = raid->used_char_infos;
        if (mercenary) raid->used_member_pzguid.push_back(mercenary->pzguid);
    }
    onResponse(refusal.empty(), refusal);
    co_await nextFrame();
}

static int damageIn(const UserPlayData& fight) {
    return fight.BOSS + fight.ELITE_1 + fight.ELITE_2 + fight.ELITE_3 + fight.ELITE_4;
}

// A fight counts for the raid in which it began, also when the next one has taken its place.
static GuildRaidInfo& raidOfFight(const GuildLife& life) { return life.fought ? *life.fought : *life.raid; }

static void countDamage(GuildLife& life, int64_t player, const UserPlayData& fight) {
    GuildRaidInfo& raid = raidOfFight(life);
    raid.member_damage_dict.set(player, raid.member_damage_dict.valueOr(player, 0) + damageIn(fight));
    if (&raid != life.raid.get()) life.raid->prev_member_damage_dict = raid.member_damage_dict;
    noteRun(life, raid);
}

Request<bool> EmulatedGuildRequests::ClearGuildRaidZone(Callback<bool> onResponse, Shared<UserPlayData> playData) {
    co_await WaitForRandom();
    if (!OwnRaid()) co_return onResponse(false);
    GuildRaidInfo& raid = raidOfFight(*guildLife);
    if (!playData || playData->clear_zone == raid.current_zone + 1) { // else it fell, or the raid ended, meanwhile
        if (playData) countDamage(*guildLife, userinfo->pzguid, *playData);
        FinishRaidZone(raid);
    }
    onResponse(true);
    co_await nextFrame();
}

Request<bool> EmulatedGuildRequests::LeaveGuildRaid(DungeonLeaveReason reason, Shared<UserPlayData> playData,
                                                    Callback<bool> response) {
    co_await WaitForRandom();
    response(true);
    if (!OwnRaid() || !playData) co_return;
    GuildRaidInfo& raid = raidOfFight(*guildLife);
    if (playData->clear_zone == raid.current_zone) { // else that zone was reported when it fell
        countDamage(*guildLife, userinfo->pzguid, *playData);
        raid.current_boss_hp += playData->BOSS;
        raid.current_elite_1 += playData->ELITE_1;
        raid.current_elite_2 += playData->ELITE_2;
        raid.current_elite_3 += playData->ELITE_3;
        raid.current_elite_4 += playData->ELITE_4;
        if (reason == DungeonLeaveReason::CLEAR) FinishRaidZone(raid);
    }
    Contribute(stageOf(raid), reason == DungeonLeaveReason::CLEAR);
    CountBattle(stageOf(raid), reason == DungeonLeaveReason::CLEAR, playData.get(), 0);
    guildLife->fought = nullptr;
    co_await nextFrame();
}

// What does not fit into the player's purse waits.
Request<int> EmulatedGuildRequests::RequestGuildRaidReward(Callback<int> OnResponse) {
    co_await WaitForRandom();
    const int points = OwnRaid() ? std::min(guildLife->raidReward, Constants::USER_GUILDPOINTMAX) : 0;
    if (isRefused(whyNotCarry(*this, REWARD_TYPE::GUILD_POINT, points))) co_return OnResponse(0);
    if (myGuildInfo) guildLife->raidReward -= points;
    give(*this, REWARD_TYPE::GUILD_POINT, points);
    OnResponse(points);
    if (points == 0 && myGuildInfo) MessageBox::Tell("Text_GuildContributionReward_NotYet");
}

} // namespace game
