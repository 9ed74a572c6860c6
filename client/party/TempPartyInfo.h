#pragma once

#include <array>

#include "client/records/Party.h"

namespace game {

struct FriendInformation;
struct GuildMemberInformation;

// A party while the player edits it. A slot with a friend or guild member also holds the hero whom that player lends.
struct TempPartyInfo {
    static constexpr int slots = 8;
    static constexpr std::array<int, slots> opened_slots = {1, 3, 0, 2, 4, 5, 6, 7}; // the order in which slots open
    static bool isOpen(int slot, int openSlots);

    int leader = 0; // a slot; -1: no leader
    std::array<Shared<CharacterInformation>, slots> heroesInfo;
    std::array<Shared<FriendInformation>, slots> friendInfo;
    std::array<Shared<GuildMemberInformation>, slots> guildMemberInfo;

    void Clear();
    bool IsFriend(int i) const;
    bool IsGuildMember(int i) const;
    bool IsScenario(int i) const; // a hero whom the stage lends
    bool IsMyHero(int i) const;
    int64_t GetUID(int i) const; // 0 for an empty slot

    // These return the first slot with the given hero, or -1.
    int FindIndex(int64_t uid) const;
    int FindIndexFriend(int64_t id) const; // `id`: the friend's player ID
    int FindIndexMercenary(int64_t id) const;
    int FindIndexScenario(int64_t uid) const;

    // These return the slot, or -1 if there is no room.
    int Add(const Shared<CharacterInformation>& hero, int openSlots = slots);
    int AddFriend(const Shared<FriendInformation>& lender, int openSlots = slots);
    int AddMercenery(const Shared<GuildMemberInformation>& lender, int slot = -1, int openSlots = slots);
    void RemoveAt(int i);
    // If the leader has left, the first hero with a leader skill becomes the leader, or else the first hero.
    void RefreshLeader(int openSlots);

    bool HasLeaderSkill(int i) const;
    int COUNT() const;
    bool HAS_FRIEND() const;
    bool HAS_MERCENERY() const;
    bool IS_SCENARIO_LEADER() const { return leader >= 0 && IsScenario(leader); }
    bool IS_FRIEND_LEADER() const { return leader >= 0 && IsFriend(leader); }
    bool IS_MERCENARY_LEADER() const { return leader >= 0 && IsGuildMember(leader); }
    bool IsSame(const Party& party) const;
    std::array<int64_t, slots> GetPartyIds() const;
};

} // namespace game
