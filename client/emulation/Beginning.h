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

// What an account owns at the start in a game without a server, and what its battles, summons and events bring. There
// are two kinds of accounts (Beginnings.cpp):
//
// - RichAccount owns some of everything and has cleared every stage, so that all screens can be tried out.
// - NewAccount is at the beginning of the story: it has two heroes and one open stage.
//
// The emulated requests call this class wherever the two kinds differ.
class Beginning {
public:
    static inline bool startsNew = false; // whether the next account is a NewAccount; "./play new" sets it
    static Shared<Beginning> Make(UserDataManagerStandalone& player);
    virtual ~Beginning() = default;

    // ---- What the account begins with. Some functions run at each login, and keep what the player has earned. ----

    virtual Shared<UserInfo> Account() = 0;
    virtual bool HasFinishedTutorial() const = 0;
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
    // Whether the account begins as if it had been played for weeks: with friends, rankings and rewards.
    virtual bool HasPast() const = 0;
    // Returns the notices that open by themselves in the town, each as the text key of its title. The key of its
    // message is the title's key plus "_Text".
    virtual std::vector<std::string> News() const = 0;

    // ---- The world ----

    virtual bool HasCleared(int stage) const = 0; // always true for a RichAccount
    virtual bool HasFinished(const CQuestData& quest) const = 0; // whether the quest is completed from the start
    virtual bool MayAttendToday() const = 0;
    virtual std::vector<Shared<HotTimeInfo>> HotTimes() const = 0;

    // ---- Battles ----

    // Draws the rewards of a battle when it begins.
    virtual std::vector<Shared<RewardInfo>> Promise(const WorldDungeonRewardData& stage) = 0;
    // Called after a victory. Gives the player the rewards that Promise has drawn and the gifts for a first victory,
    // and returns both. The caller adds the stage's own gold and experience.
    virtual Shared<RewardInformation> Spoils(const WorldDungeonRewardData& stage, bool isFirstClear) = 0;
    virtual bool IsFirstDefeat() = 0;
    virtual Shared<RewardInformation> ArenaPay(bool hasWon) const = 0;

    // ---- Other players ----

    // Adapts the levels of another player and of his leading hero to this player's. RichAccount changes neither.
    virtual void MeasureFriend(FriendInformation& other) const = 0;

    // ---- Summons ----

    virtual Shared<CharacterInformation> Summon(SUMMON_TYPE type) = 0; // also adds the hero to charInfo
    virtual std::map<int, int> SoulStoneSummons() const = 0; // by vnum: how often the player has summoned each hero
};

} // namespace game
