// Tests of screens that open over others, and of what the player finds below when he closes them.
#include "client/heroes/HeroCostumeScript.h"
#include "client/heroes/HeroCostumeSlot.h"
#include "client/items/equipment/HeroEquipmentScript.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/InventoryMenu.h"
#include "client/model/requests/GuildRequests.h"
#include "client/model/requests/ShopRequests.h"
#include "client/records/NewItemInformation.h"
#include "client/records/PackageItem.h"
#include "client/records/RuneInformation.h"
#include "client/records/ShopRecords.h"
#include "client/shop/store/GoodsScript.h"
#include "client/shop/store/StoreScript.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ObjectRenderer.h"
#include "engine/widgets/UIRoot.h"
#include "tests/client/journey/Explorer.h"
#include "tests/client/journey/HeroJourney.h"

namespace game {
namespace {

struct OverScreensTest : testing::Test {
    Journey player;
    BoxScript boxes;
    HeroJourney heroes;
    UserDataManagerStandalone& device = dynamic_cast<UserDataManagerStandalone&>(*UserDataManager::Instance);

    static void open(const std::string& button, const std::string& panel) {
        Journey::touch(button);
        ASSERT_TRUE(Journey::until([&] {
            const Object* back = Journey::pressable(panel + "/Back");
            return back && Journey::reaches(*back) && UtilFunctions::GetWorldMapScript()->IsReady();
        })) << panel;
        World::run(60);
    }
    static void openShop() { open("Key/More", "CrystalShopPanel"); }
    static void closeShop() {
        Journey::touch("CrystalShopPanel/Back");
        ASSERT_TRUE(Journey::until([] { return !Journey::shown("CrystalShopPanel(Clone)"); }));
        World::run(60);
    }
    static void openWay(const char* way, const std::string& panel) {
        Journey::returnToTown();
        TellLobby(Name(std::string_view(way)));
        ASSERT_TRUE(Journey::until([&] {
            return Journey::shown(panel) && UtilFunctions::GetWorldMapScript()->IsReady();
        })) << panel;
        World::run(60);
    }
    static void takeAllMails() {
        Journey::touch("Buttons/Mail");
        Journey::touch("MailPanel/TakeAll");
        ASSERT_TRUE(Journey::until([] {
            if (Journey::closeNotice()) return false;
            const Object* close = Journey::pressable("MailPanel/Close");
            return close && Journey::reaches(*close);
        }));
        World::run(60);
        while (Journey::closeNotice()) World::run(60);
    }
};

TEST_F(OverScreensTest, ShowTheirOwnPlaceOnly) {
    device.start(device.guild().CreateGuild("Bakers", true));
    World::run(60);
    for (auto [way, panel] : {std::pair("OpenCraft", "Craft"),
                              {"OpenCostumeShop", "CostumeShop"},
                              {"OpenHeroMix", "HeroMix"},
                              {"OpenStore", "Store"},
                              {"OpenGuild", "Guild"}}) {
        SCOPED_TRACE(panel);
        openWay(way, panel);
        if (Journey::pressable("CostumePackagePurchasePopUpPanel/Close"))
            player.touch("CostumePackagePurchasePopUpPanel/Close");
        openShop();
        const Object* place = nullptr;
        for (const Camera* camera : Camera::all())
            if (!camera->isCovered() && !camera->orthographic && !camera->target) place = camera->object().parent();
        ASSERT_TRUE(place);
        int own = 0;
        for (const ObjectRenderer& part : componentsOf<ObjectRenderer>()) {
            if (!part.isActive() || part.object().above<UIRoot>()) continue;
            const bool isNear = distance(part.transform().position(), place->transform().position()) < 60;
            own += isNear && part.object().isBelow(*place);
            EXPECT_FALSE(isNear && !part.object().isBelow(*place)) << part.object().path();
        }
        EXPECT_GT(own, 0);
        closeShop();
    }
}

// All that the player owns changes while the mailbox covers a screen. When he closes it, the screen must show the same
// as if it had just been opened.
TEST_F(OverScreensTest, FindTheScreenBelowAsIfItWasOpenedAnew) {
    const auto show = [](const LobbyWay& way, const std::string& panel) {
        Journey::returnToTown();
        way.Reopen(*UtilFunctions::GetWorldMapScript());
        Journey::until([&] { return Journey::shown(panel) && UtilFunctions::GetWorldMapScript()->IsReady(); });
        World::run(90);
    };
    int compared = 0;
    for (const LobbyWay* way : LobbyWay::all()) {
        const std::string panel = way->OpensInventory() ? InventoryMenu::panel : way->panel;
        if (panel.empty() || (!way->open.name && !way->reopen) || panel == "UserForum" || panel == "Chatting") continue;
        SCOPED_TRACE(enumText(way->menu) + " " + panel);
        show(*way, panel);
        Object* letters = Journey::pressable("Buttons/Mail");
        if (!letters || !Journey::reaches(*letters) || !Journey::shown(panel)) continue;
        player.touch("Buttons/Mail");
        UserInfo& user = *device.userinfo;
        const bool isRich = user.gold > 1000;
        for (int* amount : {&user.gold, &user.cash, &user.soulcoin, &user.guildPoint, &user.goldenticket})
            *amount = isRich ? 7 : 90000;
        user.heroSlotBuyCount++;
        user.level = isRich ? 12 : 50;
        const auto hero = device.CreateCharacter(80100, 5, 1);
        device.charInfo->set(hero->id, hero);
        for (auto* gems : {&device.userGemInfo->RedGems, &device.userGemInfo->RainbowGems})
            (*gems)->count.assign(6, isRich ? 3 : 70);
        player.touch("MailPanel/Close");
        World::run(60);
        const Explorer::Texts found = Explorer::texts();
        show(*way, panel);
        const Explorer::Texts anew = Explorer::texts();
        std::vector<std::string> old;
        std::ranges::set_difference(found, anew, std::back_inserter(old));
        for (auto& text : old) ADD_FAILURE() << text;
        compared++;
    }
    EXPECT_GT(compared, 15);
}

TEST_F(OverScreensTest, HideTheStoryMapBelowTheShop) {
    player.touch("SetOut");
    ASSERT_TRUE(Journey::until([] { return Journey::pressable("WorldUI/Back"); }));
    World::run(60);
    const Label& title = *Journey::shown("WorldUI")->find("Head")->below<Label>();
    EXPECT_GT(title.finalAlpha(), 0.9f);
    openShop();
    EXPECT_EQ(title.finalAlpha(), 0);
    closeShop();
    EXPECT_GT(title.finalAlpha(), 0.9f);
}

TEST_F(OverScreensTest, LeadBackToTheMenuFromWhichTheSummonsWereOpened) {
    player.touch("Bottom/Shop");
    open("SubMenuShopContainer/Summon", "CrystalShopPanel");
    openShop(); // opens another page of the same shop
    closeShop();
    EXPECT_TRUE(Journey::shown("ShopSubMenu"));
}

TEST_F(OverScreensTest, BringSummonedHeroesToTheListBelow) {
    heroes.bringHeroes(device);
    heroes.open();
    const std::string amount = heroes.hub().heroAmountLabel->text;
    openShop();
    player.touch("Pages/Invite");
    player.touch("Rare/One");
    ASSERT_TRUE(Journey::until([&] {
        for (const char* button : {"SummonCard/Skip", "SummonCard/Close", "CriticalSummon/Close"})
            if (Object* way = Journey::pressable(button); way && Journey::reaches(*way)) tap(*way);
        const Object* back = Journey::pressable("CrystalShopPanel/Back");
        return device.charInfo->size() == 8 && back && Journey::reaches(*back);
    }));
    closeShop();
    EXPECT_NE(heroes.hub().heroAmountLabel->text, amount);
    for (auto& [id, hero] : *device.charInfo) EXPECT_TRUE(heroes.hub().heroInventory->HasHero(id)) << hero->vnum;
}

TEST_F(OverScreensTest, BringTheGiftsOfMailsToTheScreensBelow) {
    heroes.open();
    heroes.go("Gear");
    const auto& gear = *heroes.hub().heroEquipmentScript->component<HeroEquipmentScript>();
    const std::string amount = gear.amountLabel->text;
    const size_t listed = gear.itemInventory->itemInfos.size();
    const int items = device.newItemInfo->size();
    takeAllMails();
    ASSERT_GT(device.newItemInfo->size(), items) << "the mails bring no item";
    player.touch("MailPanel/Close");
    World::run(60);
    EXPECT_NE(gear.amountLabel->text, amount);
    EXPECT_GT(gear.itemInventory->itemInfos.size(), listed);
}

TEST_F(OverScreensTest, ShowTheWardrobeOfTheNextHeroAfterASale) {
    heroes.bringHeroes(device);
    heroes.open();
    heroes.touchHero(heroes.other);
    player.touch("Buttons/Dress");
    World::run(30);
    player.touch("Sales/SellOne");
    ASSERT_TRUE(Journey::until([&] { return !device.charInfo->contains(heroes.other); }));
    World::run(60);
    const auto next = heroes.hub().SELECTED_CHARINFO();
    ASSERT_TRUE(next);
    const auto* wardrobe = Journey::shown("Wardrobe");
    ASSERT_TRUE(wardrobe);
    for (const HeroCostumeSlot* costume : wardrobe->allBelow<HeroCostumeSlot>())
        EXPECT_EQ(costume->heroSlot->currentInfo->vnum / 100, next->vnum / 100);
}

TEST_F(OverScreensTest, LeadToTheStoreThatIsFull) {
    const auto isRune = [](const GoodsScript& goods) {
        return goods.currentInfo && goods.currentInfo->status == PACKAGE_STATUS_TYPE::DISPLAY &&
               goods.currentInfo->package->type == REWARD_TYPE::RUNE;
    };
    GoodsScript* rune = nullptr;
    for (int i = 0; i < 50 && !rune; i++) { // until the peddler sells a rune
        device.start(device.shop().RefreshShopItems());
        World::run(60);
        openWay("OpenStore", "Store");
        for (GoodsScript& goods : componentsOf<GoodsScript>())
            if (goods.isActive() && isRune(goods)) rune = &goods;
    }
    ASSERT_TRUE(rune);
    device.userinfo->heroSlotBuyCount = device.userinfo->runeSlotBuyCount = -50; // no room for heroes and runes
    tap(*rune->object().find("Press"));
    ASSERT_TRUE(Journey::until([] { return Journey::shown("NewInventory") != nullptr; }));
    World::run(60);
    EXPECT_TRUE(heroes.hub().bHeroRuneMode);
}

} // namespace
} // namespace game
