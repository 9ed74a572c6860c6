#include "client/data/Shop.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/CrystalShop.h"
#include "client/model/LobbyMenu.h"
#include "client/shop/CrystalShopBuyPopup.h"
#include "client/shop/CrystalShopSlot.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "tests/client/emulation/RealScreen.h"

namespace game {

// A sold-out package keeps its button: a touch on it says when the package can be bought again.
TEST_F(RealScreen, MarksAPackageThatIsSoldOnceAMonth) {
    TellLobby("OpenCrystalShop", CrystalShopPage{OpendCondition::Worldmap_ShopFrom, OpenPageType::PACKAGE});
    wait(2);
    const auto slot = [] {
        CrystalShopSlot* found = nullptr;
        for (CrystalShopSlot& each : componentsOf<CrystalShopSlot>())
            if (each.productData && each.productData->productType == PRODUCT_TYPE::KV_ATTENDANCE_PACKAGE_1)
                found = &each;
        return found;
    };
    ASSERT_TRUE(slot());
    EXPECT_FALSE(slot()->packageTitleLabel->isActive());
    CrystalShopBuyPopup& sheet = *slot()->crystalShopBuyPopup;
    sheet.object().show();
    sheet.Initialize(slot());
    sheet.OnBuy();
    wait(3);
    ASSERT_TRUE(slot() && slot()->packageTitleLabel->isActive());
    EXPECT_EQ(slot()->packageTitleLabel->text, localized("Text_CantBuyPackage"));
    EXPECT_TRUE(slot()->purchaseButton->isActive());
    LobbyMenu::current = ECurrentMenu::Town;
}

} // namespace game
