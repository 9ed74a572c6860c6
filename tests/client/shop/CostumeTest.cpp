/*
 * Opens the costume shop of an emulated game and uses it by tapping, as a player would. The
 * fixture fixes the clock, opens the shop and removes an offer that may lie over it. The tests
 * then choose a hero, which lists his costumes, buy or look for one, and check the player's data
 * or the screen they end on. The waits between taps give windows and requests time to finish.
 */
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Shop.h"
#include "client/heroes/HeroSlot.h"
#include "client/heroes/WorldInventoryScript.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/InventoryMenu.h"
#include "client/model/LobbyMenu.h"
#include "client/model/requests/ShopRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/shop/costumes/CostumeShopHeroListScript.h"
#include "client/shop/costumes/CostumeShopListScript.h"
#include "client/shop/costumes/CostumeShopListSlotScript.h"
#include "client/shop/offers/PackagePurchaseScript.h"
#include "engine/widgets/Button.h"
#include "tests/client/emulation/RealScreen.h"

namespace game {

struct CostumeTest : RealScreen {
    CostumeTest() {
        // What is sold depends on the time, so the clock must be set before the shop opens.
        DateTime::setClock(DateTime(2026, 5, 20, 12));
        // Refuses the offer to see the hero after a purchase, which would close the shop.
        boxes.confirms = [](const BoxText& box) { return box.text != "Text_Costume_BuySucess"; };
        TellLobby("OpenCostumeShop");
        wait(2);
        for (Object* offer : activeObjects())
            if (offer->component<PackagePurchaseScript>()) {
                offer->destroyNow();
                // Stops here, since the list may still point to objects that were destroyed
                // together with the offer.
                break;
            }
        wait(0.5);
    }
    ~CostumeTest() override {
        // This value is static and would otherwise carry over into the next test.
        LobbyMenu::current = ECurrentMenu::Town;
        DateTime::setClock({});
    }

    // Returns the visible entry of a costume, or null. Call choose() first, to list the costumes of a hero.
    static CostumeShopListSlotScript* costume(int id) {
        for (Object* object : activeObjects())
            if (auto* slot = object->component<CostumeShopListSlotScript>(); slot && slot->CostumeID() == id)
                return slot;
        return nullptr;
    }
    // Opens the tab of heroes first, since the cards exist only there. A hero's card may also be
    // shown elsewhere, so only one inside the shop's list of heroes is tapped. If there is none,
    // the test is marked as failed but goes on.
    static void choose(int vnum) {
        tap(*findObject("CostumeShop")->findPath("Lists/Tabs/Heroes"));
        wait(0.5);
        for (Object* object : activeObjects())
            if (auto* card = object->component<HeroSlot>(); card && card->currentInfo &&
                                                            card->currentInfo->vnum == vnum &&
                                                            object->above<CostumeShopHeroListScript>())
                return tap(*object);
        ADD_FAILURE() << "no costume of " << vnum << " is sold";
    }
    // Reads the player's data rather than the screen, so it shows whether the purchase really took
    // place.
    bool owns(int id) const {
        return std::ranges::any_of(*player.costumeInfos, [id](auto& owned) { return owned->cnum == id; });
    }
};

TEST_F(CostumeTest, SellsWhatTheRichAccountLacks) {
    constexpr int ranger = 11100, picnicDress = 1103;
    ASSERT_FALSE(owns(picnicDress));
    choose(ranger);
    wait(1);
    ASSERT_TRUE(costume(picnicDress));
    tap(costume(picnicDress)->buyButton->object());
    wait(0.5);
    // The button in the list only opens a window; this one buys.
    tap(*findObject("CostumeShop")->findPath("Purchase/Window/Buy"));
    wait(2);
    EXPECT_TRUE(owns(picnicDress));
}

TEST_F(CostumeTest, LeadsToTheHeroForWhomItWasBought) {
    constexpr int ranger = 11100, picnicDress = 1103;
    // Replaces the answer set by the fixture, which refuses this offer. It must be in place before
    // the purchase.
    boxes.confirms = [](auto&) { return true; }; // accepts the offer to see the hero
    choose(ranger);
    wait(1);
    tap(costume(picnicDress)->buyButton->object());
    wait(0.5);
    tap(*findObject("CostumeShop")->findPath("Purchase/Window/Buy"));
    wait(2);
    Object* heroes = findObject(InventoryMenu::panel);
    ASSERT_TRUE(heroes);
    const auto wearer = heroes->component<WorldInventoryScript>()->SELECTED_CHARINFO();
    ASSERT_TRUE(wearer);
    // The shop knows the hero by number, but the inventory selects one of the player's own
    // characters, so the two are compared by name.
    EXPECT_EQ(wearer->proto()->Name, GameDataTable::Instance().GetHeroInfo(ranger)->Name);
}

TEST_F(CostumeTest, LeadsBackToTheShops) {
    findObject("CostumeShop")->send("ToLobby");
    wait(2);
    EXPECT_FALSE(WorldMapScript::IsShown("CostumeShop"));
    EXPECT_EQ(LobbyMenu::current, ECurrentMenu::Shop);
}

TEST_F(CostumeTest, SellsACostumeOnlyInItsTime) {
    constexpr int knight = 1100, winterCoat = 1101, watchCoat = 1111;
    // Without owned costumes, a missing entry can only mean that the costume is not on sale.
    player.costumeInfos->clear();
    choose(knight);
    wait(1);
    ASSERT_TRUE(costume(winterCoat));
    EXPECT_TRUE(costume(winterCoat)->buyButton->isEnabled());
    EXPECT_FALSE(costume(watchCoat));
    // Hiding the entry is not enough: a request sent without the list must be refused too.
    EXPECT_FALSE(device.ask(player.shop().BuyResource(PRODUCT_TYPE::COSTUME, {}, std::to_string(watchCoat))));
}

TEST_F(CostumeTest, TheTabOfHeroesEndsTheChoiceOfAKind) {
    Object& shop = *findObject("CostumeShop");
    // Taps the first kind listed, whichever it is, since each opens the same list of heroes.
    tap(shop.findPath("Lists/Kinds")->below<CostumeShopListSlotScript>()->object());
    wait(0.5);
    const Object& ofKind = *shop.findPath("Lists/HeroesOfKind");
    EXPECT_TRUE(ofKind.isActive());
    tap(*shop.findPath("Lists/Tabs/Heroes"));
    wait(0.5);
    EXPECT_FALSE(ofKind.isActive());
}

} // namespace game
