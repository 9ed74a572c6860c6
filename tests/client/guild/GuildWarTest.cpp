#include "client/guild/war/GuildWarBattleInfoScript.h"
#include "client/guild/war/GuildWarBattleRecordsScript.h"
#include "client/guild/war/GuildWarDefenceDeckScript.h"
#include "client/guild/war/GuildWarLobbyScript.h"
#include "client/guild/war/GuildWarMemberSlot.h"
#include "client/guild/war/GuildWarScript.h"
#include "client/guild/war/GuildWarSeasonGuildRankingSlot.h"
#include "client/guild/war/GuildWarSelectJoinInPopUp.h"
#include "client/guild/war/GuildWarTotalRankingScript.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GuildInfo.h"
#include "client/records/Party.h"
#include "client/ui/UILoadManager.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"
#include "tests/client/guild/GuildScreen.h"

namespace game {
namespace {

struct GuildWarScreens : GuildScreen {
    Shared<WarInfo> war = make<WarInfo>();
    Shared<GuildWarSituation> situation = make<GuildWarSituation>();
    Shared<GuildInfo> guild = make<GuildInfo>();

    auto timesAsked(const char* request) const { return std::ranges::count(data->asked, request); }

    GuildWarScreens() {
        const DateTime today = UserDataManager::Today();
        data->guildArenaBattleStartDate = today;
        data->guildArenaBattleEndDate = today.addHours(24);
        data->guildArenaSetPartyStartDate = data->guildArenaSetPartyEndDate = today;
        data->guildArenaBattleWeek = {0, 1, 2, 3, 4, 5, 6};
        guild->id = own;
        guild->owner = self;
        war->myGuildInfo = situation->myGuildWarGuildInfo = named(own, "Geese");
        war->opponentGuildInfo = situation->opponentGuildWarGuildInfo = named(other, "Ladles");
        war->myGuildWarInfo = situation->myGuildWarInfo = make<GuildWarInfo>();
        war->opponentGuildWarInfo = situation->opponentGuildWarInfo = make<GuildWarInfo>();
        war->myGuildWarInfo->guild_id = own;
        war->myGuildWarInfo->opponent_guild_id = other;
        war->opponentGuildWarInfo->guild_id = other;
        join(own, self);
        for (int64_t id : {21, 22, 23}) join(other, id);
        data->answers("GetGuildInfo", guild);
        data->answers("GetGuildWarInfo", war);
        data->answers("GetGuildWarBattleInfo", situation);
        // The server can ban a hero whom only newer versions of the game know, here hero 1.
        data->answers("GetGuildWarBannedHeroesInfo", make<std::vector<int>>(std::vector{1}));
    }
    static Shared<GuildWarGuildInfo> named(int64_t id, std::string name) {
        return make<GuildWarGuildInfo>(GuildWarGuildInfo{id, std::move(name), 1});
    }
    void join(int64_t guildId, int64_t id) {
        auto player = make<GuildWarPlayerInfo>();
        player->pzguid = id;
        player->name = "P" + std::to_string(id);
        player->guildId = guildId;
        player->leaderInfo = make<CharacterInformation>();
        player->leaderInfo->vnum = 1; // a hero whom only newer versions of the game know
        auto member = make<GuildWarMemberInfo>();
        member->guild_id = guildId;
        member->member = id;
        member->defence_deck_flags0 = 3;
        situation->playerInfos.push_back(player);
        situation->memberInfos.push_back(member);
        (guildId == own ? war->myGuildWarInfo : war->opponentGuildWarInfo)->join_members.push_back(std::to_string(id));
        if (guildId == own) war->members.push_back(make<MemberOffenceInfo>(MemberOffenceInfo{player, member}));
    }
    GuildWarLobbyScript& enter() {
        auto& lobby = open<GuildWarLobbyScript>("GuildWarLobby");
        return lobby;
    }
    GuildWarScript& openMap(GuildWarLobbyScript& lobby) {
        tap(part("Enter"));
        World::run(30);
        return *lobby.GuildWar;
    }
};

} // namespace

TEST_F(GuildWarScreens, KeepsEachMembersRecordsTogether) {
    // The server has sent no record of player 21.
    std::erase_if(situation->playerInfos, [](auto& player) { return player->pzguid == 21; });
    auto& map = openMap(enter());
    ASSERT_EQ(map.slotList.size(), 2u);
    for (auto& slot : map.slotList) EXPECT_EQ(slot->PLAYER_INFO()->pzguid, slot->MEMBER_INFO()->member);
    EXPECT_EQ(map.campLabel->text, localized("Text_GuildWarEnter_MyGuildCamp"));
    const size_t asked = data->asked.size();
    map.OnCampChange();
    World::run(5);
    EXPECT_EQ(map.slotList.size(), 1u);
    EXPECT_TRUE(map.mySlotObj->isActive());
    EXPECT_EQ(data->asked.size(), asked) << "the other camp is known";
}

TEST_F(GuildWarScreens, StepsFromMemberToMemberAndTellsWhyNobodyCanBeAttacked) {
    data->changes["GetGuildWarDefenceDeck"] = [] {};
    data->answers("GetGuildWarDefenceDeck", make<Party>(), make<OrderedMap<int64_t, Shared<CharacterInformation>>>());
    auto& map = openMap(enter());
    situation->memberInfos[2]->is_defence = true; // player 22 is under attack
    map.OnDefenceDeck(map.slotList[1].get());
    World::run(10);
    EXPECT_EQ(told(), "Text_GuildWarEnter_CurrentBattle");
    EXPECT_FALSE(map.defenceDeckScript->object().isActive());

    map.OnDefenceDeck(map.slotList[2].get());
    World::run(10);
    map.OnNextMember();
    EXPECT_EQ(map.currentSlot, map.slotList[0]);
    map.OnPrevMemeber();
    EXPECT_EQ(map.currentSlot, map.slotList[2]);
    World::run(10);

    const struct {
        int deck, attacks;
        const char* told;
    } cases[] = {{1, 0, "Text_GuildWar_NoRemainingBattleFlag"}, {0, 2, "Text_GuildWar_AlreadyUsedAllAttackCount"}};
    for (auto& each : cases) {
        map.myGuildWarMemberInfo->attack_cnt_today = each.attacks;
        map.defenceDeckScript->start(map.defenceDeckScript->EnterBattle(each.deck));
        World::run(10);
        EXPECT_EQ(told(), each.told);
    }
}

TEST_F(GuildWarScreens, ShowsTheWarOfTheNextDayInTheCamp) {
    openMap(enter());
    const auto asked = timesAsked("GetGuildWarBattleInfo");
    DateTime::advanceClock(TimeSpan::hours(24));
    World::run(10);
    EXPECT_EQ(timesAsked("GetGuildWarBattleInfo"), asked + 1);
}

TEST_F(GuildWarScreens, ClosesFromTheTopWhenTheWarEnds) {
    auto& lobby = enter();
    openMap(lobby);
    const Ref<Object> box = OpenPopup("GuildDetail", int64_t{own}); // this box over the map must close, too
    data->guildArenaBattleEndDate = data->guildArenaBattleStartDate;
    World::run(180);
    EXPECT_EQ(told(), "Text_GuildWar_CannotEnterGuildWarLobbyInClosingTime");
    EXPECT_FALSE(screen && screen->isActive());
    EXPECT_FALSE(box && box->isActive());
    EXPECT_EQ(UILoadManager::Instance().Count(), 0);
}

TEST_F(GuildWarScreens, TellsWhoCannotFight) {
    const struct {
        std::function<void()> happens;
        const char* told;
    } cases[] = {
        {[&] { war->myGuildWarInfo->join_members.clear(); }, "Text_GuildWar_GuildNewbieCannotEnterGuildWarMenu"},
        {[&] { war->opponentGuildInfo = nullptr; }, "Text_GuildWar_NoMatchingGuild"},
        {[&] { war->myGuildWarInfo->opponent_guild_id = 0; }, "Text_GuildWar_NotJoinInGuildWar"},
    };
    auto& lobby = enter();
    for (auto& each : cases) {
        each.happens();
        lobby.BattleInfo->Initialize();
        World::run(30);
        EXPECT_EQ(told(), each.told);
        EXPECT_FALSE(part("Enter").isActive());
    }
}

TEST_F(GuildWarScreens, AsksBeforeTheGuildStaysOutAndNeverGuesses) {
    auto& lobby = enter();
    auto& box = *lobby.BattleInfo->SelectJoinInPopUp;
    tap(part("Join"));
    World::run(10);
    EXPECT_FALSE(box.object().isActive()) << "without an answer";
    data->answers("GetGuildWarJoinIn", true);
    tap(part("Join"));
    World::run(10);
    ASSERT_TRUE(box.JoinIn->isOn());
    tap(part("No"));
    boxes.confirms = [](auto&) { return false; };
    box.OnSelect();
    World::run(10);
    EXPECT_EQ(told(), "Text_GuildWar_DoNotJoinInGuildWarConfirm");
    EXPECT_TRUE(box.object().isActive());
    EXPECT_EQ(std::ranges::count(data->asked, "SetGuildWarJoinIn"), 0);
}

TEST_F(GuildWarScreens, ShowsRankingsOfAnyLength) {
    auto& lobby = enter();
    auto& ranking = *lobby.TotalRanking;
    int openings = 0;
    for (int count : {0, 1, 500}) {
        SCOPED_TRACE(count);
        auto season = make<TotalSeasonRankingInfo>();
        for (int i = 0; i < count; i++) {
            auto place = make<GuildSeasonRankingInfo>();
            place->rank = i; // the first guild has fought, but has no rank
            place->win = 1;
            season->top100.push_back(place);
        }
        data->answers("GetGuildWarCurrentSeasonTotalRanking", season);
        tap(part("RankingTab"));
        World::run(30);
        EXPECT_TRUE(lobby.WarInfo->isOn());
        EXPECT_EQ(timesAsked("GetGuildWarCurrentSeasonTotalRanking"), ++openings);
        EXPECT_EQ(ranking.RankingList->count(), count);
        EXPECT_EQ(ranking.NoRanking->text.empty(), count > 0);
        if (count > 0)
            EXPECT_EQ(ranking.RankingList->rowAt(0)->component<GuildWarSeasonGuildRankingSlot>()->Ranking->text,
                      localized("Text_GuildWar_NoRankingRecord"));
        ranking.OnClose();
    }
}

TEST_F(GuildWarScreens, TellsWhatHappenedOnEachDay) {
    auto& records = *enter().BattleRecords;
    auto guildOf = [](int64_t opponent) {
        auto info = make<GuildWarInfo>();
        info->guild_id = own;
        info->opponent_guild_id = opponent;
        info->members = 10;
        info->attack_cnt = 7;
        return make<std::vector<Shared<GuildWarInfo>>>(std::vector{info});
    };
    const struct {
        int64_t opponent;
        const char *nothing, *name;
        std::string attacks;
    } cases[] = {{0, "Text_NoGuildWar", "", "-/-"},
                 {-own, "Text_NoGuildWar", "", "-/-"},
                 {other, "Text_GuildWar_NoOffenceRecord", "Text_DisappearedGuild", "7/20"}};
    int openings = 0;
    for (auto& each : cases) {
        data->answers("GetGuildWarOffenceBattleRecords", Shared<GuildWarGuildDetailInfo>(), ListOf<BattleRecordInfo>(),
                      ListOf<GuildWarInfo>(guildOf(each.opponent)));
        records.Initialize();
        World::run(30);
        EXPECT_EQ(timesAsked("GetGuildWarOffenceBattleRecords"), ++openings);
        EXPECT_EQ(records.NoRecord->text, localized(each.nothing));
        EXPECT_EQ(records.OpponentGuild.Name->text, *each.name ? localized(each.name) : "");
        EXPECT_EQ(records.MyGuild.BattleCount->text, each.attacks);
    }
    for (int i = 0; i < 9; i++) records.OnPrevDate();
    EXPECT_EQ(records.prevDate, 6);
    EXPECT_FALSE(records.PrevDateButton->isShown());
}

} // namespace game
