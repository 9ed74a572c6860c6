// Nobody pays for nothing: whatever a player presses, when he has less of something afterwards, he has more of something else,
// or what he has is better. MOVES=20000 SEED=3 presses so often.
#include <map>
#include <set>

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
#include "client/shop/store/GoodsScript.h"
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
        for (const std::string_view part : split(toJson(record), ',')) { // parts without a name go on with a list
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
        all["goods"] = toJson(user.limitedGoodsInformation) + toJson(user.dailyBonusInformation) +
                       toJson(user.attendanceProductsInformation);
        for (const GoodsScript& place : componentsOf<GoodsScript>()) // of the peddler, who also sells places
            if (place.currentInfo) all["shelves"] += enumText(place.currentInfo->status);
        return all;
    }
    // Empty: it was a fair deal.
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
    explorer.skipped = {"Quit \"Text_AskLogout", "PartySetupPanel/Main/Party/Enter/SetOut"}; // fights cost keys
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

} // namespace
} // namespace game
