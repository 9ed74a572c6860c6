#include "client/party/TempPartyInfo.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GuildInfo.h"

namespace game {

static bool isScenario(const Shared<CharacterInformation>& hero) {
    return dynamic_cast<const CharacterInformationScenario*>(hero.get());
}

template <class Test>
static int firstSlot(Test test) {
    for (int i = 0; i < TempPartyInfo::slots; i++)
        if (test(i)) return i;
    return -1;
}

static int firstFree(const TempPartyInfo& party, int openSlots) {
    return firstSlot([&](int i) { return TempPartyInfo::isOpen(i, openSlots) && !party.heroesInfo[i]; });
}

bool TempPartyInfo::isOpen(int slot, int openSlots) {
    return std::ranges::find(opened_slots, slot) - opened_slots.begin() < openSlots;
}

void TempPartyInfo::Clear() { *this = {.leader = -1}; }

bool TempPartyInfo::IsFriend(int i) const { return friendInfo[i] != nullptr; }
bool TempPartyInfo::IsGuildMember(int i) const { return guildMemberInfo[i] != nullptr; }
bool TempPartyInfo::IsScenario(int i) const { return isScenario(heroesInfo[i]); }
bool TempPartyInfo::IsMyHero(int i) const {
    return heroesInfo[i] && !IsFriend(i) && !IsScenario(i) && !IsGuildMember(i);
}
int64_t TempPartyInfo::GetUID(int i) const { return i < slots && heroesInfo[i] ? heroesInfo[i]->id : 0; }

int TempPartyInfo::FindIndex(int64_t uid) const {
    return firstSlot([&](int i) { return IsMyHero(i) && heroesInfo[i]->id == uid; });
}
int TempPartyInfo::FindIndexFriend(int64_t id) const {
    return firstSlot([&](int i) { return IsFriend(i) && friendInfo[i]->pzguid == id; });
}
int TempPartyInfo::FindIndexMercenary(int64_t id) const {
    return firstSlot([&](int i) { return IsGuildMember(i) && guildMemberInfo[i]->pzguid == id; });
}
int TempPartyInfo::FindIndexScenario(int64_t uid) const {
    return firstSlot([&](int i) { return IsScenario(i) && heroesInfo[i]->id == uid; });
}

int TempPartyInfo::Add(const Shared<CharacterInformation>& hero, int openSlots) {
    const int slot = hero ? firstFree(*this, openSlots) : -1;
    if (slot >= 0) heroesInfo[slot] = hero;
    return slot;
}

int TempPartyInfo::AddFriend(const Shared<FriendInformation>& lender, int openSlots) {
    const int slot = Add(lender->leaderInfo, openSlots);
    if (slot >= 0) friendInfo[slot] = lender;
    return slot;
}

int TempPartyInfo::AddMercenery(const Shared<GuildMemberInformation>& lender, int slot, int openSlots) {
    if (slot < 0) slot = firstFree(*this, openSlots);
    if (slot < 0 || heroesInfo[slot] || !lender->leaderInfo) return -1;
    heroesInfo[slot] = lender->leaderInfo;
    guildMemberInfo[slot] = lender;
    return slot;
}

void TempPartyInfo::RemoveAt(int i) {
    if (i < 0 || i >= slots) return;
    heroesInfo[i] = nullptr;
    friendInfo[i] = nullptr;
    guildMemberInfo[i] = nullptr;
}

void TempPartyInfo::RefreshLeader(int openSlots) {
    if (leader >= 0 && heroesInfo[leader]) return;
    leader = firstSlot([&](int i) { return isOpen(i, openSlots) && heroesInfo[i] && heroesInfo[i]->leader_level > 0; });
    if (leader < 0) leader = firstSlot([&](int i) { return isOpen(i, openSlots) && heroesInfo[i]; });
}

bool TempPartyInfo::HasLeaderSkill(int i) const {
    return heroesInfo[i] && GameDataTable::Instance().GetLeaderSkill(heroesInfo[i]->vnum);
}

int TempPartyInfo::COUNT() const {
    return static_cast<int>(std::ranges::count_if(heroesInfo, [](auto& hero) { return hero != nullptr; }));
}
bool TempPartyInfo::HAS_FRIEND() const {
    return firstSlot([&](int i) { return IsFriend(i); }) >= 0;
}
bool TempPartyInfo::HAS_MERCENERY() const {
    return firstSlot([&](int i) { return IsGuildMember(i); }) >= 0;
}

std::array<int64_t, TempPartyInfo::slots> TempPartyInfo::GetPartyIds() const {
    std::array<int64_t, slots> ids;
    for (int i = 0; i < slots; i++) ids[i] = GetUID(i);
    return ids;
}
bool TempPartyInfo::IsSame(const Party& party) const {
    return leader == party.leader && GetPartyIds() == party.GetPartySlotArr();
}

} // namespace game
