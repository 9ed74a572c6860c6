// The screen of the arena league with different answers of a server. tests/client/journey plays a whole season.
#include "client/arena/ArenaScript.h"

#include <gtest/gtest.h>

#include "client/arena/ArenaOpponentDefenceSlot.h"
#include "client/model/PartyScreen.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/Party.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/story/tutorial/TutorialScript.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UILoadManager.h"
#include "engine/core/Template.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Toggle.h"
#include "tests/Tap.h"
#include "tests/client/emulation/Emulation.h"
#include "tests/client/model/TestUserData.h"

namespace game {

// Stands in for the party screen, which waits until the battle begins or its entry is cancelled.
class WaitingParty : public Component {
public:
    void OnCancelEnterStage() { isBack = true; }
    bool isBack = false;
};
REGISTER(WaitingParty, Component) { OPERATIONS(OnCancelEnterStage); }

namespace {

using enum ARENA_BATTLE_STATUS;

struct League : testing::Test {
    Emulation device;
    TestUserData& data = TestUserData::make();
    BoxScript boxes;
    Object& root = clone(*loadTemplate("theme/Root"));
    Shared<ArenaInfomation> info = make<ArenaInfomation>();
    ArenaScript* screen = nullptr;

    League() {
        ArenaScript::toggleIndex = 1;
        data.charInfo = make<OrderedMap<int64_t, Shared<CharacterInformation>>>();
        data.answers("GetArenaInfo", false);
        data.changes["GetArenaInfo"] = [this] { data.arenaInfomation = info; };
        info->grade = ARENA_TIER::LEATHER;
        info->nextRefreshTime = UserDataManager::Now().addHours(1);
        for (int i = 1; i <= 3; i++) {
            auto opponent = make<ArenaOpponentInformation>();
            opponent->pzguid = opponent->battle_id = i;
            opponent->leader_vnum = i == 2 ? 0 : 1100; // 0: a hero who only exists in newer versions of the game
            opponent->name = "Opponent";
            info->opponents.push_back(opponent);
        }
    }
    void open() {
        Object& panel = clone(*loadTemplate("screens/arena/Arena"), root);
        panel.show();
        screen = panel.component<ArenaScript>();
        screen->Initialize(false);
        World::run(10);
    }
    ArenaOpponentUserSlot& row(size_t index) {
        return *screen->OpponentList.at(index)->component<ArenaOpponentUserSlot>();
    }
    auto asked(const std::string& request) { return std::ranges::count(data.asked, request); }
};

TEST_F(League, ListsOpponentsWhoseHeroesAreUnknown) {
    open();
    EXPECT_EQ(screen->OpponentList.size(), 3u);
    EXPECT_NE(row(1).LEADER_FACE(), "");
    EXPECT_EQ(row(2).TARGET(), 3);
}

TEST_F(League, ShowsTheOpponentsAgainAfterAnotherTab) {
    open();
    screen->RewardToggle->set(true);
    World::run(5);
    EXPECT_FALSE(row(0).object().isActive());
    screen->battleListToggle->set(true);
    World::run(5);
    EXPECT_TRUE(row(0).object().isActive());
}

TEST_F(League, TellsWhoIsRanked) {
    struct {
        int win, lose, draw;
        int64_t rank;
        std::string expected;
    } cases[] = {{0, 0, 3, 9000, localized("Text_League_NothingRanking")},
                 {1, 0, 0, 9000,
                  localized("Text_League_Ranking", 7) + localized("Text_League_RankingRate", 12) + "\n" +
                      localized("Text_League_WinLose", 1, 0, 0)},
                 {0, 2, 0, 2, localized("Text_League_Ranking", 7) + "\n" + localized("Text_League_WinLose", 0, 2, 0)}};
    info->league_rank = 7;
    info->rank_pct = 12.5; // shown as 12: halves are rounded to the even number
    for (auto& [win, lose, draw, rank, expected] : cases) {
        info->win = win;
        info->lose = lose;
        info->draw = draw;
        info->rank = rank;
        open();
        EXPECT_EQ(screen->MyInfoContainer.League_RankingLabel->text, expected);
        screen->object().destroy();
    }
}

TEST_F(League, FightsNobodyWhoHasNoHeroes) {
    int parties = 0;
    PartyScreen::Open = [&](const PartyScreen::Request&) -> Object* {
        parties++;
        return nullptr;
    };
    const auto hero = make<CharacterInformation>();
    hero->id = 5;
    const auto heroes = make<OrderedMap<int64_t, Shared<CharacterInformation>>>();
    heroes->set(5, hero);
    open();
    struct {
        std::vector<int64_t> party;
        bool isHome;
    } cases[] = {{{}, false}, {{7}, false}, {{5}, true}};
    size_t place = 0;
    // The opponent's row can disappear while the game waits for his party.
    data.changes["GetArenaOpponentPartyInfo"] = [&] { row(place).object().destroy(); };
    for (auto& [party, isHome] : cases) {
        boxes.shown.clear();
        parties = 0;
        data.answers("GetArenaOpponentPartyInfo", make<Party>(0, party), ById<CharacterInformation>(heroes));
        screen->OnBattle(&row(place));
        World::run(10);
        place++;
        EXPECT_EQ(parties, isHome ? 1 : 0);
        ASSERT_EQ(boxes.shown.size(), isHome ? 0u : 1u);
        if (!isHome) EXPECT_EQ(boxes.shown[0].text, "Text_Arena_Revenge_EnemyEmpty");
    }
}

TEST_F(League, TellsOfAStreakForAnHour) {
    info->victories = 4;
    info->last_victory_date = UserDataManager::Now().addMinutes(-59);
    open();
    EXPECT_TRUE(screen->MyInfoContainer.victoriesLabel->isEnabled());
    info->last_victory_date = UserDataManager::Now().addMinutes(-60);
    World::run(2);
    EXPECT_FALSE(screen->MyInfoContainer.victoriesLabel->isEnabled());
}

TEST_F(League, AsksForNewOpponentsAtMostEveryTenSeconds) {
    Localization::merge("KEY,English\nText_League_RenewalTime,({0:D2}:{1:D2})\n");
    // The list is due already. But the server's clock is behind, so the server still answers with the old list.
    info->nextRefreshTime = UserDataManager::Now().addMinutes(-1);
    open();
    World::run(8 * 60);
    EXPECT_EQ(asked("GetArenaInfo"), 1);
    EXPECT_EQ(screen->refreshTime->text, "(00:00)");
    World::run(4 * 60);
    EXPECT_EQ(asked("GetArenaInfo"), 2);
}

TEST_F(League, TakesNothingForNewOpponentsWhoHaveComeByThemselves) {
    data.userinfo->cash = 1000;
    boxes.keepsOpen = true;
    for (const bool isDue : {true, false}) {
        open();
        screen->OnRefresh();
        World::run(60);
        info = make<ArenaInfomation>(*info);
        if (isDue) info->nextRefreshTime = info->nextRefreshTime.addHours(4);
        if (isDue) DateTime::advanceClock(TimeSpan::minutes(61));
        World::run(12 * 60);
        tap(*findObject("MessagePopup")->find("Quit"));
        World::run(10);
        EXPECT_EQ(asked("RefreshArenaOpponents"), isDue ? 0 : 1);
        screen->object().destroy();
    }
    DateTime::setClock({});
}

TEST_F(League, ClosesWhenItIsRefused) {
    data.changes["GetArenaInfo"] = [this] { data.arenaInfomation = nullptr; };
    World::make("Tutorial").add<TutorialScript>();
    open();
    EXPECT_EQ(PlayerPrefsScript::GetInt("FORCE_STOP_ARENA_TUTORIAL"), 1);
    EXPECT_TRUE(screen->OpponentList.empty());
}

TEST_F(League, KeepsItsOpponentsWhenNewOnesAreRefused) {
    open();
    info->nextRefreshTime = UserDataManager::Now().addMinutes(-1);
    data.changes["GetArenaInfo"] = [this] { data.arenaInfomation = nullptr; };
    Object& letter = root.addChild("Letter");
    UILoadManager::Instance().Open(screen->object());
    UILoadManager::Instance().Open(letter);
    World::run(12 * 60);
    EXPECT_EQ(asked("GetArenaInfo"), 1) << "asks below another screen";
    UILoadManager::Instance().Close(letter);
    World::run(60);
    EXPECT_EQ(asked("GetArenaInfo"), 2);
    EXPECT_EQ(screen->OpponentList.size(), 3u);
    EXPECT_EQ(data.arenaInfomation, info);
    EXPECT_TRUE(screen->object().isActive());
}

TEST_F(League, TreatsUnreadableStatisticsAsMissingOnes) {
    open();
    for (std::string text : {"", "{\"reportDataTable\":[{\"id\":\"x\"", "[1,2]"}) {
        SCOPED_TRACE(text);
        boxes.shown.clear();
        data.answers("GetArenaReplayData", std::optional<std::string>(text));
        screen->OnBattleStats(&row(0));
        World::run(10);
        ASSERT_EQ(boxes.shown.size(), 1u);
        EXPECT_EQ(boxes.shown[0].text, "Text_Err_ReplayData");
        EXPECT_FALSE(screen->bReplayReporting);
    }
}

// A fight without the opponent's party would be won at once, so the player returns to the party screen.
TEST_F(League, GivesThePartyScreenBackIfTheOpponentIsGone) {
    open();
    auto hero = make<CharacterInformation>();
    hero->id = 5;
    auto heroes = make<OrderedMap<int64_t, Shared<CharacterInformation>>>();
    heroes->set(5, hero);
    data.answers("GetArenaOpponentPartyInfo", make<Party>(0, std::vector<int64_t>{5}), heroes);
    PartyScreen::Request request;
    auto& party = root.addChild(PartyScreen::panel).add<WaitingParty>();
    PartyScreen::Open = [&](const PartyScreen::Request& asked) {
        request = asked;
        return &party.object();
    };
    screen->OnBattle(&row(0));
    World::run(10);
    ASSERT_TRUE(request.function_enter);
    EXPECT_EQ(request.stage, static_cast<int>(ARENA_TIER::LEATHER));
    data.answers("GetArenaOpponentPartyInfo", Shared<Party>(), ById<CharacterInformation>());
    request.function_enter(make<Party>());
    World::run(10);
    EXPECT_TRUE(party.isBack);
    EXPECT_EQ(asked("EnterArena"), 0);
}

TEST_F(League, RowsOfferWhatIsLeftToDo) {
    struct {
        const char* row;
        ARENA_BATTLE_STATUS status;
        std::string shown;
    } cases[] = {{"OpponentRow", NONE, "Look Fight "},
                 {"OpponentRow", WIN, "Statistics Beaten "},
                 {"OpponentRow", LOSE, "Look Again "},
                 {"OpponentRow", DRAW, "Drawn Look Again "},
                 {"OpponentRow", REVENGE_FINISH, ""},
                 {"AttackRow", WIN, "Statistics Held "},
                 {"AttackRow", LOSE, "Statistics Fallen Revenge "},
                 {"AttackRow", REVENGE_FINISH, "Statistics Avenged "},
                 {"AttackRow", DRAW, "Drawn Statistics "}};
    for (auto& [name, status, expected] : cases) {
        Object& row = clone(*loadTemplate(std::string("screens/arena/parts/") + name), root);
        info->opponents[0]->status = status;
        row.component<ArenaOpponentUserSlot>()->Initialize(info->opponents[0]);
        std::string shown;
        for (const char* part :
             {"Drawn", "Look", "Statistics", "Fallen", "Fight", "Again", "Beaten", "Revenge", "Held", "Avenged"})
            if (const Object* there = row.find(part, Hidden::Include); there && there->isShown())
                shown += std::string(part) + " ";
        EXPECT_EQ(shown, expected) << name << " " << enumText(status);
        row.destroy();
    }
}

} // namespace
} // namespace game
