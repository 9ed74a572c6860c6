// Tests the result screen without playing a battle.
#include "client/battle_ui/result/ResultScript.h"

#include <gtest/gtest.h>

#include "client/battle/Battle.h"
#include "client/battle/EnterBattleInfo.h"
#include "client/battle_ui/before/BattleEnterInfoScript.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/battle_ui/result/AutoRepeatInfo.h"
#include "client/battle_ui/result/DefeatResultScript.h"
#include "client/data/Chapters.h"
#include "client/data/Constants.h"
#include "client/data/SpecialUnits.h"
#include "client/data/Stages.h"
#include "client/heroes/HeroSlot.h"
#include "client/heroes/JoinedHeroPopup.h"
#include "client/items/CommonEtcPopup.h"
#include "client/model/BattleKind.h"
#include "client/model/OpenedNews.h"
#include "client/model/PartyScreen.h"
#include "client/model/QuestNews.h"
#include "client/model/Tutorial.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GrinderInformation.h"
#include "client/records/GuildWarRecords.h"
#include "client/records/LobbyRecords.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/QuestInformation.h"
#include "client/records/RewardInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/RepeatedBattle.h"
#include "client/settings/StoredKeys.h"
#include "client/ui/MessageBox.h"
#include "engine/core/Template.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "tests/Tap.h"
#include "tests/client/emulation/Emulation.h"
#include "tests/client/model/TestUserData.h"

using namespace game;

namespace {

// The result screen of stage 1-1, with an empty party. `data` answers requests with the values that the test has set.
struct Result {
    Emulation device;
    TestUserData& data = TestUserData::make();
    EnterBattleInfo& battle = World::make(EnterBattleInfo::objectName).add<EnterBattleInfo>();
    Object& root = clone(*loadTemplate("theme/Root"));
    ResultScript& screen = *clone(*loadTemplate("screens/battle/BattleResult"), root).component<ResultScript>();
    Shared<ResultPendingInfo> info = make<ResultPendingInfo>();
    BoxScript boxes;

    explicit Result(WORLD_TYPE world = WORLD_TYPE::DUNGEON) {
        battle.world = world;
        battle.Act = battle.Stage = 1;
        info->SetStage(battle);
        info->reward = make<RewardInformation>();
        data.charInfo = make<OrderedMap<int64_t, Shared<CharacterInformation>>>();
        data.userinfo->dungeonCost = 100;
        auto act = make<ActInfo>();
        act->stageInfos.set("1", make<StageInfo>());
        data.worldInfos.set("DUNGEON_1_EASY", act);
        setBattleRepeated(false);
        screen.currentResultInfo = info;
    }
    void wait(double seconds) { World::run(seconds * 60); }
    void openMenus() {
        auto stage = make<StageInfo>();
        stage->clear = true;
        data.worldInfos["DUNGEON_1_EASY"]->stageInfos.set("4", stage);
    }
};

} // namespace

TEST(ResultScript, LeavesEachKindOfBattleByItsRequest) {
    using enum WORLD_TYPE;
    const std::pair<WORLD_TYPE, std::string> requests[] = {{DUNGEON, "DungeonLeave GetWorldInfo"},
                                                           {FRIEND_BATTLE, "DungeonLeave"},
                                                           {ARENA_OFFENSE, "LeaveArena"},
                                                           {GUILDRAID, "LeaveGuildRaid"},
                                                           {WORLDBOSS, "LeaveWorldBoss"},
                                                           {GUILDPRACTICE, ""},
                                                           {ARENATWO, ""},
                                                           {GUILDARENA, "LeaveGuildWarBattle"}};
    for (auto& [world, expected] : requests) {
        SCOPED_TRACE(enumText(world));
        Result result(world);
        result.data.answers("LeaveArena", make<RewardInformation>(), Shared<ArenaResultInfomation>());
        result.data.answers("LeaveGuildWarBattle", make<RewardInformation>(), make<BattleResultInformation>());
        for (const char* request : {"LeaveGuildRaid", "LeaveWorldBoss"}) result.data.answers(request, true);
        const Ref<ResultScript> screen = result.screen;
        screen->Initialize(ResultScript::eRESULT::DRAW);
        result.wait(3);
        std::string asked = joined(result.data.asked, " ");
        EXPECT_EQ(asked.substr(0, expected.size()), expected);
        ASSERT_TRUE(screen);
        Object& panel = world == WORLDBOSS ? *screen->worldBossResultScript : *screen->arenaResultScript;
        const Object* exit = panel.find(world == GUILDARENA ? "Leave" : "Exit");
        EXPECT_TRUE(exit->isActive() || screen->mapButton->isActive()) << "nobody may be locked in";
    }
}

// The server refuses the victory. The player has read the reason already, so he returns to the lobby without a result.
TEST(ResultScript, ShowsNoVictoryThatTheServerRefuses) {
    for (WORLD_TYPE world :
         {WORLD_TYPE::ARENA_OFFENSE, WORLD_TYPE::GUILDRAID, WORLD_TYPE::WORLDBOSS, WORLD_TYPE::GUILDARENA}) {
        SCOPED_TRACE(enumText(world));
        Result result(world);
        const Ref<ResultScript> screen = result.screen;
        screen->Initialize(ResultScript::eRESULT::WIN);
        result.wait(3);
        EXPECT_FALSE(screen) << "the lobby has not come";
    }
}

TEST(ResultScript, NamesTheDifficultyOfTheNextStage) {
    const struct {
        WORLD_TYPE world;
        DUNGEON_DIFFICULTY difficulty;
        const char* name;
    } rows[] = {{WORLD_TYPE::DUNGEON, DUNGEON_DIFFICULTY::EASY, "Text_Difficulty_EASY"},
                {WORLD_TYPE::DUNGEON, DUNGEON_DIFFICULTY::HELL, "Text_Difficulty_HELL"},
                {WORLD_TYPE::PROP, DUNGEON_DIFFICULTY::EASY, "Text_PropDungeon_Normal"},
                {WORLD_TYPE::GOLDENCAT, DUNGEON_DIFFICULTY::EASY, "Text_PropDungeon_Normal"}};
    for (auto& [world, difficulty, name] : rows) {
        Result result(world);
        result.info->difficult = difficulty;
        result.screen.OnNextStage();
        result.wait(1);
        const auto* popup = findAny<BattleEnterInfoScript>();
        ASSERT_TRUE(popup);
        EXPECT_EQ(popup->difficulty_text->text, localized("Text_Battle_Enter_Difficulty") + localized(name));
    }
}

TEST(ResultScript, KeepsTheNextStageUntilATutorialStepIsOver) {
    bool isDue = true;
    Result result;
    Tutorial::isAtStep = [&isDue](std::string_view step) { return isDue && step == "Tutor_5"; };
    result.screen.CheckTutorialLockIcons();
    for (const bool isNowDue : {true, false}) {
        isDue = isNowDue;
        result.wait(0.1f);
        EXPECT_EQ(result.screen.NextLockIcon->isShown(), isDue);
        result.screen.OnNextStage();
        result.wait(1);
        EXPECT_EQ(findAny<BattleEnterInfoScript>() != nullptr, !isDue);
    }
}

// `GOLDENCAT` is a kind of dungeon whose result has no button for the next stage.
TEST(ResultScript, RepeatsTheGoldenCatWithTheLargeButton) {
    for (const WORLD_TYPE world : {WORLD_TYPE::DUNGEON, WORLD_TYPE::GOLDENCAT}) {
        SCOPED_TRACE(enumText(world));
        Result result(world);
        auto act = make<ActInfo>();
        for (const char* stage : {"1", "2"}) act->stageInfos.set(stage, make<StageInfo>());
        kindOf(world).progress(result.data)->set(enumText(world) + "_1_EASY", act);
        result.screen.start(result.screen.ResultProcess(ResultScript::eRESULT::WIN, result.info, nullptr));
        result.wait(5);
        const bool leadsOn = world == WORLD_TYPE::DUNGEON;
        EXPECT_EQ(result.screen.nextStageButton->object().isActive(), leadsOn);
        EXPECT_TRUE(result.screen.replayButton->object().isActive());
        EXPECT_EQ(result.screen.replayButton->object().name(), leadsOn ? "Again" : "TryAgain");
    }
}

TEST(ResultScript, CrownsTheLeaderAndTellsWhatEachLearns) {
    Result result;
    for (int id : {1, 2, 3}) {
        auto hero = make<CharacterInformation>();
        hero->id = id;
        hero->vnum = 1100;
        hero->star_rate = 2;
        hero->level = id == 1 ? hero->MAX_LEVEL() : 3;
        result.data.charInfo->set(id, hero);
        result.info->players.push_back(
            {.id = id, .vnum = 1100, .star_rate = 2, .level = hero->level, .isLeader = id == 2});
    }
    result.data.userinfo->leaderHeroID = 3; // the hero whom other players see, not the leader of this party
    result.info->reward->EXP = 50;
    result.screen.start(result.screen.ResultProcess(ResultScript::eRESULT::WIN, result.info, nullptr));
    result.wait(5);
    EXPECT_EQ(result.screen.ExpLabel->text, localized("Text_ExperienceEach", "50"));
    std::string crowned;
    for (const HeroSlot* card : result.screen.heroGrid->object().allBelow<HeroSlot>())
        if (card->leaderMarker->isShown()) crowned += std::to_string(card->UID);
    EXPECT_EQ(crowned, "2");

    result.data.charInfo->at(3)->level = 8; // as if trained on the heroes' screen, which hides the result
    for (const bool isShown : {false, true}) {
        result.screen.ResultWidgetObject->show(isShown);
        result.wait(0.1);
    }
    for (const HeroSlot* card : result.screen.heroGrid->object().allBelow<HeroSlot>())
        if (card->UID == 3) EXPECT_EQ(card->level->text, "Lv.8");
}

TEST(ResultScript, ListsAllRewardsOfKnownKinds) {
    Result result;
    RewardInformation& reward = *result.info->reward;
    reward.GOLD = 1500;
    reward.CASH = 3;
    reward.DUNGEON_COST_BY_RUNE = 1;
    reward.GEM = {{"red_3", 2}, {"mud", 1}, {"mud_1", 1}};
    reward.SOULSTONE = {{"SOULSTONE_RED", 4}, {"PEBBLE", 1}};
    auto shown = [&] {
        result.screen.InitializeRewardSlot(*result.info);
        return std::pair(std::string(result.screen.rewardsAmountLabel->text), result.screen.noItemLabel->isShown());
    };
    EXPECT_EQ(shown(), std::pair(localized("Text_BattleResult_Reward", 4), false));
    reward = {.GOLD = 1500}; // gold is shown beside the list
    EXPECT_EQ(shown(), std::pair(std::string(), true));
    reward = {};
    EXPECT_EQ(shown(), std::pair(localized("Text_BattleResult_Reward", 0), true));

    auto stone = make<GrinderInformation>(); // the stone's name depends on its kind, not on its id
    stone->id = 1'000'000;
    stone->set_type = ITEM_SET::SetATK;
    stone->grade = ITEM_GRADE::RARE;
    reward.GRINDER = {{stone}};
    result.device.complaints();
    shown();
    EXPECT_EQ(result.device.complaints(), "");

    const auto floors = GameDataTable::Instance().GetDungeonInfos(WORLD_TYPE::EXAM);
    if (floors.empty()) return;
    result.info->world = WORLD_TYPE::EXAM;
    result.info->Act = floors[0].act;
    result.info->Stage = floors[0].stage;
    result.info->difficult = floors[0].difficulty;
    EXPECT_EQ(ResultScript::GetGoldReward(floors[0].gold + 500, *result.info), 500);
    EXPECT_EQ(ResultScript::GetGoldReward(floors[0].gold, *result.info), 0);
    const BuffInfo blessing{WORLD_BUFF_TYPE::GUILD_GOLD, 1000, UserDataManager::Now().addDays(1)}; // 10 %
    result.data.userinfo->world_buff.emplace().set(blessing.buff_type, make<BuffInfo>(blessing));
    EXPECT_EQ(ResultScript::GetGoldReward(floors[0].gold * 11 / 10, *result.info), 0) << "nobody has found it";
}

TEST(ResultScript, FindsPassByThemselvesAndNewHeroesStay) {
    Result result;
    auto hero = make<CharacterInformation>();
    hero->vnum = 1100;
    hero->star_rate = hero->level = 1;
    result.info->reward->CASH = result.info->reward->DUNGEON_COST = 3;
    result.info->reward->HERO = {hero};
    result.screen.start(result.screen.PopupReward(result.info->reward, "", result.info));
    result.wait(10);
    Object* joined = findObject("FoundHero(Clone)");
    ASSERT_TRUE(joined) << "a hero comes first, and waits for the player";
    EXPECT_FALSE(findObject("FoundOther(Clone)"));
    tap(*joined->find("Ok"));
    result.wait(1);
    EXPECT_TRUE(findObject("FoundOther(Clone)"));
    result.wait(6);
    EXPECT_FALSE(findObject("FoundOther(Clone)"));
}

TEST(ResultScript, OffersAFoundStarOnceAHeroCanTakeIt) {
    for (const bool isGrown : {false, true}) {
        World::reset();
        Result result;
        result.data.userinfo->gold = 100000;
        for (const int64_t id : {1, 2}) {
            auto hero = make<CharacterInformation>();
            hero->id = id;
            hero->vnum = 1100;
            hero->star_rate = 2;
            hero->level = id == 1 && !isGrown ? 1 : hero->MAX_LEVEL();
            result.data.charInfo->set(id, hero);
        }
        result.info->players = {{.id = 1, .vnum = 1100}};
        result.info->reward->HERO = {(*result.data.charInfo)[2]};
        result.screen.start(result.screen.ResultProcess(ResultScript::eRESULT::WIN, result.info, nullptr));
        result.wait(15);
        EXPECT_EQ(findAny<JoinedHeroPopup>() != nullptr, !isGrown) << "tells what he is kept for, until it is read";
        EXPECT_EQ(std::ranges::count(result.boxes.shown, "Text_Star_Offer", &BoxText::text), isGrown);
    }
}

TEST(ResultScript, ExplainsDumplingsOnce) {
    Result result;
    const auto isExplained = [&](int vnum) {
        auto food = make<CharacterInformation>();
        food->vnum = vnum;
        food->star_rate = food->level = 1;
        result.info->reward->HERO = {food};
        const Running<> told = result.screen.start(result.screen.PopupReward(result.info->reward, "", result.info));
        result.wait(1);
        const bool isShown = told.isRunning();
        result.wait(5);
        EXPECT_FALSE(told.isRunning()) << "it passes by itself";
        return isShown;
    };
    constexpr int chili = 802500, seaweed = 802600;
    EXPECT_TRUE(isExplained(chili));
    EXPECT_FALSE(isExplained(seaweed)) << "the list of finds has it";
    EXPECT_TRUE(isExplained(Constants::VNUM_SkillChic)) << "another use";
}

// A floor that was won before costs keys but brings no rewards, so the game asks before it repeats the floor.
// Automatically repeated battles go on without this question.
TEST(ResultScript, AsksBeforeAWonFloorIsRepeated) {
    const struct {
        WORLD_TYPE world;
        bool isWon, isSeries, confirms;
        int questions, opened;
    } cases[] = {{WORLD_TYPE::EXAM, true, false, true, 1, 1},     {WORLD_TYPE::EXAM, true, false, false, 1, 0},
                 {WORLD_TYPE::CULVERT, true, false, false, 1, 0}, {WORLD_TYPE::CULVERT, false, false, false, 0, 1},
                 {WORLD_TYPE::EXAM, true, true, false, 0, 1},     {WORLD_TYPE::DUNGEON, true, false, false, 0, 1}};
    for (auto& [world, isWon, isSeries, confirms, questions, expected] : cases) {
        SCOPED_TRACE(enumText(world));
        Result result(world);
        auto act = make<ActInfo>();
        act->stageInfos.set("1", make<StageInfo>(StageInfo{.clear = isWon}));
        kindOf(world).progress(result.data)->set(enumText(world) + "_1_EASY", act);
        result.boxes.confirms = [answer = confirms](auto&) { return answer; };
        int opened = 0;
        PartyScreen::Open = [&](const PartyScreen::Request&) -> Object* { return opened++, nullptr; };
        result.screen.OnRepeat(isSeries ? nullptr : &result.screen.replayButton->object());
        result.wait(1);
        EXPECT_EQ(result.boxes.shown.size(), static_cast<size_t>(questions));
        EXPECT_EQ(opened, expected);
    }
}

TEST(ResultScript, PraisesARankOfAnyWorld) {
    Localization::merge("KEY,English\nText_Rank_Title_DUNGEON_0_0_EASY,Fast\nText_Rank_Title_EXAM_0_0_EASY,High\n");
    for (auto& [world, title] : {std::pair(WORLD_TYPE::GUERILLA, "Fast"), std::pair(WORLD_TYPE::EXAM, "High")}) {
        Result result(world);
        result.screen.SetRankupInfo(*result.info);
        EXPECT_EQ(result.screen.RankUpObj->find("TitleName")->component<Label>()->text, title);
    }
    Localization::clear();
}

TEST(ResultScript, EndsASeriesForEachReasonAndTellsIt) {
    using enum ResultScript::eRESULT;
    const struct {
        const char* why;
        std::function<void(Result&)> happens;
        ResultScript::eRESULT outcome;
        std::string told; // the message that says why no further battle begins; empty: the next battle begins
    } cases[] = {
        {"nothing", [](Result&) {}, WIN, ""},
        {"a draw is no defeat", [](Result&) {}, DRAW, ""},
        {"nor are twenty minutes",
         [](Result& r) {
             auto& hud = r.root.add<UIBattleHUD>();
             hud.setEnabled(false);
             hud.bAutoRetry = true;
         },
         LOSE, ""},
        {"nor is a cat that got away",
         [](Result& r) {
             r.battle.world = WORLD_TYPE::GOLDENCAT;
             auto& battle = World::make("battleObject").add<Battle>();
             battle.setEnabled(false);
             battle.SetPlayTime(90);
         },
         LOSE, ""},
        {"gold", [](Result& r) { r.data.userinfo->gold = 299; }, WIN, "Text_NotEnoughGold"},
        {"storage",
         [](Result& r) {
             for (int i = 1; i < 2000; i++) r.data.charInfo->set(i, make<CharacterInformation>());
         },
         WIN, "Text_HeroFull_Message"},
        {"a closed stage", [](Result& r) { r.data.worldInfos.clear(); }, WIN, "TEXT_DUNGEON_NOTENTER"},
        {"keys", [](Result& r) { r.data.userinfo->dungeonCost = 0; }, WIN, localized("Text_NotEnoughCost")},
        {"a dungeon that has closed meanwhile",
         [](Result& r) {
             r.info->world = WORLD_TYPE::GUERILLA;
             r.data.guerillaDungeonInfos.set("GUERILLA_1_EASY", *r.data.worldInfos.find("DUNGEON_1_EASY"));
             r.data.userinfo->guerillaCost = 1;
         },
         WIN, "Text_Guerilla_Closed"},
    };
    for (auto& each : cases) {
        SCOPED_TRACE(each.why);
        Result result;
        setBattleRepeated(true);
        AutoRepeatInfo::Clear();
        result.info->reward->GOLD = 70;
        each.happens(result);
        int opened = 0;
        PartyScreen::Open = [&](const PartyScreen::Request& request) -> Object* {
            opened += !request.bIgnoreAutoBattle;
            return &World::make("Party");
        };
        PartyScreen::IsReady = [](const Object&) { return true; };
        result.screen.start(result.screen.RepeatProcess(each.outcome, result.info));
        result.wait(2);
        EXPECT_EQ(opened, each.told.empty());
        EXPECT_EQ(isBattleRepeated(), each.told.empty());
        EXPECT_EQ(result.boxes.shown.empty() ? "" : result.boxes.shown.back().text, each.told);
        EXPECT_EQ(AutoRepeatInfo::PlayRepeatCount, 1);
        EXPECT_EQ(AutoRepeatInfo::TotalRewardInfo.size(), each.outcome == WIN);
    }
}

// A victory can unlock a feature of the town. The news about it must be stored at once, since the player may close the
// game before he returns to the town.
TEST(ResultScript, KeepsWhatHasOpenedForTheTownAtOnce) {
    Result result;
    result.battle.Act = 3;
    result.battle.Stage = 8;
    const auto stage = make<StageInfo>();
    result.data.worldInfos.set("DUNGEON_3_EASY", make<ActInfo>())->stageInfos.set("8", stage);
    result.data.changes["GetWorldInfo"] = [=] { stage->clear = true; };
    const auto row = GameDataTable::Instance().GetAllChapterRewardData().front();
    const auto task = make<QuestInformation>();
    task->proto_id = row->mission_0;
    task->status = QUEST_STATUS::COMPLETED;
    addCompletedQuests(result.data, {task});
    const auto mission = make<ChapterMissionInformation>();
    mission->proto_id = row->id;
    result.data.chapterRewardInfos->push_back(mission);
    result.screen.Initialize(ResultScript::eRESULT::WIN);
    result.wait(0.5);
    EXPECT_EQ(OpenedNews::take(), localized("Text_Open_SoulDungeon"));
    EXPECT_NE(PlayerPrefsScript::GetInt(StoredKeys::ChapterReward(row->id)), 0) << "the reward of the act is forgotten";
}

TEST(ResultScript, TheNextRunWaitsForTheAnswer) {
    for (const bool stops : {false, true}) {
        Result result;
        setBattleRepeated(true);
        int opened = 0;
        PartyScreen::Open = [&](const PartyScreen::Request&) -> Object* { return opened++, nullptr; };
        result.boxes.keepsOpen = true;
        UIBattleHUD& hud = result.root.add<UIBattleHUD>();
        hud.setEnabled(false);
        hud.OnAutoBattleStop();
        result.screen.start(result.screen.RepeatProcess(ResultScript::eRESULT::WIN, result.info));
        result.wait(5);
        EXPECT_EQ(opened, 0);
        ASSERT_EQ(MessageBox::waitCount, 1);
        tap(*findObject("MessagePopup")->find(stops ? "Quit" : "Retry"));
        result.wait(1);
        EXPECT_EQ(opened, !stops);
    }
}

TEST(ResultScript, NoNewsHoldUpASeriesThatNobodyWatches) {
    Result result;
    setBattleRepeated(true);
    int opened = 0;
    PartyScreen::Open = [&](const PartyScreen::Request&) -> Object* { return opened++, nullptr; };
    result.boxes.keepsOpen = true;
    MessageBox::Tell("Text_Goldencat_Lose"); // an open message must not stop repeated battles
    auto hero = make<CharacterInformation>(); // repeated battles must not stop to introduce the new hero
    hero->vnum = 1100;
    hero->star_rate = hero->level = 1;
    result.info->reward->HERO = {hero};
    result.screen.start(result.screen.ResultProcess(ResultScript::eRESULT::WIN, result.info, nullptr));
    result.wait(15);
    EXPECT_EQ(opened, 1);
}

TEST(ResultScript, WaitsForKeysUntilThePlayerStopsIt) {
    for (const bool stops : {false, true}) {
        Result result;
        setBattleRepeated(true);
        PlayerPrefsScript::SetInt("KeyNotEnough", 1);
        int opened = 0;
        PartyScreen::Open = [&](const PartyScreen::Request&) -> Object* { return opened++, nullptr; };
        result.data.userinfo->dungeonCost = 0;
        result.data.userinfo->dungeonUpdateTS = UserDataManager::Now();
        result.screen.start(result.screen.RepeatProcess(ResultScript::eRESULT::WIN, result.info));
        result.wait(2);
        EXPECT_TRUE(result.screen.waitingPanel->isShown());
        EXPECT_EQ(opened, 0);
        if (stops) result.screen.CloseWaitingPanel();
        else result.data.userinfo->dungeonCost = 100;
        result.wait(1);
        EXPECT_FALSE(result.screen.waitingPanel->isShown());
        EXPECT_EQ(opened, !stops);
    }
}

TEST(ResultScript, AdvisesAfterADefeatUntilThePlayerHasEnough) {
    Result result;
    result.screen.ResultWidgetObject->show();
    auto advises = [&](bool isFirst) {
        const auto advice = result.screen.start(result.screen.OpenDefeatPanel(isFirst));
        const bool isShown = advice.isRunning();
        if (auto* panel = findAny<DefeatResultScript>()) panel->ClosePanel();
        result.wait(0.1);
        EXPECT_FALSE(advice.isRunning());
        return isShown;
    };
    EXPECT_TRUE(advises(false));
    DateTime::setClock(DateTime(2024, 5, 1, 23, 59));
    PlayerPrefsScript::SetString("TodayDefeatInfo", "{\"date\":\"2024-05-01T08:00:00\"}");
    EXPECT_FALSE(advises(false));
    EXPECT_TRUE(advises(true));
    DateTime::setClock(DateTime(2024, 5, 2));
    EXPECT_TRUE(advises(false));
    PlayerPrefsScript::SetString("TodayDefeatInfo", "soup");
    EXPECT_TRUE(advises(false));
    result.info->world = WORLD_TYPE::GUILDRAID;
    EXPECT_FALSE(advises(true));
    DateTime::setClock({});
}

TEST(ResultScript, TheAdviceGoesAndComesWithTheResult) {
    Result result;
    Object& board = *result.screen.ResultWidgetObject;
    board.show();
    const auto advising = result.screen.start(result.screen.OpenDefeatPanel(true));
    const auto* advice = findAny<DefeatResultScript>();
    ASSERT_TRUE(advice);
    board.hide(); // as if the heroes' screen covered the result
    result.wait(0.1);
    EXPECT_FALSE(advice->object().isActive());
    board.show();
    EXPECT_TRUE(advice->object().isActive() && advising.isRunning());
}

TEST(ResultScript, LeavesTimeToReadTheAdviceBeforeTheNextTry) {
    Result result;
    result.screen.start(result.screen.ResultProcess(ResultScript::eRESULT::LOSE, result.info, nullptr));
    for (int frame = 0; frame < 1200 && !findAny<DefeatResultScript>(); frame++) World::frame(1.0 / 60);
    ASSERT_TRUE(findAny<DefeatResultScript>());
    result.wait(1);
    EXPECT_FALSE(result.screen.replayButton->isEnabled());
    result.wait(1);
    EXPECT_TRUE(result.screen.replayButton->isEnabled());
}

TEST(ResultScript, ATouchOnAButtonThatIsStillOffIsNotLost) {
    Result result;
    result.wait(1);
    result.screen.start(result.screen.ResultProcess(ResultScript::eRESULT::WIN, result.info, nullptr));
    Button& map = *result.screen.mapButton;
    const auto isOff = [&] { return map.object().isActive() && !map.isEnabled(); };
    for (int frame = 0; frame < 1200 && !isOff(); frame++) World::frame(1.0 / 60);
    ASSERT_TRUE(isOff());
    tap(map.object());
    for (int frame = 0; frame < 120 && !result.screen.bTransitionToWorld; frame++) World::frame(1.0 / 60);
    EXPECT_TRUE(result.screen.bTransitionToWorld);
}

TEST(ResultScript, NewsPassBesideButtonsThatWork) {
    Result result;
    result.openMenus();
    result.info->reward->CASH = result.info->reward->DUNGEON_COST = 3;
    result.data.hasUserLevelUpEvent = true;
    result.data.userinfo->level = 3;
    result.wait(1);
    result.screen.start(result.screen.ResultProcess(ResultScript::eRESULT::WIN, result.info, nullptr));
    for (int frame = 0; frame < 1200 && !findAny<CommonEtcPopup>(); frame++) World::frame(1.0 / 60);
    ASSERT_TRUE(findAny<CommonEtcPopup>());
    tap(result.screen.mapButton->object());
    result.wait(0.2);
    EXPECT_TRUE(result.screen.bTransitionToWorld);
    EXPECT_FALSE(findAny<CommonEtcPopup>());
    EXPECT_FALSE(result.data.hasUserLevelUpEvent) << "its crystals would be told again";
}

// A beginner can reach level 2 before the game has explained levels.
TEST(ResultScript, KeepsANewLevelUntilItMayBeTold) {
    Result result;
    result.data.hasUserLevelUpEvent = true;
    result.data.userinfo->level = 2;
    for (const bool isOpen : {false, true}) {
        if (isOpen) result.openMenus();
        result.wait(1);
        result.screen.start(result.screen.ResultProcess(ResultScript::eRESULT::WIN, result.info, nullptr));
        std::set<std::string> told;
        for (int frame = 0; frame < 1200; frame++) {
            World::frame(1.0 / 60);
            for (auto* popup : findAll<CommonEtcPopup>()) told.insert(popup->title->text);
        }
        EXPECT_EQ(told.size(), isOpen ? 1u : 0u);
        EXPECT_EQ(result.data.hasUserLevelUpEvent, !isOpen);
    }
}

TEST(ResultScript, NamesWhoCanGiveAGrownPartyAStar) {
    Result result;
    result.screen.ResultWidgetObject->show();
    constexpr int admirer = 1101; // ID of a second copy of the hero 1100
    for (const int id : {1100, 3100, 28500, 30100, 92500, 11100, admirer, dumplingNumber}) {
        auto own = make<CharacterInformation>();
        own->id = id;
        own->vnum = id == admirer ? 1100 : id;
        own->star_rate = id == dumplingNumber ? 1 : 2;
        own->level = id == admirer ? 7 : id == dumplingNumber ? 1 : own->MAX_LEVEL();
        result.data.charInfo->set(id, own);
        if (result.info->players.size() < 5) result.info->players.push_back({.id = id, .vnum = id});
    }
    result.screen.start(result.screen.OpenDefeatPanel(true));
    auto* panel = findAny<DefeatResultScript>();
    ASSERT_TRUE(panel && panel->train->isShown());
    EXPECT_EQ(panel->trainReason->text, "Text_Defeat_TrainPartner");
    panel->OnEnhancement();
    EXPECT_EQ(InventoryMenu::hero, admirer);
}

TEST(ResultScript, SaysWhatAFurtherStarTakes) {
    enum Partner { Nobody, Young, Grown, GrownInAParty, OnlyOne };
    const struct {
        Partner partner;
        int gold;
        const char* text;
        Improvement::Kind way;
    } cases[] = {{Grown, 100000, "Text_Star_Offer", Improvement::Star},
                 {Grown, 0, "Text_Star_NoGold", Improvement::None},
                 {GrownInAParty, 100000, "Text_Star_Nobody", Improvement::None},
                 {OnlyOne, 100000, "Text_Star_Nobody", Improvement::None},
                 {Young, 100000, "Text_Star_Train", Improvement::Train},
                 {Nobody, 100000, "Text_Star_Nobody", Improvement::None}};
    for (auto& each : cases) {
        SCOPED_TRACE(format("{0} {1}", static_cast<int>(each.partner), each.gold));
        World::reset();
        Result result;
        result.data.userinfo->gold = each.gold;
        enum : int64_t { Hero, Other, Food };
        for (const int64_t id : {Hero, Other, Food}) {
            if (id == Other && each.partner == Nobody) continue;
            auto own = make<CharacterInformation>();
            own->id = id + 1;
            own->vnum = id == Food ? dumplingNumber : id == Other && each.partner == OnlyOne ? 11100 : 1100;
            own->star_rate = id == Food ? 1 : 2;
            own->level = id == Food || (id == Other && each.partner == Young) ? 1 : own->MAX_LEVEL();
            result.data.charInfo->set(own->id, own);
        }
        if (each.partner == GrownInAParty) result.data.GetParty(PARTY_TYPE::DUNGEON)->Set(0, Other + 1);
        const PartyHeroes party = {(*result.data.charInfo)[Hero + 1]};
        const StarNews news = starNewsOf(party, spareHeroes(party));
        EXPECT_EQ(news.text, each.text);
        EXPECT_EQ(news.way.kind, each.way);
        if (news.way) EXPECT_EQ(news.way.kind == Improvement::Star ? news.way.partner : news.way.hero, Other + 1);
    }
}

TEST(ResultScript, OffersTheStarOfAFanToHisOwnHeroFirst) {
    Result result;
    result.data.userinfo->gold = 100000;
    PartyHeroes heroes; // the third hero can be used up to give the second one a star
    for (const int vnum : {3100, 11100, 11100}) {
        auto own = make<CharacterInformation>();
        own->id = std::ssize(heroes) + 1;
        own->vnum = vnum;
        own->star_rate = 2;
        own->level = own->MAX_LEVEL();
        result.data.charInfo->set(own->id, own);
        heroes.push_back(own);
    }
    const StarNews news = starNewsOf({heroes[0], heroes[1]}, {heroes[2]});
    EXPECT_EQ(news.way.hero, heroes[1]->id);

    heroes[1]->level--; // one level below his maximum, so he can't get a star yet
    result.data.GetParty(PARTY_TYPE::DUNGEON)->Set(0, heroes[1]->id);
    EXPECT_FALSE(starNewsOf({heroes[0]}, {heroes[2]}).way) << "the fan is kept for him";
    heroes[1]->star_rate++;
    EXPECT_EQ(starNewsOf({heroes[0]}, {heroes[2]}).way.partner, heroes[2]->id);

    heroes[1]->star_rate--;
    result.data.GetParty(PARTY_TYPE::DUNGEON)->Set(0, heroes[0]->id);
    result.data.GetParty(PARTY_TYPE::ARENA_DEFENCE)->Set(0, heroes[1]->id);
    EXPECT_TRUE(starNewsOf({heroes[0]}, {heroes[2]}).way) << "he never grows there";
}

TEST(ResultScript, AdvisesOnlyWhatThePlayerCanDoNow) {
    for (const bool hasMeans : {false, true}) {
        World::reset();
        Result result;
        result.screen.ResultWidgetObject->show();
        auto hero = make<CharacterInformation>();
        hero->id = hero->vnum = 1100;
        result.data.charInfo->set(1100, hero);
        result.info->players.push_back({.id = 1100, .vnum = 1100});
        result.data.newItemInfo = make<OrderedMap<int64_t, Shared<NewItemInformation>>>();
        result.data.userinfo->cash = hasMeans ? 1000 : 0;
        result.data.userinfo->friendshipScore = 0;
        result.data.userSummonResourceInformation = make<SummonResourceInformation>();
        if (hasMeans) {
            auto sword = make<NewItemInformation>();
            sword->id = 1;
            sword->itemType = ITEM_TYPE::SWORD;
            result.data.newItemInfo->set(1, sword);
        }
        result.screen.start(result.screen.OpenDefeatPanel(true));
        const auto* panel = findAny<DefeatResultScript>();
        ASSERT_TRUE(panel);
        EXPECT_EQ(panel->equip->isShown(), hasMeans);
        EXPECT_EQ(panel->summon->isShown(), hasMeans);
        EXPECT_EQ(panel->otherwise->isShown(), !hasMeans);
    }
}

TEST(ResultScript, OffersTrainingOnlyIfTheFullPartyLeavesFood) {
    Result result;
    result.screen.ResultWidgetObject->show();
    const auto own = [&](int vnum) {
        auto hero = make<CharacterInformation>();
        hero->id = hero->vnum = vnum;
        result.data.charInfo->set(vnum, hero);
    };
    for (const int fighter : {1100, 3100}) {
        own(fighter);
        result.info->players.push_back({.id = fighter, .vnum = fighter});
    }
    // Only the dumpling can be used up for training.
    for (const int atHome : {28500, 30100, 92500, 11100, dumplingNumber}) {
        own(atHome);
        const auto advice = result.screen.start(result.screen.OpenDefeatPanel(true));
        auto* panel = findAny<DefeatResultScript>();
        ASSERT_TRUE(panel);
        EXPECT_EQ(panel->train->isShown(), atHome == dumplingNumber);
        panel->ClosePanel();
        result.wait(0.1);
    }
}
