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

inline constexpr int lastOfFirstAct = 10108; // stage 1-8
inline constexpr int lastProtectedStage = 10105; // stage 1-5: once it is won, the player's heroes can die in battles

// How an account without a server begins, and how the world treats it. There are two kinds, side by side in
// Beginnings.cpp:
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

    // ---- What the account begins with. Later logins call some of this again, which keeps what was earned since. ----

    virtual Shared<UserInfo> Account() = 0;
    virtual bool HasFinishedTutorial() const = 0; // the value of bTutorialEnd after the first login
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
    virtual bool HasPast() const = 0; // whether it begins as if played for weeks: with friends, rankings and rewards
    // Keys of the titles of notices that open by themselves in the town. A notice's text has the same key with _Text.
    virtual std::vector<std::string> News() const = 0;

    // ---- The world ----

    virtual bool HasCleared(int stage) const = 0; // whether the stage with this id is cleared
    virtual bool HasFinished(const CQuestData& quest) const = 0; // whether it is completed from the start
    virtual bool MayAttendToday() const = 0;
    virtual std::vector<Shared<HotTimeInfo>> HotTimes() const = 0;

    // ---- Battles ----

    // Promise draws what a battle will bring, when it begins. After a victory, Spoils gives it to the player, with the
    // gifts for a first victory, and returns all. The request itself pays the gold and experience of the stage's row.
    virtual std::vector<Shared<RewardInfo>> Promise(const WorldDungeonRewardData& stage) = 0;
    virtual Shared<RewardInformation> Spoils(const WorldDungeonRewardData& stage, bool isFirstClear) = 0;
    virtual bool IsFirstDefeat() = 0;
    virtual Shared<RewardInformation> ArenaPay(bool hasWon) const = 0;

    // ---- Other players ----

    // Adapts the levels of another player and of his leader to this player's. The rich account leaves them alone.
    virtual void MeasureFriend(FriendInformation& other) const = 0;

    // ---- Summons ----

    virtual Shared<CharacterInformation> Summon(SUMMON_TYPE type) = 0; // the hero is in charInfo already
    virtual std::map<int, int> SoulStoneSummons() const = 0; // by hero number: how often each was summoned
};

} // namespace game
