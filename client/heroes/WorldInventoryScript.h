#pragma once

#include <set>
#include <vector>

#include "client/data/Enumerations.h"
#include "client/model/InventoryMenu.h"
#include "engine/base/Vector.h"
#include "engine/core/Task.h"

namespace engine {
class Button;
class Label;
class Localized;
class Toggle;
} // namespace engine

namespace game {

class CharacterInformation;
class FreeView;
class HeroAwakeScript;
class HeroCostumeScript;
class HeroDetailStatInfoScript;
class HeroFavoriteEditScript;
class HeroFigure;
class HeroFusionScript;
class HeroInformationScript;
class HeroInventoryDoc;
class HeroPartyScript;
class HeroPromoteScript;
class HeroSelectSellScript;
class HeroSlot;
class HeroTranscendenceScript;
class SlotExtendPopupScript;
struct HeroUse;

// The player's heroes: a list, the chosen hero as a living figure, and a row of menus, each with a panel that works on
// him. The hub knows who is chosen and decides what a touch on a hero of the list means in the open menu. The panels
// show and change the hero; they tell the hub with HeroChanged. One source for each heading.
//
// It opens over the lobby, or over the result of a battle; then there is no figure, no information menu and no party
// menu. During a visit it shows the heroes of the host and changes nothing.
class WorldInventoryScript : public Component {
public:
    using CurrentMenu = InventoryMenu::CurrentMenu;
    static inline CurrentMenu& currentMenu = InventoryMenu::currentMenu; // the menu to open
    static inline bool& IsDefeatResultGo = InventoryMenu::IsDefeatResultGo;

    // ---- Opening and menus (WorldInventoryScript.cpp) ----

    // The panels, set by the template. Those of equipment and runes get "Initialize" and "OnHero" with the id of the
    // hero, as in BattleEquipmentScript. Each may be missing.
    Ref<HeroInventoryDoc> heroInventory;
    Ref<HeroInformationScript> heroInformationScript;
    Ref<HeroDetailStatInfoScript> heroDetailstatInfoScript;
    Ref<HeroSlot> heroSummaryInfo; // a card of the chosen hero
    Ref<HeroSlot> standIn; // another one, for where there is no figure
    Ref<HeroFusionScript> heroFusionScript;
    Ref<HeroPromoteScript> heroPromoteScript;
    Ref<HeroAwakeScript> heroAwakeScript;
    Ref<HeroTranscendenceScript> heroTranscendenceScript;
    Ref<Object> heroEquipmentScript, heroRuneScript;
    Ref<HeroPartyScript> heroPartyScript;
    Ref<HeroCostumeScript> heroCostumeScript;
    Ref<HeroSelectSellScript> heroSelectSellScript;
    Ref<HeroFavoriteEditScript> heroFavoriteEditScript;

    // In this order: information, enhancement, equipment, awakening, transcendence, runes, others. The last one is
    // hidden outside the lobby.
    std::vector<Ref<Toggle>> LeftMainMenus;
    Ref<Toggle> prevToggle; // the last menu that has opened
    Ref<Object> HeroInfoObject, heroStatInfo, heroInfoButtons;
    Ref<Object> HeroMixInfoObj, HeroMixInfoButton, HeroMixResultGrid;
    Ref<HeroSlot> HeroMixResultBase;
    Ref<Object> sellButton, lockButton, costumeButton, favoriteButton; // only for the player's own heroes
    Ref<Object> EquipmentLockObj, TranscendenceLockObj;

    int64_t SelectedCharacterID = 0; // 0: no hero
    Shared<CharacterInformation> SELECTED_CHARINFO() const;
    bool bHeroInofoMode = false, bHeroFusionMode = false, bHeroPromoteMode = false, bHeroAwakeMode = false,
         bHeroEquipMode = false, bHeroRuneMode = false, bheroTranscendenceMode = false, bHeroPartyMode = false;
    bool bFirstShowInfo = true; // the information menu opens without a sound
    bool bHeroInofoFirstShow = false; // false: the next hero is chosen without a sound
    bool bForceToGrinder = false; // the equipment menu opens with its grinders

    void Initialize(const InventoryMenu::Opening& opening);
    void ToHeroInformation();
    void ToRunes();
    void OnInfo(Toggle* toggle);
    void OnEnhancement(Toggle* toggle);
    void OnEquip(Toggle* toggle);
    void OnAwake(Toggle* toggle);
    void OnTranscendence(Toggle* toggle);
    void OnRune(Toggle* toggle);
    void OnParty(Toggle* toggle);
    void SetPromoteMode(bool bTurnOn, float changeTime); // promotion in place of fusion, or back
    void invokeToPromote();
    void invokeToEnhance();
    void RefreshHeroInformation(const Shared<CharacterInformation>& ci);
    void OnHeroMixInfo();
    void OnCostume();
    void ClearCostume();
    bool CHANGE_COSTUME() const; // a hero looks otherwise than when the hub was opened

    // After a request has changed a hero: his record, his card in the list, the figure, the open panel and the marks
    // follow. `oldId` differs from `id` if the server has given him a new one. Call it also when heroes have been
    // consumed or sold; with id 0 the first hero of the list is chosen.
    void HeroChanged(int64_t id, int64_t oldId = 0);
    void OnTopAgain(); // new heroes may have come

    // ---- What a touch on a hero means (InventoryChoosing.cpp) ----

    void OnHero(HeroSlot* heroSlot);
    Task<> OnHeroUID(int64_t heroUID, bool bForceSelect);

    // ---- The list, favourites and the lock (InventoryList.cpp) ----

    Ref<Toggle> lockToggle;
    Ref<Localized> lockLabel; // what a touch on it does
    Ref<Label> heroAmountLabel, FavoriteMenuLabel;
    Ref<Object> FavoriteEditLock, FavoritePopup, filterWindowPopup, sortWindowPopup;
    std::vector<Ref<Object>> favoriteLocks; // one for each set of favourites
    bool FavoriteEditMode = false;
    bool filterWindowPopupClosing = false, sortWindowPopupClosing = false;
    int myHeroAmount = 0;

    void RefreshAllHeroes(bool bForce, bool bIgnoreFavorite, bool bFixedScrollView = false);
    std::vector<Shared<CharacterInformation>> GetFusionMaterial() const;
    void RefreshHeroInventory(std::vector<Shared<CharacterInformation>> data, bool bForce, bool bFixedScrollView,
                              bool bIgnoreFavorite);
    // Who can be promoted, or consumed for the promotion of the target.
    std::vector<Shared<CharacterInformation>> GetPromoteMaterial(const Shared<CharacterInformation>& target) const;
    void OnRefreshHeroes(); // sets the marks of the open menu
    void UpdateSelectedPartyInventory();
    void SetCantHeroTransDisable(bool bDisable, const std::vector<int64_t>& heroUIDs);
    void RefreshHeroAmount(); // after places were bought
    void RefreshHeroSlot(int64_t id);

    void OnHeroLock();
    Task<> HeroLockProcess();
    void SetHeroLock(bool bActive);

    void OnFavoriteMenu();
    void OnFavoriteSelect(Button* button); // the third part of its name is the number of the set
    void OnNoFavorite();
    void OnEditFavoriteMenu();
    void OnCloseEditFavoriteMenu();
    void OnUnlockFavoriteSlot();
    Task<> UnlockFavoriteSlotProcess();
    void UnlockFavoriteSlot(int slotIndex);

    void OpenSortWindow();
    void OnSort(Button* button); // named like Sort_ATK_ASC
    void InvokeSortPopupClosing();
    void OpenFilterWindow();
    void OnFilter(Button* button);
    void InvokeFilterPopupClosing();

    // ---- Selling (InventorySelling.cpp) ----

    bool SelectSellMode = false;
    std::vector<int64_t> SelectSellHeroUIDs; // in the order of the touches
    int SelectedSellHeorPrice = 0;

    void OnSell();
    Task<> SellProcess(); // the chosen hero
    Task<> SelectedSellProcess();
    void OnSelectSell();
    void OffSelectSell(bool bIsExitInv);

    // ---- The figure, saving parties and leaving (InventoryFigure.cpp) ----

    Ref<FreeView> figureStage; // takes the touches for the figure, and keeps him in the middle of the free room
    Ref<Object> heroInfoPopupPrefab;
    Ref<SlotExtendPopupScript> SlotExpendPopup;
    Ref<Object> activeWhenClosing;
    Ref<Object> Landscape; // in place of the lobby, over the result of a battle

    void InitModelView();
    void InitHero(int vnum, int cnum, CostumeState costumeState);
    void ShowChosen(const Shared<CharacterInformation>& hero); // his name and his figure; null: no hero
    void ChooseNobody();
    Object* FigurePlace() const; // where he stands; null outside the lobby
    void OnDrag(Vector2 delta);
    void OnTouchAnim();
    void OpenHeroInfoPopup(const Shared<CharacterInformation>& info);
    void SavePartyInfos(); // those that the party menu has shown; goes on when the hub closes
    void ToLobby();
    void CloseInventory(); // the lobby closes the hub
    void ToCatalogue();
    void ToUserForum();
    void OnHelp(Object* obj); // its name begins with the page
    void OnNotYet();

    void onFrame() override;
    void onDisabled() override;

private:
    void ForbidChanges();
    static bool IsTranscendenceOpen();
    bool Switch(Toggle& menu, bool WorldInventoryScript::* mode, const Ref<Object>& panel);
    void Refuse(Toggle& menu, const std::string& why);
    void ShowMixes(int vnum);

    void Select(const Shared<CharacterInformation>& hero);
    Task<> ChooseForSale(Shared<CharacterInformation> hero);
    Task<> ChooseForFusion(Shared<CharacterInformation> hero);
    Task<> ChooseForPromotion(Shared<CharacterInformation> hero);
    void OpenPromotion(Shared<CharacterInformation> partner);
    Task<> PromoteWith(Shared<CharacterInformation> partner);
    Task<> ChooseForTranscendence(Shared<CharacterInformation> hero);
    Task<bool> Release(int64_t id, HeroUse use, std::vector<int64_t> chosen, int64_t target = 0);
    bool IsBarredFromFusion(int vnum) const;
    std::set<int64_t> HeroesBarredFromFusion(const std::vector<Shared<CharacterInformation>>& heroes) const;
    void ChooseFavorites(int set); // -1: all heroes
    bool ShowsAllHeroes() const;

    HeroFigure* Figure() const; // only the lobby has a place for it
    void ShowStage(); // the figure steps aside for panels that cover him, and his name for those that begin at the top

    std::vector<Shared<CharacterInformation>> lastHeroes; // the player's, when the list was filled last
    bool isChoosing = false, isLocking = false, isUnlockingFavorites = false, isSelling = false;
};

} // namespace game
