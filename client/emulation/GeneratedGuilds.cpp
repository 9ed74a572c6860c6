#include "client/emulation/GeneratedGuilds.h"

#include <algorithm>
#include <functional>
#include <set>
#include <utility>

#include "client/data/GameDataTable.h"
#include "client/data/Guild.h"
#include "client/data/Heroes.h"
#include "client/emulation/GeneratedPlayers.h"
#include "client/emulation/GuildWork.h"
#include "client/model/UtilTime.h"
#include "client/records/CharacterInformation.h"
#include "engine/base/Random.h"
#include "engine/widgets/Localization.h"

namespace game {

static constexpr int wholeNames = 48, nameParts = 16, noteTexts = 12, leaderLevel = 30;
static constexpr int memberNames = wholeNames + nameParts * nameParts;
// Callers are players who ask to join a guild. They have names of their own, from number `firstCaller` on.
static constexpr int callerNames = 48, firstCaller = memberNames - callerNames;

std::string memberName(int number) {
    if (number < wholeNames) return localized(format("Text_MemberName_{0}", number + 1));
    const int first = (number - wholeNames) % nameParts, second = first + (number - wholeNames) / nameParts;
    return localized(format("Text_MemberName_First_{0}", first + 1)) +
           localized(format("Text_MemberName_Second_{0}", second % nameParts + 1));
}

Shared<GuildInfo> newGuild(int number) {
    Random& random = gameRandom();
    const GameDataTable& tables = GameDataTable::Instance();
    auto guild = make<GuildInfo>();
    guild->id = random.range(1, INT32_MAX);
    guild->name = localized(format("Text_GuildName_{0}", number + 1));
    guild->introduce = format("Text_GuildIntroduction_{0}", number % 5 + 1);
    guild->notice = format("Text_GuildNotice_{0}", number % 5 + 1);
    guild->level = number + 1;
    const auto level = tables.GetGuildEXPData(guild->level);
    guild->max_members = level->guildPlayerMaxCount;
    constexpr int least = 8; // with fewer members, there would rarely be enough check-ins a day for a reward
    guild->members = number == firstGuilds - 1 ? guild->max_members : random.range(least, guild->max_members);
    guild->join_free = number == 0 || random.chance(0.5f); // at least one guild needs no application
    guild->exp = random.range(0, level->guildExp + 1);
    if (const auto marks = tables.GetGuildMarkDatas(); !marks.empty()) guild->emblem = (*random.pick(marks))->id;
    return guild;
}

// ---- Members ----

static Shared<CharacterInformationFriend> anyLeader(const UserDataManagerStandalone& server, int64_t pzguid) {
    auto heroes = GameDataTable::Instance().GetHeroInfos();
    std::erase_if(heroes,
                  [](auto& hero) { return !hero->Appearance || hero->Job >= JOB_TYPE::Boss || hero->Awaken != 0; });
    if (heroes.empty()) return nullptr;
    const auto& kind = **gameRandom().pick(heroes);
    return leaderOf(pzguid, *server.CreateCharacter(kind.vnum, kind.StartStarRate, leaderLevel));
}

Shared<GuildMemberInformation> newMember(const UserDataManagerStandalone& server, int64_t pzguid, int number) {
    auto member = make<GuildMemberInformation>();
    member->pzguid = pzguid;
    member->kId = std::to_string(pzguid);
    member->name = memberName(number);
    member->level = leaderLevel;
    member->leaderInfo = anyLeader(server, pzguid);
    member->nextFriendshipSendableDate = DateTime(2015, 8, 10); // in the past: the first heart can be sent at once
    member->nextFriendUsableDate = UserDataManager::Now();
    member->lastPlayTime = UserDataManager::Now().addMinutes(-gameRandom().range(0, 3000));
    return member;
}

void addMembers(const UserDataManagerStandalone& server, GuildInfo& guild, int number, int firstName) {
    auto& members = guild.guild_members.emplace();
    for (int i = 0; i < guild.members; i++)
        members.push_back(newMember(server, memberAccount(number, i), firstName + i));
    if (!members.empty()) guild.owner = members.front()->pzguid;
}

Shared<GuildMemberInformation> newCaller(const UserDataManagerStandalone& server, const GuildInfo& guild,
                                         DateTime when) {
    std::set<std::string> known;
    for (auto* players : {&guild.guild_members, &guild.awaiting_members})
        if (*players)
            for (auto& player : **players) known.insert(player->name);
    const int first = Random(static_cast<uint64_t>(when.ticks())).range(0, callerNames);
    for (int i = 0; i < callerNames; i++)
        if (const int caller = (first + i) % callerNames; !known.contains(memberName(firstCaller + caller)))
            return newMember(server, callerAccount(caller), firstCaller + caller);
    return nullptr;
}

// ---- Requests to join, chronicle and notes ----

std::vector<DateTime> callsOn(DateTime day, const GuildInfo& guild, const GuildLife& life) {
    Random luck(static_cast<uint64_t>(guild.id) ^ static_cast<uint64_t>(day.ticks()));
    std::vector<DateTime> calls{day.addMinutes(luck.range(7 * 60, 9 * 60))};
    for (int count = luck.range(0, 3); count > 0; count--) calls.push_back(day.addMinutes(luck.range(7 * 60, 22 * 60)));
    for (const int minutes : {2, 7, 15, 30, 60}) calls.push_back(life.founded.addMinutes(minutes));
    std::erase_if(calls, [&](DateTime call) { return call < life.founded || call.date() != day; });
    std::ranges::sort(calls);
    return calls;
}

// Makes up two weeks of the guild's chronicle, from yesterday back to the past. Since time runs backwards, `Joined`
// removes a player from the members, and `Leave` adds one.
static std::vector<Shared<GuildHistory>> newChronicle(const GuildInfo& guild) {
    using enum GuildHistory::Type;
    constexpr int days = 14;
    Random& random = gameRandom();
    std::string master;
    // `others`: members except the master; `strangers`: players outside the guild.
    std::vector<std::string> others, strangers;
    std::map<std::string, int64_t> accounts;
    for (auto& member : *guild.guild_members) {
        accounts[member->name] = member->pzguid;
        if (member->pzguid == guild.owner) master = member->name;
        else others.push_back(member->name);
    }
    for (int caller = 0; caller < callerNames; caller++)
        if (const std::string name = memberName(firstCaller + caller);
            accounts.try_emplace(name, callerAccount(caller)).second)
            strangers.push_back(name);
    const auto takeFrom = [&](std::vector<std::string>& names) {
        std::swap(names[static_cast<size_t>(random.range(0, static_cast<int>(names.size())))], names.back());
        const std::string name = names.back();
        names.pop_back();
        return name;
    };

    std::vector<Shared<GuildHistory>> chronicle;
    const DateTime today = UserDataManager::Today();
    for (DateTime day = today.addDays(-1); day >= today.addDays(-days); day = day.addDays(-1)) {
        // The day's events by time. The text is the name of a member who checks in, and empty for all other events.
        std::multimap<DateTime, std::string, std::greater<>> moments;
        for (auto& [name, account] : accounts)
            if (const auto visit = visitOf(account, day)) moments.emplace(*visit, name);
        for (int count = random.range(0, 3); count > 0; count--)
            moments.emplace(day.addMinutes(random.range(7 * 60, 24 * 60)), "");
        for (auto& [when, visitor] : moments) {
            GuildHistory entry{Attendance, visitor, "", when};
            const bool isThere = visitor == master || std::ranges::count(others, visitor) > 0;
            const bool hasRoom = !strangers.empty() && std::ssize(others) + 1 < guild.max_members;
            // In the present week, nobody joins or leaves, since screens show what each member has done this week.
            const int chance = day < UtilFunctions::WeekOf(today) ? random.range(0, 100) : 100;
            if (!visitor.empty()) {
                if (!isThere) continue;
            } else if (chance < 30 && others.size() > 1) {
                entry.type = Joined;
                entry.user1 = takeFrom(others);
            } else if (chance < 60 && hasRoom) {
                entry.type = chance < 48 ? Leave : Exile;
                if (entry.type == Exile) entry.user1 = master;
                (entry.type == Leave ? entry.user1 : entry.user2) = others.emplace_back(takeFrom(strangers));
            } else if (chance < 66 && !others.empty()) {
                entry.type = ChangeOwner;
                entry.user1 = takeFrom(others);
                entry.user2 = others.emplace_back(std::exchange(master, entry.user1));
            } else {
                entry.type = random.chance(0.5f) ? ModifyNotice : ModifyIntroduce;
                entry.user1 = master;
            }
            chronicle.push_back(make<GuildHistory>(entry));
        }
    }
    return chronicle;
}

Shared<GuildLife> newLife(const GuildInfo& guild) {
    Random& random = gameRandom();
    auto life = make<GuildLife>();
    const auto members = guild.guild_members.value_or(std::vector<Shared<GuildMemberInformation>>());
    if (members.empty()) return life; // the player has just founded the guild
    life->chronicle = newChronicle(guild);
    DateTime when = UserDataManager::Now();
    for (int i = 0; i < noteTexts; i++) {
        when = when.addMinutes(-random.range(20, 1500));
        const auto& author = **random.pick(members);
        auto note = make<UserForumData>();
        note->Id = noteTexts - i;
        note->pzguid = author.pzguid;
        note->nickname = author.name;
        note->level = author.level;
        note->content = localized(format("Text_GuildNote_{0}", i + 1));
        note->likeCount = random.range(0, guild.members);
        note->dislikeCount = random.range(0, 3);
        note->isBest = note->likeCount > guild.members * 2 / 3;
        note->createdTime = when;
        life->notes.push_back(note);
    }
    life->lastNote = noteTexts;
    return life;
}

} // namespace game
