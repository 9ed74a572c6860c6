#pragma once

#include <map>
#include <string>
#include <vector>

#include "client/data/Enumerations.h"
#include "engine/base/OrderedMap.h"

namespace game {

class CharacterInformation;
class NewItemInformation;
class UserDataManagerStandalone;
class UserInfo;
struct CQuestData;
struct FriendInformation;
struct HotTimeInfo;
struct RewardInfo;
struct RewardInformation;
struct WorldDungeonRewardData;

inline constexpr int lastOfFirstAct = 10108; // a stage
inline constexpr int firstWithoutLesson = 10105; // a stage; the lessons end before it

// How an account without a server begins, and how the world treats it. There are two kinds, side by side in Beginnings.cpp:
//
// - The rich one owns some of everything and has cleared every stage, so that the whole game can be looked at.
// - The new one has the story before it: two heroes, one open stage, and the tables decide what it earns.
//
// Emulated requests ask here wherever the two differ.
class Beginning {
public:
    static inline bool startsNew = false; // which kind the next account is; "./play new" sets it
    static Shared<Beginning> Make(UserDataManagerStandalone& player);
    virtual ~Beginning() = default;

    // ---- What the account has. It may log in again later: then the functions keep what it has earned. ----

    virtual Shared<UserInfo> Account() = 0;
    virtual bool HasFinishedLessons() const = 0; // at the first login
    virtual void AddHeroes() = 0;
    virtual std::vector<int64_t> Company() const = 0; // the heroes in the first party of the story
    virtual void AddItems() = 0;
    virtual void AddRunes() = 0;
    virtual void AddWhetstones() = 0;
    virtual void AddCostumes() = 0;
    virtual void AddGems() = 0;
    virtual void AddScrolls() = 0;
    virtual void AddMails() = 0;
    virtual void AddWorldBuffs() = 0;
    virtual void BeginAttendance() = 0;
    virtual bool HasPast() const = 0; // friends, a guild's last week, and finished seasons
    // Notices that open by themselves in the town: the keys of their titles. Their texts have the same ones with _Text.
    virtual std::vector<std::string> News() const = 0;

    // ---- The world ----

    virtual bool HasCleared(int stage) const = 0; // its id
    virtual bool HasFinished(const CQuestData& quest) const = 0; // before the account began
    virtual bool MayAttendToday() const = 0;
    virtual std::vector<Shared<HotTimeInfo>> HotTimes() const = 0;

    // ---- Battles ----

    // What a stage promises when a battle begins, and what the player gets of it and beside it when he has won. The second one
    // has already given it to the player. The table's gold and experience come on top.
    virtual std::vector<Shared<RewardInfo>> Promise(const WorldDungeonRewardData& stage) = 0;
    virtual Shared<RewardInformation> Spoils(const WorldDungeonRewardData& stage, bool isFirstClear) = 0;
    virtual bool IsFirstDefeat() = 0;
    virtual Shared<RewardInformation> ArenaPay(bool hasWon) const = 0;

    // ---- Other players ----

    // Gives a friend or a possible friend the level and the leader that suit this account.
    virtual void MeasureFriend(FriendInformation& other) const = 0;

    // ---- Summons ----

    virtual Shared<CharacterInformation> Summon(SUMMON_TYPE type) = 0; // the hero belongs to the player
    virtual std::map<int, int> SoulStoneSummons() const = 0; // by hero number
};

} // namespace game
