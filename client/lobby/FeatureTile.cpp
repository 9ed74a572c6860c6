#include "client/lobby/FeatureTile.h"

#include "client/assets/PrefabLoadManager.h"
#include "client/assets/UtilAssets.h"
#include "engine/widgets/Set.h"

namespace game {

void FeatureTile::onStarted() {
    const PrefabLoadManager* panels = UtilFunctions::GetPrefabLoadManager();
    setShown(lock, !panel.empty() && !(panels && panels->Exists(panel)));
}

REGISTER(FeatureTile, Component) { FIELDS(panel, lock); }

} // namespace game
