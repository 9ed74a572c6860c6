#include "client/heroes/older/HeroInventory.h"

#include "client/heroes/CharacterGridScript.h"
#include "client/heroes/CharacterSlot.h"
#include "client/heroes/catalogue/HeroPreviewScript.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/Belongings.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/AccountRequests.h"
#include "client/presentation/UtilScene.h"
#include "client/ui/Screens.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/widgets/Set.h"

namespace game {

void HeroInventory::onStarted() { start(UpdateInfo()); }
void HeroInventory::onDisabled() {
    object().broadcast("HideArrow", Receiver::Optional);
    if (preview && preview->object().isShown()) preview->OnClose();
}

Task<> HeroInventory::UpdateInfo() {
    BusySign busy;
    const auto heroes = ownHeroes();
    if (auto* grid = HeroItem ? HeroItem->object().above<CharacterGridScript>() : nullptr) grid->UpdateGrid(heroes);
    setText(Count, format("{0}/50", heroes.size()));
    co_await nextFrame();
}

void HeroInventory::ChangePlayerLeader() {
    bChangePlayerLeaderMode = !bChangePlayerLeaderMode;
    object().broadcast(bChangePlayerLeaderMode ? Name("ShowArrow") : Name("HideArrow"), Receiver::Optional);
}

void HeroInventory::SetPlayerLeader(CharacterSlot* slot) {
    if (bChangePlayerLeaderMode) ChangePlayerLeader();
    start(StartSetPlayerLeader(slot->ID));
}

Task<> HeroInventory::StartSetPlayerLeader(int64_t Id) {
    if (!co_await user().account().SetPlayerLeader(Id)) {
        log::warning("Failed to set player leader: {0}", Id);
        co_return;
    }
    if (Object* root = UtilFunctions::GetUIRoot()) root->send("UpdateInfo", Receiver::Optional);
    if (Object* parent = object().parent()) parent->broadcast("UpdateInfo", Receiver::Optional);
}

void HeroInventory::OnHero(CharacterSlot* slot) {
    if (!preview) return;
    setShown(window, false);
    preview->Open(*slot, window);
}

void HeroInventory::OnOpenCatalogue() {
    if (WorldMapScript* lobby = UtilFunctions::GetWorldMapScript()) lobby->OnGoCatalogue();
}
void HeroInventory::OnClose() { CloseScreen(object()); }

REGISTER(HeroInventory, Component) {
    FIELDS(HeroItem, Count, window, preview);
    OPERATIONS(UpdateInfo, ChangePlayerLeader, SetPlayerLeader, OnHero, OnOpenCatalogue, OnClose);
}

} // namespace game
