// Draws the lobby's screens, battle results and pop-ups, and looks for hidden texts and faces. Environment variables:
//     PICTURES=FOLDER only saves the pictures in this folder, in four window sizes
//     SPEAKS=Chinese chooses the language, ONLY=Arena the pictures with this word in their names
#include "client/model/requests/GuildRequests.h"
#include "tests/client/journey/Drawn.h"

#include <gmock/gmock.h>

#include <chrono>
#include <thread>

#include "client/ui/Screens.h"
#include "engine/core/Template.h"
#include "engine/store/Content.h"
#include "engine/widgets/Localized.h"
#include "tests/client/journey/Explorer.h"
#include "tests/client/journey/UnfairFight.h"

namespace game {
namespace {

struct DrawnTest : testing::Test {
    static constexpr std::pair<int, int> Shapes[] = {{1280, 720}, {1024, 768}, {1600, 720}, {2560, 1080}};
    const char* const folder = std::getenv("PICTURES");
    const std::string only = std::getenv("ONLY") ? std::getenv("ONLY") : "";
    // Faults of objects whose path contains this text are ignored, since a notice covers them. Empty: none are ignored.
    std::string behind;
    const std::string language = std::getenv("SPEAKS") ? std::getenv("SPEAKS") : "English";

    ~DrawnTest() override {
        World::reset();
        Graphics::stop();
        Graphics::resize(1280, 720);
        changeLanguage("English");
    }

    static void startGraphics() {
        ASSERT_EQ(Graphics::start({.mode = Graphics::Mode::Offscreen, .width = 1280, .height = 720, .samples = 0}),
                  Graphics::Mode::Offscreen);
    }
    static void open(const Name& operation) {
        TellLobby(operation);
        Drawn::pass(60);
        std::this_thread::sleep_for(std::chrono::milliseconds(200)); // lets background threads load the scenery
        Drawn::pass(60);
        // Waits until the loading icon and the loading screen are gone, since they hide texts.
        for (int i = 0; i < 20 && (findAny<LoadingProgressScript>() || Journey::shown("Loading_PageDoor")); i++)
            Drawn::pass(30);
    }
    static void goHome() {
        for (int i = 0; i < 40; i++) {
            Object* back = nullptr;
            for (const char* name : {"Back", "Close", "Ok", "MessagePopup/Quit"})
                if (Object* button = Journey::pressable(name); !back && button && Journey::reaches(*button))
                    back = button;
            if (back) tap(*back);
            else if (Journey::pressable("Bottom/SetOut")) return;
            Drawn::pass(40);
        }
        ADD_FAILURE() << "the town is out of reach";
    }
    std::vector<Drawn::Fault> faults() const {
        auto found = Drawn::faults();
        std::erase_if(found,
                      [&](auto& fault) { return !behind.empty() && fault.path.find(behind) != std::string::npos; });
        return found;
    }
    void look(const std::string& name, const std::string& shape) {
        if (!folder) {
            if (faults().empty()) return;
            Drawn::pass(60); // the screen may still have been opening
            for (auto& [path, what] : faults()) ADD_FAILURE() << name << " at " << shape << ": " << path << " " << what;
            return;
        }
        World::frame(1.0 / 60);
        Graphics::picture().write(format("{0}/{1}-{2}.png", folder, shape, name));
    }
    // Looks at the present screen in each window size, or only in the narrowest one if `folder` is null.
    void lookInShapes(const std::string& name) {
        for (auto [width, height] : Shapes) {
            if (!folder && width != 1024) continue;
            Graphics::resize(width, height);
            Drawn::pass(4);
            look(name, format("{0}x{1}-{2}", width, height, language));
        }
        Graphics::resize(1280, 720);
    }
    void lookAtAll(const std::string& shape) {
        Drawn::pass(60); // widgets move to their places in a window of this size
        look("Town", shape);
        for (const std::string& way : Explorer::ways()) {
            if (way.find(only) == std::string::npos) continue;
            open(way);
            look(way, shape);
            if (way == "OpenGuildWar") {
                open("OpenGuildWarBattle"); // opens only from the lobby of the guild war
                look("GuildWarCamp", shape);
            }
            goHome();
        }
    }
};

TEST_F(DrawnTest, ShowsAllTextsAndFacesOfTheLobby) {
    const Journey player;
    UserDataManager& user = *UserDataManager::Instance;
    const auto founding = user.start(user.guild().CreateGuild("Bakers", true));
    ASSERT_TRUE(Journey::until([&] { return !founding.isRunning(); }));
    const BoxScript boxes;
    startGraphics();
    changeLanguage(language);
    for (auto [width, height] : Shapes) {
        // If no pictures are wanted, the narrowest window is enough: it has the least room for texts.
        if (!folder && width != 1024) continue;
        Graphics::resize(width, height);
        lookAtAll(format("{0}x{1}-{2}", width, height, language));
    }
}

TEST_F(DrawnTest, ShowsAllTextsOfBattlesAndResults) {
    using enum WORLD_TYPE;
    for (const WORLD_TYPE world : {DUNGEON, GOLDENCAT, EXAM, ARENA_OFFENSE, FRIEND_BATTLE, WORLDBOSS})
        for (const bool isWon : {true, false}) {
            const std::string name = enumText(world) + (isWon ? "-Won" : "-Lost");
            // The world boss cannot be beaten, so a victory over him has no result screen.
            if (name.find(only) == std::string::npos || (world == WORLDBOSS && isWon)) continue;
            const Journey player;
            changeLanguage(language);
            UnfairFight::enter(world);
            World::run(60);
            UnfairFight::goesOn(isWon);
            startGraphics();
            if (isWon || world == WORLDBOSS) lookInShapes(name + "-Fight");
            for (int i = 0; i < 400 && UnfairFight::goesOn(isWon); i++) Drawn::pass(30);
            ASSERT_TRUE(ResultScript::Current) << name;
            Drawn::pass(400);
            EXPECT_GE(findObjects("Place").size(), Journey::party()->Count()) << name << ": heroes are missing";
            for (int notices = 0; notices < 5; notices++) {
                behind = Journey::pressable("Ok") ? "Place/" : ""; // a notice and its glow cover the heroes
                lookInShapes(format("{0}-Result{1}", name, notices));
                if (!Journey::closeNotice()) break;
                Drawn::pass(90);
            }
            World::reset();
            Graphics::stop();
        }
}

TEST_F(DrawnTest, ShowsAllTextsOfPopups) {
    const Journey player;
    changeLanguage(language);
    startGraphics();
    OpenScreen("PopupGallery");
    behind = "PopupGallery/";
    Drawn::pass(60);
    std::vector<Ref<Object>> buttons;
    for (Object& button : Journey::shown("PopupGallery")->find("Popups")->children()) buttons.emplace_back(button);
    for (auto& button : buttons) {
        if (button->name().find(only) == std::string::npos) continue;
        tap(*button);
        Drawn::pass(90);
        lookInShapes("Popup-" + button->name());
        for (int i = 0; i < 10 && !Journey::reaches(*button); i++) {
            Input::feedKey(Key::Back, true);
            World::frame(0);
            Input::feedKey(Key::Back, false);
            Drawn::pass(40);
        }
    }
}

TEST_F(DrawnTest, FindsWhatNobodyCanSee) {
    const auto files = std::make_shared<ContentFolder>("content");
    content::add(files);
    startGraphics();
    for (Object* part : readObjects(R"([UI Root]  tag=UIRoot layer=UI
  UIRoot
  Panel
  [Camera] : Camera orthographic=true orthographicSize=1 nearPlane=-10 farPlane=10 depth=10 layers=[UI] clearsColor=false
  [Plain]  at=0,300 : Label text="Plain to see" color=FFFFFF
  [Pale]  at=-400,0 : Label text="Pale on pale" color=858585
  [Outlined]  at=-400,100 : Label text="Pale on pale" color=858585 effect=Outline effectColor=000000
  [Cut]  at=400,0 : Label text="Half of this" color=FFFFFF
  [Sign]  at=460,0 : Sprite name=white width=120 height=60
  [Board]  at=0,60 : Sprite name=white width=80 height=80
[View]  tag=MainCamera at=0,1,-5 : Camera fieldOfView=36 background=808080
[Behind]  turn=0,180,0 : Animator controller=Hero : Figure model=Guard
[Free]  at=-1.2,0,0 turn=0,180,0 : Animator controller=Hero : Figure model=Guard
)",
                                    "Test"))
        clone(*part);
    World::run(5);
    std::vector<std::string> found;
    for (auto& fault : Drawn::faults()) found.push_back(fault.path + " " + fault.what);
    World::frame(0);
    if (folder) Graphics::picture().write(std::string(folder) + "/example.png");
    content::remove(files);
    EXPECT_THAT(found, testing::UnorderedElementsAre(testing::HasSubstr("/Pale \"Pale on pale\" hardly differs"),
                                                     testing::HasSubstr("/Cut \"Half of this\" has"),
                                                     testing::HasSubstr("Behind(Clone) has")));
}

} // namespace
} // namespace game
