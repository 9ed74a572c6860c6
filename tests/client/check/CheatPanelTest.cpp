#include "client/check/ItemCheatScript.h"
#include "client/settings/ServerInfo.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Text.h"
#include "engine/store/Content.h"
#include "engine/widgets/Toggle.h"
#include "tests/client/model/AllTestRequests.h"
#include "tests/client/ui/FromTemplate.h"

using namespace game;

namespace {

struct Granting : AllTestRequests {
    std::vector<std::string> granted;
    Request<bool> TestSetup(std::string cheat, std::string value0, std::string value1, std::string value2,
                            std::string value3, Callback<bool> done) override {
        granted.push_back(joined({cheat, value0, value1, value2, value3}, " "));
        co_await nextFrame();
        done(true);
    }
};

struct CheatPanels : FromTemplate {
    std::shared_ptr<ContentFolder> files = std::make_shared<ContentFolder>("content");
    Ref<Object> panel;

    void open() {
        panel = build("[Cheat]  use=cheats/ItemCheat\n");
        panel->send("Initalize");
        frame();
    }
    void SetUp() override {
        FromTemplate::SetUp();
        content::add(files);
        ServerInfo::Current().DevMode = true;
    }
    void TearDown() override {
        ServerInfo::Current().DevMode = false;
        FromTemplate::TearDown();
        content::remove(files);
    }
    void choose(const char* name) { panel->find(name, Hidden::Include)->component<Toggle>()->set(true); }
};

} // namespace

TEST_F(CheatPanels, GrantWhatIsChosenAndRememberIt) {
    auto& player = World::make("UserDataManager").add<Granting>();
    BoxScript boxes;
    open();
    panel->send("OpenButton");
    choose("ORB");
    choose("STUN");
    choose("LEGNED");
    choose("6");
    panel->send("OnLevelButton");
    panel->send("BuildCheat");
    run(0.2);
    open();
    panel->send("OpenButton");
    panel->send("BuildCheat");
    run(0.2);
    EXPECT_EQ(player.granted, (std::vector<std::string>{"itembuild2 ST EAR l 6", "itembuild1 ST EAR l 6"}));
    EXPECT_EQ(boxes.shown.size(), 2u);
}

TEST_F(CheatPanels, VanishForPlayers) {
    ServerInfo::Current().DevMode = false;
    open();
    EXPECT_FALSE(panel);
}
