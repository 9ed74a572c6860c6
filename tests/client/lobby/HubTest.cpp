#include <algorithm>

#include "client/assets/UtilAssets.h"
#include "client/data/GameDataTable.h"
#include "client/data/Quests.h"
#include "client/data/Shop.h"
#include "client/lobby/LobbyPlace.h"
#include "client/lobby/MyInfoScript.h"
#include "client/records/EventRecords.h"
#include "client/records/GuildInfo.h"
#include "client/records/LobbyRecords.h"
#include "client/records/QuestInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/SocialRecords.h"
#include "client/settings/GameVersion.h"
#include "client/shop/offers/PackageOffers.h"
#include "client/social/NoticeScript.h"
#include "client/ui/UtilPanels.h"
#include "engine/draw/Camera.h"
#include "engine/widgets/Localization.h"
#include "tests/client/dungeons/Dungeons.h"
#include "tests/client/ui/TestPanels.h"

namespace game {

// The next classes stand in for panels of other features. They add what they show, such as a title, to `opened`.
static std::string opened;

class TestNotice : public Component {
public:
    void Initialize(const Shared<NoticeInformation>& notice) { opened += notice->title + " "; }
};
class TestBook : public Component {
public:
    void Initialize() { opened += object().name() + " "; }
};
class TestOffer : public TestBook {
public:
    void Initialize(const CProductData& product) { opened += enumText(product.productType) + " "; }
};
class TestQuestNotice : public Component {
public:
    void Initialize(const Shared<QuestInformation>& quest) { opened += std::to_string(quest->proto_id) + " "; }
};
REGISTER(TestNotice, Component) { OPERATIONS(Initialize); }
REGISTER(TestBook, Component) { OPERATIONS(Initialize); }
REGISTER(TestOffer, TestBook) { OPERATIONS(Initialize); }
REGISTER(TestQuestNotice, Component) { OPERATIONS(Initialize); }

namespace {

struct Hub : Dungeons {
    WorldMapScript& hub = *root.component<WorldMapScript>();

    Hub() {
        opened.clear();
        Tutorial::bNoTutorial = true;
        player.serverLockInfo = make<ServerLockInfo>();
    }
    // Runs the task, and closes each panel that the task opens. Returns the names or titles of these panels.
    std::string greet(Task<> task) {
        opened.clear();
        auto greeting = player.start(std::move(task));
        for (int frame = 0; frame < 300 && greeting.isRunning(); frame++) {
            World::run(1);
            for (Object* panel : activeObjects())
                if (panel->component<TestNotice>() || panel->component<TestBook>()) {
                    panel->hide();
                    break;
                }
        }
        EXPECT_FALSE(greeting.isRunning()) << "after " << opened;
        return opened;
    }
    static int questOf(QUEST_CATEGORY category, bool isLogin = false) {
        for (auto& row : GameDataTable::Instance().GetQuestDatas())
            if (row->category == category && (row->type == QUEST_TYPE::LOGIN) == isLogin) return row->id;
        return 0;
    }
};

TEST_F(Hub, ShowsNoticesForThisVersionOnce) {
    ASSERT_EQ(GameVersion::Major * 100 + GameVersion::Minor, 627);
    addPanel<TestNotice>(UtilFunctions::newNoticePanelAssetName);
    WorldMapScript::AlreadyShowNotice.clear();
    NoticeScript::SaveNotToday(2);
    const struct {
        const char *title, *less, *more;
    } cases[] = {{"all", "", ""},          {"declined", "", ""},        {"below7", "7.1", ""},    {"upTo6", "6", ""},
                 {"upTo6.20", "6.20", ""}, {"exactly", "6.27", "6.27"}, {"from6.30", "", "6.30"}, {"from7", "", "7"},
                 {"from5.99", "", "5.99"}, {"unreadable", "new", ""}};
    auto notices = make<std::vector<Shared<NoticeInformation>>>();
    for (auto& [title, less, more] : cases) {
        auto notice = make<NoticeInformation>();
        notice->id = static_cast<int64_t>(notices->size()) + 1;
        notice->title = title;
        notice->apply_version_less = less;
        notice->apply_version_more = more;
        notices->push_back(notice);
    }
    player.answers("RequestNotice", ListOf<NoticeInformation>(notices));
    EXPECT_EQ(greet(hub.CheckNotice(false)), "all below7 upTo6 exactly from5.99 unreadable ");
    EXPECT_EQ(greet(hub.CheckNotice(false)), "");
    EXPECT_EQ(greet(hub.CheckNotice(true)), "all declined below7 upTo6 exactly from5.99 unreadable ");
}

TEST_F(Hub, GreetsThePlayerOnlyInTheTown) {
    addPanel<TestNotice>(UtilFunctions::newNoticePanelAssetName);
    WorldMapScript::AlreadyShowNotice.clear();
    auto notice = make<NoticeInformation>();
    notice->title = "news";
    player.answers("RequestNotice", make<std::vector<Shared<NoticeInformation>>>(1, notice));
    player.changes["RequestNotice"] = [&] { hub.TownMap->hide(); }; // the player leaves the town during the request
    hub.TownMap = root.addChild("Town");
    EXPECT_EQ(greet(hub.CheckNotice(false)), "");
    player.changes.clear();
    hub.TownMap->show();
    EXPECT_EQ(greet(hub.CheckNotice(false)), "news ");
}

// After a screen has closed, ShowMenus() must leave `middleMenu` hidden if its buttons are locked.
TEST_F(Hub, ShowsTheButtonsAtItsSidesOnceTheyAreOpen) {
    Tutorial::bNoTutorial = false;
    hub.middleMenu = root.addChild("Timed");
    for (const bool isOpen : {false, true}) {
        reach(WORLD_TYPE::DUNGEON, 1, 4, isOpen);
        hub.HideMenus();
        hub.ShowMenus();
        EXPECT_EQ(hub.middleMenu->isShown(), isOpen);
    }
}

TEST_F(Hub, OpensTheBooksOfAttendance) {
    BoxScript boxes;
    addPanel<TestBook>("NewbieAttendancePanel");
    addPanel<TestBook>("AttendancePanel");
    greet(hub.CheckAttendance(true));
    EXPECT_EQ(boxes.shown.back().text, "Text_Attendance_None");
    player.newbieAttendanceInformation = make<NewbieAttendanceInformation>();
    player.newbieAttendanceInformation->end_progress = 7;
    EXPECT_EQ(greet(hub.CheckAttendance(true)), "NewbieAttendancePanel ") << "the only gifts";
    player.attendanceInfomation = make<AttendanceInformation>();
    player.attendanceInfomation->book_id = 1;
    player.attendanceInfomation->last_login = UserDataManager::Now();
    player.comboAttendanceInformation = make<ComboAttendanceInformation>();
    EXPECT_EQ(greet(hub.CheckAttendance(false)), "") << "there is no new stamp";
    player.attendanceInfomation->new_event = true;
    EXPECT_EQ(greet(hub.CheckAttendance(false)), "AttendancePanel ") << "it leads to the other book";
    EXPECT_EQ(greet(hub.CheckAttendance(false)), "");
    EXPECT_EQ(greet(hub.CheckAttendance(true)), "AttendancePanel ");
    player.newbieAttendanceInformation->progress = 7;
    EXPECT_EQ(greet(hub.CheckAttendance(true)), "AttendancePanel ");

    player.attendanceInfomation->last_login = UserDataManager::Now().addDays(-1);
    player.changes["GetAttendenceInfo"] = [&] { player.attendanceInfomation->new_event = true; };
    EXPECT_EQ(greet(hub.CheckAttendance(false)), "AttendancePanel ") << "a new day has begun";

    player.comboAttendanceInformation = nullptr; // a server leaves out attendance books that have ended
    player.newbieAttendanceInformation = nullptr;
    EXPECT_EQ(greet(hub.CheckAttendance(true)), "AttendancePanel ");
}

TEST_F(Hub, OffersPackagesOnceADay) {
    using enum PRODUCT_TYPE;
    player.userinfo->level = 30;
    for (const char* panel : {"AttendancePackagePurchasePopUpPanel", "Season3PackagePurchasePopUpPanel",
                              "StarterPackagePurchasePopUpPanel"})
        addPanel<TestOffer>(panel);
    for (PRODUCT_TYPE type : {KV_ATTENDANCE_PACKAGE_1, KV_ATTENDANCE_PACKAGE_2}) {
        auto period = make<AttendancePackageInformation>();
        period->closedate = tomorrow();
        player.attendancePackageInformation.set(type, period);
    }
    player.attendanceProductsInformation.set(KV_ATTENDANCE_PACKAGE_1, make<AttendanceProductStatusInfo>());
    player.userinfo->level = 7;
    EXPECT_EQ(greet(hub.CheckArrival()), "") << "he does not know yet what he would buy";
    player.userinfo->level = 30;
    EXPECT_EQ(greet(hub.CheckArrival()), "KV_ATTENDANCE_PACKAGE_2 ") << "one at a time";
    EXPECT_EQ(greet(hub.CheckArrival()), "SEASON3_PACKAGE ");
    markShown(PackageOffer::Season3); // the offer's panel does that when it closes
    EXPECT_EQ(greet(hub.CheckArrival()), "PACKAGE_STARTER ");
    Tutorial::isPlaying = [] { return true; };
    EXPECT_EQ(greet(hub.CheckArrival()), "");
}

TEST_F(Hub, StaysAtHomeWhenAVisitFails) {
    player.charInfo = make<OrderedMap<int64_t, Shared<CharacterInformation>>>();
    const auto own = player.charInfo;
    WorldMapScript::visitOtherUserNID = 5;
    player.start(hub.GoOtherUser());
    World::run(10);
    EXPECT_FALSE(WorldMapScript::bVisitOtherUserMode);
    EXPECT_EQ(WorldMapScript::visitOtherUserNID, 0);
    EXPECT_EQ(player.charInfo, own);
}

TEST_F(Hub, TellsOfTheLastQuestThatAnAnswerCompletes) {
    addPanel<TestQuestNotice>(UtilFunctions::questCompleteAssetName);
    const int daily = questOf(QUEST_CATEGORY::DAILY), scenario = questOf(QUEST_CATEGORY::SCENARIO);
    const int login = questOf(QUEST_CATEGORY::DAILY, true), mission = questOf(QUEST_CATEGORY::MISSION);
    ASSERT_TRUE(daily && scenario && login && mission);
    const struct {
        std::vector<int> quests;
        int told;
        ECurrentMenu menu = ECurrentMenu::Town;
    } cases[] = {{{daily, scenario}, scenario},
                 {{daily, login}, daily}, // login quests and missions are not announced
                 {{daily, mission}, daily},
                 {{login, mission}, 0},
                 {{daily}, 0, ECurrentMenu::Quest}};
    for (auto& [quests, told, menu] : cases) {
        opened.clear();
        WorldMapScript::currentMenu = menu;
        for (int id : quests)
            player.completedQuestInfos.push_back(make<QuestInformation>(QuestInformation{.proto_id = id}));
        hub.ShowCompletedQuest();
        WorldMapScript::currentMenu = ECurrentMenu::Town;
        hub.ShowCompletedQuest(); // shows nothing: the first call has emptied the list
        EXPECT_EQ(opened, told ? std::to_string(told) + " " : "");
        hub.CompleteQuestEnd();
        World::run(1);
    }
}

TEST_F(Hub, TellsOfAQuestWhenTheShowThatCoversItIsOver) {
    addPanel<TestQuestNotice>(UtilFunctions::questCompleteAssetName);
    const int quest = questOf(QUEST_CATEGORY::DAILY);
    player.completedQuestInfos.push_back(make<QuestInformation>(QuestInformation{.proto_id = quest}));
    Camera& eye = *hub.object().below<Camera>();
    eye.cover();
    hub.ShowCompletedQuest();
    EXPECT_EQ(opened, "");
    eye.uncover();
    hub.ShowCompletedQuest();
    EXPECT_EQ(opened, std::to_string(quest) + " ");
}

TEST_F(Hub, ShortensTheLatestMessageOfTheGuild) {
    Localization::merge("Key,English\nText_Now,now\nText_WithNote,{0} ({1})\nText_Guild_NoteOf,{0} -\\n{1}\n");
    const struct {
        const char *message, *shown;
    } cases[] = {{"Anna: eight ab", "Anna -\neight ab (now)"},
                 {"Anna:  nine abcd ", "Anna -\nnine ab... (now)"},
                 {"no author", "no author (now)"},
                 {"two: colons: here", "two: colons: here (now)"}};
    GuildInfo guild;
    guild.guildBoardLastUpdate = UserDataManager::Now();
    for (auto& [message, shown] : cases) {
        guild.guildBoardRecentMessage = message;
        EXPECT_EQ(WorldMapScript::latestMessage(guild), shown);
    }
}

TEST_F(Hub, TellsWhyTheCostumeShopIsClosed) {
    Object& menus = clone(*loadTemplate("LobbySubMenus"), root);
    hub.ShopSubMenu = menus.find("ShopSubMenu");
    hub.ShopSubMenu->show();
    for (bool isOpen : {true, false}) {
        player.serverLockInfo->bCostumeShop = isOpen;
        menus.send("Initialize");
        EXPECT_EQ(menus.find("OpenCostumeShop")->find("Lock")->isActive(), !isOpen);
    }
    World::run(60);
    tap(*menus.find("OpenCostumeShop"));
    World::run(10);
    Object* hint = findObject(UtilFunctions::tooltipAssetName);
    ASSERT_TRUE(hint);
    EXPECT_EQ(hint->below<Label>()->text, localized("Text_ScheduledUpdates"));
}

// A template can put a LobbyPlace below its own `view` by mistake. The place must still be shown.
TEST_F(Hub, ShowsAPlaceThatStandsBelowItsOwnView) {
    auto place = [&](Object& at, Object& view) {
        at.hide();
        at.add<LobbyPlace>().view = view;
        at.show();
    };
    LogCapture log;
    Object &view = World::make("View"), &above = World::make("Above");
    place(view.addChild("Place"), view);
    EXPECT_TRUE(log.contains("View/Place cannot stand below its own view"));
    place(above, above.addChild("View"));
    above.hide();
    EXPECT_TRUE(view.isActive());
}

TEST_F(Hub, LeadsFromQuestsOnlyToWhatIsOpen) {
    Tutorial::bNoTutorial = false;
    player.lobbyNewInfo = make<LobbyNewInfo>();
    using enum QUEST_SHORTCUT;
    const struct {
        QUEST_SHORTCUT shortcut;
        bool isOpen;
    } cases[] = {{CULVERT, false}, {PROP, false}, {GUILDARENA, false}, {GUILDRAID, false}, {NONE, true}};
    for (auto& [shortcut, isOpen] : cases) {
        WorldMapScript::currentMenu = ECurrentMenu::Quest;
        std::string why = "old";
        EXPECT_EQ(hub.QuestShortCut(QUEST_CATEGORY::DAILY, shortcut, why), isOpen) << enumText(shortcut);
        EXPECT_EQ(why.empty(), isOpen);
        EXPECT_EQ(WorldMapScript::currentMenu, ECurrentMenu::Quest);
    }
    player.userinfo->level = 10;
    std::string why;
    EXPECT_TRUE(hub.QuestShortCut(QUEST_CATEGORY::DAILY, CULVERT, why));
    EXPECT_EQ(WorldMapScript::currentMenu, ECurrentMenu::Culvert);
    WorldMapScript::currentMenu = ECurrentMenu::Town;
}

TEST_F(Hub, CountsDownToTheNextKey) {
    MyInfoScript& top = root.addChild("Top").add<MyInfoScript>();
    top.dungeonCostLabel = {top.object().addChild("Keys").add<Label>()};
    top.refreshTimeLabel = {top.object().addChild("Time").add<Label>()};
    const Label &keys = *top.dungeonCostLabel[0], &time = *top.refreshTimeLabel[0];
    UserInfo& user = *player.userinfo;
    const int most = user.maxKey();
    user.dungeonCost = most - 1;
    user.dungeonUpdateTS = UserDataManager::Now();
    DateTime::advanceClock(TimeSpan::seconds(0.5));
    top.RefreshInfo();
    EXPECT_EQ(keys.text, format("{0}/{1}", most - 1, most));
    EXPECT_EQ(time.text, "02:59");
    DateTime::advanceClock(TimeSpan::minutes(3));
    World::run(90); // the bar updates its texts twice a second
    EXPECT_EQ(keys.text, format("{0}/{0}", most));
    EXPECT_FALSE(time.isEnabled());
}

TEST_F(Hub, ShowsExperienceUpToTheLastLevelOfTheTable) {
    MyInfoScript& top = root.addChild("Top").add<MyInfoScript>();
    top.expLabel = top.object().addChild("Experience").add<Label>();
    const int last = GameDataTable::Instance().GetUserMaxLevel();
    for (int level : {1, last - 1, last}) {
        player.userinfo->level = level;
        player.userinfo->exp = player.userinfo->maxExp() / 4 + 1;
        top.RefreshInfo();
        EXPECT_EQ(top.expLabel->text, level == last ? "MAX" : "25%") << level;
    }
}

TEST_F(Hub, FillsUpKeysAndTicketsForCrystals) {
    MyInfoScript& top = root.addChild("Top").add<MyInfoScript>();
    UserInfo& user = *player.userinfo;
    using enum MyInfoScript::UserResourceType;
    const auto priceOf = [](PRODUCT_TYPE type) {
        return GameDataTable::Instance().FindProductByProductType(type).at(0)->priceValue1;
    };
    const int keys = priceOf(PRODUCT_TYPE::KEY_100), tickets = priceOf(PRODUCT_TYPE::ARENA_MAX);
    const struct {
        MyInfoScript::UserResourceType type;
        int cash, dungeonCost, arenaCost;
        const char* answer; // why the game refuses; empty: the game asks whether to buy
    } cases[] = {{DUNGEON_COST_MAX, keys - 1, 0, 0, "Text_NotEnoughCash"},
                 {DUNGEON_COST_MAX, keys, 0, 0, ""},
                 {DUNGEON_COST_MAX, keys, 999, 0, "Text_Buy_AlreadyDungeonCostMax"},
                 {ARENA_COST_MAX, tickets - 1, 0, 0, "Text_NotEnoughCash"},
                 {ARENA_COST_MAX, tickets, 0, 0, ""},
                 {ARENA_COST_MAX, tickets, 0, 10, "Text_Buy_AlreadyArenaCostMax"}};
    for (bool refuses : {true, false})
        for (auto& [type, cash, dungeonCost, arenaCost, answer] : cases) {
            user.cash = cash;
            user.dungeonCost = dungeonCost;
            user.arenaCost = arenaCost;
            player.asked.clear();
            boxes.confirms = [&](const BoxText&) { return !refuses; };
            player.start(top.StartResourceBuy(type));
            World::run(10);
            const bool asks = !*answer;
            if (!asks) EXPECT_EQ(lastBox(), answer);
            else if (!refuses) EXPECT_EQ(lastBox(), "Text_NotBought"); // the server of this test sells nothing
            EXPECT_EQ(std::ranges::count(player.asked, "BuyResource"), asks && !refuses);
        }
}

} // namespace
} // namespace game
