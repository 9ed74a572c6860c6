/*
 * Plays the world boss panels on a real screen, from the rankings and parties to the reward, the
 * refusal message, the entry panel and the countdown. Tests that open the panel call wait() where
 * an answer or a new frame is needed before they compare labels and fields. Two tests need no
 * screen: one asks for the rank lists directly, the other calls a static check. Three tests move
 * the clock, from which the season and the closed hour follow. RefusedEntry is static and carries
 * a refusal into the next opening of the panel.
 */
#include "client/arena/WorldBossMyScoreInfo.h"
#include "client/arena/WorldBossRankListScript.h"
#include "client/arena/WorldBossRankSlotScript.h"
#include "client/arena/WorldBossScript.h"
#include "client/arena/WorldBossUserDeckScript.h"
#include "client/battle_ui/before/BattleEnterInfoScript.h"
#include "client/data/UtilTexts.h"
#include "client/heroes/HeroSlot.h"
#include "client/items/RewardSlot.h"
#include "client/model/RefusedEntry.h"
#include "client/model/UtilTime.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/records/ArenaRecords.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Toggle.h"
#include "tests/client/emulation/RealScreen.h"

namespace game {
namespace {

struct WorldBossTest : RealScreen {
    // The object must have a Label, since the pointer is used without a check.
    static std::string text(Object& object) { return object.component<Label>()->text; }
};

TEST_F(WorldBossTest, ShowsTheListOfTheLastTabAndThePartiesOfItsPlayers) {
    open<WorldBossScript>("WorldBoss");
    // Kept until the end of the test, where the rewards must show the same text. With "-" in both
    // places, the two could agree without any score.
    const std::string score = text(part("Score"));
    EXPECT_NE(score, "-");
    tap(part("Rankings"));
    const auto& ranking = *part("Ranking").component<WorldBossRankListScript>();
    // Changes the tab twice before any list has arrived. Only the last tab's list may be shown.
    ranking.TogglesMenu[2]->set(true);
    ranking.TogglesMenu[3]->set(true);
    wait(1);
    ASSERT_EQ(ranking.RankInfoList.size(), 100u);
    EXPECT_GT(ranking.MySlot->RankInfo()->currentScore, 0);
    // The parts "1" and "0" switch between two lists. The first must be empty and show the notice
    // instead of old rows, and going back must bring all 100 rows again.
    tap(part("1"));
    wait(1);
    EXPECT_TRUE(ranking.RankInfoList.empty());
    EXPECT_TRUE(part("Empty").isActive());
    tap(part("0"));
    wait(1);
    EXPECT_EQ(ranking.RankInfoList.size(), 100u);
    tap(*ranking.ListGrid->rowAt(0));
    wait(1);
    const auto& deck = *part("Deck").component<WorldBossUserDeckScript>();
    // The leader's number ties the opened party to the row that was tapped.
    EXPECT_EQ(deck.Slots[0]->currentInfo->vnum, ranking.RankInfoList[0]->leader_vnum);
    // Copied as a number, because the same slot shows another hero after the toggle. No wait()
    // follows the tap, so the change must happen at once.
    const int first = deck.Slots[5]->currentInfo->vnum;
    tap(deck.Toggles[1]->object());
    EXPECT_NE(deck.Slots[5]->currentInfo->vnum, first);

    ranking.TogglesMenu[4]->set(true); // the rewards, with the player's own rank
    wait(1);
    EXPECT_EQ(ranking.MyScore->Ranking->text, text(part("Rank")));
    EXPECT_EQ(ranking.MyScore->currentScore->text, score);
    EXPECT_TRUE(ranking.MyScore->object().isActive());
    ranking.TogglesMenu[0]->set(true);
    // Also checked without wait(): the player's own score has to disappear together with the tab.
    EXPECT_FALSE(ranking.MyScore->object().isActive());
}

TEST_F(WorldBossTest, PaysTheRewardOnceAndTellsWhyAFightWasRefused) {
    RefusedEntry::bWorldBossEnterError = true; // a fight was refused, but without a message to show
    open<WorldBossScript>("WorldBoss");
    EXPECT_TRUE(boxes.shown.empty());
    tap(part("Reward"));
    wait(1);
    // The count of boxes runs through the whole test: none after the first opening, one after the
    // reward and two after the refusal. It is asserted, because the next check reads the first
    // box.
    ASSERT_EQ(boxes.shown.size(), 1u);
    // Asks for the previous ranking itself, so that the expected text follows whatever score, rank
    // and percentage the server gives.
    const auto [own, rows] = device.ask(player.arena().GetWorldBossRankList(1, "WORLD_BOSS_PREV_RANK", 0));
    EXPECT_EQ(boxes.shown[0].text,
              localized("Text_WorldBoss_RewardPopup", UtilFunctions::GetMoneyUnit(own->currentScore), own->Rank,
                        format("{0:F1}%", own->Rank_percent)));
    EXPECT_TRUE(part("Rewarded").isActive());

    // Both fields must be set before the panel opens. Opening it clears the flag, as the last
    // check shows, so that a refusal is told only once.
    RefusedEntry::bWorldBossEnterError = true;
    RefusedEntry::bWorldBossEnterError_msg = "Text_WorldBoss_EnterFail";
    open<WorldBossScript>("WorldBoss");
    ASSERT_EQ(boxes.shown.size(), 2u);
    // The message is a key. It is localized first and then put into the text that offers another
    // try.
    EXPECT_EQ(boxes.shown[1].text, localized("Text_WorldBoss_Retry", localized("Text_WorldBoss_EnterFail")));
    EXPECT_FALSE(RefusedEntry::bWorldBossEnterError);
}

TEST_F(WorldBossTest, RanksOnlyWhoHasFought) {
    device.ask(player.arena().GetWorldBossInfo());
    DateTime::setClock(UserDataManager::Now().addDays(8)); // the next season
    for (const char* ranking : {"WORLD_BOSS_CURRENT_RANK", "WORLD_BOSS_MY_FRIEND"}) {
        const auto [own, rows] = device.ask(player.arena().GetWorldBossRankList(1, ranking, 0));
        EXPECT_EQ(own->Rank, 0) << ranking;
        // Rank 0 means that the player has no rank. The rows must not be empty, or the loop below
        // would check nothing.
        EXPECT_FALSE(rows->empty()) << ranking;
        for (auto& row : *rows) EXPECT_NE(row->pzguid, player.userinfo->pzguid) << ranking;
    }
}

TEST_F(WorldBossTest, TellsBeforeTheFightWhatItBrings) {
    // Joins the amounts of all reward slots below an object, so that one comparison covers their
    // number, order and values. Slots with "50,000" and "100" give "50,000 100 ".
    const auto amounts = [](const Object& place) {
        std::string all;
        for (RewardSlot* slot : place.allBelow<RewardSlot>()) all += slot->amountLabel->text + " ";
        return all;
    };
    open<WorldBossScript>("WorldBoss");
    const std::string promised = amounts(part("Season"));
    EXPECT_NE(promised.find("50,000"), std::string::npos) << promised; // the reward that even the last player gets
    tap(part("Enter"));
    wait(1);
    Object* stage = findObject("EnterGamePanel");
    ASSERT_TRUE(stage);
    EXPECT_EQ(amounts(*stage->find("Season")), promised);
    EXPECT_FALSE(stage->component<BattleEnterInfoScript>()->goldGain->isActive()) << "the fight itself pays none";
}

TEST_F(WorldBossTest, CountsDownTheLastHour) {
    DateTime::setClock(DateTime(2026, 12, 23, 23, 5)); // a Wednesday: the season ends at midnight
    auto& panel = open<WorldBossScript>("WorldBoss");
    EXPECT_EQ(panel.remainTime->text, UtilFunctions::MakeRemainTimeStr(TimeSpan::minutes(55)));
    DateTime::advanceClock(TimeSpan::minutes(45));
    // The open panel must follow the clock by itself: 23:05 plus 45 minutes is 23:50, which leaves
    // 10 minutes until midnight.
    wait(0.1);
    EXPECT_EQ(panel.remainTime->text, UtilFunctions::MakeRemainTimeStr(TimeSpan::minutes(10)));
}

TEST_F(WorldBossTest, IsClosedInTheFirstHourOfSomeDays) {
    // The end of the closed hour is exclusive: 0:59 is closed and 1:00 is open. The last case, a
    // day later at 0:30, shows that the hour alone doesn't close the dungeon.
    struct {
        DateTime now;
        bool isClosed;
    } cases[] = {{DateTime(2026, 12, 24, 0, 59), true}, // closed in the first hour after a season
                 {DateTime(2026, 12, 24, 1), false},
                 {DateTime(2026, 12, 25, 0, 30), false}};
    for (auto& [now, isClosed] : cases) {
        DateTime::setClock(now);
        EXPECT_EQ(WorldBossScript::IsInspectionDungeon(), isClosed) << now.text();
    }
    // The clock still stands at the last case, which was open, so only the missing inspection day
    // can close the dungeon now.
    player.worldBossInspectionDay.reset();
    EXPECT_TRUE(WorldBossScript::IsInspectionDungeon());
}

} // namespace
} // namespace game
