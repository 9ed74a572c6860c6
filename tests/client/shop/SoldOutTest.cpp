#include "client/data/Shop.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/CrystalShop.h"
#include "client/model/LobbyMenu.h"
#include "client/shop/CrystalShopBuyPopup.h"
#include "client/shop/CrystalShopScript.h"
#include "client/shop/CrystalShopSlot.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Toggle.h"
#include "tests/client/emulation/RealScreen.h"

namespace game {

static CrystalShopSlot* slotOf(PRODUCT_TYPE type) { // null: the open page doesn't show this product
    for (CrystalShopSlot& slot : componentsOf<CrystalShopSlot>())
        if (slot.productData && slot.productData->productType == type) return &slot;
    return nullptr;
}

static void buy(CrystalShopSlot& slot) {
    CrystalShopBuyPopup& sheet = *slot.crystalShopBuyPopup;
    sheet.object().show();
    sheet.Initialize(&slot);
    sheet.OnBuy();
    RealScreen::wait(3);
}

// A sold-out package keeps its button: a touch on it says when the package can be bought again.
TEST_F(RealScreen, MarksAPackageThatIsSoldOnceAMonth) {
    TellLobby("OpenCrystalShop", CrystalShopPage{OpendCondition::Worldmap_ShopFrom, OpenPageType::PACKAGE});
    wait(2);
    const auto slot = [] { return slotOf(PRODUCT_TYPE::KV_ATTENDANCE_PACKAGE_1); };
    ASSERT_TRUE(slot());
    EXPECT_FALSE(slot()->packageTitleLabel->isActive());
    buy(*slot());
    ASSERT_TRUE(slot() && slot()->packageTitleLabel->isActive());
    EXPECT_EQ(slot()->packageTitleLabel->text, localized("Text_CantBuyPackage"));
    EXPECT_TRUE(slot()->purchaseButton->isActive());
    LobbyMenu::current = ECurrentMenu::Town;
}

TEST_F(RealScreen, StaysOnTheTabOfABoughtPackage) {
    TellLobby("OpenCrystalShop", CrystalShopPage{OpendCondition::Worldmap_ShopFrom, OpenPageType::PACKAGE});
    wait(2);
    ASSERT_TRUE(slotOf(PRODUCT_TYPE::PACKAGE_STARTER));
    Object& tab = *root->below<CrystalShopScript>()->packageFilterContainer->find("Group2");
    tap(tab);
    wait(2);
    ASSERT_TRUE(slotOf(PRODUCT_TYPE::PACKAGE_EQUIPMENT1));
    buy(*slotOf(PRODUCT_TYPE::PACKAGE_EQUIPMENT1));
    ASSERT_TRUE(slotOf(PRODUCT_TYPE::PACKAGE_EQUIPMENT1));
    EXPECT_EQ(slotOf(PRODUCT_TYPE::PACKAGE_EQUIPMENT1)->packageTitleLabel->text, localized("Text_CantBuyPackage"));
    EXPECT_FALSE(slotOf(PRODUCT_TYPE::PACKAGE_STARTER)) << "this package is on another tab";
    EXPECT_TRUE(tab.component<Toggle>()->isOn());
    LobbyMenu::current = ECurrentMenu::Town;
}

} // namespace game
