#pragma once

#include "client/model/UserDataManager.h"
#include "client/records/SocialRecords.h"

namespace game {

// Answers every request of the game on this device, from memory: the game without a server. It keeps the
// state of UserDataManager as the server would, and beside it only what a server knows and the player does
// not.
class UserDataManagerStandalone : public UserDataManager {
public:
    Task<> Initialize() override;

#define REQUEST(...) __VA_ARGS__ override
#include "client/model/Requests.inc"
#undef REQUEST

    // ---- What a server makes: new heroes, items, runes, mails and more ----
    //
    // Each takes the next uid of its kind; uids go on counting while the program runs. Only what is said to
    // be stored becomes the player's. What the tables do not allow raises an error, which ends the request.

    static int64_t HeroID() { return ++lastHeroID; }
    static int64_t ITEM_ID() { return ++lastItemID; }
    static int64_t RUNE_ID() { return ++lastRuneID; }
    static int64_t MailID() { return ++lastMailID; }

    // Heroes (GeneratedHeroes.cpp). The second one is stored, and has its skills still to learn; 0 is any
    // kind, any star rate.
    Shared<CharacterInformation> CreateCharacter(int vnum, int star_rate, int level) const;
    Shared<CharacterInformation> CreateHero(int vnum, int star_rate);
    void SkillLevelUpProcess(int64_t target, const std::vector<int64_t>& materials);

    // The heroes that everybody starts with, all stored (StartingHeroes.cpp)
    void CreateMixHeroes();
    void CreateTranscendenceHero();
    void CreateTranscendenceMon();
    void CreateHeroCostumeTest();

    // Items (GeneratedItems.cpp). The scroll's item has a stat that the player has chosen, and is stored.
    static Shared<NewItemInformation> CreateItemNew(ITEM_SET set_type, ITEM_TYPE itemType, ITEM_GRADE grade,
                                                    int star_rate, int level);
    Shared<NewItemInformation> CreateItemNewWithEquipmentSelectScroll(ITEM_SET set_type, ITEM_TYPE itemType,
                                                                      ITEM_GRADE grade, int star_rate,
                                                                      ITEM_STAT selectedStat, int level);
    static void AddItemLevel(NewItemInformation& itemInfo);

    // Runes (GeneratedRunes.cpp)
    static Shared<RuneInformation> CreateNewRune(RUNE_TYPE runeType, RUNE_GRADE grade, int level);
    static Shared<RuneInformation> CreateNewRuneWithFixedMainStat(RUNE_TYPE runeType, RUNE_GRADE grade,
                                                                  RUNE_STAT selectedStat, int level);
    static void AddRuneLevel(RuneInformation& runeInfo);

    // Rewards (GeneratedRewards.cpp): told in an answer, or given at once
    static void SetRewardInformation(REWARD_TYPE reward, const std::string& value0, const std::string& value1,
                                     RewardInformation& info);
    void CreateReward(REWARD_TYPE type, int value0, int value1);

    // Mails, goods and posts (GeneratedMails.cpp, GeneratedGoods.cpp, GeneratedForum.cpp)
    static Shared<MailInformation> CreateMail(std::string title, std::string msg,
                                              std::optional<std::vector<Shared<RewardInfo>>> rewardList);
    static Shared<MailInformation> CreateFriendshipMail();
    static Shared<ShopItemInformation> MakeShopItemInfo();
    static Shared<ShopItemInformation> MakeRandomShopItemInfo();
    void GenerateTestForumData(int64_t ContentId);

    // What a server knows.
    std::vector<Shared<UserForumData>> TestContentData;
    UserForumInformation TestForumInfo;

    // For tests: every second version check, by chance, asks for an update.
    bool bDemandsUpdates = false;

private:
    static Task<> NotEmulated(std::string name);  // a request that has no answer here yet: ends without its callback
    Task<> WaitForRandom(); // the time that a server would take, with the sign that something runs

    void SetSchedules();

    bool bLogged = false;
    bool bInDungeon = false;              // a battle was entered and not left yet
    ById<FriendInformation> awaitingDict; // who asks to be a friend; absent until they are asked for
    Shared<OrderedMap<int, DateTime>> unlockedPropDungeonInfos = make<OrderedMap<int, DateTime>>(); // until when

    static inline int64_t lastHeroID = 0;
    static inline int64_t lastItemID = 0;
    static inline int64_t lastRuneID = 0;
    static inline int64_t lastMailID = 0;
};

} // namespace game
