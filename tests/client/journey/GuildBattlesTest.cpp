#include "client/battle/EnterBattleInfo.h"
#include "client/guild/war/GuildWarDefenceDeckScript.h"
#include "client/guild/war/GuildWarMemberSlot.h"
#include "client/guild/war/GuildWarScript.h"
#include "client/lobby/LobbyWay.h"
#include "client/records/GuildInfo.h"
#include "client/records/GuildRaidInfo.h"
#include "client/records/GuildWarRecords.h"
#include "client/records/UserInfo.h"
#include "tests/client/journey/Journey.h"

namespace game {

// A member of a guild who fights for it, by touches.
struct GuildMember : Journey {
    GuildMember() {
        ListOf<GuildInfo> guilds;
        ask(user().GetGuildRecommentList(true, [&](auto all) { guilds = all; }));
        for (auto& guild : *guilds)
            if (guild->join_free && guild->members > 3 && user().userinfo->guildId == 0)
                ask(user().RequestGuildJoin(guild->id));
        EXPECT_NE(user().userinfo->guildId, 0);
        returnToTown(); // past the offers
        TellLobby("OpenGuild");
        touch("Points/Ok"); // for the day before
    }
    static UserDataManager& user() { return *UserDataManager::Instance; }
    static void ask(Task<> request) {
        const auto running = user().start(std::move(request));
        EXPECT_TRUE(until([&] { return !running.isRunning(); }));
    }
    static Shared<GuildRaidInfo> raid() {
        Shared<GuildRaidInfo> info;
        ask(user().GetGuildRaidInfo(user().userinfo->guildId, [&](auto answer) { info = answer; }));
        return info;
    }
    // Past the notices that lie over it, such as a reward.
    static void reach(const std::string& button) {
        for (int calm = 0; calm < 90; calm++) {
            World::frame(1.0 / 60);
            if (closeNotice()) calm = 0;
        }
        touch(button);
    }
    static void awaitResult() { // these battles can last ten minutes
        for (int minutes = 0; minutes < 12 && !ResultScript::Current; minutes += 3)
            until([] { return ResultScript::Current != nullptr; });
    }
    // The map of the war, once it shows a camp.
    static GuildWarScript* map() {
        auto shownMap = [] {
            Object* map = shown("GuildWar");
            return map ? map->component<GuildWarScript>() : nullptr;
        };
        EXPECT_TRUE(until([&] { return shownMap() && !shownMap()->slotList.empty(); })) << "no map opens";
        return shownMap();
    }
};

TEST(GuildBattlesJourney, FightsARaidAndPractisesIt) {
    GuildMember player;
    player.touch("RaidSign");
    const auto before = player.raid();
    player.reach("Enter");
    player.chooseHeroes();
    player.touch("PartySetupPanel/SetOut");
    player.touch("MessagePopup/Quit"); // without a guild member
    player.arrive();
    EXPECT_EQ(UtilFunctions::GetBattleInfo()->world, WORLD_TYPE::GUILDRAID);
    player.awaitResult();
    player.fight();
    const auto after = player.raid();
    EXPECT_EQ(after->join_count, before->join_count + 1);
    const int64_t self = player.user().userinfo->pzguid;
    EXPECT_GT(after->member_damage_dict.valueOr(self, 0), before->member_damage_dict.valueOr(self, 0));
    player.goHome();
    EXPECT_EQ(WorldMapScript::currentMenu, ECurrentMenu::GuildRaid);

    player.reach("3_Zone"); // a zone that the guild has not reached
    player.touch("Practise");
    player.touch("New");
    player.chooseHeroes();
    player.touch("PartySetupPanel/SetOut");
    player.touch("MessagePopup/Quit");
    player.arrive();
    EXPECT_EQ(Battle::Zone, 3);
    EXPECT_EQ(currentScene(), "Shrine");
    player.awaitResult();
    player.fight();
    EXPECT_EQ(player.raid()->join_count, after->join_count) << "practice counts";
}

TEST(GuildBattlesJourney, DefendsAndAttacksInTheGuildWar) {
    GuildMember player;
    player.touch("WarSign");
    player.reach("Defence");
    player.chooseHeroes("PartySetupPanel/Save");
    player.touch("PartySetupPanel/Save");
    player.reach("PartySetupPanel/Back");
    EXPECT_GE(player.user().GetParty(PARTY_TYPE::GUILD_ARENA_DEFENCE, 0)->Count(), 4);
    player.reach("Enter");
    GuildWarScript* opened = player.map();
    ASSERT_TRUE(opened);
    GuildWarScript& map = *opened;
    const auto target = std::ranges::find_if(map.slotList, [](auto& slot) {
        return !slot->MEMBER_INFO()->is_defence && slot->MEMBER_INFO()->defence_deck_flags1 > 0;
    });
    ASSERT_NE(target, map.slotList.end());
    player.touch((*target)->object().name());
    player.touch("1_Battle");
    player.chooseHeroes();
    player.touch("PartySetupPanel/SetOut");
    player.arrive();
    EXPECT_EQ(UtilFunctions::GetBattleInfo()->world, WORLD_TYPE::GUILDARENA);
    player.awaitResult();
    player.reach("ArenaResult/Exit");
    EXPECT_EQ(player.user().userinfo->myGuildWarTodayAttackCount, 1);
    const GuildWarScript* again = player.map();
    EXPECT_TRUE(again && again->myAtkCount == 1);
    player.returnToTown();
}

} // namespace game
