#include "client/data/GuildRaidBosses.h"
#include "client/data/Monsters.h"
#include "client/data/Stages.h"
#include "client/guild/GuildMemberSlot.h"
#include "client/guild/raid/GuildRaidPracticeScript.h"
#include "client/guild/raid/GuildRaidScript.h"
#include "client/guild/raid/RaidRewardListScript.h"
#include "client/items/CommonRewardPopup.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/GuildInfo.h"
#include "client/records/GuildRaidInfo.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Set.h"
#include "tests/client/guild/GuildScreen.h"

namespace game {
namespace {

struct GuildRaid : GuildScreen {
    Shared<GuildInfo> guild = make<GuildInfo>();
    Shared<GuildRaidInfo> raid = make<GuildRaidInfo>();
    std::vector<Shared<SMonsterInfo>> bosses;

    GuildRaid() {
        guild->id = own;
        guild->guild_members = {guildMember(3), guildMember(self), guildMember(2)};
        const auto stage = GameDataTable::Instance().GetDungeonInfos(WORLD_TYPE::GUILDRAID).front();
        raid->raid_dungeon_id = stage.id;
        raid->raid_close_datetime = UserDataManager::Now().addHours(5);
        bosses = GetZoneBoss(stage, 0);
        answer();
    }
    void answer() {
        data->answers("GetGuildInfo", guild);
        data->answers("GetGuildRaidInfo", raid);
    }
    bool shows(std::string_view name) { return part(name).isActive(); }
};

} // namespace

TEST_F(GuildRaid, TellsWhetherTheWayIsFree) {
    const int zones = static_cast<int>(bosses.size());
    const struct {
        int entries, zone;
        int64_t inside;
        bool canEnter, isFree;
        const char *caption, *left;
        const char* refusal = "";
    } cases[] = {{2, 0, 0, true, true, "Text_GuildRaid_EnterStage", "1/3"},
                 {3, 0, 0, false, false, "Text_GuildRaid_EnterStage", "0/3", "Text_NotEnoughRaidCount"},
                 {0, 1, 2, true, false, "Text_GuildRaid_Joining", "3/3"},
                 {0, zones, 0, false, false, "Text_GuildRaid_ClearButton", "3/3", "Text_GuildRaid_Clear"}};
    auto& screen = open<GuildRaidScript>("GuildRaid");
    for (auto& each : cases) {
        SCOPED_TRACE(each.caption);
        raid->join_count = each.entries;
        raid->current_zone = each.zone;
        raid->currentJoinUserPZGUID = each.inside;
        screen.OnRefresh();
        World::run(30);
        EXPECT_EQ(shows("Enter"), each.canEnter);
        EXPECT_EQ(shows("Closed"), !each.canEnter);
        EXPECT_EQ(shows("Free"), each.isFree);
        EXPECT_EQ(screen.enterButtonLabels[0]->text, localized(each.caption));
        EXPECT_EQ(screen.RemainLabel->text, each.left);
        if (each.canEnter) continue;
        tap(part("Closed"));
        World::run(30);
        EXPECT_EQ(told(), each.refusal);
    }
}

TEST_F(GuildRaid, ShowsWhatIsLeftOfEachZoneAndWhoHasDoneIt) {
    ASSERT_GE(bosses.size(), 3u);
    raid->current_zone = 1;
    raid->current_boss_hp = bosses[1]->statInfo->HPMaximum / 4;
    raid->member_damage_dict.set(2, 50);
    raid->member_damage_dict.set(3, 50);
    raid->member_damage_dict.set(self, 90);
    raid->member_damage_dict.set(99, 1000); // player 99 has left the guild
    auto& screen = open<GuildRaidScript>("GuildRaid");
    const std::string texts[] = {localized("Text_GuildRaid_ZoneClear"),
                                 localized("Text_GuildRaid_In_Progress_Zone", 75), "100%"};
    const float gauges[] = {0, 0.75f, 1};
    for (size_t zone = 0; zone < 3; zone++) {
        EXPECT_EQ(screen.zoneProgressLabel[zone]->text, texts[zone]);
        EXPECT_FLOAT_EQ(screen.zoneProgress[zone]->fill, gauges[zone]);
    }
    std::vector<int64_t> ranking;
    for (int i = 0; i < 3; i++)
        ranking.push_back(screen.memberViewGrid->rowAt(i)->component<GuildMemberSlot>()->GuildMember()->pzguid);
    EXPECT_EQ(ranking, (std::vector<int64_t>{self, 2, 3}));
}

TEST_F(GuildRaid, PaysARewardOnceAndOnlyIfThereIsOne) {
    raid->hasRaidReward = true;
    data->answers("RequestGuildRaidReward", 0); // refused
    open<GuildRaidScript>("GuildRaid");
    EXPECT_TRUE(boxes.shown.empty());
    EXPECT_TRUE(shows("Receive"));
    data->answers("RequestGuildRaidReward", 40);
    tap(part("Receive"));
    World::run(30);
    const auto* popup = screen->below<CommonRewardPopup>();
    ASSERT_TRUE(popup);
    EXPECT_EQ(popup->topLabel->text, localized("Text_GuildRaid_Reward", 40));
    EXPECT_FALSE(shows("Receive"));
}

TEST_F(GuildRaid, PractisesAZoneAsTheGuildHasLeftIt) {
    raid->current_zone = 1;
    raid->current_boss_hp = bosses[1]->statInfo->HPMaximum;
    auto& screen = open<GuildRaidScript>("GuildRaid");
    auto& practice = *screen.guildRaidPracticeScript;
    const struct {
        const char* zone;
        int least, most;
        bool canContinue;
    } cases[] = {{"1_Zone", 0, 0, false}, {"2_Zone", 1, 99, true}, {"3_Zone", 100, 100, false}};
    for (auto& each : cases) {
        SCOPED_TRACE(each.zone);
        tap(part(each.zone));
        World::run(30);
        EXPECT_GE(practice.percent, each.least);
        EXPECT_LE(practice.percent, each.most);
        tap(*practice.object().find("Practise"));
        EXPECT_EQ(practice.continueButton->isActive(), each.canContinue);
        practice.OnClose();
    }
}

TEST_F(GuildRaid, ListsTheRewardsOfItsDifficulty) {
    auto& screen = open<GuildRaidScript>("GuildRaid");
    raid->raid_dungeon_difficulty = DUNGEON_DIFFICULTY::HARD;
    for (int opening = 0; opening < 2; opening++) {
        tap(part("Spoils"));
        tap(part("GOLD"));
        EXPECT_EQ(screen.raidRewardScript->Grade_Gold, GUILD_RAID_GRADE::HARD_GOLD);
        EXPECT_EQ(screen.raidRewardScript->elementGrid->object().childCount(), 2); // the row, and its template
        screen.raidRewardScript->OnClose();
    }
}

} // namespace game
