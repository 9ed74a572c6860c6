#include <gtest/gtest.h>

#include <functional>
#include <map>
#include <set>

#include "client/data/Drops.h"
#include "client/data/Grinders.h"
#include "client/data/Items.h"
#include "client/data/Mixing.h"
#include "client/data/Runes.h"
#include "client/data/Stages.h"
#include "client/model/Money.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/model/requests/GuildRequests.h"
#include "client/model/requests/HeroRequests.h"
#include "client/model/requests/ItemRequests.h"
#include "client/model/requests/PartyRequests.h"
#include "client/model/requests/QuestRequests.h"
#include "client/model/requests/ShopRequests.h"
#include "client/model/requests/SocialRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/EventRecords.h"
#include "client/records/FriendInformation.h"
#include "client/records/GemInformation.h"
#include "client/records/GrinderInformation.h"
#include "client/records/LobbyRecords.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/QuestInformation.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserPlayData.h"
#include "tests/client/emulation/Emulation.h"
#include "tests/client/emulation/NewAccount.h"

using namespace game;
using enum DUNGEON_DIFFICULTY;

namespace {

struct FirstHour : testing::Test {
    NewAccount isNew;
    Emulation device;
    UserDataManagerStandalone& player = device.player;

    FirstHour() { logIn(); }
    void logIn() {
        EXPECT_TRUE(device.run(player.account().Login("", true, "", {})));
        EXPECT_TRUE(device.run(player.Initialize()));
        device.run(player.world().GetWorldInfo(WORLD_TYPE::DUNGEON));
    }

    Shared<RewardInformation> win(int act, int stage, DUNGEON_DIFFICULTY difficulty = EASY) {
        player.userinfo->dungeonCost = 99;
        EXPECT_TRUE(std::get<0>(device.ask(
            player.world().DungeonEnter(WORLD_TYPE::DUNGEON, act, stage, make<Party>(), difficulty, false))));
        const auto finish = device.ask(player.world().DungeonLeave(DungeonLeaveReason::CLEAR, make<UserPlayData>()));
        device.run(player.world().GetWorldInfo(WORLD_TYPE::DUNGEON));
        return finish->reward;
    }
    // Returns the stages that can be entered and are not won yet, such as "EASY 1-2, HARD 1-1".
    std::string ahead() {
        std::string stages;
        for (auto& row : GameDataTable::Instance().GetDungeonInfos(WORLD_TYPE::DUNGEON)) {
            const auto stage = player.GetStageInfo(row.world, row.act, row.stage, row.difficulty);
            if (!stage || stage->clear) continue;
            stages +=
                format("{0}{1} {2}-{3}", stages.empty() ? "" : ", ", enumText(row.difficulty), row.act, row.stage);
        }
        return stages;
    }
    // Returns the player's heroes, such as "1100*2/1": the hero 1100 with two stars at level 1.
    std::string heroes() {
        std::map<std::string, int> kinds;
        for (auto& [id, hero] : *player.charInfo)
            kinds[format("{0}*{1}/{2}", hero->vnum, hero->star_rate, hero->level)]++;
        std::string text;
        for (auto& [kind, count] : kinds)
            text += (text.empty() ? "" : " ") + kind + (count > 1 ? format("x{0}", count) : "");
        return text;
    }
};

} // namespace

TEST_F(FirstHour, BeginsWithTwoHeroesAndOneStage) {
    const UserInfo& user = *player.userinfo;
    EXPECT_EQ(user.username, "");
    EXPECT_EQ(format("{0} {1} {2} {3} {4} {5}", user.level, user.exp, user.dungeonCost, user.gold, user.cash,
                     user.friendshipScore),
              "1 0 31 500 0 0");
    EXPECT_EQ(heroes(), "1100*2/1 3100*2/1");
    EXPECT_EQ(player.GetParty(PARTY_TYPE::DUNGEON)->Get(1), std::next(player.charInfo->begin())->first);
    EXPECT_EQ(player.newItemInfo->size() + player.runeInfo->size() + player.GrinderInfos->size(), 0u);
    EXPECT_EQ(player.userSummonResourceInformation->normal_scroll, 1);
    EXPECT_EQ(player.userSummonResourceInformation->rare_scroll, 0);
    EXPECT_EQ(ahead(), "EASY 1-1");
    EXPECT_FALSE(player.bTutorialEnd);
    EXPECT_EQ(device.complaints(), "");
}

// The first tutorial steps begin only if the player has a certain number of heroes, so random rewards must not bring
// any.
TEST_F(FirstHour, HasTheHeroesThatEachLessonCounts) {
    const auto first = std::get<0>(device.ask(player.shop().SummonHero(SUMMON_TYPE::NORMAL_SCROLL, 0, {})))->front();
    EXPECT_EQ(player.charInfo->size(), 3u);
    EXPECT_TRUE(first->vnum == 73200 || first->vnum == 115200) << first->vnum;
    EXPECT_GT(first->skill_level_0, 0);
    EXPECT_EQ(player.userinfo->exp, 0);

    win(1, 1);
    EXPECT_EQ(ahead(), "EASY 1-2");
    EXPECT_FALSE(win(1, 2)->HERO) << "the lesson shows them, not the result";
    for (int again = 0; again < 30; again++) win(1, 1 + again % 2);
    for (auto& [id, quest] : OrderedMap(*player.questInfos))
        if (quest->status == QUEST_STATUS::COMPLETED) device.run(player.quests().GetQuestReward(id, {}));
    std::vector<int64_t> mails;
    for (auto& [id, mail] : *player.mailInfos) mails.push_back(id);
    device.run(player.social().GetMailRewards(mails, {}));
    EXPECT_EQ(heroes(), format("1100*2/1 3100*2/1 {0}*2/1 802400*1/1 803500*3/1x2", first->vnum));
    EXPECT_EQ(ahead(), "EASY 1-3");

    const auto wren = win(1, 3)->HERO->front();
    EXPECT_EQ(format("{0}*{1}/{2}", wren->vnum, wren->star_rate, wren->level), "11100*2/6");
    EXPECT_NE(player.GetParty(PARTY_TYPE::DUNGEON)->GetPartySlot(wren->id), 0);
    EXPECT_FALSE(win(1, 3)->HERO) << "a gift is given twice";
    win(1, 4);
    EXPECT_FALSE(player.bTutorialEnd);
    EXPECT_EQ(win(1, 5)->ITEM->back()->itemType, ITEM_TYPE::SWORD);
    EXPECT_TRUE(player.bTutorialEnd) << "his heroes would never die";

    const auto good = std::get<0>(device.ask(player.shop().SummonHero(SUMMON_TYPE::RARE_SCROLL, 0, {})))->front();
    EXPECT_TRUE(good->vnum == 31300 || good->vnum == 96400) << good->vnum;
    EXPECT_EQ(good->star_rate, 3);
    EXPECT_NE(player.GetParty(PARTY_TYPE::DUNGEON)->GetPartySlot(good->id), 0);
}

TEST_F(FirstHour, TheResultShowsTheDumplingsIfTheirLessonDoesNotCome) {
    win(1, 1); // the player has only two heroes, so the tutorial about dumplings does not come
    const auto found = win(1, 2)->HERO;
    ASSERT_TRUE(found);
    EXPECT_EQ(found->size(), 3u);
}

TEST_F(FirstHour, NothingFromTheFirstActWaitsForItsSetInVain) {
    std::map<ITEM_SET, std::set<ITEM_TYPE>> sets;
    for (int stage = 1; stage <= 8; stage++)
        for (auto& item : win(1, stage)->ITEM.value_or(std::vector<Shared<NewItemInformation>>()))
            sets[item->set_type].insert(item->itemType);
    EXPECT_FALSE(sets.empty());
    for (auto& [set, types] : sets)
        EXPECT_EQ(std::ssize(types), GameDataTable::Instance().GetItemSetInfo(set)->SetForm) << enumText(set);
}

TEST_F(FirstHour, FindsOnlyWhatTheSheetOfTheStageNames) {
    const auto& tables = GameDataTable::Instance();
    for (int act = 1; act <= 3; act++)
        for (int stage = 1; stage <= 8; stage++) {
            // Of a stage's five groups of drops, this one contains the items.
            const int group = tables.GetStageRewardInfo(WORLD_TYPE::DUNGEON, act, stage, EASY).drop_item02;
            for (auto& item : win(act, stage)->ITEM.value_or(std::vector<Shared<NewItemInformation>>()))
                EXPECT_TRUE(std::ranges::any_of(
                    tables.GetDropList(group),
                    [&](auto& drop) {
                        return drop->RewardType02 == enumText(item->itemType) &&
                               tables.GetItemPerData(toInt(drop->RewardType03))->WeightOf(item->set_type) > 0;
                    }))
                    << act << "-" << stage << " " << enumText(item->set_type);
        }
}

// Summons bring only heroes whom the story has introduced. Otherwise, the story would introduce a hero whom the player
// already has.
TEST_F(FirstHour, NobodyComesBeforeTheStoryHasIntroducedHim) {
    const auto met = [&](int vnum) {
        for (int summons = 0; summons < 300; summons++) {
            const auto hero =
                std::get<0>(device.ask(player.shop().SummonHero(SUMMON_TYPE::CRYSTAL_SCROLL, 0, {})))->front();
            const int kind = hero->vnum;
            player.charInfo->remove(hero->id);
            if (kind == vnum) return true;
        }
        return false;
    };
    player.userinfo->cash = 1'000'000;
    device.ask(player.shop().SummonHero(SUMMON_TYPE::NORMAL_SCROLL, 0, {}));
    constexpr int odo = 28500, auri = 95500;
    EXPECT_FALSE(met(odo));
    for (int stage = 1; stage <= 7; stage++) win(1, stage);
    EXPECT_TRUE(met(odo));
    EXPECT_FALSE(met(auri));
}

// All heroes and runes that a stage shows before the battle can be found there.
TEST_F(FirstHour, WhatAStageNamesCanBeFound) {
    const GameDataTable& tables = GameDataTable::Instance();
    const auto search = [&](const WorldDungeonRewardData& stage) {
        std::set<std::string> named, found;
        for (int group :
             {stage.drop_item01, stage.drop_item02, stage.drop_item03, stage.drop_item04, stage.drop_item05})
            for (auto& drop : group == 0 ? Rows<CWorldDropData>() : tables.GetDropList(group)) {
                if (drop->RewardType01 == REWARD_TYPE::HERO) named.insert(drop->RewardType02);
                if (drop->RewardType01 != REWARD_TYPE::RUNE) continue;
                for (RUNE_TYPE type : tables.GetRunePerData(toInt(drop->RewardType03))->GetTypes())
                    named.insert(enumText(type));
            }
        for (int battle = 0; battle < 5000 && found != named; battle++)
            for (auto& find : player.beginning->Promise(stage))
                if (find->reward == REWARD_TYPE::HERO || find->reward == REWARD_TYPE::RUNE) found.insert(find->value0);
        EXPECT_EQ(found, named) << stage.id;
    };
    for (WORLD_TYPE world : {WORLD_TYPE::ADVENT, WORLD_TYPE::PROP, WORLD_TYPE::GUERILLA, WORLD_TYPE::DUNGEON})
        for (auto& stage : tables.GetDungeonInfos(world)) {
            search(stage);
            if (world == WORLD_TYPE::DUNGEON && stage.difficulty == EASY) win(stage.act, stage.stage);
        }
}

TEST_F(FirstHour, GreetsWithNothingBeforeTheFirstActIsWon) {
    EXPECT_EQ(player.attendanceInfomation->progression, 1);
    EXPECT_FALSE(player.attendanceInfomation->new_event);
    EXPECT_EQ(player.mailInfos->size(), 2u) << "the first day's gifts";
    EXPECT_TRUE(device.ask(player.account().RequestNotice())->empty());
    for (int stage = 1; stage <= 8; stage++) win(1, stage);

    DateTime::setClock(DateTime::localNow().addDays(1));
    const Guard today([] { DateTime::setClock({}); });
    device.run(player.quests().GetAttendenceInfo());
    EXPECT_TRUE(player.attendanceInfomation->new_event);
    EXPECT_EQ(player.newbieAttendanceInformation->progress, 1);
}

struct FirstTraining : FirstHour, testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(Dice, FirstTraining, testing::Range(0, 10));

TEST_P(FirstTraining, CanBePaid) {
    gameRandom().seed(static_cast<uint64_t>(GetParam()));
    win(1, 1);
    win(1, 2);
    EXPECT_GE(player.userinfo->gold, 3 * player.charInfo->begin()->second->FUSION_COST());
}

// A friend who lends a stronger hero would win the first acts for the player.
TEST_F(FirstHour, FriendsAreAsFarAsThePlayerAndStaySo) {
    auto& best = *player.charInfo->begin()->second;
    auto differs = [&](const FriendInformation& other) {
        const auto& lent = *other.leaderInfo;
        return lent.star_rate != best.star_rate || std::abs(lent.level - best.level) > 2 ||
               std::abs(other.level - player.userinfo->level) > 2;
    };
    auto proposals = device.ask(player.social().GetRecommendFriendList());
    proposals->push_back(device.ask(player.social().SearchFriend("Ann")));
    const auto waiting = device.ask(player.social().GetAddAwaitingList());
    proposals->insert(proposals->end(), waiting->begin(), waiting->end());
    for (auto& other : *proposals) {
        EXPECT_FALSE(differs(*other)) << other->name;
        device.run(player.social().RequestAddFriend(other->pzguid));
    }
    best.star_rate = 3;
    best.level = 20;
    player.userinfo->level = 9;
    const auto asked = device.ask(player.social().GetRequestAddFriendList());
    ASSERT_FALSE(asked->empty());
    for (auto& other : *asked) EXPECT_FALSE(differs(*other)) << other->name;
    device.run(player.social().GetGameFriendList());
    ASSERT_FALSE(player.friendInfos->empty());
    for (auto& [id, other] : *player.friendInfos) {
        EXPECT_FALSE(differs(*other)) << other->name;
        const auto lent = std::get<0>(device.ask(player.social().GetFriendLeaderInfo(id)));
        EXPECT_EQ(lent->level, other->leaderInfo->level);
    }
}

TEST_F(FirstHour, FirstVisitsGiveSomething) {
    for (int victory = 0; victory < 2; victory++) {
        win(1, 4, HARD); // only the first victory brings tickets for the golden cat's dungeon
        EXPECT_EQ(player.userinfo->goldenticket, 3);
    }
    for (int act = 1; act <= 5; act++) {
        device.ask(player.world().DungeonEnter(WORLD_TYPE::GUERILLA, act, 1, make<Party>(), EASY, false));
        const auto finish = device.ask(player.world().DungeonLeave(DungeonLeaveReason::CLEAR, make<UserPlayData>()));
        EXPECT_TRUE(finish->reward->RUNE && !finish->reward->RUNE->empty()) << "ambush " << act;
    }
    device.ask(player.world().DungeonEnter(WORLD_TYPE::ADVENT, 1, 1, make<Party>(), EASY, false));
    EXPECT_EQ(
        device.ask(player.world().DungeonLeave(DungeonLeaveReason::CLEAR, make<UserPlayData>()))->reward->RARE_SCROLL,
        1);
}

TEST_F(FirstHour, TheArenaPaysLessThanTheStory) {
    win(2, 8);
    const auto stage = GameDataTable::Instance().GetStageRewardInfo(WORLD_TYPE::DUNGEON, 2, 8, EASY);
    player.userinfo->level = 10;
    device.run(player.arena().GetArenaInfo({}));
    for (const bool hasWon : {true, false}) {
        const int before = player.userinfo->gold;
        device.ask(player.arena().EnterArena(player.arenaInfomation->opponents[0]->pzguid, 1, false, 0));
        const auto pay = std::get<0>(device.ask(player.arena().LeaveArena(hasWon, {}, nullptr, "")));
        EXPECT_EQ(player.userinfo->gold, before + pay->GOLD);
        EXPECT_GT(pay->EXP, 0);
        EXPECT_LT(pay->GOLD, stage.gold);
        EXPECT_LT(pay->EXP, stage.exp);
        EXPECT_EQ(pay->HONOR > 0, hasWon);
    }
}

// Rewards for old seasons would make a new player rich: the world boss pays the best tenth 200,000 gold, and a guild
// pays its members 20,000.
TEST_F(FirstHour, NothingIsPaidForSeasonsBeforeThePlayerCame) {
    const auto boss = [&] { return std::get<1>(device.ask(player.arena().GetWorldBossInfo())); };
    EXPECT_TRUE(boss()->bReward);
    EXPECT_FALSE(std::get<0>(device.ask(player.arena().GetWorldBossReward(1))));
    EXPECT_EQ(boss()->MyRank, 0);
    EXPECT_TRUE(std::get<0>(device.ask(player.arena().EnterCheckWorldBoss(1))));
    auto report = make<UserPlayData>();
    report->WorldBossScore = 10'000;
    device.run(player.arena().LeaveWorldBoss(DungeonLeaveReason::CLEAR, report, 1));
    EXPECT_GT(boss()->MyRank, 50'000);

    player.userinfo->gold = 200'000;
    EXPECT_TRUE(device.ask(player.guild().CreateGuild("Dawn", true)));
    const int before = player.userinfo->gold;
    device.run(player.guild().RequestGuildContributionReward({}));
    device.run(player.guild().RequestGuildContributionRankReward({}));
    EXPECT_EQ(player.userinfo->gold, before);
}

TEST_F(FirstHour, StagesOpenInTheirOrder) {
    struct {
        int act, stage;
        DUNGEON_DIFFICULTY difficulty;
        const char* ahead;
    } const steps[] = {{1, 7, EASY, "EASY 1-8"},
                       {1, 8, EASY, "EASY 2-1"},
                       {3, 8, EASY, "HARD 1-1"},
                       {2, 8, HARD, "HARD 3-1"},
                       {3, 8, HARD, "HELL 1-1"}};
    auto next = std::begin(steps);
    for (auto difficulty : enumValues<DUNGEON_DIFFICULTY>())
        for (int act = 1; act <= 3; act++)
            for (int stage = 1; stage <= 8; stage++) {
                win(act, stage, difficulty);
                if (next == std::end(steps) || next->act != act || next->stage != stage ||
                    next->difficulty != difficulty)
                    continue;
                EXPECT_EQ(ahead(), next++->ahead);
            }
    EXPECT_EQ(next, std::end(steps));
    EXPECT_EQ(ahead(), "");
    EXPECT_GT(player.userinfo->level, 10);
    EXPECT_EQ(device.complaints(), "");
}

TEST_F(FirstHour, GoesOnAfterAnotherLogin) {
    device.run(player.account().SetNickname("Tilda", {}));
    win(1, 1);
    const std::string owned = heroes();
    const int gold = player.userinfo->gold;
    player.ClearWorldInfo_Logout();
    logIn();
    EXPECT_EQ(player.userinfo->username, "Tilda");
    EXPECT_EQ(player.userinfo->gold, gold);
    EXPECT_EQ(heroes(), owned);
    EXPECT_EQ(ahead(), "EASY 1-2");
    EXPECT_EQ(player.userSummonResourceInformation->normal_scroll, 1);
}

// A battle can go on after the logout, until the title has loaded.
TEST_F(FirstHour, ABattleThatEndsAfterTheLogoutIsNotWon) {
    device.run(player.world().DungeonEnter(WORLD_TYPE::DUNGEON, 1, 1, make<Party>(), EASY, false));
    const int gold = player.userinfo->gold;
    player.ClearWorldInfo_Logout();
    EXPECT_FALSE(device.ask(player.world().DungeonLeave(DungeonLeaveReason::CLEAR, make<UserPlayData>())));
    logIn();
    EXPECT_EQ(ahead(), "EASY 1-1");
    EXPECT_EQ(player.userinfo->gold, gold);
    win(1, 1);
    EXPECT_EQ(player.userSummonResourceInformation->normal_scroll, 1) << "its reward was still there";
    player.ClearWorldInfo_Logout();
    EXPECT_FALSE(device.ask(player.account().CheckVersion()));
    EXPECT_TRUE(device.ask(player.account().Unregister()));
    logIn();
    EXPECT_EQ(ahead(), "EASY 1-1") << "of a new account";
}

TEST_F(FirstHour, RequestsThatCostTooMuchChangeNothing) {
    auto add = [&](int vnum, int stars, int level) {
        auto hero = player.CreateCharacter(vnum, stars, level);
        player.charInfo->set(hero->id, hero);
        return hero->id;
    };
    const int64_t hero = player.charInfo->begin()->first, other = add(1100, 2, 1), grown = add(80102, 6, 40),
                  twin = add(80102, 6, 40), sleeper = add(80100, 5, 1);
    auto sword = player.CreateItemNew(ITEM_SET::SetATK, ITEM_TYPE::SWORD, ITEM_GRADE::LEGEND, 6, 1);
    player.newItemInfo->set(sword->id, sword);
    device.run(player.items().EquipItemTo(hero, sword->id, 0));
    auto stone = make<GrinderInformation>();
    stone->id = 1;
    stone->grinderId = GameDataTable::Instance().GetGrinderDatas().front()->id;
    player.GrinderInfos->set(1, stone);
    auto recipe = GameDataTable::Instance().GetHeroMixDatas().front();

    struct {
        const char* name;
        std::function<void()> request;
    } const requests[] = {{"training", [&] { device.ask(player.heroes().FusionHero(hero, {other})); }},
                          {"promotion", [&] { device.run(player.heroes().PromoteHero(hero, {other})); }},
                          {"awakening", [&] { device.ask(player.heroes().AwakeHero(sleeper)); }},
                          {"transcendence", [&] { device.ask(player.heroes().TranscendenceHero(grown, twin)); }},
                          {"combination", [&] { device.ask(player.heroes().HeroMix(recipe->id, {other})); }},
                          {"extraction", [&] { device.ask(player.heroes().ExtractSoulStone({other})); }},
                          {"refining", [&] { device.ask(player.items().RefineGem(GEM_TYPE::RED_GEM, 0, false)); }},
                          {"breaking gems", [&] { device.ask(player.items().RefineGem(GEM_TYPE::RED_GEM, 1, true)); }},
                          {"rainbow gem", [&] { device.ask(player.items().RefineRainbowGem()); }},
                          {"whetstone", [&] { device.run(player.items().GrindingItem(sword->id, 1)); }},
                          {"taking off", [&] { device.run(player.items().UnequipItem(sword->id)); }},
                          {"enhancing", [&] { device.run(player.items().FusionItem(sword->id, {})); }},
                          {"favourites", [&] { device.ask(player.parties().UnlockFavoriteSlot(3)); }},
                          {"standing up", [&] { device.ask(player.world().DungeonRevive()); }},
                          {"tunnels", [&] { device.ask(player.world().CulvertReset()); }},
                          {"summon with soul stones",
                           [&] { device.ask(player.shop().SummonHero(SUMMON_TYPE::SOUL_STONE, 1100, {})); }}};
    auto state = [&] {
        std::string text = heroes() + format(" gold {0} crystals {1} worn {2} ground {3}", player.userinfo->gold,
                                             player.userinfo->cash, sword->equip_char_id, sword->GrinderCount);
        for (GEM_TYPE colour : enumValues<GEM_TYPE>())
            for (int count : player.userGemInfo->GetGemInformation(colour)->count) text += format(" {0}", count);
        for (int stones : player.userSummonResourceInformation->soul_stones) text += format(" {0}", stones);
        return text + format(" stones {0}", player.GrinderInfos->size());
    };
    device.run(player.shop().GetHeroSoulStoneInfos());
    player.userinfo->gold = player.userinfo->cash = 0;
    const std::string before = state();
    for (auto& poor : requests) {
        poor.request();
        EXPECT_EQ(state(), before) << poor.name;
    }
}

TEST_F(FirstHour, TheArenaBeginsWithoutAPast) {
    device.ask(player.arena().GetArenaInfo({}));
    const auto standing = player.arenaInfomation;
    ASSERT_TRUE(standing);
    EXPECT_EQ(standing->grade, ARENA_TIER::LINEN);
    EXPECT_EQ(standing->win + standing->lose + standing->draw, 0);
    EXPECT_FALSE(standing->bHasReward);
    EXPECT_FALSE(standing->opponents.empty());
    EXPECT_TRUE(player.friendInfos == nullptr || player.friendInfos->empty());
}

TEST_F(FirstHour, TheArenaRemembersTheLastWeekFromTheSecondOn) {
    const auto look = [&]() -> const ArenaInfomation& {
        device.run(player.arena().GetArenaInfo({}));
        return *player.arenaInfomation;
    };
    while (look().grade == ARENA_TIER::LINEN) {
        player.userinfo->arenaCost = 10;
        device.ask(player.arena().EnterArena(player.arenaInfomation->opponents[9]->pzguid, 1, false, 0));
        device.ask(player.arena().LeaveArena(true, {}, nullptr, ""));
    }
    EXPECT_EQ(look().prev_grade, ARENA_TIER::UNRANK);
    DateTime::advanceClock(TimeSpan::days(7));
    EXPECT_EQ(look().prev_grade, ARENA_TIER::LEATHER);
}
