#pragma once

#include <optional>
#include <tuple>
#include <vector>

#include "client/data/Enumerations.h"
#include "client/records/Callback.h"
#include "engine/base/DateTime.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class ScrollView;
} // namespace engine

namespace game {

class GoodsScript;
class CSUIElementViewGrid;
struct ShopItemInformation;
struct ShopPackageInformation;

// The store whose twelve goods change every few hours.
class StoreScript : public Component {
public:
    // Set by the template.
    Ref<GoodsScript> goodsBase; // copied for each slot
    Ref<CSUIElementViewGrid> grid;
    Ref<Label> refreshTime;
    Ref<Object> heroPopup, itemPopup, runePopup, etcPopup;

    void Initialize();
    void OnRefresh();
    void OnBuy(GoodsScript* goods);
    void Buy();
    void CloseBuyPopup();
    void ToLobby();

    void onFrame() override;

private:
    using Answer = std::tuple<DateTime, ListOf<ShopItemInformation>>;
    Task<> Load();
    void TakeOver(const Answer& answer);
    void InitGoodsList();
    Task<> RefreshProcess();
    Task<> UnlockProcess(Shared<ShopItemInformation> slot);
    Task<> BuyProcess(Shared<ShopItemInformation> slot);
    Task<> MakeRoom(SLOT_TYPE full);
    void OpenPopup(const GoodsScript& goods);
    Task<bool> CanPay(Shared<ShopPackageInformation> package); // false: the player was told what he lacks

    std::vector<Shared<ShopItemInformation>> goods_list;
    std::optional<DateTime> refreshDate;
    DateTime lastReload;
    Shared<ShopItemInformation> currentShopItemInfo;
    Ref<Object> currentBuyPopup;
    std::vector<Ref<GoodsScript>> goods;
    bool bInitializing = false;
    bool bBuyAfterFixGrid = false; // true: the goods stay visible while they are loaded again
    bool isBuying = false;
};

} // namespace game
