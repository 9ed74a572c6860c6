#include "client/shop/CrystalShopBuyPopup.h"

#include "client/data/Shop.h"
#include "client/data/UtilTexts.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/ShopRequests.h"
#include "client/shop/CrystalShopScript.h"
#include "client/shop/CrystalShopSlot.h"
#include "client/shop/ProductRules.h"
#include "client/shop/ProductText.h"
#include "client/shop/RoomForPurchase.h"
#include "client/ui/InputBoxScript.h"
#include "client/ui/MessageBox.h"
#include "client/ui/ShowPrice.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/PriceButton.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TextInput.h"

namespace game {

using enum PRODUCT_TYPE;

void CrystalShopBuyPopup::Initialize(CrystalShopSlot* slot) {
    productSlot = slot;
    productData = slot->productData;
    setText(title, productText(*productData, "_Name"));
    setText(content, productText(*productData, "_Content"));
    setSprite(productIcon, game::productIcon(*productData));
    showPrice(price, nextPrice(*productData));
}

void CrystalShopBuyPopup::OnClose() {
    if (!isBuying) object().hide();
}
void CrystalShopBuyPopup::OnBuy() {
    if (!isBuying) start(ProcessBuy(productData->productType));
}

Task<> CrystalShopBuyPopup::ProcessBuy(PRODUCT_TYPE type) {
    const During buying(isBuying);
    if (needsHeroPlace(type) && user().HasHeroFull()) {
        if (co_await offerToMakeRoom(SLOT_TYPE::HERO)) object().hide();
        co_return;
    }
    if (const std::string why = whyNotBuy(*productData); !why.empty()) {
        co_await MessageBox::Tell(why, "Text_OK");
        co_return;
    }
    const std::optional<bool> isBought = co_await SendPurchase(type);
    if (!isBought) co_return;
    co_await MessageBox::Tell(*isBought ? "Text_CrystalShop_BuySuccess" : "Text_CrystalShop_BuyFail",
                              *isBought ? "" : "Text_OK");
    { // After a refusal, too: the shop may have shown old limits.
        BusySign busy;
        co_await afterPurchase(user());
    }
    if (!*isBought) {
        if (productSlot) productSlot->Initialize(productData);
        co_return;
    }
    // Other products can change, too: some packages are only sold after another one.
    if (CrystalShopScript* shop = object().above<CrystalShopScript>()) shop->ShowPage();
    object().hide();
}

Task<std::optional<bool>> CrystalShopBuyPopup::SendPurchase(PRODUCT_TYPE type) {
    if (type == NICKNAMEEDIT) co_return co_await ChangeNickname();
    BusySign busy;
    co_return co_await user().shop().BuyResource(type);
}

Task<std::optional<bool>> CrystalShopBuyPopup::ChangeNickname() {
    if (!inputBoxScript) {
        log::error("inputBox null");
        co_return std::nullopt;
    }
    inputBoxScript->object().show();
    if (!co_await inputBoxScript->Initialize({}, "Text_NickName_Title", "Text_NickName_Box", "Text_NickName_Middle"))
        co_return std::nullopt;
    const std::string name = inputBoxScript->Input->text();
    if (!UtilFunctions::IsNickname(name)) {
        co_await MessageBox::Tell("Text_NickName_Error", "", 15000);
        co_return std::nullopt;
    }
    const BoxText question{.text = localized("Text_NickName_Change", name),
                           .confirm = "Text_OK",
                           .refuse = "Text_Close",
                           .bNoLocalization = true};
    if (!co_await MessageBox::Confirm(question)) co_return std::nullopt;
    co_return co_await user().account().BuyNickNameChange(name);
}

REGISTER(CrystalShopBuyPopup, Component) {
    FIELDS(title, content, productIcon, price, inputBoxScript);
    OPERATIONS(OnBuy, OnClose);
}

} // namespace game
