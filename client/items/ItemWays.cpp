// Lets the player open the lists of items and grinders, and the workshop (CraftScript), from the lobby.
#include "client/lobby/LobbyWay.h"
#include "client/platform/Console.h"

namespace game {

// Needs only a message name, a menu and a quest shortcut; unlike the ways below that have a panel,
// it names none to show or fill.
static const LobbyWay items({.open = "OpenItemInventory",
                             .menu = ECurrentMenu::Inventory_Item,
                             .shortcut = {.quest = QUEST_SHORTCUT::ITEM_FUSION, .overView = true}});
static const LobbyWay grinders({.open = "OpenItemGrinderInventory",
                                .menu = ECurrentMenu::Inventory_Grinder,
                                .shortcut = {.quest = QUEST_SHORTCUT::ITEM_GRINDER, .overView = true}});

// Passed as a function, not as a found object, because the ways are static and built before there
// is a lobby to search. The lookup happens when a lobby is handed in.
static const Object* craftEntry(const WorldMapScript& lobby) { return lobby.ShopEntry("Craft"); }

// The panel is told which page to show through the text sent to its Initialize, here CRAFT. The
// text is wrapped in std::string so that the message carries a string object and not a char
// pointer.
static const LobbyWay craft({.open = "OpenCraft",
                             .show = "ShowCraft",
                             .close = "CloseCraft",
                             .back = "SwitchCraftToMap",
                             .panel = "Craft",
                             .fill = [](Object& panel) { panel.send("Initialize", std::string("CRAFT")); },
                             .menu = ECurrentMenu::Craft,
                             .records = LobbyWay::OnOpen,
                             .from = LobbyWay::Shops,
                             .lock = Tutorial::LOCK_CATEGORY::ETC,
                             .lockAt = craftEntry,
                             .lockToLeft = true});

// Shares the Craft panel and its shop entry with the way above; the text SOUL_EXTRACT is what
// makes the panel differ. It has its own menu value, but recorded names plain Craft. No close or
// back message is given here: those names belong to the craft way.
static const LobbyWay soulExtraction({.open = "OpenSoulExtract",
                                      .show = "ShowSoulExtract",
                                      .panel = "Craft",
                                      .fill =
                                          [](Object& panel) { panel.send("Initialize", std::string("SOUL_EXTRACT")); },
                                      .menu = ECurrentMenu::Craft_SoulExtract,
                                      .records = LobbyWay::OnOpen,
                                      .recorded = ECurrentMenu::Craft,
                                      .from = LobbyWay::Shops,
                                      .lock = Tutorial::LOCK_CATEGORY::ETC,
                                      .lockAt = craftEntry,
                                      .lockToLeft = true,
                                      .shortcut = {QUEST_SHORTCUT::SOUL_EXTRACT}});

// Nothing in the town leads to the old inventory: developers open it from the console.
static const LobbyWay oldInventory({.open = "OpenOldInventory", .close = "CloseOldInventory", .panel = "Inventory"});
// The command only sends a message, so its text must stay equal to the open name of the way above.
// Renaming one without the other would leave the command without effect.
static const ConsoleCommand openOldInventory("Inventory", [] { TellLobby("OpenOldInventory"); });

} // namespace game
