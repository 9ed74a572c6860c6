// Accounts in a game without a server, and the requests for developers.
#include <gtest/gtest.h>

#include "client/data/Heroes.h"
#include "client/model/UtilTime.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/ItemRequests.h"
#include "client/model/requests/SocialRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/EventRecords.h"
#include "client/records/GemInformation.h"
#include "client/records/GrinderInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/RuneInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/SeenScenes.h"
#include "client/settings/ServerInfo.h"
#include "client/settings/StoredKeys.h"
#include "client/ui/MessageBox.h"
#include "engine/store/Json.h"
#include "tests/client/emulation/Emulation.h"

using namespace game;

namespace {

struct Account : testing::Test {
    Emulation device;
    UserDataManagerStandalone& player = device.player;

    bool login() {
        return device.run(
            player.account().Login("", true, "", [this](bool success) { heard += success ? "true " : "false "; }));
    }
    Callback<bool> hear() {
        return [this](bool answer) { heard += answer ? "true " : "false "; };
    }
    std::string heard;
};

} // namespace

TEST_F(Account, LoginCreatesAllRecords) {
    ASSERT_TRUE(login());
    const UserInfo& user = *player.userinfo;
    EXPECT_EQ(heard, "true ");
    EXPECT_EQ(user.level, 30);
    EXPECT_EQ(user.gold, 10000000);
    EXPECT_EQ(user.dungeonCost, user.maxKey());
    EXPECT_EQ(user.HERO_SLOTS(), 192);
    EXPECT_TRUE(user.GuestMode);

    std::string kinds;
    for (auto& [id, hero] : *player.charInfo) kinds += std::to_string(hero->vnum) + " ";
    EXPECT_TRUE(
        kinds.ends_with("80502 73200 87403 90102 95503 95503 92502 92502 89202 105202 54200 73202 39502 "
                        "87403 90102 95503 95503 92502 92502 89202 105202 54200 73202 39502 815500 816500 "))
        << kinds;
    EXPECT_EQ(player.newItemInfo->size(), 40);
    EXPECT_EQ(player.runeInfo->size(), 100);
    EXPECT_EQ(player.mailInfos->size(), 101); // 100, and the letter with the first day's gift
    EXPECT_FALSE(player.GrinderInfos->empty());
    EXPECT_FALSE(player.costumeInfos->empty());
    EXPECT_EQ(player.userSummonResourceInformation->soul_stones.size(), 5);
    EXPECT_TRUE(player.userSummonEventInformation->IsParticularSummonEvent());
    EXPECT_TRUE(player.limitedGoodsInformation.at(PRODUCT_TYPE::GUERRILLACOST_1)->buy_enable);
    EXPECT_TRUE(player.attendanceInfomation->new_event);
    EXPECT_EQ(device.complaints(), "");
}

TEST_F(Account, KeysComeBackForAllTheTimeThatHasPassed) {
    DateTime::setClock(DateTime(2024, 5, 1, 18));
    const Guard runs([] { DateTime::setClock({}); });
    ASSERT_TRUE(login());
    UserInfo& user = *player.userinfo;
    player.onFrame();
    user.dungeonCost = user.arenaCost = 0;
    const struct {
        double minutes;
        int keys;
    } waits[] = {{1, 0}, {31, 10}, {1, 11}, {-24 * 60, 11}, {3, 12}, {24 * 60, user.maxKey()}, {60, user.maxKey()}};
    for (auto& [minutes, keys] : waits) {
        DateTime::advanceClock(TimeSpan::minutes(minutes));
        player.onFrame();
        EXPECT_EQ(user.dungeonCost, keys) << "after " << minutes << " minutes";
    }
    user.dungeonCost--;
    player.onFrame();
    EXPECT_EQ(user.dungeonCost, user.maxKey() - 1) << "the time with all keys counts for no other";
}

// Uids are never reset, so the heroes of the next account have new ones.
TEST_F(Account, LoginAfterUnregisterCreatesANewAccount) {
    ASSERT_TRUE(login());
    const int64_t first = player.userinfo->leaderHeroID;
    const size_t costumes = player.costumeInfos->size();
    EXPECT_TRUE(device.ask(player.items().RefineRainbowGem()));
    ASSERT_TRUE(login());
    EXPECT_EQ(player.userinfo->leaderHeroID, first); // the account is the same, with all its heroes
    EXPECT_EQ(player.costumeInfos->size(), costumes);

    EXPECT_TRUE(device.run(player.account().Unregister(hear())));
    EXPECT_TRUE(player.charInfo->empty());
    EXPECT_EQ(player.userinfo->username, "DefaultName");
    ASSERT_TRUE(login());
    EXPECT_NE(player.userinfo->leaderHeroID, first);
    EXPECT_TRUE(player.charInfo->contains(player.userinfo->leaderHeroID));
    EXPECT_TRUE(player.charInfo->contains(player.ActiveParty()->slot0));
    EXPECT_EQ(player.userGemInfo->RedGems->count.at(2), 99);
}

// Without a server, an account is lost when the program ends, but its settings stay on the device. The next account
// must not find them.
TEST_F(Account, StartsWithoutTheMarksOfTheLastOne) {
    const struct {
        std::string key;
        bool stays;
    } stored[] = {{"SelectedFavoriteIndex", false}, // the favourite heroes are gone
                  {StoredKeys::ActivePartyIndex(PARTY_TYPE::WORLDBOSS, 0), false},
                  {StoredKeys::ActivePartyIndex(PARTY_TYPE::SOUL, 3), false},
                  {StoredKeys::ChapterReward(1001), false},
                  {SeenScenes::keyOf(DUNGEON_DIFFICULTY::EASY, 1, 1), false}, // the story begins anew
                  {StoredKeys::Saw("ARENA"), false}, // the tutorial about the arena begins again
                  {StoredKeys::Saw("SKILL"), true},
                  {StoredKeys::SpeedMode(WORLD_TYPE::DUNGEON), true},
                  {StoredKeys::Saw("SOUL"), true},
                  {"BGMMute", true}};
    for (auto& [key, stays] : stored) PlayerPrefsScript::SetInt(key, 1);
    PlayerPrefsScript::SetString("HeroSortType", "LEVEL");
    UtilFunctions::StoreNowDateTime(StoredKeys::LastGuildRaidOpen);
    ASSERT_TRUE(login());
    for (auto& [key, stays] : stored) EXPECT_EQ(PlayerPrefsScript::GetInt(key, -1), stays ? 1 : -1) << key;
    EXPECT_EQ(PlayerPrefsScript::GetString("HeroSortType"), "LEVEL");
    EXPECT_TRUE(UtilFunctions::CheckAnotherDay(StoredKeys::LastGuildRaidOpen));

    PlayerPrefsScript::SetInt("SelectedFavoriteIndex", 2);
    ASSERT_TRUE(login()); // again, to the same account
    EXPECT_EQ(PlayerPrefsScript::GetInt("SelectedFavoriteIndex", -1), 2);
}

TEST_F(Account, SharesNoSettingsWithAPlayerOfAServer) {
    PlayerPrefsScript::BelongTo(2000);
    PlayerPrefsScript::SetInt("LastAct", 3);
    ASSERT_TRUE(login());
    EXPECT_EQ(PlayerPrefsScript::GetInt("LastAct"), 0);
    PlayerPrefsScript::SetInt("LastAct", 2);
    PlayerPrefsScript::BelongTo(2000);
    EXPECT_EQ(PlayerPrefsScript::GetInt("LastAct"), 0);
}

TEST_F(Account, ALogoutChangesNothing) {
    DateTime::setClock(DateTime(2024, 5, 1, 18));
    const Guard runs([] { DateTime::setClock({}); });
    ASSERT_TRUE(login());
    EXPECT_TRUE(device.ask(player.items().RefineRainbowGem()));
    std::vector<int64_t> whetstones;
    for (auto& [id, whetstone] : *player.GrinderInfos) whetstones.push_back(id);
    device.run(player.items().SellGrinder(whetstones));
    EXPECT_TRUE(device.ask(player.account().SetPlayerLeader(std::next(player.charInfo->begin(), 3)->first)));

    const auto look = [&] {
        std::map<std::string, std::string> known;
        const PlayerData& data = player;
        for (auto& field : registered<PlayerData>->fields())
            known[std::string(field.name.text())] = engine::detail::writeJson(*field.type, field.in(&data));
        return known;
    };
    const auto before = look();
    player.ClearWorldInfo_Logout();
    ASSERT_TRUE(login());
    for (auto& [name, value] : look()) EXPECT_EQ(value, before.at(name)) << name;
}

TEST_F(Account, InitializeLogsInOnce) {
    EXPECT_TRUE(device.run(player.Initialize()));
    auto user = player.userinfo;
    EXPECT_EQ(user->level, 30);
    EXPECT_TRUE(device.run(player.Initialize()));
    EXPECT_EQ(player.userinfo, user);
}

TEST_F(Account, NameCanBeChanged) {
    EXPECT_TRUE(device.run(player.account().SetNickname("Anna", hear())));
    EXPECT_EQ(player.userinfo->username, "Anna");
    EXPECT_TRUE(device.run(player.account().BuyNickNameChange("", hear())));
    EXPECT_EQ(device.complaints(), "Name Null");
    player.userinfo->cash = 300 + 299; // enough for one change
    player.start(player.account().BuyNickNameChange("Berta", hear())); // answers at once
    EXPECT_EQ(player.userinfo->username, "Berta");
    player.start(player.account().BuyNickNameChange("Carla", hear()));
    EXPECT_EQ(player.userinfo->username, "Berta");
    EXPECT_EQ(heard, "true true false ");
}

TEST_F(Account, NamesCanBeSeenAndHaveNoSpacesOrCodes) {
    const BoxScript boxes;
    player.userinfo->cash = 1000;
    for (const char* name :
         {"Al B Go", "Wolfgangus", "[-]", "[FF0000]", "[url=a]", "Al[-]", "\u200B\u200B", "\U0001F9FF"}) {
        EXPECT_FALSE(device.ask(player.account().SetNickname(name))) << name;
        EXPECT_FALSE(device.ask(player.account().BuyNickNameChange(name))) << name;
        EXPECT_EQ(boxes.shown.back().text, "Text_NickName_Error");
    }
    EXPECT_EQ(player.userinfo->cash, 1000);
    EXPECT_TRUE(device.ask(player.account().SetNickname("[Al]")));
    EXPECT_TRUE(device.ask(player.account().SetNickname(" Al ")));
    EXPECT_EQ(player.userinfo->username, "Al");
}

TEST_F(Account, CheckVersionDemandsUpdatesOnlyIfSet) {
    for (int i = 0; i < 20; i++) EXPECT_TRUE(device.run(player.account().CheckVersion(hear())));
    EXPECT_EQ(heard.find("true"), std::string::npos);
    player.bDemandsUpdates = true;
    for (int i = 0; i < 20; i++) EXPECT_TRUE(device.run(player.account().CheckVersion(hear())));
    EXPECT_NE(heard.find("true"), std::string::npos);
}

// ---- The world ----

TEST_F(Account, AllStagesAreCleared) {
    EXPECT_TRUE(device.run(player.world().GetWorldInfo(WORLD_TYPE::DUNGEON)));
    auto easy = player.GetStageInfo(WORLD_TYPE::DUNGEON, 1, 1, DUNGEON_DIFFICULTY::EASY);
    auto hell = player.GetStageInfo(WORLD_TYPE::DUNGEON, 1, 1, DUNGEON_DIFFICULTY::HELL);
    ASSERT_TRUE(easy && hell);
    EXPECT_TRUE(easy->clear && !easy->CLOSED() && !easy->useRankMode && hell->useRankMode);
    // The arena has no stages, but the request must still succeed.
    EXPECT_TRUE(device.run(player.world().GetWorldInfo(WORLD_TYPE::ARENATWO)));
}

// ---- Developer requests ----

TEST_F(Account, TestSetupAddsHeroesAndRunes) {
    ASSERT_TRUE(login());
    auto setUp = [&](const char* cheat, const char* value0 = "", const char* value1 = "", const char* value2 = "") {
        heard.clear();
        EXPECT_TRUE(device.run(player.account().TestSetup(cheat, value0, value1, value2, "", hear())));
        return heard;
    };
    EXPECT_EQ(setUp("all"), "false "); // for developers only
    const Guard players([] { ServerInfo::Current().DevMode = false; });
    ServerInfo::Current().DevMode = true;
    EXPECT_EQ(setUp("all"), "true ");
    EXPECT_FALSE(player.partyInfo);
    size_t shown = 0;
    for (auto& kind : GameDataTable::Instance().GetHeroInfos()) shown += kind->Appearance;
    EXPECT_EQ(player.charInfo->size(), shown);

    EXPECT_EQ(setUp("hero", "80100", "6", "33"), "true ");
    EXPECT_EQ((player.charInfo->end() - 1)->second->level, 33);
    EXPECT_EQ(setUp("hero", "80100"), "true ");
    EXPECT_EQ((player.charInfo->end() - 1)->second->star_rate, 4); // heroes of this kind begin with four stars
    EXPECT_EQ(setUp("hero", "80100", "six", "33"), ""); // the fault is logged, and ends only this request
    EXPECT_EQ(setUp("hero", "999", "6", "33"), ""); // there is no hero 999
    EXPECT_EQ(setUp("itemcopy"), "true ");
    EXPECT_EQ(player.charInfo->size(), shown + 2);

    EXPECT_EQ(setUp("rune", "rune7", "", "3"), "true ");
    EXPECT_EQ((player.runeInfo->end() - 3)->second->itemType, RUNE_TYPE::Rune7);
    EXPECT_EQ(setUp("rune", "rune77", "", "3"), "");
    EXPECT_EQ(setUp("rune", "rune77", "", "0"), "true ");
    EXPECT_EQ(player.runeInfo->size(), 103);

    EXPECT_TRUE(device.run(player.account().TestGetHero(0, hear())));
    EXPECT_EQ(player.charInfo->size(), shown + 3);
    EXPECT_TRUE(device.run(player.account().GetTutorialValues()));
}

TEST_F(Account, GetUserInfoReturnsAMadeUpPlayer) {
    ASSERT_TRUE(login());
    const auto own = player.charInfo->size();
    bool answered = false;
    EXPECT_TRUE(device.run(player.social().GetUserInfo(77, [&](auto profile, auto heroes, auto party) {
        answered = true;
        EXPECT_EQ(profile->pzguid, 77);
        EXPECT_EQ(heroes->size(), 5);
        EXPECT_EQ(party->Count(), 5);
        for (auto& [id, hero] : *heroes)
            for (int64_t* slot : hero->itemSlots())
                if (*slot != 0) EXPECT_TRUE(hero->ITEMS->contains(*slot));
    })));
    EXPECT_TRUE(answered);
    EXPECT_EQ(player.charInfo->size(), own);
}
