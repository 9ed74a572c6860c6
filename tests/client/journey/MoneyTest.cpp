// Checks that the player gets something whenever he pays: if he has less of one thing after a press, he must have more
// of another, or better things. MOVES=20000 sets the number of random moves, SEED=3 chooses other moves.
#include <map>
#include <set>

#include "client/assets/AssetBundleManager.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/EventRecords.h"
#include "client/records/GemInformation.h"
#include "client/records/GrinderInformation.h"
#include "client/records/LobbyRecords.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"
#include "client/shop/ProductRules.h"
#include "client/shop/offers/PackageOffers.h"
#include "client/shop/store/GoodsScript.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Number.h"
#include "engine/store/Json.h"
#include "tests/client/journey/Explorer.h"

namespace game {
namespace {

struct Money : testing::Test {
    Journey player;
    UserDataManager& user = *UserDataManager::Instance;

    using Belongings = std::map<std::string, std::string>;
    template <class T>
    static void add(Belongings& to, const char* prefix, const T& record) {
        std::string name;
        for (const std::string_view part : split(toJson(record), ',')) { // parts without a name continue a list
            const size_t colon = part.find("\":");
            if (colon != part.npos) name = part.substr(part.find('"') + 1, colon - part.find('"') - 1);
            to[prefix + name] += colon == part.npos ? "," + std::string(part) : part.substr(colon + 2);
        }
    }
    Belongings belongings() const {
        Belongings all;
        add(all, "", *user.userinfo);
        if (user.userGemInfo) add(all, "gems ", *user.userGemInfo);
        if (user.userSummonResourceInformation) add(all, "scrolls ", *user.userSummonResourceInformation);
        all["heroes"] = toJson(user.charInfo);
        all["items"] = toJson(user.newItemInfo);
        all["runes"] = toJson(user.runeInfo);
        all["grinders"] = toJson(user.GrinderInfos);
        all["costumes"] = toJson(user.costumeInfos);
        all["favourites"] = toJson(user.heroFavorites);
        all["dungeons"] = toJson(user.propDungeonInfos);
        all["letters"] = toJson(user.mailInfos);
        // The player can pay for new opponents.
        if (user.arenaInfomation) all["opponents"] = toJson(user.arenaInfomation->opponents);
        all["goods"] = toJson(user.limitedGoodsInformation) + toJson(user.dailyBonusInformation) +
                       toJson(user.attendanceProductsInformation);
        // In the store, the player can pay to unlock a shelf, or to have other goods offered.
        for (const GoodsScript& shelf : componentsOf<GoodsScript>())
            if (shelf.currentInfo) all["shelves"] += toJson(*shelf.currentInfo);
        return all;
    }
    // Returns what the player has lost without getting anything for it. Empty: nothing.
    static std::string loss(const Belongings& before, const Belongings& after) {
        std::string lost;
        for (auto& [name, value] : after) {
            const auto old = before.find(name);
            if (old == before.end()) return "";
            if (old->second == value) continue;
            const auto was = tryInt64(old->second), is = tryInt64(value);
            if (!was || !is || *is > *was) return "";
            lost += format(" {0}: {1} to {2}", name, *was, *is);
        }
        return lost;
    }
};

TEST_F(Money, BringsSomethingWheneverItGoes) {
    const char *wanted = std::getenv("MOVES"), *seed = std::getenv("SEED");
    const int moves = wanted ? std::atoi(wanted) : 300;
    Random whims(seed ? std::strtoull(seed, nullptr, 10) : 1);
    Explorer explorer;
    explorer.skipped = {"Quit \"Text_AskLogout", "PartySetupPanel/Main/Party/Enter/SetOut"}; // battles cost keys
    Belongings before = belongings();
    int deals = 0;
    explorer.arrived = [&](const std::string& pressed) {
        Belongings now = belongings();
        if (const std::string lost = loss(before, now); !lost.empty()) ADD_FAILURE() << pressed << lost;
        deals += now["cash"] != before["cash"] || now["gold"] != before["gold"];
        before = std::move(now);
    };
    const char* ways[] = {"OpenCrystalShop", "OpenStore",         "OpenCraft", "OpenHeroMix",
                          "OpenSummonHero",  "OpenItemInventory", "OpenGuild", "OpenTowerOfExam"};
    for (int done = 0, way = 0; done < moves; done += 40, way++) {
        TellLobby(std::string(ways[way % std::size(ways)]));
        explorer.wander(40, whims);
        explorer.leave();
    }
    std::printf("%d deals\n", deals);
    EXPECT_GT(deals, 0);
    for (auto& fault : explorer.faults) ADD_FAILURE() << fault;
}

// The player closes the game a moment after a press, and starts it again.
TEST_F(Money, IsNotLostByClosingTheGame) {
    const char *wanted = std::getenv("MOVES"), *seed = std::getenv("SEED");
    const int starts = (wanted ? std::atoi(wanted) : 300) / 20;
    Random whims(seed ? std::strtoull(seed, nullptr, 10) : 1);
    const char* ways[] = {"OpenCrystalShop", "OpenStore",         "OpenCraft", "OpenHeroMix",
                          "OpenSummonHero",  "OpenItemInventory", "OpenQuest", "OpenGuild"};
    int deals = 0;
    for (int start = 0; start < starts && !HasFailure(); start++) {
        Explorer explorer; // a new one each time, since an explorer keeps the whole log
        explorer.skipped = {"Quit \"Text_AskLogout", "PartySetupPanel/Main/Party/Enter/SetOut", "OptionPanel"};
        TellLobby(std::string(ways[start % std::ssize(ways)]));
        explorer.wander(whims.range(0, 8), whims);
        const Belongings before = belongings();
        std::string pressed;
        for (int press = 0; press < 3; press++) { // later presses answer the boxes that have opened
            const auto buttons = Explorer::buttons();
            if (buttons.empty()) break;
            const Object* golden = Journey::pressable("MessagePopup/Quit");
            const Object& button = golden ? *golden : **whims.pick(buttons);
            pressed += " " + button.path();
            if (const auto* box = button.above<MessageBox>())
                pressed += " \"" + box->messageLabel->component<Label>()->text + "\"";
            Input::tap(Touches::screenRect(*button.below<Area>()).centre());
            World::run(whims.range(0, 40));
        }
        user.ClearWorldInfo_Logout();
        loadScene("Title");
        World::run(60);
        player.touch("Touch");
        ASSERT_TRUE(player.until(Journey::isInLobby)) << pressed;
        explorer.leave();
        if (before.contains("shelves")) {
            TellLobby("OpenStore");
            World::run(60);
        }
        const Belongings after = belongings();
        explorer.leave();
        if (const std::string lost = loss(before, after); !lost.empty()) ADD_FAILURE() << pressed << lost;
        deals += before.at("cash") != after.at("cash") || before.at("gold") != after.at("gold");
        for (auto& fault : explorer.faults) ADD_FAILURE() << fault << "\nafter" << pressed;
    }
    std::printf("%d deals\n", deals);
}

// After a purchase, the next offer takes the place of the first one, and costs more. A double click must not buy both.
TEST_F(Money, ADoubleClickBuysOneOffer) {
    while (productsOf(PackageOffer::Sequential).empty()) DateTime::advanceClock(TimeSpan::hours(24));
    World::run(300);
    const auto offered = productsOf(PackageOffer::Sequential);
    UtilFunctions::CreateSequentialPackagePurchasePopUpPanel(*offered[0]);
    World::run(120);
    const int before = user.userinfo->cash;
    const Vector2 button = Touches::screenRect(*Journey::pressable("Package1/Buy")->below<Area>()).centre();
    for (int click = 0; click < 2; click++) {
        Input::tap(button);
        World::run(24);
    }
    World::run(200);
    EXPECT_EQ(user.userinfo->cash, before - nextPrice(*offered[0]).at(0).amount);
}

static Task<> loadOthers() { // keeps the loader busy, as on arrival in the town
    for (int i = 0; i < 100; i++) co_await AssetBundleManager::Instance().LoadBytesJPG("starter_package.jpg");
}

TEST_F(Money, AnOfferThatHasJustAppearedSellsNothing) {
    while (productsOf(PackageOffer::Sequential).empty()) DateTime::advanceClock(TimeSpan::hours(24));
    World::run(300);
    const int before = user.userinfo->cash;
    const auto loading = user.start(loadOthers());
    UtilFunctions::CreateSequentialPackagePurchasePopUpPanel(*productsOf(PackageOffer::Sequential)[0]);
    int frames = 0;
    while (!Journey::pressable("Package1/Buy") && frames < 600) {
        World::frame(1.0 / 60);
        frames++;
    }
    EXPECT_GT(frames, 30);
    const Vector2 button = Touches::screenRect(*Journey::pressable("Package1/Buy")->below<Area>()).centre();
    for (const bool isRead : {false, true}) {
        World::run(isRead ? 60 : 2);
        Input::tap(button);
        World::run(60);
        EXPECT_EQ(user.userinfo->cash < before, isRead);
    }
}

} // namespace
} // namespace game
