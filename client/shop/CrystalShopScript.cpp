#include "client/shop/CrystalShopScript.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/lobby/LobbyWay.h"
#include "client/lobby/MyInfoScript.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ShopRequests.h"
#include "client/presentation/UtilScene.h"
#include "client/records/ShopRecords.h"
#include "client/shop/CrystalShopMoneyScript.h"
#include "client/shop/CrystalShopSlot.h"
#include "client/shop/MileageScript.h"
#include "client/shop/ProductRules.h"
#include "client/shop/summon/SummonScript.h"
#include "client/ui/CSUIElementViewGrid.h"
#include "client/ui/SlotCopies.h"
#include "client/ui/UILoadManager.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/core/Scene.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"
#include "engine/widgets/TweenAlpha.h"

namespace game {

// Added to the depths of the shop's panels, so that they cover the result screen of a battle.
static constexpr int overResult = 19;

struct CrystalShopScript::Page {
    OpenPageType type;
    SHOP_TYPE shop; // NONE: the page shows summons instead of products
    Ref<Toggle> CrystalShopScript::* toggle;
    int money; // currencies to show: FLAGS of CrystalShopMoneyScript
    bool needsLimits; // whether the server must first send how often the player has bought each product
};

const CrystalShopScript::Page CrystalShopScript::pages[] = {
    {OpenPageType::SUMMON, SHOP_TYPE::NONE, &CrystalShopScript::summonToggle,
     CrystalShopMoneyScript::RARE_SCROL | CrystalShopMoneyScript::FRIENDSHIP, true},
    {OpenPageType::ITEM, SHOP_TYPE::ITEM, &CrystalShopScript::itemToggle,
     CrystalShopMoneyScript::GOLDEN_TICKET | CrystalShopMoneyScript::FRIENDSHIP | CrystalShopMoneyScript::ADVENT_COST,
     false},
    {OpenPageType::SOUL, SHOP_TYPE::SOUL, &CrystalShopScript::soulToggle, CrystalShopMoneyScript::SOUL_COIN, true},
    {OpenPageType::HONOR, SHOP_TYPE::HONOR, &CrystalShopScript::honorToggle,
     CrystalShopMoneyScript::RARE_SCROL | CrystalShopMoneyScript::HONOR, false},
    {OpenPageType::PACKAGE, SHOP_TYPE::PACKAGE, &CrystalShopScript::packageToggle, 0, true},
    {OpenPageType::CRYSTAL, SHOP_TYPE::CRYSTAL, &CrystalShopScript::crystalToggle, 0, true},
};

// Returns the page that has what the player looks for: keys and gold, for example, are on the page ITEM.
const CrystalShopScript::Page* CrystalShopScript::PageOf(OpenPageType type) const {
    using enum OpenPageType;
    switch (type) {
        case KEY:
        case GOLD:
        case ARENA:
        case ARENA_STAGE:
        case ADVENT:
        case ADVENT_STAGE:
        case GOLDCAT: type = ITEM; break;
        case FRIENDSHIP: type = HONOR; break;
        default: break;
    }
    const auto page = std::ranges::find(pages, type, &Page::type);
    return page == std::end(pages) ? nullptr : page;
}

// ---- Opening ----

void CrystalShopScript::Initialize(const CrystalShopPage& page) {
    if (!Tween) Tween = object().below<TweenAlpha>(Hidden::Include);
    setEnabled(Tween, false);
    MyOpenPageType = CurrentPageType = page.page;
    if (!TopMyInfoScript) {
        const WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
        const Object* root = UtilFunctions::GetUIRoot();
        TopMyInfoScript = lobby ? lobby->GetMyInfo() : root ? root->below<MyInfoScript>() : nullptr;
    }
    // Stores how to return to the present screen when the shop closes.
    if (!object().isActive()) {
        MyOpenCondition = page.condition;
        covered = page.covered;
        if (TopMyInfoScript) topBefore = TopMyInfoScript->GetView();
        if (MyOpenCondition == OpendCondition::Result_TopBtnFrom) raiseDepths(object(), overResult);
        HideOthers();
    }
    UILoadManager::Instance().Open(object(), false);
    if (isClosing) onEnabled(); // the shop was fading out, and must appear again
    setShown(packageFilterContainer, page.page == OpenPageType::PACKAGE);
    SetShopProducts();
    TopMyInfoSetBasePortrait();
    CheckLockIconInit();
    with(mileageScript, [](MileageScript& gifts) { gifts.Initialize(); });
}

void CrystalShopScript::onEnabled() {
    isClosing = false;
    if (!Tween) return;
    Tween->onFinished.clear();
    Tween->from = 1;
    Tween->to = 0;
    Tween->setEnabled(true);
    Tween->Reset();
    Tween->PlayForward();
}

// Makes all other open screens invisible, since parts of them can be drawn above the shop. They stay active meanwhile.
void CrystalShopScript::HideOthers() {
    auto below = UILoadManager::Instance().OpenPanels();
    if (const auto& view = UILoadManager::Instance().view) below.push_back(view);
    for (auto& open : below) {
        Panel* panel = open == &object() ? nullptr : open->component<Panel>();
        if (!panel) continue;
        hiddenScreens.emplace_back(*panel, panel->alpha());
        panel->setAlpha(0);
    }
}
void CrystalShopScript::onDisabled() {
    for (auto& [panel, alpha] : std::exchange(hiddenScreens, {}))
        if (panel) panel->setAlpha(alpha);
}

void CrystalShopScript::CheckLockIconInit() {
    const bool isLocked = Tutorial::IsLock(Tutorial::LOCK_CATEGORY::ETC);
    for (auto& icon : LockIcons) setShown(icon, isLocked);
}

// ---- Pages ----

void CrystalShopScript::SetShopProducts() {
    const Page* page = PageOf(CurrentPageType);
    // Choosing a page's toggle calls its handler, such as OnItem, which loads the page.
    if (Toggle* toggle = page ? (this->*page->toggle).get() : nullptr) toggle->choose();
}

void CrystalShopScript::OnSummon(Toggle* toggle) { OnPage(toggle, pages[0]); }
void CrystalShopScript::OnItem(Toggle* toggle) { OnPage(toggle, pages[1]); }
void CrystalShopScript::OnSoul(Toggle* toggle) { OnPage(toggle, pages[2]); }
void CrystalShopScript::OnHonor(Toggle* toggle) { OnPage(toggle, pages[3]); }
void CrystalShopScript::OnPackage(Toggle* toggle) { OnPage(toggle, pages[4]); }
void CrystalShopScript::OnCrystal(Toggle* toggle) { OnPage(toggle, pages[5]); }

bool CrystalShopScript::IsPageLocked(Toggle& toggle) {
    std::string why;
    if (!Tutorial::IsLock(Tutorial::LOCK_CATEGORY::ETC, &why)) return false;
    UtilFunctions::CreateTooltipBox(toggle.transform().position(), why);
    with(summonToggle, [](Toggle& summons) { summons.set(true); }); // the only page that is not locked
    return true;
}

void CrystalShopScript::OnPage(Toggle* toggle, const Page& page) {
    if (!toggle->isOn()) return;
    const bool isSummon = page.shop == SHOP_TYPE::NONE;
    if (!isSummon && IsPageLocked(*toggle)) return;
    const bool isPackage = page.shop == SHOP_TYPE::PACKAGE;
    if (!isPackage && !(isSummon && bFristShowPanel)) UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_BtTouch);
    if (isSummon) bFristShowPanel = false;
    with(moneyInfoScript, [&](CrystalShopMoneyScript& money) { money.SetFlags(page.money); });
    setShown(packageFilterContainer, isPackage);
    if (isPackage) with(packageAllToggle, [](Toggle& all) { all.setQuietly(true); });
    BeginLoad(page);
    auto& scrolls = user().userSummonResourceInformation;
    if (isSummon && scrolls) scrolls->bScrollGet = false;
}

void CrystalShopScript::OnPackageGroup(Toggle* toggle, int group) {
    if (!toggle->isOn()) return;
    UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_BtTouch);
    BeginLoad(*PageOf(OpenPageType::PACKAGE), group);
}

void CrystalShopScript::BeginLoad(const Page& page, int group) {
    CurrentPageType = page.type;
    shownGroup = group;
    start(Load(page.type, ++latestLoad));
}

void CrystalShopScript::onFrame() {
    const Page* page = PageOf(CurrentPageType);
    if (page && !isClosing && day.HasChanged()) BeginLoad(*page, shownGroup);
}

Task<> CrystalShopScript::Load(OpenPageType type, int number) {
    const Page* page = PageOf(type);
    auto& player = user();
    {
        BusySign busy;
        const bool isSummon = page->shop == SHOP_TYPE::NONE;
        const auto preparation =
            start(prepared(isSummon && summonScript ? &summonScript->object() : productPage.get()));
        if (isSummon) co_await player.shop().GetUserSummonResourceInformation();
        if (page->needsLimits) co_await player.shop().GetLimitedGoodsInfo();
        co_await nextFrame();
        co_await preparation;
    }
    if (number == latestLoad) ShowPage(); // otherwise, another page was chosen meanwhile, or the shop was closed
}

void CrystalShopScript::ShowPage() {
    const Page* page = PageOf(CurrentPageType);
    if (!page) return;
    if (page->shop == SHOP_TYPE::NONE) return ShowSummons();
    auto products = GameDataTable::Instance().GetProductDatas(page->shop);
    if (shownGroup != 0) std::erase_if(products, [&](auto& product) { return product->groupType != shownGroup; });
    RefreshProducts(SortProduct(std::move(products)));
}

void CrystalShopScript::ShowSummons() {
    DestroySlots();
    setShown(productPage, false);
    setShown(summonScript, true);
    with(summonScript, [](SummonScript& summons) { summons.Initialize(); });
    Tutorial::SendTutorialMessage("EVENT_SHOP_OPEN");
}

Rows<CProductData> CrystalShopScript::SortProduct(Rows<CProductData> datas) {
    std::ranges::stable_sort(datas, {}, [](auto& product) { return product->sortType; });
    return datas;
}

void CrystalShopScript::RefreshProducts(const Rows<CProductData>& datas) {
    setShown(summonScript, false);
    setShown(productPage, true);
    DestroySlots();
    Rows<CProductData> listed;
    std::ranges::copy_if(datas, std::back_inserter(listed), [](auto& product) { return isListed(*product); });
    fillSlots(slots, baseSlot, listed, [](CrystalShopSlot& slot, auto& product) { slot.Initialize(product); });
    with(elementViewScript, [](CSUIElementViewGrid& list) {
        list.Reposition();
        with(list.scrollView, [](ScrollView& view) { view.ResetPosition(); });
    });
}

void CrystalShopScript::DestroySlots() {
    with(elementViewScript, [](CSUIElementViewGrid& list) { list.Initialize(); });
    clearSlots(slots);
}
void CrystalShopScript::CleanUp() {
    latestLoad++; // what is still loading will not be shown
    DestroySlots();
}

// ---- Closing ----

void CrystalShopScript::ToLobby() {
    if (isClosing) return; // a second press must not start the fade again
    CleanUp();
    if (!Tween) return CloseToPreviousCondition();
    Tween->from = 0;
    Tween->to = 1;
    Tween->setEnabled(true);
    Tween->Reset();
    Tween->PlayForward();
    isClosing = true;
    Tween->onFinished.clear();
    Tween->onFinished.add(tied([this] {
        isClosing = false;
        // Another screen was opened above the shop while it faded out, so the shop has to stay.
        if (UILoadManager::Instance().Above(object())) {
            onEnabled();
            return SetShopProducts();
        }
        switch (MyOpenCondition) {
            case OpendCondition::Worldmap_ShopFrom: return CloseToShop();
            case OpendCondition::Result_TopBtnFrom: return CloseToBattleResult();
            case OpendCondition::Result_DefeatPanelFrom: return CloseToDefeatPanel();
            default: return CloseToPreviousCondition();
        }
    }));
}

void CrystalShopScript::CloseToShop() {
    UILoadManager::Instance().Close(object());
    SetTopButtonRecovery();
    WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    if (lobby && !bGachaBackToInventory) {
        lobby->ShowMenus();
        lobby->OpenShopSubMenu();
        lobby->UpdateNotifies();
    }
    bGachaBackToInventory = false;
}

void CrystalShopScript::CloseToPreviousCondition() {
    UILoadManager::Instance().Close(object());
    SetTopButtonRecovery();
    WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    const LobbyWay* way = LobbyWay::To(LobbyMenu::current);
    const bool isTown = LobbyMenu::current == ECurrentMenu::Town;
    // The shop has hidden the lobby's menus. Only the town and screens over it need them back.
    if (lobby && (isTown || (way && way->isOverTown))) {
        lobby->ShowMenus();
        lobby->UpdateNotifies();
    }
}

void CrystalShopScript::CloseToBattleResult() {
    UILoadManager::Instance().Close(object());
    SetTopButtonRecovery();
    for (auto& part : covered) setShown(part, true);
    object().destroy();
}

void CrystalShopScript::CloseToDefeatPanel() {
    UILoadManager::Instance().Close(object());
    SetTopButtonRecovery();
    TellLobby("CloseSummonHero");
}

// ---- The bar at the top ----

void CrystalShopScript::TopMyInfoSetBasePortrait() {
    if (!TopMyInfoScript) return;
    if (MyOpenCondition != OpendCondition::Result_TopBtnFrom) return TopMyInfoScript->SetBasePortrait();
    // Shows the whole bar except for the tickets, which the shop's pages show themselves.
    TopMyInfoScript->SetResultExpression(WORLD_TYPE::DUNGEON);
    TopMyInfoScript->ToggleAll(true);
}

void CrystalShopScript::SetTopButtonRecovery() {
    if (TopMyInfoScript) TopMyInfoScript->SetView(topBefore);
}

REGISTER(CrystalShopScript, Component) {
    FIELDS(elementViewScript, summonToggle, itemToggle, soulToggle, honorToggle, packageToggle, crystalToggle,
           packageFilterContainer, packageAllToggle, baseSlot, summonScript, productPage, Tween, moneyInfoScript,
           mileageScript, LockIcons);
    OPERATIONS(Initialize, SetShopProducts, RefreshShopProducts, OnSummon, OnItem, OnSoul, OnHonor, OnPackage,
               OnCrystal, OnPackageAll, OnPackageGroup1, OnPackageGroup2, OnPackageGroup3, OnPackageGroup4, ToLobby);
}

} // namespace game
