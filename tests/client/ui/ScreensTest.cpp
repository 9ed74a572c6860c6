/*
 * Opens, reopens and closes screens that come from text templates packed in memory, and checks the
 * returned objects, the error log and the number of open screens. The Screens fixture opens the
 * bundle with the basic templates, and SharedPanels adds a second one for the panels that
 * UtilFunctions creates. Small components take the place of real screens and record what
 * Initialize() gets. Closing plays a tween first and removal shows up only after a frame, so the
 * tests let frames pass before they check that an object has gone.
 */
#include "client/ui/Screens.h"

#include "client/data/Shop.h"
#include "client/lobby/WorldMapScript.h"
#include "client/records/QuestInformation.h"
#include "client/ui/BackBtnComponent.h"
#include "client/ui/UILoadManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/input/Input.h"
#include "engine/store/Bundle.h"
#include "engine/widgets/Button.h"
#include "tests/engine/widgets/Stage.h"

using namespace game;

namespace {

// Counts the calls of Initialize(), so that a test can tell which way of opening a screen calls
// it.
struct MailBox : Component {
    int filled = 0;
    void Initialize() { filled++; }
    void OnClose() { CloseScreen(object()); }
};
// The template's onClick=OnClose finds its function by name, so OnClose must be listed here.
REGISTER(MailBox, Component) { OPERATIONS(Initialize, OnClose); }

struct Screens : Stage {
    Ref<Bundle> content;
    LogCapture log;

    void SetUp() override {
        Stage::SetUp();
        // Several tests cause errors on purpose. They are read from the capture and need not
        // appear on the console.
        log::setConsole(false);
        // The templates differ on purpose: MailBox has a component and a tween that delays its
        // closing, Map has no component with Initialize(), and Frame lies outside
        // templates/screens, so it must not open as a screen.
        content = Bundle::openBytes("content", packBundle({
                                                   {"templates/PrefabLoadingManager.txt",
                                                    "[PrefabLoadingManager] : PrefabLoadManager\n"},
                                                   {"templates/screens/mail/MailBox.txt",
                                                    "[MailBox]  hidden : MailBox : TweenScale duration=0.5\n"
                                                    "  [Close] : Button onClick=OnClose : BackBtnComponent\n"},
                                                   {"templates/screens/map/Map.txt", "[Map] : FullScreen\n"},
                                                   {"templates/theme/Frame.txt", "[Frame]\n"},
                                               }));
    }
    void TearDown() override {
        Stage::TearDown();
        content->close(Bundle::Taken::Goes);
        log::setConsole(true);
    }
    // Press and release are fed in separate frames, so that the key is seen to go down and up
    // again and the next call counts as a new press.
    void pressBack() {
        Input::feedKey(Key::Back, true);
        frame();
        Input::feedKey(Key::Back, false);
        frame();
    }
    static size_t boxes() { return World::objectsNamed("MailBox").size(); }
};

} // namespace

TEST_F(Screens, OpenByTheirComponentOrName) {
    MailBox* box = OpenScreen<MailBox>();
    ASSERT_TRUE(box && box->object().isActive());
    EXPECT_EQ(box->filled, 0);
    EXPECT_EQ(OpenScreen("MailBox"), &box->object());
    // Opening by type has left Initialize() to the caller (0 calls), while opening by name has
    // called it. Both gave the same object, so the count stays at 1.
    EXPECT_EQ(box->filled, 1);
    EXPECT_EQ(UILoadManager::Instance().Count(), 1);

    // From here on the log holds just the messages of the three failed openings.
    log.entries.clear();
    EXPECT_FALSE(OpenScreen<MailBox>("Map")); // "Map" has no component MailBox
    EXPECT_FALSE(OpenScreen("Frame"));        // "Frame" is no screen
    EXPECT_FALSE(OpenScreen("Nothing"));
    std::string errors;
    for (auto& entry : log.entries)
        if (entry.kind == LogKind::Error) errors += entry.message + "\n";
    // The first two words belong to the failure of "Map". For the other two screens the message
    // names the template file that was looked for.
    for (const char* word : {"\"Map\"", "component MailBox", "Frame.txt", "Nothing.txt"})
        EXPECT_NE(errors.find(word), errors.npos) << errors;
    // The map that was built for the failed call must be gone one frame later, and not stay behind
    // as an empty screen.
    frame();
    EXPECT_FALSE(findObject("Map"));
}

namespace {

struct QuestScreen : Component {
    Shared<QuestInformation> quest;
    void Initialize(Shared<QuestInformation> shown) { quest = shown; }
};
REGISTER(QuestScreen, Component) { OPERATIONS(Initialize); }

struct PageScreen : Component {
    std::string title;
    int page = 0;
    // A coroutine: the title is set during the call, the page one frame later. The text is taken
    // by value because the coroutine goes on after the call has returned, when a reference to the
    // caller's temporary string would no longer be valid.
    Task<> Initialize(std::string shown, int at) {
        title = shown;
        co_await nextFrame();
        page = at;
    }
};
// Initialize() is not listed as an operation. OpenPopup<PageScreen>() still reaches it, as it
// knows the C++ type.
REGISTER(PageScreen, Component) {}

} // namespace

TEST_F(Screens, OpenWithAnArgument) {
    const Ref<Bundle> more = Bundle::openBytes(
        "more", packBundle({{"templates/screens/quest/QuestScreen.txt", "[QuestScreen]  hidden : QuestScreen\n"},
                            {"templates/screens/quest/PageScreen.txt", "[PageScreen] : PageScreen\n"}}));
    const auto quest = make<QuestInformation>();
    Object* byName = OpenScreen("QuestScreen", quest);
    ASSERT_TRUE(byName);
    EXPECT_EQ(byName->component<QuestScreen>()->quest, quest);
    const auto other = make<QuestInformation>();
    // The screen is still open from the call by name. Opening it again passes the new quest on,
    // which replaces the first one.
    EXPECT_EQ(OpenScreen<QuestScreen>(other)->quest, other);

    PageScreen* page = OpenPopup<PageScreen>("PageScreen", "Daily", 2); // Initialize() ends in the next frame
    frame();
    EXPECT_EQ(page->title, "Daily");
    EXPECT_EQ(page->page, 2);
    more->close(Bundle::Taken::Goes);
}

TEST_F(Screens, AreNotOpenedWithAnArgumentOfTheWrongType) {
    // Without an argument, a screen that has no Initialize() still opens, and one error is logged.
    ASSERT_TRUE(OpenScreen("Map"));
    ASSERT_EQ(log.count(LogKind::Error), 1);
    EXPECT_NE(log.entries.back().message.find("no Initialize"), std::string::npos) << "it stays empty";
    log.entries.clear();
    EXPECT_FALSE(OpenPopup("MailBox", 5)); // Initialize() of this screen takes nothing
    // The one open screen is the map. The refused mail box is not counted, and the frame below
    // removes its object.
    EXPECT_EQ(UILoadManager::Instance().Count(), 1);
    frame();
    EXPECT_EQ(boxes(), 0u);
    ASSERT_EQ(log.entries.size(), 1u);
    EXPECT_EQ(log.entries[0].kind, LogKind::Error);
    EXPECT_NE(log.entries[0].message.find("takes no int"), std::string::npos) << log.entries[0].message;
}

TEST_F(Screens, OpenAgainWhateverHappenedBefore) {
    MailBox* box = OpenScreen<MailBox>();
    pressBack();
    // Ten steps end within the 0.5 seconds of the closing tween, and the 60 steps used further
    // down go past its end.
    World::run(10);
    EXPECT_TRUE(box->object().isActive()); // the closing tween runs
    EXPECT_EQ(OpenScreen<MailBox>(), box);
    // If reopening had not cancelled the closing, the box would be removed in this time. It must
    // still be there, and still be the same object.
    World::run(60);
    ASSERT_EQ(findObject("MailBox"), &box->object());

    pressBack(); // the reopened screen still reacts to the back key
    World::run(60);
    EXPECT_EQ(boxes(), 0u);
    EXPECT_EQ(UILoadManager::Instance().Count(), 0);

    ASSERT_TRUE(OpenScreen<MailBox>());
    // The screen now goes with the scene, without CloseScreen(). What was remembered about it must
    // not keep the next call from building a new one.
    World::clearScene();
    // Only the stage is set up again, since the bundle is still open.
    Stage::SetUp();
    ASSERT_TRUE(OpenScreen<MailBox>());
    CloseScreen("MailBox");
    World::run(60);
    EXPECT_EQ(boxes(), 0u);
}

TEST_F(Screens, CloseFromTheTop) {
    // A Ref turns false when its object is destroyed, which the last checks rely on. A plain
    // pointer would dangle there.
    Ref<Object> map = OpenScreen("Map"), box = OpenPopup("MailBox");
    EXPECT_EQ(OpenScreen("Map"), map.get()); // the map comes to the top
    EXPECT_GT(map->siblingIndex(), box->siblingIndex());
    // The map was on top, so the box below it stays open.
    CloseScreen(*map);
    EXPECT_TRUE(box->isShown());
    map = OpenScreen("Map");
    // Opened again, the map lies above the box, so closing the box must take the map along.
    CloseScreen(*box); // closes what lies above it, too
    World::run(60);
    // The map may be destroyed or just hidden; either counts as closed.
    EXPECT_FALSE(box || (map && map->isShown()));
    EXPECT_EQ(UILoadManager::Instance().Count(), 0);
}

TEST_F(Screens, HideTheWorldBehindThem) {
    Camera& world = World::make("World").add<Camera>();
    Camera& above = World::make("Door").add<Camera>();
    // A full screen covers the cameras that draw below it, here the one with depth -1, and leaves
    // those above it alone, here depth 10. The state is checked after a frame, both on opening and
    // on closing.
    world.depth = -1;
    above.depth = 10;
    Object* map = OpenScreen("Map");
    frame();
    EXPECT_TRUE(world.isCovered());
    EXPECT_FALSE(above.isCovered());
    CloseScreen(*map);
    frame();
    EXPECT_FALSE(world.isCovered());
}

namespace {

struct QuestNotice : Component {
    Shared<QuestInformation> quest;
    void Initialize(Shared<QuestInformation> completed) { quest = completed; }
};
REGISTER(QuestNotice, Component) { OPERATIONS(Initialize); }

// Keeps just the id, a copy, because the product is passed by reference and belongs to the caller.
struct StarterPackagePurchaseScript : Component {
    int product = 0;
    void Initialize(const CProductData& offered) { product = offered.id; }
};
REGISTER(StarterPackagePurchaseScript, Component) { OPERATIONS(Initialize); }

struct SharedPanels : Screens {
    Ref<Bundle> panels;
    void SetUp() override {
        Screens::SetUp();
        // Panels are found by file name, so the object inside may be called something else, as
        // [Starter] is. The at= values let HaveTheirPlaces check that a panel keeps the position
        // from its template under its new parent.
        panels = Bundle::openBytes("panels",
                                   packBundle({
                                       {"templates/screens/quest/QuestCompletePanel.txt",
                                        "[QuestCompletePanel]  hidden : QuestNotice\n"},
                                       {"templates/screens/shop/StarterPackagePurchasePopUpPanel.txt",
                                        "[Starter] : StarterPackagePurchaseScript\n"},
                                       {"templates/screens/shop/CrystalShopPanel.txt", "[CrystalShopPanel]  at=3,4\n"},
                                       {"templates/screens/shop/RewardPopup.txt", "[RewardPopup]  hidden at=1,2\n"},
                                   }));
    }
    void TearDown() override {
        panels->close(Bundle::Taken::Goes);
        Screens::TearDown();
    }
};

} // namespace

TEST_F(SharedPanels, GetTheirData) {
    auto quest = make<QuestInformation>();
    Object* notice = UtilFunctions::CreateQuestCompletePopup(quest);
    ASSERT_TRUE(notice);
    EXPECT_EQ(notice->component<QuestNotice>()->quest, quest);

    CProductData product;
    product.id = 7;
    Object* offer = UtilFunctions::CreateStarterPackagePurchasePopUpPanel(product);
    ASSERT_TRUE(offer);
    EXPECT_EQ(offer->component<StarterPackagePurchaseScript>()->product, 7);
    // Two panels have been created, but one of them counts as an open screen.
    EXPECT_EQ(UILoadManager::Instance().Count(), 1);

    // No template in the two bundles fits these panels, and the result is null.
    EXPECT_FALSE(UtilFunctions::CreateBattleEquipmentPanel());
    EXPECT_FALSE(UtilFunctions::CreateHelp({HelpScript::HELP_TYPE::GUILD_RAID, DUNGEON_DIFFICULTY::HELL}));
}

TEST_F(SharedPanels, HaveTheirPlaces) {
    Object& parent = root->addChild("Parent");
    Object* reward = UtilFunctions::CreateCommonRewardPopup(parent);
    ASSERT_TRUE(reward && reward->isActive());
    // The popup becomes a child of the given object and is shown, although its template says
    // hidden.
    EXPECT_EQ(reward->parent(), &parent);
    EXPECT_EQ(reward->transform().localPosition(), Vector3(1, 2, 0));

    EXPECT_FALSE(UtilFunctions::CreateCrystalShopPanel()); // the panel needs a lobby or a result screen as its parent
    // An object with a WorldMapScript in the scene is enough to serve as the lobby, so the same
    // call now succeeds.
    auto& lobby = root->addChild("Lobby").add<WorldMapScript>();
    Object* shop = UtilFunctions::CreateCrystalShopPanel();
    ASSERT_TRUE(shop);
    EXPECT_EQ(shop->parent(), &lobby.object());
    EXPECT_EQ(shop->transform().localPosition(), Vector3(3, 4, 0));
    // Each call makes a new panel; an existing one is not reused.
    EXPECT_NE(UtilFunctions::CreateCrystalShopPanel(), shop);
}

TEST_F(SharedPanels, GoWhenTheyAreHidden) {
    Ref<Object> notice = UtilFunctions::CreateQuestCompletePopup(make<QuestInformation>());
    Ref<Object> reward = UtilFunctions::CreateCommonRewardPopup(*root);
    // Removes the quest notice, but not the reward popup, which was created under a parent chosen
    // by the caller.
    UtilFunctions::ClearUtilAssets();
    frame();
    EXPECT_FALSE(notice);
    EXPECT_TRUE(reward);
}
