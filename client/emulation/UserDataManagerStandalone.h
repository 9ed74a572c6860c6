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

// The game without a server: answers every request on this device, from memory. It changes the state of
// UserDataManager as the server would. What only a server knows is kept by each feature in its own source: see State().
// Nothing outlives the program.
// Each class of client/emulation/requests extends it by the answers to one subject.
class UserDataManagerStandalone : public UserDataManager {
public:
    static UserDataManagerStandalone& AddTo(Object& object); // with the answers to all requests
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

    // Heroes (GeneratedHeroes.cpp). CreateHero also adds the hero to charInfo. It draws the kind or the star rate if
    // it is 0.
    Shared<CharacterInformation> CreateCharacter(int vnum, int star_rate, int level) const;
    Shared<CharacterInformation> CreateHero(int vnum, int star_rate);
    void NoteGrowingHeroes(); // before they gain experience
    void RewardHighestLevels(); // of those who were noted and have reached it
    void SkillLevelUpProcess(int64_t target, const std::vector<int64_t>& materials);

    // The heroes of the rich account; each function adds them to charInfo (StartingHeroes.cpp).
    void CreateMixHeroes();
    void CreateTranscendenceHero();
    void CreateTranscendenceMon();
    void CreateHeroCostumeTest();

    // Items (GeneratedItems.cpp). CreateItemNewWithEquipmentSelectScroll uses the given main stat and adds the item to
    // newItemInfo.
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

    // Rewards (GeneratedRewards.cpp). The first adds a line to an answer, the second gives the reward to the player.
    static void SetRewardInformation(REWARD_TYPE reward, const std::string& value0, const std::string& value1,
                                     RewardInformation& info);
    void CreateReward(REWARD_TYPE type, int value0, int value1);
    // Makes what the lines of a table or a mail promise and gives it to the player, new levels included. Returns all of it
    // as an answer. Throws for vouchers that the player has to choose from, and gives nothing then.
    Shared<RewardInformation> GiveRewards(const std::vector<RewardInfo>& lines);

    // The player has done something that quests may ask for (EmulatedQuest.cpp). `kind` is the stage, hero or other thing
    // that it was done to, as quests name it. For USER_LEVEL the amount is the level itself.
    void CountQuests(QUEST_TYPE type, int amount = 1, int kind = 0);
    // All that quests may ask of a finished battle. The report can be null.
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
    // For tests: what precedes each answer instead of the usual latency. An error refuses the request.
    static inline std::function<Task<>()> latency;

    Shared<Beginning> beginning; // what kind of account it is

    // ---- What a feature remembers of the player ----

    // Made at the first call, with the player if its constructor wants him, and forgotten with the account:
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
    // True at the first call for each kind of record: what an account begins with does not come again when it is used up.
    template <class Record>
    bool IsFirstGift() {
        return !std::exchange(State<Given<Record>>().isGiven, true);
    }

    // ---- After the clock was set back, nothing waits until the later date ----

    // Whether it has been set back by more than a day since it showed this time. Less passes by itself.
    static bool WasSetBack(DateTime last) { return Now().addDays(1) < last; }
    // Whether it is time for what comes every so many hours.
    static bool IsDue(DateTime next, int hours) { return next <= Now() || Now().addHours(hours) < next; }

    // ---- What features ask each other ----

    bool HasWon(int stage) const; // its id
    bool HasCleared(int stage) const; // floors of towers close again
    void RenewQuests(); // those of a former day, week or month
    void RaiseQuestRewards(); // after a new level
    void GainUserExp(int exp); // pays what each new level promises
    void MakeFriends(); // fills friendInfos if it is null
    void HearAskedFriends(); // those who have answered by now
    // Other players in the arena are about as strong as this one. Their heroes and items are in the maps below.
    Shared<Party> MakeArenaOpponentParty(const CharacterInformation* leader = nullptr); // its kind and form count
    std::vector<Shared<CharacterInformation>> StrongestHeroes() const; // of different kinds, at most five
    Shared<Party> ArenaPartyOf(int64_t player); // led by his champion; made at the first call
    // Who somebody is: his name, level, guild and champion. All screens show this, so each player looks the same everywhere.
    Shared<FriendInformation> ProfileOf(int64_t player); // a copy; of anybody
    void Describe(ArenaOpponentInformation& player); // writes the same on his card in the arena
    void MeasureStrangers(); // from now on they are about as far as the player is
    int64_t PlayerNamed(const std::string& name); // a stranger or the member of a guild; 0: there is none
    void RankInArena(ArenaInfomation& standing);
    std::vector<Shared<ArenaOpponentInformation>> LeagueLeaders(); // of the player's tier
    std::vector<ById<FriendInformation>> KnownPlayers() const; // whom the player has met, friends first; some are null
    void Receive(const Shared<MailInformation>& mail); // the mailbox gets a badge
    // What the player has paid for arrives by mail.
    void SendMail(std::string title, std::vector<RewardInfo> rewards);
    // Another player writes a few lines. `title` is the key of the title; that of the letter is the same with _Text.
    void SendLetter(const FriendInformation& from, const std::string& title);
    void CountPurchase(const CProductData& product);

    OrderedMap<int64_t, Shared<Party>> arenaOpponentParty;
    ById<CharacterInformation> arenaOpponentHeroes = make<OrderedMap<int64_t, Shared<CharacterInformation>>>();
    ById<NewItemInformation> arenaOpponentItems = make<OrderedMap<int64_t, Shared<NewItemInformation>>>();
    ById<RuneInformation> arenaOpponentRunes = make<OrderedMap<int64_t, Shared<RuneInformation>>>();

protected:
    Task<> WaitForServer(); // its latency, with the loading indicator
    Task<> WaitForRandom(); // the same for requests of a player: stops them after a logout
    void OpenAccount(); // again after a logout
    void SetSchedules();
    void RefillCosts(); // keys and tickets, for all the time that has passed
    void BeginDay(); // which gives free entries for some dungeons
    void RenewLimits(); // of products that are sold only so often a day, a week or a month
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
