#include "client/shop/CrystalShopSlot.h"

#include "client/data/Shop.h"
#include "client/lobby/MiddleMenuScript.h"
#include "client/model/LobbyMenu.h"
#include "client/model/UserDataManager.h"
#include "client/records/ShopRecords.h"
#include "client/shop/CrystalShopBuyPopup.h"
#include "client/shop/ProductRules.h"
#include "client/shop/ProductText.h"
#include "client/ui/MessageBox.h"
#include "client/ui/ShowPrice.h"
#include "engine/base/Format.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/PriceButton.h"
#include "engine/widgets/Set.h"

namespace game {

using enum PRODUCT_TYPE;

static bool isMonthly(PRODUCT_TYPE type) { return type == MONTHLY || type == MONTHLY_2 || type == MONTHLYKEY; }

void CrystalShopSlot::Initialize(const Row<CProductData>& data) {
    if (!data) return;
    productData = data;
    setShown(purchaseButton, true);
    for (auto& part : {crystalBottomContainer, crystal2XContainer, growthDisableButton, purchaseBeforeObj,
                       purchaseBefore15Obj, purchaseAfterObj, monthlyReceiveButton, monthlyDisableButton})
        setShown(part, false);
    for (auto& label : {bottomInfoLabel, packageTitleLabel, monthlyRemainLabel}) setShown(label, false);

    setText(productName, productText(*data, "_Name"));
    setSprite(productIcon, game::productIcon(*data));
    showPrice(price, nextPrice(*data));
    setShown(saleContainer, data->saleValue != 0);
    setText(saleValue, format("-{0}%", data->saleValue));
    SetTypeContainer();
    if (data->productType >= CASH_1 && data->productType <= CASH_6 && purchaseCount(data->productType) <= 0) {
        setShown(packageTitleLabel, true);
        setText(packageTitleLabel, localized("Text_Crystal_2X"));
        setShown(crystal2XContainer, true);
    }
}

void CrystalShopSlot::SetTypeContainer() {
    switch (productData->shopType) {
        case SHOP_TYPE::PACKAGE: ShowPackage(); [[fallthrough]];
        case SHOP_TYPE::ITEM:
        case SHOP_TYPE::SOUL:
        case SHOP_TYPE::HONOR:
            setShown(bottomInfoLabel, true);
            setText(bottomInfoLabel, productText(*productData, "_GiveValueText"));
            break;
        case SHOP_TYPE::CRYSTAL:
            if (productData->productType == CASH_1) break;
            setShown(crystalBottomContainer, true);
            setText(crystalBonusLabel, productText(*productData, "_GiveValueText"));
            break;
        default: break;
    }
}

void CrystalShopSlot::ShowPackage() {
    const bool isMonth = isMonthly(productData->productType);
    bool canBuy = !isBlocked(productData->productType);
    if (isMonth) canBuy = !ShowMonthly();
    if (productData->buyLimit > 0 && productData->buyLimitPeriod == 0) {
        setShown(purchaseButton, canBuy);
        setShown(growthDisableButton, !canBuy);
    }
    const bool isSoldOut = !canBuy && purchaseCount(productData->productType) > 0;
    const std::string title = isMonth     ? ""
                              : isSoldOut ? localized("Text_CantBuyPackage")
                                          : productText(*productData, "_PackageTitle");
    setShown(packageTitleLabel, !title.empty());
    setText(packageTitleLabel, title);
}

bool CrystalShopSlot::ShowMonthly() {
    const auto* found = user().dailyBonusInformation.find(productData->productType);
    const DailyBonusInfo* bonus = found && *found && !(*found)->BONUS_EXPIRED() ? found->get() : nullptr;
    setShown(productData->productType == MONTHLYKEY ? purchaseBefore15Obj : purchaseBeforeObj, !bonus);
    if (!bonus) return false;
    setShown(purchaseAfterObj, true);
    setShown(purchaseButton, false);
    setShown(bonus->BONUS_RECIEVED() ? monthlyDisableButton : monthlyReceiveButton, true);
    setShown(monthlyRemainLabel, true);
    setText(monthlyRemainLabel, localized("Text_CrystalShop_RemainTime", bonus->BONUS_REMAIN_DAY()));
    return true;
}

void CrystalShopSlot::OnBuy() {
    if (LobbyMenu::bVisitOtherUserMode) return;
    if (const std::string why = whyNotOffered(*productData); !why.empty()) {
        MessageBox::Tell(why);
        return;
    }
    if (!crystalShopBuyPopup) return;
    crystalShopBuyPopup->object().show();
    crystalShopBuyPopup->Initialize(this);
}

void CrystalShopSlot::OnReceiveFixedMonthly() {
    if (!isReceiving && isMonthly(productData->productType)) start(ReceiveMonthly());
}

Task<> CrystalShopSlot::ReceiveMonthly() {
    const During receiving(isReceiving);
    if (productData->productType == MONTHLYKEY) co_await MiddleMenuScript::FixedMonthlyKeyRecieveProcess(this);
    else co_await MiddleMenuScript::FixedMonthlyRecieveProcess(this);
    Initialize(productData);
}

REGISTER(CrystalShopSlot, Component) {
    FIELDS(productName, productIcon, price, saleContainer, saleValue, bottomInfoLabel, crystalBottomContainer,
           crystalBonusLabel, packageTitleLabel, crystal2XContainer, purchaseButton, growthDisableButton,
           purchaseBeforeObj, purchaseBefore15Obj, purchaseAfterObj, monthlyRemainLabel, monthlyReceiveButton,
           monthlyDisableButton, crystalShopBuyPopup);
    OPERATIONS(OnBuy, OnReceiveFixedMonthly);
}

} // namespace game
