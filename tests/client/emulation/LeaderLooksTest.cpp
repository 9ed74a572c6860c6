// How other players see the player's leader hero.
#include <gtest/gtest.h>

#include "client/arena/PlayerLooks.h"
#include "client/model/Belongings.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/model/requests/GuildRequests.h"
#include "client/model/requests/HeroRequests.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GuildInfo.h"
#include "client/records/SocialRecords.h"
#include "tests/client/emulation/Emulation.h"

namespace game {

TEST(LeaderLooks, AreThoseThatThePlayerHasChosen) {
    Emulation device;
    UserDataManagerStandalone& player = device.player;
    device.run(player.account().Login("", true, "", {}));
    device.run(player.guild().RequestGuildJoin(device.ask(player.guild().GetGuildRecommentList(false))->front()->id));
    const auto hero = player.CreateCharacter(1102, 5, 20); // a hero in his third form
    player.charInfo->set(hero->id, hero);
    player.userinfo->leaderHeroID = hero->id;

    const auto isOwn = [&](auto& row) { return row->pzguid == player.userinfo->pzguid; };
    const struct {
        int costume;
        CostumeState style;
        const char* look;
    } cases[] = {{0, CostumeState::COSTUME, "H001102_Knight_Red"},
                 {1101, CostumeState::COSTUME, "C001101_Knight_Red"},
                 {1101, CostumeState::NONE, "H001102_Knight_Red"},
                 {1101, CostumeState::AWAKEN_0, "H001100_Knight_Red"},
                 {1101, CostumeState::AWAKEN_1, "H001101_Knight_Red"}};
    for (auto& [costume, style, look] : cases) {
        SCOPED_TRACE(look);
        device.run(player.heroes().RequestEquipCostume(hero->id, costume));
        device.run(player.heroes().RequestChangeCostumeState(hero->id, style));
        const auto guild = device.ask(player.guild().GetGuildInfo(player.userinfo->guildId));
        const auto member = std::ranges::find_if(*guild->guild_members, isOwn);
        EXPECT_EQ((*member)->leaderInfo->FACE(), look);
        const auto rankers = device.ask(player.arena().GetArenaUserRank(ARENA_RANK_TYPE::ARENA_RANK_MY_GUILD, 0));
        const auto ranker = std::ranges::find_if(*rankers, isOwn);
        EXPECT_EQ(modelOf(*leaderRecord((*ranker)->leader_vnum, (*ranker)->leader_cnum)), look);
        const auto hunter = std::get<0>(device.ask(player.arena().GetWorldBossRankList(1, "WORLD_BOSS_MY_GUILD", 0)));
        EXPECT_EQ(modelOf(*leaderRecord(static_cast<int>(hunter->leader_vnum), static_cast<int>(hunter->leader_cnum))),
                  look);
    }
}

} // namespace game
