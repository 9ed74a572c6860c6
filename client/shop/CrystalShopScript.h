#pragma once

#include <utility>
#include <vector>

#include "client/Game.h"
#include "client/data/Row.h"
#include "client/data/Shop.h"
#include "client/lobby/MyInfoScript.h"
#include "client/model/CrystalShop.h"
#include "client/model/DayWatch.h"
#include "engine/core/Task.h"

namespace engine {
class Panel;
class Toggle;
class TweenAlpha;
} // namespace engine

namespace game {

class CSUIElementViewGrid;
class CrystalShopMoneyScript;
class CrystalShopSlot;
class MileageScript;
class SummonScript;

// The shop: a page for summons and five with products. It opens over the lobby or over the result screen of a battle,
// and closing it leads back to that screen.
class CrystalShopScript : public Component {
public:
    using OpenPageType = game::OpenPageType;
    using OpendCondition = game::OpendCondition;

    // Set by the template.
    Ref<CSUIElementViewGrid> elementViewScript; // lists the products
    Ref<Toggle> summonToggle, itemToggle, soulToggle, honorToggle, packageToggle, crystalToggle;
    Ref<Object> packageFilterContainer;
    Ref<Toggle> packageAllToggle;
    Ref<CrystalShopSlot> baseSlot;
    Ref<SummonScript> summonScript;
    Ref<Object> productPage; // holds the products; hidden on the page with summons
    Ref<TweenAlpha> Tween; // a cover that fades out when the shop opens, and fades in when the shop closes
    Ref<CrystalShopMoneyScript> moneyInfoScript;
    Ref<MileageScript> mileageScript;
    std::vector<Ref<Object>> LockIcons;

    void Initialize(const CrystalShopPage& page);
    void SetShopProducts(); // opens the page CurrentPageType; a page with tabs begins with the first one
    void ShowPage(); // fills the open page and tab again, from the data that the player already has
    void RefreshShopProducts() { SetShopProducts(); }

    void OnSummon(Toggle* toggle);
    void OnItem(Toggle* toggle);
    void OnSoul(Toggle* toggle);
    void OnHonor(Toggle* toggle);
    void OnPackage(Toggle* toggle);
    void OnCrystal(Toggle* toggle);
    void OnPackageAll(Toggle* toggle) { OnPackageGroup(toggle, 0); }
    void OnPackageGroup1(Toggle* toggle) { OnPackageGroup(toggle, 1); }
    void OnPackageGroup2(Toggle* toggle) { OnPackageGroup(toggle, 2); }
    void OnPackageGroup3(Toggle* toggle) { OnPackageGroup(toggle, 3); }
    void OnPackageGroup4(Toggle* toggle) { OnPackageGroup(toggle, 4); }

    void RefreshProducts(const Rows<CProductData>& datas);
    static Rows<CProductData> SortProduct(Rows<CProductData> datas);
    void CheckLockIconInit();

    void ToLobby();
    void CloseToShop();
    void CloseToPreviousCondition();
    void CloseToBattleResult();
    void CloseToDefeatPanel();

    OpendCondition MyOpenCondition = OpendCondition::ETC;
    OpenPageType MyOpenPageType{}, CurrentPageType{};
    bool bGachaBackToInventory = false; // always false

    void onFrame() override; // loads the page again on a new day, which has other offers and limits
    void onEnabled() override;
    void onDisabled() override;

private:
    struct Page;
    static const Page pages[];
    const Page* PageOf(OpenPageType type) const;
    void OnPage(Toggle* toggle, const Page& page);
    void OnPackageGroup(Toggle* toggle, int group);
    bool IsPageLocked(Toggle& toggle);
    void BeginLoad(const Page& page, int group = 0);
    Task<> Load(OpenPageType type, int number);
    void ShowSummons();
    void DestroySlots();
    void CleanUp();
    void TopMyInfoSetBasePortrait();
    void SetTopButtonRecovery();
    void HideOthers();

    Ref<MyInfoScript> TopMyInfoScript;
    MyInfoScript::View topBefore; // what the bar at the top showed when the shop was opened
    std::vector<Ref<Object>> covered; // widgets of a battle's result screen, which are hidden while the shop is open
    // Panels that HideOthers has made invisible, each with the alpha to restore.
    std::vector<std::pair<Ref<Panel>, float>> hiddenScreens;
    std::vector<Ref<Object>> slots;
    int latestLoad = 0; // counts the loads: a page is only shown if no newer load has begun
    int shownGroup = 0; // tab of the page with packages; 0: all packages
    DayWatch day;
    bool isClosing = false;
    bool bFristShowPanel = true;
};

} // namespace game
