#include "client/emulation/GeneratedGuilds.h"

#include <algorithm>
#include <utility>

#include "client/data/GameDataTable.h"
#include "client/data/Guild.h"
#include "client/data/Heroes.h"
#include "client/emulation/GeneratedPlayers.h"
#include "client/records/CharacterInformation.h"
#include "engine/base/Random.h"
#include "engine/widgets/Localization.h"

namespace game {

static constexpr int memberNames = 48, noteTexts = 12, leaderLevel = 30;

std::string memberName(int number) {
    const std::string name = localized(format("Text_MemberName_{0}", number % memberNames + 1));
    return number < memberNames ? name : format("{0} {1}", name, number / memberNames + 1);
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
    const int least = number == 0 ? 5 : 1; // this one is open to all players
    guild->members = number == firstGuilds - 1 ? guild->max_members : random.range(least, guild->max_members);
    guild->join_free = number == 0 || random.chance(0.5f);
    guild->exp = random.range(0, level->guildExp + 1);
    if (const auto marks = tables.GetGuildMarkDatas(); !marks.empty()) guild->emblem = (*random.pick(marks))->id;
    guild->todayContributionTotal = guild->members * 1000;
    guild->weekContributionTotal = guild->members * 7000;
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
    member->nextFriendshipSendableDate = DateTime(2015, 8, 10); // at once
    member->nextFriendUsableDate = UserDataManager::Now();
    member->lastPlayTime = UserDataManager::Now().addMinutes(-gameRandom().range(0, 3000));
    return member;
}

// Half of them come by, and work for the guild.
void beginDay(GuildInfo& guild, GuildMemberInformation& member) {
    const DateTime now = UserDataManager::Now();
    const int minutes = static_cast<int>((now - now.date()).totalMinutes());
    member.bTodayAttendanced = gameRandom().chance(0.5f);
    member.todayContribution = member.bTodayAttendanced ? gameRandom().range(1, 30) * 100 : 0;
    member.weekContribution += member.todayContribution;
    if (member.bTodayAttendanced) member.lastPlayTime = now.addMinutes(-gameRandom().range(0, minutes + 1));
    guild.checkCount += member.bTodayAttendanced;
    guild.todayContributionTotal += member.todayContribution;
    guild.weekContributionTotal += member.weekContribution;
}

void addMembers(const UserDataManagerStandalone& server, GuildInfo& guild, int number, int firstName) {
    auto& members = guild.guild_members.emplace();
    guild.todayContributionTotal = guild.weekContributionTotal = 0;
    for (int i = 0; i < guild.members; i++) {
        auto member = newMember(server, 10000 + 100 * number + i, firstName + i);
        member->weekContribution = 10000 * i;
        beginDay(guild, *member);
        members.push_back(member);
    }
    guild.prevCheckCount = gameRandom().range(0, guild.members + 1);
    if (!members.empty()) guild.owner = members.front()->pzguid;
}

void addApplicants(const UserDataManagerStandalone& server, GuildInfo& guild, int count) {
    constexpr size_t mostWaiting = 5;
    auto& applicants = guild.awaiting_members ? *guild.awaiting_members : guild.awaiting_members.emplace();
    auto known = applicants;
    if (guild.guild_members) known.insert(known.end(), guild.guild_members->begin(), guild.guild_members->end());
    int number = gameRandom().range(0, memberNames); // hardly one who has just been refused
    for (; count > 0 && applicants.size() < mostWaiting && known.size() < memberNames; number++) {
        const int name = number % memberNames;
        const auto hasName = [text = memberName(name)](auto& player) { return player->name == text; };
        if (std::ranges::any_of(known, hasName)) continue;
        known.push_back(applicants.emplace_back(newMember(server, 20000 + name, name)));
        count--;
    }
}

// ---- What goes on ----

void noteVisits(const GuildInfo& guild, int64_t player, GuildLife& life) {
    auto members = *guild.guild_members;
    std::erase_if(members, [&](auto& member) { return !member->bTodayAttendanced || member->pzguid == player; });
    std::ranges::sort(members, {}, [](auto& member) { return member->lastPlayTime; });
    for (auto& member : members)
        life.chronicle.insert(life.chronicle.begin(),
                              make<GuildHistory>(GuildHistory{GuildHistory::Type::Attendance, member->name, "",
                                                              member->lastPlayTime}));
}

// What has happened until yesterday, told backwards from today's members: before somebody joined he was not there, and who has
// left was.
static std::vector<Shared<GuildHistory>> newChronicle(const GuildInfo& guild) {
    using enum GuildHistory::Type;
    constexpr int length = 50;
    Random& random = gameRandom();
    std::string master;
    std::vector<std::string> others, strangers; // who may have been a member once
    for (auto& member : *guild.guild_members)
        if (member->pzguid == guild.owner) master = member->name;
        else others.push_back(member->name);
    for (int number = 0; number < memberNames; number++)
        if (const std::string name = memberName(number); name != master && std::ranges::count(others, name) == 0)
            strangers.push_back(name);
    const auto takeFrom = [&](std::vector<std::string>& names) {
        std::swap(names[static_cast<size_t>(random.range(0, static_cast<int>(names.size())))], names.back());
        const std::string name = names.back();
        names.pop_back();
        return name;
    };

    std::vector<Shared<GuildHistory>> chronicle;
    std::set<std::string> visitors; // of the same day
    DateTime when = UserDataManager::Today();
    while (chronicle.size() < length) {
        const DateTime day = when.date();
        when = when.addMinutes(-random.range(5, 600));
        if (when.date() != day) visitors.clear();
        const bool hasRoom = !strangers.empty() && std::ssize(others) + 1 < guild.max_members;
        const int chance = random.range(0, 100);
        GuildHistory entry{Attendance, master, "", when};
        if (chance < 10 && others.size() > 1) {
            entry.type = Joined;
            entry.user1 = takeFrom(others);
        } else if (chance < 20 && hasRoom) {
            entry.type = chance < 16 ? Leave : Exile;
            (entry.type == Leave ? entry.user1 : entry.user2) = others.emplace_back(takeFrom(strangers));
        } else if (chance < 22 && !others.empty()) {
            entry.type = ChangeOwner;
            entry.user1 = takeFrom(others);
            entry.user2 = others.emplace_back(std::exchange(master, entry.user1));
        } else if (chance < 35) {
            entry.type = chance < 28 ? ModifyNotice : ModifyIntroduce;
        } else {
            if (!others.empty() && random.chance(0.9f)) entry.user1 = *random.pick(others);
            if (!visitors.insert(entry.user1).second) continue;
        }
        chronicle.push_back(make<GuildHistory>(entry));
    }
    return chronicle;
}

Shared<GuildLife> newLife(const GuildInfo& guild) {
    Random& random = gameRandom();
    auto life = make<GuildLife>();
    const auto members = guild.guild_members.value_or(std::vector<Shared<GuildMemberInformation>>());
    if (members.empty()) return life; // it has just been founded
    life->chronicle = newChronicle(guild);
    noteVisits(guild, 0, *life);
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
