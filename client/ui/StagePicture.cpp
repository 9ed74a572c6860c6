/*
 * Finds the pictures and titles of stages. Both are looked up in GameDataTable by world, act,
 * stage and difficulty, and the result is turned into an asset path or a localized text.
 */
#include "client/ui/StagePicture.h"

#include "client/assets/AssetBundleManager.h"
#include "client/data/GameDataTable.h"
#include "client/data/Waves.h"
#include "client/model/BattleKind.h"
#include "engine/base/Format.h"
#include "engine/draw/Texture.h"
#include "engine/store/Content.h"
#include "engine/widgets/Localization.h"

namespace game {

Ref<Texture> stagePicture(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty) {
    const auto waves = GameDataTable::Instance().GetStageData(world, act, stage, difficulty);
    // The lines below read the first wave, so there must be one.
    if (waves.empty()) return nullptr;
    // These pictures are named by number: act 1, stage 2 loads "stages/1-2".
    if (world == WORLD_TYPE::DUNGEON && act > 0) return loadAsset<Texture>(format("stages/{0}-{1}", act, stage));
    const std::string& place = waves.front()->SceneName;
    // The scene "maps/Forest" at the hour "Night" gives "stages/ForestNight". Without a slash,
    // rfind returns npos, and npos + 1 is 0, so the whole name is used.
    return loadAsset<Texture>("stages/" + place.substr(place.rfind('/') + 1) + waves.front()->Hour);
}

std::string stageTitle(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty) {
    const std::string name = GameDataTable::Instance().GetStageName(world, act, stage, difficulty);
    if (name.empty() || !kindOf(world).hasNumbers) return name.empty() ? "" : localized(name);
    return format("{0}-{1}  {2}", act, stage, localized(name));
}

Ref<Texture> bossPicture(int boss) {
    return AssetBundleManager::Instance().LoadCommonResource(format("Assets/data/WorldBossTextures/WorldBoss_{0}.png",
                                                                    boss),
                                                             true);
}

} // namespace game
