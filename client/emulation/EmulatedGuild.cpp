// The guilds of an account without a server. The player's guild is kept as long as he is a member.
#include <algorithm>
#include <set>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Guild.h"
#include "client/emulation/GeneratedGuilds.h"
#include "client/emulation/GeneratedPlayers.h"
#include "client/emulation/GuildWarLife.h"
#include "client/emulation/GuildWork.h"
#include "client/emulation/LaterAnswer.h"
#include "client/emulation/Refusal.h"
#include "client/emulation/Translation.h"
#include "client/emulation/requests/EmulatedGuildRequests.h"
#include "client/model/Money.h"
#include "client/model/UtilTime.h"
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
using Guilds = std::vector<Shared<GuildInfo>>;

template <class T>
static Shared<T> playerOf(const std::vector<Shared<T>>& players, int64_t pzguid) {
    const auto found = std::ranges::find(players, pzguid, [](auto& player) { return player->pzguid; });
    return found == players.end() ? nullptr : *found;
}

// ---- Finding guilds ----

const ListOf<GuildInfo>& UserDataManagerStandalone::AllGuilds() {
    if (guildList) return guildList;
    guildList = make<Guilds>();
    int names = 0; // given so far: no two guilds share one
    for (int number = 0; number < firstGuilds; number++) {
        auto guild = newGuild(number);
        addMembers(*this, *guild, number, names);
        names += guild->members;
        guildList->push_back(guild);
    }
    const DateTime now = Now(), week = UtilFunctions::WeekOf(now);
    for (auto& guild : *guildList) CountGuildWork(*guild, week.addSeconds(-1));
    CloseGuildWeek();
    for (auto& guild : *guildList) {
        CountGuildWork(*guild, now.date().addSeconds(-1));
        guild->prevCheckCount = guild->checkCount;
        CountGuildWork(*guild, now);
        guild->exp = std::max(guild->exp, guild->weekContributionTotal); // it has had its level for longer
    }
    return guildList;
}

Shared<GuildInfo> UserDataManagerStandalone::GuildOf(int64_t id) {
    const auto found = std::ranges::find(*AllGuilds(), id, [](auto& guild) { return guild->id; });
    return id == 0 || found == guildList->end() ? nullptr : *found;
}
Shared<GuildInfo> UserDataManagerStandalone::GuildWith(int64_t player) {
    for (auto& guild : *AllGuilds())
        if (guild->guild_members && playerOf(*guild->guild_members, player)) return guild;
    return nullptr;
}

// Requests for members end here if the player is none.
Shared<GuildInfo> UserDataManagerStandalone::OwnGuild() {
    FollowGuilds();
    if (!myGuildInfo) MessageBox::Tell("Text_NoGuildMember");
    return myGuildInfo;
}
Shared<GuildInfo> UserDataManagerStandalone::LedGuild() {
    const auto guild = OwnGuild();
    if (!guild || guild->owner == userinfo->pzguid) return guild;
    MessageBox::Tell("Text_NotGuildManager");
    return nullptr;
}

// As the server answers: screens change their copy.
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
    FollowGuilds();
    auto list = make<Guilds>();
    for (auto& guild : *AllGuilds())
        if (!joinable || guild->members < guild->max_members) list->push_back(answerOf(guild));
    onResponse(list);
}

Request<Shared<GuildInfo>> EmulatedGuildRequests::GetGuildSearch(std::string name,
                                                                 Callback<Shared<GuildInfo>> onResponse) {
    co_await WaitForRandom();
    FollowGuilds();
    const auto found = std::ranges::find(*AllGuilds(), name, [](auto& guild) { return guild->name; });
    onResponse(found == guildList->end() ? nullptr : answerOf(*found));
}

Request<Shared<GuildInfo>> EmulatedGuildRequests::GetGuildInfo(int64_t id, Callback<Shared<GuildInfo>> onResponse) {
    co_await WaitForRandom();
    FollowGuilds();
    const auto guild = GuildOf(id);
    if (!guild) {
        onResponse(nullptr);
        if (id != 0) MessageBox::Tell("Text_GuildInfo_Failed");
        co_return;
    }
    RankGuilds();
    if (guild == myGuildInfo) {
        const auto own = playerOf(*guild->guild_members, userinfo->pzguid);
        own->name = userinfo->username;
        own->level = userinfo->level;
        own->lastPlayTime = Now();
        if (auto* hero = charInfo->find(userinfo->leaderHeroID)) own->leaderInfo = leaderOf(own->pzguid, **hero);
        guild->hasReward = HasGuildThanks();
        guild->hasBuff = !guildDay.isBlessed;
        guild->hasContributionReward = !guildDay.hasContributionReward || !guildDay.hasRankReward;
        if (!guildLife->notes.empty()) {
            const UserForumData& latest = *guildLife->notes.front();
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
    const auto guild = OwnGuild();
    const auto member = guild ? playerOf(*guild->guild_members, pzguid) : nullptr;
    if (!member) {
        if (guild) isRefused("Error_ERR_FAILED_TO_GET_USER_INFO"); // he has left it
        co_return response(nullptr, nullptr, nullptr);
    }
    response(member->leaderInfo, make<OrderedMap<int64_t, Shared<NewItemInformation>>>(),
             make<OrderedMap<int64_t, Shared<RuneInformation>>>());
}

// ---- Joining ----

namespace {
struct AskedGuilds {
    ListOf<GuildInfo> list; // copies; null until the player asks one
};
} // namespace

void UserDataManagerStandalone::EnterGuild(const Shared<GuildInfo>& guild, DateTime founded) {
    guildLife = newLife(*guild);
    guildLife->founded = founded;
    guildLife->joined = Now();
    auto self = make<GuildMemberInformation>();
    self->pzguid = userinfo->pzguid;
    self->kId = userinfo->kId;
    self->name = userinfo->username;
    self->level = userinfo->level;
    self->bTodayAttendanced = guildDay.hasSigned;
    for (auto* players : {&guild->guild_members, &guild->awaiting_members})
        if (!*players) players->emplace();
    guild->guild_members->push_back(self);
    guild->members = static_cast<int>(guild->guild_members->size());
    myGuildInfo = guild;
    userinfo->guildId = guild->id;
    userinfo->guildName = guild->name;
    userinfo->guildEmblem = guild->emblem;
    State<AskedGuilds>().list = nullptr;
    NoteVisits(Today().addSeconds(-1), Now());
    NoteInGuild(GuildHistory::Type::Joined, userinfo->username);
    if (guildWar && guildWar->today.date != Today()) guildWar = nullptr; // he was no member meanwhile
    OwnRaid(); // the town shows its entries
    FollowWar();
}

void UserDataManagerStandalone::NoteInGuild(GuildHistory::Type type, std::string user1, std::string user2,
                                            DateTime when) {
    constexpr size_t longest = 500;
    auto& chronicle = guildLife->chronicle;
    const auto place = std::ranges::find_if(chronicle, [when](auto& entry) { return entry->date <= when; });
    chronicle.insert(place, make<GuildHistory>(GuildHistory{type, std::move(user1), std::move(user2), when}));
    chronicle.resize(std::min(chronicle.size(), longest));
}

void UserDataManagerStandalone::NoteVisits(DateTime from, DateTime until) {
    for (auto& member : *myGuildInfo->guild_members) {
        const auto visit = visitOf(member->pzguid, until);
        const bool isNew = visit && std::max(from, MemberSince(member->pzguid)) < *visit && *visit <= until;
        if (isNew && member->pzguid != userinfo->pzguid)
            NoteInGuild(GuildHistory::Type::Attendance, member->name, "", *visit);
    }
}

// ---- Who joins the player's guild ----

void UserDataManagerStandalone::LetIntoGuild(const Shared<GuildMemberInformation>& newcomer, DateTime when) {
    guildNewcomers[newcomer->pzguid] = when;
    myGuildInfo->guild_members->push_back(newcomer);
    myGuildInfo->members++;
    NoteInGuild(GuildHistory::Type::Joined, newcomer->name, "", when);
}

void UserDataManagerStandalone::MeetCallers(DateTime from, DateTime until) {
    constexpr size_t mostWaiting = 5;
    GuildInfo& guild = *myGuildInfo;
    for (const DateTime call : callsOn(until.date(), guild, *guildLife)) {
        const bool mustWait = guild.owner == userinfo->pzguid && !guild.join_free;
        const bool hasRoom =
            mustWait ? guild.awaiting_members->size() < mostWaiting : guild.members < guild.max_members;
        if (call <= from || call > until || !hasRoom) continue;
        const auto caller = newCaller(*this, guild, call);
        if (caller && mustWait) guild.awaiting_members->push_back(caller);
        else if (caller) LetIntoGuild(caller, call);
    }
}

Request<ListOf<GuildInfo>> EmulatedGuildRequests::GetGuildAwaitingList(Callback<ListOf<GuildInfo>> onResponse) {
    co_await WaitForRandom();
    onResponse(State<AskedGuilds>().list);
}

Request<bool> EmulatedGuildRequests::RequestGuildJoin(int64_t id, Callback<bool> onDirectJoined) {
    co_await WaitForRandom();
    FollowGuilds();
    const auto guild = GuildOf(id);
    const char* refusal = !guild                                 ? "Text_GuildInfo_Failed"
                          : myGuildInfo                          ? "Text_Guild_HasOne"
                          : guild->members >= guild->max_members ? "Text_Guild_Full"
                                                                 : nullptr;
    if (refusal) {
        onDirectJoined(false);
        MessageBox::Tell(refusal, {}, 15000);
        co_return;
    }
    if (guild->join_free) {
        EnterGuild(guild);
        co_return onDirectJoined(true);
    }
    auto& asked = State<AskedGuilds>().list;
    if (!asked) asked = make<Guilds>();
    // Asking again does not begin the wait anew.
    if (std::ranges::none_of(*asked, [id](auto& other) { return other->id == id; })) {
        asked->push_back(answerOf(guild));
        asked->back()->join_request_date = Now();
    }
    onDirectJoined(false);
}

void UserDataManagerStandalone::HearFromGuilds() {
    if (!HasState<AskedGuilds>()) return;
    const ListOf<GuildInfo> asked = State<AskedGuilds>().list; // is forgotten as soon as one lets him in
    for (size_t i = 0; asked && i < asked->size();) {
        const int64_t id = asked->at(i)->id;
        const LaterAnswer answer(id, asked->at(i)->join_request_date);
        if (!answer.HasCome()) {
            i++;
            continue;
        }
        asked->erase(asked->begin() + static_cast<ptrdiff_t>(i));
        const auto guild = GuildOf(id);
        const auto master = guild ? playerOf(*guild->guild_members, guild->owner) : nullptr;
        if (!master) continue;
        const bool isWelcome = answer.isYes && guild->members < guild->max_members;
        FriendInformation sender = *master;
        sender.name = guild->name;
        SendLetter(sender, isWelcome ? "Text_Mail_GuildYes" : "Text_Mail_GuildNo");
        if (isWelcome) return EnterGuild(guild);
    }
}

Request<bool> EmulatedGuildRequests::CancelGuildJoin(int64_t id, Callback<bool> onResponse) {
    co_await WaitForRandom();
    const auto& asked = State<AskedGuilds>().list;
    onResponse(asked && std::erase_if(*asked, [id](auto& other) { return other->id == id; }) > 0);
}

Request<bool> EmulatedGuildRequests::CreateGuild(std::string name, bool freeJoin, Callback<bool> onResponse) {
    FollowGuilds();
    const Price price = {{REWARD_TYPE::GOLD, Constants::GUILD_CREATION_PRICE}};
    const bool isTaken = std::ranges::any_of(*AllGuilds(), [&](auto& guild) { return guild->name == name; });
    const bool isVisible = isName(name);
    const std::string refusal = !isVisible    ? "Text_NotAllowGuildName"
                                : myGuildInfo ? "Text_Guild_HasOne"
                                : isTaken     ? "Text_Guild_NameTaken"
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
    guildList->push_back(guild);
    guildDay.hasContributionReward = guildDay.hasRankReward = true; // it had no last week
    State<GuildWarSeason>().Found(guild->id, Today());
    EnterGuild(guild, Now());
    onResponse(true);
}

// ---- The master's work ----

Request<> EmulatedGuildRequests::UpdateGuildInfo(std::string notice, std::string introduce) {
    co_await WaitForRandom();
    const auto guild = LedGuild();
    if (!guild) co_return;
    if (!notice.empty()) {
        guild->notice = notice;
        NoteInGuild(GuildHistory::Type::ModifyNotice, userinfo->username);
    }
    if (!introduce.empty()) {
        guild->introduce = introduce;
        NoteInGuild(GuildHistory::Type::ModifyIntroduce, userinfo->username);
    }
}

Request<bool> EmulatedGuildRequests::SetGuildJoinType(int64_t guild_id, bool bFree, Callback<bool> response) {
    const auto guild = LedGuild();
    if (guild) guild->join_free = bFree;
    auto waiting = guild && bFree ? guild->awaiting_members.value_or(Members()) : Members();
    for (auto& player : waiting) { // they need no answer any more
        if (guild->members >= guild->max_members) break;
        std::erase(*guild->awaiting_members, player);
        LetIntoGuild(player, Now());
    }
    response(guild != nullptr);
    co_await nextFrame();
}

Request<bool> EmulatedGuildRequests::AgreeGuildRequest(int64_t guild_id, int64_t pzguid, Callback<bool> onResponse) {
    co_await WaitForRandom();
    const auto guild = LedGuild();
    const auto player = guild ? playerOf(*guild->awaiting_members, pzguid) : nullptr;
    if (player && guild->members >= guild->max_members) MessageBox::Tell("Text_Guild_Full");
    if (!player || guild->members >= guild->max_members) co_return onResponse(false);
    std::erase(*guild->awaiting_members, player);
    LetIntoGuild(player, Now());
    onResponse(true);
}

Request<> EmulatedGuildRequests::RejectGuildRequest(int64_t guild_id, int64_t pzguid) {
    co_await WaitForRandom();
    if (const auto guild = LedGuild())
        std::erase_if(*guild->awaiting_members, [pzguid](auto& player) { return player->pzguid == pzguid; });
}

Request<bool> EmulatedGuildRequests::ExileGuildMemeber(int64_t pzguid, Callback<bool> onResponse) {
    co_await WaitForRandom();
    const auto guild = LedGuild();
    const auto member = guild && pzguid != guild->owner ? playerOf(*guild->guild_members, pzguid) : nullptr;
    if (!member) co_return onResponse(false);
    std::erase(*guild->guild_members, member);
    guild->members--;
    CountGuildWork(*guild, guildDay.now);
    NoteInGuild(GuildHistory::Type::Exile, userinfo->username, member->name);
    onResponse(true);
}

Request<> EmulatedGuildRequests::ChangeGuildOwner(int64_t pzguid) {
    co_await WaitForRandom();
    const auto guild = LedGuild();
    const auto member = guild ? playerOf(*guild->guild_members, pzguid) : nullptr;
    if (!member) co_return;
    guild->owner = pzguid;
    NoteInGuild(GuildHistory::Type::ChangeOwner, userinfo->username, member->name);
}

// ---- Leaving ----

void UserDataManagerStandalone::LeaveOwnGuild() {
    Members& members = *myGuildInfo->guild_members;
    std::erase_if(members, [this](auto& member) { return member->pzguid == userinfo->pzguid; });
    myGuildInfo->members = static_cast<int>(members.size());
    CountGuildWork(*myGuildInfo, guildDay.now);
    if (members.empty()) std::erase(*guildList, myGuildInfo);
    else if (myGuildInfo->owner == userinfo->pzguid) myGuildInfo->owner = members.front()->pzguid;
    myGuildInfo = nullptr;
    guildLife = nullptr;
    userinfo->guildId = 0;
    userinfo->guildName.reset();
    userinfo->guildEmblem = 0;
    userinfo->lastUpdatedGuildInfo = nullptr;
}

Request<> EmulatedGuildRequests::WithdrawalGuild() {
    co_await WaitForRandom();
    if (OwnGuild()) LeaveOwnGuild();
}

Request<bool> EmulatedGuildRequests::DeleteGuild(Callback<bool> onResponse) {
    co_await WaitForRandom();
    const auto guild = LedGuild();
    if (guild && guild->guild_members->size() > 1) MessageBox::Tell("Text_CantDeleteGuild");
    if (!guild || guild->guild_members->size() > 1) co_return onResponse(false);
    LeaveOwnGuild();
    onResponse(true);
}

static const Translated guilds([](UserDataManagerStandalone& player, const Translation& translate) {
    std::set<GuildInfo*> all; // the player's own may stand apart
    if (player.guildList)
        for (auto& guild : *player.guildList) all.insert(guild.get());
    if (player.myGuildInfo) all.insert(player.myGuildInfo.get());
    for (GuildInfo* guild : all) {
        translate(guild->name);
        for (auto* members : {&guild->guild_members, &guild->awaiting_members})
            if (*members)
                for (auto& member : **members) translateCard(*member, translate);
    }
    if (player.userinfo->guildName) translate(*player.userinfo->guildName);
    if (!player.guildLife) return;
    for (auto& entry : player.guildLife->chronicle)
        for (auto* name : {&entry->user1, &entry->user2}) translate(*name);
    for (auto& note : player.guildLife->notes)
        for (auto* text : {&note->nickname, &note->content}) translate(*text);
});

} // namespace game
