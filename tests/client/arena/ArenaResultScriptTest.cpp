#include "client/arena/ArenaResultScript.h"

#include <gtest/gtest.h>

#include "client/battle/Battle.h"
#include "client/battle/EnterBattleInfo.h"
#include "client/records/ArenaRecords.h"
#include "client/records/GuildWarRecords.h"
#include "client/records/RewardInformation.h"
#include "client/records/UserPlayData.h"
#include "engine/core/Template.h"
#include "engine/widgets/Label.h"
#include "tests/client/emulation/Emulation.h"
#include "tests/client/model/TestUserData.h"

namespace game {
namespace {

struct ArenaResult : testing::Test {
    Emulation device;
    TestUserData& data = TestUserData::make();
    Object& root = clone(*loadTemplate("theme/Root"));
    ArenaResultScript& panel = *clone(*loadTemplate("screens/arena/ArenaResult"), root).component<ArenaResultScript>();
    ResultScript::Outcome outcome{ResultScript::eRESULT::WIN, make<ResultPendingInfo>(), make<UserPlayData>()};

    void show(WORLD_TYPE world) {
        outcome.resultInfo->world = world;
        outcome.resultInfo->reward = make<RewardInformation>();
        panel.object().show();
        panel.Initialize(outcome);
    }
};

TEST_F(ArenaResult, ShowsTheBonusApart) {
    struct {
        int before, after, bonus;
        std::string text;
        Color color;
    } cases[] = {{1000, 1030, 10, "1,020(+10)", panel.upColor}, {1000, 985, 0, "985", panel.downColor}};
    for (auto& [before, after, bonus, text, color] : cases) {
        auto result = make<ArenaResultInfomation>();
        result->my_score_prev = before;
        result->my_score_next = after;
        result->bonus_score = bonus;
        outcome.resultInfo->arenaResult = result;
        show(WORLD_TYPE::ARENA_OFFENSE);
        EXPECT_EQ(panel.myTeamInfo.curScore->text, text);
        EXPECT_EQ(panel.myTeamInfo.curScore->color, color);
        EXPECT_TRUE(panel.nextButton->isActive());
        EXPECT_FALSE(panel.repeatButton->isActive());
    }
}

TEST_F(ArenaResult, CountsTheFlagsOfAGuildWarOneByOne) {
    const Color on = ArenaResultScript::flagOnColor, off = ArenaResultScript::flagOffColor;
    struct {
        ResultScript::eRESULT result;
        int flags, alive;
        Color won, all;
    } cases[] = {{ResultScript::eRESULT::WIN, 2, 2, on, on},
                 {ResultScript::eRESULT::WIN, 0, 1, on, off},
                 {ResultScript::eRESULT::LOSE, 0, 2, off, off}};
    outcome.playData->characters.resize(2);
    for (auto& [result, flags, alive, won, all] : cases) {
        outcome.eWin = result;
        outcome.playData->remainMyHeroCount = alive;
        outcome.resultInfo->guildWarBattleResult = make<BattleResultInformation>();
        outcome.resultInfo->guildWarBattleResult->take_flags = flags;
        outcome.resultInfo->guildWarBattleResult->opponent_info = make<BattleOpponentInformation>();
        show(WORLD_TYPE::GUILDARENA);
        EXPECT_EQ(panel.guildWarPointFlags[1]->isActive(), flags == 2);
        EXPECT_EQ(panel.guildWarPointLabel->text, flags == 0 ? "0" : "");
        World::run(120);
        EXPECT_EQ(panel.guildWarWinFlag->color, won);
        EXPECT_EQ(panel.guildWarAllAliveFlag->color, all);
        EXPECT_FALSE(panel.nextButton->isActive());
    }
    EXPECT_EQ(device.complaints(), "");
}

} // namespace
} // namespace game
