// What members do for their guild day by day, and what they get for it. Everything is paid once.
#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Guild.h"
#include "client/data/Shop.h"
#include "client/data/Stages.h"
#include "client/emulation/Beginning.h"
#include "client/emulation/GeneratedGuilds.h"
#include "client/emulation/GuildWork.h"
#include "client/emulation/Refusal.h"
#include "client/emulation/requests/EmulatedGuildRequests.h"
#include "client/model/Money.h"
#include "client/model/UtilTime.h"
#include "client/records/RewardInfo.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"

namespace game {

static Shared<GuildMemberInformation> self(const GuildInfo& guild) {
    const int64_t pzguid = UserDataManager::Instance->userinfo->pzguid;
    const auto found = std::ranges::find(*guild.guild_members, pzguid, [](auto& member) { return member->pzguid; });
    return found == guild.guild_members->end() ? nullptr : *found;
}

// ---- Days and weeks ----

void UserDataManagerStandalone::FollowGuilds() {
    constexpr int longest = 31; // days that are made up for after an absence
    const DateTime now = Now();
    if (guildDay.now == DateTime()) { // a new account
        guildDay.now = now;
        guildDay.hasContributionReward = guildDay.hasRankReward = !beginning->HasPast();
    }
    if (WasSetBack(guildDay.now)) EndGuildDay(now);
    if (now < guildDay.now) return;
    guildDay.now = std::max(guildDay.now, now.addDays(-longest));
    while (guildDay.now.date() < now.date()) {
        const DateTime next = guildDay.now.date().addDays(1);
        LetGuildsLive(next.addSeconds(-1));
        EndGuildDay(next);
    }
    LetGuildsLive(now);
}

void UserDataManagerStandalone::LetGuildsLive(DateTime until) {
    const DateTime from = std::exchange(guildDay.now, until);
    if (!guildList) return;
    if (myGuildInfo) {
        MeetCallers(from, until);
        NoteVisits(from, until);
    }
    for (auto& guild : *guildList) {
        for (auto& member : *guild->guild_members)
            if (member->pzguid != userinfo->pzguid)
                guild->exp += workOf(member->pzguid, std::max(from, MemberSince(member->pzguid)), until);
        GrowGuild(*guild);
        CountGuildWork(*guild, until);
    }
}

void UserDataManagerStandalone::EndGuildDay(DateTime next) {
    GuildDay begun{.now = next,
                   .unpaidWork = guildDay.unpaidWork,
                   .lastGuild = guildDay.lastGuild,
                   .hasContributionReward = guildDay.hasContributionReward,
                   .hasRankReward = guildDay.hasRankReward};
    const bool endsWeek = UtilFunctions::WeekOf(next) > UtilFunctions::WeekOf(guildDay.now);
    if (endsWeek) { // who has joined on the last evening has earned nothing yet
        const bool hasServed =
            myGuildInfo && (guildLife->joined.date() < guildDay.now.date() || self(*myGuildInfo)->weekContribution > 0);
        begun.lastGuild = hasServed ? myGuildInfo->id : 0;
        begun.hasContributionReward = begun.hasRankReward = !hasServed;
    }
    userinfo->myGuildWarTodayAttackCount = 0;
    if (guildList) {
        if (endsWeek) CloseGuildWeek();
        for (auto& guild : *guildList) guild->prevCheckCount = guild->checkCount;
    }
    if (myGuildInfo) {
        GuildMemberInformation& own = *self(*myGuildInfo);
        own.bTodayAttendanced = false;
        begun.unpaidWork += std::exchange(own.todayContribution, 0);
        if (endsWeek) own.weekContribution = 0;
    }
    guildDay = begun;
}

DateTime UserDataManagerStandalone::MemberSince(int64_t player) const {
    const auto newcomer = guildNewcomers.find(player);
    return newcomer == guildNewcomers.end() ? DateTime() : newcomer->second;
}

void UserDataManagerStandalone::CountGuildWork(GuildInfo& guild, DateTime when) const {
    guild.checkCount = guild.todayContributionTotal = guild.weekContributionTotal = 0;
    for (auto& member : *guild.guild_members) {
        if (const int64_t id = member->pzguid; id != userinfo->pzguid) {
            const DateTime since = MemberSince(id);
            const auto visit = visitOf(id, when);
            member->bTodayAttendanced = visit && since <= *visit && *visit <= when;
            member->todayContribution = workOf(id, std::max(since, when.date()), when);
            member->weekContribution = workOf(id, std::max(since, UtilFunctions::WeekOf(when)), when);
            member->lastPlayTime = lastSeen(id, when);
        }
        guild.checkCount += member->bTodayAttendanced;
        guild.todayContributionTotal += member->todayContribution;
        guild.weekContributionTotal += member->weekContribution;
    }
    if (!guild.awaiting_members) return;
    for (auto& player : *guild.awaiting_members) player->lastPlayTime = lastSeen(player->pzguid, when);
}

void UserDataManagerStandalone::CloseGuildWeek() {
    RankGuilds();
    lastGuildWeek.clear();
    for (auto& guild : *guildList) lastGuildWeek[guild->id] = {guild->rank, guild->pct(), guild->weekContributionTotal};
}

UserDataManagerStandalone::GuildWeek UserDataManagerStandalone::LastGuildWeek() {
    return lastGuildWeek[guildDay.lastGuild != 0 ? guildDay.lastGuild : myGuildInfo->id];
}

void UserDataManagerStandalone::TellGuildNews(LobbyNewInfo& news) {
    FollowGuilds();
    if (!myGuildInfo) return;
    FollowWar();
    news.guildRaid = news.guildArena = true;
    news.guildAttendance = !guildDay.hasSigned;
    news.guildAttendanceReward = HasGuildThanks();
    news.guildContributionReward = !guildDay.hasContributionReward || !guildDay.hasRankReward;
}

// ---- Checking in ----

// The best reward of the guild's level that today's members have reached; null: none.
static Row<CGuildAttendReward> thanksOf(const GuildInfo& guild) {
    Row<CGuildAttendReward> best;
    for (auto& row : GameDataTable::Instance().GetGuildAttendRewardData(guild.level))
        if (row->checkCount <= guild.checkCount && (!best || row->checkCount > best->checkCount)) best = row;
    return best;
}
bool UserDataManagerStandalone::HasGuildThanks() const {
    return myGuildInfo && guildDay.hasSigned && !guildDay.hasThanks && thanksOf(*myGuildInfo);
}

Request<bool> EmulatedGuildRequests::RequestGuildCheck(Callback<bool> onResponse) {
    co_await WaitForRandom();
    const auto guild = OwnGuild();
    if (!guild || guildDay.hasSigned) co_return onResponse(false);
    guildDay.hasSigned = self(*guild)->bTodayAttendanced = true;
    guild->checkCount++;
    NoteInGuild(GuildHistory::Type::Attendance, userinfo->username);
    onResponse(true);
}

Request<int> EmulatedGuildRequests::RequestGuildCheckReward(Callback<int> onRewardGrade) {
    co_await WaitForRandom();
    const auto guild = OwnGuild();
    if (!guild || !HasGuildThanks()) {
        onRewardGrade(0);
        if (guild) MessageBox::Tell("Text_GuildCheckReward_NotYet");
        co_return;
    }
    const auto row = thanksOf(*guild);
    std::vector<RewardInfo> rewards;
    for (auto [type, amount] : {std::pair(row->rewardType01, row->GiveValue01),
                                {row->rewardType02, row->GiveValue02},
                                {row->rewardType03, row->GiveValue03}})
        if (type != REWARD_TYPE::NONE) rewards.push_back({type, std::to_string(amount)});
    SendMail("Text_GuildPopup_AttendReward_Title", rewards);
    guildDay.hasThanks = true;
    onRewardGrade(guild->checkCount);
}

// ---- Contributions ----

void UserDataManagerStandalone::RankGuilds() {
    std::vector<Shared<GuildInfo>> sorted = *AllGuilds();
    std::ranges::stable_sort(sorted, std::greater(), [this](auto& guild) { // last week counts until somebody has worked
        return std::pair(guild->weekContributionTotal, lastGuildWeek[guild->id].total);
    });
    for (int rank = 1; auto& guild : sorted) {
        guild->rank = rank++;
        guild->total = rankedGuilds;
    }
}

Request<ListOf<GuildInfo>> EmulatedGuildRequests::RequestGuildRankInfo(Callback<ListOf<GuildInfo>> onResponse) {
    co_await WaitForRandom();
    FollowGuilds();
    RankGuilds();
    auto list = make<std::vector<Shared<GuildInfo>>>();
    for (auto& guild : *guildList) list->push_back(make<GuildInfo>(*guild));
    std::ranges::sort(*list, {}, [](auto& guild) { return guild->rank; });
    onResponse(list);
}

int UserDataManagerStandalone::Contribute(const WorldDungeonRewardData& stage, bool hasWon) {
    FollowGuilds();
    if (!myGuildInfo) return 0;
    const int points = hasWon ? stage.winPoint : stage.losePoint;
    GuildMemberInformation& own = *self(*myGuildInfo);
    for (int* count : {&own.todayContribution, &own.weekContribution, &myGuildInfo->todayContributionTotal,
                       &myGuildInfo->weekContributionTotal, &myGuildInfo->exp})
        *count += points;
    GrowGuild(*myGuildInfo);
    return points;
}

Request<int> EmulatedGuildRequests::RequestGuildContributionScore(WORLD_TYPE world, int act, int stage,
                                                                  DUNGEON_DIFFICULTY difficult, bool bWin,
                                                                  Callback<int> onResponse) {
    co_await WaitForRandom();
    onResponse(Contribute(GameDataTable::Instance().GetStageRewardInfo(world, act, stage, difficult), bWin));
}

Request<int> EmulatedGuildRequests::RequestGuildContributionReward(Callback<int> onResponse) {
    co_await WaitForRandom();
    const auto guild = OwnGuild();
    if (!guild || guildDay.hasContributionReward) {
        onResponse(-1);
        if (guild) MessageBox::Tell("Text_GuildContributionReward_NotYet");
        co_return;
    }
    const int total = LastGuildWeek().total;
    if (const auto row = GameDataTable::Instance().GetCurrentContributionReward(total)) {
        if (isRefused(whyNotCarry(*this, row->REWARD_INFOS()))) co_return onResponse(-1);
        GiveRewards(row->REWARD_INFOS());
    }
    guildDay.hasContributionReward = true;
    onResponse(total);
}

Request<int, int, int> EmulatedGuildRequests::RequestGuildContributionRankReward(Callback<int, int, int> onResponse) {
    co_await WaitForRandom();
    const auto guild = OwnGuild();
    if (!guild || guildDay.hasRankReward) {
        onResponse(0, 0, 0);
        if (guild) MessageBox::Tell("Text_GuildContributionReward_NotYet");
        co_return;
    }
    const GuildWeek last = LastGuildWeek();
    if (const auto row = GameDataTable::Instance().GetCurrentContributionRankReward(last.rank, last.percent)) {
        if (isRefused(whyNotCarry(*this, row->REWARD_INFOS()))) co_return onResponse(0, 0, 0);
        GiveRewards(row->REWARD_INFOS());
    }
    guildDay.hasRankReward = true;
    onResponse(last.rank, last.percent, last.total);
}

Request<bool, int, int> EmulatedGuildRequests::GetGuildPointInfo(Callback<bool, int, int> response) {
    co_await WaitForRandom();
    FollowGuilds();
    if (!myGuildInfo || guildDay.unpaidWork == 0) co_return response(false, 0, 0);
    const int work = std::exchange(guildDay.unpaidWork, 0), points = (work + 1) / 2; // a coin for two points of work
    if (!whyNotCarry(*this, REWARD_TYPE::GUILD_POINT, points).empty()) {
        SendMail("Text_Guild_GetPoint_Title", {{REWARD_TYPE::GUILD_POINT, std::to_string(points)}});
        co_return response(false, 0, 0);
    }
    give(*this, REWARD_TYPE::GUILD_POINT, points);
    response(true, points, work);
}

// ---- Level, blessing, emblem, chronicle ----

static bool raiseLevel(GuildInfo& guild) { // false: it has not worked enough
    const GameDataTable& tables = GameDataTable::Instance();
    const int needed = tables.GetGuildEXPData(guild.level)->guildExp;
    if (guild.level >= Constants::GUILD_MAX_LEVEL || guild.exp < needed) return false;
    guild.exp -= needed;
    guild.level++;
    guild.max_members = tables.GetGuildEXPData(guild.level)->guildPlayerMaxCount;
    return true;
}

void UserDataManagerStandalone::GrowGuild(GuildInfo& guild) const {
    if (guild.owner == userinfo->pzguid) return;
    while (raiseLevel(guild)) {}
}

Request<bool> EmulatedGuildRequests::RequestGuildLevelUp(Callback<bool> onResponse) {
    co_await WaitForRandom();
    const auto guild = OwnGuild();
    onResponse(guild && raiseLevel(*guild));
}

Request<bool, int> EmulatedGuildRequests::RequestGuildBuff(Callback<bool, int> onResponse) {
    co_await WaitForRandom();
    const auto guild = OwnGuild();
    const GameDataTable& tables = GameDataTable::Instance();
    const auto buffs =
        guild ? tables.GetGuildContributionBuffData(tables.GetGuildEXPData(guild->level)->buffLevel) : nullptr;
    if (!buffs || guildDay.isBlessed) {
        onResponse(false, 0);
        if (guild) MessageBox::Tell("Text_GuildBuff_NotYet");
        co_return;
    }
    if (!userinfo->world_buff) userinfo->world_buff.emplace();
    for (auto [kind, share] : {std::pair(buffs->guildBuffType01, buffs->guildBuffValue01),
                               {buffs->guildBuffType02, buffs->guildBuffValue02}}) {
        auto buff = make<BuffInfo>();
        buff->buff_type =
            kind == CGuildContributionBuff::GUILD_BUFF::GOLD ? WORLD_BUFF_TYPE::GUILD_GOLD : WORLD_BUFF_TYPE::GUILD_EXP;
        buff->buff_val = roundToInt(share * 10000); // hundredths of a percent
        buff->expire_date = Now().addDays(1);
        userinfo->world_buff->set(buff->buff_type, buff);
    }
    guildDay.isBlessed = true;
    onResponse(true, guild->todayContributionTotal);
}

Request<bool> EmulatedGuildRequests::RequestGuildMark(int emblem, Callback<bool> onResponse) {
    co_await WaitForRandom();
    const auto guild = LedGuild();
    if (!guild) co_return onResponse(false);
    if (!pay(*this, {{REWARD_TYPE::GOLD, Constants::GUILD_MARK_CHANGE_GOLD}})) co_return onResponse(false);
    guild->emblem = userinfo->guildEmblem = emblem;
    onResponse(true);
}

Request<ListOf<GuildHistory>> EmulatedGuildRequests::GetGuildHistroy(Callback<ListOf<GuildHistory>> onResponse) {
    co_await WaitForRandom();
    if (OwnGuild()) onResponse(make<std::vector<Shared<GuildHistory>>>(guildLife->chronicle));
}

// ---- The shop ----

// What arrives by mail. A box holds one of two things.
static RewardInfo goodsOf(PRODUCT_TYPE type) {
    const bool isLucky = gameRandom().chance(0.3f);
    using enum PRODUCT_TYPE;
    switch (type) {
        case GUILD_SKILLMON_1: return {REWARD_TYPE::HERO, std::to_string(Constants::VNUM_SkillChic), "3"};
        case GUILD_FIRE_GHOSTNASSER: return {REWARD_TYPE::HERO, std::to_string(Constants::VNUM_Nasser_Fire)};
        case GUILD_WATER_GHOSTNASSER: return {REWARD_TYPE::HERO, "80200"};
        case GUILD_FOREST_GHOSTNASSER: return {REWARD_TYPE::HERO, "80300"};
        case GUILD_LIGHT_GHOSTNASSER: return {REWARD_TYPE::HERO, "80400"};
        case GUILD_DARK_GHOSTNASSER: return {REWARD_TYPE::HERO, "80500"};
        case GUILD_ITEM00: return {REWARD_TYPE::ITEM, "SWORD", "1"};
        case GUILD_BRONZE_BOX:
            return isLucky ? RewardInfo{REWARD_TYPE::CASH, "5"} : RewardInfo{REWARD_TYPE::GOLD, "10000"};
        case GUILD_SILVER_BOX:
            return isLucky ? RewardInfo{REWARD_TYPE::CASH, "20"} : RewardInfo{REWARD_TYPE::GOLD, "25000"};
        case GUILD_RANDOM_BOX:
            return isLucky ? RewardInfo{REWARD_TYPE::RARE_SCROLL, "1"} : RewardInfo{REWARD_TYPE::GOLD, "30000"};
        default: return {REWARD_TYPE::EVENT_SCROLL, "5"};
    }
}

Request<bool> EmulatedGuildRequests::BuyGuildShopGoods(PRODUCT_TYPE type, Callback<bool> response) {
    co_await WaitForRandom();
    const auto products = GameDataTable::Instance().FindProductByProductType(type);
    if (products.empty()) co_return response(false);
    const CProductData& product = *products.front();
    const auto* bought = limitedGoodsInformation.find(type);
    const int price = product.GetBuyPrice1(bought ? (*bought)->buy_count : 0);
    if ((bought && !(*bought)->buy_enable) || !pay(*this, {{REWARD_TYPE::GUILD_POINT, price}}))
        co_return response(false);
    CountPurchase(product);
    SendMail(product.TextKey("_Name"), {goodsOf(type)});
    response(true);
}

} // namespace game
