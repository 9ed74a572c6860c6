#include "client/shop/soulstones/SoulStoneShopBuyPopUp.h"

#include "client/data/Shop.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ShopRequests.h"
#include "client/shop/ProductRules.h"
#include "client/shop/ProductText.h"
#include "client/shop/soulstones/SoulStoneShopScript.h"
#include "client/shop/soulstones/SoulStoneShopSlot.h"
#include "client/shop/summon/SummonScript.h"
#include "client/shop/summon/Summoning.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/PriceButton.h"
#include "engine/widgets/Set.h"

namespace game {

void SoulStoneShopBuyPopUp::Initialize(const Row<CProductData>& product) {
    productData = product;
    SoulStoneShopSlot::ProductNameInit(*product, ProductName);
    SoulStoneShopSlot::ProductImageSpriteInit(*product, ProductImage);
    setText(ProductDesc, productText(*product, "_Content"));
    const Price price = nextPrice(*product);
    if (!buyButton || price.empty()) return;
    buyButton->show(price.size() == 1 ? Currency::of(price[0].currency)->sprite : "soulstones", price[0].amount,
                    canPay(user(), price));
}

void SoulStoneShopBuyPopUp::OnCancel() {
    if (!isBuying) object().hide();
}
void SoulStoneShopBuyPopUp::OnBuy() {
    if (!isBuying) start(BuyProcess());
}

// Returns which soul stones the player lacks, one kind in each line. Empty: he can pay.
static std::string missingStones(const CProductData& product) {
    std::string missing;
    for (const Cost& cost : nextPrice(product))
        if (const std::string why = whyNotPay(user(), {cost}); !why.empty())
            missing += (missing.empty() ? "" : "\n") + localized(why);
    return missing;
}

Task<> SoulStoneShopBuyPopUp::BuyProcess() {
    const During buying(isBuying);
    if (const std::string missing = missingStones(*productData); !missing.empty()) {
        co_await MessageBox::Tell(missing);
        co_return;
    }
    if (elementOfLetter(productData->productType) != 0) {
        co_await Invite(productData->productType);
    } else {
        bool isBought = false;
        {
            BusySign busy;
            isBought = co_await user().shop().BuyResource(productData->productType);
        }
        co_await MessageBox::Tell(isBought ? "Text_CrystalShop_BuySuccess" : "Text_CrystalShop_BuyFail");
        if (isBought) afterPurchase(user());
    }
    if (ShopScript) ShopScript->Initialize();
    object().hide();
}

Task<> SoulStoneShopBuyPopUp::Invite(PRODUCT_TYPE letter) {
    const auto type = toEnum<SUMMON_TYPE>(enumText(letter)); // the names are the same in both enumerations
    Summoned summoned;
    {
        BusySign busy;
        summoned = co_await payAndSummon(type);
    }
    if (ShopScript)
        with(ShopScript->SummonScript, [&](SummonScript& summons) { summons.StartSummmonCard(summoned.heroes, type); });
}

REGISTER(SoulStoneShopBuyPopUp, Component) {
    FIELDS(ProductName, ProductImage, ProductDesc, buyButton, ShopScript);
    OPERATIONS(OnBuy, OnCancel);
}

} // namespace game
