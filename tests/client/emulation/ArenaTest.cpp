/*
 * Plays arena fights, rankings, rewards and weeks in a game without a server, and checks the
 * answers against the player's records and the game's tables. Each test starts with a fresh device
 * that has logged in, sends its requests through it and then reads the answer or the player's
 * fields. A fight takes two requests, one to enter and one to leave, and its effects show when the
 * arena is asked for again. The clock belongs to DateTime and not to the device, so a test that
 * calls setClock ends by setting it to an empty value.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <set>

#include "client/data/Arena.h"
#include "client/data/GameDataTable.h"
#include "client/emulation/ArenaLeague.h"
#include "client/model/Money.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/model/requests/PartyRequests.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/Party.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "tests/client/emulation/Emulation.h"

namespace game {
namespace {

using enum ARENA_BATTLE_STATUS;
constexpr int Lost = 0, Won = 1;

// The device must be declared before player, which refers into it: members are initialised in the
// order of their declaration. The login runs last, when all of them exist.
struct EmulatedArena : testing::Test {
    Emulation device;
    UserDataManagerStandalone& player = device.player;
    BoxScript boxes;

    EmulatedArena() { device.run(player.account().Login("", true, "", {})); }

    // Asks for the arena again and returns a reference to the player's record. Later requests may
    // change that record, so tests that compare two states keep a copy.
    const ArenaInfomation& look() {
        device.run(player.arena().GetArenaInfo({}));
        return *player.arenaInfomation;
    }
    // Enters with party 1 and leaves with the given outcome. A revengeFor other than 0 is the
    // battle_id of an attack on the player and makes the fight a revenge. The result is the second
    // part of the answer, after the reward.
    Shared<ArenaResultInfomation> fight(int64_t opponent, int outcome, int64_t revengeFor = 0) {
        EXPECT_TRUE(device.ask(player.arena().EnterArena(opponent, 1, revengeFor != 0, revengeFor)));
        // Each entry takes a ticket. Setting the number to 10 again lets the loops below fight as
        // often as they need.
        player.userinfo->arenaCost = 10;
        return std::get<1>(
            device.ask(player.arena().LeaveArena(outcome, {}, nullptr, "report " + std::to_string(opponent))));
    }
};

TEST_F(EmulatedArena, KeepsWhatTheFightsHaveChanged) {
    // A copy, because the checks at the end need the score and the counts from before the fights.
    const ArenaInfomation before = look();
    const int64_t beaten = before.opponents[0]->pzguid, stronger = before.opponents[9]->pzguid;
    const int honour = player.userinfo->honor, tickets = player.userinfo->arenaCost;
    EXPECT_TRUE(device.ask(player.arena().EnterArena(beaten, 1, false, 0)));
    EXPECT_EQ(player.userinfo->arenaCost, tickets - 1);
    auto [reward, won] = device.ask(player.arena().LeaveArena(Won, {}, nullptr, "report"));
    EXPECT_EQ(won->my_score_prev, before.score);
    EXPECT_GT(won->my_score_next, before.score);
    EXPECT_LT(won->opponent_score_next, won->opponent_score_prev);
    // Honour comes from two records, the reward and the bonus in the result. The exact sum would
    // reveal a part that is shown but not paid, or paid twice.
    EXPECT_EQ(player.userinfo->honor, honour + reward->HONOR + won->bonus_honor);

    const auto second = fight(stronger, Won); // the second victory within an hour brings a bonus
    EXPECT_GT(second->bonus_score, 0);
    EXPECT_GT(second->bonus_honor, 0);
    const auto lost = fight(before.opponents[5]->pzguid, Lost);
    EXPECT_LT(lost->my_score_next, lost->my_score_prev);

    const ArenaInfomation after = look();
    EXPECT_EQ(after.score, lost->my_score_next);
    EXPECT_EQ(after.win, before.win + 2);
    EXPECT_EQ(after.lose, before.lose + 1);
    // The defeat came last, so the run of victories is back at 0 although win has grown by 2.
    EXPECT_EQ(after.victories, 0);
    for (auto& opponent : after.opponents)
        if (opponent->pzguid == beaten) {
            EXPECT_EQ(opponent->status, WIN);
            // The text handed to LeaveArena is found again by the battle_id of the fight. The
            // first argument is false for the player's own attacks and true for attacks on the
            // player.
            EXPECT_EQ(device.ask(player.arena().GetArenaReplayData(false, opponent->battle_id)), "report");
        }
}

// Each of the offence parties 0 and 1 gets one young hero, but fight enters with party 1. So the
// first hero must learn nothing.
TEST_F(EmulatedArena, TeachesThoseWhoHaveFought) {
    std::vector<Shared<CharacterInformation>> young;
    for (int index : {0, 1}) {
        young.push_back(player.CreateHero(1100, 2));
        device.run(player.parties().SetParty(PARTY_TYPE::ARENA_OFFENSE, index,
                                             make<Party>(0, std::vector<int64_t>{young.back()->id})));
    }
    fight(look().opponents[0]->pzguid, Won);
    EXPECT_EQ(young[0]->exp, 0);
    // Experience can turn into a level, so both are added. A hero who is still at level 1 without
    // experience gives 0 + 1 = 1, and any progress gives more.
    EXPECT_GT(young[1]->exp + young[1]->level, 1);
}

// The screen shows how many points each league requires. So last week's points must lead to the present league.
TEST_F(EmulatedArena, LastWeeksPointsLeadToThePresentLeague) {
    for (uint64_t seed = 1; seed <= 20; seed++) {
        // The seed is set before the league is built, so that each of the 20 rounds can be
        // repeated.
        gameRandom().seed(seed);
        ArenaLeague league(player);
        // A new league already owes a reward for last week, and the standing in it tells the grade
        // and the points of that week.
        const auto last = league.TakeReward()->standing;
        const auto limits = GameDataTable::Instance().GetArenaInfo(last->grade);
        const bool hasRisen = last->grade < ARENA_TIER::TITANIUM && last->score >= limits->UpPoint;
        const bool hasFallen = last->score < limits->StayPoint;
        // The two bools count as 0 or 1. A score of at least UpPoint gives the grade + 1, a score
        // below StayPoint the grade - 1, and a score between them the same grade.
        EXPECT_EQ(static_cast<int>(league.Standing()->grade), static_cast<int>(last->grade) + hasRisen - hasFallen);
    }
}

TEST_F(EmulatedArena, OpponentsFitThePlayersParty) {
    // Measures a party by attack and health together. A hero with 100 ATK and 400 HPMaximum counts
    // 200, and one with twice as much of both counts 400. The cast makes the product a double, so
    // it can't overflow an integer.
    const auto strength = [](const std::vector<Shared<CharacterInformation>>& heroes) {
        double sum = 0;
        for (auto& hero : heroes) sum += std::sqrt(static_cast<double>(hero->STAT()->ATK) * hero->STAT()->HPMaximum);
        return sum;
    };
    // Opponents of a strong player are nearly equally strong. With another seed, their order could differ.
    gameRandom().seed(1);
    // The strong player comes first, because the beginner's round removes all of that player's
    // heroes.
    for (bool isBeginner : {false, true}) {
        std::vector<Shared<CharacterInformation>> own;
        if (isBeginner) {
            player.charInfo->clear();
            for (int vnum : {1100, 3100, 11100}) own.push_back(player.CreateHero(vnum, 3));
            // Opponents stay the same until they are renewed, so the beginner must buy new ones to
            // meet some who fit the new heroes. The cash makes sure that this can be paid.
            player.userinfo->cash = 1000;
            device.run(player.arena().RefreshArenaOpponents());
        }
        const auto opponents = look().opponents;
        // Each checked opponent must be stronger than the one before. Starting at 0 also means
        // that the first one must have heroes at all.
        double before = 0;
        // The last opponent is only checked for a beginner: a player with the best heroes can't meet anybody stronger.
        const std::vector<size_t> indexes = isBeginner ? std::vector<size_t>{0, 2, 9} : std::vector<size_t>{0, 2};
        for (size_t index : indexes) {
            auto [party, heroes] = device.ask(player.arena().GetArenaOpponentPartyInfo(opponents[index]->pzguid));
            std::vector<Shared<CharacterInformation>> theirs;
            for (int64_t id : party->GetPartySlotArr())
                if (auto hero = heroes->valueOr(id, nullptr)) theirs.push_back(hero);
            if (isBeginner) EXPECT_EQ(theirs.size(), own.size());
            EXPECT_GT(strength(theirs), before);
            before = strength(theirs);
            // The last opponent is about as strong as the beginner. If the own party counts 1000,
            // between 850 and 1150 is accepted.
            if (isBeginner && index == 9) EXPECT_NEAR(before / strength(own), 1, 0.15);
        }
    }
}

TEST_F(EmulatedArena, MeetsNobodyWhoLeadsTheRankings) {
    std::set<int64_t> leaders;
    for (int tier = 0; tier < 6; tier++) {
        // The lists of the six tiers follow each other from ARENA_RANK_LINEN, so adding 0 to 5
        // reaches each of them. Only the first page of each list counts as leading.
        const auto list = static_cast<ARENA_RANK_TYPE>(static_cast<int>(ARENA_RANK_TYPE::ARENA_RANK_LINEN) + tier);
        const auto rankers = device.ask(player.arena().GetArenaUserRank(list, 0));
        for (auto& ranker : *rankers) leaders.insert(ranker->pzguid);
    }
    for (int renewals = 0; renewals < 7; renewals++) {
        // Set anew in each round, so that no renewal is refused for lack of cash and the same
        // opponents checked twice.
        player.userinfo->cash = 1000;
        device.run(player.arena().RefreshArenaOpponents());
        std::set<int64_t> met;
        for (auto& opponent : look().opponents) {
            met.insert(opponent->pzguid);
            EXPECT_FALSE(leaders.contains(opponent->pzguid)) << opponent->name;
        }
        // The set drops duplicates, so a size of 10 means that nobody is offered twice in one
        // list.
        EXPECT_EQ(met.size(), 10u);
    }
}

// Some players of each tier must have fewer points than when they rose into it. Otherwise a player who has just risen
// would be the last of his tier after a single defeat.
TEST_F(EmulatedArena, SomeOfEachTierHaveLostPointsSinceTheyRoseIntoIt) {
    const auto limits = [](int tier) { return GameDataTable::Instance().GetArenaInfo(static_cast<ARENA_TIER>(tier)); };
    // Starts at the second tier, because each step also needs the limits of the tier below.
    for (int tier = static_cast<int>(ARENA_TIER::LEATHER); tier <= static_cast<int>(ARENA_TIER::TITANIUM); tier++) {
        const auto list = static_cast<ARENA_RANK_TYPE>(static_cast<int>(ARENA_RANK_TYPE::ARENA_RANK_LINEN) + tier - 1);
        int last = 0;
        // Pages after the end of a list are empty and leave the score as it is. So the loop ends
        // with the score of the last player on the last page that has any, among the first 20.
        for (int page = 0; page < 20; page++) {
            const auto rankers = device.ask(player.arena().GetArenaUserRank(list, page));
            if (!rankers->empty()) last = rankers->back()->score;
        }
        // UpPoint of the tier below is what it takes to rise into this one. If that were 1000, the
        // last player would need fewer than 990 points, but still at least the StayPoint of the
        // own tier.
        EXPECT_LT(last, limits(tier - 1)->UpPoint - 10) << tier;
        EXPECT_GE(last, limits(tier)->StayPoint) << tier;
    }
}

TEST_F(EmulatedArena, SendsNewOpponentsForCrystalsInTimeOrWhenAllAreBeaten) {
    // Joins the names in their order, so that one comparison covers the whole list. Each call asks
    // for the arena again and thus also receives opponents that have become due.
    auto names = [&] {
        std::string all;
        for (auto& opponent : look().opponents) all += opponent->name + ",";
        return all;
    };
    const std::string first = names();
    EXPECT_EQ(names(), first);
    // One crystal less than the price. The same request with 3 crystals succeeds below and leaves
    // 0.
    player.userinfo->cash = 2;
    device.run(player.arena().RefreshArenaOpponents());
    EXPECT_EQ(boxes.shown.size(), 1u); // a box tells why the request was refused
    EXPECT_EQ(names(), first);
    player.userinfo->cash = 3;
    device.run(player.arena().RefreshArenaOpponents());
    EXPECT_EQ(player.userinfo->cash, 0);
    const std::string second = names();
    EXPECT_NE(second, first);

    for (auto& opponent : look().opponents) fight(opponent->pzguid, Won);
    // The answer is true when new opponents have come. This must be asked before names(), whose
    // own request would receive them first and leave false for this one.
    EXPECT_TRUE(device.ask(player.arena().GetArenaInfo({})));
    const std::string third = names();
    EXPECT_NE(third, second);
    EXPECT_FALSE(device.ask(player.arena().GetArenaInfo({})));

    // Three hours are enough for new opponents without crystals and without a fight.
    DateTime::setClock(DateTime::localNow().addHours(3));
    EXPECT_NE(names(), third);
    DateTime::setClock({});
}

TEST_F(EmulatedArena, PaysEachTierOnce) {
    const int cash = player.userinfo->cash;
    EXPECT_TRUE(look().bHasReward); // last week's reward
    auto [season, reward] = device.ask(player.arena().GetArenaReward());
    // Adds up the crystals that the table lists for last week's grade and rank. Other kinds of
    // reward are left out, since only cash is compared.
    int promised = 0;
    for (auto& line : GameDataTable::Instance().GetCurrentArenaReward(season->grade, season->rank, 0)->AllRewards())
        if (line.reward == REWARD_TYPE::CASH) promised += toInt(line.value0);
    EXPECT_GT(promised, 0);
    EXPECT_EQ(player.userinfo->cash, cash + promised);
    EXPECT_FALSE(look().bHasReward);
    // A second request gives an empty season and must leave the cash alone.
    EXPECT_FALSE(std::get<0>(device.ask(player.arena().GetArenaReward())));
    EXPECT_EQ(player.userinfo->cash, cash + promised);

    const ARENA_TIER tier = look().grade;
    while (look().grade == tier && tier != ARENA_TIER::TITANIUM) fight(look().opponents[9]->pzguid, Won);
    // Nobody can rise from the best tier, so there is nothing more to check.
    if (tier == ARENA_TIER::TITANIUM) return;
    EXPECT_EQ(static_cast<int>(look().grade), static_cast<int>(tier) + 1);
    const int honour = player.userinfo->honor;
    // Rising earns a reward at once, without waiting for the week's end. It belongs to the tier
    // that was left, not to the new one.
    auto [finished, earned] = device.ask(player.arena().GetArenaReward());
    ASSERT_TRUE(earned);
    EXPECT_EQ(finished->grade, tier);
    EXPECT_GT(player.userinfo->honor, honour);

    while (look().grade > tier) fight(look().opponents[0]->pzguid, Lost);
    while (look().grade == tier) fight(look().opponents[9]->pzguid, Won);
    // The player has fallen back and left the same tier a second time. That tier is already paid,
    // so no new reward may appear.
    EXPECT_FALSE(look().bHasReward);
}

TEST_F(EmulatedArena, PaysEachWeek) {
    const int64_t rank = look().league_rank;
    device.ask(player.arena().GetArenaReward()); // takes last week's reward
    for (int weeks : {1, 2}) {
        // The second step counts from the clock that the first has moved. So the rounds stand 7
        // and then 7 + 14 = 21 days ahead, and the second has two weeks to pay.
        DateTime::setClock(DateTime::localNow().addDays(7 * weeks));
        device.run(player.account().GetLobbyNewInfo());
        EXPECT_TRUE(player.lobbyNewInfo->arenaReward);
        // Each request pays one week, so two missed weeks take two requests, and each must bring
        // honour.
        for (int week = 0; week < weeks; week++) {
            const int honour = player.userinfo->honor;
            EXPECT_TRUE(std::get<1>(device.ask(player.arena().GetArenaReward())));
            EXPECT_GT(player.userinfo->honor, honour);
        }
        EXPECT_FALSE(look().bHasReward);
        // The player hasn't fought, so the rank of each finished week is the one from the start.
        EXPECT_EQ(look().prev_rank, rank);
    }
    DateTime::setClock({});
}

TEST_F(EmulatedArena, WhoLeadsTheBestTierWhenTheWeekEndsStandsInTheHallOfHonour) {
    const auto first = [&] {
        return device.ask(player.arena().GetArenaUserRank(ARENA_RANK_TYPE::ARENA_RANK_TITANIUM, 0))->front()->pzguid;
    };
    const auto winner = [&] { // the player who won last week
        const auto [places, pages] =
            device.ask(player.arena().GetHallOfHonor(UserDataManager::HALL_OF_HONOR_MODE::Arena, 0, 3));
        return places->front()->pzguid;
    };
    const int64_t self = player.userinfo->pzguid;
    while (first() != self) fight(look().opponents[9]->pzguid, Won);
    // Takes everything that is owed so far, last week's reward and those for the tiers left on the
    // way up. Otherwise the request after the week's end could receive one of these.
    while (std::get<0>(device.ask(player.arena().GetArenaReward()))) {}
    DateTime::advanceClock(TimeSpan::days(7));
    EXPECT_EQ(std::get<0>(device.ask(player.arena().GetArenaReward()))->rank, 1);
    EXPECT_EQ(winner(), self);
    while (first() == self) fight(look().opponents[0]->pzguid, Lost);
    // The hall keeps the result of the finished week, even when the player loses the lead in the
    // new one.
    EXPECT_EQ(winner(), self);
    DateTime::advanceClock(TimeSpan::days(7));
    EXPECT_EQ(winner(), first());
}

// The clock is set ten weeks ahead and then back. The week to which it returns counts as paid, and each later week is
// paid once.
TEST_F(EmulatedArena, PaysEachWeekOnceWhenTheClockIsSetRight) {
    look();
    device.ask(player.arena().GetArenaReward()); // takes last week's reward
    // All steps count from this one moment, so that moving the clock in one step doesn't shift the
    // weeks of the next.
    const DateTime now = DateTime::localNow();
    const Guard runs([] { DateTime::setClock({}); });
    // Pairs of a week, counted from now, and the rewards due there. Week 10 pays 10. Back at week
    // 0, that week counts as paid, so week 1 brings nothing and week 2 pays once, for week 1.
    // Visiting 1 and 2 again pays nothing, and week 3 pays for week 2.
    const std::pair<int, int> paid[] = {{10, 10}, {0, 0}, {1, 0}, {0, 0}, {1, 0}, {2, 1}, {1, 0}, {2, 0}, {3, 1}};
    for (int step = 0; auto& [week, rewards] : paid) {
        DateTime::setClock(now.addDays(7 * week));
        int taken = 0;
        while (std::get<0>(device.ask(player.arena().GetArenaReward()))) taken++;
        EXPECT_EQ(taken, rewards) << "step " << step++;
    }
}

TEST_F(EmulatedArena, TellsWhoAttackedAndGivesRevenge) {
    look();
    const auto log = device.ask(player.arena().GetArenaDefenceList());
    ASSERT_EQ(log->size(), 10u);
    const auto lost = std::ranges::find_if(*log, [](auto& attack) { return attack->status == LOSE; });
    ASSERT_NE(lost, log->end());
    EXPECT_NE(*device.ask(player.arena().GetArenaReplayData(true, (*lost)->battle_id)), "");
    // Finds the attacker among the present opponents and returns the battle_id of the player's
    // latest attack on them. The attacker must be in that list.
    auto lastFight = [&] {
        const auto& opponents = look().opponents;
        return (*std::ranges::find(opponents, (*lost)->pzguid, [](auto& other) { return other->pzguid; }))->battle_id;
    };
    fight((*lost)->pzguid, Won);
    const int64_t won = lastFight();
    fight((*lost)->pzguid, Lost, (*lost)->battle_id);
    // A revenge isn't an ordinary attack, so the opponent in the list keeps the battle_id of the
    // fight before it.
    EXPECT_EQ(lastFight(), won);
    const auto later = device.ask(player.arena().GetArenaDefenceList());
    EXPECT_EQ(later->size(), 12u); // others have attacked meanwhile
    // The revenge was lost, but it is used up all the same.
    for (auto& attack : *later)
        if (attack->battle_id == (*lost)->battle_id) EXPECT_EQ(attack->status, REVENGE_FINISH);
}

} // namespace
} // namespace game
