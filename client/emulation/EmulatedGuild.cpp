// Finding, joining and leading a guild, in a game without a server.
#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Guild.h"
#include "client/emulation/GeneratedPlayers.h"
#include "client/emulation/GuildWarSeason.h"
#include "client/emulation/Guilds.h"
#include "client/emulation/Refusal.h"
#include "client/emulation/requests/EmulatedGuildRequests.h"
#include "client/model/Money.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Format.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/draw/PlainText.h"

namespace game {

using Members = std::vector<Shared<GuildMemberInformation>>;

// Returns copies of the guild and its members, since screens change the records that they receive.
static Shared<GuildInfo> answerOf(const Shared<GuildInfo>& guild) {
    if (!guild) return nullptr;
    auto answer = make<GuildInfo>(*guild);
    for (auto* members : {&answer->guild_members, &answer->awaiting_members})
        if (*members)
            for (auto& member : **members) member = make<GuildMemberInformation>(*member);
    return answer;
}

Request<ListOf<GuildInfo>> EmulatedGuildRequests::GetGuildRecommentList(bool joinable,
                                                                        Callback<ListOf<GuildInfo>> onResponse) {
    co_await WaitForRandom();
    Guilds& guilds = Guilds::Of(*this);
    guilds.Follow();
    auto list = make<std::vector<Shared<GuildInfo>>>();
    for (auto& guild : *guilds.All())
        if (!joinable || guild->members < guild->max_members) list->push_back(answerOf(guild));
    onResponse(list);
}

Request<Shared<GuildInfo>> EmulatedGuildRequests::GetGuildSearch(std::string name,
                                                                 Callback<Shared<GuildInfo>> onResponse) {
    co_await WaitForRandom();
    Guilds& guilds = Guilds::Of(*this);
    guilds.Follow();
    const auto found = std::ranges::find(*guilds.All(), name, [](auto& guild) { return guild->name; });
    onResponse(found == guilds.All()->end() ? nullptr : answerOf(*found));
}

Request<Shared<GuildInfo>> EmulatedGuildRequests::GetGuildInfo(int64_t id, Callback<Shared<GuildInfo>> onResponse) {
    co_await WaitForRandom();
    Guilds& guilds = Guilds::Of(*this);
    guilds.Follow();
    const auto guild = guilds.Find(id);
    if (!guild) {
        onResponse(nullptr);
        if (id != 0) MessageBox::Tell("Text_GuildInfo_Failed");
        co_return;
    }
    guilds.Rank();
    if (guild == guilds.own) {
        const auto own = playerIn(*guild->guild_members, userinfo->pzguid);
        own->name = userinfo->username;
        own->level = userinfo->level;
        own->lastPlayTime = Now();
        if (auto* hero = charInfo->find(userinfo->leaderHeroID)) own->leaderInfo = leaderOf(own->pzguid, **hero);
        guild->hasReward = guilds.Thanks() != nullptr;
        guild->hasBuff = !guilds.day.isBlessed;
        guild->hasContributionReward = !guilds.day.hasContributionReward || !guilds.day.hasRankReward;
        if (!guilds.life->notes.empty()) {
            const UserForumData& latest = *guilds.life->notes.front();
            guild->guildBoardLastUpdate = latest.createdTime;
            guild->guildBoardRecentMessage = format("{0}: {1}", latest.nickname, latest.content);
        }
        userinfo->guildName = guild->name;
        userinfo->guildEmblem = guild->emblem;
        userinfo->lastUpdatedGuildInfo = answerOf(guild);
    }
    onResponse(answerOf(guild));
}

Request<Shared<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>> EmulatedGuildRequests::
    GetGuildMemberLeaderInfo(
        int64_t pzguid,
        Callback<Shared<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>> response) {
    co_await WaitForRandom();
    const auto guild = Guilds::Of(*this).Present();
    const auto member = guild ? playerIn(*guild->guild_members, pzguid) : nullptr;
    if (!member) {
        if (guild) isRefused("Error_ERR_FAILED_TO_GET_USER_INFO"); // the member has left the guild meanwhile
        co_return response(nullptr, nullptr, nullptr);
    }
    response(member->leaderInfo, make<OrderedMap<int64_t, Shared<NewItemInformation>>>(),
             make<OrderedMap<int64_t, Shared<RuneInformation>>>());
}

// ---- Joining ----

Request<ListOf<GuildInfo>> EmulatedGuildRequests::GetGuildAwaitingList(Callback<ListOf<GuildInfo>> onResponse) {
    co_await WaitForRandom();
    onResponse(Guilds::Of(*this).asked);
}

Request<bool> EmulatedGuildRequests::RequestGuildJoin(int64_t id, Callback<bool> onDirectJoined) {
    co_await WaitForRandom();
    Guilds& guilds = Guilds::Of(*this);
    guilds.Follow();
    const auto guild = guilds.Find(id);
    const char* refusal = !guild                                 ? "Text_GuildInfo_Failed"
                          : guilds.own                           ? "Text_Guild_HasOne"
                          : guild->members >= guild->max_members ? "Text_Guild_Full"
                                                                 : nullptr;
    if (refusal) {
        onDirectJoined(false);
        MessageBox::Tell(refusal, {}, 15000);
        co_return;
    }
    if (guild->join_free) {
        guilds.Enter(guild);
        co_return onDirectJoined(true);
    }
    auto& asked = guilds.asked;
    if (!asked) asked = make<std::vector<Shared<GuildInfo>>>();
    // A second request to the same guild does not restart the wait for its answer.
    if (std::ranges::none_of(*asked, [id](auto& other) { return other->id == id; })) {
        asked->push_back(answerOf(guild));
        asked->back()->join_request_date = Now();
    }
    onDirectJoined(false);
}

Request<bool> EmulatedGuildRequests::CancelGuildJoin(int64_t id, Callback<bool> onResponse) {
    co_await WaitForRandom();
    const auto& asked = Guilds::Of(*this).asked;
    onResponse(asked && std::erase_if(*asked, [id](auto& other) { return other->id == id; }) > 0);
}

Request<bool> EmulatedGuildRequests::CreateGuild(std::string name, bool freeJoin, Callback<bool> onResponse) {
    Guilds& guilds = Guilds::Of(*this);
    guilds.Follow();
    const Price price = {{REWARD_TYPE::GOLD, Constants::GUILD_CREATION_PRICE}};
    const bool isTaken = std::ranges::any_of(*guilds.All(), [&](auto& guild) { return guild->name == name; });
    const bool isVisible = isName(name);
    const std::string refusal = !isVisible   ? "Text_NotAllowGuildName"
                                : guilds.own ? "Text_Guild_HasOne"
                                : isTaken    ? "Text_Guild_NameTaken"
                                             : whyNotPay(*this, price);
    if (!refusal.empty()) {
        onResponse(false);
        co_await MessageBox::Tell(refusal, "Text_OK", 15000);
        co_return;
    }
    pay(*this, price);
    auto guild = make<GuildInfo>();
    guild->id = gameRandom().range(1, INT32_MAX);
    guild->name = name;
    guild->notice = "Text_NonGuild_Introduce";
    guild->introduce = "Text_Guild_BaseNotice";
    guild->owner = userinfo->pzguid;
    guild->level = 1;
    guild->max_members = GameDataTable::Instance().GetGuildEXPData(1)->guildPlayerMaxCount;
    guild->emblem = 1;
    guild->join_free = freeJoin;
    guilds.All()->push_back(guild);
    // The new guild did not exist last week: last week's rewards count as collected, unless another guild owes them.
    if (guilds.day.lastGuild == 0) guilds.day.hasContributionReward = guilds.day.hasRankReward = true;
    State<GuildWarSeason>().Found(guild->id, Today());
    guilds.Enter(guild, Now());
    onResponse(true);
}

// ---- The master's work ----

Request<> EmulatedGuildRequests::UpdateGuildInfo(std::string notice, std::string introduce) {
    co_await WaitForRandom();
    Guilds& guilds = Guilds::Of(*this);
    const auto guild = guilds.Led();
    if (!guild) co_return;
    if (!notice.empty()) {
        guild->notice = notice;
        guilds.Note(GuildHistory::Type::ModifyNotice, userinfo->username);
    }
    if (!introduce.empty()) {
        guild->introduce = introduce;
        guilds.Note(GuildHistory::Type::ModifyIntroduce, userinfo->username);
    }
}

Request<bool> EmulatedGuildRequests::SetGuildJoinType(int64_t guild_id, bool bFree, Callback<bool> response) {
    Guilds& guilds = Guilds::Of(*this);
    const auto guild = guilds.Led();
    if (guild) guild->join_free = bFree;
    auto waiting = guild && bFree ? guild->awaiting_members.value_or(Members()) : Members();
    for (auto& player : waiting) { // players who wait for an answer join at once
        if (guild->members >= guild->max_members) break;
        std::erase(*guild->awaiting_members, player);
        guilds.LetIn(player, Now());
    }
    response(guild != nullptr);
    co_await nextFrame();
}

Request<bool> EmulatedGuildRequests::AgreeGuildRequest(int64_t guild_id, int64_t pzguid, Callback<bool> onResponse) {
    co_await WaitForRandom();
    Guilds& guilds = Guilds::Of(*this);
    const auto guild = guilds.Led();
    const auto player = guild ? playerIn(*guild->awaiting_members, pzguid) : nullptr;
    if (player && guild->members >= guild->max_members) MessageBox::Tell("Text_Guild_Full");
    if (!player || guild->members >= guild->max_members) co_return onResponse(false);
    std::erase(*guild->awaiting_members, player);
    guilds.LetIn(player, Now());
    onResponse(true);
}

Request<> EmulatedGuildRequests::RejectGuildRequest(int64_t guild_id, int64_t pzguid) {
    co_await WaitForRandom();
    if (const auto guild = Guilds::Of(*this).Led())
        std::erase_if(*guild->awaiting_members, [pzguid](auto& player) { return player->pzguid == pzguid; });
}

Request<bool> EmulatedGuildRequests::ExileGuildMemeber(int64_t pzguid, Callback<bool> onResponse) {
    co_await WaitForRandom();
    Guilds& guilds = Guilds::Of(*this);
    const auto guild = guilds.Led();
    const auto member = guild && pzguid != guild->owner ? playerIn(*guild->guild_members, pzguid) : nullptr;
    if (!member) co_return onResponse(false);
    std::erase(*guild->guild_members, member);
    guild->members--;
    guilds.CountWork(*guild, guilds.day.livedUntil);
    guilds.Note(GuildHistory::Type::Exile, userinfo->username, member->name);
    onResponse(true);
}

Request<> EmulatedGuildRequests::ChangeGuildOwner(int64_t pzguid) {
    co_await WaitForRandom();
    Guilds& guilds = Guilds::Of(*this);
    const auto guild = guilds.Led();
    const auto member = guild ? playerIn(*guild->guild_members, pzguid) : nullptr;
    if (!member) co_return;
    guild->owner = pzguid;
    guilds.Note(GuildHistory::Type::ChangeOwner, userinfo->username, member->name);
}

// ---- Leaving ----

Request<> EmulatedGuildRequests::WithdrawalGuild() {
    co_await WaitForRandom();
    Guilds& guilds = Guilds::Of(*this);
    if (guilds.Present()) guilds.Leave();
}

Request<bool> EmulatedGuildRequests::DeleteGuild(Callback<bool> onResponse) {
    co_await WaitForRandom();
    Guilds& guilds = Guilds::Of(*this);
    const auto guild = guilds.Led();
    if (guild && guild->guild_members->size() > 1) MessageBox::Tell("Text_CantDeleteGuild");
    if (!guild || guild->guild_members->size() > 1) co_return onResponse(false);
    guilds.Leave();
    onResponse(true);
}

} // namespace game
