// What members do for their guild day by day, and their rewards. Each reward can be collected once.
#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Guild.h"
#include "client/data/Shop.h"
#include "client/data/Stages.h"
#include "client/emulation/Guilds.h"
#include "client/emulation/Refusal.h"
#include "client/emulation/requests/EmulatedGuildRequests.h"
#include "client/model/Money.h"
#include "client/records/RewardInfo.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"

namespace game {

// ---- Checking in ----

Request<bool> EmulatedGuildRequests::RequestGuildCheck(Callback<bool> onResponse) {
    co_await WaitForRandom();
    Guilds& guilds = Guilds::Of(*this);
    const auto guild = guilds.Present();
    if (!guild || guilds.day.hasSigned) co_return onResponse(false);
    guilds.day.hasSigned = playerIn(*guild->guild_members, userinfo->pzguid)->bTodayAttendanced = true;
    guild->checkCount++;
    guilds.Note(GuildHistory::Type::Attendance, userinfo->username);
    onResponse(true);
}

Request<int> EmulatedGuildRequests::RequestGuildCheckReward(Callback<int> onRewardGrade) {
    co_await WaitForRandom();
    Guilds& guilds = Guilds::Of(*this);
    const auto guild = guilds.Present();
    if (!guilds.Thanks()) {
        onRewardGrade(0);
        if (guild) MessageBox::Tell("Text_GuildCheckReward_NotYet");
        co_return;
    }
    guilds.SendThanks();
    onRewardGrade(guild->checkCount);
}

// ---- Contributions ----

Request<ListOf<GuildInfo>> EmulatedGuildRequests::RequestGuildRankInfo(Callback<ListOf<GuildInfo>> onResponse) {
    co_await WaitForRandom();
    Guilds& guilds = Guilds::Of(*this);
    guilds.Follow();
    guilds.Rank();
    auto list = make<std::vector<Shared<GuildInfo>>>();
    for (auto& guild : *guilds.All()) list->push_back(make<GuildInfo>(*guild));
    std::ranges::sort(*list, {}, [](auto& guild) { return guild->rank; });
    onResponse(list);
}

Request<int> EmulatedGuildRequests::RequestGuildContributionScore(WORLD_TYPE world, int act, int stage,
                                                                  DUNGEON_DIFFICULTY difficult, bool bWin,
                                                                  Callback<int> onResponse) {
    co_await WaitForRandom();
    onResponse(
        Guilds::Of(*this).Contribute(GameDataTable::Instance().GetStageRewardInfo(world, act, stage, difficult), bWin));
}

Request<int> EmulatedGuildRequests::RequestGuildContributionReward(Callback<int> onResponse) {
    co_await WaitForRandom();
    Guilds& guilds = Guilds::Of(*this);
    const auto guild = guilds.Present();
    if (!guild || guilds.day.hasContributionReward) {
        onResponse(-1);
        if (guild) MessageBox::Tell("Text_GuildContributionReward_NotYet");
        co_return;
    }
    const int total = guilds.LastWeek().total;
    if (const auto row = GameDataTable::Instance().GetCurrentContributionReward(total)) {
        if (isRefused(whyNotCarry(*this, row->REWARD_INFOS()))) co_return onResponse(-1);
        GiveRewards(row->REWARD_INFOS());
    }
    guilds.day.hasContributionReward = true;
    onResponse(total);
}

Request<int, int, int> EmulatedGuildRequests::RequestGuildContributionRankReward(Callback<int, int, int> onResponse) {
    co_await WaitForRandom();
    Guilds& guilds = Guilds::Of(*this);
    const auto guild = guilds.Present();
    if (!guild || guilds.day.hasRankReward) {
        onResponse(0, 0, 0);
        if (guild) MessageBox::Tell("Text_GuildContributionReward_NotYet");
        co_return;
    }
    const Guilds::Week last = guilds.LastWeek();
    if (const auto row = GameDataTable::Instance().GetCurrentContributionRankReward(last.rank, last.percent)) {
        if (isRefused(whyNotCarry(*this, row->REWARD_INFOS()))) co_return onResponse(0, 0, 0);
        GiveRewards(row->REWARD_INFOS());
    }
    guilds.day.hasRankReward = true;
    onResponse(last.rank, last.percent, last.total);
}

Request<bool, int, int> EmulatedGuildRequests::GetGuildPointInfo(Callback<bool, int, int> response) {
    co_await WaitForRandom();
    Guilds& guilds = Guilds::Of(*this);
    guilds.Follow();
    if (!guilds.own || guilds.day.unpaidWork == 0) co_return response(false, 0, 0);
    const int work = guilds.day.unpaidWork, points = guilds.TakePay();
    if (!whyNotCarry(*this, REWARD_TYPE::GUILD_POINT, points).empty()) {
        SendMail("Text_Guild_GetPoint_Title", {{REWARD_TYPE::GUILD_POINT, std::to_string(points)}});
        co_return response(false, 0, 0);
    }
    give(*this, REWARD_TYPE::GUILD_POINT, points);
    response(true, points, work);
}

// ---- Level, buff, emblem, chronicle ----

Request<bool> EmulatedGuildRequests::RequestGuildLevelUp(Callback<bool> onResponse) {
    co_await WaitForRandom();
    const auto guild = Guilds::Of(*this).Present();
    onResponse(guild && Guilds::RaiseLevel(*guild));
}

Request<bool, int> EmulatedGuildRequests::RequestGuildBuff(Callback<bool, int> onResponse) {
    co_await WaitForRandom();
    Guilds& guilds = Guilds::Of(*this);
    const auto guild = guilds.Present();
    const GameDataTable& tables = GameDataTable::Instance();
    const auto buffs =
        guild ? tables.GetGuildContributionBuffData(tables.GetGuildEXPData(guild->level)->buffLevel) : nullptr;
    if (!buffs || guilds.day.isBlessed) {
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
    guilds.day.isBlessed = true;
    onResponse(true, guild->todayContributionTotal);
}

Request<bool> EmulatedGuildRequests::RequestGuildMark(int emblem, Callback<bool> onResponse) {
    co_await WaitForRandom();
    const auto guild = Guilds::Of(*this).Led();
    if (!guild) co_return onResponse(false);
    if (!pay(*this, {{REWARD_TYPE::GOLD, Constants::GUILD_MARK_CHANGE_GOLD}})) co_return onResponse(false);
    guild->emblem = userinfo->guildEmblem = emblem;
    onResponse(true);
}

Request<ListOf<GuildHistory>> EmulatedGuildRequests::GetGuildHistroy(Callback<ListOf<GuildHistory>> onResponse) {
    co_await WaitForRandom();
    Guilds& guilds = Guilds::Of(*this);
    if (guilds.Present()) onResponse(make<std::vector<Shared<GuildHistory>>>(guilds.life->chronicle));
}

// ---- The shop ----

// Returns what a product of the guild's shop brings by mail. A box contains one of two rewards.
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
