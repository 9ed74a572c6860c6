#include "client/battle/EnterBattleInfo.h"
#include "client/guild/GuildScript.h"
#include "client/guild/war/GuildWarDefenceDeckScript.h"
#include "client/guild/war/GuildWarMemberSlot.h"
#include "client/guild/war/GuildWarScript.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/requests/GuildRequests.h"
#include "client/presentation/SoundManager.h"
#include "client/records/GuildInfo.h"
#include "client/records/GuildRaidInfo.h"
#include "client/records/GuildWarRecords.h"
#include "client/records/UserInfo.h"
#include "engine/base/Number.h"
#include "engine/widgets/Label.h"
#include "tests/client/journey/Journey.h"

namespace game {

struct GuildMember : Journey {
    enum Role { Member, Founder };
    explicit GuildMember(Role role = Member) {
        ListOf<GuildInfo> guilds;
        ask(user().guild().GetGuildRecommentList(true, [&](auto all) { guilds = all; }));
        if (role == Founder) {
            ask(user().guild().CreateGuild("Bakers", false));
            wait(1); // until other players ask to join
        }
        for (auto& guild : *guilds)
            if (guild->join_free && guild->members > 3 && user().userinfo->guildId == 0)
                ask(user().guild().RequestGuildJoin(guild->id));
        EXPECT_NE(user().userinfo->guildId, 0);
        returnToTown();
        TellLobby("OpenGuild");
    }
    static UserDataManager& user() { return *UserDataManager::Instance; }
    static void ask(Task<> request) {
        const auto running = user().start(std::move(request));
        EXPECT_TRUE(until([&] { return !running.isRunning(); }));
    }
    static Shared<GuildRaidInfo> raid() {
        Shared<GuildRaidInfo> info;
        ask(user().guild().GetGuildRaidInfo(user().userinfo->guildId, [&](auto answer) { info = answer; }));
        return info;
    }
    // Touches the button after 90 frames without a notice, since a notice could cover the button.
    static void reach(const std::string& button) {
        for (int calm = 0; calm < 90; calm++) {
            World::frame(1.0 / 60);
            if (closeNotice()) calm = 0;
        }
        touch(button);
    }
    static void awaitResult() { // battles of guilds can last ten minutes
        for (int minutes = 0; minutes < 12 && !ResultScript::Current; minutes += 3)
            until([] { return ResultScript::Current != nullptr; });
    }
    // Fights in the raid, and comes back to the raid's screen. Returns the damage as the result screen shows it.
    std::string fightRaid() {
        reach("Enter");
        chooseHeroes();
        touch("PartySetupPanel/SetOut");
        touch("MessagePopup/Quit"); // agrees to go without another member's hero
        arrive();
        EXPECT_EQ(UtilFunctions::GetBattleInfo()->world, WORLD_TYPE::GUILDRAID);
        awaitResult();
        fight();
        const std::string damage = ResultScript::Current->damageLabel->text;
        goHome();
        EXPECT_EQ(WorldMapScript::currentMenu, ECurrentMenu::GuildRaid);
        return damage;
    }
    // Attacks a member of the other guild. Begins on the first screen of the guild war, and ends on the map of the war.
    void attackInWar() {
        reach("Enter");
        GuildWarScript* opened = map();
        if (!opened) return;
        const auto target = std::ranges::find_if(opened->slotList, [](auto& slot) {
            return !slot->MEMBER_INFO()->is_defence && slot->MEMBER_INFO()->defence_deck_flags1 > 0;
        });
        ASSERT_NE(target, opened->slotList.end());
        touch((*target)->object().name());
        touch("1_Battle");
        chooseHeroes();
        touch("PartySetupPanel/SetOut");
        arrive();
        EXPECT_EQ(UtilFunctions::GetBattleInfo()->world, WORLD_TYPE::GUILDARENA);
        awaitResult();
        reach("ArenaResult/Leave");
        EXPECT_EQ(user().userinfo->myGuildWarTodayAttackCount, 1);
        const GuildWarScript* again = map();
        EXPECT_TRUE(again && again->myAtkCount == 1);
    }
    // Returns the map of the war once it shows a guild's members. Null if it does not open.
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
    const std::string damage = player.fightRaid();
    const auto after = player.raid();
    EXPECT_EQ(after->join_count, before->join_count + 1);
    const int64_t self = player.user().userinfo->pzguid;
    const int dealt = after->member_damage_dict.valueOr(self, 0) - before->member_damage_dict.valueOr(self, 0);
    EXPECT_GT(dealt, 0);
    EXPECT_EQ(damage, format("{0:N0}", dealt));
    EXPECT_FALSE(after->hasRaidReward) << "the result has paid it";

    player.reach("3_Zone");
    player.touch("Practise");
    player.touch("New");
    player.chooseHeroes();
    player.touch("PartySetupPanel/SetOut");
    player.touch("MessagePopup/Quit");
    player.arrive();
    EXPECT_EQ(Battle::Zone, 3);
    EXPECT_EQ(currentScene(), "Shrine");
    EXPECT_TRUE(player.until([] { return SoundManager::Instance().Music() == Battle::Current()->BGM.get(); }));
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
    player.attackInWar();
    player.returnToTown();
}

// The founder leaves the guild's screen open for three days, and does there each day all that a guild offers.
TEST(GuildBattlesJourney, StaysOpenForThreeDays) {
    GuildMember player(GuildMember::Founder);
    LogCapture log;
    for (int day = 1; day <= 3; day++) {
        SCOPED_TRACE(day);
        player.touch("Sign");
        EXPECT_TRUE(player.until([&] { return player.shown("Signed"); }));

        player.touch("RequestsTab");
        EXPECT_TRUE(player.until([&] { return player.pressable("LetIn"); })) << "nobody wants to join";
        GuildScript& hub = *player.shown("Guild")->component<GuildScript>();
        for (int left = toInt(hub.requestsCount->text); left > 0; left--) {
            EXPECT_EQ(hub.requestsCount->text, std::to_string(left));
            player.touch("LetIn");
            player.touch("MessagePopup/Quit");
            World::run(90);
        }
        EXPECT_FALSE(hub.requestsMark->isShown());
        EXPECT_TRUE(hub.noRequestLabel->isActive());
        player.touch("HallTab");

        player.touch("RaidSign");
        EXPECT_EQ(player.raid()->join_count, 0);
        EXPECT_NE(player.fightRaid(), "0");
        player.reach("GuildRaid/Back");

        player.touch("WarSign");
        player.attackInWar();
        player.touch("GuildWar/Back");
        player.touch("GuildWarLobby/Back");

        player.wait(24);
        player.reach("Points/Ok"); // closes the notice about the guild coins earned yesterday
    }
    for (auto& entry : log.entries)
        if (entry.kind != LogKind::Log) ADD_FAILURE() << entry.message;
    DateTime::setClock({});
}

} // namespace game
