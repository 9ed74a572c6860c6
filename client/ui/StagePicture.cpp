#include "client/ui/StagePicture.h"

#include "client/assets/AssetBundleManager.h"
#include "client/data/GameDataTable.h"
#include "engine/base/Format.h"
#include "engine/draw/Texture.h"
#include "engine/store/Content.h"

namespace game {

Ref<Texture> stagePicture(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty) {
    const std::string place = GameDataTable::Instance().GetSceneName(world, act, stage, difficulty).value_or("");
    return loadAsset<Texture>("stages/" + place.substr(place.rfind('/') + 1));
}

Ref<Texture> bossPicture(int boss) {
    return AssetBundleManager::Instance().LoadCommonResource(format("Assets/data/WorldBossTextures/WorldBoss_{0}.png",
                                                                    boss),
                                                             true);
}

} // namespace game
