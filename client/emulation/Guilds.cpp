#include "client/emulation/Guilds.h"

#include <algorithm>
#include <set>

#include "client/data/GameDataTable.h"
#include "client/data/Guild.h"
#include "client/emulation/GeneratedPlayers.h"
#include "client/emulation/GuildRaids.h"
#include "client/emulation/GuildWars.h"
#include "client/emulation/GuildWork.h"
#include "client/emulation/LaterAnswer.h"
#include "client/emulation/Translation.h"
#include "client/model/UtilTime.h"
#include "client/records/CharacterInformation.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"

namespace game {

// ---- All guilds ----

// Gives each guild an emblem of its own, as long as there are enough emblems.
static void giveEmblems(const std::vector<Shared<GuildInfo>>& guilds) {
    auto free = GameDataTable::Instance().GetGuildMarkDatas();
    for (auto& guild : guilds) {
        if (free.empty()) return;
        auto own = std::ranges::find_if(free, [&](auto& mark) { return mark->id == guild->emblem; });
        if (own == free.end()) own = free.begin();
        guild->emblem = (*own)->id;
        free.erase(own);
    }
}

const ListOf<GuildInfo>& Guilds::All() {
    if (guildList) return guildList;
    guildList = make<std::vector<Shared<GuildInfo>>>();
    int names = 0; // member names in use; each name occurs in only one guild
    for (int number = 0; number < firstGuilds; number++) {
        auto guild = newGuild(number);
        addMembers(player, *guild, number, names);
        names += guild->members;
        guildList->push_back(guild);
    }
    giveEmblems(*guildList);
    const DateTime now = UserDataManager::Now(), week = UtilFunctions::WeekOf(now);
    for (auto& guild : *guildList) CountWork(*guild, week.addSeconds(-1));
    CloseWeek();
    for (auto& guild : *guildList) {
        CountWork(*guild, now.date().addSeconds(-1));
        guild->prevCheckCount = guild->checkCount;
        CountWork(*guild, now);
        // `exp` counts the guild's points since its last level-up, which was before this week. So it can't be less than
        // this week's points.
        guild->exp = std::max(guild->exp, guild->weekContributionTotal);
    }
    return guildList;
}

Shared<GuildInfo> Guilds::Find(int64_t id) {
    const auto found = std::ranges::find(*All(), id, [](auto& guild) { return guild->id; });
    return id == 0 || found == guildList->end() ? nullptr : *found;
}
Shared<GuildInfo> Guilds::With(int64_t member) {
    for (auto& guild : *All())
        if (guild->guild_members && playerIn(*guild->guild_members, member)) return guild;
    return nullptr;
}

// ---- The player's guild ----

Shared<GuildInfo> Guilds::Present() {
    Follow();
    if (!own) MessageBox::Tell("Text_NoGuildMember");
    return own;
}
Shared<GuildInfo> Guilds::Led() {
    const auto guild = Present();
    if (!guild || guild->owner == player.userinfo->pzguid) return guild;
    MessageBox::Tell("Text_NotGuildManager");
    return nullptr;
}

void Guilds::Enter(const Shared<GuildInfo>& guild, DateTime founded) {
    auto& known = lives[guild->id];
    if (!known) {
        known = newLife(*guild);
        known->founded = founded;
    }
    life = known;
    life->joined = UserDataManager::Now();
    auto self = make<GuildMemberInformation>();
    self->pzguid = player.userinfo->pzguid;
    self->kId = player.userinfo->kId;
    self->name = player.userinfo->username;
    self->level = player.userinfo->level;
    if (auto* hero = player.charInfo->find(player.userinfo->leaderHeroID))
        self->leaderInfo = leaderOf(self->pzguid, **hero);
    self->bTodayAttendanced = day.hasSigned;
    for (auto* players : {&guild->guild_members, &guild->awaiting_members})
        if (!*players) players->emplace();
    guild->guild_members->push_back(self);
    guild->members = static_cast<int>(guild->guild_members->size());
    own = guild;
    player.userinfo->guildId = guild->id;
    player.userinfo->guildName = guild->name;
    player.userinfo->guildEmblem = guild->emblem;
    asked = nullptr;
    NoteVisits(std::max(life->left, UserDataManager::Today().addSeconds(-1)), life->joined);
    Note(GuildHistory::Type::Joined, player.userinfo->username);
    GuildWars& wars = GuildWars::Of(player);
    // Drops an old war, so that the player is paid nothing for the days on which he was in no guild.
    if (wars.war && wars.war->today.date != UserDataManager::Today()) wars.war = nullptr;
    GuildRaids::Of(player).Present(); // creates the raid, since the town shows how many entries are left
    wars.Follow();
}

void Guilds::Note(GuildHistory::Type type, std::string user1, std::string user2, DateTime when) {
    constexpr size_t maxEntries = 500;
    auto& chronicle = life->chronicle;
    const auto place = std::ranges::find_if(chronicle, [when](auto& entry) { return entry->date <= when; });
    chronicle.insert(place, make<GuildHistory>(GuildHistory{type, std::move(user1), std::move(user2), when}));
    chronicle.resize(std::min(chronicle.size(), maxEntries));
}

void Guilds::NoteVisits(DateTime from, DateTime until) {
    for (auto& member : *own->guild_members) {
        const auto visit = visitOf(member->pzguid, until);
        const bool isNew = visit && std::max(from, MemberSince(member->pzguid)) < *visit && *visit <= until;
        if (isNew && member->pzguid != player.userinfo->pzguid)
            Note(GuildHistory::Type::Attendance, member->name, "", *visit);
    }
}

// ---- New members of the player's guild ----

void Guilds::LetIn(const Shared<GuildMemberInformation>& newcomer, DateTime when) {
    newcomers[newcomer->pzguid] = when;
    own->guild_members->push_back(newcomer);
    own->members++;
    Note(GuildHistory::Type::Joined, newcomer->name, "", when);
}

void Guilds::MeetCallers(DateTime from, DateTime until) {
    constexpr size_t maxWaiting = 5;
    GuildInfo& guild = *own;
    for (const DateTime call : callsOn(until.date(), guild, *life)) {
        const bool mustWait = guild.owner == player.userinfo->pzguid && !guild.join_free;
        const bool hasRoom = mustWait ? guild.awaiting_members->size() < maxWaiting : guild.members < guild.max_members;
        if (call <= from || call > until || !hasRoom) continue;
        const auto caller = newCaller(player, guild, call);
        if (caller && mustWait) guild.awaiting_members->push_back(caller);
        else if (caller) LetIn(caller, call);
    }
}

void Guilds::HearAnswers() {
    const ListOf<GuildInfo> list = asked; // keeps the list, since Enter() below clears `asked`
    for (size_t i = 0; list && i < list->size();) {
        const int64_t id = list->at(i)->id;
        const LaterAnswer answer(id, list->at(i)->join_request_date);
        if (!answer.HasCome()) {
            i++;
            continue;
        }
        list->erase(list->begin() + static_cast<ptrdiff_t>(i));
        const auto guild = Find(id);
        const auto master = guild ? playerIn(*guild->guild_members, guild->owner) : nullptr;
        if (!master) continue;
        const bool isWelcome = answer.isYes && guild->members < guild->max_members;
        FriendInformation sender = *master;
        sender.name = guild->name;
        player.SendLetter(sender, isWelcome ? "Text_Mail_GuildYes" : "Text_Mail_GuildNo");
        if (isWelcome) return Enter(guild);
    }
}

void Guilds::Leave() {
    SendEarnings();
    Note(GuildHistory::Type::Leave, player.userinfo->username);
    life->left = UserDataManager::Now();
    auto& members = *own->guild_members;
    std::erase_if(members, [this](auto& member) { return member->pzguid == player.userinfo->pzguid; });
    own->members = static_cast<int>(members.size());
    CountWork(*own, day.livedUntil);
    if (members.empty()) std::erase(*guildList, own);
    else if (own->owner == player.userinfo->pzguid) own->owner = members.front()->pzguid;
    own = nullptr;
    life = nullptr;
    player.userinfo->guildId = 0;
    player.userinfo->guildName.reset();
    player.userinfo->guildEmblem = 0;
    player.userinfo->lastUpdatedGuildInfo = nullptr;
}

void Guilds::Translate(const Translation& translate) const {
    std::set<GuildInfo*> guilds; // a set, so that the player's guild is not translated twice
    if (guildList)
        for (auto& guild : *guildList) guilds.insert(guild.get());
    if (own) guilds.insert(own.get());
    for (GuildInfo* guild : guilds) {
        translate(guild->name);
        for (auto* members : {&guild->guild_members, &guild->awaiting_members})
            if (*members)
                for (auto& member : **members) translateCard(*member, translate);
    }
    if (player.userinfo->guildName) translate(*player.userinfo->guildName);
    for (auto& [id, known] : lives) {
        for (auto& entry : known->chronicle)
            for (auto* name : {&entry->user1, &entry->user2}) translate(*name);
        for (auto& note : known->notes)
            for (auto* text : {&note->nickname, &note->content}) translate(*text);
    }
}
static const Translated guilds([](UserDataManagerStandalone& player, const Translation& translate) {
    Guilds::Of(player).Translate(translate);
});

} // namespace game
