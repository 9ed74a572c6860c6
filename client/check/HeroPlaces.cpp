/*
 * Loads five heroes and puts as many of them as the developer picks on the stage. Initialize and
 * OnCount both end in Show, which hands the list to the stage's tester.
 */
#include "client/check/HeroPlaces.h"

#include <algorithm>

#include "client/assets/AssetBundleManager.h"
#include "client/lobby/LobbyHeroPosition_Tester.h"
#include "client/presentation/PlacePicture.h"
#include "client/ui/Screens.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Text.h"
#include "engine/widgets/Toggle.h"

namespace game {

Task<> HeroPlaces::Initialize() {
    const BusySign busy;
    heroes = co_await AssetBundleManager::Instance().LoadHeros(
        {"H001100_Knight_Red", "H028500_Guard", "H003100_Cleric", "H032500_Berserker", "H011100_Ranger"});
    Show();
}

void HeroPlaces::Show() {
    Object* place = stage ? stage->shown() : nullptr;
    auto* tester = place ? place->component<LobbyHeroPosition_Tester>() : nullptr;
    if (!tester) return;
    // The minimum keeps the range within the loaded heroes: before loading ends the list is empty,
    // and a count of 3 gives none.
    tester->heroes.assign(heroes.begin(), heroes.begin() + static_cast<ptrdiff_t>(std::min(shown, heroes.size())));
    // Switched off and on so that the tester starts again with the new list.
    tester->setEnabled(false);
    tester->setEnabled(true);
}

void HeroPlaces::OnCount(Toggle* count) {
    if (!count->isOn()) return;
    shown = static_cast<size_t>(toInt(count->object().name()));
    Show();
}

void HeroPlaces::OnClose() { CloseScreen(object()); }

REGISTER(HeroPlaces, Component) {
    FIELDS(stage);
    OPERATIONS(Initialize, OnCount, OnClose);
}

} // namespace game
