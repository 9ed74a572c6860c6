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

// The screen between a stage and its battle. The player edits a copy of each saved party; entering saves the shown one.
// One source for each heading.
class PartyScript : public Component {
public:
    using EnterFunc = PartyScreen::EnterFunc;
    using TempPartyInfo = game::TempPartyInfo;
    MEMBER_ENUM(HERO_MODE, HEROES, FRIENDS, MERCENARY);
    static constexpr int MAX_SLOT = TempPartyInfo::slots;
    static constexpr int guildMemberSlot = 4; // in a guild raid

    // ---- Opening and leaving (PartyScript.cpp) ----

    // The same screen can be opened again for another stage.
    void Initialize(const PartyScreen::Request& request);
    void BringToFront();
    PARTY_TYPE CurrentPartyType() const;
    int LastActivePartyIndex() const; // the tab, which is remembered for each kind of battle
    static int SavedPartyIndex(PARTY_TYPE type, int act); // the one that it opens with
    void setLastActivePartyIndex(int index);
    bool bEnterDungeon() const { return _bEnterDungeon; }
    void setbEnterDungeon(bool on); // the enter button is off meanwhile
    void InitTempParties(); // drops what the player has edited
    void OnBackButton();
    Task<> CheckBack();
    void Back();
    void onEnabled() override;
    void onDisabled() override;
    void onFrame() override;

    Ref<Object> waiting; // takes all touches while it sets out by itself
    Ref<Object> background; // also while everything is fetched, if the screen will surely be shown
    Ref<Object> partyMainContainer, BattleEnterContainer, ArenaPartySaveContainer, ActivePartyButtonContainer,
        BattleWorldBossContainer, PartySlotContainer, PartySlotContainerForGuildArena, PartySlotContainerForWorldBoss;
    Ref<Object> keyEnterObject, arenaEnterObject, goldenTicketEnterObject, adventEnterObject; // prices
    Ref<Label> keyEnterLabel, arenaEnterLabel, goldenTicketEnterLabel, adventEnterLabel;
    Ref<Label> raidEnterLabel, guildWarBattleEnterLabel; // what stands in the price's place
    Ref<Label> enterPropType; // the rule of the dungeon
    Ref<Object> enterButton, continueButton, oppenentDeckButton;
    Ref<Button> WorldBossEnterButton;
    Ref<Object> WorldBossBigBackSprite;
    Ref<Label> title, ownCost; // what the player has of the price
    Ref<Sprite> ownCostIcon;

    WORLD_TYPE world{}; // the stage, as in the request
    int act = 0, stage = 0;
    DUNGEON_DIFFICULTY difficult{};
    WorldDungeonRewardData currentInfo; // its row
    EnterFunc enterDelegate;
    bool bNoCost = false;
    bool bIgnoreFriendScenario = false;
    bool m_bInitialized = false; // the tabs work
    bool bAutoReady = false; // a battle that repeats itself may begin
    std::vector<Shared<CharacterInformationScenario>> scenarioHeroes; // guests of the story
    Shared<CharacterInformationScenario> arriving; // one of them, who joins when the player has made room for him

    // ---- The shown party (PartyDisplay.cpp) ----

    void OnSelectParty(Toggle* tab); // named like Party_0
    Task<> ChangeActivePartySlot(int partyIndex);
    void UpdateSlots(int partyIndex); // empties closed slots
    void RefreshPartySlots();
    void LeaderUpdate();
    void StartUpdateLeaderSkillDisplay(const HeroSlot* slot);
    void UpdateMercenaryLeaderButton();
    void OnMyLeaderToggle(Toggle* toggle);
    void OnMercenaryToggle(Toggle* toggle);
    void OnMercenaryLeaderView();
    bool IsDeckAmount(int n) const; // whether parties of this kind have 4, 5 or 6 places
    const std::vector<Ref<HeroSlot>>& GetPartySlots() const;
    const std::vector<Ref<Object>>& GetLeaderMarkers() const;

    OrderedMap<int, TempPartyInfo> temp_parties; // by tab
    std::vector<Ref<HeroSlot>> partyMembers, partyMembersForGuildArena, partyMembersForWorldBoss; // by slot
    std::vector<Ref<Object>> leaderMarker, leaderMarkerForGuildArena, leaderMarkerForWorldBoss, lockMarker;
    Ref<HeroSlot> mercenaryMember; // a guild member's hero
    Ref<Object> mercenaryLeaderButton;
    Ref<Label> mercenaryPartyInfoLabel;
    bool bMercenaryLeader = false; // the guild member's leader skill is shown
    Ref<Toggle> myLeaderToggle;
    std::vector<Ref<Toggle>> partyIndex;
    Ref<Object> leaderContainer;
    Ref<TextureWidget> leaderSkillIcon;
    Ref<Label> leaderSkillName, leaderSkillDesc;
    Ref<Object> guestButton;
    Ref<Label> guestName;
    Ref<Localized> nobodyText; // of an empty list
    Ref<Label> strength; // of the party, and of the enemies

    // ---- Editing it (PartyEditing.cpp) ----

    void OnHeroInventorySlotClick(HeroSlot* card);
    void OnPartySlotClick(HeroSlot* card);
    void OnLeaderBtn(Toggle* toggle);
    void OnGuest(); // takes whom guestButton names
    void OnStrongest(Button* button); // fills the shown party with the player's best heroes
    bool CanAnyoneJoin(const TempPartyInfo& party) const; // of the player's own heroes and the guests of the story
    void UpdateNextSlot();
    bool CheckDuplicateHero(const HeroSlot& card) const;
    static bool CheckSameFamily(int vnum, int other);
    bool CheckBannedHero(const CharacterInformation& hero) const;
    bool CheckUsedHero(const CharacterInformation& hero) const;
    bool CheckCulvertBannedHero(const CharacterInformation& hero) const; // has not the element of the dungeon

    void SetUsedHeroesByCharacter(const std::vector<int>& vnums);
    void SetUsedHeroesByCharacter(int vnum); // one more
    void SetUsedHeroesByCharacterRemove(int vnum);
    std::vector<int> GetUsedVnums() const;
    void SetBannedHeroesByCharacter(const std::vector<int>& vnums);
    void UpdateDisableHeroes(); // who fights in the other parties of the same war
    std::vector<int> GetWorldBossUsedHero(int partyIndex) const; // by the other two parties
    void CurrentPartyHeroDisableFree(int partyIndex);

    Ref<Toggle> leaderButton; // on: the next touch of a slot chooses the leader
    Shared<std::vector<int64_t>> ignore_uids;
    std::set<int> used_vnums, banned_vnums; // hero numbers without the last two digits
    bool bUpdatedDisableHeroes = false;

    // ---- The list of heroes (PartyHeroList.cpp) ----

    void OnMyToggle(Toggle* toggle);
    void OnFriends(Toggle* toggle);
    void OnMercenarys(Toggle* toggle);
    Task<> FriendsProcess();
    Task<> MercenarysProcess();
    void OnFavoriteMenu();
    void OnNoFavorite();
    void OnFavoriteSelect(Button* button); // named like Btn_Favorite_3
    void OnRefreshHeroes();
    void SetMyHeroes(int setIndex); // -1: all
    void RefreshMyHeroSlots(std::vector<Shared<CharacterInformation>> heroes);
    void RefreshFriendSlots(const std::vector<Shared<FriendInformation>>& friends);
    void RefreshGuildmemberSlots(const std::vector<Shared<FriendInformation>>& members);
    void UpdateHeroInventorySlotSelectMarker();

    Ref<HeroInventoryDoc> heroInv;
    Ref<Toggle> myHeroesToggle, friendsToggle, mercenaryToggle;
    Ref<Object> favoriteMenuPanel;
    std::vector<Ref<Object>> favoriteLocks;
    Ref<Label> favoriteMenuLabel;
    HERO_MODE currentMode{};
    int FristShowMyToggleCount = 0;

    // ---- Entering the battle (PartyBattle.cpp) ----

    void OnEnterDungeon();
    Task<> EnterOrShow();
    Task<> EnterWithoutGuest();
    Task<> StartEnterDungeon();
    Task<bool> EnterWorldBossProcess(); // PartyWorldBoss.cpp
    void OnCancelEnterStage(); // the loader has given up
    // For one battle. Null outside the lobby and battles. Screens that take the party themselves use it, too; if the
    // battle does not begin, the party screen works again.
    static EnterStageScript* MakeLoader();
    Task<> CheckInventoryFull();
    void GoToInventory();
    void GoToInventory(ResultScript& result);

    // ---- Battles that repeat themselves (PartyRepeat.cpp) ----

    void OnAutoBattlePanel();
    void CloseAutoBattlePanel();
    void OnAutoBattleEnter();
    Task<> StartAutoBattleEnter();
    void Initialize_AutoToggle();
    void OnBattleFail(Toggle* toggle);
    void OnChapterFinish(Toggle* toggle);
    void OnHeroMaxLevel(Toggle* toggle);
    void OnKeyNotEnough(Toggle* toggle);
    void OnRetryAfter20MinElapsed(Toggle* toggle);
    void OnPopupIgnore(Toggle* toggle);
    void OnAutoDisableToolTip();

    Ref<Object> autoBattleButton, autoBattleDisable, autoBattlePopup;
    std::vector<Ref<Toggle>> autoMenus; // named like Toggle_BattleFail, after their setting

    // ---- Decks that defend the player (PartyDecks.cpp) ----

    void SaveArenaDefenceDeck();
    Task<> ProcessSaveArenaDeck();
    Task<> ProcessSaveGuildArenaDeck();
    void OnArenaOppenentDeck();

private:
    TempPartyInfo* ShownParty(); // null until the screen is set up
    void ShowTitle();
    void ShowPrice();
    Task<> InitializeProcess(bool bIgnoreAutoBattle);
    Task<bool> LogIn();
    Task<> Fetch();
    Task<> FetchDefenceDecks();
    Task<> FetchGuests();
    void ShowOwnCost();
    void ShowPlaces();
    void ShowPlace(HeroSlot& card, const TempPartyInfo& party, int slot);
    void ShowStrength(const TempPartyInfo& party);
    bool MayStay(const TempPartyInfo& party, int slot) const;
    void ShowForPartyType();
    bool IsWorldBoss() const;
    bool IsRaid() const; // or its practice: a guild member lends the fifth hero
    PartyRules Rules() const;
    std::vector<Shared<CharacterInformationScenario>> WaitingGuests(const TempPartyInfo& party) const;
    Shared<CharacterInformationScenario> HelpfulGuest(const TempPartyInfo& party) const; // null: nobody waits
    Shared<CharacterInformation> Overlooked(const TempPartyInfo& party) const; // whom guestButton names
    void ShowGuest(const TempPartyInfo& party);
    void TakeStrongest(TempPartyInfo& party) const;
    bool MayReplace(const TempPartyInfo& party, int slot, const CharacterInformation& guest) const;
    std::vector<int> PlacesFor(const CharacterInformation& guest, const TempPartyInfo& party) const; // he could take
    void Welcome(TempPartyInfo& party, const Shared<CharacterInformationScenario>& guest);
    void SeatArriving(TempPartyInfo& party);
    TempPartyInfo WithoutGuests(TempPartyInfo party) const;
    void ProposeParties();
    void FillPlaces(TempPartyInfo& party) const;
    bool MayJoin(const TempPartyInfo& party, const HeroSlot& card) const;
    int Join(TempPartyInfo& party, const HeroSlot& card) const;
    void SetMode(HERO_MODE mode);
    static HERO_MODE ListOf(const TempPartyInfo& party, int slot); // in which the player finds that hero
    void MarkHeroesElsewhere();
    void BanOtherElements();
    void ListLenders(const std::vector<Shared<FriendInformation>>& lenders);
    void Fill(TempPartyInfo& party, const Party& saved) const;

    // ---- The way on (PartyBattle.cpp, PartyRoads.cpp) ----

    SLOT_TYPE FullInventory() const; // NONE: the battle's finds have room
    Task<bool> CanPay();
    Task<> BuyEntries();
    Task<bool> IsRaidFree(TempPartyInfo party);
    BattleEntry NewEntry() const; // without a party
    BattleEntry EntryOf(const TempPartyInfo& party) const;
    void HandOver(BattleEntry entry);
    bool HasStoryBefore() const;
    void PlayStory(BattleEntry entry);
    static EnterStageScript* LoaderOfBattle();
    static void CloseBattleMenu();

    PartyScreen::Request openedFor; // kept until a battle has begun
    int chosenTab = -1; // since the screen was opened; -1: none
    bool _bEnterDungeon = false;
    Running<> setUp;
};

} // namespace game
