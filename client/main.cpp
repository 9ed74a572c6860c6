#include <cstdio>
#include <filesystem>

#include "client/boot/AssetBundleManager.h"
#include "client/boot/ServerInfo.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/net/UserDataManagerNetwork.h"
#include "engine/core/Scene.h"
#include "engine/core/World.h"
#include "engine/draw/Graphics.h"
#include "engine/sound/Sound.h"
#include "engine/store/Bundle.h"
#include "engine/store/Content.h"
#include "engine/store/Files.h"
#include "engine/widgets/Localization.h"

using namespace game;

// Without a game server in the settings, the device answers itself.
static void makeUserData() {
    Object& object = World::make("UserDataManager");
    object.keep();
    if (ServerInfo::Current().GameServer.empty()) object.add<UserDataManagerStandalone>();
    else object.add<UserDataManagerNetwork>();
}

int main(int, char** arguments) {
    Files::setApplication("hearthmarch");
    AssetBundleManager::packageFolder = std::filesystem::path(arguments[0]).parent_path() / "package";
    if (!Bundle::open(AssetBundleManager::packageFolder + "/application.bundle")) {
        std::fprintf(stderr, "The game's own files are missing: %s\n", AssetBundleManager::packageFolder.c_str());
        return 1;
    }
    Localization::merge(content::read("texts/packaged.csv").value_or(""));
    if (Graphics::start({.title = "Hearthmarch"}) != Graphics::Mode::Window) {
        std::fprintf(stderr, "There is no screen to play on.\n");
        return 1;
    }
    Sound::start();
    makeUserData();
    setSceneList({"Splash", "Title", "WorldMap"});
    loadScene(0);
    while (!World::wantsToQuit()) World::measuredFrame();
    World::shutDown();
    Sound::stop();
    Graphics::stop();
}
