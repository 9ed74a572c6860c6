// Tests the store while its goods change, as they do every six hours.
#include "client/lobby/LobbyWay.h"
#include "client/model/LobbyMenu.h"
#include "client/model/Money.h"
#include "client/model/requests/ShopRequests.h"
#include "client/records/ShopRecords.h"
#include "client/shop/store/GoodsScript.h"
#include "client/shop/store/StoreScript.h"
#include "tests/client/emulation/RealScreen.h"
#include "tests/client/model/TestUserData.h"

namespace game {

static const DateTime noon(2026, 5, 20, 12);

struct StoreTest : RealScreen {
    GoodsScript* offer = nullptr; // shows an item or a rune that is for sale
    Price price;
    int had = 0;

    StoreTest() {
        DateTime::setClock(noon);
        player.userinfo->friendshipScore = 5000;
        player.userinfo->heroSlotBuyCount = 50;
        player.newItemInfo->clear();
        player.runeInfo->clear();
        const auto isThing = [](const ShopItemInformation& goods) {
            return goods.status == PACKAGE_STATUS_TYPE::DISPLAY && goods.package->info;
        };
        const auto goods = [&] { return std::get<1>(device.ask(player.shop().GetShopPackageList())); };
        do device.run(player.shop().RefreshShopItems());
        while (std::ranges::none_of(*goods(), [&](auto& each) { return isThing(*each); }));
        TellLobby("OpenStore");
        wait(2);
        for (Object* object : activeObjects())
            if (auto* goods = object->component<GoodsScript>();
                goods && !offer && goods->currentInfo && isThing(*goods->currentInfo))
                offer = goods;
        const ShopPackageInformation& package = *offer->currentInfo->package;
        price = priceOf(package.price_type, package.price);
        had = money();
        tap(*offer->object().find("Press"));
        wait(0.5);
    }
    ~StoreTest() override {
        UserDataManagerStandalone::latency = {};
        LobbyMenu::current = ECurrentMenu::Town;
        DateTime::setClock({});
    }
    int money() const { return owned(player, price[0].currency); }
    static Task<> moment() { co_await realSeconds(0.1f); }
    static Object* buyButton() {
        for (Object* button : findObjects("Buy"))
            if (button->isActive()) return button;
        return nullptr;
    }
};

TEST_F(StoreTest, OpensASheetAgainAfterATouchBesideIt) {
    const Vector2 beside{20, 360};
    Input::tap(beside);
    wait(0.5);
    EXPECT_FALSE(buyButton());
    tap(*offer->object().find("Press"));
    wait(0.5);
    EXPECT_TRUE(buyButton());
    Input::tap(beside);
    wait(0.5);
    for (const char* name : {"HeroSheet", "ItemSheet", "RuneSheet", "OtherSheet"}) {
        const Ref<Object> sheet = root->find(name);
        ASSERT_TRUE(sheet) << name;
        sheet->show();
        wait(0.5);
        tap(*sheet->find("Close"));
        Input::tap(beside);
        wait(0.5);
        ASSERT_TRUE(sheet) << name;
        sheet->hide();
    }
}

TEST_F(StoreTest, ClosesTheSheetWhenTheGoodsChange) {
    ASSERT_TRUE(buyButton());
    DateTime::setClock(noon.addHours(6.5));
    wait(1);
    EXPECT_FALSE(buyButton());
    EXPECT_EQ(money(), had);
}

TEST_F(StoreTest, TakesNothingForNewGoodsThatHaveComeByThemselves) {
    Input::tap({20, 360}); // closes the sheet
    wait(0.5);
    const int crystals = player.userinfo->cash;
    boxes.keepsOpen = true;
    tap(*findObject("Store")->find("Refresh"));
    wait(1);
    DateTime::setClock(noon.addHours(6.5));
    wait(1);
    tap(*findObject("MessagePopup")->find("Quit"));
    wait(1);
    EXPECT_EQ(player.userinfo->cash, crystals);
}

TEST_F(StoreTest, SellsOnlyWhatThePlayerHasSeen) {
    device.run(player.shop().RefreshShopItems()); // changes the goods, but the screen still shows the old goods
    had = money();
    ASSERT_TRUE(buyButton());
    tap(*buyButton());
    wait(2);
    EXPECT_FALSE(buyButton());
    EXPECT_EQ(money(), had);
    EXPECT_EQ(offer->currentInfo->status, PACKAGE_STATUS_TYPE::DISPLAY);
    ASSERT_EQ(boxes.shown.size(), 1u);
    EXPECT_EQ(boxes.shown[0].text, "Text_CrystalShop_BuyFail");
}

TEST_F(StoreTest, TakesThePriceInTheLastMomentBeforeTheGoodsChange) {
    UserDataManagerStandalone::latency = [&] {
        if (money() < had) DateTime::setClock(noon.addHours(6.5)); // the goods change while the request is running
        return moment();
    };
    const int64_t seen = offer->currentInfo->package->info->id;
    ASSERT_TRUE(buyButton());
    tap(*buyButton());
    wait(2);
    EXPECT_EQ(money(), had - price[0].amount);
    EXPECT_TRUE(player.runeInfo->contains(seen) || player.newItemInfo->contains(seen));
    EXPECT_TRUE(boxes.shown.empty());
}

// If the store asked again at once, the spinner of the running request would cover the store all the time.
TEST(Store, AsksARefusingServerAgainInSixHours) {
    DateTime::setClock(noon);
    TestUserData& data = TestUserData::make();
    data.answers("GetShopPackageList", noon.addHours(6), ListOf<ShopItemInformation>());
    World::make("Store").add<StoreScript>().Initialize();
    for (const auto& [hours, requests] : {std::pair(0.1, 1), {5.9, 1}, {6.1, 2}}) {
        DateTime::setClock(noon.addHours(hours));
        World::run(5);
        EXPECT_EQ(std::ranges::count(data.asked, "GetShopPackageList"), requests) << hours;
    }
    World::reset();
    DateTime::setClock({});
}

} // namespace game
