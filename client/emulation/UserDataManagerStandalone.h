#pragma once

#include <functional>
#include <map>
#include <memory>
#include <type_traits>
#include <typeindex>
#include <utility>

#include "client/model/UserDataManager.h"
#include "client/records/FriendInformation.h"
#include "client/records/SocialRecords.h"

namespace game {

struct ArenaOpponentInformation;
class Beginning;
struct CProductData;
struct RewardInformation;
struct ShopItemInformation;
struct UserPlayData;
struct WorldDungeonRewardData;

// The game without a server: answers every request on this device, from memory. It changes the data of UserDataManager
// as the server would. Other data that only a server would know is stored by the feature that needs it: see State().
// All data is lost when the program ends. Each class of client/emulation/requests adds the answers to one group of
// requests.
class UserDataManagerStandalone : public UserDataManager {
public:
    static UserDataManagerStandalone& AddTo(Object& object); // adds the component that answers all requests
    UserDataManagerStandalone();
    Task<> Initialize() override;
    void ClearWorldInfo_Logout() override; // keeps the account for the next login
    void onFrame() override;

    // ---- Generators: heroes, items, runes, mails and more ----
    //
    // Each new record gets the next uid of its kind. The counters belong to the class and are never reset.
    // A generator throws an error if the tables have no row for the record; the error ends the request.

    static int64_t HeroID() { return ++heroIDGenerator; }
    static int64_t ITEM_ID() { return ++itemIDGenerator; }
    static int64_t RUNE_ID() { return ++runeIDGenerator; }
    static int64_t MailID() { return ++mailIDGenerator; }

    // Heroes (GeneratedHeroes.cpp). CreateHero also adds the hero to charInfo. If `vnum` or `star_rate` is 0, it is
    // drawn at random.
    Shared<CharacterInformation> CreateCharacter(int vnum, int star_rate, int level) const;
    Shared<CharacterInformation> CreateHero(int vnum, int star_rate);
    // Call NoteGrowingHeroes before heroes gain experience, and RewardHighestLevels afterwards: it sends crystals for
    // each hero who has just reached his highest level.
    void NoteGrowingHeroes();
    void RewardHighestLevels();
    void SkillLevelUpProcess(int64_t target, const std::vector<int64_t>& materials);

    // The heroes of the account that has some of everything (RichAccount). Each function adds some to charInfo
    // (StartingHeroes.cpp).
    void CreateMixHeroes();
    void CreateTranscendenceHero();
    void CreateTranscendenceMon();
    void CreateHeroCostumeTest();

    // Items (GeneratedItems.cpp). CreateItemNewWithEquipmentSelectScroll creates an item with a stat that the player
    // has chosen, and adds it to newItemInfo.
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

    // Rewards (GeneratedRewards.cpp). SetRewardInformation only writes a reward into the record `info`. CreateReward
    // gives a reward to the player.
    static void SetRewardInformation(REWARD_TYPE reward, const std::string& value0, const std::string& value1,
                                     RewardInformation& info);
    void CreateReward(REWARD_TYPE type, int value0, int value1);
    // Gives the player the rewards of `lines` and returns them in one record. If he reaches new levels, he also gets
    // their rewards, which are not in the record. If he has to choose a reward, throws and gives nothing.
    Shared<RewardInformation> GiveRewards(const std::vector<RewardInfo>& lines);

    // Counts something that the player has done, for all quests that need it (EmulatedQuest.cpp). `kind` is the id that
    // quests use for the stage, hero or other thing. For USER_LEVEL, the amount is the level itself.
    void CountQuests(QUEST_TYPE type, int amount = 1, int kind = 0);
    // Counts everything in a finished battle that quests need. `report` can be null.
    void CountBattle(const WorldDungeonRewardData& stage, bool hasWon, const UserPlayData* report, int gold);

    // Mails, goods and posts (GeneratedMails.cpp, GeneratedGoods.cpp, GeneratedForum.cpp)
    static Shared<MailInformation> CreateMail(std::string title, std::string msg,
                                              std::optional<std::vector<Shared<RewardInfo>>> rewardList);
    static Shared<MailInformation> CreateFriendshipMail();
    static Shared<ShopItemInformation> MakeShopItemInfo();
    static Shared<ShopItemInformation> MakeRandomShopItemInfo();
    void GenerateTestForumData(int64_t ContentId);
    void ShowForum(int64_t board);

    std::vector<Shared<UserForumData>> TestContentData; // the posts of the test forum
    UserForumInformation TestForumInfo;

    bool bDemandsUpdates = false; // for tests: half of the version checks ask for an update
    // For tests: replaces the usual latency before each answer. If it throws, the request is refused.
    static inline std::function<Task<>()> latency;

    Shared<Beginning> beginning; // RichAccount, which begins with some of everything, or NewAccount

    // ---- Data that a feature stores for the player ----

    // Returns a feature's data of type T, which exists until the account is deleted. The first call creates the data,
    // with the player as argument if the constructor of T takes one. Example:
    //
    //     struct Store { // in the source of the feature
    //         int openPlaces = 3;
    //     };
    //     State<Store>().openPlaces++;
    template <class T>
    T& State() const {
        auto& state = states[typeid(T)];
        if (!state) {
            if constexpr (std::is_constructible_v<T, UserDataManagerStandalone&>)
                state = std::make_shared<T>(const_cast<UserDataManagerStandalone&>(*this));
            else state = std::make_shared<T>();
        }
        return *static_cast<T*>(state.get());
    }
    template <class T>
    bool HasState() const {
        return states.contains(typeid(T));
    }
    // Returns true only at the first call for each `Record`. Requests use it so that an account gets its first things
    // only once, even if the player has used them up since.
    template <class Record>
    bool IsFirstGift() {
        return !std::exchange(State<Given<Record>>().isGiven, true);
    }

    // ---- If the clock was set back, nothing waits until the old date comes again ----

    // Whether the clock was set back by more than a day since it showed `last`. Smaller changes are ignored, since the
    // clock soon reaches `last` again.
    static bool WasSetBack(DateTime last) { return Now().addDays(1) < last; }
    // Whether something that comes every `hours` hours is due; `next` is the planned time. Also true if the clock was
    // set back.
    static bool IsDue(DateTime next, int hours) { return next <= Now() || Now().addHours(hours) < next; }

    // ---- Functions that other features call ----

    // Whether the player has won the stage with this id in a battle.
    bool HasWon(int stage) const;
    // Whether the stage is cleared. For floors of towers, only victories of this week count. A RichAccount has cleared
    // all other stages from the start.
    bool HasCleared(int stage) const;
    void RenewQuests(); // replaces the quests of a past day, week or month
    void RaiseQuestRewards(); // adapts the gold of daily quests to the player's new level
    void GainUserExp(int exp); // also gives the rewards for new levels
    void MakeFriends(); // fills friendInfos if it is null
    void HearAskedFriends(); // handles friend requests that were answered, and hearts that have arrived
    // Creates an arena party for a made-up opponent, about as strong as the player's best heroes. Its leader is a hero
    // like `leader`, or any hero if `leader` is null. The heroes are added to arenaOpponentHeroes.
    Shared<Party> MakeArenaOpponentParty(const CharacterInformation* leader = nullptr);
    std::vector<Shared<CharacterInformation>> StrongestHeroes() const; // at most five, of different kinds
    Shared<Party> ArenaPartyOf(int64_t player); // led by his champion (the hero whom others see)
    // Returns name, level, guild and champion of any player. All screens show these, so a player looks the same
    // everywhere.
    Shared<FriendInformation> ProfileOf(int64_t player); // a copy
    void Describe(ArenaOpponentInformation& player); // writes the player's profile into his record for the arena
    void MeasureStrangers(); // from now on, made-up players have about the player's present level
    int64_t PlayerNamed(const std::string& name); // the account of a made-up player with this name; 0: there is none
    void RankInArena(ArenaInfomation& standing);
    std::vector<Shared<ArenaOpponentInformation>> LeagueLeaders(); // the best players in the player's tier of the arena
    // Returns the player's friends and, in further lists, other players whom he knows. Lists can be null.
    std::vector<ById<FriendInformation>> KnownPlayers() const;
    void Receive(const Shared<MailInformation>& mail); // adds the mail at the top of the mailbox and shows a badge
    void SendMail(std::string title, std::vector<RewardInfo> rewards);
    // Sends a letter from another player. `title` is a text key; the message has the key `title` + "_Text".
    void SendLetter(const FriendInformation& from, const std::string& title);
    void CountPurchase(const CProductData& product);

    OrderedMap<int64_t, Shared<Party>> arenaOpponentParty;
    ById<CharacterInformation> arenaOpponentHeroes = make<OrderedMap<int64_t, Shared<CharacterInformation>>>();
    ById<NewItemInformation> arenaOpponentItems = make<OrderedMap<int64_t, Shared<NewItemInformation>>>();
    ById<RuneInformation> arenaOpponentRunes = make<OrderedMap<int64_t, Shared<RuneInformation>>>();

protected:
    Task<> WaitForServer(); // waits as if for a server's answer, and shows the loading indicator
    Task<> WaitForRandom(); // like WaitForServer, but stops the request if the player has logged out
    void OpenAccount(); // restores the account at the login after a logout
    void SetSchedules();
    void RefillCosts(); // adds the keys and tickets that refill with time
    void BeginDay(); // has an effect only at the first call of each day
    void RenewLimits(); // lets the player buy products again that are limited to a few a day, week or month
    void Deliver(PRODUCT_TYPE type, int amount);

    template <class Record>
    struct Given {
        bool isGiven = false;
    };

    bool bLogged = false;
    std::optional<PlayerData> loggedOut; // the account, between a logout and the next login
    mutable std::map<std::type_index, std::shared_ptr<void>> states;

    static inline int64_t heroIDGenerator = 0;
    static inline int64_t itemIDGenerator = 0;
    static inline int64_t runeIDGenerator = 0;
    static inline int64_t mailIDGenerator = 0;
};

} // namespace game
