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

// The shop: a page for summons and five with products. It opens over the lobby or the result of a battle, and leads back
// there.
class CrystalShopScript : public Component {
public:
    using OpenPageType = game::OpenPageType;
    using OpendCondition = game::OpendCondition;

    // Set by the template.
    Ref<CSUIElementViewGrid> elementViewScript; // the products
    Ref<Toggle> summonToggle, itemToggle, soulToggle, honorToggle, packageToggle, crystalToggle;
    Ref<Object> packageFilterContainer;
    Ref<Toggle> packageAllToggle;
    Ref<CrystalShopSlot> baseSlot;
    Ref<SummonScript> summonScript;
    Ref<Object> productPage; // shown when the summons are not
    Ref<TweenAlpha> Tween; // the cover that fades; null: the first one below
    Ref<CrystalShopMoneyScript> moneyInfoScript;
    Ref<MileageScript> mileageScript;
    std::vector<Ref<Object>> LockIcons;

    void Initialize(const CrystalShopPage& page);
    void SetShopProducts(); // the page of CurrentPageType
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
    bool bGachaBackToInventory = false; // the shop's sub-menu does not open again

    void onFrame() override; // a new day has other offers and limits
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
    Task<> Load(OpenPageType type, int group, int number);
    void ShowSummons();
    void DestroySlots();
    void CleanUp();
    void TopMyInfoSetBasePortrait();
    void SetTopButtonRecovery();
    void HideOthers();

    Ref<MyInfoScript> TopMyInfoScript;
    MyInfoScript::View topBefore; // what it showed when the shop opened
    std::vector<Ref<Object>> covered; // of the result that lies behind
    std::vector<std::pair<Ref<Panel>, float>> others; // screens that stay open behind, with their alpha
    std::vector<Ref<Object>> slots;
    int loads = 0; // only the last one fills the page
    int shownGroup = 0; // of packages; 0: all
    DayWatch day;
    bool isClosing = false;
    bool bFristShowPanel = true;
};

} // namespace game
