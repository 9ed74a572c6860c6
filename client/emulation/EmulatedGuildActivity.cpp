// What members do for their guild day by day, and what they get for it. Everything is paid once.
#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Guild.h"
#include "client/data/Shop.h"
#include "client/data/Stages.h"
#include "client/emulation/Beginning.h"
#include "client/emulation/GeneratedGuilds.h"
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

static constexpr int rankedGuilds = 100;
static constexpr int dailyPoints = 56, dailyContribution = 560; // of yesterday

static Shared<GuildMemberInformation> self(const GuildInfo& guild) {
    const int64_t pzguid = UserDataManager::Instance->userinfo->pzguid;
    const auto found = std::ranges::find(*guild.guild_members, pzguid, [](auto& member) { return member->pzguid; });
    return found == guild.guild_members->end() ? nullptr : *found;
}

// ---- Days and weeks ----

void UserDataManagerStandalone::BeginGuildDay() {
    const DateTime today = Today();
    if (guildDay.day == today) return;
    const bool isFirst = guildDay.day == DateTime(),
               isSameWeek = !isFirst && UtilFunctions::WeekOf(today) == UtilFunctions::WeekOf(guildDay.day);
    GuildDay begun{.day = today, .hasPoints = !myGuildInfo}; // a new member has done nothing yesterday
    if (isSameWeek) {
        begun.hasContributionReward = guildDay.hasContributionReward;
        begun.hasRankReward = guildDay.hasRankReward;
    } else if (isFirst ? !beginning->HasPast() : !myGuildInfo) {
        begun.hasContributionReward = begun.hasRankReward = true; // he was in no guild last week
    }
    guildDay = begun;
    userinfo->myGuildWarTodayAttackCount = 0;
    if (isFirst || !guildList) return;
    if (!isSameWeek) CloseGuildWeek();
    for (auto& guild : *guildList) {
        guild->prevCheckCount = std::exchange(guild->checkCount, 0);
        guild->todayContributionTotal = guild->weekContributionTotal = 0;
        for (auto& member : *guild->guild_members) {
            if (!isSameWeek) member->weekContribution = 0;
            if (member->pzguid != userinfo->pzguid) {
                beginDay(*guild, *member);
                continue;
            }
            member->bTodayAttendanced = false;
            member->todayContribution = 0;
            guild->weekContributionTotal += member->weekContribution;
        }
    }
    if (!myGuildInfo) return;
    noteVisits(*myGuildInfo, userinfo->pzguid, *guildLife);
    if (myGuildInfo->owner == userinfo->pzguid) addApplicants(*this, *myGuildInfo, gameRandom().range(1, 4));
}

void UserDataManagerStandalone::CloseGuildWeek() {
    RankGuilds();
    lastGuildWeek.clear();
    for (auto& guild : *guildList) lastGuildWeek[guild->id] = {guild->rank, guild->pct(), guild->weekContributionTotal};
}

void UserDataManagerStandalone::TellGuildNews(LobbyNewInfo& news) {
    BeginGuildDay();
    if (!myGuildInfo) return;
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
    std::ranges::stable_sort(sorted, std::greater(), [](auto& guild) { return guild->weekContributionTotal; });
    for (int rank = 1; auto& guild : sorted) {
        guild->rank = rank++;
        guild->total = rankedGuilds;
    }
}

Request<ListOf<GuildInfo>> EmulatedGuildRequests::RequestGuildRankInfo(Callback<ListOf<GuildInfo>> onResponse) {
    co_await WaitForRandom();
    BeginGuildDay();
    RankGuilds();
    auto list = make<std::vector<Shared<GuildInfo>>>();
    for (auto& guild : *guildList) list->push_back(make<GuildInfo>(*guild));
    std::ranges::sort(*list, {}, [](auto& guild) { return guild->rank; });
    onResponse(list);
}

int UserDataManagerStandalone::Contribute(const WorldDungeonRewardData& stage, bool hasWon) {
    BeginGuildDay();
    if (!myGuildInfo) return 0;
    const int points = hasWon ? stage.winPoint : stage.losePoint;
    GuildMemberInformation& own = *self(*myGuildInfo);
    for (int* count : {&own.todayContribution, &own.weekContribution, &myGuildInfo->todayContributionTotal,
                       &myGuildInfo->weekContributionTotal, &myGuildInfo->exp})
        *count += points;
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
    const int total = lastGuildWeek[guild->id].total;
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
    const GuildWeek last = lastGuildWeek[guild->id];
    if (const auto row = GameDataTable::Instance().GetCurrentContributionRankReward(last.rank, last.percent)) {
        if (isRefused(whyNotCarry(*this, row->REWARD_INFOS()))) co_return onResponse(0, 0, 0);
        GiveRewards(row->REWARD_INFOS());
    }
    guildDay.hasRankReward = true;
    onResponse(last.rank, last.percent, last.total);
}

Request<bool, int, int> EmulatedGuildRequests::GetGuildPointInfo(Callback<bool, int, int> response) {
    co_await WaitForRandom();
    BeginGuildDay();
    if (!myGuildInfo || guildDay.hasPoints) co_return response(false, 0, 0);
    guildDay.hasPoints = true;
    if (!whyNotCarry(*this, REWARD_TYPE::GUILD_POINT, dailyPoints).empty()) {
        SendMail("Text_Guild_GetPoint_Title", {{REWARD_TYPE::GUILD_POINT, std::to_string(dailyPoints)}});
        co_return response(false, 0, 0);
    }
    give(*this, REWARD_TYPE::GUILD_POINT, dailyPoints);
    response(true, dailyPoints, dailyContribution);
}

// ---- Level, blessing, emblem, chronicle ----

Request<bool> EmulatedGuildRequests::RequestGuildLevelUp(Callback<bool> onResponse) {
    co_await WaitForRandom();
    const auto guild = OwnGuild();
    const auto level = guild ? GameDataTable::Instance().GetGuildEXPData(guild->level) : nullptr;
    if (!guild || guild->level >= Constants::GUILD_MAX_LEVEL || guild->exp < level->guildExp)
        co_return onResponse(false);
    guild->exp -= level->guildExp;
    guild->level++;
    guild->max_members = GameDataTable::Instance().GetGuildEXPData(guild->level)->guildPlayerMaxCount;
    onResponse(true);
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
