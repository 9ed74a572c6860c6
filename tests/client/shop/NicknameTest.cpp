#include "client/data/Shop.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/CrystalShop.h"
#include "client/model/LobbyMenu.h"
#include "client/records/UserInfo.h"
#include "client/shop/CrystalShopBuyPopup.h"
#include "client/shop/CrystalShopSlot.h"
#include "client/ui/InputBoxScript.h"
#include "engine/widgets/TextInput.h"
#include "tests/client/emulation/RealScreen.h"

namespace game {

TEST_F(RealScreen, SellsNoNicknameWithSpaces) {
    TellLobby("OpenCrystalShop", CrystalShopPage{OpendCondition::Worldmap_ShopFrom, OpenPageType::KEY});
    wait(2);
    CrystalShopSlot* product = nullptr;
    for (CrystalShopSlot& slot : componentsOf<CrystalShopSlot>())
        if (slot.productData && slot.productData->productType == PRODUCT_TYPE::NICKNAMEEDIT) product = &slot;
    ASSERT_TRUE(product);
    const std::string before = player.userinfo->username;
    const struct {
        const char *typed, *box, *name;
    } cases[] = {{"Al B Go", "Text_NickName_Error", before.c_str()}, {"AlBGo", "Text_CrystalShop_BuySuccess", "AlBGo"}};
    for (auto& [typed, box, name] : cases) {
        CrystalShopBuyPopup& sheet = *product->crystalShopBuyPopup;
        sheet.object().show();
        sheet.Initialize(product);
        sheet.OnBuy();
        wait(0.2);
        sheet.inputBoxScript->Input->set(typed);
        sheet.inputBoxScript->OnOk();
        wait(2);
        EXPECT_EQ(boxes.shown.back().text, box);
        EXPECT_EQ(player.userinfo->username, name);
    }
    LobbyMenu::current = ECurrentMenu::Town;
}

} // namespace game
