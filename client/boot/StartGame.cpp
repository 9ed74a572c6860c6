#include "client/boot/StartGame.h"

#include "client/assets/AssetBundleManager.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/net/UserDataManagerNetwork.h"
#include "client/settings/ServerInfo.h"
#include "engine/core/Scene.h"
#include "engine/core/World.h"
#include "engine/widgets/Localization.h"

namespace game {

// Without a game server in the settings, the device answers itself.
static void makeUserData() {
    Object& object = World::make("UserDataManager");
    if (ServerInfo::Current().GameServer.empty()) object.add<UserDataManagerStandalone>();
    else object.add<UserDataManagerNetwork>();
}

bool StartGame(const std::string& packageFolder) {
    AssetBundleManager::packageFolder = packageFolder;
    if (!Bundle::open(packageFolder + "/application.bundle")) return false;
    Localization::merge(content::read("texts/packaged.csv").value_or(""));
    makeUserData();
    setSceneList({"Splash", "Title", "WorldMap"});
    loadScene(0);
    return true;
}

} // namespace game
