#pragma once

#include <set>
#include <string>
#include <vector>

#include "client/battle/entry/EnterStageScript.h"
#include "client/data/Stages.h"
#include "client/model/PartyScreen.h"
#include "client/party/TempPartyInfo.h"
#include "engine/core/Event.h"
#include "engine/core/Task.h"

namespace engine {
class Button;
class Label;
class Localized;
class Sprite;
class TextureWidget;
class Toggle;
} // namespace engine

namespace game {

class CharacterInformationScenario;
class HeroInventoryDoc;
class HeroSlot;
class ResultScript;
struct PartyRules;

// The party screen, where the player chooses his heroes for a battle. He edits copies of his saved parties; entering
// the battle saves the shown party.
class PartyScript : public Component {
public:
    using EnterFunc = PartyScreen::EnterFunc;
    using TempPartyInfo = game::TempPartyInfo;
    MEMBER_ENUM(HERO_MODE, HEROES, FRIENDS, MERCENARY);
    static constexpr int MAX_SLOT = TempPartyInfo::slots;
    static constexpr int guildMemberSlot = 4; // the slot for a guild member's hero in a guild raid

    // Sets up the screen for a stage. Can be called again for another stage.
    void Initialize(const PartyScreen::Request& request);
    void BringToFront();
    bool bAutoReady = false; // true: everything is loaded, and OnEnterDungeon may be called

    static int SavedPartyIndex(PARTY_TYPE type, int act); // the tab that the screen selects when it opens
    static bool CheckSameFamily(int vnum, int other);
    // Returns a new loader for one battle, or null if neither the lobby nor a battle is open.
    static EnterStageScript* MakeLoader();

    // ---- What the template sets ----

    Ref<Object> waiting; // covers the screen and takes all touches if the saved party enters the battle at once
    Ref<Object> background;
    Ref<Object> partyMainContainer, BattleEnterContainer, ArenaPartySaveContainer, ActivePartyButtonContainer,
        BattleWorldBossContainer, PartySlotContainer, PartySlotContainerForGuildArena, PartySlotContainerForWorldBoss;
    Ref<Object> keyEnterObject, arenaEnterObject, goldenTicketEnterObject, adventEnterObject; // prices
    Ref<Label> keyEnterLabel, arenaEnterLabel, goldenTicketEnterLabel, adventEnterLabel;
    Ref<Label> raidEnterLabel, guildWarBattleEnterLabel; // shown instead of a price, for example "Free"
    Ref<Label> enterPropType; // for example "Heroes of water only"
    Ref<Object> enterButton, continueButton, oppenentDeckButton;
    Ref<Button> WorldBossEnterButton;
    Ref<Object> WorldBossBigBackSprite;
    Ref<Label> title, ownCost; // ownCost: how many keys or tickets the player has
    Ref<Sprite> ownCostIcon;

    std::vector<Ref<HeroSlot>> partyMembers, partyMembersForGuildArena, partyMembersForWorldBoss; // by slot
    std::vector<Ref<Object>> leaderMarker, leaderMarkerForGuildArena, leaderMarkerForWorldBoss, lockMarker;
    Ref<HeroSlot> mercenaryMember; // shows the hero whom a guild member lends
    Ref<Object> mercenaryLeaderButton;
    Ref<Label> mercenaryPartyInfoLabel;
    Ref<Toggle> myLeaderToggle;
    Ref<Toggle> leaderButton; // on: the next touch of a slot chooses the leader
    std::vector<Ref<Toggle>> partyIndex;
    Ref<Object> leaderContainer;
    Ref<TextureWidget> leaderSkillIcon;
    Ref<Label> leaderSkillName, leaderSkillDesc;
    Ref<Object> guestButton;
    Ref<Label> guestName;
    Ref<Label> strength; // the party's strength, and a warning if the enemies are strong

    Ref<HeroInventoryDoc> heroInv;
    Ref<Localized> nobodyText; // shown in an empty list of heroes
    Ref<Toggle> myHeroesToggle, friendsToggle, mercenaryToggle;
    Ref<Object> favoriteMenuPanel;
    std::vector<Ref<Object>> favoriteLocks;
    Ref<Label> favoriteMenuLabel;

    Ref<Object> autoBattleButton, autoBattleDisable, autoBattlePopup;
    std::vector<Ref<Toggle>> autoMenus; // named after their settings, for example Stop_BattleFail

    // ---- What the buttons call ----

    void OnBackButton();
    void OnEnterDungeon();
    void OnCancelEnterStage(); // called if the battle does not begin: sets up the screen again
    void SaveArenaDefenceDeck();
    void OnArenaOppenentDeck();

    void OnSelectParty(Toggle* tab); // tabs are named like Party_0
    void OnPartySlotClick(HeroSlot* card);
    void OnLeaderBtn(Toggle* toggle);
    void OnMyLeaderToggle(Toggle* toggle);
    void OnMercenaryToggle(Toggle* toggle);
    void OnMercenaryLeaderView();
    void OnGuest(); // adds the hero whom guestButton names
    void OnStrongest(Button* button); // fills the shown party with the player's best heroes

    void OnHeroInventorySlotClick(HeroSlot* card);
    void OnMyToggle(Toggle* toggle);
    void OnFriends(Toggle* toggle);
    void OnMercenarys(Toggle* toggle);
    void OnFavoriteMenu();
    void OnNoFavorite();
    void OnFavoriteSelect(Button* button); // the buttons are named like Set_Favourite_3
    void OnRefreshHeroes();

    void OnAutoBattlePanel();
    void CloseAutoBattlePanel();
    void OnAutoBattleEnter();
    void OnBattleFail(Toggle* toggle);
    void OnChapterFinish(Toggle* toggle);
    void OnHeroMaxLevel(Toggle* toggle);
    void OnKeyNotEnough(Toggle* toggle);
    void OnRetryAfter20MinElapsed(Toggle* toggle);
    void OnPopupIgnore(Toggle* toggle);
    void OnAutoDisableToolTip();

    void onEnabled() override;
    void onDisabled() override;
    void onFrame() override;

    // ---- Public only for tests ----

    int stage = 0;
    WorldDungeonRewardData currentInfo; // the stage's row in the tables
    OrderedMap<int, TempPartyInfo> temp_parties; // edited copies of the saved parties; the key is the number of the tab
    // Guests: heroes whom this stage lends to the player for free.
    std::vector<Shared<CharacterInformationScenario>> scenarioHeroes;
    Shared<CharacterInformationScenario> arriving; // the guest who joins when the player has made room; else null
    std::set<int> banned_vnums; // characterOf() of the heroes who are banned from this battle

    int LastActivePartyIndex() const; // the selected tab, which is remembered for each kind of battle
    bool bEnterDungeon() const { return _bEnterDungeon; }
    void setbEnterDungeon(bool on); // true disables the button that enters the battle
    void InitTempParties(); // loads the saved parties again, without the player's changes
    void RefreshPartySlots();
    const std::vector<Ref<HeroSlot>>& GetPartySlots() const;
    bool CheckDuplicateHero(const HeroSlot& card) const;

private: // Each heading names the source of its functions.
    // ---- Opening and leaving (PartyScript.cpp) ----

    PartyScreen::Request openedFor; // the last request, to set up the screen again if the battle does not begin
    WORLD_TYPE world{};
    int act = 0;
    DUNGEON_DIFFICULTY difficult{};
    EnterFunc enterDelegate;
    bool bNoCost = false;
    bool bIgnoreFriendScenario = false;
    bool m_bInitialized = false; // everything is loaded, and the buttons work
    bool _bEnterDungeon = false;
    int chosenTab = -1; // the tab that the player has selected on this screen; -1: none yet
    Running<> setUp;

    Task<> InitializeProcess(bool bIgnoreAutoBattle);
    Task<bool> LogIn();
    Task<> Fetch();
    Task<> FetchDefenceDecks();
    Task<> FetchGuests();
    void Fill(TempPartyInfo& party, const Party& saved) const;
    void ShowTitle();
    void ShowPrice();
    void ShowOwnCost();
    void ShowSlots();
    void ShowForPartyType();
    PARTY_TYPE CurrentPartyType() const;
    bool IsWorldBoss() const;
    bool IsRaid() const; // a guild raid or its practice, where a guild member lends the fifth hero
    void setLastActivePartyIndex(int index);
    Task<> CheckBack();
    void Back();

    // ---- The shown party (PartyDisplay.cpp) ----

    bool bMercenaryLeader = false; // true: shows the leader skill of the hero whom a guild member lends

    TempPartyInfo* ShownParty(); // null until the parties are loaded
    Task<> ChangeActivePartySlot(int partyIndex);
    void UpdateSlots(int partyIndex); // also removes heroes from slots that this battle does not use
    void ShowSlot(HeroSlot& card, const TempPartyInfo& party, int slot);
    void ShowStrength(const TempPartyInfo& party);
    void LeaderUpdate();
    void StartUpdateLeaderSkillDisplay(const HeroSlot* slot);
    void UpdateMercenaryLeaderButton();
    bool IsDeckAmount(int n) const; // whether parties for this battle have n slots
    const std::vector<Ref<Object>>& GetLeaderMarkers() const;

    // ---- Editing the shown party (PartyEditing.cpp) ----

    Shared<std::vector<int64_t>> ignore_uids;
    std::set<int> used_vnums; // characterOf() of the heroes who fight in another party
    bool bUpdatedDisableHeroes = false;

    PartyRules Rules() const;
    bool MayStay(const TempPartyInfo& party, int slot) const;
    bool MayJoin(const TempPartyInfo& party, const HeroSlot& card) const;
    int Join(TempPartyInfo& party, const HeroSlot& card) const;
    bool CanAnyoneJoin(const TempPartyInfo& party) const;
    void UpdateNextSlot();
    bool CheckBannedHero(const CharacterInformation& hero) const;
    bool CheckUsedHero(const CharacterInformation& hero) const;
    bool CheckCulvertBannedHero(const CharacterInformation& hero) const; // whether the dungeon bans the hero's element

    void ProposeParties();
    void FillFreeSlots(TempPartyInfo& party) const;
    void TakeStrongest(TempPartyInfo& party) const;
    std::vector<Shared<CharacterInformationScenario>> WaitingGuests(const TempPartyInfo& party) const;
    Shared<CharacterInformationScenario> HelpfulGuest(const TempPartyInfo& party) const;
    Shared<CharacterInformation> SuggestedHero(const TempPartyInfo& party) const;
    void ShowGuest(const TempPartyInfo& party);
    bool MayReplace(const TempPartyInfo& party, int slot, const CharacterInformation& guest) const;
    std::vector<int> ReplaceableSlots(const CharacterInformation& guest, const TempPartyInfo& party) const;
    void AddGuest(TempPartyInfo& party, const Shared<CharacterInformationScenario>& guest);
    void AddArriving(TempPartyInfo& party);
    TempPartyInfo WithoutGuests(TempPartyInfo party) const;

    void SetUsedHeroesByCharacter(const std::vector<int>& vnums);
    void SetUsedHeroesByCharacter(int vnum); // adds one hero
    void SetUsedHeroesByCharacterRemove(int vnum);
    std::vector<int> GetUsedVnums() const;
    void SetBannedHeroesByCharacter(const std::vector<int>& vnums);
    void UpdateDisableHeroes(); // fills used_vnums if each hero can fight in only one party
    std::vector<int> GetWorldBossUsedHero(int partyIndex) const; // heroes in the other two parties
    void CurrentPartyHeroDisableFree(int partyIndex);

    // ---- The list of heroes (PartyHeroList.cpp) ----

    HERO_MODE currentMode{};
    int FristShowMyToggleCount = 0;

    void SetMode(HERO_MODE mode);
    static HERO_MODE ListContaining(const TempPartyInfo& party, int slot); // the list with this slot's hero
    void SetMyHeroes(int setIndex); // lists a set of favourites; -1: all heroes
    void RefreshMyHeroSlots(std::vector<Shared<CharacterInformation>> heroes);
    void MarkHeroesElsewhere();
    void BanOtherElements();
    void UpdateHeroInventorySlotSelectMarker();
    Task<> FriendsProcess();
    Task<> MercenarysProcess();
    void ListLenders(const std::vector<Shared<FriendInformation>>& lenders);
    void RefreshFriendSlots(const std::vector<Shared<FriendInformation>>& friends);
    void RefreshGuildmemberSlots(const std::vector<Shared<FriendInformation>>& members);

    // ---- Entering the battle (PartyBattle.cpp) ----

    Task<> EnterOrShow();
    Task<> EnterWithoutGuest();
    Task<> StartEnterDungeon();
    Task<bool> EnterWorldBossProcess(); // in PartyWorldBoss.cpp
    SLOT_TYPE FullInventory() const; // an inventory without room for rewards, or NONE
    Task<bool> CanPay();
    Task<> BuyEntries();
    Task<bool> IsRaidFree(TempPartyInfo party);
    BattleEntry NewEntry() const;
    BattleEntry EntryOf(const TempPartyInfo& party) const;
    void HandOver(BattleEntry entry);
    bool HasStoryBefore() const;
    void PlayStory(BattleEntry entry);

    // ---- Other screens (PartyRoads.cpp) ----

    Task<> CheckInventoryFull();
    void GoToInventory();
    void GoToInventory(ResultScript& result);
    static EnterStageScript* LoaderOfBattle();
    static void CloseBattleMenu();

    // ---- Battles that repeat themselves (PartyRepeat.cpp) ----

    Task<> StartAutoBattleEnter();
    void Initialize_AutoToggle();

    // ---- Defence parties (PartyDecks.cpp) ----

    Task<> ProcessSaveArenaDeck();
    Task<> ProcessSaveGuildArenaDeck();
};

} // namespace game
