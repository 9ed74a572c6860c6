#pragma once

#include <set>
#include <vector>

#include "client/heroes/HeroOrder.h"
#include "engine/core/Component.h"

namespace engine {
class Button;
class Label;
class Toggle;
} // namespace engine

namespace game {

class HeroInventoryView;
class HeroSlot;
struct FriendInformation;

// The heroes of a scrolling list, in the order that the player has chosen, with the marks on their cards.
// HeroInventoryView updates the cards in each frame, so a changed mark appears by itself. Initialize makes new entries:
// marks that come from the player's data, such as the lock, are set again, all others are lost.
//
// An entry is found by its key: the id of one of the player's heroes, the negative id of a guest hero of the story, or
// the player id of a friend or guild member.
class HeroInventoryDoc : public Component {
public:
    struct HeroSlotInfo {
        MEMBER_ENUM(SelectType, NONE, SELECT_MAIN, SELECT_SUB);

        Shared<CharacterInformation> heroInfo;
        Shared<FriendInformation> FRIENDINFO; // the friend or guild member who lends the hero; null for other heroes
        bool bDefenceJoin = false; // the hero is in a party that defends the player in the arena or the guild war
        bool bDisabled = false;
        std::string disableReason; // shown on the card, in the player's language
        bool bBanned = false;
        bool bJoined = false; // the hero is in a party
        bool bLocked = false;
        bool alwaysUseForGuild = false;
        bool bRepresentative = false; // the hero is the player's champion, whom other players see and borrow
        SelectType selectType = SelectType::NONE;

        bool IsScenario() const;
        int64_t KEY_UID() const; // the lender's player id for a lent hero, otherwise the hero's id
        int64_t key() const;
    };
    using SortType = HeroOrder::SortType;
    using OrderType = HeroOrder::OrderType;
    struct CellWidthHeight { // a layout: size of the cards and number of columns
        int width = 0, height = 0;
        int columns = 0; // 0: as many as there is room for
    };

    // Set by templates.
    Ref<HeroInventoryView> view;
    Ref<Object> sortMenu; // has a button for each sort type, named like Sort_ATK
    Ref<Label> sortMenuLabel;
    Ref<Toggle> orderToggle; // on: descending
    std::vector<Ref<Object>> refreshNorifiers; // get the message "OnRefreshHeroes" after a change of the order
    std::vector<CellWidthHeight> cellSizes;
    Ref<Object> nothing; // text for an empty list; hidden if the list shows free slots

    // ---- Loading ----

    // bInventory: also shows the player's free slots. bFixedScrollView: the list keeps its scroll position.
    void Initialize(const std::vector<Shared<CharacterInformation>>& heroes, bool bInventory = false,
                    bool bFixedScrollView = false);
    void Initialize(const std::vector<Shared<FriendInformation>>& lenders, bool bInventory = false,
                    bool bFixedScrollView = false);
    virtual void ApplySort(); // sorts the heroes in the order that the player has chosen in the sort menu
    void ApplySort(std::vector<Shared<CharacterInformation>>& heroList) const; // sorts `heroList` by `order`
    void Clear();

    std::vector<Shared<HeroSlotInfo>> heroInfos;
    HeroOrder order; // order of the last ApplySort

    int SELECTED_GRID() const { return selected_grid; }
    void setSELECTED_GRID(int index);
    void ApplyGrid(bool bFixedScrollView);

    // ---- Looking up ----

    int COUNT() const { return static_cast<int>(heroInfos.size()); }
    Shared<CharacterInformation> GetHeroInfo(int idx) const; // null beyond the end
    int64_t GetFirstHeroId() const; // 0 for an empty list
    int FindIndex(int64_t UID) const; // searches by the hero's id; -1: not in the list
    int FindHeroInfoIdx(int64_t key) const;
    bool HasHero(int64_t UID, bool bScenario = false) const;
    bool IsLock(int64_t key) const;
    bool IsSelectedHero(int64_t UID, bool bFusionSelected, bool bScenario = false) const;
    std::vector<int64_t> GetDisableHeroUIDs() const;
    HeroSlot* GetViewSlot(int64_t key) const; // null while the card isn't visible
    void SetRefreshHeroSlot(int64_t key); // updates the card now instead of in the next frame
    // Shows the text beside the hero's card, or in a message box if the card isn't visible.
    void TellAt(int64_t key, const std::string& text) const;

    // ---- Marks: calls for heroes that are not listed do nothing ----

    // Puts a frame around the card of a chosen hero. bFusion: uses the second kind of frame, for heroes who will be
    // sold or consumed, and for the members of a favourite set.
    void SetSelectHeroStatus(int64_t UID, bool bSelect, bool bFusion = false, bool bScenario = false);
    void SetDisableHero(int64_t key, bool on, const std::string& reason = "");
    void SetArenaJoinHeroSlot(int64_t key, bool on);
    void SetJoinHeroSlot(int64_t key, bool on);
    void SetLockHeroSlot(int64_t key, bool on);
    void SetAlwaysUseForGuild(int64_t key, bool on);
    void ClearSelectedInfo();
    void ClearDisableHeroes() { SetDisableHeroes({}); }
    void SetDisableHeroes(const std::set<int64_t>& uids);
    void SetDisableHeroesByCharacter(const std::set<int>& characters); // 111 stands for the heroes 11100 to 11199
    void SetBannedHeroesByCharacter(const std::set<int>& characters);
    void SetBannedHeroesByProp(PROPERTY_TYPE prop); // bans the heroes of all other elements

    // ---- The sort menu ----

    void ShowSortMenu(); // opens the menu, or closes it if it is open
    void SetSortMenu(bool bActive);
    void SelectSortMenu(Button* button);
    void OnOrderSort();
    void SendRefreshMessage();
    void OnLocalize() { ShowOrder(); }
    void onCreated() override { ShowOrder(); }
    void onDisabled() override { SetSortMenu(false); }

protected:
    virtual void MarkLoaded() {} // called after each load, so that a list can set marks of its own

private:
    void Load(std::vector<Shared<HeroSlotInfo>> entries, bool bInventory, bool bFixedScrollView);
    void ShowOrder();
    void PutBannedLast(); // the player shall first see heroes whom he may choose
    Shared<HeroSlotInfo> find(int64_t key) const;

    OrderedMap<int64_t, Shared<HeroSlotInfo>> heroInfosDict; // by HeroSlotInfo::key()
    int selected_grid = 0;
};

} // namespace game
