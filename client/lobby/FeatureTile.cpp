#include "client/lobby/FeatureTile.h"

#include "client/assets/PrefabLoadManager.h"
#include "client/assets/UtilAssets.h"
#include "engine/widgets/Set.h"

namespace game {

bool FeatureTile::IsThere() const {
    const PrefabLoadManager* panels = UtilFunctions::GetPrefabLoadManager();
    return panel.empty() || (panels && panels->Exists(panel));
}

void FeatureTile::onStarted() { setShown(lock, !IsThere()); }

REGISTER(FeatureTile, Component) { FIELDS(panel, lock); }

} // namespace game
