// Dungeons, battles, parties and the tower without a server.
#include <gtest/gtest.h>

#include <array>
#include <set>

#include "client/data/Chapters.h"
#include "client/data/Drops.h"
#include "client/data/Levels.h"
#include "client/data/Stages.h"
#include "client/model/Money.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/model/requests/HeroRequests.h"
#include "client/model/requests/QuestRequests.h"
#include "client/model/requests/SocialRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/LobbyRecords.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserPlayData.h"
#include "engine/base/Number.h"
#include "engine/store/Json.h"
#include "tests/client/emulation/Emulation.h"
#include "tests/client/net/BattleStart.h"
#include "tests/client/net/OtherPlayers.h"

using namespace game;

namespace {

struct EmulatedWorld : testing::Test {
    Emulation device;
    UserDataManagerStandalone& player = device.player;

    EmulatedWorld() { device.run(player.account().Login("", true, "", {})); }
    ~EmulatedWorld() override { DateTime::setClock({}); }

    bool enter(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty, bool isAutoRepeat = false) {
        return std::get<0>(
            device.ask(player.world().DungeonEnter(world, act, stage, make<Party>(), difficulty, isAutoRepeat)));
    }
    Shared<DungeonFinishInfo> leave(DungeonLeaveReason reason, int seconds = 60) {
        auto report = make<UserPlayData>();
        report->play_time = seconds;
        return device.ask(player.world().DungeonLeave(reason, report));
    }
};

} // namespace

TEST_F(EmulatedWorld, BattlesCanBeFoughtToEveryEnd) {
    const int64_t hero = player.charInfo->begin()->first;
    for (auto reason : enumValues<DungeonLeaveReason>()) EXPECT_TRUE(device.run(fightOnce(player, hero, reason)));
    EXPECT_EQ(device.complaints(), "");
    EXPECT_TRUE(leave(DungeonLeaveReason::SURRENDER));
    EXPECT_EQ(device.complaints(), "bInDungeon false");
}

// The result screen gives the heroes their experience, and then requests the list of heroes. At this request, the
// emulated server rewards each hero who has reached his highest level.
TEST_F(EmulatedWorld, TheHighestLevelReachedInABattlePaysItsCrystalsOnce) {
    const auto hero = player.CreateCharacter(1100, 5, 1);
    player.charInfo->set(hero->id, hero);
    const size_t before = player.mailInfos->size();
    for (int battle = 0; battle < 2; battle++) {
        player.userinfo->dungeonCost = 100;
        EXPECT_TRUE(enter(WORLD_TYPE::DUNGEON, 1, 1, DUNGEON_DIFFICULTY::EASY));
        leave(DungeonLeaveReason::CLEAR);
        device.run(player.heroes().GetCharacterInfo());
        EXPECT_EQ(player.mailInfos->size(), before + battle);
        hero->PushExp(100'000'000);
        device.run(player.heroes().GetCharacterInfo());
        ASSERT_EQ(player.mailInfos->size(), before + 1);
        const RewardInfo& reward = *player.mailInfos->begin()->second->rewards->at(0);
        EXPECT_EQ(std::pair(reward.reward, reward.value0), std::pair(REWARD_TYPE::CASH, std::string("10")));
    }
}

TEST_F(EmulatedWorld, ALostEasyBattleGivesItsKeysBack) {
    for (const bool isEasy : {true, false}) {
        player.userinfo->dungeonCost = 100;
        EXPECT_TRUE(enter(WORLD_TYPE::DUNGEON, 1, 1, isEasy ? DUNGEON_DIFFICULTY::EASY : DUNGEON_DIFFICULTY::HARD));
        const int paid = 100 - player.userinfo->dungeonCost;
        EXPECT_GT(paid, 0);
        EXPECT_EQ(leave(DungeonLeaveReason::DEFEATED)->keysBack, isEasy ? paid : 0);
        EXPECT_EQ(player.userinfo->dungeonCost, isEasy ? 100 : 100 - paid);
    }
}

TEST_F(EmulatedWorld, TheGoldenCatPaysOnce) {
    player.userinfo->goldenticket = 1;
    // The golden cat has a dungeon of its own, and sometimes visits a stage of the story.
    for (const WORLD_TYPE world : {WORLD_TYPE::GOLDENCAT, WORLD_TYPE::DUNGEON}) {
        EXPECT_TRUE(enter(world, 1, 1, DUNGEON_DIFFICULTY::EASY));
        player.SetGoldenCatCoinCurrentBattle(5000);
        EXPECT_GE(leave(DungeonLeaveReason::DEFEATED)->reward->GOLD, 5000);
        const int gold = player.userinfo->gold;
        leave(DungeonLeaveReason::SURRENDER); // giving up a raid must not pay the gold again
        EXPECT_EQ(player.userinfo->gold, gold);
    }
}

// The golden cat sometimes visits battles of the harder difficulties.
TEST_F(EmulatedWorld, AWanderingCatLeavesItsTicketToWhoeverCatchesIt) {
    const auto isTicket = [](auto& find) { return find->reward == REWARD_TYPE::GOLDEN_TICKET; };
    const auto report = make<UserPlayData>();
    for (const bool isCaught : {false, true}) {
        player.userinfo->goldenticket = 0;
        int fights = 0, visits = 0;
        for (; fights < 500 && visits == 0; fights++) {
            player.userinfo->dungeonCost = 100;
            ASSERT_TRUE(enter(WORLD_TYPE::DUNGEON, 2, 1, DUNGEON_DIFFICULTY::HARD));
            visits += static_cast<int>(std::ranges::count_if(*player.battleRewards, isTicket));
            report->cat_died = isCaught && visits > 0;
            device.ask(player.world().DungeonLeave(DungeonLeaveReason::CLEAR, report));
        }
        EXPECT_EQ(visits, 1) << "in " << fights << " fights";
        EXPECT_EQ(player.userinfo->goldenticket, isCaught);
    }
}

TEST_F(EmulatedWorld, ALostFightLeavesNothingForTheNextOne) {
    ASSERT_TRUE(enter(WORLD_TYPE::DUNGEON, 1, 1, DUNGEON_DIFFICULTY::EASY));
    EXPECT_TRUE(player.battleRewards);
    leave(DungeonLeaveReason::DEFEATED);
    // A golden ticket left in `battleRewards` would make a golden cat appear in the next battle, even in a guild raid.
    EXPECT_FALSE(player.battleRewards);
}

TEST_F(EmulatedWorld, TheTowerAnswersAsWithAServer) {
    EXPECT_TRUE(device.run(visitTower(player)));
    EXPECT_EQ(device.complaints(), "");
}

TEST_F(EmulatedWorld, KeysLimitBattlesAndGoldDoesNot) {
    player.userinfo->dungeonCost = 3;
    EXPECT_TRUE(enter(WORLD_TYPE::DUNGEON, 1, 1, DUNGEON_DIFFICULTY::EASY));
    EXPECT_EQ(player.userinfo->dungeonCost, 0);
    player.battleRewards.reset();
    player.userinfo->gold = 600;
    EXPECT_FALSE(enter(WORLD_TYPE::DUNGEON, 1, 1, DUNGEON_DIFFICULTY::HELL, true));
    EXPECT_FALSE(player.battleRewards);
    EXPECT_EQ(player.userinfo->gold, 600);
    // This stage does not exist, so it costs no keys. But each repeated battle costs 1000 gold, even if the player has
    // less.
    EXPECT_TRUE(enter(WORLD_TYPE::DUNGEON, 99, 1, DUNGEON_DIFFICULTY::HELL, true));
    EXPECT_EQ(player.userinfo->gold, -400);
}

TEST_F(EmulatedWorld, OnlyClearsOfRankedStagesHaveARank) {
    player.userinfo->dungeonCost = 1000;
    auto isRanked = [&](WORLD_TYPE world, int stage, DUNGEON_DIFFICULTY difficulty, DungeonLeaveReason reason) {
        EXPECT_TRUE(enter(world, 1, stage, difficulty));
        return leave(reason)->rankInfo != nullptr;
    };
    EXPECT_TRUE(isRanked(WORLD_TYPE::DUNGEON, 1, DUNGEON_DIFFICULTY::HELL, DungeonLeaveReason::CLEAR));
    EXPECT_TRUE(isRanked(WORLD_TYPE::EXAM, 30, DUNGEON_DIFFICULTY::EASY, DungeonLeaveReason::CLEAR));
    EXPECT_FALSE(isRanked(WORLD_TYPE::EXAM, 29, DUNGEON_DIFFICULTY::EASY, DungeonLeaveReason::CLEAR));
    EXPECT_FALSE(isRanked(WORLD_TYPE::DUNGEON, 1, DUNGEON_DIFFICULTY::HARD, DungeonLeaveReason::CLEAR));
    EXPECT_FALSE(isRanked(WORLD_TYPE::DUNGEON, 1, DUNGEON_DIFFICULTY::HELL, DungeonLeaveReason::DEFEATED));
}

TEST_F(EmulatedWorld, ElementDungeonsOpenByWeekdayOrForAnHour) {
    std::set<std::string> opened;
    for (int day = 1; day <= 7; day++) {
        DateTime::setClock(DateTime(2024, 5, day, 12));
        device.run(player.world().GetWorldInfo(WORLD_TYPE::PROP));
        for (auto& [key, act] : player.propDungeonInfos)
            for (auto& [number, stage] : act->stageInfos) {
                EXPECT_FALSE(stage->CLOSED());
                opened.insert(key);
            }
    }
    EXPECT_EQ(opened.size(), player.propDungeonInfos.size());

    std::string closed;
    for (auto& [key, act] : player.propDungeonInfos)
        if (act->stageInfos.empty() && key.ends_with("EASY")) closed = key;
    ASSERT_NE(closed, "");
    WORLD_TYPE world;
    DUNGEON_DIFFICULTY difficulty;
    int act = 0;
    ASSERT_TRUE(UserDataManager::GetActKeyToInfos(closed, world, act, difficulty));
    player.userinfo->cash = 299;
    EXPECT_FALSE(device.ask(player.world().UnlockPropDungeon(act)));
    player.userinfo->cash = 300;
    EXPECT_TRUE(device.ask(player.world().UnlockPropDungeon(act)));
    EXPECT_EQ(player.userinfo->cash, 0);
    device.run(player.world().GetWorldInfo(WORLD_TYPE::PROP));
    auto& stages = player.propDungeonInfos.at(closed)->stageInfos;
    ASSERT_FALSE(stages.empty());
    EXPECT_FALSE(stages.begin()->second->CLOSED());
    DateTime::setClock(UserDataManager::Now().addMinutes(59));
    EXPECT_FALSE(stages.begin()->second->CLOSED());
    DateTime::setClock(UserDataManager::Now().addMinutes(2));
    EXPECT_TRUE(stages.begin()->second->CLOSED());
}

TEST_F(EmulatedWorld, StagesHaveARankingOfOtherPlayers) {
    auto [hasEntries, ranking] =
        device.ask(player.world().GetDungeonRankInfo(UserDataManager::DUNGEON_RANK_MODE::All, WORLD_TYPE::DUNGEON, 1, 1,
                                                     DUNGEON_DIFFICULTY::HELL));
    EXPECT_TRUE(hasEntries);
    ASSERT_EQ(ranking->size(), 10);
    EXPECT_EQ(ranking->front()->rank, 1);
    EXPECT_EQ(ranking->front()->heroInfo.size(), 5);
    for (size_t i = 1; i < ranking->size(); i++) {
        EXPECT_GT(ranking->at(i)->rank, ranking->at(i - 1)->rank);
        EXPECT_GE(ranking->at(i)->timespan, ranking->at(i - 1)->timespan);
    }
}

// The result screen, the ranking of all players and the ranking of friends must show the same time.
TEST_F(EmulatedWorld, TheRankingOfAStageKeepsItsTimesAndShowsThePlayersOwn) {
    using enum UserDataManager::DUNGEON_RANK_MODE;
    player.userinfo->dungeonCost = 1000;
    for (const int seconds : {1, 95, 140}) {
        const int stage = seconds == 1 ? 2 : 1;
        auto rowsOf = [&](UserDataManager::DUNGEON_RANK_MODE mode) {
            return std::get<1>(device.ask(
                player.world().GetDungeonRankInfo(mode, WORLD_TYPE::DUNGEON, 1, stage, DUNGEON_DIFFICULTY::HELL)));
        };
        const auto before = rowsOf(All);
        ASSERT_TRUE(enter(WORLD_TYPE::DUNGEON, 1, stage, DUNGEON_DIFFICULTY::HELL));
        const auto result = leave(DungeonLeaveReason::CLEAR, seconds)->rankInfo;
        const int best = std::min(seconds, 95);
        EXPECT_EQ(result->timespan, best);
        for (const auto mode : {All, Friend}) {
            const auto rows = rowsOf(mode);
            const auto own = std::ranges::find(*rows, player.userinfo->pzguid, &DungeonRankInfo::pzguid);
            ASSERT_NE(own, rows->end());
            EXPECT_EQ((*own)->timespan, best);
            if (mode == Friend) continue;
            EXPECT_EQ((*own)->rank, result->rank);
            EXPECT_EQ(result->rank == 1, seconds == 1);
            const auto first = rows->at(result->rank == 1 ? 1 : 0);
            EXPECT_EQ(first->timespan, before->front()->timespan);
            EXPECT_EQ(first->friendInfo->name, before->front()->friendInfo->name);
        }
    }
}

TEST_F(EmulatedWorld, AVictoryPaysWhatTheStagePromisesAndADefeatNothing) {
    using enum DUNGEON_DIFFICULTY;
    UserInfo& user = *player.userinfo;
    const auto stage = GameDataTable::Instance().GetStageRewardInfo(WORLD_TYPE::DUNGEON, 1, 3, HARD);
    for (auto reason : {DungeonLeaveReason::CLEAR, DungeonLeaveReason::DEFEATED}) {
        const int gold = user.gold, cash = user.cash;
        EXPECT_TRUE(enter(WORLD_TYPE::DUNGEON, 1, 3, HARD));
        EXPECT_TRUE(device.ask(player.world().DungeonRevive()));
        EXPECT_EQ(user.cash, cash - stage.retake);
        const bool isWon = reason == DungeonLeaveReason::CLEAR;
        const auto reward = leave(reason)->reward;
        EXPECT_EQ(reward->EXP, isWon ? stage.exp : 0);
        EXPECT_GE(reward->GOLD, isWon ? stage.gold : 0); // includes gold that was found in the battle
        EXPECT_EQ(reward->GOLD > 0, isWon);
        EXPECT_EQ(user.gold, gold + reward->GOLD);
    }
}

TEST_F(EmulatedWorld, EachBonusRaisesAVictoryByWhatItPromises) {
    auto blessing = [&](WORLD_BUFF_TYPE type) {
        return make<BuffInfo>(BuffInfo{type, 1000, UserDataManager::Now().addHours(1)}); // 1000 means 10 %
    };
    const struct {
        bool isDouble, isBlessed, isHappy;
        int heroes, player;
        double gold;
    } cases[] = {{false, false, false, 180, 144, 1},
                 {true, false, false, 360, 288, 1},
                 {false, true, false, 198, 158, 1.1},
                 {false, false, true, 270, 216, 1.5},
                 {true, true, true, 594, 475, 1.65}};
    device.run(player.quests().GetHotTimeEvents());
    int plain = 0;
    for (auto& [isDouble, isBlessed, isHappy, heroes, own, factor] : cases) {
        SCOPED_TRACE(format("{0} {1} {2}", isDouble, isBlessed, isHappy));
        DateTime::setClock(DateTime(2026, 12, 18, isHappy ? 13 : 9));
        player.userinfo->exp_bonus_expire = UserDataManager::Now().addHours(isDouble ? 1 : -1);
        player.userinfo->world_buff.emplace();
        if (isBlessed)
            for (auto type : {WORLD_BUFF_TYPE::GUILD_GOLD, WORLD_BUFF_TYPE::GUILD_EXP})
                player.userinfo->world_buff->set(type, blessing(type));
        gameRandom().seed(1);
        const int before = player.userinfo->gold;
        ASSERT_TRUE(enter(WORLD_TYPE::DUNGEON, 1, 1, DUNGEON_DIFFICULTY::EASY));
        const auto reward = leave(DungeonLeaveReason::CLEAR)->reward;
        EXPECT_EQ(reward->EXP, heroes);
        EXPECT_EQ(reward->USER_EXP, own);
        if (plain == 0) plain = reward->GOLD; // gold without any bonus
        EXPECT_EQ(reward->GOLD, roundToInt(plain * factor));
        EXPECT_EQ(player.userinfo->gold, before + reward->GOLD);
    }
}

TEST_F(EmulatedWorld, RunesFindKeysCrystalsAndBetterThings) {
    constexpr int battles = 200;
    auto find = [&](RUNE_STAT stat, int value) { // counts found keys, crystals, items and their stars
        std::vector<int64_t> heroes;
        for (int i = 0; i < 2; i++) { // both heroes have such a rune, and their effects add up
            const auto hero = player.CreateHero(1100, 3);
            const auto rune = player.CreateNewRuneWithFixedMainStat(RUNE_TYPE::Rune9, RUNE_GRADE::LEGEND, stat, 1);
            rune->main_value = value;
            player.runeInfo->set(hero->runeSlot0 = rune->id, rune);
            heroes.push_back(hero->id);
        }
        std::array<int, 4> found{};
        for (uint64_t battle = 1; battle <= battles; battle++) {
            gameRandom().seed(battle);
            player.userinfo->dungeonCost = 10;
            const int cash = player.userinfo->cash;
            device.run(player.world().DungeonEnter(WORLD_TYPE::DUNGEON, 1, 5, make<Party>(0, heroes),
                                                   DUNGEON_DIFFICULTY::EASY, false));
            const auto reward = leave(DungeonLeaveReason::CLEAR)->reward;
            EXPECT_EQ(player.userinfo->dungeonCost, 7 + reward->DUNGEON_COST_BY_RUNE);
            EXPECT_GE(player.userinfo->cash, cash + reward->CASH);
            found[0] += reward->DUNGEON_COST_BY_RUNE;
            found[1] += reward->CASH;
            for (auto& item : reward->ITEM.value_or(std::vector<Shared<NewItemInformation>>())) {
                found[2]++;
                found[3] += item->star_rate;
                EXPECT_EQ(player.newItemInfo->at(item->id), item);
            }
        }
        return found;
    };
    const auto plain = find(RUNE_STAT::AtkPercent, 10);
    EXPECT_EQ(plain[0] + plain[1], 0);
    EXPECT_GT(plain[2], 0);
    EXPECT_NEAR(find(RUNE_STAT::KEYDropRate, 10)[0], battles * 0.2, battles * 0.07);
    EXPECT_NEAR(find(RUNE_STAT::CASHDropRate, 5)[1], battles * 0.1, battles * 0.05);
    EXPECT_EQ(find(RUNE_STAT::ITEMUpgrade, 50)[3], plain[3] + plain[2]) << "each thing has one star more";
}

TEST_F(EmulatedWorld, DungeonsBringWhatTheirTablesPromise) {
    player.userinfo->soulDungeonCost = 1;
    device.run(player.world().CulvertReset()); // the account has won this week's tunnels already
    for (const WORLD_TYPE world : {WORLD_TYPE::SOUL, WORLD_TYPE::CULVERT, WORLD_TYPE::PROP}) {
        const auto stage = GameDataTable::Instance().GetDungeonInfos(world).front();
        // This drop comes with each victory.
        const auto drop = GameDataTable::Instance().GetDropList(stage.drop_item01).front();
        auto amount = [&] { return owned(player, drop->RewardType01, toIntOr(drop->RewardType02, 0)); };
        const int before = amount();
        ASSERT_TRUE(enter(world, stage.act, stage.stage, stage.difficulty)) << enumText(world);
        leave(DungeonLeaveReason::CLEAR);
        EXPECT_GE(amount() - before, drop->RewardMinValue) << enumText(world);
        EXPECT_LE(amount() - before, drop->RewardMaxValue) << enumText(world);
    }
}

TEST_F(EmulatedWorld, EachWorldTakesItsOwnPrice) {
    UserInfo& user = *player.userinfo;
    const struct {
        WORLD_TYPE world;
        int& balance;
    } cases[] = {{WORLD_TYPE::DUNGEON, user.dungeonCost},
                 {WORLD_TYPE::GOLDENCAT, user.goldenticket},
                 {WORLD_TYPE::SOUL, user.soulDungeonCost},
                 {WORLD_TYPE::ADVENT, user.adventCost}};
    for (auto& [world, balance] : cases) {
        const auto stage = GameDataTable::Instance().GetDungeonInfos(world).front();
        balance = stage.cost;
        EXPECT_TRUE(enter(world, stage.act, stage.stage, stage.difficulty)) << enumText(world);
        EXPECT_EQ(balance, 0) << enumText(world);
        EXPECT_FALSE(enter(world, stage.act, stage.stage, stage.difficulty)) << enumText(world);
    }
}

TEST_F(EmulatedWorld, OnlyStagesThatWereWonHaveATime) {
    auto times = [&](int stage) {
        device.run(player.world().GetWorldInfo(WORLD_TYPE::DUNGEON));
        const auto info = player.GetStageInfo(WORLD_TYPE::DUNGEON, 1, stage, DUNGEON_DIFFICULTY::EASY);
        return std::pair(info->bestPlayTime, info->lastPlayTime);
    };
    const struct {
        DungeonLeaveReason reason;
        int seconds, before; // before: the old best time, if this battle beats it
        std::pair<int, int> known;
    } battles[] = {{DungeonLeaveReason::DEFEATED, 20, 0, {0, 0}},
                   {DungeonLeaveReason::CLEAR, 60, 0, {60, 60}},
                   {DungeonLeaveReason::CLEAR, 70, 0, {60, 70}},
                   {DungeonLeaveReason::CLEAR, 50, 60, {50, 50}}};
    for (auto& [reason, seconds, before, known] : battles) {
        EXPECT_TRUE(enter(WORLD_TYPE::DUNGEON, 1, 1, DUNGEON_DIFFICULTY::EASY));
        EXPECT_EQ(leave(reason, seconds)->prevBestPlayTime, before);
        EXPECT_EQ(times(1), known);
    }
    EXPECT_EQ(times(2), std::pair(0, 0));
}

TEST_F(EmulatedWorld, ANewLevelIsToldOnceItIsReached) {
    UserInfo& user = *player.userinfo;
    const int needed = GameDataTable::Instance().GetUserExpData(30)->NeedExp;
    auto win = [&] {
        EXPECT_TRUE(enter(WORLD_TYPE::DUNGEON, 1, 1, DUNGEON_DIFFICULTY::EASY));
        leave(DungeonLeaveReason::CLEAR);
        return player.hasUserLevelUpEvent;
    };
    EXPECT_FALSE(win());
    EXPECT_GT(user.exp, 0);
    user.exp = needed - 1;
    const int cash = user.cash;
    EXPECT_TRUE(win());
    EXPECT_EQ(std::pair(player.prev_Level, user.level), std::pair(30, 31));
    EXPECT_GT(user.cash, cash);
    EXPECT_LT(user.exp, needed);
}

TEST_F(EmulatedWorld, AChapterMissionPaysAllItsRewardsOnce) {
    device.run(player.quests().GetChapterRewardInfo());
    const ChapterMissionInformation mission = *player.chapterRewardInfos->front();
    const auto row = GameDataTable::Instance().GetChapterRewardData(mission.proto_id);
    UserInfo& user = *player.userinfo;
    const int cash = user.cash, gold = user.gold, scrolls = player.userSummonResourceInformation->rare_scroll;
    EXPECT_TRUE(device.ask(player.quests().GetChapterReward(mission.id)));
    EXPECT_EQ(user.cash, cash + std::stoi(row->reward_0_value_0));
    EXPECT_EQ(user.gold, gold + std::stoi(row->reward_1_value_0));
    EXPECT_EQ(player.userSummonResourceInformation->rare_scroll, scrolls + std::stoi(row->reward_2_value_0));
    EXPECT_FALSE(device.ask(player.quests().GetChapterReward(mission.id)));
    device.run(player.quests().GetChapterRewardInfo());
    EXPECT_FALSE(player.GetCpaterRewardQuestCurrent(WORLD_TYPE::DUNGEON, row->Act, row->difficulty));
    EXPECT_FALSE(device.ask(player.quests().GetChapterReward(1)));
}

TEST_F(EmulatedWorld, StoryStagesLendHeroes) {
    auto guests = device.ask(player.world().GetScenarioHeroInfo(WORLD_TYPE::DUNGEON, 1, 8, DUNGEON_DIFFICULTY::EASY));
    ASSERT_FALSE(guests->empty());
    EXPECT_GT(guests->front()->level, 1);
    EXPECT_EQ(guests->front()->lastUseTime, DateTime());
    EXPECT_TRUE(
        device.run(player.world().UseScenarioHero(WORLD_TYPE::DUNGEON, 1, 8, DUNGEON_DIFFICULTY::EASY, {1}, {})));
    EXPECT_FALSE(device.ask(player.world().GetScenarioHeroInfo(WORLD_TYPE::DUNGEON, 1, 1, DUNGEON_DIFFICULTY::EASY)));
    EXPECT_NE(device.complaints().find("Not found data : DUNGEON 1 1 EASY"), std::string::npos);
}

TEST_F(EmulatedWorld, OtherPlayersHaveAnEquippedParty) {
    const size_t heroesBefore = player.charInfo->size();
    auto [party, heroes] = device.ask(player.social().GetUserParty(2000, PARTY_TYPE::DUNGEON, 0));
    ASSERT_EQ(party->Count(), 5);
    for (int slot = 0; slot < 5; slot++) EXPECT_TRUE(heroes->contains(party->Get(slot)));
    const auto [other, others] = device.ask(player.social().GetUserParty(3000, PARTY_TYPE::DUNGEON, 0));
    EXPECT_FALSE(others->contains(party->slot0)) << "everybody has a party of his own";
    EXPECT_EQ(player.charInfo->size(), heroesBefore);
}

TEST_F(EmulatedWorld, ArenaOpponentsKeepTheirParty) {
    auto [party, heroes] = device.ask(player.arena().GetArenaOpponentPartyInfo(4));
    ASSERT_EQ(party->Count(), 5);
    for (int slot = 0; slot < 5; slot++) {
        auto& hero = *heroes->at(party->Get(slot));
        for (int64_t* item : hero.itemSlots())
            if (*item != 0) EXPECT_EQ(hero.ITEMS->at(*item)->equip_char_id, hero.id);
    }
    EXPECT_EQ(std::get<0>(device.ask(player.arena().GetArenaOpponentPartyInfo(4))), party);
    EXPECT_NE(std::get<0>(device.ask(player.arena().GetArenaOpponentPartyInfo(5))), party);
    EXPECT_EQ(heroes->size(), 10);
}

TEST_F(EmulatedWorld, TheTowerShowsFriendsAndRanks) {
    using Mode = UserDataManager::TOWER_RANK_MODE;
    DateTime::setClock(DateTime(2027, 3, 7, 20)); // Sunday evening: many players have finished this week's tower
    auto tower = device.ask(player.world().GetTowerInfo());
    ASSERT_EQ(tower->friendStageInfos->size(), 50);
    for (auto& cleared : *tower->friendStageInfos) EXPECT_LE(cleared->clearTS, UserDataManager::Now());

    auto [all, pages] = device.ask(player.world().GetTowerRank(tower->no, 2, 10, Mode::All));
    EXPECT_GT(pages, 40);
    std::set<int64_t> players;
    for (int rank = 21; auto& entry : *all) {
        EXPECT_EQ(entry->rank, rank++);
        EXPECT_EQ(entry->worldRank, 0);
        players.insert(entry->friendInfo->pzguid);
    }
    EXPECT_EQ(players.size(), 10);
    auto [friends, friendPages] = device.ask(player.world().GetTowerRank(tower->no, 0, 100, Mode::Friend));
    ASSERT_GT(friends->size(), 1); // the player is among them
    for (int rank = 1, before = 0; auto& entry : *friends) {
        EXPECT_EQ(entry->rank, rank++);
        EXPECT_GT(entry->worldRank, std::exchange(before, entry->worldRank));
    }

    auto history = device.ask(player.world().GetTowerHistory(5, 3));
    ASSERT_EQ(history->size(), 3);
    EXPECT_EQ(history->back()->no, 7);
    EXPECT_TRUE(device.ask(player.world().GetTowerHistory(5, -1))->empty());
}

TEST_F(EmulatedWorld, TheCulvertAnswersAtOnce) {
    Shared<CulvertInfo> culvert;
    player.start(player.world().GetCulvertInfo([&](auto info) { culvert = info; }));
    ASSERT_TRUE(culvert);
    EXPECT_GT(culvert->resetDate, UserDataManager::Now());
}
