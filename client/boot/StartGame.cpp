#include "client/boot/StartGame.h"

#include <malloc.h>

#include "client/assets/AssetBundleManager.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/net/UserDataManagerNetwork.h"
#include "client/settings/ServerInfo.h"
#include "client/ui/QuitQuestion.h"
#include "engine/core/Application.h"
#include "engine/core/Scene.h"
#include "engine/core/World.h"
#include "engine/device/SystemError.h"
#include "engine/draw/Graphics.h"
#include "engine/widgets/Localization.h"

namespace game {

// If the settings name no game server, the device answers the requests itself.
static void makeUserData() {
    Object& object = World::make("UserDataManager");
    if (ServerInfo::Current().GameServer.empty()) UserDataManagerStandalone::AddTo(object);
    else UserDataManagerNetwork::AddTo(object);
}

// Whether all files of the application can be read. Checked before the game starts, since its error messages are in
// these files too.
static bool isWhole(const Ref<Bundle>& application) {
    if (!application) return false;
    for (auto& path : application->paths())
        if (!application->read(path)) return false;
    return true;
}

bool StartGame(const std::string& packageFolder) {
    mallopt(M_MMAP_THRESHOLD, 256 << 10); // otherwise the process keeps the freed memory of large pictures
    AssetBundleManager::packageFolder = packageFolder;
    const std::string file = packageFolder + "/application.bundle";
    if (!isWhole(Bundle::open(file))) {
        showSystemError("The file " + file + " is missing or damaged. Please install the game again.");
        return false;
    }
    Localization::merge(content::read("texts/packaged.csv").value_or(""));
    Graphics::setIcon(Image::decode(content::read("pictures/theme/Game.png").value_or("")).value_or(Image()));
    Application::setCloseQuestion(&QuitQuestion::Ask);
    makeUserData();
    setSceneList({"Splash", "Title", "WorldMap"});
    loadScene(0);
    return true;
}

} // namespace game
