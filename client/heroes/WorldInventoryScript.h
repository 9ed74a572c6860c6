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

// The heroes' screen: a list of the player's heroes, an animated figure of the chosen hero, and a row of menus. Each
// menu opens a panel that shows or changes the chosen hero. What a touch on a hero of the list does depends on the open
// menu. The panels call HeroChanged after each change. The functions are in several source files, which are named in
// the headings below.
//
// The screen opens in the lobby or after a battle. After a battle, it has no figure, no information menu and no party
// menu. During a visit to another player, it shows his heroes and changes nothing.
class WorldInventoryScript : public Component {
public:
    using CurrentMenu = InventoryMenu::CurrentMenu;
    static inline CurrentMenu& currentMenu = InventoryMenu::currentMenu; // menu to open when the lobby has loaded
    static inline bool& IsDefeatResultGo = InventoryMenu::IsDefeatResultGo;

    // ---- Opening and menus (WorldInventoryScript.cpp) ----

    // The panels, set by the template. Each may be missing. heroEquipmentScript and heroRuneScript get the messages
    // "Initialize" and "OnHero" with the id of the chosen hero.
    Ref<HeroInventoryDoc> heroInventory;
    Ref<HeroInformationScript> heroInformationScript;
    Ref<HeroDetailStatInfoScript> heroDetailstatInfoScript;
    Ref<HeroSlot> heroSummaryInfo; // the name plate: the chosen hero's name, stars and element
    Ref<HeroSlot> standIn; // a card of the chosen hero, shown if there is no figure
    Ref<HeroFusionScript> heroFusionScript;
    Ref<HeroPromoteScript> heroPromoteScript;
    Ref<HeroAwakeScript> heroAwakeScript;
    Ref<HeroTranscendenceScript> heroTranscendenceScript;
    Ref<Object> heroEquipmentScript, heroRuneScript;
    Ref<HeroPartyScript> heroPartyScript;
    Ref<HeroCostumeScript> heroCostumeScript;
    Ref<HeroSelectSellScript> heroSelectSellScript;
    Ref<HeroFavoriteEditScript> heroFavoriteEditScript;

    // In this order: information, growth, equipment, awakening, transcendence, runes, party. The rune menu is always
    // hidden in this row, since other buttons open it. Outside the lobby, the first and the last menu are hidden, too.
    std::vector<Ref<Toggle>> LeftMainMenus;
    Ref<Toggle> prevToggle; // the last opened menu, which opens again if the player touches a locked menu
    Ref<Object> HeroInfoObject, heroStatInfo, heroInfoButtons;
    Ref<Object> HeroMixInfoObj, HeroMixInfoButton, HeroMixResultGrid;
    Ref<HeroSlot> HeroMixResultBase;
    Ref<Object> sellButton, lockButton, costumeButton, favoriteButton; // hidden during a visit to another player
    Ref<Object> EquipmentLockObj, TranscendenceLockObj;

    int64_t SelectedCharacterID = 0; // 0: no hero
    Shared<CharacterInformation> SELECTED_CHARINFO() const;
    bool bHeroInofoMode = false, bHeroFusionMode = false, bHeroPromoteMode = false, bHeroAwakeMode = false,
         bHeroEquipMode = false, bHeroRuneMode = false, bheroTranscendenceMode = false, bHeroPartyMode = false;
    bool bFirstShowInfo = true; // true: the information menu opens without a sound
    bool bHeroInofoFirstShow = false; // true: choosing a hero plays a sound
    bool bForceToGrinder = false; // true: the equipment menu opens with its list of grinders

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
    // Switches from fusion to promotion or back, after changeTime seconds.
    void SetPromoteMode(bool bTurnOn, float changeTime);
    void invokeToPromote();
    void invokeToEnhance();
    void RefreshHeroInformation(const Shared<CharacterInformation>& ci);
    void OnHeroMixInfo();
    void OnCostume();
    void ClearCostume();
    bool CHANGE_COSTUME() const; // whether the player has changed any hero's look in the wardrobe

    // Updates the list, the figure and the open panel after a request has changed or removed heroes. If the hero
    // `oldId` was chosen, the hero `id` is chosen instead, since a request can give a hero a new id.
    void HeroChanged(int64_t id, int64_t oldId = 0);
    void OnTopAgain(); // updates the list of heroes after another screen has closed

    // ---- What a touch on a hero means (InventoryChoosing.cpp) ----

    void OnHero(HeroSlot* heroSlot);
    Task<> OnHeroUID(int64_t heroUID, bool bForceSelect);

    // ---- The list, favourites and the lock (InventoryList.cpp) ----

    Ref<Toggle> lockToggle;
    Ref<Localized> lockLabel; // caption of lockToggle, for example "Lock"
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
    // Returns the heroes who can be consumed for the target's promotion. Without a target, returns the heroes who can
    // be promoted.
    std::vector<Shared<CharacterInformation>> GetPromoteMaterial(const Shared<CharacterInformation>& target) const;
    void OnRefreshHeroes(); // puts frames around the heroes who are chosen in the open menu
    void UpdateSelectedPartyInventory();
    void SetCantHeroTransDisable(bool bDisable, const std::vector<int64_t>& heroUIDs);
    void RefreshHeroAmount(); // updates the numbers of heroes and slots
    void RefreshHeroSlot(int64_t id);

    void OnHeroLock();
    Task<> HeroLockProcess();
    void SetHeroLock(bool bActive);

    void OnFavoriteMenu();
    void OnFavoriteSelect(Button* button); // the button has a name like Set_Favourite_1
    void OnNoFavorite();
    void OnEditFavoriteMenu();
    void OnCloseEditFavoriteMenu();
    void OnUnlockFavoriteSlot();
    Task<> UnlockFavoriteSlotProcess();
    void UnlockFavoriteSlot(int slotIndex);

    void OpenSortWindow();
    void OnSort(Button* button); // the button has a name like Sort_ATK_ASC
    void InvokeSortPopupClosing();
    void OpenFilterWindow();
    void OnFilter(Button* button);
    void InvokeFilterPopupClosing();

    // ---- Selling (InventorySelling.cpp) ----

    bool SelectSellMode = false;
    std::vector<int64_t> SelectSellHeroUIDs; // in the order in which they were chosen
    int SelectedSellHeorPrice = 0;

    void OnSell();
    Task<> SellProcess(); // sells the hero SelectedCharacterID
    Task<> SelectedSellProcess(); // sells all SelectSellHeroUIDs
    void OnSelectSell();
    void OffSelectSell(bool bIsExitInv);

    // ---- The figure, saving parties and leaving (InventoryFigure.cpp) ----

    Ref<FreeView> figureStage; // receives touches on the figure, and keeps it in the middle of the screen's free part
    Ref<Object> heroInfoPopupPrefab;
    Ref<SlotExtendPopupScript> SlotExpendPopup;
    Ref<Object> activeWhenClosing;
    Ref<Object> Landscape; // background, shown only after a battle

    void InitModelView();
    void InitHero(int vnum, int cnum, CostumeState costumeState);
    void ShowChosen(const Shared<CharacterInformation>& hero); // shows the hero's name and figure; null: nobody
    void ChooseNobody();
    Object* FigurePlace() const; // where the figure stands; null outside the lobby
    void OnDrag(Vector2 delta);
    void OnTouchAnim();
    void OpenHeroInfoPopup(const Shared<CharacterInformation>& info);
    void SavePartyInfos(); // saves all parties that the party menu has shown, even if this screen closes meanwhile
    void ToLobby();
    void CloseInventory(); // called when the screen closes, by ToLobby or by the lobby
    void ToCatalogue();
    void ToUserForum();
    void OnHelp(Object* obj); // the object's name begins with the number of the page, for example 1_Help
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
    Task<bool> MayBeUsed(int64_t id, HeroUse use, std::vector<int64_t> chosen, int64_t target = 0);
    bool IsBarredFromFusion(int vnum) const;
    std::set<int64_t> HeroesBarredFromFusion(const std::vector<Shared<CharacterInformation>>& heroes) const;
    void ChooseFavorites(int set); // index of the set; -1: all heroes
    bool ShowsAllHeroes() const;

    HeroFigure* Figure() const; // null outside the lobby
    void ShowStage(); // shows the figure and the name plate, unless the open panel needs their room

    std::vector<Shared<CharacterInformation>> lastHeroes; // the player's heroes when the list was last filled
    bool isChoosing = false, isLocking = false, isUnlockingFavorites = false, isSelling = false;
};

} // namespace game
