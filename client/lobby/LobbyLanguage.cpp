// When the player chooses another language, the open panels of the lobby are filled again, since most of them compose
// texts that do not change by themselves.
#include <set>

#include "client/lobby/LobbyWay.h"
#include "client/model/InventoryMenu.h"
#include "client/story/WorldInfoScript.h"
#include "client/ui/OptionScript.h"
#include "client/ui/UILoadManager.h"

namespace game {

static void fillAgain(const LobbyWay& way) {
    Object* panel = WorldMapScript::Panel(way.panel);
    if (way.fill) way.fill(*panel);
    else panel->send("Initialize", Receiver::Optional);
}

static const bool followsOptions = OptionScript::languageChanged.always([] {
    WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    if (!lobby) return;
    const auto open = UILoadManager::Instance().OpenPanels();
    if (!open.empty() && open.back()->name() == InventoryMenu::panel) return lobby->ReopenInventory();
    // Several LobbyWays can open the same panel with different contents. The current one fills the panel.
    const LobbyWay* current = LobbyWay::To(LobbyMenu::current);
    std::set<std::string> filled;
    if (current && *current->panel && WorldMapScript::IsShown(current->panel)) {
        fillAgain(*current);
        filled.insert(current->panel);
    }
    for (const LobbyWay* way : LobbyWay::all())
        if (*way->panel && WorldMapScript::IsShown(way->panel) && filled.insert(way->panel).second) fillAgain(*way);
    WorldInfoScript* map = WorldMapScript::IsShown("WorldUI") ? WorldMapScript::GetWorldInfo() : nullptr;
    if (map) map->Initialize();
});

} // namespace game
