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

// The heroes of a scrolling list, in the player's order, with the marks of their cards. The view draws them anew in each
// frame, so a change needs no call. Every load makes new entries without marks.
//
// An entry is found by its key: the id of one of the player's heroes, the negative id of a guest hero of the story, or
// the player id of a friend or guild member.
class HeroInventoryDoc : public Component {
public:
    struct HeroSlotInfo {
        MEMBER_ENUM(SelectType, NONE, SELECT_MAIN, SELECT_SUB);

        Shared<CharacterInformation> heroInfo;
        Shared<FriendInformation> FRIENDINFO; // who lends the hero
        bool bDefenceJoin = false; // defends the arena or the guild
        bool bDisabled = false;
        std::string disableReason; // on the card, in the player's language
        bool bBanned = false;
        bool bJoined = false; // is in a party
        bool bLocked = false;
        bool alwaysUseForGuild = false;
        bool bRepresentative = false; // the player's champion
        SelectType selectType = SelectType::NONE;

        bool IsScenario() const;
        int64_t KEY_UID() const; // the player id of a friend, otherwise the id of the hero
        int64_t key() const;
    };
    using SortType = HeroOrder::SortType;
    using OrderType = HeroOrder::OrderType;
    struct CellWidthHeight { // a layout of the list
        int width = 0, height = 0;
        int columns = 0; // 0: as many as there is room for
    };

    // Set by templates.
    Ref<HeroInventoryView> view;
    Ref<Object> sortMenu; // has a button for each sort type, named like Sort_ATK
    Ref<Label> sortMenuLabel;
    Ref<Toggle> orderToggle; // on: descending
    std::vector<Ref<Object>> refreshNorifiers; // get "OnRefreshHeroes" when the player has changed the order
    std::vector<CellWidthHeight> cellSizes;
    Ref<Object> nothing; // says that there are no heroes, where the list has no empty places either

    // ---- Loading ----

    // bInventory: shows the places that the player has left, too. bFixedScrollView: the player stays where he is.
    void Initialize(const std::vector<Shared<CharacterInformation>>& heroes, bool bInventory = false,
                    bool bFixedScrollView = false);
    void Initialize(const std::vector<Shared<FriendInformation>>& lenders, bool bInventory = false,
                    bool bFixedScrollView = false);
    virtual void ApplySort(); // reads the player's choice again and keeps the marks
    void ApplySort(std::vector<Shared<CharacterInformation>>& heroList) const; // another list in the same order
    void Clear();

    std::vector<Shared<HeroSlotInfo>> heroInfos;
    HeroOrder order; // of the last sorting

    int SELECTED_GRID() const { return selected_grid; }
    void setSELECTED_GRID(int index);
    void ApplyGrid(bool bFixedScrollView);

    // ---- Looking up ----

    int COUNT() const { return static_cast<int>(heroInfos.size()); }
    Shared<CharacterInformation> GetHeroInfo(int idx) const; // null beyond the end
    int64_t GetFirstHeroId() const; // 0 for an empty list
    int FindIndex(int64_t UID) const; // by the id of the hero; -1: not there
    int FindHeroInfoIdx(int64_t key) const;
    bool HasHero(int64_t UID, bool bScenario = false) const;
    bool IsLock(int64_t key) const;
    bool IsSelectedHero(int64_t UID, bool bFusionSelected, bool bScenario = false) const;
    std::vector<int64_t> GetDisableHeroUIDs() const;
    HeroSlot* GetViewSlot(int64_t key) const; // null while it is out of sight
    void SetRefreshHeroSlot(int64_t key); // draws its card now
    void TellAt(int64_t key, const std::string& text) const; // a hint beside its card; a box while that is out of sight

    // ---- Marks: calls for heroes that are not listed do nothing ----

    // bFusion: he gets the second frame, of those who will be sold or used up, and of the members of favourite sets.
    void SetSelectHeroStatus(int64_t UID, bool bSelect, bool bFusion = false, bool bScenario = false);
    void SetDisableHero(int64_t key, bool on, const std::string& reason = "");
    void SetArenaJoinHeroSlot(int64_t key, bool on);
    void SetJoinHeroSlot(int64_t key, bool on);
    void SetLockHeroSlot(int64_t key, bool on);
    void SetAlwaysUseForGuild(int64_t key, bool on);
    void ClearSelectedInfo();
    void ClearDisableHeroes() { SetDisableHeroes({}); }
    // These enable all others.
    void SetDisableHeroes(const std::set<int64_t>& uids);
    void SetDisableHeroesByCharacter(const std::set<int>& characters); // hero numbers without the last two digits
    void SetBannedHeroesByCharacter(const std::set<int>& characters);
    void SetBannedHeroesByProp(PROPERTY_TYPE prop); // all other elements

    // ---- The sort menu ----

    void ShowSortMenu(); // or hides it
    void SetSortMenu(bool bActive);
    void SelectSortMenu(Button* button);
    void OnOrderSort();
    void SendRefreshMessage();
    void OnLocalize() { ShowOrder(); }
    void onCreated() override { ShowOrder(); }
    void onDisabled() override { SetSortMenu(false); }

protected:
    virtual void MarkLoaded() {} // marks the entries of a new load

private:
    void Load(std::vector<Shared<HeroSlotInfo>> entries, bool bInventory, bool bFixedScrollView);
    void ShowOrder();
    void PutBannedLast(); // the player need not look for those who may come
    Shared<HeroSlotInfo> find(int64_t key) const;

    OrderedMap<int64_t, Shared<HeroSlotInfo>> heroInfosDict; // by key
    int selected_grid = 0;
};

} // namespace game
