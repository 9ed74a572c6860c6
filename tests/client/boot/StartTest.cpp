#include "client/boot/StartGame.h"

#include <filesystem>

#include "client/assets/AssetBundleManager.h"
#include "client/boot/TitleScript.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/lobby/Greetings.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/UserDataManager.h"
#include "client/places/PieceModel.h"
#include "client/presentation/SoundManager.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/ServerInfo.h"
#include "client/story/scenario/ScenarioPlayer.h"
#include "client/ui/MessageBox.h"
#include "client/ui/OptionScript.h"
#include "engine/core/Application.h"
#include "engine/core/Scene.h"
#include "engine/device/Platform.h"
#include "engine/draw/Figure.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/input/Input.h"
#include "engine/motion/CapsuleCollider.h"
#include "engine/motion/Collider.h"
#include "engine/store/Files.h"
#include "engine/store/Settings.h"
#include "engine/web/Http.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/TextInput.h"
#include "engine/widgets/Touches.h"
#include "tests/client/emulation/NewAccount.h"
#include "tests/client/model/TestUserData.h"
#include "tests/engine/draw/Screen.h"

using namespace game;

namespace {

// Starts the whole game, from the package beside the test program.
struct Start : testing::Test {
    void SetUp() override {
        Greetings::areOn = Lessons::areOn = false; // their windows would cover what the test touches
        ASSERT_TRUE(StartGame(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "package"));
    }
    void TearDown() override {
        World::reset();
        Greetings::areOn = Lessons::areOn = true;
    }

    template <class F>
    static bool until(F reached, int seconds = 30) {
        for (int frame = 0; frame < seconds * 10 && !reached(); frame++) World::frame(0.1);
        return reached();
    }
    // Whether the lobby is loaded and the player can touch it.
    static bool isInLobby() {
        const WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
        return lobby && lobby->IsReady() && !shows("Loading_PageDoor");
    }
    static bool shows(std::string_view name) {
        Object* object = findObject(name);
        return object && object->isActive();
    }
};

struct StartOfANewPlayer : NewAccount, Start {};

// Draws the game. If the environment variable PICTURES names a folder, a picture of each screen is written there.
struct SeenStart : Start {
    static void SetUpTestSuite() { Graphics::start({.mode = Graphics::Mode::Offscreen, .width = 1280, .height = 720}); }
    static void TearDownTestSuite() { Graphics::stop(); }
    static void see(const std::string& screen) {
        World::run(10);
        if (const char* folder = std::getenv("PICTURES"))
            Graphics::picture().write(std::string(folder) + "/" + screen + ".png");
    }
};

} // namespace

TEST_F(SeenStart, ReachesTheLobby) {
    ASSERT_TRUE(until([] { return shows("Studio"); }));
    see("1 Splash");
    ASSERT_TRUE(until([] { return shows("Touch"); })); // shown when everything is loaded
    see("2 Title");
    Input::tap({640, 200});
    ASSERT_TRUE(until([] { return shows("Loading_PageDoor"); }));
    World::run(30);
    see("3 Door");
    ASSERT_TRUE(until(isInLobby));
    see("4 Lobby");
    Object* name = findObject("Top")->find("Name");
    EXPECT_EQ(name->component<Label>()->text, UserDataManager::Instance->userinfo->username);
    Input::tap({1214, 676}); // the button of the settings
    ASSERT_TRUE(until([] { return shows("OptionPanel"); }));
    see("5 Settings");

    OptionScript& options = *findObject("OptionPanel")->component<OptionScript>();
    options.GeneralPanel->hide();
    options.SoundPanel->show();
    World::run(2);
    Slider& volume = *options.BgmVolumSlider;
    const Rect bar = Touches::screenRect(*volume.object().component<Widget>());
    Input::tap({bar.x + bar.width / 4, bar.centre().y});
    World::run(3);
    EXPECT_NEAR(volume.value(), 0.25f, 0.05f); // not exactly, since the slider has margins
}

TEST_F(Start, LatecomersRunThroughTheTitleAgainAndAgain) {
    ASSERT_TRUE(until([] { return shows("Touch"); }));
    ASSERT_TRUE(shows("Late1"));
    const auto place = [] { return findObject("Late1")->transform().position().x; };
    const float start = place();
    ASSERT_TRUE(until([&] { return place() > start + 24; }));
    EXPECT_TRUE(until([&] { return place() < start + 2; }));
}

static Task<> lookAt(Rows<CHeroData> heroes) {
    for (auto& hero : heroes) {
        Ref<Object> body = co_await AssetBundleManager::Instance().LoadHero(hero->MODEL());
        const bool isSeen =
            body && (body->component<Figure>() || body->below<PieceModel>() || body->below<MeshRenderer>());
        EXPECT_TRUE(isSeen && body->component<CapsuleCollider>()) << hero->MODEL();
        EXPECT_TRUE(AssetBundleManager::GetIcon(hero->FACE())) << hero->FACE();
    }
}

TEST_F(Start, HasAModelAndAFaceForEveryHero) {
    ASSERT_TRUE(until([] { return shows("Touch"); }));
    auto heroes = GameDataTable::Instance().GetHeroInfos();
    ASSERT_GT(heroes.size(), 100u);
    auto looking = AssetBundleManager::Instance().start(lookAt(heroes));
    EXPECT_TRUE(until([&] { return !looking.isRunning(); }));
    EXPECT_FALSE(looking.hasFailed());
}

TEST_F(Start, CopiesTheMemberNumber) {
    PlatformRecorder platform;
    ASSERT_TRUE(until([] { return shows("Touch"); }));
    Input::tap({640, 200});
    ASSERT_TRUE(until(isInLobby));
    Input::tap({1214, 676});
    ASSERT_TRUE(until([] { return shows("OptionPanel"); }));
    Object& panel = *findObject("OptionPanel");
    panel.send("OnMemberNumberCopy", panel.find("Copy"));
    EXPECT_EQ(platform.clipboard, std::to_string(UserDataManager::Instance->userinfo->pzguid));
    EXPECT_TRUE(shows("TooltipBoxPanel"));
}

TEST_F(StartOfANewPlayer, AsksForANameAndBeginsTheStory) {
    BoxScript boxes;
    ASSERT_TRUE(until([] { return shows("Touch"); }));
    SoundManager::Instance().SetBGMVolume(0.25f);
    // An earlier player of this device has seen these tutorial steps.
    for (auto* key : {"SAW_SOUL", "SAW_ELEMENTS"}) PlayerPrefsScript::SetInt(key, 1);
    Input::tap({640, 200});
    ASSERT_TRUE(until([] { return shows("Nickname"); }));
    TextInput* line = findObject("Nickname")->below<TextInput>();
    EXPECT_TRUE(until([&] { return line->isWriting(); })) << "the name can be written without a touch";
    line->set("  ");
    line->Submit();
    ASSERT_TRUE(until([&] { return !boxes.shown.empty(); }));
    EXPECT_EQ(boxes.shown[0].text, "Text_TypeNickname");
    EXPECT_TRUE(shows("Nickname"));
    EXPECT_TRUE(until([&] { return line->isWriting(); })) << "the player can write on";
    line->set("Mira");
    line->Submit();
    ASSERT_TRUE(until(ScenarioPlayer::IsPlaying));
    EXPECT_EQ(UserDataManager::Instance->userinfo->username, "Mira");
    for (auto* key : {"SAW_SOUL", "SAW_ELEMENTS"}) EXPECT_EQ(PlayerPrefsScript::GetInt(key), 0) << key;
    EXPECT_EQ(SoundManager::BGMVolume(), 0.25f);
}

TEST_F(Start, AsksBeforeTheWindowCloses) {
    BoxScript boxes;
    boxes.keepsOpen = true;
    ASSERT_TRUE(until([] { return shows("Touch"); }));
    Input::tap({640, 200});
    ASSERT_TRUE(until([] { return shows("Loading_PageDoor"); }));
    Application::close();
    ASSERT_TRUE(until(isInLobby));
    ASSERT_TRUE(until([] { return shows("MessagePopup"); })) << "the question outlasts the scene";
    EXPECT_EQ(boxes.shown.back().text, "Text_Quit_EndsAccount");
    findObject("MessagePopup")->component<MessageBox>()->OnRetry();
    World::run(3);
    EXPECT_FALSE(World::wantsToQuit());
    Application::close();
    EXPECT_FALSE(World::wantsToQuit()) << "asks again after a no";
    Application::close();
    EXPECT_FALSE(World::wantsToQuit()) << "a double click leaves no time to read";
    World::run(61);
    Application::close();
    EXPECT_TRUE(World::wantsToQuit());
}

TEST_F(Start, StoresTheLanguageOfTheSystem) {
    PlatformRecorder platform;
    platform.facts.language = "ChineseSimplified";
    ASSERT_TRUE(until([] { return currentScene() == "Title"; }));
    EXPECT_EQ(Settings::text("Language"), "Chinese");
}

TEST_F(Start, ExplainsWhyItWaitsForTheContentServer) {
    bool answers = false;
    HttpScript server([&](const HttpRequest&) {
        if (!answers) return HttpScript::Answer{500};
        return HttpScript::Answer{200, *AssetBundleManager::ReadAllBytesFromAPK("Android/build_Android.json")};
    });
    ServerInfo::Current().CDN = "http://content/";
    const auto says = [](const char* key) {
        Object* status = findObject("Status");
        return status && status->component<Label>()->text == localized(key);
    };
    EXPECT_TRUE(until([&] { return says("Text_NoContentServer"); }));
    answers = true;
    EXPECT_TRUE(until([&] { return says("Text_CheckAndDownload"); }));
}

TEST_F(Start, OffersToDeleteAnAccountOnceThereIsOne) {
    // The last player's account is on a server. The device alone cannot delete it, so the title offers no button for
    // that.
    PlayerPrefsScript::BelongTo(2000);
    ASSERT_TRUE(until([] { return shows("Touch"); }));
    EXPECT_FALSE(shows("Delete"));
    Input::tap({640, 200});
    ASSERT_TRUE(until(isInLobby));
    loadScene(1);
    ASSERT_TRUE(until([] { return currentScene() == "Title" && shows("Touch"); }));
    EXPECT_TRUE(shows("Delete"));
}

// Without a login the server would not know which account to delete.
TEST_F(Start, LogsInToDeleteTheAccount) {
    BoxScript boxes([](const BoxText& box) { return box.text != "Text_UnregisterConfirm_Device"; });
    ASSERT_TRUE(until([] { return shows("Touch"); }));
    TestUserData& data = TestUserData::make();
    data.answers("Login", true);
    data.answers("Unregister", true);
    findAny<TitleScript>()->OnUnRegister();
    EXPECT_TRUE(until(World::wantsToQuit));
    EXPECT_EQ(data.asked, (std::vector<std::string>{"Login", "Unregister"}));
}

TEST_F(Start, ReturnsToTheTitleWhenABundleIsBroken) {
    BoxScript boxes;
    ASSERT_TRUE(until([] { return shows("Touch"); }));
    const std::string broken = AssetBundleManager::DownloadedFile("000_worldmap_Android.bundle");
    Files::write(broken, "not a bundle");
    Input::tap({640, 200});
    ASSERT_TRUE(until([&] { return !boxes.shown.empty(); }));
    EXPECT_EQ(boxes.shown[0].text, "Text_AssetFileNotFound");
    EXPECT_FALSE(shows("Loading_PageDoor")); // the loading screen would hide the box
    ASSERT_TRUE(until([] { return currentScene() == "Title" && shows("Touch"); }));
    EXPECT_FALSE(Files::exists(broken));
    Input::tap({640, 200});
    ASSERT_TRUE(until(isInLobby));
}
