#include "client/assets/UtilAssets.h"
#include "client/battle_ui/result/Improvements.h"
#include "client/heroes/WorldInventoryScript.h"
#include "client/lobby/LobbyWay.h"
#include "client/lobby/MyInfoScript.h"
#include "client/model/FeatureLock.h"
#include "client/model/InventoryMenu.h"
#include "client/records/FriendInformation.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/StartFadeScript.h"
#include "client/ui/UILoadManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Animator.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Toggle.h"
#include "tests/client/journey/Journey.h"
#include "tests/client/ui/TestPanels.h"

namespace game {

// Stands in for the inventory of heroes.
class TestInventory : public Component {
public:
    void Initialize(const InventoryMenu::Opening& opening) {
        opened.push_back(opening.SelectMenu);
        UtilFunctions::GetWorldMapScript()->StartFading(false);
    }
    static inline std::vector<InventoryMenu::CurrentMenu> opened;
};
REGISTER(TestInventory, Component) { OPERATIONS(Initialize); }

class KnownPanel : public Component {};
REGISTER(KnownPanel, Component) {}

// Stands in for the mail and the chat.
class TestLetters : public Component {
public:
    void OpenMailMenu() { heard += "mail "; }
    void StartUp() { heard += "start "; }
    void Open() { heard += "chat "; }
    static inline std::string heard;
};
REGISTER(TestLetters, Component) { OPERATIONS(OpenMailMenu, StartUp, Open); }

// A made-up dungeon. The lobby must offer it without a change to the lobby's own code.
class TestGarden : public Component {
public:
    void Initialize() { visits++; }
    static inline int visits = 0;
};
REGISTER(TestGarden, Component) { OPERATIONS(Initialize); }

static const auto GARDEN_LOCK = addMember<Tutorial::LOCK_CATEGORY>("GARDEN");
static const auto GARDEN_MENU = addMember<ECurrentMenu>("Garden");
static const auto GARDEN_SHORTCUT = addMember<QUEST_SHORTCUT>("GARDEN");
static const FeatureLock gardenLock({.category = GARDEN_LOCK, .level = 12});
static std::optional<std::string> fruitLeft;
static const LobbyWay garden({.open = "OpenGarden",
                              .show = "ShowGarden",
                              .close = "CloseGarden",
                              .back = "SwitchGardenToMap",
                              .panel = "Garden",
                              .menu = GARDEN_MENU,
                              .from = LobbyWay::Dungeons,
                              .lock = GARDEN_LOCK,
                              .shortcut = {GARDEN_SHORTCUT, GARDEN_LOCK},
                              .door = "caption=Text_Menu_Souls note=Text_Menu_Souls_Note picture=Doors/Souls",
                              .timed = {"caption=Text_Menu_Souls icon=icon.wood", [] { return fruitLeft; }}});

namespace {

struct LobbyTest : testing::Test {
    Journey journey;
    UserDataManager& player = *UserDataManager::Instance;

    static WorldMapScript& hub() { return *UtilFunctions::GetWorldMapScript(); }
    static void waitForLobby() { EXPECT_TRUE(Journey::until(Journey::isInLobby)); }
    static void reopen(ECurrentMenu menu) { // loads the lobby, as after a battle
        WorldMapScript::currentMenu = menu;
        loadScene("WorldMap");
        World::run(10);
        waitForLobby();
    }
    std::vector<int64_t> belongings() const {
        std::vector<int64_t> ids;
        for (auto& [id, hero] : *player.charInfo) ids.push_back(id);
        for (auto& [id, item] : *player.newItemInfo) ids.push_back(id);
        for (auto& [id, rune] : *player.runeInfo) ids.push_back(id);
        for (int slot = 0; slot < 4; slot++) ids.push_back(player.GetParty(PARTY_TYPE::DUNGEON)->Get(slot));
        return ids;
    }
    void visit(int64_t friendId) {
        hub().OpenOtherUser(friendId);
        ASSERT_TRUE(journey.until(
            [&] { return WorldMapScript::visitOtherUserFI && WorldMapScript::visitOtherUserFI->pzguid == friendId; }));
        World::run(30);
        waitForLobby();
    }
    static void addInventory() {
        addPanel<TestInventory>(InventoryMenu::panel).keep();
        TestInventory::opened.clear();
    }
};

// The first finger opens a screen, which covers the button under the second finger before the second finger is lifted.
TEST_F(LobbyTest, TwoFingersOpenOneScreen) {
    journey.returnToTown();
    const std::pair<const char*, const char*> pairs[] = {{"Buttons/Mail", "Bottom/Heroes"},
                                                         {"Own/Shop", "Own/Dungeons"},
                                                         {"Timed/Advent", "Others/Gifts"}};
    for (auto& [first, second] : pairs) {
        SCOPED_TRACE(std::string(first) + " and " + second);
        Vector2 at[2];
        for (int finger = 0; const char* name : {first, second}) {
            const Object* button = journey.pressable(name);
            ASSERT_TRUE(button && journey.reaches(*button)) << name;
            at[finger++] = Touches::screenRect(*button->below<Area>()).centre();
        }
        for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) {
            for (const int finger : {0, 1}) Input::feedTouch(finger, phase, at[finger]);
            World::frame(1.0 / 60);
        }
        World::run(60);
        EXPECT_EQ(UILoadManager::Instance().OpenPanels().size(), 1u);
        journey.returnToTown();
        EXPECT_TRUE(UILoadManager::Instance().OpenPanels().empty());
        EXPECT_TRUE(journey.pressable("Own/Dungeons") && journey.pressable("Bottom/Heroes"));
    }
}

TEST_F(LobbyTest, OpensNothingWhenAWindowIsClosedTwice) {
    journey.returnToTown();
    for (const char* window : {"Own/Quests", "Own/Shop", "Own/Dungeons", "Timed/Advent", "Buttons/Mail"}) {
        SCOPED_TRACE(window);
        journey.touch(window);
        World::run(60);
        const Object* close =
            journey.pressable("Head/Back") ? journey.pressable("Head/Back") : journey.pressable("Close");
        ASSERT_TRUE(close && journey.reaches(*close));
        const Vector2 place = Touches::screenRect(*close->below<Area>()).centre();
        for (int press = 0; press < 2; press++) {
            Input::tap(place);
            World::run(25);
        }
        World::run(60);
        EXPECT_TRUE(UILoadManager::Instance().OpenPanels().empty());
        journey.returnToTown();
    }
}

Task<> failToLoad() {
    co_await seconds(0.5);
    throw Error("damaged");
}

TEST_F(LobbyTest, GetsLightAgainWhenWhatItWaitsForCannotBeLoaded) {
    journey.returnToTown();
    hub().start(hub().DarkenFor(failToLoad()));
    World::run(20);
    EXPECT_TRUE(hub().IsFading());
    World::run(60);
    EXPECT_TRUE(hub().fadePanel->CompleteFadeIn() && !hub().IsFading());
}

TEST_F(LobbyTest, ReturnsFromAVisitWithAllThatThePlayerOwns) {
    const auto before = belongings();
    for (int64_t friendId : {5, 6}) { // visits the second friend from the town of the first one
        visit(friendId);
        EXPECT_NE(belongings(), before);
        EXPECT_EQ(hub().GetMyInfo()->nameLabel->text, WorldMapScript::visitOtherUserFI->name);
        EXPECT_TRUE(hub().GetMyInfo()->nameLabel->isActive() && journey.shown("Bottom")->find("Heroes")->isActive());
        EXPECT_FALSE(journey.shown("Quests") || journey.shown("Costs"));
    }
    hub().CloseOtherUser();
    ASSERT_TRUE(journey.until([] { return !WorldMapScript::bVisitOtherUserMode; }));
    World::run(30);
    waitForLobby();
    EXPECT_EQ(belongings(), before);
}

TEST_F(LobbyTest, ShowsAVisitorTheGearOfHeroesButNoWayToChangeThem) {
    visit(5);
    journey.touch("Bottom/Heroes");
    ASSERT_TRUE(journey.until([&] { return journey.shown("NewInventory") && !journey.shown("LoadingProgress"); }));
    World::run(90);
    const auto& heroes = *journey.shown("NewInventory")->component<WorldInventoryScript>();
    for (const size_t menu : {1, 3, 6}) { // growth, awakening, parties
        Object& tile = heroes.LeftMainMenus[menu]->object();
        EXPECT_TRUE(journey.reaches(tile)) << "the figure behind " << tile.name() << " gets the touch";
        tap(tile);
        World::run(30);
        EXPECT_TRUE(heroes.bHeroInofoMode) << tile.name();
    }
    journey.touch("Menu/Gear");
    EXPECT_TRUE(heroes.bHeroEquipMode);
}

TEST_F(LobbyTest, EndsAVisitWhenThePlayerLogsInAgain) {
    const auto before = belongings();
    visit(5);
    loadScene("Title");
    ASSERT_TRUE(journey.until([] { return currentScene() == "Title"; }));
    journey.touch("Touch");
    World::run(30);
    waitForLobby();
    EXPECT_FALSE(WorldMapScript::bVisitOtherUserMode);
    EXPECT_EQ(belongings(), before);
    EXPECT_TRUE(journey.shown("Quests"));
    EXPECT_FALSE(journey.shown("Return"));
}

TEST_F(LobbyTest, LeadsToTheHeroesWhenABattleHasFilledTheirStore) {
    addInventory();
    PlayerPrefsScript::SetInt("ResultToInventroy", 1);
    reopen(ECurrentMenu::Adventure);
    EXPECT_EQ(TestInventory::opened, std::vector{InventoryMenu::CurrentMenu::INFO});
    EXPECT_EQ(PlayerPrefsScript::GetInt("ResultToInventroy"), 0);
    hub().CloseInventory();
    World::run(30);
    waitForLobby();
    EXPECT_TRUE(hub().TownMap->isShown());
    EXPECT_TRUE(hub().loadedTheme);
    EXPECT_FALSE(hub().prev_heroes.empty());
}

TEST_F(LobbyTest, LeadsFromAPartyToTheStoreThatIsFull) {
    addInventory();
    using enum InventoryMenu::CurrentMenu;
    const struct {
        SLOT_TYPE full;
        InventoryMenu::CurrentMenu menu;
    } cases[] = {{SLOT_TYPE::HERO, INFO}, {SLOT_TYPE::ITEM, EQUIP}, {SLOT_TYPE::RUNE, RUNE}};
    for (bool fromMap : {true, false})
        for (auto [full, menu] : cases) {
            TestInventory::opened.clear();
            reopen(fromMap ? ECurrentMenu::Adventure : ECurrentMenu::PropDungeon);
            World::run(60);
            if (fromMap) LobbyRoad::DirectToInventory_Dungeon(full);
            else LobbyRoad::DirectToInventory_SubDungen(full);
            World::run(60);
            EXPECT_EQ(TestInventory::opened, std::vector{menu});
            EXPECT_FALSE(journey.shown("World") || journey.shown("PropDungeon"));
            hub().CloseInventory();
            World::run(60);
            waitForLobby();
            EXPECT_TRUE(hub().TownMap->isShown() && hub().loadedTheme && journey.shown("Bottom"));
        }
}

TEST_F(LobbyTest, LeadsFromShopsToTheHeroes) {
    addInventory();
    for (const char* name : {"Store", "Guild", "CrystalShopPanel"}) addPanel<KnownPanel>(name).keep();
    player.userinfo->heroSlotBuyCount = -10; // there is no room for heroes
    const struct {
        const char* shop;
        void (*open)();
        void (*leave)();
    } ways[] = {{"Store", [] { TellLobby("OpenStore"); }, [] { TellLobby("CloseStoreToInventroy", SLOT_TYPE::HERO); }},
                {"Guild", [] { TellLobby("OpenGuild"); },
                 [] { TellLobby("CloseGuildShopToInventroy", SLOT_TYPE::HERO); }},
                {"CrystalShopPanel", [] { TellLobby("OpenSummonHero"); },
                 [] { TellLobby("CloseSummonHeroToInventroy", SLOT_TYPE::HERO); }}};
    for (auto& [shop, open, leave] : ways) {
        SCOPED_TRACE(shop);
        TestInventory::opened.clear();
        open();
        World::run(60);
        leave();
        World::run(60);
        waitForLobby();
        EXPECT_EQ(TestInventory::opened, std::vector{InventoryMenu::CurrentMenu::INFO});
        EXPECT_FALSE(journey.shown("ShopSubMenu") || journey.shown("Bottom") || hub().TownMap->isShown());
        hub().CloseInventory();
        World::run(60);
        waitForLobby();
        EXPECT_TRUE(hub().TownMap->isShown() && hub().prev_heroes[0]->isActive() && journey.shown("Bottom"));
    }
}

TEST_F(LobbyTest, LeadsFromEachMenuToTheWholeTown) {
    for (ECurrentMenu menu : enumValues<ECurrentMenu>()) {
        SCOPED_TRACE(enumText(menu));
        const BoxScript boxes; // confirms the notices that some menus show
        reopen(menu);
        World::run(60);
        // Whether a touch on a quest of the result screen can open this menu.
        const auto isDoneHere = [menu](const LobbyWay* way) {
            const ECurrentMenu after = way->shortcut.afterBattle;
            return way->shortcut.quest != QUEST_SHORTCUT::NONE && menu != GARDEN_MENU &&
                   (after != ECurrentMenu::NONE ? after : way->menu) == menu;
        };
        if (std::ranges::any_of(LobbyWay::all(), isDoneHere))
            EXPECT_FALSE(UILoadManager::Instance().OpenPanels().empty());
        journey.returnToTown();
        World::run(60);
        EXPECT_EQ(WorldMapScript::currentMenu, ECurrentMenu::Town);
        EXPECT_TRUE(hub().TownMap->isShown() && hub().loadedTheme && hub().GetMainCamera()->isActive());
        EXPECT_FALSE(hub().prev_heroes.empty());
        EXPECT_TRUE(journey.shown("Middle") && hub().GetMyInfo()->PortraitContainer->isActive());
    }
}

TEST_F(LobbyTest, LeadsToAFeatureThatDeclaresItsWay) {
    addPanel<TestGarden>("Garden").keep();
    TestGarden::visits = 0;
    player.userinfo->level = 11;
    journey.touch("Dungeons");
    World::run(30);
    journey.touch("OpenGarden");
    World::run(10);
    ASSERT_TRUE(journey.shown(UtilFunctions::tooltipAssetName)) << "it opens with level 12";
    std::string why;
    EXPECT_FALSE(hub().QuestShortCut(QUEST_CATEGORY::DAILY, GARDEN_SHORTCUT, why));
    EXPECT_NE(why.find("12"), std::string::npos);
    EXPECT_FALSE(journey.shown("Garden"));

    player.userinfo->level = 12;
    journey.touch("OpenGarden");
    World::run(30);
    EXPECT_TRUE(journey.shown("Garden"));
    EXPECT_FALSE(journey.shown("DungeonSubMenu"));
    EXPECT_EQ(WorldMapScript::currentMenu, GARDEN_MENU);
    EXPECT_TRUE(TellLobby("CloseGarden"));
    World::run(30);
    EXPECT_FALSE(journey.shown("Garden"));
    EXPECT_TRUE(journey.shown("DungeonSubMenu"));

    reopen(GARDEN_MENU);
    EXPECT_TRUE(journey.shown("Garden"));
    EXPECT_EQ(TestGarden::visits, 2);
}

TEST_F(LobbyTest, ShowsWhatAFeatureOpensForATime) {
    addPanel<TestGarden>("Garden").keep();
    for (const int level : {11, 12}) {
        player.userinfo->level = level;
        fruitLeft = format("{0} apples", level);
        World::run(2);
        ASSERT_TRUE(journey.shown("OpenGarden"));
        Object& entry = *findObject("OpenGarden");
        EXPECT_EQ(entry.find("Left")->component<Label>()->text, *fruitLeft);
        EXPECT_EQ(entry.find("Closed")->isShown(), level < 12);
        journey.touch("OpenGarden");
        fruitLeft.reset();
        World::run(30);
        EXPECT_EQ(journey.shown("Garden") != nullptr, level == 12);
        EXPECT_FALSE(journey.shown("OpenGarden"));
    }
}

TEST_F(LobbyTest, FollowsTheAdviceAfterADefeat) {
    addInventory();
    using enum InventoryMenu::CurrentMenu;
    for (auto menu : {ENHANCE, EQUIP}) {
        TestInventory::opened.clear();
        InventoryMenu::currentMenu = menu;
        InventoryMenu::IsDefeatResultGo = true;
        reopen(ECurrentMenu::Inventory);
        EXPECT_EQ(TestInventory::opened, std::vector{menu});
        EXPECT_TRUE(InventoryMenu::IsDefeatResultGo) << "closing it does not lead to the map";
    }
}

TEST_F(LobbyTest, LeadsFromTheSheetOfAStageToAnImprovementAndBack) {
    addInventory();
    using enum ECurrentMenu;
    for (auto menu : {Adventure, HeroAdvent, PropDungeon, Soul, Guerilla, TowerOfExam, Culvert, GoldenCat, WorldBoss}) {
        reopen(menu);
        World::run(60);
        const auto open = UILoadManager::Instance().OpenPanels();
        for (auto way : {Improvement::Equip, Improvement::Summon}) {
            SCOPED_TRACE(std::string(enumText(menu)) + (way == Improvement::Equip ? ", heroes" : ", summons"));
            const During greets(Greetings::areOn); // greetings are on, but must not open over the heroes or the shop
            journey.choose(WORLD_TYPE::DUNGEON, 1, 1);
            World::run(30);
            follow({.kind = way});
            World::run(60);
            waitForLobby();
            if (way == Improvement::Equip) {
                EXPECT_EQ(UILoadManager::Instance().OpenPanels().size(), 1u) << "something lies over the heroes";
                hub().CloseInventory();
            } else {
                journey.touch("CrystalShopPanel/Back");
            }
            World::run(60);
            waitForLobby();
            EXPECT_EQ(LobbyMenu::current, menu);
            EXPECT_EQ(UILoadManager::Instance().OpenPanels(), open);
            EXPECT_EQ(journey.shown("World") != nullptr, menu == Adventure);
        }
    }
}

TEST_F(LobbyTest, TellsWhatTheLevelsOfASeriesHaveOpened) {
    journey.returnToTown();
    player.userinfo->level = 10;
    player.NoteNewLevels(8);
    const During greets(Greetings::areOn);
    hub().ReturnMap();
    journey.touch("LevelUpPanel/Ok");
    ASSERT_TRUE(journey.until([&] { return journey.pressable("MessagePopup/Quit"); }));
    const auto* box = findObject("MessagePopup")->component<MessageBox>();
    const std::string& text = box->messageLabel->component<Label>()->text;
    EXPECT_NE(text.find(localized("Text_Open_Tower")), std::string::npos) << text;
}

// The loading screen can disappear as soon as the lobby has started. The town behind it must be loaded by then.
TEST_F(LobbyTest, LoadsTheTownBeforeAWindowOpensOverIt) {
    using enum ECurrentMenu;
    const auto starts = [] {
        const WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
        return lobby && lobby->bStarting;
    };
    for (ECurrentMenu menu : {Quest, Friend, Guerilla, HeroAdvent, ScenarioReplay, Dungeon}) {
        SCOPED_TRACE(enumText(menu));
        WorldMapScript::currentMenu = menu;
        loadScene("WorldMap");
        ASSERT_TRUE(journey.until(starts) && journey.until([&] { return !starts(); }));
        EXPECT_TRUE(hub().loadedTheme && !hub().prev_heroes.empty());
        waitForLobby();
    }
}

TEST_F(LobbyTest, LeadsToTheQuestsAndTheFestivalFromEachView) {
    addInventory();
    for (const char* name : {"Quest", "FestivalPanel"}) addPanel<KnownPanel>(name).keep();
    void (*const views[])() = {[] { hub().ReturnMap(); },
                               [] { hub().SwitchTownToWorldMap(); },
                               [] { hub().OpenItemInventory(); },
                               [] { TellLobby("OpenPropDungeon"); },
                               [] { reopen(ECurrentMenu::TowerOfExam); },
                               [] {
                                   hub().ShowWorldMap();
                                   follow({.kind = Improvement::Equip}); // opens the heroes' screen from the map
                               }};
    for (auto open : views) {
        SCOPED_TRACE(enumText(WorldMapScript::currentMenu));
        open();
        World::run(60);
        waitForLobby();
        hub().GoQuestMenu(QUEST_CATEGORY::WEEKLY);
        EXPECT_TRUE(journey.until([&] { return journey.shown("Quest"); }));
        waitForLobby();
        EXPECT_EQ(WorldMapScript::currentMenu, ECurrentMenu::Quest);
        EXPECT_EQ(LobbyMenu::questCategory, QUEST_CATEGORY::WEEKLY);
        EXPECT_TRUE(hub().TownMap->isShown() && hub().loadedTheme && hub().GetMainCamera()->isActive());
        EXPECT_FALSE(journey.shown("World") || journey.shown("PropDungeon") || journey.shown("NewInventory"));
        TellLobby("CloseQuest");
        World::run(60);

        open();
        World::run(60);
        waitForLobby();
        hub().GoFestivalMenu(7);
        World::run(120);
        waitForLobby();
        if (journey.shown("Quest")) TellLobby("CloseQuest"); // the way from the story's map leads through the quests
        EXPECT_TRUE(journey.until([&] { return journey.shown("FestivalPanel"); }));
        TellLobby("CloseFestival");
        World::run(60);
    }
}

TEST_F(LobbyTest, TellsBeginnersWhatOpensAFeature) {
    for (int stage : {2, 4})
        player.GetStageInfo(WORLD_TYPE::DUNGEON, 1, stage, DUNGEON_DIFFICULTY::EASY)->clear = false;
    hub().ReturnMap();
    World::run(30);
    waitForLobby();
    EXPECT_FALSE(journey.shown("Middle"));
    for (auto [button, stage] : {std::pair("Dungeons", "1-4"), {"Heroes", "1-2"}, {"Quests", "1-4"}}) {
        journey.touch(button);
        World::run(10);
        const Object* hint = journey.shown(UtilFunctions::tooltipAssetName);
        ASSERT_TRUE(hint) << button;
        EXPECT_NE(hint->below<Label>()->text.find(stage), std::string::npos) << hint->below<Label>()->text;
        EXPECT_EQ(WorldMapScript::currentMenu, ECurrentMenu::Town);
    }
    hub().OpenDungeonSubMenu(); // as after a battle
    World::run(30);
    EXPECT_TRUE(journey.shown("DungeonSubMenu"));
}

TEST_F(LobbyTest, OpensMailAndChatFromTheTop) {
    for (const char* name : {"MailPanel", "Chatting"}) addPanel<TestLetters>(name).keep();
    TestLetters::heard.clear();
    journey.touch("Mail");
    journey.touch("Chat");
    EXPECT_EQ(TestLetters::heard, "mail start chat ");
}

TEST_F(LobbyTest, HidesTheTownsButtonsBelowItsWindows) {
    auto alpha = [](const char* part) {
        const Object* object = Journey::shown(part);
        return object ? object->component<Area>()->finalAlpha() : 0;
    };
    for (const char* entry : {"Quests", "Friends", "Mail", "Shop", "Dungeons"}) {
        SCOPED_TRACE(entry);
        journey.touch(entry);
        World::run(60);
        for (const char* part : {"Bottom", "Middle", "Bar"}) EXPECT_EQ(alpha(part), 0) << part;
        journey.returnToTown();
        World::run(30);
        for (const char* part : {"Bottom", "Middle", "Bar"}) EXPECT_EQ(alpha(part), 1) << part;
    }
    journey.touch("Heroes"); // the heroes' page keeps the bar in sight
    World::run(60);
    EXPECT_EQ(alpha("Bar"), 1);
}

TEST_F(LobbyTest, GathersThePartyInTheTown) {
    const auto gather = [&](std::vector<int64_t> heroes) {
        *player.GetParty(PARTY_TYPE::DUNGEON) = Party(0, heroes);
        hub().ReturnMap();
        World::run(30);
        waitForLobby();
        return hub().prev_heroes;
    };
    const Party party = *journey.party();
    const auto four = gather({party.Get(0), party.Get(1), party.Get(2), party.Get(3)});
    ASSERT_EQ(four.size(), 4);
    EXPECT_EQ(gather({party.Get(0), party.Get(1), party.Get(2), party.Get(3)}), four) << "nobody has changed";
    EXPECT_EQ(gather({party.Get(1), 0, party.Get(0)}).size(), 2);
    EXPECT_FALSE(four[0]) << "the others have left";
    EXPECT_TRUE(gather({}).empty());
}

TEST_F(LobbyTest, HeroesCheerWhenTouched) {
    auto heroes = [&] { return hub().prev_heroes; };
    ASSERT_FALSE(heroes().empty());
    const Camera& eye = *hub().GetMainCamera()->component<Camera>();
    for (auto& hero : heroes()) {
        const Animator& figure = *hero->component<Animator>();
        const Vector3 chest = eye.worldToScreen(hero->transform().position() + Vector3(0, 0.6f, 0));
        Input::tap({chest.x, chest.y});
        World::run(10);
        EXPECT_TRUE(figure.isIn("Victory01"));
        EXPECT_TRUE(journey.until([&] { return !figure.isIn("Victory01"); }));
    }
}

TEST_F(LobbyTest, TakesNoTouchesBeforeItHasStarted) {
    WorldMapScript::currentMenu = ECurrentMenu::Town;
    loadScene("WorldMap");
    World::run(10);
    journey.touch("Dungeons");
    World::run(30);
    waitForLobby();
    World::run(60);
    EXPECT_TRUE(journey.shown("DungeonSubMenu"));
    journey.touch("DungeonSubMenu/Close");
    World::run(60);
    EXPECT_FALSE(journey.shown("DungeonSubMenu"));
    EXPECT_TRUE(journey.shown("Bottom"));
}

TEST_F(LobbyTest, IgnoresTouchesWhileTheViewChanges) {
    const Vector2 map = Touches::screenRect(*journey.shown("SetOut")->below<Area>()).centre();
    tap(*journey.shown("Dungeons"));
    Input::tap(map);
    World::run(30);
    waitForLobby();
    EXPECT_TRUE(journey.shown("DungeonSubMenu"));
    EXPECT_FALSE(journey.shown("World"));
}

// A part of the story's map that takes a quarter of a second to load.
struct SlowPlace : Component, Preparable {
    int frames = 15;
    bool prepare() override { return --frames < 0; }
};

TEST_F(LobbyTest, DarkensAtOnceOnTheWayToTheMapAndNeverStaysDark) {
    for (const bool goesElsewhere : {false, true}) {
        WorldMapScript::GetWorldMap()->add<SlowPlace>();
        tap(*journey.shown("SetOut"));
        EXPECT_TRUE(hub().IsFading() && hub().fadePanel->Reverse);
        EXPECT_FALSE(journey.shown("World"));
        pressBackKey();
        if (goesElsewhere) hub().ReturnMap();
        World::run(90);
        waitForLobby();
        EXPECT_TRUE(hub().fadePanel->CompleteFadeIn());
        EXPECT_EQ(journey.shown("World") != nullptr, !goesElsewhere);
        journey.returnToTown();
    }
}

TEST_F(LobbyTest, LeavesTheTownHiddenWhenAnotherViewIsOpenedWhileItLoads) {
    hub().InitializeThemeAndParty = false;
    hub().HideMap();
    hub().ReturnMap();
    EXPECT_TRUE(hub().bLoadingTheme);
    hub().ShowWorldMap();
    World::run(60);
    waitForLobby();
    EXPECT_TRUE(journey.shown("World"));
    EXPECT_FALSE(hub().TownMap->isShown());
}

TEST_F(LobbyTest, LeavesADungeonOpenBehindTheShop) {
    journey.touch("Own/Dungeons");
    journey.touch("Entries/Elements");
    journey.touch("Costs/Arena/More");
    journey.touch("CrystalShopPanel/Back");
    World::run(60);
    EXPECT_TRUE(journey.shown("PropDungeon"));
    EXPECT_EQ(LobbyMenu::current, ECurrentMenu::PropDungeon);
    EXPECT_FALSE(Journey::pressable("Bottom/SetOut"));
}

TEST_F(LobbyTest, ScrollsToTheLastGoods) {
    journey.touch("Costs/Key/More");
    World::run(60);
    const auto last = [] { // returns the buy button of the last goods
        Object* found = nullptr;
        for (Object* object : activeObjects())
            if (object->name() == "Buy" && object->path().find("/Shelf/") != std::string::npos) found = object;
        return found;
    };
    ASSERT_TRUE(last());
    Input::feedPointer({1000, 360});
    for (int turn = 0; turn < 10; turn++) {
        Input::feedWheel(-3);
        World::run(20);
    }
    ASSERT_TRUE(last());
    EXPECT_TRUE(Journey::reaches(*last()));
}

TEST_F(LobbyTest, TellsThatTheAccountEndsWithTheGame) {
    BoxScript boxes;
    pressBackKey();
    ASSERT_EQ(boxes.shown.size(), 1u);
    EXPECT_EQ(boxes.shown[0].text, "Text_Quit_EndsAccount");
}

} // namespace
} // namespace game
